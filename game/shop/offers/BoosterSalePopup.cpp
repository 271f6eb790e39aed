#include "game/shop/offers/BoosterSalePopup.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/core/TrustedTime.h"
#include "game/data/BoostersController.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/BoosterSaleRemoteConfig.h"
#include "game/data/rewards/RewardType.h"
#include "game/ui/text/CountdownLabel.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BoosterSalePopup, Popup, timeLeftLabel, _tiles)

namespace {

const BoosterSaleRemoteConfig& Sale() {
  return RemoteConfigsLoader::boosterSaleRemoteConfig;
}

}  // namespace

void BoosterSalePopup::Awake() {
  Popup::Awake();
  ShowBoosters();
}

void BoosterSalePopup::ShowBoosters() {
  for (size_t i = 0; i < _tiles.size(); ++i) {
    const auto type = static_cast<BoosterType>(i);
    const int percent = Sale().GetSaleRatio(type, TrustedTime::datetimeLocal());
    _tiles[i]->SetActive(percent > 0);
    _tiles[i]->FindBelow<Label>()->SetText(Format("-{}%", percent));
    if (const auto booster = BoostersController::GetReward(type))
      _tiles[i]->FindBelow<PictureView>()->SetPicture(booster->icon);
  }
}

void BoosterSalePopup::Show(bool isInstant) {
  Popup::Show(isInstant);
  timeLeftLabel->Count([] { return Sale().GetTimeLeftToSaleExpiry(TrustedTime::datetimeLocal()); });
  services::Tidewell::TrackFunnel("PopUpFlow", "PopUpImpression", 1, {{"popup_name", "BoosterSale"}});
}

}  // namespace quillmoor
