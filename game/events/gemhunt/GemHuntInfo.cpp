#include "game/events/gemhunt/GemHuntInfo.h"

#include "engine/ui/Label.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/events/GemHuntRemoteConfig.h"
#include "game/events/LiveOpManager.h"
#include "game/events/gemhunt/LOGemHunt.h"

namespace quillmoor {

COMPONENT(GemHuntInfo, Component)

void GemHuntInfo::Start() {
  const auto& config = RemoteConfigsLoader::gemHuntRemoteConfig;
  if (config.pickaxesPerWin == config.pickaxesPerHardWin) return Owner().SetActive(false);
  Owner().Find<engine::Label>()->SetKey("LiveOp.GemHunt.PerWin", config.pickaxesPerWin,
                                        config.pickaxesPerHardWin);
}

void GemHuntInfo::Update() {
  if (!LiveOpManager::GetActive<LOGemHunt>()) Owner().SetActive(false);
}

}  // namespace quillmoor
