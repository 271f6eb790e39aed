#pragma once

namespace services {

/// How a stand-in misbehaves, for tests of everything that waits for its answer.
enum class Trouble { None, Fails, AnswersLate, AnswersTwice, NeverAnswers };

/// So late an answer comes that is late, in seconds.
inline constexpr float kLateAnswer = 20;

}  // namespace services
