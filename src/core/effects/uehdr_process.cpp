/*
 * Turns the bright parts of a picture into a soft bloom image and draws it with the source through
 * a tone pass. Render does this in order: it updates the tone material, shrinks the picture level
 * by level, adds the levels up again and draws the result to the destination. The tone material is
 * shared by UpdateColors and UpdateCurve, which pack their values into the same vectors. OnStart
 * disables the component unless all three shaders exist, even though a device uses one of the two
 * bloom shaders at a time.
 */
#include "core/effects/uehdr_process.h"

#include <algorithm>
#include <array>

#include "engine/drawing/camera.h"
#include "engine/drawing/quality.h"

COMPONENT(UEHDRProcess);

namespace {

constexpr Vec3 brightness{0.2126f, 0.7152f, 0.0722f}; // weight of each colour

Vec3 Rgb(const Color& color) {
  return {color.r, color.g, color.b};
}

float ZeroToOne(float value) {
  return std::clamp(value, 0.0f, 1.0f);
}

constexpr float little = 1.0f / (1 << 21); // added to colours, or black would cause a division by zero

// Scales the colour so that it is as bright as white.
Vec3 AsBrightAsWhite(Vec3 color) {
  color += little;
  // The weights add up to 1, so any gray, even black, becomes (1, 1, 1). Pure red becomes about
  // 4.7 in its red part.
  return color / glm::dot(color, brightness);
}

} // namespace

void UEHDRProcess::Describe(Kind<UEHDRProcess>& kind) {
  kind.Member("bloomthreshold", &UEHDRProcess::bloomthreshold);
  kind.Member("bloomIntensity", &UEHDRProcess::bloomIntensity);
  kind.Member("blurSpread", &UEHDRProcess::blurSpread);
  kind.Member("bloom2Tint", &UEHDRProcess::bloom2Tint);
  kind.Member("bloom3Tint", &UEHDRProcess::bloom3Tint);
  kind.Member("bloom4Tint", &UEHDRProcess::bloom4Tint);
  kind.Member("bloom5Tint", &UEHDRProcess::bloom5Tint);
  kind.Member("Exposure", &UEHDRProcess::Exposure);
  kind.Member("UseContrast", &UEHDRProcess::UseContrast);
  kind.Member("FilmContrast", &UEHDRProcess::FilmContrast);
  kind.Member("FilmToeAmount", &UEHDRProcess::FilmToeAmount);
  kind.Member("FilmHealAmount", &UEHDRProcess::FilmHealAmount);
  kind.Member("FilmDynamicRange", &UEHDRProcess::FilmDynamicRange);
  kind.Member("UseColorMatrix", &UEHDRProcess::UseColorMatrix);
  kind.Member("FilmSaturation", &UEHDRProcess::FilmSaturation);
  kind.Member("FilmChannelMixerRed", &UEHDRProcess::FilmChannelMixerRed);
  kind.Member("FilmChannelMixerGreen", &UEHDRProcess::FilmChannelMixerGreen);
  kind.Member("FilmChannelMixerBlue", &UEHDRProcess::FilmChannelMixerBlue);
  kind.Member("UseShadowTint", &UEHDRProcess::UseShadowTint);
  kind.Member("FilmWhitePoint", &UEHDRProcess::FilmWhitePoint);
  kind.Member("FilmShadowTint", &UEHDRProcess::FilmShadowTint);
  kind.Member("FilmShadowTintBlend", &UEHDRProcess::FilmShadowTintBlend);
  kind.Member("FilmShadowTintAmount", &UEHDRProcess::FilmShadowTintAmount);
}

void UEHDRProcess::OnStart() {
  const ImagePasses& passes = ImagePasses::Current();
  SetEnabled(std::ranges::all_of(std::array{bloomShader, bloomSimpleShader, tonemapShader},
                                 [&passes](const std::string& shader) { return passes.HasShader(shader); }));
}

bool UEHDRProcess::Idle() const {
  const Ref<Camera> eye = Object().Get<Camera>();
  // Without a camera on the object, the effect is not idle.
  return eye && !eye->highRange;
}

void UEHDRProcess::UpdateToneMaterial() {
  _TonemapMaterial.shader = tonemapShader;
  // The material is kept between frames, so the keywords of options that were switched off must
  // go.
  _TonemapMaterial.keywords.clear();
  if (UseColorMatrix) _TonemapMaterial.keywords.insert("USE_COLOR_MATRIX");
  if (UseShadowTint) _TonemapMaterial.keywords.insert("USE_SHADOW_TINT");
  if (UseContrast) _TonemapMaterial.keywords.insert("USE_CONTRAST");
  // The colours must come first: they write whole vectors with 0 in the fourth component, which
  // would wipe out the values of the curve.
  UpdateColors();
  UpdateCurve();
}

// Sets only the first three components of the vectors. The fourth ones belong to the curve.
void UEHDRProcess::UpdateColors() {
  Vec3 red = Rgb(FilmChannelMixerRed), green = Rgb(FilmChannelMixerGreen), blue = Rgb(FilmChannelMixerBlue);
  // Keeps the sum below from being zero. A black mixer colour for red becomes (1, 0, 0), so the
  // channel stays as it is.
  red.r += little;
  green.g += little;
  blue.b += little;
  // Each row adds up to 1 afterwards, so that mixing keeps the brightness of white: (2, 1, 1)
  // becomes (0.5, 0.25, 0.25).
  for (Vec3* mix : {&red, &green, &blue}) *mix /= mix->r + mix->g + mix->b;
  const Vec3 white = AsBrightAsWhite(Rgb(FilmWhitePoint));
  const Vec3 shadow =
      AsBrightAsWhite(Blend(Rgb(FilmWhitePoint), Rgb(FilmShadowTint), ZeroToOne(FilmShadowTintAmount)));
  const Vec3 gray = (red + green + blue) / 3.0f;

  std::array<Vec3, 3> matrix{};
  // With a tint amount of 0, shadow equals white and tint2 is zero, so shadows get no colour of
  // their own.
  Vec3 luma = brightness * (ZeroToOne(FilmShadowTintBlend) * 64), tint1 = white, tint2 = shadow - white;
  if (UseColorMatrix) {
    const float saturation = std::clamp(FilmSaturation, 0.0f, 2.0f);
    matrix = {red, green, blue};
    for (int i = 0; i < 3; ++i) {
      Vec3& row = matrix[static_cast<std::size_t>(i)];
      // Saturation moves each row away from or towards the mean row. At 0 all rows are equal and
      // the picture is gray, at 1 they stay unchanged. With the default mixer, 0.5 turns the red
      // row into about (0.67, 0.17, 0.17).
      row = (gray + (row - gray) * saturation) * Exposure;
      // With a shadow tint, white is already in tint1 and must not be applied twice.
      if (!UseShadowTint) row *= white[i];
    }
  } else if (UseShadowTint) {
    // Exposure goes into one place for each combination of options: the matrix if it is used,
    // otherwise these three values, or white alone.
    for (Vec3* value : {&luma, &tint1, &tint2}) *value *= Exposure;
  } else {
    matrix[2] = white * Exposure;
  }

  auto& vectors = _TonemapMaterial.vectors;
  vectors["ColorMatrixR_ColorCurveCd1"] = Vec4(matrix[0], 0);
  vectors["ColorMatrixG_ColorCurveCd3Cm3"] = Vec4(matrix[1], 0);
  vectors["ColorMatrixB_ColorCurveCm2"] = Vec4(matrix[2], 0);
  vectors["ColorShadow_Luma"] = Vec4(luma, 0);
  vectors["ColorShadow_Tint1"] = Vec4(tint1, 0);
  vectors["ColorShadow_Tint2"] = Vec4(tint2, 0);
}

// The curve is a straight line with a toe in the dark and a shoulder in the light.
void UEHDRProcess::UpdateCurve() {
  constexpr float middleGray = 0.18f;
  // A contrast of 0.03 gives a slope of 1.03, and a dynamic range of 4 stops gives 16 as the
  // brightest input.
  const float slope = ZeroToOne(FilmContrast) + 1, range = std::exp2(FilmDynamicRange);
  const float toe = std::clamp((1 - ZeroToOne(FilmToeAmount)) * middleGray, 0.0225f, 0.16875f);
  const float heal = 1 - 0.82f * std::max(0.03125f, 1 - ZeroToOne(FilmHealAmount));

  // The offset makes the line pass through middle gray, so 0.18 stays 0.18 at any contrast. The
  // line reaches 0 at black and 1 at black + span.
  const float offset = middleGray - middleGray * slope;
  const float black = -offset / slope, span = (1 - offset) / slope - black;
  // The straight part lies between lowX and highX. With the default values, it runs from about
  // 0.084 to 0.881 and its output from 0.081 to 0.902.
  const float highX = black + heal * span, highRest = 1 - (offset + slope * highX);
  const float lowX = black + toe * span, lowY = offset + slope * lowX;
  const float line = (offset + slope * highX - lowY) / (highX - lowX);
  const float rise = line * (range - highX), highShare = (rise - highRest) / rise;
  // These make (ch1 * x + ch2) / (x + ch3) a shoulder that joins the line smoothly: it is 0 at
  // highX, has the slope of the line there, and reaches highRest, the remainder up to 1, at the
  // end of the range.
  const float ch1 = highRest / highShare, ch2 = -highX * ch1, ch3 = highRest / (line * highShare) - highX;

  float cm = 0, k = 0, lx = 0, cd1 = 0, cd3 = 0;
  // Without contrast, the values of line and toe stay 0, but those of the shoulder are still sent.
  if (UseContrast) {
    // This is 0 when FilmContrast is 0, because the line then passes through the origin and needs
    // no toe. The fixed values below avoid a division by zero.
    const float lowShare = (lowX * line - lowY) / (lowX * line);
    k = line;
    cm = lowShare == 0 ? 1 : lowY / (line * lowShare);
    lx = lowShare == 0 ? 0 : lowX;
    cd1 = lowShare == 0 ? 0 : -lowY / lowShare;
    cd3 = lowShare == 0 ? 0 : lowY - lowX * line;
  }
  auto& vectors = _TonemapMaterial.vectors;
  vectors["ColorMatrixR_ColorCurveCd1"].w = cd1;
  vectors["ColorMatrixG_ColorCurveCd3Cm3"].w = cd3;
  vectors["ColorMatrixB_ColorCurveCm2"].w = k;
  vectors["ColorCurve_Cm0Cd0_Cd2_Ch0Cm1_Ch3"] = {lx, cm, highX, ch3};
  vectors["ColorCurve_Ch1_Ch2"] = {ch1, ch2, 0, 0};
}

Material UEHDRProcess::BloomMaterial() const {
  constexpr int detailOfBloom = 201;
  Material bloom;
  bloom.shader = quality.shaderDetail < detailOfBloom ? bloomSimpleShader : bloomShader;
  bloom.numbers["_BloomThreshold"] = bloomthreshold;
  bloom.numbers["_BloomDownScale"] = blurSpread * 2.64f;
  bloom.vectors["_BloomUpScales"] = {blurSpread * 1.32f, blurSpread * 1.32f, 0, 0};
  return bloom;
}

Vec4 UEHDRProcess::Tint(const Color& tint, float intensity) const {
  return Vec4(Rgb(tint) * (intensity * bloomIntensity), 0);
}

// Halves the picture several times, then adds the levels up from the smallest to the largest.
void UEHDRProcess::Render(ImagePasses& passes, const RenderImage& source, const RenderImage& destination) {
  enum { Threshold, Shrink, Grow, GrowLast };
  UpdateToneMaterial();
  std::vector<RenderImage> taken;
  const auto take = [&](int part) {
    // Remembers each borrowed image, so that the end of Render can return them all.
    return taken.emplace_back(passes.Take(source.width / part, source.height / part, passes.HasHighRange()));
  };
  Material bloom = BloomMaterial();
  std::array<RenderImage, 6> levels; // a half, a quarter and so on
  RenderImage from = source;
  for (std::size_t i = 0; i < levels.size(); ++i) {
    // The divisors are 2, 4, 8, 16, 32 and 64: a width of 1920 shrinks to 960 and finally to 30.
    levels[i] = take(2 << i);
    passes.Draw({bloom, i == 0 ? Threshold : Shrink, from, levels[i]});
    from = levels[i];
  }
  const Vec4 unchanged(1, 1, 1, 0);
  // The first step tints two levels, the later ones add one level each to a sum that is already
  // tinted. bloom2Tint appears twice at half strength, so its two levels together weigh as much as
  // one.
  const std::array<std::pair<Vec4, Vec4>, 4> tints{{{Tint(bloom4Tint, 1), Tint(bloom5Tint, 1)},
                                                    {Tint(bloom3Tint, 1), unchanged},
                                                    {Tint(bloom2Tint, 0.5f), unchanged},
                                                    {Tint(bloom2Tint, 0.5f), unchanged}}};
  for (std::size_t i = 0; i < tints.size(); ++i) {
    // Runs through levels 4, 3, 2 and 1. The first step joins the 1/32 image with the 1/64 one
    // left in from, and the last gives a quarter-size image. Level 0 is not added.
    const std::size_t level = levels.size() - 2 - i;
    bloom.vectors["BloomTintA"] = tints[i].first;
    bloom.vectors["BloomTintB"] = tints[i].second;
    const RenderImage to = take(2 << level);
    passes.Draw({bloom, i + 1 == tints.size() ? GrowLast : Grow, levels[level], to, from});
    from = to;
  }
  passes.Draw({_TonemapMaterial, 0, source, destination, from});
  // Returned after the tone pass, which still reads the last of them.
  for (const RenderImage& image : taken) passes.Return(image);
}
