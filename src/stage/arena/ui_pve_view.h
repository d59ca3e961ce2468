#pragma once
#include "engine/drawing/camera.h"

struct Touch;

// The camera of the arena's lobby. A finger can drag it along a sloped line between two limits.
class UI_PVE_VIEW : public Component {
 public:
  static void Describe(Kind<UI_PVE_VIEW>& kind);
  void OnFrame() override;

  void SetCameraFlag(ClearMode mode);
  // Changes only x and y.
  void SetCameraPos(const Vec3& position);
  void SetCameraRot(const Quat& rotation);
  void SetPossibleMove(bool possible) { isMove = possible; }
  void SetMoveLimit(const Vec3& leftEnd, const Vec3& rightEnd);

 private:
  bool IsInDragArea(Vec2 pixel) const;
  void Drag(const Touch& touch);

  // Area in which a finger drags, in shares of the screen from its top left corner.
  float touch_rate_left = 0.35f, touch_rate_right = 1, touch_rate_top = 0.2f, touch_rate_bottom = 1;
  float cameraSpeed = 2;
  float maxPressTime = 0.1f; // seconds after which a press starts to drag
  float curPressTime = 0;
  Vec3 vecLeftLimit{0}, vecRightLimit{0};
  float rate = 0; // slope of the line along which the camera moves
  bool isMove = false;
};
