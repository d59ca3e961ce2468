#pragma once
#include <cstdint>
#include <string_view>

// A set of layers. Templates contain their names, such as "UI, Default", or "all".
struct LayerMask {
  std::uint64_t bits = 0;

  static LayerMask All() { return {~std::uint64_t{0}}; }
  static LayerMask Of(int layer) { return {std::uint64_t{1} << (layer & 63)}; }
  static LayerMask Of(std::string_view names);
  bool Has(int layer) const { return (bits & Of(layer).bits) != 0; }
  bool operator==(const LayerMask&) const = default;
};

bool ReadValue(std::string_view text, LayerMask& mask);
