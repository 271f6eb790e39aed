#include "game/partner/remote/MessageJson.h"

#include <google/protobuf/message.h>

#include <stdexcept>

#include "engine/Format.h"

namespace quillmoor {

using namespace engine;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

namespace {

/// Returns the name of a field in JSON: "display_name" becomes `DisplayName`.
std::string NameOf(const FieldDescriptor& field) {
  std::string name = field.camelcase_name();
  if (name.front() >= 'a' && name.front() <= 'z') name.front() = static_cast<char>(name.front() - 'a' + 'A');
  return name;
}

JsonValue Item(const Message& message, const FieldDescriptor& field, int index) {
  const Reflection& fields = *message.GetReflection();
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return fields.GetRepeatedInt32(message, &field, index);
    case FieldDescriptor::CPPTYPE_STRING:
      return fields.GetRepeatedString(message, &field, index);
    case FieldDescriptor::CPPTYPE_MESSAGE:
      return MessageToJson(fields.GetRepeatedMessage(message, &field, index));
    default:
      throw std::logic_error("Unsupported type of a list: " + field.full_name());
  }
}

JsonValue Value(const Message& message, const FieldDescriptor& field) {
  const Reflection& fields = *message.GetReflection();
  if (field.is_repeated()) {
    JsonList items;
    for (int i = 0; i < fields.FieldSize(message, &field); ++i) items.push_back(Item(message, field, i));
    return items;
  }
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return fields.GetInt32(message, &field);
    case FieldDescriptor::CPPTYPE_BOOL:
      return fields.GetBool(message, &field);
    case FieldDescriptor::CPPTYPE_ENUM:
      return fields.GetEnumValue(message, &field);
    case FieldDescriptor::CPPTYPE_STRING:
      return fields.GetString(message, &field);
    case FieldDescriptor::CPPTYPE_MESSAGE:
      return fields.HasField(message, &field) ? MessageToJson(fields.GetMessage(message, &field))
                                              : JsonValue();
    default:
      throw std::logic_error("Unsupported type of a field: " + field.full_name());
  }
}

template <class T>
T Read(const JsonValue& value, const FieldDescriptor& field) {
  if (const auto read = value.As<T>()) return *read;
  throw std::runtime_error(Format("Invalid value for {}: {}", field.full_name(), value.Write()));
}

void AddItem(const JsonValue& value, Message& message, const FieldDescriptor& field) {
  const Reflection& fields = *message.GetReflection();
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return fields.AddInt32(&message, &field, Read<int>(value, field));
    case FieldDescriptor::CPPTYPE_STRING:
      return fields.AddString(&message, &field, Read<std::string>(value, field));
    case FieldDescriptor::CPPTYPE_MESSAGE:
      return MessageFromJson(value, *fields.AddMessage(&message, &field));
    default:
      throw std::logic_error("Unsupported type of a list: " + field.full_name());
  }
}

void SetValue(const JsonValue& value, Message& message, const FieldDescriptor& field) {
  const Reflection& fields = *message.GetReflection();
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return fields.SetInt32(&message, &field, Read<int>(value, field));
    case FieldDescriptor::CPPTYPE_BOOL:
      return fields.SetBool(&message, &field, Read<bool>(value, field));
    case FieldDescriptor::CPPTYPE_ENUM:
      return fields.SetEnumValue(&message, &field, Read<int>(value, field));
    case FieldDescriptor::CPPTYPE_STRING:
      return fields.SetString(&message, &field, Read<std::string>(value, field));
    case FieldDescriptor::CPPTYPE_MESSAGE:
      return MessageFromJson(value, *fields.MutableMessage(&message, &field));
    default:
      throw std::logic_error("Unsupported type of a field: " + field.full_name());
  }
}

}  // namespace

JsonValue MessageToJson(const Message& message) {
  JsonObject members;
  const auto& type = *message.GetDescriptor();
  for (int i = 0; i < type.field_count(); ++i)
    members.push_back({NameOf(*type.field(i)), Value(message, *type.field(i))});
  return members;
}

void MessageFromJson(const JsonValue& value, Message& message) {
  const auto& type = *message.GetDescriptor();
  if (!value.IsObject())
    throw std::runtime_error(Format("Invalid value for {}: {}", type.name(), value.Write()));
  for (int i = 0; i < type.field_count(); ++i) {
    const FieldDescriptor& field = *type.field(i);
    const JsonValue& member = value[NameOf(field)];
    if (member.IsNull()) continue;
    if (!field.is_repeated()) {
      SetValue(member, message, field);
      continue;
    }
    for (const JsonValue& item : member.Items()) AddItem(item, message, field);
  }
}

}  // namespace quillmoor
