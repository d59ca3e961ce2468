#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Label;
class PositionTween;
class Reveal;
class ScrollView;
class Sprite;
class UI_ItemObjectSlot;
struct TableDataNormal_MakeItem;

// Returns the results in one line, such as "Success x3, Failed x1". The parameter has a value for each
// product: 0 failure, 1 success, 2 great success.
std::string DescribeResults(const std::vector<std::uint8_t>& results);

// Shows the result for one product.
class MakeItemResult : public Component {
 public:
  static void Describe(Kind<MakeItemResult>& kind);
  void Show(const TableDataNormal_MakeItem& recipe, std::uint8_t result);

 private:
  Ref<SceneObject> itemPlace;
  Ref<UI_ItemObjectSlot> slot;
  Ref<Label> nameLabel, gradeText;
  Ref<Sprite> gradeIcon;
};

// Shows the results one after the other.
class MakeItemResults : public Component {
 public:
  static void Describe(Kind<MakeItemResults>& kind);

  // `results` has the same values as for `DescribeResults`.
  void MakeResutPopupOn(const TableDataNormal_MakeItem& recipe, const std::vector<std::uint8_t>& results);
  void PopupCloseButtonClick() { backEntry.Close(); }

 private:
  Routine PopupSuccessAnimation();
  void ShowNext();
  void ShowAll();
  void ClosePopup();

  std::vector<std::uint8_t> results;
  std::size_t revealed = 0;
  RowPool<MakeItemResult> rows;
  Ref<SceneObject> list;
  Ref<ScrollView> view;
  Ref<Reveal> steps; // includes the button that skips the animation
  Ref<SceneObject> closeButton;
  BackEntry backEntry;
};
