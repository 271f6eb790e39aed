#pragma once

#include <string>

#include "engine/Scene.h"

namespace quillmoor {

/// Brings content that was made after this version of the game: pictures, texts, levels. The publisher
/// chooses which. The asset host has a list of it for each version,
/// "…/Addressables/1_0_0/v7/Android/catalog.json":
/// `{"assets": [{"file": "pictures/coin.png", "id": "https://…/pictures/coin.png", "sha256": "…"}]}`.
/// Until all of it is here, the program's own content serves everything.
class AddressablesInitialiser {
 public:
  static engine::Task<> Initialise();

  /// Where an asset lies now: in the chosen version, and on the host of this build. Other addresses stay.
  static std::string CustomizeUrl(const std::string& id);

  static inline std::string Version = "v1";
  static inline bool IsDownloadFailed = true;
  /// Builds for developers have a host of their own.
#ifdef NDEBUG
  static inline bool isDebugBuild = false;
#else
  static inline bool isDebugBuild = true;
#endif

 private:
  static std::string BaseUrl();
  static engine::Task<> LoadCatalogURL(std::string url);
};

}  // namespace quillmoor
