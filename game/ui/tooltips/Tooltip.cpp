#include "game/ui/tooltips/Tooltip.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Template.h"
#include "engine/ui/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/ui/panels/MoveInOutUI.h"
#include "game/ui/tooltips/DetailsRow.h"
#include "game/ui/tooltips/TooltipVariantExplanation.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Tooltip, PopoverBase, _variantText, _variantCustom, _variantRewards, _variantExplanation,
          _rewardsRow, _caretTop, _caretBottom, _caretLeft, _caretRight)

namespace {

int ColumnsFor(int rows) {
  if (rows <= 5) return rows;
  if (rows > 10) return 6;
  static constexpr int kColumns[] = {3, 4, 4, 3, 5};
  return kColumns[rows - 6];
}

/// Also deactivates them, so that they take no room until they are destroyed at the end of the frame.
void DestroyChildren(const SceneObject& parent) {
  for (const Ref<SceneObject>& child : parent.Children()) {
    child->SetActive(false);
    Destroy(child);
  }
}

}  // namespace

void Tooltip::ShowAsText(const std::string& text, Target target, PointTo direction) {
  const Target caret = GetCaret(direction);
  Clean();
  _variantText->Owner().SetActive(true);
  _variantText->SetText(text);
  Show(target, direction, caret);
}

void Tooltip::ShowAsExplanation(const std::string& icon, const std::string& title, const std::string& text,
                                Target target, PointTo direction) {
  const Target caret = GetCaret(direction);
  Clean();
  _variantExplanation->Owner().SetActive(true);
  _variantExplanation->SetExplanation(icon, title, text);
  Show(target, direction, caret);
}

void Tooltip::ShowAsRewards(const std::vector<ItemDetails>& details, Target target, PointTo direction,
                            int constraintCountOverride) {
  const Target caret = GetCaret(direction);
  Clean();
  SceneObject& grid = _variantRewards->Owner();
  grid.SetActive(true);
  for (const ItemDetails& item : details) {
    Template::Load(_rewardsRow)->Show(grid).Find<DetailsRow>()->SetDetails(item);
  }
  _variantRewards->columns =
      constraintCountOverride >= 1 ? constraintCountOverride : ColumnsFor(static_cast<int>(details.size()));
  _variantRewards->Changed();
  Show(target, direction, caret);
}

void Tooltip::ShowAsCustom(Target content, Target target, PointTo direction) {
  const Target caret = GetCaret(direction);
  Clean();
  _variantCustom->SetActive(true);
  content->SetParentLocally(_variantCustom);
  Show(target, direction, caret);
}

Task<> Tooltip::Leave() {
  if (!Owner().IsActive()) co_return;
  _pointing.Cancel();
  // If the tooltip is shown again while it disappears, it keeps its contents.
  if (!co_await _moveInOut->HideAsync()) co_return;
  Owner().SetActive(false);
  Clean();
}

bool Tooltip::HasLostTarget() const {
  if (!_target || !_target->IsActiveInHierarchy() || _screen != Interface::Current().Screen()) return true;
  const Ref<Box> box = _target->Find<Box>();
  const Ref<Canvas> own = box ? box->FindCanvas() : Ref<Canvas>();
  if (!own) return false;
  const auto corners = box->Corners();
  const Ref<Box> front = Input::BoxAt((corners[0] + corners[2]) * 0.5f);
  const Ref<Canvas> cover = front ? front->FindCanvas() : Ref<Canvas>();
  // The tooltip itself may cover its target.
  if (!cover || cover == Owner().Find<Box>()->FindCanvas()) return false;
  const std::vector<Ref<Canvas>> canvases = Interface::Current().Canvases();
  return std::ranges::find(canvases, cover) > std::ranges::find(canvases, own);
}

void Tooltip::Clean() {
  _variantText->Owner().SetActive(false);
  _variantRewards->Owner().SetActive(false);
  DestroyChildren(_variantRewards->Owner());
  _variantCustom->SetActive(false);
  DestroyChildren(*_variantCustom);
  _variantExplanation->Owner().SetActive(false);
}

void Tooltip::RefreshAnchorsPivot(PointTo direction) {
  static constexpr Vector2 kPivots[] = {{1, 0.5f}, {0, 0.5f}, {0.5f, 0}, {0.5f, 1}};
  Box& box = *Owner().Find<Box>();
  box.pivot = kPivots[static_cast<size_t>(direction)];
  box.Changed();
}

Ref<SceneObject> Tooltip::GetCaret(PointTo direction) const {
  // The caret is on the side that faces the target.
  const Ref<SceneObject>* const carets[] = {&_caretRight, &_caretLeft, &_caretBottom, &_caretTop};
  const auto index = static_cast<size_t>(direction);
  if (index >= std::size(carets)) throw std::out_of_range("direction");
  for (const Ref<SceneObject>* caret : carets) (*caret)->SetActive(caret == carets[index]);
  return *carets[index];
}

void Tooltip::Show(Target target, PointTo direction, Target caret) {
  _target = target;
  _screen = Interface::Current().Screen();
  RefreshAnchorsPivot(direction);
  Owner().SetActive(true);
  _moveInOut->HideAtOnce();
  FitWidthToTexts();
  PointToTarget(target, MARGIN, direction, caret).Forget();
}

/// Makes wrapped texts only as wide as their longest line; otherwise they would be as wide as on a single
/// line.
void Tooltip::FitWidthToTexts() {
  std::vector<Ref<Label>> texts = Owner().FindAllBelow<Label>();
  std::erase_if(texts, [](const Ref<Label>& text) { return !text->IsActiveAndEnabled(); });
  const auto setWidth = [&texts](const auto& widthOf) {
    for (const Ref<Label>& text : texts) {
      Box& box = *text->Owner().Find<Box>();
      if (text->Own().lines.value_or(1) > 1) box.width = widthOf(*text), box.Changed();
    }
  };
  setWidth([](Label&) { return Measure(); });
  Owner().Find<Box>()->LayOutNow();
  setWidth([](Label& text) {
    const float padding = text.Owner().Find<Box>()->padding.Width();
    return Measure::Of(std::ceil(text.Laid().extent.x) + 1 + padding);
  });
}

}  // namespace quillmoor
