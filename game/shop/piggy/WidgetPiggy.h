#pragma once

#include "game/data/records/SalesData.h"
#include "game/ui/widgets/WidgetControllerUser.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// The piggy bank's place on the menu: how full it is, and the way to its coins.
class WidgetPiggy : public WidgetControllerUser {
  WIRED
 public:
  void OpenPiggyShop();
  Status GetStatus() override { return Status::Running; }
  void DrawWidget() override;

 protected:
  void Start() override;

 private:
  void OnPurchaseEnd(const Sale& sale, bool isPaid);

  engine::Ref<engine::PictureView> _icon;
  std::vector<std::string> _pictures;  // in the order of the series
};

}  // namespace quillmoor
