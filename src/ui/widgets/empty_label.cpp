#include "ui/widgets/empty_label.h"

#include <algorithm>

#include "engine/scene/object.h"

COMPONENT(EmptyLabel);

void EmptyLabel::Describe(Kind<EmptyLabel>& kind) {
  kind.Member("rows", &EmptyLabel::rows);
  kind.Widget("Label", &EmptyLabel::label);
}

void EmptyLabel::OnLateFrame() {
  bool isEmpty = true;
  for (std::size_t i = 0; rows && i < rows->ChildCount(); ++i) isEmpty = isEmpty && !rows->Child(i).Active();
  if (label->Active() != isEmpty) label->SetActive(isEmpty);
}
