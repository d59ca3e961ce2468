// The windows and pages that the shortcut menu opens.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/kind.h"
#include "features/shop/go_shop.h"
#include "features/shortcuts/survey.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/world_map_packet_manager.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_tab.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
#include "ui/menu/menu_guards.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/social_popups.h"
#include "world/windows/ui_world_map.h"

namespace {

using Self = UI_Shortcut_MMO;

// Guard for the buttons whose window needs a hero in the world. Both tests have to pass, and the
// second is skipped if BlockedByPartyMove already refuses.
bool MayOpenWindow() {
  return !BlockedByPartyMove() && GlobalUtil::IsCreateLocalPlayer();
}

bool IsWebAddress(std::string_view address) {
  return address.starts_with("https://") || address.starts_with("http://");
}

} // namespace

// Ties the names that layouts call to the methods. The strings are separate from the methods'
// names, so renaming a method is harmless, but changing a string, even an odd one such as
// OnClicked_Communty, cuts off the layouts that use it.
void UI_Shortcut_MMO::DescribeActions(Kind<UI_Shortcut_MMO>& kind) {
  kind.Operation("OnClickExtend", &Self::OnClickExtend);
  kind.Operation("OnClickPost", &Self::OnClickPost);
  kind.Operation("OnClickEquipment", &Self::OnClickEquipment);
  kind.Operation("OnClickStore", &Self::OnClickStore);
  kind.Operation("OnClickShopEvent", &Self::OnClickShopEvent);
  kind.Operation("OnClickSkillManagement", &Self::OnClickSkillManagement);
  kind.Operation("OnClickTutorialMap", &Self::OnClickTutorialMap);
  kind.Operation("OnClickCostumeShop", &Self::OnClickCostumeShop);
  kind.Operation("OnClickGradeGuide", &Self::OnClickGradeGuide);
  kind.Operation("OnClickBossGuide", &Self::OnClickBossGuide);
  kind.Operation("OnClickGachaInventory", &Self::OnClickGachaInventory);
  kind.Operation("OnClickPopupStore", &Self::OnClickPopupStore);
  kind.Operation("OnClickRestoreItem", &Self::OnClickRestoreItem);
  kind.Operation("OnClickCNRank", &Self::OnClickCNRank);
  kind.Operation("OnClicked_DailyBook", &Self::OnClicked_DailyBook);
  kind.Operation("OnClicked_Event", &Self::OnClicked_Event);
  kind.Operation("OnClicked_Achivements", &Self::OnClicked_Achivements);
  kind.Operation("OnClicked_ADAchivements", &Self::OnClicked_ADAchivements);
  kind.Operation("OnClicked_Package", &Self::OnClicked_Package);
  kind.Operation("OnClicked_Board", &Self::OnClicked_Board);
  kind.Operation("OnClicked_Communty", &Self::OnClicked_Communty);
  kind.Operation("OnClicked_Survey1", &Self::OnClicked_Survey1);
  kind.Operation("OnClicked_Survey2", &Self::OnClicked_Survey2);
  kind.Operation("OnClickVietnamEvent", &Self::OnClickVietnamEvent);
  kind.Operation("OnClickLevelRewardNotice", &Self::OnClickLevelRewardNotice);
  kind.Operation("OnClickPopupNoticeEvent", &Self::OnClickPopupNoticeEvent); // no layout calls this
  kind.Operation("OnClickProductNotice", &Self::OnClickProductNotice);
  kind.Operation("OnClickMyGuild", &Self::OnClickMyGuild);
  kind.Operation("OnClickGuildWar", &Self::OnClickGuildWar);
  kind.Operation("OnClickGuildWarNotice", &Self::OnClickGuildWarNotice);
  kind.Operation("OnClickGuildWarOccupyNotice", &Self::OnClickGuildWarOccupyNotice);
  kind.Operation("OnClickGuildWarParticipation", &Self::OnClickGuildWarParticipation);
  kind.Operation("OnClickGuildAttendance", &Self::OnClickGuildAttendance);
  kind.Operation("OnClickGuildRaid", &Self::OnClickGuildRaid);
  kind.Operation("OnClickPvpNotice", &Self::OnClickPvpNotice);
  kind.Operation("OnClickStory", &Self::OnClickStory);
  kind.Operation("OnClickMine", &Self::OnClickMine);
  kind.Operation("OnClickBossEvent", &Self::OnClickBossEvent);
  kind.Operation("OnClickServerBattle", &Self::OnClickServerBattle);
  kind.Operation("OnClickSpecialMapLeave", &Self::OnClickSpecialMapLeave);
  kind.Operation("ReturnTown", &Self::ReturnTown);
}

void UI_Shortcut_MMO::OnClickExtend() {
  // The categories belong to the world map's window, so without that window the click has no
  // effect.
  if (UI_WorldMap::instance) UI_WorldMap::instance->FadeIN_MainCategory();
}

void UI_Shortcut_MMO::OnClickPost() {
  CommonMethod::CreateEventOpenMail();
}

void UI_Shortcut_MMO::OnClickEquipment() {
  // Returns before the notice is reset, so the mark for new items survives a click that can't open
  // the bag.
  if (!WorldMap_PacketManager::instance || !GlobalUtil::IsCreateLocalPlayer()) return;
  // Opening the bag answers the notice. The bag opens even if there is no NoticeManager to reset.
  if (NoticeManager::instance) NoticeManager::instance->ResetUpNotice(NoticeType::ITEM);
  Open(Page::Bag);
}

void UI_Shortcut_MMO::OnClickStore() {
  if (MayOpenWindow()) Open(Page::Shop);
}

void UI_Shortcut_MMO::OnClickShopEvent() {
  if (MayOpenWindow()) CommonMethod::GoShopEvent();
}

void UI_Shortcut_MMO::OnClickSkillManagement() {
  if (MayOpenWindow()) Open(Page::Skills);
}

void UI_Shortcut_MMO::OnClickCostumeShop() {
  Open(Page::CostumeShop);
}

void UI_Shortcut_MMO::OnClickGradeGuide() {
  // Opening the guide counts as having seen its news, so the dot goes out now and doesn't wait for
  // the timer that SetRedDotGradeGuide starts.
  SetDirty_GradeGuide(false);
  Open(Page::GrowthGuide);
}

void UI_Shortcut_MMO::OnClickBossGuide() {
  // Unlike MayOpenWindow, this doesn't ask for a local player.
  if (!BlockedByPartyMove()) Open(Page::BossGuide);
}

void UI_Shortcut_MMO::OnClickGachaInventory() {
  // The world map's window opens this inventory, so it has to exist in addition to the usual
  // guard.
  if (!BlockedByPartyMove() && UI_WorldMap::instance) UI_WorldMap::instance->OpenGachaInventory();
}

void UI_Shortcut_MMO::OnClickPopupStore() {
  if (MayOpenWindow()) CommonMethod::GoPopupShop(-1);
}

void UI_Shortcut_MMO::OnClickRestoreItem() {
  Open(Page::LostItems);
}

void UI_Shortcut_MMO::OnClickCNRank() {
  Open(Page::RankEvent);
}

void UI_Shortcut_MMO::OnClicked_DailyBook() {
  // The hero and the main menu are created independently of this button, so both are checked at
  // the time of the click.
  if (GlobalUtil::IsCreateLocalPlayer() && UI_MainCategory::instance)
    UI_MainCategory::instance->OnDailyBook();
}

void UI_Shortcut_MMO::OnClicked_Event() {
  if (GlobalUtil::IsCreateLocalPlayer() && UI_MainCategory::instance) UI_MainCategory::instance->OnEvent();
}

void UI_Shortcut_MMO::OnClicked_Achivements() {
  // This button and the next one call the same method of the main menu and differ only in the tab
  // that they name.
  if (UI_MainCategory::instance) UI_MainCategory::instance->OnAchievement(QUEST_TAB::ACHIEVEMENTS, true);
}

void UI_Shortcut_MMO::OnClicked_ADAchivements() {
  if (UI_MainCategory::instance) UI_MainCategory::instance->OnAchievement(QUEST_TAB::ADREPEAT, true);
}

void UI_Shortcut_MMO::OnClicked_Package() {
  // Goes through the main menu, whereas OnClickStore opens Page::Shop itself after MayOpenWindow.
  if (GlobalUtil::IsCreateLocalPlayer() && UI_MainCategory::instance) UI_MainCategory::instance->OnStore();
}

void UI_Shortcut_MMO::OnClicked_Board() {
  // The second argument is the key of a text, not the text itself. OnClicked_Communty works the
  // same way with its own page and key.
  if (GlobalUtil::IsCreateLocalPlayer()) OpenHelperPage(noticePage, "IDS_HUD_Notice");
}

void UI_Shortcut_MMO::OnClicked_Communty() {
  if (GlobalUtil::IsCreateLocalPlayer()) OpenHelperPage(communityPage, "IDS_HUD_Community");
}

// Opens the survey with this index, which counts from 0 and has to be valid for both Survey_bool
// and Survey_str. Nothing happens before the hero exists or while the survey's flag is off.
void UI_Shortcut_MMO::OpenSurvey(std::size_t index) {
  if (!GlobalUtil::IsCreateLocalPlayer() || !CommonMethod::Survey_bool[index]) return;
  // The URL comes from the server. Only open http and https, so that it can't lead to files or other apps.
  const std::string& address = CommonMethod::Survey_str[index];
  if (!IsWebAddress(address))
    return LogMgr::LogWarning(LogEnum::Default, "Survey {} has no web address", index + 1);
  CommonMethod::CreateEventOpenEvent(address, Text("IDS_HUD_Survey"), -1);
}
