#include "engine/animation/Figure.h"
#include "engine/content/Template.h"
#include "engine/ui/ParticlesView.h"
#include "game/debug/pictures/ScreenshotTool.h"
#include "game/ui/InfoScreen.h"

namespace quillmoor {

using namespace engine;

namespace {

void OpenInfoScreen(ScreenshotTool& tool) {
  tool.OpenMenu(27);
  Template::Load("debug/info-screen")->Show().FindBelow<InfoScreen>()->Show(false);
  for (const char* moment : {"1", "2", "3"}) {
    tool.Wait(0.45f);
    tool.SaveMoment(moment);
  }
  tool.Wait(1.5f);
}

/// Changes the skins of 2D characters, and the number and colour of particles, while they move.
void OpenFigures(ScreenshotTool& tool) {
  tool.OpenMenu(27);
  SceneObject& page = Template::Load("debug/figures")->Show();
  const std::vector<Ref<Figure>> friends = page.FindAllBelow<Figure>();
  const Ref<ParticlesView> sparks = page.FindChild("sparks")->Find<ParticlesView>();
  tool.Wait(1.5f);
  tool.SaveMoment("before");
  friends[0]->Wear("royal");
  friends[1]->SetPicture("hat", "hat-pirate");
  friends[2]->SetColour("hat", {1, 0.6f, 0.75f, 1});
  for (const Ref<Figure>& one : friends) one->Play("debug/friend-hop");
  sparks->SetCount(40);
  sparks->tint = {1, 0.45f, 0.7f, 1};
  tool.Wait(0.25f);
  tool.SaveMoment("jump");
  tool.Wait(1.2f);
  tool.SaveMoment("more");
  sparks->Stop();
  tool.Wait(0.5f);
}

const ScreenshotTool::Pictures kPictures({{"info-screen", OpenInfoScreen}, {"figures", OpenFigures}});

}  // namespace

}  // namespace quillmoor
