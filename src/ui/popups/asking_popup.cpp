#include "ui/popups/asking_popup.h"

#include <algorithm>

#include "core/events/event_params.h"
#include "engine/base/game_time.h"
#include "engine/widgets/tap_guard.h"
#include "ui/popups/alerts.h"

// Two questions with the same text may be about different things. But nobody needs to read the same note
// twice.
bool AskingPopup::Question::IsRenewedBy(const Question& next) const {
  if (!name.empty() || !next.name.empty()) return name == next.name;
  return isNote && next.isNote && text == next.text;
}

// Returns true if another tap has caused the same question before the player could see this one. Routines may
// ask much later, and then mean something else.
bool AskingPopup::Topic::IsRepeatedBy(const Topic& next) const {
  constexpr double impatience = 10; // seconds between the taps, and between the questions
  const bool areTwoTaps = cause.number > 0 && next.cause.number > 0 && cause.number != next.cause.number;
  return areTwoTaps && name == next.name && text == next.text && next.cause.at <= shownAt &&
         std::abs(next.cause.at - cause.at) < impatience && Time().unscaledTime - shownAt < impatience;
}

void AskingPopup::Question::EndWithoutAnswer() const {
  if (const VoidVoidDelegate& end = outcome ? outcome : otherwise) end();
}

void AskingPopup::Ask(const EventParamQuestion& asked, VoidVoidDelegate show) {
  Question next{{asked.name, TextOf(asked), asked.cause},
                asked.otherwise,
                asked.outcome,
                std::move(show),
                asked.backKey,
                asked.isNote};
  const auto earlier =
      std::ranges::find_if(questions, [&next](const Question& open) { return open.IsRenewedBy(next); });
  if (earlier == questions.end()) {
    const auto isRepeated = [&next](const Topic& other) { return other.IsRepeatedBy(next); };
    if (!next.outcome && (isRepeated(lastShown) || std::ranges::any_of(questions, isRepeated)))
      return next.EndWithoutAnswer();
    questions.push_back(std::move(next));
    if (questions.size() == 1) ShowFirst(false);
  } else {
    *earlier = std::move(next);
    if (earlier == questions.begin()) ShowFirst(false);
  }
}

void AskingPopup::ShowFirst(bool hasWaited) {
  Object().Get<TapGuard>()->isNeverAsked = hasWaited; // then the last tap was for the question before
  questions.front().shownAt = Time().unscaledTime;
  lastShown = questions.front();
  const VoidVoidDelegate show = questions.front().show;
  show();
}

void AskingPopup::StackQuestion(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent) {
  const Question& open = questions.front();
  const bool needsTap = open.backKey == BackKey::AsksForTap;
  const EventDelegate byBackKey = needsTap ? EventDelegate(this, &AskingPopup::AskForTap) : closeEvent;
  const Stays stays = needsTap || open.backKey == BackKey::SaysNo ? Stays::InItsScene : Stays::Never;
  stack = [=, this] {
    Stack(state, byBackKey, subcloseEvent, {.dropped = {this, &AskingPopup::Drop}, .stays = stays});
  };
  stack();
}

// The back key has removed the question's entry.
void AskingPopup::AskForTap() {
  stack();
  ShowTooltipText("IDS_Popup_Choose");
}

void AskingPopup::End(VoidVoidDelegate answer, bool isYes) {
  if (questions.empty()) return;
  const Question ended = std::move(questions.front());
  questions.pop_front();
  Close(); // first, because the answer may ask the next question
  if (answer && !ended.outcome) answer();
  if (!isYes || ended.outcome) ended.EndWithoutAnswer();
  if (!Object().Active() && !questions.empty()) ShowFirst(true);
}

void AskingPopup::EventClosePopup(const EventParam& named) {
  const std::string name = TextOf(named);
  if (name.empty()) {
    const auto all = std::exchange(questions, {});
    lastShown = {};
    Close();
    for (const Question& question : all) question.EndWithoutAnswer();
    return;
  }
  const auto found = std::ranges::find(questions, name, &Question::name);
  if (found == questions.end()) return;
  found->otherwise = found->outcome = {};
  if (found == questions.begin()) return Drop();
  questions.erase(found);
}
