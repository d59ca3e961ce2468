#pragma once
#include "practice/world/trade.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/shop/shop_purchases.h"

// The shop sells what lies on its shelves, for the game's currencies, for items, for nothing a few times a
// day, or for money that nobody really pays.
namespace practice {

inline Goods Gold(int amount) {
  return Goods(WealthType::Gold, amount);
}
inline Goods Crystal(int amount) {
  return Goods(WealthType::Crystal, amount);
}

// Limits begin anew with the days of universal time, by which clients count them …
constexpr std::uint64_t day = 86'400; // seconds
// … and free uses with those of the server's calendar.
std::chrono::local_days DayOf(const WorldService& world, std::uint64_t secondsSince1970);
// Now, for what counts by days: never before today has begun, as on a clock that was put back over midnight.
std::uint64_t MomentOfToday(const WorldService& world);
// What is sold in many ways.
constexpr std::int32_t potion = 54001001, regeneration = 54001002, tonic = 54004001, scroll = 53001001,
                       soulStone = 41003001, supplyBox = 55300001;

// Something on sale. Its name, text and picture are those of the item, unless it has its own.
struct Ware {
  std::uint32_t id = 0;
  std::uint16_t category = 0;
  std::int32_t item = 0; // an item or a currency
  std::uint32_t count = 1; // 0: as many as the player likes
  Goods price = Goods(WealthType::Gold, 0); // for each, if he chooses how many
  std::uint32_t won = 0; // real money, in the place of the price
  std::uint32_t usualPrice = 0; // shown struck through beside the price
  std::uint16_t freeUses = 0; // a day
  std::uint16_t limit = 0;
  std::uint16_t limitDays =
      0; // after which as many can be bought again; 0: never, 7 for a package: on Monday
  std::uint16_t tag = 0; // 1 new, 2 hot, 3 best
  std::uint16_t level = 0; // of the hero, and of his guild
  std::uint16_t guildLevel = 0;
  bool isOfKw = false; // sold in the edition KW only
  std::uint32_t group = 0; // whose wares are shown one after the other, as each is sold out
  std::uint16_t scene = 0; // 1, 2: a draw, whose items cards reveal
  std::uint16_t choice = 0; // among these goods one can be chosen …
  std::uint16_t choiceOf = 0; // … with this ticket
  std::uint16_t popular =
      0; // also on the first page, where a touch does this: 1 and 3 buy, 4 leads to the category
  std::string name{};
  std::string text{};
  std::string icon{};
  std::string ground{}; // texture behind the page of its missions and on the first page
  std::vector<Goods> contents{}; // of a package, in the place of the item
  std::uint32_t missions = 0; // the package of missions that it opens

  bool IsPackage() const { return !contents.empty() || missions != 0; }
};
// Sold in a shop of its own, with its own list.
constexpr std::uint16_t costumeCategory = 99;

// A file adds what it sells by having one of these:
//   const Shelf potions({{.id = 23001, .category = 23, .item = 54001001, .price = Goods(WealthType::Gold,
//   50)}});
struct Shelf {
  Shelf(std::vector<Ware> wares, std::source_location where = std::source_location::current());
  // For wares that lie in tables: they are read when somebody comes into the shop.
  Shelf(std::vector<Ware> (*read)(), std::source_location where = std::source_location::current());
};
const Ware* FindWare(std::uint32_t id);
bool IsSoldIn(const WorldService& world, const Ware& ware);
// What it brings besides, for the exchange of the event board's wheels: a tenth of the crystals that it
// costs.
std::uint32_t MileageOf(const Ware& ware);
std::vector<const Ware*> WaresOf(std::uint16_t category);
CSPACKET_SHOP_TBL_PACKAGEGOODS PackageRowOf(const Ware& ware);
std::int32_t ProductTypeOf(std::int32_t item);
std::string NameOf(const Ware& ware); // the key of its text

// A purchase under way.
struct Sale {
  WorldService& world;
  WorldGuest& guest;
  const Ware& ware;
  std::uint32_t count; // of pieces, or 1
  std::vector<Goods> goods; // that it brings
  Receive_Shop_Buy answer;
  std::optional<Refusal> refusal{}; // set by `pack`: it isn't sold
};

// Wares that bring something else than their line says, such as draws: `pack` changes the goods before they
// are paid for, `deliver` does what is left once they are.
struct SpecialWares {
  using Act = void (*)(Sale& sale);
  SpecialWares(bool (*fits)(const Ware& ware), Act pack, Act deliver = nullptr,
               std::source_location where = std::source_location::current());
};

// What else the client is told of the shop: packages, missions, and what the player has of them. The goods
// themselves are only told when `catalogue.nNewVersion` says so.
struct ShopPage {
  using Add = void (*)(WorldService& world, WorldGuest& guest, Receive_Shop_All_Infos& catalogue);
  explicit ShopPage(Add add, std::source_location where = std::source_location::current());
};

// What a player has bought, for as long as it counts.
struct ShopRecord {
  static constexpr std::string_view savedAs = "shop";
  void Layout(StateCodec& io) { io(bought, hadFree); }

  struct Entry {
    std::uint32_t count = 0;
    std::uint64_t last = 0; // seconds since 1970
    void Layout(StateCodec& io) { io(count, last); }
  };
  std::map<std::uint32_t, Entry> bought; // by ware, those with a limit
  std::map<std::uint32_t, Entry> hadFree;
};

std::uint32_t ShopVersion(WorldService& world);
std::uint32_t LeftToBuy(WorldService& world, WorldGuest& guest, const Ware& ware);
std::uint32_t LeftForFree(WorldService& world, WorldGuest& guest, const Ware& ware);
// A store reports that an order is paid. False when there is none of that name.
bool HearPayment(WorldService& world, const std::string& order);
// Hands out what was paid for already. What the client learns only from lists comes by mail.
void DeliverPaid(WorldService& world, WorldGuest& guest, const Ware& ware);

} // namespace practice
