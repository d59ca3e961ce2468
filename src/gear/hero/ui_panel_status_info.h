#pragma once
#include "gear/hero/ui_popup_status_info.h"

class DimButton;
class UI_ChangeStatusBtn;
struct TableDataStatusInfo;

enum class MainStatusType : std::int32_t { STRENGTH, DEXTERITY, INTELLIGENCE, VITAL };

// A basic stat, with buttons that add or remove points.
class UI_MainStat : public Component {
 public:
  static void Describe(Kind<UI_MainStat>& kind);

  Ref<Label> lb_title, lb_value, lbl_plus_value;
  Ref<UI_ChangeStatusBtn> btn_minus, btn_plus;
};

// The hero's stats in the character window. The player distributes free points here, sees the effect, and
// then sends them all at once. In the edition KW, there are no points to distribute.
class UI_PanelStatusInfo : public Component {
 public:
  static void Describe(Kind<UI_PanelStatusInfo>& kind);
  void OnCreate() override;

  // Shows the hero's stats and discards the points that the player has planned.
  void InitStatusInfo(std::int32_t charId, bool isServerData);
  void UpdateStatusInfo(); // shows new stats from the server; keeps the planned points
  void UpdateStatusUp(std::int32_t charId, bool isServerData) { InitStatusInfo(charId, isServerData); }
  void SetPlusValue(int stat, std::uint32_t bought);
  void UpdateTotalPower_Server(float power);
  void SetMineInfo();
  void UpdateBuff();
  void EnableDemonform(bool on);

  // Adds planned points to the stat, or removes some, within the points that are left. Called by a button or
  // a lesson.
  void SetAddStatusNum(MainStatusType stat, int change);
  void ExplainNoPoints() const; // called when the player touches a disabled button
  // Discards the planned points. Shows the player a line if there were any, because he may think that they
  // are placed.
  void DropPlan();
  void OnClick_ImproveStat();
  void OnClick_ResetStat();
  void OnClick_PopupDetail();

 private:
  using Points = std::array<int, 4>; // by stat

  int Planned() const;
  int CurRemainPoint() const { return remainPoint - Planned(); }
  bool IsServerStat() const { return Planned() == 0; }
  BodyStats PlannedStats() const;
  const TableDataStatusInfo* LevelRow() const;
  bool GetPossibleReset() const;

  void TakeServerStats();
  void ShowPlan();
  void ShowStat(std::size_t stat);
  void ShowTotalPower();
  void SetLabelSuggest();
  void ShowDetails(bool shown);
  static void StartResetStat();

  std::int32_t curCharId = 0; // class of the hero who is shown
  int remainPoint = 0; // unspent points, from the server
  BodyStats originalStats{}; // from the server
  Points plan{};

  Ref<Label> totalPowerLabel, totalPowerValueLabel, remainPointLabel, suggestLabel, statUpLabel;
  std::vector<Ref<UI_MainStat>> stats;
  Ref<SceneObject> newIcon;
  Ref<DimButton> statUpButton, resetStatButton;
  Ref<UI_PopupStatusInfo> popupDetailStatus;
  bool isOpen = false; // true while the list of all stats is open
};
