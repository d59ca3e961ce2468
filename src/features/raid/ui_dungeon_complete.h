#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
enum class E_UIResultDungeon : std::int32_t;

// Says that a field dungeon is won or lost, until the dungeon's own windows show the result.
class UI_DungeonComplete : public Component {
 public:
  static void Describe(Kind<UI_DungeonComplete>& kind);

  void Activate(E_UIResultDungeon type) const;

 private:
  Ref<SceneObject> stageClearMessageObject, stageFailMessageObject;
};
