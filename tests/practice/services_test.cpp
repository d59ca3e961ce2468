/*
 * Talks to the sign-in, world and chat services through test clients and checks whom they let in,
 * whom they refuse and what they survive. A player signs in for a token, checks in to the world
 * with it and can then join the chat. Expect is used where the very next message matters, so an
 * unwanted message before it fails the test, while Await lets others pass. Some tests announce an
 * error with ExpectError before they provoke it.
 */
#include <gmock/gmock.h>

#include "kit/wire_player.h"
#include "protocol/wire/enciphered_frame.h"
#include "protocol/wire/protocol_ids.h"

using practice::Refusal;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

using Services = PracticeGame;

TEST_F(Services, NobodyGetsPastACaptchaWithoutItsSolution) {
  server.signIn.asksCaptcha = true;
  WireClient client(server.signIn.Port());
  client.Expect(SM_ACCOUNT_SERVER_READY);
  client.Send(Request_Client_Version_Check(CM_CLIENT_VERSION_CHECK));
  client.Expect(SM_CLIENT_VERSION_CHECK);
  // Reads the next captcha message and looks up its solution on the server. Call it once for each
  // picture, since it takes the message from the connection.
  const auto solution = [&] {
    return server.realm.captchas.Solution(client.Expect<Receive_Captcha_Key>(SM_CAPTCHA_KEY).captchaKey)
        .value();
  };
  // The results are 0 for the right solution, 1 for a wrong one and 2 for a picture that has been
  // used.
  const auto verdict = [&](const std::string& input) {
    Request_Captcha_UserInput answer(CM_CAPTCHA_USERINPUT);
    answer.userInput = input;
    client.Send(answer);
    return client.Expect<Receive_Captcha_UserInput>(SM_CAPTCHA_USERINPUT).result;
  };
  const std::string first = solution();
  Request_Account_login_UserID login(CM_ACCOUNT_LOGIN_USERID);
  login.userID = 77;
  client.Send(login); // the server ignores the sign-in until the captcha is solved
  EXPECT_EQ(verdict("a guess"), 1);
  EXPECT_EQ(verdict(first), 2); // each picture can be used only once
  // The wrong guess has spent the first picture, so a new one must be requested before its
  // solution can be read.
  client.Send(Request_Captcha_Key(CM_CAPTCHA_KEY));
  EXPECT_EQ(verdict(solution()), 0);
  client.Send(login);
  EXPECT_EQ(client.Expect<Receive_Account_login_unity>(SM_ACCOUNT_LOGIN_UNITY).userID, 77u);
}

TEST_F(Services, OnlyTheNewestTokenOfAnAccountChecksIn) {
  // Both sign in to the same account. The second gets the newer token, which makes the first one
  // worthless.
  WirePlayer old(server, "player");
  WirePlayer fresh(server, "player");
  old.world.Send(old.CheckInRequest());
  EXPECT_NE(old.world.Expect<Receive_AccountCheckIn>(LOBBY_SM_ACCOUNT_CHECKIN).result, 0);
  fresh.CheckIn();

  // Sends a check-in to the chat with the given token, enciphered with the given key or, if the
  // key is empty, as it is.
  const auto verdict = [&](std::uint64_t token, const std::string& key) {
    CHAT::Request_AccountCheckIn checkin(Chat_CM_Protocol::REQUEST_ACCOUNT_CHECKIN);
    checkin.accountID = fresh.way.accountIdx;
    checkin.tokenID = token;
    const Bytes plain = *Encode(checkin);
    fresh.chat.connector.Send(key.empty() ? plain : EncipherFrame(key, plain).value());
    return fresh.chat.Expect<CHAT::Receive_AccountCheckIn>(Chat_SM_Protocol::RESPONSE_ACCOUNT_CHECKIN).result;
  };
  // Each of the first three attempts has one thing wrong: the old token, a key of somebody else,
  // no cipher. The fourth works on the same connection, so a refusal doesn't close it.
  EXPECT_NE(verdict(old.way.tokenId, server.chat.PublicKey()), 0);
  EXPECT_NE(verdict(fresh.way.tokenId, MakeRsaKeys().publicKey), 0);
  EXPECT_NE(verdict(fresh.way.tokenId, ""), 0);
  EXPECT_EQ(verdict(fresh.way.tokenId, server.chat.PublicKey()), 0);
}

TEST_F(Services, HeroesStayWithTheirAccountAndWorld) {
  // This player is gone at the end of the statement, so the next line signs in to the account
  // afresh and must find the hero there.
  WirePlayer(server, "first").JoinChat("Aru");
  EXPECT_EQ(WirePlayer(server, "first").CheckIn().nickName, "Aru");
  // The same account has no heroes in world 3.
  EXPECT_THAT(WirePlayer(server, "first", 3).CheckIn().info, testing::IsEmpty());

  WirePlayer second(server, "second");
  // A request with a known answer, because the chat's greeting may arrive first.
  second.world.Send(RequestServerGmtOffset(CM_SERVER_GMTOFF));
  second.world.Expect(SM_SERVER_GMTOFF);
  second.CheckIn();
  const auto refusal = [&] { return Refusal{second.world.Expect<Receive_Error>(SM_ERROR).errorCode}; };
  second.AskForHero(E_CHARACTER::BOW, "Aru");
  EXPECT_EQ(refusal(), Refusal::NicknameTaken);
  second.AskForHero(E_CHARACTER::SHINMU, "Bori");
  EXPECT_EQ(refusal(), Refusal::WrongHero);
  // Both requests for a hero were refused, so the account has none and can't choose the archer.
  Request_Account_Character_Select choice(CM_ACCOUNT_CHARACTER_SELECT);
  choice.nCharacter = static_cast<std::uint32_t>(E_CHARACTER::BOW);
  second.world.Send(choice);
  EXPECT_EQ(refusal(), Refusal::WrongHero);
}

TEST_F(Services, LinesStayInTheirChannelAndWhispersInTheirWorld) {
  using enum Chat_CM_Protocol;
  using enum Chat_SM_Protocol;
  WirePlayer aru(server, "first"), bori(server, "second"), far(server, "third", 3);
  aru.JoinChat("Aru");
  bori.JoinChat("Bori");
  far.JoinChat("Far");
  Request_ChatChannelChange change(CM_CHAT_CHANNEL_CHANGE);
  change.channelID = 4;
  bori.chat.Send(change);
  bori.chat.Expect<Receive_ChatChannelChange>(SM_CHAT_CHANNEL_CHANGE);
  // The server confirms the change first and then reports the channel that was entered.
  EXPECT_EQ(bori.chat.Expect<Receive_ChatChannelEnter>(SM_CHAT_CHANNEL_ENTER).channel_id, 4);

  // A client that received this line would receive it before the message that is expected below.
  aru.chat.Send(Request_ChatChannel(CM_CHAT_CHANNEL));
  Request_ChatWhisper whisper(CM_CHAT_WHISPER);
  whisper.receiver_user_nickname = "Bori";
  whisper.chat_message = "psst";
  aru.chat.Send(whisper);
  // Aru's line went out before the whisper on the same connection. Bori has moved to channel 4, so
  // the whisper must be the next thing he hears.
  const auto heard = bori.chat.Expect<Receive_ChatWhisper>(SM_CHAT_WHISPER);
  EXPECT_EQ(heard.sender_user_nickname + heard.chat_msg, "Arupsst");
  // Far is in world 3, where there is no Bori. His next message has to be this error, which also
  // shows that Aru's line didn't reach him.
  far.chat.Send(whisper);
  EXPECT_EQ(Chat_Error{far.chat.Expect<CHAT::Receive_Error>(Chat_SM_Protocol::SM_ERROR).errorCode},
            Chat_Error::ERR_CHAT_WHISPER_DEST_DO_NOT_EXIST);
  Request_ChatWhisperInfo question(CM_CHAT_WHISPER_INFO);
  question.receiver_user_nickname = "Bori";
  aru.chat.Send(question);
  EXPECT_EQ(aru.chat.Expect<Receive_ChatWhisperInfo>(SM_CHAT_WHISPER_INFO).user_nickname, "Bori");
}

TEST_F(Services, AShortRequestIsDroppedAndNonsenseEndsTheConnection) {
  ExpectError("that is too short");
  WirePlayer player(server, "player");
  // The header of a check-in without its fields. It is dropped, but the connection stays open, as
  // the complete request after it shows.
  player.world.Send(RequestPacket(LOBBY_CM_ACCOUNT_CHECKIN));
  player.CheckIn();
  // These bytes go out below the level of packets and can't be read as one, which ends the
  // connection.
  player.world.connector.Send({3, 0, 0, 0});
  EXPECT_TRUE(player.world.IsSentAway());
}

TEST_F(Services, ARequestWhoseHandlerThrowsIsRefusedAndTheOthersPlayOn) {
  ExpectError("CM_GUILD_CHANGE_UNIT: no such row");
  // Puts a handler that throws in place for this request. The plus sign turns the lambda into a
  // plain function pointer.
  server.world.On<RequestPacket>(
      CM_GUILD_CHANGE_UNIT, +[](practice::WorldService&, practice::WorldClient&, const RequestPacket&) {
        throw std::out_of_range("no such row");
      });
  WirePlayer first(server, "first"), second(server, "second");
  first.EnterTown("Aru");
  second.EnterTown("Bori");
  first.world.Send(RequestPacket(CM_GUILD_CHANGE_UNIT));
  EXPECT_EQ(Refusal{first.world.Await<Receive_Error>(SM_ERROR).errorCode}, Refusal::NotNow);
  // The player whose request failed must still get answers, not just the one who had nothing to do
  // with it.
  for (WirePlayer* player : {&first, &second}) {
    player->world.Send(RequestServerGmtOffset(CM_SERVER_GMTOFF));
    player->world.Await(SM_SERVER_GMTOFF);
  }
}

TEST_F(Services, AFeatureThatThrowsAtEachUpdateDoesNotEndTheServer) {
  ExpectError("A feature failed: no such row");
  // This runs at each update of a client in the world, so the failure comes back again and again
  // while the player enters the town and sends his request.
  server.world.OnUpdate(+[](practice::WorldService&, practice::WorldClient&, double) {
    throw std::out_of_range("no such row");
  });
  WirePlayer player(server, "player");
  player.EnterTown("Aru");
  player.world.Send(RequestServerGmtOffset(CM_SERVER_GMTOFF));
  player.world.Await(SM_SERVER_GMTOFF);
}
