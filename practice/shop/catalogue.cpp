// The shop's catalogue, as it is sent to clients.
#include "practice/file_order.h"
#include "practice/player/bag.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataWealth> currencyTable("Common/Wealth");

constexpr std::uint64_t longAhead = 4'102'444'800; // the year 2100
constexpr std::uint16_t nothingOfItsOwn = 8; // the product type of a draw
enum Repurchase : std::uint16_t { never, daily, weekly, always = 5 };

// Number of the current list of wares. A client that reports another number is sent the wares
// again; as counting starts at 1, a client that reports 0 gets them at first.
struct Version {
  static constexpr std::string_view savedAs = "shop version";
  void Layout(StateCodec& io) { io(number); }

  std::uint32_t number = 1;
};

// Wares come as finished lists or as functions. A function runs only when Wares() is first called,
// so it may use data that isn't ready yet while its shelf is constructed.
struct Shelves {
  InFileOrder<std::vector<Ware>> laid;
  InFileOrder<std::vector<Ware> (*)()> unread;
};
// A local static is created at first use, so shelves can register during static initialization,
// whatever the order of the source files. Pages() works the same way.
Shelves& AllShelves() {
  static Shelves shelves;
  return shelves;
}

auto& Pages() {
  static InFileOrder<ShopPage::Add> pages;
  return pages;
}

struct Look {
  std::uint16_t productType = 0;
  std::string name, text, icon;
};

// Asks the tables in turn, and the first that knows the item decides the product type: 0 currency,
// 1 equipment, 2 material, 3 upgrade item. An unknown item gets empty texts and type 0, the same
// type as a currency.
Look LookOf(std::int32_t item) {
  if (const auto* row = currencyTable->GetData(item))
    return {0, row->name_kor, row->desc_idx, row->IconImage};
  if (const auto* row = equipmentTable->GetData(item)) return {1, row->name_kor, "", row->spriteName};
  if (const auto* row = materialTable->GetData(item))
    return {2, row->name_kor, row->item_desc, row->spriteName};
  if (const auto* row = upgradeItemTable->GetData(item))
    return {3, row->name_kor, row->item_desc, row->sprite_fullpath};
  return {};
}

std::string Either(const std::string& own, const std::string& usual) {
  return own.empty() ? usual : own;
}

// Any period other than 1 or 7 days counts as once, even for a ware without a limit; `m_nLimitUse`
// tells the client whether there is one.
std::string LimitText(const Ware& ware) {
  return ware.limitDays == 1   ? "IDS_Shop_Limit_Day"
         : ware.limitDays == 7 ? "IDS_Shop_Limit_Week"
                               : "IDS_Shop_Limit_Once";
}

// Makes the row of a ware that isn't a package. `place` is its running number in this catalogue,
// counted from 1 by AddWares.
CSPACKET_SHOP_TBL_SHOP RowOf(const Ware& ware, std::size_t place) {
  const Look look = LookOf(ware.item);
  const bool isPaidWithItems = !Purse::IsCurrency(ware.price.id);
  const auto price = static_cast<std::uint32_t>(ware.price.count);
  CSPACKET_SHOP_TBL_SHOP row;
  row.nID = ware.id;
  row.nCategory = ware.category;
  row.nGoods_Order = static_cast<std::uint16_t>(place);
  row.nEndDay = longAhead;
  row.saleWeeks.fill(1);
  row.nGoods_Tag = ware.tag;
  row.nProduct_ItemType = ware.scene != 0 ? nothingOfItsOwn : look.productType;
  row.nSell_Item_Id = static_cast<std::uint32_t>(ware.item);
  row.nSell_Item_Count = ware.count;
  row.nMileage = MileageOf(ware);
  row.m_nFree_Count = ware.freeUses;
  // Only one pair of price fields is set, depending on whether the price is a currency or an item.
  // The item count is narrowed to 16 bits, so such a price must not exceed 65,535.
  if (isPaidWithItems) {
    row.m_nMaterialItem_ID = static_cast<std::uint32_t>(ware.price.id);
    row.m_nMaterialItem_Count = static_cast<std::uint16_t>(price);
  } else {
    row.m_nWealth_Type = static_cast<std::uint32_t>(ware.price.id);
    row.m_nWealth_Value = price;
  }
  row.m_nSale_Cost = ware.usualPrice;
  row.m_nOnOff = 1;
  row.m_nPlayOpenScene = ware.scene;
  // Refers to the `m_nId` that ProductOf gives the same place. Places start at 1, which leaves 0
  // for wares that aren't sold for won.
  row.m_nPurchase_Id = ware.won > 0 ? static_cast<std::uint16_t>(place) : 0;
  row.m_nChoiceGroupID = ware.choiceOf;
  row.m_nCategoryID = ware.choice;
  row.m_nLimitUse = ware.limit > 0;
  row.m_nLimitCount = ware.limit;
  row.m_nLimitCountResetTime = ware.limitDays;
  // The ware's own name comes first. Without one, several pieces of item 1234 get the key
  // IDS_Shop_Many_1234, and a single piece gets the item's name.
  row.m_strGoodsName =
      Either(ware.name, ware.count > 1 ? fmt::format("IDS_Shop_Many_{}", ware.item) : look.name);
  row.m_strGoodsDesc = Either(ware.text, look.text);
  row.m_strGoodsImage = Either(ware.icon, look.icon);
  row.m_strLimitTypeDesc = LimitText(ware);
  row.m_strLimitValueDesc = "IDS_Shop_Limit_Value";
  row.m_nNeedLevel = ware.level;
  row.m_nGuildLevel = ware.guildLevel;
  row.m_nOrder_Group = ware.group;
  row.m_nOrder_List = static_cast<std::uint32_t>(place);
  return row;
}

CSPACKET_SHOP_TBL_PURCHASEID ProductOf(const Ware& ware, std::size_t place) {
  CSPACKET_SHOP_TBL_PURCHASEID product;
  product.m_nId = static_cast<std::uint32_t>(place);
  product.m_nCash_ONESTORE = product.m_nCash_AOS = product.m_nCash_IOS = product.m_nCash_KR = ware.won;
  product.m_nShop_ID = std::to_string(ware.id);
  // Built from the ware's id, because its place can shift when other wares are added or left out.
  // Ware 70 is "ware-70" at any place.
  product.m_sPurchase_Code_ONESTORE = product.m_sPurchase_Code_AOS = product.m_sPurchase_Code_IOS =
      fmt::format("ware-{}", ware.id);
  return product;
}

void AddWares(const WorldService& world, Receive_Shop_All_Infos& catalogue) {
  for (std::size_t place = 1; const Ware& ware : Wares()) {
    if (ware.category == costumeCategory || !IsSoldIn(world, ware)) continue;
    if (ware.IsPackage()) {
      auto& row = catalogue.listPackageGoods.emplace_back(PackageRowOf(ware));
      row.m_nPackage_Order = static_cast<std::uint16_t>(place);
      row.m_nPurchase_Id = ware.won > 0 ? static_cast<std::uint32_t>(place) : 0;
    } else {
      catalogue.listShop.push_back(RowOf(ware, place));
    }
    if (ware.won > 0) catalogue.listShopPurchaseID.push_back(ProductOf(ware, place));
    if (ware.popular > 0) catalogue.listPopularItem.push_back({ware.id, ware.popular, ware.id, ware.ground});
    // Counts only wares that are sent, so places have no gaps: if the second of three wares is
    // skipped, the others get 1 and 2. The row and its product must use the same value, so this
    // comes last.
    ++place;
  }
}

// Adds what this client has used up. It runs over all wares, including the costumes that AddWares
// leaves out.
void AddRecord(WorldService& world, WorldClient& client, Receive_Shop_All_Infos& catalogue) {
  const ShopRecord& record = client.player->Of<ShopRecord>();
  for (const Ware& ware : Wares()) {
    if (const auto had = record.hadFree.find(ware.id); had != record.hadFree.end())
      catalogue.listFreeTicket.push_back({ware.id, had->second.count, had->second.last});
    const auto had = record.bought.find(ware.id);
    const std::uint32_t left = LeftToBuy(world, client, ware);
    // Part of a limit can be gone without an entry in `bought`; the moment of today then stands in
    // for the last purchase. With a limit of 5 and 3 left, the client is told 2 of 5.
    if (had != record.bought.end() || left < ware.limit)
      catalogue.listPurchaseLimit.push_back(
          {ware.id, static_cast<std::uint16_t>(ware.limit - left), ware.limit,
           had == record.bought.end() ? MomentOfToday(world) : had->second.last});
  }
}

void ListGoods(WorldService& world, WorldClient& client, const Request_Shop_All_Infos& request) {
  Receive_Shop_All_Infos catalogue(SM_SHOP_ALLINFOS);
  catalogue.nShopVersion = ShopVersion(world);
  catalogue.nNewVersion = request.nShopVersion != catalogue.nShopVersion;
  // The time left until midnight is rounded up to whole seconds, so 29.6 seconds count as 30.
  // Rounded down, the refill could be announced before the day ends.
  const auto untilMidnight = DateTime(world.Today()) + std::chrono::days(1) - world.Now();
  catalogue.nextRefillTime =
      world.SecondsSince1970() +
      static_cast<std::uint64_t>(std::chrono::ceil<std::chrono::seconds>(untilMidnight).count());
  // The wares are sent only to a client whose version differs, but its record and the pages go out
  // each time. Pages run last and so can't rely on the lists of wares being filled.
  if (catalogue.nNewVersion) AddWares(world, catalogue);
  AddRecord(world, client, catalogue);
  for (const auto& [file, add] : Pages()) add(world, client, catalogue);
  world.Send(client, catalogue);
}

// Makes each client's next request fetch the wares again. The wares themselves stay as they are,
// since Wares() builds its list once.
const DebugCommand newGoods("new-goods",
                            [](WorldService& world, WorldClient&) { ++world.Of<Version>().number; });
const WorldFeature catalogue([](WorldService& world) { world.On(CM_SHOP_ALLINFOS, ListGoods); });

} // namespace

// A shelf must be registered before the first call of Wares(); a later one would be missing from
// the list.
Shelf::Shelf(std::vector<Ware> wares, std::source_location where) {
  AllShelves().laid.emplace(FileOf(where), std::move(wares));
}

Shelf::Shelf(std::vector<Ware> (*read)(), std::source_location where) {
  AllShelves().unread.emplace(FileOf(where), read);
}

ShopPage::ShopPage(Add add, std::source_location where) {
  Pages().emplace(FileOf(where), add);
}

// Joins the finished lists first, then the results of the functions. The list doesn't change
// afterwards, so pointers to its wares stay valid while the program runs. A function on a shelf
// must not call Wares() itself, because the list is still being initialized then.
const std::vector<Ware>& Wares() {
  static const std::vector<Ware> all = [] {
    std::vector<Ware> wares;
    for (const auto& [file, shelf] : AllShelves().laid) std::ranges::copy(shelf, std::back_inserter(wares));
    for (const auto& [file, read] : AllShelves().unread) std::ranges::copy(read(), std::back_inserter(wares));
    return wares;
  }();
  return all;
}

// Returns null for an unknown id, and the first ware if two share one. The edition isn't checked
// here; IsSoldIn does that.
const Ware* FindWare(std::uint32_t id) {
  const auto found = std::ranges::find(Wares(), id, &Ware::id);
  return found == Wares().end() ? nullptr : &*found;
}

bool IsSoldIn(const WorldService& world, const Ware& ware) {
  return !ware.isOfKw || world.edition == e_Server_Mode::KW;
}

std::vector<const Ware*> WaresOf(std::uint16_t category) {
  std::vector<const Ware*> found;
  for (const Ware& ware : Wares()) {
    if (ware.category == category) found.push_back(&ware);
  }
  return found;
}

std::int32_t ProductTypeOf(std::int32_t item) {
  return LookOf(item).productType;
}

// Unlike RowOf, ignores the count: several pieces get the name of a single one.
std::string NameKeyOf(const Ware& ware) {
  return Either(ware.name, LookOf(ware.item).name);
}

// Leaves the order and the purchase id to AddWares, which knows the place of the package.
CSPACKET_SHOP_TBL_PACKAGEGOODS PackageRowOf(const Ware& ware) {
  // The heroes who can use the package. A pass is for all: each of them works on its missions, and its
  // rewards come by mail.
  enum BuyType : std::uint16_t { forAllHeroes, forBuyer };
  CSPACKET_SHOP_TBL_PACKAGEGOODS row;
  row.nID = ware.id;
  row.nCategory = ware.category;
  // Marks unused slots, as 0 would be the type of a currency.
  row.m_nGoods_Type.fill(static_cast<std::uint32_t>(-1));
  // The index isn't checked, so a package must not contain more goods than the row has slots.
  for (std::size_t i = 0; const ItemAmount& goods : ware.contents) {
    row.m_nGoods_Type[i] = static_cast<std::uint32_t>(ProductTypeOf(goods.id));
    row.m_nGoods_Value[i] = static_cast<std::uint32_t>(goods.id);
    row.m_nGoods_Count[i++] = static_cast<std::uint32_t>(goods.count);
  }
  row.m_nBuyType = ware.missions != 0 ? forAllHeroes : forBuyer;
  row.m_nMileage = MileageOf(ware);
  row.m_nWealth_Type = static_cast<std::uint32_t>(ware.price.id);
  row.m_nWealth_Value = static_cast<std::uint32_t>(ware.price.count);
  row.m_nSale_Cost = ware.usualPrice;
  row.m_nOnOff = 1;
  row.m_nMission_Package_Id = ware.missions;
  row.m_nEnd_Sales_Date = longAhead;
  row.saleWeeks.fill(1);
  row.m_nPackage_Tag = ware.tag;
  row.m_wstrName = ware.name;
  row.m_wstrDesc = ware.text;
  row.m_wstrPackageImage = ware.icon;
  row.m_wstrGBImage = ware.ground.empty() ? ware.icon : ware.ground;
  row.m_nLimitUse = ware.limit > 0;
  row.m_nLimitCount = ware.limit;
  row.m_nLimitCountResetTime = ware.limitDays;
  // A pass without a limit isn't unlimited: its missions make it `never`, unless its period is 1
  // or 7 days. A package with neither limit nor missions is `always`, whatever its period.
  const bool isUnlimited = ware.limit == 0 && ware.missions == 0;
  row.m_nRepurchaseType = isUnlimited           ? always
                          : ware.limitDays == 1 ? daily
                          : ware.limitDays == 7 ? weekly
                                                : never;
  row.m_strLimitTypeDesc = LimitText(ware);
  row.m_strLimitValueDesc = "IDS_Shop_Limit_Value";
  row.m_nNeedLevel = ware.level;
  return row;
}

// Only prices in crystals earn points, and costumes earn none. The division rounds down: 1,255
// crystals give 125 points, 9 give 0.
std::uint32_t MileageOf(const Ware& ware) {
  constexpr std::uint64_t crystalsPerPoint = 10;
  const bool counts = WealthType{ware.price.id} == WealthType::Crystal && ware.category != costumeCategory;
  return counts ? static_cast<std::uint32_t>(ware.price.count / crystalsPerPoint) : 0;
}

std::uint32_t ShopVersion(WorldService& world) {
  return world.Of<Version>().number;
}

} // namespace practice
