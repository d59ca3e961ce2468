/*
 * Builds and directs the two teams of the arena and the guild war. The Init functions copy the
 * heroes from their templates into dic_characters and dic_enemyCharacters, and must run before the
 * functions that show, start, stop or move them. In the arena, ActiveCharacter_PVE shows both
 * teams with their AI stopped, and PlayPVECharacter later sets them going. In the guild war the
 * rivals are hidden until SpawnEnemyCharacter_GuildWar places them. Most of these steps go through
 * Fighters, which leaves the Shinmu out.
 */
#include "combat/fight_director.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/physics/mover.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "hud/ui_shinmu.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "protocol/guild/guild_war_records.h"

namespace {

bool IsShinmu(const CharacterManager::CharacterInfo& info) {
  return E_CHARACTER{info.id} == E_CHARACTER::SHINMU;
}

// Returns true if the hero may enter the arena. The edition KW only admits warriors.
bool EditionAdmits(const CharacterManager::CharacterInfo& info) {
  const bool warriorsOnly = IsKwEdition();
  return !warriorsOnly || E_CHARACTER{info.id} == E_CHARACTER::LONG_SWARD;
}

Ref<SceneObject> PlayerPoint(std::size_t index) {
  return FindObject(fmt::format("PlayerPoint_{}", index));
}

// Returns the position of the class in the player's chosen order, which becomes the number of its
// PlayerPoint. A class that isn't in the order gets place 0.
std::size_t ArenaPlaceOf(std::int32_t heroClass) {
  const auto order = ArenaChoices().startPositions;
  const auto found = std::ranges::find(order, heroClass);
  return found != order.end() ? static_cast<std::size_t>(found - order.begin()) : 0;
}

void AddTeamMark(SceneObject& hero, std::string_view path) {
  // A hero without an EffectPos, or a mark whose template can't be loaded, simply gets no mark.
  const auto place = hero.Find("EffectPos");
  if (const auto mark = place ? LoadTemplate(path) : nullptr) mark->CopyUnder(place);
}

// Returns null if no guild war attack is set. The callers then create no enemy team.
std::shared_ptr<CharacterStatus> GuildWarRival() {
  const auto& attack = UserInfo::instance().attack_guild_war_enemy;
  return attack ? attack->Character : nullptr;
}

void SendAgainstPlayer(PlayerUnitController2& rival) {
  rival.Object().SetActive(true);
  rival.isEnemy = rival.isAutoChar = true;
  rival.SetControll(true);
  rival.SetTargetTag(E_TagDefine::PLAYER);
}

} // namespace

void CharacterManager::InitTeamEnemyStatus(const std::string& nick,
                                           std::span<const CharacterStatus> statusData,
                                           bool isSetLeaderOption) {
  TeamStatuses& teams = TeamStatuses::instance();
  // The table is shared, so the previous rival's heroes have to go first.
  teams.dicEnemyStatus.clear();
  const auto leader = std::ranges::find(statusData, 1, &CharacterStatus::charleader);
  // The leader is the first hero whose charleader is 1. Without one, the ID 0 is passed on.
  const std::int32_t leaderId = leader != statusData.end() ? leader->ID : 0;
  for (const CharacterStatus& status : statusData)
    teams.InitTeamEnemyStatus(status.ID, status, nick, isSetLeaderOption, leaderId);
}

void CharacterManager::InitPVE_BattleSetting() {
  InitTeamEnemyStatus(ArenaChoices().rivalName, TeamStatuses::instance().pve_listEnemyStatusData, true);
  constexpr auto warrior = static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD);
  // CreatePlayerTeam admits only warriors in the edition KW, so a leader of another class would be
  // missing from the team.
  NameHeroes(IsKwEdition() ? warrior : ArenaChoices().heroClass);
  CreatePlayerTeam(true);
  CreateEnemyCharacterPVE(true);
  HideSwapAndForm();
}

void CharacterManager::AwakeGuildWar() {
  // The rival is a single hero, passed as a span of length one. The pointer declared in the
  // condition keeps him alive during the call.
  if (const auto rival = GuildWarRival()) InitTeamEnemyStatus(GuildWarRivalName(), {rival.get(), 1}, false);
  InitGuildWar_BattleSetting();
}

void CharacterManager::InitGuildWar_BattleSetting() {
  NameHeroes(UserInfo::instance().Account().LeaderCharater);
  CreatePlayerTeam(false);
  if (GuildWarRival()) CreateEnemyCharacterPVE(false);
  HideSwapAndForm();
}

void CharacterManager::HideSwapAndForm() {
  HideSwap();
  if (UI_Shinmu::instance && FindObject("UI_Joystick")) UI_Shinmu::instance->VisibleDemonform(false);
}

void CharacterManager::CreatePlayerTeam(bool inArena) {
  dic_characters.clear();
  for (const CharacterInfo& info : lst_character) {
    if (IsShinmu(info) || !info.obj_character || (inArena && !EditionAdmits(info))) continue;
    // In the guild war the heroes take the points in order of creation: the first gets
    // PlayerPoint_0, the second PlayerPoint_1. The size is read before the next line adds the
    // hero, and skipped heroes leave no gap.
    const auto point = PlayerPoint(inArena ? ArenaPlaceOf(info.id) : dic_characters.size());
    SceneObject& hero = *(dic_characters[info.Key()] = info.obj_character->Copy());
    PlaceAt(hero, point);
    AddTeamMark(hero, "Prefabs/Effect/FX_CH_GuildMarkGreen");
    auto& controller = *hero.Get<PlayerUnitController2>();
    // Only the hero with whom the player starts isn't automatic.
    controller.isAutoChar = info.Key() != start_character;
    if (!controller.isAutoChar) AddTeamMark(hero, "Prefabs/Effect/SteeredHeroMark");
    // In the arena the player's hero ignores input until PlayPVECharacter unlocks him.
    controller.IsLockInput = inArena && !controller.isAutoChar;
    UpdateCharacterStatus(info, hero, Side::Own);
  }
}

void CharacterManager::CreateEnemyCharacterPVE(bool inArena) {
  lst_enemyCharacter = ListTeam(Side::Enemy);
  dic_enemyCharacters.clear();
  for (const CharacterInfo& info : lst_enemyCharacter) {
    if (IsShinmu(info) || (inArena && !EditionAdmits(info))) continue;
    const auto point = FindObject(fmt::format("EnemyPoint_{}", dic_enemyCharacters.size()));
    SceneObject& hero = *(dic_enemyCharacters[info.Key()] = info.obj_character->Copy());
    PlaceAt(hero, point);
    // The copies come from the same kind of templates as the player's heroes, so name, tag and
    // layer have to tell the sides apart.
    hero.name.insert(0, "Enemy_");
    hero.tag = "Enemy";
    hero.layer = LayerNamed("Enemy");
    AddTeamMark(hero, "Prefabs/Effect/FX_CH_GuildMarkRed");
    auto& controller = *hero.Get<PlayerUnitController2>();
    controller.isEnemy = controller.isAutoChar = true;
    UpdateCharacterStatus(info, hero, Side::Enemy);
  }
}

void CharacterManager::InitUI_PVE() const {
  const auto listed = [&](Side side) {
    std::vector<CharacterStatus> team;
    for (const CharacterInfo& info : side == Side::Own ? lst_character : lst_enemyCharacter) {
      // Leave the player's own hero out, because the score board adds him itself.
      if (IsShinmu(info) || (side == Side::Own && info.Key() == start_character)) continue;
      // Heroes without a status are left off the score board.
      if (const auto status = StatusOf(info.Key(), side)) team.push_back(status->originStatus);
    }
    return team;
  };
  ShowArenaTeam(UserInfo::instance().Account().NickName, listed(Side::Own), false);
  ShowArenaTeam(ArenaChoices().rivalName, listed(Side::Enemy), true);
}

// Collects the controllers into a new list, so callers can show, hide or move heroes while they go
// through it. Empty entries and heroes without a controller are skipped.
CharacterManager::Controllers CharacterManager::Fighters(Side side) const {
  Controllers fighters;
  for (const auto& [key, hero] : side == Side::Own ? dic_characters : dic_enemyCharacters) {
    if (!hero || key == shinmu) continue;
    if (const auto controller = hero->Get<PlayerUnitController2>()) fighters.push_back(controller);
  }
  return fighters;
}

bool CharacterManager::IsPartner(const PlayerUnitController2& hero) const {
  // Compares the objects themselves. If there is no current hero, each hero counts as a partner.
  return GetCurrentCharacter().Get() != &hero.Object();
}

void CharacterManager::SpawnPlayerCharacterPVE() {
  for (const auto& hero : Fighters(Side::Own)) {
    hero->Object().SetActive(true);
    hero->SetControll(IsPartner(*hero));
    // Comes after SetControll, so that the heroes are assigned to player or AI but don't act yet.
    hero->StopAI();
  }
}

void CharacterManager::ActiveCharacter_PVE() {
  LogMgr::Log(LogEnum::Default, "ActiveCharacter_PVE : current_character = {}", current_character);
  SpawnPlayerCharacterPVE();
  for (const auto& rival : Fighters(Side::Enemy)) {
    SendAgainstPlayer(*rival);
    rival->StopAI();
  }
  // A guild stage has no count-down to wait for here, so the fight starts at once.
  if (PlayedStage::type == E_StageEventType::GUILD) PlayPVECharacter();
}

void CharacterManager::PlayPVECharacter() {
  const bool inArena = PlayedStage::type == E_StageEventType::PVE;
  for (const auto& hero : Fighters(Side::Own)) {
    if (inArena && !IsPartner(*hero)) {
      hero->IsLockInput = false;
      isControlledByAI = true;
      ShowAutoIcon();
    }
    // In the arena the AI also takes over the player's own hero. Elsewhere it gets only the
    // partners.
    hero->SetControll(inArena || IsPartner(*hero));
  }
  ActivateEnemy();
}

void CharacterManager::ActiveCharacter_GuildWar() {
  SpawnPlayerCharacterPVE();
  // Has to follow SpawnPlayerCharacterPVE, which stops the AI of the whole team. This starts the
  // partners again.
  ActivateAlly();
  DeactivateEnemy();
}

void CharacterManager::ActivateAlly() {
  for (const auto& hero : Fighters(Side::Own)) IsPartner(*hero) ? hero->PlayAI() : hero->StopAI();
}

void CharacterManager::ActivateEnemy() {
  for (const auto& rival : Fighters(Side::Enemy)) {
    rival->Object().SetActive(true);
    rival->SetControll(true);
  }
}

void CharacterManager::DeactivateEnemy() {
  for (const auto& rival : Fighters(Side::Enemy)) rival->Object().SetActive(false);
}

void CharacterManager::SpawnEnemyCharacter_GuildWar(const SceneObject& transform, int spawnIndex) {
  const auto defenders =
      SpawnManager::instance ? SpawnManager::instance->GetActivateMonster() : std::vector<Ref<SceneObject>>();
  for (const auto& rival : Fighters(Side::Enemy)) {
    // The rival is moved before he is shown, so he doesn't appear at his old place first.
    rival->Object().SetPosition(transform.Position());
    SendAgainstPlayer(*rival);
    rival->unitData->spawn_index = spawnIndex;
    if (!rival->controller) continue;
    // The rival and the monsters that are active now pass through each other instead of blocking
    // the way. Monsters that appear later aren't covered.
    for (const auto& monster : defenders) {
      if (const auto body = monster->GetBelow<BoxCollider>()) rival->controller->Ignore(*body);
    }
  }
}

void CharacterManager::StopCharacters_PVE() {
  for (const Side side : {Side::Own, Side::Enemy}) {
    for (const auto& hero : Fighters(side)) {
      // Hidden heroes keep their control setting.
      if (hero->Object().Shown()) hero->SetControll(false);
    }
  }
}

void CharacterManager::ResetCharPosition_PVE() {
  std::size_t placed = 0;
  for (const auto& hero : Fighters(Side::Own)) {
    // A dead hero uses up no point. If the first of three is dead, the second moves to
    // PlayerPoint_0 and the third to PlayerPoint_1.
    if (!hero->IsDie) PlaceAt(hero->Object(), PlayerPoint(placed++));
  }
}

std::vector<Ref<SceneObject>> CharacterManager::GetActiveCharacter(bool isEnemy) const {
  std::vector<Ref<SceneObject>> opponents;
  // Goes through the dictionaries directly, so unlike Fighters it includes a visible Shinmu.
  for (const auto& [key, hero] : isEnemy ? dic_characters : dic_enemyCharacters) {
    if (hero && hero->Shown()) opponents.push_back(hero);
  }
  return opponents;
}
