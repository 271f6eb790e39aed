#pragma once

#include "engine/Scene.h"

namespace services {

/// How a stand-in misbehaves, for tests of everything that waits for its answer.
enum class Trouble { None, Fails, AnswersLate, AnswersTwice, NeverAnswers };

/// So late an answer comes that is late, in seconds.
inline constexpr float kLateAnswer = 20;

/// The time that a stand-in takes for an answer: a frame, very long, or for ever.
inline engine::Task<> AnswerTime(Trouble trouble) {
  co_await engine::NextFrame();
  if (trouble == Trouble::AnswersLate) co_await engine::RealSeconds(kLateAnswer);
  if (trouble == Trouble::NeverAnswers) co_await engine::Completion<>();
}

}  // namespace services
