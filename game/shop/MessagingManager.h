#pragma once

namespace oakmere::api {
class PopupGetConfigsResp;
}

namespace quillmoor {

/// Messages of the publisher, which open as popups in the menu. Switched off until it is built.
class MessagingManager {
 public:
  /// Takes what the server wants to show now.
  void Init(const oakmere::api::PopupGetConfigsResp&) {}
};

}  // namespace quillmoor
