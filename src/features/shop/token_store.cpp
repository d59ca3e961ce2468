// The token store, where the player pays from a linked wallet.
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/shop/ui_popup_buy_item.h"
#include "features/shop/ui_store_manager.h"
#include "gear/market/token_balance.h"
#include "net/packet_handlers.h"
#include "player/account/wallet_board.h"
#include "protocol/shop/token_shop.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/alerts.h"

// Unlinks the wallet, so that the player has to link it again for the token store.
void UI_StoreManager::ResetFerlBalance() {
  myFerlBalance = -1;
  KestrixBlackboard::walletAddress.clear();
  if (selected_category == StoreData::FERLSTORE_CATEGORY) AskFerlBalance();
}

void UI_StoreManager::AskFerlBalance() {
  SendBalanceOfFerl([store = Ref<UI_StoreManager>(*this)](double balance) {
    if (store) store->ReceiveBalanceOfFerl(balance);
  });
}

void UI_StoreManager::ReceiveBalanceOfFerl(double balanceOfFerl) {
  myFerlBalance = balanceOfFerl;
  TopInfoSetting();
  popupBuyItem->Refresh(); // the price is red while the wallet holds too little
}

// Shows a completed trade. Other messages have already updated the player's items.
void UI_StoreManager::ReceiveShopBuyFerlStore(bool refreshFerl) {
  if (refreshFerl) AskFerlBalance();
  SoundManager::Play(SoundDefine::FX::IMPACT_SHOP_BUY);
  ShowTooltipText("SysMsg_Acquire_item");
  Refresh();
}

namespace {

template <bool refreshFerl>
void Handle(const ReceivePacket&) {
  if (UI_StoreManager::instance) UI_StoreManager::instance->ReceiveShopBuyFerlStore(refreshFerl);
}

const PacketFamily trades(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  using enum WorldMap_SM_Protocol;
  handlers.On<Receive_Shop_Buy_Ferl>({SM_SHOP_BUY_FERL}, Handle<true>);
  handlers.On<Receive_Shop_Buy_ByFerl>({SM_SHOP_BUY_BYFERL}, Handle<true>);
  handlers.On<Receive_Shop_Buy_Redruby>({SM_SHOP_BUY_REDRUBY}, Handle<false>);
});

} // namespace
