// What a player makes out of a piece is better than the piece.
#include <gmock/gmock.h>

#include <random>

#include "kit/wire_game.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/shared_tables.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/item_making.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"

using practice::equipmentTable;
using practice::Refusal;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Makes and upgrades pieces by sending the real requests to the practice server, and checks that
// the hero's battle power doesn't fall. Both tests walk through the game's tables and share one
// round: WearOnly resets the hero and dresses him in a single grown piece, Power is measured, the
// request is sent, and Power is measured again. WearOnly empties the bag's pieces, so a reference
// from an earlier round must not be used after it. The generator isn't seeded, so a test draws the
// same numbers in each run.
class BetterEquipment : public WireGame {
 protected:
  int Roll(int least, int most) { return std::uniform_int_distribution(least, most)(chance); }

  // The hero gets the level at which he can wear the product, and only wears this piece, which is grown.
  CSPACKET_EQUIPITEMINFO& WearOnly(std::int32_t tableId, const TableDataBaseItem& product, int leastEnchant) {
    const TableDataBaseItem& row = equipmentTable.Row(tableId);
    if (row.job != 0) Client().player->Choose(static_cast<std::uint32_t>(row.job));
    practice::Hero& hero = Hero();
    hero.totalExp = practice::ExpOfLevel(std::max(product.item_equiplevel, 1));
    hero.purse.Fill();
    hero.bag.pieces.clear();
    for (const auto* stone : practice::upgradeItemTable->GetDatas())
      hero.bag.AddToStack(static_cast<std::uint32_t>(stone->id), 1000);
    for (const auto* item : practice::materialTable->GetDatas())
      hero.bag.AddToStack(static_cast<std::uint32_t>(item->id), 1000);
    // Counted only after the stacks are in, so that ten places stay free for the piece and its
    // product: 300 entries give a size of 310.
    hero.bag.size = static_cast<std::uint16_t>(hero.bag.Entries() + 10);
    CSPACKET_EQUIPITEMINFO& piece = hero.bag.AddPiece(tableId);
    piece.level = static_cast<std::uint8_t>(row.maxlv);
    // Both ends can be drawn: 3 and 10 give a level from 3 to 10. The distribution needs
    // leastEnchant to be no higher than the row's maximum.
    piece.enchant_level = static_cast<std::uint8_t>(Roll(leastEnchant, row.enchant_max_level));
    hero.bag.Wear(piece, hero.bag.chosenSet);
    return piece;
  }

  std::uint32_t Power() { return practice::HeroStats(Hero()).BattlePower(); }

 private:
  std::mt19937 chance;
};

} // namespace

TEST_F(BetterEquipment, ComesOfEachRecipeForAHeroWhoCanWearIt) {
  int made = 0;
  for (const auto* recipe :
       practice::Table<TableDataNormal_MakeItem>("Kestrix/Normal_MakeItem")->GetDatas()) {
    const auto* product = equipmentTable->GetData(recipe->Item_Idx);
    const auto material = std::ranges::find_if(recipe->Material_idx,
                                               [](int id) { return equipmentTable->GetData(id) != nullptr; });
    if (!product || recipe->OnOff == 0 || material == recipe->Material_idx.end()) continue;
    SCOPED_TRACE(product->name_eng);
    Receive_MakeItem answer;
    do {
      const int least = recipe->Material_UpValue[std::size_t(material - recipe->Material_idx.begin())];
      CSPACKET_EQUIPITEMINFO& piece = WearOnly(*material, *product, least);
      const auto before = Power();
      // The piece comes off only after the measurement; otherwise "before" would lack it, and
      // nearly any product would pass.
      piece.equipSet = 0;
      const std::uint64_t id = piece.uniqueID;
      Request_MakeItem request(CM_MAKE_ITEM);
      request.m_nID = static_cast<std::uint32_t>(recipe->reference_id);
      request.m_nValue = 1;
      request.selectedEquipItems = {id};
      answer = Ask<Receive_MakeItem>(std::move(request), SM_MAKE_ITEM);
      if (answer.listResult.front() == 0) { // the player can restore what he has lost
        const auto lost = Ask<Receive_Inven_Equip_RestoreBox_List>(
            Request_Inven_Equip_RestoreBox_List(CM_INVEN_EQUIP_RESTOREBOX_LIST),
            SM_INVEN_EQUIP_RESTOREBOX_LIST);
        EXPECT_EQ(lost.list.back().itemGuid, id);
        // In a do-while loop this goes to the condition, which holds because the result is still
        // 0. So the recipe is tried again with a new piece until it succeeds.
        continue;
      }
      Hero().bag.Wear(Hero().bag.pieces.at(answer.listEquips.front().uniqueID), Hero().bag.chosenSet);
      EXPECT_GE(Power(), before);
    } while (answer.listResult.front() == 0);
    ++made;
  }
  EXPECT_GT(made, 50);
}

TEST_F(BetterEquipment, ComesOfEachNextGradeForAHeroWhoCanWearIt) {
  int made = 0;
  for (const auto* row : equipmentTable->GetDatas()) {
    const auto* step = practice::itemLevelTable->GetData(row->reference_id);
    if (!step || step->upgrade_id == 0) continue;
    SCOPED_TRACE(row->name_eng);
    const TableDataBaseItem& next = equipmentTable.Row(step->upgrade_id);
    Request_Inven_Equip_Upgrade request(CM_INVEN_EQUIP_UPGRADE);
    request.info.item_DB_index = WearOnly(row->reference_id, next, 0).uniqueID;
    const auto before = Power();
    // One level too low must be refused: for a piece of level 30 the hero is 29 for a moment. The
    // experience is then put back, and the same request has to succeed, so the refusal must have
    // left the piece alone. Level 1 has no level below it to try.
    if (next.item_equiplevel > 1) {
      const auto enough = std::exchange(Hero().totalExp, practice::ExpOfLevel(next.item_equiplevel - 1));
      EXPECT_EQ(RefusalOf(request), Refusal::LevelTooLow);
      Hero().totalExp = enough;
    }
    player.world.Send(request);
    player.world.Await(SM_INVEN_EQUIP_UPGRADE);
    // Nothing puts the piece on again here, so it has to stay worn through the upgrade.
    EXPECT_GE(Power(), before);
    ++made;
  }
  EXPECT_GT(made, 100);
}
