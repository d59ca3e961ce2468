// Heroes fight on AUTO in all sorts of stages. At a random moment, the hero falls, the connection breaks, or
// the player presses the back key or taps twice. He then reads for some seconds before he answers a question.
// He must be able to win the run or to leave it, and only his taps may answer. INTERRUPTIONS=50 plays fifty
// runs of each kind, in all stages and with all interruptions. INTERRUPTION_SEED is the first seed.
#include "endurance/monkey.h"
#include "endurance/setting.h"
#include "engine/drawing/visual.h"
#include "kit/field_game.h"
#include "kit/trial_game.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "ui/hub/ui_popup_exit.h"
#include "world/windows/ui_world_map.h"

namespace {

enum class Content { Story, Tower, Memory, Defence, Annihilation, Arena, Raid };
// Seconds that a run lasts at least, in the order of Content.
constexpr std::array shortest{33, 14, 22, 70, 19, 17, 40};
enum class Interruption { Fall, LostConnection, BackKey, DoubleTap };

class Interruptions : public TrialGame,
                      public testing::WithParamInterface<std::tuple<Content, Interruption, int>> {
 protected:
  static constexpr double frame = 0.05;
  static constexpr auto cannotPay = "UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK";
  static constexpr std::array<std::string_view, 5> ends{"UI_InGameResultTypeA", "UI_InGameResultTypeB",
                                                        "UI_InGameResultPVE", "UI_InGamelStageFail",
                                                        "UI_InGamelStageDraw"};

  double Between(double least, double most) { return std::uniform_real_distribution(least, most)(chance); }

  void Begin(Content content);
  void BeginArena();
  void BeginRaid();
  void Interrupt(Interruption interruption);
  // Plays and answers until the condition is true. Returns false if it takes longer than that.
  bool PlayOn(double seconds, const std::function<bool()>& condition);
  void Answer();
  static std::string OpenQuestion();
  static bool IsOver() { return Is(InGameManager::InGameStatus::Finish); }
  static bool IsOutside() { return FieldGame::Hero() || TownGame::Hero(); }
  static bool IsHeroHidden() {
    const auto hero = CharacterManager::instance->GetCurrentCharacter();
    return !std::ranges::all_of(hero->GetAllBelow<Visual>(), &Component::Enabled,
                                [](const auto& visual) -> const Component& { return *visual; });
  }
  void LeaveRaid();
  void EndStage(bool mayLose);

  std::mt19937 chance{static_cast<std::uint32_t>(std::get<int>(GetParam()))};
  std::string question; // path of the button with which the player will answer; empty: nothing is asked
  double readsFor = 0; // seconds until he answers
  bool hasGivenUp = false; // because he can't pay for another revival
};

void Interruptions::Begin(Content content) {
  static const std::map<Content, const Trial*> trials{{Content::Tower, &tower},
                                                      {Content::Memory, &memory},
                                                      {Content::Defence, &defence},
                                                      {Content::Annihilation, &annihilation}};
  constexpr std::array talks{103, 203, 303, 403}; // stages in which the boss talks before he fights
  if (content == Content::Arena) return BeginArena();
  if (content == Content::Raid) return BeginRaid();
  if (const auto trial = trials.find(content); trial != trials.end()) {
    ASSERT_NO_FATAL_FAILURE(Enter(*trial->second));
    return TrialGame::Begin(*trial->second);
  }
  EnterContent(SingleDungeonType::STORY);
  ASSERT_TRUE(Reaches("StageSelectTemp4"));
  Start(talks.at(chance() % talks.size()));
}

void Interruptions::BeginArena() {
  EnterContent(SingleDungeonType::HEROCOMBAT);
  ASSERT_TRUE(Reaches("Level_Pve_01"));
  Choose("Plate_Cassia/Fight");
  Choose("ChallengeReady/StartButton");
  AwaitRun();
}

void Interruptions::BeginRaid() {
  constexpr std::int32_t gate = 107;
  practice::RunDebugCommand(server.world, "seal-broken");
  practice::SendRegionWarp(server.world, Client(), FieldGame::hill, {100, 184});
  ASSERT_TRUE(InTime([] { return bool(FieldGame::Hero()); }));
  Frame(5);
  UI_WorldMap::instance->DungeonDialog(gate);
  TapWhenShown("btn_open");
  ASSERT_TRUE(InTime([] { return ActiveScene() == "BossRaid_Network" && IsShown("DungeonInfo"); }));
}

void Interruptions::Interrupt(Interruption interruption) {
  const bool isInStage = InGameManager::instance != nullptr;
  switch (interruption) {
    case Interruption::Fall:
      if (isInStage) return Die();
      practice::RunDebugCommand(server.world, "hero-falls");
      return;
    case Interruption::LostConnection:
      return Client().Close();
    case Interruption::BackKey:
      return Back();
    case Interruption::DoubleTap: {
      const auto targets = Monkey::Targets();
      if (targets.empty()) return;
      const Vec2 pixel = targets[chance() % targets.size()].pixel;
      Monkey::TapAt(pixel);
      return Monkey::TapAt(pixel);
    }
  }
}

// Returns the button with which the player continues, or an empty text if nothing is asked.
std::string Interruptions::OpenQuestion() {
  const bool wouldQuit = ShownExitPopup() == EXIT_POPUP_TYPE::EXIT;
  for (const std::string_view button :
       {wouldQuit ? "UI_PopupExit(Clone)/Frame/Right" : "UI_PopupExit(Clone)/Frame/Left",
        "UI_Popup_TowButton_Cost/Frame/ConfirmButton", "UI_InGameDecisionExit/Frame/ButtonContinue",
        "DeadGuide(Clone)/Frame/ButtonClose", cannotPay}) {
    if (IsShown(button)) return std::string(button);
  }
  return {};
}

void Interruptions::Answer() {
  const std::string open = OpenQuestion();
  // A question about the connection may cover another one for a while.
  if (open.empty() && !question.empty()) ADD_FAILURE() << "Not the player has answered with " << question;
  if (open != question) readsFor = Between(0.6, 9);
  question = open;
  if (question.empty() || (readsFor -= frame) > 0) return;
  hasGivenUp = hasGivenUp || question == cannotPay;
  Tap(question);
  question.clear();
  Frame(3);
}

bool Interruptions::PlayOn(double seconds, const std::function<bool()>& condition) {
  for (; seconds > 0 && !condition(); seconds -= frame) {
    Frame(1, frame);
    Answer();
  }
  return condition();
}

void Interruptions::LeaveRaid() {
  const auto isInHall = [] { return ActiveScene() == "BossRaid_Network"; };
  PlayOn(20, [&] { return !isInHall(); });
  if (!isInHall()) return; // he has won
  Tap("btn_Leave");
  TapWhenShown("UI_Tooltip_TwoButton/SpriteFrame/ButtonOK");
}

void Interruptions::EndStage(bool mayLose) {
  CharacterManager::instance->SetMainCharacterControll(true); // he may have tapped the button
  ASSERT_TRUE(PlayOn(300, IsOver)) << "stuck at " << Monkey::Sight();
  EXPECT_TRUE(PlayOn(10, [] { return !IsHeroHidden(); })) << "a boss's entrance has hidden him";
  if (!mayLose && !hasGivenUp) EXPECT_EQ(Run().GetStageResult(), StageResult::Success);
  ASSERT_TRUE(PlayOn(60, [] { return std::ranges::any_of(ends, IsShown); })) << Monkey::Sight();
  PostInGameEvent(InGameEvent::ClickedButtonLobby);
}

TEST_P(Interruptions, LeaveRunsThatCanBeWonOrLeft) {
  const auto [content, interruption, seed] = GetParam();
  ASSERT_NO_FATAL_FAILURE(Begin(content));
  SeedRandom(static_cast<std::uint64_t>(seed));
  PlayOn(Between(0, shortest.at(static_cast<std::size_t>(content))), IsOver);
  Interrupt(interruption);
  if (content == Content::Raid) {
    ASSERT_NO_FATAL_FAILURE(LeaveRaid());
  } else {
    // The stone of a defence may break while the hero lies there.
    constexpr std::array mayBeLost{Content::Arena, Content::Tower, Content::Defence};
    ASSERT_NO_FATAL_FAILURE(EndStage(std::ranges::count(mayBeLost, content) > 0));
  }
  EXPECT_TRUE(PlayOn(60, IsOutside)) << Monkey::Sight();
}

const int runs = Setting("INTERRUPTIONS", 0);
// With 7, the boss of a memory enters while the hero falls.
const int firstSeed = Setting("INTERRUPTION_SEED", 7);

std::vector<Content> Contents() {
  std::vector contents{Content::Story, Content::Tower, Content::Memory, Content::Defence,
                       Content::Annihilation};
  if (runs > 0) contents.insert(contents.end(), {Content::Arena, Content::Raid});
  return contents;
}

std::vector<Interruption> Kinds() {
  std::vector kinds{Interruption::Fall, Interruption::LostConnection};
  if (runs > 0) kinds.insert(kinds.end(), {Interruption::BackKey, Interruption::DoubleTap});
  return kinds;
}

INSTANTIATE_TEST_SUITE_P(Runs, Interruptions,
                         testing::Combine(testing::ValuesIn(Contents()), testing::ValuesIn(Kinds()),
                                          testing::Range(firstSeed, firstSeed + std::max(runs, 1))));

} // namespace
