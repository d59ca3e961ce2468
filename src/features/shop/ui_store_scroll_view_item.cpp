/*
 * Draws one entry in a list of the shop and starts the purchase when it is clicked. SetScrollItem
 * keeps the goods in `item`, fills the plain widgets and leaves the rest to ShowPrice, ShowLimit
 * and ShowFreeUse. It can run again for the same entry, so each part also hides or stops what the
 * goods don't need. Two countdowns keep the entry current: the end of a limit reads the shop
 * again, and the end of the wait for a free use draws the entry again.
 */
#include "features/shop/ui_store_scroll_view_item.h"

#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/limited_offers/ui_popup_store_item_info.h"
#include "features/shop/goods_contents.h"
#include "features/shop/goods_price.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/shown_goods.h"
#include "features/shop/ui_store_manager.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "stage/events/stage_teacher.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreScrollViewItem);

using Payment = StoreData::CostType;

namespace {

constexpr Color white, gray{0.6f, 0.6f, 0.6f, 1};

bool IsClosedTest() {
  // Without a command number the comparison is false, so a closed test has to be requested
  // explicitly.
  return CommandNumber(closedTestCommand) == 1;
}

std::string TimeToReset(const TimeLeft& left) {
  return Text("IDS_ShopItem_CheckTime", left.days, left.hours, left.minutes);
}

std::string TimeToFreeUse(const TimeLeft& left) {
  // Shows the two largest units that matter: hours and minutes, or minutes and seconds in the last
  // hour. The text has no place for days, hence AllHours.
  if (left.AllHours() > 0)
    return fmt::format("{}{} {}{}", left.AllHours(), Text("IDS_Guild_Main_OfflineHour"), left.minutes,
                       Text("SysMsg_Minute_To_Free"));
  return fmt::format("{}{} {}{}", left.minutes, Text("IDS_Status_Min"), left.seconds,
                     Text("SysMsg_Second_To_Free"));
}

// Centres icon and text side by side on their parent.
void Center(Sprite& icon, Label& text) {
  const auto place = [](Widget& widget, float x) {
    Vec3 position = widget.Object().LocalPosition();
    position.x = x;
    widget.Object().SetLocalPosition(position);
  };
  // If both are anchored in their middle, a text 100 wide and an icon 30 wide go to -50 and 15.
  // They then cover -65 to -35 and -35 to 65, which together is centred on 0. With the icon
  // hidden, the text itself goes to 0.
  place(icon, -text.Width() / 2);
  place(text, icon.Object().Active() ? icon.Width() / 2 : 0);
}

// Gives the countdown a function without parameters, since ReadShop can also take a callback.
void ReadAgain() {
  ReadShop();
}

} // namespace

void UI_StoreScrollViewItem::Describe(Kind<UI_StoreScrollViewItem>& kind) {
  using Self = UI_StoreScrollViewItem;
  kind.Widget("LabelStoreItemName", &Self::title);
  kind.Widget("LabelDesc", &Self::desc);
  kind.Widget("LabelMileage", &Self::mileage);
  kind.Widget("SpriteMileage", &Self::mileageIcon);
  kind.Widget("SpriteIcon", &Self::icon);
  kind.Widget("SpriteFrame", &Self::frame);
  kind.Widget("SpriteTag", &Self::tag);
  kind.Widget("SpriteNotice", &Self::notice);
  kind.Widget("InfoButton", &Self::infoButton);
  kind.Widget("Dimmed", &Self::dimmed);
  kind.Widget("LowLevelBG", &Self::lock);
  kind.Widget("LowLevelBG/Label", &Self::lockText);
  kind.Widget("LabelLimitResetTime", &Self::limitReset);
  kind.Widget("LabelRemainedTime", &Self::freeAgain);
  kind.Widget("Buy/Label", &Self::buyText);
  kind.Widget("Buy/LabelCost", &Self::cost);
  kind.Widget("Buy/SpriteCost", &Self::costIcon);
  kind.Widget("Buy/LabelLimit", &Self::limit);
  kind.Widget("Buy/LabelStandardCost", &Self::standardCost);
  kind.Widget("Buy/LabelStandardCost/RedLine", &Self::redLine);
  kind.Member("contents", &Self::contents);
  kind.Member("alwaysDescribes", &Self::alwaysDescribes);
  kind.Operation("CreateEventClickedBuyItem", &Self::CreateEventClickedBuyItem);
  kind.Operation("OnClick_ShopItemInfo", &Self::OnClick_ShopItemInfo);
}

void UI_StoreScrollViewItem::OnCreate() {
  // The formats are set once here. ShowLimit and ShowFreeUse only start and stop the countdowns.
  limitReset->text = TimeToReset;
  freeAgain->text = TimeToFreeUse;
}

void UI_StoreScrollViewItem::SetScrollItem(const StoreData::Goods& goods) {
  item = goods;
  title->SetText(Text(item->title, CommonMethod::GetCommaText(item->product_amount)));
  CommonMethod::SetSprite(icon, item->icon);
  CommonMethod::SetSprite(frame, item->icon_bg);
  SetShown(tag, item->tag != 0);
  // Tag 2, for example, gives "window/goods_rebon_02".
  if (item->tag != 0) CommonMethod::SetSprite(tag, fmt::format("window/goods_rebon_0{}", item->tag));
  SetShown(mileageIcon, item->mileage != 0);
  SetShown(mileage, item->mileage != 0);
  mileage->SetText("+" + CommonMethod::GetCommaText(item->mileage));

  desc->SetText(DescriptionOf(*item));
  // Goods for cash show their description even where the entry normally has none.
  SetShown(desc, alwaysDescribes || item->GetCostType() == Payment::Cash);
  SetShown(infoButton,
           item->product_type != StoreData::NO_PRODUCT && item->category != StoreData::DP_CATEGORY);

  // An empty reason means that the goods aren't locked.
  const std::string reason = LockOf(*item);
  SetShown(lock, !reason.empty());
  lockText->SetText(reason);
  // Locked goods are dimmed, and so are sold-out ones, unless they will be sold again.
  SetShown(dimmed, !reason.empty() || (item->IsSoldOut() && !IsSoldAgain(*item)));
  ShowPrice();
  ShowFreeUse();
  if (contents) ShowRewards(contentSlots, UnpackedContentsOf(*item), *contents);
}

// Shows the price, or a text instead: the goods are free, sold out, or not for sale in a closed test.
void UI_StoreScrollViewItem::ShowPrice() {
  const Payment type = item->GetCostType();
  const bool isUnpayable = type == Payment::Cash && IsClosedTest();
  const bool isSoldOut = item->IsSoldOut();
  // Goods that cost a ticket count as free here: they show the number of tickets left instead of a
  // price.
  const bool hasPrice = !isSoldOut && !isUnpayable && type != Payment::Ticket;
  SetShown(buyText, !hasPrice);
  // Sold out takes precedence over the closed test, and both over the ticket count. With a price
  // this label is hidden, so its text doesn't matter then.
  buyText->SetText(isSoldOut     ? Text(IsSoldAgain(*item) ? "IDS_Shop_SoldAgain" : "IDS_Shop_SOLDOUT")
                   : isUnpayable ? Text("IDS_Shop_CBT_Msg")
                                 : item->RemainedTicketCountToString());
  SetShown(cost, hasPrice);
  SetShown(costIcon, hasPrice && type == Payment::Normal);
  SetShown(standardCost, hasPrice && item->sale_cost != 0);
  // Has to come before the return below, because sold-out goods show no limit but still need the
  // countdown to its reset.
  ShowLimit(hasPrice && item->IsLimited());
  if (!hasPrice) return;
  cost->SetText(CostText());
  const bool isPaidWithItems = type == Payment::Normal && item->ticket_id != 0;
  // Grey means that the player owns none of the item that pays for the goods. Owning some, even
  // too few, leaves the text white.
  const bool hasNone = isPaidWithItems && GameItem::instance->GetItemAmount_UniqueID(item->ticket_id) <= 0;
  cost->color = hasNone ? gray : white;
  const std::int32_t currency = item->PaidWith();
  if (type == Payment::Normal)
    CommonMethod::SetSprite(
        costIcon, GameItem::GetIconSpritePath(GameItem::GetItemType_ProductType(currency), currency));
  // Needs the final text, whose width decides both positions. Goods for cash have no icon, so
  // their price alone is centred.
  Center(*costIcon, *cost);
  if (item->sale_cost == 0) return;
  // Here sale_cost is the usual price, shown in brackets and struck through beside the current
  // one.
  const std::string usual =
      type == Payment::Cash ? MoneyText(item->sale_cost) : CommonMethod::GetCommaText(item->sale_cost);
  standardCost->SetText(fmt::format("({})", usual));
  // Measured after the text is set, so that the line is as long as the new price.
  redLine->SetWidth(standardCost->Width());
}

std::string UI_StoreScrollViewItem::CostText() const {
  // The order matters: cash is written as money, goods paid with an item show the owned amount
  // along with the cost, and the Ferl store has a cost value of its own. Everything else is a
  // plain number.
  if (item->GetCostType() == Payment::Cash) return MoneyText(item->GetCostValue());
  const std::int64_t value = AskedFor(*item).amount;
  if (item->ticket_id != 0)
    return ItemCostText(GameItem::instance->GetItemAmount_UniqueID(item->ticket_id),
                        CommonMethod::GetCommaText(value));
  if (item->category == StoreData::FERLSTORE_CATEGORY)
    return CommonMethod::GetCommaText(item->GetFerlStoreCostValue());
  return CommonMethod::GetCommaText(value);
}

void UI_StoreScrollViewItem::ShowLimit(bool isShown) {
  SetShown(limit, isShown);
  // With m_nLimitCount 5 and a RemainValue of 2, the second text gets 5 and 3.
  if (isShown)
    limit->SetText(Text(item->m_strLimitTypeDesc) + " " +
                   Text(item->m_strLimitValueDesc, item->m_nLimitCount,
                        item->m_nLimitCount - StoreData::RemainValue(*item)));
  // Depends on the goods and not on `isShown`, so the countdown runs even while the limit is
  // hidden.
  const auto left = item->IsLimited() ? StoreData::GetLimitResetTime(item->id) : std::chrono::seconds(0);
  SetShown(limitReset, left.count() > 0);
  // Without Stop, a countdown started for earlier goods would go on and read the shop again at its
  // end.
  left.count() > 0 ? limitReset->RunTo(ServerTimeIn(static_cast<double>(left.count())), ReadAgain)
                   : limitReset->Stop();
}

void UI_StoreScrollViewItem::ShowFreeUse() {
  SetShown(notice, item->GetCostType() == Payment::Ticket);
  const auto left = static_cast<double>(item->SecondsToFreeUse());
  SetShown(freeAgain, left > 0);
  // The end draws the whole entry again, because the price and the notice depend on the cost type
  // as well.
  left > 0 ? freeAgain->RunTo(ServerTimeIn(left), [this] { SetScrollItem(item); }) : freeAgain->Stop();
}

void UI_StoreScrollViewItem::CreateEventClickedBuyItem() {
  // The entry can be clicked before SetScrollItem has given it goods.
  if (!item) return;
  // The same condition under which ShowPrice replaces the price with a text, so such goods never
  // reach the purchase.
  if (item->GetCostType() == Payment::Cash && IsClosedTest()) return ShowAlert(Text("IDS_Shop_CBT_Msg_Desc"));
  UI_StoreManager::instance->EventClickedBuyItemButton(item);
  // A lesson is told only about goods that cost a ticket, and only after the purchase has been
  // passed on.
  if (const auto lesson = StageTeacher::Running(); lesson && item->GetCostType() == Payment::Ticket)
    lesson->TutorialFreeCheck(true);
}

void UI_StoreScrollViewItem::OnClick_ShopItemInfo() {
  UI_PopupStoreItemInfo::Open(item);
}
