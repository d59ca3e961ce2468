#pragma once
#include <deque>
#include <string>

#include "ui/popups/common_popup.h"

struct EventParamQuestion;

// Base class of popups that ask the player something. A question ends once, by his answer or without one. The
// next question waits until then.
class AskingPopup : public CommonPopup {
 protected:
  // Calls `show`, which fills and opens the popup, as soon as no other question is open. Asking again under
  // the same name replaces the earlier question.
  void Ask(const EventParamQuestion& asked, VoidVoidDelegate show);
  // Puts the open question on the back stack.
  void StackQuestion(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent = {});
  // Ends the open question by the player's answer, and opens the next one.
  void End(VoidVoidDelegate answer, bool isYes = false);
  // Ends the question of that name. None of its callbacks run, because the caller has closed it. If the event
  // names no question, the scene ends: then all questions end without an answer.
  void EventClosePopup(const EventParam& named);

 private:
  struct Question {
    bool IsRenewedBy(const Question& next) const;
    void EndWithoutAnswer() const;

    std::string name, text;
    VoidVoidDelegate otherwise, outcome, show;
    bool waits = false, needsTap = false, isNote = false;
  };

  void Drop() { End({}); }
  void AskForTap();
  void ShowFirst(bool hasWaited);

  std::deque<Question> questions; // the first one is open
  VoidVoidDelegate stack; // puts the open question on the back stack again
};
