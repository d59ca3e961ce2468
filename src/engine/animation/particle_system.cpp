/*
 * Draws particles without storing them: position, size and colour of a particle follow from its
 * number and its age. Between frames the system only remembers whether it plays, when it began and
 * when it stops emitting, which is what Play, Stop and OnShown set. Draw lets Particles find the
 * numbers that are alive now, has At work out each one, and adds a billboard for it. LoadEffect
 * returns the template of an effect, or a plain burst if there is no file for it.
 */
#include "engine/animation/particle_system.h"

#include <limits>
#include <map>

#include "engine/base/game_time.h"
#include "engine/base/missing.h"
#include "engine/drawing/shape.h"
#include "engine/scene/template.h"

COMPONENT(ParticleSystem);

namespace {

// Seconds: shortest cycle, and time step for measuring a particle's direction.
constexpr float shortest = 0.05f;
constexpr float forever = std::numeric_limits<float>::max();

// Returns a random number from 0 to 1 that is always the same for a particle. Doesn't use the game's random
// numbers, so that effects can't change the game.
float Scatter(int number, int use) {
  // Mixing in `use` gives one particle unrelated values for its angle, speed and so on. The
  // arithmetic is unsigned because it is meant to wrap around.
  std::uint32_t bits =
      static_cast<std::uint32_t>(number) * 0x9E3779B9u + static_cast<std::uint32_t>(use) * 0x85EBCA6Bu;
  bits = (bits ^ (bits >> 15)) * 0x2C1B3C6Du;
  bits = (bits ^ (bits >> 12)) * 0x297A2D39u;
  // The shift leaves 24 bits, which a float holds exactly. Dividing by 2 to the power of 24 keeps
  // the result below 1.
  return static_cast<float>((bits ^ (bits >> 15)) >> 8) / 16777216.0f;
}

} // namespace

void ParticleSystem::Describe(Kind<ParticleSystem>& kind) {
  kind.Extends<Visual>();
  kind.Name("particles");
  kind.Member("duration", &ParticleSystem::duration);
  kind.Member("delay", &ParticleSystem::delay);
  kind.Member("loop", &ParticleSystem::loop);
  kind.Member("playWhenShown", &ParticleSystem::playWhenShown);
  kind.Member("count", &ParticleSystem::count);
  kind.Member("burst", &ParticleSystem::burst);
  kind.Member("life", &ParticleSystem::life);
  kind.Member("radius", &ParticleSystem::radius);
  kind.Member("hollow", &ParticleSystem::hollow);
  kind.Member("leastSpread", &ParticleSystem::leastSpread);
  kind.Member("swirl", &ParticleSystem::swirl);
  kind.Member("stretch", &ParticleSystem::stretch);
  kind.Member("flat", &ParticleSystem::flat);
  kind.Member("speed", &ParticleSystem::speed);
  kind.Member("spread", &ParticleSystem::spread);
  kind.Member("gravity", &ParticleSystem::gravity);
  kind.Member("size", &ParticleSystem::size);
  kind.Member("endSize", &ParticleSystem::endSize);
  kind.Member("color", &ParticleSystem::color);
  kind.Member("endColor", &ParticleSystem::endColor);
  kind.Member("shape", &ParticleSystem::shape);
  kind.Member("glows", &ParticleSystem::glows);
  kind.Operation("Play", &ParticleSystem::Play);
  kind.Operation("Stop", &ParticleSystem::Stop);
}

void ParticleSystem::Play() {
  for (const Ref<ParticleSystem>& system : Object().GetAllBelow<ParticleSystem>()) {
    system->playing = true;
    system->began = Time().time;
    system->end = system->loop ? forever : system->duration;
  }
}

void ParticleSystem::Stop() {
  for (const Ref<ParticleSystem>& system : Object().GetAllBelow<ParticleSystem>()) {
    // Only ends the emission; living particles finish their lives. A loop stopped at age 3 with a
    // life of 1 plays until age 4. The minimum keeps a later Stop from moving the end back out.
    system->end = std::min(system->end, system->Age());
  }
}

void ParticleSystem::OnShown(bool shown) {
  playing = shown && playWhenShown;
  began = Time().time;
  end = loop ? forever : duration;
}

float ParticleSystem::Age() const {
  return static_cast<float>(Time().time - began) - delay;
}

bool ParticleSystem::Playing() const {
  return playing && Age() < end + life;
}

std::vector<Particle> ParticleSystem::Particles() const {
  std::vector<Particle> living;
  // The lower limit keeps a duration of 0 from causing a division by 0 below.
  const float age = Age(), cycle = std::max(duration, shortest);
  if (!Playing() || age < 0) return living;
  // Limits the search to cycles that can still have living particles. In a loop with cycle 1,
  // count 10, life 2 and age 5.5, these are cycles 3 to 5, so numbers 30 to 59.
  const int first = static_cast<int>(std::max(age - life, 0.0f) / cycle);
  const int last = static_cast<int>(std::min(age, end) / cycle);
  for (int number = first * count; number < (last + 1) * count; ++number) {
    const float part = burst ? 0 : static_cast<float>(number % count) / static_cast<float>(count);
    // A burst releases all its particles at the start of the cycle; otherwise they are spread
    // evenly over it. With a count of 10, number 13 begins after 1.3 cycles.
    const float begin = (static_cast<float>(number / count) + part) * cycle;
    // The range of cycles is only rough, so each particle is checked exactly. As `begin` must be
    // less than `end`, a single burst of duration 0.5 doesn't fire again at 0.5.
    if (begin <= age && begin < end && age - begin < life) living.push_back(At(number, age - begin));
  }
  return living;
}

Particle ParticleSystem::At(int number, float age) const {
  // `off` is the angle in degrees between the flight and the object's own up direction.
  const float around = Scatter(number, 0) * 360, off = Blend(leastSpread, spread, Scatter(number, 1));
  const Vec3 direction = FromEuler({off, around, 0}) * up;
  // Particles of a narrow stream start on a disc, others in a sphere.
  const Vec3 outward = spread < 90 ? FromEuler({90, Scatter(number, 5) * 360, 0}) * up : direction;
  // With radius 2 and hollow 0.5, particles start between 1 and 2 away from the middle.
  const Vec3 begin = outward * radius * Blend(hollow, 1.0f, Scatter(number, 2));
  const auto placeAt = [&](float time) {
    const Vec3 flown = begin + direction * speed * time * Blend(0.5f, 1.0f, Scatter(number, 3));
    // Gravity is added after the change to world space, so it pulls straight down however the
    // object is turned or scaled.
    return Object().ToWorld(FromEuler(up * swirl * time) * flown) - up * (gravity * time * time / 2);
  };
  const Vec3 position = placeAt(age);
  const float part = age / life;
  // A scale of (1, 1, 1) has the length √3, so the division leaves the size of an unscaled object
  // unchanged. Only stretched particles get a heading, the way covered in the next 0.05 seconds; a
  // zero heading tells Draw to use the random turn.
  return {position, Blend(size, endSize, part) * glm::length(Object().Scale()) / std::sqrt(3.0f),
          Scatter(number, 4) * 360, Blend(color, endColor, part),
          stretch > 1 ? placeAt(age + shortest) - position : Vec3(0)};
}

float ParticleSystem::Reach() const {
  const Vec3 scale = glm::abs(Object().Scale());
  const float within = radius + std::abs(speed) * life + std::max(size, endSize) * std::max(stretch, 1.0f);
  // The fall stays outside the scale because At applies it in world space. Gravity 10 and life 2
  // add 20.
  return within * std::max({scale.x, scale.y, scale.z}) + std::abs(gravity) * life * life / 2;
}

void ParticleSystem::Draw(WorldPicture& picture) const {
  if (!Playing() || !picture.volume.Sees(Object().Position(), Reach())) return;
  const std::vector<Particle> particles = Particles();
  if (particles.empty()) return;
  const int pixels = std::max(size, endSize) > 1.5f ? 128 : 32;
  const AtlasSprite sprite = DrawShape(IsShape(shape) ? Shape{shape, "", {}, {pixels, pixels}}
                                                      : Shape{"sign", shape, {}, {pixels, pixels}, true});
  // Draw flat particles as if the camera were straight above them.
  const Mat4 view = flat ? Mat4(FromEuler({-90, 0, 0})) : picture.scene.view;
  // The last column of the inverted view matrix is the camera's position.
  const Vec3 eye(glm::inverse(picture.scene.view)[3]);
  for (const Particle& particle : particles) {
    // Move other particles nearer to the camera, or the ground below would cut them off.
    const Vec3 sight = particle.position - eye;
    // At a distance of 10, a particle of size 1 moves 0.5 / 10 = 5 % nearer and is drawn 5 %
    // smaller, so it looks the same size. The lower limit of 1 keeps the share at 0.5 or less, so
    // the particle can't pass the camera.
    const float nearer =
        flat ? 0 : std::min(particle.size * 0.75f, 0.5f) / std::max(glm::length(sight), 1.0f);
    const float height = particle.size * (1 - nearer);
    // In view space, x and y lie in the picture, so their angle points the stretched particle
    // along its visible flight.
    const Vec3 seen = glm::mat3(view) * particle.heading;
    const float turn = seen == Vec3(0) ? particle.turn : glm::degrees(std::atan2(seen.y, seen.x));
    AddBillboard(picture.flat, view, sprite, particle.position - sight * nearer, {height * stretch, height},
                 turn, particle.color, glows);
  }
}

Ref<SceneObject> LoadEffect(std::string_view path) {
  if (FindAssetFile(path, ".template")) return LoadTemplate(path);
  ReportMissing("effect", path);
  // Owns the plain effects until the program ends, because callers get references to them. A path
  // that is asked for again gets the same object.
  static std::map<std::string, std::unique_ptr<SceneObject>, std::less<>> plain;
  const auto known = plain.find(path);
  if (known != plain.end()) return *known->second;
  auto effect =
      TemplateReader("<template><particles burst='1' duration='0.5'/></template>", "plain effect").Finish();
  // Without a slash, rfind returns npos, and npos + 1 is 0, so the whole path becomes the name.
  effect->name = path.substr(path.rfind('/') + 1);
  ParticleSystem& particles = *effect->Get<ParticleSystem>();
  particles.color = GuessShape(path, {64, 64}).color;
  particles.endColor = WithAlpha(particles.color, 0);
  return *plain.emplace(path, std::move(effect)).first->second;
}
