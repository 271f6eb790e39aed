#pragma once

#include "engine/draw/Quad.h"

namespace engine {

/// Two special quads of the kind `Target` let a branch of the interface fade as one image. The first saves
/// all that was drawn before it; the second draws that again, over what came since.
inline constexpr uint8_t kSaveFramePage = 254, kSavedFramePage = 253;

inline bool IsSaveFrame(const Quad& quad) {
  return quad.kind == Quad::Kind::Target && quad.page == kSaveFramePage;
}
inline bool IsSavedFrame(const Quad& quad) {
  return quad.kind == Quad::Kind::Target && quad.page == kSavedFramePage;
}

}  // namespace engine
