#pragma once
#include "engine/drawing/renderer.h"
#include "engine/drawing/visual.h"

// All that a camera sees of the world.
void LookAtWorld(const Camera& camera, WorldPicture& picture);

// Draws a frame: what each camera sees, one over the other.
class FrameDrawer {
 public:
  // Into the window whose OpenGL is current, of that size in pixels.
  void Draw(glm::ivec2 window);
  // What the player would see now.
  Bitmap Look();

  // What the last frame took: the world, and the interface with all else that lies over it.
  struct Work {
    GpuWork world, interface;
  };
  static const Work& LastWork() { return lastWork; }

 private:
  static inline Work lastWork;

  Renderer renderer;
  // Kept for their memory.
  std::vector<WorldPicture> worlds; // one for each camera
  Canvas canvas;
};
