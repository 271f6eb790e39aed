#pragma once

namespace server {
class GameServer;
}

namespace quillmoor {

/// Sample players on the local game server, so that its leaderboards are not empty.
class WorldPlayers {
 public:
  /// Registers `count` players. The best one has reached `highestLevel`, and each of the others is three
  /// levels behind the one before. Some have no name yet, and some no avatar.
  static void Register(server::GameServer& server, int count, int highestLevel);
};

}  // namespace quillmoor
