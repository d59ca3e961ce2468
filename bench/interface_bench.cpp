/*
 * Times a crowd of units with name tags in three ways: whole frames, frames followed by collecting
 * the figures for drawing, and collecting the interface alone. TaggedCrowd sets up the same scene
 * for the three, with a camera, an interface and a tag for each unit, and clears it when it goes
 * out of scope.
 */
#include <benchmark/benchmark.h>

#include "crowd.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/canvas.h"
#include "engine/drawing/frame_drawer.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/widgets/interface_view.h"
#include "engine/widgets/label.h"

namespace {

// Keeps its object above a unit, as name tags do.
class Tag : public Component {
 public:
  static void Describe(Kind<Tag>&) {}
  void OnLateFrame() override {
    // Goes through two cameras: the main one turns the point 2 above the unit into a place on the
    // screen, and the interface camera turns that into a place in the interface.
    const Vec3 screen = Camera::Main()->ToScreen(unit->Position() + up * 2.0f);
    Object().SetPosition(InterfaceCamera::Of(Object())->FromScreen(screen));
  }
  // Has to be set before the first frame after the tag is copied, because OnLateFrame uses it at
  // once.
  Ref<SceneObject> unit;
};
COMPONENT(Tag);

std::unique_ptr<SceneObject> Read(std::string_view xml) {
  return TemplateReader(xml, "bench").Finish();
}

// 500 jointed figures, each with a name and a bar above it.
struct TaggedCrowd {
  TaggedCrowd() {
    ui->name = "UI";
    int number = 0;
    for (const Ref<SceneObject>& unit : MakeCrowd()) {
      const Ref<SceneObject> over = tag->CopyUnder(ui);
      // Levels repeat after 60 but the texts all differ: number 75 shows level 15 and the name
      // ends in 75.
      over->Find("Name")->Get<Label>()->SetText(
          fmt::format("[FFD36A]Lv.{}[-] 용감한기사 {}", number % 60, number));
      over->Get<Tag>()->unit = unit;
      ++number;
    }
    RunFrame(0.01);
  }
  // Runs when the benchmark returns. A canvas or picture declared after the crowd is destroyed
  // before this.
  ~TaggedCrowd() { Lifecycle::EndAll(); }

  // Must happen before the templates below are read.
  const bool hasAssets = (SetAssetFolders({"assets"}), true);
  std::unique_ptr<SceneObject> eye =
      Read(R"(<template tag="MainCamera" position="12 9 -20"><camera/></template>)");
  std::unique_ptr<SceneObject> interface =
      Read(R"(<template layer="UI"><interface/><interfaceCamera/></template>)");
  std::unique_ptr<SceneObject> tag = Read(R"(<template layer="UI"><Tag/><YieldingTag/>
    <label at="Name" font="18" outline="000000C0"/><progress at="Hp" y="-14" size="80 8" value="0.7"/></template>)");
  // Members are initialised in the order of their declaration, so the templates have to stand
  // above these copies. Both copies exist before the constructor's body makes the crowd.
  Ref<SceneObject> camera = eye->Copy(), ui = interface->Copy();
};

void UnitsWithTags(benchmark::State& state) {
  const TaggedCrowd crowd;
  for (auto _ : state) RunFrame(1.0 / 60);
}
BENCHMARK(UnitsWithTags)->Unit(benchmark::kMicrosecond);

// Updates the poses of the figures that the camera sees, and lists their pieces.
void CollectFigures(benchmark::State& state) {
  const TaggedCrowd crowd;
  WorldPicture picture;
  for (auto _ : state) {
    // This frame is timed too. Compare with UnitsWithTags to see what the collecting adds.
    RunFrame(1.0 / 60);
    LookAtWorld(*Camera::Main(), picture);
  }
}
BENCHMARK(CollectFigures)->Unit(benchmark::kMicrosecond);

void CollectTags(benchmark::State& state) {
  const TaggedCrowd crowd;
  Canvas canvas;
  for (auto _ : state) {
    // No frame runs in this loop, so the tags stay where they are and the same interface is
    // collected each time.
    canvas.Clear();
    InterfaceView().Draw(*crowd.ui->Get<InterfaceCamera>(), canvas);
  }
}
BENCHMARK(CollectTags)->Unit(benchmark::kMicrosecond);

} // namespace
