/*
 * Sends account requests to a practice server over the wire and checks each answer or refusal:
 * coupons, referrers, email, reports and captchas. A WirePlayer connects and joins first, then
 * each request is sent and its answer awaited before the next one.
 */
#include "practice/world/settings/account_requests.h"
#include "kit/practice_game.h"
#include "kit/wire_player.h"
#include "practice/world/mail.h"
#include "protocol/account/account.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/account/session.h"
#include "protocol/account/sign_in.h"
#include "protocol/social/friends.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using practice::Refusal;
using AccountRequests = PracticeGame;

TEST_F(AccountRequests, AreGrantedOrRefused) {
  WirePlayer player(server, "player"), other(server, "other");
  player.JoinChat("Aru");
  other.JoinChat("Bori");
  WireClient& world = player.world;
  // Sends a request that must fail. Any message other than SM_ERROR in reply fails the test.
  const auto refusalOf = [&world](Packet& request) {
    world.Send(request);
    return Refusal{world.Expect<Receive_Error>(SM_ERROR).errorCode};
  };

  Request_Coupon_Use coupon(CM_COUPON_USE);
  coupon.Coupon = "WELCOME";
  world.Send(coupon);
  world.Expect(SM_COUPON_USE);
  EXPECT_EQ(refusalOf(coupon), Refusal::CouponUsed);
  coupon.Coupon = "WELCOM";
  EXPECT_EQ(refusalOf(coupon), Refusal::WrongCoupon);
  Request_Post_List gifts(CM_POST_LIST);
  gifts.nPostType = 1;
  world.Send(gifts);
  // The list is read after both refusals, so it also shows that they have added no further gifts.
  EXPECT_EQ(world.Expect<Receive_Post_List>(SM_POST_LIST).listPost.size(), 2);

  Request_Supporter_Set referrer(CM_SUPPORTER_SET);
  // Nobody can name himself: his own id is refused as if there were no such player.
  referrer.input = std::to_string(player.way.userId);
  EXPECT_EQ(refusalOf(referrer), Refusal::NoSuchPlayer);
  referrer.input = std::to_string(other.way.userId);
  world.Send(referrer);
  EXPECT_EQ(world.Expect<Receive_Supporter_Set>(SM_SUPPORTER_SET).strUserNickName, "Bori");
  // The new name must appear in the answer below, so the server looks it up when asked and does
  // not keep the one from the time of the request.
  server.realm.FindPlayer(1, "Bori")->nickname = "Boram";
  Request_Supporter_Info supporters(CM_SUPPORTER_INFO);
  world.Send(supporters);
  EXPECT_EQ(world.Expect<Receive_Supporter_Info>(SM_SUPPORTER_INFO).strWardNick, "Boram");

  Request_Account_Email_Register email(CM_ACCOUNT_EMAIL_REGISTER);
  // No address has been set yet, and an empty one is refused.
  EXPECT_EQ(refusalOf(email), Refusal::WrongEmail);
  email.strEmail = "aru@example.org";
  world.Send(email);
  EXPECT_EQ(world.Expect<Receive_Account_Email_Register>(SM_ACCOUNT_EMAIL_REGISTER).strEmail, email.strEmail);

  const auto aru = server.realm.FindPlayer(1, "Aru");
  EXPECT_TRUE(practice::HasEmail(server.world, *server.world.ClientOf(*aru)));

  Request_User_Report report(CM_MANAGE_COMPLAINT);
  report.strUsername = "Boram";
  world.Send(report);
  EXPECT_EQ(world.Expect<Receive_User_Report>(SM_MANAGE_COMPLAINT).username, "Boram");
}

TEST_F(AccountRequests, ANewPlayerIsToldThatNobodyHasHisReferralCode) {
  // The mode is set before the player connects, and the request below is encoded for the same
  // mode.
  PlayInKw();
  WirePlayer player(server, "player");
  player.CheckIn();
  Request_Character_create request(CM_CHARACTER_CREATE);
  // The last value is a referral code that belongs to nobody. The hero is created all the same,
  // and a note tells the player.
  request.info = {static_cast<std::uint32_t>(E_CHARACTER::BOW), "Aru", 10000000000007};
  player.world.connector.Send(*Encode(request, e_Server_Mode::KW));
  player.world.Expect(SM_CHARACTER_CREATE);
  player.world.Expect(SM_MAP_WEB_ENTER);
  Request_Post_List notes(CM_POST_LIST);
  notes.nPostType = static_cast<std::uint8_t>(practice::PostBox::Notes);
  player.world.Send(notes);
  EXPECT_EQ(player.world.Expect<Receive_Post_List>(SM_POST_LIST).listPost.size(), 1);
}

TEST_F(AccountRequests, TheWorldAsksCaptchasAtTheHeroesAndInPlay) {
  // Both settings have to be in place before the player connects, because the first captcha comes
  // right after the check-in.
  server.world.asksCaptchaAtHeroes = true;
  server.world.secondsToCaptcha = 1;
  WirePlayer player(server, "player");
  player.CheckIn();
  // Waits for the captcha's key, looks up its solution in the realm and expects the answer to be
  // accepted.
  const auto solve = [&] {
    Request_Captcha_UserInput answer(CM_CAPTCHA_USERINPUT);
    answer.userInput =
        *server.realm.captchas.Solution(player.world.Expect<Receive_Captcha_Key>(SM_CAPTCHA_KEY).captchaKey);
    player.world.Send(answer);
    EXPECT_EQ(player.world.Expect<Receive_Captcha_UserInput>(SM_CAPTCHA_USERINPUT).result, 0);
  };
  solve();
  player.AskForHero(E_CHARACTER::BOW, "Aru");
  player.world.Expect(SM_CHARACTER_CREATE);
  player.world.Expect(SM_MAP_WEB_ENTER);
  // A little longer than the one second to the next captcha.
  Wait(1.1);
  solve();
}
