#include "game/events/LiveOpPlayer.h"

#include "engine/Random.h"
#include "game/collections/SeasonPassManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/names/NameGenerator.h"
#include "game/events/ranking/LeaderData.h"

namespace quillmoor {

using engine::Random;

std::string LiveOpPlayer::name() const {
  return primary ? PlayerProfile::Instance().nickname : _name;
}
std::string LiveOpPlayer::skin() const {
  return primary ? PlayerProfile::Instance().appearanceData().selectedSkin : _skin;
}
std::string LiveOpPlayer::accessory() const {
  return primary ? PlayerProfile::Instance().appearanceData().selectedAccessory : _accessory;
}
bool LiveOpPlayer::premium() const {
  return primary ? SeasonPassManager::Premium() : _premium;
}

void LiveOpPlayer::Fill(LeaderData& data) const {
  data.nickname = name();
  data.skin = skin();
  data.accessory = accessory();
  data.premium = premium();
  data.primary = primary;
}

void LiveOpPlayer::BecomePrimary() {
  primary = true;
  _name = PlayerProfile::Instance().nickname;
}

void LiveOpPlayer::BecomeOpponent() {
  constexpr float kPremium = 0.1f, kWithHat = 0.3f;
  PlayerProfile& profile = PlayerProfile::Instance();
  simulate = true;
  _name = NameGenerator::GetRandomName();
  _premium = Random::Number(0, 1) < kPremium;
  _skin = profile.GetRandomSkin(_premium);
  _accessory = profile.GetRandomAccessory(_premium, _premium ? 1 : kWithHat);
}

}  // namespace quillmoor
