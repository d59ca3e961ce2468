#pragma once
#include "engine/drawing/scene_view.h"
#include "engine/drawing/view_volume.h"
#include "engine/scene/object.h"

// What one camera sees of the world: solids, and flat things that are drawn after them.
struct WorldPicture {
  SceneView scene;
  ViewVolume volume; // what lies outside may be left out
  Canvas flat;
};

// A component that is seen in the world.
class Visual : public Component {
 public:
  static void Describe(Kind<Visual>& kind);
  // All that are shown.
  static const std::vector<Ref<Visual>>& All();

  virtual void Draw(WorldPicture& picture) const = 0;

  void OnEnable() override;
  void OnDisable() override;

  int order = 0; // what is flat and has a higher one is drawn over the others
};

// A plain solid in place of a mesh. It stands on its object's position.
class Model : public Visual {
 public:
  static void Describe(Kind<Model>& kind);

  void Draw(WorldPicture& picture) const override;
  void SetColor(const Color& color) { material.colors["_Color"] = color; }

  Solid solid = Solid::Capsule;
  Vec3 size{0.8f, 1.8f, 0.8f}; // in metres
  bool shadow = true;
  Material material; // its own
};

// Shines where its object looks to or, with a range, all around it. Hidden or disabled it gives no light. A
// view takes the few that are nearest.
class Light : public Visual {
 public:
  static void Describe(Kind<Light>& kind);

  void Draw(WorldPicture& picture) const override;

  Color color;
  float intensity = 1;
  float range = 0; // in metres
};

// Sun, fog and sky of a scene. The sun shines where the object looks to, unless that is hidden or this is
// disabled.
class Daylight : public Component {
 public:
  static void Describe(Kind<Daylight>& kind);
  static Ref<Daylight> instance;

  void OnEnable() override { instance = *this; }
  SceneLight LightNow() const;

  SceneLight light;
  float intensity = 1, ambientIntensity = 1;
  SceneFog fog;
};
