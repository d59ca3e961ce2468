#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/ref.h"

class SceneObject;

// Level of the glow that the armour of the player's hero had last in a town or field. Read it with
// ThisHero().Of<ArmorGlow>().
struct ArmorGlow {
  int level = -1; // -1: not known yet
};

// The glow of a hero's enchanted weapon and armour.
struct EnchantGlow {
  static constexpr std::string_view weaponBone = "root_bone/Bip001/Bip001 Prop1";

  void FindGlowPlaces(const SceneObject& hero, std::string_view armorPlace);
  // Shows the glow in a town or a field. If `armorLevel` is -1, the armour's glow doesn't change.
  void ShowGlow(std::int32_t heroClass, int weaponLevel, int armorLevel, bool isLocalPlayer);

  Ref<SceneObject> EnChantNode, EnChantNode_Parent;
  Ref<SceneObject> Armor_EnChantNode, Armor_EnChantNode_Parent;
  bool armorGlowsOnBones = false;
};
