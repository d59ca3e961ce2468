// The table of handlers for all states, and the handlers that show icons or change a hero's form.
#include "hud/in_game_events.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "player/account/user_info.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/skills/world_map_unit_data.h"

using enum StateAttribute;
using Buffs = WorldMap_BuffState;

namespace {

// CheckTarlismanBuff reports true if at least one of these is active. A new talisman state belongs
// here as well as in the handler table.
constexpr StateAttribute talismans[] = {TARISMAN_INCREASE_DAMAGE, TARISMAN_INCREASE_DEF,
                                        TARISMAN_INCREASE_ATK_SPD, TARISMAN_INCREASE_HP,
                                        TARISMAN_INCREASE_MOVESPEED};

// The handlers of some states. A missing handler does nothing.
struct HandlerRow {
  // States share a row if they share all three handlers; each still gets an entry of its own.
  std::initializer_list<StateAttribute> states;
  void (Buffs::*apply)(const BuffInfo&) = nullptr;
  void (Buffs::*release)(StateAttribute) = nullptr;
  void (Buffs::*update)(const BuffInfo&) = nullptr;
};

// Wraps a member function for one unit. The result holds a reference to the component, so it must
// not outlive it. A null handler still gives a callable function, which lets callers run
// applyFunc, releaseFunc and updateFunc without testing them.
template <class Argument>
std::function<void(Argument)> Bind(Buffs& buffs, void (Buffs::*handler)(Argument)) {
  return [&buffs, handler](Argument argument) {
    if (handler) (buffs.*handler)(argument);
  };
}

} // namespace

// Fills the table that Activate looks states up in. A state without a row gets the default icon
// handlers there, so the last row, which has no handlers, matters: it keeps its three states from
// showing an icon.
void Buffs::InitBuffList() {
  // The rows hold plain member pointers and belong to no unit, so all units can share one table.
  // Bind ties them to this one.
  static const HandlerRow rows[] = {
      {{STUN}, &Buffs::ApplyStun, &Buffs::ReleaseStun},
      {{SLOW}, &Buffs::ApplyCondition, &Buffs::ReleaseCondition},
      {{POISON_DOT, BLEEDING}, &Buffs::ApplyCondition, &Buffs::ReleaseCondition, &Buffs::UpdateCondition},
      {{FREEZE}, &Buffs::ApplyFreeze, &Buffs::ReleaseFreeze, &Buffs::UpdateElectric},
      {{ELECTRIC}, &Buffs::ApplyCondition, &Buffs::ReleaseCondition, &Buffs::UpdateElectric},
      {{AGGRO}, &Buffs::ApplyAggro, &Buffs::ReleaseAggro},
      {{HEAL}, &Buffs::ApplyHeal, &Buffs::ReleaseHeal},
      {{HEAL_DOT}, &Buffs::ApplyHealDot, &Buffs::ReleaseHealDot, &Buffs::UpdateHealDot},
      {{RETURNSOUL_BUFF}, &Buffs::ApplyReturnSoul, &Buffs::ReleaseReturnSoul, &Buffs::ApplyReturnSoul},

      {{GROGGY}, &Buffs::ApplyGroggy, &Buffs::ReleaseBossPhase},
      {{ANGRY}, &Buffs::ApplyAngry, &Buffs::ReleaseBossPhase},
      {{STAMINA_BARRIER}, &Buffs::ApplyShield, &Buffs::ReleaseShield},

      {{ATTACK_DAMAGE_VALUE, ATK_DAM_BUFF, ATTACKDAMAGE, HP_UP_VALUE, HEALTH, CRITICALATTACK, DEFENCE,
        DEFENCE_VALUE, INCREASE_DEF, INCREASE_ATTACK_SPD, ITEM_DROP, ITEM_MAKE, BEAD_DROP},
       &Buffs::ApplyDefaultBuff,
       &Buffs::ReleaseDefaultBuff,
       &Buffs::UpdateDefaultBuff},
      {{TARISMAN_INCREASE_MOVESPEED, TARISMAN_INCREASE_HP, TARISMAN_INCREASE_ATK_SPD, TARISMAN_INCREASE_DEF},
       &Buffs::ApplyTalisman,
       &Buffs::ReleaseTalisman,
       &Buffs::UpdateDefaultBuff},
      {{TARISMAN_INCREASE_DAMAGE}, &Buffs::ApplyTalisman, &Buffs::ReleaseTalisman},
      {{ADD_EXP, ADD_GOLD}, &Buffs::ApplyAddEXP, &Buffs::ReleaseAddExp, &Buffs::UpdateAddExp},
      {{MINE_SPD}, &Buffs::ApplyMineSpeed, &Buffs::ReleaseMineSpeed, &Buffs::ApplyMineSpeed},
      {{ALL_DAMAGE_REDUCE}, &Buffs::ApplyAllDamageReduce, &Buffs::ReleaseAllDamageReduce},
      {{DEMONFORM}, &Buffs::ApplyDemonForm, &Buffs::ReleaseDemonForm},
      {{INVINCIBLE, EXPLOSION_ARROW_MARKER, EXPLOSION_ARROW_MARKER2}},
  };
  // New entries also drop the durations and values left from earlier buffs.
  dic_buffList.clear();
  for (const HandlerRow& row : rows) {
    for (const StateAttribute state : row.states) {
      // Each state needs its own BuffFunction because the entry also stores that state's remaining
      // time and strength.
      dic_buffList[state] = std::make_shared<BuffFunction>(
          BuffFunction{Bind(*this, row.apply), Bind(*this, row.release), Bind(*this, row.update)});
    }
  }
}

// True for other players' heroes as well as the local one; IsLocalHero is the narrower test.
// Without unit data the answer is false.
bool Buffs::IsPlayer() const {
  return unitData && unitData->unitType == UnitDataType::PLAYER;
}

bool Buffs::IsBoss() const {
  return unitData && unitData->unitType == UnitDataType::BOSS;
}

// Returns null in a town, where heroes have another controller.
Ref<WorldMap_PC_Controller> Buffs::Hero() const {
  return IsPlayer() ? Object().Get<WorldMap_PC_Controller>() : nullptr;
}

// For a unit that isn't a player, Fighter() is either its monster controller or null. If it isn't
// null, the controller exists and can be used without another test.
Ref<WorldMap_Monster_State> Buffs::MonsterState() const {
  const auto monster = IsPlayer() ? nullptr : Fighter();
  return monster ? Object().Get<WorldMap_Monster_Controller>()->state : nullptr;
}

// Gives handlers one type for heroes, monsters and bosses. The result is null without unit data
// and for a hero in a town, so callers must test it.
Ref<UnitController> Buffs::Fighter() const {
  const bool isMonster = IsBoss() || (unitData && unitData->unitType == UnitDataType::MONSTER);
  if (isMonster) return Object().Get<WorldMap_Monster_Controller>();
  return Hero();
}

// Shows the icon and nothing else, and just for the local hero. Other handlers call it as their
// last step without checking whose hero it is.
void Buffs::ApplyDefaultBuff(const BuffInfo& info) {
  if (!IsLocalHero()) return;
  PostInGameEvent<EventParamRegisterBuffIcon>(InGameEvent::RegisterBuff)
      .SetInfo(static_cast<std::int32_t>(info.buffType), static_cast<float>(info.durationTime), info.value);
}

void Buffs::ReleaseDefaultBuff(StateAttribute state) {
  if (!IsLocalHero()) return;
  // The state alone names the icon to remove, so time and value are sent as 0.
  PostInGameEvent<EventParamRegisterBuffIcon>(InGameEvent::UnRegisterBuff)
      .SetInfo(static_cast<std::int32_t>(state), 0, 0);
}

// Calls the panel directly, while ReleaseDefaultBuff posts an event. Handlers that use both call
// this one first.
void Buffs::ReleaseIconAtOnce(StateAttribute state) const {
  if (IsLocalHero() && UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->UnRegisterBuffIcon(static_cast<int>(state));
}

// The icon is renewed on each apply, and the effect is a single object shared by all talisman
// states.
void Buffs::ApplyTalisman(const BuffInfo& info) {
  ApplyDefaultBuff(info);
  SetTarlismanEffect(true);
}

void Buffs::ReleaseTalisman(StateAttribute state) {
  if (state == TARISMAN_INCREASE_HP) ReleaseIconAtOnce(state);
  ReleaseDefaultBuff(state);
  SetTarlismanEffect(false);
}

bool Buffs::CheckTarlismanBuff() const {
  return std::ranges::any_of(talismans, [this](StateAttribute talisman) { return CheckBuff(talisman); });
}

// Shows only gains without an icon in the buff bar; the others are shown there already.
void Buffs::ApplyAddEXP(const BuffInfo& info) {
  // A gain from buff 3001 is shown here, for example, since that id is in buffsWithoutIcon. Ticks
  // go straight to UpdateAddExp and skip this test.
  if (BuffIconExeception(info.buffID)) UpdateAddExp(info);
}

void Buffs::UpdateAddExp(const BuffInfo& info) {
  if (!IsLocalHero() || !UI_UserInfo_mmo::instance) return;
  UI_UserInfo_mmo::instance->RegisterSpecialBuff(static_cast<int>(info.buffType),
                                                 static_cast<float>(info.durationTime), info.value);
}

void Buffs::ReleaseAddExp(StateAttribute state) {
  if (IsLocalHero() && UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->UnRegisterSpecialBuff(static_cast<int>(state));
}

// Serves as both the apply and the update handler. It stores the bonus in the account data, where
// a new value replaces the old one.
void Buffs::ApplyMineSpeed(const BuffInfo& info) {
  if (!IsLocalHero()) return;
  float bonus = info.value;
  // The value is converted only if the buff carries a text to show. Then a rate of 1500 becomes 15
  // and a plain value of 12.7 becomes 12. Without a text, as on a tick, the value is passed on
  // unchanged.
  if (info.showMessage && !info.message.empty())
    bonus = info.buffValueType == E_BUFF_VALUE_TYPE::VALUE ? std::trunc(bonus) : bonus / 100;
  UserInfo::instance().SetMineBuffSpeed(bonus);
  ApplyDefaultBuff(info);
}

void Buffs::ReleaseMineSpeed(StateAttribute state) {
  // The bonus is set to 0, not reduced by this buff's share, because only one bonus is stored at a
  // time.
  if (IsLocalHero()) UserInfo::instance().SetMineBuffSpeed(0);
  ReleaseDefaultBuff(state);
}

void Buffs::ApplyAllDamageReduce(const BuffInfo& info) {
  // For a buff that came through DivideBuff, the position and direction are those the server sent,
  // with the height set to 0.
  if (const auto hero = Hero()) hero->SetSpecialActionGuard(info.pos, info.dir);
}

void Buffs::ReleaseAllDamageReduce(StateAttribute) {
  if (const auto hero = Hero()) hero->SetSpecialActionGuardEnd();
}

// The change of form applies to any hero with a controller, but the gauge belongs to the local
// player, so it is touched only if the object id is his.
void Buffs::ApplyDemonForm(const BuffInfo& info) {
  const auto hero = Hero();
  if (!hero) return;
  hero->ApplyDemonForm();
  const auto field = WorldMap_FieldManager::instance;
  // The gauge receives the duration of the buff, in seconds.
  if (field && field->CheckLocalPlayer(hero->objectID) && UI_Shinmu::instance)
    UI_Shinmu::instance->DecreaseShinmu(info.durationTime);
}

void Buffs::ReleaseDemonForm(StateAttribute) {
  const auto hero = Hero();
  if (!hero) return;
  hero->ReleaseDemonForm();
  // Stops the gauge that ApplyDemonForm started; heroes of other players have none to stop.
  if (isLocalPlayer && UI_Shinmu::instance) UI_Shinmu::instance->Cancel();
}
