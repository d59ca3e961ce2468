#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/drawing/gpu.h"
#include "engine/drawing/image_passes.h"

// Draws images with the fragment shaders in the assets' folder Shaders. A shader can have several passes; the
// variable `pass` tells it which one runs.
class GpuPasses : public ImagePasses {
 public:
  GpuPasses();
  bool HasShader(std::string_view name) const override;
  bool HasHighRange() const override { return hasHighRange; }
  RenderImage Take(int width, int height, bool highRange) override;
  void Return(const RenderImage& image) override;
  void Draw(const ImagePass& pass) override;

  // Deletes all images. Call it when their sizes change.
  void Forget() { images.clear(); }
  // Returns an image with the frame's present content, which the caller has to return. The effect then draws
  // into the frame, which is image 0.
  RenderImage TakePictureOf(GLuint frame, glm::ivec2 size);

 private:
  struct Image {
    GpuName texture, frame;
    RenderImage what;
    bool taken = true;
  };
  GpuProgram& Program(const Material& material);
  void Bind(const RenderImage& image, GLuint unit) const;

  bool hasHighRange;
  GLuint screen = 0;
  GpuName noVertices;
  std::vector<Image> images; // in the order of their numbers, starting with 1
  std::map<std::string, GpuProgram> programs; // by shader and keywords
};
