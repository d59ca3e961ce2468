// Panels in which the player chooses a product.
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/smithy/smithy_items.h"
#include "features/smithy/smithy_view.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"

// List of the item types with its ground. Both follow one flag, so they appear and vanish
// together. The click changes nothing here: it tells the manager, and the panel follows when Show
// brings the new data.
class UI_SmithyPanelItemTypeList : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyPanelItemTypeList>& kind) {
    kind.Widget("SpriteItemTypeList", &UI_SmithyPanelItemTypeList::types);
    kind.Widget("SpriteBG", &UI_SmithyPanelItemTypeList::ground);
    kind.Operation("OnClick", &UI_SmithyPanelItemTypeList::OnClick);
  }
  void Show(const UI_SmithyData& data) override {
    types->SetActive(data.isTypeListOpen);
    ground->SetActive(data.isTypeListOpen);
  }
  void OnClick() { UI_SmithyManager::instance->EventClickedUpDownButtonForListPanel(); }

 private:
  Ref<SceneObject> types, ground;
};

COMPONENT(UI_SmithyPanelItemTypeList);

// One button of the type list. Its `item_type`, bound by name in Describe, says which type it
// stands for, so one class serves buttons for different types.
class UI_SmithyItemSelectType : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyItemSelectType>& kind) {
    kind.Member("item_type", &UI_SmithyItemSelectType::item_type);
    kind.Widget("LabelType", &UI_SmithyItemSelectType::label);
    kind.Widget("SpriteSelected", &UI_SmithyItemSelectType::selected);
    kind.Operation("OnClick", &UI_SmithyItemSelectType::OnClick);
  }
  void Show(const UI_SmithyData& data) override {
    label->SetText(UI_SmithyData::ItemTypeToString(Type()));
    // Compares with the shared selection, so choosing another type removes the mark from the old
    // button at its next Show.
    selected->SetActive(data.selected_item_type_list == Type());
  }
  void OnClick() { UI_SmithyManager::instance->EventClickedItemTypeSelect(Type()); }

 private:
  // The cast doesn't check the number, so `item_type` must be the value of an enumerator.
  UI_SmithyData::ItemType Type() const { return UI_SmithyData::ItemType{item_type}; }

  int item_type = 0;
  Ref<Label> label;
  Ref<SceneObject> selected;
};

COMPONENT(UI_SmithyItemSelectType);

// Ordinary products of the selected type. Its counterpart for the special period uses the same
// type selection, but has its own flag for the check mark.
class UI_SmithyPanelItemList : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyPanelItemList>& kind) {
    using Self = UI_SmithyPanelItemList;
    kind.Widget("SpriteFrame/SpriteItemType/Label", &Self::type);
    kind.Widget("SpriteFrame/SpriteChecked", &Self::check);
    kind.Widget("SpriteFrame/Scroll View", &Self::products);
    kind.Widget("SpriteFrame", &Self::slide);
    kind.Operation("OnClickCheck", &Self::OnClickCheck);
  }
  void Show(const UI_SmithyData& data) override {
    type->SetText(data.GetSelectedTiemTypeListToString());
    check->SetActive(data.is_checked_enable);
    // Safe to repeat at each refresh without losing the scroll position, because the view ignores
    // a list that equals its present one.
    products->Show(data.GetProductionItemList(data.selected_item_type_list));
    // Follows the same flag as the scale of the special list, so this frame moves aside or back
    // while the other one grows or shrinks.
    slide->Play(data.isSpecialListOpen);
  }
  // The mark isn't switched here. It follows `is_checked_enable` at the next Show, so it can't
  // differ from the data that fills the list.
  void OnClickCheck() { UI_SmithyManager::instance->EventClickedCheckBoxForToLookEnableItemList(); }

 private:
  Ref<Label> type;
  Ref<SceneObject> check;
  Ref<UI_SmithyItemListScrollView> products;
  Ref<PositionTween> slide;
};

COMPONENT(UI_SmithyPanelItemList);

// Products of the special period for the selected type, with the period and the job they belong
// to.
class UI_SmithyPanelSpecialItemList : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyPanelSpecialItemList>& kind) {
    using Self = UI_SmithyPanelSpecialItemList;
    kind.Widget("SpriteFrame", &Self::grow);
    kind.Widget("SpriteFrame/SpriteChecked", &Self::check);
    kind.Widget("SpriteFrame/Scroll View", &Self::products);
    kind.Widget("SpriteFrame/LabelDate", &Self::date);
    kind.Widget("SpriteFrame/SpriteJob/Label", &Self::job);
    kind.Operation("OnClickCheck", &Self::OnClickCheck);
  }
  void Show(const UI_SmithyData& data) override {
    // The tag in brackets colours the text after it, so the term stands out from the caption. It
    // needs no closing tag because the term ends the text.
    date->SetText(Text("IDS_Make_SpecialPeriod2") + " [FFC744FF]" + data.GetSpecialItemTerm());
    job->SetText(data.GetSpecialItemJob());
    check->SetActive(data.is_checked_enable_special);
    products->Show(data.GetSpecialProductionItemList(data.selected_item_type_list));
    grow->Play(data.isSpecialListOpen);
  }
  // Raises the same event as the check box of the ordinary list, and the event doesn't say which
  // box was clicked.
  void OnClickCheck() { UI_SmithyManager::instance->EventClickedCheckBoxForToLookEnableItemList(); }

 private:
  Ref<ScaleTween> grow;
  Ref<SceneObject> check;
  Ref<UI_SmithyItemListScrollView> products;
  Ref<Label> date, job;
};

COMPONENT(UI_SmithyPanelSpecialItemList);

// Banner of the special period, with a button that opens and closes the list of its products.
class UI_SmithySpecialItemLogo : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithySpecialItemLogo>& kind) {
    using Self = UI_SmithySpecialItemLogo;
    kind.Widget("OpenListButton/Label", &Self::action);
    kind.Widget("SpriteFrame", &Self::logo);
    kind.Widget("LabelTitle", &Self::title);
    kind.Widget("LabelTerm", &Self::term);
    kind.Operation("OnClick", &Self::OnClick);
  }
  void Show(const UI_SmithyData& data) override {
    CommonMethod::SetSprite(logo, data.special_logo_sprite_path);
    title->SetText(data.GetSpecialLogoTitle());
    term->SetText(data.GetSpecialItemTerm());
    // The caption names what a click will do, not the present state: while the list is open, it
    // offers the exit.
    action->SetText(Text(data.isSpecialListOpen ? "IDS_Make_SpecialExit" : "IDS_Make_SpecialEnter"));
  }
  void OnClick() { UI_SmithyManager::instance->EventClickedSpecialPanelButtonForOpening(); }

 private:
  Ref<Label> action, title, term;
  Ref<Sprite> logo;
};

COMPONENT(UI_SmithySpecialItemLogo);
