#include "ui/hub/page.h"

#include <algorithm>
#include <map>

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/settings/edition.h"
#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "net/ask_once.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"

namespace {

struct Entry {
  PageOptions look;
  void (*open)();
  Ref<SceneObject> window;
  double openedAt = 0;

  bool IsOpen() const { return window && window->Active() && !window->Leaving(); }
};

std::map<Page, Entry>& Pages() {
  static std::map<Page, Entry> pages;
  return pages;
}

// Something that a page may hide while it is open, and the function that hides it.
struct SideEffect {
  bool PageOptions::* option;
  void (*hide)(bool hidden);
};
constexpr SideEffect sideEffects[] = {
    {&PageOptions::disablesChat, [](bool hidden) { HideChat(hidden); }},
    {&PageOptions::hidesJoystick, [](bool hidden) { HideJoystick(hidden); }},
    {&PageOptions::hidesNpcCard,
     [](bool hidden) { PostCommonEvent(CommonEvent::OnoffMakeNPCPush, !hidden); }},
};

} // namespace

// Sits on a page's window. While the window is shown, hides what is in its way. Shows it again afterwards,
// unless another open page hides it too.
class PageSideEffects : public Component {
 public:
  static void Describe(Kind<PageSideEffects>&) {}
  void OnShown(bool shown) override {
    for (const auto& [option, hide] : sideEffects) {
      const auto hidesIt = [option](const auto& page) {
        return page.second.IsOpen() && page.second.look.*option;
      };
      if (look.*option && (shown || std::ranges::none_of(Pages(), hidesIt))) hide(shown);
    }
  }

  PageOptions look;
};
COMPONENT(PageSideEffects);

PageRow::PageRow(Page page, const PageOptions& look, void (*open)()) : page(page) {
  Pages()[page] = {look, open, {}};
}

Ref<SceneObject> PageRow::MakeObject() const {
  const auto& [look, open, window, openedAt] = Pages().at(page);
  // A page without `open` is the server's own notice or a part of the story, which the player would miss.
  if (IsOpen(page) || (open && OpensTooLate())) return {};
  const auto made = CreateWindow(IsKwEdition() ? look.kwPath : look.path);
  if (made) OpenAs(page, *made);
  return made;
}

void OpenAs(Page page, SceneObject& window) {
  Entry& entry = Pages().at(page);
  entry.window = window;
  entry.openedAt = Time().unscaledTime;
  PageSideEffects& effects = window.GetOrAdd<PageSideEffects>();
  effects.look = entry.look;
  effects.OnShown(window.Shown());
}

void Open(Page page) {
  const auto open = Pages().at(page).open;
  open ? open() : LogError("Page {} is one that only the server opens", static_cast<int>(page));
}

bool IsOpen(Page page) {
  return Pages().at(page).IsOpen();
}

bool OpensTooLate() {
  const std::optional<double> asked = AskedAt();
  return asked && std::ranges::any_of(Pages(), [asked](const auto& page) {
           return page.second.IsOpen() && page.second.openedAt > *asked;
         });
}

bool IsAnyPageOpen() {
  return std::ranges::any_of(Pages(), [](const auto& page) { return page.second.IsOpen(); });
}
