#pragma once
#include "stage/trials/trial_lobby.h"
#include "stage/trials/ui_tower_of_ordeal_data.h"

enum class ProductType : std::int32_t;

class UI_TowerOfOrdealFloorInfo;
class UI_TowerOfOrdealFloorScrollView;

// The lobby of the tower.
class UI_TowerOfOrdealManager : public TrialLobby {
 public:
  static inline Ref<UI_TowerOfOrdealManager> instance;

  static void Describe(Kind<UI_TowerOfOrdealManager>& kind);
  void OnCreate() override;
  void OnStart() override;

  void Refresh(); // moves the list to the current floor
  void SelectFloor(const FloorInfo& chosen);

  // Returns true if it has asked the server for a start. Otherwise says why not, or offers a recharge.
  static bool OrdealStart(const SharedFloor& info);

 private:
  Ref<UI_TowerOfOrdealFloorScrollView> floors;
  Ref<UI_TowerOfOrdealFloorInfo> floor;
};

// The reward of a floor. A layout may leave any of its widgets out.
class UI_TowerOfOrdealRewardInfo : public Component {
 public:
  enum class TowerOfOrdealRewardInfoSlot : std::int32_t { SCROLL, INFO };

  static void Describe(Kind<UI_TowerOfOrdealRewardInfo>&) {}
  void SetSlotData(TowerOfOrdealRewardInfoSlot slot, bool isRepeat, std::int32_t type, std::int32_t id,
                   std::string_view value) const;

 private:
  void ShowSprite(std::string_view path, std::string_view sprite) const;
  void ShowGradeTag(std::int32_t grade) const;
  void ShowDecoration(std::int32_t grade) const;
};

// Describes the current floor, and starts it.
class UI_TowerOfOrdealFloorInfo : public Component {
 public:
  static void Describe(Kind<UI_TowerOfOrdealFloorInfo>& kind);

  void SetFloorInfo(const SharedFloor& info) const;
  void SetActive(bool shown) const { Object().SetActive(shown); }

 private:
  void ShowBoss(std::int32_t stageId) const;
  void ShowStartButton(const SharedFloor& info) const;
  void CreateEventOnClickedOrdealStart() const {
    UI_TowerOfOrdealManager::OrdealStart(UI_TowerOfOrdealData::GetCurrentFloorInfo());
  }

  Ref<Label> title, cost, bossProperty, bossLevel, bossName;
  Ref<Sprite> bossIcon;
  Ref<SceneObject> repeatMark;
  Ref<UI_TowerOfOrdealRewardInfo> itemSlot;
  Ref<LevelGrade> grade;
  Ref<EntryButton> startButton;
};

// Returns a text such as "Floor 12".
std::string FloorName(const FloorInfo& floor);
