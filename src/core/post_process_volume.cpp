/*
 * Makes the four effect switches of a volume known by name, so that scene data can set them.
 */
#include "core/post_process_volume.h"

COMPONENT(PostProcessVolume);

void PostProcessVolume::Describe(Kind<PostProcessVolume>& kind) {
  kind.Member("depthOfField", &PostProcessVolume::depthOfField);
  kind.Member("colorGrading", &PostProcessVolume::colorGrading);
  kind.Member("bloom", &PostProcessVolume::bloom);
  kind.Member("vignette", &PostProcessVolume::vignette);
}
