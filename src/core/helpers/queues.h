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

// What has waited longest in a pool, or none. What was destroyed meanwhile is passed over.
inline Ref<SceneObject> TakeIdle(std::deque<Ref<SceneObject>>& idle) {
  while (!idle.empty()) {
    if (const auto oldest = TakeOldest(idle); oldest && !oldest->Leaving()) return oldest;
  }
  return {};
}
