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

// Small panels of a field dungeon. The panels themselves are always active, and only hide their contents.

// Shows how long the boss can still be hurt.
class UI_Dungeon_Timer : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_Timer>& kind);
  void OpenUI(std::uint32_t playTime) const; // in seconds
  void CloseUI() const { popupObject->SetActive(false); }

 private:
  Ref<SceneObject> popupObject;
  Ref<Countdown> timeLabel;
};

// Shows how much of the boss's shield is left.
class UI_Dungeon_RechargeShield : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_RechargeShield>& kind);
  void ShowShieldGauge(bool isShow) const { shieldUIObject->SetActive(isShow); }
  void SetShieldHP(int curHp, int maxHp) const;

 private:
  Ref<SceneObject> shieldUIObject;
  Ref<ProgressBar> shieldBar;
  Ref<Label> shieldLabel;
};

// Shows how much each member of the party has contributed. The first line is the player's own.
class UI_Dungeon_Contribution : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_Contribution>&) {}
  void OnCreate() override;

  // `memberKey` is the key of a party's member, or 0 for the player, with or without a party.
  void InitContributionInfo(int index, std::int64_t memberKey);
  // `value` is in hundredths of a point. Does nothing if the member has no line.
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

// Shows which of the dungeon's seal stones are lit.
class UI_Dungeon_ViewSealStone : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_ViewSealStone>& kind);

  // Shows a place for each seal stone of the dungeon.
  void OpenUI(const TableDataWorld_BossRaid& dungeon) const;
  void AddSealStone(std::uint32_t objectId, const TableDataWorld_BossRaid& dungeon, std::int32_t gimmickId);
  void SetActivateSealStone(std::uint32_t objectId, bool isActivate) const;

 private:
  SceneObject& Socket(std::size_t index) const;

  Ref<SceneObject> viewSealStoneObject;
  std::map<std::uint32_t, std::size_t> sealStoneInfos; // index of a stone's place, by the stone's object id
};

// Lets the player of a dead hero watch the other members of the party.
class UI_Dungeon_WatchMode : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_WatchMode>& kind);
  void OnFrame() override;

  void ActiveWatchMode(bool active);
  void OnClick_Left() { Step(-1); }
  void OnClick_Right() { Step(1); }

  std::uint32_t watch_id = 0; // object id of the watched hero; 0 for the player's own

 private:
  void Step(int way);
  void SetTarget(std::uint32_t objectId);

  Ref<SceneObject> watchObject;
  Ref<Label> nameLabel;
};
