/*
 * Keeps the account's balances, points and dungeon tickets for UserInfo. A balance is reached
 * through a table that maps its WealthType to a field, so reading and writing share one lookup.
 * SetGoods stores an absolute amount and notes the connection it came on, which IsUpToDate
 * compares with the present one. AddGoods applies a change without noting the connection.
 */
#include "player/account/purse.h"

#include "net/game_server.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "tables/rows/kinds/single_dungeon_type.h"

namespace {

// A type that is missing here has no balance: GetGoods returns 0 for it and Keep ignores it. Add a
// row to make a new type count.
constexpr std::pair<WealthType, std::int64_t RES_INIT::*> balances[] = {
    {WealthType::Gold, &RES_INIT::Gold},
    {WealthType::Crystal, &RES_INIT::Crystal},
    {WealthType::Cash, &RES_INIT::Cash},
    {WealthType::Mileage, &RES_INIT::Mileage},
    {WealthType::PKGold, &RES_INIT::pkGold},
    {WealthType::MinePoint, &RES_INIT::MinePoint},
    {WealthType::GuildPoint, &RES_INIT::GuildPoint},
    {WealthType::PKPoint, &RES_INIT::pkPoint},
    {WealthType::guild_gold, &RES_INIT::GuildGold},
    {WealthType::guild_seal, &RES_INIT::GuildSeal},
    {WealthType::guild_Contribution, &RES_INIT::GuildContribution},
};

std::int64_t RES_INIT::* BalanceOf(WealthType type) {
  for (const auto& [kept, balance] : balances) {
    if (kept == type) return balance;
  }
  return nullptr;
}

// The number of the connection on which SetGoods last received each type.
struct LastUpdate {
  std::map<WealthType, int> connections;
};

int ThisConnection() {
  return GameServer().Connection();
}

bool HasTickets(SingleDungeonType type) {
  return type >= SingleDungeonType::STORY && type <= SingleDungeonType::DAYDUNGEON;
}

} // namespace

bool IsUpToDate(WealthType type) {
  const auto& told = ThisAccount().Of<LastUpdate>().connections;
  const auto last = told.find(type);
  // A type that was never set has no entry and counts as outdated. After a reconnection the
  // numbers differ until SetGoods is called again.
  return last != told.end() && last->second == ThisConnection();
}

std::int64_t UserInfo::GetGoods(WealthType type) const {
  // Until the account's data exists, every balance reads as 0.
  if (!data) return 0;
  const auto balance = BalanceOf(type);
  return balance ? *data.*balance : 0;
}

void UserInfo::Keep(WealthType type, std::int64_t amount) {
  if (const auto balance = BalanceOf(type)) Account().*balance = amount;
}

// The change may be negative: 100 and -30 wrap around as unsigned numbers and give 70.
void UserInfo::Add(WealthType type, std::int64_t change) {
  // Unsigned, so that no number of the server's can overflow.
  Keep(type, static_cast<std::int64_t>(static_cast<std::uint64_t>(GetGoods(type)) +
                                       static_cast<std::uint64_t>(change)));
}

void UserInfo::SetGoods(WealthType type, std::int64_t amount) {
  Keep(type, amount);
  // Only an absolute amount proves that the balance is current, so AddGoods leaves this alone.
  ThisAccount().Of<LastUpdate>().connections[type] = ThisConnection();
  NotifyChanged(Change::Purse);
}

void UserInfo::AddGoods(WealthType type, std::int64_t change) {
  using enum WealthType;
  constexpr std::array grows{Gold, Crystal, Cash, GuildPoint, guild_gold, guild_Contribution};
  // Changes to other types are not added, but listeners are still notified.
  if (std::ranges::count(grows, type) > 0) Add(type, change);
  NotifyChanged(Change::Purse);
}

void UserInfo::SetGoodsPoint(WealthType type, std::int32_t current, std::int32_t total) {
  // Stat points have only a current number, so the total is ignored, and no change is announced
  // from here.
  if (type == WealthType::StatPoint) UpdateUnitData_StatPoint(current);
  if (type != WealthType::SkillPoint) return;
  UpdateUnitData_CurrentSkillPoint(current);
  UpdateUnitData_MaxSkillPoint(total);
  NotifyChanged(Change::Skills);
}

// Types count from 1 and the list from 0: type 3 is at index 2, and a shorter list first grows to
// 3 tickets. Returns null for types below 1. Don't keep the pointer, because a later call may grow
// the list and move the tickets.
TicketInfo* UserInfo::TicketOf(SingleDungeonType type) {
  const auto number = static_cast<std::int32_t>(type);
  if (number < 1) return nullptr;
  if (std::ssize(List_TicketInfo) < number) List_TicketInfo.resize(number);
  return &List_TicketInfo[number - 1];
}

// Even reading may lengthen the list, which is why this isn't const.
std::int32_t UserInfo::GetPlayCount(SingleDungeonType type) {
  const auto* ticket = TicketOf(type);
  return ticket ? ticket->PlayCnts.Value : 0;
}

std::int32_t UserInfo::GetResetCount(SingleDungeonType type) {
  const auto* ticket = TicketOf(type);
  return ticket ? ticket->Reset_Count.Value : 0;
}

void UserInfo::SetPlayCount(SingleDungeonType type, std::int32_t plays, std::int32_t resets) {
  auto* ticket = TicketOf(type);
  if (!ticket) return;
  ticket->PlayCnts.Value = plays;
  ticket->Reset_Count.Value = resets;
}

std::int32_t UserInfo::GetDungeonPlayCount(SingleDungeonType type) {
  // Types outside the range in HasTickets give 0 without touching the list. That range relies on
  // the order of the enumeration, so a type inserted between its ends gets tickets too.
  return HasTickets(type) ? GetPlayCount(type) : 0;
}

std::int32_t UserInfo::GetDungeonResetCount(SingleDungeonType type) {
  return HasTickets(type) ? GetResetCount(type) : 0;
}

void UserInfo::SetDungeonPlayCount(SingleDungeonType type, std::int32_t plays, std::int32_t resets) {
  if (HasTickets(type)) SetPlayCount(type, plays, resets);
}
