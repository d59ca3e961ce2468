#include "features/tutorial/touch_step.h"
#include "features/tutorial/tutorial_command.h"
#include "features/tutorial/tutorial_manager.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;

namespace {

class Lessons : public FieldGame {
 public:
  static TutorialManager& Teacher() { return *TutorialManager::instance; }

  // Touches what the lesson points at, and lets it talk. The number of touches.
  static int Follow(double seconds = 120) {
    int touches = 0;
    const bool ends = Within(seconds, [&touches] {
      const auto step = FindInScene<TouchStep>();
      if (!TutorialManager::IsRunning() || !step) return !TutorialManager::IsRunning();
      const bool isAnywhere = static_cast<bool>(step->Object().Get<TutorialCommand>());
      if (!isAnywhere && !IsShown(step->targets.front())) return false;
      Tap(isAnywhere ? step->Object().Parent()->name.substr(0, step->Object().Parent()->name.find('(')) +
                           "/" + step->Object().name
                     : step->targets.front());
      ++touches;
      Wait(1.2);
      return false;
    });
    EXPECT_TRUE(ends) << "it never ends";
    return touches;
  }

  // Nothing of a lesson is left.
  static void ExpectFree() {
    EXPECT_FALSE(TutorialManager::IsRunning());
    EXPECT_FALSE(Teacher().TalkState || Teacher().TouchTutorialState);
    Frame(2);
    EXPECT_FALSE(IsShown("UI_Tutorial"));
    EXPECT_FALSE(SupportManager::instance->IsSupport());
  }
};

TEST_F(Lessons, EachIsFollowedToItsEndByTheTouchesThatItAsksFor) {
  constexpr std::pair<int, int> lessons[] = {{205, 5}, {238, 4}, {211, 5}, {213, 5},
                                             {212, 6}, {209, 2}, {214, 6}};
  for (const auto& [lesson, touches] : lessons) {
    SCOPED_TRACE(lesson);
    Teacher().QuestTutorialStart(lesson);
    ASSERT_TRUE(TutorialManager::IsRunning());
    EXPECT_EQ(Follow(), touches);
    SupportManager::instance->CloseUIAll();
    ExpectFree();
    Teacher().QuestTutorialStart(lesson);
    EXPECT_FALSE(TutorialManager::IsRunning()) << "a second time";
  }
}

} // namespace
