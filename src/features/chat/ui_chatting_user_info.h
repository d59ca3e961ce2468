#pragma once
#include <map>
#include <string>

#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"

struct CharacterStatus;
template <class T>
class Kind;
class Label;
class WornPieces;

// A whisper partner's hero on a card: his figure, name and class at once, and his level, power and equipment
// when the chat server has told of them.
class UI_Chatting_UserInfo : public Component {
 public:
  static void Describe(Kind<UI_Chatting_UserInfo>& kind);
  void OnDisable() override;

  void InitUserInfo(std::int32_t heroClass, const std::string& nickname);
  void ResetUserInfo() { backEntry.Close(); } // puts the card away
  // False unless the card shows him.
  bool Complete(const std::string& nickname, const CharacterStatus& hero);
  void SetPower(int power);
  void SetLevel(int level);
  void OnPressFigure(); // a finger may turn him

 private:
  void ShowClass(std::int32_t heroClass);
  void SetModel(std::int32_t heroClass);
  void ResetModel();
  Ref<SceneObject> Figure() { return dicModels[curCharModelId]; }
  void Hide() { Object().SetActive(false); }

  Ref<Label> lb_nickName, lb_level_value, lb_modelName, lb_power;
  Ref<WornPieces> worn;
  Ref<SceneObject> place; // of the figure, before a camera of its own
  std::map<std::int32_t, Ref<SceneObject>> dicModels; // by class
  std::int32_t curCharModelId = 0;
  std::string shown;
  BackEntry backEntry;
};
