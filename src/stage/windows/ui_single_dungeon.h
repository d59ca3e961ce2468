/*
 * Makes the list of dungeons reachable from anywhere through a static reference, which is set when
 * the component is created.
 */
#pragma once
#include "engine/scene/object.h"
#include "ui/menu/event_delegate.h"

template <class T>
class Kind;

// The list of dungeons.
// Not built yet.
class UI_SingleDungeon : public Component {
 public:
  static inline Ref<UI_SingleDungeon> instance;

  static void Describe(Kind<UI_SingleDungeon>&) {}
  // If several are created, the last one takes over the reference.
  void OnCreate() override { instance = *this; }

  void EventOpen(eEventDelegate /*action*/) {}
  std::uint64_t GetRaidEndTime(std::uint32_t /*raid*/) const { return 0; }
  void EventClose() {}
  void CloseEvent() {}
  void Received_UpdateInfo() {}
  bool IsDirtyMark() const { return false; }
  void SetShowUnlockAnimation(int /*level*/) {}
};
