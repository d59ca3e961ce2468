/*
 * Registers listeners for a sample event and for popup events, sends both kinds on demand, and
 * writes what happens to a journal with frame numbers. The listeners hang on a small tree of
 * states: Shown holds unconditionally, and Opened lies below it and holds while the toggle is on.
 * The same greeting therefore reaches one handler or another of a listener, depending on the
 * toggle. Comparing the frame of a "Posted" line with those of the "hears" lines tells how long
 * the bus kept the event.
 */
#include "app/showrooms/event_showroom.h"

#include <fmt/ranges.h>

#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "core/events/notices.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/toggle.h"
#include "ui/popups/questions.h"
#include "ui/popups/stage_popups.h"

COMPONENT(EventShowroom);

using enum eEventMainKey;

namespace {

enum State { Shown, Opened };
constexpr int greeting = 0; // second part of the key by which the event bus knows the sample event
constexpr std::size_t mostLines = 21;

const int tree = EventOwner<EventShowroom>();

EventManager& Bus() {
  return EventManager::instance();
}

} // namespace

void EventShowroom::Describe(Kind<EventShowroom>& kind) {
  kind.Widget("Posters/Open", &EventShowroom::isOpen);
  kind.Widget("Journal/Lines", &EventShowroom::journal);
  kind.Operation("OnPost", &EventShowroom::OnPost);
  kind.Operation("OnAtOnce", &EventShowroom::OnAtOnce);
  kind.Operation("OnTooltip", &EventShowroom::OnTooltip);
  kind.Operation("OnMessage", &EventShowroom::OnMessage);
  kind.Operation("OnVictory", &EventShowroom::OnVictory);
}

void EventShowroom::OnCreate() {
  // The states must exist before the listeners, which refer to them by tree and state.
  Bus().CreateEventState(tree, Shown, Shown, Object(), [] { return true; });
  Bus().CreateEventState(tree, Opened, Shown, Object(), [this] { return isOpen->On(); });
  ListenToGreetings();
  ListenToPopups();
}

void EventShowroom::OnDestroy() {
  // The condition of Opened and the handlers capture `this`, so the bus must drop the tree before
  // the component is gone.
  Bus().ReleaseEventState(tree);
}

void EventShowroom::ListenToGreetings() {
  for (const std::string name : {"A", "B", "C"}) {
    auto& listener = Bus().CreateEventObject(EMK_GLOBAL, greeting, Object());
    // A listener gets two handlers for the same state: this one for when Opened holds, and the one
    // registered with `false` for when it doesn't. With the toggle off, "hello" yields "A is
    // closed" and likewise for B and C. The name is captured by value because the handlers outlive
    // the loop.
    listener.SetEventFunc(tree, Opened, [this, name](EventParam& event) {
      Note(name + " hears " + event.param.As<std::string>());
    });
    listener.SetEventFunc(tree, Opened, [this, name](EventParam&) { Note(name + " is closed"); }, false);
  }
}

void EventShowroom::ListenToPopups() {
  const auto on = [this](CommonEvent key, EventManager::EventFunc handler) {
    // These handlers hang on Shown, so the toggle doesn't affect them.
    Bus().CreateEventObject(EMK_COMMON_UI, key, Object()).SetEventFunc(tree, Shown, std::move(handler));
  };
  on(CommonEvent::OpenTooltip,
     [this](EventParam& event) { Note("Tooltip: " + event.param.As<std::string>()); });
  on(CommonEvent::OpenTitlePopupOneBtn, [this](EventParam& event) {
    // The cast to a reference throws std::bad_cast if an event with this key carries another kind
    // of parameters.
    const auto& popup = dynamic_cast<EventParamTitlePopupOneBtn&>(event);
    Note(fmt::format("Popup {}: {} ({})", popup.title, popup.param.As<std::string>(), popup.label_button));
  });
  on(CommonEvent::OpenPopup_Victory,
     [](EventParam& event) { dynamic_cast<EventParamPopupVictory&>(event).onConfirmMethod(); });
  on(CommonEvent::OpenControllInputLimitation,
     [this](EventParam& event) { Note(fmt::format("Cover with alpha {}", event.param.As<float>())); });
}

void EventShowroom::OnPost() {
  Bus().PostEvent(EMK_GLOBAL, greeting, "hello");
  Note("Posted hello");
}

void EventShowroom::OnAtOnce() {
  // The listeners run within this call, so their lines stand above "Ran hurry". After OnPost,
  // "Posted hello" comes first.
  Bus().ExcuteEvent(EMK_GLOBAL, greeting, "hurry");
  Note("Ran hurry");
}

void EventShowroom::OnTooltip() {
  CommonMethod::CreateEventOpenTooltip("Your bag is full.");
}

void EventShowroom::OnMessage() {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = "Notice", .text = "The gate is open.", .yes = "Enter"});
}

// Shows a victory, and posts another event in its handler. The event bus sends such events in its next pass.
void EventShowroom::OnVictory() {
  CommonMethod::CreateEventOpenPopupVictory([this] {
    Note("Victory");
    CommonMethod::CreateEventOpenTooltip("Well done!");
  });
}

void EventShowroom::Note(const std::string& line) {
  lines.push_back(fmt::format("[8FA3C7]Frame {}[-]  {}\n", Time().frame, line));
  // The 22nd line pushes out the oldest, so 21 remain. Each line ends with its own line break,
  // hence the empty separator in the join below.
  if (lines.size() > mostLines) lines.pop_front();
  journal->SetText(fmt::format("{}", fmt::join(lines, "")));
}
