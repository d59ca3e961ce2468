/*
 * Looks at another player's hero and whispers to him from there, and checks that the windows
 * beneath are closed or shown again as they should be.
 */
#include "engine/widgets/widget.h"
#include "features/chat/other_player.h"
#include "features/guild/ui_guild_manager.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"

namespace {

constexpr std::string_view popup = "UI_Popup_UserInfo_Detail";

} // namespace

TEST_F(TownGame, AnotherPlayersHeroIsShownWithOneWayBack) {
  const auto rowan = Neighbour("Rowan");
  const OtherPlayer other{.nickname = "Rowan"};
  // Asks for the same hero twice in a row. The two steps back further down close the item and then
  // the popup, so a second copy of it would still be shown.
  for (int i = 0; i < 2; ++i) {
    other.LookAt();
    ASSERT_TRUE(InTime([] { return IsShown(popup); }));
    Frame(3);
  }
  ExpectGoodLooks(popup);
  EXPECT_EQ(TextAt("Group_UserInfo/lb_nickName"), "Rowan");
  Tap("Slots/Slot_3");
  Frame(3);
  EXPECT_TRUE(IsShown("UI_Popup_DetailItem"));
  Back();
  Frame(3);
  Back();
  Frame(3);
  EXPECT_FALSE(IsShown(popup));
  EXPECT_FALSE(SupportManager::instance->IsPopup());
  EXPECT_EQ(SupportManager::instance->Object().Get<Panel>()->Alpha(), 1); // the windows are visible again

  // The popup also works for oneself, but offers no friendship there.
  OtherPlayer{.nickname = "Veteran"}.LookAt(); // the player looks at his own hero
  ASSERT_TRUE(InTime([] { return IsShown(popup); }));
  EXPECT_FALSE(IsShown("Group_UserInfo/btn_friend"));
}

TEST_F(TownGame, AConversationIsSeenWhateverWindowItBeganIn) {
  const auto rowan = Neighbour("Rowan");
  UI_GuildManager::instance->Open();
  Frame(3);
  OtherPlayer{.nickname = "Rowan"}.LookAt();
  ASSERT_TRUE(InTime([] { return IsShown(popup); }));
  // The guild's window was open first and would cover the chat, so starting the whisper must close
  // it too.
  Tap("Group_UserInfo/btn_whisper");
  EXPECT_TRUE(InTime([] { return IsShown("UI_Chatting/Panel_Detail"); }));
  EXPECT_FALSE(IsShown("PanelGuild"));
}
