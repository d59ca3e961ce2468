#pragma once
#include <cstdint>
#include <span>

#include "combat/units/unit_data.h"

struct CSPACKET_OBJ_ABILITY;

// Data of a hero or monster in a town or field, as the server last sent it.
class WorldMap_UnitData : public UnitData {
 public:
  static void Describe(Kind<WorldMap_UnitData>& kind);
  void OnStart() override;

  // Speeds and skills (world_map_unit_data.cpp).

  using UnitData::Initialize;
  void Initialize(std::int32_t _unitID, float _moveSpeed, float _attackSpeed,
                  std::span<const std::uint16_t> _selectSkills, bool isLocal) override;
  void Clear() override;

  void SetAbility(const CSPACKET_OBJ_ABILITY& _ability);
  using UnitData::UpdateUnitSpeed;
  void UpdateUnitSpeed(float _attackSpeed, float _moveSpeed);

  void SkillChange(std::span<const std::uint32_t> Skills);
  void ChangeSkillPrefab(std::span<const std::int32_t> sources, std::span<const std::int32_t> _change);
  void ChangeSkillSpecialCamera(std::span<const std::int32_t> sources, std::span<const std::int32_t> _change);
  void ReleaseSkillPrefab(std::span<const std::int32_t> _skillID);
  Ref<SceneObject> FetchPrefab(std::int32_t _skillID, int st) override;

  using UnitData::SetSkillCoolTime;
  // Starts the skill's cool time, rounded to whole seconds.
  void SetSkillCoolTime(std::int32_t _unitId, std::int32_t _skillId, const std::string& _nickname,
                        int _lv) override;

  // State attributes (world_state_attributes.cpp).

  using UnitData::AddStateAttribute;
  using UnitData::DelStateAttribute;
  // If the state is active already, it keeps its time and value.
  void AddStateAttribute(int _buffID, float _duration, float _value);
  void DelStateAttribute(int _buffID) override;

  SlotValues skillSlotIndex{}; // the chosen skills; 0 for an empty slot
  std::int32_t grabAttackID = 0;
  Color normalColor{0, 0, 0, 0}; // the body's normal glow, to which it returns after a buff

 private:
  void TakeSkill(int slot, std::int32_t id);
  void TakeSpecialSkill(int slot, std::int32_t id);
  void TakeClass(float _moveSpeed, float _attackSpeed);
  void LoadSkillPrefab(std::int32_t id);

  void World_BleedingProcess();
  void World_PoisonProcess();
  void Tick(StateAttribute type);
};
