#pragma once

#include <functional>
#include <memory>

#include "engine/Scene.h"
#include "game/shop/kit/IAPLoadingOverlayManager.h"
#include "services/publisher/Ads.h"

namespace quillmoor {

/// What comes after an ad, however often the ad network answers, and also when it never does: no ad may keep
/// the player from the game or pay twice. Whoever waits goes on when no ad shows within some seconds; a
/// watched video pays whenever its answer comes. Until a video shows, the game is covered as for a purchase.
class AdAnswer : public engine::Living {
 public:
  using OnEnd = engine::Action<bool>;
  using Payment = std::function<void()>;

  AdAnswer(services::AdFormat format, float patience, OnEnd onEnd, Payment pay);

  /// What the ad network is given in place of the caller's own step. `patience` is for an ad that shows, in
  /// seconds. With a payment, `onEnd` may hear of it after it has heard that nothing came.
  static OnEnd To(services::AdFormat format, float patience, OnEnd onEnd, Payment pay = {});

 private:
  static engine::Task<> GiveUp(std::shared_ptr<AdAnswer> answer);
  void OnImpression(services::AdImpression ad);
  void Hear(bool isSuccess);
  void Take(bool isSuccess);
  void Pay();
  void Cover();
  void Uncover();

  services::AdFormat _format;
  float _patience;
  OnEnd _onEnd;
  Payment _pay;  // none once it is paid
  double _end;   // of the waiting
  bool _isOver = false;
  engine::Ref<IAPLoadingOverlayManager> _cover{engine::Optional};  // while no video shows
};

}  // namespace quillmoor
