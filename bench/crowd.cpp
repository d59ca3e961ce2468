/*
 * Builds a crowd of walking figures for use in other benchmarks, and times path finding on a large
 * map. Two unit templates are read from XML, one steered by an agent and one by a mover, and
 * MakeCrowd copies them onto a plain. Walker then drives whichever of the two it finds.
 */
#include "crowd.h"

#include <benchmark/benchmark.h>

#include "engine/animation/animator.h"
#include "engine/base/game_time.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"
#include "engine/physics/physics.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace {

constexpr int people = 500;

class Walker : public Component {
 public:
  // The clip events in the state machine below call OnFootstep by this name.
  static void Describe(Kind<Walker>& kind) { kind.Operation("OnFootstep", &Walker::OnFootstep); }
  void OnStart() override {
    agent = Object().Get<Agent>();
    mover = Object().Get<Mover>();
    home = Object().Position();
    Object().Get<Animator>()->Set("State", 2);
  }
  void OnFrame() override {
    if (mover) {
      // The direction turns by one radian a second. Adding home.x shifts the phase, so that
      // neighbours in a row don't move in step.
      const float angle = static_cast<float>(Time().time) + home.x;
      mover->Move(Vec3(std::cos(angle), -9.8f, std::sin(angle)) * Time().delta);
    } else if (agent->RemainingDistance() <= 0) {
      // Sends the figure 8 units ahead and back in turn: turns 1 gives 8, turns 2 gives 0, which
      // is home.
      agent->GoTo(home + forward * static_cast<float>(++turns % 2 * 8));
    }
  }
  void OnFootstep() { ++steps; }

 private:
  Ref<Agent> agent;
  Ref<Mover> mover;
  Vec3 home{0};
  int turns = 0, steps = 0;
};
COMPONENT(Walker);

constexpr const char* walking = R"(<states>
  <parameter name="State" value="1"/>
  <state name="Idle" length="2" loop="1"/>
  <state name="Move" length="0.6" loop="1" clip="run"><event at="0.1" call="OnFootstep"/><event at="0.4" call="OnFootstep"/></state>
  <rule to="Idle" when="State=1"/><rule to="Move" when="State=2"/>
</states>)";

std::unique_ptr<SceneObject> Read(std::string_view xml) {
  return TemplateReader(xml, "bench.template").Finish();
}

std::unique_ptr<SceneObject> ReadUnit(std::string_view legs) {
  return Read(fmt::format(R"(<template name="Unit"><include template="Figures/Heroes/Warrior"/>
    {}<body/><Walker/>
    <capsuleCollider at="BodyCollider" center="0 1 0" radius="0.4"/>
    <sphereCollider at="Sight" layer="Sight" trigger="1" radius="3"/></template>)",
                          legs));
}

void NavigationMeshOfALargeMap(benchmark::State& state) {
  Read(R"(<template><surface size="200 0 200"/><surface at="House" y="2" size="10 4 20"/></template>)")
      ->Copy();
  for (auto _ : state) {
    // Without this, a later round could reuse the mesh of the round before.
    ForgetNavigationMesh();
    FindPath({-50, 0, 0}, {50, 0, 0});
  }
  Lifecycle::EndAll();
}
BENCHMARK(NavigationMeshOfALargeMap)->Unit(benchmark::kMillisecond);

} // namespace

std::vector<Ref<SceneObject>> MakeCrowd() {
  // Neighbours stand 4 apart and their sight spheres have a radius of 3, so the spheres would
  // overlap throughout the crowd.
  SetLayersMeet(LayerNamed("Sight"), LayerNamed("Sight"), false);
  Read(R"(<template name="Plain"><surface size="200 0 200"/></template>)")->Copy();
  const auto walker = ReadUnit("<agent/>"), hero = ReadUnit(R"(<mover center="0 1 0" radius="0.3"/>)");
  const auto states = std::make_shared<StateMachine>(walking, "bench.states");
  std::vector<Ref<SceneObject>> crowd;
  for (int i = 0; i < people; ++i) {
    // Whole-number division fills rows of 25: figure 26 stands at x = 1 * 4 - 50 = -46 and z = 1 *
    // 4 - 40 = -36.
    const Vec3 place(i % 25 * 4 - 50, 0, i / 25 * 4 - 40);
    crowd.push_back((i % 5 == 0 ? hero : walker)->Copy(place));
    crowd.back()->Get<Animator>()->SetStates(states);
  }
  RunFrame(1.0 / 60);
  return crowd;
}
