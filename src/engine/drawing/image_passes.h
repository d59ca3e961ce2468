#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/drawing/material.h"
#include "engine/scene/kind.h"

// An image on the graphics card into which a camera or a pass draws.
struct RenderImage {
  int number = 0;
  int width = 0, height = 0;
  bool highRange = false; // has a high range of brightness
};

// Fills the image `to` with the result of a shader that reads one or two other images.
struct ImagePass {
  const Material& material;
  int number = 0; // which pass of the shader runs; the shader reads it as `pass`
  RenderImage from, to;
  RenderImage blurred{}; // the shader's texture "_BlurTex"
};

// Functions that effects over the whole picture need from a renderer. If the renderer lacks one, the effect
// disables itself. Tests use this class to record the passes.
class ImagePasses {
 public:
  virtual ~ImagePasses() = default;
  virtual bool HasShader(std::string_view /*name*/) const { return false; }
  virtual bool HasHighRange() const { return false; }
  virtual RenderImage Take(int width, int height, bool highRange) { return {0, width, height, highRange}; }
  virtual void Return(const RenderImage& /*image*/) {}
  virtual void Draw(const ImagePass& /*pass*/) {}

  // Returns the renderer's passes. Without a renderer, their functions do nothing.
  static ImagePasses& Current();
  static void SetCurrent(std::shared_ptr<ImagePasses> passes);
};

// Changes the picture of the camera on its object, or of the main camera if there is none.
class ImageEffect : public Component {
 public:
  static void Describe(Kind<ImageEffect>&) {}
  // Returns all enabled effects.
  static const std::vector<Ref<ImageEffect>>& All();

  void OnEnable() override;
  void OnDisable() override;

  // Returns true if the effect wouldn't change the picture now.
  virtual bool Idle() const { return false; }
  virtual void Render(ImagePasses& passes, const RenderImage& source, const RenderImage& destination) = 0;
};
