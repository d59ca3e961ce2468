#include <benchmark/benchmark.h>

#include "engine/animator.h"
#include "engine/camera.h"
#include "engine/child_layout.h"
#include "engine/frame.h"
#include "engine/label.h"
#include "engine/scene.h"

namespace {

// Keeps its object over a unit of the world, as name tags do.
class Tag : public Component {
 public:
  static void Describe(Kind<Tag>&) {}
  void OnLateFrame() override {
    const Vec3 seen = Camera::Main()->ToScreen(unit->Position() + Vec3(0, 2, 0));
    Object().SetActive(seen.z > 0);
    Object().SetPosition(InterfaceCamera::Of(Object())->FromScreen(Vec3(Vec2(seen), 0)));
  }
  Ref<SceneObject> unit;
};
COMPONENT(Tag);

// New texts for 1,000 labels, which a table then measures and places.
void TableOf1000Labels(benchmark::State& state) {
  SceneObject& top = NewObject("table");
  TableLayout& table = top.Add<TableLayout>();
  table.columns = 10;
  std::vector<Ref<Label>> labels;
  for (int i = 0; i < 1000; ++i) labels.emplace_back(NewObject("label", top).Add<Label>());
  int number = 0;
  for (auto _ : state) {
    for (const Ref<Label>& label : labels) label->SetText(fmt::format("Lv.{} 용감한 기사", ++number));
    table.Reposition();
  }
  Lifecycle::EndAll();
}
BENCHMARK(TableOf1000Labels)->Unit(benchmark::kMicrosecond);

constexpr std::string_view walker = R"(<states>
  <parameter name="State" value="1"/>
  <state name="Idle" length="1" next="Run"/>
  <state name="Run" length="0.5" next="Idle"><motion at="0.5" distance="1"/><event at="0.1" call="Step"/></state>
  <rule to="Idle" when="State=1"/>
</states>)";

// One frame of 500 units that their clips carry along, each with a name over it.
void FrameOf500UnitsWithTags(benchmark::State& state) {
  SceneObject& eye = NewObject("Eye");
  eye.tag = "MainCamera";
  eye.SetLocalPosition({0, 10, -40});
  eye.Add<Camera>();
  SceneObject& interface = NewObject("UI");
  interface.layer = LayerNamed("UI");
  interface.Add<InterfaceRoot>();
  NewObject("Camera", interface).Add<InterfaceCamera>();
  const auto states = std::make_shared<StateMachine>(std::string(walker), "walker.states");
  for (int i = 0; i < 500; ++i) {
    SceneObject& unit = NewObject("unit");
    unit.SetLocalPosition({i % 25 - 12, 0, i / 25});
    unit.Add<Animator>().SetStates(states);
    SceneObject& tag = NewObject("tag", interface);
    tag.layer = interface.layer;
    tag.Add<Label>().SetText(fmt::format("Lv.{} 용감한 기사", i));
    tag.Add<Tag>().unit = unit;
  }
  RunFrame(0.016);
  for (auto _ : state) RunFrame(0.016);
  Lifecycle::EndAll();
}
BENCHMARK(FrameOf500UnitsWithTags)->Unit(benchmark::kMicrosecond);

} // namespace
