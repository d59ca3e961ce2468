#pragma once
#include "engine/scene/component.h"
#include "tables/rows/kinds/scene_type.h"

template <class T>
class Kind;
class Label;
class NavController;
class Tween;

// Shows that the hero hunts or walks automatically, and how far he still has to walk. Offers a warp instead
// of the walk.
class UI_AutoHunting : public Component {
 public:
  enum class eUIAutoHunting : std::int32_t { NONE, AUTOHUNTING, REMAINDISTANCE };

  static inline Ref<UI_AutoHunting> instance;

  static void Describe(Kind<UI_AutoHunting>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void Display(bool visible, eUIAutoHunting type, Ref<NavController> navCon = {}, int questId = 0,
               E_FIELDSCENE_SUBTYPE subType = {}, bool goOverHunting = false);
  void SetVisible(bool visible) { Object().SetActive(visible); }
  void DisplayRemainDistance(bool visible);
  void DisplayBtnDirectWarp(bool visible, int questId);
  // Offers the warp automatically during a long walk for a quest, once for each quest.
  void OpenPopupDirectWarp();
  void OnClickDirectWarp();
  void Request_DirectMove(int secondsShown = 0); // 0: the question stays until the player answers

 private:
  void DisplayHunt(bool visible);
  Routine Offer(int seconds);

  Ref<Label> textLabel, distanceLabel;
  Ref<Tween> frameTween;
  Ref<SceneObject> autoHuntObject, distanceObject, directWarpButton;
  eUIAutoHunting eUIType = eUIAutoHunting::NONE;
  Ref<NavController> navController;
  int directWarpQuestId = 0; // below 1: the warp leads to a point on the map
  int openPopupDirectWarpQuestId = 0; // quest for which the warp was last offered
  bool goOverHunting = false;
  RoutineHandle offer;
};
