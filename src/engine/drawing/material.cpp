#include "engine/drawing/material.h"

#include "engine/scene/field.h"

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
    const bool isColor = value.starts_with('#');
    if (isColor && !ReadColor(value, material.colors[name])) return false;
    if (!isColor && !ReadNumbers(value, std::span(&material.numbers[name], 1))) return false;
  }
  return true;
}

Material& SharedMaterial() {
  static Material shared;
  return shared;
}
