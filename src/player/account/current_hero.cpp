/*
 * Reads and changes the current hero's record, `Character`, and the totals in `playerStatusDatas`.
 * The getters that return references create a missing object, while GetLevel, SetLevel and
 * GetStatusPoint check the pointer and create nothing. Base stats go to the record first and then
 * to the totals. The server's combat power is stored in both, and `OldTotalPower` keeps the value
 * to compare it with.
 */
#include "core/helpers/log_mgr.h"
#include "engine/base/number.h"
#include "player/account/power_popups.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/stats/status_data.h"
#include "tables/rows/kinds/status_option_type.h"

namespace {

// Overwrites the entry of this stat or appends a new one, so repeated updates don't pile up
// entries with the same id.
void SetStat(CharacterStatus& hero, StatusOptionType stat, std::int32_t value) {
  const auto id = static_cast<std::int32_t>(stat);
  const auto found = std::ranges::find(hero.Stats, id, &StatV::ID);
  (found != hero.Stats.end() ? *found : hero.Stats.emplace_back(StatV{id})).Value = static_cast<float>(value);
}

} // namespace

CharacterStatus& UserInfo::GetCurrentCharacterStatus() {
  // Callers get a reference into this object, so it stays valid only as long as `Character` isn't
  // replaced.
  if (!Character) Character = std::make_shared<CharacterStatus>();
  return *Character;
}

StatusData& UserInfo::GetCurrentCharacterStatusData() {
  if (!playerStatusDatas) playerStatusDatas = std::make_shared<StatusData>();
  return *playerStatusDatas;
}

Status_Buff& UserInfo::GetCurrentCharacterBuffStatus() {
  return GetCurrentCharacterStatusData().buffStatus;
}

void UserInfo::SetPlayerStatusData(const CharacterStatus& hero) {
  GetCurrentCharacterStatusData().Activate(hero, UnitDataType::PLAYER, Account().NickName, 0);
}

void UserInfo::SetPlayerStatusData(const Receive_Hero_StatWindow_AllInfos& window) {
  // Passes the hero's record along with the window's data, and creates an empty record if there is
  // none yet.
  GetCurrentCharacterStatusData().Activate(window, GetCurrentCharacterStatus());
}

std::int32_t UserInfo::GetLevel() const {
  if (Character) return Character->Level;
  LogMgr::LogError(LogEnum::Default, "GetLevel Character is null");
  return 0;
}

void UserInfo::SetLevel(std::int32_t level) {
  if (!Character) return LogMgr::LogError(LogEnum::Default, "UserInfo Character is null");
  Character->Level = level;
}

std::int32_t UserInfo::GetStatusPoint(std::int32_t classId) const {
  // The record holds the points of one hero only, so another class gets 0, as does a missing hero.
  return Character && Character->ID == classId ? Character->StatPoint : 0;
}

void UserInfo::UpdateUnitData_BasicStat(std::int32_t str, std::int32_t dex, std::int32_t intel,
                                        std::int32_t vit) {
  CharacterStatus& hero = GetCurrentCharacterStatus();
  SetStat(hero, StatusOptionType::STR_VALUE, str);
  SetStat(hero, StatusOptionType::DEX_VALUE, dex);
  SetStat(hero, StatusOptionType::INT_VALUE, intel);
  SetStat(hero, StatusOptionType::VIT_VALUE, vit);
}

void UserInfo::UpdateCharacter_BasicStat(std::int32_t str, std::int32_t dex, std::int32_t intel,
                                         std::int32_t vit, bool showPower) {
  if (showPower) SetChangeEquip_OldTotalPower();
  UpdateUnitData_BasicStat(str, dex, intel, vit);
  GetCurrentCharacterStatusData().UpdateBaseStatusData(str, dex, intel, vit);
}

void UserInfo::UpdateCharacter_MonsterBookStat(std::int32_t id, std::int32_t value) {
  GetCurrentCharacterStatus().SetCharacterMonseterBookStat({id, static_cast<float>(value)});
}

void UserInfo::SetBattlePower(float power) {
  // The first power that the server sends is no gain, so use it as the old one, too.
  OldTotalPower = OldTotalPower == 0 ? power : GetTotalPower(true);
  // The old power was read from the record above, so the record may be overwritten only from here
  // on. If the server sends 1000 and then 1200, the old power is 1000 and the new one 1200.
  const auto whole = Truncate<std::int32_t>(power);
  GetCurrentCharacterStatus().TotalPower = whole;
  StatusData& totals = GetCurrentCharacterStatusData();
  totals.originStatus.TotalPower = totals.totalPower_Server = whole;
  // Comes after all the copies are stored, so that whoever reacts to it reads the new power.
  NotifyChanged(Change::Power);
  LogMgr::Log(LogEnum::Default, "[TotalPower] Old = {0} New = {1}", OldTotalPower, whole);
}

void UserInfo::SetChangeEquip_OldTotalPower() {
  // Takes the server's value from the record, not the client's own total, because SetBattlePower
  // compares with the server's value as well.
  OldTotalPower = GetTotalPower(true);
  CommonMethod::CreateEventCloseIncreasedCombatPower();
}

float UserInfo::GetTotalPower(bool serverPower) {
  return serverPower ? static_cast<float>(GetCurrentCharacterStatus().TotalPower)
                     : GetCurrentCharacterStatusData().GetTotalPower(false);
}

// Ignores its argument: the result is that of the current hero, whatever is passed.
float UserInfo::GetMaxHP(std::int32_t) {
  return GetCurrentCharacterStatusData().GetMaxHP();
}
