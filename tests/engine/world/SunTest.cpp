#include "engine/draw/Renderer.h"
#include "engine/world/WorldDrawer.h"
#include "tests/engine/ui/InterfaceTest.h"

namespace engine {

/// Test fixture that collects the light of each camera.
class SunTest : public InterfaceTest {
 protected:
  static SceneObject& AddRoot(std::string name) {
    SceneObject& object = SceneObject::Create(std::move(name));
    object.SetActive(true);
    return object;
  }
  template <class C>
  static C& AddBelow(SceneObject& root) {
    SceneObject& object = SceneObject::Create("part", Ref<SceneObject>(root));
    C& component = object.Add<C>();
    object.SetActive(true);
    return component;
  }
  std::vector<float> Brightness() {
    frame.Clear();
    WorldDrawer::Gather(frame);
    std::vector<float> all;
    for (const View& view : frame.views) all.push_back(view.light.sun.x);
    return all;
  }
  static void Set(Sun& sun, float red) { sun.sun = {red, red, red}; }

  Frame frame;
};

TEST_F(SunTest, AStageIsLitByItsOwnSunAndLeavesTheBoardAlone) {
  SceneObject &level = AddRoot("level"), &stage = AddRoot("stage"), &plainStage = AddRoot("plain stage");
  AddBelow<Camera>(level);
  Set(AddBelow<Sun>(level), 1);
  AddBelow<Camera>(stage).SetTarget(0, {100, 100});
  Set(AddBelow<Sun>(stage), 0.5f);
  AddBelow<Camera>(plainStage).SetTarget(1, {100, 100});
  EXPECT_EQ(Brightness(), (std::vector<float>{1, 0.5f, 1}));
}

TEST_F(SunTest, ASunApartFromAllCamerasLightsTheScene) {
  AddBelow<Camera>(AddRoot("view"));
  Set(AddBelow<Sun>(AddRoot("light")), 0.7f);
  SceneObject& stage = AddRoot("stage");
  AddBelow<Camera>(stage).SetTarget(0, {100, 100});
  Set(AddBelow<Sun>(stage), 0.2f);
  EXPECT_EQ(Brightness(), (std::vector<float>{0.7f, 0.2f}));
}

TEST_F(SunTest, ShadowsOfTheBoardDoNotFallOntoAStage) {
  constexpr glm::ivec2 kSize{64, 64};
  const std::unique_ptr<Window> window = Window::OpenHidden(kSize);
  Renderer renderer(*window, {.samples = 1});
  const Mesh box = Mesh::Box(Vector3(2), {1, 1, 1, 1});
  const auto middle = [&](Vector3 shadowMiddle) {
    const int target = renderer.AddTarget(kSize);
    frame.Clear();
    // A box on the board is at the same x and z as the stage, so the shadow map of the board would darken the
    // stage.
    View board, stage;
    board.lens = Lens::From({0, 30, 0.1f}, {0, 0, 0});
    stage.lens = Lens::From({0, 2030, 0.1f}, {0, 2000, 0});
    board.lens.area = stage.lens.area = {{0, 0}, Vector2(kSize)};
    stage.target = target;
    stage.light.shadowMiddle = shadowMiddle;
    frame.views = {board, stage};
    for (const Vector3 place : {Vector3(0, 3, 0), Vector3(0, 2000, 0)}) {
      MeshInstance& instance = frame.meshes.emplace_back();
      instance.mesh = &box;
      instance.place[3] = Vector4(place, 1);
    }
    Quad quad;
    quad.kind = Quad::Kind::Target;
    quad.page = static_cast<uint8_t>(target);
    quad.corners = {Vector2(0, 0), Vector2(0, 64), Vector2(64, 64), Vector2(64, 0)};
    frame.interface.quads = {quad};
    renderer.Draw(frame);
    renderer.RemoveTarget(target);
    return renderer.Read().At(32, 32).r;
  };
  EXPECT_NEAR(middle({0, 0, 0}), middle({0, 2000, 0}), 0.01f);
}

}  // namespace engine
