/*
 * Keeps the current passes, created at first use; a reference from Current() may dangle once
 * SetCurrent() replaces them.
 */
#include "engine/image_passes.h"

namespace {

std::shared_ptr<ImagePasses>& CurrentPasses() {
  static std::shared_ptr<ImagePasses> passes = std::make_shared<ImagePasses>();
  return passes;
}

} // namespace

ImagePasses& ImagePasses::Current() {
  return *CurrentPasses();
}

void ImagePasses::SetCurrent(std::shared_ptr<ImagePasses> passes) {
  CurrentPasses() = passes ? std::move(passes) : std::make_shared<ImagePasses>();
}
