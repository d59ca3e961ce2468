#pragma once
#include <string>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "player/account/autopilot_status.h"

template <class T>
class Kind;
class Animator;
class Joystick;
class Mover;
class NavController;
struct PointInfo;
struct TableDataFieldArea;

// Moves a hero through a lobby: by joystick or keys, or automatically to a point. Directions are on the
// ground; their y is the world's z.
class PC_LobbyController : public Component {
 public:
  static void Describe(Kind<PC_LobbyController>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override { MoveInput(); }

  virtual void MoveInput();
  virtual void AniEvent_PlayFootStepSound();

  // Returns where the player wants to go in this frame. Using the joystick ends an automatic walk.
  Vec2 GetDirection();
  static Vec2 GetInputDirection_ActionCamera(Vec2 direction);
  void Move(Vec2 direct);
  static Quat LookDirection(Vec2 dir) { return LookRotation({dir.x, 0, dir.y}); }

  void Navgation_Add(const PointInfo& nextPoint);
  void NavPlayer_Speed(float speed);
  // Returns true if the hero was walking automatically.
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status);
  bool IsNavigation() const;
  // Continues the walk to the quest's destination after the player has interrupted it.
  void RetureAutoPilot();
  Routine Call_Navigation_Auto();

  void Display_NavigationFX(bool bVisible);
  void Display_ChangeEquipFX(bool bVisible);

  std::string userID;
  Ref<Animator> animator;
  Ref<Mover> controller;
  Ref<NavController> navController;
  Ref<Joystick> moveStick;
  float moveSpeed = 2.5f; // metres a second
  float rotationSpeed = 15;
  float fAFKTime = 600; // seconds without a step after which a hero in a town begins to rest
  float fTimer = 0; // seconds since the last step

 protected:
  void TurnTowards(Vec2 direction);
  const TableDataFieldArea* AreaUnderfoot() const; // null if the hero is outside all areas
  static void PlayStepSound(const std::string& name);

 private:
  void FindJoystick();

  Ref<SceneObject> navigationFX, changeEquipFX;
};
