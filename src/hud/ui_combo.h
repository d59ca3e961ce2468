#pragma once
#include "engine/scene/component.h"

class Animator;
class Label;
template <class T>
class Kind;

// Counts the hits that the local hero of a field lands one after the other.
class UI_Combo : public Component {
 public:
  enum class State { NONE, START, UPDATE, END };

  static inline Ref<UI_Combo> instance;

  static void Describe(Kind<UI_Combo>& kind);
  void OnCreate() override { instance = *this; }
  void OnEnable() override;
  void OnFrame() override;

  // With an id, only the local hero's hits count.
  void AddCombo(std::uint32_t _objectID, int _addComboCount = 1);
  void AddCombo(int _addComboCount = 1);
  // The server says how far the count may go; until then it stays at 0.
  void SetCurrentMaxCombo(int _combo) { currentMaxCombo = _combo; }
  void ResetCombo();
  // The tier of the bonus, 0 to 5.
  int GetComboAddDamage() const;
  void UpdateComboUI(State _state);

  int comboCount = 0;

 private:
  bool HasBrokenOff() const;
  void Play(Ref<Animator> animator, std::string_view state, float normalizedTime = 0) const;

  int currentMaxCombo = 0;
  double comboConnectTime = 0; // of the last hit
  Ref<Label> lbl_comboCount, lbl_comboCount_Sub, lbl_comboAddDamage;
  Ref<Animator> comboInOutAnimator, comboUpdateAnimator;
};

// One hit of that hero, wherever there is a count.
void CountCombo(std::uint32_t attackerID);
