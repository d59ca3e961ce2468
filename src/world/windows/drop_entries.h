#pragma once
#include "engine/scene/object.h"
#include "tables/rows/kinds/wealth_type.h"

class Label;
class Sprite;
enum class ProductType : std::int32_t;

struct WorldMap_DropItem {
  ProductType itemType;
  std::int32_t itemID;
  Vec3 monsterPosition;
  bool isMyPosition; // true: shows the item beside the hero, not at the monster
};

struct WorldMap_DropWealth {
  WealthType wealth_type;
  std::int64_t value;
};

// Shows an item that has dropped. The entry pops up, stays for a while, and rises away.
class UI_WorldMap_FieldDrop_Item : public Component {
 public:
  static constexpr int slotCount = 6;

  static void Describe(Kind<UI_WorldMap_FieldDrop_Item>& kind);

  void SetIndex(int index) { showIndex = index; }
  void SetItemData(const WorldMap_DropItem& item, float seconds);
  void ShowDropItem();
  void DeactiveItemInfo();

  bool isAction = false; // true while the entry is in use
  std::int32_t itemID = 0;

 private:
  void Place(const WorldMap_DropItem& item);
  bool CoversAnother() const;
  void ActionStart();
  void ActionEnd();
  void ActiveItemInfo(bool shown);

  Ref<Label> itemNameLabel;
  Ref<Sprite> itemBgSprite, itemIconSprite;
  Vec3 firstSlot{0}, slotStep{0}, rise{0};
  float showTime = 3;
  int showIndex = 0;
};

// Shows a gain, such as experience. It appears on the lowest of three rows. Each later gain pushes it up by
// one row, and on the third it fades.
class UI_WorldMap_FieldDrop_Exp : public Component {
 public:
  static void Describe(Kind<UI_WorldMap_FieldDrop_Exp>& kind);

  bool IsFree() const { return animationSequence == 0; }
  void SetWealthPoint(const WorldMap_DropWealth& gain);
  // Called for every line when a gain arrives. A line with a new text appears, and visible lines move up.
  void ActionStart();
  void DeacitiveInfo();

 private:
  void SetExpPoint(std::int64_t value);
  void SetPKGold(std::int64_t value);
  void Write(std::string_view text);
  void FillFirstExpLine();
  void FillSecondExpLine();
  void FillThirdExpLine();
  void EndSequence();
  Routine EndShowTime();
  void Climb(float fromRow) const;
  void Fade(float from, float to) const;

  Vec3 firstRow{0}, rowStep{0};
  int animationSequence = 0; // row of the line, from 1; 0: unused
  bool hasNewText = false; // the line has a new text, which isn't visible yet
};
