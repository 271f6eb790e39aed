#pragma once

#include <functional>

#include "engine/ui/ScrollView.h"

namespace engine {

/// A long list or grid inside a scroll view, upright or lying. Only the rows in sight exist; they are used
/// again for others while the list scrolls. All rows have one height; a separator is another look of the same
/// row.
class RecycledList : public Component {
  WIRED
 public:
  /// Writes entry `index` into a row. The gap and the columns are those of its box.
  using Bind = std::function<void(SceneObject& row, int index)>;

  void SetRowTemplate(std::string address) { _row = std::move(address); }
  void Show(int count, Bind bind);
  /// The data has changed: every row in sight is written again.
  void Reload(int count);
  int Count() const { return _count; }

  struct Row {
    int index;
    Ref<SceneObject> object;
  };
  /// The rows in sight, by index.
  const std::vector<Row>& BoundRows() const { return _rows; }
  Ref<SceneObject> RowOf(int index) const;
  /// How far the middle of an entry is from the start of the contents; also between two entries.
  float MiddleOf(float index) const { return index * RowStep() + _rowLength / 2; }
  /// Rolls until the entry is in the middle. False when it was cancelled or a finger took over.
  Task<bool> ScrollTo(int index, float unitsASecond = 4000);

 protected:
  void LateUpdate() override;

 private:
  bool IsHorizontal() const;
  float Gap() const;
  int Columns() const;
  float RowStep() const { return _rowLength + Gap(); }
  /// How broad a row is across the way of scrolling.
  float RowBreadth() const;
  float OffsetOf(int index) const;
  void MeasureRow();
  void PutRow(Row& row);
  Ref<SceneObject> TakeRow();

  std::string _row;
  int _count = 0;
  int _rowsPerFrame = 6;  // at the first sight, so that opening a screen stays quick
  float _endRoom = 0;     // below the last row
  Bind _bind;
  std::vector<Row> _rows;
  std::vector<Ref<SceneObject>> _spare;
  float _rowLength = 0;  // along the way of scrolling
  bool _isFirstSightDone = false;
  CancelSource _scrolling{*this};
};

}  // namespace engine
