#include "gear/items/using_up.h"

#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"

using CommonClass::ItemInfo;

namespace {

constexpr int highGrade = 5;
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

bool IsPrecious(const ItemInfo& item) {
  if (!item.equip_item) return item.skill_book != nullptr;
  return item.grade >= highGrade || item.equip_item->enchant_level > 0 || !Gains(*item.equip_item).empty();
}

std::string Describe(const ItemInfo& item) {
  std::string line = GameItem::GetItemName(item.GetProductType(), item.GetTableID());
  if (!item.equip_item) return line;
  if (item.equip_item->enchant_level > 0) line += fmt::format(" +{}", item.equip_item->enchant_level);
  const std::string gains = Gains(*item.equip_item);
  return gains.empty() ? line : fmt::format("{} ({})", line, gains);
}

} // namespace

std::string NamesOfPrecious(const SharedItems& items) {
  SharedItems precious;
  std::ranges::copy_if(items, std::back_inserter(precious),
                       [](const SharedItem& item) { return IsPrecious(*item); });
  GameItem::SortItems(precious, &GameItem::CompareItem);
  std::string names;
  for (std::size_t i = 0; i < std::min(precious.size(), mostNames); ++i)
    names += (i > 0 ? "/n" : "") + Describe(*precious[i]);
  if (precious.size() > mostNames) names += "/n" + Text("IDS_UseUp_More", precious.size() - mostNames);
  return names;
}

void AskToUseUp(const SharedItems& items, VoidVoidDelegate useUp, std::string_view text) {
  const std::string names = NamesOfPrecious(items);
  if (names.empty()) return useUp();
  AskPlayer({.title = "IDS_UseUp_Title", .text = Text(text, names), .onYes = std::move(useUp)});
}
