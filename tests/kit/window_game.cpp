/*
 * Builds a hub or window scene from prefabs and reads back what it shows. StartWindows runs
 * StartHub first and then adds the event system, the common root and finished tutorials. The
 * remaining functions look objects up in the running scene, so a start function must have run
 * before them.
 */
#include "kit/window_game.h"

#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "features/tutorial/tutorial_manager.h"
#include "ui/hub/ui_popup_exit.h"

namespace {

void Make(const std::string& name) {
  LoadTemplate("Prefabs/DontDestroy/" + name)->Copy()->name = name;
}

} // namespace

SupportManager& StartHub() {
  Make("TableManager");
  Make("SupportManager");
  return *SupportManager::instance;
}

SupportManager& StartWindows() {
  StartHub();
  Make("EventSystem");
  Make("UIRootCommon");
  HeadlessGame::Frame(2);
  // Without this, first visits would start conversations. A server can still ask for them.
  if (const auto teacher = TutorialManager::instance)
    teacher->InitDungeonTutorialInfo({{200, true}, {201, true}, {202, true}, {203, true}, {204, true}});
  return *SupportManager::instance;
}

std::string TextAt(std::string_view path) {
  const Ref<SceneObject> object = FindShown(path);
  const Ref<Label> label = object ? object->GetBelow<Label>() : nullptr;
  return label ? label->ShownText() : "";
}

bool IsShown(std::string_view path) {
  return FindShown(path) != nullptr;
}

EXIT_POPUP_TYPE ShownExitPopup() {
  const auto popup = UI_PopupExit::instance;
  return popup ? popup->currType : EXIT_POPUP_TYPE::NONE;
}

EXIT_POPUP_TYPE TakeExitPopup() {
  // The type must be read while the popup still exists, because ShownExitPopup takes it from the
  // live instance, which the next line destroys.
  const EXIT_POPUP_TYPE shown = ShownExitPopup();
  if (UI_PopupExit::instance) UI_PopupExit::instance->Object().DestroyNow();
  return shown;
}
