#include "combat/skills/special_camera.h"

#include "combat/cameras/spacial_direct_camera.h"
#include "combat/heroes/class_names.h"
#include "combat/skills/skill_info.h"
#include "engine/scene/assets.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/skill_tables.h"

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
