#include "game/ui/controls/Recolorable.h"

#include "engine/text/TextLayout.h"
#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/core/view/ColorHelpers.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Recolorable, TextEffect, Type, Tag, S_V_Override, multiplier_sv, overrideGradient,
          IncludeBaseMultipliers, gradient_Top_multiplier_s, gradient_Bottom_multiplier_s)

namespace {
constexpr float kFade = 0.5f;
}

void Recolorable::SetColor(Colour color, bool animate) {
  const Colour former = std::exchange(_lastParsedColor, GetColorParsed(color));
  _fade.Cancel();
  if (Type == RecolorableType::Image) SetColor_Image(animate);
  if (Type == RecolorableType::Text && overrideGradient) {
    _gradient = GradientOf(IncludeBaseMultipliers ? _lastParsedColor : color);
  } else if (Type == RecolorableType::Text) {
    SetColor_Text(former, animate);
  }
  OnRecolor(_lastParsedColor);
}

Colour Recolorable::GetColorParsed(Colour input) const {
  return S_V_Override ? ColorHelpers::Scaled(input, multiplier_sv.x, multiplier_sv.y) : input.WithAlpha(1);
}

void Recolorable::SetColor_Image(bool animate) {
  const Ref<PictureView> picture = Owner().Find<PictureView>();
  if (!picture) return;
  if (!animate) {
    picture->colour = _lastParsedColor;
    return;
  }
  PictureView& view = *picture;
  _fade = Motion(Property{view, [&view] { return view.colour; }, [&view](Colour c) { view.colour = c; }},
                 _lastParsedColor, kFade)
              .Ease(Ease::Linear)
              .Play();
}

void Recolorable::SetColor_Text(Colour former, bool animate) {
  const Ref<Label> label = Owner().Find<Label>();
  if (!label) return;
  if (!animate) return label->SetColour(_lastParsedColor);
  Label& text = *label;
  _fade = Motion(Property{text, [&text, former] { return text.Own().colour.value_or(former); },
                          [&text](Colour c) { text.SetColour(c); }},
                 _lastParsedColor, kFade)
              .Ease(Ease::Linear)
              .Play();
}

TextGradient Recolorable::GradientOf(Colour base) const {
  const auto tone = [base](float saturation) { return ColorHelpers::Scaled(base, saturation, 1); };
  return {.bottomLeft = tone(gradient_Bottom_multiplier_s.x),
          .topLeft = tone(gradient_Top_multiplier_s.x),
          .topRight = tone(gradient_Top_multiplier_s.y),
          .bottomRight = tone(gradient_Bottom_multiplier_s.y)};
}

void Recolorable::Shape(TextLayout& text) {
  if (!_gradient) return;
  for (TextCharacter& character : text.characters) character.colours = _gradient;
}

}  // namespace quillmoor
