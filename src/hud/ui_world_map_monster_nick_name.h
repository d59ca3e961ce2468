#pragma once
#include "engine/scene/object.h"

// The tag over a monster of a field or a stage: grade, name and life. Not built yet.
class UI_WorldMapMonsterNickName : public Component {
 public:
  struct Info {
    std::string nick_name, element_sprite_name, tribe_text;
    std::int32_t main_class = 0, sub_class = 0;
  };

  void SetTargetPos(Ref<SceneObject> /*target*/) {}
  void SetInfo_Single(const Info& /*info*/) {}
  void SetHp(int /*hp*/, int /*hpMax*/) {}
};
