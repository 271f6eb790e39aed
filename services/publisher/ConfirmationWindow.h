#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace services {

/// Yes/no dialog by which fake services ask the developer, such as before a purchase.
class ConfirmationWindow : public engine::Component {
  REFLECTED
 public:
  void Yes() { _answer.Complete(true); }
  void No() { _answer.Complete(false); }

  /// Shows the dialog and returns the answer. Without an interface the answer is no.
  static engine::Task<bool> Ask(std::string title, std::string text, std::string yes);

 protected:
  void OnDestroy() override { No(); }

 private:
  engine::Ref<engine::Label> _title, _text, _yes;
  engine::Completion<bool> _answer;
};

}  // namespace services
