// Parties, friends and rankings with the server's bots, through a test client.
#include <gmock/gmock.h>

#include "kit/stand.h"
#include "kit/wire_game.h"
#include "practice/field/damage.h"
#include "practice/guilds/guilds.h"
#include "practice/player/starting_kits.h"
#include "practice/single/arena.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/friends/friends.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "practice/world/travel/travel.h"
#include "protocol/account/channels.h"
#include "protocol/account/sign_in.h"
#include "protocol/content/quests.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/hero/hero.h"
#include "protocol/items/inventory.h"
#include "protocol/social/chat_notices.h"
#include "protocol/social/friends.h"
#include "protocol/social/mail.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"

using practice::PartyOf;
using practice::Refusal;
using testing::Contains;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using testing::SizeIs;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Lets a test client deal with the server's four bots and with further clients in parties,
// friendships, mail, guilds and rankings. A test sends a request, lets time pass where a bot has
// to make up its mind, and awaits the answer; the state of the realm is then read directly. Debug
// commands set the mood of the bots or make them act first. Where a second human is needed,
// another WirePlayer enters the town, mostly as Bori.
class Company : public WireGame {
 protected:
  Company() : WireGame(4) {
    // The bots are waited for here, so Person can be used with 0 to 3 from the first line of a
    // test.
    InTime([this] { return server.realm.bots.size() == 4; });
  }

  std::shared_ptr<practice::Player> Person(int number) { return server.realm.bots[number]; }
  static Request_Party_Invite_OutServer Invite(const std::string& name) {
    return About(LOBBY_CM_PARTY_INVITE_OUTSERVER, &Request_Party_Invite_OutServer::nickName, name);
  }
  // Waits for a message that a bot only sends after a while.
  template <class Message = ReceivePacket>
  Message Handle(WorldMap_SM_Protocol id) {
    Wait(1.5);
    return player.world.Await<Message>(id);
  }
  // The number means 1 for yes and 0 for no; any other is the code of a Refusal. So an invitation
  // that can't be delivered may be answered in the reply instead of by an error message.
  std::uint16_t ReplyOf(const std::string& name) {
    player.world.Send(Invite(name));
    return Handle<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER).reply;
  }
  // A failed ASSERT leaves only this function, and the test that called it goes on.
  void TakeAlong(int number) { ASSERT_EQ(ReplyOf(Person(number)->nickname), 1); }

  // Moves the hero to the town's gate.
  void GoToGate() {
    server.world.Move(*Client().place, *Client().player, gate, {});
    Frame();
  }

  static constexpr vector2 gate{190, 100};
};

} // namespace

TEST_F(Company, PeopleComeWhenTheyAreSearchedFor) {
  player.world.Send(Request_Party_Match(LOBBY_CM_REQUEST_PARTY_MATCH));
  Wait(10); // a bot joins every three seconds
  const auto party = player.world.Await<Receive_PartyInfo>(LOBBY_SM_PARTYINFO);
  // Ten seconds are enough for three bots, but the list was sent when the first had joined, so it
  // holds the host and him.
  EXPECT_THAT(party.lst_info, SizeIs(2));
  EXPECT_EQ(party.partyInfo.partyMasterKey, party.lst_info[0].partyMemberKey);
  EXPECT_EQ(party.lst_info[1].charLevel, 44u) << "the nearest to his own";
  // The two later bots are announced one by one, which makes four members and a full party.
  for (int i = 0; i < 2; ++i) player.world.Await(LOBBY_SM_PARTYMEMBERENTER);
  EXPECT_EQ(RefusalOf(Invite(Person(3)->nickname)), Refusal::PartyFull);

  const std::uint64_t dismissed = party.lst_info[1].partyMemberKey;
  player.world.Send(About(LOBBY_CM_PARTY_DEPORT, &Request_Party_Deport::partyMemberKey, dismissed));
  player.world.Send(Request_Party_Match(LOBBY_CM_REQUEST_PARTY_MATCH));
  Wait(5);
  const auto next = player.world.Await<Receive_Party_MemberEnter>(LOBBY_SM_PARTYMEMBERENTER);
  // Three of the four bots had joined, so the one who now comes must be the fourth, and not the
  // one who was just sent away.
  EXPECT_NE(next.memberInfo.partyMemberKey, dismissed);
}

TEST_F(Company, ASearchEndsWithTheHeroWhoBeganIt) {
  player.world.Send(Request_Party_Match(LOBBY_CM_REQUEST_PARTY_MATCH));
  // Shorter than the three seconds that the first bot needs, so the hero changes while the search
  // is still empty.
  Wait(1);
  practice::Player& own = *Client().player;
  // The class and the leader differ in signedness; cmp_not_equal compares their values without a
  // conversion that could change them.
  const auto isOther = [&own](const auto& hero) { return std::cmp_not_equal(hero.heroClass, own.leader); };
  own.leader = static_cast<std::uint32_t>(std::ranges::find_if(own.heroes, isOther)->heroClass);
  Wait(10);
  EXPECT_FALSE(PartyOf(own));
}

TEST_F(Company, AnInvitationIsAcceptedOrNot) {
  TakeAlong(0);
  EXPECT_EQ(ReplyOf(Person(0)->nickname), static_cast<int>(Refusal::MemberAlready));
  practice::RunDebugCommand(server.world, "bots-refuse");
  EXPECT_EQ(ReplyOf(Person(1)->nickname), 0);
  EXPECT_EQ(RefusalOf(Invite("Nobody")), Refusal::NoSuchPartner);

  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  player.world.Send(Invite("Bori"));
  const auto question = other.world.Await<Receive_Party_Invite_OutServer>(LOBBY_SM_PARTY_INVITE_OUTSERVER);
  EXPECT_EQ(question.nickName, "Veteran");
  Request_Party_InviteReply_OutServer yes(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER);
  yes.partyInviteKey = question.partyInviteKey;
  yes.reply = 1;
  other.world.Send(yes);
  // The host, the bot and Bori. A newcomer gets the whole list, while those who were there before
  // hear only of him.
  EXPECT_THAT(other.world.Await<Receive_PartyInfo>(LOBBY_SM_PARTYINFO).lst_info, SizeIs(3));
  EXPECT_EQ(player.world.Await<Receive_Party_MemberEnter>(LOBBY_SM_PARTYMEMBERENTER).memberInfo.nickName,
            "Bori");

  // The host makes another member the host, and is then removed by him.
  const std::uint64_t key = server.realm.FindPlayer(1, "Bori")->key;
  player.world.Send(About(LOBBY_CM_PARTY_DELEGATE, &Request_Party_Delegate::partyMemberKey, key));
  EXPECT_EQ(other.world.Await<Receive_Party_Delegate>(LOBBY_SM_PARTY_DELEGATE).partyMemberKey, key);
  const auto own = Client().player->key;
  // The former host tries to remove the new one, which shows that the right has passed on and
  // isn't held by both.
  EXPECT_EQ(RefusalOf(About(LOBBY_CM_PARTY_DEPORT, &Request_Party_Deport::partyMemberKey, key)),
            Refusal::NotTheHost);
  other.world.Send(About(LOBBY_CM_PARTY_DEPORT, &Request_Party_Deport::partyMemberKey, own));
  EXPECT_EQ(player.world.Await<Receive_Party_Leave_Lobby>(LOBBY_SM_PARTY_LEAVE).partyMemberKey, own);
  // After his removal he has no party left to leave.
  EXPECT_EQ(RefusalOf(Request_Party_Leave(LOBBY_CM_PARTY_LEAVE)), Refusal::NoSuchParty);

  other.world.Send(Request_Party_Leave(LOBBY_CM_PARTY_LEAVE));
  EXPECT_TRUE(InTime([this] { return !PartyOf(*Person(0)); })); // the bot leaves, because no player is left
}

TEST_F(Company, AnInvitationHoldsWhileItsSenderCanDecide) {
  WirePlayer other(server, "other"), third(server, "third");
  other.EnterTown("Bori");
  third.EnterTown("Ida");
  const auto bori = server.realm.FindPlayer(1, "Bori"), ida = server.realm.FindPlayer(1, "Ida");
  // Takes the invitation and prepares the yes without sending it, so a test can change the
  // circumstances between question and answer.
  const auto yesOf = [](WirePlayer& invited) {
    Request_Party_InviteReply_OutServer yes(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER);
    yes.partyInviteKey =
        invited.world.Await<Receive_Party_Invite_OutServer>(LOBBY_SM_PARTY_INVITE_OUTSERVER).partyInviteKey;
    yes.reply = 1;
    return yes;
  };
  const auto replyTo = [](WirePlayer& inviter) {
    return inviter.world.Await<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER)
        .reply;
  };
  // Both invite each other.
  player.world.Send(Invite("Bori"));
  other.world.Send(Invite("Veteran"));
  // Both questions are taken before either is answered, so the second yes comes when the two are
  // already together. It must be confirmed like the first, and the party must still have two
  // members.
  auto borisYes = yesOf(other), veteransYes = yesOf(player);
  other.world.Send(borisYes);
  EXPECT_EQ(replyTo(player), 1);
  player.world.Send(veteransYes);
  EXPECT_EQ(replyTo(other), 1);
  EXPECT_THAT(PartyOf(*bori)->members, SizeIs(2));

  // The inviter joins somebody else before the answer.
  practice::LeaveParty(server.world, bori, ePARTYLEAVE_TYPE::LEAVE);
  other.world.Send(Invite("Ida"));
  auto idasYes = yesOf(third);
  // Bori asked Ida while he was on his own. Now he is a member under another host, so his question
  // to her no longer holds.
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, bori));
  third.world.Send(idasYes);
  EXPECT_EQ(Refusal{third.world.Await<Receive_Error>(SM_ERROR).errorCode}, Refusal::NoSuchInvitation);
  EXPECT_FALSE(PartyOf(*ida));

  // Others take the last places before the answer.
  player.world.Send(Invite("Ida"));
  auto lateYes = yesOf(third);
  // The Veteran, Bori and the two bots make four. The invitation itself is still good, so the
  // refusal names the full party instead.
  for (const int number : {0, 1})
    ASSERT_TRUE(practice::JoinParty(server.world, Client().player, Person(number)));
  third.world.Send(lateYes);
  EXPECT_EQ(Refusal{third.world.Await<Receive_Error>(SM_ERROR).errorCode}, Refusal::PartyFull);
}

TEST_F(Company, AnInviterGetsAnAnswerFromWhoeverHasGone) {
  // An optional, so that reset can end the connection in the middle of the test and emplace can
  // begin a new one.
  auto other = std::make_optional<WirePlayer>(server, "other");
  other->EnterTown("Bori");
  // True if Bori's no has arrived. The server gives it in his name, since he himself hasn't
  // answered.
  const auto hearsNo = [this] {
    Wait(1);
    const auto answer =
        player.world.Await<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER);
    return answer.nickName == "Bori" && answer.reply == 0;
  };
  const std::uint32_t seen = server.realm.FindPlayer(1, "Bori")->location.objectId;
  player.world.Send(
      About(LOBBY_CM_PARTY_INVITE_INSERVER, &Request_Party_Invite_InServer::destObjectId, seen));
  other->world.Await(LOBBY_SM_PARTY_INVITE_INSERVER);
  // An open question doesn't lapse by itself after a minute; the no must come because he goes.
  Wait(61);
  other.reset();
  EXPECT_TRUE(hearsNo()) << "he went before he had decided";

  other.emplace(server, "other").EnterTown();
  player.world.Send(Invite("Bori"));
  other->world.Await(LOBBY_SM_PARTY_INVITE_OUTSERVER);
  other.reset();
  // He is back at once, perhaps before his absence is noticed. The question went to the old
  // client, so it has to be answered all the same.
  other.emplace(server, "other").EnterTown();
  EXPECT_TRUE(hearsNo()) << "the new client doesn't show the question";

  player.world.Send(Invite("Bori"));
  Wait(61);
  WirePlayer third(server, "third");
  third.EnterTown("Ida");
  // The first question is more than a minute old, so this one takes its place and the first
  // inviter gets his no.
  third.world.Send(Invite("Bori"));
  EXPECT_TRUE(hearsNo()) << "his client replaces the question after a minute";

  third.world.Send(Invite("Bori"));
  // Asking for the list of characters takes him out of the town's scene while he stays connected.
  other->world.Send(Request_CharacterList(CM_HERO_CHARACTER_LIST));
  EXPECT_EQ(
      third.world.Await<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER).reply, 0)
      << "the question came too late for the scene that he has left";
  other->world.Send(Request_LobbyInfo(LOBBY_CM_LOBBYINFO));
  Wait(1);

  other->world.Send(About(LOBBY_CM_CHANNEL_CHANGE, &Request_Channel_Change::channelID, 5));
  other->world.Await(LOBBY_SM_REGION_WARP);
  // He has been told to warp but hasn't arrived, so the refusal comes at once and no question is
  // sent to him.
  EXPECT_EQ(ReplyOf("Bori"), static_cast<int>(Refusal::PartnerIsAway)) << "he is on his way";
}

TEST_F(Company, AnInvitationEndsWithTheAccountOfItsInviter) {
  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  other.world.Send(Invite("Veteran"));
  Request_Party_InviteReply_OutServer yes(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER);
  yes.partyInviteKey =
      player.world.Await<Receive_Party_Invite_OutServer>(LOBBY_SM_PARTY_INVITE_OUTSERVER).partyInviteKey;
  yes.reply = 1;
  // The inviter's account vanishes while his question is open; the yes must not lead to a player
  // who no longer exists.
  server.world.DeletePlayers(*server.realm.accounts.at(other.way.accountIdx));
  EXPECT_EQ(RefusalOf(yes), Refusal::NoSuchInvitation);
}

TEST_F(Company, AnInviterWhoIsLoadingAPlaceGetsTheAnswerWhenHeArrives) {
  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  // Bori invites the Veteran, leaves the scene with one request and returns with another, and the
  // answer is given in between. It has to be kept for him: nothing may arrive during the ten
  // seconds, and it must come soon after his return.
  const auto answerMeanwhile = [&](Packet&& leave, std::uint16_t answer, Packet&& enter) {
    other.world.Send(Invite("Veteran"));
    Request_Party_InviteReply_OutServer reply(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER);
    reply.partyInviteKey =
        player.world.Await<Receive_Party_Invite_OutServer>(LOBBY_SM_PARTY_INVITE_OUTSERVER).partyInviteKey;
    reply.reply = answer;
    other.world.Send(leave);
    Wait(0.5);
    // A no is sent once and a yes twice, like a button that is tapped again. The second yes must
    // bring no error, which is checked at the end.
    for (int taps = 0; taps <= answer; ++taps) player.world.Send(reply);
    Wait(10);
    EXPECT_FALSE(other.world.TakeLast(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER));
    other.world.Send(enter);
    Wait(1.5);
    EXPECT_EQ(
        other.world.Await<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER).reply,
        answer);
    EXPECT_EQ(PartyOf(*Client().player) != nullptr, answer == 1);
    EXPECT_FALSE(player.world.TakeLast<Receive_Error>(SM_ERROR));
  };
  answerMeanwhile(Request_CharacterList(CM_HERO_CHARACTER_LIST), 0, Request_LobbyInfo(LOBBY_CM_LOBBYINFO));
  // The no comes first, because after a yes the two stay in one party and couldn't invite each
  // other again.
  for (const std::uint16_t answer : {0, 1})
    answerMeanwhile(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT), answer, other.CheckInRequest());
}

TEST_F(Company, ThanksAndNewsArriveAlsoInAFullMailbox) {
  practice::Player& own = *Client().player;
  // PostNote returns false when the box takes no more, so the loop ends with a full mailbox.
  while (practice::PostNote(server.world, *Person(0), own, "Hail!")) {
  }
  const auto listed = [this](practice::PostBox box) {
    return Ask<Receive_Post_List>(
        About(CM_POST_LIST, &Request_Post_List::nPostType, static_cast<std::uint8_t>(box)), SM_POST_LIST);
  };
  // A notice must get in although an ordinary note no longer would, and it stands at the head of
  // the list.
  practice::PostNotice(server.world, own, practice::Notice::Guild, "Lions", "You lead the guild now.");
  EXPECT_EQ(listed(practice::PostBox::Notes).listPost[0].wstrMessage, "You lead the guild now.");

  Request_Post_Send_Msg note(CM_POST_SEND_MSG);
  note.send_msg = {Person(0)->nickname, "Hail!", 0};
  player.world.Send(note);
  Wait(3);
  const auto rewards = listed(practice::PostBox::Rewards).listPost;
  ASSERT_THAT(rewards, SizeIs(1));
  // For a reward in wealth the item number holds the kind of wealth.
  EXPECT_EQ(WealthType{static_cast<int>(rewards[0].nItemID)}, WealthType::Crystal);
}

TEST_F(Company, WhoeverIsBlockedReachesNobody) {
  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  other.EnterChat();
  player.EnterChat();
  const auto bori = server.realm.FindPlayer(1, "Bori");
  // He asks before he is blocked, so that the block can also be shown to remove a request that is
  // already waiting.
  practice::AskToBeFriends(server.world, bori, Client().player);
  const auto guild = practice::FoundGuild(server.world, "Lions", Client().player);
  Request_ChatBlockUserRegist block(Chat_CM_Protocol::CM_CHAT_BLOCK_USER_REGIST);
  block.info.block_nick = "Bori";
  player.chat.Send(block);
  // The answer is awaited, so the block is in force before Bori tries anything.
  player.chat.Await<Receive_ChatBlockUserRegist>(Chat_SM_Protocol::SM_CHAT_BLOCK_USER_REGIST);
  // The fixture's RefusalOf speaks for the player; this one does the same for Bori.
  const auto refusalOf = [&other](auto request) {
    other.world.Send(request);
    return Refusal{other.world.Await<Receive_Error>(SM_ERROR).errorCode};
  };
  EXPECT_EQ(refusalOf(About(CM_FRIEND_REQUEST, &Request_FriendRequest::nickName, std::string("Veteran"))),
            Refusal::CannotBeReached);
  Request_Post_Send_Msg note(CM_POST_SEND_MSG);
  note.send_msg = {"Veteran", "Hail!", 10};
  EXPECT_EQ(refusalOf(note), Refusal::CannotBeReached);
  // A blocked inviter is told only that his partner is away, and he learns it from the usual
  // reply, not from an error.
  other.world.Send(Invite("Veteran"));
  EXPECT_EQ(
      Refusal{
          other.world.Await<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER).reply},
      Refusal::PartnerIsAway);
  EXPECT_EQ(refusalOf(About(CM_GUILD_MEMBER_REGIST, &Request_Guild_Member_Regist::m_nGuildIdx, guild->id)),
            Refusal::GuildClosed);
  EXPECT_THAT(Ask<Receive_FriendInfo>(Request_FriendInfo(CM_FRIEND_INFO), SM_FRIEND_INFO).m_listRequest,
              IsEmpty())
      << "although he had asked before";

  const auto entry = Ask<Receive_Party_Board_Insert>(
      About(CM_PARTY_BOARD_INSERT, &Request_Party_Board_Insert::titleName, "Wolves"), SM_PARTY_BOARD_INSERT);
  EXPECT_EQ(refusalOf(About(CM_PARTY_BOARD_SUBSCRIBE, &Request_Party_Board_Subscribe::boardID,
                            entry.boardinfo.boardID)),
            Refusal::NoSuchParty);
  // The server function joins them in spite of the block. The player must still see his own entry,
  // even though a blocked person now belongs to the party.
  practice::JoinParty(server.world, Client().player, bori);
  EXPECT_THAT(
      Ask<Receive_Party_Board_List>(Request_Party_Board_List(CM_PARTY_BOARD_LIST), SM_PARTY_BOARD_LIST)
          .lstboardinfo,
      Contains(Field(&CSPACKET_PARTY_BOARDINFO::boardID, entry.boardinfo.boardID)))
      << "his own entry, although they are together after all";
  practice::LeaveParty(server.world, bori, ePARTYLEAVE_TYPE::LEAVE);
  other.world.Send(Request_Party_Match(LOBBY_CM_REQUEST_PARTY_MATCH));
  player.world.Send(Request_Party_Match(LOBBY_CM_REQUEST_PARTY_MATCH));
  // Both search at the same time and would suit each other, yet the block must keep them in
  // different parties.
  Wait(10);
  EXPECT_TRUE(PartyOf(*bori));
  EXPECT_NE(PartyOf(*bori), PartyOf(*Client().player));

  constexpr std::uint32_t megaphone = 55100077;
  bori->Leader().bag.AddToStack(megaphone, 1);
  other.world.Send(About(CM_INVEN_MEGAPHONE, &Request_Inven_MegaPhone::wstrMsg, "Hail!"));
  other.world.Await(SM_INVEN_MEGAPHONE);
  // Bori reads his own call, so it was really sent, and its absence from the player's chat is due
  // to the block.
  EXPECT_TRUE(other.chat.TakeLast<Receive_MegaPhone>(Chat_SM_Protocol::SM_CHAT_MEGAPHONE));
  EXPECT_FALSE(player.chat.TakeLast<Receive_MegaPhone>(Chat_SM_Protocol::SM_CHAT_MEGAPHONE));
}

TEST_F(Company, AScrollThatIsReadToAPartyIsDoneAndPaidTogether) {
  constexpr std::uint32_t scroll = 55211125, hunt = 12004, golem = 20010009, golems = 60;
  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  const auto bori = server.realm.FindPlayer(1, "Bori");
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, bori));
  practice::Give(server.world, Client(), {practice::ItemAmount(scroll)});
  Request_Item_Use use(LOBBY_CM_ITEM_USE);
  use.itemID = scroll;
  use.Count = 1;
  player.world.Send(use);
  const auto told = other.world.Await<Receive_Quest_Info>(SM_QUEST_INFO).lst_scrollInfo;
  ASSERT_THAT(told, SizeIs(1));
  // The scroll is entered under the party's number, which is how the deeds of both members come to
  // count for it.
  EXPECT_EQ(told[0].partyIndex, PartyOf(*bori)->id);

  // Thirty golems each, of the sixty that are wanted: neither has done enough alone.
  practice::CountDeed(server.world, *Client().player, QuestTitleType::BATTLE, golem, golems / 2);
  practice::CountDeed(server.world, *bori, QuestTitleType::BATTLE, golem, golems / 2);
  practice::RunDebugCommand(server.world, "full-bag"); // items for which there is no room come by mail
  const auto gold = bori->Leader().purse.Amount(WealthType::Gold);
  Request_Quest_Complete done(CM_QUEST_COMPLETE);
  done.IsScrollType = 1;
  done.questID = hunt;
  EXPECT_EQ(Ask<Receive_Quest_Complete>(std::move(done), SM_QUEST_COMPLETE).CompleteQuestID, hunt);
  // Bori hasn't asked for anything; he is told of the end and paid because his partner reported
  // it.
  EXPECT_EQ(other.world.Await<Receive_Quest_Complete_Notify>(SM_QUEST_COMPLETE_NOTIFY).CompleteQuestID, hunt);
  const auto paid = bori->Leader().purse.Amount(WealthType::Gold);
  EXPECT_GT(paid, gold);
  Request_Quest_Complete late(CM_QUEST_COMPLETE); // sent before the client knew that the quest was paid
  late.IsScrollType = 1;
  late.questID = hunt;
  other.world.Send(late);
  // The late request gets the usual answer instead of an error, but his gold stays as it was, so
  // nobody is paid twice.
  EXPECT_EQ(other.world.Await<Receive_Quest_Complete>(SM_QUEST_COMPLETE).CompleteQuestID, hunt);
  EXPECT_EQ(bori->Leader().purse.Amount(WealthType::Gold), paid);
}

TEST_F(Company, APartyMovesWhenAllAgree) {
  TakeAlong(0);
  TakeAlong(1);
  GoToGate();
  const Request_MapPortalWarp go(LOBBY_CM_MAP_PORTALWARP);
  const auto ask = [&] {
    // A copy is sent each time, because the same request is needed several times in this test.
    player.world.Send(Request_MapPortalWarp(go));
    return player.world.Await<Receive_PortalWarp_PartyMove_Ask>(SM_PORTAL_PARTYMOVE_ASK).portalID;
  };
  const auto answer = [&] {
    return Handle<Receive_PortalWarp_PartyMove_Reply>(SM_PORTAL_PARTYMOVE_REPLY).reply;
  };
  practice::RunDebugCommand(server.world, "bots-refuse");
  const std::uint32_t portal = ask();
  EXPECT_EQ(answer(), 0);

  practice::RunDebugCommand(server.world, "bots-silent");
  ask();
  // While a question is open, a second one is refused; otherwise the answers could belong to
  // either.
  EXPECT_EQ(RefusalOf(Request_MapPortalWarp(go)), Refusal::PartyMoves);
  // Just over a minute, after which the silent bots no longer hold the host back.
  Wait(61);
  player.world.Await(SM_PORTAL_PARTYMOVE_TIMEOUT);
  EXPECT_EQ(player.world.Await<Receive_PortalWarp>(LOBBY_SM_MAP_PORTALWARP).portalIndex, portal)
      << "those who agreed go alone";

  practice::RunDebugCommand(server.world, "bots-agree");
  ask();
  // Each of the two bots answers with 1, so the sum shows that both have agreed.
  EXPECT_EQ(answer() + answer(), 2);
  EXPECT_EQ(player.world.Await<Receive_PortalWarp>(LOBBY_SM_MAP_PORTALWARP).portalIndex, portal);
}

TEST_F(Company, AFallenBotGetsUpAlsoIfItsPartyLeavesAtOnce) {
  constexpr std::int32_t shore = 2002;
  TakeAlong(0);
  // Puts the player straight into a region and marks him as arrived, without a client that loads
  // it. The bot must be in the same place a second later.
  const auto go = [this](std::int32_t region) {
    Stand(server.world, Client(), region, practice::StartOf(region));
    Client().hasEntered = true;
    Wait(1);
    EXPECT_EQ(server.world.PlaceOf(*Person(0)), Client().place);
  };
  go(shore);
  practice::Zone zone(server.world, *Client().place);
  practice::ApplyDamage(zone, Person(0)->location.objectId, {.damage = 1e9f, .ignoresDefence = true});
  Wait(1);
  EXPECT_EQ(practice::ZoneHero(Person(0)).Hp(), 0);
  // The party leaves while the bot is still lying on the shore. He has to follow even so, and must
  // have hit points again when they come back.
  go(townRegion);
  Wait(8);
  go(shore);
  EXPECT_GT(practice::ZoneHero(Person(0)).Hp(), 0);
}

TEST_F(Company, WhoeverLeavesTheGateHoldsNobodyUp) {
  auto other = std::make_optional<WirePlayer>(server, "other");
  other->EnterTown("Bori");
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, server.realm.FindPlayer(1, "Bori")));
  GoToGate();
  player.world.Send(Request_MapPortalWarp(LOBBY_CM_MAP_PORTALWARP));
  other->world.Await(SM_PORTAL_PARTYMOVE_ASK);
  // Bori goes without an answer. Only he was still being asked, so the warp has to begin now and
  // not after the minute of the question.
  other.reset();
  Wait(1);
  player.world.Await(LOBBY_SM_MAP_PORTALWARP);
}

TEST_F(Company, AHostWhoHasGoneLosesThePartyAndWinsNoNewMember) {
  const std::uint64_t own = Client().player->key;
  auto other = std::make_optional<WirePlayer>(server, "other");
  other->EnterTown("Bori");
  other->world.Send(Invite("Veteran"));
  Request_Party_InviteReply_OutServer yes(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER);
  yes.partyInviteKey =
      player.world.Await<Receive_Party_Invite_OutServer>(LOBBY_SM_PARTY_INVITE_OUTSERVER).partyInviteKey;
  yes.reply = 1;
  // The yes was prepared while the inviter was there and is sent when he has gone. The player must
  // hear that he is away, and must not end up in a party with him.
  other.reset();
  Wait(1);
  player.world.Send(yes);
  Wait(15);
  EXPECT_EQ(Refusal{player.world.Await<Receive_Error>(SM_ERROR).errorCode}, Refusal::MemberIsAway);
  EXPECT_FALSE(PartyOf(*Client().player));

  // Bori has no client any more, but the realm still knows him, so he can be made the host of a
  // party.
  ASSERT_TRUE(practice::JoinParty(server.world, server.realm.FindPlayer(1, "Bori"), Client().player));
  // An absent host keeps his party for about a minute; then the lead falls to the member who is
  // there, who can invite others again.
  Wait(62);
  EXPECT_EQ(player.world.Await<Receive_Party_Delegate>(LOBBY_SM_PARTY_DELEGATE).partyMemberKey, own);
  TakeAlong(0);
}

TEST_F(Company, MembersSeeLevelsAndArriveBesideOneAnother) {
  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  const auto bori = server.realm.FindPlayer(1, "Bori");
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, bori));
  Wait(1);
  bori->Leader().totalExp = practice::ExpOfLevel(7);
  Wait(1);
  // Earlier news with the old level may still be waiting, so the loop below reads on until level 7
  // is told.
  Receive_PartyMemberInfo told(SM_PARTY_MEMBERINFO);
  while (told.info.charLevel != 7) told = player.world.Await<Receive_PartyMemberInfo>(SM_PARTY_MEMBERINFO);

  // Bori changes to another channel, so that following him means finding the right copy of the
  // region as well as the right spot.
  other.world.Send(About(LOBBY_CM_CHANNEL_CHANGE, &Request_Channel_Change::channelID, 5));
  other.world.Await(LOBBY_SM_REGION_WARP);
  other.Arrive();
  player.world.Send(
      About(LOBBY_CM_PARTY_MOVETO_MEMBER, &Request_Party_Moveto_Member::partyMemberKey, bori->key));
  const vector2 there = player.world.Await<Receive_RegionWarp>(LOBBY_SM_REGION_WARP).pos;
  // The place is beside him and not upon him: 1.5 away, with a tenth for rounding.
  EXPECT_NEAR(practice::Distance(there, bori->location.position), 1.5f, 0.1f);
  player.Arrive();
  EXPECT_EQ(Client().place, server.world.PlaceOf(*bori)) << "in the same channel";

  // Both players go through a gate.
  for (practice::WorldClient& client : server.world.Playing())
    practice::SendRegionWarp(server.world, client, townRegion, {100, 100});
  other.Arrive();
  player.Arrive();
  // Both were sent to the same point, so the one who arrives later must have been moved aside.
  EXPECT_NEAR(practice::Distance(Client().player->location.position, bori->location.position), 1.5f, 0.1f);
}

TEST_F(Company, NobodyFollowsIntoTheGuildLobbyWhichIsTheGuildsOwn) {
  const auto guild = practice::FoundGuild(server.world, "Owls", Client().player);
  TakeAlong(0);
  // This gate lies at the other end of the town from the one that GoToGate uses, and it leads to
  // the guild's lobby.
  server.world.Move(*Client().place, *Client().player, {10, 100}, {});
  player.world.Send(Request_MapPortalWarp(LOBBY_CM_MAP_PORTALWARP));
  player.world.Await(LOBBY_SM_MAP_PORTALWARP);
  EXPECT_FALSE(PartyOf(*Client().player));
  // The guild's number serves as the channel, so each guild has a lobby of its own and a companion
  // from outside can't come along. That is why the party had to end.
  EXPECT_EQ(Client().player->warp->channel, guild->id);
}

TEST_F(Company, PeopleInviteCallAndMoveOn) {
  practice::RunDebugCommand(server.world, "party-invitation");
  const auto inviter =
      player.world.Await<Receive_Party_Invite_InServer>(LOBBY_SM_PARTY_INVITE_INSERVER).masterObjectID;
  Request_Party_InviteReply_InServer yes(LOBBY_CM_PARTY_INVITEREPLY_INSERVER);
  // Somebody in the same place is named by his object; no invitation key is involved as in the
  // other kind.
  yes.masterObjectID = inviter;
  yes.reply = 1;
  player.world.Send(yes);
  const auto party = player.world.Await<Receive_PartyInfo>(LOBBY_SM_PARTYINFO);
  EXPECT_EQ(party.lst_info[0].objectID, inviter);
  // The first yes has used the invitation up.
  EXPECT_EQ(RefusalOf(yes), Refusal::NoSuchInvitation);
  practice::RunDebugCommand(server.world, "party-call");
  EXPECT_EQ(player.world.Await<Receive_PartyCalled>(SM_PARTY_HELP).info.partyUserKey,
            party.partyInfo.partyMasterKey);

  practice::RunDebugCommand(server.world, "party-move");
  EXPECT_EQ(player.world.Await<Receive_PortalWarp_PartyMove_Ask>(SM_PORTAL_PARTYMOVE_ASK).objectID, inviter);
  // Here the bot leads and the player is the one who is asked; his yes is enough to start the
  // warp.
  player.world.Send(About(CM_PORTAL_PARTYMOVE_REPLY, &Request_Portal_PartyMove_Reply::reply, 1));
  player.world.Await(LOBBY_SM_MAP_PORTALWARP);
}

TEST_F(Company, WhoeverIsWrittenToAnswers) {
  Request_Post_Send_Msg note(CM_POST_SEND_MSG);
  note.send_msg.wstrNickName = Person(0)->nickname;
  note.send_msg.wstrFullMessage = "Will you come along?";
  Ask(std::move(note), SM_POST_SEND_MSG);
  // The bot takes a while to write back, and the player is told only that new mail exists. The
  // note itself has to be fetched with the list.
  Handle(SM_HERO_NEW_POST_EXISTS);
  const auto answers =
      Ask<Receive_Post_List>(About(CM_POST_LIST, &Request_Post_List::nPostType, 3), SM_POST_LIST);
  ASSERT_THAT(answers.listPost, SizeIs(1));
  EXPECT_EQ(answers.listPost[0].wstrSendernickName, Person(0)->nickname);
}

TEST_F(Company, TheBoardLeadsIntoAParty) {
  const auto list = [&] {
    return Ask<Receive_Party_Board_List>(Request_Party_Board_List(CM_PARTY_BOARD_LIST), SM_PARTY_BOARD_LIST)
        .lstboardinfo;
  };
  const auto own = Ask<Receive_Party_Board_Insert>(
      About(CM_PARTY_BOARD_INSERT, &Request_Party_Board_Insert::titleName, "Wolves"), SM_PARTY_BOARD_INSERT);
  EXPECT_EQ(own.boardinfo.memberInfo[0].nickname, "Veteran");
  // His own entry and one that was there before. Only the latter may be left after his has been
  // deleted.
  ASSERT_THAT(list(), SizeIs(2));
  EXPECT_EQ(Ask<Receive_Party_Board_Delete>(Request_Party_Board_Delete(CM_PARTY_BOARD_DELETE),
                                            SM_PARTY_BOARD_DELETE)
                .boardID,
            own.boardinfo.boardID);
  EXPECT_EQ(RefusalOf(Request_Party_Board_Delete(CM_PARTY_BOARD_DELETE)), Refusal::NoSuchParty);
  const auto open = list();
  ASSERT_THAT(open, SizeIs(1));
  Ask(About(CM_PARTY_BOARD_SUBSCRIBE, &Request_Party_Board_Subscribe::boardID, open[0].boardID),
      SM_PARTY_BOARD_SUBSCRIBE);
  ASSERT_TRUE(PartyOf(*Client().player));
  // He enters as an ordinary member; the bot hands him the lead a little later, so the two states
  // are checked one after the other.
  EXPECT_FALSE(practice::Leads(*Client().player));
  EXPECT_TRUE(InTime([this] { return practice::Leads(*Client().player); })) << "a bot makes room for him";
}

TEST_F(Company, FriendsAskAndAnswer) {
  const std::string name = Person(0)->nickname;
  const auto friends = [&] {
    std::vector<std::string> names;
    for (const auto& one : Ask<Receive_FriendInfo>(Request_FriendInfo(CM_FRIEND_INFO), SM_FRIEND_INFO).m_list)
      names.push_back(one.nickName);
    return names;
  };
  const auto ask = [&] { return About(CM_FRIEND_REQUEST, &Request_FriendRequest::nickName, name); };
  Ask(ask(), SM_FRIEND_REQUEST);
  // The bot hasn't answered yet, so the same question is still open.
  EXPECT_EQ(RefusalOf(ask()), Refusal::AskedAlready);
  EXPECT_EQ(Handle<Receive_FriendAcceptNotify>(SM_FRIEND_ACCEPT_NOTIFY).m_newfriend.nickName, name);
  EXPECT_THAT(friends(), ElementsAre(name));

  practice::RunDebugCommand(server.world, "friend-request");
  const auto asker = player.world.Await<Receive_FriendRequestNotify>(SM_FRIEND_REQUEST_NOTIFY).m_newfriend;
  EXPECT_TRUE(player.world.Await<Receive_FriendRequestInfo>(SM_FRIEND_REQUEST_INFO).bExist);
  const auto accept = [&] {
    return About(CM_FRIEND_ACCEPT, &Request_FriendAccept::nickName, asker.nickName);
  };
  Ask(accept(), SM_FRIEND_ACCEPT);
  // Accepting uses the request up, so a second tap finds nobody to accept.
  EXPECT_EQ(RefusalOf(accept()), Refusal::NoSuchPlayer);
  Ask(About(CM_FRIEND_DELETE, &Request_FriendDelete::nickName, name), SM_FRIEND_DELETE);
  EXPECT_THAT(friends(), ElementsAre(asker.nickName));

  practice::AskToBeFriends(server.world, Person(0), Client().player);
  // Bot and player have now asked each other, so no further consent is needed and they are friends
  // at once.
  Ask(ask(), SM_FRIEND_REQUEST);
  EXPECT_THAT(friends(), ElementsAre(asker.nickName, name)) << "both have asked";
}

TEST_F(Company, AFullListOfFriendsTakesNoMore) {
  constexpr int mostFriends = 100, listIsFull = 18010;
  for (int number = 0; number < mostFriends; ++number) {
    // The reference is good only for this round, since adding the next bot may move the list's
    // elements. The player himself is held by a shared pointer and stays where he is.
    const auto& bot = server.realm.bots.emplace_back(std::make_shared<practice::Player>(1));
    bot->nickname = fmt::format("Friend{}", number);
    bot->hasClient = false;
    bot->MakeHeroes(practice::NewHero);
    bot->Choose(static_cast<std::uint32_t>(E_CHARACTER::BOW));
    practice::AskToBeFriends(server.world, Client().player, bot);
  }
  // The bots need time to accept; until then the list isn't full.
  Wait(5);
  const std::string name = Person(0)->nickname;
  EXPECT_EQ(static_cast<int>(RefusalOf(About(CM_FRIEND_REQUEST, &Request_FriendRequest::nickName, name))),
            listIsFull);
  // The other direction: a bot asks, and the player can't accept him either. Otherwise the limit
  // could be passed by being asked.
  practice::AskToBeFriends(server.world, Person(0), Client().player);
  EXPECT_EQ(static_cast<int>(RefusalOf(About(CM_FRIEND_ACCEPT, &Request_FriendAccept::nickName, name))),
            listIsFull);
}

TEST_F(Company, RankingsNamePlayersWhoCanBeLookedAt) {
  const auto all = Ask<Receive_Rank_Character_BattlePower_All_List>(
      Request_Rank_Character_Battlepower_List(CM_RANK_CHARACTER_BATTLEPOWER_LIST),
      SM_RANK_CHARACTER_BATTLEPOWER_ALL_LIST);
  // The four bots and the player himself.
  ASSERT_THAT(all.listRank, SizeIs(5));
  EXPECT_EQ(all.MyInfo.wstrNickName, "Veteran");
  EXPECT_GE(all.listRank[0].nScore, all.listRank[1].nScore);
  for (const auto& row : all.listRank) {
    auto look = About(CM_HERO_OTHER_HERO_INFO, &Request_HeroOtherHeroInfo::nickName, row.wstrNickName);
    // A player has several heroes, so the class is given as well; without it the card might show
    // another one than the ranking, and score and rank wouldn't agree.
    look.char_type = static_cast<std::int32_t>(row.nCharacterType);
    const auto hero = Ask<Receive_HeroOtherHeroInfo>(std::move(look), SM_HERO_OTHER_HERO_INFO);
    EXPECT_EQ(hero.char_battle_power, row.nScore);
    EXPECT_EQ(hero.battle_power_rank, row.nRank);
    EXPECT_EQ(hero.guild_name, row.wstrGuildName);
  }
}

TEST_F(Company, OfTwoPlayersOneIsPaidAsACastlesFirstHunter) {
  practice::RunDebugCommand(server.world, "castle-score"); // now the veteran leads
  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  for (int times = 0; times < 10; ++times)
    practice::RunDebugCommand(server.world, "castle-score"); // now both players are ahead of all bots
  server.world.daysAhead += std::chrono::days(1);
  // One frame lets the world notice that a new day has begun and pay the prizes of the old one.
  Frame();
  const auto prizes = [](WirePlayer& hunter) {
    hunter.world.Send(About(CM_POST_LIST, &Request_Post_List::nPostType,
                            static_cast<std::uint8_t>(practice::PostBox::Rewards)));
    return hunter.world.Await<Receive_Post_List>(SM_POST_LIST).listPost;
  };
  const auto isOf = [](std::uint64_t amount) {
    return testing::Contains(testing::Field(&CSPACKET_POST_INFO::nItemValue, amount));
  };
  // Both players had passed the bots, and the first place pays twice as much as the second.
  EXPECT_THAT(prizes(player), isOf(100));
  EXPECT_THAT(prizes(other), isOf(50));
}

TEST_F(Company, OnlyWhoHasWonInTheArenaHasAPlaceInItsRanking) {
  const auto ranking = [this] {
    return Ask<Receive_Rank_Combat_List>(Request_Rank_Combat_List(CM_RANK_COMBAT_LIST), SM_RANK_COMBAT_LIST);
  };
  EXPECT_THAT(ranking().listRank, SizeIs(4));
  // Rank 0 stands for no place: he is missing among the four, although his own line is sent.
  EXPECT_EQ(ranking().sMyInfo.nRank, 0);
  practice::ArenaStanding& standing = practice::StandingOf(*Client().player);
  // The reference leads to the player's own standing, so the next ranking already sees the
  // victory.
  standing.wins = 1;
  standing.points = 1000; // the limit between the first and the second tier
  EXPECT_THAT(ranking().listRank, SizeIs(5));
  EXPECT_EQ(ranking().sMyInfo.nScore, static_cast<std::uint64_t>(standing.points));
  // Only wins and points were set here. The tier on the right is read after the ranking was made,
  // so both must name the same one.
  EXPECT_EQ(ranking().sMyInfo.nCombatGrade, standing.tier);
}
