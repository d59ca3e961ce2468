#pragma once
#include <map>
#include <set>
#include <string>

#include "engine/base/math.h"
#include "engine/drawing/texture.h"

struct MaterialTexture {
  TexturePtr texture;
  Vec2 tiling{1, 1};
  Vec2 offset{0, 0};
  bool operator==(const MaterialTexture&) const = default;
};

// The values that one renderer draws with, by name. A name that is absent is one that the material lacks:
// code asks before it sets.
struct Material {
  template <class T>
  using Values = std::map<std::string, T, std::less<>>;

  std::string name;
  std::string shader;
  float opacity = 1; // at 0 its model has faded out
  Values<Color> colors;
  Values<float> numbers;
  Values<Vec4> vectors;
  Values<MaterialTexture> textures;
  std::set<std::string, std::less<>> keywords; // those that are switched on
};

// In templates: "_Color=#FF8040, _Power=1.5, _MaskTex=Texture/Clouds, USE_RIM" gives a colour, a number, a
// texture that repeats and a keyword; "name=Blade" names the material.
bool ReadValue(std::string_view text, Material& material);

// Values that all materials share.
Material& SharedMaterial();
