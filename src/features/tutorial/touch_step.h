#pragma once
#include <string>
#include <vector>

#include "engine/scene/object.h"

class Label;
class TouchArea;
class UI_SingleDungeon;

// A step of a lesson: covers everything except its target, points at the target, and waits for a touch. The
// lesson continues once the next step's target is shown, so it survives a refusal or a late answer. It ends
// if there has been nothing to touch for long.
class TouchStep : public Component {
 public:
  // Seconds to wait for the target, which may be in a window that a slow server has to open.
  static constexpr double patience = 10;

  static void Describe(Kind<TouchStep>& kind);
  void OnEnable() override;
  void OnLateFrame() override;

  Ref<TouchArea> Target() const;
  bool IsReady() const; // returns true if the target is shown, or if the step needs none
  void NoteTouch() { wasTouched = true; } // call this when the target, or what replaces it, has been touched

  // Paths of possible targets; the first one that is shown counts. Some steps have none.
  std::vector<std::string> targets;
  std::int32_t menu = 0; // other kind of target: an entry of the main menu, by its eEventDelegate
  bool untilGone = false; // the step only ends once the server's answer has closed the target
  bool isOptional = false; // the step is also shown without its target
  bool speaksFirst = false; // the teacher says the talk's next lines before this step

 private:
  bool PointsAtNothing() const { return targets.empty() && menu == 0; }
  void FollowList();
  void HearTouches(const TouchArea& target);
  void Show(Ref<TouchArea> area);
  void PointAt(const Vec2& place, const Vec2& size);

  Ref<SceneObject> left, right, upper, lower, frame, finger, speechBubble;
  Ref<Label> words; // text of the speech bubble; may be empty in a step without a target
  Ref<TouchArea> plane;
  std::vector<Ref<TouchArea>> heard; // areas whose touches count
  Ref<UI_SingleDungeon> followedList;
  bool wasTouched = false;
  double lastSeen = 0;
};
