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
  run = {.startLevel = itemInfo->equip_item->enchant_level};
  EnchantStart();
}

// Returns true if the run may continue. In the edition KW, that needs a certain success and a scroll without
// a bonus to the chance.
bool UI_PanelEnchantItem::CanRepeat() const {
  if (!IsKwEdition()) return true;
  const auto* scroll = MaterialRow(list_enchant_scroll_slots[MainScroll]->Scroll());
  return nextRate == certain && (!scroll || scroll->plus_enchant_rate == 0);
}

std::int64_t UI_PanelEnchantItem::MostOfTen() const {
  const std::int32_t values = GameItem::GetItemEnchantIndex(itemInfo->GetTableID());
  int level = itemInfo->equip_item->enchant_level;
  // Level at which the run ends.
  const int end = level < SafeGrade() ? SafeGrade() : row ? row->enchant_max_level : level + 1;
  const bool isCertainRun = IsCertain(values, end); // the last level is the hardest
  std::int64_t sum = 0;
  for (int tries = std::min(MAXAUTOENCHANTCOUNT, list_enchant_scroll_slots[MainScroll]->Held()); tries > 0;
       --tries) {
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

void UI_PanelEnchantItem::NoteResult(const SharedItem& before, const SharedItem& after) {
  const int was = before->equip_item->enchant_level, is = after ? after->equip_item->enchant_level : was;
  run.level = is;
  run.successes += is > was;
  run.isLost = !after;
}

std::string UI_PanelEnchantItem::RunSummary() const {
  if (run.tries == 0) return {};
  const std::string tries = Text("IDS_Enchant_RunTries", run.tries, run.successes);
  return run.isLost ? tries : fmt::format("{}  +{} → +{}", tries, run.startLevel, run.level);
}

void UI_PanelEnchantItem::EndRun(std::string_view reason) {
  StopAutoEnchant();
  ShowAlert(run.tries == 0 ? std::string(reason) : fmt::format("{}/n/n{}", RunSummary(), reason));
}

void UI_PanelEnchantItem::EndRunWithLoss(const std::string& piece) {
  StopAutoEnchant();
  OfferToRestore(piece, RunSummary());
}

void UI_PanelEnchantItem::OfferShop(std::string_view missing, VoidVoidDelegate openShop) {
  const std::string results = run.tries > 0 ? RunSummary() + "/n/n" : "";
  StopAutoEnchant();
  Ask(results + Text("IDS_Enchant_WanningMsg_02", missing), std::move(openShop), "IDS_Shop_Move_Button_01");
}

void UI_PanelEnchantItem::EnchantStart() {
  const UI_EnchantScrollSlot& main = *list_enchant_scroll_slots[MainScroll];
  if (main.Held() < 1)
    return isAutoEnchant
               ? OfferShop(ScrollName(main.Scroll()), [scroll = main.Scroll()] { OpenScrollShop(scroll); })
               : ShowTooltipText("IDS_Enchant_ScollDesc");
  if (!cost->CanPay())
    return isAutoEnchant ? OfferShop(Text("IDS_Shop_Category_Name_4"), [] { OpenShopAt(goldCategory); })
                         : ShowTooltipText("IDS_Enchant_CostDesc");
  if (IsAtMaximum(itemInfo)) {
    StopAutoEnchant();
    return ShowTooltipText("IDS_Enchant_MaxDesc");
  }
  if (isAutoEnchant) {
    if (!CanRepeat()) return StopAutoEnchant();
    if (run.tries == 0 && WarnsOfMissingScroll()) return StopAutoEnchant();
    if (IsStoppedAtSafeGrade()) return;
  }
  SendPacket();
}

// Returns true, after ending the run, if it has reached the level from which a great failure destroys the
// item. The player has to start again from there, with the protecting scroll switched on.
bool UI_PanelEnchantItem::IsStoppedAtSafeGrade() {
  if (itemInfo->equip_item->enchant_level < SafeGrade() || run.startLevel >= SafeGrade()) return false;
  list_enchant_scroll_slots[GuardScroll]->ForgetChoice();
  EndRun(Text("IDS_Inventory_Enchant_Warning"));
  return true;
}

// Asks the player before the first try if a scroll would help and he has none. Returns true if it asks.
bool UI_PanelEnchantItem::WarnsOfMissingScroll() {
  for (const auto place : {GuardScroll, ProtectionScroll, FortuneScroll}) {
    const bool matters = place == GuardScroll ? next.perfect_fail_rate > 0 : next.enchant_rate < certain;
    const std::int32_t scroll = OwnScroll(place);
    if (!matters || scroll <= 0 || list_enchant_scroll_slots[place]->Held() > 0) continue;
    const auto goOn = [this, id = itemInfo->GetUniqueID()] {
      if (!frameObject->Active() || itemInfo->GetUniqueID() != id) return;
      isAutoEnchant = true;
      SendPacket();
    };
    CommonMethod::CreateEventOpenTitlePopup_TwoBtn(
        {.title = Text("IDS_System_Chat_Notice_001"),
         .text = Text("IDS_Enchant_WanningMsg_02", ScrollName(scroll)),
         .yes = Text("IDS_Enchant_Continue_Msg"),
         .no = Text("IDS_Shop_Move_Button_01"),
         .onYes = AnswerTo(*this, goOn),
         .onNo = [scroll] { OpenScrollShop(scroll); },
         .backKey = BackKey::Closes});
    return true;
  }
  return false;
}
