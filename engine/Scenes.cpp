#include "engine/Scenes.h"

#include <algorithm>

#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Loop.h"
#include "engine/ScopeGuards.h"

namespace engine {

namespace {
Scenes::Maker& CurrentMaker() {
  static Scenes::Maker maker;
  return maker;
}
}  // namespace

Scene::~Scene() {
  TearDown();
}

std::vector<Ref<SceneObject>> Scene::Roots() const {
  std::vector<Ref<SceneObject>> roots;
  for (const auto& root : _roots) roots.emplace_back(*root);
  return roots;
}

void Scene::Show() {
  _isShown = true;
  for (const auto& root : std::vector(_roots)) root->Refresh();
}

void Scene::TearDown() {
  while (!_roots.empty()) {
    const auto root = _roots.back();
    root->TearDown();
    std::erase(_roots, root);
  }
}

Scenes::Maker Scenes::SetMaker(Maker maker) {
  return std::exchange(CurrentMaker(), std::move(maker));
}

std::shared_ptr<SceneLoad> Scenes::Load(std::string name, SceneMode mode, bool isAllowed) {
  auto load = MakeTracked<SceneLoad>();
  load->_sceneName = std::move(name);
  load->_isAllowed = isAllowed;
  LoadAndShow(load, mode).Forget();
  return load;
}

Task<> Scenes::LoadAndShow(std::shared_ptr<SceneLoad> load, SceneMode mode) {
  Loop& loop = Loop::Current();
  ++loop._loadingCount;
  bool isCounted = true;
  const auto stopCounting = [&] {
    if (std::exchange(isCounted, false)) --loop._loadingCount;
  };
  const Finally counted(stopCounting);
  co_await NextFrame();
  const auto scene = MakeTracked<Scene>(load->_sceneName);
  if (!CurrentMaker() || !CurrentMaker()(*scene)) {
    Log::Error(Format("There is no scene \"{}\".", load->_sceneName));
    co_return;
  }
  load->_isReady = true;
  co_await Until([load] { return load->_isAllowed; });
  const std::string previous = Active().Name();
  if (mode == SceneMode::Replace) {
    for (size_t i = loop._scenes.size(); i-- > 1;) Close(loop._scenes[i]);
  }
  loop._scenes.push_back(scene);
  if (mode == SceneMode::Replace) loop._active = scene;
  scene->Show();
  stopCounting();
  if (mode == SceneMode::Replace) OnActiveChanged()(previous, scene->Name());
  OnLoaded()(*scene);
  load->_done.Complete();
  load->onDone();
}

void Scenes::Close(const std::shared_ptr<Scene>& scene) {
  const auto kept = scene;
  kept->TearDown();
  std::erase(Loop::Current()._scenes, kept);
}

Task<> Scenes::Unload(std::string name) {
  co_await NextFrame();
  Loop& loop = Loop::Current();
  const auto place = std::find_if(loop._scenes.begin() + 1, loop._scenes.end(),
                                  [&](const auto& scene) { return scene->Name() == name; });
  if (place == loop._scenes.end()) co_return;
  const auto scene = *place;
  Close(scene);
  if (loop._active != scene) co_return;
  if (loop._scenes.size() == 1) {
    loop._scenes.push_back(MakeTracked<Scene>(""));
    loop._scenes.back()->Show();
  }
  loop._active = loop._scenes.back();
  OnActiveChanged()(name, loop._active->Name());
}

Scene& Scenes::Active() {
  return *Loop::Current()._active;
}

void Scenes::SetActive(Scene& scene) {
  Loop& loop = Loop::Current();
  for (const auto& open : loop._scenes) {
    if (open.get() != &scene || open == loop._active) continue;
    const std::string previous = loop._active->Name();
    loop._active = open;
    OnActiveChanged()(previous, scene.Name());
    return;
  }
}

Ref<Scene> Scenes::Find(std::string_view name) {
  for (const auto& scene : Loop::Current()._scenes) {
    if (scene->Name() == name) return *scene;
  }
  return {};
}

bool Scenes::IsLoading() {
  return Loop::Current()._loadingCount > 0;
}

void Scenes::KeepAlways(SceneObject& object) {
  const Ref<SceneObject> self = object;
  if (object.Parent()) object.SetParent({});
  if (!self || object._isEnding) return;  // its own callbacks may destroy it
  const auto kept = object.RemoveFromParent();
  object.AttachTo(nullptr, *Loop::Current()._scenes.front());
  object.SetScene(*Loop::Current()._scenes.front());
}

Event<const Scene&>& Scenes::OnLoaded() {
  return Loop::Current().onSceneLoaded;
}
Event<const std::string&, const std::string&>& Scenes::OnActiveChanged() {
  return Loop::Current().onActiveSceneChanged;
}

}  // namespace engine
