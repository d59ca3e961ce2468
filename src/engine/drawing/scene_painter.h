#pragma once
#include <array>

#include "engine/drawing/gpu.h"
#include "engine/drawing/scene_view.h"

class ScenePainter {
 public:
  ScenePainter();
  GpuWork Draw(const SceneView& view, GpuTextures& textures, glm::ivec2 pixels);

 private:
  struct Part {
    GLsizei count = 0;
    std::size_t first = 0; // index
  };

  void Clear(const SceneView& view);
  GpuWork DrawSolid(const SolidShape& shape, GpuTextures& textures);

  GpuProgram solid, sky;
  GpuName vertexArray, vertices, indices, noVertices;
  std::array<Part, 7> parts; // by Solid
};
