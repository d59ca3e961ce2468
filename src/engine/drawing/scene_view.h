#pragma once
#include <optional>
#include <vector>

#include "engine/base/rect.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/canvas.h"
#include "engine/drawing/material.h"

// All stand on their middle and are 1 wide, high and deep; a capsule is 2 high, like a person of 1 m width.
// Ground lies flat. A cone points up; so does a roof, whose ridge runs along z.
NAMED_ENUM(Solid, int, Box, Sphere, Capsule, Cylinder, Ground, Cone, Roof)

// What the renderer makes of a material.
struct SolidLook {
  Color color{};
  Color glow{0, 0, 0, 1}; // is added whatever the light
  float gray = 0;
  float dissolved = 0; // 0 to 1
  MaterialTexture picture{};
  std::array<MaterialTexture, 2> veils{}; // thin it out: _NormalTex and _MaskTex, once over the whole shape
  bool grid = false; // of metres, on the ground: the keyword GRID
};
SolidLook LookOf(const Material& material);

struct SolidShape {
  Solid solid = Solid::Box;
  Mat4 place{1};
  SolidLook look;
};

struct SceneLight {
  Vec3 direction{0.4f, -0.8f, 0.45f}; // in which it shines
  Color color{1, 0.96f, 0.88f, 1};
  Color ambient{0.42f, 0.47f, 0.56f, 1}; // from the sky
  std::optional<Color> ground; // the same from below; without one it is half of that
};

// A light beside that of the day.
struct SceneLamp {
  static constexpr std::size_t most = 4; // in one view
  Vec3 position, direction;
  float range; // 0: it shines along its direction, everywhere alike
  Color color;
};

struct SceneFog {
  Color color{0.7f, 0.78f, 0.86f, 1};
  float start = 30, end = 140; // metres
};

// All that one camera sees.
struct SceneView {
  Mat4 view{1}, projection{1};
  Rect viewport{0, 0, 1, 1}; // in parts of the screen
  ClearMode clear = ClearMode::Sky;
  Color background{0.36f, 0.56f, 0.8f, 1}; // of a sky its top; the fog's colour stands at the horizon
  SceneLight light;
  std::vector<SceneLamp> lamps;
  SceneFog fog;
  std::vector<SolidShape> solids;
};

// Flat things in the world go onto a canvas that keeps depth, which is drawn after the solids.
// A picture that always faces the camera; `turn` in degrees.
void AddBillboard(Canvas& canvas, const Mat4& view, const AtlasSprite& sprite, Vec3 position, Vec2 size,
                  float turn, const Color& tint, bool glows);
// A soft dark spot under something of that radius.
void AddShadow(Canvas& canvas, Vec3 ground, float radius, float strength = 1);
