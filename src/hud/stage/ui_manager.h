#pragma once
#include <chrono>
#include <map>
#include <queue>

#include "engine/base/date.h"
#include "hud/stage/hud_root.h"

class Label;
class StartBanner;
enum class E_PoolObjectType : std::int32_t;

// Parent of everything that is shown over a fight, such as the units' life bars and damage numbers.
class UIManager : public HudRoot {
 public:
  static inline Ref<UIManager> instance;

  static void Describe(Kind<UIManager>& kind);
  void OnCreate() override;
  // The UIManager of the fields still exists during a stage. After the stage, it becomes the current one
  // again.
  void OnEnable() override { instance = *this; }
  void OnStart() override;

  // Lets the heroes enter. If the stage has a start message, shows that first.
  void GameStart();
  void PlayAlpha(bool forward, float time) { Fade(Object(), forward, time); }
  void EnablePlayUI(bool isShow);
  void ReleasePlayUI(Ref<SceneObject> object) { std::erase(hideObjects, object); } // nothing calls this
  void SetStageName(std::string_view stageName);
  void SetStageTime(int time);
  void PauseStartTime();
  void PauseEndTime();

  // Damage numbers that are stored here for later use, instead of in the pools.
  // Nothing calls this.
  void SetUiDamege(E_PoolObjectType objectType, Ref<SceneObject> obj) { damageObjects[objectType].push(obj); }
  // Nothing calls this.
  Ref<SceneObject> FetchUiDamege(E_PoolObjectType objectType, const Vec3& pos, const Quat& rot);
  // Nothing calls this.
  static void ReleseUiDamege(E_PoolObjectType, SceneObject& obj) { obj.SetActive(false); }

  Ref<SceneObject> parent_damage; // parent of the floating numbers
  std::chrono::milliseconds pauseTime{}; // total length of all pauses
  std::int64_t beforeHaveGold = 0; // nothing reads this

 private:
  Ref<Label> label_stage_name, label_stage_time;
  Ref<StartBanner> ui_start;
  DateTime pauseDate;
  std::map<E_PoolObjectType, std::queue<Ref<SceneObject>>> damageObjects;
};
