/*
 * Registers the hash components and turns monster states into animation paths and hashes.
 * CheckNameHash takes its path from CheckNameHashToString, so both agree on which states have an
 * animation. HashDataObject supplies the one scene object on which SharedHashData keeps the
 * components.
 */
#include "combat/units/hash_data.h"

#include "combat/monsters/monster_state.h"

COMPONENT(MonsterHashData);
COMPONENT(PlayerHashData);
COMPONENT(GadgetHashData);
COMPONENT(SealStoneHashData);

int MonsterHashData::CheckNameHash(int state) {
  const auto path = CheckNameHashToString(state);
  return path.empty() ? -1 : AnimationHash(path);
}

std::string_view MonsterHashData::CheckNameHashToString(int state_) {
  using enum E_MonsterState;
  static constexpr std::pair<E_MonsterState, std::string_view> paths[] = {
      {IDLE, "Base Layer.Idle"},
      {CHASE, "Base Layer.Chase"},
      {HIT, "Base Layer.Hit"},
      {KNOCKDOWN, "Knock Down.KnockDown_Loop"},
      {KNOCKOUT, "Knock Out.KnockOut_Loop"},
      {BACKHOLD, "Base Layer.Catch"},
      {DIE, "Base Layer.Die"},
      {DIE2, "Base Layer.Die2"},
      {BATTLE_SHORT_SKILL, "Skill.Skill_A"},
      {BATTLE_LONG_SKILL, "Skill.Skill_B"},
      {STUN, "Base Layer.Stun"},
      {KNOCKFLOATAIR, "Knock Floatair.KnockFloatair_Loop"},
      {GROGGY, "Base Layer.Groggy"},
      {APPEAR, "Base Layer.Appear"},
      {ANGRY, "Base Layer.Angry"},
  };
  // The first matching row wins. A state without a row falls through to the empty path, which
  // CheckNameHash turns into -1.
  for (const auto& [state, path] : paths) {
    if (static_cast<int>(state) == state_) return path;
  }
  return "";
}

SceneObject& HashDataObject() {
  // Store the object, because each new unit needs it and a search goes through the whole scene.
  static Ref<SceneObject> known;
  // Searches again if the stored reference has become empty, so later callers still get an object.
  if (!known) known = FindObject("HashData");
  if (!known) known = NewObject("HashData");
  return *known;
}
