/*
 * Prepares what a scene needs around its hero: background music, the quest guide and the removal
 * of the loading covers. The functions share no state of their own and can be called separately.
 */
#include "world/field/scene_setup.h"

#include "core/events/loading.h"
#include "core/global_util.h"
#include "core/helpers/copy_of.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "net/connection_hooks.h"
#include "world/travel/quest_guide.h"

Routine LoadSoundManager() {
  const std::string bgmName(GlobalUtil::GetApplicationLoaded_SceneBgmName());
  if (!SoundManager::instance) CopyOf("Prefabs/ETC/SoundManager");
  // A newly copied manager gets a frame to set its instance, which is therefore checked again
  // below.
  co_await NextFrame();
  if (bgmName.empty()) {
    LogMgr::LogWarning(LogEnum::Default, "No BGMSOUND..... Table no setting bgmname : {}", bgmName);
  } else if (SoundManager::instance) {
    SoundManager::instance->PlayConnection(bgmName, true);
  }
}

void StartQuestGuide(int level) {
  const auto guide = QuestGuide::instance;
  if (!guide) return;
  guide->Reset();
  guide->Init_MMO(level, false);
  guide->Request_QuestInfo({.continuesWalk = true});
}

void LiftCovers() {
  CommonMethod::CreateEventCloseLoading();
  UncoverScene();
}
