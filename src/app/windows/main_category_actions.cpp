// Actions of the main menu's entries.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/host/device.h"
#include "engine/host/host.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/missions/ui_quest_list_all.h"
#include "features/party/ui_party_mmo.h"
#include "features/quest/quest_guide_manager.h"
#include "features/shop/ui_store_manager.h"
#include "gear/books/journal_window.h"
#include "gear/skills/ui_skill_management.h"
#include "net/world_map_packet_manager.h"
#include "player/account/cool_times.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/tap_reply.h"
#include "ui/menu/menu_guards.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/ui_common.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

namespace {

using Menu = UI_MainCategory;

struct Action {
  eEventDelegate value;
  void (*run)(Menu&);
  bool leavesScene = false;
};

template <void (Menu::*operation)()>
void Run(Menu& menu) {
  (menu.*operation)();
}

// Returns null if the menu doesn't have the entry.
const Action* ActionOf(eEventDelegate delegate) {
  using enum eEventDelegate;
  static constexpr Action actions[] = {
      {NONE, [](Menu&) {}},
      {CHARACTER_CHANGE, Run<&Menu::OnChangeCharacter>, true},
      {EQUIPMENT, Run<&Menu::OnEquipment>},
      {SKILL, Run<&Menu::OnSkill>},
      {VEHICLE, Run<&Menu::OnVehicle>},
      {UPGRADE_CLASS, Run<&Menu::OnUpgradeClass>},
      {ACHIEVEMENT, [](Menu& menu) { menu.OnAchievement(QUEST_TAB::NONE, true); }},
      {STORE, Run<&Menu::OnStore>},
      {GUILD_LOBBY, Run<&Menu::OnGuildLobby>, true},
      {GUILDMANAGER_MYGUILD, Run<&Menu::OnGuildManager_MyGuild>},
      {GUILDWAR, Run<&Menu::OnGuildWar>},
      {GUILDWAR_STRENGTH, Run<&Menu::OnGuildWar_Strength>},
      {GAMEOPTION, Run<&Menu::OnGameOption>},
      {DUNGEON_SINGLE, Run<&Menu::OnDungeonSingle>},
      {FRIEND, Run<&Menu::OnFriend>},
      {COLLECTION_BOOK, Run<&Menu::CollectionBook>},
      {RANK, Run<&Menu::OnRank>},
      {DAILYBOOK, Run<&Menu::OnDailyBook>},
      {QUESTBOOK, Run<&Menu::OnQuestBook>},
      {EVENT, Run<&Menu::OnEvent>},
      {BOARD, Run<&Menu::OnBoard>},
      {EXCHANGE_MARKET, Run<&Menu::OnExchangeMarket>},
      {NORMAL_MAKE_ITEM, Run<&Menu::OnNormal_ItemMake>},
      {SKILL_PASSIVE, Run<&Menu::OnSkillPassive>},
      {CALL_TITLE, Run<&Menu::OnNickNameTitle>},
      {COSTUME, Run<&Menu::OnCostume>},
      {COMMUNITY, Run<&Menu::OnCommunity>},
      {ITEM_COLLECTION_BOOK, Run<&Menu::ItemCollectionBook>},
      {JOURNAL_ITEM_BOOK, [](Menu& menu) { menu.JournalItemBook(JOURNAL_ITEM_BOOK); }},
      {BOSS_EVENT_DUNGEON, Run<&Menu::OnBossEventDungeon>},
      {SERVER_BATTLE, Run<&Menu::OnServerBattle>},
      {INFINITY_DUNGEON_ITEM_BOOK, [](Menu& menu) { menu.JournalItemBook(INFINITY_DUNGEON_ITEM_BOOK); }},
      {PASS_SHOP, Run<&Menu::OnPassStore>},
      {PASS_ADMISSION, Run<&Menu::OnADMission>},
      {EXIT, [](Menu& menu) { menu.OnExit(EXIT); }},
  };
  const auto* action = std::ranges::find(actions, delegate, &Action::value);
  return action == std::end(actions) ? nullptr : action;
}

void OpenSkills(SKILLTAB tab) {
  if (!BlockedByPartyMove() && UI_SkillManagement::instance)
    UI_SkillManagement::instance->OpenSkillManagement(tab);
}

void OpenShop(bool missionStore) {
  if (BlockedByPartyMove()) return;
  CommonMethod::ResetNavController();
  UI_StoreManager::Open(missionStore);
}

// Stops the hero before he leaves. Returns false in scenes that he can't leave this way.
bool LetHeroLeave() {
  using enum E_SceneType;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene < LOBBY || scene > FIELD) return false;
  auto* hero = WorldHero();
  if (!hero) return true;
  const auto fighter = FieldHero();
  if (fighter) fighter->AutoStop();
  hero->SetIsWarp(true, 0);
  if (fighter) fighter->pcState->ChangeState(E_PC_State::IDLE);
  ThisHero().Of<CoolTimes>() = {};
  return true;
}

const DefineHook entry(RunMenuEntry, [](eEventDelegate entry) {
  if (UI_MainCategory::instance) UI_MainCategory::instance->ExecuteEvent(entry);
});

} // namespace

void UI_MainCategory::ExecuteEvent(eEventDelegate delegate) {
  using enum eEventDelegate;
  const Action* action = ActionOf(delegate);
  if (!action) return;
  if (delegate != BOARD && delegate != COMMUNITY)
    LogMgr::Log(LogEnum::Default, "MainCategory : {}", NameOf(delegate));
  AlarmMessageManager::instance().NoteVisit(delegate);
  SceneChange = action->leavesScene;
  if (delegate != EXIT) TapReply::Await(); // EXIT only closes the menu
  action->run(*this);
}

void UI_MainCategory::OnChangeCharacter() {
  const auto connection = WorldMap_PacketManager::instance;
  if (BlockedByPartyMove() || !connection) {
    SceneChange = false; // the player stays here and needs the HUD
    return;
  }
  if (const auto hero = FieldHero(); hero && hero->IsBattleState) {
    hero->BattleStateMessage(2);
    backEntry.Close();
    return;
  }
  if (const auto guide = QuestGuideManager::instance)
    guide->Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK);
  ResetNavController();
  SceneChange = LetHeroLeave();
  connection->SetPreScene();
  if (!SceneChange) return;
  connection->SetPacketProcess(
      [](const auto& message) { SingleDungeonData::instance().PacketProcess(message); });
  UI_Party_mmo::LeaveScene(); // the player doesn't check out here, so no request does this
  CommonMethod::LoadLevel(SceneName::CHARACTER_SELECT, false);
  connection->SetPreScene();
}

void UI_MainCategory::OnEquipment() {
  Open(Page::Bag);
}

void UI_MainCategory::OnSkill() {
  OpenSkills(SKILLTAB::Active);
}

void UI_MainCategory::OnSkillPassive() {
  OpenSkills(SKILLTAB::Passive);
}

void UI_MainCategory::OnVehicle() {
  Open(Page::Mounts);
}

void UI_MainCategory::OnUpgradeClass() {
  Open(Page::ClassStep);
}

void UI_MainCategory::OnAchievement(QUEST_TAB questTab, bool stopAlarm) {
  if (stopAlarm) AlarmMessageManager::instance().Stop_Alarm(eAlarmGroup::ALARM_MISSION);
  if (UI_QuestListAll::instance) UI_QuestListAll::instance->OnVisible(true, questTab);
}

void UI_MainCategory::OnAchievement_Tap() {
  OnAchievement(QUEST_TAB::ACHIEVEMENTS, true);
}

void UI_MainCategory::OnADMission() {
  if (BlockedByPartyMove()) return;
  ResetNavController();
  AllClose();
  OnAchievement(QUEST_TAB::ADREPEAT, false);
}

void UI_MainCategory::OnStore() {
  OpenShop(false);
}

void UI_MainCategory::OnPassStore() {
  OpenShop(true);
}

void UI_MainCategory::OnCostume() {
  if (!BlockedByPartyMove()) Open(Page::CostumeShop);
}

void UI_MainCategory::OnGameOption() {
  if (UI_Common::instance) UI_Common::instance->OpenOptionUI();
}

void UI_MainCategory::OnDungeonSingle() {
  if (UI_WorldMap::instance)
    UI_WorldMap::instance->FadeOutDungeonMainCategory(eEventDelegate::DUNGEON_SINGLE);
}

void UI_MainCategory::OnBossEventDungeon() {
  if (UI_WorldMap::instance)
    UI_WorldMap::instance->FadeOutDungeonMainCategory(eEventDelegate::BOSS_EVENT_DUNGEON);
}

void UI_MainCategory::OnServerBattle() {
  if (UI_WorldMap::instance) UI_WorldMap::instance->FadeOutDungeonMainCategory(eEventDelegate::SERVER_BATTLE);
}

void UI_MainCategory::OnFriend() {
  Open(Page::Friends);
}

void UI_MainCategory::CollectionBook() {
  Open(Page::MonsterBook);
}

void UI_MainCategory::ItemCollectionBook() {
  Open(Page::ItemBook);
}

void UI_MainCategory::JournalItemBook(eEventDelegate book) {
  JournalWindow::Open(book);
}

void UI_MainCategory::OnRank() {
  CommonMethod::CreateEventOpenRankBoard();
}

void UI_MainCategory::OnDailyBook() {
  CommonMethod::CreateEventOpenAttendance();
}

void UI_MainCategory::OnQuestBook() {
  if (!BlockedByPartyMove() && UI_WorldMap::instance) UI_WorldMap::instance->OpenQuestCategory(nullptr);
}

void UI_MainCategory::OnEvent() {
  CommonMethod::CreateEventOpenEventBoard();
}

void UI_MainCategory::OnBoard() {
  OpenHelperPage(noticePage);
}

void UI_MainCategory::OnCommunity() {
  OpenHelperPage(communityPage);
}

bool UI_MainCategory::CheckPackageAppIsPresent(const std::string& package) {
  return ThisHost().activity->HasPackage(package);
}

void UI_MainCategory::OpenFacebookPage(const std::string& pageID) {
  if (CheckPackageAppIsPresent("com.facebook.katana")) return ThisDevice().Open("fb://page/" + pageID);
  CommonMethod::CreateEventOpenEvent("https://example.com/social/" + pageID, Text("IDS_HUD_Community"), -1);
}

void UI_MainCategory::OnExchangeMarket() {
  Open(Page::Market);
}

void UI_MainCategory::OnNormal_ItemMake() {
  Open(Page::Smithy);
}

void UI_MainCategory::OnNickNameTitle() {
  Open(Page::Titles);
}

void UI_MainCategory::ResetNavController() {
  CommonMethod::ResetNavController();
}
