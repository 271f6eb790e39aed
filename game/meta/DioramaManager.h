#pragma once

namespace quillmoor {

class DioramaData;

/// The island that the player builds. Switched off until it is built.
class DioramaManager {
 public:
  static void SetDataFromCloud(const DioramaData&) {}
};

}  // namespace quillmoor
