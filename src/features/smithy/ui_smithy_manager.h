#pragma once
#include <cstdint>
#include <memory>

#include "engine/base/handlers.h"
#include "engine/scene/kind.h"

class ItemSlotParam;
class ProductionItem;
class UI_SmithyData;
class UI_SmithyPanelSpeechBubble;
class UI_TopMenu;
enum class SmithyMaterial : std::int32_t;
enum class SmithySpeech : std::int32_t;
struct RES_MAKE_ITEM_COST;
struct RES_MAKE_ITEM_EQUIP;
struct RES_MAKE_ITEM_SECRETBOOK;

// Controls the scene of the old smithy. Its parts show the data of UI_SmithyData, and call this class when
// the player touches them. This class sends no requests: the caller passes in the results.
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

  static inline Ref<UI_SmithyManager> instance;

  static void Describe(Kind<UI_SmithyManager>& kind);
  void OnCreate() override;
  void OnStart() override;

  UI_SmithyData& Data() const { return *smithyData; }
  void Refresh(); // all parts show the data again

  void EventClickedSpecialPanelButtonForOpening(); // opens or closes the panel
  void EventClickedUpDownButtonForListPanel();
  void EventClickedItemTypeSelect(ItemType type);
  void EventClickedCheckBoxForToLookEnableItemList();
  void EventClickedItemListItem(const std::shared_ptr<ProductionItem>& item);
  void EventClickedCloseItemProductionPanel();
  void EventClickedMaterial(SmithyMaterial slot);
  void EventClickedDownMaterialPanel();
  void EventClickedMainMaterial(const std::shared_ptr<ItemSlotParam>& chosen);
  void EventClickedProduceButton();
  void EventClickedSuccessPanelCloseButton();
  void EventClickedEquipButton();

  // Results of a production. Each function first shows the smith at work, then the result.
  void PacketResultProduceEquipItem(const RES_MAKE_ITEM_EQUIP& result);
  void PacketResultProduceSecretBookItem(const RES_MAKE_ITEM_SECRETBOOK& result);
  void PacketResultProduceCostItem(const RES_MAKE_ITEM_COST& result);

  void PacketResultEquipItem(); // call when the hero has put on the product

  Handlers<> ordered; // called when the player orders the chosen product
  Handlers<> equipped; // called when the player wants to put on the product

 private:
  void Speak(SmithySpeech speech);
  void CloseSuccessPanel();
  Routine Produce();
  void ShowSuccess();
  void ShowFailure();

  Ref<UI_TopMenu> topMenu;
  Ref<UI_SmithyPanelSpeechBubble> speechBubble;
  std::shared_ptr<UI_SmithyData> smithyData;
};
