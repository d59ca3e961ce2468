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

// The stone that the player defends in a weekly trial. It cracks at half its health. If it is destroyed, the
// stage is lost.
class SealStoneController : public Component {
 public:
  static void Describe(Kind<SealStoneController>& kind);
  void OnCreate() override;

  void Init();
  void Normal() const { ShowForm(eSealStoneState::Normal); }
  void Broken();
  void Hit(const Hit_Data& hitData);
  void Die() const; // returns the stone to its pool
  // Moves the stone out of the ground. Called in each frame. Returns true when the stone has arrived.
  bool UpdatePos();

  Ref<Animator> GetNormalSealStoneAnimator() const;
  Ref<Animator> GetBrokenSealStoneAnimator() const;

  eSealStoneState state = eSealStoneState::Normal;
  Ref<UnitData> unit_data;
  Vec3 StartPos{0}, EndPos{0};

 private:
  struct Glow {
    Ref<Model> model;
    Color color; // the model's original colour
  };

  void ShowForm(eSealStoneState form) const;
  Routine Flash();

  Ref<SceneObject> normalSealStone, brokenSealStone;
  Ref<SealStoneStateManager> stateManager;
  std::map<eSealStoneState, std::vector<Glow>> glows;
  float factor = 0; // share of the move that is done
};

class SealStoneStateManager : public Component {
 public:
  static void Describe(Kind<SealStoneStateManager>&) {}
  void OnStart() override;
  void OnFrame() override;

  // After Die, only Create is allowed.
  void ChangeState(E_SealStoneState next);
  void StateHit(const Hit_Data& hitData);

  Ref<SealStoneController> unit;
  Ref<SealStoneHashData> hashdata;
  // Nothing reads preState.
  E_SealStoneState curState = E_SealStoneState::None, preState = E_SealStoneState::None;

 private:
  template <class State>
  void RegisterState(E_SealStoneState state);

  std::map<E_SealStoneState, Ref<SealStoneState_Abstract>> states;
};

// Makes the monsters that enter its trigger attack the stone, which is its parent.
class SealStoneAggro : public Component {
 public:
  static void Describe(Kind<SealStoneAggro>&) {}
  void OnTriggerEnter(Collider& other) override;
};
