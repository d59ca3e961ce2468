/*
 * Tests the head-up display of the town: its groups, skill sets, raid clock, channel list, name
 * tags and speech bubbles. The fixture copies the display's template into an idle town and keeps
 * the resulting instance as root. Several tests then tap a widget, read with Sent the request that
 * reached the server, and feed an answer back by hand. Others call the root directly, for example
 * to play a change of scene.
 */
#include "app/developer/look_check.h"
#include "core/helpers/dates.h"
#include "core/settings/present_region.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "features/raid/ui_dungeon_sign_board.h"
#include "hud/ui_joystick.h"
#include "kit/idle_town.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/packet_error_message.h"
#include "player/account/user_info.h"
#include "player/social/chat_records.h"
#include "player/social/guild_data.h"
#include "player/social/guild_raids.h"
#include "player/stats/number_texts.h"
#include "protocol/account/channels.h"
#include "protocol/account/session.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/stage_popups.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/windows/ui_speech_bubble.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_channel.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace CM = CommonMethod;
using enum WorldMap_CM_Protocol;

namespace {

// A game in the town, with the root as a change of scene leaves it.
class WorldHud : public WithWindows<OnlineGame> {
 public:
  // The region and the idle hero are in place before the template is copied, and the instance is
  // read only after that, when the copy exists.
  WorldHud() {
    SetPresentRegion(2100);
    Connect().isLobby = true;
    IdleTown(NewObject("Hero").Add<WorldMap_PC_LobbyController>());
    LoadTemplate("Prefabs/DontDestroy/UI_MMOCN")->Copy();
    root = UI_WorldMap::instance;
    root->VisibleOff();
    root->Initialize();
    UI_Joystick::instance->SetVisible_BG(false);
    Frame(2);
  }

  std::string Groups() const { return Groups(root->Object()); }
  // Lists the shown groups in the fixed order of the array, each followed by a space, so an
  // expected text ends in a space too. A group that isn't found counts as hidden.
  static std::string Groups(const SceneObject& hud) {
    std::string shown;
    for (const std::string group : {"Common", "Lobby", "Field", "UI_MainCategory", "Panel_Dungeon"}) {
      if (const auto found = hud.Find("UI/" + group); found && found->Shown()) shown += group + " ";
    }
    return shown;
  }
  // Answers the request for a page of the channel list. There are two pages, with eight channels each.
  void AnswerPage(int number) {
    // The answer is given only if the display asked for exactly this page; otherwise the assertion
    // leaves the helper here.
    ASSERT_EQ(Sent<Request_Channel_List>(LOBBY_CM_CHANNEL_LIST).pageNo, number);
    Receive_Channel_List page(WorldMap_SM_Protocol::LOBBY_SM_CHANNEL_LIST);
    page.pageNumber = static_cast<std::uint16_t>(number);
    page.maxPageNumber = 2;
    // The ids run on over the pages while the second value starts again: page 1 has ids 1 to 8 and
    // page 2 has 8 * (2 - 1) + 1 = 9 to 16, both with 1 to 8.
    for (std::uint8_t i = 1; i <= 8; ++i) page.lst_info.push_back({8u * (number - 1) + i, i});
    UI_WorldMap_Channel::instance->ReceiveChannelList(page);
    Frame(2);
  }
  UI_WorldMapNickName& Tag(const UI_WorldMapNickName::Info& info) {
    auto& tag = *LoadTemplate("Prefabs/OutGame/CommonLobby/NickName")
                     ->CopyUnder(root->GetTranNickName())
                     ->Get<UI_WorldMapNickName>();
    tag.SetInfo(info);
    return tag;
  }

  Ref<UI_WorldMap> root;
};

TEST_F(WorldHud, ThereIsOneRootAndItsGroupsFollowSceneAndMenu) {
  // The constructor has already made a display, so this copy is a second one. It must be gone a
  // frame later, and the channel window's instance must still be there.
  LoadTemplate("Prefabs/DontDestroy/UI_MMOCN")->Copy();
  Frame();
  EXPECT_EQ(FindAllInScene<UI_WorldMap>(true).size(), 1);
  EXPECT_TRUE(UI_WorldMap_Channel::instance);
  EXPECT_EQ(Groups(), "Common Lobby ");
  root->FadeIN_MainCategory();
  EXPECT_EQ(Groups(), "UI_MainCategory ");
  // This flag decides which group comes back beside Common: Lobby while it is true, Field once it
  // is false.
  WorldMap_PacketManager::instance->isLobby = false;
  root->FadeOUT_MainCategory();
  EXPECT_EQ(Groups(), "Common Field ");
  root->FadeOutDungeonMainCategory(eEventDelegate::SERVER_BATTLE);
  EXPECT_EQ(Groups(), "Panel_Dungeon ");
  // The tag hangs under the parent that is counted below, so a count of 0 shows that ClearUI
  // removes it.
  Tag({.nick_name = "Ann"});
  root->VisibleOff();
  root->ClearUI();
  EXPECT_EQ(root->GetTranNickName()->ChildCount(), 0);
}

TEST_F(WorldHud, SkillSetsWrapAroundAndWaitForTheServer) {
  // Index 4 is shown as 5. The next one wraps to 0, but the number must stay at 5, because only
  // the request has gone out and no answer has come.
  UserInfo::instance().selectedSkillSetIndex = 4;
  root->InitSkillSetUI(4);
  ExpectGoodLooks();
  Tap("SkillSet/Next");
  EXPECT_EQ(Sent<RequestSkillSetChange>(CM_SKILL_SET_CHANGE).skillSetIndex, 0);
  EXPECT_EQ(TextAt("SkillSet/Number"), "5");
}

TEST_F(WorldHud, AGuildRaidCountsDown) {
  root->eCurrentSceneType = E_SceneType::GUILD_RAID;
  Receive_GuildRaid_Open raid(WorldMap_SM_Protocol::SM_GUILD_RAID_OPEN);
  raid.guildRaidID = 6001;
  // 25 hours and 90 seconds are 25:01:30. The hours run past 24, and the seconds are left out of
  // the comparison because the clock moves on during the test; about 30 seconds may pass before
  // the minute changes.
  raid.finishTime = static_cast<std::uint64_t>(CM::GetUtcTimeStamp()) + 25 * 3600 + 90;
  GuildRaids::Open(raid);
  root->Enable_SceneChange();
  EXPECT_TRUE(TextAt("txt_MemberCount").starts_with(Text("IDS_GuildRaid_TimeLimit") + "\n25:01:"));
}

TEST_F(WorldHud, TheWindowsOfOtherFeaturesComeAndGo) {
  using Hud = UI_WorldMap;
  // The paths are relative to UI/Common. The gacha inventory has the same method twice because a
  // second call closes it.
  const struct {
    std::string path;
    std::function<void(Hud&)> open, close;
  } windows[] = {
      {"Top_Right/GachaInventory", &Hud::OpenGachaInventory, &Hud::OpenGachaInventory},
      {"Center/Episode_Step", [](Hud& hud) { hud.OpenEpisode(1, 1, 3, {}); }, &Hud::CloseEpisode},
      {"Center/QuestGrade_PopUp", [](Hud& hud) { hud.OpenQuestGradePopup({}); }, &Hud::CloseQuestGradePopup},
      {"Center/UI_QuestCategory", [](Hud& hud) { hud.OpenQuestCategory({}); }, &Hud::CloseQuestCategory},
      {"Center/UI_PartyList", &Hud::OpenPartyList, &Hud::ClosePartyList},
      {"RaidDungeon_SignBoard", [](Hud& hud) { hud.OpenDungeonSignBoard(301, 60, false); },
       &Hud::CloseDungeonSignBoard}};
  for (const auto& [path, open, close] : windows) {
    open(*root);
    // Find can also return a hidden object, which is why Groups asks Shown separately. So after
    // the close the object itself must be gone, and at once, since no frame runs in between.
    EXPECT_TRUE(root->Object().Find("UI/Common/" + path)) << path;
    close(*root);
    EXPECT_FALSE(root->Object().Find("UI/Common/" + path)) << path;
  }
}

TEST_F(WorldHud, OnlyAGuildBidsForACastle) {
  UI_WorldMap::SendCastleAuction();
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Guild_PopupMsg_NoGuild"));
  Receive_Guild_Info own(WorldMap_SM_Protocol::SM_GUILD_INFO);
  own.m_GuildInfo.guildIdx = 7;
  GuildData::SetData(own);
  // With a guild, one call sends two requests. Reading both and then looking for another guild
  // request shows that it was sent only once.
  UI_WorldMap::SendCastleAuction();
  Sent<Request_Guild_Info>(CM_GUILD_INFO);
  Sent<Request_CastleWarApplicationBasicInfo>(CM_CASTLE_WAR_APPLICATION_BASIC_INFO);
  EXPECT_FALSE(server.Received<Request_Guild_Info>(CM_GUILD_INFO));
}

TEST_F(WorldHud, TheChannelListPagesAndBeginsAnewEachTime) {
  // The channel he is in gets no entry, so page 1 gives 8 - 1 = 7 entries and both pages together
  // give 16 - 1 = 15.
  UI_WorldMap_Channel::instance->SetCurrentChannelID(4);
  Tap("ButtonChannels");
  AnswerPage(1);
  EXPECT_FALSE(IsShown("Grid/CH.4"));
  ExpectGoodLooks("ChannelList");
  // Dragging the list is what asks for the next page.
  Press("Grid/CH.3");
  Move({0, 60});
  Release();
  AnswerPage(2);
  EXPECT_EQ(FindObject("Grid")->ChildCount(), 15);
  Back();
  Tap("ButtonChannels");
  AnswerPage(1);
  // The entries of the first visit are gone: there are 7 again, not 15 and 7 more.
  EXPECT_EQ(FindObject("Grid")->ChildCount(), 7);
  Press("Grid/CH.3");
  Move({0, 60});
  Release();
  Back();
  AnswerPage(2); // this answer comes too late
  EXPECT_FALSE(IsShown("ChannelList"));
}

TEST_F(WorldHud, OnlyAMoveThatWasNotRefusedIsConfirmedInTheNextScene) {
  // The refused move comes first, so the second round also shows that an earlier refusal doesn't
  // suppress a later confirmation.
  for (const bool refused : {true, false}) {
    Tap("ButtonChannels");
    AnswerPage(1);
    Tap("CH.3/btn_ChannelMove");
    Frame();
    Tap("ButtonTwo");
    EXPECT_EQ(Sent<Request_Channel_Change>(LOBBY_CM_CHANNEL_CHANGE).channelID, 3);
    EXPECT_FALSE(hub.IsPopup());
    Receive_Error refusal(WorldMap_SM_Protocol::SM_ERROR);
    // The error carries the id of the request that it refuses.
    refusal.packetID = static_cast<std::uint32_t>(LOBBY_CM_CHANNEL_CHANGE);
    if (refused) Packet_ErrorMessage::Receive_Error(refusal);
    Frame();
    // Closing the windows and initializing the root again act as the next scene. The message then
    // gets 0.7 seconds to appear.
    CloseUIAll();
    root->Initialize();
    Wait(0.7);
    EXPECT_EQ(FindText(Text("IDS_Channel_SelectSuccessDesc", "3")).has_value(), !refused);
  }
}

TEST_F(WorldHud, ATagShowsItsPlayerAndAsksForHimAtATap) {
  auto& tag = Tag({.objectID = 77,
                   .nick_name = "[b]Rowan",
                   .guild_name = "[00FF00]Dawn",
                   .guild_icon = "guild/flag_1",
                   .guild = true,
                   .vipTitleID = 3});
  const Ref<Label> name = tag.Object().Find("Base/LabelNickName")->Get<Label>();
  // Markup in names isn't applied: no bold, and no green for the guild.
  EXPECT_EQ(name->Text(), EscapeMarkup("[b]Rowan"));
  EXPECT_EQ(TextAt("Base/LabelGuild"), EscapeMarkup("[00FF00]Dawn"));
  // 59 and 60 lie on either side of a change of color, while a time of 0 gives plain white.
  for (const auto& [time, color] :
       {std::pair(0, "FFFFFF"), {59, "FFD27F"}, {60, "FF8A3C"}, {600, "FF2A2A"}}) {
    tag.SetPKTime(time);
    EXPECT_EQ(CM::ColorToHex(name->color), color);
  }
  auto& pool = *UI_SpeechBubbleManager::instance;
  // The bubble belongs to the tag itself, so the tap below must reach the name in spite of it.
  pool.RegistUseBubble(pool.AssignSpeechBubble(), tag.Object(), tag.Object(),
                       "Who comes along to the old watchtower? We need a healer.", {});
  Tap("Base/LabelNickName");
  EXPECT_EQ(Sent<Request_Map_Hero_Info>(LOBBY_CM_MAP_HEROINFO).objectID, 77);
  // Thirty wide letters check that a long name is held to a width of 192.
  tag.SetNickName(std::string(30, 'W'));
  EXPECT_EQ(name->Width(), 192);
}

TEST_F(WorldHud, BubblesAreLentAgainAndGoWithTheirTimeOrSpeaker) {
  auto& pool = *UI_SpeechBubbleManager::instance;
  SceneObject& speaker = NewObject("Speaker");
  for (int key = 0; key < 3; ++key) {
    ASSERT_EQ(pool.AssignSpeechBubble(), key);
    pool.RegistUseBubble(key, speaker, {}, "Hello", {});
  }
  pool.UnRegistUseBubble(0);
  pool.UnRegistUseBubble(2);
  // Bubbles 0 and 2 are free again here, and the one returned last is lent first. Bubble 1 still
  // speaks, so its text is the one found.
  EXPECT_EQ(pool.AssignSpeechBubble(), 2);
  EXPECT_EQ(TextAt("lb_text"), "Hello");
  Wait(5);
  EXPECT_EQ(TextAt("lb_text"), "");
  // The new text starts a new time for the bubble, so its disappearance within two frames is due
  // to the end of the speaker and not to the five seconds.
  pool.RegistUseBubble(1, speaker, {}, "Bye", {});
  speaker.Destroy();
  Frame(2);
  EXPECT_EQ(TextAt("lb_text"), "");
}

} // namespace
