#include "game/collections/season/UIRarivEzorStartedPopup.h"

#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"
#include "game/core/haptics/Haptics.h"
#include "game/data/AnalyticsUtils.h"

namespace quillmoor {

COMPONENT(UIRarivEzorStartedPopup, Popup)
OPERATIONS(UIRarivEzorStartedPopup, OnContinue)

void UIRarivEzorStartedPopup::Show(bool isInstant) {
  const SeasonPass& pass = *SeasonPassManager::current();
  pass.progress().startPopupSeen = true;
  SeasonPassManager::SaveProgress();
  Popup::Show(isInstant);
  AnalyticsUtils::TrackFunnel("SeasonPass", "new_season_start", 2, {{"season_id", pass.id()}});
}

void UIRarivEzorStartedPopup::OnContinue() {
  if (IsHiding()) return;  // a second tap
  Haptics::HapticLight();
  const engine::Action<> next = std::exchange(_onClose, nullptr);
  Hide();
  SeasonPassManager::ShowPanel(next ? next : engine::Action<>([] {}));
}

}  // namespace quillmoor
