/*
 * Fills a scrolling list with consecutive numbers, which its reused rows write as text.
 */
#include "app/showrooms/number_list.h"

#include <numeric>

#include "engine/widgets/label.h"

COMPONENT(NumberRow);
COMPONENT(NumberList);

void NumberRow::Describe(Kind<NumberRow>& kind) {
  kind.Widget("Number", &NumberRow::label);
}

void NumberRow::SetScrollItem(const int& number) {
  label->SetText(std::to_string(number));
}

void NumberList::Count(int count) {
  std::vector<int> numbers(count);
  // Count(3) gives 0, 1 and 2. Zero gives an empty list, and `count` must not be negative.
  std::iota(numbers.begin(), numbers.end(), 0);
  SetListInfo(std::move(numbers));
}
