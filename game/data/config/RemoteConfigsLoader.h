#pragma once

#include "game/data/config/CoinsRewardedVideoRemoteConfig.h"
#include "game/data/config/NewUserRemoteConfig.h"
#include "game/data/config/NoEgpRemoteConfig.h"
#include "game/data/config/OnboardingRemoteConfigV2.h"
#include "game/data/config/RetryRemoteConfig.h"

namespace quillmoor {

/// Everything that the publisher can tune in a running game.
class RemoteConfigsLoader {
 public:
  static inline NewUserRemoteConfig newUserRemoteConfig;
  static inline CoinsRewardedVideoRemoteConfig coinsRewardedVideoRemoteConfig;
  static inline RetryRemoteConfig retryRemoteConfig;
  static inline NoEgpRemoteConfig noEgpRemoteConfig;
  static inline OnboardingRemoteConfigV2 onboardingRemoteConfigV2;
};

}  // namespace quillmoor
