#pragma once
#include <string_view>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;

// The banner that says what a party waits for: partners, or its members at a dungeon's start.
class UI_PartyAlarm_mmo : public Component {
 public:
  static inline Ref<UI_PartyAlarm_mmo> instance;

  static void Describe(Kind<UI_PartyAlarm_mmo>& kind);
  void OnCreate() override;

  void DisplayAlarm(bool show);
  // With `lockHold`, DisplayAlarm has no effect until this text is hidden again, or until the player leaves
  // the dungeon.
  void DisplayAlarm_Dungeon(bool show, std::int32_t dungeonId, bool lockHold);
  void Release();

 private:
  void Show(std::string_view text);

  Ref<SceneObject> alarmObject;
  Ref<Label> messageLabel;
  bool isLock = false;
  double waitsSince = 0; // when the party began to wait at a dungeon's start
};
