#pragma once

#include "engine/files/Json.h"

namespace google::protobuf {
class Message;
}

namespace quillmoor {

/// Any message of the server as part of a JSON text: all its fields, named like `PartnershipId`, with
/// enumerations as numbers and null for a message that is not there.
engine::JsonValue MessageToJson(const google::protobuf::Message& message);
/// Fills an empty message; what the value lacks stays as it is. Throws when a field holds something else.
void MessageFromJson(const engine::JsonValue& value, google::protobuf::Message& message);

}  // namespace quillmoor
