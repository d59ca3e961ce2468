#pragma once
#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/popups/common_popup.h"

class DimButton;
class ProgressBar;
class UI_GuildAttendanceGrade;
class UI_GuildAttendanceLevel;
struct TableDataGuildDailyReward;

// Each member who attends gives his guild points, and enough points give all members rewards. The popup also
// shows the rewards for guilds of other levels.
class UI_PanelGuildAttendance : public CommonPopup {
 public:
  static inline Ref<UI_PanelGuildAttendance> instance;

  static void Describe(Kind<UI_PanelGuildAttendance>& kind);

  void SetRewardUI(const TableDataGuildDailyReward& row);

  void OnClickAttend();
  void OnClick_AttendInfo() { ShowLevels(!isShowAttendInfo); }
  void OnClickClose() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParam& event);
  void ShowLevels(bool shown);
  void PlaceOnGauge(SceneObject& mark, std::int32_t points, std::int32_t most) const;

  Ref<Label> title, attendNum, guildExp, currPoint, infoLabel;
  Ref<ProgressBar> gauge;
  Ref<SceneObject> today, marks, gradeTable, levelTable, infoButton;
  Ref<DimButton> attendButton;
  RowPool<Label> markPool;
  RowPool<UI_GuildAttendanceGrade> grades;
  RowPool<UI_GuildAttendanceLevel> levels;

  const TableDataGuildDailyReward* currLevelTableData = nullptr; // row for the level of the player's guild
  std::int32_t points = 0;
  bool isShowAttendInfo = false; // whether the other levels are shown
};

// A number of points, and the rewards for reaching it.
class UI_GuildAttendanceGrade : public Component {
 public:
  static void Describe(Kind<UI_GuildAttendanceGrade>& kind);
  void Show(std::int32_t grade, std::int32_t needed, bool isReached, std::span<const RewardLine> rewards);

 private:
  Ref<Label> label;
  Ref<SceneObject> effect, rewardTable;
  RowPool<UI_Quest_RewardSlot> slots;
};

// A button that shows what guilds of some levels get.
class UI_GuildAttendanceLevel : public Component {
 public:
  static void Describe(Kind<UI_GuildAttendanceLevel>& kind);
  void Show(const TableDataGuildDailyReward& levels, bool isChosen);
  void OnClick() { UI_PanelGuildAttendance::instance->SetRewardUI(*row); }

 private:
  const TableDataGuildDailyReward* row = nullptr;
  Ref<Label> label;
};
