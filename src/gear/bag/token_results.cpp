// Server answers about equipment for which a token exists. Once the token is unlocked, the item moves to a
// tab of its own in the bag. Locking the token moves the item back.
#include "core/helpers/log_mgr.h"
#include "gear/bag/items_in_bag.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "net/packet_handlers.h"
#include "player/items/game_item.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/alerts.h"

using CharWindow = UI_CharManagement;

namespace {

// Copies the tokens of a message into the container that the bag's Init methods take.
GameItem::NftTokens TokensOf(const TokensOfItems& tokens) {
  return {tokens.begin(), tokens.end()};
}

// Returns to the bag if the window is open, because the buttons of the item's popup are out of date.
void ShowTokenResult(std::string_view message) {
  const auto window = CharWindow::Opened();
  if (!window) return;
  window->CloseEtcItemPopup();
  window->GotoInven();
  ShowTooltipText(message);
}

// The bag is updated even while the window is closed. Only the redraw needs an open window.
void OnReceived_SM_INVEN_EQUIP_NFT_UNLOCK_INFO(const ReceiveInvenEquipNftUnlockInfo& list) {
  Bag().InitNftUnlockedItems(list.mapEquipInvenItemsNFTUnlock, TokensOf(list.mapTokens));
  if (const auto window = CharWindow::Opened()) window->RefreshInventory();
}

void OnReceived_SM_NFT_TOKENS_INFO(const ReceiveNftTokensInfo& list) {
  Bag().InitNftLockedItems(TokensOf(list.mapTokens));
}

// A newly made token is filed as locked. The item therefore isn't moved between tabs here; only
// its id and token are recorded.
void OnReceived_SM_NFT_MINT_INFO(const ReceiveNftMintAndBurnInfo& made) {
  Bag().AddNftLockedItem(made.nItemDBIdx, made.wstrNFTTokenID);
  ShowTokenResult("IDS_MadeNftItem_Msg13");
}

// Two records change together: the item goes from the tab of its own category to the unlocked tab,
// and its token goes from the locked list to the unlocked one. If the bag doesn't have the item,
// the first part is skipped but the token still changes lists.
void OnReceived_SM_NFT_UNLOCK_INFO(const ReceiveNftLockAndUnlockInfo& piece) {
  if (const SharedItem item = Bag().GetInventoryItem(static_cast<std::int64_t>(piece.nItemDBIdx))) {
    Bag().AddInventoryItemData(ItemCategory::UNLOCKED_NFT, item, true);
    Bag().RemoveInventoryItemData(item->item_category, item);
  }
  // Must be read before RemoveNftLockedItem below, because the same token is then filed again
  // under the unlocked items.
  const std::string token = Bag().GetNftLockedToken(piece.nItemDBIdx);
  LogMgr::Log(LogEnum::KestrixSdk, "OnReceived_SM_NFT_UNLOCK_INFO");
  LogMgr::Log(LogEnum::KestrixSdk, " itemID : {} token : {}", piece.nItemDBIdx, token);
  Bag().RemoveNftLockedItem(piece.nItemDBIdx);
  Bag().AddNftUnlockedItem(piece.nItemDBIdx, token);
  ShowTokenResult("IDS_MadeNftItem_Msg14");
  // Runs after ShowTokenResult, which has already gone back to the bag, so that the player ends up
  // on the tab that now holds the item. ChangeView leaves the costume view if it was open.
  if (const auto window = CharWindow::Opened()) {
    window->invenPanel->OnTouch_Tab(ItemCategory::UNLOCKED_NFT);
    window->equipPanel->ChangeView(UI_CharEquip::EQUIP_SLOT_VIEW_TYPE::EQUIP);
  }
}

// Undoes the unlocking. The token is looked up in the unlocked list before its entry there is
// removed. AddInventoryItemData gets no category here, unlike in the unlock handler, which names
// the special tab.
void OnReceived_SM_NFT_LOCK_INFO(const ReceiveNftLockAndUnlockInfo& piece) {
  const std::string token = Bag().GetNftUnlockedToken(piece.nItemDBIdx);
  Bag().RemoveNftUnlockedItem(piece.nItemDBIdx);
  Bag().AddNftLockedItem(piece.nItemDBIdx, token);
  if (const SharedItem item = Bag().GetInventoryItem(static_cast<std::int64_t>(piece.nItemDBIdx))) {
    Bag().RemoveInventoryItemData(ItemCategory::UNLOCKED_NFT, item);
    Bag().AddInventoryItemData(item, true);
  }
  ShowTokenResult("IDS_MadeNftItem_Msg15");
}

// A namespace-scope object, so its constructor runs during static initialization and no other code
// here has to call it. Unlocking and locking share one message type; the protocol id alone decides
// which handler runs.
const PacketFamily tokens(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  using enum WorldMap_SM_Protocol;
  handlers.On<ReceiveInvenEquipNftUnlockInfo>({SM_INVEN_EQUIP_NFT_UNLOCK_INFO},
                                              OnReceived_SM_INVEN_EQUIP_NFT_UNLOCK_INFO);
  handlers.On<ReceiveNftTokensInfo>({SM_NFT_TOKENS_INFO}, OnReceived_SM_NFT_TOKENS_INFO);
  handlers.On<ReceiveNftMintAndBurnInfo>({SM_NFT_MINT_INFO}, OnReceived_SM_NFT_MINT_INFO);
  handlers.On<ReceiveNftLockAndUnlockInfo>({SM_NFT_UNLOCK_INFO}, OnReceived_SM_NFT_UNLOCK_INFO);
  handlers.On<ReceiveNftLockAndUnlockInfo>({SM_NFT_LOCK_INFO}, OnReceived_SM_NFT_LOCK_INFO);
  handlers.Ignore({SM_NFT_BURN_INFO});
});

} // namespace
