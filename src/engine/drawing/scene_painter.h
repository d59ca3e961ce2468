#pragma once
#include <map>

#include "engine/drawing/gpu.h"
#include "engine/drawing/solid_batches.h"
#include "engine/drawing/solid_meshes.h"

class ScenePainter {
 public:
  ScenePainter();
  GpuWork Draw(const SceneView& view, GpuTextures& textures, glm::ivec2 pixels);

 private:
  static void Clear(const SceneView& view);
  void DrawSky(const SceneView& view);
  GpuProgram& ProgramOf(const SolidBatch::Kind& kind, bool hasLamps);
  GpuWork DrawBatch(const SolidBatch& batch, const SceneView& view, GpuTextures& textures);

  const SolidMeshes meshes;
  SolidBatches batches;
  const TexturePtr patches;
  std::map<std::string, GpuProgram> programs; // by the defines in their source
  // The shader program in use, which already has the view's camera and light.
  const GpuProgram* used = nullptr;
  GpuProgram sky;
  GpuName vertexArray, vertices, indices, instances, noVertices;
};
