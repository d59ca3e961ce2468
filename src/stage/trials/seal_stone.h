#pragma once
#include <map>

#include "engine/base/enum_names.h"
#include "engine/scene/object.h"

class Animator;
class Model;
class SealStoneHashData;
class SealStoneState_Abstract;
class SealStoneStateManager;
class UnitData;
struct Hit_Data;

enum class eSealStoneState : std::int32_t { Normal, Broken };
NAMED_ENUM(E_SealStoneState, std::int32_t, None, Idle, Hit, BrokenIdle, BrokenHit, Create, Breaking, Die)

// The stone that a weekly trial is about: it cracks at half its health, and its end loses the stage.
class SealStoneController : public Component {
 public:
  static void Describe(Kind<SealStoneController>& kind);
  void OnCreate() override;

  void Init();
  void Normal() const { ShowForm(eSealStoneState::Normal); }
  void Broken();
  void Hit(const Hit_Data& hitData);
  void Die() const; // back to its pool
  // A frame of its rise out of the ground. True when it stands.
  bool UpdatePos();

  Ref<Animator> GetNormalSealStoneAnimator() const;
  Ref<Animator> GetBrokenSealStoneAnimator() const;

  eSealStoneState state = eSealStoneState::Normal;
  Ref<UnitData> unit_data;
  Vec3 StartPos{0}, EndPos{0};

 private:
  struct Glow {
    Ref<Model> model;
    Color color; // its own
  };

  void ShowForm(eSealStoneState form) const;
  Routine Flash();

  Ref<SceneObject> normal_sealstone, broken_sealstone;
  Ref<SealStoneStateManager> state_manager;
  std::map<eSealStoneState, std::vector<Glow>> glows;
  float factor = 0; // of the slide
};

class SealStoneStateManager : public Component {
 public:
  static void Describe(Kind<SealStoneStateManager>&) {}
  void OnStart() override;
  void OnFrame() override;

  // Only Create follows Die.
  void ChangeState(E_SealStoneState next);
  void StateHit(const Hit_Data& hitData);

  Ref<SealStoneController> unit;
  Ref<SealStoneHashData> hashdata;
  E_SealStoneState curState = E_SealStoneState::None, preState = E_SealStoneState::None;

 private:
  template <class State>
  void RegisterState(E_SealStoneState state);

  std::map<E_SealStoneState, Ref<SealStoneState_Abstract>> dic_State;
};

// Turns the monsters that enter its trigger against the stone, which is its parent.
class SealStoneAggro : public Component {
 public:
  static void Describe(Kind<SealStoneAggro>&) {}
  void OnTriggerEnter(Collider& other) override;
};
