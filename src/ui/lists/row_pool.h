#pragma once
#include <string_view>

#include "engine/scene/assets.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/forget_clicks.h"

// Rows of a short list, as a field of its window. They are created when they are needed, and reused. Rows
// without a record are hidden. For long lists, use UI_ScrollView.
//   rows.Fill(members, "Prefabs/…/MemberRow", *grid, [](UI_MemberRow& row, const Member& member) { … });
template <class Row>
class RowPool {
 public:
  // `fill` gets a row that may still show another record, so it has to set everything, also what is off. If a
  // row can be touched, store its record's id in it, never its index in the list.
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
