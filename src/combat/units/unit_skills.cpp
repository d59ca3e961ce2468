/*
 * Sets up the skills of heroes and monsters, works out their cool-times, counts the charge of
 * special skills and shows the effects. InitializeHero or InitializeMonster comes first and fills
 * dic_skillInfo, dic_skillPrefab and the arrays indexed by slot, which the other methods read.
 * Skill data and prefabs are kept by numeric ID, but cool-times by the ID as text. The
 * SetActiveSkill methods show only prefabs that are already loaded, so a skill outside the setup
 * has to pass through FetchPrefab before them.
 */
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/stage_row_type.h"
#include "combat/skills/skill_object.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "player/account/skill_record.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr std::int32_t sorcerersOwnSkill = 1405, everyHerosSkill = 1001;

void ApplyBookAndRunes(Skill_Info& info, CSkillV& learnt) {
  if (const auto book = BookIn(learnt))
    info.SetSkillBookOption(book->ID, book->LifeTime, static_cast<float>(book->Percent),
                            static_cast<float>(book->Value));
  for (const VInfo& rune : learnt.Rune) info.SetRuneOption(rune.ID, rune.Value);
}

// Returns -1 for a skill without an entry, so that callers can tell it from 0, which means no time
// is left.
float TimeOf(const std::map<std::string, float>& times, const std::string& skill) {
  const auto found = times.find(skill);
  return found == times.end() ? -1 : found->second;
}

} // namespace

// Only the first call for an ID sets the level. A later call with another level gets the existing
// entry unchanged.
Skill_Info& UnitData::KnowSkill(std::int32_t id, int level) {
  const auto [entry, isNew] = dic_skillInfo.try_emplace(id);
  if (isNew) entry->second.Initialize(id, level);
  return entry->second;
}

void UnitData::InitializeHero(std::int32_t unitIndex, const std::string& nickName) {
  targetTag = E_TagDefine::ENEMY;
  m_skillmanager.init(Object(), SkillManager::ofHero);
  if (const auto* character = TableManager::instance->tableBaseCharacter.GetData(unitIndex))
    chargetAttackID = character->chargeAttackID;
  const CharacterStatus& record = statusData->originStatus;
  // A record with ID 0 ends the setup here: the unit has its target tag and charge attack, but no
  // skills in its slots.
  if (record.ID == 0) return;

  jobStep = record.JobStep;
  for (int slot = 0; slot < skillSlots; ++slot) {
    // The selection is keyed by the slot number as text, such as "0". A slot with no selection, or
    // with a skill the hero hasn't learnt, is left as it was.
    const auto selected = record.SelectSkills.find(std::to_string(slot));
    if (selected == record.SelectSkills.end()) continue;
    if (const auto learnt = record.FindSkill(selected->second)) InitializeSkillSlot(slot, *learnt, nickName);
  }
  // These skills only get an info entry here, with neither a slot nor a prefab.
  if (E_CHARACTER{statusData->unitID} == E_CHARACTER::SORCERER) KnowSkill(sorcerersOwnSkill, 0);
  KnowSkill(everyHerosSkill, 0);
}

void UnitData::InitializeSkillSlot(int slot, CSkillV& learnt, const std::string& nickName) {
  const auto prepare = [&](std::int32_t id, int level) {
    // Books and runes are applied only when the entry is new, so a skill that is prepared twice
    // doesn't get them twice. This has to come before SetSkillCoolTime, which reads the rune's
    // share from the entry.
    if (!dic_skillInfo.contains(id)) ApplyBookAndRunes(KnowSkill(id, level), learnt);
    if (!dic_skillPrefab.contains(id))
      dic_skillPrefab[id] = m_skillmanager.LoadSkillPrefabs_Character(id, false);
    SetSkillCoolTime(unitId, id, nickName, level);
  };
  // An ID of 0 means that the skill has no special form.
  const std::int32_t special = SpecialFormOf(learnt.ID);
  prepare(learnt.ID, learnt.Lv);
  skill_ID[slot] = curPossibleSkill[slot] = learnt.ID;
  special_skillID[slot] = special;
  special_skillAmount[slot] = 0;
  special_SkillMax[slot] = FindSpecialSkillMaxValue(slot);
  if (special == 0) return;

  CharacterStatus& record = statusData->originStatus;
  // The list holds shared pointers, so adding to it doesn't move the learnt skill that `prepare`
  // still refers to.
  if (!record.FindSkill(special)) record.Skills.push_back(std::make_shared<CSkillV>(special, 1));
  // The special form starts at level 1, but gets the book and runes of the normal skill, because
  // `prepare` takes them from `learnt`.
  prepare(special, 1);
}

void UnitData::InitializeMonster(const TableDataStageMonsters* row) {
  targetTag = E_TagDefine::PLAYER;
  // Empty the list first, because SetMonsterSkill appends to it and a second setup would add the
  // skills again.
  if (const auto monster = Object().Get<MonsterController>()) monster->m_MySkillList.clear();
  if (!row) return;
  SetMonsterSkill(row->monster_skill1, row->monster_skill1cool, row->summon_index_1, row->summon_count,
                  row->summon_countmax);
  SetMonsterSkill(row->monster_skill2, row->monster_skill2cool, row->summon_index_2, row->summon_count_2,
                  row->summon_countmax_2);
  SetMonsterSkill(row->monster_skill3, 0, 0, 0, 0);
  skill_ID = {row->monster_skill1, row->monster_skill2, row->monster_skill3};
  IseventBoss = row->monster_type == StageRowType::boss;
}

// Loads the skill if needed, then either turns it into a state attribute, if it is passive, or
// adds it to the monster's skill list. An ID of 0 skips the loading. A skill that fails to load is
// left out of both.
void UnitData::SetMonsterSkill(std::int32_t id, float coolTime, int summonIndex, int summonCount,
                               int summonMax) {
  if (id != 0 && !dic_skillPrefab.contains(id) && !LoadMonsterSkill(id)) return;
  if (SkillIsOfType(id, "passive_character")) {
    // Show the effect again, because a monster from the pool may have it hidden.
    LoadedPrefab(id)->SetActive(true);
    const Skill_Info& barrier = dic_skillInfo[id];
    return AddStateAttribute(*this, id, barrier.duration, barrier.durationlifetime, barrier.durationvalue);
  }
  if (const auto monster = Object().Get<MonsterController>())
    monster->m_MySkillList.push_back({id, coolTime, summonIndex, summonCount, summonMax});
}

// Returns false if the monster can't have the skill.
bool UnitData::LoadMonsterSkill(std::int32_t id) {
  // The manager has to know its owner and kind before it loads anything.
  m_skillmanager.init(Object(), SkillManager::ofMonster);
  const auto object = m_skillmanager.LoadSkillPrefabs(id);
  if (!object) return false;
  object->SetLocalScale(Object().LocalScale());
  const Skill_Info& info = KnowSkill(id, 0);
  if (SkillIsOfType(id, "passive_character")) {
    // STAMINA_BARRIER is the only passive effect a monster can have. Others are refused before
    // their prefab is stored.
    if (info.duration != static_cast<int>(StateAttribute::STAMINA_BARRIER)) return false;
    // The effect's scale multiplies the monster's: a monster at scale 2 with an effect at 1.5 gets
    // 3.
    if (const auto* effect = SkillEffectRow(id)) object->SetLocalScale(Object().LocalScale() * effect->scale);
  } else if (const auto skill = object->Get<SkillObject>()) {
    // A missing level row is only logged. The skill still counts as loaded, but its range isn't
    // set.
    if (const auto* level = SkillLevelRow(id, 0)) {
      skill->SetCommonSkillData(level->range, "Player");
    } else {
      LogMgr::LogWarning(LogEnum::Default, "[UnitData : SetMonsterSkill] Not Found Skill Data. ID {0}", id);
    }
  }
  dic_skillPrefab[id] = object;
  return true;
}

// Changes the rune only for a player's unit, and only if the skill's apply_rune equals `useType`.
// That value comes from the first level of the skill's grade, not from the level the hero has
// reached.
void UnitData::SetActiveRune(std::int32_t skillId, int useType, bool isSet) {
  const auto* skill = SkillRow(skillId);
  if (unitType != UnitDataType::PLAYER || !skill || !statusData) return;
  const auto* level = SkillLevelRow(skillId, FirstLevelOfGrade(skill->skill_grade));
  if (!level || level->apply_rune != useType) return;
  isSet ? statusData->runeStatus.RegisterActiveRune(skillId)
        : statusData->runeStatus.UnRegisterActiveRune(skillId);
}

// Takes off the reductions one after the other, so their order matters. With a base of 10 seconds,
// a decrease of 0.2 leaves 8, a rune of 500 milliseconds leaves 7.5, and a rune_coolTime_per of
// 0.1 leaves 6.75. If a table row is missing, the stored times stay as they were.
void UnitData::SetSkillCoolTime(std::int32_t, std::int32_t skillId, const std::string&, int level_) {
  if (!SkillRow(skillId))
    return LogMgr::LogWarning(LogEnum::Default,
                              "[UnitData : SetSkillCooltime] Not Found TableDataSkillInfo : {0}", skillId);
  const auto* level = SkillLevelRow(skillId, level_);
  if (!level)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[PlayerUnitController2 : SetSkillCooltime] Not Found tableLvUpData : {0}",
                              skillId);

  float seconds = level->coolTime * (1 - statusData->GetBase_DecreaseCooltiem_Percent());
  const std::string key = unitName() + std::to_string(unitId);
  if (const auto* record = TeamStatuses::instance().GetCharacterStatus(key)) {
    const auto milliseconds =
        record->GetCharcterStatusAbility(skillId, static_cast<int>(StateAttribute::RUNE_COOL_TIME));
    // Stop at 0, because a large rune value could otherwise make the time negative.
    seconds = std::max(seconds - 0.001f * static_cast<float>(milliseconds), 0.0f);
  }
  if (const auto known = dic_skillInfo.find(skillId); known != dic_skillInfo.end())
    seconds *= 1 - known->second.rune_coolTime_per;
  SetSkillCoolTime(std::to_string(skillId), seconds);
  // Nothing remains at the start, so the skill can be used at once.
  SetRemainCoolTime(std::to_string(skillId), 0);
}

float UnitData::GetSkillCoolTime(const std::string& skillId) const {
  return TimeOf(dic_skillCoolTime, skillId);
}

float UnitData::GetRemainCoolTime(const std::string& skillId) const {
  return TimeOf(dic_remainTime, skillId);
}

void UnitData::ClearSkillCoolTimeData() {
  dic_skillCoolTime.clear();
  dic_remainTime.clear();
}

int UnitData::FindSpecialSkillMaxValue(int skillIdx) const {
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(unitId);
  // An index equal to skillSlots passes this test, one past the last slot: with five slots, index
  // 5 reads transform_gauge. Indexes beyond that, or a unit without a table row, get 1000.
  if (!row || skillIdx < 0 || skillIdx > skillSlots) return 1000;
  const std::array gauges{row->skillslot1_power_gauge, row->skillslot2_power_gauge,
                          row->skillslot3_power_gauge, row->skillslot4_power_gauge,
                          row->skillslot5_power_gauge, row->transform_gauge};
  return gauges[skillIdx];
}

// Reaching the maximum is enough: with a maximum of 100, a charge of 99 is too little and 100 will
// do. An index out of range throws.
bool UnitData::GetUserSpecialSkill(int skillIndex) const {
  return special_skillAmount.at(skillIndex) >= special_SkillMax.at(skillIndex);
}

std::int32_t UnitData::GetUserSkillID(int skillIndex) const {
  return (GetUserSpecialSkill(skillIndex) ? special_skillID : skill_ID)[skillIndex];
}

bool UnitData::AccumSkillSpecialCharge(E_BUTTONS button, int charge, float accumulationMax) {
  if (!IsSkillButton(button)) return false;
  const int slot = SlotOfButton(button);
  special_skillAmount[slot] += charge;
  if (skill_ID[slot] <= 0) return false;

  // The button's own gauge decides whether the charge is full, not special_skillAmount. Without
  // UI_Buttons the slot therefore keeps its normal skill.
  const bool full = UI_Buttons::instance && UI_Buttons::instance->AccumSkillSpecialCharge(
                                                button, static_cast<float>(charge), accumulationMax, false);
  if (full) SoundManager::Play(SoundDefine::FX::SKILLGUAGE_FULLCHARGE);
  curPossibleSkill[slot] = (full ? special_skillID : skill_ID)[slot];
  // A full gauge counts for the caller only if the slot has a special skill to use.
  return full && special_skillID[slot] > 0;
}

void UnitData::ClearSpecialSkillCharge(int skillIndex) {
  special_skillAmount.at(skillIndex) = 0;
  // The cool-time that follows belongs to the special skill.
  curPossibleSkill[skillIndex] = special_skillID[skillIndex];
  const E_BUTTONS button = ButtonOfSlot(skillIndex);
  if (const auto buttons = UI_Buttons::instance) {
    buttons->EndSkillSpecialCharge(button);
    buttons->ShowBtnEffect(button, false);
  }
  // The icon goes back to the normal skill at once, although curPossibleSkill still names the
  // special one.
  const auto* skill = SkillRow(skill_ID[skillIndex]);
  if (UI_ButtonIcons::instance)
    UI_ButtonIcons::instance->SetButtonIcon(button, skill ? skill->icon_path : "", 0);
}

// Keeps what it has found, so a repeated call searches only for the parts that are still missing.
void UnitData::SetSkillEffectParentRoot() {
  if (!skillEffectParent) skillEffectParent = Object().Find("SkillEffectParent");
  if (!skillEffectParent) return;
  if (!skillEffectParentTop) skillEffectParentTop = skillEffectParent->Find("TopEffect");
  if (!skillEffectParentBottom) skillEffectParentBottom = skillEffectParent->Find("ButtEffect");
}

// Returns the stored prefab or loads it by the kind of unit. The result is stored even if it is
// null, so a failed load isn't tried again.
Ref<SceneObject> UnitData::FetchPrefab(std::int32_t skillID, int st) {
  if (dic_skillPrefab.contains(skillID)) return LoadedPrefab(skillID);
  m_skillmanager.init(Object(), st);
  const auto object = unitType == UnitDataType::PLAYER
                          ? m_skillmanager.LoadSkillPrefabs_Character(skillID, false)
                          : m_skillmanager.LoadSkillPrefabs(skillID);
  KnowSkill(skillID, 1);
  return dic_skillPrefab[skillID] = object;
}

Ref<SceneObject> UnitData::LoadedPrefab(std::int32_t skillID) const {
  const auto found = dic_skillPrefab.find(skillID);
  return found == dic_skillPrefab.end() ? nullptr : found->second;
}

void UnitData::SetActiveSkill(std::int32_t skillID, const Vec3& pos, const Quat& rot, bool st,
                              bool isAutoRelease) {
  const auto object = LoadedPrefab(skillID);
  if (!object) return;
  object->SetPosition(pos);
  object->SetRotation(rot);
  if (const auto* effect = SkillEffectRow(skillID)) {
    // The offset is added to the position set above, so it has to come after SetPosition.
    object->SetLocalPosition(object->LocalPosition() + effect->position);
    // Replaces the rotation from `rot`. If the unit is turned by 90 degrees and the effect by 30,
    // the result is 120, or just 30 with body_follow.
    object->SetLocalEuler(effect->body_follow ? effect->rotation : Object().LocalEuler() + effect->rotation);
  }
  object->SetActive(st);
  ReplayEffect(*object);
  currentUseSkillID = skillID;
  if (isAutoRelease) ReleaseLater(*object);
}

// Shows either one child of the prefab or the whole. The child is chosen only if TypeProjectile is
// 0 and the index exists.
void UnitData::SetActiveSkill_Character(std::int32_t skillID, const Vec3& pos, const Quat& rot, bool st,
                                        int fxChildIndex, bool isFinish, bool isAutoRelease) {
  const auto object = LoadedPrefab(skillID);
  if (!object) return;
  object->SetPosition(pos);
  object->SetRotation(rot);
  object->SetActive(st);
  const auto* skill = SkillRow(skillID);
  // A negative index becomes a huge number here, so it fails the range test below and the whole
  // prefab is used.
  const auto child = static_cast<std::size_t>(fxChildIndex);
  SceneObject& effect =
      skill && skill->TypeProjectile == 0 && child < object->ChildCount() ? object->Child(child) : *object;
  effect.SetActive(st);
  ReplayEffect(effect);
  currentUseSkillID = skillID;
  // With `isFinish`, the whole prefab is hidden along with the child. If the effect already is the
  // whole, null is passed, so that it isn't released twice.
  if (isAutoRelease) ReleaseLater(effect, isFinish && &effect != object.Get() ? object : nullptr);
}

// The routine runs on the unit, so it is started only while the unit is shown.
void UnitData::ReleaseLater(SceneObject& effect, Ref<SceneObject> whole) {
  if (Object().Shown()) StartRoutine(ReleaseRoutine(effect, whole));
}

Routine UnitData::ReleaseRoutine(Ref<SceneObject> effect, Ref<SceneObject> whole) {
  // Wait until the particles have played to their end, or the effect would be cut off.
  co_await Seconds(GlobalUtil::GetParticleSystemDuration(effect));
  Release(effect);
  Release(whole);
}

// Only hides the object. It stays in dic_skillPrefab, ready for the next use.
void UnitData::Release(Ref<SceneObject> obj) {
  if (obj) obj->SetActive(false);
}

// Hides just that child and leaves the prefab itself active. An index without a child does
// nothing.
void UnitData::NowReleaseSkill(std::int32_t skillID, int fxChildIndex) {
  const auto object = LoadedPrefab(skillID);
  const auto child = static_cast<std::size_t>(fxChildIndex);
  if (object && child < object->ChildCount()) object->Child(child).SetActive(false);
}
