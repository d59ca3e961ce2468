/*
 * Fills a material from the text of a template. The form of each part decides where it goes:
 * without an equals sign it is a keyword, otherwise it is a name, a shader, a colour, a texture or
 * a number.
 */
#include "engine/drawing/material.h"

#include "engine/scene/field.h"

namespace {

bool TakeTexture(std::string_view path, Material& material, const std::string& name) {
  const auto texture = LoadAssetAs<Texture>(path);
  if (!texture) return false;
  texture->repeats = true;
  material.textures[name].texture = texture;
  return true;
}

} // namespace

bool ReadValue(std::string_view text, Material& material) {
  for (const std::string& part : SplitList(text)) {
    const auto sign = part.find('=');
    const std::string name = part.substr(0, sign);
    if (sign == std::string::npos) {
      material.keywords.insert(name);
      continue;
    }
    const std::string_view value = std::string_view(part).substr(sign + 1);
    if (name == "name" || name == "shader") {
      (name == "name" ? material.name : material.shader) = value;
      continue;
    }
    // "#FF8040" is a colour, "Texture/Clouds" is a texture because of its slash, and "1.5" is
    // neither, so it is read as a number.
    const bool isColor = value.starts_with('#'), isTexture = value.find('/') != value.npos;
    const bool read = isColor     ? ReadColor(value, material.colors[name])
                      : isTexture ? TakeTexture(value, material, name)
                                  : ReadNumbers(value, std::span(&material.numbers[name], 1));
    // Parts that were read before the failing one stay in the material.
    if (!read) return false;
  }
  return true;
}

Material& SharedMaterial() {
  static Material shared;
  return shared;
}
