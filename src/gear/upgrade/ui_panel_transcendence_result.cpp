/*
 * Shows how a transcendence attempt ended. OpenPopup stores the outcome, the mode and the piece to
 * show, fills the texts and groups from them and plays ShowSteps, after which ShowResult brings up
 * the confirm button. OnClick_Confirm leads back to the transcendence tab, or to the inventory if
 * the piece can take no more. The steps share hasSucceeded, mode and currentItem, so these are set
 * before anything else is called.
 */
#include "gear/upgrade/ui_panel_transcendence_result.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/base/color.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_item_options.h"
#include "gear/upgrade/option_change_row.h"
#include "gear/upgrade/outcome_ground.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "tables/local_text.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelTranscendenceResult);

using Window = UI_CharManagement;
using enum Transcendence_Type;

void UI_PanelTranscendenceResult::Describe(Kind<UI_PanelTranscendenceResult>& kind) {
  using Self = UI_PanelTranscendenceResult;
  kind.Widget("Group_Transcendence_Result", &Self::transcendenceResultGroup);
  kind.Widget("Group_Transcendence_Result/Info", &Self::resultInfoPanel);
  kind.Widget("Group_Transcendence_Result/Info/Title", &Self::resultTitle);
  kind.Widget("Group_Transcendence_Result/Info/Message", &Self::resultValue);
  kind.Widget("Group_Transcendence_Result/Info/AddStatus", &Self::addStatusValue);
  kind.Widget("Group_Transcendence_Result/Info/Item", &Self::itemPlace);
  kind.Widget("Group_Transcendence_Result/Info/OptionGroup", &Self::optionGroup);
  kind.Widget("Group_Transcendence_Result/Info/SocketGroup", &Self::socketGroup);
  kind.Widget("Group_Transcendence_Result/Info/EnchantGroup", &Self::enchantGroup);
  kind.Widget("Group_Transcendence_Result/Ground", &Self::ground);
  kind.Widget("Group_Transcendence_Result/Effects/Success", &Self::successEffect);
  kind.Widget("Group_Transcendence_Result/Effects/Fail", &Self::failEffect);
  kind.Widget("Group_Transcendence_Result/Btn_Confirm", &Self::confirmButton);
  kind.Member("listEnchant", &Self::listEnchant);
  kind.Operation("OnClick_Confirm", &Self::OnClick_Confirm);
}

void UI_PanelTranscendenceResult::OpenPopup(int result, const SharedItem& item, Transcendence_Type type,
                                            const SharedItem& after, const SharedItem& used) {
  // Any result other than 1 counts as a failure, and the piece is then shown as it was handed in.
  // On success, after must not be null.
  hasSucceeded = result == 1;
  mode = type;
  currentItem = hasSucceeded ? after : item;
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemPlace, ItemSlotSize::Small);
  itemSlot->ShowViewOnly(currentItem, ItemSlotSize::Small);
  SetTitle(used);
  SetAddStatusInfo();
  // Gets the piece from before the attempt, because on success currentItem is already the new one.
  SetGroups(item);
  transcendenceResultGroup->Play(ShowSteps(), [this] { ShowResult(); });
}

void UI_PanelTranscendenceResult::ClosePopup() {
  transcendenceResultGroup->Object().SetActive(false);
}

void UI_PanelTranscendenceResult::SetTitle(const SharedItem& used) {
  // The number picks the texts: success reads Title1 and Desc1, failure Title2 and Desc2.
  const int number = hasSucceeded ? 1 : 2;
  resultTitle->SetText(Text(fmt::format("IDS_Transcendence_Product_Title{}", number)));
  std::string text = Text(fmt::format("IDS_Transcendence_Product_Desc{}", number));
  if (used)
    text +=
        ' ' + Text("IDS_Transcendence_Used", GameItem::GetItemName(ProductType::Equip, used->GetTableID()));
  resultValue->SetText(text);
  resultTitle->color = resultValue->color = hasSucceeded ? FromRgb(0, 160, 255) : FromRgb(255, 25, 25);
}

void UI_PanelTranscendenceResult::SetAddStatusInfo() {
  // Stays empty for a failed GEMSOCKET and for ENCHANT, and the label is then hidden.
  std::string_view news;
  if (hasSucceeded && mode == GEMSOCKET) news = "IDS_Transcendence_Product_New";
  if (hasSucceeded && mode == OPTION) news = "IDS_Inventory_Msg_NewOption";
  if (!hasSucceeded && mode == OPTION) news = "IDS_Transcendence_Product_None";
  SetShown(addStatusValue, !news.empty());
  if (!news.empty()) addStatusValue->SetText(Text(news));
}

void UI_PanelTranscendenceResult::SetGroups(const SharedItem& before) {
  SetShown(optionGroup, mode == OPTION);
  SetShown(socketGroup, mode == GEMSOCKET);
  enchantGroup->SetActive(mode == ENCHANT);
  if (mode == OPTION) {
    optionGroup->InitItemRandomStatusInfo(*currentItem->equip_item);
    optionGroup->SetDots(hasSucceeded ? "window/Icon_Dot_01" : "window/Icon_Dot_02");
  }
  if (mode == GEMSOCKET) socketGroup->InitGemInfo(currentItem);
  if (mode != ENCHANT) return;
  const BaseEquipItem &old = *before->equip_item, &now = *currentItem->equip_item;
  // Row 0 is the main ability, and row i is entry i - 1 of Abilitys. With two entries, rows 1 and
  // 2 are filled, while row 3 gets null because 3 <= 2 is false, and is hidden.
  for (std::size_t i = 0; i < listEnchant.size(); ++i) {
    const StatV* was = i == 0 ? (old.MainAbility ? &*old.MainAbility : nullptr)
                              : (i <= old.Abilitys.size() ? &old.Abilitys[i - 1] : nullptr);
    // Old and new values are paired by position and not by ID, so both pieces must list their
    // abilities in the same order.
    const StatV* is = i == 0 ? (now.MainAbility ? &*now.MainAbility : nullptr)
                             : (i <= now.Abilitys.size() ? &now.Abilitys[i - 1] : nullptr);
    const bool isShown = was && is && was->ID > 0;
    SetShown(listEnchant[i], isShown);
    if (!isShown) continue;
    // After a failure, before and currentItem are the same item, so there is only one value to
    // show.
    hasSucceeded ? listEnchant[i]->Show(was->ID, was->Value, is->Value)
                 : listEnchant[i]->ShowKept(was->ID, was->Value);
  }
}

Routine UI_PanelTranscendenceResult::ShowSteps() {
  resultInfoPanel->SetActive(false);
  confirmButton->Object().SetActive(false);
  ground->Show(hasSucceeded, true);
  successEffect->SetActive(hasSucceeded);
  failEffect->SetActive(!hasSucceeded);
  SoundManager::Play(hasSucceeded ? SoundDefine::FX::EQUIP_ENCHANT_SUCCESS
                                  : SoundDefine::FX::EQUIP_ENCHANT_FIAL);
  // The info panel stays hidden for 4 seconds and is then shown for 1 more before the routine
  // ends, so a full run takes about 5 seconds until the confirm button appears.
  co_await Seconds(4);
  resultInfoPanel->SetActive(true);
  co_await Seconds(1);
}

void UI_PanelTranscendenceResult::ShowResult() {
  ground->Show(hasSucceeded, false);
  successEffect->SetActive(false);
  failEffect->SetActive(false);
  // Set here as well as in ShowSteps, so that the end state does not depend on how far the steps
  // got.
  resultInfoPanel->SetActive(true);
  confirmButton->Object().SetActive(true);
  confirmButton->SetSprite(Button::State::Normal, hasSucceeded ? "common/button_gold" : "common/button");
}

void UI_PanelTranscendenceResult::OnClick_Confirm() {
  // On success this tests the improved piece, so one that has just got its last option or socket
  // leads to the inventory. ENCHANT is never full and returns to the tab.
  const bool isFull = IsFull(mode, *currentItem->equip_item);
  Window::instance->ShowTap(isFull ? CHAR_MANAGEMENT_TAB::INVEN : CHAR_MANAGEMENT_TAB::TRANSCENDENCE,
                            !isFull);
}
