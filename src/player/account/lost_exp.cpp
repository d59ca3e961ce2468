/*
 * Keeps the experience that a hero can still restore and the moment at which that offer ends. Take
 * stores the server's numbers and works out the end, and Restore lowers the amount. Amount
 * compares the end with the game's clock at each call, so the offer lapses without a timer or a
 * message.
 */
#include "player/account/lost_exp.h"

#include <algorithm>
#include <limits>

#include "core/helpers/dates.h"
#include "player/account/user_info.h"
#include "protocol/hero/hero.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

namespace {

// Returns the next time that it is this hour. 0 and 24 both stand for midnight.
DateTime NextTime(std::int32_t hour) {
  const DateTime now = CommonMethod::GameNow();
  const DateTime today = std::chrono::floor<std::chrono::days>(now) + std::chrono::hours(hour % 24);
  // With hour 5, the result at 03:00 is 05:00 today. At 05:00 sharp or later it is 05:00 tomorrow,
  // so the end always lies in the future.
  return today > now ? today : DateTime(today + std::chrono::days(1));
}

} // namespace

void LostExp::Take(const Receive_Hero_LostExp_Info& info) {
  constexpr std::uint64_t most = std::numeric_limits<std::int64_t>::max();
  // A larger number would turn negative in the cast, and the clamp in Restore needs an amount of
  // at least 0.
  amount = static_cast<std::int64_t>(std::min<std::uint64_t>(info.lostExp, most));
  usedFree = info.freeRestore;
  maxFree = info.freeRestoremax;
  end = NextTime(SystemVariable(VariableId::lostExpHour));
}

void LostExp::Restore(std::int64_t restored) {
  // The amount can neither fall below 0 nor grow.
  amount -= std::clamp<std::int64_t>(restored, 0, amount);
}

std::int64_t LostExp::Amount() const {
  return CommonMethod::GameNow() < end ? amount : 0;
}

bool LostExp::IsLastHour() const {
  return Amount() > 0 && CommonMethod::GameNow() >= end - std::chrono::hours(1);
}

RestorePrices LostExp::Prices() const {
  const int level = UserInfo::instance().GetLevel();
  const auto* levels = TableManager::instance->tableLevelExp.GetData(0);
  const bool isKnown = levels && level >= 1 && level <= std::ssize(levels->levelList);
  // The list starts with level 1, so level 10 is at index 9. A level outside the list gets 0.
  return {Amount(), level, isKnown ? levels->levelList[static_cast<std::size_t>(level - 1)] : 0,
          &SystemVariable};
}
