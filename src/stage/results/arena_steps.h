#pragma once
#include "player/stats/character_status.h"
#include "stage/arena/ui_pve_battle_score.h"
#include "ui/sequences/ui_sequence.h"

class Label;
class UI_PVE_ChangeRank;
class UI_PVE_ResultCharInfo;

// Win, draw or loss in the arena, and the tier with its two bonuses.
class UI_Sequence_PVE_ResultInfo : public UI_Sequence {
 public:
  static void Describe(Kind<UI_Sequence_PVE_ResultInfo>& kind);

  void SetSequenceTime(float waitTime, float /*orderTime*/) override { completedWait = waitTime; }
  using UI_Sequence::SetData;
  void SetData(std::int64_t id, int isClear, int combatType) override;
  void Activate() override;
  void SequenceUpdate() override;

 private:
  Ref<Label> lb_tierName, lb_option_1, lb_option_2;
  Ref<SceneObject> title_win, title_draw, title_lose;
  std::int32_t tierId = 0;
  PVE_Battle_State battleState = PVE_Battle_State::PLAY;
};

// The arena's heroes with their levels and kills, and afterwards the change of tier, if there is one.
class UI_Sequence_PVE_CharInfo : public UI_Sequence {
 public:
  static void Describe(Kind<UI_Sequence_PVE_CharInfo>& kind);

  void SetSequenceTime(float waitTime, float /*orderTime*/) override { completedWait = waitTime; }
  using UI_Sequence::SetData;
  void SetData(std::int64_t id, const Statuses& status, const Kills& killCounts) override;
  void Activate() override;
  void SequenceUpdate() override;
  void Deacitvate() override;

 private:
  int LevelOf(std::int32_t heroClass) const;

  std::vector<Ref<UI_PVE_ResultCharInfo>> listCharInfo;
  Ref<UI_PVE_ChangeRank> changeRankObj;
  Statuses listStat;
  Kills dicKillCount;
  std::int32_t resultTierId = 0;
};
