#include "game/board/items/Pipe.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundDevice.h"
#include "engine/world/WorldLabel.h"
#include "engine/world/WorldParticles.h"
#include "game/board/Grid.h"
#include "game/board/level/GameManager.h"
#include "game/core/view/Colors.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Pipe, GridItem, direction, _visual, countText, _animator, _vfxToColorize)

void Pipe::Setup(Ref<GridSpot> gridSpot, const ZoneDataDiorama*) {
  _magnetizedCount = 0;
  _spawnGridSpot = gridSpot->Item(direction);
  // The opening of the unrotated model faces the player.
  constexpr float kTurns[] = {-90, 180, 90, 0};
  _visual->Transform().SetLocalAngles({0, kTurns[static_cast<int>(direction)], 0});
}

void Pipe::SetBlocksColors(const std::vector<BlockColor>& colors, bool reverse) {
  if (colors.empty()) return;
  if (std::ssize(colors) != count) {
    return Log::Error("Pipe.SetBlocksColors: colors count does not match pipe.count");
  }
  blockColors = colors;
  if (reverse) std::ranges::reverse(blockColors);
}

void Pipe::SetBlockColor(int index, BlockColor blockColor) {
  if (index < 0 || index >= std::ssize(blockColors)) {
    return Log::Error("Pipe.SetBlockColor: index out of range");
  }
  blockColors[index] = blockColor;
}

void Pipe::Magnetize(int color) {
  ++_magnetizedCount;
  RemoveColor(color, true);
}

void Pipe::ReleaseReservedBlock() {
  ++_magnetizedCount;
  UpdateCount();
}

void Pipe::RemoveColor(int color, bool update) {
  const auto found = std::ranges::find(blockColors, Colors::GetColorEnum(color));
  if (found != blockColors.end()) blockColors.erase(found);
  --count;
  if (update) UpdateCount();
}

void Pipe::UpdateCount() {
  countText->SetText(std::to_string(count));
}

std::vector<int> Pipe::GetColors() {
  std::vector<int> indices;
  for (const BlockColor color : blockColors) indices.push_back(Colors::GetColorIndex(color));
  return indices;
}

void Pipe::Update() {
  if (count <= 0 || _spawning || !_spawnGridSpot || _spawnGridSpot->gridItem) return;
  if (Game().grid.Get() == &Board() && Board().CanAddBlocks()) Push();
}

void Pipe::Push() {
  Block& block = Game().GetBlockFromPool();
  block.pipe = *this;
  block.StandOn(*_spawnGridSpot);
  block.Transform().SetPosition(Transform().Position());
  block.Transform().SetLocalScale(0);
  block.cantTap = true;  // it has no colour yet
  _newBlocks.emplace_back(block);
  Board().AddActiveBlock(block);
  Board().SetAccessibleGridItems();
  _spawning = true;
  CallLater("move in", 0.1f, [this] { MoveInNew(); });
  RecordChange();
}

void Pipe::MoveInNew() {
  _spawning = false;
  if (_newBlocks.empty() || !_newBlocks.back() || !_spawnGridSpot) return;
  Block& block = *_newBlocks.back();
  SoundDevice::Current()->Play("sounds/pipe");
  TakeNextColor(block);
  block.cantTap = false;
  block.Transform().ScaleTo(1.0f, 0.3f).From(0.5f).Play();
  // Move the block a little, or a pipe that points away from the player would hide its lower half.
  const Vector3 goal(0, 0, direction == Direction::up ? 0.2f : 0);
  block.Transform().MoveLocalTo(goal, 0.3f).Play();
  if (!Board().HasOpenPath(_spawnGridSpot)) block.SetBlocked(true);
  _animator->Trigger("blockExit");
  for (const Ref<WorldParticles>& effect : _vfxToColorize) {
    effect->tint = Colors::Instance()->GetColor(block.colorIndex);
    effect->Play();
  }
  --count;
  UpdateCount();
}

void Pipe::TakeNextColor(Block& block) {
  if (std::ssize(blockColors) < count) return;
  const auto next = blockColors.begin() + count - 1;
  block.SetColorIndex(Colors::GetColorIndex(*next));
  blockColors.erase(next);
}

void Pipe::Undo() {
  // If the block has already left the board, as can happen after a continue, it must not return to the pipe.
  if (_newBlocks.empty() || _newBlocks.back()->HasUnblocked()) return;
  Block& block = *_newBlocks.back();
  _newBlocks.pop_back();
  if (IsCallWaiting("move in")) {
    // The block had not come out yet, so the pipe still counts it.
    CancelCall("move in");
    _spawning = false;
  } else {
    blockColors.push_back(Colors::GetColorEnum(block.colorIndex));
    ++count;
  }
  Board().RemoveActiveBlock(block);
  Game().ReturnBlockToPool(block);
  UpdateCount();
}

}  // namespace quillmoor
