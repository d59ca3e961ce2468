#pragma once
#include <vector>

#include "engine/animation/particle_system.h"
#include "engine/scene/scene.h"

// A red disc on the ground that warns of an attack.
struct GroundMark {
  Vec3 middle{0};
  float radius = 0; // metres
};

// Returns all marks that the player sees now.
inline std::vector<GroundMark> GroundMarks() {
  std::vector<GroundMark> marks;
  for (const auto& root : SceneRoots()) {
    for (const auto& system : root->GetAllBelow<ParticleSystem>()) {
      if (system->Object().name != "Mark") continue;
      for (const Particle& disc : system->Particles()) marks.push_back({disc.position, disc.size / 2});
    }
  }
  return marks;
}
