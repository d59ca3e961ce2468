/*
 * Connects windows with in-game events: handlers are registered for the window through
 * OnInGameEvent, and button clicks are posted as events.
 */
#include "stage/windows/stage_window.h"

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "ui/widgets/ngui_container.h"
#include "ui/widgets/ui_utility.h"

void StageWindow::Listen(InGameEvent event, EventManager::EventFunc handler) {
  OnInGameEvent(*this, event, std::move(handler));
}

void StageWindow::HideOn(InGameEvent close) {
  // GameInitialize is added so that a window left open doesn't last into the next stage.
  for (const InGameEvent event : {InGameEvent::GameInitialize, close})
    Listen(event, [this](EventParam&) { Hide(); });
  Hide();
}

Ref<Button> StageWindow::BindButton(std::string_view path, InGameEvent raised) const {
  const Ref<SceneObject> object = NGUIContainer::FindTransform(Object(), path);
  const Ref<Button> button = object ? object->Get<Button>() : nullptr;
  // A layout without this object or its Button binds nothing, and the caller gets null.
  if (button) button->click.Add([raised] { PostInGameEvent(raised); });
  return button;
}

void StageWindow::SetLabel(std::string_view path, std::string_view text) const {
  if (const auto label = FindWidget<Label>(Object(), path)) label->SetText(text);
}
