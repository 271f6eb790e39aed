#pragma once

#include <optional>
#include <vector>

#include "game/core/PlacementType.h"
#include "game/events/LiveOp.h"
#include "game/events/gemhunt/GemHuntRoomData.h"

namespace quillmoor {

/// The player digs for gems, room by room. Each cell costs a pickaxe, and won levels bring them. A room whose
/// gems are all found pays its prize and opens the next one. Once the pickaxes are enough for all that is
/// left, the rest can be dug up at once.
///
/// A hunt that is over can still be dug in, until the player leaves it.
class LOGemHunt : public LiveOp {
  WIRED
 public:
  static constexpr int kRoomCount = 5;
  /// What all cells of the rooms cost together.
  static constexpr int TOTAL_REVEAL_COST = 190;
  static constexpr const char* GEMHUNT_ONBOARDING_KEY = "GemHunt_Onboarding";

  /// From 0; `kRoomCount` when all are done.
  int currentRoom() const { return _hunt.currentRoom; }
  bool IsDone() const { return _hunt.currentRoom >= kRoomCount; }
  /// What the player can dig with.
  static int pickaxes();
  const GemHuntRoomConfig& Room(int room) const { return *rooms.at(static_cast<size_t>(room)); }
  const GemHuntRoomData& RoomData(int room) const { return RoomsData().at(static_cast<size_t>(room)); }

  /// For everything that is left.
  bool enoughPickaxesToComplete() const;
  bool shouldShowRevealAll() const { return !IsDone() && enoughPickaxesToComplete(); }
  /// The player has dug something in this hunt.
  static bool HasDug();

  /// What a dig has brought to light.
  struct Find {
    int gem = 0;  // its number, when it is whole now
    bool isRoomDone = false;
  };
  /// Digs in the present room. Nothing when the player has no pickaxe, or has dug there before.
  std::optional<Find> RevealSquare(GridPosition cell);

  void ObtainPickaxes(int amount, PlacementType placement);
  /// Those that come from elsewhere. They can be dug with, but only what the hunt itself has brought leads to
  /// digging everything at once. When there is no hunt, the next one begins with them.
  void ObtainGoods(int amount, PlacementType placement);
  /// Those of the hunt's own offer.
  void ObtainOffer(int amount);
  /// The player leaves a hunt that is over.
  void Leave();

  int GetMinLevel() const override;
  Reward GetReward(int index) const override;
  int GetCollectCount() const override;
  void MarkCollected() override;
  /// Its score are the pickaxes.
  void DebugSetScore(int score, bool isPlayer) override;
  void ReportWin(bool wasLevelHard) override;
  void ReportLoss() override {}  // a lost level costs nothing
  void DrawBadge(LiveOpBadge& badge) override;

 protected:
  struct GemHuntRoomsData {
    std::vector<GemHuntRoomData> roomsData;
    FIELDS(roomsData)
  };
  struct GemHuntLiveOpData : LiveOpData {
    int pickaxes = 0;           // always, for others who read the record
    int totalPickaxes = 0;      // that this hunt has brought
    int collectedPickaxes = 0;  // of those, the ones that have flown to the badge
    int currentRoom = 0, seed = 0, offersPurchased = 0, pickaxesUsed = 0;
    GemHuntRoomsData roomData;
    int total_reveal_cost_parsed = TOTAL_REVEAL_COST;  // what was dug in finished rooms, and all others whole
    int pickaxesForNext = 0, goodsForNext = 0;         // of its own offer, and from elsewhere
    MORE_FIELDS(LiveOpData, pickaxes, totalPickaxes, collectedPickaxes, currentRoom, seed, offersPurchased,
                pickaxesUsed, roomData, total_reveal_cost_parsed, pickaxesForNext, goodsForNext)
  };
  OwnRecord Record() override { return _hunt; }
  void OnRecordRead() override;

  void Simulate(const engine::DateTime&, const engine::DateTime&, bool, bool) override {}
  void StartEventInstance() override;
  const LiveOpRewardRemoteConfig* Config() const override;
  void DrawProgressPopup(LiveOpPopup& popup) override;

 private:
  std::vector<GemHuntRoomData>& RoomsData() { return _hunt.roomData.roomsData; }
  const std::vector<GemHuntRoomData>& RoomsData() const { return _hunt.roomData.roomsData; }
  /// Also after its end, while its results wait.
  bool CanDig() const { return (active() || unreadResults()) && !IsDone(); }
  void LayOutMissingRooms();
  void TakeLegacyRooms();
  void CompleteRoom();
  void AddPickaxes(int amount, PlacementType placement);
  void TrackPickaxes(int amount, bool isSpent, PlacementType placement) const;

  int startingPickaxes = 5;
  std::vector<engine::Ref<GemHuntRoomConfig>> rooms;

  GemHuntLiveOpData _hunt;
};

}  // namespace quillmoor
