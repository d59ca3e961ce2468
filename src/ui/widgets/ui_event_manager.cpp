/*
 * Callbacks register under a key, and events wait in a queue until Update passes each argument to
 * its key's callbacks, in order of registration.
 */
#include "ui/widgets/ui_event_manager.h"

UI_EventManager& UI_EventManager::instance() {
  static UI_EventManager manager;
  return manager;
}

int UI_EventManager::RegisterEvent(int key, Callback callback) {
  chains[key][++lastNumber] = std::move(callback);
  return lastNumber;
}

void UI_EventManager::UnRegisterEvent(int key, int number) {
  chains[key].erase(number);
  if (chains[key].empty()) chains.erase(key);
}

void UI_EventManager::CreateEvent(int key, Value argument) {
  queue.emplace_back(key, std::move(argument));
}

void UI_EventManager::Update() {
  // The queue is emptied before the callbacks run, so an event that a callback creates waits for
  // the next Update.
  for (const auto& [key, argument] : std::exchange(queue, {})) {
    if (!chains.contains(key)) continue;
    const auto chain = chains[key]; // a copy: callbacks may change it
    for (const auto& [number, callback] : chain) callback(argument);
  }
}
