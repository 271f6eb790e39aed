#include "game/settings/NetworkSettingsPanel.h"

#include "engine/ui/Label.h"
#include "game/data/server/NetworkManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NetworkSettingsPanel, Component, _idText)

void NetworkSettingsPanel::Show() {
  const auto server = NetworkManager::FindServer();
  _idText->SetText(server ? server->userID() : "");
}

}  // namespace quillmoor
