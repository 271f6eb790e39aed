#include "engine/content/Catalogue.h"
#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "game/debug/pictures/Album.h"
#include "game/levels/zones/ZoneDataDiorama.h"
#include "game/meta/island/UnlockableProp.h"

namespace quillmoor {

using namespace engine;

namespace {

/// All of them in one picture: does each have an outline of its own, and differ from its neighbours?
void OpenIslands(Album& album) {
  for (const std::string& address : Catalogue::WithLabel("dioramas")) {
    const auto zone = ZoneDataDiorama::Load(address);
    if (!zone || zone->diorama.empty()) continue;
    SceneObject& page = Template::Load("debug/island")->Show();
    page.FindBelow<Label>()->SetKey(zone->adjective);
    SceneObject& island = Template::Load(zone->diorama)->MakeCopy(page);
    for (const Ref<UnlockableProp>& building : island.FindAllBelow<UnlockableProp>())
      building->FillCompletely();
    island.SetActive(true);
    album.Wait(4);  // until smoke rises
    album.AddPart();
    Destroy(page);
    album.Wait(0.1f);
  }
}

const Album::Pictures kPictures({{"islands", OpenIslands}});

}  // namespace

}  // namespace quillmoor
