#pragma once

namespace quillmoor {

/// How hard a designer finds a stage.
enum class EDesignerDifficulty : int { Unknown, Easy, Medium, Hard, SuperHard };

}  // namespace quillmoor
