#include "gear/items/using_up.h"

#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/questions.h"

using CommonClass::ItemInfo;

namespace {

constexpr int heroicGrade = 4, highGrade = 5;
constexpr std::size_t mostNames = 3; // a question has no room for more

// Lists what the player has added to the item: levels, options, sockets and gems.
std::string Gains(const BaseEquipItem& piece) {
  std::string gains;
  const auto add = [&gains](std::string_view key, std::size_t count, std::size_t usual = 0) {
    if (count > usual) gains += (gains.empty() ? "" : ", ") + Text(key, count);
  };
  add("IDS_UseUp_Level", static_cast<std::size_t>(piece.ItemLevel), 1);
  add("IDS_UseUp_Options", piece.RandomAbility.size());
  add("IDS_UseUp_Sockets", static_cast<std::size_t>(piece.QualityGrade));
  add("IDS_UseUp_Gems", static_cast<std::size_t>(piece.UseItemGemSlot()));
  return gains;
}

// Returns the level from which the hero can wear a piece that is worth keeping until then, or 0.
std::int32_t KeptForLevel(const ItemInfo& item) {
  const auto* row = item.grade >= heroicGrade ? EquipmentRow(item.GetTableID()) : nullptr;
  const bool isForHero = row && (row->job == 0 || row->job == UserInfo::instance().Account().LeaderCharater);
  return isForHero ? WornFrom(item.GetTableID()) : 0;
}

// A costume counts as precious whatever its grade, because each one is sold only once.
bool IsPrecious(const ItemInfo& item) {
  if (!item.equip_item) return item.skill_book != nullptr;
  return item.isCostume || item.grade >= highGrade || KeptForLevel(item) > 0 ||
         item.equip_item->enchant_level > 0 || !Gains(*item.equip_item).empty();
}

std::string Describe(const ItemInfo& item) {
  std::string line = GameItem::GetItemName(item.GetProductType(), item.GetTableID());
  if (!item.equip_item) return line;
  if (item.equip_item->enchant_level > 0) line += fmt::format(" +{}", item.equip_item->enchant_level);
  std::string notes = Gains(*item.equip_item);
  if (const std::int32_t level = KeptForLevel(item); level > 0)
    notes = Text("IDS_UseUp_KeptForLevel", level) + (notes.empty() ? "" : ", ") + notes;
  return notes.empty() ? line : fmt::format("{} ({})", line, notes);
}

// Returns a rough measure of what a precious item is worth to the player, to find the one that he would miss
// most. A grade counts as much as a few enchant levels.
int WorthOf(const ItemInfo& item) {
  constexpr int ofGrade = 3;
  const int worth = ofGrade * item.grade;
  if (!item.equip_item) return worth;
  const BaseEquipItem& piece = *item.equip_item;
  return worth + piece.enchant_level + static_cast<int>(piece.RandomAbility.size()) + piece.QualityGrade +
         piece.UseItemGemSlot();
}

} // namespace

std::string NamesOfPrecious(const SharedItems& items) {
  SharedItems precious;
  std::ranges::copy_if(items, std::back_inserter(precious),
                       [](const SharedItem& item) { return IsPrecious(*item); });
  GameItem::SortItems(precious, &GameItem::CompareItem);
  std::ranges::stable_sort(precious, std::greater(), [](const SharedItem& item) { return WorthOf(*item); });
  std::string names;
  for (std::size_t i = 0; i < std::min(precious.size(), mostNames); ++i)
    names += (i > 0 ? "/n" : "") + Describe(*precious[i]);
  if (precious.size() > mostNames) names += "/n" + Text("IDS_UseUp_More", precious.size() - mostNames);
  return names;
}

void AskToUseUp(const SharedItems& items, VoidVoidDelegate useUp) {
  const std::string names = NamesOfPrecious(items);
  if (names.empty()) return useUp();
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_UseUp_Title"),
                                                  .text = Text("IDS_UseUp_Desc", names),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .onYes = std::move(useUp),
                                                  .name = "UsingUp"}); // a second tap replaces the question
}
