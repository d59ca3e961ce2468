#include "combat/skills/special_camera.h"

#include "combat/skills/skill_info.h"
#include "core/cameras/spacial_direct_camera.h"
#include "engine/scene/assets.h"
#include "player/account/hero_class.h"
#include "tables/rows/skill_tables.h"

std::string_view GetSpecialSkillCameraPath(std::int32_t jobType) {
  static const std::map<E_CHARACTER, std::string_view> folders{
      {E_CHARACTER::LONG_SWARD, "Model/DirectCamera/Player/Warrior_SkillCamera_Ani/"},
      {E_CHARACTER::Macho, "Model/DirectCamera/Player/Macho_SkillCamera_Ani/"},
      {E_CHARACTER::BOW, "Model/DirectCamera/Player/Archer_SkillCamera_Ani/"},
      {E_CHARACTER::SORCERER, "Model/DirectCamera/Player/Sorcerer_SkillCamera_Ani/"},
  };
  const auto folder = folders.find(static_cast<E_CHARACTER>(jobType));
  return folder == folders.end() ? "" : folder->second;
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
