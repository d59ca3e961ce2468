#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
enum class E_UIResultDungeon : std::int32_t { NONE, FAIL, SUCCESS, RESURRECTION };

// Says how a field dungeon has ended.
// Not built yet.
class UI_DungeonComplete : public Component {
 public:
  static void Describe(Kind<UI_DungeonComplete>&) {}

  void Activate(E_UIResultDungeon /*type*/) {}
};
