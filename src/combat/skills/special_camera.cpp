#include "combat/skills/special_camera.h"

#include "combat/cameras/spacial_direct_camera.h"
#include "combat/heroes/class_names.h"
#include "combat/skills/skill_info.h"
#include "combat/team/character_manager.h"
#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/scene/assets.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/skill_tables.h"

namespace {

// Makes the heroes invisible while this camera is on. Otherwise one of them may stand before what it shows.
class HeroHider : public Component {
 public:
  static void Describe(Kind<HeroHider>& kind) { kind.Member("partnerOnly", &HeroHider::partnerOnly); }
  void OnEnable() override { HideAll(); }
  void OnLateFrame() override { HideAll(); } // a form that ends meanwhile shows parts of the hero again
  void OnDisable() override {
    for (const Ref<Visual>& visual : std::exchange(hidden, {})) {
      if (visual) visual->SetEnabled(true);
    }
  }

 private:
  void HideAll() {
    const auto team = CharacterManager::instance;
    if (!team) return;
    Hide(team->GetSwapCharacter());
    if (!partnerOnly) Hide(team->GetCurrentCharacter());
  }
  void Hide(const Ref<SceneObject>& hero) {
    if (!hero) return;
    for (const Ref<Visual>& visual : hero->GetAllBelow<Visual>()) {
      if (!visual->Enabled()) continue;
      visual->SetEnabled(false);
      hidden.push_back(visual);
    }
  }

  bool partnerOnly = false;
  std::vector<Ref<Visual>> hidden;
};

COMPONENT(HeroHider);

// Draws this camera below a stage's windows while time stands still. Otherwise a pause would freeze the
// cut-in, and nobody would see the pause's window.
class BelowPause : public Component {
 public:
  static void Describe(Kind<BelowPause>&) {}
  void OnCreate() override { usualOrder = Object().Get<Camera>()->order; }
  void OnFrame() override {
    constexpr int belowWindows = 5;
    Object().Get<Camera>()->order = Time().scale == 0 ? belowWindows : usualOrder;
  }

 private:
  int usualOrder = 0;
};

COMPONENT(BelowPause);

} // namespace

std::string GetSpecialSkillCameraPath(std::int32_t jobType) {
  const std::string_view name = ClassNameOf(E_CHARACTER{jobType});
  return name.empty() ? "" : fmt::format("Model/DirectCamera/Player/{}_SkillCamera_Ani/", name);
}

Ref<SpacialDirectCamera> MakeSpecialCamera(std::int32_t skillId, SceneObject& hero) {
  const auto* skill = SkillRow(skillId);
  if (!skill) return {};
  const std::string path =
      fmt::format("{}{}_Camera", GetSpecialSkillCameraPath(skill->skill_job), skill->animationParamater);
  if (!FindAssetFile(path, ".template")) return {};
  const auto camera =
      LoadTemplate(path)->CopyUnder(hero, SceneObject::Place::Zero)->Get<SpacialDirectCamera>();
  if (camera) camera->InitCamera(SpecialCameraType::SKILL);
  return camera;
}
