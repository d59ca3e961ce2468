/*
 * Keeps a queue of functions that each try to open one notice. ImplementNotice moves the queue on
 * when a scene outside _lst_scene has loaded and when the ImplementNextBeginingNotice event
 * arrives. It skips steps that return false and stops at the first that returns true, so such a
 * step relies on its notice to request the next one.
 */
#include "features/notices/begining_notice_manager.h"

#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "core/helpers/scene_name.h"
#include "features/notices/auto_quest_question.h"
#include "features/notices/ui_season_reward_popuop.h"
#include "player/account/user_info.h"
#include "tables/system_values.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/quest_popups.h"

COMPONENT(BeginingNoticeManager);

namespace {

// Scenes in which the notices don't start.
constexpr std::string_view _lst_scene[] = {SceneName::GAME_OPTION, SceneName::LOGIN,
                                           SceneName::LOADING,     SceneName::LOADING_2,
                                           SceneName::TUTORIAL,    SceneName::CHARACTER_SELECT,
                                           SceneName::PROLOGUE,    SceneName::LOBBY};

// Notices of the day's first sign-in. The value is the index of the notice's switch in the client command.
enum DailyNotice { attendance, eventBoard };

bool IsDue(DailyNotice notice) {
  constexpr std::int32_t dailyNoticesCommand = 76;
  const auto& account = UserInfo::instance().data;
  return account && account->firstLogin && CommandNumber(dailyNoticesCommand, notice) != 0;
}

bool ShowUpdate() {
  CommonMethod::CreateEventOpenFirstUpdate();
  return true;
}

bool ShowAttendance() {
  if (auto& account = UserInfo::instance().data; !account) account = std::make_shared<RES_INIT>();
  if (!IsDue(attendance)) return false;
  CommonMethod::CreateEventOpenAttendance();
  return true;
}

bool ShowEventBoard() {
  if (!IsDue(eventBoard)) return false;
  CommonMethod::CreateEventOpenEventBoard();
  return true;
}

// Returns true even without a reward, because Open then requests the next notice by itself. With
// false, the queue would move on twice.
bool ShowSeasonReward() {
  UI_SeasonRewardPopuop::Open();
  return true;
}

bool ShowTutorial() {
  CommonMethod::CreateEventOpenExceptionTutorial();
  return true;
}

} // namespace

void BeginingNoticeManager::Describe(Kind<BeginingNoticeManager>& kind) {
  kind.Widget("Sprite", &BeginingNoticeManager::backdrop);
}

void BeginingNoticeManager::OnCreate() {
  instance = *this;
  backdrop->SetActive(false);
  queueEvent = {ShowUpdate,         ShowAttendance,   ShowEventBoard,
                AskAboutAutoQuests, ShowSeasonReward, ShowTutorial};
  OnEvent(*this, eEventMainKey::EMK_BEGINING_NOTICE, BeginingNoticeEvent::ImplementNextBeginingNotice,
          [this](EventParam&) { ImplementNotice(); });
  Object().SurviveSceneChanges();
}

void BeginingNoticeManager::OnSceneLoaded(const std::string& scene) {
  if (std::ranges::count(_lst_scene, scene) > 0) return;
  showsNotices = true;
  backdrop->SetActive(true);
  ImplementNotice();
}

void BeginingNoticeManager::OnDestroy() {
  EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_BEGINING_NOTICE);
  EventManager::instance().ReleaseEventState(EventOwner<BeginingNoticeManager>());
}

void BeginingNoticeManager::ImplementNotice() {
  // A request may arrive before the first suitable scene has loaded, and it must not start the
  // queue.
  if (!showsNotices) return;
  for (bool shown = false; !shown && !queueEvent.empty();) {
    const auto step = queueEvent.front();
    // Takes the step out before running it, so that a step that leads back here finds the next one
    // in front and isn't repeated.
    queueEvent.pop_front();
    shown = step();
  }
  // The queue is already empty when the last step has just opened its notice, so the manager
  // doesn't wait for that notice to close.
  if (queueEvent.empty()) Object().Destroy();
}
