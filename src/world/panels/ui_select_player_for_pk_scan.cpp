/*
 * Finds the living players and monsters that the scan settings allow, sorts them by distance and
 * keeps the nearest as a list of buttons. ScanTargets fills objInfos, and taps, deaths and the
 * hero's mode then reorder or shorten it. The first entry is the one to attack, so code that
 * changes the front must also update attackTargetObjectID before it calls UpdateUserList, which
 * hands that id to the hero. Packets about hits feed a separate list of recent attackers, which
 * the settings take into account when they judge players. When the list runs empty, auto-hunting
 * takes over.
 */
#include "world/panels/ui_select_player_for_pk_scan.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/widgets_by_path.h"
#include "engine/base/game_time.h"
#include "engine/drawing/text_layout.h"
#include "engine/widgets/button.h"
#include "engine/widgets/forget_clicks.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/combat.h"
#include "protocol/field/player_kill.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/panels/ui_popup_scan_setting.h"
#include "world/panels/ui_world_map_pk.h"

COMPONENT(UI_SelectPlayerForPKScan);

using Scan = UI_SelectPlayerForPKScan;

namespace {

const UI_PopupScanSetting& Setting() {
  return *UI_PopupScanSetting::instance;
}

// Needs a hero in the field, since he is dereferenced for each living player. The result has the
// order of the player table, not of distance.
std::vector<ObjInfo> PlayersFor(std::span<const CombatTargetInfo> strikers) {
  std::vector<ObjInfo> found;
  for (const auto& [id, player] : FieldPlayers()->Dic_Player()) {
    if (!player || player->IsDead()) continue;
    const ObjType type = Setting().CheckScanSettingPlayer(*player, *FieldHero(), strikers);
    if (type != ObjType::none) found.push_back({id, player->nickName, player, type});
  }
  return found;
}

void AddMonsters(std::vector<ObjInfo>& found) {
  const WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  for (const auto& [id, monster] : field.monsterMgr->Dic_ActivateMonsters()) {
    // The name shown for a monster comes from its name tag, so a monster without a tag is left
    // out.
    const auto tag = field.nickNameMgr->GetNickInfo(id);
    if (!monster || monster->IsDead() || !tag) continue;
    const ObjType type = Setting().CheckScanSettingMonster(*monster);
    if (type != ObjType::none) found.push_back({id, tag->monsterName, monster, type});
  }
}

// Returns false for a monster, because the cast then gives no player.
bool IsProtectedFromHero(Ref<UnitController> unit) {
  const auto player = unit.As<WorldMap_PC_Controller>();
  return player && IsProtected(FieldHero()->level, player->level, player->pkMode, player->pkState);
}

// Returns true if the player would attack in vain: that unit is protected, spared, dead or in a safe zone.
bool CannotBeAttacked(Ref<UnitController> unit) {
  const auto player = unit.As<WorldMap_PC_Controller>();
  const bool isInnocent = player && player->pkState == PKS_NORMAL;
  return (FieldHero()->pkMode == PKM_BROWNRED && isInnocent) ||
         WorldMap_FieldManager::instance->CannotBeAttacked(unit->Object());
}

// A template, because the two kinds of strike packet carry different hit types. Both have an
// objectID, and that is all this needs. Without a hero, no hit counts.
template <class Hits>
bool StrikesHero(const Hits& hits) {
  const auto hero = FieldHero();
  return hero && std::ranges::count(hits, hero->objectID, &Hits::value_type::objectID) > 0;
}

} // namespace

void Scan::Describe(Kind<Scan>& kind) {
  kind.Widget("Users", &Scan::buttons);
}

void Scan::OnCreate() {
  userButtons = buttons->Children();
  for (std::size_t index = 0; index < userButtons.size(); ++index) {
    userButtons[index]->Get<Button>()->click.Add([this, index] { OnPlayerButtonClick(index); });
    userButtons[index]->SetActive(false);
  }
}

void Scan::ScanTargets(bool updateScanResult) {
  attackTargetObjectID = 0;
  // Lets OnFrame start auto-hunting once when this scan's list is empty or has run out.
  autoMode = false;
  const auto hero = FieldHero();
  if (!hero || !WorldMap_FieldManager::instance->nickNameMgr) return;
  objInfos = PlayersFor(Strikers());
  AddMonsters(objInfos);
  for (ObjInfo& unit : objInfos)
    unit.dis = glm::distance(hero->Object().Position(), unit.objController->Object().Position());
  // Sorting must come before the cut, or near monsters could be lost, as they are added after the
  // players. The sort is stable, so a player stays ahead of a monster at the same distance.
  std::ranges::stable_sort(objInfos, {}, &ObjInfo::dis);
  // The minimum keeps resize from adding blank entries: 11 units are cut to the nearest 8, but 3
  // stay 3.
  objInfos.resize(std::min(objInfos.size(), resultSize));
  if (!objInfos.empty()) attackTargetObjectID = objInfos.front().objId;
  if (updateScanResult) UpdateUserList();
}

void Scan::UpdateUserList() {
  for (std::size_t index = 0; index < userButtons.size(); ++index) {
    userButtons[index]->SetActive(index < objInfos.size());
    if (index >= objInfos.size()) continue;
    CommonMethod::UpdateUILabel(*userButtons[index], "txt_party", objInfos[index].objName);
    objInfos[index].targetNum = static_cast<std::int32_t>(index + 1);
  }
  // The hero gets the first entry as his target, but the flag doesn't ask for an attack.
  SetAttackTarget(false);
}

bool Scan::SetAttackTarget(bool attack) {
  const auto hero = FieldHero();
  if (!hero) return false;
  const WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  // The id alone doesn't tell a player from a monster, so players are searched first and monsters
  // only if no player has it.
  Ref<UnitController> target = field.GetWorldPCController(attackTargetObjectID);
  if (!target) target = field.GetMonsterController(attackTargetObjectID);
  if (!target) return false;
  LogMgr::Log(LogEnum::Default, "[ScanTest]: Call SetATtackTarget");
  return hero->SetTarget(target->Object(), hero->pkMode, attack);
}

void Scan::OnPlayerButtonClick(std::size_t index) {
  if (index >= objInfos.size()) return;
  const auto chosen = objInfos.begin() + static_cast<std::ptrdiff_t>(index);
  // Moves the chosen unit to the front and keeps the order of the others: a tap on index 2 of A B
  // C D gives C A B D.
  std::rotate(objInfos.begin(), chosen, chosen + 1);
  attackTargetObjectID = objInfos.front().objId;
  if (CannotBeAttacked(objInfos.front().objController) || !SetAttackTarget(true))
    CommonMethod::CreateEventOpenTooltip(
        Text("IDS_PK_Target_User_notSetting", EscapeMarkup(objInfos.front().objName)));
  UpdateUserList();
}

void Scan::AttackFirstPlayer() {
  const auto hero = FieldHero();
  if (!hero) return;
  if (hero->pkMode == PKM_NORMAL) return ShowTooltipText("IDS_PK_Target_Peaceful");
  // Players are looked up afresh and objInfos stays as it is, so the unit attacked here needn't be
  // in the list on the buttons.
  const auto players = PlayersFor(Strikers());
  const auto chosen = std::ranges::find_if_not(players, CannotBeAttacked, &ObjInfo::objController);
  if (chosen == players.end()) return ShowTooltipText("IDS_PK_Target_None");
  attackTargetObjectID = chosen->objId;
  if (SetAttackTarget(true))
    ShowSystemNoticeInChatWindow(Text("IDS_PK_Target_User_Setting", chosen->objName));
}

void Scan::RemoveTarget(std::uint32_t objectId) {
  int place = 0;
  // An id that isn't listed changes nothing, so callers may pass any unit that has gone.
  if (!isInScanResult(objectId, place)) return;
  objInfos.erase(objInfos.begin() + place);
  ForgetClicks(*buttons); // the others have moved under the finger
  attackTargetObjectID = objInfos.empty() ? 0 : objInfos.front().objId;
  UpdateUserList();
}

void Scan::ClearScanResult() {
  attackTargetObjectID = 0;
  objInfos.clear();
  if (const auto hero = FieldHero()) hero->HuntingStart();
}

Ref<SceneObject> Scan::GetTargetTransform() const {
  if (objInfos.empty() || !objInfos.front().objController) return {};
  return objInfos.front().objController->Object();
}

// Sets idx to the place in objInfos, or to -1 if the unit isn't there.
bool Scan::isInScanResult(std::uint32_t objectID, int& idx) const {
  const auto found = std::ranges::find(objInfos, objectID, &ObjInfo::objId);
  idx = found == objInfos.end() ? -1 : static_cast<int>(found - objInfos.begin());
  return idx >= 0;
}

void Scan::TryAddFightUser(const Receive_NormalStruck& strike) {
  if (StrikesHero(strike.lst_Hit)) NoteStriker(strike.attackerID);
}

void Scan::TryAddFightUser(const Receive_SkillStrike& strike) {
  if (StrikesHero(strike.lst_info)) NoteStriker(strike.attackerID);
}

void Scan::NoteStriker(std::uint32_t attackerID) {
  // Drop the attacker's earlier entry first, so that he is listed once, with the time of his
  // latest hit.
  std::erase_if(combatTargetList,
                [attackerID](const CombatTargetInfo& striker) { return striker.objectid == attackerID; });
  combatTargetList.push_back({attackerID, Time().time});
}

// Forgets old attackers before it returns the rest: a hit at 100 s still counts at 105 s, but not
// at 105.1 s. The span points into combatTargetList, so use it before NoteStriker or another call
// changes that list.
std::span<const CombatTargetInfo> Scan::Strikers() {
  std::erase_if(combatTargetList,
                [](const CombatTargetInfo& striker) { return Time().time - striker.time > countInterval; });
  return combatTargetList;
}

// Only runs while the party panel shows the tab of scan results, because this component is on that tab.
void Scan::OnFrame() {
  // Goes backwards because RemoveTarget erases entries: the places still to be visited keep their
  // index.
  for (std::size_t index = objInfos.size(); index-- > 0;) {
    const ObjInfo& unit = objInfos[index];
    if (!unit.objController || unit.objController->IsDead()) RemoveTarget(unit.objId);
  }
  const auto hero = FieldHero();
  // Checks only the first entry, once a frame. If the next one is also off limits, it goes in the
  // following frame.
  if (hero && !objInfos.empty() && SkipPlayer(hero->pkMode)) RemoveTarget(objInfos.front().objId);
  if (!objInfos.empty()) return;
  for (const auto& button : userButtons) button->SetActive(false);
  // The exchange makes this happen once per scan, not in every frame with an empty list. autoMode
  // begins as true, so nothing starts before the first scan. Without a hero the flag is left
  // alone, and the start waits for him.
  if (hero && !std::exchange(autoMode, true)) hero->HuntingStart();
}

// Returns true if the first entry is a player whom the hero may not attack in that mode.
bool Scan::SkipPlayer(std::int32_t pkMode) const {
  // The list must not be empty and the hero must exist. OnFrame checks both before it calls this.
  const ObjInfo& first = objInfos.front();
  const auto player = first.objController.As<WorldMap_PC_Controller>();
  if (!player) return false;
  if (IsProtectedFromHero(first.objController)) return true;
  switch (E_PK_MODE{pkMode}) {
    case E_PK_MODE::NORMAL:
      return true;
    case E_PK_MODE::JUDGEMENT:
      return player->pkState == PKS_NORMAL;
    case E_PK_MODE::PARTY_GUILD:
      return ThisHero().Of<Party>().Includes(first.objId, first.objName) ||
             FieldHero()->CheckMyGuild(player->guildName);
    default:
      return false;
  }
}
