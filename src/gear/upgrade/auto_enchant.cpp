// Enchanting ten times in a row. Each request is sent after the last result has been shown.
#include "core/settings/edition.h"
#include "gear/hero/lost_items.h"
#include "gear/upgrade/ui_enchant_scroll_slot.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/price.h"
#include "ui/widgets/top_bar.h"

namespace {

constexpr std::int32_t shopCommand = 2;
constexpr std::string_view notice = "IDS_System_Chat_Notice_001";

void OpenScrollShop(std::int32_t scroll) {
  OpenShopAt(CommandNumber(shopCommand).value_or(CommonMethod::showshopcategory), scroll);
}

bool IsCertain(std::int32_t values, int level) {
  const auto step = TableDataEnchantItemBuilder::GetData(values, level);
  return step && step->enchant_rate >= certain;
}

std::string ScrollName(std::int32_t scroll) {
  return GameItem::GetItemName(ProductType::MaterialItem, scroll);
}

} // namespace

void UI_PanelEnchantItem::OnClick_EnchantTenStart() {
  if (IsAsked(WorldMap_CM_Protocol::CM_INVEN_EQUIP_ENCHANT)) return;
  isAutoEnchant = true;
  autoEnchantCount = 0;
  EnchantStart();
}

// Returns true if the run may continue. In the edition KW, that needs a certain success and a scroll without
// a bonus to the chance.
bool UI_PanelEnchantItem::CanRepeat() const {
  if (!IsKwEdition()) return true;
  const auto* scroll = MaterialRow(list_enchant_scroll_slots[0]->Scroll());
  return nextRate == certain && (!scroll || scroll->plus_enchant_rate == 0);
}

std::int64_t UI_PanelEnchantItem::MostOfTen() const {
  const std::int32_t values = GameItem::GetItemEnchantIndex(itemInfo->GetTableID());
  int level = itemInfo->equip_item->enchant_level;
  // Level at which the run ends.
  const int end = level < SafeGrade() ? SafeGrade() : row ? row->enchant_max_level : level + 1;
  const bool isCertainRun = IsCertain(values, end); // the last level is the hardest
  std::int64_t sum = 0;
  for (int tries = std::min(MAXAUTOENCHANTCOUNT, list_enchant_scroll_slots[0]->Held()); tries > 0; --tries) {
    const auto step = TableDataEnchantItemBuilder::GetData(values, level + 1);
    if (!step || level >= end || (IsKwEdition() && !IsCertain(values, level + 2))) break;
    sum += step->cost_value;
    // If no try can fail and there is a scroll for each level, the run costs most if it skips none. Otherwise
    // a great success can leave a scroll for a dearer level. Stay below the last level, because a try there
    // can fail repeatedly. In the edition KW, a run only has certain levels.
    const bool skipsNone = IsKwEdition() || (isCertainRun && tries >= end - level);
    level = skipsNone
                ? level + 1
                : std::min(level + (step->perfect_enchant_rate > 0 ? step->perfect_enchant_max : 1), end - 1);
  }
  return sum;
}

void UI_PanelEnchantItem::StopAutoEnchant(bool isPause) {
  isAutoEnchant = false;
  if (!isPause) autoEnchantCount = 0;
}

void UI_PanelEnchantItem::NoteResult(const SharedItem& before, const SharedItem& after) {
  const int was = before->equip_item->enchant_level, is = after ? after->equip_item->enchant_level : was;
  if (run.tries == 1) run.firstLevel = was;
  run.level = is;
  run.successes += is > was;
  run.isLost = !after;
}

std::string UI_PanelEnchantItem::RunSummary() const {
  if (run.tries == 0) return {};
  const std::string tries = Text("IDS_Enchant_RunTries", run.tries, run.successes);
  return run.isLost ? tries : fmt::format("{}  +{} → +{}", tries, run.firstLevel, run.level);
}

void UI_PanelEnchantItem::EndRun(std::string_view reason) {
  StopAutoEnchant(false);
  ShowAlert(run.tries == 0 ? std::string(reason) : fmt::format("{}/n/n{}", RunSummary(), reason));
}

void UI_PanelEnchantItem::EndRunWithLoss(const std::string& piece) {
  StopAutoEnchant(false);
  OfferToRestore(piece, RunSummary());
}

void UI_PanelEnchantItem::OfferShop(std::string_view missing, VoidVoidDelegate openShop) {
  const std::string results = autoEnchantCount > 0 ? RunSummary() + "/n/n" : "";
  StopAutoEnchant(false);
  Ask(results + Text("IDS_Enchant_WanningMsg_02", missing), std::move(openShop), "IDS_Shop_Move_Button_01");
}

void UI_PanelEnchantItem::EnchantStart() {
  const UI_EnchantScrollSlot& main = *list_enchant_scroll_slots[0];
  if (main.Held() < 1)
    return isAutoEnchant
               ? OfferShop(ScrollName(main.Scroll()), [scroll = main.Scroll()] { OpenScrollShop(scroll); })
               : ShowTooltipText("IDS_Enchant_ScollDesc");
  if (!cost->CanPay())
    return isAutoEnchant ? OfferShop(Text("IDS_Shop_Category_Name_4"), [] { OpenShopAt(goldCategory); })
                         : ShowTooltipText("IDS_Enchant_CostDesc");
  if (IsAtMaximum(itemInfo)) {
    StopAutoEnchant(false);
    return ShowTooltipText("IDS_Enchant_MaxDesc");
  }
  if (isAutoEnchant) {
    if (!CanRepeat()) return StopAutoEnchant(false);
    if (autoEnchantCount == 0) {
      enchantStartLevel = itemInfo->equip_item->enchant_level;
      if (WarnsOfMissingScroll() || WarnsOfLoss()) return StopAutoEnchant(false);
    }
    if (IsStoppedAtSafeGrade()) return;
  }
  SendPacket();
}

// Returns true, after ending the run, if it has reached the level from which a great failure destroys the
// item. The player has to start again from there, with the protecting scroll switched on.
bool UI_PanelEnchantItem::IsStoppedAtSafeGrade() {
  if (itemInfo->equip_item->enchant_level < SafeGrade() || enchantStartLevel >= SafeGrade()) return false;
  list_enchant_scroll_slots[3]->ForgetChoice();
  EndRun(Text("IDS_Inventory_Enchant_Warning"));
  return true;
}

// Returns the slot whose scroll would prevent the worst loss in a run, or 0 if the run can cost nothing. The
// first try can be certain, and a later one not. In the edition KW, all tries of a run are certain.
std::size_t UI_PanelEnchantItem::SlotAgainstLoss() const {
  if (IsKwEdition()) return 0;
  if (next.perfect_fail_rate > 0 && !list_enchant_scroll_slots[3]->IsUsed()) return 3;
  return CanLoseLevel() ? 1 : 0;
}

// Says what may happen without that slot's scroll, and what the hero would lose.
std::string UI_PanelEnchantItem::RiskWithout(std::size_t slot) const {
  const std::string loss = slot == 3 ? LossIfDestroyed() : slot == 1 && CanLoseLevel() ? LossIfLower() : "";
  return list_enchant_scroll_slots[slot]->Risk() + (loss.empty() ? "" : "/n/n" + loss);
}

// Starts the run after a question, unless the player has left the piece meanwhile.
VoidVoidDelegate UI_PanelEnchantItem::GoOn() {
  return AnswerTo(*this, [this, id = itemInfo->GetUniqueID()] {
    if (!frameObject->Active() || itemInfo->GetUniqueID() != id) return;
    isAutoEnchant = true;
    SendPacket();
  });
}

// Asks once for the whole run if it can cost the piece or its levels.
bool UI_PanelEnchantItem::WarnsOfLoss() {
  const std::size_t slot = SlotAgainstLoss();
  if (slot == 0) return false;
  Ask(Text("IDS_UseUp_GoOn", RiskWithout(slot)), GoOn(), "IDS_Enchant_Continue_Msg");
  return true;
}

bool UI_PanelEnchantItem::WarnsOfMissingScroll() {
  if (!row) return false;
  for (const std::size_t slot : {3, 1, 2}) {
    const bool matters = slot == 3 ? next.perfect_fail_rate > 0 : next.enchant_rate < certain;
    if (!matters || OwnScroll(slot) <= 0 || list_enchant_scroll_slots[slot]->Held() > 0) continue;
    // A scroll that the player has left out can matter more than the missing one.
    const std::size_t worst = SlotAgainstLoss();
    CommonMethod::CreateEventOpenTitlePopup_TwoBtn(
        {.title = Text(notice),
         .text = fmt::format("{}/n/n{}", RiskWithout(worst > 0 ? worst : slot),
                             Text("IDS_Enchant_WanningMsg_02", ScrollName(OwnScroll(slot)))),
         .yes = Text("IDS_Enchant_Continue_Msg"),
         .no = Text("IDS_Shop_Move_Button_01"),
         .onYes = GoOn(),
         .onNo = [scroll = OwnScroll(slot)] { OpenScrollShop(scroll); },
         // Or the close button and the back key would open the shop.
         .backKey = BackKey::Closes});
    return true;
  }
  return false;
}
