#pragma once
#include <optional>

#include "engine/base/date.h"
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;

// For how long the player may stay in a region that has a limit.
class UI_BossEventDungeon : public Component {
 public:
  static void Describe(Kind<UI_BossEventDungeon>& kind);
  void OnFrame() override;

  // Shows nothing until a time is told.
  void Open();
  void Close();
  // Below the second number the player is warned once; never at 0.
  void SetRemainTime(std::uint32_t seconds, int alertSeconds);

 private:
  Ref<SceneObject> remainTimeTransform;
  Ref<Label> remainTimeLabel;
  std::optional<DateTime> end;
  std::int64_t shownSeconds = -1;
  int alertMessageSeconds = 0;
};
