#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/ObjectPool.h"
#include "engine/Scene.h"

namespace engine {
class ModelView;
}

namespace quillmoor {

class FlyingBlock;
class UnlockableProp;
struct DioramaState;

/// An island that the player builds. It stands on the outermost node of a template in `content/islands`; the
/// buildings below it are filled in the order of the file. A numbered one has buildings in the shape of the
/// ten figures, too, and those of its number come last.
class Diorama : public engine::Component {
  WIRED
 public:
  using Buildings = std::vector<engine::Ref<UnlockableProp>>;

  /// The island of a zone, not switched on yet.
  static Diorama& Make(int zone, engine::Ref<engine::SceneObject> parent = {});
  int Index() const { return index; }
  /// In the player's language, or in the one named.
  const std::string& DisplayName(std::string_view language = {}) const;

  const Buildings& props() const { return _props; }
  int PropCount() const { return static_cast<int>(_props.size()); }
  /// 0 where there is no building.
  int GetPropCost(int building) const;
  int TotalCost() const;

  // How it stands, before it is switched on.
  void SetupGameView(const DioramaState& state);
  /// As the player has built it; an island that is still to come is grey.
  void SetupMenuView();
  void SetupFinished();
  /// Switches it on; its first picture is right already.
  void Show();
  /// The building in work tells how many blocks it still needs.
  void ShowMissing(bool isShown);

  engine::Ref<UnlockableProp> GetCurrentBuilding() const;
  int GetCompletedProps() const;
  bool AllCompleted() const { return GetCompletedProps() >= PropCount(); }
  /// All is built and celebrated.
  bool isCompleteAndNotAnimating() const { return _isCelebrated; }
  /// The last building stands, and the player has seen them all hop.
  engine::Event<> OnCompleted;

  // Building: the level's blocks fly from `spawnLocation` as long as this is on and some are left.
  engine::Vector3 spawnLocation{0};
  void SetSpawning(bool isSpawning) { _isSpawning = isSpawning; }
  /// For the menu: so many blocks arrive, up to the end of the building in work. Answers how many are left
  /// over for the next one.
  engine::Task<int> Receive(int blocks);
  /// The same for blocks that nothing else on the screen lets fly.
  engine::Task<int> ReceiveInSight(int blocks);
  /// The next building is in work.
  void SetNextPropActive();

 protected:
  void Start() override;
  void Update() override;

 private:
  void GoOnToNextBuilding();
  void Launch();
  engine::Task<> Fly(engine::Ref<UnlockableProp> building, bool isLast);
  engine::Task<> Celebrate();
  engine::Task<> Vibrate();
  engine::ObjectPool<FlyingBlock>& Blocks();
  void MarkActive();
  void TakeBuildings(int zone);
  bool HasNumber() const { return rightNumbers.size() == 10; }
  Buildings ChooseFigures() const;
  void DressNumbered();

  std::string Name;  // the key of its text, or the text itself
  int index = 0;     // of its zone
  Buildings _props;

  int _currentIndex = 0;  // of the building in work
  bool _isLocked = false, _showsMissing = true;
  bool _isSpawning = false, _isVibrating = false;
  bool _isCelebrating = false, _isCelebrated = false;
  float _spawnTimer = 0, _betweenPropsDelay = 0;
  int _blocksInFlight = 0;
  int _blocksPerWave = 2;
  float _waveSeconds = 0.025f, _betweenSeconds = 1;
  bool _areBlocksSeen = false;
  std::map<std::string, std::unique_ptr<engine::ObjectPool<FlyingBlock>>> _blocks;  // by their template

  // What only numbered islands have: the figures for each place, where three of them stand, and what differs
  // from island to island.
  Buildings firstDigits{engine::Ref<UnlockableProp>(engine::Optional)},
      leftNumbers{engine::Ref<UnlockableProp>(engine::Optional)},
      rightNumbers{engine::Ref<UnlockableProp>(engine::Optional)},
      lastDigits{engine::Ref<UnlockableProp>(engine::Optional)};
  std::vector<engine::Ref<engine::SceneObject>> offsetPositions{
      engine::Ref<engine::SceneObject>(engine::Optional)};
  std::vector<engine::Ref<engine::ModelView>> numberedPodiums{
      engine::Ref<engine::ModelView>(engine::Optional)};
  std::vector<engine::Ref<engine::SceneObject>> numberedDecorativeProps{
      engine::Ref<engine::SceneObject>(engine::Optional)};
};

}  // namespace quillmoor
