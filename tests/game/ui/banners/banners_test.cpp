/*
 * Raises notices, ticker texts, war notices, achievements and area names through the CommonMethod
 * events, lets time pass with Wait and Frame, and checks what stands on screen at chosen moments.
 * The cases share one fixture, whose helpers look objects up by name in the running scene. Waits
 * within a case add up, so changing one shifts every later check of that case against the
 * lifetimes it measures.
 */
#include "core/events/notices.h"
#include "engine/widgets/label.h"
#include "features/shop/ui_store_manager.h"
#include "kit/window_game.h"
#include "tables/local_text.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/page.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/social_popups.h"
#include "ui/popups/stage_popups.h"

namespace CM = CommonMethod;

namespace {

class Banners : public WindowGame {
 public:
  Banners() { Frame(2); }

  // Returns the lines, starting with the first slot.
  static std::string Notices() {
    auto labels = FindObject("UI_Panel_SystemNotice")->GetAllBelow<Label>();
    // Slots are told apart by height alone: the label with the smallest y comes first. The texts
    // are then joined without a separator, which is why the case below uses one-letter texts.
    std::ranges::sort(labels, {}, [](Ref<Label> label) { return label->Object().LocalPosition().y; });
    std::string all;
    for (const Ref<Label>& label : labels) all += label->Text();
    return all;
  }
  static bool IsSeen(std::string_view banner) {
    // A banner can be active and still be scaled to zero, so IsShown alone would not tell whether
    // the player sees it.
    return IsShown(banner) && FindObject(banner)->LocalScale() != Vec3(0);
  }
};

TEST_F(Banners, SixNoticesShareFiveSlotsAndEachKeepsItsOwnTime) {
  for (const auto* text : {"a", "b", "c", "d", "e"}) CM::CreateEventOpenSystemNotice(text);
  Wait(2);
  // The sixth text takes the place of "a", the oldest, and the newest stands first.
  CM::CreateEventOpenSystemNotice("f");
  Wait(1);
  EXPECT_EQ(Notices(), "fedcb");
  // Now 5.5 s have passed for "b" to "e" but 3.5 s for "f". Two seconds later "f" is 5.5 s old and
  // the panel goes too, so a line lives between 3.5 and 5.5 s.
  Wait(2.5);
  EXPECT_EQ(Notices(), "f");
  Wait(2);
  EXPECT_FALSE(IsShown("UI_Panel_SystemNotice"));
}

TEST_F(Banners, ATickerScrollsEachTextInOrderBehindTheShopAndDropsWhatCameInIt) {
  for (const auto* text : {"one", "two", "three"}) CM::CreateEventOpenNotice(text);
  Frame();
  SceneObject& shop = NewObject("Shop");
  OpenAs(Page::Shop, shop);
  // Sent while the shop is open, this text is dropped, whereas the three sent before are kept
  // through the 20 s.
  CM::CreateEventOpenNotice("never");
  Wait(20);
  shop.Destroy();
  for (const auto* text : {"one", "two", "three"}) {
    // Looks into the middle of each run: at 5, 15.1 and 25.2 s after the shop is gone. At 30.3 s
    // nothing may be left.
    Wait(5);
    EXPECT_EQ(TextAt("UI_PanelNotice/Panel_T/LabelNotice"), text);
    Wait(5.1);
  }
  EXPECT_FALSE(IsShown("UI_PanelNotice"));
}

TEST_F(Banners, ATextThatAWindowHidesRunsAgainOnlyIfItsEndWasNotSeen) {
  SceneObject& mail = NewObject("Mail");
  mail.SetActive(false);
  const auto openMail = [&] {
    mail.SetActive(true);
    OpenAs(Page::Mail, mail);
    Wait(1);
    mail.SetActive(false);
    Wait(1);
  };
  CM::CreateEventOpenNotice("one");
  Wait(0.5);
  openMail();
  EXPECT_TRUE(IsShown("UI_PanelNotice"));
  // The first window came after 0.5 s, so "one" began again. It has now run about 8 s, enough that
  // the second window ends it for good.
  Wait(7);
  EXPECT_TRUE(IsShown("UI_PanelNotice"));
  openMail();
  EXPECT_FALSE(IsShown("UI_PanelNotice"));
  CM::CreateEventOpenNotice("two");
  Wait(1);
  EXPECT_EQ(TextAt("UI_PanelNotice/Panel_T/LabelNotice"), "two");
}

TEST_F(Banners, TheLatestWarNoticeDecidesTextAndTime) {
  const std::string label = "UI_PanelGuildWarNotice/SpriteFrame/LabelNotice";
  const auto text = [](std::string_view key, std::vector<std::string> names) { return Text(key, names); };
  CM::CreateEventOpenGuildWarNotice(10, "", "Ann");
  Wait(4);
  EXPECT_EQ(TextAt(label), text("IDS_Notice3_Killed", {"Ann", Text("IDS_NotName_Display_001")}));
  CM::CreateEventOpenGuildWarNotice(11, "Bob", "Ann");
  // A notice without names leaves Bob's text standing. That text is there after 4.8 s and gone
  // after 5.2 s, counted from its own call and not from the first one 4 s earlier.
  CM::CreateEventOpenGuildWarNotice(3, "", "");
  Wait(4.8);
  EXPECT_EQ(TextAt(label), text("IDS_FreeBattle_KillPoint_another", {"Bob", "Ann"}));
  Wait(0.4);
  EXPECT_EQ(TextAt(label), "");
}

TEST_F(Banners, NothingThatCameUnaskedLiesOverWhatIsOpen) {
  const auto height = [] { return FindObject("UI_Tooltip")->GetBelow<Label>()->Object().Position().y; };
  CM::CreateEventOpenTooltip("Told");
  Frame(2);
  const float before = height();
  Wait(1); // or the next text would stand below this one
  SceneObject& mail = NewObject("Mail");
  OpenAs(Page::Mail, mail);
  CM::CreateEventOpenAchievement("Done", {});
  CM::CreateEventOpenSystemNotice("Said");
  Wait(1);
  EXPECT_FALSE(IsShown("UI_Panel_SystemNotice"));
  EXPECT_EQ(TextAt("UI_Tooltip"), "Said");
  EXPECT_GT(height(), before); // the tooltip covers the window's title
  EXPECT_FALSE(IsSeen("UI_PanelAchivement"));
  mail.SetActive(false);
  // Counted from the hiding of the mail: still seen at 11 s, gone at 13 s.
  Wait(11);
  EXPECT_TRUE(IsSeen("UI_PanelAchivement")); // the banner's time only starts now
  Wait(2);
  EXPECT_FALSE(IsShown("UI_PanelAchivement"));
}

TEST_F(Banners, AnAreaShowsItsNameForEightSeconds) {
  CM::CreateEventOpenPopupAreaName(2100, {-5, 0, 0}, NameType::MOVE_REGION);
  CM::CreateEventOpenPopupAreaName(0, {}, NameType::MOVE_REGION);
  Frame();
  EXPECT_FALSE(IsShown("Panel_AreaName"));
  CM::CreateEventOpenPopupAreaName(2001, {20, 0, 20}, NameType::MOVE_AREA);
  Wait(7);
  EXPECT_EQ(TextAt("txt_AreaName"), Text("IDS_Scene_4"));
  EXPECT_EQ(TextAt("txt_AreaType"), Text("IDS_Mapname_PKZone"));
  Wait(1.2);
  EXPECT_FALSE(IsShown("Panel_AreaName"));

  CM::CreateEventOpenPopupAreaName(2001, {20, 0, 20}, NameType::MOVE_AREA);
  Wait(5);
  EXPECT_TRUE(IsShown("txt_AreaName"));
  BackEntry window;
  // Opened 5 s in, well before the eight seconds are up, so it is the window that takes the name
  // down.
  window.Open(UI_STATE::STORAGE, {});
  Frame();
  EXPECT_FALSE(IsShown("Panel_AreaName"));
}

} // namespace
