/*
 * Shows an item beside its next enchant level, with price, scrolls and chance, and sends the
 * request to raise it. OpenPopup must run first, because it sets the item, its table row and the
 * next level's data, which the other methods read. A tap on the single enchant button leads to a
 * question before a try starts, while a running series is continued by OpenPopup itself.
 * SendPacket builds the request from the scroll slots and keeps the count of tries.
 */
#include "gear/upgrade/ui_panel_enchant_item.h"

#include "core/settings/edition.h"
#include "engine/base/replaced.h"
#include "engine/widgets/label.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/upgrade/ui_enchant_scroll_slot.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelEnchantItem);

namespace {

constexpr std::int32_t textCommand = 58, costumeTextCommand = 59, maximumCommand = 60, tenTimesCommand = 72;
// The safe grade is used for items that have no table row of their own.
constexpr int minutesADay = 1440, usualSafeGrade = 15;

// A missing command counts as 0, so whatever depends on it stays hidden.
bool IsShown(std::int32_t command) {
  return CommandNumber(command).value_or(0) > 0;
}

} // namespace

void UI_PanelEnchantItem::Describe(Kind<UI_PanelEnchantItem>& kind) {
  using Self = UI_PanelEnchantItem;
  kind.Widget("Group_Enchant", &Self::frameObject);
  kind.Widget("Group_Enchant/Now", &Self::itemStatusInfo);
  kind.Widget("Group_Enchant/Next", &Self::itemNextStatusInfo);
  kind.Widget("Group_Enchant/Arrow", &Self::arrowObject);
  kind.Widget("Group_Enchant/Name", &Self::itemNameLabel);
  kind.Widget("Group_Enchant/Title", &Self::enchantTitleLabel);
  kind.Widget("Group_Enchant/Rate", &Self::rateObject);
  kind.Widget("Group_Enchant/Rate/Value", &Self::successRateLabel);
  kind.Widget("Group_Enchant/FailInfo", &Self::enchantRateInfoLabel);
  kind.Widget("Group_Enchant/RestoreInfo", &Self::enchantRestoreDescLabel);
  kind.Widget("Group_Enchant/Price", &Self::cost);
  kind.Widget("Group_Enchant/Btn_Enchant", &Self::enchantButton);
  kind.Widget("Group_Enchant/Btn_EnchantTen", &Self::enchantTenButton);
  kind.Widget("Group_Enchant/Btn_EnchantTen/Sum", &Self::tenSumLabel);
  kind.Member("list_enchant_scroll_slots", &Self::list_enchant_scroll_slots);
  kind.Operation("OnClick_EnchantStart", &Self::OnClick_EnchantStart);
  kind.Operation("OnClick_EnchantTenStart", &Self::OnClick_EnchantTenStart);
}

void UI_PanelEnchantItem::OpenPopup(const SharedItem& item) {
  frameObject->SetActive(true);
  ResetSlotEffect();
  itemInfo = item;
  // This can be null for an item without a table row, so each use of `row` has to test it.
  row = EquipmentRow(item->GetTableID());
  InitData();
  // The panel is filled first, so the player sees the present state of the item even if the run
  // ends here because a scroll is used up.
  if (const std::int32_t scroll = ScrollThatRanOut(); isAutoEnchant && scroll != 0) {
    EndRun(Text("IDS_Enchant_RanOut", GameItem::GetItemName(ProductType::MaterialItem, scroll)));
  }
  // The flag is read again after EndRun, so the next try starts only if the run is still on.
  if (isAutoEnchant) EnchantStart();
}

void UI_PanelEnchantItem::ClosePopup() {
  if (!frameObject) return;
  frameObject->SetActive(false);
  // OpenPopup starts a try whenever the flag is set, so a run left on here would go on by itself
  // at the next opening.
  StopAutoEnchant();
  for (const auto& slot : list_enchant_scroll_slots) {
    slot->SetSlot(0, false, false);
    slot->ForgetChoice();
  }
}

void UI_PanelEnchantItem::ShowSlotEffect() {
  for (const auto& slot : list_enchant_scroll_slots) slot->ShowEffect(true);
}

void UI_PanelEnchantItem::ResetSlotEffect() {
  for (const auto& slot : list_enchant_scroll_slots) slot->ShowEffect(false);
}

void UI_PanelEnchantItem::InitData() {
  // The buttons get functions instead of a fixed answer, so the reason can follow later changes of
  // scrolls and money.
  enchantButton->AllowUnless([this] { return WhyNotEnchant(); });
  enchantTenButton->AllowUnless([this] { return WhyNotRepeat(); });
  itemStatusInfo->InitItemStatusInfo(itemInfo);
  itemStatusInfo->SetAddValue(false);
  SetNextEnchantLevelStatus();
  itemNameLabel->SetText(GameItem::GetItemName(ProductType::Equip, itemInfo->GetTableID()));

  const std::int32_t values = GameItem::GetItemEnchantIndex(itemInfo->GetTableID());
  const int level = itemInfo->equip_item->enchant_level;
  // At the maximum the step is 0, and both lookups below use the item's own level. Otherwise an
  // item at level 7 gets the row of level 8 as `next` and that of level 9 as `later`.
  const int step = IsAtMaximum(itemInfo) ? 0 : 1;
  next = TableDataEnchantItemBuilder::GetData(values, level + step).value_or(TableDataEnchantItem());
  const auto later = TableDataEnchantItemBuilder::GetData(values, level + 2 * step);
  // Without a row for that level the chance counts as 0, which also keeps the button for ten tries
  // hidden in the KW edition.
  nextRate = later ? later->enchant_rate : 0;
  cost->Show({next.cost_id, next.cost_value});
  ShowScrolls();
  // Reads nextRate, so it has to come after the lookups above.
  ShowTitle();
}

void UI_PanelEnchantItem::SetNextEnchantLevelStatus() {
  const BaseEquipItem& now = *itemInfo->equip_item;
  // The next level's stats are worked out on a second ItemInfo made from this one, and the panel
  // shows the two side by side.
  const SharedItem raised = std::make_shared<CommonClass::ItemInfo>(*itemInfo);
  raised->UpdateEnchantEquipItemAbillity(now.enchant_level + (IsAtMaximum(itemInfo) ? 0 : 1));
  const BaseEquipItem& later = *raised->equip_item;
  itemNextStatusInfo->InitItemStatusInfo(raised);
  if (now.MainAbility && later.MainAbility)
    itemNextStatusInfo->SetMainAddValue(true, later.MainAbility->ID, now.MainAbility->Value,
                                        later.MainAbility->Value);
  for (std::size_t i = 0; i < 3; ++i) {
    // An option counts as unlocked if the next level reaches its threshold. With a threshold of
    // 10, an item at level 9 already shows the option, because the next level is 10. Without a row
    // there is no threshold.
    const bool isUnlocked = i < now.Abilitys.size() && i < later.Abilitys.size() &&
                            later.Abilitys[i].ID > 0 &&
                            (!row || later.enchant_level >= row->apply_option_enchantlevel[i]);
    // The values are read only for an unlocked option, since the lists may be shorter than three
    // entries.
    itemNextStatusInfo->SetSubAddValue(isUnlocked, i, isUnlocked ? later.Abilitys[i].ID : 0,
                                       isUnlocked ? now.Abilitys[i].Value : 0,
                                       isUnlocked ? later.Abilitys[i].Value : 0);
  }
}

void UI_PanelEnchantItem::ShowTitle() {
  std::string title = Text("IDS_Inventory_EnchantTitle");
  if (row && IsShown(maximumCommand))
    title += ' ' + Text("IDS_Equip_Max_Enchant", std::to_string(row->enchant_max_level));
  enchantTitleLabel->SetText(title);
  const bool isAtMaximum = IsAtMaximum(itemInfo);
  enchantRateInfoLabel->SetText(isAtMaximum ? Text("IDS_Enchant_MaxDesc") : FailureNote());
  arrowObject->SetActive(!isAtMaximum);
  SetShown(itemNextStatusInfo, !isAtMaximum);
  SetShown(cost, !isAtMaximum);
  enchantRestoreDescLabel->Object().SetActive(!isAtMaximum);
  // The table holds minutes and the text wants days: 10080 minutes become 7.
  enchantRestoreDescLabel->SetText(
      IsKwEdition() ? Text("IDS_Enchant_Notice_KW")
                    : Text("IDS_Enchant_Notice_01",
                           std::to_string(SystemVariable(VariableId::lostItemMinutes) / minutesADay)));
  // A missing command counts as 1 here, so the chance is shown unless the command turns it off.
  // The KW edition shows it regardless of the command.
  rateObject->SetActive(!isAtMaximum && (IsKwEdition() || CommandNumber(rateCommand).value_or(1) > 0));
  // In the KW edition, ten tries are offered only if the level after the next one is certain, that
  // is, 10000 in the unit of the tables. Elsewhere a client command decides.
  SetShown(enchantTenButton, IsKwEdition() ? nextRate == 10'000 : IsShown(tenTimesCommand));
}

// A costume gets its own text only if the command that names it exists. Otherwise it falls back to
// the general text of the edition.
std::string UI_PanelEnchantItem::FailureNote() const {
  const auto costumeText = CommandNumber(costumeTextCommand);
  if (GameItem::IsCostumeCategory(itemInfo->item_category) && costumeText) return Text(*costumeText);
  return Text(IsKwEdition() ? "IDS_Inventory_EnchantFailDescKW" : "IDS_Inventory_EnchantFailDesc");
}

bool UI_PanelEnchantItem::IsAtMaximum(const SharedItem& item) {
  // The row is looked up from the given item, not taken from the member, because the result's
  // panel also calls this for items that aren't open here, and with null.
  const auto* row = item ? EquipmentRow(item->GetTableID()) : nullptr;
  return row && item->equip_item->enchant_level >= row->enchant_max_level;
}

int UI_PanelEnchantItem::SafeGrade() const {
  return row ? row->safe_enchant_grade : usualSafeGrade;
}

// Only the first obstacle is reported: scroll, then level, then money. The price is the one that
// InitData has put into `cost`.
std::string UI_PanelEnchantItem::WhyNotEnchant() const {
  if (list_enchant_scroll_slots[MainScroll]->Held() < 1) return Text("IDS_Enchant_ScollDesc");
  if (IsAtMaximum(itemInfo)) return Text("IDS_Enchant_MaxDesc");
  return cost->CanPay() ? std::string() : Text("IDS_Enchant_CostDesc");
}

std::string UI_PanelEnchantItem::WhyNotRepeat() const {
  const std::string obstacle = WhyNotEnchant();
  // The rule for repeating is named only if a single try would be possible, so the more basic
  // obstacle comes first.
  return obstacle.empty() && !CanRepeat() ? Text("IDS_Enchant_OnlyCertain") : obstacle;
}

void UI_PanelEnchantItem::OnClick_EnchantStart() {
  // A request is still unanswered, so the tap is ignored.
  if (IsAsked(WorldMap_CM_Protocol::CM_INVEN_EQUIP_ENCHANT)) return;
  std::string text;
  if (!IsKwEdition() && IsShown(rateCommand))
    text = Text("IDS_Inventory_EnchantRateValueDesc", successRate) + "/n/n";
  const std::string safe = std::to_string(SafeGrade());
  // Grade 0 means that the item is never destroyed, so a warning that names a level would make no
  // sense.
  if (SafeGrade() == 0) {
    text += FailureNote();
  } else if (const auto warning = CommandNumber(textCommand)) {
    // This text marks the place of the level with "[n]", so a safe grade of 15 is put in as "15".
    text += Replaced(Text(*warning), "[n]", safe);
  } else {
    text += IsKwEdition() ? Text("IDS_EnchantKW_WarningMsgDesc") : Text("IDS_Enchant_WarningMsgDesc", safe);
  }
  // The panel may have changed while the question was open. The id is kept to make sure that the
  // answer still belongs to the item shown, and that no run has begun meanwhile.
  const auto start = [this, id = itemInfo->GetUniqueID()] {
    if (frameObject->Active() && !isAutoEnchant && itemInfo->GetUniqueID() == id) EnchantStart();
  };
  Ask(text, AnswerTo(*this, start), "IDS_Enchant_Button_Enchant");
}

// The question has a name, so that a second tap replaces it.
void UI_PanelEnchantItem::Ask(std::string_view text, VoidVoidDelegate onYes, std::string_view yes) {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                  .text = std::string(text),
                                                  .yes = Text(yes),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .onYes = std::move(onYes),
                                                  .type = eTitlePopupTwoBtn_Type::ENCHANT_ONE,
                                                  .name = "Enchanting"});
}

void UI_PanelEnchantItem::SendPacket() {
  // The wallet has locked this item, and the server wouldn't answer.
  if (itemInfo->GetNftItemState() == CommonClass::ItemInfo::NftItemState::LockedNftItem) {
    StopAutoEnchant();
    return ShowTooltipText("IDS_Enchant_TokenLocked");
  }
  Request_Inven_Equip_Enchant request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_ENCHANT);
  request.info.item_DB_index = static_cast<std::uint64_t>(itemInfo->GetUniqueID());
  // The place in the array tells which kind of scroll it is, so an unused slot sends 0 instead of
  // being left out. There must be a slot for each of the four places.
  for (std::size_t i = 0; i < sent.size(); ++i) {
    const UI_EnchantScrollSlot& slot = *list_enchant_scroll_slots[i];
    sent[i] = slot.IsUsed() ? static_cast<std::uint32_t>(slot.Scroll()) : 0;
  }
  request.info.resource_item_id = sent;
  const auto stop = [this] { StopAutoEnchant(); };
  // The run ends both when the request can't be made and when it goes wrong later. Otherwise the
  // flag would stay set with no result to continue from.
  if (!AskOnce(request, {.owner = *this, .answered = Nothing, .otherwise = stop})) return stop();
  if (!isAutoEnchant) {
    // Clears the counts of an earlier run, so that the result of a single try comes without a
    // summary.
    run = {};
  } else if (++run.tries == MAXAUTOENCHANTCOUNT) {
    // The tenth request is already on its way. Clearing the flag now makes its result count as the
    // last one, so the result's panel waits for the player instead of coming back for an eleventh
    // try.
    StopAutoEnchant();
  }
}
