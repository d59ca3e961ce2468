#pragma once
#include <concepts>
#include <memory>
#include <vector>

#include "net/ask_once.h"

struct ShowAnswer {
  AskFollowUp<const ReceivePacket&> answered = Nothing; // runs after the message's own handler
  std::vector<WorldMap_SM_Protocol> answers{}; // if the table of messages doesn't list all possible answers
};

// Requests what a window shows, such as the list of the selected tab. Sends the request even if an earlier
// one with the same id is unanswered, because that one may be for another tab. The answer's handler can
// ignore it with `IsAsked` or `Asked`. Until the last answer arrives, the turning ring is shown and no
// EmptyLabel appears. If an answer is lost while the window is shown, the request is sent once more.
void AskToShow(Component& window, const std::shared_ptr<RequestPacket>& request, ShowAnswer show = {});
template <std::derived_from<RequestPacket> Request>
void AskToShow(Component& window, Request request, ShowAnswer show = {}) {
  AskToShow(window, std::make_shared<Request>(std::move(request)), std::move(show));
}
