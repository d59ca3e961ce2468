#include "ui/hub/unanswered.h"

#include <cmath>

#include "engine/base/game_time.h"
#include "engine/base/handlers.h"
#include "engine/host/absence.h"
#include "net/game_server.h"
#include "ui/hub/support_manager.h"
#include "ui/popups/popup.h"

COMPONENT(UnansweredWindows);

void UnansweredWindows::OnFrame() {
  // Without a connection, the hero can't go on anyway, and the player reads later why it has ended.
  if (GameServer().Connection() > 0 && !GameServer().IsConnect()) return;
  // A question that has stopped time costs the player nothing while it waits. An answer may end his run in a
  // stage.
  if (Time().scale == 0) return;
  SupportManager& hub = *SupportManager::instance;
  std::erase_if(openings, [](const auto& known) { return known.first.expired(); });
  for (const auto* stack : {&hub.UI_STACK, &hub.UI_POPUP_STACK}) {
    for (const Entry& entry : *stack) OpeningOf(entry);
  }
  const Entry top = !hub.UI_POPUP_STACK.empty() ? hub.UI_POPUP_STACK.back()
                    : hub.QuestEvent            ? hub.QuestEvent
                    : !hub.UI_STACK.empty()     ? hub.UI_STACK.back()
                                                : nullptr;
  if (!top || top->withoutPlayer.stays == Stays::Always) return;
  const Opening& opening = OpeningOf(top);
  CountDown(top->closeEvent.Target().As<Popup>(), opening.SecondsLeft());
  if (!opening.IsUnanswered()) return;
  NoteUnanswered();
  hub.RemoveEntry(top);
  // The back key answers a question that waits, and always with the answer that costs nothing.
  const EventDelegate& dropped = top->withoutPlayer.dropped;
  RunGuarded("a window that nobody answers",
             [&] { (dropped && !top->Waits() ? dropped : top->closeEvent).Execute(); });
}

void UnansweredWindows::CountDown(Ref<Popup> popup, double left) {
  constexpr double secondsShown = 20;
  const bool endsSoon = popup && left < secondsShown;
  if (counting && !(endsSoon && counting == popup)) std::exchange(counting, {})->ShowTimeLeft(0);
  if (!endsSoon || counting) return;
  popup->ShowTimeLeft(static_cast<int>(std::ceil(left)));
  counting = popup;
}

const Opening& UnansweredWindows::OpeningOf(const Entry& entry) {
  const auto known =
      std::ranges::find_if(openings, [&entry](const auto& other) { return other.first.lock() == entry; });
  return known == openings.end() ? openings.emplace_back(entry, Opening()).second : known->second;
}
