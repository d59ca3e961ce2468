#include "player/account/lost_exp.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/helpers/dates.h"
#include "player/account/user_info.h"
#include "protocol/hero/hero.h"
#include "tables/rows/character_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

namespace {

constexpr std::int32_t limitHour = 5041;
constexpr float perTenThousand = 0.0001f;

// The next time that it is that hour; 0 and 24 stand for midnight.
DateTime NextTime(std::int32_t hour) {
  const DateTime now = CommonMethod::GameNow();
  const DateTime today = std::chrono::floor<std::chrono::days>(now) + std::chrono::hours(hour % 24);
  return today > now ? today : DateTime(today + std::chrono::days(1));
}

std::int64_t Ceil(float amount) {
  constexpr float most = 9e18f;
  return std::isfinite(amount) ? static_cast<std::int64_t>(std::min(std::ceil(amount), most)) : 0;
}

} // namespace

RestorePrices::RestorePrices(std::int64_t lost, int level, std::int64_t levelNeed,
                             const std::function<std::int32_t(std::int32_t)>& variable) {
  constexpr std::int32_t freeShare = 5047, itemShare = 5050, expPerGold = 5051, fromLevel = 5054,
                         expPerCrystal = 5040, stepShare = 5038, crystalsPerStep = 5055;
  const auto value = [&variable](std::int32_t id) { return static_cast<float>(variable(id)); };
  const auto all = static_cast<float>(lost), need = static_cast<float>(levelNeed);
  freeExp = std::min(lost, Ceil(value(freeShare) * perTenThousand * need));
  itemExp = std::min(lost, Ceil(value(itemShare) * perTenThousand * need));
  gold = Ceil(all / value(expPerGold));
  crystals = level < variable(fromLevel)
                 ? Ceil(all / value(expPerCrystal))
                 : Ceil(all / (value(stepShare) * perTenThousand * need) * value(crystalsPerStep));
}

void LostExp::Take(const Receive_Hero_LostExp_Info& info) {
  constexpr std::uint64_t most = std::numeric_limits<std::int64_t>::max();
  amount = static_cast<std::int64_t>(std::min<std::uint64_t>(info.lostExp, most));
  usedFree = info.freeRestore;
  maxFree = info.freeRestoremax;
  end = NextTime(SystemVariable(limitHour));
}

void LostExp::Restore(std::int64_t restored) {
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
  return {Amount(), level, isKnown ? levels->levelList[static_cast<std::size_t>(level - 1)] : 0,
          &SystemVariable};
}
