#include "game/modes/arena/ArenaRankCard.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/ui/controls/PlayerPicture.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;
using Arena = AllStarArenaManager;

COMPONENT(ArenaRankCard, Component, _avatar, _rankText, _starsText, _nextText, _medal, _medals, _reward)

void ArenaRankCard::OnEnable() {
  const Action<int> refresh{*this, &ArenaRankCard::OnLeaderboardChange};
  Arena::onLeaderboardChange.Remove(refresh);
  Arena::onLeaderboardChange.Add(refresh);
  Refresh();
}

void ArenaRankCard::OnLeaderboardChange() {
  const bool hasWon = Arena::collectedStars() > _shownStars;
  Refresh();
  if (hasWon) Transform().PunchScale({0.08f, 0.08f, 0}, 0.4f, {.count = 2, .damping = 4}).Play();
}

void ArenaRankCard::Refresh() {
  const DefaultScorable player = Arena::GetPlayer();
  const int rank = Arena::GetPlayerRank() + 1;
  _shownStars = player.score;
  _avatar->Show(player.avatarID, player.accessoryID);
  _rankText->SetKey("WeeklyLeaderboard.Rank", rank);
  _starsText->SetNumber(player.score);
  const bool hasMedal = rank <= static_cast<int>(_medals.size());
  _medal->Owner().SetActive(hasMedal);
  if (hasMedal) _medal->SetPicture(_medals[static_cast<size_t>(rank) - 1]);
  _nextText->Owner().SetActive(rank > 1);
  if (rank > 1) {
    // An equal number of stars is enough to overtake an opponent.
    const std::vector<DefaultScorable> scores = Arena::GetValidScores(player);
    _nextText->SetKey("AllStarArena.ToRank", scores[static_cast<size_t>(rank) - 2].score - player.score,
                      rank - 1);
  }
  _reward->SetUnchanged(Arena::GetReward(rank));
}

}  // namespace quillmoor
