#pragma once

#include "game/ui/Popup.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace quillmoor {

/// A ready popup: a header, a message, and one button that closes it.
class GenericPopup : public Popup {
  REFLECTED
 public:
  using Popup::Show;
  /// A click runs the action first, then hides the popup.
  void Show(const std::string& header, const std::string& message, engine::Action<> action = {});
  /// "header" and "message" as texts, "action" and "onClose" as callbacks.
  void Show(const PopupParameters& parameters) override;
  void TryShow(const PopupParameters& parameters) override { Show(parameters); }

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  void UseButton(engine::Action<> action);
  engine::Ref<engine::Label> _headerText, _messageText;
  engine::Ref<engine::Button> _button;
};

}  // namespace quillmoor
