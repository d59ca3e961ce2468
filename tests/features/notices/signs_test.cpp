// Signs that call the player: they are lit by what is there, go out when he has seen it, and stay out.
#include "features/mail/ui_mail.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/skills/ui_skill_management.h"
#include "kit/field_game.h"
#include "practice/world/mail.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/social_popups.h"

namespace {

class Signs : public FieldGame {
 protected:
  // Gives the lit signs in a fixed order, skill, dungeon, then mail, so the tests can compare
  // whole lists.
  static std::vector<std::string> Lit() {
    std::vector<std::string> lit;
    for (const auto type : {NoticeType::SKILL, NoticeType::DUNGEON_SINGLE}) {
      const NewNotice* notice = NoticeManager::instance->GetNoticeList(type);
      // A type without a notice counts as unlit.
      if (notice && notice->dirtyMark) lit.emplace_back(NameOf(type));
    }
    // Mail is no notice type here: its dot is an entry "post" in the shortcut's list.
    if (std::ranges::count(UI_Shortcut_MMO::instance->ListShowRedDot, "post") > 0) lit.emplace_back("mail");
    return lit;
  }
};

} // namespace

TEST_F(Signs, WhatThePlayerHasSeenStaysOutInTheNextPlace) {
  // The skill point and the mail are given before the journey, so the signs are read in a scene
  // that starts with both.
  ++Client().player->Leader().wonSkillPoints;
  const auto send = [this] {
    MailItems(server.world, *Client().player, 9, {practice::ItemAmount(WealthType::Gold, 100)});
  };
  send();
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  EXPECT_THAT(Lit(), testing::ElementsAre("SKILL", "DUNGEON_SINGLE", "mail"));

  for (const auto entry : {eEventDelegate::SKILL, eEventDelegate::DUNGEON_SINGLE}) {
    UI_MainCategory::instance->ExecuteEvent(entry);
    // The second lets the opened window count as seen before it is closed.
    Wait(1);
    CloseUIAll();
    Wait(1);
  }
  CommonMethod::CreateEventOpenMail();
  ASSERT_TRUE(InTime([] { return UI_Mail::instance->Object().Active(); }));
  CloseUIAll();
  EXPECT_THAT(Lit(), testing::IsEmpty());
  // A new scene builds its signs again, and what was seen before must not light them.
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  EXPECT_THAT(Lit(), testing::IsEmpty());
  // Only the new mail may light a sign; the two others have no new reason.
  send();
  Frame(3);
  EXPECT_THAT(Lit(), testing::ElementsAre("mail"));
}
