#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/value_info.h"

class Button;
class Label;
class Sprite;
struct TableDataBaseItem;

// What the popups of items share: the head with name and grade, and the button of the token edition. A layout
// may lack any of these widgets.
class UI_PoupItemBase : public Component {
 public:
  static void Describe(Kind<UI_PoupItemBase>& kind);

  // Fills the head.
  void SetInfoData(const SharedItem& item);
  void SetInfoData_Default();

  // The token edition's button, which does what suits the item's token.
  void SetNftItem();
  void OnClickNftItem();
  void OnClickNonNftItem();
  void OnClickLockedNftItem();
  void OnClickUnockedNftItem();
  // What the item still lacks to become a token; empty when it may.
  std::string GetNftCreateFailedString(const TableDataBaseItem& row) const;

  SharedItem itemInfo;
  ItemKind partType = ItemKind::HEAD;

 protected:
  virtual bool IsInert() const { return !itemInfo; } // nothing can be done with the item

  // Of the buttons below `buttons`, by their names.
  void HideButtons();
  void ShowButtons(std::initializer_list<std::string_view> names, bool shown = true);
  void AllowButtonUnless(std::string_view name, std::string reason); // empty: it may be touched

  Ref<Label> lbName, labelNftItem;
  Ref<Sprite> bgGrade;
  Ref<Button> btnNftItem;
  Ref<SceneObject> buttons;
};
