#pragma once
#include <string>
#include <vector>

#include "engine/scene/object.h"

class TouchArea;
class UI_SingleDungeon;

// A step of a lesson: covers all but what is to be touched, points at it, and hears the touch. The lesson
// goes on once what comes next can be touched, so that a refusal or a late answer lets it wait. When there is
// nothing to touch for long, it is over.
class TouchStep : public Component {
 public:
  static constexpr double patience = 10; // seconds; a slow server may have to open the window

  static void Describe(Kind<TouchStep>& kind);
  void OnEnable() override;
  void OnLateFrame() override;

  Ref<TouchArea> Target() const;
  bool IsReady() const; // it has something to point at, or needs nothing
  void NoteTouch() { wasTouched = true; } // of its target, or of what does instead

  std::vector<std::string> targets; // paths, of which the first that is shown counts; a step may need none
  std::int32_t menu = 0; // or an entry of the main menu, by its eEventDelegate
  bool untilGone = false; // it is over once the answer has closed what was touched
  bool isOptional = false; // it serves without its target, too
  bool speaksFirst = false; // the teacher says the talk's next lines before this step

 private:
  bool PointsAtNothing() const { return targets.empty() && menu == 0; }
  void FollowList();
  void HearTouches(const TouchArea& target);
  void Show(Ref<TouchArea> area);
  void PointAt(const Vec2& place, const Vec2& size);

  Ref<SceneObject> Left, Right, Above, Below, Frame, Finger, Bubble;
  Ref<TouchArea> plane;
  std::vector<Ref<TouchArea>> heard; // areas whose touches count
  Ref<UI_SingleDungeon> followedList;
  bool wasTouched = false;
  double lastSeen = 0;
};
