#pragma once
#include <deque>
#include <limits>
#include <string>

#include "core/events/popup_types.h"
#include "engine/base/cause.h"
#include "ui/popups/common_popup.h"

struct EventParamQuestion;

// Base class of popups that ask the player something. A question ends once, by his answer or without one. The
// next question waits until then.
class AskingPopup : public CommonPopup {
 protected:
  // Calls `show`, which fills and opens the popup, as soon as no other question is open. Asking again under
  // the same name replaces the earlier question. Does nothing if the player has only tapped again because the
  // question hadn't opened yet.
  void Ask(const EventParamQuestion& asked, VoidVoidDelegate show);
  // Puts the open question on the back stack.
  void StackQuestion(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent = {});
  // Ends the open question by the player's answer, and opens the next one.
  void End(VoidVoidDelegate answer, bool isYes = false);
  // Ends the question of that name. None of its callbacks run, because the caller has closed it. If the event
  // names no question, the scene ends: then all questions end without an answer.
  void EventClosePopup(const EventParam& named);

 private:
  struct Topic {
    bool IsRepeatedBy(const Topic& next) const;

    std::string name, text;
    Cause cause;
    double shownAt = std::numeric_limits<double>::infinity();
  };
  struct Question : Topic {
    bool IsRenewedBy(const Question& next) const;
    void EndWithoutAnswer() const;

    VoidVoidDelegate otherwise, outcome, show;
    BackKey backKey = BackKey::SaysNo;
    bool isNote = false;
  };

  void Drop() {
    lastShown = {}; // the player hasn't answered it, so he may be asked again
    End({});
  }
  void AskForTap();
  void ShowFirst(bool hasWaited);

  std::deque<Question> questions; // the first one is open
  Topic lastShown; // the player may have answered it already
  VoidVoidDelegate stack; // puts the open question on the back stack again
};
