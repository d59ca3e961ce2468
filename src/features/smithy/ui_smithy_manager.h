#pragma once
#include <cstdint>
#include <memory>

#include "core/events/event_manager.h"
#include "engine/scene/kind.h"
#include "ui/popups/ui_status.h"

class UI_SmithyData;
class UI_TopMenu;
enum class SmithySpeech : std::int32_t;
struct RES_MAKE_ITEM_COST;
struct RES_MAKE_ITEM_EQUIP;
struct RES_MAKE_ITEM_SECRETBOOK;

// Leads the scene of the old smithy. Its panels show what UI_SmithyData holds, and tell one another and this
// class what was touched over the event bus. Nothing here asks the server: a result is handed in.
class UI_SmithyManager : public Component {
 public:
  enum class ItemType : std::int32_t {
    HEAD,
    ARMOR,
    CLOAK,
    WEAPON,
    RING,
    NECKLACE,
    BOOTS,
    HANDS,
    STONE = 12,
    GEM,
    SKILLBOOK,
    CONSUM,
    ENTIRE = 100,
  };

  enum class SmithyEvent : std::int32_t {
    Refresh,
    Initialize,
    ClickedSpecialPanelButtonForOpening,
    ClickedUpDownButtonForListPanel,
    ClickedItemTypeSelect,
    ClickedCheckBoxForToLookEnableItemList,
    ClickedItemListItem,
    ClickedCloseItemProductionPanel,
    OpenedProductionPanel,
    ClickedMaterial,
    ClickedDownMaterialPanel,
    PanelForward,
    PanelReverse,
    OnFinished,
    SetSelectedMaterial,
    ClickedMainMaterial,
    SetProductionItemInfo,
    ClickedProduceButton,
    SetSuccessPanel,
    ClickedSuccessPanelCloseButton,
    ClickedEquipButton,
    ClickedGoToStage,
    SetBubbleSpeech,
    ItemProduceStart,
    ItemProduceEnd,
    EffectEnded,
  };

  // The flags, and above Default the states of the bus that read them.
  enum class SmithyStatus : std::int32_t {
    OpenedGeneralItemList,
    OpenedSpecialItemList,
    OpenedSelectItemTypeList,
    CheckedLookEnableItemList,
    OpenedProductionPanel,
    OpenedSuccessPanel,
    ItemProducing,
  };
  enum class SmithyState : std::int32_t {
    Default,
    OpenedGeneralItemList,
    OpenedSpecialItemList,
    OpenedSelectItemTypeList,
    CheckedLookEnableItemList,
    OpenedProductionPanel,
    OpenedSuccessPanel,
    ItemProducing,
  };

  static inline Ref<UI_SmithyManager> instance;

  static void Describe(Kind<UI_SmithyManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  UI_SmithyData& Data() const { return *smithy_data; }

  // What came of a production. Each plays the smith at work, then shows it.
  void PacketResultProduceEquipItem(const RES_MAKE_ITEM_EQUIP& result);
  void PacketResultProduceSecretBookItem(const RES_MAKE_ITEM_SECRETBOOK& result);
  void PacketResultProduceCostItem(const RES_MAKE_ITEM_COST& result);

 private:
  using Handler = void (UI_SmithyManager::*)(EventParam&);

  void CreateStates();
  void ListenToPanels();
  bool Is(SmithyStatus flag) const { return status.GetStatus(static_cast<int>(flag)); }
  void Set(SmithyStatus flag, bool on) { status.SetStatus(static_cast<int>(flag), on); }

  void RaiseWithData(SmithyEvent event);
  void CreateEventInitialize();
  void CreateEventRefresh() { RaiseWithData(SmithyEvent::Refresh); }
  void CreateEventOpenedProductionPanel();
  void CreateEventSetProductionItemInfo() { RaiseWithData(SmithyEvent::SetProductionItemInfo); }
  void CreateEventSetSelectedMaterial() { RaiseWithData(SmithyEvent::SetSelectedMaterial); }
  void CreateEventPanelForward();
  void CreateEventPanelReverse();
  void CreateEventSetSuccessPanel() { RaiseWithData(SmithyEvent::SetSuccessPanel); }
  void CreateEventSetBubbleSpeech(SmithySpeech speech);
  void CreateEventItemProduceStart();
  void CreateEventItemProduceEnd();

  void OpenSpecialPanel(EventParam&);
  void CloseSpecialPanel(EventParam&);
  void EventClickedUpDownButtonForListPanel(EventParam&);
  void EventClickedItemTypeSelect(EventParam& event);
  void EventClickedCheckBoxForToLookEnableItemList(EventParam&);
  void EventClickedItemListItem(EventParam& event);
  void EventClickedCloseItemProductionPanel(EventParam&);
  void EventClickedMaterial(EventParam& event);
  void EventClickedDownMaterialPanel(EventParam&);
  void EventOnFinished(EventParam&);
  void EventClickedMainMaterial(EventParam& event);
  void EventClickedProduceButton(EventParam&);
  void EventClickedSuccessPanelCloseButton(EventParam&);
  void EventClickedEquipButton(EventParam& event);
  void EventClickedGoToStage(EventParam&) {} // leads nowhere
  void EventEffectEnded(EventParam&);

  void CloseSuccessPanel();
  Routine Produce();
  void ShowSuccess();
  void ShowFailure();

  Ref<UI_TopMenu> topMenu;
  UI_Status status;
  std::shared_ptr<UI_SmithyData> smithy_data;
};
