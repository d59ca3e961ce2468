/*
 * Fills three parts of an item's details: its random options, what its gems give, and what its set
 * gives. Each component has a fixed number of lines in its layout and switches them on or off, so
 * whatever has no line is not shown. The random and set lists are rebuilt from the arguments of
 * each call. The gem list keeps state between calls, the gems' options and one preview, and
 * redraws both whenever either changes.
 */
#include "gear/items/ui_item_options.h"

#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_slot_item_change_option.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ItemRandomOption);
COMPONENT(UI_ItemGemOption);
COMPONENT(UI_ItemSetOption);

namespace {

// Colors of a set bonus, by whether enough parts are worn for it.
constexpr Color active = FromRgb(75, 255, 100), inactive = FromRgb(154, 154, 154);

// Looks up the row only in the KW edition. In other editions, and for an item without an equipment
// row, the answer is false.
bool IsHorseTagOfKw(std::int32_t itemId) {
  const auto* row = IsKwEdition() ? EquipmentRow(itemId) : nullptr;
  return row && ItemKind{row->item_type} == ItemKind::MAPAE;
}

// Turns an ordinary part into the matching costume part by adding the number of COSTUME_HEAD, so
// part 2 becomes COSTUME_HEAD + 2. Without the early return, a part that is already a costume
// would be shifted twice.
ItemKind CostumeOf(ItemKind part) {
  if (part >= ItemKind::COSTUME_HEAD) return part; // some sets already name the part of the costume
  return static_cast<ItemKind>(static_cast<std::int32_t>(part) +
                               static_cast<std::int32_t>(ItemKind::COSTUME_HEAD));
}

} // namespace

void UI_ItemRandomOption::Describe(Kind<UI_ItemRandomOption>& kind) {
  kind.Member("listRandomStat", &UI_ItemRandomOption::listRandomStat);
  kind.Widget("NoneRandomNumGroup", &UI_ItemRandomOption::notRandomStat);
}

// Works in two passes. The first sorts the options by their own number, as the line depends on
// `Extra` and not on the order in RandomAbility. The second draws the lines, and can then tell
// which places are still empty.
void UI_ItemRandomOption::InitItemRandomStatusInfo(const BaseEquipItem& piece) {
  std::vector<const RStatV*> placed(listRandomStat.size());
  for (const RStatV& option : piece.RandomAbility) {
    // A number below 0 becomes far too large, and is left out.
    const auto place = static_cast<std::size_t>(option.Extra);
    // An ID of 0 or less counts as no option. If two options have the same place, the later one
    // wins. The pointers lead into `piece`, so they must not be kept after this call.
    if (option.ID > 0 && place < placed.size()) placed[place] = &option;
  }
  const auto count = std::ranges::count_if(placed, [](const RStatV* option) { return option != nullptr; });
  // The hint that another option can be added needs at least one option and room for more. An item
  // without options gets the notRandomStat group instead.
  bool hasRoom = count > 0 && count < UI_CharManagement::ITEM_RANDOM_OPTION_MAX;
  for (std::size_t place = 0; place < placed.size(); ++place) {
    UI_SlotItemChangeOption& line = *listRandomStat[place];
    const bool isHint = !placed[place] && std::exchange(hasRoom, false);
    line.Object().SetActive(placed[place] || isHint);
    if (placed[place]) line.InitSlot(static_cast<int>(place), *placed[place]);
    if (isHint) line.SetAddOptionText(static_cast<int>(place));
  }
  notRandomStat->SetActive(count == 0);
  // Set on every call, so a list that was hidden for a horse tag comes back with the next item.
  Object().SetActive(!IsHorseTagOfKw(piece.ItemID));
}

void UI_ItemRandomOption::SetDots(std::string_view spriteName) {
  for (const auto& line : listRandomStat) line->SetDot(spriteName);
}

void UI_ItemGemOption::Describe(Kind<UI_ItemGemOption>& kind) {
  kind.Member("listGemOptionStat", &UI_ItemGemOption::listGemOptionStat);
  kind.Member("notGemOptionStat", &UI_ItemGemOption::notGemOptionStat);
}

// The item must have its `equip_item`. Gems without an upgrade row are left out, so the lines
// after them move up.
void UI_ItemGemOption::InitGemOptionInfo(const CommonClass::ItemInfo& item, int takenSocket) {
  options.clear();
  for (const VInfoInt& gem : item.equip_item->Jewels) {
    const auto* row = UpgradeItemRow(gem.ID);
    if (row && gem.Extra != takenSocket)
      options.push_back(ValueInfo::From({row->option_type, row->option_value}));
  }
  ShowOptions();
}

// There is only one preview, so a new one replaces the last. The gems' own options stay as they
// are, which lets RemoveSelectOption go back to them without the item.
void UI_ItemGemOption::AddSelectOption(const ValueInfo& option) {
  selectOptionInfo = option;
  ShowOptions();
}

void UI_ItemGemOption::RemoveSelectOption() {
  selectOptionInfo.reset();
  ShowOptions();
}

void UI_ItemGemOption::ShowOptions() {
  const std::size_t count = options.size() + (selectOptionInfo ? 1 : 0);
  notGemOptionStat->SetActive(count == 0);
  for (std::size_t i = 0; i < listGemOptionStat.size(); ++i) {
    SceneObject& line = *listGemOptionStat[i];
    line.SetActive(i < count);
    if (i >= count) continue;
    // Lines at or past `count` have been skipped, so this index is reached only if there is a
    // preview. That makes it valid to read selectOptionInfo below.
    const bool isSelected = i == options.size();
    SetSubStat(line, isSelected ? *selectOptionInfo : options[i]);
    SetTextColor(line, isSelected);
    // The last line in use has no border. With three lines, only the first two show it.
    SetShown(line.Find("icon_Border"), i + 1 < count);
  }
}

void UI_ItemGemOption::SetSubStat(const SceneObject& line, const ValueInfo& option) {
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(option.ID);
  if (!stat) return;
  const std::string value = CommonMethod::GetOptionText(stat->reference_id, static_cast<float>(option.value));
  FindWidget<Label>(line, "LB_Option")->SetText(fmt::format("{} +{}", Text(stat->name_kor), value));
}

// Both colors are set each time, because a line that held the preview can hold a gem after the
// next redraw.
void UI_ItemGemOption::SetTextColor(const SceneObject& line, bool isSelected) {
  FindWidget<Label>(line, "LB_Option")->color = isSelected ? FromRgb(95, 235, 86) : FromRgb(248, 237, 177);
}

void UI_ItemSetOption::Describe(Kind<UI_ItemSetOption>& kind) {
  kind.Member("listSetOption", &UI_ItemSetOption::listSetOption);
  kind.Member("listSetParts", &UI_ItemSetOption::listSetParts);
  kind.Widget("NoneSetItemNumGroup", &UI_ItemSetOption::notSetOption);
}

void UI_ItemSetOption::InitItemSetOption(const CommonClass::ItemInfo& item) {
  // Costumes are counted in a set number of their own, other items in the equipment set that the
  // character is using now.
  const std::int32_t set = item.isCostume ? UI_CharManagement::costume_quick_equip
                                          : UserInfo::instance().GetCurrentCharacterStatus().EquipNum;
  InitItemSetOption_OtherCharacter(GameItem::instance->GetSetItemInfos(set, item.set_item_id), item);
}

void UI_ItemSetOption::InitItemSetOption_OtherCharacter(std::span<const ItemKind> worn,
                                                        const CommonClass::ItemInfo& item) {
  const auto steps = item.set_item_id > 0
                         ? TableManager::instance->tableDataSetOption.GetGroupData(item.set_item_id)
                         : std::vector<const TableDataSetOption*>();
  notSetOption->SetActive(item.set_item_id < 1);
  for (std::size_t i = 0; i < listSetOption.size(); ++i) {
    Label& line = *listSetOption[i];
    line.Object().SetActive(i < steps.size());
    if (i >= steps.size()) continue;
    // With three parts worn, a step that needs two is active and one that needs four is not. The
    // signed size avoids comparing signed with unsigned numbers.
    line.color = std::ssize(worn) >= steps[i]->two_key ? active : inactive;
    // Must come after the line is switched on, since SetOptionStat hides it again if the stat has
    // no row.
    SetOptionStat(line, steps[i]->two_key, steps[i]->option_id, steps[i]->option_value);
  }
  // The parts are read from the first step only, so that step has to list the whole set. Without
  // steps the list is empty and every icon is hidden.
  ShowParts(steps.empty() ? std::span<const std::int32_t>() : steps.front()->list_equip_types, worn,
            item.isCostume);
  // Without a number the list keeps its state. Otherwise only 1 shows it.
  if (const auto shown = CommandNumber(growthCommand)) Object().SetActive(*shown == 1);
}

void UI_ItemSetOption::SetOptionStat(Label& line, std::int32_t pieces, std::int32_t statusId,
                                     std::int32_t value) const {
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(statusId);
  if (!stat) return line.Object().SetActive(false);
  line.SetText(Text("IDS_SetOption_Desc", pieces, Text(stat->name_kor),
                    GameItem::GetItemOptionText(statusId, static_cast<float>(value), {.name = false})));
}

// Fills the icons from the end, so that the last part has the last icon.
void UI_ItemSetOption::ShowParts(std::span<const std::int32_t> parts, std::span<const ItemKind> worn,
                                 bool isCostume) {
  // With eight icons and five parts, `first` is 3, so icon 3 shows part 0 and icon 7 shows part 4.
  // With more parts than icons it is negative, and the leading parts are left out. It must
  // therefore be signed.
  const std::ptrdiff_t first = std::ssize(listSetParts) - std::ssize(parts);
  for (std::ptrdiff_t i = 0; i < std::ssize(listSetParts); ++i) {
    Sprite& icon = *listSetParts[static_cast<std::size_t>(i)];
    icon.Object().SetActive(i >= first);
    if (i < first) continue;
    const std::int32_t part = parts[static_cast<std::size_t>(i - first)];
    const ItemKind kind = isCostume ? CostumeOf(ItemKind{part}) : ItemKind{part};
    // The sprite is named after the part as the table gives it, while the search uses the
    // costume's kind. A worn part 3 gives "item_set_bg_03_on", for a costume too.
    icon.SetName(fmt::format("item_set_bg_0{}_{}", part, std::ranges::count(worn, kind) > 0 ? "on" : "off"));
  }
}
