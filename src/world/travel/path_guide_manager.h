#pragma once
#include <string_view>

#include "engine/base/math.h"
#include "engine/scene/component.h"

// Finds the way to a destination through several scenes.
// Not built yet.
class PathGuideManager : public Component {
 public:
  // The gate or crossing by which a path that ends too soon goes on; zero for none.
  static Vec3 Modify_Destination(std::string_view /*scene*/, const Vec3& /*pathEnd*/,
                                 const Vec3& /*destination*/) {
    return Vec3(0);
  }
};
