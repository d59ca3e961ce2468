#pragma once
#include "combat/heroes/states/pc_abstract_state.h"

// Base of the swap and the tag swap. Both have one animation, whose first half shows the leaving hero and
// whose second half the arriving one.
class PC_State_HandOver : public PC_AbstractState {
 public:
  struct SwapStateValue {
    static constexpr float START = 0, END = 1;
  };

  bool isSwapStart = true; // true for the hero who leaves

 protected:
  void BeginHalf(bool leaves, AnimationKey motion);
  void EndHalf();
  // Puts the arriving hero at the position of `place`, which is the hero who has left.
  void Arrive(const SceneObject& place, E_PC_State state);
  void ShowStart();
  void ShowHiding();
  void ShowArrival();
};

class PC_State_Swap : public PC_State_HandOver {
 public:
  static void Describe(Kind<PC_State_Swap>& kind);
  void ActivateState() override;
  void DeactivateState() override;
  void UpdateCustom() override;
  void AI_ActivateState() override;
  void AI_DeactivateState() override;
  void AI_UpdateCustom() override;

  void Swap(Ref<SceneObject> t) { Arrive(*t, E_PC_State::SWAP); }
  void StartSwap();
  // Knocks out the monsters near the place where the hero lands.
  void SwapAttack();

 private:
  void FxSwapCharacterHide();
};

// A hero who arrives with the tag swap continues with his tag attack.
class PC_State_Tag_Swap : public PC_State_HandOver {
 public:
  static void Describe(Kind<PC_State_Tag_Swap>& kind);
  void ActivateState() override;
  void DeactivateState() override { EndHalf(); }
  void UpdateCustom() override;

  void TagSwap(Ref<SceneObject> t) { Arrive(*t, E_PC_State::TAG_SWAP); }

 private:
  void FxTagSwapCharacterHide();
  void StartTagSwap() {}
  void TagSwapAttack() {}
};

class PC_State_Tag_Attack : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Tag_Attack>& kind) { kind.Extends<PC_AbstractState>(); }
  void OnStart() override;
  void UpdateCustom() override;

  Ref<PC_AbstractState> skill;
};

// The spirit Shinmu enters in the hero's place. His roar knocks down all enemies around him.
class PC_State_Start_Sinmu : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Start_Sinmu>& kind);
  void ActivateState() override;
  void DeactivateState() override {}
  void UpdateCustom() override;
  void AI_ActivateState() override { ActivateState(); }
  void AI_UpdateCustom() override { UpdateCustom(); }

  void AniEventStartState();
};
