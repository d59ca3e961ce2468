#pragma once
#include <cstdint>

#include "engine/base/date.h"
#include "engine/base/math.h"
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class Sprite;
class Tween;
struct TableDataWorld_BossRaid;

// Shows the last seconds of a countdown in large digits.
class UI_DungeonCount : public Component {
 public:
  static constexpr std::int64_t longest = 5;

  static void Describe(Kind<UI_DungeonCount>& kind);
  void EventSetCount(std::int64_t count); // hides the digits unless `count` is 1 to 5

 private:
  Ref<Label> number;
  Ref<Tween> arrival;
};

// Shows how long a field dungeon still lasts, and the rank that a victory would bring now.
class UI_DungeonInfo : public Component {
 public:
  static inline Ref<UI_DungeonInfo> instance;

  static void Describe(Kind<UI_DungeonInfo>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void InitDungeonUI(std::int32_t dungeonId, std::uint32_t playTime); // `playTime`: seconds from now

 private:
  void UpdateRankItem(std::int64_t elapsed);
  void ShowWarningMessage();

  Ref<Label> stageTimeLabel;
  Ref<Sprite> rankIcon;
  Ref<UI_DungeonCount> count;
  Color orgTextColor;
  const TableDataWorld_BossRaid* dungeon = nullptr;
  DateTime endTime{};
  std::int64_t shownSeconds = -1;
  int curRank = 0; // 0 is the best
  bool isShowWarning = false;
};
