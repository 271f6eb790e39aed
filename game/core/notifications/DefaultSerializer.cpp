#include "game/core/notifications/DefaultSerializer.h"

#include "engine/Log.h"
#include "engine/files/BinaryReader.h"
#include "engine/files/BinaryWriter.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr uint8_t kVersion = 1;

void WriteOptional(BinaryWriter& writer, const std::optional<int32_t>& number) {
  writer.Write(number.has_value());
  if (number) writer.Write(*number);
}

std::optional<int32_t> ReadOptional(BinaryReader& reader) {
  return reader.Read<bool>() ? std::optional(reader.Read<int32_t>()) : std::nullopt;
}

GameNotification ReadOne(BinaryReader& reader, uint8_t version) {
  GameNotification one;
  one.id = ReadOptional(reader);
  one.title = reader.Read<std::string>();
  one.body = reader.Read<std::string>();
  one.subtitle = reader.Read<std::string>();
  one.channel = reader.Read<std::string>();
  if (version > 0) one.data = reader.Read<std::string>();
  one.badgeNumber = ReadOptional(reader);
  one.deliveryTime = DateTime(reader.Read<int64_t>(), DateKind::Local);
  return one;
}

}  // namespace

std::string DefaultSerializer::Write(const std::vector<GameNotification>& notifications) {
  BinaryWriter writer;
  writer.Write(kVersion);
  writer.Write(static_cast<int32_t>(notifications.size()));
  for (const GameNotification& one : notifications) {
    WriteOptional(writer, one.id);
    for (const std::string* text : {&one.title, &one.body, &one.subtitle, &one.channel, &one.data}) {
      writer.Write(*text);
    }
    WriteOptional(writer, one.badgeNumber);
    writer.Write(one.deliveryTime.value_or(DateTime()).Ticks());
  }
  return writer.Bytes();
}

std::optional<std::vector<GameNotification>> DefaultSerializer::Read(std::string_view content) {
  constexpr size_t kMinBytes = 14;  // of a notification without any text
  BinaryReader reader(content);
  const auto version = reader.Read<uint8_t>();
  if (version > kVersion) return std::nullopt;
  std::vector<GameNotification> notifications(static_cast<size_t>(reader.ReadCount(kMinBytes)));
  for (GameNotification& one : notifications) one = ReadOne(reader, version);
  return reader.IsWhole() ? std::optional(std::move(notifications)) : std::nullopt;
}

void DefaultSerializer::Serialize(const std::vector<GameNotification>& notifications) {
  if (const FileResult result = _file.Write(Write(notifications)); !result) Log::Error(result.problem);
}

std::vector<GameNotification> DefaultSerializer::Deserialize() {
  const auto content = _file.Read();
  if (!content) return {};
  auto notifications = Read(*content);
  if (notifications) return std::move(*notifications);
  if (const FileResult result = _file.SetAside("Not a valid list of notifications."); !result)
    Log::Error(result.problem);
  return {};
}

}  // namespace quillmoor
