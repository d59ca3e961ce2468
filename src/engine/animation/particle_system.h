#pragma once
#include "engine/drawing/visual.h"

struct Particle {
  Vec3 position{0}; // in the world
  float size = 1; // metres
  float turn = 0; // degrees
  Color color;
  Vec3 heading{0}; // the way that it flies
};

// Small glowing things that fly off its object. When it is shown it starts anew, and at time scale 0 it
// stands still. Where each particle is follows from the time alone, so that systems that nobody sees cost
// nothing.
class ParticleSystem : public Visual {
 public:
  static void Describe(Kind<ParticleSystem>& kind);

  // Together with all systems below. Those that fly when it stops live on.
  void Play();
  void Stop();
  // Also while the last of them still live.
  bool Playing() const;
  std::vector<Particle> Particles() const;
  void Draw(WorldPicture& picture) const override;

  void OnShown(bool shown) override;

  float duration = 1; // seconds in which it sends out its particles
  float delay = 0; // seconds before the first
  bool loop = false;
  bool playWhenShown = true;

  int count = 20; // in each duration
  bool burst = false; // all at once
  float life = 0.6f; // seconds, of each
  float radius = 0.3f; // within which they begin
  float hollow = 0; // the share of that radius within which none does
  float speed = 2.5f;
  float leastSpread = 0, spread = 180; // degrees off the object's upward axis: 90 and 90 make a ring
  float swirl = 0; // degrees a second about that axis
  float gravity = 0; // metres a second, each second
  float size = 0.6f, endSize = 0.2f;
  Color color{1, 0.85f, 0.5f, 1}, endColor{1, 0.4f, 0.1f, 0};
  std::string shape = "glow"; // or a letter of the text font, such as "★"
  float stretch = 1; // longer than wide, along its way; above 1 it is a streak
  bool flat = false; // lies on the ground instead of facing the camera
  bool glows = true; // adds its light to what is behind it

 private:
  // Since the first particle was due; below 0 in the delay.
  float Age() const;
  Particle At(int number, float age) const;
  // How far from its object any of them gets, in metres.
  float Reach() const;

  bool playing = false;
  double began = 0; // in game time
  float end = 0; // of its age, after which it sends out no more
};

// The template of an effect. One without a file of its own gets a plain effect in a colour of its own.
Ref<SceneObject> LoadEffect(std::string_view path);
