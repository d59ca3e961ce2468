#pragma once
#include "engine/scene/object.h"

class Label;
class Sprite;

// The frame that shows the hero's opponent: name, grade, weaknesses, and a gauge whose back layer follows the
// front one with a delay. A monster's class is an e_MonsterClassType.
class UI_MonsterInfo_MMO : public Component {
 public:
  static inline Ref<UI_MonsterInfo_MMO> instance;

  static void Describe(Kind<UI_MonsterInfo_MMO>& kind);
  void OnCreate() override { instance = *this; }
  void OnEnable() override;
  void Enable_SceneChange() { AllDeactivate(); }

  // Shows a monster if the player's own hero has hit it, or if `attackerID` is 0. In a dungeon, only shows
  // its boss.
  void Activate(int monsterClass, std::string_view name, std::uint32_t attackerID,
                std::uint32_t monsterObjectID, int subClass);
  void ActivateUserInfo(std::string_view name, const Color& color, std::uint32_t objectID);
  // Ignores all monsters but the shown one, and attacks that would raise the health.
  void SetHp(int currentHp, int nextHp, int hpMax, int monsterClass, std::uint32_t objectID, bool isattack,
             bool user);
  bool CheckObjectID(std::uint32_t objectID) const { return objectID == monsterId; }
  void SetHpBar_Image(bool frozen);
  void Deactivate(int /*monsterClass*/) { AllDeactivate(); }
  void AllDeactivate();

 private:
  static bool CheckRaid(int monsterClass, std::uint32_t attackerID);
  void UpdateMonsterInfo(std::string_view name, int subClass);
  void ShowLook(Ref<SceneObject> look);
  void SetName(std::string_view name, const Color& color, bool isRaidBoss = false);
  void SetGrade(int subClass);
  static std::string GetWeakAttribute(std::uint32_t objectID);
  void RunGauge(const SceneObject& look, bool shown, float from, float to);
  Routine ReduceHpGauge(Ref<Sprite> front, Ref<Sprite> back, float target);
  void HideAfter(float seconds);
  Routine WaitAndHide(float seconds);

  Ref<SceneObject> body, common, field, raid, player, decoLeft, decoRight;
  Ref<Label> nameLabel, hpLabel, weaknessLabel, gradeLabel;
  Ref<Sprite> gradePlate, flash;
  Color raidNameColorTop, raidNameColorBottom;
  float nameBesideGrade = 0; // x of the name if a monster's grade stands beside it
  float EffectDuration = 0.2f, GaugeDelay = 0.25f; // seconds

  std::uint32_t monsterId = 0;
  int monsterType = 0;
  RoutineHandle hpOffEvent, gaugeRun;
  std::optional<double> hidesAt; // game time; empty for a raid boss
};
