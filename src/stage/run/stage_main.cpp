/*
 * Sets up a stage's scene and cleans up after it. SetStageInfo picks the stage first, because
 * OnCreate looks up its table row by `stageId` to decide whether a runner is needed. OnCreate then
 * starts the music and copies the stage's event objects, OnStart connects the pause button, and
 * OnDestroy removes the copies. The hooks let other code reach the current Main through `instance`
 * without depending on it.
 */
#include "stage/events/stage_teacher.h"
#include "stage/run/main.h"
#include "ui/hub/hub_hooks.h"

#include "combat/fight_director.h"
#include "core/global_util.h"
#include "core/helpers/copy_of.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/scene/scene.h"
#include "engine/widgets/touch_area.h"
#include "hud/ui_buttons.h"
#include "player/account/played_stage.h"
#include "tables/stage_event_info.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

COMPONENT(Main);

namespace {

constexpr std::int32_t bossCutsceneCommand = 70;

bool HasMode(E_StageEventType type) {
  using enum E_StageEventType;
  constexpr std::array played{STORY, BONUS,  WARRIOR, MACHO,           ARCHER,  SORCERER,
                              GUILD, ORDEAL, PVE,     WAYOFASCETICISM, TUTORIAL};
  return std::ranges::count(played, type) > 0;
}

// Without a Main the request is dropped, and the two hooks below answer false.
const DefineHook pause(CommonMethod::MonsterPause, [](bool pause) {
  if (Main::instance) Main::instance->monster_pause = pause;
});
const DefineHook isPaused(CommonMethod::GetMonsterPause,
                          [] { return Main::instance && Main::instance->monster_pause; });
const DefineHook playsCutScenes(PlaysCutScenes,
                                [] { return Main::instance && Main::instance->isAppearBossCutScene; });

const DefineHook stepSound(StageStepSound, []() -> std::string {
  // The id is checked first because Stage() looks up the row without a check of its own.
  if (!TableManager::instance->stageEventBaseData.CheckStage(Main::stageId)) return "";
  const auto& steps = Main::Stage().setpSound;
  return steps[Random(0, static_cast<int>(steps.size()))];
});

} // namespace

void Main::SetStageInfo(const StageEventInfo& row) {
  stageEventPrefabName = row.prefabName;
  stageId = row.stageID;
  PlayedStage::type = row.stageType;
  mode_type = row.mode_type;
}

void Main::SetStageInfo(std::int32_t stageId) {
  SetStageInfo(TableManager::instance->stageEventBaseData.GetStageEventData(stageId));
}

const StageEventInfo& Main::Stage() {
  return TableManager::instance->stageEventBaseData.GetStageEventData(stageId);
}

void Main::Describe(Kind<Main>& kind) {
  kind.Member("stageEventPrefabName_", &Main::stageEventPrefabName_);
  kind.Member("lst_prefab", &Main::lst_prefab);
}

void Main::OnCreate() {
  instance = *this;
  monster_pause = false;
  // Without a number for this command, the flag keeps its value.
  if (const auto number = CommandNumber(bossCutsceneCommand)) isAppearBossCutScene = *number == 1;
  if (NeedsRunner()) CreateRunner();
  StartRoutine(LoadSound());
  CreateEvents();
}

void Main::OnStart() {
  const auto pause = UI_Buttons::instance ? UI_Buttons::GetEventListener(E_BUTTONS::PAUSE) : nullptr;
  if (pause && !GlobalUtil::GetCheckWorldmap())
    pause->click.Set([main = Ref(*this)] { main->OnClickButtonPause(); });
  if (const auto tutorial = StageTeacher::Running()) tutorial->TutorialSceneLoadEnd();
}

void Main::OnDestroy() {
  // The list is emptied before the loop, so nothing that runs during Destroy finds these objects
  // in it. Entries may have become null by then.
  for (const auto& object : std::exchange(createdObjects, {})) {
    if (object) object->Destroy();
  }
  // Another Main may have registered itself already, and its entry must stay.
  if (instance.Get() == this) instance = nullptr;
}

bool Main::NeedsRunner() {
  const E_StageEventType type = Stage().stageType;
  // Outside the world map the stage type decides. On it, only a guild stage or a running lesson
  // needs a runner.
  if (!GlobalUtil::GetCheckWorldmap()) return HasMode(type);
  return type == E_StageEventType::GUILD || IsLessonRunning();
}

void Main::CreateRunner() {
  // Remove the scene's HUD, because the InGameManager creates another one.
  for (const auto* name : {"UI_Joystick", "UI_joystick", "UI_Joystick_Ordeal"}) {
    if (const auto hud = FindObject(name)) hud->Destroy();
  }
  CopyOf("Prefabs/InGameUIPart/InGameManager");
}

void Main::CreateEvents() {
  // The table's prefab wins over the scene's own. The table gives a full path, while the scene's
  // name is completed here: "A" becomes "Prefabs/New_Stage/A".
  if (!stageEventPrefabName.empty()) {
    createdObjects.push_back(CopyOf(stageEventPrefabName));
  } else if (!stageEventPrefabName_.empty()) {
    createdObjects.push_back(CopyOf("Prefabs/New_Stage/" + stageEventPrefabName_));
  }
  for (const auto& pattern : lst_prefab) {
    // The copy takes over the pattern's name, so it can be found by that name.
    if (pattern) createdObjects.emplace_back(pattern->Copy())->name = pattern->name;
  }
}

Routine Main::LoadSound() {
  if (!SoundManager::instance) CopyOf("Prefabs/ETC/SoundManager");
  // Gives a SoundManager that was just copied a frame to set `instance`, which is used below
  // without a check.
  co_await NextFrame();
  using Music = SoundDefine::ConnectionName;
  SoundManager::instance->PlayConnection(IsLessonRunning() ? Music::BGM_Tutorial : Music::BGM, true);
}
