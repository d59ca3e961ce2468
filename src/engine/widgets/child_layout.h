#pragma once
#include "engine/scene/object.h"

// Puts the children of its object in order when it is first shown, and whenever it is asked to, hidden or
// not. Children whose own flag is off take no place.
class ChildLayout : public Component {
 public:
  static void Describe(Kind<ChildLayout>& kind);

  virtual void Reposition() = 0;
  // Once within this frame or the next, however often it is asked for.
  void RepositionLater();

  void OnStart() override { Reposition(); }

  Vec2 pivot{0, 1}; // the part of the whole that lies at the object's position

 protected:
  // A place for each that takes one, line by line.
  struct Cell {
    SceneObject* child; // for one call only
    std::size_t column, row;
  };
  std::vector<Cell> Cells(std::size_t perLine, bool downFirst = false) const;
};

// Cells of one size. With its usual pivot the first one lies around the object's position.
class GridLayout : public ChildLayout {
 public:
  static void Describe(Kind<GridLayout>& kind);
  void Reposition() override;

  Vec2 cell{100, 100};
  int perLine = 0; // 0: all on one line
  bool downFirst = false; // lines go down, and the next one is to the right
};

// Columns as wide and rows as high as their largest child, whose widgets are measured. With its usual pivot
// the top left corner of all lies at the object's position.
class TableLayout : public ChildLayout {
 public:
  static void Describe(Kind<TableLayout>& kind);
  void Reposition() override;

  int columns = 1; // 0: all in one row
  Vec2 gap{0};
};
