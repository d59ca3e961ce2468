#pragma once
#include "practice/world/trade.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/shop/shop_purchases.h"

// The shop. Its wares cost currencies or items, are free of charge a few times a day, or cost real money,
// which nobody really pays here.
namespace practice {

inline ItemAmount Gold(int amount) {
  return ItemAmount(WealthType::Gold, amount);
}
inline ItemAmount Crystal(int amount) {
  return ItemAmount(WealthType::Crystal, amount);
}

// Limits are reset with the days of universal time, because clients count them that way.
constexpr std::uint64_t day = 86'400; // seconds
// Free uses are reset with the days of the server's calendar.
std::chrono::local_days DayOf(const WorldService& world, std::uint64_t secondsSince1970);
// Returns the present time for limits by day. It is never before today began, even if the clock was put back
// over midnight.
std::uint64_t MomentOfToday(const WorldService& world);
// Items that several files sell.
constexpr std::int32_t potion = 54001001, regeneration = 54001002, tonic = 54004001, scroll = 53001001,
                       soulStone = 41003001, supplyBox = 55300001;

// Something on sale. Name, text and icon are those of the item unless they are set here.
struct Ware {
  std::uint32_t id = 0;
  std::uint16_t category = 0;
  std::int32_t item = 0; // item or currency
  std::uint32_t count = 1; // 0: the player chooses the number
  ItemAmount price = ItemAmount(WealthType::Gold, 0); // for one item if the player chooses the number
  std::uint32_t won = 0; // price in real money, which replaces `price`
  std::uint32_t usualPrice = 0; // shown beside the price, struck through
  std::uint16_t freeUses = 0; // a day
  std::uint16_t limit = 0;
  std::uint16_t limitDays = 0; // days until the limit is reset; 0: never; 7 for a package: on Monday
  std::uint16_t tag = 0; // 1 new, 2 hot, 3 best
  std::uint16_t level = 0; // least level of the hero
  std::uint16_t guildLevel = 0;
  bool isOfKw = false; // only sold in the edition KW
  std::uint32_t group = 0; // wares of a group are shown one after another, when the one before is sold out
  std::uint16_t scene = 0; // 1 or 2: a draw, whose items are revealed with cards
  std::uint16_t choice = 0; // number of a group of wares, from which a ticket's buyer chooses one
  std::uint16_t choiceOf = 0; // for a ticket: number of the group from which its buyer chooses
  std::uint16_t popular =
      0; // not 0: also on the first page. 1 and 3 buy the ware at a touch, 4 opens its category
  std::string name{};
  std::string text{};
  std::string icon{};
  std::string ground{}; // texture behind its page of missions and on the first page
  std::vector<ItemAmount> contents{}; // contents of a package, which replace `item`
  std::uint32_t missions = 0; // id of the package of missions that this ware starts

  bool IsPackage() const { return !contents.empty() || missions != 0; }
};
// Costumes have their own shop and list.
constexpr std::uint16_t costumeCategory = 99;
std::int32_t ClassOfCostume(const Ware& costume);

// Wares of one file. Each file adds what it sells with one of these:
//   const Shelf potions({{.id = 23001, .category = 23, .item = 54001001, .price = Gold(50)}});
struct Shelf {
  Shelf(std::vector<Ware> wares, std::source_location where = std::source_location::current());
  // `read` returns wares from tables. It runs when a ware is first needed.
  Shelf(std::vector<Ware> (*read)(), std::source_location where = std::source_location::current());
};
const std::vector<Ware>& Wares(); // returns the wares of all shelves
const Ware* FindWare(std::uint32_t id);
constexpr std::uint32_t ferlWare = 30003; // Ferl for red crystals
bool IsSoldIn(const WorldService& world, const Ware& ware);
// Returns the points that the ware gives, a tenth of its price in crystals. They are exchanged at the event
// board's roulettes.
std::uint32_t MileageOf(const Ware& ware);
std::vector<const Ware*> WaresOf(std::uint16_t category);
CSPACKET_SHOP_TBL_PACKAGEGOODS PackageRowOf(const Ware& ware);
std::int32_t ProductTypeOf(std::int32_t item);
std::string NameKeyOf(const Ware& ware); // key of the text

// A purchase that is being made.
struct Sale {
  WorldService& world;
  WorldClient& client;
  const Ware& ware;
  std::uint32_t count; // number of items if the player has chosen it, or 1
  std::vector<ItemAmount> goods; // items that the player gets
  Receive_Shop_Buy answer;
  std::optional<Refusal> refusal{}; // set by `pack` to refuse the purchase
};

// Wares that give something else than `item`, such as draws. `pack` changes the goods before the player pays.
// `deliver` does the rest afterwards.
struct SpecialWares {
  using Act = void (*)(Sale& sale);
  SpecialWares(bool (*fits)(const Ware& ware), Act pack, Act deliver = nullptr,
               std::source_location where = std::source_location::current());
};

// Adds further data to the catalogue for the client, such as packages, missions, and what the player has of
// them. Only add the wares themselves if `catalogue.nNewVersion` is set.
struct ShopPage {
  using Add = void (*)(WorldService& world, WorldClient& client, Receive_Shop_All_Infos& catalogue);
  explicit ShopPage(Add add, std::source_location where = std::source_location::current());
};

// A player's purchases that count towards limits.
struct ShopRecord {
  static constexpr std::string_view savedAs = "shop";
  void Layout(StateCodec& io) { io(bought, hadFree); }

  struct Entry {
    std::uint32_t count = 0;
    std::uint64_t last = 0; // seconds since 1970
    void Layout(StateCodec& io) { io(count, last); }
  };
  std::map<std::uint32_t, Entry> bought; // by ware; only wares with a limit
  std::map<std::uint32_t, Entry> hadFree;
};

std::uint32_t ShopVersion(WorldService& world);
std::uint32_t LeftToBuy(WorldService& world, WorldClient& client, const Ware& ware);
// Returns true if a second one would be useless, and false if the hero lacks it. So a costume can be bought
// again after a piece was taken apart. Returns `nullopt` for wares whose limit counts purchases.
std::optional<bool> HasForGood(Player& player, const Ware& ware);
std::uint32_t LeftForFree(WorldService& world, WorldClient& client, const Ware& ware);
// Call this when a store reports that an order is paid. Returns false if there is no such order.
bool HandlePayment(WorldService& world, const std::string& order);
// Returns true if the ware is a package of missions that the player has bought and not finished.
bool IsRunning(const Player& player, const Ware& ware);
// Gives the player a ware that is paid already. Items whose arrival the client would only see in a list are
// sent by mail. So is everything that was ordered for another hero than the leader.
void DeliverPaid(WorldService& world, WorldClient& client, const Ware& ware, bool isForLeader);

} // namespace practice
