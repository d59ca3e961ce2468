#include "ui/widgets/empty_label.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "net/ask_once.h"
#include "net/game_server.h"

COMPONENT(EmptyLabel);

void EmptyLabel::Describe(Kind<EmptyLabel>& kind) {
  kind.Member("rows", &EmptyLabel::rows);
  kind.Member("label", &EmptyLabel::label);
}

void EmptyLabel::OnEnable() {
  label->SetActive(false);
}

void EmptyLabel::OnLateFrame() {
  bool isEmpty = true;
  for (std::size_t i = 0; rows && i < rows->ChildCount(); ++i) isEmpty = isEmpty && !rows->Child(i).Active();
  // Usual answers come sooner. Hiding a visible label for so short a time would make it flicker.
  constexpr double patience = 0.2;
  const bool isAwaited = GameServer().isDisconnected || IsAnythingAsked(label->Active() ? patience : 0);
  const bool isKnown = isEmpty && !isAwaited;
  if (label->Active() != isKnown) label->SetActive(isKnown);
}
