/*
 * Keeps a choice of category, kind, grade and price order, which the operations change until
 * SearchButtonClick passes it to the market window.
 */
#pragma once
#include <vector>

#include "engine/scene/kind.h"

class Label;
class MarketTree;
struct TableDataTradeCategory;

// Finds equipment by category, kind and grade, sorted by price.
class MarketSearchBoxes : public Component {
 public:
  static void Describe(Kind<MarketSearchBoxes>& kind);

  void SearchDatainit(const MarketTree& newTree);
  void CategoryBox(bool next);
  void KindBox(bool next);
  void GradeBox(bool next);
  void SortBox();
  void SearchButtonClick();

 private:
  using Row = const TableDataTradeCategory*;

  std::vector<Row> Categories() const;
  std::vector<Row> Kinds() const;
  void SearchDataSetting();

  struct SearchBoxData {
    // Indexes into Categories() and Kinds(). A new Category needs a new Kind.
    std::size_t Category = 0, Kind = 0;
    // Between Grade_Min and Grade_Max of the kind, not an index.
    int Grade = 0;
    bool highestFirst = false;
  } searchBoxInfo;
  Ref<const MarketTree> tree;
  Ref<Label> category, kindLabel, grade, sort;
};
