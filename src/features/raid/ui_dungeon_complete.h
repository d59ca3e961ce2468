#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
enum class E_UIResultDungeon : std::int32_t;

// Says that a field dungeon is cleared or lost, until its own windows tell what came of it.
class UI_DungeonComplete : public Component {
 public:
  static void Describe(Kind<UI_DungeonComplete>& kind);

  void Activate(E_UIResultDungeon type) const;

 private:
  Ref<SceneObject> obj_StageClearMessage, obj_stageFailMessage;
};
