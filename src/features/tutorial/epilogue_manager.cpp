/*
 * Plays an ending of the story over the world and cleans up after it. ShowEpilogue checks the
 * number, and Open makes the page, whose StartEpilogue builds the frame and the ending and starts
 * the controller. The end of the story, a missing asset and the closing of all windows go through
 * the back entry to EndEpilogue, so cleaning up happens in one place.
 */
#include "features/tutorial/epilogue_manager.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/button.h"
#include "engine/widgets/touch_area.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"

COMPONENT(EpilogueController);
COMPONENT(EpilogueManager);

namespace {

const PageOf<EpilogueManager> epilogue(Page::Epilogue, {.path = "Prefabs/OutGame/OutGameEtc/EpilogueManager",
                                                        .disablesChat = true});

} // namespace

void EpilogueController::Describe(Kind<EpilogueController>& kind) {
  kind.Extends<StoryPlayer>();
  kind.Member("_bgmsound", &EpilogueController::_bgmsound);
}

// Stores the title and the callback before Begin, because End calls onEnd without a check.
void EpilogueController::StartEpilogue(Ref<SceneObject> titleObject, std::function<void()> endEvent) {
  _title = titleObject;
  onEnd = std::move(endEvent);
  if (SoundManager::instance && !_bgmsound.empty()) SoundManager::instance->PlayConnection(_bgmsound, true);
  const auto camera = LoadTemplate("Prefabs/OutGame/epilogue01/epilogue01Camera");
  // Without a camera template, the story begins with a null camera.
  Begin(camera ? camera->CopyUnder(Object()) : nullptr);
}

// A missing row gives an empty line.
std::string EpilogueController::LineOf(std::int32_t group, std::int32_t number) const {
  const auto* row = TableManager::instance->tableConversation_Quest.GetData(group, number);
  return row ? row->text : std::string();
}

void EpilogueManager::Describe(Kind<EpilogueManager>& kind) {
  kind.Operation("OnClickSkip", &EpilogueManager::OnClickSkip);
}

void EpilogueManager::Open(EpilogueType type) {
  if (const auto window = epilogue.Make()) window->StartEpilogue(type);
}

void EpilogueManager::StartEpilogue(EpilogueType type) {
  // Held for as long as the ending is shown; EndEpilogue releases it.
  light.emplace();
  // With this entry on the back stack, closing all windows also ends the epilogue. A change of scene closes
  // all windows.
  backEntry.Open(UI_STATE::NONE, {this, &EpilogueManager::EndEpilogue});
  DisableBackKeyWhile(Object());
  const auto frame = LoadTemplate("Prefabs/OutGame/Prologue/UIPrologue");
  const auto asset = LoadTemplate(type == EpilogueType::Type_2 ? "Prefabs/OutGame/epilogue02/epilogue02"
                                                               : "Prefabs/OutGame/epilogue01/epilogue01");
  // The entry is already open here, so closing it also releases the light and destroys the
  // half-built window.
  if (!frame || !asset || !asset->Get<EpilogueController>()) return backEntry.Close();
  const auto shown = frame->CopyUnder(Object());
  // A tap anywhere on the cover does the same as the skip button: it moves the story on and
  // doesn't close the window by itself.
  shown->Find("CommonUI/Cover")->Get<TouchArea>()->click.Add(*this, [this] { OnClickSkip(); });
  shown->Find("CommonUI/SkipButton")->Get<Button>()->click.Add(*this, [this] { OnClickSkip(); });
  const auto title = shown->Find("CommonUI/Title");
  curEpilogue = asset->CopyUnder(Object())->Get<EpilogueController>();
  // Closes the back entry rather than calling EndEpilogue directly, so a finished story ends like
  // one that was closed.
  curEpilogue->StartEpilogue(title, [this] { backEntry.Close(); });
}

void EpilogueManager::EndEpilogue() {
  backEntry.Remove();
  // Brings back the music of the loaded scene, which the ending may have replaced with its own.
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(GlobalUtil::GetApplicationLoaded_SceneBgmName(), true);
  light.reset();
  Object().Destroy();
}

void EpilogueManager::OnClickSkip() {
  // There is no controller until StartEpilogue has copied the ending.
  if (curEpilogue) curEpilogue->NextPlay();
}

void CommonMethod::ShowEpilogue(int number) {
  if (number == 0) return; // most quests have none
  const auto type = static_cast<EpilogueType>(number);
  // The cast accepts any number, so the result is checked here: 3 logs a warning and opens
  // nothing.
  if (type != EpilogueType::Type_1 && type != EpilogueType::Type_2) {
    return LogMgr::LogWarning(LogEnum::Default, "There is no epilogue {}", number);
  }
  EpilogueManager::Open(type);
}
