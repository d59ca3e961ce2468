/*
 * Shows a question with a price on its confirm button and, if asked to, what the player holds of
 * that currency or item. An open event goes through Ask to Fill, which stores the request in data,
 * sets the texts and icons, shows the popup and registers both answers. SetCost and SetHaveCost
 * read data, as do the handlers that end the question, so it has to be stored first.
 */
#include "ui/popups/ui_popup_tow_button_cost.h"

#include "core/events/popup_types.h"
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Popup_TowButton_Cost);

using enum CostType;

namespace {

// Returns the icon's path. Returns an empty text for real money, and for ids that aren't in the tables.
std::string IconOf(CostType type, std::int32_t id) {
  if (type == CASH) return {};
  if (type == WEALTH) {
    const auto* wealth = TableManager::instance->tableDataWealth.GetData(id);
    return wealth ? wealth->IconImage : "";
  }
  // The id of any other type is looked up as an item, with MAX meaning that no item type was
  // found.
  const ProductType kind = GameItem::GetItemType_ProductType(id);
  return kind == ProductType::MAX ? "" : GameItem::GetIconSpritePath(kind, id);
}

void ShowIcon(Sprite& icon, std::string_view path) {
  icon.Object().SetActive(!path.empty());
  if (!path.empty()) CommonMethod::SetSprite(icon, path);
}

} // namespace

void UI_Popup_TowButton_Cost::Describe(Kind<UI_Popup_TowButton_Cost>& kind) {
  using Self = UI_Popup_TowButton_Cost;
  kind.Widget("Frame/LabelTitle", &Self::titleLabel);
  kind.Widget("Frame/LabelContent", &Self::contentLabel);
  kind.Widget("Frame/ConfirmButton/LabelCost", &Self::costLabel);
  kind.Widget("Frame/ConfirmButton/SpriteIcn", &Self::costIcon);
  kind.Widget("Frame/ConfirmButton/Label_CostDesc", &Self::costDescLabel);
  kind.Widget("Frame/TimeLeft", &Self::timeLeft);
  kind.Widget("Frame/HaveCost", &Self::haveCostObject);
  kind.Widget("Frame/HaveCost/lb_have_cost_value", &Self::haveCostValueLabel);
  kind.Widget("Frame/HaveCost/icon_have_cost", &Self::haveCostIcon);
  kind.Member("costPlace", &Self::costPlace);
  kind.Member("iconPlace", &Self::iconPlace);
  kind.Member("shopIconPlace", &Self::shopIconPlace);
  kind.Member("restoreCostPlace", &Self::restoreCostPlace);
  kind.Member("restoreIconPlace", &Self::restoreIconPlace);
  kind.Member("heightAlone", &Self::heightAlone);
  kind.Member("heightAbove", &Self::heightAbove);
  kind.Operation("OnClickPopupConfirm", &Self::OnClickPopupConfirm);
  kind.Operation("OnClickPopupCancel", &Self::OnClickPopupCancel);
}

void UI_Popup_TowButton_Cost::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_TwoButton_Cost, &UI_Popup_TowButton_Cost::EventOpenPopup);
  Listen(CommonEvent::ClosePopup_TwoButton_Cost, &UI_Popup_TowButton_Cost::EventClosePopup);
}

void UI_Popup_TowButton_Cost::EventOpenPopup(const EventParamPopupTwoBtnCost& param) {
  // The lambda holds its own copy of the event's parameters, so it stays valid if Ask runs it
  // after this method has returned.
  Ask(param, [this, param] { Fill(param); });
}

void UI_Popup_TowButton_Cost::Fill(const EventParamPopupTwoBtnCost& param) {
  data = param;
  titleLabel->SetText(data.title);
  contentLabel->SetText(data.content);
  SetCost();
  SetHaveCost();
  Show();
  CloseAfter(data.elapsedTimeToClose);
  // These are the same two handlers that the buttons reach, so an answer from the stack ends the
  // question in the same way.
  StackQuestion(UI_POPUP_STATE::COMMONE_POPUP_TWO_BUTTON_COST,
                {this, &UI_Popup_TowButton_Cost::CloseEventCancel},
                {this, &UI_Popup_TowButton_Cost::CloseEventConfirm});
}

void UI_Popup_TowButton_Cost::SetCost() {
  const CostType type = data.cost_type;
  const std::string icon = IconOf(type, data.cost_id);
  ShowIcon(*costIcon, icon);
  // Only real money gets a currency code in front of the number; the other types rely on their
  // icon.
  costLabel->SetText((type == CASH ? GameOption::GetNationCashCode() : "") +
                     CommonMethod::GetCommaText(data.cost));
  costDescLabel->SetText(data.cost_desc);
  // A currency or material without an icon leaves a gap beside the description, so the text is
  // centred. Real money has no icon either but keeps the left alignment.
  const bool isUnknown = icon.empty() && (type == WEALTH || type == MATERIALITEM);
  costDescLabel->style.align = isUnknown ? TextAlign::Center : TextAlign::Left;

  const bool isInShop = type == MATERIALITEM && IsOpen(Page::Shop);
  // Positions are set on each opening because the popup is reused: a restore question would
  // otherwise leave its places to the next one.
  costLabel->Object().SetLocalPosition(type == RESTORE_ITEM ? restoreCostPlace : costPlace);
  costIcon->Object().SetLocalPosition(type == RESTORE_ITEM ? restoreIconPlace
                                      : isInShop           ? shopIconPlace
                                                           : iconPlace);
}

void UI_Popup_TowButton_Cost::SetHaveCost() {
  haveCostObject->SetActive(data.isShow_haveCost);
  contentLabel->SetHeight(data.isShow_haveCost ? heightAbove : heightAlone);
  if (!data.isShow_haveCost) return;
  ShowIcon(*haveCostIcon, IconOf(data.cost_type, data.cost_id));
  // Nobody knows how much real money the player has.
  ShowHeld(*haveCostValueLabel, data.cost_type == CASH ? 0 : data.cost_id);
}
