/*
 * Tests the guild's lobby without a server: guild messages are built by hand and given straight to
 * GuildData, and the lobby's prefab is then watched for a few frames. Enter must come first, since
 * it sets the guild before it creates the lobby that the other helpers look at. Further steps
 * change the war's state or the guild in GuildData, wait some frames and read what is shown. The
 * last test hands a finished war's history directly to the reward panel.
 */
#include "features/guild_lobby/ui_guild_lobby_manager.h"

#include <gtest/gtest.h>

#include "core/helpers/copy_of.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/guild_lobby/ui_guild_lobby_panel_guild_reward.h"
#include "kit/window_game.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"

using enum GuildWarState;

namespace {

class GuildLobby : public WindowGame {
 protected:
  static constexpr std::string_view decide = "Participation/DecisionButton";

  // Enters with the player's rank, as the messages number it. All other members want to fight.
  void Enter(std::uint32_t rank, int members) {
    SetGuild(rank, members);
    lobby = CopyOf("Prefabs/OutGame/GuildLobby/GuildLobby");
    Frame(3);
  }
  // Stands in for the server's message about the guild. The player is member 1 and the first in
  // the list, which is also copied as his own entry, so there must be at least one member. Rank 2
  // makes him the master; with another rank, user 2 is named as master.
  static void SetGuild(std::uint32_t rank, int members) {
    Receive_Guild_Info guild(WorldMap_SM_Protocol::SM_GUILD_INFO);
    guild.m_GuildInfo.guildIdx = 7;
    guild.m_GuildInfo.name = "Lions";
    guild.m_GuildInfo.masterUserIdx = rank == 2 ? 1 : 2;
    for (int i = 1; i <= members; ++i) {
      auto& member = guild.m_listMembers.emplace_back();
      member.userIdx = i;
      member.nickName = fmt::format("Member {}", i);
      // The player alone hasn't volunteered, so of 40 members 39 want to fight.
      member.isEntryWar = i > 1;
      member.memberGrade = i == 1 ? rank : 0;
    }
    guild.m_MyInfo = guild.m_listMembers.front();
    GuildData::SetData(guild);
  }
  // Calls the handler of the server's answer directly, as if the request had just been accepted.
  void Choose() { Lobby().PacketResultClickedGuildWarParicipationButton(), Frame(4); }
  static UI_GuildLobbyManager& Lobby() { return *UI_GuildLobbyManager::instance; }

  Ref<SceneObject> lobby;
};

} // namespace

TEST_F(GuildLobby, ItsNoticeFollowsTheWar) {
  Enter(0, 3);
  EXPECT_FALSE(IsShown("WarNotice"));
  const std::pair<GuildWarState, std::string_view> notices[] = {{WAITING, "IDS_GuildWar_Notice_Request"},
                                                                {MAINTENANCE, "IDS_GuildWar_Notice_Prepare"},
                                                                {BATTLE, "IDS_GuildWar_Notice_War"}};
  for (const auto& [state, text] : notices) {
    GuildData::SetGuildWarState(state);
    Frame(2);
    EXPECT_EQ(TextAt("WarNotice/LabelNotice"), Text(text));
    EXPECT_EQ(IsShown("WarNotice/IntoWarButton"), state != WAITING); // only leaders can withdraw
  }
  GuildData::SetGuildWarState(ENDED);
  Frame(2);
  EXPECT_FALSE(IsShown("WarNotice"));
}

TEST_F(GuildLobby, OnlyItsLeaderChoosesWhoGoesToWarAndNotInOne) {
  Enter(0, 6);
  Choose();
  EXPECT_FALSE(IsShown(decide));
  // The first lobby goes at once, so that the second is the only one that paths and the static
  // instance can lead to.
  lobby->DestroyNow();
  Enter(2, 6);
  // Now the rank would do, and only the running battle stands in the way.
  GuildData::SetGuildWarState(BATTLE);
  Choose();
  EXPECT_FALSE(IsShown(decide));
}

TEST_F(GuildLobby, AWarNeedsEnoughMembers) {
  Enter(2, 40);
  Choose();
  // The dimmed image covers the button while too few are chosen. It takes taps itself, and a tap
  // on it names the minimum of 5.
  const auto isOff = [] { return IsShown("DecisionButton/Btn_Image/img_dimmed"); };
  EXPECT_TRUE(isOff());
  Tap("DecisionButton/Btn_Image/img_dimmed");
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_GuildWar_Msg_TooFew", 5));
  Tap("Participation/AllSelectButton");
  Frame(2);
  // 40 members are there, but selecting all stops at 30.
  EXPECT_EQ(GuildData::GetEnterWarMembers().size(), 30);
  EXPECT_FALSE(isOff());
  // Chosen by name, this member comes on top of the 30, which makes the 31 expected below.
  GuildData::SetEnterWar("Member 31");
  Frame(2);
  EXPECT_FALSE(isOff()); // the server accepts as many members as may fight
  SetGuild(2, 39);
  EXPECT_EQ(GuildData::GetEnterWarMembers().size(), 31) << "news of the guild don't undo his choice";

  // The back key closes the notice for good, whatever happens in the war.
  GoBack();
  // A change of the war's state must not bring the closed choice back; only asking again does.
  GuildData::SetGuildWarState(WAITING);
  Frame(3);
  EXPECT_FALSE(IsShown(decide));
  Choose();
  EXPECT_TRUE(IsShown(decide));
}

TEST_F(GuildLobby, OfFiveHundredTheTappedOneFights) {
  Enter(2, 500);
  Choose();
  const Ref<SceneObject> list = lobby->Find("Panels/Participation/ScrollView");
  // Finds the visible row with this nickname, or null. Inactive rows are passed over, so their
  // leftover texts can't match.
  const auto rowOf = [&list](std::string_view name) {
    const auto rows = list->Children();
    const auto found = std::ranges::find_if(rows, [name](const auto& row) {
      return row->Active() && row->Find("LabelNickname")->template Get<Label>()->Text() == name;
    });
    return found == rows.end() ? nullptr : *found;
  };
  // The last member's row need not exist after one jump to the end, so this jumps again, a frame
  // at a time, up to 100 times.
  for (int step = 0; step < 100 && !rowOf("Member 500"); ++step) {
    list->Get<ScrollView>()->SetFraction({0, 1});
    Frame();
  }
  list->Get<ScrollView>()->SetFraction({0, 1});
  Frame();
  ASSERT_TRUE(rowOf("Member 500"));
  // The rows share their names, so this one gets its own, by which Tap can find it.
  rowOf("Member 500")->name = "Last";
  Tap("Last/SpriteCheckbox");
  // Exactly one id, and the right one: a row that shows one member but chooses another would fail
  // here.
  EXPECT_EQ(GuildData::GetEnterWarMembers(), std::vector<std::uint64_t>{500});
}

TEST_F(GuildLobby, AWarIsWonByStarsThenByDestruction) {
  Enter(0, 1);
  struct Case {
    float stars, enemyStars;
    std::int32_t destroyed, enemyDestroyed;
    std::string_view outcome;
  };
  // The first war is won by 5 stars to 4 although nothing was destroyed against 9000. With 4 stars
  // on both sides destruction decides: 7550 is less than 7600, so the second is lost, and equal
  // values give a draw.
  constexpr Case cases[] = {{5, 4, 0, 9000, "IDS_GuildLobby_Won"},
                            {4, 4, 7550, 7600, "IDS_GuildLobby_Lost"},
                            {4, 4, 7550, 7550, "IDS_GuildLobby_Drawn"}};
  const auto panel = lobby->Find("Panels/GuildReward");
  panel->SetActive(true);
  for (const Case& war : cases) {
    RES_GuildWarHistoryEntity history;
    history.starCnt = war.stars;
    history.opponentStarCnt = war.enemyStars;
    history.destroy = war.destroyed;
    history.opponentDestroy = war.enemyDestroyed;
    panel->Get<UI_GuildLobbyPanelGuildReward>()->Show(history);
    EXPECT_EQ(lobby->Find("Panels/GuildReward/Frame/LabelTitle")->Get<Label>()->ShownText(),
              Text(war.outcome));
  }
  // Still the last case: destruction counts in hundredths of a percent, so 7550 is 75.5%, and the
  // fraction is cut off, not rounded up to 76.
  EXPECT_EQ(lobby->Find("Panels/GuildReward/My/Destroyed")->Get<Label>()->ShownText(), "75%");
}
