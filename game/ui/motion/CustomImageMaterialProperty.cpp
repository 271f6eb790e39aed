#include "game/ui/motion/CustomImageMaterialProperty.h"

#include "engine/Random.h"
#include "engine/content/FieldValue.h"
#include "engine/content/TextParsing.h"
#include "engine/ui/Painter.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CustomImageMaterialProperty, Component, customizableMaterialProperty)

std::string CustomizableMaterialProperty::ToText() const {
  return Format("{}:{}:{}", propertyID, from, end);
}

bool CustomizableMaterialProperty::FromText(std::string_view text) {
  const auto parts = SplitAt(text, ':');
  if (parts.size() != 3) return false;
  const auto least = ReadInt<int32_t>(parts[1]), limit = ReadInt<int32_t>(parts[2]);
  if (!least || !limit) return false;
  *this = {std::string(parts[0]), *least, *limit};
  return true;
}

void CustomImageMaterialProperty::Awake() {
  const Ref<Painter> picture = Owner().Find<Painter>();
  if (!picture) return;
  for (const auto& [name, from, end] : customizableMaterialProperty) {
    const auto [type, place] = FindField(*picture, name);
    const bool isNumber = type && (type->kind == ValueKind::Int || type->kind == ValueKind::Float);
    if (!isNumber) {
      Log::Warning(Format("{} has no numeric property \"{}\".", picture->ClassOf().name, name));
      continue;
    }
    SetFromText(*type, place, ToText(Random::Int(from, end)), ThemeOf(Owner()));
  }
}

}  // namespace quillmoor
