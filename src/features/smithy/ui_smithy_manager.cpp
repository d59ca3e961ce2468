/*
 * Turns the player's touches into changes of one shared UI_SmithyData and then lets all views draw
 * it again. A production runs in two halves: the produce button only calls the handlers in
 * ordered, and a later PacketResult call stores the outcome and starts the routine Produce. That
 * routine waits, uses up the materials and shows success or failure. Handlers change the data
 * before they call Refresh or Speak, because both read it at once.
 */
#include "features/smithy/ui_smithy_manager.h"

#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "engine/scene/scene.h"
#include "features/smithy/smithy_speech.h"
#include "features/smithy/smithy_view.h"
#include "player/items/game_item.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/rows/crafting_tables.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/touch_cover.h"

COMPONENT(UI_SmithyManager);

namespace {

// In seconds, both used by Produce. A success appears after 5.5 seconds; a failure appears then
// too and ends after 6.5.
constexpr double secondsAtWork = 5.5, secondsOfFailure = 1;

template <class Record>
void MarkAsNew(const std::shared_ptr<Record>& item) {
  // A result can come without an item, and then there is nothing to mark.
  if (!item || !GameItem::instance) return;
  if constexpr (std::same_as<Record, SecretBook>)
    GameItem::instance->AddNewItem_SkillBook(*item);
  else
    GameItem::instance->AddNewItem(*item);
}

} // namespace

void UI_SmithyManager::Describe(Kind<UI_SmithyManager>& kind) {
  kind.Member("topMenu", &UI_SmithyManager::topMenu);
  kind.Widget("Speech", &UI_SmithyManager::speechBubble);
}

// The data is created here and not in OnStart, so that the caller can fill it through Data()
// before the first Refresh shows it.
void UI_SmithyManager::OnCreate() {
  instance = *this;
  smithyData = std::make_shared<UI_SmithyData>();
}

void UI_SmithyManager::OnStart() {
  if (topMenu) topMenu->SetPageName("IDS_Make_Title");
  Refresh();
  Speak(SmithySpeech::BubbleSpeechEnter);
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOBBY_BGM, true);
}

void UI_SmithyManager::Refresh() {
  for (const auto& view : FindAllInScene<SmithyView>(true)) view->Show(*smithyData);
}

// GetBubbleSpeech reads the speech that was just set, so the order matters. For a locked product,
// lockedUntil must be set before this call too.
void UI_SmithyManager::Speak(SmithySpeech speech) {
  smithyData->SetCurrentSpeech(speech);
  speechBubble->Say(smithyData->GetBubbleSpeech());
}

// Opening and filtering the lists of products.

// Closes the open product, because the lists can only be switched without one.
void UI_SmithyManager::EventClickedSpecialPanelButtonForOpening() {
  smithyData->isProductionOpen = false;
  smithyData->isSpecialListOpen = !smithyData->isSpecialListOpen;
  Refresh();
}

void UI_SmithyManager::EventClickedUpDownButtonForListPanel() {
  smithyData->isTypeListOpen = !smithyData->isTypeListOpen;
  Refresh();
}

void UI_SmithyManager::EventClickedItemTypeSelect(ItemType type) {
  smithyData->selected_item_type_list = type;
  smithyData->isTypeListOpen = false;
  Refresh();
}

void UI_SmithyManager::EventClickedCheckBoxForToLookEnableItemList() {
  // A reference, so the line below flips the flag of the open list itself. The other list keeps
  // its own setting.
  bool& checked =
      smithyData->isSpecialListOpen ? smithyData->is_checked_enable_special : smithyData->is_checked_enable;
  checked = !checked;
  Refresh();
}

// Choice of products and materials.

void UI_SmithyManager::EventClickedItemListItem(const std::shared_ptr<ProductionItem>& item) {
  if (item->IsLocked()) {
    // The touched product is locked. The product that was chosen before stays, because the panel still shows
    // it.
    smithyData->lockedUntil = item->GetMakeItemTable().unclock_level;
    return Speak(SmithySpeech::BubbleSpeechLocked);
  }
  smithyData->selected_production_item = item;
  // The product object is kept between visits and may still hold the piece placed last time.
  item->SetItem(SmithyMaterial::MainMaterial, nullptr);
  smithyData->Selected_Material = SmithyMaterial::Product;
  // Needs the new product set above, and must come before CheckProduceMaterial below, which looks
  // at the candidates.
  smithyData->InitSelectedProductionMainMaterial();
  smithyData->isProductionOpen = true;
  Refresh();
  Speak(smithyData->CheckProduceMaterial() ? SmithySpeech::BubbleSpeechUnlockedPossible
                                           : SmithySpeech::BubbleSpeechUnlockedImpossible);
}

void UI_SmithyManager::EventClickedCloseItemProductionPanel() {
  smithyData->isProductionOpen = false;
  Refresh();
}

void UI_SmithyManager::EventClickedMaterial(SmithyMaterial slot) {
  // Ignores slots that the product does not use. A product must be chosen before this is called.
  if (!smithyData->selected_production_item->IsSetting(slot)) return;
  smithyData->Selected_Material = slot;
  Refresh();
}

void UI_SmithyManager::EventClickedDownMaterialPanel() {
  smithyData->Selected_Material = SmithyMaterial::Product;
  Refresh();
}

// A locked item is refused with a message, and the item placed before stays.
void UI_SmithyManager::EventClickedMainMaterial(const std::shared_ptr<ItemSlotParam>& chosen) {
  if (chosen->IsLock()) return ShowTooltipText("IDS_ItemMake_EquipLock_Error_001");
  smithyData->selected_production_item->SetItem(SmithyMaterial::MainMaterial, chosen);
  Refresh();
}

// Uses up nothing yet. The materials go only when the result has arrived and Produce has finished
// its wait.
void UI_SmithyManager::EventClickedProduceButton() {
  if (!smithyData->IsProduce()) return ShowTooltipText("IDS_GetItemPopup_Msg");
  LogMgr::LogError(LogEnum::Default, "Not Use Web ============= EventClickedProduceButton");
  ordered.Run();
}

// Results of productions.

void UI_SmithyManager::PacketResultProduceEquipItem(const RES_MAKE_ITEM_EQUIP& result) {
  MarkAsNew(result.ItemInfo);
  // Stored before the routine starts, because Produce reads the outcome from the data and not from
  // a parameter.
  smithyData->produced_result.SetByEquipResult(result);
  StartRoutine(Produce());
}

void UI_SmithyManager::PacketResultProduceSecretBookItem(const RES_MAKE_ITEM_SECRETBOOK& result) {
  MarkAsNew(result.ItemInfo);
  smithyData->produced_result.SetBySecretBookResult(result);
  StartRoutine(Produce());
}

void UI_SmithyManager::PacketResultProduceCostItem(const RES_MAKE_ITEM_COST& result) {
  MarkAsNew(result.ItemInfo);
  smithyData->produced_result.SetByCostResult(result);
  StartRoutine(Produce());
}

Routine UI_SmithyManager::Produce() {
  // Optional, so that the cover can end before the routine does: it lasts for the work, but not
  // for the second in which a failure is shown.
  std::optional<TouchCover> cover(0.0f);
  smithyData->isWorking = true;
  Refresh();
  co_await Seconds(secondsAtWork);
  cover.reset();
  smithyData->isWorking = false;
  // Runs before the outcome is looked at, so a failure costs the materials as well.
  smithyData->InitializeAfterProduce();
  // The routine ends here on success; the lines below belong to a failure only.
  if (smithyData->produced_result.is_success) co_return ShowSuccess();
  ShowFailure();
  co_await Seconds(secondsOfFailure);
  // The failed state must be cleared and drawn again before the message, otherwise the views would
  // keep showing it.
  smithyData->hasFailed = false;
  Refresh();
  ShowTooltipText("IDS_MakeResult_Failed");
}

void UI_SmithyManager::ShowSuccess() {
  smithyData->isProductionOpen = false;
  smithyData->isSuccessOpen = true;
  Refresh();
  Speak(SmithySpeech::BubbleSpeechSuccess);
  SoundManager::Play("Impact_MakeItem_Success");
}

void UI_SmithyManager::ShowFailure() {
  // The main material may just have been used up. The production panel stays open after a failure,
  // so its candidates must be built again; after a success this happens with the next choice of a
  // product.
  smithyData->InitSelectedProductionMainMaterial();
  smithyData->hasFailed = true;
  Refresh();
  Speak(SmithySpeech::BubbleSpeechFail);
  SoundManager::Play("Impact_MakeItem_Fail");
}

void UI_SmithyManager::CloseSuccessPanel() {
  smithyData->isSuccessOpen = false;
  Refresh();
}

void UI_SmithyManager::EventClickedSuccessPanelCloseButton() {
  // Before the panel closes, so that the Refresh in CloseSuccessPanel already shows the new item
  // among the materials.
  smithyData->TakeProducedItem();
  CloseSuccessPanel();
}

void UI_SmithyManager::EventClickedEquipButton() {
  // The type comes from the table row of the chosen product, not from the produced item, so the
  // product must still be chosen.
  const ProductType type{smithyData->selected_production_item->GetMakeItemTable().output_product_type};
  if (type == ProductType::SecretBook) {
    Open(Page::Skills);
    return;
  }
  if (type == ProductType::Equip)
    LogMgr::LogError(LogEnum::Default, "Not Use Web ============= EventClickedEquipButton");
  // Closed before the handlers run, so they find the panel already shut. Products that are neither
  // book nor equipment only close it.
  CloseSuccessPanel();
  if (type == ProductType::Equip) equipped.Run();
}

void UI_SmithyManager::PacketResultEquipItem() {
  ShowTooltipText("IDS_Make_EquipAccepted");
}
