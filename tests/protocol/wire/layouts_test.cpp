/*
 * Pins special cases of how fields lie in a message: counted and fixed texts, optional parts, and
 * bytes whose meaning depends on the edition. BodyOf strips the header from an encoded message and
 * WithHeader puts an empty one in front of a body, so the tests can write and compare bodies
 * alone.
 */
#include <gtest/gtest.h>

#include "protocol/account/adverts_and_coupons.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/social/friends.h"
#include "protocol/social/party.h"

namespace {

using Bytes = std::vector<std::uint8_t>;

// Returns the bytes after the header.
Bytes BodyOf(Packet& message) {
  Bytes bytes = Encode(message).value();
  bytes.erase(bytes.begin(), bytes.begin() + PACKETHEADER::size);
  return bytes;
}

Bytes WithHeader(Bytes body) {
  body.insert(body.begin(), PACKETHEADER::size, 0);
  return body;
}

} // namespace

TEST(Layouts, CountedTextsEndWithANul) {
  Request_User_Report report;
  report.strUsername = "ab";
  // The count 3 includes the NUL. Behind the text stand two four-byte numbers that the test leaves
  // at their initial 1.
  EXPECT_EQ(BodyOf(report), (Bytes{3, 0, 'a', 0, 'b', 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0}));
}

TEST(Layouts, FixedTextsMayFillTheirFieldButNotOverflowIt) {
  Request_Party_Invite_OutServer invitation;
  invitation.nickName = std::string(30, 'n');
  Bytes answer = BodyOf(invitation);
  // The reply starts with the same name field, 30 characters in 60 bytes, so the request's body
  // serves as an answer once it has the reply's 62 bytes.
  answer.resize(62);
  Receive_Party_InviteReply_OutServer received;
  ASSERT_TRUE(Decode(received, WithHeader(answer)));
  EXPECT_EQ(received.nickName, invitation.nickName);
  invitation.nickName += 'n';
  EXPECT_FALSE(Encode(invitation));

  Request_Coupon_Use coupon;
  // A coupon takes one byte a character, and 33 fill the field without a NUL.
  coupon.Coupon = std::string(33, 'C');
  EXPECT_EQ(BodyOf(coupon), Bytes(33, 'C'));
  coupon.Coupon += 'C';
  EXPECT_FALSE(Encode(coupon));
}

TEST(Layouts, ACheckInNamesTheMembersObjectLast) {
  Receive_Party_Member_CheckIN member;
  // The key takes eight bytes, low byte first, so the 1 in its fifth byte means 2 to the power of
  // 32. The numbers 2 to 5 follow in four bytes each.
  ASSERT_TRUE(
      Decode(member, WithHeader({0, 0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0, 3, 0, 0, 0, 4, 0, 0, 0, 5, 0, 0, 0})));
  EXPECT_EQ(member.partyMemberKey, std::uint64_t{1} << 32);
  EXPECT_EQ(member.regionCode, 4u);
  EXPECT_EQ(member.objectID, 5u);
}

TEST(Layouts, ACompletedPurchaseMayNameNothing) {
  Receive_Shop_InApp_Complete reply;
  EXPECT_TRUE(Decode(reply, WithHeader({})));
  // Either both texts are there or neither: a body that ends after the first is refused.
  EXPECT_FALSE(Decode(reply, WithHeader({1, 0, 'p', 0})));
  EXPECT_TRUE(Decode(reply, WithHeader({1, 0, 'p', 0, 1, 0, 'o', 0})));
  EXPECT_EQ(reply.wstrOrderID, "o");
}

TEST(Layouts, AProductIdIsCutToItsField) {
  Request_Shop_InApp_Reserve request;
  // One character too many is dropped here, whereas a nickname or coupon that is too long makes
  // Encode fail.
  request.info.wstrProductID = std::string(66, 'p');
  Request_Shop_InApp_Reserve received;
  ASSERT_TRUE(Decode(received, Encode(request).value()));
  EXPECT_EQ(received.info.wstrProductID, std::string(65, 'p'));
}

TEST(Layouts, TheRegionalReservationNamesThePlatform) {
  Request_Shop_InApp_Reserve_VY3 request;
  request.info = {4, 2, "p"};
  // Two fields of one byte and a text field of 65 characters: 2 + 65 * 2 = 132.
  Bytes body(132);
  body[0] = 4, body[1] = 2, body[2] = 'p';
  EXPECT_EQ(BodyOf(request), body);
}

TEST(Layouts, TheExchangeTellsARateOrRatios) {
  // The first eight bytes are 1.0 as a double. Read as two four-byte numbers they are 0 and
  // 0x3FF00000, which is what the GLOBAL edition makes of them. Both forms are equally long, so
  // the later fields keep their places.
  const Bytes message = WithHeader({0, 0, 0, 0, 0, 0, 0xF0, 0x3F, 1, 0, 0, 0, 2, 0, 0, 0, 3, 0, 0, 0});
  Receive_FT_Exchange_Base_Info rate;
  ASSERT_TRUE(Decode(rate, message, e_Server_Mode::KW));
  EXPECT_EQ(rate.dExchangeRate, 1.0);
  EXPECT_EQ(rate.consumeRatio, 0);
  EXPECT_EQ(rate.exchangeQtyResetBaseHour, 3);
  Receive_FT_Exchange_Base_Info ratios;
  ASSERT_TRUE(Decode(ratios, message, e_Server_Mode::GLOBAL));
  EXPECT_EQ(ratios.dExchangeRate, 0.0);
  EXPECT_EQ(ratios.consumeRatio, 0x3FF00000);
  EXPECT_EQ(ratios.exchangeQtyResetBaseHour, 3);
}
