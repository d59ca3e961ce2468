#pragma once
#include "core/events/callbacks.h"
#include "engine/scene/component.h"

// What a popup's button does for the window that asked; nothing once that is gone. A question keeps what it
// is about, by id: what is chosen, or stands in a row, may have changed by the time it is answered.
//   AnswerTo(*this, [this, id = item->GetID()] { Sell(id); })
inline VoidVoidDelegate AnswerTo(Ref<Component> asker, VoidVoidDelegate answer) {
  return [asker, answer = std::move(answer)] {
    if (asker) answer();
  };
}
