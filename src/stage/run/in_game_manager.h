#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "hud/in_game_events.h"
#include "ui/hub/back_entry.h"
#include "ui/popups/ui_status.h"

namespace CommonClass {
struct StageResultInfo;
}
template <class T>
class Kind;
class InGameBase;
enum class E_StageEventType : std::int32_t;
enum class eStageModeType : std::int32_t;
struct EventParam;

// a run that the player gives up is also a draw
enum class StageResult : std::int32_t { Success, Fail, Draw };

// Runs a stage from its banner to its result. Keeps the clock, the score and the pause. Passes the events of
// units and buttons to the mode for the stage's type, which decides what they mean.
class InGameManager : public Component {
 public:
  using InGameEvent = ::InGameEvent;

  // The parts of the interface that a mode can use.
  enum class UIComponent : std::int32_t {
    Action,
    Count,
    DecisionExit,
    DecisionRevival,
    StageDraw,
    StageFail,
    StageSuccess,
    MonsterInfo,
    SwitchMonsterInfo,
    SealStoneInfo,
    MyTeamStatus,
    Pause,
    Score,
    StageInfo,
    Timer,
    UserInfo,
    ResultGuildWar,
    ResultOrdeal,
    ResultWayOfAsceticism,
    ResultAdventure,
    ResultSealedMemory,
    ResultPVE,
    ResultTypeA,
    ResultTypeB,
    Shade,
    MonsterHP,
    Shinmu,
    CutScene,
    StageInfoTypeA,
    StageInfoTypeB,
    PVE,
    PlayCount,
  };

  // The flags of `status`. The event bus reads them through the states below.
  enum class InGameStatus : std::int32_t { Started, Pause, SwapAvailable, Finish, OpendStageResultInfoUI };
  enum class InGameState : std::int32_t {
    Default,
    Started,
    Play,
    Pause,
    Die,
    Finish,
    SwapAvailable,
    OpendStageResultInfoUI
  };

  static inline Ref<InGameManager> instance;

  static void Describe(Kind<InGameManager>&) {}
  InGameManager();
  ~InGameManager() override;

  // The course of the run (in_game_manager.cpp).

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  void GameInitialize();
  void GameStart();
  // A run finishes only once. Later calls do nothing.
  void GameFinish(StageResult result);
  // Ends the stage if its time is over.
  void CheckGameState();
  // Stops all moves and attacks.
  void StopFighting();
  Routine StageClear(CommonClass::StageResultInfo result);
  void SetVictoryAction();

  bool Is(InGameStatus flag) const { return status.GetStatus(static_cast<int>(flag)); }
  E_StageEventType GetSingleStageType() const { return stage_type; }
  void SetScore(std::int32_t newScore);
  std::int32_t GetScore() const { return score; }
  void SetPlayTime(float seconds) { playTime = seconds; }
  float GetPlayTime() const { return playTime; }
  // Returns the seconds that slow motion has added.
  float GetPauseTime() const { return playTotalTime - playTime; }
  void SetLimitTime(float seconds) { limitTime = seconds; }
  float GetLimitTime() const { return limitTime; } // nothing calls this
  StageResult GetStageResult() const { return stageResult; }
  float GetDamageMulitflier() const { return damageMultiplier; }

  // Decisions of the player (run_controls.cpp).

  // Asks the player whether to revive the fallen hero.
  void Revival();
  // Stops the fight until the fallen hero is revived.
  void HoldForRevival(bool held);
  void SendAgain() const; // sends waiting requests again after a reconnection
  void OnClickResurrectionOK();
  void OnClickResurrectionCancel();
  // Called when the back key has closed the pause.
  void PauseBack();

  // The stage's interface (run_interface.cpp). Events that these functions post are handled in the next
  // frame.

  static void InstantiateUI(std::initializer_list<UIComponent> parts);
  static void CreateEventRefresh();
  static void CreateEventInitialize();
  static void CreateEventStart();
  static void CreateEventFinish();
  static void CreateEventSetTimer(float seconds);
  static void CreateEventSetCount(std::int32_t n);
  static void CreateEventOpenDecisionExit();
  static void CreateEventCloseDecisionExit();
  static void CreateEventCloseDecisionRevival();
  static void CreateEventOpenStageClearUI();
  static void CreateEventCloseStageClearUI();
  static void CreateEventOpenStageFailUI(bool exitButton);
  static void CreateEventCloseStageFailUI();
  static void CreateEventOpenStageDrawUI(bool exitButton);
  static void CreateEventCloseStageDrawUI();
  static void CreateEventDamageMultiflierChanaged(std::int32_t tableDataSystemClientCommandIndex);
  // `result` holds a StageResultInfo.
  void CreateEventOpenStageResultUI(Value result);

  E_StageEventType stage_type{};
  eStageModeType mode_type{};
  float remained_time = 0; // the clock that the player sees
  std::int32_t revival_count = 0; // revivals so far; they decide the price

 private:
  void Set(InGameStatus flag, bool value) { status.SetStatus(static_cast<int>(flag), value); }
  void RegisterStates();
  void CalculateTime();
  void ShowTime();
  void CalculateDamageMultiplier();

  void RegisterEvents();
  void EventPlayerDie(EventParam& event);
  void EventClickedButtonPause(EventParam& event);
  void EventClickedButtonContinue(EventParam& event);
  void EventClickedButtonGiveUp(EventParam& event);
  void EventClickedButtonExit(EventParam& event);
  void EventClickedButtonLobby(EventParam& event);
  static void ResetJoystick();
  void SetTimeFlow();

  UI_Status status;
  std::unique_ptr<InGameBase> inGame;
  StageResult stageResult = StageResult::Draw;
  std::int32_t score = -1, count = -1; // values that the HUD shows
  float playTime = 0, playTotalTime = 0, limitTime = 0;
  float damageMultiplier = 1;
  bool awaitsRevival = false;
  BackEntry pauseEntry;
};
