#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// Where a party decides whether it enters a raid.
// Not built yet.
class UI_DungeonSignBoard : public Component {
 public:
  static void Describe(Kind<UI_DungeonSignBoard>&) {}

  void InitData_SignBoard(std::int32_t /*dungeon*/, int /*timeLimit*/, int /*playCount*/, int /*playMax*/,
                          bool /*isAutoRelease*/) {}
  void SetData_SignBoard(int /*portalIndex*/, std::int32_t /*dungeon*/, int /*timeLimit*/,
                         bool /*isAutoRelease*/) {}
  void CloseBoard() {}
  Ref<SceneObject> GetTran_AnaswerBox() const { return {}; } // where a party's answers stand
  void ResetAccept() {}

  std::int32_t dungeon = 0; // whose it is
  bool isDecide = false;
  bool isFirst = false; // the player has asked for it himself
};
