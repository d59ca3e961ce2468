/*
 * Keeps two pieces of shared state: the list of enabled image effects, and the passes with which
 * they draw. Effects enter and leave the list as they are enabled and disabled.
 */
#include "engine/drawing/image_passes.h"

namespace {

std::shared_ptr<ImagePasses>& CurrentPasses() {
  static std::shared_ptr<ImagePasses> passes = std::make_shared<ImagePasses>();
  return passes;
}

std::vector<Ref<ImageEffect>>& LiveEffects() {
  static std::vector<Ref<ImageEffect>> effects;
  return effects;
}

} // namespace

const std::vector<Ref<ImageEffect>>& ImageEffect::All() {
  return LiveEffects();
}

void ImageEffect::OnEnable() {
  LiveEffects().emplace_back(*this);
}
void ImageEffect::OnDisable() {
  std::erase(LiveEffects(), Ref<ImageEffect>(*this));
}

ImagePasses& ImagePasses::Current() {
  return *CurrentPasses();
}

void ImagePasses::SetCurrent(std::shared_ptr<ImagePasses> passes) {
  // Null brings back the base class, whose functions do nothing, so Current can still dereference
  // the pointer.
  CurrentPasses() = passes ? std::move(passes) : std::make_shared<ImagePasses>();
}
