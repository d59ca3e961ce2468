/*
 * Keeps the skills, cool times, loaded effects and speeds of a unit in a field. Initialize sets
 * them up when the unit appears, SkillChange replaces the skills later, and Clear gives everything
 * back. Both ways in fill the slots through TakeSkill and TakeSpecialSkill, which also start the
 * cool times. The effects are shared through dic_skillPrefab: Initialize loads them ahead for the
 * local player, and FetchPrefab loads whatever is still missing on first use.
 */
#include "world/skills/world_map_unit_data.h"

#include "core/helpers/log_mgr.h"
#include "engine/drawing/visual.h"
#include "hud/ui_shinmu.h"
#include "protocol/field/field_objects.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "world/hero/world_map_pc_controller.h"

COMPONENT(WorldMap_UnitData);

namespace {

// Indexed by slot and passed to KnowSkill, so it needs an entry for every slot below skillSlots.
constexpr std::array slotLevels{3, 3, 1, 3, 3};
constexpr float fastestAttack = 2;

// Returns the key of the skill's level row. If the special form of 100 is 100 itself, the key is
// 0; if it is 101, the key is 6; with no special form or any other one, it is 1.
int LevelKeyOf(std::int32_t skillID) {
  const std::int32_t special = SpecialFormOf(skillID);
  return special == skillID ? 0 : special - 1 == skillID ? 6 : 1;
}

// Replaces 0 by 1, or the clips of attacks and hits would never end.
float ClipSpeed(float attackSpeed) {
  return attackSpeed == 0 ? 1 : attackSpeed;
}

bool Lacks(std::span<const std::int32_t> skills, std::int32_t id) {
  return std::ranges::count(skills, id) == 0;
}

} // namespace

void WorldMap_UnitData::Describe(Kind<WorldMap_UnitData>& kind) {
  kind.Extends<UnitData>();
  kind.Operation("World_BleedingProcess", &WorldMap_UnitData::World_BleedingProcess);
  kind.Operation("World_PoisonProcess", &WorldMap_UnitData::World_PoisonProcess);
}

void WorldMap_UnitData::OnStart() {
  // Comes before the check of the type, because units that return early need the parent for
  // effects as well.
  SetSkillEffectParentRoot();
  if (unitType == UnitDataType::NONE || unitType == UnitDataType::AI_PLAYER) return;
  const int bodyLayer = LayerNamed(unitType == UnitDataType::PLAYER ? "Player" : "Unit_Body");
  Ref<Model> body;
  for (const Ref<Model>& model : Object().GetAllBelow<Model>()) {
    // The search doesn't stop at the first match, so the last model on the layer counts.
    if (model->Object().layer == bodyLayer) body = model;
  }
  // The check comes first so that a material without this colour leaves normalColor as it was.
  if (body && body->material.colors.contains("_Emit")) normalColor = body->material.colors["_Emit"];
}

void WorldMap_UnitData::Initialize(std::int32_t unitID, float moveSpeed_, float attackSpeed_,
                                   std::span<const std::uint16_t> selectSkills, bool isLocal) {
  unitId = unitID;
  unitType = UnitDataType::PLAYER;
  rotationSpeed = 10;
  moveSpeed = moveSpeed_;
  // A speed of 2.6 is stored as 2.
  attackSpeed = std::min(attackSpeed_, fastestAttack);
  // The skill manager has to be ready before the loops below load effects with it. Other players'
  // effects are left to FetchPrefab, which initialises the manager itself.
  if (isLocal) m_skillmanager.init(Object(), SkillManager::ofHero);

  SlotValues chosen{};
  // A short list leaves the remaining slots at 0, which means empty, and surplus entries are
  // ignored.
  std::copy_n(selectSkills.begin(), std::min(selectSkills.size(), chosen.size()), chosen.begin());
  for (int slot = 0; slot < skillSlots; ++slot) {
    if (chosen[slot] == 0) continue;
    TakeSkill(slot, chosen[slot]);
    if (isLocal) LoadSkillPrefab(chosen[slot]);
  }
  // Special forms follow in a second pass, when all normal skills are in their slots. Slots
  // without a special form are skipped and don't enter curPossibleSkill.
  for (int slot = 0; slot < skillSlots; ++slot) {
    const std::int32_t special = SpecialFormOf(chosen[slot]);
    if (special == 0) continue;
    TakeSpecialSkill(slot, special);
    if (isLocal) LoadSkillPrefab(special);
    curPossibleSkill[slot] = skill_ID[slot];
  }
  TakeClass(moveSpeed_, attackSpeed_);
  // The gauge is for the player's hero. Don't change it for others who come into sight.
  if (isLocal && UI_Shinmu::instance)
    UI_Shinmu::instance->AccumMaxGauge(FindSpecialSkillMaxValue(skillSlots));
}

void WorldMap_UnitData::TakeSkill(int slot, std::int32_t id) {
  skillSlotIndex[slot] = skill_ID[slot] = id;
  Skill_Info& skill = KnowSkill(id, slotLevels[slot]);
  const int key = LevelKeyOf(id);
  // Without a level row, the skill keeps the cool time that KnowSkill gave it.
  if (const auto* level = SkillLevelRow(id, key)) skill.coolTime = level->coolTime;
  SetSkillCoolTime(unitId, id, "", key);
}

void WorldMap_UnitData::TakeSpecialSkill(int slot, std::int32_t id) {
  // The slot is overwritten and its amount reset even for an ID of 0. SkillChange relies on this
  // to empty slots whose new skill has no special form.
  special_skillID[slot] = id;
  special_skillAmount[slot] = 0;
  special_SkillMax[slot] = FindSpecialSkillMaxValue(slot);
  if (id == 0) return;
  KnowSkill(id, 0);
  SetSkillCoolTime(unitId, id, "", 1);
}

void WorldMap_UnitData::TakeClass(float moveSpeed, float attackSpeed) {
  const TableManager& tables = *TableManager::instance;
  for (const auto* skill : tables.tableDataCommonSkill.GetDatas()) {
    if (skill->char_id != unitId || skill->type != "catch_attack") continue;
    grabAttackID = skill->reference_id;
    // The first grab attack listed for the character is used, and any further ones are ignored.
    break;
  }
  const auto* row = tables.tableBaseCharacter.GetData(unitId);
  if (!row) return;
  walkSpeed = row->base_move_speed;
  const auto magnification = Object().Get<UnitMagnification>();
  // Without this component, the attack IDs below aren't taken over either; the walking speed
  // already is.
  if (!magnification) return;
  magnification->moveSpeed = moveSpeed;
  magnification->attackSpeed = ClipSpeed(attackSpeed);
  attackStartID = row->attackStart_ID;
  btypeAttackStartID = row->bTypeAttackStartID;
  specialActionID = row->specialActionID;
  chargetAttackID = row->chargeAttackID;
}

void WorldMap_UnitData::Clear() {
  // The effects must be released while dic_skillPrefab still holds them and the manager still
  // exists. If the map were cleared first, ReleaseSkillPrefab would find nothing to release.
  ReleaseSkillPrefab(skill_ID);
  ReleaseSkillPrefab(special_skillID);
  m_skillmanager.Destroy();
  ClearSkillCoolTimeData();
  dic_skillInfo.clear();
  dic_skillPrefab.clear();
}

void WorldMap_UnitData::SetAbility(const CSPACKET_OBJ_ABILITY& ability) {
  SetUnitHP(static_cast<int>(ability.hp), static_cast<int>(ability.maxHp));
  // Attack speed comes before move speed. Both are numbers, so swapped arguments would still
  // compile.
  UpdateUnitSpeed(ability.attackSpeed, ability.moveSpeed);
}

void WorldMap_UnitData::UpdateUnitSpeed(float attackSpeed_, float moveSpeed_) {
  // The unit keeps the value as received, even 0. Only the magnification that drives the clips
  // gets the replacement, so the two can differ.
  attackSpeed = attackSpeed_;
  moveSpeed = moveSpeed_;
  const auto magnification = Object().Get<UnitMagnification>();
  if (!magnification) return;
  magnification->attackSpeed = ClipSpeed(attackSpeed_);
  magnification->moveSpeed = moveSpeed_;
}

void WorldMap_UnitData::SkillChange(std::span<const std::uint32_t> skills) {
  unitType = UnitDataType::PLAYER;
  m_skillmanager.init(Object(), SkillManager::ofHero);
  dic_skillInfo.clear();
  ClearSkillCoolTimeData();
  SlotValues specials{};
  for (int slot = 0; slot < skillSlots && slot < std::ssize(skills); ++slot) {
    const auto id = static_cast<std::int32_t>(skills[slot]);
    // The map was emptied above, so an ID found in it was taken from an earlier slot of this same
    // list. Such a duplicate is skipped, as is an empty slot.
    if (id == 0 || dic_skillInfo.contains(id)) continue;
    TakeSkill(slot, id);
    specials[slot] = SpecialFormOf(id);
  }
  // Runs over all slots, including those with 0, so that no special skill of the former selection
  // remains.
  for (int slot = 0; slot < skillSlots; ++slot) TakeSpecialSkill(slot, specials[slot]);
}

void WorldMap_UnitData::ChangeSkillPrefab(std::span<const std::int32_t> sources,
                                          std::span<const std::int32_t> change) {
  for (std::size_t index = 0; index < sources.size(); ++index) {
    if (Lacks(change, sources[index]) && dic_skillPrefab.contains(sources[index])) {
      // ReleaseSkillPrefab finds the effect through the map, so the entry may be erased only
      // afterwards. The subspan wraps the single ID as the list it expects.
      ReleaseSkillPrefab(sources.subspan(index, 1));
      dic_skillPrefab.erase(sources[index]);
    } else if (index < change.size()) {
      LoadSkillPrefab(change[index]);
    }
  }
}

void WorldMap_UnitData::ChangeSkillSpecialCamera(std::span<const std::int32_t> sources,
                                                 std::span<const std::int32_t> change) {
  const auto hero = Object().Get<WorldMap_PC_Controller>();
  if (!hero) return;
  for (const std::int32_t id : sources) {
    // Changing {11, 12} to {12, 13} releases the camera of 11 here. The loop below then adds one
    // for 13 and leaves 12 alone, because a skill that has a camera is skipped.
    if (Lacks(change, id)) hero->ReleaseSpecialSkillCamera(id);
  }
  for (const std::int32_t id : change) hero->SetSpecialSkillCamera(id);
}

void WorldMap_UnitData::LoadSkillPrefab(std::int32_t id) {
  if (id != 0 && !dic_skillPrefab.contains(id))
    dic_skillPrefab[id] = m_skillmanager.LoadSkillPrefabs_Character(id, true);
}

void WorldMap_UnitData::ReleaseSkillPrefab(std::span<const std::int32_t> skillID) {
  for (const std::int32_t id : skillID) {
    // IDs without a loaded effect are passed over, so empty slots do no harm. The map entries
    // stay; callers remove them.
    if (const auto effect = LoadedPrefab(id)) SkillManager::ReleaseSkillPrefab(id, effect);
  }
}

Ref<SceneObject> WorldMap_UnitData::FetchPrefab(std::int32_t skillID, int st) {
  // An entry counts even if its effect is null. A load that failed is therefore not repeated on
  // each use, and callers have to expect null.
  if (dic_skillPrefab.contains(skillID)) return LoadedPrefab(skillID);
  m_skillmanager.init(Object(), st);
  const auto effect = unitType == UnitDataType::PLAYER
                          ? m_skillmanager.LoadSkillPrefabs_Character(skillID, true)
                          : m_skillmanager.LoadSkillPrefabs(skillID);
  return dic_skillPrefab[skillID] = effect;
}

void WorldMap_UnitData::SetSkillCoolTime(std::int32_t, std::int32_t skillId, const std::string&, int level_) {
  // Both the skill and its level row must exist, or the skill gets no cool time at all.
  if (!SkillRow(skillId))
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_UnitData : SetSkillCooltime] Not Found TableDataSkillInfo : {0}",
                              skillId);
  const auto* level = SkillLevelRow(skillId, level_);
  if (!level)
    return LogMgr::LogWarning(
        LogEnum::Default, "[WorldMap_UnitData : SetSkillCooltime] Not Found tableLvUpData : {0}", skillId);
  SetSkillCoolTime(std::to_string(skillId),
                   std::nearbyint(level->coolTime)); // halves go to the even neighbour
  // Nothing remains to wait for, so a newly taken skill can be used at once.
  SetRemainCoolTime(std::to_string(skillId), 0);
}
