/*
 * Plays a party from the first invitation to the last farewell, with three bots and sometimes a
 * neighbour who has a connection of his own. The state lives twice, in the server's world and in
 * the client's Party, and the tests change one side and wait for the other. Some call practice
 * functions or send requests so that the server spreads the news; others give the client a single
 * message with Handle, which leaves the server's world as it was. Bots answer by the mood set for
 * the world, and Misbehave refuses a request or loses an answer.
 */
#include "practice/world/party/party.h"
#include "app/developer/look_check.h"
#include "core/global_util.h"
#include "engine/widgets/button.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/tap_guard.h"
#include "engine/widgets/tap_target.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_party_move_alarm.h"
#include "features/party/ui_party_move_answer_box.h"
#include "features/popups/question_popups.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/social/party.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/event_delegate.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using practice::Mood;

// Three bots walk in the veteran's town.
class PartyTest : public TownGame {
 protected:
  // The constructor runs before SetUp, so the bots are already wanted when the town starts.
  PartyTest() { server.world.botCount = 3; }

  static UI_Party_mmo& Panel() { return *UI_Party_mmo::instance; }
  static Party& TheParty() { return ThisHero().Of<Party>(); }
  practice::Player& Person(int index) { return *server.world.realm.bots[index]; }
  // Joins the first bots on the server and waits until the client agrees. Count leaves out the
  // player himself: one bot gives 1, and a player alone has 0.
  bool JoinedBy(int people) {
    for (int i = 0; i < people; ++i)
      practice::JoinParty(server.world, Client().player, server.world.realm.bots[i]);
    return InTime([people] { return TheParty().Count() == people; });
  }
  // The first member goes to that region.
  void PersonGoesTo(std::uint32_t region) {
    // Only the client is told; on the server the bot stays where he is. Region 2100 is the
    // player's town, so any other region makes him absent.
    Receive_PartyMemberInfo moved(SM_PARTY_MEMBERINFO);
    moved.info = {Person(0).key, Person(0).nickname, Person(0).leader, 1, region, 5};
    Handle(moved);
  }
  void PersonCalls() {
    Receive_PartyCalled call(SM_PARTY_HELP);
    call.info.partyUserKey = Person(0).key;
    Handle(call);
  }
  // Only for popups with one button; questions with two have other paths and are tapped directly.
  static void Confirm() {
    TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
    Frame(3);
  }
  // Turns the bar's share into a whole percentage, cutting off the rest: 0.5 gives 50.
  static int Health(int slot) {
    return static_cast<int>(
        100 * FindShown(fmt::format("Party_{}/Object/HP_Gauge", slot))->Get<ProgressBar>()->Value());
  }
};

TEST_F(PartyTest, AMatchFillsThePlacesAndTheLastOneWhoStaysIsAlone) {
  Tap("btn_party");
  Wait(0.5);
  Tap("btn_party_auto");
  Frame(3);
  EXPECT_TRUE(IsShown("PartyAlarm/Info"));
  ASSERT_TRUE(InTime([] { return TheParty().IsFull(); }));
  EXPECT_FALSE(IsShown("PartyAlarm/Info"));
  EXPECT_TRUE(TheParty().IsHost());
  Wait(1);
  // The third row has its health too, so the values of all who joined have arrived.
  EXPECT_EQ(Health(2), 100);

  // The hero whose menu is open may leave before the player decides.
  Tap("Party_1/Object");
  Tap("Party_1/Depor");
  // The name is kept because rows move up when somebody leaves.
  const std::string removed = TextAt("Party_1/Object/txt_name");
  // The first row leaves while the question about the second is open. The confirmed removal must
  // hit the person who was chosen, not whoever stands in that row now: of three, one leaves and
  // one is removed, so one stays.
  practice::LeaveParty(server.world,
                       server.world.realm.FindPlayer(Person(0).world, TextAt("Party_0/Object/txt_name")),
                       ePARTYLEAVE_TYPE::LEAVE);
  Frame(5);
  TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  ASSERT_TRUE(InTime([] { return TheParty().Count() == 1; }));
  for (const PartyMemberInfo& member : TheParty().Members()) EXPECT_NE(member.nickName, removed);

  // Leaving the last partner ends the party as a whole, not just its list.
  Tap("btn_party_exile");
  Confirm();
  ASSERT_TRUE(InTime([] { return !TheParty().IsJoined(); }));
  EXPECT_EQ(TheParty().Count(), 0);
}

TEST_F(PartyTest, TheLeaderKeepsTheLeadUnderANewName) {
  ASSERT_TRUE(JoinedBy(1));
  // The lead is known by name as well, so a new name has to reach both the own entry and the
  // host's name.
  Receive_Hero_NickName_Change change(SM_HERO_NICKNAME_CHANGE);
  change.wstrNewNickName = "Bori";
  Handle(change);
  EXPECT_EQ(TheParty().Own().nickName, "Bori");
  EXPECT_EQ(TheParty().HostName(), "Bori") << "or the next scene announces a new leader";
}

TEST_F(PartyTest, TheLeadIsOneForAllWhoTellOfIt) {
  ASSERT_TRUE(JoinedBy(2));
  Tap("btn_party");
  Wait(0.5);
  // Looks at the mark in a row, so the test covers what the player sees and not only the stored
  // leader.
  const auto lead = [](const char* slot) { return IsShown(std::string(slot) + "/Object/spt_host"); };
  Receive_Party_Delegate change(LOBBY_SM_PARTY_DELEGATE);
  change.partyMemberKey = Person(1).key;
  Handle(change);
  EXPECT_FALSE(TheParty().IsHost());
  EXPECT_TRUE(lead("Party_1") && !lead("Party_0"));

  // The first member returns after the lead has passed to the second; his return must not move the
  // mark.
  Receive_Party_Member_CheckIN back(LOBBY_SM_PARTY_MEMBER_CHECKIN);
  back.partyMemberKey = Person(0).key;
  back.regionCode = 2100;
  Handle(back);
  EXPECT_TRUE(lead("Party_1") && !lead("Party_0"));

  // The message names the player as the one who leaves and also a new leader. Being removed must
  // win: the party is gone for him, and he is told why.
  Receive_Party_Leave_Lobby leave(LOBBY_SM_PARTY_LEAVE);
  leave.reson = ePARTYLEAVE_TYPE::REJECT;
  leave.partyMemberKey = Client().player->key;
  leave.newMasterKey = Person(0).key;
  Handle(leave);
  EXPECT_FALSE(TheParty().IsJoined());
  EXPECT_EQ(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"),
            Text("IDS_Party_Alert_Popup_07"));
}

TEST_F(PartyTest, WhoIsAwayCanBeFollowedAndWhoIsOfflineOnlyRemoved) {
  ASSERT_TRUE(JoinedBy(2));
  Tap("btn_party");
  PersonGoesTo(2001);
  EXPECT_TRUE(IsShown("Party_0/Object/txt_away"));
  // Offline is different from elsewhere: the row loses both its health bar and the note that he is
  // away.
  Receive_Party_Member_CheckOUT gone(LOBBY_SM_PARTY_MEMBER_CHECKOUT);
  gone.partyMemberKey = Person(1).key;
  Handle(gone);
  EXPECT_FALSE(IsShown("Party_1/Object/txt_away"));
  EXPECT_FALSE(IsShown("Party_1/Object/HP_Gauge"));

  Tap("Party_1/Object");
  // Reads the button itself, since one that can't be used is still on the screen.
  const auto isUsable = [](const char* button) {
    return FindShown(std::string("Party_1/") + button)->Get<Button>()->Touchable();
  };
  EXPECT_TRUE(isUsable("Depor"));
  for (const char* button : {"Move", "Call", "Mandate"}) EXPECT_FALSE(isUsable(button));
  // A cover lies over the unusable button and takes the tap, to tell the reason.
  Tap("Party_1/Move/Cover");
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_WhyNot_Away"));
  // A second tap on the same row closes its menu, which frees the screen for the first member's.
  Tap("Party_1/Object");
  EXPECT_FALSE(IsShown("Party_1/Move"));

  // Following somebody to another region costs one ticket, and only after the price is confirmed.
  const int tickets = GameItem::instance->GetItemAmount_UniqueID(teleportTicket);
  Tap("Party_0/Object");
  Tap("Party_0/Move");
  TapWhenShown("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  EXPECT_TRUE(
      InTime([&] { return GameItem::instance->GetItemAmount_UniqueID(teleportTicket) == tickets - 1; }));
}

TEST_F(PartyTest, ACallWithoutATicketOffersTheShop) {
  ASSERT_TRUE(JoinedBy(1));
  // Takes away as many tickets as the bag holds, so exactly none are left whatever the start was.
  practice::ChangeItems(server.world, Client(), teleportTicket,
                        -Client().player->Leader().bag.Count(teleportTicket));
  PersonGoesTo(2001);
  PersonCalls();
  TapWhenShown("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  // Instead of a warp comes a popup, and its confirmation leads to the shop.
  Confirm();
  EXPECT_TRUE(InTime([] { return IsOpen(Page::Shop); }));
}

TEST_F(PartyTest, AMemberInSightIsReachedOnFoot) {
  ASSERT_TRUE(JoinedBy(1));
  Tap("btn_party");
  const int tickets = GameItem::instance->GetItemAmount_UniqueID(teleportTicket);
  Tap("Party_0/Object");
  Tap("Party_0/Move");
  Frame(3);
  // Both stand in the same region, so the hero walks and no price may be asked.
  EXPECT_FALSE(IsShown("UI_Popup_TowButton_Cost"));
  const auto isBeside = [this] {
    const auto figure = Figure(Person(0).nickname);
    // The distance is measured on the ground, by x and z, and a figure that isn't there counts as
    // not reached.
    return figure && DistanceTo(Hero(), figure->Object().Position().x, figure->Object().Position().z) < 6;
  };
  EXPECT_TRUE(Within(60, isBeside));
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(teleportTicket), tickets);
}

TEST_F(PartyTest, NoTicketIsOfferedToAPlaceWithItsOwnEntrance) {
  ASSERT_TRUE(JoinedBy(1));
  Tap("btn_party");
  // Each region is paired with the text of its name, which the message must contain instead of an
  // offer to warp.
  const std::pair<std::uint32_t, const char*> places[] = {
      {3001, "IDS_Scene_9"}, {3002, "IDS_Scene_17"}, {3003, "IDS_Dungeon_9"}, {3004, "IDS_Dungeon_25"}};
  for (const auto& [region, place] : places) {
    SCOPED_TRACE(region);
    PersonGoesTo(region);
    PersonCalls();
    Frame(3);
    EXPECT_FALSE(IsShown("UI_Popup_TowButton_Cost"));
    EXPECT_EQ(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"),
              Text("IDS_Party_Called_Entrance", Person(0).nickname, Text(place)));
    // Closes the popup, or the next round would read the text of this one.
    Confirm();
  }
}

TEST_F(PartyTest, ACallIsHeardInTheGuildLobbyWithoutAnOffer) {
  ASSERT_TRUE(JoinedBy(1));
  practice::RunDebugCommand(server.world, "guild-leader");
  practice::RunDebugCommand(server.world, "guild-lobby");
  const auto isThere = [] {
    // The scene type alone isn't enough: the hero has to stand there before a call can be tested.
    return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY && Hero();
  };
  ASSERT_TRUE(Within(20, isThere));
  Wait(1);
  constexpr std::uint32_t meadow = 2001;
  PersonGoesTo(meadow);
  PersonCalls();
  EXPECT_TRUE(FindText(Text("IDS_Party_Called_Lobby", Person(0).nickname, Text("IDS_Scene_4"))));
  EXPECT_FALSE(IsShown("UI_Popup_TowButton_Cost"));
}

TEST_F(PartyTest, APartyThatEndedUnheardCanBeLeft) {
  ASSERT_TRUE(JoinedBy(1));
  // The server ends the party but its message is lost, so the client still believes in it. Leaving
  // once more must clear that belief, although the server has no such party any more.
  server.world.Misbehave({practice::Fault::Kind::missing, "LOBBY_SM_PARTY_LEAVE"});
  practice::LeaveParty(server.world, Client().player, ePARTYLEAVE_TYPE::LEAVE);
  Frame(5);
  ASSERT_TRUE(TheParty().IsJoined());
  Panel().OnClicked_Exile();
  Confirm();
  EXPECT_TRUE(InTime([] { return !TheParty().IsJoined(); }));
  // The search shows at once, before any answer; the refusal has to take it back.
  server.world.Misbehave({practice::Fault::Kind::denied, "LOBBY_CM_REQUEST_PARTY_MATCH"});
  Panel().OnClickBtn_RequestParty();
  EXPECT_TRUE(TheParty().IsSearching());
  EXPECT_TRUE(InTime([] { return !TheParty().IsSearching(); }));
}

TEST_F(PartyTest, WhoLeavesLooksForNobodyAnyMore) {
  ASSERT_TRUE(JoinedBy(1));
  // Searches and leaves in one go, then waits long enough for a partner to turn up if the search
  // were still running.
  const auto leave = [] {
    Panel().OnClickBtn_RequestParty();
    EXPECT_TRUE(TheParty().IsSearching());
    Panel().OnClicked_Exile();
    Confirm();
    Wait(5);
  };
  server.world.Misbehave({practice::Fault::Kind::denied, "LOBBY_CM_PARTY_LEAVE"});
  leave();
  // Still exactly one: the refused farewell keeps the partner, and the search, which ended with
  // the wish to leave, brought nobody new.
  EXPECT_EQ(TheParty().Count(), 1) << "he couldn't leave";
  leave();
  EXPECT_EQ(TheParty().Count(), 0);
}

TEST_F(PartyTest, AfterAnOutageItIsListedAsItIsNow) {
  ASSERT_TRUE(JoinedBy(2));
  // Kept in advance, because it is needed while the connection is closed.
  const auto player = Client().player;
  // The first outage changes nothing, while in the second the party ends unheard. After each, the
  // client must take over the server's list instead of trusting its own.
  for (const int members : {2, 0}) {
    Client().Close();
    if (members == 0) practice::LeaveParty(server.world, player, ePARTYLEAVE_TYPE::LEAVE);
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    Wait(5);
    EXPECT_EQ(TheParty().Count(), members);
  }
}

TEST_F(PartyTest, AStrangerWithTheNumberOfAMemberElsewhereIsNoMember) {
  ASSERT_TRUE(JoinedBy(1));
  constexpr std::uint32_t number = 987654;
  Receive_PartyMemberInfo moved(SM_PARTY_MEMBERINFO);
  moved.info = {.partyMemberKey = Person(0).key, .nickName = Person(0).nickname};
  moved.info.objectID = number;
  // An object number means something only within a region. In the own region 2100 the number is
  // enough to know the member; once he is in 2001, the same number here belongs to somebody else.
  for (const std::uint32_t region : {2100, 2001}) {
    moved.info.regionCode = region;
    Handle(moved);
    EXPECT_EQ(TheParty().Includes(number, "Stranger"), region == 2100);
  }
  // His name still identifies him, even with a number that isn't his.
  EXPECT_TRUE(TheParty().Includes(1, Person(0).nickname));
}

TEST_F(PartyTest, WhoHasThePlayersNumberElsewhereIsAMemberAllTheSame) {
  ASSERT_TRUE(JoinedBy(1));
  Receive_Party_MemberEnter enter(LOBBY_SM_PARTYMEMBERENTER);
  // The newcomer in region 2001 carries the number of the player's own hero. He must be counted as
  // a second member, yet not be taken for somebody who is here.
  enter.memberInfo = {99, "Ida", 10103001, 9, 2001, Hero()->objectID};
  Handle(enter);
  EXPECT_EQ(TheParty().Count(), 2);
  EXPECT_FALSE(TheParty().FindHere(Hero()->objectID));
}

TEST_F(PartyTest, AWishForAClassEndsWithTheFirstWhoHasIt) {
  constexpr std::uint32_t archer = 10103001;
  // Three taps on a place bring its wish to the archer, so two archers are wanted before the party
  // arrives.
  for (const int slot : {0, 2}) {
    for (int taps = 0; taps < 3; ++taps) Panel().OnChoiceClassMember(slot);
  }
  Receive_PartyInfo party(LOBBY_SM_PARTYINFO);
  party.partyInfo = {1, 1};
  // The player has key 1 and leads; the one who comes with him is an archer and fulfils one of the
  // two wishes.
  party.lst_info = {{1, "VETERAN", 10101001, 50, 2100, 0}, {2, "Ida", archer, 9, 2100, 5}};
  Handle(party);
  EXPECT_TRUE(TheParty().IsHost());
  // News of an unchanged leader refreshes the panel again and must not use up the second wish.
  Receive_Party_Delegate same(LOBBY_SM_PARTY_DELEGATE);
  same.partyMemberKey = 1;
  Handle(same);
  EXPECT_EQ(std::ranges::count(Panel().request_Job, archer, &PartyInfo_Request::table_id), 1);
  // The archer has taken place 0, so the wish that is left must stand in place 1 and not under a
  // member.
  EXPECT_EQ(Panel().request_Job[1].table_id, archer) << "in a free place";
}

TEST_F(PartyTest, ASearchGoesOnWithTheFirstPartnerAndOverAnOutageUntilItIsEnded) {
  Panel().OnClickBtn_RequestParty();
  ASSERT_TRUE(InTime([] { return TheParty().Count() == 1; }));
  // One partner doesn't fill the party, so the search has to go on.
  EXPECT_TRUE(TheParty().IsSearching());
  // From here nobody agrees, so the party can't fill and end the search during the outage.
  practice::MoodOf(server.world) = Mood::Refuses;
  Client().Close();
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  Wait(3);
  EXPECT_TRUE(TheParty().IsSearching());
  Panel().OnClickBtn_RequestParty();
  EXPECT_FALSE(TheParty().IsSearching());
  // The end of the search must reach the server before the bots agree again, or somebody could
  // still be matched.
  Frame(5);
  practice::MoodOf(server.world) = Mood::Agrees;
  Wait(5);
  EXPECT_EQ(TheParty().Count(), 1);
}

TEST_F(PartyTest, WhoIsInvitedByCardAndThenByNameCanAccept) {
  const auto host = Neighbour("Bori");
  // Two routes lead to the same question: the card names an object in this world, the other
  // request a nickname. The second must not spoil the first.
  Request_Party_Invite_InServer byCard(LOBBY_CM_PARTY_INVITE_INSERVER);
  byCard.destObjectId = Client().player->location.objectId;
  host->world.Send(byCard);
  Request_Party_Invite_OutServer byName(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  byName.nickName = Client().player->nickname;
  host->world.Send(byName);
  // With the guard on, a tap right after the question appears is ignored; a second later the same
  // tap accepts.
  TapGuard::isOn = true;
  ASSERT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
  Tap("btn_Accept");
  EXPECT_TRUE(IsShown("JoinParty/Member")) << "that tap was meant for something else";
  Wait(1);
  Tap("btn_Accept");
  EXPECT_TRUE(InTime([] { return TheParty().Count() == 1; }));
}

TEST_F(PartyTest, OnlyTheWantedClassComes) {
  ASSERT_TRUE(JoinedBy(1));
  // Steps through the classes until both free places want the third bot's. The loop relies on that
  // class being among the choices.
  for (const int slot : {1, 2}) {
    while (Panel().request_Job[slot].table_id != Person(2).leader) Panel().OnChoiceClassMember(slot);
  }
  // With equal classes the second bot would be welcome too, and the test would prove nothing.
  ASSERT_NE(Person(1).leader, Person(2).leader);
  Panel().OnClickBtn_RequestParty();
  Wait(10);
  EXPECT_EQ(TheParty().Count(), 2);
  EXPECT_EQ(TheParty().Members()[1].nickName, Person(2).nickname);
}

TEST_F(PartyTest, ANewInvitationDeclinesTheOpenOne) {
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "party-invitation"));
  ASSERT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
  // Adds both kinds of reply, since the route of the invitation decides which one is sent.
  const auto answers = [this] {
    return server.world.TimesReceived(LOBBY_CM_PARTY_INVITEREPLY_INSERVER) +
           server.world.TimesReceived(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER);
  };
  practice::RunDebugCommand(server.world, "party-invitation"); // the same player invites him again
  Frame(3);
  // A repeated invitation by the same player keeps the question open, with no answer yet.
  EXPECT_EQ(answers(), 0);
  Receive_Party_Invite_OutServer second(LOBBY_SM_PARTY_INVITE_OUTSERVER);
  second.partyInviteKey = 999;
  second.nickName = "Stranger";
  Handle(second);
  EXPECT_EQ(TextAt("JoinParty/Member/lbl_Text"), Text("IDS_Party_Invite_Message", "Stranger"));
  // Exactly one answer: the older invitation is declined, while the new one still waits for the
  // player.
  EXPECT_TRUE(InTime([&] { return answers() == 1; }));
  ExpectGoodLooks();
}

TEST_F(PartyTest, AnInvitationBehindAWindowIsShownOverIt) {
  ::Open(Page::Friends);
  Frame(5);
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "party-invitation"));
  // The window hides the question, so its text is repeated as a tooltip above it.
  ASSERT_TRUE(InTime([] { return IsShown("UI_Tooltip"); }));
  EXPECT_EQ(TextAt("UI_Tooltip"), TextAt("JoinParty/Member/lbl_Text"));
  // It has to vanish first, or the next check would be met by the same tooltip.
  ASSERT_TRUE(InTime([] { return !IsShown("UI_Tooltip"); }));
  EXPECT_TRUE(InTime([] { return IsShown("UI_Tooltip"); })) << "it isn't repeated";
}

TEST_F(PartyTest, WhoIsInvitedAgainAfterAMinuteCanStillAccept) {
  const auto host = Neighbour("Bori");
  Request_Party_Invite_OutServer request(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  request.nickName = Client().player->nickname;
  // The wait belongs to the loop's step and follows each request: they are sent at 0 and 61
  // seconds, and the tap comes at about 122. The second request must therefore have renewed the
  // question.
  for (int time = 0; time < 2; ++time, Wait(61)) host->world.Send(request);
  ASSERT_TRUE(IsShown("JoinParty/Member"));
  Tap("btn_Accept");
  EXPECT_TRUE(InTime([] { return TheParty().Count() == 1; }));
}

TEST_F(PartyTest, AnInvitationThatHasRunOutIsReplacedByTheNext) {
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "party-invitation"));
  ASSERT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
  // A second more than a minute, so the first invitation has run out before the next is sent.
  Wait(61);
  const auto host = Neighbour("Bori");
  Request_Party_Invite_OutServer request(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  request.nickName = Client().player->nickname;
  host->world.Send(request);
  ASSERT_TRUE(
      InTime([] { return TextAt("JoinParty/Member/lbl_Text") == Text("IDS_Party_Invite_Message", "Bori"); }));
  Tap("btn_Accept");
  EXPECT_TRUE(InTime([] { return TheParty().Count() == 1; }));
}

TEST_F(PartyTest, WhoLeavesTheSceneDeclinesFirst) {
  const auto host = Neighbour("Bori");
  Request_Party_Invite_InServer request(LOBBY_CM_PARTY_INVITE_INSERVER);
  request.destObjectId = Client().player->location.objectId;
  host->world.Send(request);
  ASSERT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
  practice::SendRegionWarp(server.world, Client(), 2001, {100, 100});
  Wait(1);
  EXPECT_FALSE(IsShown("JoinParty/Member"));
  // The host must hear a no, which is 0, instead of waiting for a player who has gone.
  EXPECT_EQ(host->world.Await<Receive_Party_InviteReply_InServer>(LOBBY_SM_PARTY_INVITEREPLY_INSERVER).reply,
            0);

  ASSERT_TRUE(InTime([] { return FieldHero() && IsShown("btn_party"); }));
  // Now the player is in a field, where the reply has to use another message id than in town.
  Request_Party_Invite_OutServer byName(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  byName.nickName = Client().player->nickname;
  host->world.Send(byName);
  ASSERT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
  practice::SendRegionWarp(server.world, Client(), 2100, {100, 100});
  Wait(1);
  EXPECT_EQ(server.world.TimesReceived(FIELD_CM_PARTY_INVITEREPLY_OUTSERVER), 1) << "with the field's id";
}

TEST_F(PartyTest, ALostConnectionDeclines) {
  const auto host = Neighbour("Bori");
  Request_Party_Invite_OutServer request(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  request.nickName = Client().player->nickname;
  host->world.Send(request);
  ASSERT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
  // The outage comes while the question is open. The host gets a no, and the question must not be
  // left on the screen after the return.
  Client().Close();
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  EXPECT_EQ(
      host->world.Await<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER).reply, 0);
  EXPECT_TRUE(InTime([] { return !IsShown("JoinParty/Member"); }));
}

TEST_F(PartyTest, WhoChoosesAnotherHeroDeclines) {
  const auto host = Neighbour("Bori");
  Request_Party_Invite_OutServer request(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  request.nickName = Client().player->nickname;
  // Takes the next reply that reaches the host, so each call belongs to the request sent just
  // before it.
  const auto replyToHost = [&host] {
    return host->world.Await<Receive_Party_InviteReply_OutServer>(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER).reply;
  };
  host->world.Send(request);
  ASSERT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
  RunMenuEntry(eEventDelegate::CHARACTER_CHANGE);
  EXPECT_EQ(replyToHost(), 0);
  // Counted by what the server received, so it can't have made up the no by itself.
  EXPECT_EQ(server.world.TimesReceived(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER), 1) << "by the client";
  ASSERT_TRUE(InTime([] { return IsShown("Classes/Class2"); }));
  const auto isAway = static_cast<int>(practice::Refusal::PartnerIsAway);
  host->world.Send(request);
  EXPECT_EQ(replyToHost(), isAway) << "he can't see the question";
  // Going back doesn't make him reachable at once: until the hero stands in town, invitations are
  // still refused for him.
  CommonMethod::GoPreScene();
  host->world.Send(request);
  EXPECT_EQ(replyToHost(), isAway) << "he is loading the town";
  ASSERT_TRUE(InTime([] { return Hero() != nullptr; }));
  host->world.Send(request);
  EXPECT_TRUE(InTime([] { return IsShown("JoinParty/Member"); }));
}

TEST_F(PartyTest, ACardInvitesAndTheAnswerIsTold) {
  // The refusal comes first, so the count is 0 there and 1 after the agreement.
  const struct {
    Mood mood;
    int members;
  } cases[] = {{Mood::Refuses, 0}, {Mood::Agrees, 1}};
  for (const auto& [mood, members] : cases) {
    practice::MoodOf(server.world) = mood;
    const std::uint32_t person = Person(0).location.objectId;
    UI_WorldMap::instance->OpenPlayerInfo_Simple(person, 100);
    // Opened twice on purpose: the second card must replace the first, so that none is left after
    // the tap.
    UI_WorldMap::instance->OpenPlayerInfo_Simple(person, 100);
    Frame(2);
    EXPECT_EQ(TextAt("Panel_PlayerInfo_Simple/lbl_Name"), Person(0).nickname);
    ExpectGoodLooks();
    Tap("btn_JoinParty");
    Wait(2);
    EXPECT_FALSE(UI_WorldMap::instance->Object().Find("UI/Common/Panel_PlayerInfo_Simple"));
    EXPECT_EQ(TheParty().Count(), members);
  }
  // The player's own number must not open a card, since he can't invite himself.
  UI_WorldMap::instance->OpenPlayerInfo_Simple(Client().player->location.objectId, 1);
  Frame();
  EXPECT_FALSE(UI_WorldMap::instance->Object().Find("UI/Common/Panel_PlayerInfo_Simple"));
}

TEST_F(PartyTest, AMoveEndsInEachOfItsWaysAndLeavesTheHeroFree) {
  ASSERT_TRUE(JoinedBy(2));
  const Vec3 gate = practice::portalTable->GetData(101)->startPos;
  const auto ask = [&](Mood mood) {
    practice::MoodOf(server.world) = mood;
    // Puts the hero at the gate on the server, so that the request to warp comes from the right
    // place.
    Client().player->location.position = {gate.x, gate.z};
    SendRequest(Request_MapPortalWarp(LOBBY_CM_MAP_PORTALWARP));
    ASSERT_TRUE(InTime([] { return UI_PartyMove_Alarm::IsMoving(); }));
    // The hero isn't bound by the warp while the others are still being asked.
    EXPECT_FALSE(Hero()->GetIsWarp());
    EXPECT_TRUE(IsShown("PartyAnswers/Frame"));
    Tap("btn_alarm");
    Frame(2);
    EXPECT_FALSE(IsShown("PartyAnswers/Frame"));
    Tap("btn_alarm"); // folding and unfolding the panel doesn't change the answer
    Frame(2);
    // Cancelling the box must not end the move of the one who started it; it ends by the answers
    // or by time.
    UI_PartyMove_AnswerBox::instance->OnClicked_Cancel();
    Frame(2);
    EXPECT_TRUE(UI_PartyMove_Alarm::IsMoving());
  };
  ask(Mood::Refuses);
  ASSERT_TRUE(InTime([] { return !UI_PartyMove_Alarm::IsMoving(); }));
  // Nobody answers and the connection breaks, so only the end of the waiting time can free the
  // client; 62 seconds are enough for that.
  ask(Mood::IsSilent);
  Client().Close();
  TapWhenShown("UI_PopupExit/Frame/Left"); // reconnects
  Wait(62);
  EXPECT_FALSE(UI_PartyMove_Alarm::IsMoving());
  EXPECT_FALSE(Hero()->GetIsWarp());
  ask(Mood::Agrees);
  ASSERT_TRUE(InTime([] { return FieldHero() && IsShown("btn_party"); }));
  Wait(1);
  EXPECT_EQ(TheParty().Count(), 2);
  EXPECT_FALSE(UI_PartyMove_Alarm::IsMoving());
  Tap("btn_party");
  Wait(1);
  // After the shared warp the second member's health must be known again in the new scene.
  EXPECT_EQ(Health(1), 100);
}

TEST_F(PartyTest, NobodyWaitsForWhoHasLeft) {
  ASSERT_TRUE(JoinedBy(2));
  practice::MoodOf(server.world) = Mood::IsSilent;
  const Vec3 gate = practice::portalTable->GetData(101)->startPos;
  Client().player->location.position = {gate.x, gate.z};
  SendRequest(Request_MapPortalWarp(LOBBY_CM_MAP_PORTALWARP));
  ASSERT_TRUE(InTime([] { return UI_PartyMove_Alarm::IsMoving(); }));
  for (const bool isMoving : {true, false}) {
    // The bool is the index: true removes bot 1, and bot 0 is still awaited; false removes bot 0,
    // and with nobody left to ask the move ends.
    practice::LeaveParty(server.world, server.world.realm.bots[isMoving], ePARTYLEAVE_TYPE::REJECT);
    Frame(5);
    EXPECT_EQ(UI_PartyMove_Alarm::IsMoving(), isMoving);
  }
}

TEST_F(PartyTest, AMemberIsAskedOnceAndTheNoticeGoesWithTheMove) {
  ASSERT_TRUE(JoinedBy(2));
  practice::MoodOf(server.world) = Mood::IsSilent;
  for (const bool answers : {true, false}) {
    // The player's own warp is pending when the party's question comes; the question must cancel
    // it, or the hero would stay bound.
    Hero()->SetIsWarp(true, static_cast<int>(LOBBY_CM_MAP_PORTALWARP)); // the player wanted to warp, too
    ASSERT_TRUE(practice::RunDebugCommand(server.world, "party-move"));
    ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_OneButton"); }));
    EXPECT_THAT(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"),
                testing::StartsWith(Person(0).nickname));
    Wait(0.5);
    ExpectGoodLooks("UI_TitlePopup_OneButton");
    EXPECT_FALSE(Hero()->GetIsWarp());
    EXPECT_FALSE(IsShown("PartyAnswers/Frame"));
    if (answers) {
      // A window is open when he agrees. It has to close, because the list of answers lies behind
      // it.
      Open(Page::Friends);
      Confirm();
      EXPECT_FALSE(IsWindowOpen()) << "he couldn't see the answers";
      EXPECT_TRUE(IsShown("PartyAnswers/Frame"));
      Tap("PartyAnswers/Frame/Action/Cancel/spt_bg");
    } else {
      // In the second round another member refuses before the player has answered. His notice must
      // go without a tap, and a tooltip gives the reason.
      Receive_PortalWarp_PartyMove_Reply refusal(SM_PORTAL_PARTYMOVE_REPLY);
      refusal.objectID = Person(1).location.objectId;
      Handle(refusal);
      EXPECT_FALSE(IsShown("UI_TitlePopup_OneButton"));
      EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip") == Text("IDS_Party_Msg_Reject"); }));
    }
    EXPECT_TRUE(InTime([] { return !UI_PartyMove_Alarm::IsMoving(); }));
  }
}

TEST_F(PartyTest, TheBoardListsPartiesAndKeepsTheOwnOne) {
  Tap("btn_party");
  Wait(0.5);
  // Putting up an entry makes the server send the list, which must be stored without opening the
  // board.
  PutOnBoard("Wolves", NoCallbacks());
  Frame(5);
  EXPECT_FALSE(IsShown("UI_PartyList/Frame")) << "the own entry comes unseen";
  // One entry for each player: the button stays unusable while his own is on the board.
  EXPECT_FALSE(FindShown("btn_party_make")->Get<Button>()->Touchable());
  Tap("btn_party_list");
  ASSERT_TRUE(InTime([] { return IsShown("UI_PartyList/Frame"); }));
  const auto board = UI_WorldMap::instance->GetPartyList();
  EXPECT_TRUE(board->myBoardID);
  // Asks for the list and closes at once, so the answer meets a closed board and must not open it
  // again.
  board->OnRequest_Refresh();
  board->OnClicked_Close();
  Frame(5);
  EXPECT_FALSE(IsShown("UI_PartyList/Frame")) << "the answer comes too late";
  Tap("btn_party_list");
  ASSERT_TRUE(InTime([] { return IsShown("UI_PartyList/Frame"); }));
  ExpectGoodLooks();
  // The own entry goes first, so the tap on the list below reaches another party's entry, and
  // joining it closes the board.
  Tap("Top_Border/Delete");
  Confirm();
  ASSERT_TRUE(InTime([] { return !UI_WorldMap::instance->GetPartyList()->myBoardID; }));
  Tap("UI_PartyList/Frame/List_Group/Grid/UI_PartyList_Frame(Clone)/Frame");
  ASSERT_TRUE(InTime([] { return TheParty().Count() == 1; }));
  EXPECT_FALSE(IsShown("UI_PartyList/Frame"));
}

} // namespace
