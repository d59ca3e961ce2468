#pragma once
#include <string_view>

#include "engine/material.h"

// An image on the graphics card that a camera or a pass draws into.
struct RenderImage {
  int number = 0;
  int width = 0, height = 0;
  bool highRange = false; // of brightness
};

// What effects over the whole picture ask of a renderer. One that can't do it says so, and the effect
// switches itself off; tests record the passes.
class ImagePasses {
 public:
  virtual ~ImagePasses() = default;
  virtual bool HasShader(std::string_view name) const = 0;
  virtual bool HasHighRange() const = 0;
  virtual RenderImage Take(int width, int height, bool highRange) = 0;
  virtual void Return(const RenderImage& image) = 0;
  // Fills `to` with what the material's shader makes of `from`.
  virtual void Draw(const RenderImage& from, const RenderImage& to, const Material& material, int pass) = 0;
};

class NoImagePasses : public ImagePasses {
 public:
  bool HasShader(std::string_view) const override { return false; }
  bool HasHighRange() const override { return false; }
  RenderImage Take(int width, int height, bool) override { return {0, width, height, false}; }
  void Return(const RenderImage&) override {}
  void Draw(const RenderImage&, const RenderImage&, const Material&, int) override {}
};
