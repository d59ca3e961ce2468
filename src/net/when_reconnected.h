#pragma once
#include <functional>

// Does that as soon as the player stands in the world with a connection, mostly at once; not if he ends at
// the title. So whoever reads anew what a lost request may have changed isn't lost as well.
void WhenReconnected(std::function<void()> then);

// A request whose answer opens a window, sent while that is open: by `Asked<Again<Request>>()` the answer's
// handler knows that it has only to be filled anew.
template <class Request>
struct Again : Request {
  using Request::Request;
};
