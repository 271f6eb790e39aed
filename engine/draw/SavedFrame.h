#pragma once

#include "engine/draw/Quad.h"

namespace engine {

/// Page numbers of two special quads of the kind `Target`, with which a branch of the interface fades as one
/// image. The first quad saves everything drawn before it; the second draws that again over the branch.
inline constexpr uint8_t kSaveFramePage = 254, kSavedFramePage = 253;

inline bool IsSaveFrame(const Quad& quad) {
  return quad.kind == Quad::Kind::Target && quad.page == kSaveFramePage;
}
inline bool IsSavedFrame(const Quad& quad) {
  return quad.kind == Quad::Kind::Target && quad.page == kSavedFramePage;
}

}  // namespace engine
