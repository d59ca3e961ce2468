// Lists on a slow line. None of them may say that it is empty before the server has answered, and the turning
// ring has to show that the player's tap works.
#include "app/developer/look_check.h"
#include "features/guild/ui_guild_manager.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"

namespace {

struct EmptyList {
  std::string_view tab; // object that is tapped to show the list
  std::string_view note; // key of the text that says that the list is empty
};

class SlowLine : public TownGame {
 public:
  void ExpectPatience(std::initializer_list<EmptyList> lists) {
    for (const EmptyList& list : lists) {
      SCOPED_TRACE(list.tab);
      ASSERT_TRUE(Within(10, [] { return !IsShown("WaitingSign/Ring"); }));
      server.world.Misbehave({.kind = practice::Fault::Kind::late, .seconds = 3});
      Tap(list.tab);
      EXPECT_FALSE(Within(1, [&] { return FindText(Text(list.note)).has_value(); }));
      EXPECT_TRUE(IsShown("WaitingSign/Ring"));
      EXPECT_TRUE(Within(10, [&] { return FindText(Text(list.note)).has_value(); }));
    }
  }
};

} // namespace

TEST_F(SlowLine, NoListOfFriendsIsEmptyBeforeTheAnswer) {
  Open(Page::Friends);
  Frame(5);
  ExpectPatience({{"btn_FriendAdd", "IDS_Friend_Local_08"}, {"btn_FriendList", "IDS_Friend_Local_02"}});
}

TEST_F(SlowLine, NoListOfGuildsIsEmptyBeforeTheAnswer) {
  UI_GuildManager::instance->Open();
  Frame(5);
  ExpectPatience(
      {{"Tabs/EnjoySearch", "IDS_Guild_Msg_NoBookmarks"}, {"Tabs/MyGuild", "IDS_Guild_Create_NoneApplied"}});
}

TEST_F(SlowLine, ALostAnswerIsAskedForAgain) {
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_FRIEND_INFO"});
  Open(Page::Friends);
  EXPECT_FALSE(Within(20, [] { return FindText(Text("IDS_Friend_Local_02")).has_value(); }, 0.5));
  EXPECT_TRUE(Within(20, [] { return TextAt("Info/info_value") == "0/100"; }, 0.5));
}
