#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class ProgressBar;
class Sprite;
struct Receive_Indun_AddCondition_Info;

// Icon of an extra task in a dungeon. Its gauge is empty once the task is done.
class UI_Dungeon_AddMission_Slot : public Component {
 public:
  static void Describe(Kind<UI_Dungeon_AddMission_Slot>& kind);

  // Returns false if the tables lack the task.
  bool InitAddMissionSlot(std::int32_t id, int value);
  void SetAddConditionValue(int value); // `value`: how much is still to do
  bool GetComplete() const { return isComplete; }
  void ShowMissionDesc() const;

  std::int32_t id = 0;

 private:
  Ref<Sprite> icon;
  Ref<ProgressBar> gauge;
  Ref<Label> percent;
  Ref<SceneObject> clearImage;
  int completeValue = 0;
  std::string missionIcon, missionDescription;
  bool isComplete = false;
};

class UI_Dungeon_AddMission : public Component {
 public:
  struct Mission {
    std::int32_t id = 0;
    bool isComplete = false;
  };

  static void Describe(Kind<UI_Dungeon_AddMission>& kind);
  void OpenUI() const { addMissionObject->SetActive(true); }
  void CloseUI() const { addMissionObject->SetActive(false); }

  void InitAddMission(const Receive_Indun_AddCondition_Info& missions) const;
  void SetAddMissionValue(std::int32_t id, int value) const;
  // Returns the tasks in the order of display.
  std::vector<Mission> GetCompleteMission_Info() const;

 private:
  std::vector<Ref<UI_Dungeon_AddMission_Slot>> Slots() const;

  Ref<SceneObject> addMissionObject;
};
