#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;

NAMED_ENUM(DROP_TYPE, std::int32_t, MOVE = 1, DUNGEON, MAKEITEM, SHOPCATEGORY, DESCRIPTION = 100)

// Row with a source of a material. Most rows have a button that leads there.
class DropSourceRow : public Component {
 public:
  static void Describe(Kind<DropSourceRow>& kind);
  // Returns false if the tables don't know the source. The row is then free for another one.
  bool Show(DROP_TYPE type, std::int32_t value);
  void OnClickMove();

 private:
  DROP_TYPE type{};
  std::int32_t value = 0;
  Ref<Label> label;
  Ref<SceneObject> move;
};

// Describes a material and lists its sources.
class MaterialPopup : public Component {
 public:
  static void Describe(Kind<MaterialPopup>& kind);

  void OpenSubItemPopup(std::int32_t id);
  void CloseSubItemPopupButton() { backEntry.Close(); }
  void DropInfoclick(DROP_TYPE type, std::int32_t value);
  void OnClickGoToMarket();

 private:
  void ShowRecipe(std::int32_t recipe);
  void OfferDungeon(std::int32_t dungeon);
  void CloseSubItemPopupEvent() { Object().SetActive(false); }

  std::int32_t material = 0;
  Ref<Sprite> band;
  Ref<Label> nameLabel, description;
  Ref<SceneObject> itemPlace, marketButton;
  Ref<UI_ItemObjectSlot> slot;
  std::vector<Ref<DropSourceRow>> sources;
  BackEntry backEntry;
};
