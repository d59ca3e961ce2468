#pragma once
#include <functional>

// Calls `then` as soon as the player is connected and in the game world, usually at once. Doesn't call it if
// he ends at the title. Use it to read data again after a lost request.
void WhenReconnected(std::function<void()> then);

// Request of an open window whose answer usually opens that window. The answer's handler checks
// `Asked<Again<Request>>()`, and then only refreshes the window.
template <class Request>
struct Again : Request {
  using Request::Request;
};
