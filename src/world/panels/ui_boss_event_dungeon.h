#pragma once
#include <optional>

#include "engine/base/date.h"
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;

// Shows how long the player may stay in a region that has a time limit.
class UI_BossEventDungeon : public Component {
 public:
  static void Describe(Kind<UI_BossEventDungeon>& kind);
  void OnFrame() override;

  // Shows nothing until SetRemainTime is called.
  void Open();
  void Close();
  // Warns the player once when less than `alertSeconds` are left. If that is 0, he isn't warned.
  void SetRemainTime(std::uint32_t seconds, int alertSeconds);

 private:
  Ref<SceneObject> remainTimeTransform;
  Ref<Label> remainTimeLabel;
  std::optional<DateTime> end;
  std::int64_t shownSeconds = -1;
  int alertMessageSeconds = 0;
};
