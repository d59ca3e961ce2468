#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/drawing/material.h"
#include "engine/scene/kind.h"

// An image on the graphics card that a camera or a pass draws into.
struct RenderImage {
  int number = 0;
  int width = 0, height = 0;
  bool highRange = false; // of brightness
};

// Fills an image with what a shader makes of another one, or of two.
struct ImagePass {
  const Material& material;
  int number = 0; // of those that the shader has
  RenderImage from, to;
  RenderImage blurred{}; // its "_BlurTex"
};

// What effects over the whole picture ask of a renderer. One that can't do it says so, and the effect
// switches itself off; tests record the passes.
class ImagePasses {
 public:
  virtual ~ImagePasses() = default;
  virtual bool HasShader(std::string_view /*name*/) const { return false; }
  virtual bool HasHighRange() const { return false; }
  virtual RenderImage Take(int width, int height, bool highRange) { return {0, width, height, highRange}; }
  virtual void Return(const RenderImage& /*image*/) {}
  virtual void Draw(const ImagePass& /*pass*/) {}

  // Those of the renderer; without one they can do nothing.
  static ImagePasses& Current();
  static void SetCurrent(std::shared_ptr<ImagePasses> passes);
};

// Changes the picture of the camera that it stands on, or else of the main one.
class ImageEffect : public Component {
 public:
  static void Describe(Kind<ImageEffect>&) {}
  // All that are switched on.
  static const std::vector<Ref<ImageEffect>>& All();

  void OnEnable() override;
  void OnDisable() override;

  // Would leave the picture as it is.
  virtual bool Idle() const { return false; }
  virtual void Render(ImagePasses& passes, const RenderImage& source, const RenderImage& destination) = 0;
};
