#pragma once

#include "engine/Scene.h"
#include "game/events/ranking/LeaderCard.h"

namespace engine {
class RecycledList;
}

namespace quillmoor {

/// The ranking of a race, in which the player's own row climbs from the old place to the new one. That row
/// floats over the list, so it is always in sight.
class LeaderboardView : public engine::Component {
  WIRED
 public:
  /// Begins in the old order, when the player has climbed since. Those up to `promotionRank0` win something;
  /// those from `demotionRank0` on lose something. A line parts each from the others. -1: no such zone.
  void Setup(LeaderEntries entries, int promotionRank0 = -1, int demotionRank0 = -1);
  /// The climb. Ends at once without one, while the view is hidden, and when it is over.
  engine::Task<> Animate();
  bool IsAnimating() const { return _isAnimating; }

 protected:
  void OnEnable() override;

 private:
  const LeaderData& Player() const { return *_entries[_player]; }
  bool HasLine() const;
  bool HasLowerLine() const;
  int RowCount() const;
  int RowOf(int rank0) const;
  LeaderCard::Zone ZoneOf(int rank0) const;
  void DrawRow(engine::SceneObject& row, int index) const;
  /// Whom the player has overtaken makes room only after the climb.
  float RiseOf(int rank0) const;
  void StandAt(float row);
  void Slide(float share);

  engine::Ref<engine::RecycledList> list;
  engine::Ref<LeaderCard> own;
  float duration = 3;  // of the climb with all that belongs to it
  float playerCardScale = 1.1f;

  LeaderEntries _entries;  // by their new places
  size_t _player = 0;      // as many as there are entries without one
  int _rankPromo = -1, _rankDemo = -1;
  float _slid = 1;  // how far those have made room
  bool _canAnimate = false, _isAnimating = false;
};

}  // namespace quillmoor
