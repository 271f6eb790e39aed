#include "game/partner/screens/TutorialPopup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "game/core/haptics/Haptics.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/modes/PartnerEventRemoteConfig.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TutorialPopup, Popup, _singleTokenTexts, _tripletTokenTexts, _sequenceMotion)
OPERATIONS(TutorialPopup, OnCloseButtonClick)

namespace {

void Write(const std::vector<Ref<Label>>& labels, const std::vector<int>& values) {
  for (size_t i = 0; i < labels.size(); ++i) {
    const int value = i < values.size() ? values[i] : 0;
    labels[i]->SetText(value > 0 ? Format("x{}", value) : "");
  }
}

}  // namespace

void TutorialPopup::UpdateTexts() const {
  const PartnerEventRemoteConfig& config = RemoteConfigsLoader::partnerEventRemoteConfig;
  Write(_singleTokenTexts, config.symbolsSingleRewards);
  Write(_tripletTokenTexts, config.symbolsCombinationRewards);
}

void TutorialPopup::Show(bool isInstant) {
  UpdateTexts();
  Popup::Show(isInstant);
  _sequenceMotion->Play();
}

void TutorialPopup::OnCloseButtonClick() {
  Haptics::HapticLight();
  Hide();
}

}  // namespace quillmoor
