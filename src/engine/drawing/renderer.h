#pragma once
#include "engine/drawing/bitmap.h"
#include "engine/drawing/canvas_painter.h"
#include "engine/drawing/gpu_passes.h"
#include "engine/drawing/scene_painter.h"

// Draws into the window whose OpenGL context is current. Call Begin, then Draw from back to
// front, then Finish.
class Renderer {
 public:
  Renderer();
  ~Renderer();
  void Begin(glm::ivec2 size);
  GpuWork Draw(const SceneView& view) { return scenes.Draw(view, textures, pixels); }
  GpuWork Draw(const Canvas& canvas) { return canvases.Draw(canvas, textures, pixels); }
  // Switches to one sample per pixel. Call it before drawing the interface, whose edges are smooth anyway.
  void Flatten();
  // Applies the effect to everything that was drawn so far.
  void Draw(ImageEffect& effect);
  void Finish() { Finish(pixels); }
  // Stretches the picture to the window's size.
  void Finish(glm::ivec2 window);
  // Returns the last finished picture.
  Bitmap Frame() const;

 private:
  void Resize(glm::ivec2 size);

  glm::ivec2 pixels{0, 0};
  int samplesPerPixel = 0;
  GpuTextures textures;
  ScenePainter scenes;
  CanvasPainter canvases;
  std::shared_ptr<GpuPasses> passes = std::make_shared<GpuPasses>();
  // The picture with several samples per pixel, for smooth edges, and the one with a single sample to
  // which it is reduced.
  GpuName samples, samplesColor, samplesDepth, finished, finishedColor;
  GLuint target = 0; // `samples` or `finished`: the frame into which the renderer draws now
};
