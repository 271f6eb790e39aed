#include "game/meta/missions/MissionTooltipCell.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/PictureView.h"
#include "game/meta/missions/ActiveObjective.h"
#include "game/ui/controls/ProgressBar.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MissionTooltipCell, Component, _icon, _progressBar, _completedBackground, _completedCheckmark,
          _animation, _updateDelay, _updateSeconds)

void MissionTooltipCell::Setup(const ActiveObjective& objective) {
  const int maximum = std::max(1, objective.ProgressBarMax());
  const auto share = [maximum](int progress) {
    return std::clamp(static_cast<float>(progress) / static_cast<float>(maximum), 0.0f, 1.0f);
  };
  _icon->SetPicture(objective.Objective().icon);
  _progressBar->SetMaxValue(maximum);
  _progressBar->SetValue(share(objective.OldProgress()));
  _newValue = share(objective.ClaimedProgress());
  _isCompleted = objective.IsCompleted();
}

Task<> MissionTooltipCell::UpdateProgressBar() {
  co_await Seconds(_updateDelay);
  co_await _progressBar->ValueTo(_newValue, _updateSeconds).Ease(Ease::OutCubic);
  if (_isCompleted) SetCompleted();
}

void MissionTooltipCell::SetCompleted() {
  _progressBar->Owner().SetActive(false);
  _completedBackground->SetActive(true);
  _completedCheckmark->SetActive(true);
  _animation->Play("clips/MissionsCellWidgetCompleted");
  SoundDevice::Current()->Play("sounds/star");
}

}  // namespace quillmoor
