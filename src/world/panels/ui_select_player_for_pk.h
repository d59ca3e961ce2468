#pragma once
#include "engine/scene/object.h"
#include "ui/popups/common_popup.h"

class Label;
class WorldMap_PC_Controller;

// Lists the living players around the hero, the nearest first, so that the player can choose an opponent.
class UI_SelectPlayerForPK : public CommonPopup {
 public:
  static void Describe(Kind<UI_SelectPlayerForPK>& kind);
  void OnCreate() override;
  void OnPhysicsStep() override;

  void OnPlayerButtonClick(std::size_t index);
  void OnCloseButton();

 private:
  struct PlayerKillButtonInfo {
    Ref<SceneObject> button;
    Ref<Label> label;
    Ref<SceneObject> sprite; // marks the target
    Ref<WorldMap_PC_Controller> controller{};
  };

  void RegisterEventObject() override;
  void EventOpenPopup();
  void EventChangeTarget(const EventParam& target);
  void EventClosePopup() { Close(); }
  bool IsTouched() const;
  void RefreshTargets();
  bool SetAttackTarget();

  Ref<SceneObject> buttonParent;
  float kwHeight = 0; // height of the list in the edition KW
  std::vector<PlayerKillButtonInfo> playerKillButtonInfos;
  std::uint32_t attackTargetObjectID = 0; // 0: none
  std::uint32_t fixedUpdateCount = 0;
};
