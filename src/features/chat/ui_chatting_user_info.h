#pragma once
#include <map>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class UI_EquipItemSlot;

// Another player's hero on a card: his figure, name and class, and empty places for what he wears. Whoever
// puts it up also knows his power and level.
class UI_Chatting_UserInfo : public Component {
 public:
  static void Describe(Kind<UI_Chatting_UserInfo>& kind);

  void InitUserInfo(std::int32_t heroClass, std::string_view nickname);
  void ResetUserInfo(); // puts the figure away, for the next time
  void SetPower(int power);
  void SetLevel(int level);

 private:
  void SetModel(std::int32_t heroClass);

  Ref<Label> lb_nickName, lb_level_value, lb_modelName, lb_power;
  std::vector<Ref<UI_EquipItemSlot>> listEquips;
  std::map<std::int32_t, Ref<SceneObject>> dicModels; // by class
  std::int32_t curCharModelId = 0;
};
