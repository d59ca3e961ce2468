#include "features/notices/begining_notice_manager.h"

#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "core/helpers/copy_of.h"
#include "core/helpers/scene_name.h"
#include "features/notices/auto_quest_question.h"
#include "features/notices/ui_season_reward_popuop.h"
#include "features/shop/product_notice.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/system_values.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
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

bool IsSwitchedOn(DailyNotice notice) {
  constexpr std::int32_t dailyNoticesCommand = 76;
  return CommandNumber(dailyNoticesCommand, notice) != 0;
}

bool IsDue(DailyNotice notice) {
  const auto& account = UserInfo::instance().data;
  return account && account->firstLogin && IsSwitchedOn(notice);
}

// Stores whether a day has begun since the client's start whose notices the player hasn't seen.
struct NewDay {
  bool isUnseen = false;
};

bool ShowUpdate() {
  CommonMethod::CreateEventOpenFirstUpdate();
  return true;
}

bool OpenAttendance() {
  CommonMethod::CreateEventOpenAttendance();
  return true;
}

bool ShowAttendance() {
  if (auto& account = UserInfo::instance().data; !account) account = std::make_shared<RES_INIT>();
  return IsDue(attendance) && OpenAttendance();
}

bool OpenEventBoard() {
  CommonMethod::CreateEventOpenEventBoard();
  return true;
}

bool ShowEventBoard() {
  return IsDue(eventBoard) && OpenEventBoard();
}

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

void BeginingNoticeManager::NoteNewDay() {
  if (instance) return;
  ThisAccount().Of<NewDay>().isUnseen = !IsOpen(Page::Attendance); // the open calendar shows the new day
  NoteReward();
}

void BeginingNoticeManager::NoteReward() {
  if (!instance && NoticeManager::instance) NoticeManager::instance->StartRoutine(ShowWhenFree());
}

Routine BeginingNoticeManager::ShowWhenFree() {
  co_await Until([] { return !instance && MayAdvertise(); });
  const auto object = CopyOf("prefabs/dontdestroy/BeginingNoticeManager");
  const auto manager = object ? object->Get<BeginingNoticeManager>() : nullptr;
  if (!manager) co_return;
  // `firstLogin` doesn't help here: the server clears it when the hero comes to the next place.
  const bool isNewDay = std::exchange(ThisAccount().Of<NewDay>().isUnseen, false);
  manager->queueEvent = {ShowSeasonReward, ShowTutorial};
  if (isNewDay && IsSwitchedOn(eventBoard)) manager->queueEvent.push_front(OpenEventBoard);
  if (isNewDay && IsSwitchedOn(attendance)) manager->queueEvent.push_front(OpenAttendance);
  manager->OnSceneLoaded(ActiveScene());
}

void BeginingNoticeManager::OnDestroy() {
  EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_BEGINING_NOTICE);
  EventManager::instance().ReleaseEventState(EventOwner<BeginingNoticeManager>());
}

void BeginingNoticeManager::ImplementNotice() {
  if (!showsNotices) return;
  for (bool shown = false; !shown && !queueEvent.empty();) {
    const auto step = queueEvent.front();
    queueEvent.pop_front();
    shown = step();
  }
  if (queueEvent.empty()) Object().Destroy();
}
