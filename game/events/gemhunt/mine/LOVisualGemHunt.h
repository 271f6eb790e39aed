#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Camera;
class WorldParticles;
}  // namespace engine

namespace quillmoor {

class LOGemHunt;
class LOGemHuntGridCell;
class LOGemHuntRoom;

/// The mine: rooms behind each other, a camera that goes from one to the next, and what flies about.
class LOVisualGemHunt : public engine::Component {
  WIRED
 public:
  using Hunt = engine::Ref<LOGemHunt>;
  using Cell = engine::Ref<LOGemHuntGridCell>;

  /// Shows a room as it is dug now, from its door.
  void SetUp(const LOGemHunt& hunt, int room);
  /// Fills a room's bed.
  void Prepare(const LOGemHunt& hunt, int room);
  /// From the door to the bed.
  engine::Task<> AnimateRoomIntro(int room);

  /// Earth bursts, at once or below a pickaxe.
  engine::Task<> Dig(Cell cell, bool withPickaxe);
  /// A whole gem leaps before the camera, and from there into its slot.
  engine::Task<> AnimateGemToDoor(int room, int gem);

  // The way into the next room.
  engine::Task<> OpenDoor(int room);
  engine::Task<> GoToChest(int room);
  engine::Task<> GoToGrid(int room);
  engine::Task<> OpenChest(int room);

  LOGemHuntRoom& GetRoom(int room) const;

  /// The dark around the picture: its colour, and how long it takes to change.
  engine::Event<engine::Colour, float> onVignette;

 private:
  engine::Task<> MoveCamera(engine::Ref<engine::SceneObject> to, float seconds);
  engine::Task<> SpawnPickaxe(engine::Vector3 place);
  void ShowRooms(int from, int to);
  void PlaceFoundGems(const LOGemHunt& hunt, int room);
  void Cheer();

  engine::Ref<engine::Camera> cam;
  engine::Ref<engine::SceneObject> gemFocusTransform;  // before the camera
  engine::Ref<engine::WorldParticles> _gemRays, _gemSparkles;
  engine::Ref<engine::SceneObject> _miner;
  engine::Ref<engine::SceneObject> _sun;  // its shadows fall round the place where it stands
  std::vector<engine::Ref<LOGemHuntRoom>> rooms;
  std::string _pickaxe, _gemSlotted;  // templates
  std::string _helmet = "models/hats/miner";
  std::string _swooshUp = "sounds/swoosh-up", _swooshDown = "sounds/swoosh-down",
              _gemSlottedSound = "sounds/gem-slotted";
};

}  // namespace quillmoor
