#include "game/ui/controls/ButtonUI.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"
#include "game/core/haptics/Haptics.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ButtonUI, Component, glareEnabled, glare, buttonText, buttonFront, animateScale, pressCurve,
          releaseCurve, content, offsetWhenPressed)
OPERATIONS(ButtonUI, ShowGlare, HideGlare)

namespace {
constexpr const char* kGlare = "glare";
constexpr const char* kScale = "scale";
constexpr int kGlareFrames = 40, kPressFrames = 8, kReleaseFrames = 10;
}  // namespace

void ButtonUI::Awake() {
  // The shared templates use these names, and leave out what a button does not need.
  const Ref<SceneObject> label = Owner().FindChild("label");
  if (!buttonText && label) buttonText = label->Find<Label>();
  if (!glare) glare = Owner().FindChild("glare");
  SetDefaultState();
  TheButton().onPressed.Add({*this, [this](bool isPressed) { isPressed ? Pressed() : Released(); }});
}

Button& ButtonUI::TheButton() {
  if (!_button) _button = Owner().GetOrAdd<Button>();
  return *_button;
}

void ButtonUI::SetDefaultState() {
  _startingScale = Transform().LocalScale();
  if (_startingScale.x == 0) _startingScale = Vector3(1);  // the button is just popping up
  if (content) _startingContentPlace = content->Transform().LocalPosition();
}

void ButtonUI::OnEnable() {
  if (!glare) return;
  glare->SetActive(false);
  if (glareEnabled) ShowGlare();
}

void ButtonUI::OnDisable() {
  StopAllRoutines();
  _glareShowing = false;
  if (animateScale) Transform().SetLocalScale(_startingScale);
  OffsetContent(false);
}

bool ButtonUI::interactable() const {
  return !_button || _button->IsInteractable();
}

void ButtonUI::SetInteractable(bool isInteractable) {
  TheButton().SetInteractable(isInteractable);
}

float ButtonUI::Width() const {
  const Ref<Box> box = Owner().Find<Box>();
  return box ? box->Size().x : 0;
}

void ButtonUI::ShowGlare() {
  if (!glare || std::exchange(_glareShowing, true)) return;
  glare->SetActive(true);
  StartRoutine(GlareRoutine(), kGlare);
}

void ButtonUI::HideGlare() {
  if (!std::exchange(_glareShowing, false)) return;
  StopRoutine(kGlare);
  glare->SetActive(false);
}

void ButtonUI::EnableGlare() {
  glareEnabled = true;
  ShowGlare();
}

void ButtonUI::DisableGlare() {
  glareEnabled = false;
  HideGlare();
}

Routine ButtonUI::GlareRoutine() {
  while (true) {
    for (int i = 0; i <= kGlareFrames; ++i) {
      const float share = 2.0f * static_cast<float>(i) / kGlareFrames - 1;
      glare->Transform().SetLocalPosition({share * Width(), 0, 0});
      co_await NextFrame();
    }
    co_await Seconds(2);
  }
}

// The animations for press and release never run together, because both set the scale.
void ButtonUI::Pressed() {
  StopRoutine(kScale);
  if (animateScale) StartRoutine(PressRoutine(), kScale);
  OffsetContent(true);
  Haptics::HapticLight();
}

void ButtonUI::Released() {
  OffsetContent(false);
  if (!IsActiveAndEnabled()) return;
  StopRoutine(kScale);
  if (animateScale) StartRoutine(ReleaseRoutine(), kScale);
}

Routine ButtonUI::PressRoutine() {
  for (int i = 0; i <= kPressFrames; ++i) {
    Transform().SetLocalScale(_startingScale * pressCurve.At(static_cast<float>(i) / kPressFrames));
    co_await NextFrame();
  }
}

Routine ButtonUI::ReleaseRoutine() {
  for (int i = 0; i <= kReleaseFrames; ++i) {
    Transform().SetLocalScale(_startingScale * releaseCurve.At(static_cast<float>(i) / kReleaseFrames));
    co_await NextFrame();
  }
}

void ButtonUI::OffsetContent(bool pressed) {
  if (!content) return;
  const Vector3 drop(0, pressed ? -offsetWhenPressed : 0, 0);
  content->Transform().SetLocalPosition(_startingContentPlace + drop);
}

std::string ButtonUI::GetButtonText() const {
  return buttonText ? buttonText->Text() : "";
}

void ButtonUI::SetButtonText(const std::string& text) {
  if (buttonText) buttonText->SetText(text);
}

void ButtonUI::SetButtonColor(const std::string& look) {
  const Ref<LookPainter> face = buttonFront ? buttonFront : Owner().Find<LookPainter>();
  if (face) face->SetLook(look);
}

void ButtonUI::Enable() {
  SetInteractable(true);
  if (glareEnabled) ShowGlare();
}

void ButtonUI::Disable(bool dim) {
  SetInteractable(false);
  Owner().GetOrAdd<Group>().isDimming = dim;
  HideGlare();
}

}  // namespace quillmoor
