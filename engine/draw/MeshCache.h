#pragma once

#include <unordered_map>

#include "engine/draw/Gl.h"
#include "engine/draw/Model.h"

namespace engine {

/// Cache of the meshes on the graphics card. A mesh is uploaded when it is first drawn, and deleted when it
/// has not been drawn for a while.
class MeshCache {
 public:
  struct Stored {
    GlVertexArray array;
    GlBuffer vertices, corners;
    GLsizei cornerCount = 0;
    GLsizei facedCorners = 0;  // how many of them, at the beginning, belong to triangles that can show a face
    uint64_t lastFrame = 0;
  };

  const Stored& Get(const Mesh& mesh);
  void EndFrame();

 private:
  std::unordered_map<uint32_t, Stored> _meshes;
  uint64_t _frame = 0;
};

}  // namespace engine
