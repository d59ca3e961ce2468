/*
 * Turns layer names from templates into a bit set.
 */
#include "engine/scene/layer_mask.h"

#include "engine/scene/field.h"
#include "engine/scene/object.h"

LayerMask LayerMask::Of(std::string_view names) {
  if (names == "all") return All();
  LayerMask mask;
  // Each name adds one bit: layers 0 and 5 give 1 | 32 = 33.
  for (const std::string& name : SplitList(names)) mask.bits |= Of(LayerNamed(name)).bits;
  return mask;
}

bool ReadValue(std::string_view text, LayerMask& mask) {
  mask = LayerMask::Of(text);
  return true;
}
