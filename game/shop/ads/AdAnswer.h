#pragma once

#include <memory>

#include "engine/Scene.h"

namespace quillmoor {

/// What comes after an ad. It runs once, however often the ad network answers, and also when it never does:
/// no ad may keep the player from the game or pay twice.
class AdAnswer : public engine::Living {
 public:
  using OnComplete = engine::Action<bool>;
  explicit AdAnswer(OnComplete onComplete) : _onComplete(std::move(onComplete)) {}

  /// What the ad network is given in place of the caller's own step.
  static OnComplete Once(OnComplete onComplete, float patience);

 private:
  static engine::Task<> GiveUp(std::shared_ptr<AdAnswer> answer, float patience);
  void Give(bool isSuccess);

  OnComplete _onComplete;
  bool _isGiven = false;
};

}  // namespace quillmoor
