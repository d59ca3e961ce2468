// Equipment that is held as a token is locked; unlocked, it is in play and has a page of its own.
#include "core/helpers/log_mgr.h"
#include "features/bag/ui_char_equip.h"
#include "features/bag/ui_char_management.h"
#include "features/bag/ui_inventory.h"
#include "features/items/ui_popup_etc_item_info.h"
#include "player/items/game_item.h"
#include "protocol/shop/token_wallet.h"
#include "ui/popups/tell_player.h"

using Window = UI_CharManagement;

namespace {

GameItem& Bag() {
  return *GameItem::instance;
}

// Copies the entries of the answer into the container that GameItem takes.
GameItem::NftTokens TokensOf(const TokensOfItems& tokens) {
  return {tokens.begin(), tokens.end()};
}

} // namespace

void UI_CharManagement::OnReceived_SM_INVEN_EQUIP_NFT_UNLOCK_INFO(
    const ReceiveInvenEquipNftUnlockInfo& list) {
  // The tab setting is cleared before the new list arrives. The list itself is taken over even
  // while the window is closed.
  if (IsInventory) invenPanel->ClearPrevInvenTabSetting();
  Bag().InitNftUnlockedItems(list.mapEquipInvenItemsNFTUnlock, TokensOf(list.mapTokens));
  if (!IsInventory) return;
  // The bag turns to the unlocked pieces and the hero's side to his equipment, in case his
  // costumes were shown.
  invenPanel->ResetInventory(ItemCategory::UNLOCKED_NFT);
  equipPanel->ChangeView(UI_CharEquip::EQUIP_SLOT_VIEW_TYPE::EQUIP);
}

void UI_CharManagement::OnReceived_SM_NFT_TOKENS_INFO(const ReceiveNftTokensInfo& list) {
  Bag().InitNftLockedItems(TokensOf(list.mapTokens));
}

void UI_CharManagement::OnReceived_SM_NFT_MINT_INFO(const ReceiveNftMintAndBurnInfo& made) {
  Bag().AddNftLockedItem(made.nItemDBIdx, made.wstrNFTTokenID);
  OnTokenMoved("IDS_MadeNftItem_Msg13");
}

void UI_CharManagement::OnReceived_SM_NFT_UNLOCK_INFO(const ReceiveNftLockAndUnlockInfo& piece) {
  // Moves the piece from the list of its own category to that of the unlocked ones. If the bag
  // lacks it, only its token changes sides below.
  if (const SharedItem item = Bag().GetInventoryItem(static_cast<std::int64_t>(piece.nItemDBIdx))) {
    Bag().AddInventoryItemData(ItemCategory::UNLOCKED_NFT, item, true);
    Bag().RemoveInventoryItemData(item->item_category, item);
  }
  // The answer is used only for the item's id, so the token must be read before
  // RemoveNftLockedItem drops the entry that holds it.
  const std::string token = Bag().GetNftLockedToken(piece.nItemDBIdx);
  LogMgr::Log(LogEnum::KestrixSdk, "OnReceived_SM_NFT_UNLOCK_INFO");
  LogMgr::Log(LogEnum::KestrixSdk, " itemID : {} token : {}", piece.nItemDBIdx, token);
  Bag().RemoveNftLockedItem(piece.nItemDBIdx);
  Bag().AddNftUnlockedItem(piece.nItemDBIdx, token);
  OnTokenMoved("IDS_MadeNftItem_Msg14");
}

// The reverse of unlocking: the token goes back to the locked ones, and the piece leaves the
// UNLOCKED_NFT list for the ordinary bag.
void UI_CharManagement::OnReceived_SM_NFT_LOCK_INFO(const ReceiveNftLockAndUnlockInfo& piece) {
  // Read first here too, as the next line removes the entry.
  const std::string token = Bag().GetNftUnlockedToken(piece.nItemDBIdx);
  Bag().RemoveNftUnlockedItem(piece.nItemDBIdx);
  Bag().AddNftLockedItem(piece.nItemDBIdx, token);
  if (const SharedItem item = Bag().GetInventoryItem(static_cast<std::int64_t>(piece.nItemDBIdx))) {
    Bag().RemoveInventoryItemData(ItemCategory::UNLOCKED_NFT, item);
    Bag().AddInventoryItemData(item, true);
  }
  OnTokenMoved("IDS_MadeNftItem_Msg15");
}

// Back to the bag, if it is open: the popup offers what no longer suits the piece.
void UI_CharManagement::OnTokenMoved(std::string_view message) {
  // With the window closed the message is dropped as well; the callers have already updated the
  // bag by then.
  if (!IsInventory) return;
  CloseEtcItemPopup();
  GotoInven();
  TellPlayer(message);
}
