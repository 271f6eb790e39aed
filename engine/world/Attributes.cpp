#include "engine/content/Catalogue.h"
#include "engine/content/Element.h"
#include "engine/content/Mistakes.h"
#include "engine/content/TextParsing.h"
#include "engine/content/ThemeBranch.h"
#include "engine/world/ModelView.h"

// The built-in kinds of the world: `node` is an object with a position, `model` also shows a 3D model.

namespace engine {

namespace {

using Setter = void (*)(SceneTransform& transform, Vector3 value);

std::string Set(SceneObject& object, std::string_view value, bool mayBeOne, Setter set) {
  const auto numbers = ReadNumbers(value);
  if (numbers && numbers->size() == 3) {
    set(object.Transform(), {(*numbers)[0], (*numbers)[1], (*numbers)[2]});
  } else if (numbers && numbers->size() == 1 && mayBeOne) {
    set(object.Transform(), Vector3((*numbers)[0]));
  } else {
    return Format("needs {}, not \"{}\"", mayBeOne ? "one or three numbers" : "three numbers", value);
  }
  return {};
}

std::string SetModel(SceneObject& object, std::string_view value) {
  if (!value.empty() && !Catalogue::Has(value)) {
    const std::vector<std::string> models = Catalogue::InFolder("models");
    return Suggest(Format("names the unknown model \"{}\"", value), value,
                   std::vector<std::string_view>(models.begin(), models.end()));
  }
  object.GetOrAdd<ModelView>().SetModel(std::string(value));
  return {};
}

using O = SceneObject&;
using V = std::string_view;
const bool areKnown =
    Elements::Add(ElementKind{"node", [](O) {}}) &&
    Elements::Add(ElementKind{"model", [](O object) { object.GetOrAdd<ModelView>(); }}) &&
    Elements::Add(ElementAttribute{"model", &SetModel}) &&
    Elements::Add(ElementAttribute{"glass",
                                   [](O object, V value) -> std::string {
                                     const auto isGlass = ReadFlag(value);
                                     if (!isGlass) return Format("needs true or false, not \"{}\"", value);
                                     object.GetOrAdd<ModelView>().isGlass = *isGlass;
                                     return {};
                                   }}) &&
    Elements::Add(ElementAttribute{"layer",
                                   [](O object, V value) -> std::string {
                                     object.SetLayer(std::string(value));
                                     return {};
                                   }}) &&
    Elements::Add(ElementAttribute{"place",
                                   [](O object, V value) {
                                     return Set(object, value, false,
                                                [](auto& t, Vector3 v) { t.SetLocalPosition(v); });
                                   }}) &&
    Elements::Add(ElementAttribute{"turn",
                                   [](O object, V value) {
                                     return Set(object, value, false,
                                                [](auto& t, Vector3 v) { t.SetLocalAngles(v); });
                                   }}) &&
    Elements::Add(ElementAttribute{"own",
                                   [](O object, V value) -> std::string {
                                     const auto colour = ThemeOf(object).ReadColour(value);
                                     if (!colour) return Format("needs a colour, not \"{}\"", value);
                                     object.GetOrAdd<ModelView>().colour = *colour;
                                     return {};
                                   }}) &&
    Elements::Add(ElementAttribute{"scale", [](O object, V value) {
                                     return Set(object, value, true,
                                                [](auto& t, Vector3 v) { t.SetLocalScale(v); });
                                   }});

}  // namespace

}  // namespace engine
