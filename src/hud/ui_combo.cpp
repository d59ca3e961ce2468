/*
 * Counts hits that follow one another within three seconds and shows the count with its damage
 * tier. Hits enter through CountCombo, pass the check for the local player and raise comboCount up
 * to the maximum; OnFrame ends the combo once the last hit is too old. Animations start only while
 * the object is shown, so OnEnable brings the display up to date.
 */
#include "hud/ui_combo.h"

#include "combat/fight_field.h"
#include "engine/animation/animator.h"
#include "engine/base/game_time.h"
#include "hud/hud_widgets.h"
#include "tables/local_text.h"

COMPONENT(UI_Combo);

namespace {

constexpr int SHOW_COMBO_COUNT = 3;
constexpr double RESET_COMBO_TIME = 3;
constexpr std::array comboAddDamage{30, 50, 100, 300, 500}; // number of hits at which each tier begins

constexpr std::string_view comesIn = "FX_UIDamage_Combo_In", goesOut = "FX_UIDamage_Combo_Out",
                           blinks = "FX_lbl_Damage";

} // namespace

void UI_Combo::Describe(Kind<UI_Combo>& kind) {
  kind.Widget("UIDamage_Combo", &UI_Combo::comboInOutAnimator);
  kind.Widget("UIDamage_Combo/lbl_Damage", &UI_Combo::comboUpdateAnimator);
  kind.Widget("UIDamage_Combo/lbl_Damage", &UI_Combo::comboCountLabel);
  kind.Widget("UIDamage_Combo/lbl_Damage/lbl_Damage_Blinking", &UI_Combo::comboCountSubLabel);
  kind.Widget("UIDamage_Combo/lbl_Buff", &UI_Combo::comboAddDamageLabel);
}

void UI_Combo::OnEnable() {
  if (comboCount == 0) return;
  if (HasBrokenOff()) {
    ResetCombo();
    return Play(comboInOutAnimator, goesOut, 1);
  }
  // Sets the texts, then both animators jump to the end of their states (normalized time 1), so a
  // running combo reappears without its entrance.
  UpdateComboUI(State::START);
  Play(comboInOutAnimator, comesIn, 1);
  Play(comboUpdateAnimator, blinks, 1);
}

void UI_Combo::OnFrame() {
  if (comboCount == 0) return;
  if (HasBrokenOff()) ResetCombo();
  if (comboUpdateAnimator->NormalizedTime() >= 1) SetDrawn(comboCountSubLabel, false);
}

bool UI_Combo::HasBrokenOff() const {
  return Time().time - comboConnectTime >= RESET_COMBO_TIME;
}

void UI_Combo::AddCombo(std::uint32_t objectID, int addComboCount) {
  const auto field = FightField::instance;
  if (field && field->CheckLocalPlayer(objectID)) AddCombo(addComboCount);
}

void UI_Combo::AddCombo(int addComboCount) {
  // Read before the count changes: going from 2 to 3 hits plays the entrance, going from 3 to 4
  // blinks.
  const bool wasShown = comboCount >= SHOW_COMBO_COUNT;
  comboCount = std::min(comboCount + addComboCount, currentMaxCombo);
  comboConnectTime = Time().time;
  if (comboCount >= SHOW_COMBO_COUNT) UpdateComboUI(wasShown ? State::UPDATE : State::START);
}

void UI_Combo::ResetCombo() {
  // Must run before the count is cleared, so that the label keeps the final count while it goes
  // out.
  UpdateComboUI(State::END);
  comboCount = 0;
  comboConnectTime = 0;
}

int UI_Combo::GetComboAddDamage() const {
  // The index of the first threshold above the count is the tier: 29 hits give 0, 30 give 1, 99
  // give 2 and 500 give 5.
  return static_cast<int>(std::ranges::upper_bound(comboAddDamage, comboCount) - comboAddDamage.begin());
}

void UI_Combo::UpdateComboUI(State state) {
  const int tier = GetComboAddDamage();
  SetText(comboAddDamageLabel, tier > 0 ? Text("IDS_Combo_Adventeage", std::to_string(tier)) : "");
  for (const auto& label : {comboCountLabel, comboCountSubLabel}) SetText(label, std::to_string(comboCount));
  if (state == State::START) return Play(comboInOutAnimator, comesIn);
  if (state == State::END) return Play(comboInOutAnimator, goesOut);
  SetDrawn(comboCountSubLabel, true);
  Play(comboUpdateAnimator, blinks);
}

void UI_Combo::Play(Ref<Animator> animator, std::string_view state, float normalizedTime) const {
  if (Object().Shown()) animator->Play(state, normalizedTime);
}

void CountCombo(std::uint32_t attackerID) {
  // The unsigned type picks the overload that checks the hero; a plain int would be taken as a
  // number of hits.
  if (UI_Combo::instance) UI_Combo::instance->AddCombo(attackerID);
}
