// The facts behind red dots, as messages and windows tell them to the hub.
#include "core/common_method.h"
#include "core/settings/edition.h"
#include "features/bag/ui_char_equip.h"
#include "features/bag/ui_char_management.h"
#include "features/free_battle/ui_pvp.h"
#include "features/limited_offers/ui_popup_store.h"
#include "features/skills/ui_skill_management.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "net/send_request.h"
#include "net/web/result_records.h"
#include "player/account/friend_data.h"
#include "player/account/unseen_gains.h"
#include "player/records_of.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/shop_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/opening.h"
#include "ui/hub/support_manager.h"

namespace {

constexpr std::int32_t upgradeAtOnceCommand = 69, gradeGuideMinutesVariable = 5124;

} // namespace

void SupportManager::SetNoticeSkillPoint(bool _isNew) {
  const auto window = UI_SkillManagement::instance;
  ThisHero().Of<UnseenGains>().skillPoints = _isNew && !(window && window->IsSkillManagement);
  RefreshRedDot(NoticeType::SKILL);
}

void SupportManager::SetNoticeStatPoint(bool _isNew) {
  ThisHero().Of<UnseenGains>().statPoints = _isNew && !IsKwEdition(); // none are placed there
  RefreshRedDot(NoticeType::SKILL);
  RefreshRedDot(NoticeType::ITEM);
  const auto window = UI_CharManagement::instance;
  if (window && window->IsInventory && window->equipPanel) window->equipPanel->SetNewMark();
}

void SupportManager::SetUpgradeClass(bool _isNew) {
  ThisHero().Of<UnseenGains>().classStep = _isNew;
  if (_isNew && CommandNumber(upgradeAtOnceCommand).value_or(0) > 0)
    SendRequest(Request_JobUpgrade(WorldMap_CM_Protocol::CM_HERO_JOB_UPGRADE));
}

bool SupportManager::GetNoticeSkillPoint() const {
  return ThisHero().Of<UnseenGains>().skillPoints;
}

bool SupportManager::GetNoticeStatPoint() const {
  return ThisHero().Of<UnseenGains>().statPoints;
}

bool SupportManager::IsUpgradeClass() const {
  return ThisHero().Of<UnseenGains>().classStep;
}

void SupportManager::NewMailSetting(bool exists) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetDirty_Post(exists);
}

void SupportManager::AlarmDataStting(const std::vector<std::int32_t>& alarms) {
  const auto has = [&alarms](AlarmType alarm) {
    return std::ranges::count(alarms, static_cast<std::int32_t>(alarm)) > 0;
  };
  NewMailSetting(has(AlarmType::NEW_MESSAGE));
  if (has(AlarmType::FRIEND_APPLY)) SetFriendRequestsExistFromServer(true);
  if (has(AlarmType::FRIEND_ADDED)) SetNewFriend(true);
}

void SupportManager::SetFriendRequestsExistFromServer(bool isExist) {
  FriendData::isFriendRequestsExistFromServer = isExist;
  RefreshRedDot(NoticeType::FRIENDS);
}

void SupportManager::SetNewFriend(bool isNew) {
  FriendData::hasNewFriend = isNew;
  RefreshRedDot(NoticeType::FRIENDS);
}

bool SupportManager::IsExistDirtyFlagInFriends() const {
  return FriendData::isFriendRequestsExistFromServer || FriendData::hasNewFriend;
}

void SupportManager::SetRedDotGradeGuide(bool isVisible) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetDirty_GradeGuide(isVisible);
  if (isVisible) StartRoutine(InActiveRedDotGradeGuide());
}

Routine SupportManager::InActiveRedDotGradeGuide() {
  const auto minutes = FindSystemVariable(gradeGuideMinutesVariable);
  if (!minutes) co_return;
  co_await Seconds(*minutes * 60.0);
  SetRedDotGradeGuide(false);
}

void SupportManager::OnLocalPlayerLevelUp(int nextLevel) {
  const auto shortcuts = UI_Shortcut_MMO::instance;
  for (const auto* row : TableManager::instance->tableDataProductNotice.GetDatas()) {
    if (!row->IsLevelUpProductNotice(nextLevel)) continue;
    showProductNoticeLevel = nextLevel;
    if (!shortcuts) continue;
    shortcuts->ShowProductNotice(true);
    shortcuts->OpenPopupNoticeEvnet(row);
  }
  if (shortcuts) {
    shortcuts->ShowLevelRewardNoticeIcon(nextLevel);
    StartRoutine(UI_Shortcut_MMO::ShowLevelRewardNoticeImage(nextLevel));
  }
  UI_PopupStore::OfferFrom(nextLevel);
}

void SupportManager::ResetShowProductNoticeLevel() {
  showProductNoticeLevel = -1;
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShowProductNotice(true);
}

void SupportManager::OnPvpEventTimeNotice(bool isOn) {
  if (!std::exchange(isPvpEventTime, isOn) && isOn && UI_Pvp::IsUnlocked())
    CommonMethod::CreateEventOpenSystemNotice(Text("IDS_FreeBattle_Message_PopupMsg"));
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShowPvpNotice(isOn);
}
