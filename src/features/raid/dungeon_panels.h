#pragma once
#include <array>
#include <cstdint>
#include <map>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Countdown;
class Label;
class ProgressBar;
struct TableDataWorld_BossRaid;

// The small panels of a field dungeon. They stand shown in their window, and hide what is in them.

// For how long the boss lies open to blows.
class UI_Dungeon_Timer : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_Timer>& kind);
  void OpenUI(std::uint32_t playTime) const; // in seconds
  void CloseUI() const { obj_popup->SetActive(false); }

 private:
  Ref<SceneObject> obj_popup;
  Ref<Countdown> label_time;
};

// What is left of the boss's shield.
class UI_Dungeon_RechargeShield : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_RechargeShield>& kind);
  void ShowShieldGauge(bool isShow) const { obj_shieldUI->SetActive(isShow); }
  void SetShieldHP(int curHp, int maxHp) const;

 private:
  Ref<SceneObject> obj_shieldUI;
  Ref<ProgressBar> ui_gauge;
  Ref<Label> ui_value;
};

// Who of the party has done how much. The first line is the player's own.
class UI_Dungeon_Contribution : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_Contribution>&) {}
  void OnCreate() override;

  // By the keys of the party's members; 0 is the player, whether he has a party or not.
  void InitContributionInfo(int index, std::int64_t memberKey);
  // Counted in hundredths of what is shown. Who has no line changes nothing.
  void SetContributionInfo(std::int64_t memberKey, std::uint32_t value);

 private:
  struct Line {
    Ref<Label> label;
    std::int64_t memberKey = 0;
    std::uint32_t points = 0;
    bool isUsed = false;
  };

  void UpdateContributionInfo() const;

  std::array<Line, 4> lines;
};

// Which of the dungeon's seal stones are lit.
class UI_Dungeon_ViewSealStone : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_ViewSealStone>& kind);

  // A place for each stone that the dungeon has.
  void OpenUI(const TableDataWorld_BossRaid& dungeon) const;
  void AddSealStone(std::uint32_t objectId, const TableDataWorld_BossRaid& dungeon, std::int32_t gimmickId);
  void SetActivateSealStone(std::uint32_t objectId, bool isActivate) const;

 private:
  SceneObject& Socket(std::size_t index) const;

  Ref<SceneObject> obj_viewSealStone;
  std::map<std::uint32_t, std::size_t> dicSealStoneInfo; // places by object
};

// A dead hero looks on through the eyes of his party.
class UI_Dungeon_WatchMode : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_WatchMode>& kind);
  void OnFrame() override;

  void ActiveWatchMode(bool active);
  void OnClick_Left() { Step(-1); }
  void OnClick_Right() { Step(1); }

  std::uint32_t watch_id = 0; // 0 while it is the player himself

 private:
  void Step(int way);
  void SetTarget(std::uint32_t objectId);

  Ref<SceneObject> obj_watch;
  Ref<Label> lb_name;
};
