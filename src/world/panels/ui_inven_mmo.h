#pragma once
#include <array>
#include <span>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Button;
class Label;
struct Receive_HeroDetailInfo;
struct Receive_ItemGet;
struct Receive_Lobby_HeroDetailInfo;

enum class INVEN_TAB_MMO : std::int32_t { INVEN, MAP, QUEST };
enum class INVEN_BAG_MMO : std::int32_t { BAG1, BAG2 };

// The tabs of the small bag.
class UI_InvenTap_mmo : public Component {
 public:
  static void Describe(Kind<UI_InvenTap_mmo>& kind);
  void OnCreate() override { tabVisible.assign(arrBtnInvenTab.size(), false); }

  void SetInvenTab(int tab);
  bool IsVisible(int tab) const { return tabVisible.at(tab); } // nothing calls this

 private:
  std::vector<Ref<Button>> arrBtnInvenTab;
  std::vector<Ref<SceneObject>> arrTapLight; // nothing reads this
  std::vector<bool> tabVisible;
};

// A small bag with the boxes that the hero has found. A new box goes into the next free slot.
class UI_Inven_mmo : public Component {
 public:
  static inline Ref<UI_Inven_mmo> instance;

  static void Describe(Kind<UI_Inven_mmo>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

  void OnTouch_InvenTab();
  void OnTouch_Bag1() { ResetBag(INVEN_BAG_MMO::BAG1); }
  void OnTouch_Bag2() { ResetBag(INVEN_BAG_MMO::BAG2); }
  void OnTouch_UnpackGachya();

  void ResetInventory(INVEN_TAB_MMO tab);
  void ResetBag(INVEN_BAG_MMO bag);
  void InitInventory(int selectedBag);
  void InitBag(); // fills the slots; both tabs for bags show the same ones
  void SetExp(int exp);
  void SetMoney(int money);
  void SetItemData(int index, std::int32_t id);
  void Set_BagItem(std::int32_t id, int index, bool fade);
  void Reset_BagItem(int index);
  int GetItemBoxCount() const;

  void ShowBoxes(std::span<const std::uint32_t> boxes); // replaces the boxes in the bag by these
  void ReceivedPacket(const Receive_Lobby_HeroDetailInfo& hero);
  void ReceivedPacket(const Receive_HeroDetailInfo& hero);
  void ReceivedPacket(const Receive_ItemGet& box); // remembers the box until Display_ReceivedItem shows it
  void Display_ReceivedItem();

  INVEN_TAB_MMO curInvenTab = INVEN_TAB_MMO::INVEN; // nothing reads this
  INVEN_BAG_MMO curBagTab = INVEN_BAG_MMO::BAG1; // nothing reads this

 private:
  Ref<SceneObject> Slot(int index) const; // null if there is no such slot
  void ShowEffects(int index, bool added, bool idle) const;
  void Add(std::int32_t id, bool fade);
  Routine DisplayItem(int slot, std::int32_t id, double time);
  void EffectDisappear() { ShowEffects(itemTotal - 1, false, false); }

  Ref<UI_InvenTap_mmo> obj_tabGroup;
  Ref<SceneObject> bagObject;
  Ref<Label> expLabel, moneyLabel;
  int BagTotal = 2, BagItemTotal = 20;
  int Exp_Total = 0, Money_Total = 0;
  int itemTotal = 0; // index of the next free slot
  std::array<std::int32_t, 20> itemInfo{}; // 0: empty
  std::int32_t receivedItemID = 0;
};
