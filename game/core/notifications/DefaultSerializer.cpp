#include "game/core/notifications/DefaultSerializer.h"

#include <stdexcept>

#include "engine/Log.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr uint8_t kVersion = 1;

template <class T>
void PutNumber(std::string& content, T number) {
  for (size_t i = 0; i < sizeof(T); ++i) content += static_cast<char>(number >> (8 * i));
}

/// Its length comes first, seven bits a byte.
void PutText(std::string& content, const std::string& text) {
  size_t length = text.size();
  for (; length >= 0x80; length >>= 7) content += static_cast<char>(length | 0x80);
  content += static_cast<char>(length);
  content += text;
}

void PutOptional(std::string& content, const std::optional<int32_t>& number) {
  content += number ? '\1' : '\0';
  if (number) PutNumber(content, *number);
}

/// Takes one value after another and never more than there is.
class Reader {
 public:
  explicit Reader(std::string_view content) : _rest(content) {}
  size_t Left() const { return _rest.size(); }

  std::string_view Take(size_t count) {
    if (count > _rest.size()) throw std::runtime_error("The file ends early.");
    const std::string_view taken = _rest.substr(0, count);
    _rest.remove_prefix(count);
    return taken;
  }
  template <class T>
  T Number() {
    uint64_t number = 0;
    const std::string_view bytes = Take(sizeof(T));
    for (size_t i = 0; i < sizeof(T); ++i) number |= uint64_t{static_cast<uint8_t>(bytes[i])} << (8 * i);
    return static_cast<T>(number);
  }
  std::string Text() {
    size_t length = 0;
    for (int shift = 0;; shift += 7) {
      const auto byte = Number<uint8_t>();
      if (shift > 28) throw std::runtime_error("A text has no sensible length.");
      length |= size_t{byte & 0x7Fu} << shift;
      if (byte < 0x80) return std::string(Take(length));
    }
  }
  std::optional<int32_t> OptionalNumber() {
    return Number<uint8_t>() ? std::optional(Number<int32_t>()) : std::nullopt;
  }

 private:
  std::string_view _rest;
};

GameNotification ReadOne(Reader& reader, uint8_t version) {
  GameNotification one;
  one.id = reader.OptionalNumber();
  one.title = reader.Text();
  one.body = reader.Text();
  one.subtitle = reader.Text();
  one.channel = reader.Text();
  if (version > 0) one.data = reader.Text();
  one.badgeNumber = reader.OptionalNumber();
  one.deliveryTime = DateTime(reader.Number<int64_t>(), DateKind::Local);
  return one;
}

}  // namespace

std::string DefaultSerializer::Write(const std::vector<GameNotification>& notifications) {
  std::string content(1, static_cast<char>(kVersion));
  PutNumber(content, static_cast<int32_t>(notifications.size()));
  for (const GameNotification& one : notifications) {
    PutOptional(content, one.id);
    for (const std::string* text : {&one.title, &one.body, &one.subtitle, &one.channel, &one.data}) {
      PutText(content, *text);
    }
    PutOptional(content, one.badgeNumber);
    PutNumber(content, one.deliveryTime.value_or(DateTime()).Ticks());
  }
  return content;
}

std::optional<std::vector<GameNotification>> DefaultSerializer::Read(std::string_view content) {
  try {
    Reader reader(content);
    const auto version = reader.Number<uint8_t>();
    const auto count = reader.Number<int32_t>();
    constexpr size_t kLeastBytes = 14;  // of a notification without any text
    if (version > kVersion || count < 0 || static_cast<size_t>(count) > reader.Left() / kLeastBytes) {
      return std::nullopt;
    }
    std::vector<GameNotification> notifications;
    for (int32_t i = 0; i < count; ++i) notifications.push_back(ReadOne(reader, version));
    return notifications;
  } catch (const std::runtime_error&) {
    return std::nullopt;
  }
}

void DefaultSerializer::Serialize(const std::vector<GameNotification>& notifications) {
  if (const FileResult result = _file.Write(Write(notifications)); !result) Log::Error(result.problem);
}

std::vector<GameNotification> DefaultSerializer::Deserialize() {
  const auto content = _file.Read();
  if (!content) return {};
  auto notifications = Read(*content);
  if (notifications) return std::move(*notifications);
  if (const FileResult result = _file.SetAside("It holds no notifications."); !result)
    Log::Error(result.problem);
  return {};
}

}  // namespace quillmoor
