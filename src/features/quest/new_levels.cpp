// Effects of a new level, wherever the experience came from.
#include "features/quest/new_levels.h"

#include "core/global_util.h"
#include "engine/base/game_time.h"
#include "entry/steps/entry_manager.h"
#include "features/quest/quest_guide_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/notice_manager.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_hero.h"
#include "world/messages/receivers.h"
#include "world/private_lobby/lobby.h"

using Guide = QuestGuideManager;
using enum eDialogType;

namespace {

struct ToldLevel {
  int value = 0; // 0 until the hero's level is known
};

} // namespace

// Announces the new levels, which may be several at once. While the end of a quest is on show, only stores
// the level, because the next quest list may need it.
void Guide::TakeLevel() {
  const int level = UserInfo::instance().GetLevel();
  localPlayer_Level = std::max(localPlayer_Level, level);
  if (auto* hero = WorldHero()) hero->level = level;
  if (RealTime() < levelWaitsUntil) return;
  const int former = std::exchange(ThisHero().Of<ToldLevel>().value, level);
  if (former == 0 || former >= level) return;
  for (int reached = former + 1; reached <= level; ++reached) {
    GuestPalyer_LevelUP(reached);
    Call_UnlockMessage(0, reached);
  }
  if (HasQuestList()) Refresh_LocalPlayerLevel(level); // otherwise, the scene's first quest list does this
  // The new level may have unlocked something.
  if (NoticeManager::instance) NoticeManager::instance->UpdateNewNotice(NoticeType::NONE);
}

void CommonMethod::LocalPlayer_LevelUp(int nextLevel, std::int32_t completedQuestId) {
  const auto guide = Guide::instance;
  if (!guide) return;
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::CENTER_LEVELUP, ONLY_TIME);
  if (completedQuestId > 0) guide->Call_Display_Episode(completedQuestId);
  guide->LevelUP_FX(nextLevel);
  if (completedQuestId != 0) guide->Call_UnlockMessage(completedQuestId, nextLevel);
}

void Guide::Call_UnlockMessage(std::int32_t completeQuestID, int currentLevel) {
  for (const TableDataUnlockMessage* row : TableManager::instance->tableDataUnlockMessage.GetDatas()) {
    if (row->questId != completeQuestID || row->level != currentLevel) continue;
    const std::string text = Text(row->localize_str);
    if (!text.empty())
      AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::ALARM_UNLOCK, ONLY_TIME, text, {}, {}, 0,
                                                  row->eventId);
  }
}

void Guide::LevelUP_FX(int playerLevel) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (auto* hero = WorldHero()) {
    hero->level = playerLevel;
    if (scene != E_SceneType::BASE) ShowLevelUpOn(hero->Figure());
  } else if (scene == E_SceneType::PRIVATELOBBY) {
    if (const auto hero = Lobby::instance ? Lobby::instance->GetPCController() : nullptr)
      ShowLevelUpOn(hero->Object());
  }
}

// Reminds players with a guest login every few levels that their hero could be lost.
void Guide::GuestPalyer_LevelUP(int currentLevel) const {
  constexpr int everySoManyLevels = 5;
  if (EntryManager::IsLoginType(EntryManager::LoginType::Guest) && currentLevel > 0 &&
      currentLevel % everySoManyLevels == 0 && IsCompleteQuest(eQuestIdTutorial::GUEST_LEVEL))
    AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::ALARM_GUEST_LEVELUP, ONLY_TIME);
}
