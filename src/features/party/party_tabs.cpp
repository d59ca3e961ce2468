// The tabs of the party's panel, and how it slides.
#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/widgets/sprite.h"
#include "features/free_battle/ui_pvp_arena.h"
#include "features/party/ui_party_mmo.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"
#include "world/panels/ui_popup_scan_setting.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/panels/ui_world_map_castle_occupation.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

using enum E_SceneType;
using enum TAB_TYPE;

namespace {

// Names of the buttons, by TAB_TYPE.
constexpr std::string_view tabPaths[] = {"btn_party", "btn_quest", "btn_rank", "btn_scanResult"};
// Color channels run from 0 to 1, so 190 of 255 becomes about 0.745.
constexpr Color colorDisable{190 / 255.0f, 199 / 255.0f, 211 / 255.0f, 1};

E_SceneType Scene() {
  return GlobalUtil::GetApplicationLoaded_SceneType();
}

// While an answer about quests is pending, the party and scan buttons do nothing. Without a
// manager there is nothing to wait for.
bool WaitsForQuests() {
  return QuestGuideManager::instance && QuestGuideManager::instance->GetWaitResponseServer();
}

// Returns true and shows a message in the private lobby, where some tabs would have nobody to show.
bool IsAlone() {
  return RefusedOffline("IDS_PrivateLobby_NoRequest");
}

// The panel may not exist when the hook is called, so this one checks `instance` itself.
// `ShowQuests` has its own check.
const DefineHook scan(OpenScanTab, [] {
  if (UI_Party_mmo::instance) UI_Party_mmo::instance->OnClickBtn_ScanResult();
});
const DefineHook quests(OpenQuestTab, &UI_Party_mmo::ShowQuests);

} // namespace

// The number of `tab` is the index into `tabPaths`, so a new tab needs its name at the same
// position there. The result of `Find` is dereferenced at once, so the panel must contain each of
// these buttons.
SceneObject& UI_Party_mmo::TabButton(TAB_TYPE tab) const {
  return *frame->Find(fmt::format("Tab_Button/{}", tabPaths[static_cast<int>(tab)]));
}

void UI_Party_mmo::DisplayTabGroup(TAB_TYPE tab) {
  // Refused before `eTapCurrent` changes, so the tab that was open stays open and selected.
  if (tab == QUEST && Scene() == GUILD_RAID) return ShowTooltipText("IDS_Raid_UI_Limit");
  eTapCurrent = tab;
  // Despite its name, `OnClickedClose` slides the panel into view, which these two tabs need to be
  // seen.
  if (tab == PARTY || tab == QUEST) OnClickedClose();
  for (const TAB_TYPE each : {PARTY, QUEST, RANK, SCAN}) {
    TabButton(each).Find("spt_bg")->SetActive(each == tab);
    TabButton(each).Find("spt")->Get<Sprite>()->color = each == tab ? Color(1) : colorDisable;
  }
  partyInfoObject->SetActive(tab == PARTY);
  scanResultInfoObject->SetActive(tab == SCAN);
  // Quests and ranking are drawn by other objects that can be absent, unlike the two groups above.
  if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->Visible(tab == QUEST);
  if (const auto arena = UI_PvpArena::OfHud()) arena->RankUIOnOff(tab == RANK);
}

void UI_Party_mmo::ShowTabsOf(E_FIELDSCENE_SUBTYPE field) {
  const bool isArena = field == E_FIELDSCENE_SUBTYPE::PVP;
  TabButton(QUEST).SetActive(!isArena);
  TabButton(RANK).SetActive(isArena);
  // This must come before the choice of QUEST below, which `DisplayTabGroup` would refuse in a
  // guild raid.
  if (Scene() == GUILD_RAID) return DisplayTabGroup(PARTY);
  if (!isArena) return DisplayTabGroup(QUEST);
  // The quest button is hidden in the arena, so an open quest tab gives way to the ranking.
  // Another open tab, such as SCAN, is kept.
  DisplayTabGroup(eTapCurrent == QUEST ? RANK : eTapCurrent);
}

void UI_Party_mmo::OnClickBtn_Party() {
  // The order matters: `IsAlone` shows a message, which a tap in a dungeon must not cause.
  if (!IsDungeon && !IsAlone() && !WaitsForQuests()) DisplayTabGroup(PARTY);
}

void UI_Party_mmo::OnClickBtn_Quest() {
  if (IsDungeon) return;
  const auto tracker = UI_WorldQuest_Manager::instance;
  // In the private lobby an empty list of MMO quests is requested anew. The tab opens without
  // waiting for the answer.
  if (Scene() == PRIVATELOBBY && tracker && tracker->OnGetQuest_Count(QuestType::MMO) == 0 &&
      QuestGuideManager::instance)
    QuestGuideManager::instance->Request_QuestInfo();
  DisplayTabGroup(QUEST);
}

void UI_Party_mmo::OnClickBtn_Rank() {
  if (!IsDungeon) DisplayTabGroup(RANK);
}

void UI_Party_mmo::OnClickBtn_ScanResult() {
  if (IsDungeon || IsAlone() || WaitsForQuests()) return;
  // During a siege, the ranking covers this box.
  if (const auto ranking = UI_WorldMap::instance->castleOccupationSc) ranking->FoldAway();
  DisplayTabGroup(SCAN);
}

void UI_Party_mmo::ShowQuests() {
  // If the quest tab is already open, nothing happens, so its quests aren't requested again.
  if (instance && instance->eTapCurrent != QUEST) instance->OnClickBtn_Quest();
}

// `forward` moves the panel into view.
void UI_Party_mmo::Slide(bool forward) {
  // The frame and its button have a tween each and must move together.
  for (const Ref<SceneObject>& part : {frame, openButton}) part->Get<PositionTween>()->Play(forward);
}

// Called when the panel has arrived, so that a second tap on the way changes nothing.
void UI_Party_mmo::FinishFolding(bool isClose) {
  IsHide = isClose;
  openButton->Find("Arrow")->Get<Sprite>()->style.flipX = isClose;
}

void UI_Party_mmo::OnClickedOpen() {
  const bool forward = !IsHide;
  Slide(forward);
  if (const auto arena = UI_PvpArena::OfHud()) arena->Visible_Tween(!forward);
}

void UI_Party_mmo::OnClickedClose() {
  Slide(true);
}

void UI_Party_mmo::FoldAway(bool toOther) {
  if (!instance) return;
  // Set before `OnClickedOpen`, which takes the direction from it: with `toOther` true it calls
  // `Slide(false)`, and the panel leaves the view.
  instance->IsHide = toOther;
  instance->OnClickedOpen();
  instance->openButton->SetActive(!toOther);
}

void UI_Party_mmo::OnClickBtn_ScanSetting() {
  UI_PopupScanSetting::instance->OpenPopupScanSetting();
}
