#include "game/levels/CameraLoader.h"

#include <algorithm>

#include "engine/ui/Interface.h"
#include "engine/world/Camera.h"
#include "game/shop/ads/BannerController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CameraLoader, Component, _mainMode, _busMode, _view, _frame)

namespace {

/// Size of a board that fills the screen at the default camera distance.
constexpr int kUsualColumns = 8, kUsualRows = 9;

}  // namespace

void CameraLoader::Setup(bool isBusMode, bool immediate) {
  const float depth = DepthOf(isBusMode);
  if (immediate) {
    const Vector3 place = Transform().LocalPosition();
    Transform().SetLocalPosition({place.x, place.y, depth});
  } else {
    Transform().MoveLocalZTo(depth, 0.5f).Ease(Ease::InOutSine).Play();
  }
}

void CameraLoader::FitWidth(int columns) {
  if (columns <= kUsualColumns) return;
  // Move back along the viewing direction, so that the middle of the screen still shows the same point.
  SceneTransform& view = _view->Transform();
  const Vector3 place = view.LocalPosition(), back = view.LocalRotation() * Vector3(0, 0, 1);
  const float further = static_cast<float>(columns + 1) / static_cast<float>(kUsualColumns + 1) - 1;
  view.SetLocalPosition(place + back * (further * place.y / back.y));
}

void CameraLoader::MoveCloser(int columns, int rows) {
  constexpr int kMaxColumns = 5;
  constexpr float kNearest = 0.71f;
  if (columns > kMaxColumns) return;
  const float wide = static_cast<float>(columns + 1) / (kUsualColumns + 1);
  const float high = static_cast<float>(rows + 1) / (kUsualRows + 1);
  _distance = std::clamp(std::max(wide, high), kNearest, 1.0f);
  SceneTransform& view = _view->Transform();
  const Vector3 eye = view.Position(), back = view.Rotation() * Vector3(0, 0, 1);
  _middle = eye - back * (eye.y / back.y);
  view.SetPosition(Blend(_middle, eye, _distance));
  for (const Ref<SceneObject>& object : _frame) KeepOnScreen(*object);
}

void CameraLoader::ReserveBannerSpace(Vector3 farEdge) {
  if (!Interface::Exists()) return;
  Camera& camera = *_view->Find<Camera>();
  camera.share = 1, camera.lift = 0;
  constexpr Vector3 kNearEdge(0, 0, 1.5f);
  _lowest = HeightOnScreen(_frame.front()->Transform().ToWorld(kNearEdge));
  _highest = HeightOnScreen(Transform().ToWorld(farEdge));
  _bannerHeight = BannerController::Height();
  FitAboveBanner();
}

float CameraLoader::HeightOnScreen(Vector3 place) const {
  const Interface& interface = Interface::Current();
  const Vector3 seen = _view->Find<Camera>()->Lens().WorldToScreen(place);
  return (seen.y - interface.Screen().y / 2) / interface.Unit();
}

void CameraLoader::Update() {
  const float bannerHeight = BannerController::NextRoom(_bannerHeight);
  const bool isBuilt = _highest > _lowest;
  if (isBuilt && (bannerHeight > 0 || _bannerHeight > 0)) {
    _bannerHeight = bannerHeight;
    FitAboveBanner();
  }
}

/// Moves the tray and the board up, because the ad banner moves the boosters up. Also scales them down if the
/// board would reach under the bar at the top.
void CameraLoader::FitAboveBanner() {
  constexpr float kBar = 200, kBoosters = 254;
  Camera& camera = *_view->Find<Camera>();
  camera.share = 1, camera.lift = 0;
  if (_bannerHeight <= 0) return;
  const Interface& interface = Interface::Current();
  const float edge = interface.Screen().y / interface.Unit() / 2;
  const float floor = std::max(_lowest, kBoosters + _bannerHeight - edge);
  camera.share = std::min(1.0f, (edge - kBar - floor) / (_highest - _lowest));
  camera.lift = (floor - _lowest * camera.share) * interface.Unit();
}

void CameraLoader::KeepOnScreen(SceneObject& object) const {
  SceneTransform& transform = object.Transform();
  const Vector3 place = transform.Position(), middle(place.x, _middle.y, _middle.z);
  transform.SetPosition(Blend(middle, place, _distance));
  transform.SetLocalScale(transform.LocalScale() * _distance);
}

}  // namespace quillmoor
