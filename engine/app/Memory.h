#pragma once

namespace engine {

/// How the program takes memory from the system. The system is slow to hand out single small pages; taken
/// page by page, memory would be a third of the time until the first frame.
struct Memory {
  static void Prepare();
  /// Takes at once what the renderer needs anew for each frame. Call it when everything lasting is there.
  static void TakeRoomForFrames();
  /// Lets go of program code that has not run lately, and of what loading left over. The software renderer's
  /// compiler alone is larger than the game. Code that is needed again comes back by itself, at once.
  static void GiveBackCode();
  /// Whether so much code is in memory that the renderer's compiler must have run.
  static bool HoldsMuchCode();
  static void GiveBackLeftovers();
};

}  // namespace engine
