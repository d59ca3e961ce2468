#pragma once
#include "engine/widgets/scroll_bar.h"
#include "engine/widgets/widget.h"

NAMED_ENUM(ScrollMovement, int, Horizontal, Vertical, Both)

// Scrolls the content of a clipped panel. The view adds this panel to its own object; the layout sets the
// panel's size. The view follows drags on everything below it, unless the touched control uses the drag
// itself, or the drag goes in another direction. Content that fits into the region doesn't move. A disabled
// view ignores drags, but code can still move it.
class ScrollView : public Control {
 public:
  static void Describe(Kind<ScrollView>& kind);

  Ref<Panel> ClippedPanel() const { return Object().Get<Panel>(); }
  // Returns the area of all widgets inside, in the object's coordinates, like the panel's region.
  Rect Bounds() const { return WidgetBounds(Object()); }
  // Returns 1 for each direction in which the view can move, and 0 for others.
  Vec2 Axes() const;
  // Returns 1 for each direction in which the view can move and the content is longer than the region.
  Vec2 Movable() const;
  // Returns how far the content has to move to be inside the region again.
  Vec2 WayBack() const;
  // Returns how far the content will still glide.
  Vec2 Glide() const { return speed / friction; }

  // Moves to the start of the content, and stops there.
  void Reset() { SetFraction({0, 0}); }
  // 0 is the start of the content (left or top), 1 is its end.
  Vec2 Fraction() const;
  void SetFraction(Vec2 fraction);
  // Moves the content smoothly back into the region.
  void PullBack();
  // Moves smoothly until this part is visible, and no further.
  void Reveal(const SceneObject& part);
  // Call it when the rows have been arranged again. If they now end before the region does, the view moves
  // back once it has stopped.
  void ContentChanged(Ref<SceneObject> rows) { changedRows = rows; }
  void Stop();
  // Scrolls with the mouse wheel. Returns false if there is nothing to scroll.
  bool Turn(float notches);

  void AddParts() override;
  void OnPress(const Touch& touch) override;
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;
  // Follows a drag in any direction.
  bool Follow(const Touch& touch);
  void OnTween() override;
  void OnLateFrame() override;
  void OnEnable() override;
  void OnDisable() override;

  ScrollMovement movement = ScrollMovement::Vertical;
  Ref<ScrollBar> bar; // shows the position; only visible while the view accepts drags
  bool updatesBar = true; // false for lists that reuse their rows, and set the bar themselves
  Handlers<> dragFinished;

 private:
  static constexpr float friction = 4;

  // Returns the region's centre for the start and for the end of the content. Both are the same
  // if the content fits.
  std::array<Vec2, 2> Ends() const;
  void Spring(Vec2 way);
  bool IsAtRest() const;
  bool ReachesEnd(const SceneObject& rows) const;
  void FollowContent();

  Vec2 speed{0};
  Vec2 dragged{0}; // movement of the finger in this frame
  bool held = false, follows = false;
  Ref<SceneObject> changedRows;
};

// Moves a panel's object smoothly to a position, while its region stays in place on the screen.
class PanelSpring : public Component {
 public:
  static void Describe(Kind<PanelSpring>&) {}
  // If `strength` is 0, the panel arrives at once.
  static PanelSpring& Begin(Panel& panel, Vec2 position, float strength = 8);

  void OnTween() override;

  Vec2 Target() const { return target; }

  Handlers<> finished;

 private:
  Vec2 target{0};
  float strength = 0;
};

// Passes drags on its object on to other scroll views than the one that contains it.
class DragScroll : public Control {
 public:
  static void Describe(Kind<DragScroll>& kind);

  void OnPress(const Touch& touch) override;
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;

  Ref<ScrollView> scrollView;
  Ref<ScrollView> sideways; // follows drags that are almost horizontal

 private:
  Ref<ScrollView> taker; // view that follows the present drag
};

// After a drag, centres the child that is nearest to the middle of the scroll view.
class SnapToCenter : public Component {
 public:
  static void Describe(Kind<SnapToCenter>& kind);

  void Recenter();
  void CenterOn(Ref<SceneObject> child);
  // Centres the next child, or the previous one if `steps` is negative.
  void Turn(int steps);
  void TurnWheel(float notches);
  Ref<SceneObject> Centered() const { return center; }

  void OnStart() override;

  float strength = 8; // speed of the movement
  // Run when a child starts to move to the middle, even if it is the same one again.
  Handlers<Ref<SceneObject>> centered;

 private:
  Ref<SceneObject> center;
  float turned = 0; // notches of the mouse wheel that haven't moved anything yet
};
