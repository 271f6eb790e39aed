#pragma once

namespace engine {

/// How the program takes memory from the system. The system is slow to hand out single small pages; taken
/// page by page, memory would be a third of the time until the first frame.
struct Memory {
  static void Prepare();
  /// Takes at once what the renderer needs anew for each frame. Call it when everything lasting is there.
  static void TakeRoomForFrames();
};

}  // namespace engine
