#include "engine/content/Catalogue.h"
#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "engine/world/StageView.h"
#include "game/debug/pictures/Album.h"
#include "game/levels/zones/ZoneDataDiorama.h"

namespace quillmoor {

using namespace engine;

namespace {

/// Draw them large: ./play --pictures DIR --only islands --size 2160x3840
void OpenIslands(Album& album) {
  SceneObject& page = Template::Load("debug/islands")->Show();
  album.Wait(0.1f);
  const std::vector<std::string> zones = Catalogue::WithLabel("dioramas");
  const std::vector<Ref<StageView>> views = page.FindAllBelow<StageView>();
  const std::vector<Ref<Label>> titles = page.FindAllBelow<Label>();
  for (size_t i = 0; i < std::min(zones.size(), views.size()); ++i) {
    const auto zone = ZoneDataDiorama::Load(zones[i]);
    if (!zone || zone->diorama.empty()) continue;
    Template::Load(zone->diorama)->Show(views[i]->Stage());
    titles[i]->SetKey(zone->adjective);
  }
  album.Wait(0.3f);
}

const Album::Pictures kPictures({{"islands", OpenIslands}});

}  // namespace

}  // namespace quillmoor
