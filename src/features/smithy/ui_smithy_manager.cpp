#include "features/smithy/ui_smithy_manager.h"

#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "features/skills/ui_skill_management.h"
#include "features/smithy/smithy_events.h"
#include "features/smithy/ui_smithy_data.h"
#include "hud/top_menu/ui_top_menu.h"
#include "player/items/game_item.h"
#include "tables/rows/crafting_tables.h"
#include "ui/popups/tell_player.h"

COMPONENT(UI_SmithyManager);

namespace {

using enum UI_SmithyManager::SmithyStatus;

constexpr double secondsAtWork = 5.5;

template <class T>
std::optional<T> Payload(const EventParam& event) {
  return event.param.FitFor<T>() == Value::Fit::None ? std::nullopt : std::optional<T>(event.param.As<T>());
}

template <class Record>
void MarkAsNew(const std::shared_ptr<Record>& item) {
  if (!item || !GameItem::instance) return;
  if constexpr (std::same_as<Record, SecretBook>)
    GameItem::instance->AddNewItem_SkillBook(*item);
  else
    GameItem::instance->AddNewItem(*item);
}

} // namespace

void UI_SmithyManager::Describe(Kind<UI_SmithyManager>& kind) {
  kind.Member("topMenu", &UI_SmithyManager::topMenu);
}

void UI_SmithyManager::OnCreate() {
  instance = *this;
  CreateStates();
  ListenToPanels();
  Set(OpenedGeneralItemList, true);
  smithy_data = std::make_shared<UI_SmithyData>();
  CreateEventInitialize();
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOBBY_BGM, true, false);
}

void UI_SmithyManager::OnStart() {
  if (topMenu) topMenu->SetPageName("IDS_Make_Title");
}

void UI_SmithyManager::OnDestroy() {
  if (Is(ItemProducing)) CommonMethod::CreateEventControllInputLimitation(false, 0);
  EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_SMITHY);
  EventManager::instance().ReleaseEventState(EventOwner<UI_SmithyManager>());
}

void UI_SmithyManager::CreateStates() {
  const auto add = [this](SmithyState state, EventManager::SetState holds) {
    EventManager::instance().CreateEventState(EventOwner<UI_SmithyManager>(), static_cast<int>(state),
                                              static_cast<int>(SmithyState::Default), Object(),
                                              std::move(holds));
  };
  add(SmithyState::Default, [] { return true; });
  for (int flag = 0; flag <= static_cast<int>(ItemProducing); ++flag)
    add(SmithyState{flag + 1}, [this, flag] { return status.GetStatus(flag); });
}

void UI_SmithyManager::ListenToPanels() {
  using enum SmithyEvent;
  using Self = UI_SmithyManager;
  const auto on = [this](SmithyEvent event, Handler handler, SmithyState state = SmithyState::Default) {
    HearSmithy(Object(), {event}, [this, handler](EventParam& param) { (this->*handler)(param); }, state);
  };
  on(ClickedSpecialPanelButtonForOpening, &Self::OpenSpecialPanel, SmithyState::OpenedGeneralItemList);
  on(ClickedSpecialPanelButtonForOpening, &Self::CloseSpecialPanel, SmithyState::OpenedSpecialItemList);
  on(ClickedUpDownButtonForListPanel, &Self::EventClickedUpDownButtonForListPanel);
  on(ClickedItemTypeSelect, &Self::EventClickedItemTypeSelect);
  on(ClickedCheckBoxForToLookEnableItemList, &Self::EventClickedCheckBoxForToLookEnableItemList);
  on(ClickedItemListItem, &Self::EventClickedItemListItem);
  on(ClickedCloseItemProductionPanel, &Self::EventClickedCloseItemProductionPanel);
  on(ClickedMaterial, &Self::EventClickedMaterial);
  on(ClickedDownMaterialPanel, &Self::EventClickedDownMaterialPanel);
  on(OnFinished, &Self::EventOnFinished);
  on(ClickedMainMaterial, &Self::EventClickedMainMaterial);
  on(ClickedProduceButton, &Self::EventClickedProduceButton);
  on(ClickedSuccessPanelCloseButton, &Self::EventClickedSuccessPanelCloseButton);
  on(ClickedEquipButton, &Self::EventClickedEquipButton);
  on(ClickedGoToStage, &Self::EventClickedGoToStage);
  on(EffectEnded, &Self::EventEffectEnded);
}

// What it tells the panels.

void UI_SmithyManager::RaiseWithData(SmithyEvent event) {
  RaiseSmithy(event, smithy_data);
}

void UI_SmithyManager::CreateEventInitialize() {
  RaiseWithData(SmithyEvent::Initialize);
  CreateEventSetBubbleSpeech(SmithySpeech::BubbleSpeechEnter);
}

void UI_SmithyManager::CreateEventOpenedProductionPanel() {
  RaiseSmithy(SmithyEvent::OpenedProductionPanel);
}

void UI_SmithyManager::CreateEventPanelForward() {
  RaiseSmithy(SmithyEvent::PanelForward);
}

void UI_SmithyManager::CreateEventPanelReverse() {
  RaiseSmithy(SmithyEvent::PanelReverse);
}

void UI_SmithyManager::CreateEventSetBubbleSpeech(SmithySpeech speech) {
  smithy_data->SetCurrentSpeech(speech);
  RaiseWithData(SmithyEvent::SetBubbleSpeech);
}

void UI_SmithyManager::CreateEventItemProduceStart() {
  CommonMethod::CreateEventControllInputLimitation(true, 0);
  Set(ItemProducing, true);
  RaiseWithData(SmithyEvent::ItemProduceStart);
}

void UI_SmithyManager::CreateEventItemProduceEnd() {
  CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
  Set(ItemProducing, false);
  RaiseWithData(SmithyEvent::ItemProduceEnd);
}

// Lists and filters.

// The lists turn only while no product lies open.
void UI_SmithyManager::OpenSpecialPanel(EventParam& event) {
  EventClickedCloseItemProductionPanel(event);
  Set(OpenedGeneralItemList, false);
  Set(OpenedSpecialItemList, true);
  CreateEventPanelForward();
}

void UI_SmithyManager::CloseSpecialPanel(EventParam& event) {
  EventClickedCloseItemProductionPanel(event);
  Set(OpenedGeneralItemList, true);
  Set(OpenedSpecialItemList, false);
  CreateEventPanelReverse();
}

void UI_SmithyManager::EventClickedUpDownButtonForListPanel(EventParam&) {
  Set(OpenedSelectItemTypeList, !Is(OpenedSelectItemTypeList));
  CreateEventRefresh();
}

void UI_SmithyManager::EventClickedItemTypeSelect(EventParam& event) {
  const auto type = Payload<ItemType>(event);
  if (!type) return;
  smithy_data->selected_item_type_list = *type;
  Set(OpenedSelectItemTypeList, false);
  CreateEventRefresh();
}

void UI_SmithyManager::EventClickedCheckBoxForToLookEnableItemList(EventParam&) {
  bool& checked =
      Is(OpenedSpecialItemList) ? smithy_data->is_checked_enable_special : smithy_data->is_checked_enable;
  checked = !checked;
  CreateEventRefresh();
}

// What is made, and of what.

void UI_SmithyManager::EventClickedItemListItem(EventParam& event) {
  const auto item = Payload<std::shared_ptr<ProductionItem>>(event).value_or(nullptr);
  if (!item) return;
  if (item->IsLocked()) {
    // What was chosen stays so: the button of an open panel makes what the panel shows.
    smithy_data->locked_until = item->GetMakeItemTable().unclock_level;
    return CreateEventSetBubbleSpeech(SmithySpeech::BubbleSpeechLocked);
  }
  smithy_data->selected_production_item = item;
  item->SetItem(SmithyMaterial::MainMaterial, nullptr);
  smithy_data->Selected_Material = SmithyMaterial::Product;
  smithy_data->InitSelectedProductionMainMaterial();
  Set(OpenedProductionPanel, true);
  CreateEventRefresh();
  CreateEventSetProductionItemInfo();
  CreateEventOpenedProductionPanel();
  CreateEventSetBubbleSpeech(smithy_data->CheckProduceMaterial()
                                 ? SmithySpeech::BubbleSpeechUnlockedPossible
                                 : SmithySpeech::BubbleSpeechUnlockedImpossible);
}

void UI_SmithyManager::EventClickedCloseItemProductionPanel(EventParam&) {
  Set(OpenedProductionPanel, false);
  CreateEventRefresh();
}

void UI_SmithyManager::EventClickedMaterial(EventParam& event) {
  const auto slot = Payload<SmithyMaterial>(event);
  const auto& item = smithy_data->selected_production_item;
  if (!slot || !item || !item->IsSetting(*slot) || *slot == smithy_data->Selected_Material) return;
  const bool wasOpen = smithy_data->IsSelectedMaterial();
  smithy_data->Selected_Material = *slot;
  if (wasOpen) return CreateEventPanelReverse(); // and once it is out, in again
  CreateEventSetSelectedMaterial();
  CreateEventPanelForward();
}

void UI_SmithyManager::EventClickedDownMaterialPanel(EventParam&) {
  smithy_data->Selected_Material = SmithyMaterial::Product;
  CreateEventPanelReverse();
}

void UI_SmithyManager::EventOnFinished(EventParam&) {
  if (!smithy_data->IsSelectedMaterial()) return;
  CreateEventPanelForward();
  CreateEventSetSelectedMaterial();
}

void UI_SmithyManager::EventClickedMainMaterial(EventParam& event) {
  const auto chosen = Payload<std::shared_ptr<ItemSlotParam>>(event).value_or(nullptr);
  if (!chosen || !smithy_data->selected_production_item) return;
  if (chosen->IsLock()) {
    return TellPlayer("IDS_ItemMake_EquipLock_Error_001");
  }
  smithy_data->selected_production_item->SetItem(SmithyMaterial::MainMaterial, chosen);
  CreateEventSetProductionItemInfo();
}

void UI_SmithyManager::EventClickedProduceButton(EventParam&) {
  if (!smithy_data->IsProduce()) return TellPlayer("IDS_GetItemPopup_Msg");
  LogMgr::LogError(LogEnum::Default, "Not Use Web ============= EventClickedProduceButton");
}

// Results.

void UI_SmithyManager::PacketResultProduceEquipItem(const RES_MAKE_ITEM_EQUIP& result) {
  MarkAsNew(result.ItemInfo);
  smithy_data->produced_result.SetByEquipResult(result);
  StartRoutine(Produce());
}

void UI_SmithyManager::PacketResultProduceSecretBookItem(const RES_MAKE_ITEM_SECRETBOOK& result) {
  MarkAsNew(result.ItemInfo);
  smithy_data->produced_result.SetBySecretBookResult(result);
  StartRoutine(Produce());
}

void UI_SmithyManager::PacketResultProduceCostItem(const RES_MAKE_ITEM_COST& result) {
  MarkAsNew(result.ItemInfo);
  smithy_data->produced_result.SetByCostResult(result);
  StartRoutine(Produce());
}

Routine UI_SmithyManager::Produce() {
  CreateEventItemProduceStart();
  co_await Seconds(secondsAtWork);
  CreateEventItemProduceEnd();
  smithy_data->InitializeAfterProduce();
  smithy_data->produced_result.is_success ? ShowSuccess() : ShowFailure();
}

void UI_SmithyManager::ShowSuccess() {
  Set(OpenedProductionPanel, false);
  Set(OpenedSuccessPanel, true);
  CreateEventSetSuccessPanel();
  CreateEventRefresh();
  CreateEventSetBubbleSpeech(SmithySpeech::BubbleSpeechSuccess);
  SoundManager::Play("Impact_MakeItem_Success");
}

void UI_SmithyManager::ShowFailure() {
  smithy_data->InitSelectedProductionMainMaterial();
  CreateEventSetProductionItemInfo();
  CreateEventSetSelectedMaterial();
  CreateEventSetBubbleSpeech(SmithySpeech::BubbleSpeechFail);
  SoundManager::Play("Impact_MakeItem_Fail");
}

void UI_SmithyManager::CloseSuccessPanel() {
  Set(OpenedSuccessPanel, false);
  CreateEventRefresh();
}

void UI_SmithyManager::EventClickedSuccessPanelCloseButton(EventParam&) {
  smithy_data->TakeProducedItem();
  CloseSuccessPanel();
}

void UI_SmithyManager::EventClickedEquipButton(EventParam& event) {
  const auto type = Payload<ProductType>(event);
  if (type == ProductType::SecretBook) {
    if (UI_SkillManagement::instance) UI_SkillManagement::instance->OpenSkillManagement(SKILLTAB::Active);
    return;
  }
  if (type == ProductType::Equip)
    LogMgr::LogError(LogEnum::Default, "Not Use Web ============= EventClickedEquipButton");
  CloseSuccessPanel();
}

void UI_SmithyManager::EventEffectEnded(EventParam&) {
  TellPlayer("IDS_MakeResult_Failed");
}
