#include "game/board/boosters/ExtraSpaceBoosterUI.h"

#include "engine/ui/Label.h"
#include "game/data/BoostersController.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/NoEgpRemoteConfig.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ExtraSpaceBoosterUI, Component, oldText, newText, changeText)

namespace {

/// "+1 place, 2 turns" times 3 is "+3 place, 6 turns".
std::string Multiplied(const std::string& text, int factor) {
  constexpr std::string_view kDigits = "0123456789";
  std::string all;
  for (size_t at = 0; at < text.size();) {
    const size_t number = std::min(text.find_first_of(kDigits, at), text.size());
    const size_t end = std::min(text.find_first_not_of(kDigits, number), text.size());
    all += text.substr(at, number - at);
    if (number < end) all += ToText(std::atoll(text.substr(number, end - number).c_str()) * factor);
    at = end;
  }
  return all;
}

}  // namespace

void ExtraSpaceBoosterUI::Start() {
  PlayerProfile::Instance().boostersController().onBoosterChanged.Add({*this, [this](BoosterType type, int) {
                                                                         if (type == BoosterType::ExtraSpace)
                                                                           Refresh();
                                                                       }});
  Refresh();
}

void ExtraSpaceBoosterUI::Refresh() {
  const NoEgpRemoteConfig& variant = RemoteConfigsLoader::noEgpRemoteConfig;
  const bool isNew = changeText && variant.isEnabled;
  newText->SetText(Multiplied(oldText->Text(), variant.newBoosterMultiplier));
  oldText->Owner().SetActive(!isNew);
  newText->Owner().SetActive(isNew);
}

}  // namespace quillmoor
