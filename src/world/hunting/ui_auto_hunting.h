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

  void Display(bool _visible, eUIAutoHunting _eType, Ref<NavController> _navCon = {}, int _quest_id = 0,
               E_FIELDSCENE_SUBTYPE _sub_type = {}, bool _goOverHunting = false);
  void SetVisible(bool _visible) { Object().SetActive(_visible); }
  void DisplayRemainDistance(bool _visible);
  void DisplayBtnDirectWarp(bool _visible, int _quest_id);
  // Offers the warp automatically during a long walk for a quest, once for each quest.
  void OpenPopupDirectWarp();
  void OnClickDirectWarp();
  void Request_DirectMove(int secondsShown = 0); // 0: the question stays until the player answers

 private:
  void DisplayHunt(bool visible);
  Routine Offer(int seconds);

  Ref<Label> lbl_text, lbl_text_distance;
  Ref<Tween> tween_frame;
  Ref<SceneObject> obj_autohunt, obj_distance, btn_directWarp;
  eUIAutoHunting eUIType = eUIAutoHunting::NONE;
  Ref<NavController> ref_navController;
  int direct_warp_quest_id = 0; // below 1: the warp leads to a point on the map
  int openPopupDirectWarpQuestId = 0; // quest for which the warp was last offered
  bool goOverHunting = false;
  RoutineHandle offer;
};
