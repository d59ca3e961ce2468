/*
 * Tests the window of friends from both ends: taps go through the practice server, where bots and
 * neighbours ask and answer, while rarer states are made by handing finished messages straight to
 * the client. The window draws on the account's FriendData, which outlives it, so many tests close
 * the window and look at the data or open it again. Requests, friends, recommendations and, in the
 * edition KW, referrals each have their own page, which must be shown before its rows can be
 * tapped.
 */
#include "protocol/social/friends.h"
#include "core/helpers/dates.h"
#include "core/settings/game_option.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/scroll_view.h"
#include "features/chat/chatting_manager.h"
#include "features/friends/ui_friend.h"
#include "features/party/ui_party_mmo.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/records_of.h"
#include "practice/world/debug_commands.h"
#include "practice/world/friends/friends.h"
#include "practice/world/friends/referrers.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/widgets/dim_button.h"

using enum WorldMap_SM_Protocol;

namespace {

constexpr std::string_view yes = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo";

// The window of friends against the practice server, whose bots ask and answer.
class Friends : public TownGame {
 public:
  // The constructor runs before SetUp, so the number of bots is settled before the game is set up.
  Friends() { server.world.botCount = 4; }

  static void Open() {
    ::Open(Page::Friends);
    Frame(3);
    ASSERT_TRUE(UI_Friend::instance);
  }
  static void ShowPage(std::string_view tab) {
    Tap(tab);
    Frame(3);
  }
  static void Search(std::string_view name) {
    UI_Friend::instance->Object()
        .Find("Panel_Body/Body/WaitList/Search/Input")
        ->Get<InputField>()
        ->SetText(name);
    Tap("btn_Search");
    Frame(3);
  }
  void AskedByPerson() {
    practice::RunDebugCommand(server.world, "friend-request");
    Frame(3);
  }
  // Returns the live data of the account and not a copy, so a test can also clear it through this
  // reference.
  static FriendData& Known() { return ThisAccount().Of<FriendData>(); }
  // Names the bots of the player's own world in the order of the realm's list, leaving out those
  // of other worlds. A number beyond the last throws instead of reading past the end.
  std::string Person(std::size_t number) {
    std::vector<std::string> names;
    for (const auto& person : server.realm.bots) {
      if (person->world == Client().player->world) names.push_back(person->nickname);
    }
    return names.at(number);
  }
};

} // namespace

TEST_F(Friends, ARequestIsAcceptedAndTheFriendDeletedWhateverIsListedBehindTheQuestion) {
  AskedByPerson();
  EXPECT_TRUE(Known().HasNews());
  Open();
  EXPECT_TRUE(IsShown("MyList/descript"));
  EXPECT_TRUE(IsShown("img_FriendNotice"));
  ExpectGoodLooks("UI_Friend(Clone)");

  ShowPage("btn_FriendAdd");
  EXPECT_EQ(TextAt("WaitCountLabel"), "1/30");
  ExpectGoodLooks("UI_Friend(Clone)");
  Tap("btn_Approve");
  EXPECT_TRUE(InTime([] { return IsShown("WaitDescript") && Known().friends.size() == 1; }));
  Frame(3);
  // Accepting puts out the mark of the requests and lights that of the friends, as there is now a
  // new friend to look at.
  EXPECT_FALSE(IsShown("img_FriendNotice"));
  EXPECT_TRUE(IsShown("img_MyFriendNotice"));
  // Person(0) has just become a friend, so the first one recommended is the next bot.
  EXPECT_EQ(TextAt("Recommended/Scroll View/Grid/UI_FriendFoundListItem(Clone)/Main/Info/Name"), Person(1));

  ShowPage("btn_FriendList");
  EXPECT_EQ(TextAt("Main/Info/Name"), Person(0));
  EXPECT_EQ(TextAt("Main/State"), Text("Main_Online"));
  // Being blocked takes precedence over being online, so the same friend now shows another state.
  // ShowLists redraws the rows, since the blacklist is changed from outside the window.
  ChattingManager::instance->SetBlackList(Person(0), 1);
  UI_Friend::instance->ShowLists();
  EXPECT_EQ(TextAt("Main/State"), Text("IDS_Chat_Blocked"));
  EXPECT_EQ(TextAt("Info/info_value"), "1/100");
  EXPECT_FALSE(Known().HasNews());
  Tap("MyList/ScrollView/Table/UI_FriendListItem(Clone)/Main");
  Wait(0.4);
  ExpectGoodLooks("UI_Friend(Clone)");
  Tap("Sub/Buttons/btn_Delete");
  Frame(3);
  // The rows are drawn anew while the question is still open. The answer must nevertheless delete
  // the friend it was asked about, so it must not depend on the row that was tapped.
  UI_Friend::instance->ShowLists();
  Tap(yes);
  EXPECT_TRUE(InTime([] { return IsShown("MyList/descript"); }));
  EXPECT_TRUE(Known().friends.empty());
}

TEST_F(Friends, AnOpenListFollowsWhoGoes) {
  auto neighbour = Neighbour("Bori");
  practice::AskToBeFriends(server.world, Client("Bori").player, Client().player);
  Open();
  ShowPage("btn_FriendAdd");
  Tap("btn_Approve");
  EXPECT_TRUE(InTime([] { return Known().IsFriend("Bori"); }));
  ShowPage("btn_FriendList");
  // Gives back a condition and not a result, because InTime and Within have to ask again and again
  // until the text has changed.
  const auto isShownAs = [](const char* key) { return [key] { return TextAt("Main/State") == Text(key); }; };
  EXPECT_TRUE(InTime(isShownAs("Main_Online")));
  // Bori leaves here. For the first 5 seconds he still counts as online, and within the next 10
  // the row must change without the list being opened again.
  neighbour.reset();
  Wait(5);
  EXPECT_TRUE(isShownAs("Main_Online")()) << "he may only change scenes";
  EXPECT_TRUE(Within(10, isShownAs("IDS_Friend_JustLeft")));
}

TEST_F(Friends, ASearchShowsWhoIsFoundUntilHeIsAsked) {
  Open();
  ShowPage("btn_FriendAdd");
  Search(Person(1));
  EXPECT_EQ(TextAt("Found/Scroll View/Grid/UI_FriendFoundListItem(Clone)/Main/Info/Name"), Person(1));
  Tap("Found/Scroll View/Grid/UI_FriendFoundListItem(Clone)/Main/btn_Apply");
  Frame(3);
  // Once he has been asked, he leaves the results and the hint returns, so he cannot be asked
  // twice.
  EXPECT_TRUE(IsShown("SearchDescript"));
  EXPECT_TRUE(InTime([] { return Known().hasNewFriend; })); // the bot accepts
  AskedByPerson();
  EXPECT_EQ(TextAt("WaitCountLabel"), "1/30"); // a new request is listed at once

  // Somebody is found first, so that the search for "Nobody" has a row to remove.
  Search(Person(2));
  Search("Nobody");
  EXPECT_TRUE(IsShown("SearchDescript"));
  Search(""); // searches for an empty name, and then for the player's own
  // The player's own name exists on the server, yet he must not be offered himself as a friend.
  Search("Veteran");
  EXPECT_TRUE(IsShown("SearchDescript"));
}

TEST_F(Friends, OtherRecommendationsComeOnceAMinuteEvenIfTheWindowCloses) {
  Open();
  ShowPage("btn_FriendAdd");
  EXPECT_TRUE(IsShown("Recommended/Scroll View/Grid/UI_FriendFoundListItem(Clone)"));
  Tap("btn_Refresh");
  Frame(3);
  EXPECT_EQ(TextAt("RefreshBtnlabel"), "Again in 60 s");
  Back();
  EXPECT_FALSE(IsOpen(Page::Friends) || SupportManager::instance->IsPopup());
  // The minute goes on while the window is closed: of 60 seconds 30 are left on opening it again,
  // and another 31 are enough to end it.
  Wait(30);
  Open();
  ShowPage("btn_FriendAdd");
  EXPECT_EQ(TextAt("RefreshBtnlabel"), "Again in 30 s");
  Wait(31);
  EXPECT_EQ(TextAt("RefreshBtnlabel"), "Refresh");
  // Starts a new minute, so that there is one to forget. Clearing the data must end it, or the
  // next account would have to wait for the tap of the previous one.
  Tap("btn_Refresh");
  Back();
  Known() = {}; // as after a change of account
  Open();
  ShowPage("btn_FriendAdd");
  EXPECT_EQ(TextAt("RefreshBtnlabel"), "Refresh");
}

TEST_F(Friends, AnswersFindNoWindowAndNewsLightOnlyTheirOwnDot) {
  AskedByPerson();
  Open();
  ShowPage("btn_FriendAdd");
  Tap("btn_Approve");
  // The window is closed right after the tap, so the server's answer arrives when there is none to
  // update. The data must change all the same.
  Back();
  EXPECT_TRUE(InTime([] { return Known().requests.empty(); }));
  EXPECT_TRUE(InTime([] { return !Known().isFriendRequestsExistFromServer; }));
  // Results of a search that nobody waits for any more must be dropped without opening the window.
  Receive_FriendFind found(SM_FRIEND_FIND);
  found.m_list.resize(1);
  Handle(found);
  EXPECT_FALSE(UI_Friend::instance);

  Receive_FriendInfo away(SM_FRIEND_INFO);
  // 90061 seconds are 86400 + 3600 + 60 + 1, that is one day, one hour, one minute and a second,
  // which is left out of the text.
  away.m_list = {{.nickName = "Away",
                  .nCharacter = 10102001,
                  .nCharacterLevel = 7,
                  .nLastLogoffTime = static_cast<std::uint64_t>(CommonMethod::GetUtcTimeStamp()) - 90061}};
  Open();
  Handle(away);
  EXPECT_EQ(TextAt("Main/State"), "1 d 1 h 1 min ago");

  Back();
  // Only the client forgets its friends; the server still knows them. The empty list of requests
  // must therefore lead to Person(0) being known again, even without a window.
  Known().friends.clear();
  Receive_FriendRequestInfo waiting(SM_FRIEND_REQUEST_INFO); // sent at each entry
  Handle(waiting);
  EXPECT_TRUE(InTime([this] { return Known().IsFriend(Person(0)); }));
  practice::AskToBeFriends(server.world, Client().player,
                           server.realm.FindPlayer(Client().player->world, Person(1)));
  EXPECT_TRUE(InTime([this] { return Known().IsFriend(Person(1)); }));
}

TEST_F(Friends, ALongListKeepsItsPlaceAndItsOpenRowWhenTheServerSendsItAgain) {
  Receive_FriendInfo lists(SM_FRIEND_INFO);
  for (int i = 0; i < 30; ++i) {
    lists.m_list.emplace_back().nickName = fmt::format("Friend{}", i);
    lists.m_list.back().nCharacter = 10102001;
  }
  Open();
  Handle(lists);
  Frame(3);
  // Opens the first row, which is out of sight after scrolling to the end. The shorter list that
  // follows must keep both the place and this open row.
  Tap("MyList/ScrollView/Table/UI_FriendListItem(Clone)/Main");
  Wait(0.5);
  const auto list =
      UI_Friend::instance->Object().Find("Panel_Body/Body/MyList/ScrollView")->Get<ScrollView>();
  list->SetFraction({0, 1});
  Frame(3);
  lists.m_list.pop_back();
  Handle(lists);
  Wait(1);
  // The list has lost a row, so its end has moved a little; near the end is enough.
  EXPECT_GT(list->Fraction().y, 0.9f);
  EXPECT_TRUE(IsShown("UI_FriendListItem(Clone)/Sub/Buttons/btn_Delete"));

  // The open row belongs to a friend and not to a position. With another name in first place, the
  // row must be closed.
  lists.m_list.front().nickName = "Other";
  Handle(lists);
  Frame(3);
  EXPECT_FALSE(IsShown("UI_FriendListItem(Clone)/Sub/Buttons/btn_Delete"));
  ShowPage("btn_FriendAdd");
  ShowPage("btn_FriendList");
  Handle(lists);
  Frame(3);
  // Changing the page, unlike a new list from the server, does start at the top again.
  EXPECT_EQ(list->Fraction().y, 0);
}

// In the edition KW, referrals are marked among the friends, and have two pages. Bori has referred the
// player, and the player has referred Chae.
TEST_F(Friends, ReferralsAreListedInTheEditionKw) {
  // Both options are set before the window is opened, which then comes as UI_FriendKW instead of
  // UI_Friend.
  GameOption::instance->servermode = e_Server_Mode::KW;
  GameOption::instance->isShowP2EUI = true;
  const auto bori = Neighbour("Bori"), chae = Neighbour("Chae");
  // Lets the player name a referrer as one would by hand, by typing his number as text. The number
  // depends on the referrer's world and account, and the result tells whether the server accepted
  // it.
  const auto name = [this](practice::WorldClient& player, const practice::WorldClient& referrer) {
    const auto& account = *server.realm.accounts.at(referrer.accountId);
    return practice::NameReferrer(server.world, *player.player,
                                  fmt::to_string(practice::NumberOf(referrer.player->world, account)));
  };
  ASSERT_TRUE(name(Client(), Client("Bori")) && name(Client("Chae"), Client()));
  // Bori is already the player's referrer, so he cannot name the player as his own; two players
  // may not refer each other.
  EXPECT_FALSE(name(Client("Bori"), Client())) << "each the other's";
  practice::AskToBeFriends(server.world, Client("Bori").player, Client().player);
  Frame(3);
  Open();
  ShowPage("btn_FriendAdd");
  Tap("btn_Approve");
  EXPECT_TRUE(InTime([] { return Known().friends.size() == 1; }));
  ShowPage("btn_FriendList");
  EXPECT_EQ(TextAt("Main/referralObj/lbl"), "Referrer");
  ExpectGoodLooks("UI_FriendKW(Clone)");

  ShowPage("btn_ReferralList");
  // The path without "(Clone)" is the window's own row for the one who referred the player. Those
  // he has referred are copies, which the next path finds.
  EXPECT_EQ(TextAt("ReferralList/UI_FriendReferralListItem/Main/Info/Name"), "Bori");
  EXPECT_EQ(TextAt("UI_FriendReferralListItem(Clone)/Main/Info/Name"), "Chae");
  EXPECT_EQ(TextAt("Info/info_value"), "1/100");
  ExpectGoodLooks("UI_FriendKW(Clone)");
  ShowPage("btn_ReferrerList");
  EXPECT_EQ(TextAt("UI_ReferrerListItem(Clone)/Main/Info/Name"), "Chae");
  ExpectGoodLooks("UI_FriendKW(Clone)");
  const auto canInvite = [] {
    return FindObject("UI_ReferrerListItem(Clone)")->Find("Main/btn_Party")->Get<DimButton>()->IsAllowed();
  };
  Tap("UI_ReferrerListItem(Clone)/Main/btn_Party");
  // An invitation locks the button until it is answered, so that it is not sent twice; the refusal
  // below unlocks it.
  EXPECT_FALSE(canInvite());
  UI_Party_mmo::PartyJoinSuccess("Chae", 0); // Chae has declined
  EXPECT_TRUE(canInvite());
  Tap("ReferrerPageButton/Right");
  // The first button goes from 1 to 6, so the arrow moves on by five pages at once.
  EXPECT_EQ(TextAt("ReferrerPageButton/1/Label"), "6");
  Tap("ReferrerPageButton/3"); // ignored, because the page has just changed
  EXPECT_TRUE(IsShown("UI_ReferrerListItem(Clone)"));
  Wait(2.1);
  Tap("ReferrerPageButton/3");
  EXPECT_TRUE(InTime([] { return IsShown("ReferrerList/descript"); }));
  ShowPage("btn_FriendList");
  ShowPage("btn_ReferrerList");
  EXPECT_TRUE(IsShown("UI_ReferrerListItem(Clone)"));
  // Coming back to the page starts again at page 1, not at the empty one that was left.
  EXPECT_EQ(TextAt("ReferrerPageButton/1/Label"), "1");
}
