#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Tells whether the game can reach its servers. It never makes anybody wait: a question gets the latest
/// answer, and an old answer is renewed in the background.
class ConnectionManager {
 public:
  static bool isConnected();
  /// Whether a first answer is known.
  static bool Ready();
  /// Renews the answer now. Until then the latest one stays.
  static void AskAgain() { SendRequest().Forget(); }

  /// Starts over, as with the game; for tests.
  static void Forget();

 private:
  static void AskFirst();
  static engine::Task<> SendRequest();
  static void SetConnected(bool isConnected);

  static inline double _lastPingTime = -1;
  static inline int _pings = 0;
  static inline bool _isReady = false;
  static inline bool _isConnected = false;
};

}  // namespace quillmoor
