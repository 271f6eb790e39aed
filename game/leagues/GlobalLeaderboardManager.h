#pragma once

#include <map>
#include <memory>
#include <string>

#include "game/leagues/NetworkLeaderboardCard.h"
#include "game/ui/View.h"

namespace engine {
class RecycledList;
}

namespace oakmere::api {
class GetPlayerProfilesResp;
class LeaderboardRecordList;
}  // namespace oakmere::api

namespace quillmoor {

/// The hundred players of the whole world who have come farthest, and the player's own row. Each visit asks
/// the server anew; until it answers, what is known from the last visit stays.
class GlobalLeaderboardManager : public View {
  WIRED
 public:
  using View::Show;
  void Show(bool isInstant) override;
  void Hide() override;

 private:
  /// Asks again as long as the board has nobody to show, and says why it is empty.
  engine::Task<> FillBoard();
  engine::Task<> GetPlayerGlobalRank();
  /// False when the server does not answer.
  engine::Task<bool> GetTopScores();
  void PlaceOwnRow();
  void SetCell(engine::SceneObject& object, int index);
  LeaderboardEntry EntryAt(int index);
  /// For players who have none, the same as long as the game runs.
  const std::string& InventedLook(const std::string& userId);

  engine::Ref<engine::RecycledList> scrollArea;
  engine::Ref<engine::Group> leaderboardEntries;
  engine::Ref<engine::SceneObject> spinner, noConnection;
  engine::Ref<NetworkLeaderboardCard> animatedPlayerEntry;
  std::shared_ptr<oakmere::api::LeaderboardRecordList> _records;
  std::shared_ptr<oakmere::api::GetPlayerProfilesResp> _profiles;
  std::map<std::string, std::string> _inventedLooks;
  bool _isOwnRowKnown = false;  // until then the list shows it like the others
  engine::CancelSource _loading{*this};
};

}  // namespace quillmoor
