#pragma once
#include "core/events/callbacks.h"
#include "engine/scene/component.h"

// Wraps the answer to a popup's question. It does nothing if the window that asked is gone. Capture the id of
// what the question is about: the selection or the row may change before the player answers.
//   AnswerTo(*this, [this, id = item->GetID()] { Sell(id); })
inline VoidVoidDelegate AnswerTo(Ref<Component> asker, VoidVoidDelegate answer) {
  return [asker, answer = std::move(answer)] {
    if (asker) answer();
  };
}
