#pragma once
#include <array>
#include <limits>

#include "engine/base/rect.h"
#include "engine/scene/object.h"

class Canvas;

// The interface is 720 units high, y up, its origin in the middle of the screen.
inline constexpr float interfaceHeight = 720;
Vec2 InterfaceSize();

// A widget or a panel: has a place in the order of drawing, and an alpha that counts for all below it.
class InterfacePart : public Component {
 public:
  static void Describe(Kind<InterfacePart>& kind);

  virtual int Depth() const = 0;
  virtual void SetDepth(int depth) = 0;
  virtual float Alpha() const = 0;
  virtual void SetAlpha(float alpha) = 0;
};

// A rectangle of the interface, with what it shows in it. It can be hidden in three ways that know nothing of
// one another: its object is inactive, it is disabled, its alpha is 0.
class Widget : public InterfacePart {
 public:
  static void Describe(Kind<Widget>& kind);

  // Without a size of its own a widget has its natural one. With a margin it is as large as the widget on the
  // object above, but for that much on each side.
  virtual Vec2 Size() const;
  virtual Vec2 NaturalSize() const { return {}; }
  void SetMargin(Vec2 newMargin) { margin = newMargin; }
  void SetSize(Vec2 newSize) { size = glm::max(newSize, 0.0f); }
  void TakeNaturalSize() { SetSize(NaturalSize()); }
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  void SetWidth(float width) { size.x = std::max(width, 0.0f); }
  void SetHeight(float height) { size.y = std::max(height, 0.0f); }

  // Seen from its object; in the world, the corners from the bottom left clockwise.
  Rect LocalRect() const;
  std::array<Vec3, 4> Corners() const;

  int Depth() const override { return depth; }
  void SetDepth(int newDepth) override { depth = newDepth; }
  float Alpha() const override { return color.a; }
  void SetAlpha(float alpha) override { color.a = alpha; }

  // `tint` holds the alpha of all parts above.
  virtual void Draw(Canvas& /*canvas*/, const Mat4& /*place*/, const Color& /*tint*/) const {}

  Color color;
  Color shade; // that a button lays over the widget's own colour
  Vec2 pivot{0.5f}; // the part of the rectangle that lies at the object's position

 protected:
  static constexpr float natural = -1;
  // As it was given; a side may be natural.
  Vec2 Box() const;

 private:
  Ref<Widget> Above() const;

  Vec2 size{natural}, margin{natural};
  int depth = 0; // within the panel
};

// Around all widgets below an object, in its own coordinates; without any, no width and height at the origin.
// Templates and hidden objects are measured as if they were shown; `hiddenToo` counts what is off below them.
Rect WidgetBounds(const SceneObject& top, bool hiddenToo = false);

// A layer of the interface: all widgets below it are drawn together. It may show only a part of them, its
// region, which can be moved over them. Widgets without a panel above them are not drawn.
class Panel : public InterfacePart {
 public:
  static void Describe(Kind<Panel>& kind);
  // Those that are shown and have no other panel above them.
  static std::vector<Ref<Panel>> TopOnes();

  // Without a depth of its own, a panel has that of the panel above it, and lies on top of that.
  int Depth() const override;
  void SetDepth(int newDepth) override { depth = newDepth; }
  float Alpha() const override { return alpha; }
  void SetAlpha(float newAlpha) override { alpha = newAlpha; }

  bool Clips() const { return size.x > 0 && size.y > 0; }
  // The region as it was given, and where it lies now, in the object's coordinates.
  void SetRegion(Vec2 newCenter, Vec2 newSize);
  Vec2 Center() const { return center; }
  Vec2 Size() const { return size; }
  Rect Region() const;

  Vec2 Offset() const { return offset; }
  void SetOffset(Vec2 newOffset);
  // Moves the object and shifts the offset the opposite way, so that the region stays where it is seen.
  void Slide(Vec2 way);
  // How far these bounds would have to move to lie within the region, or to fill it where they are larger.
  Vec2 WayInto(const Rect& bounds) const;

  void OnEnable() override;
  void OnDisable() override;

  // What is clipped fades out over so many units before the sides, and before top and bottom.
  Vec2 softness{0};
  // Whenever the region has moved.
  Handlers<> moved;

 private:
  static constexpr int asAbove = std::numeric_limits<int>::min();
  int depth = asAbove;
  float alpha = 1;
  Vec2 center{0}, size{0}, offset{0};
};

// The panel at the top of an interface. Scales it so that its height is 2 units of the world, which is what
// an interface camera sees.
class InterfaceRoot : public Panel {
 public:
  static void Describe(Kind<InterfaceRoot>& kind);
  void OnCreate() override;
};
