/*
 * Reveals what a try at enchanting did to an item, then leads on to the next try or to the bag.
 * OpenPopup stores the result, fills in the texts and reports to the enchant panel, before it
 * starts two routines. CoShowResult plays the effects and ShowResult sets the final picture, while
 * AutoEnchant waits for that picture and continues a run without a tap. A tap and the automatic
 * way both end in CloseGoToInventoryTab. A null `afterItem` marks a destroyed item throughout.
 */
#include "gear/upgrade/ui_panel_enchant_result.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/upgrade/option_change_row.h"
#include "gear/upgrade/outcome_ground.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "protocol/items/equipment_upgrade.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/alerts.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/ui_shake.h"

COMPONENT(UI_PanelEnchantResult);

using enum ITEM_ENCHANT_RESULT;

namespace {

// Sideways offset of the confirm button while a run is going on.
constexpr float besideSkip = 216;
const Color good = FromRgb(0, 160, 255), bad = FromRgb(255, 25, 25), saved = FromRgb(255, 255, 255);

struct Wording {
  std::string_view title, message;
  Color color;
  std::string_view sound;
};

// The order of the tests matters: a guarded failure must be caught before the plain one, and what
// is left at the end is treated as a great failure. A guard makes no difference to a success.
Wording WordingOf(ITEM_ENCHANT_RESULT result, bool isGuarded) {
  using FX = SoundDefine::FX;
  if (result == SUCCESS)
    return {"IDS_Enchant_SuccessTitle", "IDS_Enchant_SuccessMassge", good, FX::EQUIP_ENCHANT_SUCCESS};
  if (result == PERFECT_SUCCESS)
    return {"IDS_Enchant_PerfactSuccessTitle", "IDS_Enchant_SuccessMassge", good,
            FX::EQUIP_ENCHANT_BIG_SUCCESS};
  if (result == FAIL && isGuarded)
    return {"IDS_Enchant_ProtectFailTitle", "IDS_Enchant_ProtectFailMassge", saved,
            FX::EQUIP_ENCHANT_FILA_PROTECTE};
  if (result == FAIL) return {"IDS_Enchant_FailTitle", "IDS_Enchant_FailMassge", bad, FX::EQUIP_ENCHANT_FIAL};
  if (isGuarded)
    return {"IDS_Enchant_Protect_P_FailTitle", "IDS_Enchant_PGaurdFailMassge", saved,
            FX::EQUIP_ENCHANT_BIG_FAIL_PROTECTE};
  return {"IDS_Enchant_PerfactFailTitle", "IDS_Enchant_PerfactFailMassge", bad, FX::EQUIP_ENCHANT_BIG_FAIL};
}

// Returns null if the character window doesn't exist, so callers have to test it.
Ref<UI_PanelEnchantItem> EnchantPanel() {
  return UI_CharManagement::instance ? UI_CharManagement::instance->panel_enchantItem : nullptr;
}

} // namespace

void UI_PanelEnchantResult::Describe(Kind<UI_PanelEnchantResult>& kind) {
  using Self = UI_PanelEnchantResult;
  kind.Widget("Group_Enchant_Result", &Self::frameObject);
  kind.Widget("Group_Enchant_Result/Info", &Self::groupUiInfoObject);
  // The same object is bound twice, once to be switched on and off and once for its shaking.
  kind.Widget("Group_Enchant_Result/Info", &Self::shake);
  kind.Widget("Group_Enchant_Result/Info/Title", &Self::resultTitleLabel);
  kind.Widget("Group_Enchant_Result/Info/Message", &Self::resultChangeValueLabel);
  kind.Widget("Group_Enchant_Result/Info/Level", &Self::arrowInfoObject);
  kind.Widget("Group_Enchant_Result/Info/Level/Arrow", &Self::valueArrowIcon);
  kind.Widget("Group_Enchant_Result/Info/Level/Value", &Self::valueArrowLabel);
  kind.Widget("Group_Enchant_Result/Info/Level/Protected", &Self::protectArrowLabel);
  kind.Widget("Group_Enchant_Result/Info/Options", &Self::statusInfoObject);
  kind.Widget("Group_Enchant_Result/Info/Item", &Self::itemParent);
  kind.Widget("Group_Enchant_Result/Info/Run", &Self::runLabel);
  kind.Widget("Group_Enchant_Result/Btn_Confirm", &Self::confirmButton);
  kind.Widget("Group_Enchant_Result/Btn_Confirm/Label", &Self::confirmLabel);
  kind.Widget("Group_Enchant_Result/Ground", &Self::ground);
  kind.Widget("Group_Enchant_Result/Effects/Protect", &Self::protectEffect);
  kind.Widget("Group_Enchant_Result/Effects/Success", &Self::successEffect);
  kind.Widget("Group_Enchant_Result/Effects/GreatSuccess", &Self::greatSuccessEffect);
  kind.Widget("Group_Enchant_Result/Effects/Fail", &Self::failEffect);
  kind.Widget("Group_Enchant_Result/Effects/GreatFail", &Self::greatFailEffect);
  kind.Member("abilities", &Self::abilities);
  kind.Operation("OnClick_Confirm", &Self::OnClick_Confirm);
}

std::string_view UI_PanelEnchantResult::TitleOf(ITEM_ENCHANT_RESULT result, bool isGuard) {
  return WordingOf(result, isGuard).title;
}

void UI_PanelEnchantResult::OpenPopup(ITEM_ENCHANT_RESULT result, bool guarded, const SharedItem& before,
                                      const SharedItem& after) {
  // The helpers below read these members, so they have to be set first.
  enchantResult = result;
  isGuard = guarded;
  afterItem = after;
  // A destroyed item leaves nothing to ask later, so its name is taken from the state before the
  // try.
  lostName = after ? "" : GameItem::GetItemName(ProductType::Equip, before->GetTableID());
  // The slot is made at the first opening and used again afterwards.
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Small);
  // After a great failure the new item may be null, so the old one is shown.
  itemSlot->ShowViewOnly(result == PERFECT_FAIL ? before : after, ItemSlotSize::Small);
  SetEnchantResultTitle(before);
  SetEnchantResultLevel(before);
  SetOptionText(before);
  const auto panel = EnchantPanel();
  // On the tenth try the enchant panel has already cleared its flag when it sent the request, so
  // that result counts as the last one.
  const bool isLast = !panel || panel->IsLastEnchant();
  confirmLabel->SetText(Text(isLast ? "IDS_System_Button_Accept" : "IDS_System_Button_Cancel"));
  // A second tap on "Skip" mustn't end the run, so the button that ends it lies beside that place.
  const Vec3 place = confirmButton->LocalPosition();
  confirmButton->SetLocalPosition({isLast ? 0 : besideSkip, place.y, place.z});
  // The result must be noted before the summary is read, or the summary would lack this try.
  if (panel) panel->NoteResult(before, after);
  runLabel->SetText(panel ? panel->RunSummary() : "");
  // This comes before AutoEnchant is started, because CoShowResult hides the confirm button and
  // AutoEnchant waits until it is visible again.
  frameObject->Play(CoShowResult(), [this] { ShowResult(); });
  // A routine left from the previous result would otherwise close this one too early.
  continuation.Stop();
  continuation = StartRoutine(AutoEnchant());
}

void UI_PanelEnchantResult::ClosePopup() {
  // Without this, a waiting run could still switch the tab after the panel has closed.
  continuation.Stop();
  if (frameObject) frameObject->Object().SetActive(false);
}

void UI_PanelEnchantResult::SetEnchantResultTitle(const SharedItem& before) {
  const Wording wording = WordingOf(enchantResult, isGuard);
  resultTitleLabel->SetText(Text(wording.title));
  // A destroyed item has no level, so 0 stands in for it.
  const int now = afterItem ? afterItem->equip_item->enchant_level : 0;
  // A plain failure can leave the level as it was even without a guard. It then gets a text of its
  // own instead of the one for a lost level.
  const bool isKept = enchantResult == FAIL && !isGuard && now == before->equip_item->enchant_level;
  resultChangeValueLabel->SetText(Text(isKept ? "IDS_Enchant_Protected" : wording.message, now));
  resultTitleLabel->color = resultChangeValueLabel->color = wording.color;
}

// Shows the change as an arrow with a number, or a "protected" label if the level is the same.
// From 7 to 8 gives "+1", and a failure from 7 to 5 gives "-2" with the arrow turned over.
void UI_PanelEnchantResult::SetEnchantResultLevel(const SharedItem& before) {
  arrowInfoObject->SetActive(!IsLost());
  // The lines below read the new item, which is null here.
  if (IsLost()) return;
  const int change = afterItem->equip_item->enchant_level - before->equip_item->enchant_level;
  const bool isSaved = change == 0;
  valueArrowIcon->Object().SetActive(!isSaved);
  valueArrowLabel->Object().SetActive(!isSaved);
  protectArrowLabel->Object().SetActive(isSaved);
  const bool hasRisen = enchantResult == SUCCESS || enchantResult == PERFECT_SUCCESS;
  valueArrowIcon->SetName(hasRisen ? "window/Btn_Arrow_01_D" : "window/Btn_Arrow_03_D");
  // A negative height mirrors the picture, so the arrow points the other way.
  valueArrowIcon->Object().SetLocalScale({1, hasRisen ? 1 : -1, 1});
  // The sign comes from the result, so the number is written without its own.
  valueArrowLabel->SetText(fmt::format("{}{}", hasRisen ? '+' : '-', std::abs(change)));
}

void UI_PanelEnchantResult::SetOptionText(const SharedItem& before) {
  if (IsLost()) return;
  const BaseEquipItem &old = *before->equip_item, &now = *afterItem->equip_item;
  const auto* row = EquipmentRow(before->GetTableID());
  if (old.MainAbility && now.MainAbility)
    abilities[0]->Show(old.MainAbility->ID, old.MainAbility->Value, now.MainAbility->Value);
  // The first row belongs to the main stat, so option 0 goes to row 1, option 1 to row 2 and so
  // on.
  for (std::size_t i = 0; i + 1 < abilities.size(); ++i) {
    // The level after the try decides. With a threshold of 10, an option appears when the item
    // rises from 9 to 10, and is hidden when it falls from 10 to 9.
    const bool isShown = i < old.Abilitys.size() && i < now.Abilitys.size() && old.Abilitys[i].ID > 0 &&
                         (!row || now.enchant_level >= row->apply_option_enchantlevel[i]);
    abilities[i + 1]->Object().SetActive(isShown);
    if (isShown) abilities[i + 1]->Show(old.Abilitys[i].ID, old.Abilitys[i].Value, now.Abilitys[i].Value);
  }
}

// At most one of the four bursts is on, and passing false turns them all off. The ground is told
// about success in both cases.
void UI_PanelEnchantResult::ShowEffect(bool isBurst) {
  ground->Show(enchantResult == SUCCESS || enchantResult == PERFECT_SUCCESS, isBurst);
  successEffect->SetActive(isBurst && enchantResult == SUCCESS);
  greatSuccessEffect->SetActive(isBurst && enchantResult == PERFECT_SUCCESS);
  failEffect->SetActive(isBurst && enchantResult == FAIL);
  greatFailEffect->SetActive(isBurst && enchantResult == PERFECT_FAIL);
}

void UI_PanelEnchantResult::ShowWords(bool isShown) {
  for (const Ref<Label>& label : {resultTitleLabel, resultChangeValueLabel, runLabel})
    label->Object().SetActive(isShown);
  // A destroyed item has neither options nor a picture to show, so these parts stay hidden even
  // with the texts.
  for (const Ref<SceneObject>& part : {statusInfoObject, itemParent}) part->SetActive(isShown && !IsLost());
}

// Plays in two stages: the burst alone for 3 seconds, then the change of level for 1 second, or 2
// for a great result. That makes 4 or 5 seconds in all.
Routine UI_PanelEnchantResult::CoShowResult() {
  groupUiInfoObject->SetActive(false);
  confirmButton->SetActive(false);
  // It may still be on from an earlier guarded result.
  protectEffect->SetActive(false);
  ShowEffect(true);
  SoundManager::Play(WordingOf(enchantResult, isGuard).sound);
  const bool isGreat = enchantResult == PERFECT_SUCCESS || enchantResult == PERFECT_FAIL;
  co_await Seconds(3);
  // The texts are hidden before their group is switched on, so that the change of level appears
  // without them.
  ShowWords(false);
  groupUiInfoObject->SetActive(true);
  co_await Seconds(isGreat ? 2 : 1);
}

// Sets every part to its final state instead of relying on CoShowResult, so the picture is the
// same however far that routine has come.
void UI_PanelEnchantResult::ShowResult() {
  if (const auto panel = EnchantPanel()) panel->ResetSlotEffect();
  ShowEffect(false);
  protectEffect->SetActive(isGuard);
  ShowWords(true);
  groupUiInfoObject->SetActive(true);
  // Only an unguarded failure or the loss of the item shakes the texts.
  if (!isGuard && (enchantResult == FAIL || IsLost())) shake->OnShake();
  // This is also the signal that AutoEnchant waits for.
  confirmButton->SetActive(true);
}

void UI_PanelEnchantResult::OnClick_Confirm() {
  const auto panel = EnchantPanel();
  // During a run this button means "Cancel". Once the flag is cleared, the enchant panel opens
  // again without starting another try.
  if (panel && panel->isAutoEnchant) {
    panel->StopAutoEnchant();
    ShowTooltipText("IDS_Enchant_WanningMsg_03");
  }
  // A run shows each result only for a second, so the player may have tapped without reading this one.
  if (panel && IsLost() && !panel->RunSummary().empty()) panel->EndRunWithLoss(lostName);
  CloseGoToInventoryTab();
}

Routine UI_PanelEnchantResult::AutoEnchant() {
  const auto panel = EnchantPanel();
  // The flag is off for a single try and for the tenth of a run, so those results stay until the
  // player taps.
  if (!panel || !panel->isAutoEnchant) co_return;
  co_await Until([this] { return confirmButton->Active(); });
  // Leaves the player a second to see the final picture.
  co_await Seconds(1);
  // A destroyed item is null, and IsAtMaximum returns false for null, so only one of these two
  // endings can happen.
  if (IsLost()) panel->EndRunWithLoss(lostName);
  if (UI_PanelEnchantItem::IsAtMaximum(afterItem)) panel->EndRun(Text("IDS_Enchant_MaxDesc"));
  // If the item can still be raised, this leads to the enchant tab, where OpenPopup makes the next
  // try.
  CloseGoToInventoryTab();
}

void UI_PanelEnchantResult::CloseGoToInventoryTab() {
  const auto window = UI_CharManagement::instance;
  // With the item gone or at its highest level there is nothing left to enchant, so the way leads
  // to the bag.
  const bool canGoOn = !IsLost() && !UI_PanelEnchantItem::IsAtMaximum(afterItem);
  if (window) window->ShowTap(canGoOn ? CHAR_MANAGEMENT_TAB::ENCHANT : CHAR_MANAGEMENT_TAB::INVEN, false);
}
