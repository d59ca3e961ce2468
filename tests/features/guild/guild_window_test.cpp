// The guild window against the practice server's guilds.
#include "engine/widgets/button.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/guild/ui_guild_manager.h"
#include "features/guild/ui_guild_scroll_item_guild_member.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "practice/guilds/guilds.h"
#include "practice/world/party/party.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/hostile_guilds.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/dim_button.h"

using practice::GuildGrade;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The first button leads from the panel of a player without a guild to the form; the second one
// sends the form.
constexpr std::string_view window = "GuildManagementKW", found = "MyGuildNoJoined/Found/CreateGuildButton",
                           create = "CreateGuild/CreateButton";

class GuildWindow : public TownGame {
 public:
  // Set in the constructor, which runs before SetUp().
  GuildWindow() { server.world.botCount = 8; }

  static void Open() {
    UI_GuildManager::instance->Open();
    Frame(8);
    ASSERT_TRUE(UI_GuildManager::instance->isOpen);
  }
  static void OpenTab(std::string_view name) {
    Tap(fmt::format("Tabs/{}", name));
    Frame(8);
  }
  static void EnterName(std::string_view name) {
    // Puts the text straight into the field, replacing what was there, without going through the
    // keyboard.
    UI_GuildManager::instance->Object()
        .Find("PanelGuild/CreateGuild/GuildInfo/Input")
        ->Get<InputField>()
        ->SetText(name);
    Frame(8);
  }
  // Sends the request, and returns whether the server accepts or refuses it.
  static bool IsAllowed(const auto& request) {
    // Stays empty until one of the two callbacks runs, so that a refusal can be told from an
    // answer that hasn't come. If neither comes in time, the wait reports a failure and the result
    // is false.
    std::optional<bool> isAllowed;
    EXPECT_TRUE(AskOnce(request, {std::nullopt, [&] { isAllowed = true; }, [&] { isAllowed = false; }}));
    EXPECT_TRUE(InTime([&] { return isAllowed.has_value(); }));
    return isAllowed == true;
  }
  // Returns a bot, who leaves his guild for the test.
  std::shared_ptr<practice::Player> Person(std::size_t number) {
    practice::GuildsOf(server.world, 1);
    // The same number gives the same bot each time. Asking for someone again therefore takes him
    // out of the guild he has joined in the meantime, which some tests use on purpose. A number
    // beyond the list throws.
    const auto person = server.realm.absent.at(number);
    if (person->guild.lock()) practice::LeaveGuild(server.world, *person);
    return person;
  }
  // Puts the veteran into a guild of three with that grade. The other two members have the other grades.
  void JoinAs(GuildGrade grade) {
    const auto me = Client().player;
    // Leaving first lets a test call this again and again, each time with a fresh guild.
    if (me->guild.lock()) practice::LeaveGuild(server.world, *me);
    // A veteran who leads has two others with him, three in all. With a lower grade Person(0)
    // leads instead, which makes four. Later counts of members build on these numbers.
    const auto leader = grade == GuildGrade::Leader ? me : Person(0);
    const auto guild = practice::FoundGuild(server.world, "Wrens", leader);
    if (leader != me) practice::JoinGuild(server.world, guild, me, grade);
    practice::JoinGuild(server.world, guild, Person(1), GuildGrade::Member);
    practice::JoinGuild(server.world, guild, Person(2), GuildGrade::SubLeader);
    // The changes above were made on the server, so the client asks for the guild to learn its new
    // grade and members.
    SendRequest(Request_Guild_Info(CM_GUILD_INFO));
    Frame(8);
  }
};

} // namespace

TEST_F(GuildWindow, FoundsAGuildOnlyUnderAProperNameAndComesBackWithIt) {
  Open();
  ExpectGoodLooks(window);
  Tap(found);
  Frame(8);
  ExpectGoodLooks(window);
  Tap(create);
  // An empty name brings a tooltip.
  EXPECT_TRUE(InTime([] { return TextAt("Tooltip") == "Enter a name for the guild."; }));
  // A single letter is too short, so the tap must not found a guild.
  EnterName("L");
  Tap(create);
  Frame(8);
  EXPECT_FALSE(GuildData::IsGuild());
  for (const auto name :
       {"Embers", "badword"}) { // another guild has the first, and nobody should read the second
    EnterName(name);
    Tap(create);
    Frame(8);
    EXPECT_FALSE(GuildData::IsGuild()) << name;
  }
  // After the refusals the form is still open, and the player can try another name.
  EXPECT_TRUE(IsShown(create));
  EnterName("Wrens");
  Tap("CreateGuild/GuildInfo/MarkButton");
  Frame(8);
  ExpectGoodLooks(window);
  Tap("Grid/ScrollItemInSelectGuildIconPanel(Clone)");
  Tap("SelectGuildIcon/SpriteFrame/ResultButton");
  Frame(8);
  // Choosing a mark leads to another panel and back. The name typed before must still be there.
  EXPECT_EQ(UI_GuildManager::instance->Object()
                .Find("PanelGuild/CreateGuild/GuildInfo/Input")
                ->Get<InputField>()
                ->Text(),
            "Wrens");
  Tap(create);
  Frame(8);
  EXPECT_TRUE(GuildData::IsGuildLeader());
  EXPECT_TRUE(IsShown("PanelGuild/MyGuildJoined"));
  EXPECT_EQ(TextAt("MyGuildJoined/GuildInfo/LabelGuildNameLevel"), "LV.1 Wrens");
  Back();
  // One step back must close the whole window and leave no popup behind.
  EXPECT_FALSE(UI_GuildManager::instance->isOpen || SupportManager::instance->IsPopup());
  EXPECT_FALSE(IsShown("PanelGuild"));
}

// Checks that a grade's buttons offer exactly what the server lets that grade do.
TEST_F(GuildWindow, OffersEachRankWhatTheServerAllows) {
  // Pairs a button with the request that the server is asked to judge in its stead.
  struct Action {
    std::string_view button;
    WorldMap_CM_Protocol id;
  };
  constexpr Action withMember[] = {{"ButtonDeportation", CM_GUILD_MEMBER_EXILE},
                                   {"ButtonPromotion", CM_GUILD_ENTITLE},
                                   {"ButtonDemotion", CM_GUILD_DISMISS},
                                   {"ButtonMandate", CM_GUILD_AUTHORITY}};
  const std::string buttons = "PanelGuild/MyGuildJoined/GuildInfo/Buttons/";
  // Any other guild will do; it is looked at and declared hostile at the end of each round.
  const auto& enemy = *practice::GuildsOf(server.world, 1).front();
  const auto offers = [](const std::string& button) {
    return UI_GuildManager::instance->Object().Find(button)->Get<DimButton>()->IsAllowed();
  };
  JoinAs(GuildGrade::Leader);
  Open();
  OpenTab("GuildSearch");
  // A loose row outside the window's list. The test can fill it with whichever member it wants and
  // read its buttons, without scrolling or waiting for the list.
  const Ref<SceneObject> row = LoadTemplate("Prefabs/OutGame/Guild/GuildScrollItemGuildMember")
                                   ->CopyUnder(SupportManager::instance->Object());
  for (const GuildGrade mine : {GuildGrade::Leader, GuildGrade::SubLeader, GuildGrade::Member}) {
    SCOPED_TRACE(static_cast<int>(mine));
    for (const GuildPosion theirs : {GuildPosion::MEMBER, GuildPosion::SUBLEADER, GuildPosion::LEADER}) {
      for (const auto& [button, id] : withMember) {
        SCOPED_TRACE(fmt::format("{} {}", static_cast<int>(theirs), button));
        // Starts over for each button, since a request that is allowed changes the guild: an exile
        // takes the member away and a handover changes the player's own grade.
        JoinAs(mine);
        const auto& members = GuildData::GetMembers();
        // JoinAs() provides for each of the three grades, so the search finds a member and its
        // result can be dereferenced. For a leader who looks for the leader, it is the player
        // himself.
        const auto member = *std::ranges::find(members, theirs, &RES_GuildMemberEntity::memberGrade);
        row->Get<UI_GuildScrollItemGuildMember>()->SetInfoGuildMemberInManagement(*member);
        // An action counts as offered when the player can get to the management at all and the
        // row's own button can be touched. Looking at one of them alone would miss cases where the
        // other bars the way.
        const bool offered =
            offers(buttons + "GuildManagementButton") &&
            row->Find(fmt::format("SpriteBottomFrame/{}", button))->Get<Button>()->Touchable();
        Request_Guild_Member_Exile request(id); // all requests of this table have the same fields
        request.m_nUserIdx = static_cast<std::uint64_t>(member->userIdx);
        // The button is read before the request is sent, as the answer may change what the button
        // offers.
        EXPECT_EQ(offered, IsAllowed(request));
      }
    }

    // The last request of the loop may have changed the grades, so the guild is set up once more
    // before its settings are tried.
    JoinAs(mine);
    Request_Guild_Info_Modify settings(CM_GUILD_INFO_MODIFY);
    settings.m_ModifyInfo = {1, "A", {}, {}};
    EXPECT_EQ(offers(buttons + "GuildManagementButton"), IsAllowed(settings));
    Request_Guild_Name_Change name(CM_GUILD_NAME_CHANGE);
    name.wstrNewGuildName = "Finches";
    EXPECT_EQ(offers(buttons + "GuildNameChangeButton"), IsAllowed(name));
    // The button for hostility belongs to the details of a guild, so these have to be open before
    // it can be asked.
    UI_GuildManager::instance->EventOpenGuildDetailInfo(static_cast<std::int64_t>(enemy.id));
    Frame(8);
    // Gives the guild gold, so that a refusal is due to the grade and not to an empty chest.
    AddToGuild(server.world, *Client().player->guild.lock(), WealthType::guild_gold, 1000);
    RequestGuildHostileSet hostile(CM_GUILD_HOSTILE_SET);
    hostile.costType = 1;
    hostile.guildID = enemy.id;
    // Ask the button first: the guild is hostile afterwards.
    const bool offered = offers("PanelGuild/GuildDetailInfo/GuildInfo/Buttons/SetHostileGuildButton");
    EXPECT_EQ(offered, IsAllowed(hostile));
  }
}

TEST_F(GuildWindow, FollowsWhatOthersDoMeanwhile) {
  JoinAs(GuildGrade::SubLeader);
  const auto me = Client().player;
  Open();
  Tap("GuildInfo/Buttons/GuildManagementButton");
  Frame(8);
  Tap("GuildManagement/GuildApplicationButton");
  Frame(8);
  // Both changes happen on the server while the management is open. The applicant must show up
  // among the approvals, not among the members.
  practice::AddApplicant(server.world, *me->guild.lock(), Person(3));
  practice::JoinGuild(server.world, me->guild.lock(), Person(4));
  Wait(1.2);
  EXPECT_EQ(GuildData::GetApprovalList().size(), 1u);
  // Four from JoinAs(), as the veteran isn't the leader, and Person(4).
  EXPECT_EQ(GuildData::GetMembers().size(), 5u);

  // Writes the new grade straight into the server's guild. The client still has to find out and
  // leave the management, which a plain member may not use.
  me->guild.lock()->Find(*me)->grade = GuildGrade::Member;
  Wait(1.2);
  EXPECT_FALSE(IsShown("PanelGuild/GuildManagement"));
  EXPECT_TRUE(IsShown("PanelGuild/MyGuildJoined"));
  // Keeps the guild at hand, since the player no longer leads to it once he has left.
  const auto guild = me->guild.lock();
  practice::LeaveGuild(server.world, *me);
  SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  Frame(8);
  EXPECT_TRUE(IsShown("PanelGuild/MyGuildNoJoined"));
  Tap(found);
  Frame(8);
  // The veteran is taken in while the form for a new guild is open. The four who stayed and he
  // himself make five.
  practice::JoinGuild(server.world, guild, me);
  Frame(8);
  EXPECT_EQ(GuildData::GetMembers().size(), 5u);
  Back();
  EXPECT_FALSE(UI_GuildManager::instance->isOpen || SupportManager::instance->IsPopup());
}

TEST_F(GuildWindow, ReadsItsMembersAnewAfterARefusal) {
  JoinAs(GuildGrade::Leader);
  Open();
  Tap("GuildInfo/Buttons/GuildManagementButton");
  Frame(8);
  // Asking for Person(1) makes him leave on the server, while the client still lists him.
  const auto gone = Person(1); // as if a deputy had been faster
  UI_GuildManager::EventClickedPromotion(static_cast<std::int64_t>(gone->key));
  Frame(8);
  // The refused promotion must lead to a new reading of the list: the three of JoinAs() without
  // the one who left make two.
  EXPECT_EQ(GuildData::GetMembers().size(), 2u);
}

TEST_F(GuildWindow, NewsLeaveANoticeAloneThatIsBeingWritten) {
  JoinAs(GuildGrade::Leader);
  Open();
  Tap("GuildInfo/Buttons/GuildManagementButton");
  Frame(8);
  InputField& notice = *UI_GuildManager::instance->Object()
                            .Find("PanelGuild/GuildManagement/ButtonEditNotice")
                            ->Get<InputField>();
  // The tap puts the cursor into the field, as the following events go to whichever field is being
  // edited.
  Tap("GuildManagement/ButtonEditNotice");
  notice.SetText("Hello\n"); // a line break is stored as a space
  // A syllable that is still being composed: the next event replaces it instead of adding to it.
  // The guild's news arrives between the two, and must neither end the composition nor put back
  // the stored notice. Either would spoil the final text, which has to be "Hello 간" with a single
  // syllable.
  PostInput(TextEvent{"가", true});
  Frame();
  SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  Frame(8);
  PostInput(TextEvent{"간", true});
  Frame();
  EXPECT_EQ(notice.Text(), "Hello 간");
}

TEST_F(GuildWindow, ShowsAMemberInItsOwnPlaceAndLeadsOnToHisProfile) {
  constexpr std::string_view panel = "PanelGuild/MemberDetailInfo", profile = "UI_Popup_UserInfo_Detail";
  JoinAs(GuildGrade::Leader);
  // JoinAs() has already taken this bot in as a deputy. Person() takes him out again, and the next
  // line brings him back without naming a grade.
  const auto member = Person(2);
  practice::JoinGuild(server.world, Client().player->guild.lock(), member);
  const auto look = [&member] { UI_GuildManager::instance->EventClickedShowDetail(member->nickname); };
  Open();
  look();
  ASSERT_TRUE(InTime([&] { return IsShown(panel); }));
  Frame(8);
  ExpectGoodLooks(panel);
  EXPECT_EQ(TextAt("MemberDetailInfo/SpriteFrame/LabelName"), member->nickname);
  Tap("MemberDetailInfo/SpriteFrame/EquipSlot_Weapon");
  Frame(3);
  EXPECT_TRUE(IsShown("UI_Popup_DetailItem"));
  // Closes the item alone; the member's panel must remain, as the next tap needs it.
  Back();
  Tap("MemberDetailInfo/SpriteFrame/ProfileButton");
  ASSERT_TRUE(InTime([&] { return IsShown(profile); }));
  Back();
  // Going back from the profile leads to the panel from which it was opened.
  EXPECT_TRUE(InTime([&] { return IsShown(panel) && !IsShown(profile); }));
  Tap("MemberDetailInfo/SpriteFrame/CloseButton");
  Frame(3);
  EXPECT_FALSE(IsShown(panel));

  look();
  ASSERT_TRUE(InTime([&] { return IsShown(panel); }));
  Back();
  UI_GuildManager::instance->EventClickedShowDetail("Nobody"); // the request is refused
  Wait(1);
  EXPECT_FALSE(IsShown(panel));
  look();
  // The answer arrives when there is no window left for the panel. It must be dropped and not turn
  // into a profile or leave a popup open.
  UI_GuildManager::instance->Close(); // before the answer
  Wait(1);
  EXPECT_FALSE(IsShown(profile) || SupportManager::instance->IsPopup());

  Open();
  // Now the request is refused while the window is closed. The refusal must leave nothing behind
  // that would hold up the next request.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_HERO_OTHER_HERO_INFO"});
  look();
  UI_GuildManager::instance->Close();
  Wait(1);
  look(); // opens the profile without the guild's window
  EXPECT_TRUE(InTime([&] { return IsShown(profile); }));
}

TEST_F(GuildWindow, ListsMembersInTheOrderThatIsChosen) {
  // Puts the veteran at the lowest level, so that the usual order doesn't happen to fall from high
  // to low. Otherwise the sorting could do nothing and still pass.
  Client().player->Leader().totalExp = 0;
  JoinAs(GuildGrade::Leader);
  Open();
  // Reads the levels from the labels of the rows, in the order in which the rows stand under the
  // table, and so tests what is shown and not what is stored.
  const auto levels = [] {
    std::vector<int> levels;
    const auto table = UI_GuildManager::instance->Object().Find("PanelGuild/MyGuildJoined/Scroll View/Table");
    for (const auto& row : table->GetAllBelow<UI_GuildScrollItemGuildMember>())
      levels.push_back(std::stoi(row->Object().Find("SpriteFrame/Info/LabelLevel")->Get<Label>()->Text()));
    return levels;
  };
  const std::vector<int> usual = levels();
  EXPECT_FALSE(std::ranges::is_sorted(usual, std::greater()));
  // The button goes through three orders: the first tap sorts by falling level, the second chooses
  // another order, and the third returns to the usual one.
  Tap("MyGuildJoined/SortButton");
  Frame(8);
  EXPECT_TRUE(std::ranges::is_sorted(levels(), std::greater()));
  Tap("MyGuildJoined/SortButton");
  Frame(8);
  Tap("MyGuildJoined/SortButton");
  Frame(8);
  EXPECT_EQ(levels(), usual);
}

struct LongMemberList : GuildWindow {
  Ref<ScrollView> OpenList() {
    JoinAs(GuildGrade::Leader);
    // Fifteen more bots join the three of JoinAs(), which makes 18 members, more than fit into the
    // view.
    for (std::size_t person = 3; person < 18; ++person)
      practice::JoinGuild(server.world, Client().player->guild.lock(), Person(person));
    SendRequest(Request_Guild_Info(CM_GUILD_INFO));
    Frame(8);
    Open();
    return UI_GuildManager::instance->Object()
        .Find("PanelGuild/MyGuildJoined/Scroll View")
        ->Get<ScrollView>();
  }
};

TEST_F(LongMemberList, MakesRoomForADrawerAtItsEdge) {
  const auto view = OpenList();
  // Tells how far a row would have to move to lie wholly within the visible part of the list. Zero
  // means that it can be seen in full.
  const auto wayIntoView = [view](const UI_GuildScrollItemGuildMember& row) {
    return view->ClippedPanel()->WayInto(
        Around(WidgetBounds(row.Object()), row.Object().MatrixIn(view->Object())));
  };
  const auto rows = view->Object().GetAllBelow<UI_GuildScrollItemGuildMember>();
  const auto hidden = std::ranges::find_if(rows, [&](const auto& row) { return wayIntoView(*row).y != 0; });
  // There must be a hidden row, or the list wouldn't need to scroll, and a visible one before it,
  // or the step back below would leave the list.
  ASSERT_TRUE(hidden != rows.begin() && hidden != rows.end());
  const auto last = *std::prev(hidden);
  const Vec3 place = view->Object().LocalPosition();
  // Acts like a click on the last visible row, whose drawer opens below it and so beyond the edge.
  last->CreateEventClickedScrollItem();
  Frame(60);
  EXPECT_NE(view->Object().LocalPosition(), place);
  // The list has moved and the row is in view again, with half a unit of tolerance for rounding.
  EXPECT_NEAR(wayIntoView(*last).y, 0, 0.5f);
}

TEST_F(LongMemberList, StaysInViewWhenItShrinks) {
  const auto view = OpenList();
  const auto guild = Client().player->guild.lock();
  // Scrolls to the very end, where a shorter list would leave the view beyond its last row.
  view->SetFraction({0, 1});
  // The steps go from 18 members to 17, then to 8 and at last to the leader alone. The members at
  // the back leave first.
  for (const std::size_t left : {17, 8, 1}) {
    while (guild->members.size() > left) practice::LeaveGuild(server.world, *guild->members.back().player);
    SendRequest(Request_Guild_Info(CM_GUILD_INFO));
    Frame(8);
    EXPECT_EQ(GuildData::GetMembers().size(), left);
    // No way back means that the view doesn't stand outside the contents after the list has
    // shrunk.
    EXPECT_EQ(view->WayBack(), Vec2(0)) << left;
  }
}

TEST_F(GuildWindow, SearchesPageByPageAndJoins) {
  Open();
  OpenTab("GuildSearch");
  // Taken as a number, because the list below is a reference and grows when the next page arrives.
  const std::size_t firstPage = GuildData::GetGuildSearchList().size();
  ASSERT_GT(firstPage, 0);
  ExpectGoodLooks(window);
  const auto& guilds = GuildData::GetGuildSearchList();
  const std::int64_t best = guilds[0].guildIdx;
  UI_GuildManager::instance->EventScrollViewReachEndPoint();
  // Opening the window again starts the list anew. The page asked for before must not end up at
  // its front, so the best guild stays first.
  UI_GuildManager::instance->Open(); // before the page has arrived
  Frame(8);
  EXPECT_EQ(guilds.front().guildIdx, best);
  OpenTab("GuildSearch");
  UI_GuildManager::instance->EventScrollViewReachEndPoint();
  // A second request during the loading must not bring the first page again. The entry after the
  // first page is compared with the very first one to show this.
  UI_GuildManager::instance->EventScrollViewReachEndPoint(); // while the page is being loaded
  Frame(8);
  EXPECT_GT(guilds.size(), firstPage);
  EXPECT_NE(guilds[0].guildIdx, guilds[firstPage].guildIdx);

  Tap("GuildSearch/SearchOptionButton");
  Frame(8);
  ExpectGoodLooks(window);
  Tap("SearchOption/SpriteFrame/Min/MinusButton");
  Frame(8);
  EXPECT_EQ(TextAt("SearchOption/SpriteFrame/Min/LabelValue"), "0");
  const auto findsOnly = [&guilds](std::string_view joinType, std::vector<std::string_view> changes) {
    for (const auto change : changes) Tap(fmt::format("SearchOption/SpriteFrame/{}", change));
    Tap("SearchOption/SpriteFrame/SearchButton");
    Frame(3);
    Tap("GuildSearch/SearchButton");
    Frame(8);
    // An empty list would satisfy the check of all guilds, so it has to be ruled out first.
    return !guilds.empty() &&
           std::ranges::all_of(guilds, [joinType](const auto& guild) { return guild.joinType == joinType; });
  };
  // Takes away one way of joining after the other. The third can't be taken away, as one must
  // remain, so just guilds of type M are found.
  EXPECT_TRUE(findsOnly("M", {"StopApprove", "Free", "NeedApprove"})) << "the last one stays";
  Tap("GuildSearch/SearchOptionButton");
  Frame(8);
  // The order matters: Free has to be switched on first, since NeedApprove is the last one left
  // and couldn't be switched off before.
  EXPECT_TRUE(findsOnly("A", {"Free", "NeedApprove"}));

  // Both details are asked for at once. The first guild must be the one that is shown, as the
  // bookmark below is checked for it.
  UI_GuildManager::instance->EventOpenGuildDetailInfo(guilds[0].guildIdx);
  UI_GuildManager::instance->EventOpenGuildDetailInfo(guilds[1].guildIdx); // this request comes too late
  Frame(8);
  ExpectGoodLooks(window);
  // The first tap sets the bookmark and the second says that it is there already, without removing
  // it.
  for (const auto told : {"IDS_Guild_Msg_Bookmarked", "IDS_Guild_ALREADY_BOOKMARK_GUILD"}) {
    Tap("GuildDetailInfo/RegisterEnjoySearchButton");
    EXPECT_TRUE(InTime([told] { return TextAt("Tooltip") == Text(told); })) << told;
    EXPECT_TRUE(GuildData::IsEnjoyGuild(guilds[0].guildIdx));
  }
  Tap("GuildDetailInfo/ApplyJoinButton");
  Frame(8);
  // The last search left only guilds of type A, which take the player in at once, and the window
  // closes by itself.
  EXPECT_TRUE(GuildData::IsGuild());
  EXPECT_FALSE(IsShown("PanelGuild"));
}

TEST_F(GuildWindow, AGuildIsDeclaredHostileOnceAndAnswersFindTheWindowClosed) {
  JoinAs(GuildGrade::Leader);
  Open();
  OpenTab("GuildSearch");
  Tap("GuildSearch/Scroll View/Grid/GuildScrollItemInGuildSearch(Clone)");
  // The details may or may not have arrived, so two steps back cover both cases. An answer that
  // comes later must not open the window again.
  Back(); // closes the details, if they have arrived already
  Back();
  Frame(8);
  EXPECT_FALSE(UI_GuildManager::instance->isOpen || IsShown("PanelGuild"));

  Open();
  OpenTab("GuildSearch");
  Tap("GuildSearch/Scroll View/Grid/GuildScrollItemInGuildSearch(Clone)");
  Frame(8);
  const auto hostile = UI_GuildManager::instance->Object()
                           .Find("PanelGuild/GuildDetailInfo/GuildInfo/Buttons/SetHostileGuildButton")
                           ->Get<Button>();
  EXPECT_TRUE(hostile->Touchable());
  // Handles the server's message directly, without a declaration by the player. It names the first
  // guild of the search, whose details are open.
  ReceiveGuildHostileSet set(SM_GUILD_HOSTILE_SET);
  set.nGuildID = static_cast<std::uint64_t>(GuildData::GetGuildSearchList()[0].guildIdx);
  Handle(set);
  // A guild that is hostile already can't be declared so again. Both the open details and the row
  // in the list behind them have to follow the message.
  EXPECT_FALSE(hostile->Touchable());
  EXPECT_TRUE(IsShown("GuildSearch/Scroll View/Grid/GuildScrollItemInGuildSearch(Clone)/GuildStateIcon"));
  // Closes everything while the details are still open, and leaves eight frames in which nothing
  // may come back.
  AllClose();
  Frame(8);
  EXPECT_FALSE(UI_GuildManager::instance->isOpen || SupportManager::instance->IsPopup());
}
