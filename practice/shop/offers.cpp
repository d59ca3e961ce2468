// Packages of several items, limited offers, and tickets with which a player chooses an item.
#include "practice/shop/shop.h"

namespace practice {
namespace {

// Categories of the two shelves below. The ids of the packs begin with their category, as 50001
// does with 50, but offer 70002 is in category 35, so a category can't be derived from an id.
constexpr std::uint16_t packs = 50, offers = 35;
// Only the packs below use these two ids. The other items, such as potion and tonic, have shared
// names that the missions use, too.
constexpr std::int32_t ticket = 57001001, feed = 52004002;

// Packs have several goods, so they fill `contents` instead of `item` and `count`. Currency can be
// among them: 50003 costs 9900 won and contains 1000 crystals and 100,000 gold. `usualPrice` has
// no currency of its own and is read in that of `price`, so 50001 costs 80 crystals instead of
// 100.
const Shelf rarePackages({
    {.id = 50001,
     .category = packs,
     .price = Crystal(80),
     .usualPrice = 100,
     .tag = 3,
     .name = "IDS_Shop_Pack_1",
     .text = "IDS_Shop_Pack_1_Desc",
     .icon = "shop/icon_23",
     .contents = {ItemAmount(potion, 50), ItemAmount(regeneration, 20), ItemAmount(tonic, 3)}},
    {.id = 50002,
     .category = packs,
     .price = Gold(2500),
     .usualPrice = 3000,
     .tag = 2,
     .name = "IDS_Shop_Pack_2",
     .text = "IDS_Shop_Pack_2_Desc",
     .icon = "shop/icon_14",
     .contents = {ItemAmount(ticket, 20), ItemAmount(feed, 10)}},
    {.id = 50003,
     .category = packs,
     .won = 9900,
     .limit = 1,
     .tag = 1,
     .name = "IDS_Shop_Pack_3",
     .text = "IDS_Shop_Pack_3_Desc",
     .icon = "shop/icon_50",
     .contents = {Crystal(1000), Gold(100'000), ItemAmount(scroll, 20), ItemAmount(soulStone, 3),
                  ItemAmount(supplyBox, 5), ItemAmount(tonic, 5)}},
    {.id = 50004,
     .category = packs,
     .price = Gold(1000),
     .usualPrice = 2500,
     .limit = 1,
     .limitDays = 1,
     .name = "IDS_Shop_Pack_4",
     .text = "IDS_Shop_Pack_4_Desc",
     .icon = "shop/icon_23",
     .contents = {ItemAmount(potion, 30), ItemAmount(feed, 5)}},
    {.id = 50005,
     .category = packs,
     .price = Crystal(100),
     .usualPrice = 250,
     .limit = 1,
     .limitDays = 7,
     .name = "IDS_Shop_Pack_5",
     .text = "IDS_Shop_Pack_5_Desc",
     .icon = "shop/icon_14",
     .contents = {ItemAmount(scroll, 10), ItemAmount(soulStone, 1), ItemAmount(tonic, 2)}},
});

// The limit of 1 has no `limitDays` beside it, unlike those of packs 50004 and 50005. The gold is
// part of the contents, while the price is in crystals.
const Shelf limitedOffers({
    {.id = 70002,
     .category = offers,
     .price = Crystal(100),
     .usualPrice = 300,
     .limit = 1,
     .name = "IDS_Shop_Offer_Pack_2",
     .text = "IDS_Shop_Offer_1",
     .icon = "shop/icon_35",
     .contents = {ItemAmount(potion, 50), ItemAmount(tonic, 3), Gold(50'000)}},
});

// Gems that are only sold for a ticket, and the ticket.
const Shelf gems({
    {.id = 999,
     .category = 1000,
     .item = 42001001,
     .price = Crystal(40),
     .choiceOf = 1,
     .name = "IDS_Shop_Choice_1",
     .text = "IDS_Shop_Choice_1_Desc",
     .icon = "shop/icon_1000"},
    {.id = 1, .item = 42001001, .price = Crystal(40), .choice = 1},
    {.id = 2, .item = 42001002, .price = Crystal(40), .choice = 1},
    {.id = 3, .item = 42001003, .price = Crystal(40), .choice = 1},
    {.id = 4, .item = 42001004, .price = Crystal(40), .choice = 1},
    {.id = 5, .item = 42001005, .price = Crystal(40), .choice = 1},
});

} // namespace
} // namespace practice
