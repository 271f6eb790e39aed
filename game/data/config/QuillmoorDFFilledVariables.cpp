#include "game/data/config/QuillmoorDFFilledVariables.h"

#include "engine/EnumNames.h"
#include "game/leagues/LeaguesManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

std::map<std::string, std::string> QuillmoorDFFilledVariables::GetParameters() {
  const auto name = [](SessionParameter parameter) { return std::string(engine::NameOf(parameter)); };
  const auto& analytics = services::Tidewell::TheAnalytics();
  std::map<std::string, std::string> parameters{
      {name(SessionParameter::zephroID), analytics ? analytics->UserId() : ""}};
  const League league = LeaguesManager::GetCurrentLeague();
  if (league != League::None)
    parameters[name(SessionParameter::league)] = std::to_string(static_cast<int>(league));
  return parameters;
}

}  // namespace quillmoor
