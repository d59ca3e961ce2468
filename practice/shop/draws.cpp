// Draws. A stone contains one card or eleven. Each card is a piece of equipment for the hero, or some items
// to use up.
#include "engine/base/game_time.h"
#include "practice/shop/shop.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"

namespace practice {
namespace {

constexpr std::uint16_t whiteStone = 1, goldStone = 2; // scenes that the client plays
constexpr int shareOfSupplies = 25; // percent

// Chances of the grades in thousandths, beginning with the lowest grade. The shop's help contains them, too:
// IDS_Help_43.
using Chances = std::array<int, 7>;
constexpr Chances white{340, 300, 220, 100, 34, 5, 1}, gold{0, 0, 420, 330, 170, 60, 20};

int DrawGrade(const Chances& chances) {
  int left = Random(0, 1000);
  for (std::size_t i = 0; i < chances.size(); ++i) {
    left -= chances[i];
    if (left < 0) return static_cast<int>(i) + 1;
  }
  return 1;
}

template <class Row>
const Row* OneOf(const std::vector<const Row*>& rows) {
  return rows.empty() ? nullptr : rows[Random(0, static_cast<int>(rows.size()))];
}

// Returns a piece of that grade. Prefers pieces that aren't in this draw yet, and among them those that the
// hero lacks.
ItemAmount DrawPiece(const Hero& hero, const std::vector<ItemAmount>& drawn, int grade) {
  auto rows = equipmentTable->GetDatas();
  std::erase_if(rows, [&](const auto* row) {
    // All costumes are shown like the highest grade, but only costumes of that grade are drawn.
    return row->gacha_display_grade != grade || row->grade != grade ||
           (row->job != 0 && row->job != hero.heroClass) ||
           ProductTypeById(row->reference_id) != ProductType::Equip ||
           ItemVariety{row->item_variety} != ItemVariety::NORMAL;
  });
  auto others = rows;
  std::erase_if(others, [&](const auto* row) {
    return std::ranges::count(drawn, row->reference_id, &ItemAmount::id) > 0;
  });
  auto missing = others;
  std::erase_if(missing, [&](const auto* row) {
    return std::ranges::any_of(hero.bag.pieces, [row](const auto& owned) {
      return std::cmp_equal(owned.second.itemID, row->reference_id);
    });
  });
  const auto* piece = OneOf(!missing.empty() ? missing : !others.empty() ? others : rows);
  return piece ? ItemAmount(piece->reference_id) : ItemAmount(WealthType::Gold, 1000 * grade);
}

ItemAmount DrawSupplies() {
  constexpr std::array supplies{54001001, 54002001, 54002002, 53001001,
                                53001003, 52003001, 41001001, 42001001};
  return ItemAmount(supplies[Random(0, static_cast<int>(supplies.size()))], 5);
}

void Draw(Sale& sale) {
  const Chances& chances = sale.ware.scene == goldStone ? gold : white;
  sale.goods.clear();
  for (std::uint32_t card = 0; card < sale.ware.count; ++card) {
    const bool isSupplies = card > 0 && Random(0, 100) < shareOfSupplies;
    sale.goods.push_back(isSupplies
                             ? DrawSupplies()
                             : DrawPiece(sale.client.player->Leader(), sale.goods, DrawGrade(chances)));
  }
}

const SpecialWares draws([](const Ware& ware) { return ware.scene != 0; }, Draw);

const Shelf stones({
    {.id = 13001,
     .category = 13,
     .item = 55300001,
     .price = ItemAmount(WealthType::Crystal, 30),
     .freeUses = 1,
     .scene = whiteStone,
     .name = "IDS_Shop_Draw_1",
     .text = "IDS_Shop_Draw_Desc",
     .icon = "shop/draw_1"},
    {.id = 13002,
     .category = 13,
     .item = 55300001,
     .count = 11,
     .price = ItemAmount(WealthType::Crystal, 300),
     .usualPrice = 330,
     .tag = 3,
     .scene = whiteStone,
     .popular = 1,
     .name = "IDS_Shop_Draw_2",
     .text = "IDS_Shop_Draw_Desc",
     .icon = "shop/draw_2"},
    {.id = 13005,
     .category = 13,
     .item = 55300001,
     .count = 60,
     .price = ItemAmount(WealthType::Crystal, 1500),
     .usualPrice = 1800,
     .isOfKw = true,
     .scene = whiteStone,
     .name = "IDS_Shop_Draw_5",
     .text = "IDS_Shop_Draw_Desc",
     .icon = "shop/draw_2"},
    {.id = 13003,
     .category = 13,
     .item = 55300001,
     .price = ItemAmount(WealthType::Cash, 30),
     .scene = goldStone,
     .name = "IDS_Shop_Draw_3",
     .text = "IDS_Shop_Draw_Gold_Desc",
     .icon = "shop/draw_3"},
    {.id = 13004,
     .category = 13,
     .item = 55300001,
     .count = 11,
     .price = ItemAmount(WealthType::Cash, 300),
     .usualPrice = 330,
     .scene = goldStone,
     .name = "IDS_Shop_Draw_4",
     .text = "IDS_Shop_Draw_Gold_Desc",
     .icon = "shop/draw_4"},
});

} // namespace
} // namespace practice
