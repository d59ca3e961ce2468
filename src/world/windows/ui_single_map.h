#pragma once
#include <vector>

#include "engine/scene/object.h"

template <class T>
class Kind;

// The counterpart of UI_WorldMap for a lobby in which the player walks alone. It shows the HUD, the main menu
// or the list of dungeons.
class UI_SingleMap : public Component {
 public:
  enum Group { COMMON_UI, UI_MAINCATEGORY, UI_SINGLEDUNGEON, CHILD_OBJECT_MAX };

  static inline Ref<UI_SingleMap> instance;

  static void Describe(Kind<UI_SingleMap>& kind);
  void OnCreate() override { instance = *this; }
  void OnStart() override;

  void FadeIN_MainCategory();
  void FadeOUT_MainCategory(bool openDungeon);

  std::vector<Ref<SceneObject>> arr_UIGroup; // in the order of Group

 private:
  void ShowOnly(Group shown);
};
