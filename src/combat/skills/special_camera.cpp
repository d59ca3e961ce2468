#include "combat/skills/special_camera.h"

#include "combat/cameras/spacial_direct_camera.h"
#include "combat/heroes/class_names.h"
#include "combat/skills/skill_info.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_controller.h"
#include "engine/scene/assets.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/skill_tables.h"

namespace {

// Makes the partner invisible while this camera is on. Otherwise he may stand before the hero.
class PartnerHider : public Component {
 public:
  static void Describe(Kind<PartnerHider>&) {}
  void OnEnable() override { ShowPartner(false); }
  void OnDisable() override { ShowPartner(true); }

 private:
  static void ShowPartner(bool shown) {
    const auto team = CharacterManager::instance;
    const auto partner = team ? team->GetSwapCharacter() : nullptr;
    const auto unit = partner ? partner->Get<UnitController>() : nullptr;
    if (unit) unit->SetEnabledSkinnedMeshRenderers(shown);
  }
};

COMPONENT(PartnerHider);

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
