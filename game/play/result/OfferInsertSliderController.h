#pragma once

#include <vector>

#include "engine/ui/Input.h"

namespace quillmoor {

/// Offers side by side, of which one shows at a time. They take turns by themselves, and a finger turns them,
/// too.
class OfferInsertSliderController : public engine::TouchTarget {
  WIRED
 public:
  /// Begins at the first of so many.
  void StartScrolling(int childrenCount);
  /// For as long as the player is busy with one of them.
  void DisableAutoScroll() { _waiting.Cancel(); }
  void OnSwipeLeft() { MoveTo(_currentChildIndex + 1); }
  void OnSwipeRight() { MoveTo(_currentChildIndex - 1); }

  bool IsDraggable() const override { return _totalChildCount > 1; }
  void OnDragStart(engine::Touch& touch) override;
  void OnDrag(engine::Touch& touch) override;
  void OnDragEnd(engine::Touch& touch) override;

 protected:
  void OnDisable() override { DisableAutoScroll(); }

 private:
  void ShowMarks();
  engine::Task<> AutoScroll();
  void MoveTo(int page);
  engine::Task<> Slide(int page);

  engine::Ref<engine::SceneObject> _offerInsertWrapper, _paginationWrapper;
  std::string _paginatorIndicator = "play/result/page-dot";
  std::vector<engine::Ref<engine::SceneObject>> _marks;
  float _initialTouchPosition = 0;
  int _currentChildIndex = 0, _totalChildCount = 0;
  bool _isAnimating = false;
  engine::CancelSource _waiting{*this}, _sliding{*this};
};

}  // namespace quillmoor
