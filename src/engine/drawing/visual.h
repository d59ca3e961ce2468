#pragma once
#include "engine/drawing/scene_view.h"
#include "engine/drawing/view_volume.h"
#include "engine/scene/object.h"

// Everything that one camera sees of the world: solids, and flat shapes that are drawn after them.
struct WorldPicture {
  SceneView scene;
  ViewVolume volume; // objects outside needn't be drawn
  Canvas flat;
};

// A component that is visible in the world.
class Visual : public Component {
 public:
  static void Describe(Kind<Visual>& kind);
  // Returns all enabled components of this class whose objects are shown.
  static const std::vector<Ref<Visual>>& All();

  virtual void Draw(WorldPicture& picture) const = 0;

  void OnEnable() override;
  void OnDisable() override;

  int order = 0; // flat shapes with a higher order are drawn over the others
};

// A simple solid that replaces a mesh. Its bottom is at its object's position.
class Model : public Visual {
 public:
  static void Describe(Kind<Model>& kind);

  void Draw(WorldPicture& picture) const override;
  void SetColor(const Color& color) { material.colors["_Color"] = color; }

  Solid solid = Solid::Capsule;
  Vec3 size{0.8f, 1.8f, 0.8f}; // in metres
  bool shadow = true;
  Material material; // belongs only to this model
};

// A light that shines in its object's direction or, if it has a range, in all directions. It needs to be
// visible and enabled. Each view only uses the few nearest lights.
class Light : public Visual {
 public:
  static void Describe(Kind<Light>& kind);

  void Draw(WorldPicture& picture) const override;

  Color color;
  float intensity = 1;
  float range = 0; // in metres
};

// The sun, fog and sky of a scene. The sun shines in the object's direction, unless the object is hidden or
// this component is disabled.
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
