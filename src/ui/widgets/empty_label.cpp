#include "ui/widgets/empty_label.h"

#include <algorithm>

#include "engine/widgets/label.h"

COMPONENT(EmptyLabel);

void EmptyLabel::OnLateFrame() {
  bool isEmpty = true;
  for (std::size_t i = 0; rows && i < rows->ChildCount(); ++i) isEmpty = isEmpty && !rows->Child(i).Active();
  if (const auto label = Object().Get<Label>(); label->Enabled() != isEmpty) label->SetEnabled(isEmpty);
}
