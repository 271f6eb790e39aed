#include "game/data/records/PartnerEventData.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/Log.h"
#include "engine/time/DateTime.h"

namespace quillmoor {

namespace {

std::optional<engine::DateTime> ReadDate(const std::string& text) {
  int64_t binary = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), binary);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return engine::DateTime::FromBinary(binary);
}

}  // namespace

void PartnerEventData::OnLoaded(const std::string& json) {
  const bool isBlank = std::ranges::all_of(json, [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); });
  SavedRecord::OnLoaded(isBlank ? "" : json);
}

void PartnerEventData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const PartnerEventData*>(&other);
  if (!copy) return engine::Log::Error("Failed to cast other");
  eventTokens = std::max(eventTokens, copy->eventTokens);
  tokensToCollect = std::max(tokensToCollect, copy->tokensToCollect);
  isEventAcknowledged |= copy->isEventAcknowledged;

  const auto start = ReadDate(cachedStartDateTime), theirStart = ReadDate(copy->cachedStartDateTime);
  if (!start || !theirStart) return engine::Log::Error("Failed to parse date time");
  if (*start >= *theirStart) cachedStartDateTime = copy->cachedStartDateTime;

  const auto end = ReadDate(cachedEndDateTime), theirEnd = ReadDate(copy->cachedEndDateTime);
  if (!end || !theirEnd) return engine::Log::Error("Failed to parse date time");
  if (*end < *theirEnd) return;
  cachedEndDateTime = copy->cachedEndDateTime;
  eventId = copy->eventId;
}

}  // namespace quillmoor
