#pragma once
#include <optional>
#include <vector>

#include "engine/base/rect.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/canvas.h"
#include "engine/drawing/material.h"

// Simple solids. Each has its middle at the origin and is 1 wide, high and deep; only a capsule is 2 high.
// Ground is flat. Cones point up, and so do roofs, whose ridge runs along z.
NAMED_ENUM(Solid, int, Box, Sphere, Capsule, Cylinder, Ground, Cone, Roof)

// A material's values as the renderer uses them.
struct SolidLook {
  Color color{};
  Color glow{0, 0, 0, 1}; // added regardless of the light
  float gray = 0;
  float dissolved = 0; // 0 to 1
  MaterialTexture picture{};
  // The textures _NormalTex and _MaskTex. They cover the whole shape, and their alpha makes parts of it
  // transparent.
  std::array<MaterialTexture, 2> veils{};
  bool grid = false; // draws a grid of metres on the ground; set by the keyword GRID
};
SolidLook LookOf(const Material& material);

struct SolidShape {
  Solid solid = Solid::Box;
  Mat4 place{1};
  SolidLook look;
};

struct SceneLight {
  Vec3 direction{0.4f, -0.8f, 0.45f}; // in which the light shines
  Color color{1, 0.96f, 0.88f, 1};
  Color ambient{0.42f, 0.47f, 0.56f, 1}; // light from the sky
  std::optional<Color> ground; // light from below; `nullopt`: half of the light from the sky
};

// An additional light, besides the daylight.
struct SceneLamp {
  static constexpr std::size_t most = 4; // greatest number of lamps in one view
  Vec3 position, direction;
  float range; // 0: the light shines along `direction`, and is equally strong everywhere
  Color color;
};

struct SceneFog {
  Color color{0.7f, 0.78f, 0.86f, 1};
  float start = 30, end = 140; // metres
};

// Everything that one camera sees.
struct SceneView {
  Mat4 view{1}, projection{1};
  Rect viewport{0, 0, 1, 1}; // in fractions of the screen
  ClearMode clear = ClearMode::Sky;
  // Background colour. A sky has this colour at the top, and the fog's colour at the horizon.
  Color background{0.36f, 0.56f, 0.8f, 1};
  SceneLight light;
  std::vector<SceneLamp> lamps;
  SceneFog fog;
  std::vector<SolidShape> solids;
};

// Flat shapes in the world are added to a canvas with depth, which is drawn after the solids.
// AddBillboard adds a picture that always faces the camera. `turn` is in degrees.
void AddBillboard(Canvas& canvas, const Mat4& view, const AtlasSprite& sprite, Vec3 position, Vec2 size,
                  float turn, const Color& tint, bool glows);
// Adds a soft dark spot below an object of that radius.
void AddShadow(Canvas& canvas, Vec3 ground, float radius, float strength = 1);
