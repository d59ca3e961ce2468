#pragma once
#include <functional>
#include <map>

#include "engine/scene/component.h"

template <class T>
class Kind;

enum class PVE_Battle_State : std::int32_t { PLAY, WIN, DRAW, LOSE };

// Counts a battle of the arena in and stops it at its end, for a scene that leaves neither to its mode.
class PVE_Manager : public Component {
 public:
  enum class PVE_State : std::int32_t { PVE_Default };
  enum class PVEEvent : std::int32_t { Count };

  static constexpr double secondsPerCount = 0.8;
  static constexpr float coverAlpha = 0.1f; // of what takes the touches until the start

  static inline Ref<PVE_Manager> instance;

  static void Describe(Kind<PVE_Manager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  // Runs that when the count-down is over.
  void StartCount(std::function<void()> onComplete);
  void FinishBattle(PVE_Battle_State state);
  void SetKillCount(std::int32_t id, int add) { dicKillCount[id] += add; }

  PVE_Battle_State curState_PVE = PVE_Battle_State::PLAY;
  bool isResult = false; // the battle can't be finished any more
  std::map<std::int32_t, int> dicKillCount; // by unit

 private:
  Routine Count();

  int curCount = 3;
  float battleTime = 300;
  bool isBattle = false;
  std::function<void()> onCompleteAction;
};
