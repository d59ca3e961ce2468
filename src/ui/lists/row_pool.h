#pragma once
#include <string_view>

#include "engine/scene/assets.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/forget_clicks.h"

// The rows of a short list, as a field of its window. They are made as they are needed, used again, and
// hidden when there is nothing for them to show. Longer lists recycle their rows: UI_ScrollView.
//   rows.Fill(members, "Prefabs/…/MemberRow", *grid, [](UI_MemberRow& row, const Member& member) { … });
template <class Row>
class RowPool {
 public:
  // `fill` gets a row that still shows another record, so it sets all that the row has, what is off as well
  // as what is on. A row that can be touched keeps its record's id, never its number in the list.
  void Fill(const auto& records, std::string_view pattern, SceneObject& parent, const auto& fill) {
    std::size_t used = 0;
    for (const auto& record : records) {
      if (used == rows.size() && !Make(pattern, parent)) break;
      Row& row = *rows[used++];
      row.Object().SetActive(true);
      fill(row, record);
    }
    for (std::size_t i = used; i < rows.size(); ++i) rows[i]->Object().SetActive(false);
    if (std::exchange(shown, used) != used) ForgetClicks(parent); // the rows have moved under a finger
    if (const auto layout = parent.Get<ChildLayout>()) layout->Reposition();
  }

  std::size_t Count() const { return shown; }
  Row& operator[](std::size_t index) const { return *rows[index]; }

 private:
  bool Make(std::string_view pattern, SceneObject& parent) {
    const auto made = LoadTemplate(pattern);
    if (made) rows.push_back(made->CopyUnder(parent, SceneObject::Place::Zero)->template Get<Row>());
    return made != nullptr;
  }

  std::vector<Ref<Row>> rows;
  std::size_t shown = 0;
};
