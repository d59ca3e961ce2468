/*
 * Asks the server for the token balance of the player's wallet and passes the answer to the latest
 * caller. SendBalanceOfFerl stores the callback in the account's Query and starts AskForBalance,
 * which repeats the request. ReceiveBalanceOfFerl stops the repeats, converts the answer and calls
 * the stored callback.
 */
#include "gear/market/token_balance.h"

#include "core/events/loading.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/field.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/account/wallet_board.h"
#include "player/records_of.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"

namespace {

struct Query {
  std::function<void(double)> waiting;
  RoutineHandle sending;
};

// Converts the server's unit of 10^-18 tokens. Keeps four decimals. Balances below one token count as 0.
double TokensIn(std::string_view balance) {
  constexpr std::size_t decimals = 18, dropped = 14;
  if (balance.find_first_not_of("0123456789") != balance.npos) {
    LogMgr::LogWarning(LogEnum::Default, "The balance of tokens is no number: {}", balance);
    return 0;
  }
  double kept = 0;
  // The 19 digits 1234567890123456789 lose their last 14 and become 12345, which gives 1.2345.
  // Digits are cut off, not rounded.
  if (balance.size() > decimals) ReadNumber(balance.substr(0, balance.size() - dropped), kept);
  return kept / 10'000;
}

void PassOnBalance(double balance) {
  // Empties the stored callback before calling it, so a repeated answer calls nobody and the
  // callback may itself ask again.
  if (const auto waiting = std::exchange(ThisAccount().Of<Query>().waiting, nullptr)) waiting(balance);
}

Routine AskForBalance(std::string walletAddress) {
  constexpr int tries = 3;
  CommonMethod::CreateEventOpenLoading();
  // Sends at once and then after 5 and 10 seconds, unless the routine is stopped before.
  for (int sent = 0; sent < tries; ++sent) {
    if (sent > 0) co_await Seconds(5);
    Request_BalanceOf_Info request(WorldMap_CM_Protocol::CM_BALANCEOF_INFO);
    request.userWalletAddress = walletAddress;
    SendRequest(request);
  }
  CommonMethod::CreateEventCloseLoading();
}

} // namespace

void SendBalanceOfFerl(std::function<void(double)> callback) {
  Query& query = ThisAccount().Of<Query>();
  // Copied, because the question below needs the callback again after linking.
  query.waiting = callback;
  if (!KestrixBlackboard::walletAddress.empty()) {
    query.sending.Stop();
    query.sending = UserInfo::instance().StartRoutine(AskForBalance(KestrixBlackboard::walletAddress));
    return;
  }
  PassOnBalance(-1); // the balance stays unknown until the player has linked a wallet
  AskPlayer({.title = "IDS_Change_FerlCoin_Msg13",
             .text = Text("IDS_Change_FerlCoin_Msg20"),
             .yes = "IDS_Login_Button_Link",
             .onYes = [callback = std::move(callback)] {
               KestrixBlackboard::LinkWallet();
               SendBalanceOfFerl(callback);
             }});
}

void ReceiveBalanceOfFerl(const Receive_BalanceOf_Info& answer) {
  CommonMethod::CreateEventCloseLoading();
  // The stopped routine no longer reaches its own closing of the loading display, so that is done
  // above.
  ThisAccount().Of<Query>().sending.Stop();
  PassOnBalance(TokensIn(answer.balanceOf));
}
