#pragma once
#include <array>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class ProgressBar;

// The four seal stones that keep a field's dungeon closed. When all are broken, shows for how long the
// dungeon stays open.
class UI_WorldMap_SealStone : public Component {
 public:
  static constexpr int stones = 4;

  static inline Ref<UI_WorldMap_SealStone> instance;

  static void Describe(Kind<UI_WorldMap_SealStone>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void KillSealStone(int dungeonID, int stoneIndex);
  void SetTimer(float millisRemain, int openTime); // `openTime` is in minutes
  void ResetKillSealStone();
  int SecondsOpen() const; // seconds for which the dungeon stays open
  void Activate() {} // nothing calls this
  void Deactivate() {} // nothing calls this

  std::int32_t dungeonID = 0; // dungeon that the stones keep closed

 private:
  void ShowCountdown(float seconds);
  bool TimeCount(); // true while the countdown runs

  Ref<SceneObject> obj_stone, obj_time;
  std::array<Ref<SceneObject>, stones> sealStoneSprites;
  Ref<ProgressBar> timeBar;
  Ref<Label> timeLabel;
  float limitTime = 0;
  double closing = 0; // when the dungeon closes, by TimeWithSleep()
  int killStoneCount = 0;
};
