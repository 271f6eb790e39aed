#pragma once

#include <string>

#include "engine/files/Preferences.h"

namespace quillmoor {

/// The folder in which the game keeps everything that outlasts a start, and the preferences in it.
class SavedFiles {
 public:
  /// The player's own folder on this device, unless another one was chosen.
  static const std::string& Folder();
  /// Small numbers and texts by name. Written when the game loses the focus, pauses or quits.
  static engine::Preferences& Preferences();

  /// Another folder from now on, for tests and developers. What was read from the former one is forgotten.
  static void Use(std::string folder);
};

}  // namespace quillmoor
