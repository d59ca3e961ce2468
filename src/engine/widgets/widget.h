#pragma once
#include <array>
#include <limits>

#include "engine/base/rect.h"
#include "engine/scene/object.h"

class Canvas;

// The interface is 720 units high. y grows upward, and the origin is the middle of the screen.
inline constexpr float interfaceHeight = 720;
Vec2 InterfaceSize();

// Base of widgets and panels. Has a depth in the drawing order, and an alpha that also affects
// everything below it.
class InterfacePart : public Component {
 public:
  static void Describe(Kind<InterfacePart>& kind);

  virtual int Depth() const = 0;
  virtual void SetDepth(int depth) = 0;
  virtual float Alpha() const = 0;
  virtual void SetAlpha(float alpha) = 0;
};

// A rectangle of the interface with its content. There are three independent ways to hide it: its object is
// inactive, the widget is disabled, or its alpha is 0.
class Widget : public InterfacePart {
 public:
  static void Describe(Kind<Widget>& kind);

  // Without a given size, a widget has its natural size. With a margin, it has the size of the parent's
  // widget, minus the margin on each side.
  virtual Vec2 Size() const;
  virtual Vec2 NaturalSize() const { return {}; }
  void SetMargin(Vec2 newMargin) { margin = newMargin; }
  void SetSize(Vec2 newSize) { size = glm::max(newSize, 0.0f); }
  void TakeNaturalSize() { SetSize(NaturalSize()); }
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  void SetWidth(float width) { size.x = std::max(width, 0.0f); }
  void SetHeight(float height) { size.y = std::max(height, 0.0f); }

  // LocalRect is relative to the widget's object. Corners are in world coordinates, clockwise
  // from the bottom left.
  Rect LocalRect() const;
  std::array<Vec3, 4> Corners() const;

  int Depth() const override { return depth; }
  void SetDepth(int newDepth) override { depth = newDepth; }
  float Alpha() const override { return color.a; }
  void SetAlpha(float alpha) override { color.a = alpha; }

  // `tint` contains the combined alpha of everything above.
  virtual void Draw(Canvas& /*canvas*/, const Mat4& /*place*/, const Color& /*tint*/) const {}

  Color color;
  Color shade; // colour of a button's state, which is combined with the widget's own colour
  Vec2 pivot{0.5f}; // point of the rectangle that is at the object's position

 protected:
  static constexpr float natural = -1;
  // Returns the size that was set. A side without a set size is `natural`.
  Vec2 Box() const;

 private:
  Ref<Widget> Above() const;

  Vec2 size{natural}, margin{natural};
  int depth = 0; // depth within the panel
};

// Returns the area of all widgets below an object, in the object's coordinates. If there are none, returns an
// empty rectangle at the origin. Templates and hidden objects are measured as if they were shown. If
// `hiddenToo`, inactive objects below them count, too.
Rect WidgetBounds(const SceneObject& top, bool hiddenToo = false);

// A layer of the interface. All widgets below it are drawn together. It can limit them to a region, which can
// be moved. Widgets without a panel above them aren't drawn.
class Panel : public InterfacePart {
 public:
  static void Describe(Kind<Panel>& kind);
  // Returns all visible panels without another panel above them.
  static std::vector<Ref<Panel>> TopOnes();

  // Returns the panel's own depth. A panel without one has the depth of the panel above it, and is drawn over
  // that panel.
  int Depth() const override;
  void SetDepth(int newDepth) override { depth = newDepth; }
  float Alpha() const override { return alpha; }
  void SetAlpha(float newAlpha) override { alpha = newAlpha; }

  bool Clips() const { return size.x > 0 && size.y > 0; }
  // SetRegion sets the region. Region returns its present position, in the object's coordinates.
  void SetRegion(Vec2 newCenter, Vec2 newSize);
  Vec2 Center() const { return center; }
  Vec2 Size() const { return size; }
  Rect Region() const;

  Vec2 Offset() const { return offset; }
  void SetOffset(Vec2 newOffset);
  // Moves the object, and changes the offset in the opposite direction, so that the region stays in
  // place on the screen.
  void Slide(Vec2 way);
  // Returns how far `bounds` would have to move to be inside the region, or to fill it if they are larger.
  Vec2 WayInto(const Rect& bounds) const;

  void OnEnable() override;
  void OnDisable() override;

  // Width of the soft edges in interface units, at the sides and at top and bottom.
  Vec2 softness{0};
  // Run when the region has moved.
  Handlers<> moved;

 private:
  static constexpr int asAbove = std::numeric_limits<int>::min();
  int depth = asAbove;
  float alpha = 1;
  Vec2 center{0}, size{0}, offset{0};
};

// The panel at the top of an interface. Scales the interface to a height of 2 world units, which an
// interface camera sees.
class InterfaceRoot : public Panel {
 public:
  static void Describe(Kind<InterfaceRoot>& kind);
  void OnCreate() override;
};
