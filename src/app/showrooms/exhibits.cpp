/*
 * Creates the shared objects that common windows rely on, and turns a template button into
 * labelled, clickable copies.
 */
#include "app/showrooms/exhibits.h"

#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "ui/hub/support_manager.h"

void StartCommonWindows() {
  if (!GameOption::instance) NewObject("GameOption").Add<GameOption>();
  // SupportManager is the last one created below, so its presence means that the others were made
  // too.
  if (SupportManager::instance) return;
  for (const std::string name : {"TableManager", "EventSystem", "UIRootCommon", "SupportManager"})
    LoadTemplate("Prefabs/DontDestroy/" + name)->Copy();
}

void AddExhibit(SceneObject& button, SceneObject& shelf, std::string_view name, std::function<void()> open) {
  const Ref<SceneObject> made = button.CopyUnder(shelf);
  made->name = name;
  made->Get<Button>()->SetText(name);
  made->Get<Button>()->click.Add(std::move(open));
  // Lets the template itself stay inactive and hidden.
  made->SetActive(true);
}
