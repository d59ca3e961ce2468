// The lists of the bag, its size, and the boxes that fill it.
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "features/gacha/gacha_boxes.h"
#include "features/gacha/ui_world_map_inventory.h"
#include "gear/bag/ui_char_management.h"
#include "gear/books/journal_data.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "protocol/hero/skill_books.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"
#include "ui/popups/item_popups.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_inven_mmo.h"
#include "world/panels/ui_quest_stones.h"

namespace {

using enum eEventMainKey;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Window = UI_CharManagement;

GameItem& Bag() {
  return *UserInfo::instance().gameItem;
}

// Takes the new total size of the bag, not the number of added slots. Bought slots and slots from
// a used item both end here. The size is set first, because the window and the storage page are
// then told to show it.
void WidenBag(int size) {
  Bag().SetMaxInvenSize(size);
  if (const auto window = Window::Opened()) window->Complete_ExpendInven();
  if (IsOpen(Page::Storage))
    EventManager::instance().CreateEventRegister(EMK_STORAGE, CommonEvent::StorageInventorySizeUpdate);
}

// Replaces the list of skill books. The server also sends this list if a used item has given books, before it
// answers the request. These books are marked as new and shown to the player.
void TakeBooks(const Receive_Inven_SkillBook_Info& books) {
  // True while a use request of the town or of the field is waiting for its answer. Without such a
  // request the list is a plain reload, and no book in it counts as gained.
  const bool isUsingItem = IsAsked(LOBBY_CM_ITEM_USE) || IsAsked(FIELD_CM_ITEM_USE);
  SharedItems gained;
  for (const auto& book : books.list) {
    const SharedItem item = MakeItem(book);
    // The bag still holds the old list here, so a book that it can't find is a gained one. This
    // loop must stay before InitSkillBookList, or the new books would already be in the bag and
    // none would be shown.
    if (isUsingItem && !Bag().GetInventoryItem(item->GetUniqueID(), item->GetTableID()))
      gained.push_back(item);
  }
  Bag().InitSkillBookList(books.list);
  // Runs after the list is replaced, so the books are marked in a bag that already holds them.
  for (const SharedItem& book : gained) Bag().AddNewItem(book);
  if (!gained.empty()) CommonMethod::CreateEventOpenDirectGetItem(gained);
}

void AddBag(PacketHandlers& handlers) {
  handlers.On<Receive_Inven_Equip_Info>({SM_INVEN_EQUIP_INFO}, [](const auto& pieces) {
    Bag().InitEquipItemList(pieces.m_list);
    ThisHero().Of<UI_JournalItemBookData>().ResetData(); // the old data may be another hero's
  });
  handlers.On<Receive_Inven_Count_Info>({SM_INVEN_COUNT_INFO},
                                        [](const auto& stacks) { Bag().InitCostItemList(stacks.item_info); });
  handlers.On<Receive_Inven_SkillBook_Info>({SM_INVEN_SKILLBOOK_INFO}, &TakeBooks);
  // The answer carries the crystals that are left, not the price, so the balance is overwritten
  // and nothing is subtracted here. It is set before WidenBag, so that the window can already read
  // it when it updates.
  handlers.On<Receive_Inven_Equip_BuySlot>({SM_INVEN_EQUIP_BUYSLOT}, [](const auto& answer) {
    UserInfo::instance().SetGoods(WealthType::Crystal, answer.info.final_cash_green);
    WidenBag(answer.info.final_invenSlot_qty);
  });
  handlers.On<Receive_Inven_Equip_AddSlot_ByUseItem>({SM_INVEN_EQUIP_ADDSLOT_BYUSEITEM},
                                                     [](const auto& answer) {
                                                       WidenBag(answer.finalInvenSlotQty);
                                                       if (const auto window = Window::Opened())
                                                         window->CloseEtcItemPopup();
                                                     });
}

// Joins lists of different record types into one popup, in the order of the arguments. For
// example, one cost item, two pieces of equipment, no books and one wealth record make a popup of
// four items. If the lists are all empty, the event is still created, with no items.
void ShowGot(const auto&... lists) {
  SharedItems items;
  const auto add = [&items](const auto& records) {
    for (const auto& record : records) items.push_back(MakeItem(record));
  };
  (add(lists), ...);
  CommonMethod::CreateEventOpenDirectGetItem(items);
}

// Puts only the equipment and the books into the bag. The cost items and the wealth are just shown
// here, so their amounts don't change in this method.
void TakeOutOfBox(const Receive_ItemBox_Open& box) {
  Bag().AddInventoryItemData(box.listEquips);
  Bag().AddInventoryItemData(box.listBooks);
  if (Window::instance) Window::instance->ClosePopupsAbout(std::array{std::uint64_t{box.itemID}});
  ShowGot(box.listCost, box.listEquips, box.listBooks, box.listWealth);
}

void TakeApart(const Receive_Inven_Equip_Disassemble& answer) {
  // The pieces leave the bag before the window hears of it, so that it doesn't find them there any
  // more. The message has unsigned IDs and the bag takes signed ones; the cast keeps the bits.
  for (const std::uint64_t piece : answer.listEquips)
    Bag().RemoveInventoryItemData(static_cast<std::int64_t>(piece));
  if (const auto window = Window::Opened()) window->OnTakenApart(answer.listEquips);
  ShowGot(answer.listCost);
}

void AddBoxes(PacketHandlers& handlers) {
  handlers.On<Receive_ItemBox_Open>({SM_ITEMBOX_OPEN}, TakeOutOfBox);
  handlers.On<Receive_Inven_Equip_Disassemble>({SM_INVEN_EQUIP_DISASSEMBLE}, TakeApart);
}

void AddItemsInField(PacketHandlers& handlers) {
  handlers.On<Receive_ItemGet>({FIELD_SM_ITEM_GET}, [](const auto& box) {
    // A full bag only keeps the message from this panel. The quest stones, the item box and the
    // players' manager below still get it.
    if (UI_Inven_mmo::instance && !UI_WorldMap_Inventory::IsFull())
      UI_Inven_mmo::instance->ReceivedPacket(box);
    if (UI_QuestStones::instance) UI_QuestStones::instance->SetLastDragonBall(box.bead);
    AddItemBox(box);
    if (const auto players = FieldPlayers()) players->LastGetBead(box.bead, box.pos, box.objectID);
  });
}

// Nothing reads these constants. Constructing them when the program starts is what hands over the
// functions that add the handlers, so they must not be removed as unused.
const PacketFamily bag(PacketFamily::Everywhere, AddBag);
const PacketFamily boxes(PacketFamily::Everywhere, AddBoxes);
const PacketFamily itemsInField(PacketFamily::Field, AddItemsInField);

} // namespace
