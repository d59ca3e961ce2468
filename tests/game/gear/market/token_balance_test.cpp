/*
 * Checks how a token balance is asked for, converted and handed to its caller. The tests play the
 * server's part: they count the requests that arrive and feed the answers in by hand. Callbacks
 * write what they are told into a list, which shows both the values and how often a callback ran.
 */
#include "gear/market/token_balance.h"

#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "kit/event_recorder.h"
#include "kit/online_game.h"
#include "player/account/wallet_board.h"
#include "protocol/shop/token_wallet.h"
#include "tables/table_manager.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using testing::ElementsAre;

namespace {

class TokenBalance : public OnlineGame {
 protected:
  TokenBalance() { NewObject("TableManager").Add<TableManager>(); }

  static void AnswerBalance(std::string text) {
    Receive_BalanceOf_Info answer(SM_BALANCEOF_INFO);
    answer.balanceOf = std::move(text);
    ReceiveBalanceOfFerl(answer);
  }
};

} // namespace

TEST_F(TokenBalance, IsAskedForThriceAtMostAndUntilItComes) {
  Connect();
  KestrixBlackboard::walletAddress = "0xA";
  int asked = 0;
  // `asked` is kept between calls, so `times` means all requests since the test began, not those
  // of one wait.
  const auto askedSoon = [&](int times, double seconds = 10) {
    return Soon(
        [&] {
          return (asked += server.Received<Request_BalanceOf_Info>(CM_BALANCEOF_INFO) != nullptr) >= times;
        },
        seconds);
  };
  SendBalanceOfFerl([](double) { ADD_FAILURE() << "a later caller has taken its place"; });
  Frame(9, 0.5);
  EXPECT_TRUE(askedSoon(1));
  EXPECT_FALSE(askedSoon(2, 0.1));
  Frame(30, 0.5);
  EXPECT_TRUE(askedSoon(3));

  std::vector<double> told;
  SendBalanceOfFerl([&](double balance) { told.push_back(balance); });
  AnswerBalance("123456789012345678901");
  // Nobody waits for the repeated answer, so both together leave one entry in `told`.
  AnswerBalance("123456789012345678901");
  Frame(12, 0.5);
  EXPECT_TRUE(askedSoon(4));
  EXPECT_FALSE(askedSoon(5, 0.1));
  for (const char* text : {"1000000000000000000", "999999999999999999", "the wallet is out of order"}) {
    SendBalanceOfFerl([&](double balance) { told.push_back(balance); });
    AnswerBalance(text);
  }
  // The text counts units of 10^-18. The first answer is 123.456789... and is cut, not rounded, to
  // four decimals, while 999999999999999999 is one unit short of 1 and gives 0.
  EXPECT_THAT(told, ElementsAre(123.4567, 1, 0, 0));
  EXPECT_TRUE(Logged("is no number"));
}

TEST_F(TokenBalance, WhoDeclinesToLinkAWalletHasNoBalance) {
  EventRecorder events;
  events.Handle(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenTitlePopupTwoBtn, [](EventParam& popup) {
    // If the first button had an action, the back key would press the second one, and link a wallet.
    EXPECT_FALSE(static_cast<EventParamTitlePopupTwoBtn&>(popup).onClickOneButton);
  });
  std::vector<double> told;
  SendBalanceOfFerl([&](double balance) { told.push_back(balance); });
  Frame();
  // -1 tells a refusal from an empty balance, which is 0.
  EXPECT_THAT(told, ElementsAre(-1));
}
