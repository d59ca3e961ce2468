#pragma once
#include <cstdint>
#include <span>

#include "combat/units/unit_data.h"

struct CSPACKET_OBJ_ABILITY;

// Values of a hero or monster in a town or field, as the server last sent them. `statusData` is null here, so
// the damage formulas of UnitData can't be used.
class WorldMap_UnitData : public UnitData {
 public:
  static void Describe(Kind<WorldMap_UnitData>& kind);
  void OnStart() override;

  // Speeds and skills (world_map_unit_data.cpp).

  using UnitData::Initialize;
  void Initialize(std::int32_t unitID, float moveSpeed, float attackSpeed,
                  std::span<const std::uint16_t> selectSkills, bool isLocal) override;
  void Clear() override;

  void SetAbility(const CSPACKET_OBJ_ABILITY& ability);
  using UnitData::UpdateUnitSpeed; // does nothing here, because there is no status
  // Takes the two speeds in another order than `Initialize`.
  void UpdateUnitSpeed(float attackSpeed, float moveSpeed);

  // Sets the chosen skills, and resets all cool times and charges. Slots without a new skill keep the old
  // one.
  void SkillChange(std::span<const std::uint32_t> skills);
  // Unloads the effects of old skills (`sources`) that aren't among the new ones (`change`). Effects of new
  // skills may only be loaded at their first use.
  void ChangeSkillPrefab(std::span<const std::int32_t> sources, std::span<const std::int32_t> change);
  void ChangeSkillSpecialCamera(std::span<const std::int32_t> sources, std::span<const std::int32_t> change);
  void ReleaseSkillPrefab(std::span<const std::int32_t> skillID);
  Ref<SceneObject> FetchPrefab(std::int32_t skillID, int st) override;

  using UnitData::SetSkillCoolTime;
  // Starts the skill's cool time, rounded to whole seconds.
  void SetSkillCoolTime(std::int32_t unitId, std::int32_t skillId, const std::string& nickname,
                        int level) override;

  // State attributes (world_state_attributes.cpp). Only monsters get one here, the barrier of a passive
  // skill. Buffs that the server sends are in WorldMap_BuffState.

  using UnitData::AddStateAttribute;
  using UnitData::DelStateAttribute;
  // If the state is active already, it keeps its time and value.
  void AddStateAttribute(int buffID, float duration, float value);
  void DelStateAttribute(int buffID) override;

  SlotValues skillSlotIndex{}; // the chosen skills; 0 for an empty slot
  // Ids of the first steps of a hero's two chains of attacks. The further steps have the ids that follow.
  std::int32_t attackStartID = 0, btypeAttackStartID = 0;
  // The server sends a skill's hits in sections. These are the present section, and its hits so far. They
  // belong to the skill `currentUseSkillID`, which projectiles change, too.
  int currentSkillSection = 0, currentSkillHitCount = 0;
  std::int32_t grabAttackID = 0;
  Color normalColor{0, 0, 0, 0}; // the body's normal glow, to which it returns after a buff

 private:
  void TakeSkill(int slot, std::int32_t id);
  void TakeSpecialSkill(int slot, std::int32_t id);
  void TakeClass(float moveSpeed, float attackSpeed);
  void LoadSkillPrefab(std::int32_t id);

  void World_BleedingProcess();
  void World_PoisonProcess();
  void Tick(StateAttribute type);
};
