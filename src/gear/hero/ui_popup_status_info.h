#pragma once
#include <array>

#include "engine/scene/kind.h"
#include "gear/hero/status_lines.h"
#include "player/stats/status_data.h"

class Button;
class Label;
class ScrollView;
class Sprite;

using BodyStats = std::array<float, 4>; // strength, dexterity, intelligence, vitality

// A row of the list of stats.
class UI_StatusRow : public Component {
 public:
  static void Describe(Kind<UI_StatusRow>& kind);
  void Show(const StatusLine& line);
  void SetValue(std::string_view value, bool isChanged);

 private:
  Ref<Sprite> icon;
  Ref<Label> titleLabel, valueLabel, heading;
};

// Lists all stats of the hero on three tabs. While the player plans points, it shows their effect and marks
// the changed values.
class UI_PopupStatusInfo : public Component {
 public:
  static void Describe(Kind<UI_PopupStatusInfo>& kind);
  void OnCreate() override;

  // Copies the server's stats again before it shows them.
  void InitStatusInfo(bool isServerData, const BodyStats& planned);
  void UpdateStatusInfo(bool isServerData, const BodyStats& planned);
  void UpdateBuff();
  void EnableDemonform(bool on);
  void SetMineInfo() { SetStatus(); }
  void SetTotalPower_Server(float power);
  // Returns the server's power, which doesn't count buffs. Without `isServerPower`, adds what the planned
  // points bring.
  float GetTotalPower(bool isServerPower) const;

  void OnTapDetailInfo(int tab);

 private:
  struct Line {
    StatusLine what;
    Ref<UI_StatusRow> row;
  };

  void SetStatus();

  std::vector<Line> lines;
  std::vector<Ref<SceneObject>> groups; // the rows of each tab
  std::vector<Ref<Button>> tabs;
  Ref<ScrollView> view;
  StatusInfoViewTab tabType = StatusInfoViewTab::DETAIL;
  StatusData curStatusData; // copy that includes the planned points
  BodyStats curStats{};
  bool isServerData = true;
};
