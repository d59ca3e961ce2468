/*
 * Chooses and orders the goods that the shop's lists show, and tells why some are still locked.
 * The functions read StoreData and return lists of their own, so sorting and erasing here leave
 * the shop's data alone. ShownGoodsByGroup() builds on the order of ShownGoods() and thins out the
 * groups.
 */
#include "features/shop/shown_goods.h"

#include <set>

#include "core/helpers/dates.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "player/account/user_info.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"

using Goods = StoreData::Goods;
using Item = StoreData::StoreItem;

namespace {

constexpr std::int32_t guildCategory = 8, tokenGoodsCommand = 68;

// Returns true for goods of the token edition if the client hides that edition.
bool IsHidden(const Item& goods) {
  // A null command means that nothing is hidden. As long as GameOption has no instance, the goods
  // in the command's list count as hidden.
  const auto* hidden =
      GameOption::instance && GameOption::instance->isShowP2EUI ? nullptr : ClientCommand(tokenGoodsCommand);
  return hidden && std::ranges::count(hidden->listParams, goods.id) > 0;
}

bool IsShown(const Item& goods, std::size_t weekDay) {
  // Goods that cost Ferl pass without HasPrice().
  const bool hasPrice = WealthType{goods.cost_id} == WealthType::Ferl || goods.HasPrice();
  return UserInfo::instance().GetLevel() >= goods.needLevel && goods.onOff != 0 && hasPrice &&
         goods.saleWeeks[weekDay] != 0 && !IsHidden(goods);
}

} // namespace

std::vector<Goods> ShownGoods(std::int32_t category) {
  using namespace std::chrono;
  // c_encoding() counts from 0 for Sunday, which matches the order of saleWeeks.
  const auto today = weekday(floor<days>(CommonMethod::GameNow())).c_encoding();
  std::vector<Goods> shown, soldOut;
  for (const Goods& goods : StoreData::GoodsOf(category)) {
    if (goods->IsSoldOut()) {
      soldOut.push_back(goods);
    } else if (IsShown(*goods, today)) {
      shown.push_back(goods);
    }
  }
  // The sort is stable, so goods with the same order keep the server's sequence. Sold out goods
  // aren't sorted and follow in that sequence.
  std::ranges::stable_sort(shown, {}, &Item::order);
  shown.insert(shown.end(), soldOut.begin(), soldOut.end());
  return shown;
}

std::vector<Goods> ShownGoodsByGroup(std::int32_t category) {
  const std::vector<Goods> all = ShownGoods(category);
  std::vector<Goods> shown;
  // Starts with 0 so that the loop skips goods without a group. They are added after it.
  std::set<std::uint32_t> groups{0};
  for (const Goods& goods : all) {
    if (goods->IsSoldOut() || !groups.insert(goods->orderGroup).second) continue;
    const auto isNext = [&goods](const Goods& other) {
      return other->orderGroup == goods->orderGroup && !other->IsSoldOut();
    };
    auto rest = all | std::views::filter(isNext);
    // Of a group with the orderList values 1, 2 and 3 whose first goods are sold out, this takes
    // the 2. `rest` is never empty, because it contains at least `goods`.
    shown.push_back(*std::ranges::min_element(rest, {}, &Item::orderList));
  }
  const auto add = [&](auto belongs) { std::ranges::copy_if(all, std::back_inserter(shown), belongs); };
  add([](const Goods& goods) { return goods->orderGroup == 0; });
  add([](const Goods& goods) { return goods->orderGroup != 0 && goods->IsSoldOut(); });
  return shown;
}

std::vector<StoreData::PopularItem> ShownPopularGoods() {
  const auto find = [](const StoreData::PopularItem& popular) {
    return StoreData::Find(static_cast<std::int32_t>(popular.m_nGoodsID));
  };
  auto shown = StoreData::lst_popular_item;
  // Must come before the partition, which dereferences the result of `find`.
  std::erase_if(shown, [&find](const auto& popular) { return !find(popular); });
  std::ranges::stable_partition(shown, [&find](const auto& popular) { return !find(popular)->IsSoldOut(); });
  return shown;
}

std::vector<Goods> ShownMissionPackages() {
  auto shown = StoreData::GoodsOf(StoreData::MISSION_PACKAGE_CATEGORY_INDEX);
  std::erase_if(shown, [](const Goods& package) { return IsHidden(*package); });
  std::ranges::stable_sort(shown, {}, &Item::order);
  return shown;
}

// The guild's level is checked first, so its text wins if both levels are too low. The hero's
// level only locks goods in the Kw edition.
std::string LockOf(const Item& goods) {
  const auto text = [](std::string_view key, int level) { return Text(key, std::to_string(level)); };
  if (goods.category == guildCategory && GuildData::GuildLevel() < goods.GuildLevel)
    return text("IDS_shopGuild_CheckLevel_Desc", goods.GuildLevel);
  const bool isTooLow = IsKwEdition() && UserInfo::instance().GetLevel() < goods.needLevel;
  return isTooLow ? text("IDS_shopChar_CheckLevel_Desc", goods.needLevel) : "";
}
