#pragma once
#include "engine/scene/component.h"

enum class StageResult : std::int32_t { Success, Fail, Draw };

// The course of a stage.
// Not built yet.
class InGameManager : public Component {
 public:
  // The sub keys of EMK_INGAME.
  enum class InGameEvent : std::int32_t {
    GameRefresh,
    GameInitialize,
    GameStart,
    GamePause,
    GameFinish,
    StageFinish,
    PlayerDie,
    PlayerKiller,
    PlayerBeHit,
    MonsterDie,
    MonsterHit,
    RegisterSpawnInfo,
    RegisterSpawnInfoFinish,
    SetTimer,
    SetScore,
    SetTeamStatus,
    SetStageInfo,
    SetMonsterInfo,
    SetUIAlpha,
    SetEnableUI,
    Swap,
    SetSwapVisible,
    SetEnableSwapButton,
    SetCurrentUnitInfoData,
    SetUserInfoHP,
    SetUserInfoHP_Sub,
    RegisterBuff,
    UnRegisterBuff,
    ChangeProfile,
    ChangeProfileDemonForm,
    UpdateBattlePower,
    AttachMonsterHP,
    DetachMonsterHP,
    ChangeToHighLevelItem,
    SealStoneDestroy,
    ClickedButtonGiveUp,
    ClickedButtonRevival,
    ClickedButtonRevivalGiveUp,
    ClickedButtonExit,
    ClickedButtonLobby,
    ClickedButtonRepeat,
    ClickedButtonNext,
    ClickedButtonPause,
    ClickedButtonContinue,
    OpenResultPanel,
    CloseResultPanel,
    OpenStageClearUI,
    CloseStageClearUI,
    OpenStageResultUI,
    CloseStageResultUI,
    OpenStageDrawUI,
    CloseStageDrawUI,
    OpenStageFailUI,
    CloseStageFailUI,
    OpenDecisionExit,
    CloseDecisionExit,
    OpenDecisionRevival,
    CloseDecisionRevival,
    SetResultUI,
    OpenPlayCountUI,
    ClosePlayCountUI,
    SetResultUIStageName,
    DamageMultiflierChanaged,
  };

  static inline Ref<InGameManager> instance;

  float GetDamageMulitflier() const { return 1; } // Not built yet.
  void SetPlayTime(float /*seconds*/) {}
  void GameFinish(StageResult /*result*/) {}
};
