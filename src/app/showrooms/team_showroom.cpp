/*
 * Puts a TrainingTeam into a stage, or a dressed model into the character viewer, and lets the
 * user try out what heroes do besides fighting. The stage operations differ just in the
 * TrainingTeam that they hand to Field, which creates it, waits a frame and starts the HUD and the
 * clock. OnFrame then derives the stage time from `start`, less the paused time. The hero
 * operations go through Hero(), which is null while there is no CharacterManager, so they do
 * nothing without a team.
 */
#include "app/showrooms/training_team.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_parts.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "core/events/event_manager.h"
#include "gear/hero/character_view_manager.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_manager.h"
#include "net/network_manager.h"

namespace {

using enum E_CHARACTER;

// Shows teams in each kind of stage, the actions of heroes besides fighting, and the view of a dressed hero.
class TeamShowroom : public Component {
 public:
  static void Describe(Kind<TeamShowroom>& kind) {
    kind.Operation("Story", &TeamShowroom::Story);
    kind.Operation("Ordeal", &TeamShowroom::Ordeal);
    kind.Operation("Arena", &TeamShowroom::Arena);
    kind.Operation("GuildWar", &TeamShowroom::GuildWar);
    kind.Operation("Swap", &TeamShowroom::Swap);
    kind.Operation("Tag", &TeamShowroom::Tag);
    kind.Operation("Shinmu", &TeamShowroom::Shinmu);
    kind.Operation("Ride", &TeamShowroom::Ride);
    kind.Operation("Victory", &TeamShowroom::Victory);
    kind.Operation("View", &TeamShowroom::View);
    kind.Operation("ViewDemon", &TeamShowroom::ViewDemon);
    kind.Operation("Pause", &TeamShowroom::Pause);
  }

  void OnCreate() override {
    EventManager::instance().CreateEventState(EventOwner<InGameEvent>(), 0, 0, Object(), [] { return true; });
  }
  void OnFrame() override {
    // Without a start there is no clock to show, and during a pause the time on the screen stays
    // at its last value.
    if (!start || isPaused) return;
    // A start 90 seconds ago with a pauseTime of 20 seconds gives 70. The cast below drops
    // fractions of a second.
    const auto played = LocalNow() - *start - UIManager::instance->pauseTime;
    UIManager::instance->SetStageTime(
        static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(played).count()));
  }

 private:
  static CharacterManager& Team() { return *CharacterManager::instance; }
  // Returns the object that shows a dressed hero.
  static CharacterViewManager& Viewer() { return *CharacterViewManager::instance; }
  static Ref<PlayerUnitController2> Hero() {
    // Tests the instance first, because Team() dereferences it. Callers have to test the result in
    // turn.
    return CharacterManager::instance ? Team().GetCurrentCharacter()->Get<PlayerUnitController2>() : nullptr;
  }

  Routine Field(TrainingTeam lineUp) {
    Viewer().CloseCharacterView();
    lineUp.Create();
    co_await NextFrame(); // wait, because heroes hide themselves in OnStart
    UIManager& hud = *UIManager::instance;
    hud.SetStageName(NameOf(lineUp.stageType));
    // Field can run again for another stage, so the pauses of the previous one must not count
    // against the new start.
    hud.pauseTime = {};
    start = LocalNow();
    // Switch the network off, or GameStart shows a banner before the heroes.
    NetworkManager::instance().UseNetwork = false;
    hud.GameStart();
    PostInGameEvent(InGameEvent::GameInitialize);
    // No co_await lies between the two assignments, so the routine can't be suspended while the
    // network is still off.
    NetworkManager::instance().UseNetwork = true;
    if (!lineUp.rivals.empty()) Team().PlayPVECharacter();
  }

  void Pause() {
    // The flag flips first, so the lines below read the new state: the first press starts the
    // pause and disables the play UI, the second ends it and enables the UI again.
    isPaused = !isPaused;
    isPaused ? UIManager::instance->PauseStartTime() : UIManager::instance->PauseEndTime();
    UIManager::instance->EnablePlayUI(!isPaused);
  }

  Routine Story() {
    return Field(
        {.heroes{LONG_SWARD, SORCERER}, .stageType = E_StageEventType::STORY, .level = 3, .jobStep = 2});
  }
  // The braces fill TrainingTeam in the order of its fields, so this sets just the heroes and
  // keeps the defaults: ORDEAL, no rivals, level 1.
  Routine Ordeal() { return Field({{Macho, LONG_SWARD, SHINMU}}); }
  Routine Arena() { return Field({{LONG_SWARD, SORCERER}, E_StageEventType::PVE, {Macho, BOW}}); }
  Routine GuildWar() { return Field({{Macho, LONG_SWARD}, E_StageEventType::GUILD, {SORCERER}}); }

  void Swap() {
    if (Hero()) Hero()->BtnEventSwap();
  }

  // Swaps in the partner, who starts with an attack.
  Routine Tag() {
    // Kept in a local, because the wait below must go on watching this hero even if another one
    // becomes the current character.
    const auto leaver = Hero();
    if (!leaver || !Team().GetSwapCharacter()) co_return;
    // Asked before SetState, which replaces the state that the hero would cancel.
    leaver->tagFlag = leaver->stateMgr->CanCancel(E_PC_State::TAG_SWAP);
    // A refused change ends the tag before the static flag is set, so nothing waits for an
    // animation that never began.
    if (!leaver->stateMgr->SetState(E_PC_State::TAG_SWAP)) co_return;
    CharacterManager::tagFlag = true; // stays true until the animation has hidden the hero
    // The wait ends when the flag is cleared, when the hero no longer exists, or when something
    // else has taken him out of TAG_SWAP.
    co_await Until([leaver] {
      return !CharacterManager::tagFlag || !leaver || leaver->stateMgr->state != E_PC_State::TAG_SWAP;
    });
    // Leaves the flag false in each case, but swaps just if it was false already, which means that
    // the animation ran to its end. If the wait ended because the hero was gone or interrupted,
    // the flag was still true and no swap follows.
    if (!std::exchange(CharacterManager::tagFlag, false)) Team().StartSwap("TagSwap");
  }

  void Shinmu() {
    if (Hero()) Team().IsCurrentChracterShimu() ? Team().CancelShinmu() : Team().ActivateShinmu();
  }

  void Ride() {
    if (!Hero()) return;
    Team().SetMainCharacterControll(false);
    Hero()->stateMgr->SetState(Hero()->stateMgr->IsRiding() ? E_PC_State::IDLE : E_PC_State::VEHICLE_IDLE);
  }

  void Victory() {
    if (!Hero()) return;
    Team().SetMainCharacterControll(false);
    Hero()->ShowVictoryAction();
  }

  // Shows a dressed hero. `number` is his class, from 1. Each class wears equipment of another grade.
  void View(int number) {
    const auto piece = [=](int kind) {
      // For kind 12 and number 2 this is 12,000,000 + 20,000 + 6,000 + 1 = 12,026,001.
      return static_cast<std::uint32_t>(kind * 1'000'000 + number * 10'000 + (4 + number) * 1000 + 1);
    };
    const std::array worn{piece(12), piece(13), 0u, piece(11)};
    // The ids of the classes are 1000 apart: number 1 gives LONG_SWARD itself, number 3 gives
    // LONG_SWARD + 2000.
    Viewer().OpenCharacterView(CharacterViewType::UserInfo,
                               static_cast<int>(LONG_SWARD) + (number - 1) * 1000, worn, 10, 10);
    // Has to follow OpenCharacterView, because the wings go onto the viewer's current model.
    Viewer().GetCurrentModel()->Get<PlayerParts>()->ChangeWingEffect(
        number % 2 == 1 ? EffectType::WING_02 : EffectType::WING_01, true);
  }

  void ViewDemon() {
    if (const auto model = Viewer().GetCurrentModel()) model->Get<PlayerParts>()->ChangeDemonParts();
  }

  // Empty until Field has started a stage, which keeps OnFrame away from UIManager::instance
  // before that.
  std::optional<DateTime> start;
  bool isPaused = false;
};

COMPONENT(TeamShowroom);

} // namespace
