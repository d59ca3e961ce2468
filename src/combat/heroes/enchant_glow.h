#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/ref.h"

class SceneObject;

// How the hero's armour last glowed in town and field: ThisHero().Of<ArmorGlow>().
struct ArmorGlow {
  int level = -1; // none yet
};

// The glow of a hero's enchanted weapon and armour.
struct EnchantGlow {
  static constexpr std::string_view weaponBone = "root_bone/Bip001/Bip001 Prop1";

  void FindGlowPlaces(const SceneObject& hero, std::string_view armorPlace);
  // In town and field. An armour level of -1 leaves that glow as it is.
  void ShowGlow(std::int32_t heroClass, int weaponLevel, int armorLevel, bool isLocalPlayer);

  Ref<SceneObject> EnChantNode, EnChantNode_Parent;
  Ref<SceneObject> Armor_EnChantNode, Armor_EnChantNode_Parent;
  bool armorGlowsOnBones = false;
};
