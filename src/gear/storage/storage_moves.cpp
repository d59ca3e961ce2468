// Moving items and gold between bag and storage, and choosing how many.
#include "core/helpers/lasting_instance.h"
#include "engine/widgets/label.h"
#include "gear/items/counted_item.h"
#include "gear/storage/ui_storage.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/items/stored_items.h"
#include "protocol/items/account_storage.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/count_slider.h"

using CommonClass::ItemInfo;
using enum WorldMap_CM_Protocol;
using enum UI_Storage::COUNT_POPUP_TYPE;

// Moves equipment and books one after the other. No touch is lost, and a second touch on the same item does
// nothing. Moves continue after the player has closed the window.
class StorageMoves : public Component {
 public:
  static StorageMoves& Instance() { return LastingInstance<StorageMoves>("StorageMoves"); }
  static void Describe(Kind<StorageMoves>&) {}

  void Add(std::int64_t item, std::shared_ptr<RequestPacket> request) {
    // An item stays in the list until its request is finished, so this also catches a touch on the
    // item whose request is under way.
    if (std::ranges::count(moves, item, &Move::item) > 0) return;
    moves.push_back({item, std::move(request)});
    // A size of 1 means that no request was under way. Otherwise the end of the running request
    // starts the next one.
    if (moves.size() == 1) AskForNext();
  }

 private:
  struct Move {
    std::int64_t item = 0;
    // Held by its base type, so that one list can contain requests of different kinds in the order
    // of the touches.
    std::shared_ptr<RequestPacket> request;
  };

  void AskForNext() {
    const auto goOn = [this] {
      // The finished move must go first, because AskForNext sends whatever is at the front.
      moves.erase(moves.begin());
      if (!moves.empty()) AskForNext();
    };
    const auto goOnUnlessLost = [this, goOn](AskFailure failure) {
      // A failure that isn't a lost request ends only this move, and the next one follows. After a
      // lost one it is unknown what the server did, so the remaining moves are dropped and the
      // storage is read again.
      if (!failure.isLost) return goOn();
      moves.clear();
      UI_Storage::ReadAnew();
    };
    // If the request can't be made, the list must be emptied: Add starts a request only when its
    // item is the first, so a move left behind would block all later ones.
    if (!AskOnce(moves.front().request, {*this, goOn, goOnUnlessLost})) moves.clear();
  }

  std::vector<Move> moves; // the first one has been sent to the server
};

COMPONENT(StorageMoves);

namespace {

constexpr std::string_view notMoved = "IDS_Warehouse_Not_Move";
constexpr std::int64_t goldStep = 100;
// Highest amount of a stack that one request can move.
constexpr std::int64_t mostInARequest = std::numeric_limits<std::uint16_t>::max();
constexpr double firstShare = 0.01; // share of the highest amount that the slider suggests first

// Finds the highest amount of a stack or of gold, which SharesOf applies to the bag and the
// storage alike. An id without a row gives 0, which leaves no room and so leads to a refusal.
std::int64_t GetInvenItemMaxCnt(const ItemInfo& item) {
  const std::int32_t id = item.GetTableID();
  if (const auto* row = UpgradeItemRow(id)) return row->max_amount;
  if (const auto* row = MaterialRow(id)) return row->maxCount;
  const auto* row = WealthRow(id);
  return row ? row->max_amount : 0;
}

struct Wording {
  std::string_view title, info, button;
};

Wording WordingOf(UI_Storage::COUNT_POPUP_TYPE type) {
  switch (type) {
    case GOLD_KEEP:
      return {"IDS_Warehouse_Gold_Insert", "IDS_Warehouse_Gold_Insert_Count", "IDS_Warehouse_Insert_Confirm"};
    case GOLD_TAKE:
      return {"IDS_Warehouse_Gold_Out", "IDS_Warehouse_Gold_Out_Count", "IDS_Warehouse_Out_Confirm"};
    case ITEM_KEEP:
      return {"IDS_Warehouse_Item_Insert", "IDS_Warehouse_Item_Count", "IDS_Warehouse_Insert_Confirm"};
    case ITEM_TAKE:
      return {"IDS_Warehouse_Item_Out", "IDS_Warehouse_Item_Count", "IDS_Warehouse_Find_Confirm"};
  }
  return {};
}

// Moves an item of equipment or a book.
template <class Request>
void MoveWhole(WorldMap_CM_Protocol id, const ItemInfo& item) {
  auto request = std::make_shared<Request>(id);
  request->nItemDBIdx = static_cast<std::uint64_t>(item.GetUniqueID());
  // The item's unique id is both what the server is told and what StorageMoves uses to recognise a
  // repeated touch.
  StorageMoves::Instance().Add(item.GetUniqueID(), std::move(request));
}

// `count` must not exceed `mostInARequest`, as the field has 16 bits: 65536 would become 0. An
// answer needs no action here, because the amounts change through the server's other messages.
template <class Request>
void AskForPart(WorldMap_CM_Protocol id, std::int32_t tableId, std::int64_t count) {
  Request request(id);
  request.nItemId = static_cast<std::uint32_t>(tableId);
  request.nItemQty = static_cast<std::uint16_t>(count);
  AskOnce(request, {.answered = Nothing, .otherwise = UI_Storage::ReadAnew});
}

bool IsStack(const ItemInfo& item) {
  const ProductType type = item.GetProductType();
  return type == ProductType::UpgradeItem || type == ProductType::MaterialItem;
}

bool IsGold(UI_Storage::COUNT_POPUP_TYPE type) {
  return type == GOLD_KEEP || type == GOLD_TAKE;
}

struct Shares {
  std::int64_t here; // amount that one request can move
  std::int64_t room; // amount for which the other side has room
};

// Works out both limits of a move from the present amounts. Taking from a stack of 300 with 950 in
// the bag and a maximum of 999 gives `here` 300 and `room` 49, so at most 49 can move. `room` can
// be 0 or negative, which callers must test.
Shares SharesOf(const ItemInfo& item, UI_Storage::COUNT_POPUP_TYPE type) {
  const std::int32_t id = item.GetTableID();
  const StoredItems& storage = *StoredItems::instance;
  const std::int64_t held =
      IsGold(type) ? UserInfo::instance().GetGold() : GameItem::instance->GetItemAmount_UniqueID(id);
  const std::int64_t stored = IsGold(type) ? storage.StorageGold : storage.GetStorageItemAmount(id);
  const bool isStored = type == GOLD_KEEP || type == ITEM_KEEP;
  const std::int64_t here = isStored ? held : stored;
  // Only stacks are limited by the 16-bit field. From 70000 pieces one request moves at most
  // 65535, while requests for gold have room for the whole amount.
  return {IsGold(type) ? here : std::min(here, mostInARequest),
          GetInvenItemMaxCnt(item) - (isStored ? stored : held)};
}

// `id` matters only for stacks; requests for gold carry just the amount.
void Send(UI_Storage::COUNT_POPUP_TYPE type, std::int32_t id, std::int64_t count) {
  if (type == ITEM_KEEP) {
    AskForPart<Request_Awarehouse_Count_Keep>(CM_AWAREHOUSE_COUNT_KEEP, id, count);
  } else if (type == ITEM_TAKE) {
    AskForPart<Request_Awarehouse_Count_Take>(CM_AWAREHOUSE_COUNT_TAKE, id, count);
  } else if (type == GOLD_KEEP) {
    Request_Awarehouse_Gold_Keep request(CM_AWAREHOUSE_GOLD_KEEP);
    request.nKeepGld = static_cast<std::uint64_t>(count);
    AskOnce(request, {.answered = Nothing, .otherwise = UI_Storage::ReadAnew});
  } else {
    Request_Awarehouse_Gold_Take request(CM_AWAREHOUSE_GOLD_TAKE);
    request.nTakeGold = static_cast<std::uint64_t>(count);
    AskOnce(request, {.answered = Nothing, .otherwise = UI_Storage::ReadAnew});
  }
}

} // namespace

bool UI_Storage::MayBeStored(const SharedItem& item) {
  // The NFT state is asked only of equipment. Other items depend on `isUseWarehouse` alone, which
  // bars an item when it is set.
  const bool isToken = item->equip_item && item->GetNftItemState() != ItemInfo::NftItemState::NonNftItem;
  return !item->isUseWarehouse && !isToken;
}

void UI_Storage::InventorySlotClickSuccess(const SharedItem& item) {
  if (!MayBeStored(item)) return;
  // Tested before the type, so a full storage refuses stacks too and offers to extend the storage
  // instead.
  if (StoredItems::instance->IsFull())
    return Refuse(notMoved, "IDS_Warehouse_Slot_Errer", &UI_Storage::ExtendStorage);
  const ProductType type = item->GetProductType();
  if (type == ProductType::Equip) MoveWhole<Request_Awarehouse_Equip_Keep>(CM_AWAREHOUSE_EQUIP_KEEP, *item);
  if (type == ProductType::SecretBook)
    MoveWhole<Request_Awarehouse_SkillBook_Keep>(CM_AWAREHOUSE_SKILLBOK_KEEP, *item);
  // Equipment and books wait their turn in StorageMoves, while stacks are sent directly or after
  // the player has chosen an amount. An item of another type does nothing.
  if (IsStack(*item)) MoveStack(item, ITEM_KEEP);
}

void UI_Storage::StorageSlotClickSuccess(const SharedItem& item) {
  GameItem& bag = *GameItem::instance;
  if (bag.GetCurInvenItemAmount() >= bag.GetMaxInvenSize())
    return Refuse(notMoved, "IDS_Inven_Slot_Errer", &UI_Storage::ExtendInven);
  const ProductType type = item->GetProductType();
  if (type == ProductType::Equip) MoveWhole<Request_Awarehouse_Equip_Take>(CM_AWAREHOUSE_EQUIP_TAKE, *item);
  if (type == ProductType::SecretBook)
    MoveWhole<Request_Awarehouse_SkillBook_Take>(CM_AWAREHOUSE_SKILLBOK_TAKE, *item);
  if (IsStack(*item)) MoveStack(item, ITEM_TAKE);
}

void UI_Storage::Refuse(std::string_view title, std::string_view text, void (UI_Storage::*onConfirm)()) {
  // Without `onConfirm` the delegate stays empty, and the popup only informs the player.
  VoidVoidDelegate confirm;
  if (onConfirm) confirm = AnswerTo(*this, [this, onConfirm] { (this->*onConfirm)(); });
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text(title), .text = Text(text), .onYes = std::move(confirm)});
}

void UI_Storage::MoveStack(const SharedItem& item, COUNT_POPUP_TYPE type) {
  if (SharesOf(*item, type).room < 1)
    return Refuse(notMoved, type == ITEM_KEEP ? "IDS_Warehouse_Max_Count" : "IDS_Inven_Max_Count");
  // A single piece leaves nothing to choose, so it moves without the popup. The test for room has
  // to come before this.
  if (item->GetAmount() == 1) return Send(type, item->GetTableID(), 1);
  OpenItemCountPopup(item, type);
}

void UI_Storage::MoveGold(COUNT_POPUP_TYPE type) {
  // Gold isn't an item in the bag, so one is made up for the popup and for SharesOf. Its amount of
  // 1 isn't used as a limit; SharesOf reads the real amounts.
  const SharedItem gold =
      MakeItem(ProductType::Goods, 0, static_cast<std::int32_t>(WealthType::Gold), std::int32_t{1});
  if (SharesOf(*gold, type).room < 1)
    return Refuse("IDS_Gold_Out_Errer",
                  type == GOLD_KEEP ? "IDS_Warehouse_Gold_Max_Count" : "IDS_Inven_Gold_Max_Count");
  OpenItemCountPopup(gold, type);
}

// The order matters: ShowRange reads the type and item stored here and does nothing while the
// popup is inactive, and MinButtonClick needs the range that ShowRange has set.
void UI_Storage::OpenItemCountPopup(const SharedItem& item, COUNT_POPUP_TYPE type) {
  currPopupType = type;
  countItem = item;
  const Wording wording = WordingOf(type);
  countPopupTitle->SetText(Text(wording.title));
  countPopupInfo->SetText(Text(wording.info));
  buttonLabel->SetText(Text(wording.button));
  countPopupItem->Show(item);
  countPopup->SetActive(true);
  ShowRange();
  MinButtonClick();
  countEntry.Open(UI_POPUP_STATE::ITEM_COUNT, {this, &UI_Storage::CloseCountItemPopup});
}

void UI_Storage::ShowRange() {
  if (!countPopup->Active()) return;
  const Shares shares = SharesOf(*countItem, currPopupType);
  // The smaller share is the limit. With 12000 gold here and room for 5000 the slider ends at
  // 5000, in steps of 100; stacks go in steps of 1.
  slider->SetRange(0, std::min(shares.here, shares.room), IsGold(currPopupType) ? goldStep : 1);
}

void UI_Storage::CloseCountItemPopup() {
  countPopup->SetActive(false);
}

// Starts with a small share, since the slider's other buttons can reach any amount from there.
void UI_Storage::MinButtonClick() {
  // A maximum of 5000 suggests 50. A maximum of 20 gives 0.2, which rounds to 0, so the player has
  // to choose an amount before confirming.
  slider->SetCount(std::llrint(static_cast<double>(slider->Most()) * firstShare));
}

void UI_Storage::MaxButtonClick() {
  slider->OnClickMost();
}

void UI_Storage::CountPopupConfirmButtonClick() {
  // Nothing is sent for 0, and the popup stays open so that the player can choose an amount.
  if (slider->Count() == 0) return ShowTooltipText("SysMsg_Select_number_use");
  Send(currPopupType, countItem->GetTableID(), slider->Count());
  // Closes through the entry that OpenItemCountPopup opened, which was given CloseCountItemPopup
  // to hide the popup.
  countEntry.Close();
}
