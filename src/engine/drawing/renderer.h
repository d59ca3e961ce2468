#pragma once
#include "engine/drawing/bitmap.h"
#include "engine/drawing/canvas_painter.h"
#include "engine/drawing/gpu_passes.h"
#include "engine/drawing/scene_painter.h"

// Draws into the window whose OpenGL is current: Begin, what is to be seen from back to front, Finish.
class Renderer {
 public:
  Renderer();
  ~Renderer();
  void Begin(glm::ivec2 size);
  GpuWork Draw(const SceneView& view) { return scenes.Draw(view, textures, pixels); }
  GpuWork Draw(const Canvas& canvas) { return canvases.Draw(canvas, textures, pixels); }
  // From here on one sample a pixel will do, as for the interface, whose edges are clean by themselves.
  void Flatten();
  // Changes all that has been drawn so far.
  void Draw(ImageEffect& effect);
  void Finish() { Finish(pixels); }
  // Brings the picture to the window's size.
  void Finish(glm::ivec2 window);
  // The picture that was finished last.
  Bitmap Frame() const;

 private:
  void Resize(glm::ivec2 size);

  glm::ivec2 pixels{0, 0};
  int samplesPerPixel = 0;
  GpuTextures textures;
  ScenePainter scenes;
  CanvasPainter canvases;
  std::shared_ptr<GpuPasses> passes = std::make_shared<GpuPasses>();
  // Drawn with several samples a pixel, for clean edges, and then brought down to one.
  GpuName samples, samplesColor, samplesDepth, finished, finishedColor;
  GLuint target = 0; // the frame of the two that is drawn into
};
