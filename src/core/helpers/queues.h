#pragma once
#include <deque>

#include "engine/scene/object.h"

// The queue must not be empty.
template <class Item>
Item TakeOldest(std::deque<Item>& queue) {
  Item oldest = std::move(queue.front());
  queue.pop_front();
  return oldest;
}

// Returns the object that has been in the pool for the longest time, or null if the pool is empty. Skips
// objects that have been destroyed.
inline Ref<SceneObject> TakeIdle(std::deque<Ref<SceneObject>>& idle) {
  while (!idle.empty()) {
    if (const auto oldest = TakeOldest(idle); oldest && !oldest->Leaving()) return oldest;
  }
  return {};
}
