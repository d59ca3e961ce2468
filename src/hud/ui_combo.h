#pragma once
#include "engine/scene/component.h"

class Animator;
class Label;
template <class T>
class Kind;

// Counts the consecutive hits of the player's own hero in a field.
class UI_Combo : public Component {
 public:
  enum class State { NONE, START, UPDATE, END };

  static inline Ref<UI_Combo> instance;

  static void Describe(Kind<UI_Combo>& kind);
  void OnCreate() override { instance = *this; }
  void OnEnable() override;
  void OnFrame() override;

  // With an id, counts the hits only if the id is that of the player's own hero.
  void AddCombo(std::uint32_t objectID, int addComboCount = 1);
  void AddCombo(int addComboCount = 1);
  // Sets the highest possible count, which the server sends. Until then the count stays at 0.
  void SetCurrentMaxCombo(int combo) { currentMaxCombo = combo; }
  void ResetCombo();
  // Returns the tier of the damage bonus, 0 to 5.
  int GetComboAddDamage() const;
  void UpdateComboUI(State state);

  int comboCount = 0;

 private:
  bool HasBrokenOff() const;
  void Play(Ref<Animator> animator, std::string_view state, float normalizedTime = 0) const;

  int currentMaxCombo = 0;
  double comboConnectTime = 0; // time of the last hit
  Ref<Label> comboCountLabel, comboCountSubLabel, comboAddDamageLabel;
  Ref<Animator> comboInOutAnimator, comboUpdateAnimator;
};

// Counts one hit if the attacker is the player's own hero and the scene has a combo display.
void CountCombo(std::uint32_t attackerID);
