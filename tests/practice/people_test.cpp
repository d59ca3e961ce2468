// How players are found by their names, take new ones, and disappear with their accounts.
#include <gmock/gmock.h>

#include "kit/temporary_folder.h"
#include "kit/wire_game.h"
#include "practice/guilds/guilds.h"
#include "practice/player/starting_kits.h"
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/friends/friends.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "protocol/account/account.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/auction.h"
#include "protocol/social/friends.h"
#include "protocol/social/mail.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/variable_ids.h"

using practice::Refusal;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The veteran and Bori are both in the town.
class People : public WireGame {
 protected:
  // The member other is built before this body runs, although it is declared last, so its client
  // can already enter the town here.
  People() { other.EnterTown("Bori"); }

  // Takes the last account in the map's order, which is Bori's while no later one has been added
  // and his own still exists. Read what you need from him before a withdrawal, because afterwards
  // this can't find him.
  std::shared_ptr<practice::Player> Bori() { return server.realm.accounts.rbegin()->second->players.at(1); }
  // Puts the ticket straight into the bag on the server, so that a test can rename a hero without
  // getting the item through requests first.
  void GiveNameTicket(practice::Player& owner) {
    owner.Leader().bag.AddToStack(
        static_cast<std::uint32_t>(practice::variables.Row(VariableId::heroNameItem).value), 1);
  }
  static auto NewName(const std::string& name) {
    return About(CM_HERO_NICKNAME_CHANGE, &Request_Hero_Nickname_Change::wstrNewNickName, name);
  }
  auto FriendsOf(WirePlayer& asker) {
    asker.world.Send(Request_FriendInfo(CM_FRIEND_INFO));
    return asker.world.Await<Receive_FriendInfo>(SM_FRIEND_INFO).m_list;
  }
  // Asks for the box of notes and takes its first entry. If the box is empty, at(0) throws, so a
  // lost note fails the test as well.
  std::string SenderOfNote() {
    Request_Post_List notes(CM_POST_LIST);
    notes.nPostType = static_cast<std::uint8_t>(practice::PostBox::Notes);
    player.world.Send(notes);
    return player.world.Await<Receive_Post_List>(SM_POST_LIST).listPost.at(0).wstrSendernickName;
  }

  WirePlayer other{server, "other"};
};

} // namespace

TEST_F(People, AreFoundWhateverTheCapitalsAndOuterBlanks) {
  // Each spelling must lead to the player stored as Bori in three places that take a name: the
  // search for friends, the search for sellers and the invitation to a party.
  for (const std::string name : {"Bori", "bORI", " bori "}) {
    SCOPED_TRACE(name);
    const auto found =
        Ask<Receive_FriendFind>(About(CM_FRIEND_FIND, &Request_FriendFind::nickName, name), SM_FRIEND_FIND);
    EXPECT_THAT(found.m_list, ElementsAre(Field(&CSPACKET_FRIENDINFO::nickName, "Bori")));
    Request_AuctionSearchByNick seller(CM_AUCTION_SEARCH_BYNICK);
    seller.sinfo.wstrNickName = name;
    Ask(std::move(seller), SM_AUCTION_SEARCH_BYNICK);
    player.world.Send(
        About(LOBBY_CM_PARTY_INVITE_OUTSERVER, &Request_Party_Invite_OutServer::nickName, name));
    // The invitation has to arrive at Bori's own client, which shows that the name led to him and
    // not merely to an answer for the sender.
    other.world.Await(LOBBY_SM_PARTY_INVITE_OUTSERVER);
  }
}

TEST_F(People, TakeOnlyNamesThatNobodyConfuses) {
  // Nine refusals come before the one change that succeeds. If each refusal used up a ticket, two
  // wouldn't last that long.
  for (int i = 0; i < 2; ++i) GiveNameTicket(*Client().player);
  // U+3164 counts as a letter in Unicode but looks like a blank, so it could make two names seem
  // alike. Ninealong has nine letters, B has one, and bORI differs from Bori only in its capitals.
  const std::pair<std::string, Refusal> heroNames[]{
      {"B", Refusal::WrongNickname},          {"Ninealong", Refusal::WrongNickname},
      {"Cora ", Refusal::WrongNickname},      {"Co ra", Refusal::WrongNickname},
      {"Co\u3164ra", Refusal::WrongNickname}, {"aBadWord", Refusal::ProhibitedWord},
      {"나쁜말", Refusal::ProhibitedWord},    {"bORI", Refusal::NicknameTaken},
      {"Veteran", Refusal::NicknameTaken}}; // the hero has that name already
  for (const auto& [name, refusal] : heroNames) EXPECT_EQ(RefusalOf(NewName(name)), refusal) << name;
  // The only hero whose name this resembles is the one who asks, so new capitals are allowed,
  // while the unchanged name above is refused.
  Ask(NewName("VETERAN"), SM_HERO_NICKNAME_CHANGE);

  // The test founds no guild, so eMBERS collides with one that exists from the start, again
  // whatever the capitals are.
  const std::pair<std::string, Refusal> guildNames[]{
      {"   ", Refusal::WrongGuildName},         {"Lions ", Refusal::WrongGuildName},
      {"Li\u3164ons", Refusal::WrongGuildName}, {"L", Refusal::WrongGuildName},
      {"BadWords", Refusal::ProhibitedWord},    {"eMBERS", Refusal::GuildNameTaken}};
  for (const auto& [name, refusal] : guildNames) {
    Request_Guild_Regist founding(CM_GUILD_REGIST);
    founding.m_GuildRegist = {.name = name, .markId = 1, .joinType = "M", .introduction = {}, .notice = {}};
    EXPECT_EQ(RefusalOf(founding), refusal) << name;
  }
}

TEST_F(People, StayInPartiesAndBlockListsUnderTheirNewNames) {
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, Bori()));
  player.EnterChat();
  Request_ChatBlockUserRegist block(Chat_CM_Protocol::CM_CHAT_BLOCK_USER_REGIST);
  block.info.block_nick = "Bori";
  player.chat.Send(block);
  player.chat.Await<Receive_ChatBlockUserRegist>(Chat_SM_Protocol::SM_CHAT_BLOCK_USER_REGIST);
  Wait(2);

  GiveNameTicket(*Bori());
  other.world.Send(NewName("Cora"));
  other.world.Await(SM_HERO_NICKNAME_CHANGE);
  // The player has asked for nothing since the rename. The server itself must send him the list
  // with the new name.
  EXPECT_THAT(
      player.chat.Await<Receive_ChatBlockUserInfo>(Chat_SM_Protocol::SM_CHAT_BLOCK_USER_INFO).listInfo,
      ElementsAre(Field(&CSPACKET_CHAT_BLOCK_USER::block_nick, "Cora")));
  Wait(2);
  EXPECT_EQ(player.world.Await<Receive_PartyMemberInfo>(SM_PARTY_MEMBERINFO).info.nickName, "Cora");

  // An old chat line still names him Bori. Another player who takes that name or his present one isn't
  // blocked.
  player.chat.Send(block);
  player.chat.Await<CHAT::Receive_Error>(Chat_SM_Protocol::SM_ERROR);
  // The withdrawal has to empty the list as well, or a newcomer who calls himself Cora would be
  // blocked in his place.
  other.world.Send(Request_AccountWithdrawal(CM_ACCOUNT_WITHDRAWAL));
  EXPECT_THAT(
      player.chat.Await<Receive_ChatBlockUserInfo>(Chat_SM_Protocol::SM_CHAT_BLOCK_USER_INFO).listInfo,
      IsEmpty());
}

TEST_F(People, OfOlderFilesGetTheLevelOfTheirHome) {
  constexpr std::int32_t swordsman = 10101001;
  const auto bot = std::make_shared<practice::Player>(1);
  bot->hasClient = false;
  bot->nickname = "Alwin";
  bot->heroes.push_back(practice::NewHero(swordsman));
  bot->Choose(swordsman);
  practice::Dress(*bot); // as after each restart
  // SetHome is told no place, so the bot has to stand in one before the call. He leaves again
  // afterwards, because the test is about his return.
  practice::BringTo(server.world, *Client().place, bot, {100, 100});
  practice::SetHome(server.world, *bot);
  server.world.Leave(*Client().place, bot);
  server.realm.bots.push_back(bot);
  server.world.botCount = 1;
  server.world.HasReturned();
  // No update has run since HasReturned, so the level must come from that call and not from a
  // player's visit.
  EXPECT_EQ(bot->Leader().Level(), 27) << "before a player has been there";
  EXPECT_GT(practice::equipmentTable.Row(bot->Leader().bag.WornOn(ItemKind::WEAPON).itemID).grade, 1);
  // Only now does the world get time to bring the bot back, and he has to appear in the place that
  // was made his home.
  Wait(1);
  EXPECT_EQ(server.world.PlaceOf(*bot), Client().place);
}

TEST_F(People, AreGoneWithTheirAccount) {
  const TemporaryFolder folder;
  const auto file = folder.path / "memory.sqlite";
  ASSERT_TRUE(server.RememberIn(file, {}));
  const auto self = Client().player;
  const auto guild = practice::FoundGuild(server.world, "Lions", self);
  practice::AddApplicant(server.world, *guild, Bori());
  ASSERT_TRUE(practice::JoinParty(server.world, self, Bori()));
  practice::AskToBeFriends(server.world, self, Bori());
  other.world.Send(About(CM_FRIEND_ACCEPT, &Request_FriendAccept::nickName, std::string("Veteran")));
  other.world.Await(SM_FRIEND_ACCEPT);
  EXPECT_THAT(FriendsOf(player), testing::SizeIs(1));
  practice::PostNote(server.world, *Bori(), *self, "Hail!");
  EXPECT_EQ(SenderOfNote(), "Bori");
  // Bori's states must have reached the file before he withdraws, or the check at the end would
  // find nothing to miss.
  Wait(practice::Memory::interval + 1);

  // The key has to be read now, since Bori() relies on the account that is about to go.
  const std::string key = std::to_string(Bori()->key);
  other.world.Send(Request_AccountWithdrawal(CM_ACCOUNT_WITHDRAWAL));
  other.world.Await(SM_ACCOUNT_WITHDRAWAL);
  EXPECT_THAT(FriendsOf(player), IsEmpty());
  EXPECT_THAT(guild->applicants, IsEmpty());
  EXPECT_FALSE(practice::PartyOf(*self));
  EXPECT_FALSE(server.realm.IsTaken(1, "Bori"));
  EXPECT_EQ(SenderOfNote(), "(Bori)"); // no answer can reach a stranger who takes that name
  // The memory holds the file open, and it must let go of it before the test can open the file
  // itself.
  server.memory.reset();
  // The blank before the key keeps longer numbers apart: for key 2, an owner that ends with " 12"
  // doesn't match " 2".
  for (const auto& [owner, states] : practice::SaveFile::Open(file)->TakeOwners())
    EXPECT_FALSE(owner.ends_with(" " + key)) << owner;
}
