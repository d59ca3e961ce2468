#pragma once
#include <memory>

#include "engine/scene/object.h"
#include "features/items/item_tabs.h"
#include "player/items/item_info.h"

enum class ItemCategory : std::int32_t;
class UI_CharEquip;
class UI_Inventory;
class UI_PanelStatusInfo;
struct Receive_EquipItem_Set_Change;
struct Receive_EquipItem_UnEquip;
struct Receive_Equip_AutoEquip;
struct Receive_Equip_Equip;
struct Receive_Hero_StatWindow_AllInfos;
struct Receive_Hero_Stat_Info;
struct Receive_Hero_Stat_Reset;
struct Receive_Hero_Stat_Set;
struct Receive_Inven_Costume_Setting_Change;
struct Receive_Inven_Count_SellItem;
struct Receive_Inven_Count_UpgradeItem_Combine;
struct Receive_Inven_Count_Use;
struct Receive_Inven_Equip_Enchant;
struct Receive_Inven_Equip_ItemLock;
struct Receive_Inven_Equip_Jewel_Mount;
struct Receive_Inven_Equip_Jewel_UnMount;
struct Receive_Inven_Equip_Jewel_Unlock;
struct Receive_Inven_Equip_LevelUp;
struct Receive_Inven_Equip_Option_Change;
struct Receive_Inven_Equip_Option_Unlock;
struct Receive_Inven_Equip_SellItem;
struct Receive_Inven_Equip_Upgrade;
struct Receive_Inven_Item_Transcend;
struct Receive_Inven_Item_Transcend_Enchant;
struct Receive_Inven_SkillBook_SellItem;
struct Receive_Item_Use;

enum class ITEM_ENCHANT_RESULT : std::int32_t {
  SUCCESS = 10,
  PERFECT_SUCCESS = 20,
  FAIL = 30,
  PERFECT_FAIL = 40
};

enum class ItemSortType : std::int32_t {
  NONE,
  ID,
  BASIC,
  GRADE,
  LEVEL,
  AMOUNT,
  TYPE_HEAD,
  TYPE_ARMOR,
  TYPE_HANDS,
  TYPE_BOOTS,
  TYPE_WEAPON,
  TYPE_NECKLACE,
  TYPE_RING,
  TYPE_CLOAK,
  TYPE_QUEST_SCROLL,
  GACHA_DISPLAY
};

// The window in which the player looks after his heroes and their equipment.
// Not built yet.
class UI_CharManagement : public Component {
 public:
  static inline Ref<UI_CharManagement> instance;

  static void Describe(Kind<UI_CharManagement>&) {}
  void OnCreate() override { instance = *this; }

  static void SendQuckSlotChange(std::uint16_t slot, std::uint32_t itemID); // 0 empties it
  // Whether the buff of that item, or one of its group, is on the hero.
  static bool CheckGroupBuffID(std::int32_t tableID);
  void Complete_EquipPotion(std::int32_t /*itemID*/) {}
  void Complete_UnEquipPotion() {}
  Ref<UI_Inventory> invenPanel;
  Ref<UI_CharEquip> equipPanel;
  Ref<UI_PanelStatusInfo> statusPanel;
  Ref<SceneObject> equipPopup, selectPopup, panel_SellItem;

  void ClearSlotCheck() {} // of what is marked to be sold
  void UpdateInvenCharacterTotalPower(float /*power*/) {}
  void OpenPopup_ViewPower(float /*before*/, std::int32_t /*now*/) {}
  void CloseEnchantResult() {}
  void ShowEnchantResult(ITEM_ENCHANT_RESULT /*result*/, bool /*guarded*/,
                         std::shared_ptr<BaseEquipItem> /*before*/,
                         std::shared_ptr<BaseEquipItem> /*after*/) {}

  // Not built yet.
  bool Initialize() { return true; }
  void BackButton() {}
  void ObjectSetting() {}
  void OpenInventory(ItemCategory /*tab*/, ItemSortType /*sort*/) {}
  void TopInfoSetting() {}

  bool IsInventory = false; // it shows
  void CloseEtcItemPopup() {}
  // The server's answers.
  void Complete_EquipSet_Change_MMO(const Receive_EquipItem_Set_Change&) {}
  void Complete_AutoEquip_MMO(const Receive_Equip_AutoEquip&) {}
  void Complete_ShowCostume(const Receive_Inven_Costume_Setting_Change&) {}
  void RefreshLockState(const Receive_Inven_Equip_ItemLock&) {}
  void Complete_EnchantItem_MMO(const Receive_Inven_Equip_Enchant&) {}
  void Complete_TranscendenceItem_MMO(const Receive_Inven_Item_Transcend&) {}
  void Complete_TranscendenceItem_Enchant_MMO(const Receive_Inven_Item_Transcend_Enchant&) {}
  void Complete_AddOption(const Receive_Inven_Equip_Option_Unlock&) {}
  void Complete_AddGemSocket(const Receive_Inven_Equip_Jewel_Unlock&) {}
  void Complete_EquipGem_MMO(const Receive_Inven_Equip_Jewel_Mount&) {}
  void Complete_RemoveGem_MMO(const Receive_Inven_Equip_Jewel_UnMount&) {}
  void Complete_SellItem_MMO(const Receive_Inven_Equip_SellItem&) {}
  void Complete_SellCostItem_MMO(const Receive_Inven_Count_SellItem&) {}
  void Complete_ReinforceItem_MMO(const Receive_Inven_Equip_LevelUp&) {}
  void Complete_CombineEquipItem_MMO(const Receive_Inven_Equip_Upgrade&) {}
  void Complete_UpgradeCostItem_MMO(const Receive_Inven_Count_UpgradeItem_Combine&) {}
  void Complete_Equip(const Receive_Equip_Equip&) {}
  void Complete_UnEquip(const Receive_EquipItem_UnEquip&) {}
  void Complete_ChangeRandomOption_MMO(const Receive_Inven_Equip_Option_Change&) {}
  void Complete_SellSkillSecretBook_MMO(const Receive_Inven_SkillBook_SellItem&) {}
  void Complete_ShowStatusWindow(const Receive_Hero_StatWindow_AllInfos&) {}
  void Complete_Stat_Info_MMO(const Receive_Hero_Stat_Info&) {}
  void Complete_ChangeStat_MMO(const Receive_Hero_Stat_Reset&) {}
  void Complete_ChangeStat_MMO(const Receive_Hero_Stat_Set&) {}
  void Complete_UseItem(const Receive_Item_Use&, bool /*closesPopup*/) {}
  void Complete_UseItem(const Receive_Inven_Count_Use&, bool /*closesPopup*/) {}
  void Complete_AutoUpgradeGem() {}
  void Complete_ExpendInven() {}
  void SuccessItemUnBelong(std::uint64_t /*itemIndex*/) {}
  void UpdateMineExp() {}
  CHAR_MANAGEMENT_TAB CurTap = CHAR_MANAGEMENT_TAB::NONE;
};
