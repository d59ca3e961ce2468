// Messages about fights between heroes: modes, points and records, and what the loser loses to the winner.
// One region has its own messages, with "CNPK" in their names.
#include "core/events/notices.h"
#include "gear/hero/lost_items.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/field/player_kills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map_field_drop.h"

namespace {

using enum WorldMap_SM_Protocol;

// A key whose text comes out empty posts nothing, so a line can be left out through the text
// alone, without a change here.
void ShowLine(std::string_view key, const auto&... values) {
  const std::string text = Text(key, values...);
  if (!text.empty()) PostSystemNotice(text);
}

// Leaves out the line for an amount of zero, so callers needn't check first.
void ShowLostCash(const CSPACKET_CNPK_ITEM_DROPINFO& loss) {
  if (loss.nDropCashB != 0) ShowLine("IDS_RePK_UserDie_Msg04", loss.nDropCashB);
}

void ShowSpoils(const Receive_PK_DropItem_Get& gain) {
  if (UI_WorldMap_FieldDrop::instance) UI_WorldMap_FieldDrop::instance->AddItem(gain);
}

// Reports a defeat in up to three lines: the other hero's name, the lost item, then the lost cash.
// Item and cash are independent, so both can appear. Msg02 appears only if there is neither: no
// item and 40 cash gives Msg01 and Msg04.
void Lose(const Receive_PK_Item_Drop& loss) {
  ShowLine("IDS_RePK_UserDie_Msg01", loss.info.nickName);
  const auto item = GameItem::instance->GetPkDropItemInfo(loss);
  if (item) ShowLine("IDS_RePK_UserDie_Msg03", item->itemName, item->itemCount);
  if (!item && loss.info.nDropCashB == 0) ShowLine("IDS_RePK_UserDie_Msg02");
  ShowLostCash(loss.info);
}

void Gain(const Receive_PK_DropItem_Get& gain) {
  ShowLine("IDS_RePK_UserKill_Msg01", gain.info.nickName);
  const auto item = GameItem::GetPkDropItemInfo(gain);
  // Without an item the report ends here, and the drop window gets nothing.
  if (!item) return ShowLine("IDS_RePK_UserKill_Msg02");
  ShowSpoils(gain);
  ShowLine("IDS_RePK_UserKill_Msg03", item->itemName, item->itemCount);
}

// One message serves both sides of a fight. The local player has won if he is the attacker;
// otherwise he is taken for the target. If hero 7 beats hero 9, the client of 7 names 9 and the
// client of 9 names 7.
void ShowDuelResult(const Receive_PK_Result_Info& message) {
  const auto players = FieldPlayers();
  if (!players) return;
  const CSPACKET_PK_RESULT_INFO& result = message.info;
  const bool won = players->CheckLocalPlayer(result.attacker_object_id);
  const std::string other =
      players->GetPlayerNickName(won ? result.target_object_id : result.attacker_object_id);
  // Without gold at stake the line names only the opponent, as it has no amount to fill in.
  if (result.pk_gold == 0) return ShowLine(won ? "IDS_PK_Record_KillDesc" : "IDS_PK_Record_DeadDesc", other);
  ShowLine(won ? "IDS_PK_UserKill_Msg01" : "IDS_PK_KillMe_Msg01", other, result.pk_gold);
}

// The player loses an item, but can buy it back.
void LoseToRestoreBox(std::int64_t uniqueId) {
  // The same call removes the item and returns its name, because the name is needed after the item
  // has left the bag.
  const std::string name = GameItem::instance->RemoveInventoryItemData_GetName(uniqueId);
  if (!name.empty()) ShowLine("IDS_PKSystem_Inchina_Desc03", name);
  // Runs even if no name came back, so the check of lost items doesn't depend on what the bag
  // held.
  CheckLostItems();
}

void LoseForGood(std::int64_t uniqueId) {
  // The returned pointer keeps the item alive after its removal, so its table ID can still be read
  // for the message.
  const SharedItem item = GameItem::instance->RemoveInventoryItemData_GetItemClass(uniqueId);
  if (!item) return;
  const std::int32_t id = item->GetTableID();
  ShowLine("IDS_PK_KillMe_Msg04", GameItem::GetItemName(GameItem::GetItemType_ProductType(id), id), 1);
}

// Works like Lose, but the message also says what becomes of the item: type 0 leads to
// LoseToRestoreBox and type 1 to LoseForGood. Both remove the item from the bag themselves, by its
// database index.
void LoseRegionally(const Receive_PK_Item_Drop& message) {
  const CSPACKET_CNPK_ITEM_DROPINFO& loss = message.info;
  ShowLine("IDS_RePK_UserDie_Msg01", loss.nickName);
  // Higher types end after the name, so neither item nor cash is reported for them. This must stay
  // ahead of the choice below, which would send them to LoseForGood.
  if (loss.nItemDropType > 1) return;
  // Cash alone is enough to go on. With cash 500 and index 0, the chosen function is called with
  // 0, and an empty name or a null item there leaves out the item's line.
  if (loss.nDropCashB == 0 && loss.nDropEquipItemDBIdx == 0) return ShowLine("IDS_RePK_UserDie_Msg02");
  (loss.nItemDropType == 0 ? LoseToRestoreBox
                           : LoseForGood)(static_cast<std::int64_t>(loss.nDropEquipItemDBIdx));
  ShowLostCash(loss);
}

// Unlike Gain, treats cash as spoils of its own. With 300 cash and no item, it adds the gain to
// the drop window, shows Msg04 with 300 and lets the window drop that amount.
void GainRegionally(const Receive_PK_DropItem_Get& gain) {
  const auto item = GameItem::GetPkDropItemInfo(gain);
  const std::uint32_t cash = gain.info.nGetCashB;
  // With nothing gained, Gain does the reporting: it finds no item either, so it shows the name
  // and Msg02 and stops.
  if (!item && cash == 0) return Gain(gain);
  ShowSpoils(gain);
  if (item) ShowLine("IDS_PK_UserKill_Msg02", gain.info.nickName, item->itemName, item->itemCount);
  if (cash == 0) return;
  ShowLine("IDS_RePK_UserKill_Msg04", cash);
  if (UI_WorldMap_FieldDrop::instance) UI_WorldMap_FieldDrop::instance->DropRedRuby(cash);
}

void AddKillsInTown(PacketHandlers& handlers) {
  handlers.On<Receive_Hero_PK_State_Changed>({SM_HERO_PKSTATE_CHAGED}, [](const auto& change) {
    // The change can concern any hero in the town, so he is looked up by ID. If he isn't found,
    // the change is dropped.
    if (const auto hero = TownHero(change.objectID)) hero->SetPkState(change.pkState);
  });
}

void AddKillsInField(PacketHandlers& handlers) {
  handlers.On<Receive_Hero_PkMode>({FIELD_SM_HERO_PKMODE}, [](const auto& change) {
    const auto players = FieldPlayers();
    if (!players) return;
    // The user data and the player are updated by separate calls, here and for the time below.
    // Keep them paired, or the two would differ.
    players->UpdateUserData_PKMode(change.objectID, change.pkMode);
    players->SetPKMode(change.objectID, change.pkMode);
  });
  handlers.On<Receive_Hero_CNPkTime_Changed>({SM_HERO_CNPKTIME_CHANGED}, [](const auto& change) {
    const auto players = FieldPlayers();
    if (!players) return;
    players->UpdateUserdata_PKTime(change.nObjectID, change.nPKTime);
    players->SetPKTime(change.nObjectID, change.nPKTime);
  });
  handlers.On<Receive_PKPoint_Change>({SM_HERO_PKPOINT_CHANGED}, [](const auto& change) {
    // The points go to the player's own hero, without a look at any ID.
    if (const auto hero = FieldHero()) hero->SetPkPoint(static_cast<std::int32_t>(change.pkPoint));
  });
  handlers.On<Receive_PK_History>({SM_HERO_PK_HISTORY}, [](const auto& history) {
    // Replaces the whole former list, as the ranking below does; nothing is appended.
    UserInfo::instance().lst_pkHistory = history.lstHistory;
  });
  handlers.On<Receive_Hero_CNPK_Rank>(
      {SM_HERO_CNPK_RANK}, [](const auto& ranking) { UserInfo::instance().listpkRank = ranking.listRank; });
  handlers.On<Receive_PK_Result_Info>({SM_HERO_PK_RESULT}, ShowDuelResult);
  handlers.On<Receive_PK_Item_Drop>({SM_HERO_PK_ITEM_DROP}, Lose);
  handlers.On<Receive_PK_DropItem_Get>({SM_HERO_PK_DROPITEM_GET}, Gain);
  // The regional messages have the same types as the two above, so only the ID decides which rules
  // apply.
  handlers.On<Receive_PK_Item_Drop>({SM_HERO_CNPK_ITEM_DROP}, LoseRegionally);
  handlers.On<Receive_PK_DropItem_Get>({SM_HERO_CNPK_DROPITEM_GET}, GainRegionally);
}

// Nothing reads these two constants. Constructing them is what hands over the functions above, so
// they can't be deleted as unused.
const PacketFamily killsInTown(PacketFamily::Town, AddKillsInTown);
const PacketFamily killsInField(PacketFamily::Field, AddKillsInField);

} // namespace
