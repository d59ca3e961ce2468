#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Button;
class Label;
class Sprite;

// One socket: empty, with a gem, or still closed.
class UI_GemInfoSlot : public Component {
 public:
  static void Describe(Kind<UI_GemInfoSlot>& kind);

  void InitGemInfoSlot(std::int32_t gemId); // a gem that isn't known leaves it empty
  void SetEmpty();
  void SetAddGemSocketText(); // the next socket can be opened, but not here
  void InitAddGemSocketSlot(); // a touch opens it
  void SelectSlot(bool isSelect);
  void SetTextColor(bool isPreview);
  void SetSlotIndex(int index) { slot_index = index; }

  void OnClick_SelectGemSlot();

 private:
  enum class Look { Empty, Gem, Closed, Offered };
  void SetLook(Look newLook);
  void SetBg(int grade); // the ground below a gem

  Ref<Button> btn_slot;
  Ref<Sprite> icon_gem, bg_slot;
  Ref<Label> lb_grade, lb_option, lb_non_gem, lb_desc;
  Ref<SceneObject> obj_infoText, obj_none_infoText, obj_hilight, obj_addGemSocket;
  Look look = Look::Empty;
  int slot_index = 0; // from 1
};

// The sockets of a piece of equipment.
class UI_GemInfo : public Component {
 public:
  static void Describe(Kind<UI_GemInfo>& kind);

  void InitGemInfo(const SharedItem& item);
  void UpdateGemInfo(const SharedItem& item); // after a gem has come or gone
  // The first closed socket offers to be opened.
  void SetAddGemSocketUI();

  void SetSelectSlot(int index, bool isSelect); // from 1
  // Shows a gem in the chosen socket before it is mounted.
  void AddSelectOption(const SharedItem& selectInfo);
  void RemoveSelectOption();

  bool GetIsPossibleEuqip() const { return useSlot >= maxSlot; } // despite its name: all sockets are taken
  int GetRemainEquipSlot() const { return std::max(maxSlot - useSlot, 0); }

 private:
  void UpdateGemSlot();
  void PlaceGems();
  Ref<UI_GemInfoSlot> SlotAt(int index) const; // from 1; none for an index that there isn't

  std::vector<Ref<UI_GemInfoSlot>> listGemSlots;
  Ref<SceneObject> obj_noneGemInfo;
  int maxSlot = 0, useSlot = 0;
  SharedItem itemInfo;
};

// One grade of a gem in the row of those that can be combined.
class UI_GemItemSlot : public Component {
 public:
  static void Describe(Kind<UI_GemItemSlot>& kind);

  void Initialize(const SharedItem& info);
  void Select(bool isSelect);
  void OnClickGemItemSlot();

 private:
  Ref<Sprite> bg, icon, select, grade;
  Ref<Label> ability, amount;
  SharedItem itemInfo;
};
