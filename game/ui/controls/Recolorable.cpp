#include "game/ui/controls/Recolorable.h"

#include "engine/text/TextLayout.h"
#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/core/view/ColorHelpers.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Recolorable, TextEffect, Type, Tag, S_V_Override, multiplier_sv, overrideOutline,
          outline_multiplier_sv, _outline, overrideShadow, shadow_multiplier_sv, _shadow, overrideGradient,
          IncludeBaseMultipliers, gradient_Top_multiplier_s, gradient_Bottom_multiplier_s)

namespace {
constexpr float kFade = 0.5f;

MotionHandle Tint(const Ref<PictureView>& picture, Colour colour, bool animate) {
  if (!picture) return {};
  PictureView& view = *picture;
  if (!animate) {
    view.colour = colour;
    return {};
  }
  return Motion(Property{view, [&view] { return view.colour; }, [&view](Colour c) { view.colour = c; }},
                colour, kFade)
      .Ease(Ease::Linear)
      .Play();
}
}  // namespace

void Recolorable::SetColor(Colour color, bool animate) {
  const Colour former = std::exchange(_lastParsedColor, GetColorParsed(color));
  _fade.Cancel();
  _outlineFade.Cancel();
  if (Type == RecolorableType::Image) SetColor_Image(color, animate);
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

void Recolorable::SetColor_Image(Colour color, bool animate) {
  const auto scaled = [color](Vector2 factors) { return ColorHelpers::Scaled(color, factors.x, factors.y); };
  _fade = Tint(Owner().Find<PictureView>(), _lastParsedColor, animate);
  if (overrideOutline) _outlineFade = Tint(_outline, scaled(outline_multiplier_sv), animate);
  if (overrideShadow) Tint(_shadow, scaled(shadow_multiplier_sv), false);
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
