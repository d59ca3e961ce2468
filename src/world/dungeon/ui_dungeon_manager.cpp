/*
 * Passes the events of a field dungeon on to the panels that show them, and turns its end into one
 * result. During the course, the tasks, contributions, seal stones and the boss's shield go to
 * panels below `courseObject`. `InitDungeonSuccess` and `InitDungeonFail` both lead to
 * `ActiveResult`, which accepts only the first end, hides the course and schedules
 * `ShowClearMessage`. After a defeat the popup gets the request to leave; after a victory the
 * result panel sends it. `OnDestroy` brings back the parts of the HUD that were hidden.
 */
#include "world/dungeon/ui_dungeon_manager.h"

#include "core/events/notices.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/scene/kind.h"
#include "engine/widgets/widget.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/questions.h"
#include "ui/popups/stage_popups.h"
#include "ui/widgets/ui_utility.h"
#include "world/dungeon/dungeon_missions.h"
#include "world/dungeon/dungeon_panels.h"
#include "world/dungeon/raid_rules.h"
#include "world/dungeon/ui_dungeon_result.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/panels/ui_world_map_seal_stone.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_die.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_DungeonManager);

using enum E_UIResultDungeon;
using RaidWords = TableDataWorld_BossRaidLocalize;

namespace {

// Name of the question whether to leave without a reward.
constexpr std::string_view leavingQuestion = "leaving";

// After a victory, the result panel starts its steps 10 seconds after the end and closes the
// message, which therefore stays for about 4 seconds.
constexpr double secondsToMessage = 6;
constexpr float tipSeconds = 10;

// Makes the pad invisible, but doesn't deactivate it, because the cool-downs run on it.
void ShowControlPanel(const SceneObject& hud, bool shown) {
  if (const auto pad = FindWidget<Widget>(hud, "UI/Common/Bottom_Right")) pad->SetAlpha(shown ? 1 : 0);
}

} // namespace

void UI_DungeonManager::Describe(Kind<UI_DungeonManager>& kind) {
  using Self = UI_DungeonManager;
  kind.Widget("Course", &Self::courseObject);
  kind.Widget("Course/Dungeon_WatchMode", &Self::watchMode);
  kind.Widget("Course/Dungeon_AddMisson", &Self::ui_addMission);
  kind.Widget("Course/Dungeon_BossShield", &Self::shieldGauge);
  kind.Widget("Course/Dungeon_Contribution", &Self::contributionPanel);
  kind.Widget("Course/Dungeon_ViewSealStone", &Self::sealStonePanel);
  kind.Widget("Course/Dungeon_ShieldGimmickTimer", &Self::shieldTimer);
  // This panel is beside `Course`, not below it, so it stays visible when `ActiveResult`
  // deactivates the course.
  kind.Widget("Dungeon_Result", &Self::resultPanel);
  kind.Operation("OnClick_LeaveDungeon", &Self::OnClick_LeaveDungeon);
  // `ActiveResult` schedules this operation by its name, so both strings must stay the same.
  kind.Operation("ShowClearMessage", &Self::ShowClearMessage);
}

// Restores the HUD for the next scene, however the hero leaves.
void UI_DungeonManager::OnDestroy() {
  // Changes nothing if the hero is alive, because `SetDungeonDie` compares with `isDead` first.
  SetDungeonDie(false);
  if (isWatch && UI_WorldMap::instance) UI_WorldMap::instance->ActionButtonActive(true);
  HideDungeonResult();
  // `result` is still `NONE` if the hero leaves before the end, and then neither popup is closed.
  if (result == FAIL) CommonMethod::CreateEventClosePopupDefeat();
  if (result == SUCCESS) CommonMethod::CreateEventClosePopupVictory();
}

void UI_DungeonManager::SetDungeonDie(bool isDie) {
  const auto hud = UI_WorldMap::instance;
  // Stores the new state even if there is no HUD to change. A repeated call with the same value
  // ends here.
  if (std::exchange(isDead, isDie) == isDie || !hud) return;
  SetShown(hud->Object().Find("_UMJmanager"), !isDie);
  ShowControlPanel(hud->Object(), !isDie);
  if (const auto hero = FieldHero()) SetShown(hero->ui_nickName, !isDie);
}

void UI_DungeonManager::ActiveWatchMode(bool active) {
  isWatch = active;
  watchMode->ActiveWatchMode(active);
}

std::uint32_t UI_DungeonManager::WatchedID() const {
  return watchMode->watch_id;
}

void UI_DungeonManager::OnClick_LeaveDungeon() {
  // The question has a name so that `ActiveResult` can close it if the dungeon ends while it is
  // open.
  CommonMethod::CreateEventOpenTooltip_TwoBtn({.text = Text("SysMsg_Dungeon_exit_not_Reward"),
                                               .onYes = SendFieldAccept,
                                               .name = std::string(leavingQuestion)});
}

void UI_DungeonManager::SendFieldAccept() {
  AskOnce(Request_Indun_Leave(WorldMap_CM_Protocol::FIELD_CM_INDUN_LEAVE), NoCallbacks());
}

void UI_DungeonManager::BeginDungeon(std::int32_t dungeon) const {
  if (const auto* row = RaidRow(dungeon)) sealStonePanel->OpenUI(*row);
}

void UI_DungeonManager::ShowDungeonDescTooltip(std::int32_t dungeon) const {
  const auto* row = RaidRow(dungeon);
  // Only the first switch decides about the tip. Without a row for the dungeon or the gimmick, no
  // tip is shown.
  const auto* gimmick =
      row ? TableManager::instance->tableDataWorldGimmick.GetData(row->switchID_1) : nullptr;
  if (gimmick && gimmick->gimmick_type == "indunstone")
    CommonMethod::CreateEventOpenTooltip_Purple(Text("IDS_Indun_Tip_01"), tipSeconds);
}

void UI_DungeonManager::InitAddMission(const Receive_Indun_AddCondition_Info& missions) {
  ui_addMission->InitAddMission(missions);
}

void UI_DungeonManager::SetAddMissionValue(const Receive_Indun_AddCondition_Changed& change) {
  ui_addMission->SetAddMissionValue(change.conditionIndex, change.conditionValue);
}

void UI_DungeonManager::InitContribution(int index, std::int64_t memberKey) const {
  contributionPanel->InitContributionInfo(index, memberKey);
}

void UI_DungeonManager::SetContribution(std::int64_t memberKey, std::uint32_t value) const {
  contributionPanel->SetContributionInfo(memberKey, value);
}

void UI_DungeonManager::AddActivateSealStone(std::uint32_t objectID, std::int32_t dungeon,
                                             std::uint32_t gimmickID) const {
  // The row is looked up by the dungeon's id at each call, so nothing has to be remembered from
  // `BeginDungeon`. Without a row the stone is ignored.
  if (const auto* row = RaidRow(dungeon))
    sealStonePanel->AddSealStone(objectID, *row, static_cast<std::int32_t>(gimmickID));
}

void UI_DungeonManager::SetActivateSealStone(std::uint32_t objectID, bool isOn) const {
  sealStonePanel->SetActivateSealStone(objectID, isOn);
}

void UI_DungeonManager::ShowShield(bool isShield) const {
  if (UI_MonsterInfo_MMO::instance) UI_MonsterInfo_MMO::instance->SetHpBar_Image(isShield);
  // The tasks and the gauge take turns: one is closed whenever the other is shown.
  isShield ? ui_addMission->CloseUI() : ui_addMission->OpenUI();
  shieldGauge->ShowShieldGauge(isShield);
}

void UI_DungeonManager::SetUI_ShieldHp(int hp, int maxHp) const {
  shieldGauge->SetShieldHP(hp, maxHp);
}

void UI_DungeonManager::OpenShieldTimer(std::uint32_t seconds) const {
  shieldTimer->OpenUI(seconds);
}

void UI_DungeonManager::CloseShieldTimer() const {
  shieldTimer->CloseUI();
}

void UI_DungeonManager::InitDungeonSuccess(const Receive_Indun_Success& success) {
  const auto field = WorldMap_FieldManager::instance;
  if (field && field->monsterMgr) field->monsterMgr->SetMonsterDie(boss_object_id);
  // The panel must be filled before `ActiveResult`, which starts its `Play`.
  resultPanel->InitResult(success, ui_addMission->GetCompleteMission_Info());
  ActiveResult(SUCCESS);
}

void UI_DungeonManager::InitDungeonFail() {
  if (WorldMap_FieldManager::instance) WorldMap_FieldManager::instance->IsLoadingDungeon = false;
  ActiveResult(FAIL);
}

void UI_DungeonManager::ActiveResult(E_UIResultDungeon end) {
  // Reads the old flag and sets it in one step. If a failure arrives after a success, it stops
  // here and `result` remains `SUCCESS`.
  if (std::exchange(isDungeonClear, true)) return;
  result = end;
  // This text appears at once; the popup with its music follows after `secondsToMessage`.
  SayInRaid(end == SUCCESS ? &RaidWords::dungeon_win : &RaidWords::dungeon_lose);
  CallLater("ShowClearMessage", secondsToMessage);
  if (const auto hero = FieldHero()) hero->AutoStop();
  ActiveWatchMode(false);
  courseObject->SetActive(false); // the result needs the space
  // Stays until `ShowClearMessage` or `OnDestroy` hides it.
  ShowDungeonResult(end);
  // After a victory, `BeginLeaving` of the result panel shows the chat again.
  HideChat(true);
  if (UI_WorldMap_SealStone::instance) UI_WorldMap_SealStone::instance->ResetKillSealStone();
  if (UI_WorldDie::instance) UI_WorldDie::instance->Deactivate();
  CommonMethod::CreateEventCloseTooltip_TwoBtn(leavingQuestion);
  // The rest is for winners. After a defeat, the hero leaves through the popup that
  // `ShowClearMessage` opens.
  if (end != SUCCESS) return;
  UserInfo::instance().revival = false; // a player who has won needs no advice for his next try
  if (WorldMap_FieldManager::instance) WorldMap_FieldManager::instance->ShowPlayerVictoryAction();
  resultPanel->Play();
}

void UI_DungeonManager::ShowClearMessage() const {
  // `ActiveResult` has opened this display; it makes way for the popup.
  HideDungeonResult();
  using Music = SoundDefine::ConnectionName;
  const bool isWon = result == SUCCESS;
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(isWon ? Music::MISSION_CLEAR : Music::MISSION_FAIL, false);
  // The defeat popup receives the request to leave as its callback. The victory popup needs none,
  // because the result panel closes it and later asks to leave by itself.
  isWon ? CommonMethod::CreateEventOpenPopupVictory({})
        : CommonMethod::CreateEventOpenPopupDefeat(SendFieldAccept);
}
