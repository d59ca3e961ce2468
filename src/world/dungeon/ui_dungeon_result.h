#pragma once
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/scene/object.h"
#include "engine/scene/routine.h"
#include "world/dungeon/dungeon_missions.h"

class Countdown;
class Reveal;
struct CSPACKET_BOSSRAID_ITEM;
struct CSPACKET_BOSSRAID_REWARD;
struct Receive_Indun_Success;

// Shows what a member of the party has won. The extra rewards push the others up.
class UI_Dungeon_Result_Player : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_Result_Player>& kind);

  void UpdatePlayerSlot(const CSPACKET_BOSSRAID_REWARD& reward);
  void PlayerSlotOnOff(bool on) const;
  // `ShowNormalItems` and `ShowAddItems` return how long their animation takes, in seconds.
  float ShowNormalItems() const;
  float ShowAddItems() const;

 private:
  // Returns false if there are no items.
  static bool Fill(const SceneObject& box, const std::vector<CSPACKET_BOSSRAID_ITEM>& items);
  static float Move(SceneObject& box, float from, float to);

  Ref<SceneObject> emptySprite, member, levelUpSprite, normalBox, addBox;
  // The second picture shows the hero's demon form. It covers the first one if the member has won both kinds
  // of rewards.
  Ref<Sprite> pictureSprite, picture2Sprite;
  Ref<Label> nameLabel;
  Vec2 rewardMovePos{0}; // heights of the lower and the upper box
  float itemBoxStartPosition = 0;
  bool emptyNormalItemBox = true, emptyAddItemBox = true;
};

NAMED_ENUM(DirectionSequence, std::int32_t, RANK, RANK_BACK, PLAYER, NORMAL_ITEM, ADD_ITEM)

// Shows the result of a field dungeon step by step, and then leads the hero out.
class UI_Dungeon_Result : public Component {
 public:
  static constexpr int MAX_CONDITION = 5, MAX_REMAIN_TIME = 10;

  static void Describe(Kind<UI_Dungeon_Result>& kind);

  void InitResult(const Receive_Indun_Success& success,
                  const std::vector<UI_Dungeon_AddMission::Mission>& missions);
  void Play(); // call this once the victory has been announced

 private:
  struct Step {
    static void Describe(RecordMembers<Step>& record);
    DirectionSequence direction{};
    float pause = 0; // seconds to wait after the step
  };

  void ShowMissions(const std::vector<UI_Dungeon_AddMission::Mission>& missions) const;
  void SequenceStart();
  Routine ShowSteps();
  float ShowNextStep();
  float Show(DirectionSequence direction) const;
  void BeginLeaving();
  void AskToLeave() const;

  std::vector<Ref<UI_Dungeon_Result_Player>> Players() const;

  Ref<Reveal> reveal;
  Ref<Sprite> gradeSprite;
  Ref<SceneObject> titleGroup, timeGroup, conditionGroup;
  Ref<Label> clearTimeLabel, conditionSuccessCountLabel;
  Ref<Countdown> remainTimeLabel;
  std::vector<Step> lst_sequence;
  std::size_t sequence = 0; // the next step
  std::string preFieldName; // name of the field to which the hero returns
  std::string leaveLocalizeName;
};
