/*
 * Keeps the account and the current hero of the signed-in player, and moves the server's hero data
 * into them. Both kinds of hero load pass through TakeHeroLoad, which stores the currencies, drops
 * the last hero's records if the hero is another one, and then fills the hero's record. The
 * functions for the goal all end in SetGoal, so that Change::Goal is reported.
 */
#include "player/account/user_info.h"

#include "core/helpers/lasting_instance.h"
#include "core/settings/game_option.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/items/stored_items.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "player/stats/status_data.h"
#include "protocol/field/player_kills.h"
#include "protocol/hero/hero_load.h"
#include "tables/rows/field_tables.h"
#include "tables/table_manager.h"

COMPONENT(UserInfo);

UserInfo& UserInfo::instance() {
  return LastingInstance<UserInfo>("NetworkDataUserInfo");
}

UserInfo::UserInfo() : playerStatusDatas(std::make_shared<StatusData>()) {}

UserInfo::~UserInfo() = default;

void UserInfo::OnCreate() {
  // A second UserInfo destroys itself here, before it can add an inventory of its own.
  if (&instance() != this) return Object().Destroy();
  gameItem = Object().GetOrAdd<GameItem>();
  Object().GetOrAdd<StoredItems>();
}

void UserInfo::ForgetAccount() {
  // The next call of Account creates an empty record, so pointers and references to the old one
  // must not be kept.
  data = nullptr;
  revival = false;
  gameItem->ClearInventoryItemData();
  gameItem->ClearNewItemCount_All();
  ThisHero().Forget();
}

RES_INIT& UserInfo::Account() {
  if (!data) data = std::make_shared<RES_INIT>();
  return *data;
}

// Clears the last hero's data, or the next hero would show it: the server sends titles and unspent points
// only when they change or a window asks for them.
void UserInfo::ForgetLastHero() {
  ThisHero().Forget();
  gameItem->ClearNewItemCount_All();
  // Leaves quest -1 and no place. IsAutoPilot needs a quest above 0, so the next hero starts
  // without a goal.
  SetAutoPilot_GoTo(nullptr, -1);
}

template <class Load>
void UserInfo::TakeHeroLoad(const Load& load, std::int64_t pkGold) {
  const auto& detail = load.detailInfo;
  SetGoods(WealthType::Gold, detail.nCharGold);
  SetGoods(WealthType::Crystal, detail.crytal_green);
  SetGoods(WealthType::Cash, detail.crytal_red);
  SetGoods(WealthType::PKGold, pkGold);
  SetGoods(WealthType::guild_Contribution, detail.nGuildContribution);
  SetGoods(WealthType::GuildPoint, detail.nGuildPoint);
  SetGoods(WealthType::Mileage, detail.nMileage);

  // Must run before the two assignments below, which overwrite the last hero's name and class. A
  // repeated load of the same hero keeps his records and his goal.
  if (Account().NickName != load.heroInfo.nickName ||
      Account().LeaderCharater != static_cast<std::int32_t>(load.heroInfo.character))
    ForgetLastHero();
  Account().NickName = load.heroInfo.nickName;
  Account().LeaderCharater = load.heroInfo.character;
  GetCurrentCharacterStatus().SetInfo(load);
  // `Character` can be used here because GetCurrentCharacterStatus has created the record if there
  // was none.
  if (TableManager::instance) Character->SetCharacterExpInfo(detail.charTotalExp);
  NotifyChanged(Change::Level);

  if (!GameOption::instance) return;
  constexpr std::int32_t hidesModels = 1, hidesNames = 2;
  // Each bit hides one thing, while the setters want to know what is allowed: 0 shows both, 2
  // hides only the names, and 3 hides models and names.
  GameOption::instance->SetAllowCharacterView(!(detail.optionSwitch & hidesModels));
  GameOption::instance->SetAllowCharacterName(!(detail.optionSwitch & hidesNames));
}

void UserInfo::SetPacketData(const Receive_Lobby_HeroDetailInfo& load) {
  TakeHeroLoad(load, load.detailInfo.pkGold);
}

void UserInfo::SetPacketData(const Receive_HeroDetailInfo& load) {
  TakeHeroLoad(load, load.detailInfo.pkGoldPoint);
  // Comes last, since it passes on the record that TakeHeroLoad has just filled.
  SetPlayerStatusData(*Character);
}

std::int32_t UserInfo::GetMineLeve() const {
  const auto* mine = TableManager::instance->GetMineData(GetMinePoint());
  return mine ? mine->level : 0;
}

void UserInfo::SetGoal(HeroGoal newGoal) {
  goal = std::move(newGoal);
  NotifyChanged(Change::Goal);
}

void UserInfo::SetAutoPilot_GoTo(const PathGoTo* path, std::int32_t questID) {
  SetGoal(path ? HeroGoal{.isPlace = true, .place = *path} : HeroGoal{.quest = questID});
}

void UserInfo::ResetAutoPilot_GoTo() {
  // The path stays readable through GetPathGoTo, but it is no longer the goal.
  if (goal.isPlace) SetGoal({.place = goal.place});
}

void UserInfo::SetCurrentQuestID(std::int32_t id) {
  // Following quest 7 again changes nothing, so `huntsOn` survives. Quest 8, or quest 7 while a
  // place is the goal, makes a new goal without it.
  if (goal.isPlace || goal.quest != id) SetGoal({.quest = id, .place = goal.place});
}

void UserInfo::SetHuntsOn(bool huntsOn) {
  if (goal.quest > 0) SetGoal({.quest = goal.quest, .huntsOn = huntsOn, .place = goal.place});
}
