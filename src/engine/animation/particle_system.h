#pragma once
#include "engine/drawing/visual.h"

struct Particle {
  Vec3 position{0}; // in world coordinates
  float size = 1; // metres
  float turn = 0; // degrees
  Color color;
  Vec3 heading{0}; // direction of flight
};

// Small glowing particles that fly away from the object. The system restarts when it is shown, and
// stops at time scale 0. Each particle's position is calculated from the time alone, so invisible
// systems cost nothing.
class ParticleSystem : public Visual {
 public:
  static void Describe(Kind<ParticleSystem>& kind);

  // Play and Stop include all systems below the object. Particles that are already flying
  // continue after Stop.
  void Play();
  void Stop();
  // Also returns true while the last particles are still flying.
  bool Playing() const;
  std::vector<Particle> Particles() const;
  void Draw(WorldPicture& picture) const override;

  void OnShown(bool shown) override;

  float duration = 1; // seconds in which the system emits particles
  float delay = 0; // seconds before the first particle
  bool loop = false;
  bool playWhenShown = true;

  int count = 20; // number of particles in each duration
  bool burst = false; // emits all particles at once
  float life = 0.6f; // lifetime of each particle in seconds
  float radius = 0.3f; // metres from the object within which particles start
  float hollow = 0; // fraction of the radius, from the middle, in which no particle starts
  float speed = 2.5f;
  // Angle in degrees from the object's upward axis; 90 and 90 form a ring.
  float leastSpread = 0, spread = 180;
  float swirl = 0; // rotation around that axis in degrees per second
  float gravity = 0; // metres per second squared
  float size = 0.6f, endSize = 0.2f;
  Color color{1, 0.85f, 0.5f, 1}, endColor{1, 0.4f, 0.1f, 0};
  std::string shape = "glow"; // a shape, or a character of the text font such as "★"
  // Ratio of length to width, in the direction of flight; above 1, the particle is a streak.
  float stretch = 1;
  bool flat = false; // the particle lies on the ground instead of facing the camera
  bool glows = true; // adds its light to the picture behind it

 private:
  // Returns the seconds since the first particle; negative during the delay.
  float Age() const;
  Particle At(int number, float age) const;
  // Returns the greatest distance of a particle from its object, in metres.
  float Reach() const;

  bool playing = false;
  double began = 0; // start in game time
  float end = 0; // age after which the system emits no more particles
};

// Returns the template of an effect. If the effect has no file, creates a simple one whose colour
// depends on the path.
Ref<SceneObject> LoadEffect(std::string_view path);
