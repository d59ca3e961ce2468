#pragma once
#include "engine/drawing/canvas.h"
#include "engine/drawing/gpu.h"

class CanvasPainter {
 public:
  CanvasPainter();
  GpuWork Draw(const Canvas& canvas, GpuTextures& textures, glm::ivec2 pixels);

 private:
  void FillIndices(std::size_t quads);

  GpuProgram sharp, soft; // for clip areas with sharp edges, and with soft edges
  GpuName vertexArray, vertices, indices;
  std::size_t indexedQuads = 0;
};
