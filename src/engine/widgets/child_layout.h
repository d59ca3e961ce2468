#pragma once
#include "engine/scene/object.h"

// Arranges the children of its object when it is first shown, and when Reposition is called, even if hidden.
// Inactive children get no cell.
class ChildLayout : public Component {
 public:
  static void Describe(Kind<ChildLayout>& kind);

  virtual void Reposition() = 0;
  // Calls Reposition once in this frame or the next one, however often this is called.
  void RepositionLater();

  void OnStart() override { Reposition(); }

  Vec2 pivot{0, 1}; // point of the whole area that is at the object's position

 protected:
  // Cell of one active child. The cells are sorted line by line.
  struct Cell {
    SceneObject* child; // only valid during one call
    std::size_t column, row;
  };
  std::vector<Cell> Cells(std::size_t perLine, bool downFirst = false) const;
};

// Cells of one size. With the default pivot, the middle of the first cell is at the object's position.
class GridLayout : public ChildLayout {
 public:
  static void Describe(Kind<GridLayout>& kind);
  void Reposition() override;

  Vec2 cell{100, 100};
  int perLine = 0; // 0: all cells in one line
  bool downFirst = false; // fills the lines downward, and adds each new line on the right
};

// Columns as wide and rows as high as their largest child. With the default pivot, the top left corner is at
// the object's position.
class TableLayout : public ChildLayout {
 public:
  static void Describe(Kind<TableLayout>& kind);
  void Reposition() override;

  int columns = 1; // 0: all in one row
  Vec2 gap{0};
};
