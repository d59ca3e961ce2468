#include "ui/popups/asking_popup.h"

#include <algorithm>

#include "core/events/event_params.h"
#include "engine/widgets/tap_guard.h"

void AskingPopup::Ask(const EventParamQuestion& asked, VoidVoidDelegate show) {
  Question next{asked.name, asked.otherwise, std::move(show), asked.waits};
  const auto earlier =
      asked.name.empty() ? questions.end() : std::ranges::find(questions, asked.name, &Question::name);
  if (earlier == questions.end()) {
    questions.push_back(std::move(next));
    if (questions.size() == 1) ShowFirst(false);
  } else {
    *earlier = std::move(next);
    if (earlier == questions.begin()) ShowFirst(false);
  }
}

void AskingPopup::ShowFirst(bool hasWaited) {
  Object().Get<TapGuard>()->isNeverAsked = hasWaited; // then the last tap was for the question before
  const VoidVoidDelegate show = questions.front().show;
  show();
}

void AskingPopup::StackQuestion(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent) {
  const Stays stays = questions.front().waits ? Stays::InItsScene : Stays::Never;
  Stack(state, std::move(closeEvent), std::move(subcloseEvent),
        {.dropped = {this, &AskingPopup::Drop}, .stays = stays});
}

void AskingPopup::End(VoidVoidDelegate answer, bool isYes) {
  if (questions.empty()) return;
  const Question ended = std::move(questions.front());
  questions.pop_front();
  Close(); // first, because the answer may ask the next question
  if (answer) answer();
  if (!isYes && ended.otherwise) ended.otherwise();
  if (!Object().Active() && !questions.empty()) ShowFirst(true);
}

void AskingPopup::EventClosePopup(const EventParam& named) {
  const std::string name = TextOf(named);
  if (name.empty()) {
    const auto all = std::exchange(questions, {});
    Close();
    for (const Question& question : all) {
      if (question.otherwise) question.otherwise();
    }
    return;
  }
  const auto found = std::ranges::find(questions, name, &Question::name);
  if (found == questions.end()) return;
  found->otherwise = {};
  found == questions.begin() ? Drop() : void(questions.erase(found));
}
