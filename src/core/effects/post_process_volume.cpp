/*
 * Shrinks and blurs the picture in two steps, then draws the source and the smallest image
 * together to the destination. OnStart turns the component off if the shader is missing, and Idle
 * reports when there is nothing to draw.
 */
#include "core/effects/post_process_volume.h"

#include "engine/drawing/quality.h"

COMPONENT(PostProcessVolume);

namespace {

constexpr const char* shader = "PostProcess";

} // namespace

void PostProcessVolume::Describe(Kind<PostProcessVolume>& kind) {
  kind.Member("depthOfField", &PostProcessVolume::depthOfField);
  kind.Member("colorGrading", &PostProcessVolume::colorGrading);
  kind.Member("bloom", &PostProcessVolume::bloom);
  kind.Member("vignette", &PostProcessVolume::vignette);
}

void PostProcessVolume::OnStart() {
  SetEnabled(ImagePasses::Current().HasShader(shader));
}

bool PostProcessVolume::Idle() const {
  constexpr int neededDetail = 201;
  // One switched-on effect is enough to draw, but not below the needed shader detail.
  return quality.shaderDetail < neededDetail || (!depthOfField && !colorGrading && !bloom && !vignette);
}

// Depth of field and bloom use the same blurred image.
void PostProcessVolume::Render(ImagePasses& passes, const RenderImage& source,
                               const RenderImage& destination) {
  enum { Blur, Finish };
  Material material;
  material.shader = shader;
  if (depthOfField) material.keywords.insert("DEPTH_OF_FIELD");
  if (colorGrading) material.keywords.insert("COLOR_GRADING");
  if (bloom) material.keywords.insert("BLOOM");
  if (vignette) material.keywords.insert("VIGNETTE");
  // A source of 1920 x 1080 gives 960 x 540 and then 480 x 270. The half image serves just as the
  // step to the quarter.
  const RenderImage half = passes.Take(source.width / 2, source.height / 2, false);
  const RenderImage quarter = passes.Take(source.width / 4, source.height / 4, false);
  passes.Draw({material, Blur, source, half});
  passes.Draw({material, Blur, half, quarter});
  passes.Draw({material, Finish, source, destination, quarter});
  // Both images are borrowed, so they go back after the last draw that reads them.
  passes.Return(half);
  passes.Return(quarter);
}
