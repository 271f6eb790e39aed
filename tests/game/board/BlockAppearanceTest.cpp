#include <cstdlib>
#include <set>

#include "engine/animation/Animator.h"
#include "engine/world/ModelView.h"
#include "game/board/Grid.h"
#include "game/board/level/GameManager.h"
#include "game/board/level/LevelLoader.h"
#include "game/board/level/Tray.h"
#include "game/flow/GameFlowManager.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/play/hud/MenuUI.h"
#include "tests/game/flow/ReleaseGame.h"

namespace quillmoor {

using namespace engine;

namespace {

const bool kIsLong = std::getenv("QUILLMOOR_LONG") != nullptr;
const int kWalkers = kIsLong ? 8 : 1, kStep = kIsLong ? kWalkers : 100;

bool IsOnBoard(const Block& block) {
  return block.state() == Block::State::Start;
}

/// Returns true if the block or a glued partner has a path to an exit.
bool IsFree(const Block& block) {
  Grid& board = *GameManager::Instance()->grid;
  return board.GetOpenPath(block) || board.GetGluedToBlockWithOpenPath(block);
}

/// Returns what is wrong with the drawn model of a block, or an empty string.
std::string FaultOf(const Block& block) {
  const ModelView& model = *block.Owner().FindBelow<ModelView>();
  if (!model.IsActiveAndEnabled()) return "is hidden";
  const auto [low, high] = model.WorldBounds();
  const Vector3 middle = (high + low) / 2.0f;
  // Beside a small board the trays are smaller.
  const Vector3 size = (high - low) / block.Owner().Parent()->Transform().WorldScale();
  const float smallest = std::min({size.x, size.y, size.z}), largest = std::max({size.x, size.y, size.z});
  if (smallest < 1.2f) return "is too small";
  if (largest > 2.2f) return "is too large";
  const SceneObject& place = IsOnBoard(block) ? block.blockGridSpot->Owner() : block.Owner();
  const Vector3 aside = middle - place.Transform().Position();
  if (std::hypot(aside.x, aside.z) > 0.3f) return "stands beside its place";
  // A block at rest must not play an animation that was left over from an earlier stage.
  static const std::set<std::string> kFree{"idle", "stretch", "stretched"}, kBlocked{"asleep"},
      kInTray{"idle", "stretch", "stretched", "glad", "anxious"};
  const auto& clips = !IsOnBoard(block) ? kInTray : IsFree(block) ? kFree : kBlocked;
  const std::string& clip = block.Owner().FindBelow<Animator>()->CurrentState();
  return clips.contains(clip) ? "" : Format("plays \"{}\"", clip);
}

}  // namespace

/// Plays levels to their end, and checks how the blocks are drawn as soon as each board is at rest. The last
/// stage of each level is lost twice: the player pays to continue, and then restarts the stage.
class BlockAppearanceTest : public ReleaseGame, public testing::WithParamInterface<int> {
 protected:
  BlockAppearanceTest() : ReleaseGame(GetParam()) {
    Start();
    SecondsUntil(&IsMenuOpen);
    Profile().tutorialData().initialRetriesAwarded = true;
  }

  void CheckBlocks(const std::string& when) {
    const Ref<GameManager> game = GameManager::Instance();
    Wait(1);
    SecondsUntil([&] { return !MenuUI::IsOpeningLevel() && !game->grid->IsMagnetizing(); });
    Wait(2);
    int blocks = 0;
    std::map<std::string, int> faults;
    for (const Ref<Block>& block : FindAll<Block>()) {
      if (!block->Owner().IsActiveInHierarchy() || block->state() == Block::State::Removed) continue;
      ++blocks;
      if (const std::string fault = FaultOf(*block); !fault.empty()) ++faults[fault];
    }
    EXPECT_GT(blocks, 0);
    const LevelLoader& level = *LevelLoader::Instance();
    for (const auto& [fault, count] : faults) {
      ADD_FAILURE() << count << " of " << blocks << " blocks: each " << fault << ", " << when << " "
                    << level.GetGroupSection() + 1 << " (" << level.CurrentStageName() << ")";
    }
  }

  void PlayLevel() {
    const Ref<GameManager> game = GameManager::Instance();
    const auto isWon = [&] { return game->grid->AllBlocksRemoved() && game->tray->Blocks.empty(); };
    CheckBlocks("at the start of stage");
    for (int losses = 0; losses < 12;) {
      const Ref<Grid> board = game->grid;
      const bool isToLose = losses < 2 && !LevelLoader::Instance()->HasAnotherGroupSection();
      PlayBoard(0, random.Below(1 << 20), [&] {
        return game->GameReady() && (game->grid != board || (isToLose && board->GetRemovedBlocksCount() > 8));
      });
      if (game->grid != board) {
        CheckBlocks("at the start of stage");
      } else if (isWon()) {
        return;
      } else {
        ContinueAfterLoss(losses++ % 2 == 0 ? "continueButton" : "retryButtonPanel");
      }
    }
    FAIL() << "level " << LevelLoader::Instance()->LevelNumber() << " cannot be won";
  }
  void ContinueAfterLoss(std::string button) {
    const Ref<GameManager> game = GameManager::Instance();
    if (game->state() == GameManager::State::Playing) game->Lose();
    SecondsUntil([&] { return IsThere("continueButton"); });
    Wait(1);
    Profile().SetCoins(100000);
    Profile().currencyData().retries = 100;
    if (!IsThere(button)) button = "continueButton";  // first stages have no retry
    ASSERT_TRUE(Tap(button)) << button;
    ASSERT_LT(SecondsUntil(&IsPlaying), 5);
    CheckBlocks("after " + button + " in stage");
  }
  void Play(void (GameFlowManager::*way)()) {
    const Ref<GameManager> previous = GameManager::Instance();
    (*GameFlowManager::Instance().*way)();
    SecondsUntil([&] { return !previous && IsLevelOpen(); });
    PlayLevel();
    Wait(2);
  }
};

/// The short run plays a level whose last board reuses many blocks from the pool.
TEST_P(BlockAppearanceTest, BlocksAreDrawnCorrectlyInTheMainProgression) {
  for (int level = kIsLong ? 1 + GetParam() : 99; level <= 100 && !HasFailure(); level += kStep) {
    SCOPED_TRACE(Format("level {}", level));
    Profile().levelData().levelNum = level - 1;
    Play(&GameFlowManager::LoadProgressionGameScene);
  }
}

TEST_P(BlockAppearanceTest, BlocksAreDrawnCorrectlyInTheArena) {
  Profile().levelData().levelNum = 100;
  for (int level = GetParam(); level < 30 && !HasFailure(); level += kStep) {
    SCOPED_TRACE(Format("arena level {}", level + 1));
    AllStarArenaManager::SetLevelIndexOffset(level - AllStarArenaManager::levelIndex());
    Play(&GameFlowManager::LoadAllStarArenaGame);
  }
}

INSTANTIATE_TEST_SUITE_P(Walkers, BlockAppearanceTest, testing::Range(0, kWalkers));

}  // namespace quillmoor
