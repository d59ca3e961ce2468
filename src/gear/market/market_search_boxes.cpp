/*
 * Lets the player step through category, kind and grade and turns the choice into a market search.
 * SearchDatainit must run first, because it supplies the tree from which the other operations read
 * their rows. The choice is kept in searchBoxInfo, and the lists are read from the tree again for
 * each operation. Changes end in SearchDataSetting, which writes the labels, while
 * SearchButtonClick hands order and row to the UI_Market above.
 */
#include "gear/market/market_search_boxes.h"

#include "engine/widgets/label.h"
#include "gear/market/market_tree.h"
#include "gear/market/ui_market.h"
#include "tables/local_text.h"
#include "tables/rows/shop_tables.h"

COMPONENT(MarketSearchBoxes);

namespace {

// Returns the next or previous index. Continues at the other end of the list.
std::size_t Step(std::size_t index, std::size_t count, bool next) {
  // Adds count - 1 instead of subtracting 1, because the index is unsigned. With 5 entries, going
  // back from 0 gives (0 + 4) % 5 = 4. The check for an empty list avoids a division by zero.
  return count == 0 ? 0 : (index + (next ? 1 : count - 1)) % count;
}

} // namespace

void MarketSearchBoxes::Describe(Kind<MarketSearchBoxes>& kind) {
  using Self = MarketSearchBoxes;
  kind.Widget("Category/Value", &Self::category);
  kind.Widget("Kind/Value", &Self::kindLabel);
  kind.Widget("Grade/Value", &Self::grade);
  kind.Widget("Sort/Value", &Self::sort);
  kind.Operation("CategoryBox", &Self::CategoryBox);
  kind.Operation("KindBox", &Self::KindBox);
  kind.Operation("GradeBox", &Self::GradeBox);
  kind.Operation("SortBox", &Self::SortBox);
  kind.Operation("SearchButtonClick", &Self::SearchButtonClick);
}

// Uses the subcategories of the first top category only. Other top categories can't be reached
// from these boxes.
std::vector<MarketSearchBoxes::Row> MarketSearchBoxes::Categories() const {
  const auto tops = tree->NodeList(nullptr);
  return tops.empty() ? std::vector<Row>() : tree->NodeList(tops.front());
}

std::vector<MarketSearchBoxes::Row> MarketSearchBoxes::Kinds() const {
  const auto categories = Categories();
  return categories.empty() ? std::vector<Row>() : tree->NodeList(categories[searchBoxInfo.Category]);
}

void MarketSearchBoxes::SearchDatainit(const MarketTree& newTree) {
  tree = newTree;
  searchBoxInfo = {};
  // The grade is a value and not an index, so it starts at the least grade of the first kind
  // instead of 0.
  if (const auto kinds = Kinds(); !kinds.empty()) searchBoxInfo.Grade = kinds.front()->Grade_Min;
  SearchDataSetting();
}

void MarketSearchBoxes::CategoryBox(bool next) {
  searchBoxInfo.Category = Step(searchBoxInfo.Category, Categories().size(), next);
  // Selects the last kind, so that the step below wraps to 0 and sets the grade too. With 4 kinds,
  // (3 + 1) % 4 = 0. Without kinds the index is meaningless, and its users return before reading
  // it.
  searchBoxInfo.Kind = Kinds().size() - 1;
  KindBox(true); // steps to the first kind
}

void MarketSearchBoxes::KindBox(bool next) {
  const auto kinds = Kinds();
  if (kinds.empty()) return;
  searchBoxInfo.Kind = Step(searchBoxInfo.Kind, kinds.size(), next);
  searchBoxInfo.Grade = kinds[searchBoxInfo.Kind]->Grade_Min;
  SearchDataSetting();
}

void MarketSearchBoxes::GradeBox(bool next) {
  const auto kinds = Kinds();
  if (kinds.empty() || tree->NodeList(kinds[searchBoxInfo.Kind]).empty()) return; // the kind has no grades
  const int least = kinds[searchBoxInfo.Kind]->Grade_Min, most = kinds[searchBoxInfo.Kind]->Grade_Max;
  searchBoxInfo.Grade += next ? 1 : -1;
  // With grades 2 to 5, next turns 5 into 6 and then 2, and back turns 2 into 1 and then 5.
  if (searchBoxInfo.Grade > most) searchBoxInfo.Grade = least;
  if (searchBoxInfo.Grade < least) searchBoxInfo.Grade = most;
  SearchDataSetting();
}

void MarketSearchBoxes::SortBox() {
  searchBoxInfo.highestFirst = !searchBoxInfo.highestFirst;
  SearchDataSetting();
}

void MarketSearchBoxes::SearchDataSetting() {
  const auto kinds = Kinds();
  if (kinds.empty()) return;
  category->SetText(Text(Categories()[searchBoxInfo.Category]->Category_Name));
  kindLabel->SetText(Text(kinds[searchBoxInfo.Kind]->Category_Name));
  const bool hasGrades = !tree->NodeList(kinds[searchBoxInfo.Kind]).empty();
  grade->SetText(hasGrades ? Text(fmt::format("IDS_Item_Grade_{}", searchBoxInfo.Grade)) : "-");
  sort->SetText(
      Text(searchBoxInfo.highestFirst ? "IDS_Trade_Search_Sort_Sell_Down" : "IDS_Trade_Search_Sort_Sell_Up"));
}

void MarketSearchBoxes::SearchButtonClick() {
  const auto kinds = Kinds();
  if (kinds.empty()) return;
  // For a kind without grades, search for the whole kind.
  const auto grades = tree->NodeList(kinds[searchBoxInfo.Kind]);
  // A row below a kind stands for the grade in its Grade_Min.
  const auto chosen = std::ranges::find(grades, searchBoxInfo.Grade, &TableDataTradeCategory::Grade_Min);
  const auto window = Object().GetAbove<UI_Market>();
  // The order must be set before the search, because CategoryItemSearch reads it from the window's
  // list of orders.
  window->SetOrder(searchBoxInfo.highestFirst ? "IDS_Auction_Dropdown_Price_High"
                                              : "IDS_Auction_Dropdown_Price_Low");
  window->CategoryItemSearch(chosen == grades.end() ? *kinds[searchBoxInfo.Kind] : **chosen);
}
