#include "game/settings/NetworkSettingsPanel.h"

#include "engine/ui/Label.h"
#include "game/data/server/NetworkManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NetworkSettingsPanel, Component, _idText)

void NetworkSettingsPanel::Show() {
  const auto server = NetworkManager::FindServer();
  const std::string id = server ? server->userID() : "";
  _idText->SetText(id);
  Owner().SetActive(!id.empty());
}

}  // namespace quillmoor
