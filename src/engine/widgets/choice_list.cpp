/*
 * Shows the chosen entry as a caption and opens a list of rows below it when clicked. `opened`
 * holds the list object while it is open and is null otherwise. The rows, a touch elsewhere, a
 * second click and new entries all close it through Close, which also switches off the back key.
 * Choose and SetEntries update the caption before they call the listeners, and only call them if
 * the choice has changed.
 */
#include "engine/widgets/choice_list.h"

#include <algorithm>

#include "engine/host/input.h"
#include "engine/widgets/edge_anchor.h"
#include "engine/widgets/key_listener.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"

COMPONENT(ChoiceList);

namespace {

// Above all other panels.
constexpr int listDepth = 10000;

} // namespace

void ChoiceList::Describe(Kind<ChoiceList>& kind) {
  kind.Extends<Control>();
  kind.Name("choice");
  kind.Member("entries", &ChoiceList::entries);
  kind.Member("chosen", &ChoiceList::chosen);
  kind.Member("change", &ChoiceList::change);
}

void ChoiceList::AddParts() {
  if (!Object().Get<Widget>()) Object().Add<Sprite>().SetName("common/field");
  Object().GetOrAdd<TouchArea>();
  Caption(Object());
  // Keeps an arrow that is already there, so a second call doesn't add another.
  if (Object().Find("Arrow")) return;
  Sprite& arrow = AddSpriteBelow(Object(), "Arrow", "common/arrow");
  arrow.SetSize({16, 16});
  arrow.Object().SetLocalEuler({0, 0, -90});
  arrow.Object().Add<EdgeAnchor>().right = 10;
}

void ChoiceList::SetEntries(std::vector<std::string> newEntries) {
  // Must be a copy: Chosen returns a reference, which may point into the entries replaced below.
  const std::string before = Chosen();
  entries = std::move(newEntries);
  const bool isKept = std::ranges::find(entries, before) != entries.end();
  // If "b" was chosen, the new entries "a, b" keep it, but "x, y" select "x". Without entries, the
  // choice is empty.
  chosen = isKept ? before : entries.empty() ? "" : entries.front();
  // An open list would still show the old entries.
  Close();
  Show();
  if (chosen != before) CallListeners();
}

void ChoiceList::Choose(std::string_view entry) {
  Close();
  if (entry == Chosen()) return;
  chosen = entry;
  Show();
  CallListeners();
}

void ChoiceList::CallListeners() {
  // Has a name so that it lives until the end of the function, and thus while the listeners run.
  const AsCurrentControl current(Object());
  change.Run();
}

// An empty choice stands for the first entry. Choosing that entry explicitly is therefore no
// change and calls no listener.
const std::string& ChoiceList::Chosen() const {
  return chosen.empty() && !entries.empty() ? entries.front() : chosen;
}

void ChoiceList::Show() {
  Caption(Object()).SetText(Chosen());
}

void ChoiceList::OnClick() {
  if (!Enabled()) return;
  if (whenClicked) whenClicked(*this);
  opened ? Close() : Open();
}

void ChoiceList::Open() {
  ListenForBackKey(true);
  // Needs the widget that AddParts ensures, because the rows take their size from it.
  const Rect rect = Object().Get<Widget>()->LocalRect();
  const Vec2 row(rect.width, rect.height);
  opened = NewObject("List", Object());
  opened->Add<Panel>().SetDepth(listDepth);
  Sprite& back = opened->Add<Sprite>();
  back.SetName("common/panel");
  // The middle of the upper edge is the origin, so the list hangs from the lower edge of the
  // control.
  back.pivot = {0.5f, 1};
  back.SetSize({row.x, row.y * static_cast<float>(entries.size())});
  opened->SetLocalPosition({rect.Center().x, rect.y, 0});
  for (std::size_t i = 0; i < entries.size(); ++i) {
    // Rows are placed by their middle. With a height of 40, they are at -20, -60 and -100, on a
    // background 120 high.
    AddRow(*opened, entries[i], row, -row.y * (static_cast<float>(i) + 0.5f));
  }
}

void ChoiceList::AddRow(SceneObject& list, const std::string& entry, Vec2 size, float y) {
  SceneObject& row = NewObject(entry, list);
  row.SetLocalPosition({0, y, 0});
  row.Add<Widget>().SetSize(size);
  // Captures a copy of the entry, because `entries` may change before the click.
  row.Add<TouchArea>().click.Add(*this, [this, entry] {
    if (whenClicked) whenClicked(*this);
    Choose(entry);
  });
  Caption(row).SetText(entry);
}

// Closes the list if the player touches anything else.
void ChoiceList::OnFrame() {
  for (const Touch& touch : Touches()) {
    // Checks `opened` for each touch, since an earlier one in the same frame may have closed the
    // list.
    if (!opened || touch.phase != TouchPhase::Began) continue;
    // A touch on a row must not close the list here, or the row would be gone before its click.
    if (!touch.over || !touch.over->Object().IsBelow(Object())) Close();
  }
}

void ChoiceList::Close() {
  // Callers needn't know whether the list is open.
  if (!opened) return;
  opened->Destroy();
  opened = nullptr;
  ListenForBackKey(false);
}

// Lets the back key close the list, but not the window behind it.
void ChoiceList::ListenForBackKey(bool on) {
  // The listener is created at the first use and then stays on the object, where it is only
  // switched on and off.
  TapKey& key = Object().GetOrAdd<TapKey>();
  key.stroke = "escape";
  key.SetEnabled(on);
}
