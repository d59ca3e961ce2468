/*
 * Checks which events the popup helpers of CommonMethod put on the event bus, and what their
 * payloads hold. The fixture listens on one window object and writes what arrives into a list of
 * strings such as "19 0.1", the event's number followed by its value. Nothing arrives at the
 * moment of the request: delivery happens in Frame(), so a test makes the request, runs a frame
 * and then reads the list. Tests that need the whole payload go through Expect, which hooks into
 * the same listeners by way of `look`.
 */
#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "core/events/notices.h"
#include "gear/hero/ui_popup_level_up_simple.h"
#include "kit/headless_game.h"
#include "player/items/item_info.h"
#include "player/social/chat_records.h"
#include "player/stats/character_status.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/hero_popups.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/questions.h"
#include "ui/popups/stage_popups.h"

using testing::ElementsAre;
namespace CM = CommonMethod;

namespace {

// Turns a value into the suffix of a log entry, with a leading space so that an event without a
// value leaves its bare name. The order of the questions matters: text and bool are asked for an
// exact fit first, and the looser question about float comes after them, so that a bool is written
// as a word and not as a number. Whatever fits none of these is a payload object and becomes "
// record".
std::string Text(const Value& value) {
  if (value.None()) return "";
  if (value.FitFor<std::string>() == Value::Fit::Exact) return " " + value.As<std::string>();
  if (value.FitFor<bool>() == Value::Fit::Exact) return value.As<bool>() ? " true" : " false";
  if (value.FitFor<float>() != Value::Fit::None) return fmt::format(" {:g}", value.As<float>());
  return " record";
}

// Records the events that reach the common windows, with their numbers and values.
class PopupEventsTest : public HeadlessGame {
 public:
  PopupEventsTest() {
    NewObject("pump").Add<EventSystemObject>();
    // The handlers set in Listen name the same 1 and 0 as this state, so the two calls have to be
    // changed together.
    bus.CreateEventState(1, 0, 0, window, [] { return true; });
    // Covers the whole range of common events up to RefreshAdPopcorn, so an event that a request
    // sends by mistake also lands in the list and fails the comparison.
    for (int event = 0; event <= static_cast<int>(CommonEvent::RefreshAdPopcorn); ++event) {
      Listen(eEventMainKey::EMK_COMMON_UI, event, std::to_string(event));
    }
    Listen(eEventMainKey::EMK_BEGINING_NOTICE, 0, "notice 0");
    Listen(eEventMainKey::EMK_QUEST_TUTORIAL, 1, "tutorial 1");
  }
  void Listen(eEventMainKey main, int event, const std::string& name) {
    // The name is captured by value because the handler runs long after the constructor's
    // temporary string is gone.
    bus.CreateEventObject(main, event, window).SetEventFunc(1, 0, [this, name](EventParam& param) {
      events.push_back(name + Text(param.param));
      if (look) look(param);
    });
  }
  // Runs the request, and passes its payload to `check`.
  template <class Param>
  void Expect(const std::function<void()>& request, const std::function<void(const Param&)>& check) {
    // Stays false if no event comes or if its payload has another type, so a check that never ran
    // fails the test instead of passing unnoticed.
    bool reached = false;
    // The hook refers to locals of this method, which is why it is cleared again before the method
    // returns.
    look = [&](EventParam& param) {
      if (const auto* payload = dynamic_cast<const Param*>(&param)) check(*payload), reached = true;
    };
    request();
    // Delivers the event; without this frame the hook would be removed before anything reached it.
    Frame();
    look = nullptr;
    EXPECT_TRUE(reached);
  }

  EventManager& bus = EventManager::instance();
  Ref<SceneObject> window = NewObject("window");
  std::vector<std::string> events;
  std::function<void(EventParam&)> look;
};

} // namespace

TEST_F(PopupEventsTest, RequestsReachTheWindowsInTheirOrder) {
  // One request may send several events, and their order counts: closing the victory popup must
  // give 57 first and then 19 with 0.1. An empty list means that the request must send nothing, as
  // a level-up popup without content does.
  const struct {
    std::function<void()> request;
    std::vector<std::string> events;
  } cases[] = {
      {[] { CM::CreateEventOpenTooltip("a"), CM::CreateEventOpenTooltip("b"); }, {"0 a", "0 b"}},
      {[] { CM::CreateEventOpenTooltip_Item("a", nullptr); }, {"2 record"}},
      {[] { CM::CreateEventOpenTooltip_TwoBtn({.text = "a"}); }, {"4 a"}},
      {[] {
         CM::CreateEventOpenTitlePopup_TwoBtn({.title = "title", .text = "a", .yes = "yes", .no = "no"});
       },
       {"12 a"}},
      {[] { CM::CreateEventControllInputLimitation(false, 0.1f); }, {"19 0.1"}},
      {[] { CM::CreateEventOpenPopupDefeat({}); }, {"16", "18 0.4"}},
      {[] { CM::CreateEventClosePopupVictory(); }, {"57", "19 0.1"}},
      {[] { CM::CreateEventOpenPopupCount(3); }, {"22 3"}},
      {[] { CM::CreateEventCloseAnyButtons(ButtonType::Storage); }, {"54 3"}},
      {[] { CM::CreateEventOpenPopupLevelUpSimple({}, 0); }, {}},
      {[] { CM::CreateEventOpenUnLock("a"); }, {"115 a"}},
      {[] { CM::CreateEventOpenLeftNotice("a"); }, {"151 a"}},
      {[] { CM::CreateEventImplementNextBeginingNotice(); }, {"notice 0"}},
      {[] { CM::CreateEventCloseExceptionTutorial(); }, {"tutorial 1"}},
  };
  for (const auto& [request, expected] : cases) {
    request();
    // Proves that the request itself delivered nothing and that the case before left nothing
    // behind.
    EXPECT_THAT(events, ElementsAre());
    Frame();
    // Exchanging the list for an empty one gives the next case a clean start.
    EXPECT_EQ(std::exchange(events, {}), expected);
  }
}

// The first popup sets the optional fields and the second leaves them out. The second must then
// show the defaults: a visible close button, no label, 0 seconds and no confirm method, not the
// "go", 5 and callback of the first.
TEST_F(PopupEventsTest, APopupKeepsNothingOfTheOneBefore) {
  int confirmed = 0;
  Expect<EventParamTitlePopupOneBtn>(
      [&] {
        CM::CreateEventOpenTitlePopup_OneBtn({.title = "A",
                                              .text = "a",
                                              .yes = "go",
                                              .onYes = [&] { ++confirmed; },
                                              .hasCloseButton = false,
                                              .seconds = 5});
      },
      [](const auto& param) {
        EXPECT_EQ(param.title, "A");
        EXPECT_FALSE(param.visibleCancelButton);
        EXPECT_EQ(param.label_button, "go");
        EXPECT_EQ(param.elapsedTimeToClose, 5);
        param.onConfirmMethod();
      });
  EXPECT_EQ(confirmed, 1);
  Expect<EventParamTitlePopupOneBtn>(
      [] { CM::CreateEventOpenTitlePopup_OneBtn({.title = "B", .text = "b"}); },
      [](const auto& param) {
        EXPECT_EQ(param.title, "B");
        EXPECT_TRUE(param.visibleCancelButton);
        EXPECT_EQ(param.label_button, "");
        EXPECT_EQ(param.elapsedTimeToClose, 0);
        EXPECT_FALSE(param.onConfirmMethod);
      });
}

TEST_F(PopupEventsTest, AnotherPlayersPopupTellsOfHeroAndGuild) {
  const ChatUserInfoData user{.user_nick = "Aru",
                              .isGuild_member = true,
                              .grade_in_guild = 2,
                              .guild_mark = "mark",
                              .guild_name = "Guild"};
  CharacterStatus hero;
  hero.ID = 10101001;
  hero.TotalPower = 1234;
  hero.Equip = {std::make_shared<BaseEquipItem>()};
  Expect<EventParamPopupUserInfo>([&] { CM::CreateEventOpenPopupUserInfo(user, hero); },
                                  [&](const auto& param) {
                                    EXPECT_EQ(param.nick_name, "Aru");
                                    EXPECT_EQ(param.guild_name, "Guild");
                                    EXPECT_EQ(param.guild_mark, "mark");
                                    EXPECT_EQ(param.char_id, 10101001);
                                    EXPECT_EQ(param.char_power, 1234);
                                    // Shared pointers compare by address, so the popup has to
                                    // receive the very items the hero wears.
                                    EXPECT_EQ(param.equip_items, hero.Equip);
                                  });
}
