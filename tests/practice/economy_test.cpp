// Follows all trades of the tables and wares: none may give back more than it costs, and whatever a window
// asks for must have a source, and the sources that windows name must be true.
#include <set>

#include "features/crafting/material_popup.h"
#include "kit/headless_game.h"
#include "practice/market/market.h"
#include "practice/player/bag.h"
#include "practice/player/hero.h"
#include "practice/realm.h"
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/shop_tables.h"

using practice::equipmentTable;
using practice::ItemAmount;
using practice::materialTable;
using practice::upgradeItemTable;

namespace {

// Rows live in these tables for the whole run. The const pointers that the helpers hand out and
// keep in their maps point into them.
const practice::Table<TableDataNormal_MakeItem> recipeTable("Kestrix/Normal_MakeItem");
const practice::TwoKeyTable<TableDataEventRoulette> wheelTable("Kestrix/Event_Roulette");
const practice::Table<TableDataGachaPackageReward> boxTable("Kestrix/GachaPackage_Reward");
const practice::TwoKeyTable<TableDataJournalItemList> journalTable("Kestrix/Journal_Item_List");
const practice::TwoKeyTable<TableDataLevelUpExpWarUnit> unitTable("Common/LevelUpExp_WarUnit");
const practice::Table<TableDataQuestMMO> questTable("Kestrix/MMO_Quest");

// Currencies are held as plain ints because they share one id space with items here. A price map
// can thus hold gold next to materials, and GainsFrom treats both alike.
constexpr auto gold = static_cast<int>(WealthType::Gold), crystal = static_cast<int>(WealthType::Crystal),
               guildPoint = static_cast<int>(WealthType::GuildPoint);

// One exchange: all of price is given and all of goods comes back. Both maps are keyed by item or
// currency id. AddRecipes and AddUses fill the struct by position, so the order of name, price and
// goods must stay.
struct Deal {
  std::string name;
  std::map<int, double> price{}, goods{}; // amounts by item; goods won by chance with their average
  bool isEndless = true; // false if a player can make it only once
};

// Only names failures, so an id found in none of the three tables, such as that of a skill book,
// comes back as its digits and not as an error.
std::string NameOf(int id) {
  if (const auto* row = materialTable->GetData(id)) return row->name_eng;
  if (const auto* row = upgradeItemTable->GetData(id)) return row->name_eng;
  if (const auto* row = equipmentTable->GetData(id)) return row->name_eng;
  return std::to_string(id);
}

// The equipment table also holds rows of other product types, which are dropped here. The list is
// copied by auto, so erasing from it leaves the table's own list whole.
std::vector<const TableDataBaseItem*> Pieces() {
  auto rows = equipmentTable->GetDatas();
  std::erase_if(rows,
                [](const auto* row) { return ProductTypeById(row->reference_id) != ProductType::Equip; });
  return rows;
}

// Turns shop wares into deals, one for each ware, with exactly one price. EachItemIsAskedFor
// relies on that single price.
void AddWares(std::vector<Deal>& deals) {
  // Category numbers are tried one by one below this bound. A ware in category 1100 or above would
  // escape all tests that build on AddWares.
  constexpr std::uint16_t categories = 1100;
  for (std::uint16_t category = 0; category < categories; ++category) {
    for (const practice::Ware* ware : practice::WaresOf(category)) {
      // A ware has to pass all four conditions to become a deal. One that is skipped here counts
      // neither as a trade nor as a source of its item.
      if (ware->won > 0 || ware->scene != 0 || ware->isOfKw || ware->choiceOf != 0) continue;
      // A limit with limitDays still counts as endless, a limit without it doesn't: limit 3 with
      // limitDays 7 is endless, limit 3 with limitDays 0 is not, and GainsFrom then ignores the
      // deal.
      Deal deal{.name = fmt::format("ware {}", ware->id),
                .isEndless = ware->limit == 0 || ware->limitDays > 0};
      deal.price[ware->price.id] = static_cast<double>(ware->price.count);
      // The same item may stand in several parts of a package, so amounts are added up.
      for (const ItemAmount& part : ware->contents) deal.goods[part.id] += static_cast<double>(part.count);
      // A package gives its contents and not its own item. For other wares a count of 0 means one
      // piece, which also keeps later divisions by the amount possible.
      if (!ware->IsPackage()) deal.goods[ware->item] = std::max(ware->count, 1u);
      // This creates the mileage entry even when the ware brings none. That is one reason why the
      // loops which divide by an amount skip goods with a count of 0.
      deal.goods[static_cast<int>(WealthType::Mileage)] += practice::MileageOf(*ware);
      deals.push_back(std::move(deal));
    }
  }
}

// Adds crafting recipes that are switched on, and the combining of upgrade items into the next
// one.
void AddRecipes(std::vector<Deal>& deals) {
  for (const auto* row : recipeTable->GetDatas()) {
    if (row->OnOff == 0) continue;
    Deal deal{.name = "recipe for " + NameOf(row->Item_Idx)};
    // Costs and materials are added with += because one id may fill several slots. Assigning would
    // lose all but the last and make the recipe look cheaper than it is.
    deal.price[row->Cost_Idx] += row->Cost_Value;
    if (row->SecCost_Idx > 0) deal.price[row->SecCost_Idx] += row->SecCost_Value;
    for (std::size_t i = 0; i < row->Material_idx.size(); ++i) {
      if (row->Material_idx[i] != 0) deal.price[row->Material_idx[i]] += row->Material_value[i];
    }
    // The price is paid at each attempt, so goods hold the average yield. With a success rate of
    // one half, an extra chance of one tenth for a double yield and Item_Value 1, that is 1 * 0.5
    // * 1.1 = 0.55 items.
    const double rate = double(row->Success_Rate) / practice::certain;
    deal.goods[row->Item_Idx] = row->Item_Value * rate * (1 + double(row->Psuccess_Rate) / practice::certain);
    deals.push_back(std::move(deal));
  }
  for (const auto* row : upgradeItemTable->GetDatas()) {
    // An upgrade_id of 0 ends the chain. Otherwise upgrade_amount pieces and the gold cost give
    // exactly one piece of the next item, without any chance of failure.
    if (row->upgrade_id != 0)
      deals.push_back({"combining " + row->name_eng,
                       {{row->id, row->upgrade_amount}, {gold, row->upgrade_goldcost}},
                       {{row->upgrade_id, 1}}});
  }
}

// Adds the deals in which a player sells, opens, takes apart or exchanges an item.
void AddUses(std::vector<Deal>& deals) {
  // Each use gives up a single kind of item, so the price map has one entry. The count is 1 except
  // for donations, which are made in fixed steps.
  const auto add = [&deals](std::string_view act, int item, std::map<int, double> goods, double count = 1) {
    deals.push_back({fmt::format("{} {}", act, NameOf(item)), {{item, count}}, std::move(goods)});
  };
  for (const auto* row : Pieces()) {
    const int id = row->reference_id;
    // The seller gets 95 percent of the least price allowed, but at least 1 crystal: 10 brings
    // 9.5, while 1 would bring 0.95 and is raised to 1.
    constexpr double afterFee = 0.95;
    add("selling", id, {{gold, row->price}});
    add("offering", id, {{crystal, std::max(1.0, double(practice::LeastPrice(id)) * afterFee)}});
    // Between the least and the greatest amount the middle is taken as the average: 1 to 4 pieces
    // count as 2.5.
    if (row->disassemble_item != 0)
      add("taking apart", id,
          {{row->disassemble_item, (row->disassemble_count_min + row->disassemble_count_max) / 2.0}});
  }
  for (const auto* row : upgradeItemTable->GetDatas()) add("selling", row->id, {{gold, row->price}});
  for (const auto* row : materialTable->GetDatas()) {
    // Sell_Type 1 marks what merchants don't buy. NoVoucherCanBeSoldForAPittance relies on the
    // same value.
    if (row->Sell_Type != 1) add("selling", row->id, {{gold, row->cost_gold}});
    if (ItemKind{row->type} == ItemKind::GUILD_POINT_ITEM)
      add("using", row->id, {{guildPoint, row->consum_value}});
    // Everything below in this loop is for skill book materials only. A new use for other kinds
    // has to go above this line.
    if (ItemKind{row->type} != ItemKind::SKILL_BOOK_MATERIAL) continue;
    // Reading gives one book, each equally likely. With 50 books in the table, each counts as 0.02
    // of a book.
    std::map<int, double> books;
    for (const int book : practice::skillBookTable->GetIDList())
      books[book] = 1.0 / practice::skillBookTable->GetCount();
    add("reading", row->id, books);
  }
  for (const auto* row : practice::skillBookTable->GetDatas())
    add("selling", row->reference_id, {{gold, row->sell_value}});
  std::map<int, std::map<int, double>> boxes;
  // All rows of a group are added up in full, not as chances, so a box gives everything listed
  // under its id.
  for (const auto* row : boxTable->GetDatas()) boxes[row->group_id][row->item_id] += row->item_count;
  for (const auto& [box, contents] : boxes) {
    // A group whose id is no material makes no deal. FoundAt reads such a table group by number
    // instead.
    if (materialTable->GetData(box)) add("opening", box, contents);
  }
  // The row is used without a check, so both ids of each gift must exist in the variable table.
  const auto value = [](int variable) { return practice::variables->GetData(variable)->value; };
  for (const auto& [currency, gift] :
       {std::pair(gold, VariableId::giftOfGold), {crystal, VariableId::giftOfCrystals}})
    add("donating", currency, {{guildPoint, value(gift.points)}}, value(gift.step));
}

// Wheels that cost items. Those that cost crystals return a part of them.
void AddWheels(std::vector<Deal>& deals) {
  std::map<int, std::vector<const TableDataEventRoulette*>> wheels;
  // Rows without a condition item are left out, since a wheel that costs nothing would have no
  // price to compare with.
  for (const auto* row : wheelTable->GetAllList()) {
    if (row->conditionItemID != 0) wheels[row->reference_id].push_back(row);
  }
  for (const auto& [id, prizes] : wheels) {
    Deal deal{.name = fmt::format("wheel {}", id)};
    // The price is read from the first row only, so all rows of a wheel must agree on it.
    deal.price[prizes[0]->conditionItemID] = prizes[0]->conditionItemCount;
    // Each row is equally likely. On a wheel of 8 rows, a prize of 40 counts as 5 for each turn,
    // and rows with the same prize add up.
    for (const auto* prize : prizes)
      deal.goods[prize->resultId] += double(prize->resultValue) / double(prizes.size());
    deals.push_back(std::move(deal));
  }
}

// Lets crystals buy one of anything at the trader's price. Together with AddUses this closes the
// circle: what a trader sells must not bring more crystals when it is offered, sold or taken
// apart.
void AddTraders(std::vector<Deal>& deals) {
  const auto add = [&deals](int item) {
    deals.push_back(
        {"a trader's " + NameOf(item), {{crystal, double(practice::TradersPrice(item))}}, {{item, 1}}});
  };
  for (const auto* row : Pieces()) add(row->reference_id);
  for (const int id : materialTable->GetIDList()) add(id);
  for (const int id : upgradeItemTable->GetIDList()) add(id);
  for (const int id : practice::skillBookTable->GetIDList()) add(id);
}

// Returns the trades that give back more than they cost, to a player who begins with nothing but the
// currency. Reckons in it what each item costs at least, and what it fetches at most.
std::set<std::string> GainsFrom(int currency, const std::vector<Deal>& deals) {
  // Absorbs rounding in sums of doubles. It also lets the loop end, since changes below 0.01
  // percent don't ask for another pass.
  constexpr double tolerance = 1.0001;
  // Both maps reckon in units of the currency. An id that is absent from cost can't be bought yet
  // from that currency; one absent from worth counts as worth nothing.
  std::map<int, double> cost{{currency, 1}}, worth{{currency, 1}};
  // Adds up count times value, leaving out ids that have no value yet and the one given as
  // `without`.
  const auto sum = [](const std::map<int, double>& parts, const std::map<int, double>& each,
                      int without = 0) {
    double total = 0;
    for (const auto& [id, count] : parts) {
      if (id != without && each.contains(id)) total += count * each.at(id);
    }
    return total;
  };
  std::set<std::string> gains;
  // Each pass can lower costs and raise worths, which opens up further deals, until a pass changes
  // nothing. It has to stop at the first gain too: a circle that gains would push the numbers on
  // without end.
  for (bool hasChanged = true; hasChanged && gains.empty();) {
    hasChanged = false;
    for (const Deal& deal : deals) {
      if (!deal.isEndless) continue;
      const auto isKnown = [&cost](const auto& part) { return cost.contains(part.first); };
      // The goods can be had only if every part of the price can. Deals whose price isn't
      // reachable yet wait for a later pass.
      if (std::ranges::all_of(deal.price, isKnown)) {
        const double paid = sum(deal.price, cost);
        // With 100 paid, goods worth 100.005 still pass, while goods worth 100.02 are reported as
        // a gain.
        if (sum(deal.goods, worth) > paid * tolerance) gains.insert(deal.name);
        for (const auto& [id, count] : deal.goods) {
          if (count == 0) continue;
          // What one piece costs once the other goods are cashed in. If 100 buys 4 pieces and
          // other goods worth 20, each costs (100 - 20) / 4 = 20. It never falls below 0.
          const double each = std::max(0.0, paid - sum(deal.goods, worth, id)) / count;
          // try_emplace leaves an existing cost alone, so `known` is either the old value to
          // compare with or the one just put in.
          const auto [known, isNew] = cost.try_emplace(id, each);
          hasChanged |= isNew || each * tolerance < known->second;
          known->second = std::min(known->second, each);
        }
      }
      // Now the other way round: what one piece of the price brings. If 2 pieces and 10 gold give
      // goods worth 50, each piece is worth (50 - 10) / 2 = 20.
      for (const auto& [id, count] : deal.price) {
        // The item itself needs no known cost, but everything that must be paid along with it
        // does.
        const auto isOther = [&](const auto& part) { return part.first == id || cost.contains(part.first); };
        if (!std::ranges::all_of(deal.price, isOther)) continue;
        const double each = (sum(deal.goods, worth) - sum(deal.price, cost, id)) / count;
        // worth[id] starts at 0 when it is new, so a use that loses money changes nothing and the
        // item stays worth 0.
        hasChanged |= each > worth[id] * tolerance;
        worth[id] = std::max(worth[id], each);
      }
    }
  }
  return gains;
}

// A line of any table, as texts.
struct Line : ITableData {
  std::vector<std::string> cells;
  void Columns(Cells& line) override { line.Rest(0, cells); }
};

// Returns all numbers in the table, or in those of its lines that have the text `only`.
std::set<int> NumbersIn(std::string_view table, const std::string& only = "") {
  std::set<int> numbers;
  for (const auto* line : practice::Table<Line>(table)->GetDatas()) {
    // The text must fill a whole cell of the line. A part of a cell doesn't count.
    if (!only.empty() && std::ranges::count(line->cells, only) == 0) continue;
    for (const std::string& cell : line->cells) numbers.insert(std::atoi(cell.c_str()));
  }
  return numbers;
}

// Returns all items that players find, win or get for something other than a trade.
std::set<int> Gifts() {
  // Raw numbers from the tables, kept apart from gifts until they are matched against real item
  // ids.
  std::set<int> numbers;
  for (const std::string_view table :
       {"Kestrix/DropItem_Group", "Kestrix/World_Gimmick", "Kestrix/StageResult", "Kestrix/StageResult_Trial",
        "Kestrix/StageResult_DayDungeon", "Kestrix/StageResult_Seal", "Kestrix/Attend_Normal",
        "Kestrix/Attend_continue", "Kestrix/GachaPackage_Reward"})
    numbers.merge(NumbersIn(table));
  std::set<int> gifts;
  for (const auto* quest : questTable->GetDatas()) {
    // Quest rewards come as ids already, so they skip the filter below. That is also how skill
    // books can get in, as their list isn't among those matched.
    for (const QuestReward& reward : quest->Rewards()) gifts.insert(reward.id);
  }
  const auto add = [&](const std::vector<int>& ids) {
    std::ranges::copy_if(ids, std::inserter(gifts, gifts.end()),
                         [&numbers](int id) { return numbers.contains(id); });
  };
  for (const auto* ids :
       {&materialTable->GetIDList(), &upgradeItemTable->GetIDList(), &equipmentTable->GetIDList()})
    add(*ids);
  return gifts;
}

// Returns what heroes of all classes find at a place of the map: by hunting there, or by gathering.
std::set<int> FoundAt(int place) {
  const practice::TwoKeyTable<TableDataBaseMapObject> places("Kestrix/BaseMapObject");
  const practice::Table<TableDataMMOResult> lootTable("Kestrix/MMOResult");
  const auto* object = places->GetDataTwoKey(place);
  if (!object) return {};
  const auto* loot = lootTable->GetData(object->monster_id);
  // An object without a loot row is one for gathering. Its finds are the numbers on the gimmick
  // lines that bear its name, without the change to each class.
  if (!loot) return NumbersIn("Kestrix/World_Gimmick", object->name);
  constexpr int boxOfEquipment = 101; // every monster may leave a bead for it
  std::set<int> found, ofAllClasses;
  for (const auto* row : boxTable->GetDatas()) {
    if (row->group_id == boxOfEquipment) found.insert(row->item_id);
  }
  // Each entry of DropItems names a group of choices, and all choices count as found, however rare
  // they are.
  for (const int group : loot->DropItems) {
    for (const auto* choice : practice::dropGroupTable->GetDatas(group)) found.insert(choice->productID);
  }
  // Equipment is listed in one form but found in that of the hero's class, so the result holds the
  // variants for all classes.
  for (const E_CHARACTER heroClass : practice::heroClasses) {
    const practice::Hero hero(static_cast<std::int32_t>(heroClass));
    for (const int id : found) ofAllClasses.insert(hero.VariantOf(id));
  }
  return ofAllClasses;
}

// Returns true if the source, which a window names for the item, really has it.
bool HasSource(DROP_TYPE type, int value, int item) {
  // This dungeon value stands for the story stages. All others are looked up among the day
  // dungeons.
  constexpr int story = 12;
  // Looked up only for recipes, since value is no recipe id for the other types.
  const auto* recipe = type == DROP_TYPE::MAKEITEM ? recipeTable->GetData(value) : nullptr;
  switch (type) {
    case DROP_TYPE::MOVE:
      return FoundAt(value).contains(item);
    case DROP_TYPE::DUNGEON:
      return NumbersIn(value == story ? "Kestrix/StageResult" : "Kestrix/StageResult_DayDungeon")
          .contains(item);
    case DROP_TYPE::MAKEITEM:
      return recipe && recipe->Item_Idx == item;
    case DROP_TYPE::SHOPCATEGORY:
      return std::ranges::any_of(practice::WaresOf(static_cast<std::uint16_t>(value)),
                                 [item](const auto* ware) { return ware->item == item; });
    case DROP_TYPE::DESCRIPTION: // rewards of missions
      return NumbersIn("Kestrix/Daily_Quest").contains(item);
  }
  return false;
}

class Economy : public HeadlessGame {};

// At the best grade, and if the hero hunts on as long as that pays.
TEST_F(Economy, NoQuestBringsTwoLevelsAtOnce) {
  constexpr int firstLevel = 5; // the very first quests bring newcomers to this level
  const practice::Table<TableDataQuestOverType> overTable("Kestrix/MMO_Quest_OverType");
  for (const TableDataQuestMMO* quest : questTable->GetDatas()) {
    const bool asksForLevel = QuestTitleType{quest->questType} == QuestTitleType::LEVELUP;
    // A quest that asks for a level is finished at that level, not at the one where it was
    // offered, so the higher of the two counts.
    const int level = std::max(quest->quest_level, asksForLevel ? quest->count_condition : 0);
    if (level < firstLevel) continue;
    // The best grade and, where the quest has an overtime row, the most that further hunting adds
    // make the worst case.
    int exp = std::ranges::max(quest->gradeRewardExp);
    if (const auto* over = overTable->GetData(quest->OverRefID))
      exp = over->Total(exp, over->ExpRates(), {.step = 3, .isMost = true});
    // For level 5 the limit is the experience between levels 6 and 7. A hero just short of level 6
    // then reaches 6 but can't reach 7 with the same reward.
    EXPECT_LE(exp, practice::ExpOfLevel(level + 2) - practice::ExpOfLevel(level + 1)) << quest->questID;
  }
}

} // namespace

TEST_F(Economy, NoTradeGains) {
  std::vector<Deal> deals;
  // All kinds of trades go into one list, because a gain may need several of them in a row, such
  // as buying, crafting and then selling.
  for (const auto add : {AddWares, AddRecipes, AddUses, AddWheels, AddTraders}) add(deals);
  // Each currency gets its own run, since GainsFrom reckons everything in the one the player
  // begins with. On failure the set prints the names of the trades.
  for (const WealthType currency : {WealthType::Gold, WealthType::Crystal, WealthType::GuildPoint,
                                    WealthType::Mileage, WealthType::PKGold, WealthType::Cash})
    EXPECT_EQ(GainsFrom(static_cast<int>(currency), deals), std::set<std::string>());
}

// Compares with the lowest gold prices at which the shop always sells the contents.
TEST_F(Economy, NoBoxCostsMoreThanItsContents) {
  std::vector<Deal> wares;
  AddWares(wares);
  std::map<int, double> prices;
  for (const Deal& ware : wares) {
    if (!ware.isEndless || !ware.price.contains(gold)) continue;
    for (const auto& [id, count] : ware.goods) {
      if (count == 0) continue;
      // The whole price is laid on each good in turn. 100 gold for 5 pieces makes 20 each, and
      // what else a package holds isn't deducted, so a package can only set too high a price.
      const double each = ware.price.at(gold) / count;
      const auto [known, isNew] = prices.try_emplace(id, each);
      known->second = std::min(known->second, each);
    }
  }
  // Boxes may hold gold itself, which is worth exactly its amount.
  prices[gold] = 1;
  std::map<int, double> worth; // by box
  for (const auto* row : boxTable->GetDatas()) {
    // Only boxes that the shop sells for gold are weighed. Contents without a gold price are
    // entered as 0 and add nothing, which makes the test stricter.
    if (prices.contains(row->group_id)) worth[row->group_id] += row->item_count * prices[row->item_id];
  }
  // Without this the test would pass without comparing anything if no box had a gold price.
  EXPECT_FALSE(worth.empty());
  for (const auto& [box, value] : worth) EXPECT_LE(prices[box], value) << NameOf(box);
}

// The market's traders don't count: they come late, ask for much, and sell whatever exists.
TEST_F(Economy, WhateverIsAskedForHasASource) {
  // Uses are kept apart because they only serve as sources. Their prices would mark everything
  // that can be sold as asked for.
  std::vector<Deal> deals, uses;
  for (const auto add : {AddWares, AddRecipes}) add(deals);
  AddUses(uses);
  std::set<int> sources = Gifts();
  for (const auto* list : {&deals, &uses}) {
    for (const Deal& deal : *list) {
      for (const auto& [id, count] : deal.goods) sources.insert(id);
    }
  }
  // Equipment is changed to that of the hero's class.
  const std::vector<int> found(sources.begin(), sources.end());
  for (const E_CHARACTER heroClass : practice::heroClasses) {
    const practice::Hero hero(static_cast<std::int32_t>(heroClass));
    for (const int id : found) sources.insert(hero.VariantOf(id));
  }

  // Later lines overwrite earlier ones, so a message names the last one that asks for the item.
  std::map<int, std::string> wanted; // by whom
  for (const auto* row : materialTable->GetDatas()) wanted[row->id] = "bags";
  for (const auto* row : upgradeItemTable->GetDatas()) wanted[row->id] = "bags";
  for (const Deal& deal : deals) {
    for (const auto& [id, count] : deal.price) wanted[id] = deal.name;
  }
  for (const auto* entry : journalTable->GetAllList()) wanted[entry->itemId] = "the item journal";
  for (const auto* unit : unitTable->GetAllList()) wanted[unit->material_id] = "a guild's unit";
  // Collected first and compared once, so that one failure lists everything without a source.
  std::vector<std::string> missing;
  for (const auto& [id, who] : wanted) {
    if (!practice::Purse::IsCurrency(id) && !sources.contains(id))
      missing.push_back(fmt::format("{} ({}), for {}", NameOf(id), id, who));
  }
  EXPECT_EQ(missing, std::vector<std::string>());
}

// Items of these kinds do nothing by themselves: something has to ask for them.
TEST_F(Economy, EachItemIsAskedFor) {
  using enum ItemKind;
  const std::set<ItemKind> passive{MATERIAL,        MAKEITEM_RUNE,        TICKET_ENTER,        TICKET_WEALTH,
                                   STELE_RAIDSLATE, TICKET_RAIDSLATE,     ITEM_RESTORE_TICKET, SUMMON_ITEM,
                                   SUMMON_LEVELUP,  TICKET_SELECT_ITEM_A, TICKET_SELECT_ITEM,  WARUNIT_MERC,
                                   WARUNIT_BOSS,    WARUNIT_TOWER};
  // Listed by hand, as none of the tables searched below has to name them.
  constexpr std::array megaphones{55100077, 55100078};
  std::set<int> wanted(megaphones.begin(), megaphones.end());
  for (const std::string_view table :
       {"Kestrix/System_Variable", "Kestrix/DungeonManagement", "Kestrix/MMO_BossRaid",
        "Kestrix/BaseInfo_Vehicle", "Kestrix/LevelUpInfo_Vehicle", "Common/LevelUpExp_WarUnit"})
    wanted.merge(NumbersIn(table));
  std::vector<Deal> deals;
  AddWares(deals);
  // Safe to take the first entry, as AddWares gives each deal exactly one price.
  for (const Deal& deal : deals) wanted.insert(deal.price.begin()->first);
  // Recipes that are switched off count here too. Empty slots only add 0 to the set.
  for (const auto* recipe : recipeTable->GetDatas()) {
    wanted.insert(recipe->Material_idx.begin(), recipe->Material_idx.end());
    wanted.insert({recipe->protect_ItemId, recipe->Success_ItemId, recipe->Success_ItemId_2});
  }
  for (const auto* item : materialTable->GetDatas()) {
    if (passive.contains(ItemKind{item->type})) EXPECT_TRUE(wanted.contains(item->id)) << item->name_eng;
  }
}

TEST_F(Economy, WhatMerchantsWantCannotBeTakenApart) {
  for (const auto* piece : Pieces()) {
    if (ItemVariety{piece->item_variety} == ItemVariety::SELL)
      EXPECT_EQ(piece->disassemble_item, 0) << piece->name_eng;
  }
}

// A merchant pays 10 gold for a voucher that brings 10,000 in the shop.
TEST_F(Economy, NoVoucherCanBeSoldForAPittance) {
  constexpr std::uint16_t tickets = 21;
  for (const practice::Ware* ware : practice::WaresOf(tickets)) {
    // Prices that are no material, such as currencies, are passed over.
    if (const auto* voucher = materialTable->GetData(ware->price.id))
      EXPECT_EQ(voucher->Sell_Type, 1) << voucher->name_eng;
  }
}

TEST_F(Economy, ItemsComeFromWhereWindowsSay) {
  for (const auto* row : materialTable->GetDatas()) {
    // GuildType and GuildValue belong together by index, and a type of 0 is an empty slot.
    for (std::size_t i = 0; i < row->GuildType.size(); ++i) {
      if (row->GuildType[i] != 0)
        EXPECT_TRUE(HasSource(DROP_TYPE{row->GuildType[i]}, row->GuildValue[i], row->id))
            << row->name_eng << ", source " << i + 1;
    }
  }
  // A recipe takes pieces that another recipe makes, or that the shop sells in the form for another class.
  constexpr std::uint16_t equipment = 11;
  std::set<int> pieces;
  for (const auto* recipe : recipeTable->GetDatas()) {
    // Only recipes that are switched on and have an Npc_Id of 0 count as makers of a piece.
    if (recipe->OnOff != 0 && recipe->Npc_Id == 0) pieces.insert(recipe->Item_Idx);
  }
  for (const E_CHARACTER heroClass : practice::heroClasses) {
    const practice::Hero hero(static_cast<std::int32_t>(heroClass));
    for (const auto* ware : practice::WaresOf(equipment)) pieces.insert(hero.VariantOf(ware->item));
  }
  // Materials that aren't equipment pass at once, and so do empty slots.
  for (const auto* recipe : recipeTable->GetDatas()) {
    for (const int id : recipe->Material_idx)
      EXPECT_TRUE(!equipmentTable->GetData(id) || pieces.contains(id)) << NameOf(id);
  }
  const practice::Table<TableDataDropLink> links("Kestrix/Drop_Link");
  for (const auto* entry : journalTable->GetAllList()) {
    const auto* piece = equipmentTable->GetData(entry->itemId);
    if (!piece || piece->dropitem_link == 0) continue;
    // Every linked place has to yield the piece, not just one of them.
    for (const auto* link : links->GetDatas(piece->dropitem_link))
      EXPECT_TRUE(FoundAt(link->base_map_object_id).contains(entry->itemId))
          << piece->name_eng << " at place " << link->base_map_object_id;
  }
}

TEST_F(Economy, NoRecipeTakesARuneThatCannotHelp) {
  for (const auto* row : recipeTable->GetDatas()) {
    // Where success is certain, no rune can add to it. The sum checks all three slots at once,
    // with 0 for an empty one.
    if (row->Success_Rate >= practice::certain)
      EXPECT_EQ(row->Success_ItemId + row->Success_ItemId_2 + row->protect_ItemId, 0) << row->reference_id;
    // The protecting rune only spares equipment and books.
    if (std::ranges::all_of(row->Material_idx,
                            [](std::int32_t id) { return id == 0 || practice::Bag::IsStacked(id); }))
      EXPECT_EQ(row->protect_ItemId, 0) << row->reference_id;
  }
}

TEST_F(Economy, EachRecipeOnTheListCanBeMade) {
  // Only recipes that are switched on are held to this; a negative MakeLimit is allowed for the
  // others.
  for (const auto* row : recipeTable->GetDatas())
    EXPECT_TRUE(row->OnOff == 0 || row->MakeLimit >= 0) << row->reference_id;
}

// Equipment that a failure uses up can be restored. Books can't.
TEST_F(Economy, CraftingFromBooksNeverFails) {
  for (const auto* row : recipeTable->GetDatas()) {
    if (std::ranges::any_of(row->Material_idx,
                            [](std::int32_t id) { return practice::skillBookTable->GetData(id) != nullptr; }))
      EXPECT_EQ(row->Success_Rate, practice::certain) << row->reference_id;
  }
}
