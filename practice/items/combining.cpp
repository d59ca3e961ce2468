// Combining: equipment that rises by a grade, and stones and gems that are made from lower ones.
#include "engine/base/game_time.h"
#include "practice/items/random_options.h"
#include "practice/player/elements.h"
#include "practice/shared_tables.h"
#include "practice/world/chat/item_announcements.h"
#include "practice/world/hero/looks.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Raises equipment by a grade and makes higher stones and gems out of lower ones. `Combine` checks
// the request, pays through `Trade` and lets `Turn` rewrite the piece inside the bag, while
// `OptionRate` and `OptionFrom` decide about a new option. The two stone handlers follow the
// `upgrade_id` links of `upgradeItemTable`, either one step for a chosen count or the whole chain
// at once. The handlers make their own refusals before they call `Trade`, and read the amounts for
// the answer afterwards, because these must show what is left.
int OptionRate(const TableDataItemLevelUpInfo& step, const TableDataUpgradeItem* stone,
               const std::vector<CSPACKET_EQUIPITEMINFO>& added) {
  int pieces = 0;
  for (const auto& piece : added)
    pieces += itemExpTable.Row(equipmentTable.Row(piece.itemID).exp_id + piece.level).addRate;
  // Multiplies before it divides, so that the fraction is dropped only once. If the pieces add up
  // to 300 and `revision_rate` is half of `certain`, they raise the rate by 150.
  return step.base_success_rate + (stone ? stone->option_rate : 0) + pieces * step.revision_rate / certain;
}

// Returns the option that the stone promises, or a random one.
CSPACKET_RANDOMOPTION OptionFrom(const TableDataUpgradeItem* stone) {
  // A stone without an option type still raises the rate through its `option_rate`, but the option
  // itself is then random.
  if (!stone || stone->option_type == 0) return RollOption();
  return {static_cast<std::uint16_t>(stone->option_type), static_cast<std::uint16_t>(stone->option_value)};
}

// Turns the piece into that of the next grade. The materials may add an option.
void Turn(CSPACKET_EQUIPITEMINFO& piece, const TableDataItemLevelUpInfo& step,
          const TableDataUpgradeItem* stone, const std::vector<CSPACKET_EQUIPITEMINFO>& added,
          CSPACKET_INVEN_EQUIP_UPGRADE_RLT& result) {
  auto& options = piece.list_random_option;
  const auto free = std::ranges::find(options, 0, &CSPACKET_RANDOMOPTION::statusID);
  // Without a free slot nothing is drawn, so the options that the piece already has are never
  // replaced.
  if (free != options.end() && Random(0, certain) < OptionRate(step, stone, added)) {
    *free = OptionFrom(stone);
    // The last value is the slot's index, counted from 0: an option in the third slot is reported
    // as 2.
    result.item_option = {free->statusID, free->value, static_cast<std::uint8_t>(free - options.begin())};
  }
  // Changes the piece in place. What isn't assigned here, such as its enchant level and its older
  // options, carries over to the next grade.
  piece.itemID = result.item_new_index = static_cast<std::uint32_t>(step.upgrade_id);
  piece.level = 1;
  piece.exp = 0;
  piece.attribute = ElementOf(equipmentTable.Row(step.upgrade_id));
}

void Combine(WorldService& world, WorldClient& client, const Request_Inven_Equip_Upgrade& request) {
  const auto& [id, stoneId, addedIds] = request.info;
  // A piece can't be a material for itself, since it would be given away and upgraded at once.
  Bag& bag = client.player->Leader().bag;
  const auto found = bag.pieces.find(id);
  if (found == bag.pieces.end() || std::ranges::count(addedIds, id) > 0)
    return world.Refuse(client, request, Refusal::NotOwned);
  CSPACKET_EQUIPITEMINFO& piece = found->second;
  const auto& row = equipmentTable.Row(piece.itemID);
  const auto* step = itemLevelTable->GetData(piece.itemID);
  const auto* stone = upgradeItemTable->GetData(static_cast<std::int32_t>(stoneId));
  // The piece must have reached its highest level, and an `upgrade_id` of 0 ends the chain of
  // grades. The extra stone is optional: id 0 means none, but another id must belong to a stone of
  // the right kind.
  if (!step || step->upgrade_id == 0 || piece.level < row.maxlv ||
      (stoneId != 0 && (!stone || ItemKind{stone->type} != ItemKind::UPGRADE_SUB_STONE)))
    return world.Refuse(client, request, Refusal::NotUsable);
  // The hero needs the level for the piece that comes out, not only for the one that goes in.
  if (client.player->Leader().Level() < equipmentTable.Row(step->upgrade_id).item_equiplevel)
    return world.Refuse(client, request, Refusal::LevelTooLow);

  // Zeros stand for empty material slots. If they stayed, the comparison of the two sizes below
  // would refuse a request with fewer materials.
  std::vector<std::uint64_t> used(addedIds.begin(), addedIds.end());
  std::erase(used, 0);
  // Holds copies of the materials, because `Turn` needs their levels after `Trade` has taken them
  // from the bag.
  const auto added = bag.Spares(used);
  if (added.size() != used.size()) return world.Refuse(client, request, Refusal::ItemLocked);
  std::vector<ItemAmount> price{
      ItemAmount(WealthType::Gold, step->upgrade_goldCost),
      ItemAmount(step->upgrade_stone_id, static_cast<std::uint64_t>(step->upgrade_stone_value))};
  if (stone) price.emplace_back(stoneId);
  if (!Trade(world, client, request, {.price = std::move(price), .spares = std::move(used)})) return;

  Receive_Inven_Equip_Upgrade answer(SM_INVEN_EQUIP_UPGRADE);
  // Must come after the payment, since a failed trade has to leave the piece as it was.
  Turn(piece, *step, stone, added, answer.info);
  answer.info.item_DB_index = id;
  answer.info.upgradeStoneItem_id = static_cast<std::uint32_t>(step->upgrade_stone_id);
  answer.info.upgradeStoneItem_value = static_cast<std::uint16_t>(bag.Count(answer.info.upgradeStoneItem_id));
  answer.info.resourceItem_DB_index = addedIds;
  answer.info.final_gold = client.player->Leader().purse.Amount(WealthType::Gold);
  world.Send(client, answer);
  ShowEquipment(world, client);
  // By now `itemID` is the id of the new grade.
  AnnounceCombining(world, *client.player, piece.itemID);
  if (ItemKind{piece.equipType} == ItemKind::WEAPON)
    CountFor(world, *client.player, eQuestIdTutorial::WEAPON_COMBINE);
}

void MakeNextGrade(WorldService& world, WorldClient& client,
                   const Request_Inven_Count_UpgradeItem_Combine& request) {
  const auto& [id, count] = request.info;
  const auto* row = upgradeItemTable->GetData(static_cast<std::int32_t>(id));
  if (!row || row->upgrade_id == 0 || count == 0) return world.Refuse(client, request, Refusal::NotUsable);
  // `count` is the number of products, not of materials. With an `upgrade_amount` of 3, a count of
  // 5 takes 15 stones and gives 5. Both factors are widened first, so that the product is
  // calculated in 64 bits.
  const auto times = [count](std::int32_t each) {
    return std::uint64_t{count} * static_cast<std::uint64_t>(each);
  };
  if (!Trade(world, client, request,
             {.price = {ItemAmount(id, times(row->upgrade_amount)),
                        ItemAmount(WealthType::Gold, times(row->upgrade_goldcost))},
              .goods = {ItemAmount(row->upgrade_id, count)}}))
    return;
  const Hero& hero = client.player->Leader();
  const auto made = static_cast<std::uint32_t>(row->upgrade_id);
  Receive_Inven_Count_UpgradeItem_Combine answer(SM_INVEN_COUNT_UPGRADEITEM_COMBINE);
  answer.info = {id, static_cast<std::uint16_t>(hero.bag.Count(id)), made,
                 static_cast<std::uint16_t>(hero.bag.Count(made)), hero.purse.Amount(WealthType::Gold)};
  world.Send(client, answer);
  AnnounceGem(world, *client.player, row->upgrade_id);
}

// Combines as many as possible of each grade, from the requested one up.
void MakeAllGrades(WorldService& world, WorldClient& client,
                   const Request_Inven_Count_UpgradeItem_AutoCombine& request) {
  // Works out the net change of each grade, so that stones made on the way needn't be in the bag.
  // Say three make one, and the bag has 10 of the first grade and 2 of the second. The first step
  // uses 9 and makes 3. The second has 2 + 3 = 5, makes 1 and leaves 2, so its amount doesn't
  // change. The trade takes 9 of the first grade and gives 1 of the third.
  std::vector<ItemAmount> price, goods;
  std::uint64_t made = 0, gold = 0;
  for (const auto* row = upgradeItemTable->GetData(static_cast<std::int32_t>(request.info.item_id));
       row && row->upgrade_id > 0; row = upgradeItemTable->GetData(row->upgrade_id)) {
    const auto each = static_cast<std::uint64_t>(row->upgrade_amount);
    const auto held =
        static_cast<std::uint64_t>(client.player->Leader().bag.Count(static_cast<std::uint32_t>(row->id)));
    const std::uint64_t next = (held + made) / each, left = held + made - next * each;
    if (left < held) price.emplace_back(row->id, held - left);
    if (left > held) goods.emplace_back(row->id, left - held);
    made = next;
    gold += made * static_cast<std::uint64_t>(row->upgrade_goldcost);
    // The loop ends before the highest grade, whose own `upgrade_id` is 0, so its stones are added
    // here.
    const auto* last = upgradeItemTable->GetData(row->upgrade_id);
    if (made > 0 && last && last->upgrade_id == 0) goods.emplace_back(last->id, made);
  }
  // Must be checked before the gold is added. Until then the list is empty exactly if nothing can
  // be made.
  if (price.empty()) return world.Refuse(client, request, Refusal::NotOwned);
  price.emplace_back(WealthType::Gold, gold);
  if (!Trade(world, client, request, {.price = std::move(price), .goods = std::move(goods)})) return;
  Receive_Inven_Count_UpgradeItem_AutoCombine answer(SM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE);
  answer.info = {request.info.item_id, client.player->Leader().purse.Amount(WealthType::Gold)};
  world.Send(client, answer);
}

const WorldFeature combining([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_UPGRADE, Combine);
  world.On(CM_INVEN_COUNT_UPGRADEITEM_COMBINE, MakeNextGrade);
  world.On(CM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE, MakeAllGrades);
});

} // namespace
} // namespace practice
