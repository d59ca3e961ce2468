/*
 * Fills the table with the inventory messages, so that an id can be turned into the class that
 * knows its fields. A row that names one class covers a message that only one side sends, under
 * each of the listed ids. A row that names two classes joins a request to its reply, and each
 * inner pair of braces holds the client's id first and the server's id second.
 */
#include "protocol/items/inventory.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddInventoryMessages(MessageTable& table) {
  table.Add<Receive_Inven_Equip_Info>({SM_INVEN_EQUIP_INFO});
  table.Add<Receive_Inven_Count_Info>({SM_INVEN_COUNT_INFO});
  // One pair of classes serves two pairs of ids. The pairs keep the lobby request with the lobby
  // reply and the field request with the field reply, so the ids must not be mixed between the
  // braces.
  table.Add<Request_Item_Use, Receive_Item_Use>(
      {{LOBBY_CM_ITEM_USE, LOBBY_SM_ITEM_USE}, {FIELD_CM_ITEM_USE, FIELD_SM_ITEM_USE}}, Costs);
  table.Add<Request_Inven_Count_Use, Receive_Inven_Count_Use>({{CM_INVEN_COUNT_USE, SM_INVEN_COUNT_USE}},
                                                              Costs);
  // These are two server ids for one class, not a request and its reply: both have the same
  // fields.
  table.Add<Receive_ItemCountChanged>({LOBBY_SM_ITEM_COUNTCHANGED, FIELD_SM_ITEM_COUNTCHANGED});
  table.Add<Request_Inven_Count_SellItem, Receive_Inven_Count_SellItem>(
      {{CM_INVEN_COUNT_SELLITEM, SM_INVEN_COUNT_SELLITEM}}, Costs);
  table.Add<Request_Inven_Equip_SellItem, Receive_Inven_Equip_SellItem>(
      {{CM_INVEN_EQUIP_SELLITEM, SM_INVEN_EQUIP_SELLITEM}}, Costs);
  table.Add<Request_Inven_Count_UpgradeItem_Combine, Receive_Inven_Count_UpgradeItem_Combine>(
      {{CM_INVEN_COUNT_UPGRADEITEM_COMBINE, SM_INVEN_COUNT_UPGRADEITEM_COMBINE}}, Costs);
  table.Add<Request_Inven_Count_UpgradeItem_AutoCombine, Receive_Inven_Count_UpgradeItem_AutoCombine>(
      {{CM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE, SM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE}}, Costs);
  table.Add<Request_Inven_Equip_BuySlot, Receive_Inven_Equip_BuySlot>(
      {{CM_INVEN_EQUIP_BUYSLOT, SM_INVEN_EQUIP_BUYSLOT}}, Costs);
  table.Add<Receive_Inven_Equip_AddSlot_ByUseItem>({SM_INVEN_EQUIP_ADDSLOT_BYUSEITEM});
  table.Add<Request_ItemBox_Open, Receive_ItemBox_Open>({{CM_ITEMBOX_OPEN, SM_ITEMBOX_OPEN}}, Costs);
  // The one request and reply row here that is added without Costs.
  table.Add<Request_Unpacking_Gachya, Receive_Unpacking_Gachya>(
      {{LOBBY_CM_REQUEST_UNPACKING_GACHYA, LOBBY_SM_RESPONSE_UNPACKING_GACHYA}});
  table.Add<Request_Item_Open>({FIELD_CM_ITEM_OPEN});
  table.Add<Receive_ItemGet>({FIELD_SM_ITEM_GET});
  table.Add<Receive_BeadInfo>({FIELD_SM_ITEM_BEADINFO});
  table.Add<Receive_MFragmentInfo>({FIELD_SM_ITEM_MFRAGMENTINFO});
  table.Add<Receive_CollectReward>({FIELD_SM_HERO_REWARD_COLLECT});
  table.Add<Receive_SystemItemGet>({SM_SYSTEM_MSG_EQUIPITEMGET});
  table.Add<Request_Inven_MegaPhone, Receive_Inven_MegaPhone>({{CM_INVEN_MEGAPHONE, SM_INVEN_MEGAPHONE}},
                                                              Costs);
  table.Add<Request_Inven_Share_ItemInfo>({CM_INVEN_SHARE_ITEMINFO});
}
