/*
 * Drives one stage from its creation to its result screen. OnCreate reads the stage's types from
 * Main, creates the mode object and binds the events. After GameStart, OnFrame advances the clock,
 * refreshes the HUD and the damage factor, and then hands the frame to the mode. GameFinish ends
 * the fight once and leaves the outcome to the mode, while StageClear times the banner and opens
 * the result. The status flags connect these steps: frames count only between Started and Finish.
 */
#include "stage/run/in_game_manager.h"

#include "combat/cameras/hero_camera.h"
#include "combat/fight_director.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "engine/scene/scene.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "player/account/played_stage.h"
#include "stage/modes/in_game_base.h"
#include "stage/run/main.h"
#include "stage/run/stage_result_info.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/stage_event_info.h"
#include "tables/system_values.h"

COMPONENT(InGameManager);

namespace {

constexpr int longestCount = 5;
constexpr std::array multiplierCommands{10, 11, 12};
constexpr double secondsToBanner = 3, bannerSeconds = 1.5;

// Without an InGameManager the hook answers with no value rather than with 1, so whoever asks has
// to handle an empty answer.
const DefineHook damageFactor(StageDamageFactor, []() -> std::optional<float> {
  if (!InGameManager::instance) return {};
  return InGameManager::instance->GetDamageMulitflier();
});

} // namespace

InGameManager::InGameManager() = default;
InGameManager::~InGameManager() = default;

void InGameManager::OnCreate() {
  instance = *this;
  stage_type = Main::Stage().stageType;
  mode_type = Main::Stage().mode_type;
  // The mode has to exist before RegisterEvents, which binds handlers to its raw pointer, and
  // before GameInitialize, which calls it. Replacing it later would leave those handlers dangling.
  inGame = InGameBase::Create(*this);
  RegisterStates();
  RegisterEvents();
  GameInitialize();
}

void InGameManager::RegisterStates() {
  // The two enums number the same names differently: Pause is 3 as a state but 1 as a flag, so a
  // cast from one to the other would read the wrong flag.
  constexpr std::pair<InGameState, InGameStatus> flags[] = {
      {InGameState::Started, InGameStatus::Started},
      {InGameState::Pause, InGameStatus::Pause},
      {InGameState::SwapAvailable, InGameStatus::SwapAvailable},
      {InGameState::Finish, InGameStatus::Finish},
      {InGameState::OpendStageResultInfoUI, InGameStatus::OpendStageResultInfoUI}};
  const auto add = [this](InGameState state, EventManager::SetState holds) {
    EventManager::instance().CreateEventState(EventOwner<InGameEvent>(), static_cast<int>(state), 0, Object(),
                                              std::move(holds));
  };
  add(InGameState::Default, [] { return true; });
  for (const auto& [state, flag] : flags) add(state, [this, flag] { return Is(flag); });
}

void InGameManager::OnStart() {
  inGame->Start();
}

void InGameManager::OnFrame() {
  if (!Is(InGameStatus::Started) || Is(InGameStatus::Finish) || CommonMethod::GetMonsterPause()) return;
  CalculateTime();
  ShowTime();
  CalculateDamageMultiplier();
  inGame->CalculateTime();
  inGame->CheckGameState();
  inGame->ShowTime();
  inGame->GameUpdate();
}

void InGameManager::OnDestroy() {
  EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_INGAME);
  // The callbacks from RegisterStates capture `this`, so they have to be released before the
  // object is gone.
  EventManager::instance().ReleaseEventState(EventOwner<InGameEvent>());
  // Restart the clock, or a stage that is left while it is paused would freeze the next scene.
  Time().scale = 1;
}

void InGameManager::GameInitialize() {
  CreateEventInitialize();
  inGame->Initialize();
}

void InGameManager::GameStart() {
  CommonMethod::MonsterPause(false);
  Set(InGameStatus::Started, true);
  CreateEventStart();
  inGame->GameStart();
}

void InGameManager::SendAgain() const {
  if (inGame) inGame->SendAgain();
}

void InGameManager::GameFinish(StageResult result) {
  if (Is(InGameStatus::Finish)) return;
  StopFighting();
  stageResult = result;
  // Set before the mode is told, so that a nested call of GameFinish returns at once.
  Set(InGameStatus::Finish, true);
  CreateEventFinish();
  CreateEventCloseDecisionExit();
  inGame->GameFinish(result);
}

void InGameManager::StopFighting() {
  // Otherwise a later SetTimeFlow would stop time again for a revival that is no longer awaited.
  awaitsRevival = false;
  if (Time().scale == 0) Time().scale = 1; // a question had stopped it
  if (const auto team = CharacterManager::instance) {
    team->SetEndStage();
    team->SetMainCharacterControll(false);
  }
  ResetJoystick();
  CommonMethod::MonsterPause(true);
}

void InGameManager::CheckGameState() {
  // Normal mode has no time limit. In the others, time is over below zero, not at exactly zero,
  // and holding out until then wins only in the SealStone mode.
  if (remained_time >= 0 || mode_type == eStageModeType::Normal) return;
  GameFinish(mode_type == eStageModeType::SealStone ? StageResult::Success : StageResult::Fail);
}

void InGameManager::CalculateTime() {
  // `delta` is scaled already. Scaling it again makes slow motion cost the player nearly no time.
  playTime += Time().delta * Time().scale;
  playTotalTime += Time().delta;
  // Normal mode counts up, the others count down: a limit of 180 with 42.5 seconds played shows
  // 137.5.
  remained_time = mode_type == eStageModeType::Normal ? playTime : limitTime - playTime;
}

void InGameManager::ShowTime() {
  CreateEventSetTimer(remained_time);
  const bool defends =
      stage_type == E_StageEventType::WAYOFASCETICISM && mode_type == eStageModeType::SealStone;
  if (!defends && stage_type != E_StageEventType::GUILD) return;
  const int left = Truncate<int>(remained_time);
  // `count` keeps the last number shown, so 3.7 and 3.1 seconds both give 3 but open one popup. At
  // 0.9 seconds the number is 0, and none opens.
  if (left >= 1 && left <= longestCount && std::exchange(count, left) != left) CreateEventSetCount(left);
}

void InGameManager::CalculateDamageMultiplier() {
  // Each frame starts again from 1, so the factor falls back by itself once no command's time span
  // fits.
  const float before = std::exchange(damageMultiplier, 1);
  if (stage_type != E_StageEventType::PVE) return;
  // Both times lose their fractions before the subtraction: 180 minus 60.7 gives 120, not 119.
  const int left = Truncate<int>(limitTime) - Truncate<int>(playTime);
  for (const int id : multiplierCommands) {
    const auto* command = ClientCommand(id);
    // Both bounds are inclusive, and the first match in the order of `multiplierCommands` wins. A
    // third parameter of 150 gives a factor of 1.5.
    if (!command || left > command->listParams[0] || left < command->listParams[1]) continue;
    damageMultiplier = static_cast<float>(command->listParams[2]) / 100;
    if (damageMultiplier != before) CreateEventDamageMultiflierChanaged(id);
    return;
  }
}

void InGameManager::SetScore(std::int32_t newScore) {
  // `score` starts at -1, so a first score of 0 is posted, too.
  if (std::exchange(score, newScore) != newScore) PostInGameEvent(InGameEvent::SetScore).param = score;
}

// Takes the result by value, because the coroutine still needs it after both waits, 4.5 seconds in
// total.
Routine InGameManager::StageClear(CommonClass::StageResultInfo result) {
  co_await Seconds(secondsToBanner);
  CreateEventOpenStageClearUI();
  co_await Seconds(bannerSeconds);
  SetVictoryAction();
  CreateEventCloseStageClearUI();
  CreateEventOpenStageResultUI(std::move(result));
  PostInGameEvent<EventParamInGameResult>(InGameEvent::SetResultUI)
      .SetInfo(Text("IDS_Result_UITitle_Clear"), Text("IDS_Result_Btn_Retry"),
               Text("IDS_Result_Btn_NextStage"));
}

void InGameManager::SetVictoryAction() {
  const auto hero = OfStageHero<PlayerUnitController2>();
  if (!hero) return;
  hero->ShowVictoryAction();
  if (const auto end = FindObject("EndPoint")) {
    hero->Object().SetLocalPosition(end->LocalPosition());
    hero->Object().SetLocalRotation(end->LocalRotation());
  }
  if (PlayedStage::IsStory()) SetShown(CharacterManager::instance->GetSwapCharacter(), false);
}

void InGameManager::ResetJoystick() {
  if (const auto camera = HeroCamera::Current()) camera->JoysticReset();
}
