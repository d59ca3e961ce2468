#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// The HUD of a boss event.
// Not built yet.
class UI_BossEventDungeon : public Component {
 public:
  static void Describe(Kind<UI_BossEventDungeon>&) {}

  void Open() { Object().SetActive(true); }
  void Close() { Object().SetActive(false); }
  void SetRemainTime(std::uint32_t /*seconds*/, int /*alertSeconds*/) {}
};
