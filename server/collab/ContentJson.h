#pragma once

#include <string_view>

#include "engine/Log.h"
#include "engine/content/Catalogue.h"
#include "engine/files/Json.h"

namespace server {

/// A JSON file of the content; null, and a line in the log, when it cannot be read.
inline engine::JsonValue ReadContent(std::string_view address) {
  const auto file = engine::Catalogue::Find(address);
  if (!file) return {};
  engine::JsonError mistake;
  auto value = engine::JsonValue::Read(engine::Catalogue::ReadText(*file), &mistake);
  if (!value) engine::Log::Error(engine::Catalogue::NameOf(*file) + ": " + mistake.Text());
  return value.value_or(engine::JsonValue());
}

}  // namespace server
