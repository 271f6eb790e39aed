#include "game/collections/balloons/DailyBonusRewardData.h"

namespace quillmoor {

COMPONENT(DailyBonusRewardData, Component, rewards)

}  // namespace quillmoor
