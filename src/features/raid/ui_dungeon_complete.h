#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
enum class E_UIResultDungeon : std::int32_t;

// Ends a field dungeon for who shows it by itself: the dungeon's own windows say how.
class UI_DungeonComplete : public Component {
 public:
  static void Describe(Kind<UI_DungeonComplete>&) {}

  void Activate(E_UIResultDungeon type) const;
};
