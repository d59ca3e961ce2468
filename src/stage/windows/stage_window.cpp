#include "stage/windows/stage_window.h"

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "ui/widgets/ngui_container.h"
#include "ui/widgets/ui_utility.h"

void StageWindow::Listen(InGameEvent event, EventManager::EventFunc handler) {
  OnInGameEvent(*this, event, std::move(handler));
}

void StageWindow::HideOn(InGameEvent close) {
  for (const InGameEvent event : {InGameEvent::GameInitialize, close})
    Listen(event, [this](EventParam&) { Hide(); });
  Hide();
}

void StageWindow::BindButton(std::string_view path, InGameEvent raised) {
  if (const Ref<SceneObject> button = NGUIContainer::FindTransform(Object(), path)) {
    button->Get<Button>()->click.Add([this, raised] {
      if (TakesTap()) PostInGameEvent(raised);
    });
  }
}

void StageWindow::SetLabel(std::string_view path, std::string_view text) const {
  if (const auto label = FindWidget<Label>(Object(), path)) label->SetText(text);
}
