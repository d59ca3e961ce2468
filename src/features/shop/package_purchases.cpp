// The player's purchases of packages and limited goods, and when he may buy them again.
#include "core/helpers/log_mgr.h"
#include "core/helpers/ui_server_time.h"
#include "features/shop/store_data.h"
#include "protocol/shop/shop_purchases.h"
#include "tables/local_text.h"

using namespace std::chrono;

namespace {

using PackagePurchase = RES_ShopPurchasePackageEntity;
using Progress = RES_ShopPurchasePackageMissionEntity;

local_days DayOf(DateTime date) {
  return floor<days>(date);
}

// The difference of two weekdays is 0 to 6 days, so a Monday stays as it is and a Sunday goes back
// six days.
local_days MondayOf(local_days day) {
  return day - (weekday(day) - Monday);
}

// Adding a month to a year and month carries into the next year: any day in December gives 1
// January. Because the day is dropped first, 31 January gives 1 February and not an invalid date.
local_days MonthAfter(local_days day) {
  const year_month_day date(day);
  return local_days((date.year() / date.month() + months(1)) / 1);
}

// Returns when the package can be bought again if its last purchase or completion was at `last`. Empty if
// that is never possible.
std::optional<DateTime> NextSale(const RES_ShopPackageGoodsEntity& package, DateTime last) {
  using enum StoreData::RepurchaseType;
  switch (StoreData::RepurchaseType{package.repurchaseType}) {
    case Daily:
      return DayOf(last) + days(1);
    case Weekly:
      return MondayOf(DayOf(last)) + weeks(1);
    case Monthly:
      return MonthAfter(DayOf(last));
    case AfterDays:
      // Counts from the exact time, while the calendar periods above begin at midnight.
      return last + days(package.repurchaseDay);
    default:
      return {};
  }
}

// Returns the first match, or null. The pointer leads into the vector, so don't keep it across a
// change of the list.
template <class Record>
const Record* FindIn(const std::vector<Record>& records, std::int32_t id, std::int32_t Record::* key) {
  const auto found = std::ranges::find(records, id, key);
  return found == records.end() ? nullptr : &*found;
}

StoreData::LimitItem* CountOf(std::int32_t goodsId) {
  const auto found = std::ranges::find(StoreData::lst_limit_item, goodsId, &StoreData::LimitItem::m_nID);
  return found == StoreData::lst_limit_item.end() ? nullptr : &*found;
}

// Returns true if the limit's period is over, so that the player may buy the full number again.
bool IsOver(const StoreData::LimitItem& count, const StoreData::StoreItem& goods) {
  // Counts changes of the date, not full periods of 24 hours. With a reset time of 1, a purchase
  // at 23:00 no longer counts an hour later. A reset time of 0 means that the limit never renews.
  const auto passed = DayOf(UI_ServerTime::UniversalNow()) - DayOf(count.m_nLastBuyDate);
  return goods.m_nLimitCountResetTime > 0 && passed >= days(goods.m_nLimitCountResetTime);
}

// Updates the record about the same object, or adds the new one.
void Keep(auto& records, const auto& newer, auto isSame) {
  const auto known = std::ranges::find_if(records, [&](const auto& old) { return isSame(old, newer); });
  known == records.end() ? records.push_back(newer) : known->Update(newer);
}

} // namespace

void StoreData::Update(const Receive_Shop_Buy& bought) {
  if (!_packet_result) return;
  for (const auto& mission : bought.listPackageMissions)
    Keep(_packet_result->purchasePackageMissionList, Progress(mission), [](const auto& a, const auto& b) {
      return a.packageIdx == b.packageIdx && a.missionId == b.missionId;
    });
  for (const auto& package : bought.listPackage)
    Keep(_packet_result->purchasePackageEntity, PackagePurchase(package),
         [](const auto& a, const auto& b) { return a.idx == b.idx; });
  // Must come after both loops: it removes missions whose purchase is not in the list, so the new
  // purchase has to be there already.
  DropOldPurchases();
}

// A second purchase of a package starts it again. Keep only the last purchase of each package, and the
// missions of that purchase.
void StoreData::DropOldPurchases() {
  auto& purchases = _packet_result->purchasePackageEntity;
  // erase_if moves elements while it works, so the comparison needs an untouched copy. If package
  // 3 was bought as idx 7 and again as idx 9, 7 goes because 9 is larger, and the missions with
  // packageIdx 7 follow below.
  const auto all = purchases;
  std::erase_if(purchases, [&all](const PackagePurchase& old) {
    return std::ranges::any_of(all, [&old](const PackagePurchase& other) {
      return other.packageId == old.packageId && other.idx > old.idx;
    });
  });
  std::erase_if(_packet_result->purchasePackageMissionList, [&purchases](const Progress& mission) {
    return std::ranges::count(purchases, mission.packageIdx, &PackagePurchase::idx) == 0;
  });
}

void StoreData::Update(const Receive_Shop_Mission_Complete& update) {
  if (!_packet_result) return;
  // This is the idx of one purchase, not the id of the package.
  const auto purchase = static_cast<std::int64_t>(update.m_nPackageIdx);
  auto& purchases = _packet_result->purchasePackageEntity;
  const auto package = std::ranges::find(purchases, purchase, &PackagePurchase::idx);
  if (package == purchases.end())
    return LogMgr::Log(LogEnum::Default, "Rewards of a package that wasn't bought: {}", purchase);
  package->Update(update);
  for (Progress& mission : _packet_result->purchasePackageMissionList) {
    // The package above is updated in any case, a mission only if its id matches too. cmp_equal
    // compares correctly even if one id is signed and the other is not.
    if (mission.packageIdx == purchase && std::cmp_equal(mission.missionId, update.m_nMissionID))
      mission.Update(update);
  }
}

void StoreData::UpdateAfterBuyItem(const StoreItem& goods, int count, CostType paid) {
  const DateTime now = UI_ServerTime::UniversalNow();
  if (paid == CostType::Ticket) {
    // Counts the uses so far from what is left: with 3 free uses and 2 left, 1 was used, so 2 is
    // stored together with the time of this one.
    const int used = goods.free_ticket_count - goods.FreeUsesLeft();
    freeUses[goods.id] = {goods.id, used + 1, now};
  }
  if (!goods.IsLimited()) return;
  LimitItem* known = CountOf(goods.id);
  // The first purchase of limited goods creates their record with nothing bought yet, so that the
  // next line can treat both cases alike.
  if (!known) known = &lst_limit_item.emplace_back(LimitItem{goods.id, 0, goods.m_nLimitCount, now});
  // IsOver reads the date of the last purchase, so the date may only change afterwards. If 3 were
  // bought in a period that is over, buying 2 gives 2, otherwise 5.
  known->m_nBuyQty = Convert<std::uint16_t>((IsOver(*known, goods) ? 0 : known->m_nBuyQty) + count);
  known->m_nLastBuyDate = now;
}

// Without a record, or after the period, the full limit is left. Otherwise a maximum of 5 with 2
// bought gives 3, and never less than 0.
int StoreData::RemainValue(const StoreItem& goods) {
  const LimitItem* count = CountOf(goods.id);
  return count && !IsOver(*count, goods) ? std::max(count->m_nBuyMaxQty - count->m_nBuyQty, 0)
                                         : goods.m_nLimitCount;
}

void StoreData::ResetLimitItemBuyQuantity(std::int32_t goodsId) {
  if (LimitItem* count = CountOf(goodsId)) count->m_nBuyQty = 0;
}

seconds StoreData::GetLimitResetTime(std::int32_t goodsId) {
  const auto* package = PackageById(goodsId);
  if (!package) return {};
  const LimitItem* count = CountOf(goodsId);
  const DateTime now = UI_ServerTime::UniversalNow();
  // A package without a record counts from now. For a daily package last bought yesterday at
  // 20:00, the first result is today at midnight. At 10:00 that has passed, so the second result
  // is the next midnight, 14 hours or 50400 seconds away. An empty result compares as earlier than
  // any date, so it is computed again and stays empty.
  auto reset = NextSale(*package, count ? count->m_nLastBuyDate : now);
  // The package is on sale again, so the next period counts from now.
  if (reset <= now) reset = NextSale(*package, now);
  // Rounds up, so the countdown doesn't show 0 while part of a second is left. A package that
  // never returns also gives 0.
  return reset ? std::max(ceil<seconds>(*reset - now), seconds(0)) : seconds(0);
}

const RES_ShopMissionPackageEntity* StoreData::FindMission(std::int32_t id) {
  return _packet_result ? FindIn(_packet_result->missionPackageEntities, id,
                                 &RES_ShopMissionPackageEntity::missionPackageId)
                        : nullptr;
}

const RES_ShopPackageGoodsEntity* StoreData::PackageOf(std::int32_t missionPackageId) {
  return _packet_result ? FindIn(_packet_result->packageGoodsEntities, missionPackageId,
                                 &RES_ShopPackageGoodsEntity::missionPackageId)
                        : nullptr;
}

const RES_ShopPackageGoodsEntity* StoreData::PackageById(std::int32_t goodsId) {
  return _packet_result
             ? FindIn(_packet_result->packageGoodsEntities, goodsId, &RES_ShopPackageGoodsEntity::id)
             : nullptr;
}

// Needs the shop's data to be loaded. The callers meet this by passing a package that they found
// in that data.
const PackagePurchase* StoreData::PurchaseOf(const RES_ShopPackageGoodsEntity& package) {
  return FindIn(_packet_result->purchasePackageEntity, package.id, &PackagePurchase::packageId);
}

const Progress* StoreData::ProgressOf(std::int32_t missionId) {
  return _packet_result ? FindIn(_packet_result->purchasePackageMissionList, missionId, &Progress::missionId)
                        : nullptr;
}

// A package that was never bought is available. After a purchase it stays closed until its last
// reward has been claimed, and then until the next sale, counted from the completion and not from
// the purchase. A weekly package completed on Wednesday opens again on Monday at midnight.
bool StoreData::IsEnablePurchase(std::int32_t missionPackageId) {
  const auto* package = PackageOf(missionPackageId);
  if (!package) {
    LogMgr::LogWarning(LogEnum::Default, "There is no mission package {}", missionPackageId);
    return false;
  }
  const auto* purchase = PurchaseOf(*package);
  if (!purchase) return true;
  if (purchase->getReward == 0) return false;
  const auto next = NextSale(*package, purchase->completeDate);
  // An empty `next` means that there is no further sale, so the answer is false.
  return next && *next <= UI_ServerTime::UniversalNow();
}

// Checks for a possible purchase first, so a finished package that is on sale again is offered
// anew. What remains is either unknown, which is logged, or bought and still running.
StoreData::PackageState StoreData::CheckPackageState(std::int32_t missionPackageId) {
  if (IsEnablePurchase(missionPackageId)) return PackageState::EnablePurchase;
  const auto* package = PackageOf(missionPackageId);
  const auto* purchase = package ? PurchaseOf(*package) : nullptr;
  if (!purchase) {
    LogMgr::LogWarning(LogEnum::Default, "CheckPackageState RES_ShopPurchasePackageEntity is null");
    return PackageState::None;
  }
  const bool isOfMissions = package->goodsType.front() == -1;
  // The last reward is ready when all steps are done and it hasn't been claimed: 5 of 5 qualifies,
  // 4 of 5 doesn't.
  const bool isDone = purchase->getReward < 1 && purchase->currentCount >= purchase->maxCount;
  return isOfMissions && isDone ? PackageState::EnableReceive : PackageState::None;
}

// The type's number is part of the text's key, so type 2 reads IDS_Shop_Repurchase_2. Each new
// type needs its own text.
std::string StoreData::GetLabelRepurcahse(const RES_ShopPackageGoodsEntity* package) {
  return package ? Text(fmt::format("IDS_Shop_Repurchase_{}", package->repurchaseType)) : "";
}

std::string StoreData::GetLabelBuyType(const RES_ShopPackageGoodsEntity* package) {
  return package ? Text(fmt::format("IDS_Shop_Buy_Type_{}", package->buyType)) : "";
}
