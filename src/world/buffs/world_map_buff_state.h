#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "combat/units/server_buffs.h"
#include "engine/base/ordered_map.h"
#include "world/buffs/buff_info.h"

template <class T>
class Kind;
class UnitController;
class WorldMap_Monster_State;
class WorldMap_PC_Controller;
class WorldMap_UnitData;
enum class E_DAMAGE_TPYE : std::int32_t;
enum class E_PoolObjectType : std::int32_t;
enum class EffectType : std::int32_t;
struct CSPACKET_BUFFENDINFO;
struct CSPACKET_BUFFINFO;
struct CSPACKET_BUFFSTRUCK;
struct Receive_ZoneMapBuff;
struct TableDataWorldBuff;

// Turns the server's buffs into states of a unit, and ends them again. For the player's own hero, also
// updates the buff bar and the stats.
class WorldMap_BuffState : public ServerBuffs {
 public:
  static void Describe(Kind<WorldMap_BuffState>& kind);
  void OnCreate() override;

  // Buffs that start and end (world_map_buff_state.cpp).

  void Initialize(bool isLocal);
  void AddBuff(const CSPACKET_BUFFINFO& buff, bool showMessage);
  void ApplyBuff(const BuffInfo& info);
  void ApplyBuff(const Receive_ZoneMapBuff& zone);
  void BuffStrike(const CSPACKET_BUFFSTRUCK& tick);
  void AddMapBuff(const TableDataWorldBuff& row, std::span<const float> values);
  void TestBuff(std::uint16_t buffID); // for developers

  void EndBuff(const CSPACKET_BUFFENDINFO& end);
  void EndBuff(std::int32_t buffID);
  void LobbyEndBuff(std::int32_t buffID) { EndBuff(buffID); }
  void EndBuff(const Receive_ZoneMapBuff& zone);
  void EndBuff(StateAttribute state, std::int32_t buffID); // `buffID` 0 doesn't change the hero's stats
  void ReleaseBuffForce(StateAttribute state);
  void EndMapBuff(const TableDataWorldBuff& row);
  void AllBuffClear();

  bool CheckBuff(StateAttribute state) const override { return dic_ActiveBuff.contains(state); }
  bool GivesStat(std::int32_t stat) const; // true if an active buff changes that stat
  // Returns true if that buff is active, or any buff of the group.
  bool CheckGroupBuffID(std::int32_t buffID, std::int32_t groupID) const;
  void UpdateBuffTime(StateAttribute state, float seconds);
  // Returns true if the state's time is up. Then also runs its release handler, but leaves it in
  // `dic_ActiveBuff`.
  bool CheckBuffEnd(StateAttribute state);
  // Seconds left, as the HUD shows them.
  static float GetBuffTime(std::int32_t buffID);

  // Lookups by id and table row (buff_rules.cpp).

  static StateAttribute GetBuffState(std::int32_t statusID); // NONE for a stat that isn't a state
  static bool IsSpecialBuff(std::int32_t buffID);
  static StateAttribute ChangeStateAttribute(std::int32_t buffID);
  static bool BuffException(std::int32_t buffID); // true if the client ignores the buff
  static bool BuffIconExeception(std::int32_t buffID); // true if the buff has no icon
  // true if the state is applied before the buff's other states
  static bool ImmeditelyBuff(StateAttribute state);
  static E_BUFF_VALUE_TYPE GetBuffValueType(std::int32_t buffID);
  static std::string GetStatusIDDesc(std::int32_t statusID, float value, std::string_view valueWord);

  // Effects and talismans on the unit (buff_effects.cpp).

  // Shows or hides an effect. A hidden effect stays on the unit below `node`, and is shown again the next
  // time. Towns show none.
  void SetEffect(EffectType type, std::string_view node, std::string_view positionNode, bool show,
                 int scaleRate);
  static Routine _Release(EffectType type, Ref<SceneObject> effect);
  void SkinnedMeshColorChange(const Color& color);
  void SetTarlismanEffect(bool show);

  // Returns true if any talisman is active.
  bool CheckTarlismanBuff() const;

  std::map<StateAttribute, std::shared_ptr<BuffFunction>> dic_buffList;
  // the entries of `dic_buffList` that are active now
  std::map<StateAttribute, std::shared_ptr<BuffFunction>> dic_ActiveBuff;
  OrderedMap<std::int32_t, float> dic_UsedBuffList; // running buffs, with their first durations in seconds
  OrderedMap<std::int32_t, const TableDataWorldBuff*> dic_mapBuff;

 private:
  static bool IsInTown();
  // Splits a buff into its states, in the order in which they are applied.
  std::vector<BuffInfo> DivideBuff(const CSPACKET_BUFFINFO& buff, bool showMessage);
  // Makes the record of one state, at the unit's position.
  BuffInfo CreateBuffInfo(std::int32_t buffID, StateAttribute state, std::uint32_t duration,
                          float value) const;
  std::shared_ptr<BuffFunction> Activate(const BuffInfo& info);
  std::shared_ptr<BuffFunction> FindActive(StateAttribute state) const;
  void EndStatesOf(const TableDataWorldBuff& row);
  // Returns what a running buff adds to that stat, or null if none does.
  std::optional<float> ValueOfStat(std::int32_t stat) const;
  Routine EndExpiredBuffs();

  // Fills `dic_buffList` with the handlers of each state (buff_handlers.cpp).
  void InitBuffList();
  Ref<WorldMap_PC_Controller> Hero() const;
  Ref<WorldMap_Monster_State> MonsterState() const;
  Ref<UnitController> Fighter() const; // the hero or the monster that has the buffs
  bool IsPlayer() const;
  bool IsBoss() const;
  bool IsLocalHero() const { return isLocalPlayer && IsPlayer(); }

  // Handlers for icons, talismans, gains and forms (buff_handlers.cpp). The default handler shows an icon if
  // the unit is the player's hero.
  void ApplyDefaultBuff(const BuffInfo& info);
  void ReleaseDefaultBuff(StateAttribute state);
  void UpdateDefaultBuff(const BuffInfo& info) { ApplyDefaultBuff(info); }
  void ReleaseIconAtOnce(StateAttribute state) const;
  void ApplyTalisman(const BuffInfo& info);
  void ReleaseTalisman(StateAttribute state);
  void ApplyAddEXP(const BuffInfo& info); // more experience or gold
  void ReleaseAddExp(StateAttribute state);
  void UpdateAddExp(const BuffInfo& info);
  void ApplyMineSpeed(const BuffInfo& info);
  void ReleaseMineSpeed(StateAttribute state);
  void ApplyAllDamageReduce(const BuffInfo& info);
  void ReleaseAllDamageReduce(StateAttribute);
  void ApplyDemonForm(const BuffInfo& info);
  void ReleaseDemonForm(StateAttribute);

  // Handlers for states that harm and heal (buff_conditions.cpp). A condition is slow, poison, bleeding,
  // freeze or shock.
  void ApplyCondition(const BuffInfo& info);
  void ReleaseCondition(StateAttribute state);
  void UpdateCondition(const BuffInfo& info);
  void ApplyFreeze(const BuffInfo& info);
  void ReleaseFreeze(StateAttribute state);
  void UpdateElectric(const BuffInfo& info); // one tick of shock or freeze
  void DotDamage(E_PoolObjectType objectType, E_DAMAGE_TPYE damageType, int damage);
  void ApplyStun(const BuffInfo&);
  void ReleaseStun(StateAttribute);
  void ApplyAggro(const BuffInfo&);
  void ReleaseAggro(StateAttribute);
  void Aggro();
  void ApplyHeal(const BuffInfo& info);
  void ReleaseHeal(StateAttribute state);
  void ApplyHealDot(const BuffInfo& info);
  void ReleaseHealDot(StateAttribute state);
  void UpdateHealDot(const BuffInfo& info);
  void HealDot();
  void HealHero(float value, StateAttribute kind);
  Routine SetHealDotEffect(float wait, StateAttribute kind);
  void ApplyReturnSoul(const BuffInfo& info);
  void ReleaseReturnSoul(StateAttribute state);

  // Handlers for the phases of a raid boss (buff_boss_phases.cpp).
  void ApplyGroggy(const BuffInfo&);
  void ApplyAngry(const BuffInfo&);
  void ReleaseBossPhase(StateAttribute state);
  void ApplyShield(const BuffInfo& info);
  void ReleaseShield(StateAttribute);

  std::map<std::int32_t, std::vector<float>>
      valuesOfBuffs; // by buff id, as last received; includes ended buffs
  // times at which the hero's buffs end in a town, by the client's clock
  std::map<std::int32_t, double> lobbyReleases;
  RoutineHandle lobbyRelease;
  Ref<SceneObject> skillEffectParent, talismanEffect;
  Ref<WorldMap_UnitData> unitData;
  bool isLocalPlayer = false;
};
