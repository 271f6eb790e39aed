#pragma once

#include <unordered_map>

#include "engine/draw/Gl.h"
#include "engine/draw/Model.h"

namespace engine {

/// The meshes that the graphics card holds. One is sent when it is first drawn and dropped when it has not
/// been seen for a while.
class MeshStore {
 public:
  struct Stored {
    GlVertexArray array;
    GlBuffer vertices, corners;
    GLsizei cornerCount = 0;
    GLsizei facedCorners = 0;  // the first ones: triangles on which a face may lie
    uint64_t lastFrame = 0;
  };

  const Stored& Get(const Mesh& mesh);
  void EndFrame();

 private:
  std::unordered_map<uint32_t, Stored> _meshes;
  uint64_t _frame = 0;
};

}  // namespace engine
