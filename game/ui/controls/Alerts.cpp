#include "game/ui/controls/Alerts.h"

#include <algorithm>
#include <set>

#include "engine/Names.h"

namespace quillmoor {

namespace {

std::set<std::string, std::less<>>& All() {
  static std::set<std::string, std::less<>> alerts;
  return alerts;
}

bool IsAtOrBelow(std::string_view alert, std::string_view branch) {
  if (engine::IsSameName(alert, branch)) return true;
  return alert.size() > branch.size() && alert.starts_with(branch) && alert[branch.size()] == '/';
}

}  // namespace

void Alerts::Set(std::string alertId) {
  All().insert(std::move(alertId));
}

bool Alerts::Check(std::string_view alertId) {
  return std::ranges::any_of(All(), [&](const std::string& alert) { return IsAtOrBelow(alert, alertId); });
}

void Alerts::Clear(std::string_view alertId) {
  std::erase_if(All(), [&](const std::string& alert) { return IsAtOrBelow(alert, alertId); });
}

}  // namespace quillmoor
