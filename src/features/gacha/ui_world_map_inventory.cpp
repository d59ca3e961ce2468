/*
 * Shows the player's boxes, beads and prices, and asks the server to open boxes or to sell a slot.
 * The stored inventory is the source for all of it: effects for new beads and boxes play first,
 * and Initialize then redraws the window from the stored data. When boxes are opened, OpenGacha
 * keeps their contents in `opened` while the animation runs. The animation ends by closing the
 * window, and OnDisable passes the contents on to the popup, so closing the window early shows
 * them too.
 */
#include "features/gacha/ui_world_map_inventory.h"

#include "core/global_util.h"
#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "core/sound/sound_manager.h"
#include "engine/base/number.h"
#include "engine/widgets/control.h"
#include "engine/widgets/sprite.h"
#include "net/ask_once.h"
#include "net/err_packet.h"
#include "player/items/game_item.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/rewards/reward_widgets.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_WorldMap_Inventory);

namespace {

constexpr std::string_view NOTICE = "IDS_System_Chat_Notice_001";
constexpr std::string_view ITEMBOX_LOCK = "UI/prefab/HUD/bg_mmo_box_lock_01";
constexpr std::string_view ITEMBOX_BG = "UI/prefab/HUD/bg_mmo_box_00";
constexpr std::string_view BEAD_YELLOW = "icon_quest_stone_01", BEAD_PURPLE = "icon_quest_stone_02";
constexpr double beadSeconds = 0.6, clearSeconds = 0.1, boxSeconds = 0.6, openingSeconds = 2;

const GachaInventoryInfo& Kept() {
  return GameItem::instance->userGachaInventoryInfo;
}

int BoxCount() {
  return static_cast<int>(Kept().lstItem.size());
}

// Returns the row with two prices: for opening `number` boxes, and for buying the slot with that number.
const TableDataBoxSlotInfo* PricesOf(int number) {
  return TableManager::instance->tableDataBoxSlotInfo.GetData(number);
}

// Returns the time of the next free opening in the server's local time.
DateTime FreeFrom() {
  const auto seconds = Convert<std::uint64_t>(Kept().preOpenTime);
  return UI_ServerTime::ConvertUtcTimeToServerLocalTime(CommonMethod::ConvertTimeStampToDateTime(seconds));
}

void ShowPicture(const SceneObject& slot, std::string_view widget, std::string_view path) {
  const auto sprite = FindWidget<Sprite>(slot, widget);
  // An empty path hides the picture, which is how an unlocked slot without a box loses its icon.
  SetShown(sprite, !path.empty());
  if (!path.empty()) CommonMethod::SetSprite(sprite, path);
}

void Notify(std::string_view key) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text(NOTICE), .text = Text(key)});
}

} // namespace

void UI_WorldMap_Inventory::Describe(Kind<UI_WorldMap_Inventory>& kind) {
  using Self = UI_WorldMap_Inventory;
  kind.Member("slots", &Self::slots);
  kind.Member("beads", &Self::beads);
  kind.Widget("Frame/FX_UI_InventoryClear", &Self::clearEffect);
  kind.Widget("Frame/SelectReward", &Self::selectReward);
  kind.Widget("Frame/ButtonGroup/btn_Free", &Self::freeButton);
  kind.Widget("Frame/ButtonGroup/btn_Free/lbl_Time", &Self::freeTime);
  kind.Widget("Frame/ButtonGroup/btn_Cash", &Self::cashButton);
  kind.Widget("Frame/ButtonGroup/btn_Cash/lbl_Cash", &Self::price);
  kind.Operation("OnClickInventory", &Self::OnClickInventory);
  kind.Operation("OnClickOpenBox_Free", &Self::OnClickOpenBox_Free);
  kind.Operation("OnClickOpenBox_Cash", &Self::OnClickOpenBox_Cash);
  kind.Operation("OnClickOpenSlot", &Self::OnClickOpenSlot);
}

void UI_WorldMap_Inventory::OnCreate() {
  instance = *this;
  // The reasons are tested in order. While contents wait in `opened`, the list of boxes may
  // already be empty, and the message about missing boxes would be misleading. Open ignores a
  // touch on this button during that time.
  freeButton->AllowUnless([this]() -> std::string {
    if (opened) return "";
    if (BoxCount() == 0) return Text("IDS_WhyNot_NoBox");
    return LeftUntil(FreeFrom()).total == 0 ? "" : Text("IDS_WhyNot_BoxTime");
  });
  cashButton->AllowWhile([this] { return opened || BoxCount() > 0; }, "IDS_WhyNot_NoBox");
  freeTime->text = [](const TimeLeft& left) {
    return left.total > 0 ? HoursToSeconds(left.total) : Text("IDS_BeadReward_Free");
  };
  Object().SetActive(false);
}

// Offers the paid opening only if the boxes can't be opened for free. The free one is in the middle then.
void UI_WorldMap_Inventory::OnFrame() {
  SceneObject& paid = cashButton->Object();
  // A refusal by the server outweighs the local clock, so the paid opening stays on offer even if
  // the free one seems due.
  const bool isOffered = isFreeRefused || !IsFreeOpeningDue();
  const Vec3 place = paid.LocalPosition();
  paid.SetActive(isOffered);
  // The free button mirrors the paid one around the middle: with the paid one at x = 120 it lies
  // at -120. Alone it moves to 0.
  freeButton->Object().SetLocalPosition({isOffered ? -place.x : 0, place.y, place.z});
}

void UI_WorldMap_Inventory::OnDisable() {
  // The contents are shown from here, whether the animation or the player has closed the window.
  ShowResult();
}

void UI_WorldMap_Inventory::Initialize(const GachaInventoryInfo& boxes) {
  ShowSlots(boxes);
  // Goes through all places of the window and not just the stored beads, so that a shorter row
  // clears the icons beyond its end.
  for (std::size_t place = 0; place < beads.size(); ++place)
    ShowBead(place, place < boxes.lstBead.size() ? boxes.lstBead[place] : 0);
  freeTime->RunTo(FreeFrom());
  // The price depends on how many boxes are stored. If the table has no row for that number, the
  // price shown is 0 gold.
  const auto* prices = PricesOf(static_cast<int>(boxes.lstItem.size()));
  price->Show(prices ? Cost(prices->open_wealth, prices->open_cost) : Cost(WealthType::Gold, 0));
}

void UI_WorldMap_Inventory::ShowSlots(const GachaInventoryInfo& boxes) {
  for (std::size_t i = 0; i < slots.size(); ++i) {
    // Slots count from 0, so with a size of 4 the slots 0 to 3 are usable and slot 4 is the first
    // locked one.
    const bool isLocked = std::cmp_greater_equal(i, boxes.inventorySize);
    const auto* box =
        i < boxes.lstItem.size()
            ? TableManager::instance->tableDataGachaItem.GetData(static_cast<std::int32_t>(boxes.lstItem[i]))
            : nullptr;
    ShowPicture(*slots[i], "spt_Item_BG", box ? std::string_view(box->bg_sprite_name) : ITEMBOX_BG);
    ShowPicture(*slots[i], "spt_Item_Icon",
                box        ? std::string_view(box->sprite_name)
                : isLocked ? ITEMBOX_LOCK
                           : "");
  }
  // Each redraw closes the description, because its slot may hold another box by now.
  showItemInfoIndex.reset();
  selectReward->Object().SetActive(false);
}

void UI_WorldMap_Inventory::ShowBead(std::size_t place, int type) {
  if (place >= beads.size()) return;
  const auto icon = FindWidget<Sprite>(*beads[place], "spt_BeadIcon");
  SetShown(icon, type != 0);
  // Type 1 is yellow, and each other type takes the purple icon.
  if (icon) icon->SetName(type == 1 ? BEAD_YELLOW : BEAD_PURPLE);
}

void UI_WorldMap_Inventory::ShowAll() {
  // Boxes that are being opened continue, or the player wouldn't see their contents.
  if (!opened) StopAllRoutines();
  Initialize(Kept());
}

// Opening and closing the window.

void UI_WorldMap_Inventory::OnClickInventory() {
  if (isInventoryOpen()) return backEntry.Close();
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // The window opens only in a town or in the field, and only once the player's own hero exists.
  if (GlobalUtil::IsCreateLocalPlayer() && (IsTown(scene) || scene == E_SceneType::FIELD)) OpenEvent();
}

void UI_WorldMap_Inventory::OpenEvent() {
  backEntry.Open(UI_STATE::GACHA_GIFT, {this, &UI_WorldMap_Inventory::CloseEvent});
  HideChat(true);
  Object().SetActive(true);
}

void UI_WorldMap_Inventory::CloseEvent() {
  HideChat(false);
  // Removes the window instead of hiding it, so the next opening starts with a new one.
  Object().Destroy();
}

bool UI_WorldMap_Inventory::IsFreeOpeningDue() {
  return BoxCount() > 0 && LeftUntil(FreeFrom()).total == 0;
}

bool UI_WorldMap_Inventory::IsFull() {
  return std::cmp_greater_equal(Kept().lstItem.size(), Kept().inventorySize);
}

// Arrival of beads and boxes.

void UI_WorldMap_Inventory::AddBead(std::span<const std::uint8_t> row) {
  // Beads fill the row from the left, so the number of beads leads to the newest one. In {1, 2, 0,
  // 0} two are held, and row[1] is the new bead of type 2.
  const auto held = std::ranges::count_if(row, [](std::uint8_t bead) { return bead != 0; });
  if (!isInventoryOpen() || held == 0) return Initialize(Kept());
  StartRoutine(ShowNewBead(row[held - 1]));
}

Routine UI_WorldMap_Inventory::ShowNewBead(int type) {
  co_await ShowBeadEffect(type);
  // Redraws from the stored data at the end, in case more has changed while the effect was
  // playing.
  Initialize(Kept());
}

Routine UI_WorldMap_Inventory::ShowBeadEffect(int type) {
  // Counts the icons on the screen, not the stored beads, since those already include the new one.
  // Two visible icons make place 2 the next free one.
  const auto place = static_cast<std::size_t>(std::ranges::count_if(beads, [](const auto& bead) {
    const auto icon = bead->Find("spt_BeadIcon");
    return icon && icon->Active();
  }));
  if (type == 0 || place >= beads.size()) co_return;
  CommonMethod::AttachEffect(beads[place], type == 1 ? "FX_UI_BeadGet_Yellow" : "FX_UI_BeadGet_Purple");
  SoundManager::Play(SoundDefine::FX::MMO_BEAD_ROOT);
  // The icon appears in the middle of the effect, after 0.3 seconds.
  co_await Seconds(beadSeconds / 2);
  ShowBead(place, type);
  co_await Seconds(beadSeconds / 2);
}

void UI_WorldMap_Inventory::AddItemBox(const Receive_ItemGet& box, bool hasRoom) {
  if (!isInventoryOpen()) return Initialize(Kept());
  // The bead that completed the row arrives together with the box, so its effect is played before
  // the row is cleared.
  StartRoutine(ShowItemBoxEffect(box.bead, hasRoom));
}

Routine UI_WorldMap_Inventory::ShowItemBoxEffect(int bead, bool hasRoom) {
  co_await ShowBeadEffect(bead);
  SoundManager::Play(SoundDefine::FX::MMO_BEAD_FULL);
  // Clears the row from right to left. The test comes before the decrement, so the unsigned index
  // stops after 0 and doesn't wrap around.
  for (std::size_t place = beads.size(); place-- > 0;) {
    ShowBead(place, 0);
    co_await Seconds(clearSeconds);
  }
  // The box was stored before the effect began, so it is the last in the list: with 3 boxes it
  // lies in slots[2]. The size is read after the waits and checked again, as the boxes may have
  // been opened meanwhile.
  const auto last = Kept().lstItem.size();
  if (hasRoom && last > 0 && last <= slots.size()) {
    CommonMethod::AttachEffect(slots[last - 1], "FX_UI_BoxGet");
    co_await Seconds(boxSeconds / 2);
  }
  Initialize(Kept());
}

void UI_WorldMap_Inventory::InventorySlotOpen() {
  // The slot must look unlocked before the effect plays on it. The stored size already includes
  // it, so a size of 4 points to slots[3].
  ShowAll();
  const int size = Kept().inventorySize;
  if (isInventoryOpen() && size > 0 && std::cmp_less_equal(size, slots.size()))
    CommonMethod::AttachEffect(slots[size - 1], "FX_UI_BoxGet");
}

// Opening the boxes.

void UI_WorldMap_Inventory::OnClickOpenBox_Free() {
  Open(true);
}

void UI_WorldMap_Inventory::OnClickOpenBox_Cash() {
  Open(false);
}

void UI_WorldMap_Inventory::Open(bool isFree) {
  // A paid opening is still allowed while earlier contents wait, provided that a new box has
  // arrived since.
  if (opened && (isFree || BoxCount() == 0)) return; // a second touch, while the first one's boxes open
  if (BoxCount() == 0) return ShowTooltipText("IDS_BeadReward_Message_NoBoxError");
  GameItem& bag = *GameItem::instance;
  // Counts each box as one item and demands one free place beyond that. With 97 items in a bag of
  // 100, two boxes pass and three are refused.
  if (BoxCount() + bag.GetCurInvenItemAmount() >= bag.GetMaxInvenSize())
    return Notify("IDS_MMO_ChatMsg_PlunderboxFull_Inventory");
  if (!isFree && !price->CanPay()) return Notify("IDS_BeadReward_Message_NoCashBoxError");
  // A box can hold several items, so the server may still lack room for the contents.
  const auto explain = [isFree](AskFailure failure) {
    if (E_ERR_PACKET{failure.error} == E_ERR_PACKET::ERR_BAG_FULL)
      return Notify("IDS_MMO_ChatMsg_PlunderboxFull_Inventory");
    // The answer can come after the window has been destroyed, so the callback looks up `instance`
    // instead of capturing this window.
    if (isFree && instance) instance->isFreeRefused = true;
  };
  if (AskOnce(Request_OpenGacha(isFree), {std::nullopt, Nothing, explain})) ShowAll();
}

void UI_WorldMap_Inventory::OpenGacha(OpenedBoxes boxes) {
  // Other boxes are still being opened. One popup shows all contents, since a second popup would drop the
  // first one's callback.
  if (opened) {
    // The earlier contents go to the front, so the popup lists them in the order in which they
    // came.
    boxes.contents.insert(boxes.contents.begin(), opened->contents.begin(), opened->contents.end());
    boxes.hasGrown |= opened->hasGrown;
  }
  opened = std::move(boxes);
  // The animation of the earlier boxes would close the window before the new one has had its full
  // time. Effects of beads and boxes stop here too.
  StopAllRoutines();
  StartRoutine(ShowOpenEffect());
}

Routine UI_WorldMap_Inventory::ShowOpenEffect() {
  SetShown(clearEffect, true);
  SoundManager::Play(SoundDefine::FX::MMO_REWARD_BOX_OPEN);
  co_await Seconds(openingSeconds);
  backEntry.Close();
}

void UI_WorldMap_Inventory::ShowResult() {
  // Empties `opened` before the contents are shown, so a further call has nothing left to show
  // twice.
  if (const auto boxes = std::exchange(opened, std::nullopt)) ShowContents(*boxes);
}

// The slots.

void UI_WorldMap_Inventory::OnClickOpenSlot() {
  const auto slot = std::ranges::find(slots, CurrentControl());
  const auto index = static_cast<std::size_t>(slot - slots.begin());
  // A touch on any slot without a box leads to the purchase, whether that slot is locked or just
  // empty. The end of the list is tested as well, for a control that isn't one of the slots.
  if (slot == slots.end() || index >= Kept().lstItem.size()) return BuySlot();
  ShowBoxInfo(index, static_cast<std::int32_t>(Kept().lstItem[index]));
}

void UI_WorldMap_Inventory::ShowBoxInfo(std::size_t slot, std::int32_t box) {
  const auto* row = TableManager::instance->tableDataGachaItem.GetData(box);
  // The exchange returns the slot described before, so a second touch on the same slot closes its
  // description.
  const bool wasShown = std::exchange(showItemInfoIndex, slot) == slot;
  SceneObject& card = selectReward->Object();
  card.SetActive(row && !wasShown);
  // Forgets the slot when the description is hidden, or the next touch on it would count as a
  // second one and show nothing.
  if (!card.Active()) return showItemInfoIndex.reset();
  const Vec3 place = card.LocalPosition();
  // A slot's position is relative to its parent, so both heights are added: a parent at -80 and a
  // slot at 10 give -70. The description keeps its own x.
  const float height = slots[slot]->Parent()->LocalPosition().y + slots[slot]->LocalPosition().y;
  card.SetLocalPosition({place.x, height, place.z});
  selectReward->SetItemInfo(row->sprite_name, Text(row->name), Text(row->desc));
}

void UI_WorldMap_Inventory::BuySlot() {
  // Slots are sold one after the other, so the next number follows from the size. Beyond the
  // largest number, or without a row of prices, nothing happens.
  const int next = Kept().inventorySize + 1;
  const auto* prices = next <= MAX_ITEMBOX_COUNT ? PricesOf(next) : nullptr;
  if (!prices) return;
  if (!Cost(prices->buy_wealth, prices->buy_cost).CanPay())
    return Notify("IDS_BeadReward_Message_NoCashSlotError");
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = Text(NOTICE),
       .text = Text("IDS_BeadReward_Message_BuySlot"),
       .yes = Text("IDS_System_Msg_BuyWelth"),
       .onYes = AnswerTo(*this,
                         [this, next] {
                           // `next` is the number at the time of the question. If the player was
                           // asked about slot 5 and already owns 5 when he answers, 5 + 1 differs
                           // from 5 and no request is sent for the old price.
                           if (Kept().inventorySize + 1 != next)
                             // The player has bought this slot already. Ask him again, because the next slot
                             // has another price.
                             return BuySlot();
                           AskOnce(Request_GachaInventorySlot_Open(), NoCallbacks());
                         }),
       .cost = prices->buy_cost,
       .costId = prices->buy_wealth});
}
