/*
 * Puts windows and popups on the hub's stacks and checks which callbacks run, and in what order,
 * when the back key, CloseUI, another entry, an emergency or a change of scene closes them. The
 * callbacks only write names into a list, which Closed hands over and empties, so each check
 * covers what happened since the last one. An entry leaves its stack when its BackEntry is
 * destroyed, so the fixture keeps the entries alive for the whole case.
 */
#include <gmock/gmock.h>

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/widgets/widget.h"
#include "features/shop/ui_store_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "kit/window_game.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/questions.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum UI_POPUP_STATE;

namespace {

class BackStacks : public WindowGame {
 public:
  EventDelegate Notes(std::string name) {
    // The first part is the object the callback depends on: once that is destroyed, the callback
    // no longer runs. The hub stays, so these notes are written even during a change of scene.
    return {hub, [this, name] { closed.push_back(name); }};
  }
  void OpenWindow(UI_STATE state) { entries.emplace_back().Open(state, Notes(NameOf(state))); }
  void OpenPopup(UI_POPUP_STATE state) {
    // The main and the sub callback write different names, so a check can tell which of them ran.
    entries.emplace_back().Open(state, Notes(NameOf(state)), Notes("sub " + NameOf(state)));
  }
  std::vector<std::string> Closed() { return std::exchange(closed, {}); }

  std::vector<std::string> closed;
  // A deque leaves its elements in place when it grows at the end, so entries already opened are
  // not moved.
  std::deque<BackEntry> entries;
};

} // namespace

TEST_F(BackStacks, TheBackKeyClosesInReverseOrderAndThenLeaves) {
  LogMgr::SetGroup(LogEnum::UILogs);
  OpenWindow(UI_STATE::MAIL);
  OpenPopup(SEND_MAIL);
  OpenPopup(ITEM_COUNT);
  for (int i = 0; i < 3; ++i) Back();
  EXPECT_THAT(Closed(), ElementsAre("ITEM_COUNT", "SEND_MAIL", "MAIL"));
  // Three presses closed three entries; leaving takes one more press with nothing open.
  EXPECT_FALSE(Logged("EXIT!!!"));
  Back();
  EXPECT_TRUE(Logged("EXIT!!!"));
  LogMgr::ReleaseGroup(LogEnum::UILogs);
}

TEST_F(BackStacks, TheTypeChoosesTheCallback) {
  // The value 26 matches neither callback: the popup is still taken off, but no name is written.
  for (const int type : {byCloseEvent, bySubCloseEvent, 26}) {
    OpenPopup(SELL);
    hub.CloseUI(type);
  }
  EXPECT_THAT(Closed(), ElementsAre("SELL", "sub SELL"));
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(BackStacks, TheCallbackOfAWindowThatIsGoneDoesNothing) {
  auto& window = NewObject("Window").Add<Widget>();
  BackEntry entry;
  entry.Open(UI_STATE::STORE, {window, [] { ADD_FAILURE(); }});
  // Destroyed at once, so that the owner is already gone when the key is pressed.
  window.Object().DestroyNow();
  Back();
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(BackStacks, AWindowHasOneEntryThatOnlyItsOwnClosingTakesOff) {
  BackEntry window;
  for (int opened = 0; opened < 2; ++opened) window.Open(UI_STATE::STORAGE, Notes("storage"));
  OpenPopup(SELL);
  // Closes its own entry although SELL was opened later. Opening twice made one entry, so the
  // callback runs once and the second Close does nothing.
  window.Close();
  window.Close();
  EXPECT_THAT(Closed(), ElementsAre("storage"));
  EXPECT_THAT(hub.UI_STACK, IsEmpty());
  {
    BackEntry panel;
    // Leaving the block destroys the panel's entry without running its callback, and the next
    // press reaches SELL.
    panel.Open(QUEST_INFO, Notes("a panel that is gone"));
  }
  Back();
  EXPECT_THAT(Closed(), ElementsAre("SELL"));
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(BackStacks, TheMainMenuClosesAllAndGivesWayToPopups) {
  OpenWindow(UI_STATE::MAIL);
  OpenPopup(SEND_MAIL);
  OpenWindow(UI_STATE::MAIN_CATEGORY);
  // Opening the menu again while it is open closes nothing, so the list holds just what the first
  // opening closed, the popup before the window.
  OpenWindow(UI_STATE::MAIN_CATEGORY);
  EXPECT_THAT(Closed(), ElementsAre("SEND_MAIL", "MAIL"));
  OpenWindow(UI_STATE::SKILL);
  // SKILL outlives this press: it is closed two lines further on, when the menu opens again. SELL
  // then closes the menu.
  Back();
  EXPECT_THAT(Closed(), ElementsAre("MAIN_CATEGORY"));
  OpenWindow(UI_STATE::MAIN_CATEGORY);
  OpenPopup(SELL);
  EXPECT_THAT(Closed(), ElementsAre("SKILL", "MAIN_CATEGORY"));
}

TEST_F(BackStacks, EventsPushRaidsAside) {
  OpenPopup(RAID_POPUP);
  OpenPopup(EVENT_POPUP);
  // The first raid closes when the event opens, and this one closes although it came later. The
  // event alone is left.
  OpenPopup(RAID_POPUP);
  EXPECT_THAT(Closed(), ElementsAre("RAID_POPUP", "RAID_POPUP"));
  ASSERT_EQ(hub.UI_POPUP_STACK.size(), 1);
  EXPECT_EQ(hub.UI_POPUP_STACK.back()->_uiPopupState, EVENT_POPUP);
}

TEST_F(BackStacks, TheQuestPopupIsHeldApart) {
  OpenPopup(QUEST_CATEGORY_POPUP);
  OpenPopup(QUEST_INFO);
  OpenPopup(QUEST_INFO);
  // Two openings of QUEST_INFO lead to one closing in all, and even this type writes no "sub"
  // name.
  hub.CloseUI(bySubCloseEvent);
  Back();
  EXPECT_THAT(Closed(), ElementsAre("QUEST_INFO", "QUEST_CATEGORY_POPUP"));
  OpenWindow(UI_STATE::GACHA_GIFT);
  // With GACHA_GIFT open, the quest popup does go on the ordinary popup stack.
  OpenPopup(QUEST_INFO);
  EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
}

TEST_F(BackStacks, ATalkInTheShopEndsThroughTheShop) {
  OpenWindow(UI_STATE::STORE);
  OpenPopup(TALK);
  // The press runs the shop's callback and not the talk's. The talk leaves its stack, while the
  // shop's entry stays.
  Back();
  EXPECT_THAT(Closed(), ElementsAre("STORE"));
  EXPECT_EQ(hub.UI_STACK.size(), 1);
  EXPECT_THAT(hub.UI_POPUP_STACK, IsEmpty());
}

TEST_F(BackStacks, TheBackKeyWaitsWhileSomethingMustNotBeInterrupted) {
  UI_StoreManager::OpenStore(false, -1);
  OpenPopup(SELL);
  for (bool* flag :
       {&TutorialManager::instance->IsTutorialState, &UI_StoreManager::instance->enable_buying}) {
    *flag = !*flag;
    // Each flag is flipped for a single press and then put back, so each is shown to block the key
    // by itself.
    Back();
    *flag = !*flag;
  }
  EXPECT_THAT(Closed(), IsEmpty());
  Back();
  EXPECT_THAT(Closed(), ElementsAre("SELL"));
}

TEST_F(BackStacks, AnEmergencyClosesOnlyTheLastFiveAndOnlyWhatIsOpen) {
  for (const auto state : {SKILL_BOOK, SELL, ENCHANT, PVP, TALK, NOTICE}) OpenPopup(state);
  // Takes off NOTICE, which still counts among the last five opened. The emergency therefore
  // closes four popups, TALK down to SELL, and SKILL_BOOK, the sixth from the end, stays.
  Back();
  Closed();
  hub.ExceptionCloseUI();
  EXPECT_THAT(Closed(), ElementsAre("TALK", "PVP", "ENCHANT", "SELL"));
  EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
}

TEST_F(BackStacks, AQuestionIsNotAnsweredInThePlayersPlace) {
  using State = std::pair<bool, std::vector<std::string>>; // whether the question is still open, and what ran
  const struct {
    Stays stays;
    State closed, emergency, nextScene;
  } cases[] = {
      {Stays::Never, {false, {"dropped"}}, {false, {"dropped"}}, {false, {"dropped"}}},
      {Stays::InItsScene, {true, {}}, {true, {}}, {false, {"dropped"}}},
      {Stays::Always, {true, {}}, {true, {}}, {true, {}}},
  };
  // Within the loop, closed is the expected state and hides the fixture's list of that name, which
  // is still reached through Closed().
  for (const auto& [stays, closed, emergency, nextScene] : cases) {
    SCOPED_TRACE(static_cast<int>(stays));
    const auto after = [&](const auto& close) {
      BackEntry question;
      // Neither "no" nor "yes" appears in any expected state: a question taken away may run its
      // dropped callback but not an answer.
      question.Open(SELL, Notes("no"), Notes("yes"), {.dropped = Notes("dropped"), .stays = stays});
      OpenPopup(TALK);
      close();
      auto ran = Closed();
      // The talk lies on top as a control: its one closing proves that the closing really took
      // place, even where the question stays.
      EXPECT_EQ(std::erase(ran, "TALK"), 1);
      // Read while the question's entry still exists. It is destroyed on return, so the next run
      // starts without it.
      return State(hub.IsPopup(), ran);
    };
    EXPECT_EQ(after([] { CloseUIAll(); }), closed);
    EXPECT_EQ(after([&] { hub.ExceptionCloseUI(); }), emergency);
    EXPECT_EQ(after([] { CommonMethod::LoadLevel("Empty", false); }), nextScene);
  }
}

TEST_F(BackStacks, AllClosesWithTheSceneAndTheBackKeyWorksInTheNext) {
  // The second round shows that the first change of scene left nothing behind that keeps windows
  // and popups from opening and closing again.
  for (int change = 0; change < 2; ++change) {
    OpenWindow(UI_STATE::MAIL);
    CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = "Title", .text = "Text"});
    CommonMethod::CreateEventOpenPopup_TwoBtn({.text = "Text"});
    CommonMethod::CreateEventOpenTooltip_Manual("Text");
    Frame();
    CommonMethod::LoadLevel("Empty", false);
    Frame(2);
    // Exactly one closing per change, so the window's callback is not run a second time.
    EXPECT_THAT(Closed(), ElementsAre("MAIL"));
    for (const auto popup : {"UI_TitlePopup_OneButton", "UI_Popup_TwoButton", "UI_Tooltip"})
      EXPECT_FALSE(IsShown(popup)) << popup;
  }
  OpenWindow(UI_STATE::SKILL);
  Back();
  EXPECT_THAT(Closed(), ElementsAre("SKILL"));
}
