// The bag and what is done with it: lists, wearing, upgrades, sales, boxes and restoring.
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/bag/ui_char_management.h"
#include "features/books/journal_data.h"
#include "features/gacha/gacha_boxes.h"
#include "features/quest/quest_guide_manager.h"
#include "features/skills/ui_skill_management.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "protocol/hero/skill_books.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/in_game_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/tell_player.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

using enum eEventMainKey;
using enum WorldMap_SM_Protocol;
using Window = UI_CharManagement;

// Needs the account's gameItem to exist, so it may only be called once that has been set up.
GameItem& Bag() {
  return *UserInfo::instance().gameItem;
}

// The window can exist while it shows something else. A true result also proves that there is an
// instance, which is why WidenBag and others use it afterwards without a check.
bool ShowsInventory() {
  return Window::instance && Window::instance->IsInventory;
}

// Finds the gold at compile time, because the messages keep it in three different places. The
// first that matches is taken, and a message with none of them doesn't compile. The value is the
// new balance, not a difference: with 500 gold and a price of 120 the answer holds 380, which
// replaces the 500.
void KeepGold(const auto& answer) {
  const auto keep = [](std::int64_t gold) { UserInfo::instance().SetGoods(WealthType::Gold, gold); };
  if constexpr (requires { answer.final_gold; }) {
    keep(answer.final_gold);
  } else if constexpr (requires { answer.finalGold; }) {
    keep(answer.finalGold);
  } else {
    keep(answer.info.final_gold);
  }
}

// The window reads the new balance.
template <class Message>
void ForwardWithGold(PacketHandlers& handlers, WorldMap_SM_Protocol id,
                     void (Window::*operation)(const Message&)) {
  // The balance is stored before the window is called, and also when there is no window, so it is
  // right when the window is opened later.
  handlers.On<Message>({id}, [operation](const Message& answer) {
    KeepGold(answer);
    if (Window::instance) (*Window::instance.*operation)(answer);
  });
}

// Called after an item is put on and after one is taken off, each time once the window has dealt
// with the answer.
void OfferBetterItem() {
  EventManager::instance().CreateEventRegister(EMK_INGAME, InGameManager::InGameEvent::ChangeToHighLevelItem);
}

// Does nothing while there is no hero in the world, so Equip can call it anywhere.
void ShowEquipEffect(bool on) {
  if (auto* hero = WorldHero()) hero->Display_ChangeEquipFX(on);
}

// The effect is switched off before the change and on again after it, so that it starts anew with
// the new equipment. Both calls must stay before the early return, or the effect would stay off
// while the inventory is open.
void Equip(const Receive_Equip_Equip& answer) {
  ShowEquipEffect(false);
  if (Window::instance) Window::instance->Complete_Equip(answer);
  OfferBetterItem();
  ShowEquipEffect(true);
  // With the inventory open the player sees the change there. The notice and the sound are for
  // when he doesn't.
  if (ShowsInventory()) return;
  TellPlayer("IDS_System_Msg_EquipItem");
  SoundManager::Play(SoundDefine::FX::IMPACT_EQUIP_AUTO);
}

// Most answers go to the character window. Those about skill books go to the skill window, which
// handles wearing them.
void AddWearing(PacketHandlers& handlers) {
  handlers.On<Receive_Equip_Equip>({SM_INVEN_EQUIP_EQUIP}, Equip);
  handlers.On<Receive_EquipItem_UnEquip>({SM_EQUIPITEM_UNEQUIP}, [](const auto& answer) {
    if (Window::instance) Window::instance->Complete_UnEquip(answer);
    OfferBetterItem();
  });
  Forward(handlers, SM_EQUIPITEM_SET_CHANGE, &Window::Complete_EquipSet_Change_MMO);
  Forward(handlers, SM_INVEN_EQUIP_AUTOEQUIP, &Window::Complete_AutoEquip_MMO);
  Forward(handlers, SM_INVEN_COSTUME_SETTING_CHANGE, &Window::Complete_ShowCostume);
  Forward(handlers, SM_INVEN_EQUIP_ITEMLOCK, &Window::RefreshLockState);
  Forward(handlers, SM_INVEN_SKILLBOOK_EQUIPITEM, &UI_SkillManagement::Complete_EquipSkillSecretBook_MMO);
  Forward(handlers, SM_INVEN_SKILLBOOK_UNEQUIPITEM, &UI_SkillManagement::Complete_UnEquipSkillSecretBook_MMO);
}

void ChangeOption(const Receive_Inven_Equip_Option_Change& answer) {
  // Both are final balances and replace the old ones. They are set before the window is told, as
  // with gold.
  UserInfo::instance().SetGoods(WealthType::Crystal, answer.info.final_cash_green);
  UserInfo::instance().SetGoods(WealthType::Cash, answer.info.final_cash_red);
  if (Window::instance) Window::instance->Complete_ChangeRandomOption_MMO(answer);
}

// It shows like a gem that is taken out in the usual way.
void ReturnGem(const Receive_Inven_Equip_Jewel_UnMount_ToInven& answer) {
  Receive_Inven_Equip_Jewel_UnMount usual;
  // Only these two fields are filled in. The others keep their defaults, so the window must not
  // need more than the piece and the slot from this answer.
  usual.info.item_DB_index = answer.info.item_DB_index;
  usual.info.jewel_slot = answer.info.jewel_slot;
  if (Window::instance) Window::instance->Complete_RemoveGem_MMO(usual);
}

// The choice between the helpers depends on the answer: ForwardWithGold is for those that carry a
// new gold balance, plain Forward for those whose content only the window needs.
void AddUpgrades(PacketHandlers& handlers) {
  ForwardWithGold(handlers, SM_INVEN_EQUIP_LEVELUP, &Window::Complete_ReinforceItem_MMO);
  ForwardWithGold(handlers, SM_INVEN_EQUIP_UPGRADE, &Window::Complete_CombineEquipItem_MMO);
  ForwardWithGold(handlers, SM_INVEN_COUNT_UPGRADEITEM_COMBINE, &Window::Complete_UpgradeCostItem_MMO);
  Forward(handlers, SM_INVEN_EQUIP_ENCHANT, &Window::Complete_EnchantItem_MMO);
  Forward(handlers, SM_INVEN_ITEM_TRANSCEND, &Window::Complete_TranscendenceItem_MMO);
  Forward(handlers, SM_INVEN_ITEM_TRANSCEND_ENCHANT, &Window::Complete_TranscendenceItem_Enchant_MMO);
  Forward(handlers, SM_INVEN_EQUIP_OPTION_UNLOCK, &Window::Complete_AddOption);
  Forward(handlers, SM_INVEN_EQUIP_JEWEL_UNLOCK, &Window::Complete_AddGemSocket);
  Forward(handlers, SM_INVEN_EQUIP_JEWEL_MOUNT, &Window::Complete_EquipGem_MMO);
  Forward(handlers, SM_INVEN_EQUIP_JEWEL_UNMOUNT, &Window::Complete_RemoveGem_MMO);
  handlers.On<Receive_Inven_Equip_Jewel_UnMount_ToInven>({SM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN}, ReturnGem);
  handlers.On<Receive_Inven_Equip_Option_Change>({SM_INVEN_EQUIP_OPTION_CHANGE}, ChangeOption);
  handlers.On<Receive_Inven_Count_UpgradeItem_AutoCombine>({SM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE},
                                                           [](const auto& answer) {
                                                             // Written out because Complete_AutoUpgradeGem takes
                                                             // no message, so ForwardWithGold doesn't fit. The
                                                             // order is the same: gold first, then the window.
                                                             KeepGold(answer);
                                                             if (Window::instance)
                                                               Window::instance->Complete_AutoUpgradeGem();
                                                           });
  handlers.On<Receive_Inven_Equip_Unbelong>({SM_INVEN_EQUIP_UNBELONG}, [](const auto& answer) {
    if (Window::instance) Window::instance->SuccessItemUnBelong(answer.itemIndex);
  });
}

// The size is the new total and not the number of added slots: going from 100 slots to 110 means a
// call with 110. The bag is changed first, so that the inventory and the storage page, which are
// told next, find the new size.
void WidenBag(int size) {
  Bag().SetMaxInvenSize(size);
  if (ShowsInventory()) Window::instance->Complete_ExpendInven();
  if (IsOpen(Page::Storage))
    EventManager::instance().CreateEventRegister(EMK_STORAGE, CommonEvent::StorageInventorySizeUpdate);
}

void AddBag(PacketHandlers& handlers) {
  handlers.On<Receive_Inven_Equip_Info>({SM_INVEN_EQUIP_INFO}, [](const auto& pieces) {
    // Init stands for a whole new list, unlike the calls that add or remove single pieces in
    // TakeOutOfBox and TakeApart.
    Bag().InitEquipItemList(pieces.m_list);
    ThisHero().Of<UI_JournalItemBookData>().ResetData(); // another hero's
  });
  handlers.On<Receive_Inven_Count_Info>({SM_INVEN_COUNT_INFO},
                                        [](const auto& stacks) { Bag().InitCostItemList(stacks.item_info); });
  // The last of the three, also when they are asked for anew because an answer was lost.
  handlers.On<Receive_Inven_SkillBook_Info>({SM_INVEN_SKILLBOOK_INFO}, [](const auto& books) {
    Bag().InitSkillBookList(books.list);
    // Refreshing only here draws the window once, when all three lists have arrived, and not with
    // a mixture of old and new ones.
    if (Window::instance) Window::instance->RefreshInventory();
  });
  ForwardWithGold(handlers, SM_INVEN_EQUIP_SELLITEM, &Window::Complete_SellItem_MMO);
  ForwardWithGold(handlers, SM_INVEN_COUNT_SELLITEM, &Window::Complete_SellCostItem_MMO);
  handlers.On<Receive_Inven_Count_Use>({SM_INVEN_COUNT_USE}, [](const auto& use) {
    // The second argument tells the two answers about used items apart: true for this one, false
    // for the one that UseItem handles.
    if (Window::instance) Window::instance->Complete_UseItem(use, true);
  });
  handlers.On<Receive_Inven_Equip_BuySlot>({SM_INVEN_EQUIP_BUYSLOT}, [](const auto& answer) {
    // Slots that are bought cost crystals, so the balance comes with the answer. Slots gained by
    // using an item, below, change only the size.
    UserInfo::instance().SetGoods(WealthType::Crystal, answer.info.final_cash_green);
    WidenBag(answer.info.final_invenSlot_qty);
  });
  handlers.On<Receive_Inven_Equip_AddSlot_ByUseItem>({SM_INVEN_EQUIP_ADDSLOT_BYUSEITEM},
                                                     [](const auto& answer) {
                                                       WidenBag(answer.finalInvenSlotQty);
                                                       if (ShowsInventory())
                                                         Window::instance->CloseEtcItemPopup();
                                                     });
}

// Joins any number of lists into one event, so the player sees everything at once. The lists are
// added from left to right, and their records may be of different types as long as MakeItem takes
// each. Empty lists add nothing, but the event is raised even if all of them are empty.
void ShowGot(const auto&... lists) {
  SharedItems items;
  const auto add = [&items](const auto& records) {
    for (const auto& record : records) items.push_back(MakeItem(record));
  };
  (add(lists), ...);
  CommonMethod::CreateEventOpenDirectGetItem(items);
}

// Equipment and books are put into the bag here. The lists of cost items and wealth are only
// shown, so this function must not be relied on to count them.
void TakeOutOfBox(const Receive_ItemBox_Open& box) {
  Bag().AddInventoryItemData(box.listEquips);
  Bag().AddInventoryItemData(box.listBooks);
  if (Window::instance) {
    // ClosePopupsAbout takes a list, so the box is passed as an array of one id. Both calls come
    // after the bag has changed, so that the refreshed window shows the new items.
    Window::instance->ClosePopupsAbout(std::array{std::uint64_t{box.itemID}});
    Window::instance->RefreshInventory();
  }
  ShowGot(box.listCost, box.listEquips, box.listBooks, box.listWealth);
}

void TakeApart(const Receive_Inven_Equip_Disassemble& answer) {
  // The pieces leave the bag before the window hears of it. Their ids arrive unsigned and the bag
  // wants them signed; the cast keeps all 64 bits.
  for (const std::uint64_t piece : answer.listEquips)
    Bag().RemoveInventoryItemData(static_cast<std::int64_t>(piece));
  if (Window::instance) Window::instance->OnTakenApart(answer.listEquips);
  // Shows only what was gained. The materials aren't added to the bag here.
  ShowGot(answer.listCost);
}

void AddBoxes(PacketHandlers& handlers) {
  handlers.On<Receive_ItemBox_Open>({SM_ITEMBOX_OPEN}, TakeOutOfBox);
  handlers.On<Receive_Inven_Equip_Disassemble>({SM_INVEN_EQUIP_DISASSEMBLE}, TakeApart);
}

// Everything about tokens is left to the window, so it is lost while there is none. The message
// about burning is registered as ignored, which sets it apart from an id that nobody knows.
void AddTokens(PacketHandlers& handlers) {
  Forward(handlers, SM_INVEN_EQUIP_NFT_UNLOCK_INFO, &Window::OnReceived_SM_INVEN_EQUIP_NFT_UNLOCK_INFO);
  Forward(handlers, SM_NFT_TOKENS_INFO, &Window::OnReceived_SM_NFT_TOKENS_INFO);
  Forward(handlers, SM_NFT_MINT_INFO, &Window::OnReceived_SM_NFT_MINT_INFO);
  Forward(handlers, SM_NFT_UNLOCK_INFO, &Window::OnReceived_SM_NFT_UNLOCK_INFO);
  Forward(handlers, SM_NFT_LOCK_INFO, &Window::OnReceived_SM_NFT_LOCK_INFO);
  handlers.Ignore({SM_NFT_BURN_INFO});
}

// Hidden windows hear of it too: they take the books from the bag.
void SellBooks(const Receive_Inven_SkillBook_SellItem& sale) {
  // The gold is stored once here, before either window, since both get the same answer.
  KeepGold(sale);
  if (Window::instance) Window::instance->Complete_SellSkillSecretBook_MMO(sale);
  if (UI_SkillManagement::instance) UI_SkillManagement::instance->Complete_SellSkillSecretBook_MMO(sale);
}

// The bag can be opened in single play too.
void AddShared(PacketHandlers& handlers) {
  // The groups are called through one loop, so a new group needs the same signature as these: it
  // takes the handlers and returns nothing.
  for (const auto add : {AddBag, AddWearing, AddUpgrades, AddBoxes, AddTokens}) add(handlers);
  handlers.On<Receive_Inven_SkillBook_SellItem>({SM_INVEN_SKILLBOOK_SELLITEM}, SellBooks);
}

// The quest guide hears of every used item, whether or not the window exists.
void UseItem(const Receive_Item_Use& use) {
  if (Window::instance) Window::instance->Complete_UseItem(use, false);
  if (QuestGuideManager::instance) QuestGuideManager::instance->ReceivedQuest_ScrollItem(use);
}

// Towns and fields have different ids for the same answer. Each is registered in its own family,
// and both lead to UseItem.
void AddTown(PacketHandlers& handlers) {
  handlers.On<Receive_Item_Use>({LOBBY_SM_ITEM_USE}, UseItem);
}

void AddField(PacketHandlers& handlers) {
  handlers.On<Receive_Item_Use>({FIELD_SM_ITEM_USE}, UseItem);
  handlers.On<Receive_ItemGet>({FIELD_SM_ITEM_GET}, [](const auto& box) {
    // The box is taken in even if there is no player manager. Only the bead, which has a position
    // in the field, needs one.
    AddItemBox(box);
    if (const auto players = FieldPlayers()) players->LastGetBead(box.bead, box.pos, box.objectID);
  });
}

// Only what needs a town or a field is kept out of this family.
const PacketFamily shared(PacketFamily::Everywhere, AddShared);
const PacketFamily town(PacketFamily::Town, AddTown);
const PacketFamily field(PacketFamily::Field, AddField);

} // namespace
