#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows a popup that explains buses, in the first level that has them.
class BusTutorial : public engine::Component {
  REFLECTED
 public:
  /// For developers: makes the tutorial appear again in the next level with buses.
  static void Menu_ResetSaveData();

 protected:
  void Awake() override;

 private:
  void Init();
  engine::Task<> Show();
  std::string _panel;  // its template
};

}  // namespace quillmoor
