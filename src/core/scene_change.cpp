#include "core/common_method.h"
#include "engine/scene.h"

void CommonMethod::LoadLevel(std::string_view scene, bool /*showLoadingPage*/) {
  LoadScene(scene);
}
