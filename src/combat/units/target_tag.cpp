/*
 * Maps sides to collider tags and compares tags character by character; a side other than the two
 * gives an empty tag.
 */
#include "combat/units/target_tag.h"

#include <cctype>

std::string_view TagOf(E_TagDefine side) {
  if (side == E_TagDefine::PLAYER) return "player";
  return side == E_TagDefine::ENEMY ? "enemy" : "";
}

bool HasTag(const SceneObject& object, std::string_view tag) {
  return std::ranges::equal(
      object.tag, tag, [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); });
}
