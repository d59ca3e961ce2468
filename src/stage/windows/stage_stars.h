#pragma once
#include <span>

#include "stage/windows/scale_popup.h"

class UI_DropItemInfo;
class UI_PlayerPartyInfo;
class UI_SummonInfo;
struct EventParam;

using Stars = std::vector<Ref<SceneObject>>;

// Up to three stars.
class UI_Score : public Component {
 public:
  static void Describe(Kind<UI_Score>&) {}
  void OnCreate() override;

  // The event's value is their number.
  void EventSetScore(const EventParam& event) const;

 private:
  Stars sprite_star;
};

// What a stage holds, and its best grade.
class UI_StageInfoWindow : public Component {
 public:
  static void Describe(Kind<UI_StageInfoWindow>& kind);

  void UpdateClearGrade(int grade) const;
  void ShowPlayers() const; // the player himself, then his party
  void ShowDrops(std::span<const std::int32_t> resources) const;

 private:
  std::vector<Ref<UI_PlayerPartyInfo>> lst_PlayerInfoList;
  std::vector<Ref<UI_SummonInfo>> lst_enemyInfoList;
  std::vector<Ref<UI_DropItemInfo>> lst_ItemInfoList;
  Stars gradeStars;
};

// The frame around that.
class UI_StageInfo : public ScalePopup {
 public:
  static void Describe(Kind<UI_StageInfo>& kind);

  void Initialize(int /*index*/, int /*clearGrade*/);
  void CloseStageInfo() { Shrink(); }

  Ref<UI_StageInfoWindow> stageInfoWindow;
};
