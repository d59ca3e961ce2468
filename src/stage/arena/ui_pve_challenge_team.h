#pragma once
#include "engine/scene/object.h"
#include "stage/arena/pve_teams.h"

class Label;
class Sprite;

// Slot for a hero on the screen before a battle of the arena.
class UI_PVE_ChallengeReady_CharSlot : public Component {
 public:
  static void Describe(Kind<UI_PVE_ChallengeReady_CharSlot>& kind);

  void InitCharSlot(int index, const PVE_ChallengeCharactersData& data, bool isLeader, bool isMyTeam);
  // Shows the mark if this slot has the hero whom the player will steer.
  void SetControllMark();
  void OnClick_SelectControll();

  Ref<SceneObject> obj_select_change_pos, obj_slot_number;

 private:
  Ref<Sprite> charImage;
  Ref<Label> levelLabel, nameLabel, powerLabel;
  std::vector<Ref<Sprite>> icon_skill;
  Ref<SceneObject> leaderMarkObject, controlSelectObject;
  bool isMyTeam = false;
  int slotIndex = 0;
  std::int32_t charType = 0;
};

// One of the two teams on the screen before a battle of the arena. The player's heroes are in the order of
// their start points.
class UI_PVE_ChallengeReady_Team : public Component {
 public:
  static void Describe(Kind<UI_PVE_ChallengeReady_Team>& kind);

  void InitChallengeReady_Team(const PVE_ChallengeReadyInfo& info);
  void UpdatePlayerData(int index, std::int32_t slotCharType);
  void SetControllMark();
  // Marks the slot with that index and no other. -1 removes all marks.
  void ActivateSelectMark(int index);
  void ShowSlotNumbers(bool shown);

 private:
  void FillSlot(int index, const PVE_ChallengeCharactersData& hero);
  void ShowLeaderOption(std::size_t line, std::int32_t heroClass);

  Ref<Label> teamRankLabel, teamNickLabel, teamPowerLabel;
  std::vector<Ref<UI_PVE_ChallengeReady_CharSlot>> arrCharSlot;
  std::vector<Ref<Label>> arrLeaderOption;
  PVE_ChallengeReadyInfo data;
};
