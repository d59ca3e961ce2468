// What everybody can buy, category by category.
#include "practice/shop/shop.h"

namespace practice {
namespace {

constexpr auto gold = static_cast<std::int32_t>(WealthType::Gold);
constexpr auto crystal = static_cast<std::int32_t>(WealthType::Crystal);
constexpr auto ruby = static_cast<std::int32_t>(WealthType::Cash);

const Shelf currencies({
    {.id = 2001, .category = 2, .item = crystal, .count = 100, .price = Goods(WealthType::Cash, 10)},
    {.id = 2002,
     .category = 2,
     .item = crystal,
     .count = 550,
     .price = Goods(WealthType::Cash, 50),
     .tag = 2},
    {.id = 2003,
     .category = 2,
     .item = crystal,
     .count = 1200,
     .price = Goods(WealthType::Cash, 100),
     .tag = 3},
    {.id = 5001, .category = 5, .item = gold, .count = 1000, .price = Crystal(10), .freeUses = 1},
    {.id = 5002, .category = 5, .item = gold, .count = 10'000, .price = Crystal(90), .usualPrice = 100},
    {.id = 5003, .category = 5, .item = gold, .count = 100'000, .price = Crystal(800), .tag = 3},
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
    {.id = 23004, .category = 23, .item = potion, .count = 5, .price = Gold(250), .freeUses = 2},
    {.id = 23005,
     .category = 23,
     .item = supplyBox,
     .price = Crystal(30),
     .limit = 3,
     .limitDays = 1,
     .tag = 3,
     .popular = 1},
    {.id = 23006, .category = 23, .item = 54002001, .price = Gold(300)},
    {.id = 23007, .category = 23, .item = 54002002, .price = Gold(300)},
    {.id = 23008, .category = 23, .item = 54002003, .price = Gold(300)},
    {.id = 23009, .category = 23, .item = 54003001, .price = Crystal(20)},
    {.id = 23010, .category = 23, .item = 54004001, .price = Crystal(20)},
    {.id = 23011, .category = 23, .item = 54004003, .price = Crystal(20)},
    {.id = 31001, .category = 31, .item = potion, .count = 0, .price = Gold(50)},
    {.id = 31002, .category = 31, .item = regeneration, .count = 0, .price = Gold(80)},
    {.id = 31003, .category = 31, .item = 54002001, .price = Gold(300)},
    {.id = 31004, .category = 31, .item = 54002002, .price = Gold(300)},
    {.id = 31005, .category = 31, .item = 54002003, .price = Gold(300)},
});

const Shelf goods({
    {.id = 10001, .category = 10, .item = 53001001, .price = Gold(2000)},
    {.id = 10002, .category = 10, .item = 53001002, .price = Crystal(15)},
    {.id = 10003, .category = 10, .item = 53001003, .price = Crystal(20)},
    {.id = 10004, .category = 10, .item = 53001004, .price = Crystal(25)},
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
    {.id = 10007, .category = 10, .item = 52003001, .price = Crystal(10)},
    {.id = 10011, .category = 10, .item = 52001004, .price = Gold(300)},
    {.id = 10008, .category = 10, .item = 52003002, .price = Crystal(10)},
    {.id = 10009, .category = 10, .item = supplyBox, .price = Gold(2000)},
    {.id = 10010, .category = 10, .item = 55100077, .price = Gold(1000)},
    {.id = 14001, .category = 14, .item = 57001001, .count = 5, .price = Gold(500), .popular = 4},
    {.id = 14002, .category = 14, .item = 57001001, .count = 0, .price = Gold(120)},
    {.id = 14003, .category = 14, .item = 52004002, .count = 10, .price = Gold(1000)},
    {.id = 14004, .category = 14, .item = 52004001, .price = Crystal(300), .limit = 1},
});

const Shelf tickets({
    {.id = 21001, .category = 21, .item = 56001001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21002, .category = 21, .item = 56002001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21003, .category = 21, .item = 56003001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21004, .category = 21, .item = 56004001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21005, .category = 21, .item = 56005001, .price = Crystal(10), .limit = 5, .limitDays = 1},
    {.id = 21006, .category = 21, .item = 58001001, .price = Crystal(50)},
    {.id = 21007, .category = 21, .item = 58001006, .price = Crystal(50)},
    {.id = 21008, .category = 21, .item = 58001003, .price = Crystal(200)},
    {.id = 21009, .category = 21, .item = 58001007, .price = Crystal(20)},
});

const Shelf ofTownspeople({
    {.id = 8001,
     .category = 8,
     .item = 54004002,
     .price = Goods(WealthType::GuildPoint, 20),
     .guildLevel = 1},
    {.id = 8002,
     .category = 8,
     .item = 58001008,
     .price = Goods(WealthType::GuildPoint, 50),
     .guildLevel = 3},
    {.id = 9001, .category = 9, .item = potion, .count = 10, .price = Goods(WealthType::PKGold, 10)},
    {.id = 9002, .category = 9, .item = 54003001, .price = Goods(WealthType::PKGold, 30)},
    {.id = 11001, .category = 11, .item = 11011001, .price = Gold(2000)},
    {.id = 11002, .category = 11, .item = 12011001, .price = Gold(1500)},
    {.id = 11003, .category = 11, .item = 13011001, .price = Gold(1500)},
    {.id = 11004, .category = 11, .item = 15011001, .price = Gold(1000)},
});

} // namespace
} // namespace practice
