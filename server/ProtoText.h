#pragma once

#include <google/protobuf/util/json_util.h>

#include <string>

namespace server {

/// A message as the database keeps it, so that a developer can read and change it there.
inline std::string ToText(const google::protobuf::Message& message) {
  std::string text;
  google::protobuf::util::JsonPrintOptions options;
  options.preserve_proto_field_names = true;
  return google::protobuf::util::MessageToJsonString(message, &text, options).ok() ? text : "";
}

/// Empty when the text makes no sense.
template <class Message>
Message FromText(const std::string& text) {
  Message message;
  google::protobuf::util::JsonParseOptions options;
  options.ignore_unknown_fields = true;
  if (!google::protobuf::util::JsonStringToMessage(text, &message, options).ok()) message.Clear();
  return message;
}

}  // namespace server
