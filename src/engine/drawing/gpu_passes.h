#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/drawing/gpu.h"
#include "engine/drawing/image_passes.h"

// Passes over whole images. Their shaders stand in Shaders among the assets: a fragment shader each, which
// finds the number of the pass in `pass`.
class GpuPasses : public ImagePasses {
 public:
  GpuPasses();
  bool HasShader(std::string_view name) const override;
  bool HasHighRange() const override { return hasHighRange; }
  RenderImage Take(int width, int height, bool highRange) override;
  void Return(const RenderImage& image) override;
  void Draw(const ImagePass& pass) override;

  // Lets go of all images: others will have other sizes.
  void Forget() { images.clear(); }
  // What the frame shows now, to be returned; the effect draws into that frame as image 0.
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
  std::vector<Image> images; // by their numbers, from 1 on
  std::map<std::string, GpuProgram> programs; // by shader and keywords
};
