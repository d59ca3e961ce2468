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

// Card with a whisper partner's hero. It shows his figure, name and class at once. His level, power and
// equipment follow with the chat server's answer.
class UI_Chatting_UserInfo : public Component {
 public:
  static void Describe(Kind<UI_Chatting_UserInfo>& kind);
  void OnDisable() override;

  void InitUserInfo(std::int32_t heroClass, const std::string& nickname);
  void ResetUserInfo() { backEntry.Close(); } // closes the card
  // Returns false if the card shows another player.
  bool Complete(const std::string& nickname, const CharacterStatus& hero);
  void SetPower(int power);
  void SetLevel(int level);
  void OnPressFigure(); // lets a finger turn the figure

 private:
  void ShowClass(std::int32_t heroClass);
  void SetModel(std::int32_t heroClass);
  void ResetModel();
  Ref<SceneObject> Figure() { return models[curCharModelId]; }
  void Hide() { Object().SetActive(false); }

  Ref<Label> nickNameLabel, levelValueLabel, modelNameLabel, powerLabel;
  Ref<WornPieces> worn;
  Ref<SceneObject> place; // place of the figure, in front of a camera of its own
  std::map<std::int32_t, Ref<SceneObject>> models; // by class
  std::int32_t curCharModelId = 0;
  std::string shown;
  BackEntry backEntry;
};
