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

// Base class of popups about items: the header with name and grade, and the token edition's button. All these
// widgets are optional in a layout.
class UI_PoupItemBase : public Component {
 public:
  static void Describe(Kind<UI_PoupItemBase>& kind);

  // Fills the header of the popup.
  void SetInfoData(const SharedItem& item);
  void SetInfoData_Default();

  // Sets up the token edition's button, whose action depends on the state of the item's token.
  void SetNftItem();
  void OnClickNftItem();
  void OnClickNonNftItem();
  void OnClickLockedNftItem();
  void OnClickUnockedNftItem();
  // Returns why the item can't become a token yet, or an empty text.
  std::string GetNftCreateFailedString(const TableDataBaseItem& row) const;

  SharedItem itemInfo;
  ItemKind partType = ItemKind::HEAD;

 protected:
  virtual bool IsInert() const { return !itemInfo; } // true if the player can do nothing with the item

  // `HideButtons` and the next functions change the buttons below `buttons`, which they find by name.
  void HideButtons();
  void ShowButtons(std::initializer_list<std::string_view> names, bool shown = true);
  void AllowButtonUnless(std::string_view name, std::string reason); // empty `reason`: the button is enabled

  Ref<Label> lbName, labelNftItem;
  Ref<Sprite> bgGrade;
  Ref<Button> nftItemButton;
  Ref<SceneObject> buttons;
};
