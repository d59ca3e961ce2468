#pragma once
#include "core/events/event_manager.h"

class UnitData;
enum class E_CHARACTER : std::int32_t;

// Events by which a fight notifies the HUD of a stage. Their main key is EMK_INGAME.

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

// Queues the event instead of handling it at once. Returns the event's payload for the caller to fill.
template <class Param = EventParam>
Param& PostInGameEvent(InGameEvent event) {
  auto& param = EventManager::instance().CreateEventRegister<Param>(eEventMainKey::EMK_INGAME, event);
  param = Param(); // payloads are reused
  return param;
}

// Calls the handler at each such event, until the widget is destroyed or the stage ends.
void OnInGameEvent(Component& widget, InGameEvent event, EventManager::EventFunc handler);
template <class Widget, class Owner>
void OnInGameEvent(Widget& widget, InGameEvent event, void (Owner::*handler)(EventParam&)) {
  OnInGameEvent(widget, event, std::bind_front(handler, &widget));
}

// Returns the event's value, or a default value (null, 0 or "") if it has another type.
template <class T>
T ValueIn(const EventParam& event) {
  return event.param.FitFor<T>() != Value::Fit::None ? event.param.As<T>() : T();
}

// Payload of SetUIAlpha: `forward` fades the HUD out, otherwise it fades in.
struct EventParamUIIngamePlayAlpha : EventParam {
  void SetInfo(bool forward_, float time_) {
    forward = forward_;
    time = time_;
  }

  bool forward = false;
  float time = 0; // seconds
};

// Payload of SetResultUI: the texts of a result window.
struct EventParamInGameResult : EventParam {
  EventParamInGameResult& SetInfo(std::string title_, std::string repeat_, std::string next_) {
    title = std::move(title_);
    repeat = std::move(repeat_);
    next = std::move(next_);
    return *this;
  }

  std::string title, repeat, next;
};

// Payload of RegisterBuff and UnRegisterBuff.
struct EventParamRegisterBuffIcon : EventParam {
  void SetInfo(std::int32_t id_, float time_, float value_) {
    id = id_;
    time = time_;
    value = value_;
  }

  std::int32_t id = 0;
  float time = 0, value = 0;
};

struct EventParamUpdateBattlePower : EventParam {
  void SetInfo(int battlePower_, bool sub_) {
    battlePower = battlePower_;
    sub = sub_;
  }

  int battlePower = 0;
  bool sub = false; // true: the power is that of the partner
};

// Payload of PlayerKiller: the unit ids of two heroes in the arena.
struct PlayerKillerInfo : EventParam {
  std::int32_t killer_id = 0, die_id = 0;
};

struct EventParamSwap : EventParam {
  void SetInfo(E_CHARACTER from_, E_CHARACTER to_) {
    from = from_;
    to = to_;
  }

  E_CHARACTER from{}, to{};
};

// Payload of MonsterDie.
struct EventParamMonsterDie : EventParam {
  Ref<SceneObject> monster;
};

// Payload of MonsterHit.
struct EventParamSwitchMonsterInfo : EventParam {
  enum class MonsterType : std::int32_t { Soldier, Boss };

  void SetInfo(int currentHp, int nextHp, UnitData& unitData);

  int curr_hp = 0, next_hp = 0, max_hp = 0;
  Ref<UnitData> unit_data;
  MonsterType monster_type = MonsterType::Soldier;
};
