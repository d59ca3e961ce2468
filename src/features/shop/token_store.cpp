// The token store, whose goods are paid for from a linked wallet.
#include "core/common_method.h"
#include "features/shop/ui_store_manager.h"
#include "player/account/user_info.h"
#include "player/account/wallet_board.h"

// Whoever looks at the token store links his wallet anew.
void UI_StoreManager::ResetFerlBalance() {
  myFerlBalance = -1;
  KestrixBlackboard::walletAddress.clear();
  if (selected_category != StoreData::FERLSTORE_CATEGORY) return;
  UserInfo::instance().SendBalanceOfFerl([store = Ref<UI_StoreManager>(*this)](double balance) {
    if (store) store->ReceiveBalanceOfFerl(balance);
  });
}

void UI_StoreManager::ReceiveBalanceOfFerl(double balanceOfFerl) {
  myFerlBalance = balanceOfFerl;
  TopInfoSetting();
}
