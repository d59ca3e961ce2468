/*
 * Covers how pages, small popups and HUD buttons come and go. The Openers tests connect to a test
 * server and write one-line templates as window prefabs, so that a page shows up as a cloned
 * object under the hub. The SmallButtons tests put HUD templates on the interface and tap them.
 * Several tests loop over two cases and rely on what the first pass left behind, so the order of
 * the cases matters.
 */
#include "app/developer/look_check.h"
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "engine/widgets/sprite.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/tutorial/epilogue_manager.h"
#include "hud/small_buttons.h"
#include "kit/asset_files.h"
#include "kit/errors.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "protocol/content/free_battle.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/hero/hero_look.h"
#include "protocol/items/account_storage.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/two_cost_button.h"

using enum WorldMap_CM_Protocol;

namespace {

using Openers = WithWindows<OnlineGame>;
using SmallButtons = WindowGame;

TEST_F(Openers, APageIsOpenWhileItsWindowIsThereAndLetsTheChatRest) {
  Connect();
  {
    // Without asset files the prefab can't be loaded. The page must then count as closed, or the
    // game would believe that a window is there which nobody can close.
    const AssetFiles none;
    ExpectError("there is no asset Prefabs/OutGame/NormalMakeItem/UI_MakeItem");
    Open(Page::Smithy);
    EXPECT_FALSE(IsOpen(Page::Smithy));
  }
  AssetFiles files;
  files.Write("Prefabs/OutGame/NormalMakeItem/UI_MakeItem.template", R"(<template name="Window"/>)");
  // The second pass shows that a page can be opened again after its window has gone.
  for (int times = 0; times < 2; ++times) {
    Open(Page::Smithy);
    EXPECT_TRUE(IsOpen(Page::Smithy));
    EXPECT_TRUE(IsWindowOpen());
    // The window is destroyed directly, without any call that closes the page, so IsOpen has to
    // follow the life of the window itself.
    hub.Object().Find("Window(Clone)")->Destroy();
    EXPECT_FALSE(IsOpen(Page::Smithy));
    EXPECT_FALSE(IsWindowOpen());
  }
}

// The player opens the smithy before the answer comes.
TEST_F(Openers, ALateAnswerOpensAPageOverAnotherOneOnlyIfItIsAskedForThere) {
  Connect();
  AssetFiles files;
  for (const auto& [path, name] : {std::pair("NormalMakeItem/UI_MakeItem", "Smithy"),
                                   {"OutGameEtc/UI_Friend", "Friends"},
                                   {"OutGameEtc/EpilogueManager", "Epilogue"}})
    files.Write(fmt::format("Prefabs/OutGame/{}.template", path),
                fmt::format(R"(<template name="{}"/>)", name));
  const Receive_FieldPlayInfo message(WorldMap_SM_Protocol::SM_PORTAL_FIELDPLAY_INFO);
  const auto ask = [](VoidVoidDelegate answered) {
    AskOrJoin(Request_FieldPlayInfo(CM_PORTAL_FIELDPLAY_INFO), {std::nullopt, std::move(answered), Nothing});
  };
  // In the first pass the smithy opens while the answer is pending, so the friends page must stay
  // away. In the second pass the request is made again with the smithy open, and the friends page
  // may cover it.
  for (const bool asksAgain : {false, true}) {
    ask([] {
      Open(Page::Friends);
      CommonMethod::ShowEpilogue(1);
    });
    Frame();
    Open(Page::Smithy);
    // This second request brings no action of its own. It joins the pending one, and that alone
    // allows the first callback to open its page.
    if (asksAgain) ask(Nothing);
    {
      const AskAnswer answer(message);
    }
    EXPECT_EQ(IsOpen(Page::Friends), asksAgain);
    EXPECT_TRUE(IsOpen(Page::Epilogue)) << "the story comes only once";
    // The next pass has to begin without the smithy, because it opens the smithy again after its
    // own request.
    hub.Object().Find("Smithy(Clone)")->Destroy();
    Frame();
  }
}

TEST_F(Openers, ButtonsSendTheirRequests) {
  Connect();
  Interface(R"(<include template="Prefabs/HUD/Shortcuts" at="Shortcuts"/>)");
  using Shortcuts = UI_Shortcut_MMO;
  // The request argument is there only so that its type can be deduced. The button is pressed
  // through a member pointer, and the server is then asked for a message of that type under the
  // given ID.
  const auto sends = [this]<class Request>(void (Shortcuts::*press)(), const Request&,
                                           WorldMap_CM_Protocol id) {
    (*Shortcuts::instance.*press)();
    EXPECT_TRUE(Soon([&] { return server.Received<Request>(id) != nullptr; })) << NameOf(id);
  };
  sends(&Shortcuts::OnClickCNRank, Request_CNRank_List(), CM_EVENT_CNRANK_LIST_COMMON);
  sends(&Shortcuts::OnClickRestoreItem, Request_Inven_Equip_RestoreBox_List(),
        CM_INVEN_EQUIP_RESTOREBOX_LIST);
  sends(&Shortcuts::OnClickBossGuide, Request_FieldPlayInfo(), CM_PORTAL_FIELDPLAY_INFO);
  sends(&Shortcuts::OnClickGuildAttendance, Request_Guild_Attendance_Info(), CM_GUILD_ATTENDANCE_INFO);
  sends(&Shortcuts::OnClickGuildRaid, Request_GuildRaidInfo(), CM_GUILD_RAID_INFO);
  sends(&Shortcuts::OnClickGuildWarParticipation, Request_Guild_Info(), CM_GUILD_INFO);
}

TEST_F(SmallButtons, TwoPricesAreOfferedUntilThePlayerAnswers) {
  int chosen = 0;
  // The first answer sets chosen to 2. Cancelling must leave it alone, so the same expectation of
  // 2 holds in both passes.
  for (const std::string_view answer : {"ConfirmButton_02", "CancelButton"}) {
    OpenTwoCostButton({.title = "Entry",
                       .text = "Pay with?",
                       .left = {WealthType::Gold, 12000, "Gold", [&] { chosen = 1; }},
                       .right = {WealthType::Crystal, 5, "Rubies", [&] { chosen = 2; }}});
    Frame();
    EXPECT_EQ(TextAt("ConfirmButton_01/LabelCost"), "12,000");
    ExpectGoodLooks("TwoCostButton");
    Tap(answer);
    EXPECT_EQ(chosen, 2);
    EXPECT_FALSE(IsShown("TwoCostButton"));
  }
}

TEST_F(SmallButtons, TheSmithsCardSlidesInAndOpensHisMenu) {
  Interface(R"(<include template="Prefabs/HUD/NpcCard" at="Card"/>)");
  CommonMethod::CreateEventOpenAnyButtons(ButtonType::Smithy, 7);
  Wait(0.4);
  ExpectGoodLooks("Card");
  Tap("SmithyButton");
  EXPECT_TRUE(FindText("IDS_NPC_Moru_Menu_Title"));
  // Closing buttons of another kind mustn't take the smith's card away.
  CommonMethod::CreateEventCloseAnyButtons(ButtonType::Storage);
  Frame(2);
  EXPECT_TRUE(IsShown("SmithyButton"));
  CommonMethod::CreateEventOpenAnyButtons(ButtonType::GoldStore, 8); // this NPC has no smithy
  Frame(2);
  EXPECT_FALSE(IsShown("SmithyButton"));
  // The last NPC had no smithy, so this event has nothing to bring back. The card would return
  // here if it still remembered the smith.
  PostCommonEvent(CommonEvent::OnoffMakeNPCPush, true); // as when a window closes that was opened elsewhere
  Frame(2);
  EXPECT_FALSE(IsShown("SmithyButton"));
}

TEST_F(SmallButtons, ATapThatOpensNothingIsAnswered) {
  Interface(R"(<button at="Door" size="80 40"/><TapReply at="Door"/>)");
  for (const bool opens : {true, false}) {
    Tap("Door");
    BackEntry mail;
    // The entry stands for a window that the tap has opened. It is declared in the loop body and
    // so lasts through the wait, during which the reply must not appear.
    if (opens) mail.Open(UI_STATE::MAIL, {});
    Wait(1.8);
    EXPECT_EQ(FindText("IDS_System_NotOpenYet").has_value(), !opens);
  }
}

TEST_F(SmallButtons, TheCameraGoesRound) {
  if (!GameOption::instance) NewObject("Options").Add<GameOption>();
  const auto root = Interface(R"(<include template="Prefabs/HUD/CameraButton" at="View"/>)");
  Frame();
  // The list begins with 02 because the first tap already leaves the starting view. The third tap
  // leads back to 01.
  for (const char* icon : {"icon_camera_02", "icon_camera_03", "icon_camera_01"}) {
    Tap("View");
    EXPECT_EQ(root->FindNamed("View")->Find("Background")->Get<Sprite>()->Name(), icon);
  }
}

} // namespace
