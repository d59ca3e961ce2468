#pragma once
#include "engine/scene/object.h"
#include "ui/widgets/ui_utility.h"

template <class T>
class Kind;

// The HUD of a free battle.
// Not built yet.
class UI_PvpArena : public Component {
 public:
  static void Describe(Kind<UI_PvpArena>&) {}

  void SetRightUI(Ref<SceneObject> part) { rightUI = part; }
  Ref<SceneObject> GetRightUI() const { return rightUI; }
  void SetCenterUI(Ref<SceneObject> part) { SetShown(part, false); }
  void OnOff_UI(bool on) {
    Object().SetActive(on);
    SetShown(rightUI, on);
  }
  void RankDataSetting(std::uint32_t /*objectID*/, int /*score*/, const std::string& /*name*/,
                       bool /*isNew*/) {}
  void RankUISetting() {}
  void RankUIOnOff(bool /*on*/) {} // the list behind the party panel's tab
  void Visible_Tween(bool /*forward*/) {}
  void FakeDoorClose() {}
  void DeleteUserRank(std::uint32_t /*objectID*/) {}

 private:
  Ref<SceneObject> rightUI;
};
