#include "game/collections/season/UITrackHeader.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UITrackHeader, Component, _trackId, _offer, _activatedPlate, _title, _signs)
OPERATIONS(UITrackHeader, BuyTrack)

void UITrackHeader::Redraw() {
  const SeasonPass* pass = SeasonPassManager::current();
  const SeasonPass::Track* track = pass ? pass->GetTrackById(_trackId) : nullptr;
  if (!track) return;
  const bool isOwned = pass->IsPurchased(_trackId);
  _offer->SetActive(!isOwned);
  _activatedPlate->SetActive(isOwned);
  _title->SetText(track->DisplayName());
  for (const Ref<PictureView>& sign : _signs) sign->SetPicture(pass->content().sign);
}

void UITrackHeader::BuyTrack() {
  SeasonPassManager::PromptTrackPurchase(_trackId);
}

}  // namespace quillmoor
