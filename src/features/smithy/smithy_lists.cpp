// The panels from which the player chooses what is made.
#include "core/common_method.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/smithy/smithy_events.h"
#include "features/smithy/ui_smithy_data.h"
#include "tables/local_text.h"

namespace {

const SmithyGate noProduction{SmithyState::OpenedProductionPanel, false};

} // namespace

class UI_SmithyPanelItemTypeList : public Component {
 public:
  static void Describe(Kind<UI_SmithyPanelItemTypeList>& kind) {
    kind.Widget("SpriteItemTypeList", &UI_SmithyPanelItemTypeList::types);
    kind.Widget("SpriteBG", &UI_SmithyPanelItemTypeList::ground);
    kind.Operation("OnClick", &UI_SmithyPanelItemTypeList::OnClick);
  }
  void OnCreate() override {
    ShowWhile(SmithyState::OpenedSelectItemTypeList, Object(), types);
    ShowWhile(SmithyState::OpenedSelectItemTypeList, Object(), ground);
  }
  void OnClick() { RaiseSmithy(SmithyEvent::ClickedUpDownButtonForListPanel); }

 private:
  Ref<SceneObject> types, ground;
};

COMPONENT(UI_SmithyPanelItemTypeList);

class UI_SmithyItemSelectType : public Component {
 public:
  static void Describe(Kind<UI_SmithyItemSelectType>& kind) {
    kind.Member("item_type", &UI_SmithyItemSelectType::item_type);
    kind.Widget("LabelType", &UI_SmithyItemSelectType::label);
    kind.Widget("SpriteSelected", &UI_SmithyItemSelectType::selected);
    kind.Operation("OnClick", &UI_SmithyItemSelectType::OnClick);
  }
  void OnCreate() override {
    label->SetText(UI_SmithyData::ItemTypeToString(Type()));
    HearSmithy(Object(), {SmithyEvent::Initialize, SmithyEvent::Refresh},
               WithSmithyData([this](const UI_SmithyData& data) {
                 selected->SetActive(data.selected_item_type_list == Type());
               }));
  }
  void OnClick() { RaiseSmithy(SmithyEvent::ClickedItemTypeSelect, Type()); }

 private:
  UI_SmithyData::ItemType Type() const { return UI_SmithyData::ItemType{item_type}; }

  int item_type = 0;
  Ref<Label> label;
  Ref<SceneObject> selected;
};

COMPONENT(UI_SmithyItemSelectType);

class UI_SmithyPanelItemList : public Component {
 public:
  static void Describe(Kind<UI_SmithyPanelItemList>& kind) {
    using Self = UI_SmithyPanelItemList;
    kind.Widget("SpriteFrame/SpriteItemType/Label", &Self::type);
    kind.Widget("SpriteFrame/SpriteChecked", &Self::check);
    kind.Widget("SpriteFrame", &Self::slide);
    kind.Operation("OnClickCheck", &Self::OnClickCheck);
  }
  void OnCreate() override {
    HearSmithy(Object(), {SmithyEvent::Initialize, SmithyEvent::Refresh},
               WithSmithyData([this](const UI_SmithyData& data) {
                 type->SetText(data.GetSelectedTiemTypeListToString());
                 check->SetActive(data.is_checked_enable);
               }));
    HearSmithy(
        Object(), {SmithyEvent::PanelForward}, [this](EventParam&) { slide->PlayForward(); }, noProduction);
    HearSmithy(
        Object(), {SmithyEvent::PanelReverse}, [this](EventParam&) { slide->PlayReverse(); }, noProduction);
  }
  void OnClickCheck() { RaiseSmithy(SmithyEvent::ClickedCheckBoxForToLookEnableItemList); }

 private:
  Ref<Label> type;
  Ref<SceneObject> check;
  Ref<PositionTween> slide;
};

COMPONENT(UI_SmithyPanelItemList);

class UI_SmithyPanelSpecialItemList : public Component {
 public:
  static void Describe(Kind<UI_SmithyPanelSpecialItemList>& kind) {
    using Self = UI_SmithyPanelSpecialItemList;
    kind.Widget("SpriteFrame", &Self::grow);
    kind.Widget("SpriteFrame/SpriteChecked", &Self::check);
    kind.Widget("SpriteFrame/LabelDate", &Self::date);
    kind.Widget("SpriteFrame/SpriteJob/Label", &Self::job);
    kind.Operation("OnClickCheck", &Self::OnClickCheck);
  }
  void OnCreate() override {
    HearSmithy(Object(), {SmithyEvent::Initialize}, WithSmithyData([this](const UI_SmithyData& data) {
                 date->SetText(Text("IDS_Make_SpecialPeriod2") + " [FFC744FF]" + data.GetSpecialItemTerm());
                 job->SetText(data.GetSpecialItemJob());
                 ShowCheck(data);
               }));
    HearSmithy(Object(), {SmithyEvent::Refresh},
               WithSmithyData([this](const UI_SmithyData& data) { ShowCheck(data); }),
               SmithyState::OpenedSpecialItemList);
    HearSmithy(
        Object(), {SmithyEvent::PanelForward}, [this](EventParam&) { grow->PlayForward(); }, noProduction);
    HearSmithy(
        Object(), {SmithyEvent::PanelReverse}, [this](EventParam&) { grow->PlayReverse(); }, noProduction);
  }
  void OnClickCheck() { RaiseSmithy(SmithyEvent::ClickedCheckBoxForToLookEnableItemList); }

 private:
  void ShowCheck(const UI_SmithyData& data) { check->SetActive(data.is_checked_enable_special); }

  Ref<ScaleTween> grow;
  Ref<SceneObject> check;
  Ref<Label> date, job;
};

COMPONENT(UI_SmithyPanelSpecialItemList);

// The banner of the special period, whose button opens and closes its list.
class UI_SmithySpecialItemLogo : public Component {
 public:
  static void Describe(Kind<UI_SmithySpecialItemLogo>& kind) {
    using Self = UI_SmithySpecialItemLogo;
    kind.Widget("OpenListButton/Label", &Self::action);
    kind.Widget("SpriteFrame", &Self::logo);
    kind.Widget("LabelTitle", &Self::title);
    kind.Widget("LabelTerm", &Self::term);
    kind.Operation("OnClick", &Self::OnClick);
  }
  void OnCreate() override {
    HearSmithy(Object(), {SmithyEvent::Initialize}, WithSmithyData([this](const UI_SmithyData& data) {
                 CommonMethod::SetSprite(logo, data.special_logo_sprite_path);
                 title->SetText(data.GetSpecialLogoTitle());
                 term->SetText(data.GetSpecialItemTerm());
                 EventPanelForwardReverse();
               }));
    HearSmithy(Object(), {SmithyEvent::PanelForward, SmithyEvent::PanelReverse},
               [this](EventParam&) { EventPanelForwardReverse(); });
  }
  void OnClick() { RaiseSmithy(SmithyEvent::ClickedSpecialPanelButtonForOpening); }

 private:
  void EventPanelForwardReverse() {
    const bool open = EventManager::instance().GetEventState(
        EventOwner<UI_SmithyManager>(), static_cast<int>(SmithyState::OpenedSpecialItemList));
    action->SetText(Text(open ? "IDS_Make_SpecialExit" : "IDS_Make_SpecialEnter"));
  }

  Ref<Label> action, title, term;
  Ref<Sprite> logo;
};

COMPONENT(UI_SmithySpecialItemLogo);
