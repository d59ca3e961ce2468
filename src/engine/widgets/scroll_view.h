#pragma once
#include "engine/widgets/scroll_bar.h"
#include "engine/widgets/widget.h"

NAMED_ENUM(ScrollMovement, int, Horizontal, Vertical, Both)

// Scrolls what lies in the clipped panel on its object. Drags on anything below it come here, unless what was
// touched follows them itself or they go across the view's way; what fits into the region doesn't move.
// Disabled, it takes no drags, but code can still move it. It comes with a panel, which a layout gives its
// size.
class ScrollView : public Control {
 public:
  static void Describe(Kind<ScrollView>& kind);

  Ref<Panel> ClippedPanel() const { return Object().Get<Panel>(); }
  // Around all widgets in it, in the object's own coordinates, as the panel's region is.
  Rect Bounds() const { return WidgetBounds(Object()); }
  // 1 where it moves, 0 where it doesn't.
  Vec2 Axes() const;
  // 1 where it moves and its content is longer than the region.
  Vec2 Movable() const;
  // How far the content has to move to be back within the region.
  Vec2 WayBack() const;
  // How far it would go on by itself.
  Vec2 Glide() const { return speed / friction; }

  // To the start of the content, at rest.
  void Reset() { SetFraction({0, 0}); }
  // 0 shows the start of the content, left or top, 1 its end.
  Vec2 Fraction() const;
  void SetFraction(Vec2 fraction);
  // Springs back within the region.
  void PullBack();
  // Springs just as far as it takes to see all of this part.
  void Reveal(const SceneObject& part);
  // Its rows have been laid out anew. Once it rests, it comes back if they now end before the region does.
  void ContentChanged(Ref<SceneObject> rows) { changedRows = rows; }
  void Stop();
  // Scrolls as the mouse's wheel turns. Returns false if there is nothing to scroll.
  bool Turn(float notches);

  void AddParts() override;
  void OnPress(const Touch& touch) override;
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;
  // Whatever way the drag goes.
  bool Follow(const Touch& touch);
  void OnTween() override;
  void OnLateFrame() override;
  void OnEnable() override;
  void OnDisable() override;

  ScrollMovement movement = ScrollMovement::Vertical;
  Ref<ScrollBar> bar; // shows where it stands, while it takes drags
  bool updatesBar = true; // a list that carries its rows along knows better
  Handlers<> dragFinished;

 private:
  static constexpr float friction = 4;

  // Where the region's center stands for the start and for the end of the content: the same where it fits.
  std::array<Vec2, 2> Ends() const;
  void Spring(Vec2 way);
  bool IsAtRest() const;
  bool ReachesEnd(const SceneObject& rows) const;
  void FollowContent();

  Vec2 speed{0};
  Vec2 dragged{0}; // in this frame
  bool held = false, follows = false;
  Ref<SceneObject> changedRows;
};

// Draws a panel's object to a place, its region staying where it is seen.
class PanelSpring : public Component {
 public:
  static void Describe(Kind<PanelSpring>&) {}
  // Without strength the panel is there at once.
  static PanelSpring& Begin(Panel& panel, Vec2 position, float strength = 8);

  void OnTween() override;

  Vec2 Target() const { return target; }

  Handlers<> finished;

 private:
  Vec2 target{0};
  float strength = 0;
};

// Passes the drags of its object on to other scroll views than the one that it lies in.
class DragScroll : public Control {
 public:
  static void Describe(Kind<DragScroll>& kind);

  void OnPress(const Touch& touch) override;
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;

  Ref<ScrollView> scrollView;
  Ref<ScrollView> sideways; // gets the drags that go almost straight to the side

 private:
  Ref<ScrollView> taker; // of this drag
};

// After a drag, the child of its object that is nearest to the center of the scroll view moves there.
class SnapToCenter : public Component {
 public:
  static void Describe(Kind<SnapToCenter>& kind);

  void Recenter();
  void CenterOn(Ref<SceneObject> child);
  // Centers the next child, or the one before it if `steps` is negative.
  void Turn(int steps);
  void TurnWheel(float notches);
  Ref<SceneObject> Centered() const { return center; }

  void OnStart() override;

  float strength = 8; // of the spring that moves it
  // As soon as the child begins to move there, the same one again too.
  Handlers<Ref<SceneObject>> centered;

 private:
  Ref<SceneObject> center;
  float turned = 0; // notches of the wheel that have moved nothing yet
};
