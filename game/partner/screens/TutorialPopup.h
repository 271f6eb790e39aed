#pragma once

#include <vector>

#include "game/ui/Popup.h"

namespace engine {
class ClipPlayer;
class Label;
}  // namespace engine

namespace quillmoor {

/// Popup that explains the slot machine of the partner event, and what each symbol is worth.
class TutorialPopup : public Popup {
  REFLECTED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;
  void OnCloseButtonClick();

 protected:
  void OnEnable() override { UpdateTexts(); }

 private:
  void UpdateTexts() const;
  std::vector<engine::Ref<engine::Label>> _singleTokenTexts, _tripletTokenTexts;  // by symbol
  engine::Ref<engine::ClipPlayer> _sequenceMotion;
};

}  // namespace quillmoor
