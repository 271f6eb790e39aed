#include "engine/ui/Label.h"
#include "game/ui/text/HyperLinkOpener.h"
#include "game/ui/text/TMPStack.h"
#include "game/ui/text/TMP_AnimatedText.h"
#include "game/ui/text/TMP_AnimationText.h"
#include "game/ui/text/TMP_CurvedText.h"
#include "services/phone/DesktopPhone.h"
#include "services/phone/PhoneServices.h"
#include "tests/engine/ui/InterfaceTest.h"
#include "tests/game/ui/Wiring.h"

namespace quillmoor {

using namespace engine;

class TextEffectsTest : public InterfaceTest {
 protected:
  Label& AddLabel(const std::string& text, Vector2 size = {600, 100}) {
    Box& box = Add(root, "label");
    box.width = Measure::Of(size.x), box.height = Measure::Of(size.y);
    Label& label = box.Owner().Add<Label>();
    label.SetText(text);
    interface.LayOut();
    return label;
  }
  /// Returns the characters as they are drawn now.
  static TextLayout Drawn(Label& label) {
    TextLayout text = label.Laid();
    label.onBeforeDraw(text);
    return text;
  }
  template <class C>
  C& AddEffect(Label& label) {
    label.Owner().SetActive(false);
    return label.Owner().Add<C>();
  }
};

TEST_F(TextEffectsTest, OpensTheLinkUnderTheFinger) {
  const auto phone = MakeTracked<services::DesktopPhone>("quillmoor");
  services::PhoneServices::ThePhone() = phone;
  Label& label =
      AddLabel("Read <link=https://help.test/terms>our terms</link> or <link=file:///etc/hosts>this</link>");
  label.Owner().Add<HyperLinkOpener>();
  interface.LayOut();
  const Vector2 corner = label.Owner().Find<Box>()->Corners()[0];
  const auto links = label.Laid().links;
  ASSERT_EQ(links.size(), 2u);
  Tap(corner + label.Laid().characters.front().corners[0] + Vector2(2));
  EXPECT_TRUE(phone->OpenedLinks().empty());
  for (const auto& link : links) Tap(corner + link.area.Centre());
  EXPECT_EQ(phone->OpenedLinks(), std::vector<std::string>{"https://help.test/terms"});
  EXPECT_EQ(TakeMessages().size(), 1u);
  services::PhoneServices::Clear();
}

TEST_F(TextEffectsTest, AStackShowsOneTextInAllLayersAndBendsItTogether) {
  SceneObject& object = SceneObject::Create("stack", root);
  TMPStack& stack = object.Add<TMPStack>();
  std::vector<Ref<Label>> layers;
  for (int i = 0; i < 3; ++i) layers.emplace_back(AddLabel("old"));
  Set(stack, "_layers", layers);
  object.SetActive(true);
  stack.SetText("Wonderful!");
  for (const Ref<Label>& layer : layers) EXPECT_EQ(layer->Text(), "Wonderful!");
  stack.SetLayerColor(5, {1, 0, 0, 1});
  EXPECT_EQ(stack.GetLayerColor(5), Colour());

  const TextLayout straight = Drawn(*layers[1]);
  stack.SetEnableCurve(true);
  stack.SetRadius(10);
  stack.SetArcWidthDegrees(30);
  const TextLayout bent = Drawn(*layers[1]);
  const auto heightOf = [&](size_t i) {
    return bent.characters[i].corners[0].y - straight.characters[i].corners[0].y;
  };
  EXPECT_LT(heightOf(0), heightOf(3));
  EXPECT_LT(heightOf(9), heightOf(6));
  const Vector2 edge = bent.characters[0].corners[1] - bent.characters[0].corners[0];
  EXPECT_LT(edge.x, 0) << "the first character must lean to the left";

  SceneObject& small = SceneObject::Create("small", root);
  TMPStack& fitting = small.Add<TMPStack>();
  Set(fitting, "_layers", std::vector<Ref<Label>>{AddLabel("", {120, 60})});
  small.SetActive(true);
  fitting.SetText("A text that is long");
  EXPECT_LT(fitting.fontSize(), 42);
}

TEST_F(TextEffectsTest, AStackAppliesItsFontStyleAndOverflow) {
  using FontStyle = TMPStack::FontStyle;
  using Overflow = TextStyle::Overflow;
  const std::string text = "Wonderful treasures";
  struct Case {
    FontStyle style;
    Overflow overflow;
    bool isBold, isSlanted, isWhole;
  };
  for (const Case& c : {Case{FontStyle::Normal, Overflow::Dots, false, false, false},
                        Case{FontStyle::Normal, Overflow::Show, false, false, true},
                        Case{FontStyle::Bold, Overflow::Show, true, false, true},
                        Case{FontStyle::Italic, Overflow::Dots, false, true, false},
                        Case{FontStyle::BoldItalic, Overflow::Show, true, true, true}}) {
    SCOPED_TRACE(NameOf(c.style));
    Label& layer = AddLabel("", {120, 60});
    TMPStack& stack = AddEffect<TMPStack>(layer);
    Set(stack, "_layers", std::vector<Ref<Label>>{layer});
    Set(stack, "_fontStyle", c.style);
    Set(stack, "_overflow", c.overflow);
    layer.Owner().SetActive(true);
    stack.SetText(text);
    const TextLayout drawn = Drawn(layer);
    const TextCharacter& first = drawn.characters.front();
    EXPECT_EQ(first.boldness > 0, c.isBold);
    EXPECT_EQ(first.corners[1].x > first.corners[0].x, c.isSlanted);
    EXPECT_EQ(drawn.characters.back().cluster == text.size() - 1, c.isWhole);
  }
}

TEST_F(TextEffectsTest, CharactersGrowOneAfterAnotherOnTheirCurve) {
  Label& label = AddLabel("GREAT");
  auto& curve = AddEffect<TMP_CurvedText>(label);
  Set(curve, "animationCurve", Curve::Linear());
  label.Owner().SetActive(true);
  const TextLayout still = label.Laid();
  const auto shareOf = [&](size_t i) {
    const auto widthOf = [i](const TextLayout& text) {
      return glm::distance(text.characters[i].corners[0], text.characters[i].corners[3]);
    };
    return widthOf(Drawn(label)) / widthOf(still);
  };
  EXPECT_NEAR(shareOf(0), 0, 1e-3f);
  Step(0.05f, 10);
  EXPECT_GT(shareOf(0), shareOf(3));
  Step(0.05f, 12);
  for (size_t i = 0; i < 5; ++i) EXPECT_NEAR(shareOf(i), 1, 1e-3f) << i;
}

TEST_F(TextEffectsTest, CharactersFlipIntoViewInTheirOrder) {
  Label& label = AddLabel("FLIP");
  auto& effect = AddEffect<TMP_AnimatedText>(label);
  effect.animationMode = TMP_AnimatedText::AnimationMode::Reveal;
  Set(effect, "rotationOffset", 60.0f);
  label.Owner().SetActive(true);
  const auto widthOf = [](const TextCharacter& c) { return c.corners[3].x - c.corners[0].x; };
  const TextLayout text = Drawn(label);
  EXPECT_NEAR(widthOf(text.characters[0]), widthOf(label.Laid().characters[0]), 0.1f);
  EXPECT_NEAR(widthOf(text.characters[1]) / widthOf(label.Laid().characters[1]), 0.5f, 0.02f);
  EXPECT_EQ(widthOf(text.characters[2]), 0);
}

TEST_F(TextEffectsTest, AHopRunsThroughATextUntilItIsSwitchedOff) {
  Label& label = AddLabel("HOP");
  AddEffect<TMP_AnimationText>(label);
  label.Owner().SetActive(true);
  const auto heightOf = [&](size_t i) {
    return Drawn(label).characters[i].corners[0].y - label.Laid().characters[i].corners[0].y;
  };
  Step(0.05f, 3);
  EXPECT_GT(heightOf(0), heightOf(1));
  EXPECT_EQ(heightOf(2), 0);
  Step(0.05f, 40);
  EXPECT_GT(heightOf(0), 0) << "the second run";
  label.Owner().SetActive(false);
  label.Owner().SetActive(true);
  Step(0.05f, 3);
  EXPECT_EQ(heightOf(0), 0);
}

}  // namespace quillmoor
