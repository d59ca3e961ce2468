#pragma once
#include <optional>
#include <vector>

#include "engine/widgets/widget.h"

class Canvas;
class InterfaceCamera;
class TouchArea;

// Returns true for the default layer and for "UI". Widgets on these layers belong to the layer of the
// interface that contains them, so that one template can be used in any interface.
bool TakesInterfaceLayer(int layer);

// Everything that the interface shows now, sorted from back to front. Only use it during one call, because it
// stores plain pointers.
class InterfaceView {
 public:
  // A widget on the screen. Rectangles are in pixels.
  struct Sight {
    Rect OnScreen(const Rect& local) const { return Around(local, toPixels); }
    Rect Box() const { return OnScreen(widget->LocalRect()); }
    // Returns the part of the rectangle that the panels above don't cut off.
    Rect Clipped(const Rect& rect) const { return clip ? Intersection(rect, *clip) : rect; }

    Ref<Widget> widget;
    Mat4 toPixels;
    Color tint; // for Widget::Draw
    std::optional<Rect> clip;
  };

  InterfaceView();
  // Returns all widgets that any camera draws, from back to front.
  std::vector<Sight> Sights() const;
  // Draws all widgets that the camera sees.
  void Draw(const InterfaceCamera& camera, Canvas& canvas) const;
  // Returns the touch area in front at that pixel, or null if there is none.
  Ref<TouchArea> AreaAt(Vec2 pixel) const;

 private:
  struct Layer {
    const Panel* panel;
    Mat4 place;
    int outer; // index of the surrounding layer, or -1
    int depth;
    int interfaceLayer; // object layer of the surrounding interface
  };
  template <class Part>
  struct Seen {
    Part* part;
    Mat4 place;
    float alpha; // combined alpha of everything above
    int layer;
    int depth;
  };

  int Visit(SceneObject& object, const Mat4& above, float alpha, int layer);
  template <class Part>
  void Sort(std::vector<Seen<Part>>& parts) const;
  template <class Part>
  int ObjectLayer(const Seen<Part>& seen) const;
  bool IsDrawn(const Seen<Widget>& seen, const InterfaceCamera& camera) const;
  static Color Tint(const Seen<Widget>& seen);
  Ref<TouchArea> AreaAt(const InterfaceCamera& camera, Vec2 pixel) const;
  int PushClips(int layer, Canvas& canvas) const;
  bool IsCutOff(int layer, const Mat4& camera, Vec2 point) const;

  std::vector<Layer> layers;
  std::vector<Seen<Widget>> widgets;
  std::vector<Seen<TouchArea>> areas;
};
