#pragma once
#include <optional>
#include <vector>

#include "engine/widgets/widget.h"

class Canvas;
class InterfaceCamera;
class TouchArea;

// Widgets of the default layer and of "UI" count as lying on the layer of the interface that they stand in,
// so that one template serves in any of them.
bool TakesInterfaceLayer(int layer);

// What the interface shows at this moment, ordered from back to front. It lives for one call only, so its
// plain pointers are good.
class InterfaceView {
 public:
  // A widget as it lies on the screen. Rectangles are in pixels.
  struct Sight {
    Rect OnScreen(const Rect& local) const { return Around(local, toPixels); }
    Rect Box() const { return OnScreen(widget->LocalRect()); }
    // What its panels leave of a rectangle.
    Rect Clipped(const Rect& rect) const { return clip ? Intersection(rect, *clip) : rect; }

    Ref<Widget> widget;
    Mat4 toPixels;
    std::optional<Rect> clip;
  };

  InterfaceView();
  // What all cameras draw, from back to front.
  std::vector<Sight> Sights() const;
  // All widgets that the camera sees.
  void Draw(const InterfaceCamera& camera, Canvas& canvas) const;
  // The front-most touch area at a place of the screen; none when nothing takes touches there.
  Ref<TouchArea> AreaAt(Vec2 pixel) const;

 private:
  struct Layer {
    const Panel* panel;
    Mat4 place;
    int outer; // the layer that it lies in, or -1
    int depth;
    int interfaceLayer; // the object layer of the interface that it lies in
  };
  template <class Part>
  struct Seen {
    Part* part;
    Mat4 place;
    float alpha; // of all that is above it
    int layer;
    int depth;
  };

  int Visit(SceneObject& object, const Mat4& above, float alpha, int layer);
  template <class Part>
  void Sort(std::vector<Seen<Part>>& parts) const;
  template <class Part>
  int ObjectLayer(const Seen<Part>& seen) const;
  bool IsDrawn(const Seen<Widget>& seen, const InterfaceCamera& camera) const;
  Ref<TouchArea> AreaAt(const InterfaceCamera& camera, Vec2 pixel) const;
  int PushClips(int layer, Canvas& canvas) const;
  bool IsCutOff(int layer, const Mat4& camera, Vec2 point) const;

  std::vector<Layer> layers;
  std::vector<Seen<Widget>> widgets;
  std::vector<Seen<TouchArea>> areas;
};
