// Wares of the shop by category. Simple wares are in tables (listed_wares.cpp).
//
// Each currency buys something else:
// - Gold buys strength. The best weapon for a hero's level costs about what he has earned so far, and a
//   thousand gold buys some ten points of power. Only the first levels of a horse give far more.
// - Green crystals buy safety and comfort. Players get them as gifts and for tasks. Nothing that costs gold
//   can be sold for them with a gain.
// - Guild points buy what a guild grows with. A donation of 1,000 gold brings one.
// - Each item that a window asks for is sold for one of these, or found. None is only sold for real money.
// tests/practice/economy_test.cpp looks for trades that gain, and for items without a source.
#include "practice/shop/shop.h"

namespace practice {
namespace {

constexpr auto ruby = static_cast<std::int32_t>(WealthType::Cash);
constexpr std::int32_t goldVoucher = 58002001, weaponTicket = 58002002, armourTicket = 58002003;

ItemAmount GuildPoints(int amount) {
  return ItemAmount(WealthType::GuildPoint, amount);
}

const Shelf currencies({
    {.id = 7001, .category = 7, .item = ruby, .count = 10, .won = 1200},
    {.id = 7002, .category = 7, .item = ruby, .count = 55, .won = 5900, .tag = 2},
    {.id = 7003, .category = 7, .item = ruby, .count = 120, .won = 12'000, .tag = 3, .popular = 4},
    {.id = 7004,
     .category = 7,
     .item = ruby,
     .count = 30,
     .won = 1200,
     .usualPrice = 3600,
     .limit = 1,
     .tag = 1},
});

const Shelf potions({
    // Keep this ware first, because a newcomer's lesson buys the first one.
    {.id = 23004, .category = 23, .item = potion, .count = 5, .price = Gold(250), .freeUses = 2},
    {.id = 23001, .category = 23, .item = potion, .count = 0, .price = Gold(50)},
    {.id = 23002, .category = 23, .item = regeneration, .count = 0, .price = Gold(80)},
    {.id = 23003,
     .category = 23,
     .item = potion,
     .count = 10,
     .price = Gold(450),
     .usualPrice = 500,
     .tag = 2,
     .popular = 1},
    {.id = 23005,
     .category = 23,
     .item = supplyBox,
     .price = Crystal(10),
     .limit = 3,
     .limitDays = 1,
     .tag = 3,
     .popular = 1},
    {.id = 23006, .category = 23, .item = 54002001, .price = Gold(300)},
    {.id = 23007, .category = 23, .item = 54002002, .price = Gold(300)},
    {.id = 23008, .category = 23, .item = 54002003, .price = Gold(300)},
    {.id = 23016, .category = 23, .item = 54002004, .price = Gold(300)},
    {.id = 23017, .category = 23, .item = 54002005, .price = Gold(300)},
    {.id = 23018, .category = 23, .item = 54002006, .price = Gold(300)},
    {.id = 23030, .category = 23, .item = 54002007, .price = Gold(300)},
    {.id = 23031, .category = 23, .item = 54002008, .price = Gold(300)},
    {.id = 23009, .category = 23, .item = 54003001, .price = Crystal(20)},
    {.id = 23010, .category = 23, .item = 54004001, .price = Crystal(20)},
    {.id = 23011, .category = 23, .item = 54004003, .price = Crystal(20)},
    {.id = 23019, .category = 23, .item = 54004004, .price = Crystal(20)},
    {.id = 23033, .category = 23, .item = 54004006, .price = Crystal(20)},
    {.id = 23034, .category = 23, .item = 54004007, .price = Crystal(20)},
    {.id = 23035, .category = 23, .item = 54004009, .price = Crystal(20)},
    {.id = 23032, .category = 23, .item = 54004008, .price = Crystal(20)},
    {.id = 23020, .category = 23, .item = 54004005, .price = Crystal(50)},
    {.id = 23012, .category = 23, .item = 54005001, .price = Crystal(50)},
    {.id = 23013, .category = 23, .item = 54005002, .price = Crystal(50)},
    {.id = 23014, .category = 23, .item = 54005003, .price = Crystal(50)},
    {.id = 23015, .category = 23, .item = 54005004, .price = Crystal(50)},
});

const Shelf goods({
    {.id = 10011, .category = 10, .item = 52001004, .count = 0, .price = Gold(300)},
    {.id = 10001, .category = 10, .item = 53001001, .count = 0, .price = Gold(2000)},
    {.id = 10002, .category = 10, .item = 53001002, .count = 0, .price = Crystal(15)},
    {.id = 10003, .category = 10, .item = 53001003, .count = 0, .price = Crystal(20)},
    {.id = 10004, .category = 10, .item = 53001004, .count = 0, .price = Crystal(25)},
    {.id = 10012, .category = 10, .item = 53001004, .count = 5, .price = Crystal(100), .level = 30},
    {.id = 10005,
     .category = 10,
     .item = 53001001,
     .count = 5,
     .price = Gold(5000),
     .limit = 1,
     .tag = 3,
     .group = 1},
    {.id = 10006,
     .category = 10,
     .item = 53001001,
     .count = 10,
     .price = Gold(8000),
     .limit = 1,
     .tag = 2,
     .group = 1},
    {.id = 10013, .category = 10, .item = 52001001, .count = 0, .price = Gold(300)},
    {.id = 10014, .category = 10, .item = 52001002, .count = 0, .price = Gold(300)},
    {.id = 10015, .category = 10, .item = 52001003, .count = 0, .price = Gold(100)},
    {.id = 10007, .category = 10, .item = 52003001, .count = 0, .price = Crystal(10)},
    {.id = 10008, .category = 10, .item = 52003002, .count = 0, .price = Crystal(10)},
    {.id = 10009, .category = 10, .item = supplyBox, .price = Gold(1150)},
    {.id = 10010, .category = 10, .item = 55100077, .price = Gold(1000)},
    {.id = 10021, .category = 10, .item = 55100078, .price = Gold(300)},
    {.id = 10016, .category = 10, .item = 53002001, .count = 0, .price = Gold(10'000)},
    {.id = 10017, .category = 10, .item = 53002002, .count = 0, .price = Gold(20'000)},
    {.id = 10018, .category = 10, .item = 53002003, .count = 0, .price = Gold(20'000)},
    {.id = 10019, .category = 10, .item = 53003001, .count = 0, .price = Gold(3000)},
    {.id = 10020, .category = 10, .item = 43001001, .count = 0, .price = Gold(3000)},
    {.id = 14001, .category = 14, .item = 57001001, .count = 5, .price = Gold(500), .popular = 4},
    {.id = 14002, .category = 14, .item = 57001001, .count = 0, .price = Gold(120)},
    {.id = 14003, .category = 14, .item = 52004002, .count = 0, .price = Gold(100)},
    {.id = 14005, .category = 14, .item = 52001004, .count = 0, .price = Gold(300)},
    {.id = 14007, .category = 14, .item = 52001002, .count = 0, .price = Gold(300)},
    {.id = 14004, .category = 14, .item = 52004001, .price = Crystal(300), .limit = 1},
    {.id = 14006, .category = 14, .item = 56006002, .count = 0, .price = Gold(1000)},
});

// Weapon and armour are changed to those of the hero's class.
const Shelf tickets({
    {.id = 21010, .category = 21, .item = 50000001, .count = 10'000, .price = ItemAmount(goldVoucher)},
    {.id = 21017, .category = 21, .item = 50000001, .count = 100'000, .price = ItemAmount(goldVoucher, 10)},
    {.id = 21011,
     .category = 21,
     .item = 11014001,
     .price = ItemAmount(weaponTicket),
     .name = "IDS_Shop_HeroicWeapon",
     .icon = "icon/item_58002002"},
    {.id = 21012, .category = 21, .item = 12014001, .price = ItemAmount(armourTicket)},
    {.id = 21013, .category = 21, .item = 13014001, .price = ItemAmount(armourTicket)},
    {.id = 21014, .category = 21, .item = 14014001, .price = ItemAmount(armourTicket)},
    {.id = 21015, .category = 21, .item = 15014001, .price = ItemAmount(armourTicket)},
    {.id = 21001, .category = 21, .item = 56001001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21002, .category = 21, .item = 56002001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21003, .category = 21, .item = 56003001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21004, .category = 21, .item = 56004001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21005, .category = 21, .item = 56005001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21006, .category = 21, .item = 58001001, .price = Crystal(50)},
    {.id = 21007, .category = 21, .item = 58001006, .price = Crystal(50)},
    {.id = 21008, .category = 21, .item = 58001003, .price = Crystal(200)},
    {.id = 21009, .category = 21, .item = 58001007, .count = 0, .price = Crystal(20)},
    {.id = 21016, .category = 21, .item = 58001005, .price = Crystal(50)},
});

const Shelf ofTownspeople({
    {.id = 8001, .category = 8, .item = 54004002, .price = GuildPoints(20), .guildLevel = 1},
    // Costs gold: its buyer gets 100 guild points.
    {.id = 8002, .category = 8, .item = 58001008, .price = Gold(80'000), .guildLevel = 3},
    {.id = 8003, .category = 8, .item = 52002001, .count = 0, .price = GuildPoints(5), .guildLevel = 1},
    {.id = 8004, .category = 8, .item = 52002002, .count = 0, .price = GuildPoints(5), .guildLevel = 1},
    {.id = 8005, .category = 8, .item = 52002003, .count = 0, .price = GuildPoints(5), .guildLevel = 1},
    {.id = 8006, .category = 8, .item = 58001004, .price = GuildPoints(100), .guildLevel = 1},
    {.id = 11005, .category = 11, .item = 13001002, .price = Gold(2000), .limit = 10, .limitDays = 1},
    {.id = 11006, .category = 11, .item = 11001002, .price = Gold(2000), .limit = 10, .limitDays = 1},
});

} // namespace
} // namespace practice
