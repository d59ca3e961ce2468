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

// The values with which one model or effect is drawn, by name. If a name is absent, the material doesn't have
// that value, so check before you set it.
struct Material {
  template <class T>
  using Values = std::map<std::string, T, std::less<>>;

  std::string name;
  std::string shader;
  float opacity = 1; // at 0, the model is invisible
  Values<Color> colors;
  Values<float> numbers;
  Values<Vec4> vectors;
  Values<MaterialTexture> textures;
  std::set<std::string, std::less<>> keywords; // the keywords that are switched on
};

// Reads a material from a template. "_Color=#FF8040, _Power=1.5, _MaskTex=Texture/Clouds, USE_RIM" contains a
// colour, a number, a repeating texture and a keyword. "name=Blade" sets the material's name.
bool ReadValue(std::string_view text, Material& material);

// Returns the values that all materials share.
Material& SharedMaterial();
