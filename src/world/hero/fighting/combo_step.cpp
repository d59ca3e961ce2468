/*
 * Answers what a step in a chain of attacks looks and sounds like: its clip, the moment the next
 * step may start, its effects with their places, and its sound. Each answer depends only on the
 * hero's class, the kind of chain, the step's number and, for some, the index of the effect, so
 * nothing is stored or changed here. Most answers are short lists read through OfStep, which also
 * settles what happens to numbers outside a list. ChainState uses the clip and the attack time to
 * lead from one step to the next.
 */
#include "world/hero/fighting/combo_step.h"

#include "combat/heroes/effect_placement.h"
#include "core/effects/effect_type.h"
#include "core/sound/sound_define.h"

namespace {

using FX = SoundDefine::FX;
using Placement = ComboStep::Placement;

// Reads a list by a step that counts from 1. Steps below 1 or past the end give `otherwise`, so
// callers may subtract an offset without a check. From {a, b}, step 2 gives b, while 0 and 3 give
// `otherwise`.
template <class Value>
Value OfStep(int step, std::initializer_list<Value> values, Value otherwise = {}) {
  return step >= 1 && step <= std::ssize(values) ? values.begin()[step - 1] : otherwise;
}

// The other classes get no clip name and an attack time of 0, and ChainState::Advance then goes by
// the animator's time.
bool FightsInFields(E_CHARACTER heroClass) {
  return heroClass == E_CHARACTER::LONG_SWARD || heroClass == E_CHARACTER::Macho ||
         heroClass == E_CHARACTER::BOW || heroClass == E_CHARACTER::SORCERER;
}

// A scale of 0 hides an effect without the caller having to leave it out.
constexpr Placement unseen{.scale = Vec3(0)}, atTheFeet{{0, -0.5, 0}};

// Parts left out of an entry keep the defaults of Placement: no offset, no turn, scale 1. The
// empty sixth entry must stay, or the seventh would move up.
Placement WarriorPlacement(int step, bool isBType) {
  if (isBType) {
    return OfStep<Placement>(step, {{Vec3(0), {19.2, -148, -177.5}, Vec3(1.5f)},
                                    {{0, -0.5, 0}, Vec3(0), Vec3(1.6f)},
                                    {{0, 1.2, 0}, {90, -90, 0}, Vec3(1.6f)}});
  }
  return OfStep<Placement>(step, {{{0, -0.07, 0}, {-76.9, -120.6, 156.2}, Vec3(1.5f)},
                                  {{0.15, 0.1, 0.2}, {88.5, 108, 69}, Vec3(1.6f)},
                                  {{0, 0.13, 0.1}, {1.6, -92.5, -60}, Vec3(1.6f)},
                                  {{0, 0.13, 0.1}},
                                  {{0, 0.25, 0.1}, {0, -93.4, 0}},
                                  {},
                                  {Vec3(0), {90, -90, 0}}});
}

Placement MachoPlacement(int step, int sub) {
  // A place from MachoEffectPlacement comes first, with scale 1 if it names none. Without one,
  // only step 5 still shows its effect.
  if (const auto own = MachoEffectPlacement(step, sub))
    return {own->position, own->degrees, own->scale.value_or(Vec3(1))};
  return step == 5 ? Placement{} : unseen;
}

EffectType MachoEffect(int step, int sub) {
  using enum EffectType;
  // Step 5 has two effects, the blow and its smoke. Other steps are counted from 200: 201 gives
  // MACHO_ATTACK_02 and 202 the smoke, while 1 to 4 fall below the list and give MACHO_ATTACK_01.
  if (step == 5 && sub <= 1) return sub == 0 ? MACHO_ATK_3 : MACHO_ATK_3_SMOKE;
  return OfStep(step - 200, {MACHO_ATTACK_02, CH_SMOKEATK001}, MACHO_ATTACK_01);
}

} // namespace

// The names are literals, so the returned views stay valid. A number outside the list gives "",
// just like a class without clips.
std::string_view ComboStep::GetCurrentComboName() const {
  if (!FightsInFields(heroClass)) return {};
  if (isBType) return OfStep<std::string_view>(number, {"Attack1_1", "Attack2_1", "Attack3_1"});
  if (heroClass == E_CHARACTER::BOW)
    return OfStep<std::string_view>(number, {"Attack01", "Attack02", "Attack03", "Attack04", "Attack05"});
  return OfStep<std::string_view>(number, {"Attack1", "Attack2", "Attack3", "Attack4", "Attack5"});
}

float ComboStep::GetAttackTime() const {
  if (!FightsInFields(heroClass)) return 0;
  if (isBType || heroClass == E_CHARACTER::BOW) return 0.8f;
  // The warrior's first two steps can be followed earliest, at 0.6 of the clip, the third at 0.8
  // and later ones at 0.9.
  return heroClass == E_CHARACTER::LONG_SWARD ? OfStep(number, {0.6f, 0.6f, 0.8f}, 0.9f) : 0.9f;
}

EffectType ComboStep::GetEffectType(int sub) const {
  using enum EffectType;
  switch (heroClass) {
    // The offsets put both chains into one list. In the usual chain, step 4 becomes 1 and gives
    // PLAYER_ATTACK_04, while steps 1 to 3 fall below the list and give PLAYER_ATTACK. After a
    // charge, step 1 becomes 3 and gives WARRIOR_BTYPEATTACK_1.
    case E_CHARACTER::LONG_SWARD:
      // This list also contains the three attacks that follow a charge attack.
      return OfStep(isBType ? number + 2 : number - 3,
                    {PLAYER_ATTACK_04, WARRIOR_ATTACK_5, WARRIOR_BTYPEATTACK_1, WARRIOR_BTYPEATTACK_2,
                     WARRIOR_BTYPEATTACK_3},
                    PLAYER_ATTACK);
    case E_CHARACTER::Macho:
      return isBType ? MACHO_ATTACK_01 : MachoEffect(number, sub);
    case E_CHARACTER::BOW:
      if (isBType) return OfStep(number, {ARCHER_ATK003, ARCHER_ATK004}, PLAYER_ATTACK);
      return number == 5 ? ARCHER_ATK002 : PLAYER_ATTACK;
    case E_CHARACTER::SORCERER:
      if (isBType)
        return OfStep(number, {SORCERER_ATK007, SORCERER_CHARGE_ATTACK, SORCERER_BTYPEATTACK_1},
                      SORCERER_ATTACK_1);
      return OfStep(
          number, {SORCERER_ATTACK_2, SORCERER_ATTACK_3, SORCERER_ATTACK_1, SORCERER_ATK004, SORCERER_ATK005},
          SORCERER_ATTACK_1);
    default:
      return PLAYER_ATTACK;
  }
}

// `sub` matters for Macho only; for the other classes, all effects of a step share one place.
Placement ComboStep::GetEffectPlacement(int sub) const {
  switch (heroClass) {
    case E_CHARACTER::LONG_SWARD:
      return WarriorPlacement(number, isBType);
    case E_CHARACTER::Macho:
      return MachoPlacement(number, sub);
    case E_CHARACTER::BOW:
      // The steps named here are those for which GetEffectType gives the archer an effect of his
      // own. The two conditions must change together.
      return (isBType ? number == 1 || number == 2 : number == 5) ? atTheFeet : Placement{Vec3(1)};
    case E_CHARACTER::SORCERER:
      return IsCastAhead() ? Placement{} : atTheFeet;
    default:
      return unseen;
  }
}

// True for steps 1 to 3 of the usual chain, false for 4, 5 and the whole chain after a charge.
// GetEffectPlacement also chooses by it.
bool ComboStep::IsCastAhead() const {
  return heroClass == E_CHARACTER::SORCERER && !isBType && number != 4 && number != 5;
}

// Only two classes have sounds here, and the others get an empty name. Steps past the seventh fall
// back to the first sound of the class.
std::string_view ComboStep::GetNormalAttackPlaySoundFX() const {
  if (heroClass == E_CHARACTER::LONG_SWARD) {
    return OfStep<std::string_view>(
        number,
        {FX::ATTACK_1, FX::ATTACK_2, FX::ATTACK_4, FX::ATTACK_5, FX::ATTACK_1, FX::ATTACK_2, FX::ATTACK_4},
        FX::ATTACK_1);
  }
  if (heroClass != E_CHARACTER::Macho) return {};
  return OfStep<std::string_view>(number,
                                  {FX::MACHO_ATTACK_1, FX::MACHO_ATTACK_2, FX::MACHO_ATTACK_3_1,
                                   FX::MACHO_ATTACK_4, FX::ATTACK_1, FX::ATTACK_2, FX::ATTACK_4},
                                  FX::MACHO_ATTACK_1);
}
