#pragma once

#include <cstdint>

namespace quillmoor {

/// What the menu asks a feature's widget when there is not room for all of them.
class ILimitableWidgets {
 public:
  enum class Status : int32_t { ToStart, Running, Ended, Disabled, Pending };

  virtual ~ILimitableWidgets() = default;
  /// Lower ones come first.
  virtual int GetWidgetPriority() = 0;
  virtual Status GetStatus() = 0;
  virtual void DrawWidget() = 0;
  virtual void EnableWidget(bool isActive) = 0;
};

}  // namespace quillmoor
