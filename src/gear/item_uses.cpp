// Handles the buttons in the popup of items that aren't equipment.
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "core/sound/sound_manager.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/books/ui_collection_book.h"
#include "gear/item_use.h"
#include "gear/items/quest_gate.h"
#include "gear/items/renewed_buffs.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/items/use_item.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "protocol/items/inventory.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/widgets/top_bar.h"

using enum WorldMap_CM_Protocol;
using enum ItemKind;
using Window = UI_CharManagement;

namespace {

// Returns the request's id for the current scene. In single play it returns `nullopt` and tells the player,
// since no request exists.
std::optional<WorldMap_CM_Protocol> Here(WorldMap_CM_Protocol town, WorldMap_CM_Protocol field) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (IsField(scene)) return field;
  // The guild scene counts as a town here. A scene that is neither field, town nor guild falls
  // through to the notice.
  if (IsTown(scene) || scene == E_SceneType::GUILD) return town;
  ShowTooltipText("IDS_Item_NotHere");
  return std::nullopt;
}

// Features define their ItemUse objects at namespace scope, so their constructors run before main,
// in an order that isn't fixed between source files. A map inside a function is built on the first
// call, so it exists whichever of them comes first.
std::map<ItemKind, ItemUse::Use>& Uses() {
  static std::map<ItemKind, ItemUse::Use> uses;
  return uses;
}

} // namespace

// An entry that already exists stays as it is, so a kind registered twice keeps the first handler.
// Register each kind in one place, since the order between source files isn't fixed.
ItemUse::ItemUse(std::initializer_list<ItemKind> kinds, Use use) {
  for (const ItemKind kind : kinds) Uses().emplace(kind, use);
}

ItemUse::Use ItemUse::Of(ItemKind kind) {
  const auto use = Uses().find(kind);
  return use == Uses().end() ? nullptr : use->second;
}

// Returns false without sending anything if the current scene has no request id. UseAndClose
// relies on that result to decide whether the popup may go.
bool UseItem(std::int32_t tableId, int count, AskCallbacks callbacks,
             std::vector<WorldMap_SM_Protocol> answers) {
  const auto id = Here(LOBBY_CM_ITEM_USE, FIELD_CM_ITEM_USE);
  if (!id) return false;
  Request_Item_Use request(*id);
  request.itemID = static_cast<std::uint32_t>(tableId);
  request.Count = static_cast<std::uint32_t>(count);
  return AskOnce(request, std::move(callbacks), std::move(answers));
}

// Reacts to an amount of exactly 1, so it has to be called while the inventory still counts that
// last item. With 2 or 0 left, or without a table row, nothing is shown.
void AnnounceLast(std::int32_t tableId) {
  const auto* row = MaterialRow(tableId);
  if (row && GameItem::instance->GetItemAmount_UniqueID(tableId) == 1)
    CommonMethod::CreateEventOpenSystemNotice(Text("IDS_Item_Last", Text(row->name_kor)));
}

namespace {

// In single play UseItem returns false, and the popup stays open beneath the notice.
void UseAndClose(std::int32_t tableId) {
  if (UseItem(tableId) && Window::instance) Window::instance->CloseEtcItemPopup();
}

// This runs once the player has agreed, when the window may be gone, so it is looked up again. A
// missing window or character row is answered like a full bag. With a limit of 200, a bag of 200
// slots is refused and one of 195 is sent.
void WidenBag(std::int32_t tableId) {
  const auto* hero = Window::instance
                         ? TableManager::instance->tableBaseCharacter.GetData(Window::instance->curCharId)
                         : nullptr;
  if (!hero || hero->inven_limit <= GameItem::instance->GetMaxInvenSize())
    return ShowTooltipText("IDS_Inventory_ExpandFull");
  UseItem(tableId);
}

// Unlike UseItem, this sends the same request id in every scene and leaves the popup open.
void OpenBox(std::int32_t tableId) {
  Request_ItemBox_Open request(CM_ITEMBOX_OPEN);
  request.itemID = static_cast<std::uint32_t>(tableId);
  AskOnce(request, NoCallbacks());
}

// The page is handed over in a static member, so it has to be set before the book opens. Closing
// the other windows comes first, or it would close the book as well.
void OpenBookAt(std::int32_t page) {
  CloseUIAll();
  UI_CollectionBook::wantedPage = page;
  Open(Page::MonsterBook);
}

void AskToUse(std::string_view key, std::string_view value, std::function<void()> use) {
  OfferPlayer(Text(key, value), std::move(use));
}

} // namespace

// Looks for a handler in three steps: the one that a feature registered for the kind, then the
// cases below, and at last the general request for consumables. An item without a material row
// does nothing.
void UI_PopupEtcItemInfo::OnClick_UseItem() {
  const std::int32_t id = itemInfo ? itemInfo->GetTableID() : 0;
  const auto* row = MaterialRow(id);
  if (!row) return;
  // A registered handler wins, so registering one of the kinds below bypasses its case.
  if (const ItemUse::Use use = ItemUse::Of(partType)) return use(*row);
  const std::string value = std::to_string(row->consum_value);
  switch (partType) {
    case ITEM_BOX:
      return OpenBox(id);
    case JOURNAL:
      return OpenBookAt(row->JopId1);
    case INVEN_EXPEND_TICKET:
      // The player may answer after the popup has moved on to another item, so these callbacks
      // keep the id instead of reading itemInfo later.
      return AskToUse("IDS_Bag_Extend_Msg", value, [id] { WidenBag(id); });
    case STORAGE_EXPAND_TICKET:
      return AskToUse("IDS_storagebox_Extend_Msg", value, [id] { UseAndClose(id); });
    case TICKET_NAME_TITLE:
      return AskToUse("IDS_Title_Get_Msg_01", "", [id] { UseAndClose(id); });
    case SKILL_BOOK_MATERIAL:
      return AskToUse("IDS_Learn_SkillBook", Text(row->name_kor), [id] { UseAndClose(id); });
    case STATUS_POTION:
      return UseAndClose(id);
    case REWARD_BUFF:
      return UseRewardBuff();
    case ENCHANT_SCROLL:
      if (Window::instance) Window::instance->OpenWeaponEnchantTab(eITEM_POPUP_TYPE::EQUIP);
      return;
    default:
      return SendInvenCountUsePacket(id);
  }
}

// Needs itemInfo to be set. In the edition checked here, the first click on an item listed in
// RenewedBuffs just takes it off the list and redraws the popup and the bag. The next click finds
// nothing to erase and uses the buff.
void UI_PopupEtcItemInfo::UseRewardBuff() {
  const auto window = Window::instance;
  const std::int32_t id = itemInfo->GetTableID();
  if (!window) return;
  if (IsKwEdition() && ThisAccount().Of<RenewedBuffs>().items.erase(id) > 0) {
    InitPopup(itemInfo);
    return window->RefreshInventory();
  }
  window->UseBuffItem(id, false);
}

// The slot follows from the item's id, so equipping and unequipping address the same one.
// Talismans and potions are held back by different quests.
void UI_PopupEtcItemInfo::OnClick_Equip() {
  if (!itemInfo) return;
  const bool isTalisman = partType == TALISMAN;
  if (LockedByQuest(isTalisman ? TeachingQuest::Talismans : TeachingQuest::Potions)) return;
  const std::int32_t item = itemInfo->GetTableID();
  Window::SendQuckSlotChange(QuickSlotOf(item), static_cast<std::uint32_t>(item));
}

// Item 0 empties the slot.
void UI_PopupEtcItemInfo::OnClick_UnEquip() {
  if (itemInfo) Window::SendQuckSlotChange(QuickSlotOf(itemInfo->GetTableID()), 0);
}

void UI_PopupEtcItemInfo::OnClick_Sell() {
  if (!itemInfo || !Window::instance) return;
  const auto* row = MaterialRow(itemInfo->GetTableID());
  // A Sell_Type of 1 bars the sale. Other values go on to the sale window.
  if (row && row->Sell_Type == 1) return ShowTooltipText("IDS_ITEM_SELL_NOT");
  Window::instance->OpenSellCostItem(itemInfo->item_category, itemInfo);
}

// The button does nothing unless the window is in its inventory mode.
void UI_PopupEtcItemInfo::OnClick_Close() {
  if (Window::instance && Window::instance->IsInventory) Window::instance->CloseEtcItemPopup();
}

// The guild check comes before the scene check, so a player without a guild sees the guild notice
// even in single play.
void UI_PopupEtcItemInfo::SendInvenCountUsePacket(std::int32_t tableID) {
  const auto* item = MaterialRow(tableID);
  if (!item) return;
  if (UseItemException(item->consum_statusID))
    return CommonMethod::CreateEventOpenSystemNotice(Text("IDS_Guild_Buff_Item_Use_Error"));
  // The request has one id for all scenes, so the call serves just to stop in single play and tell
  // the player.
  if (!Here(CM_INVEN_COUNT_USE, CM_INVEN_COUNT_USE)) return;
  Request_Inven_Count_Use request(CM_INVEN_COUNT_USE);
  request.info.item_id = static_cast<std::uint32_t>(tableID);
  AskOnce(request, NoCallbacks());
}

// Returns true if the item must be refused. That concerns this one status, and only while the
// player has no guild.
bool UI_PopupEtcItemInfo::UseItemException(std::int32_t statusID) {
  constexpr std::int32_t guildBuff = 60007;
  return statusID == guildBuff && !GuildData::IsGuild();
}
