#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Button;
class Label;
class Sprite;

// One socket: empty, with a gem, or closed.
class UI_GemInfoSlot : public Component {
 public:
  static void Describe(Kind<UI_GemInfoSlot>& kind);

  void InitGemInfoSlot(std::int32_t gemId); // an unknown gem leaves the socket empty
  void SetEmpty();
  void SetAddGemSocketText(); // says that the socket can be opened, but not in this popup
  void InitAddGemSocketSlot(); // offers to open this socket by a touch
  void SelectSlot(bool isSelect);
  void SetTextColor(bool isPreview);
  void SetSlotIndex(int index) { slotIndex = index; }

  void OnClick_SelectGemSlot();

 private:
  enum class Look { Empty, Gem, Closed, Offered };
  void SetLook(Look newLook);
  void SetBg(int grade); // background below a gem

  Ref<Button> slotButton;
  Ref<Sprite> gemIcon, bgSlot;
  Ref<Label> gradeLabel, optionLabel, noGemLabel, descLabel;
  Ref<SceneObject> infoTextObject, noInfoTextObject, highlight, addGemSocketObject;
  Look look = Look::Empty;
  int slotIndex = 0; // counts from 1
};

// Lists the sockets of an item of equipment.
class UI_GemInfo : public Component {
 public:
  static void Describe(Kind<UI_GemInfo>& kind);

  void InitGemInfo(const SharedItem& item);
  void UpdateGemInfo(const SharedItem& item); // call after a gem has been added or removed
  // Lets the player open the first closed socket.
  void SetAddGemSocketUI();

  void SetSelectSlot(int index, bool isSelect); // `index` counts from 1
  // Previews a gem in the chosen socket before the player puts it in.
  void AddSelectOption(const SharedItem& selectInfo);
  void RemoveSelectOption();

  // Despite its name, true if all sockets are taken.
  bool GetIsPossibleEuqip() const { return useSlot >= maxSlot; }
  int GetRemainEquipSlot() const { return std::max(maxSlot - useSlot, 0); }

 private:
  void UpdateGemSlot();
  void PlaceGems();
  Ref<UI_GemInfoSlot> SlotAt(int index) const; // `index` counts from 1; returns null if it is out of range

  std::vector<Ref<UI_GemInfoSlot>> listGemSlots;
  Ref<SceneObject> noGemObject;
  int maxSlot = 0, useSlot = 0;
  SharedItem itemInfo;
};

// One grade of a gem, in the row of grades that can be combined.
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
