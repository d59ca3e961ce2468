/*
 * Shows the state of an arena battle: the clock, the two teams with their numbers of standing
 * fighters, and the health in their frames. The combat code reaches it through two hooks, one that
 * fills the teams and one that reports health. Falls are collected for each team, and
 * CheckEndBattle derives the outcome from them and from the time left.
 */
#include "stage/arena/ui_pve_battle_score.h"

#include "combat/fight_director.h"
#include "combat/team/character_manager.h"
#include "core/settings/edition.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "player/stats/character_status.h"
#include "stage/arena/ui_pve_battle_char_info.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "ui/widgets/clock_text.h"

COMPONENT(UI_PVE_BattleScore);

namespace {

// Returns true in the edition KW, where each team has only one hero.
bool IsDuel() {
  return IsKwEdition();
}

// Reports that come while no score exists are dropped.
const DefineHook health(ShowArenaHealth, [](std::int32_t unitId, bool isEnemy, int hp, int maxHp) {
  if (UI_PVE_BattleScore::instance) UI_PVE_BattleScore::instance->SetHP_PVE(unitId, isEnemy, hp, maxHp);
});

const DefineHook team(ShowArenaTeam,
                      [](const std::string& name, const std::vector<CharacterStatus>& team, bool isEnemy) {
                        const auto score = UI_PVE_BattleScore::instance;
                        if (score)
                          isEnemy ? score->InitEnemyTeam(name, team) : score->InitPlayerTeam(name, team);
                      });

} // namespace

void UI_PVE_BattleScore::Describe(Kind<UI_PVE_BattleScore>& kind) {
  using Self = UI_PVE_BattleScore;
  kind.Member("lb_time", &Self::lb_time);
  kind.Member("labelDamageChangedMessage", &Self::labelDamageChangedMessage);
  kind.Member("lb_myTeamName", &Self::myTeam, &Team::lb_name);
  kind.Member("lb_myTeamCount", &Self::myTeam, &Team::lb_count);
  kind.Member("listMyTeamInfo", &Self::myTeam, &Team::frames);
  kind.Member("lb_enemyTeamName", &Self::enemyTeam, &Team::lb_name);
  kind.Member("lb_enemyTeamCount", &Self::enemyTeam, &Team::lb_count);
  kind.Member("listEnemyTeamInfo", &Self::enemyTeam, &Team::frames);
}

void UI_PVE_BattleScore::OnCreate() {
  instance = *this;
  // All frames are hidden before the duel drops some of them, because a dropped frame could no
  // longer be reached here and would stay visible.
  for (const Team* team : {&myTeam, &enemyTeam}) {
    for (const auto& frame : team->frames) SetShown(frame, false);
  }
  if (IsDuel()) {
    // The player's only hero in a duel is the one under control, who has no frame.
    myTeam.frames.clear();
    if (!enemyTeam.frames.empty()) enemyTeam.frames.resize(1);
  }
  OnInGameEvent(*this, InGameEvent::DamageMultiflierChanaged,
                &UI_PVE_BattleScore::EventDamageMultiplierChanged);
}

void UI_PVE_BattleScore::OnFrame() {
  if (!isPlayTime) return;
  // The time may fall below zero. SetTime shows that as zero, and CheckEndBattle treats it as run
  // out.
  curTime -= Time().delta;
  SetTime(Truncate<int>(curTime));
}

void UI_PVE_BattleScore::InitPlayerTeam(const std::string& name,
                                        const std::vector<CharacterStatus>& listStat) {
  myTeamNick = name;
  // The list lacks the hero whom the player controls, so he is added to the count: three listed
  // heroes make a team of 4.
  myTeam.Fill(name, listStat, static_cast<int>(listStat.size()) + 1);
  SetText(labelDamageChangedMessage, "");
}

void UI_PVE_BattleScore::InitEnemyTeam(const std::string& name,
                                       const std::vector<CharacterStatus>& listStat) {
  enemyTeam.Fill(name, listStat, static_cast<int>(listStat.size()));
}

void UI_PVE_BattleScore::Team::Fill(const std::string& name, const std::vector<CharacterStatus>& framed,
                                    int fighters) {
  playerCount = IsDuel() ? 1 : fighters;
  SetText(lb_name, name);
  SetText(lb_count, std::to_string(playerCount));
  // Heroes beyond the last frame get none, though they count as fighters, and spare frames stay
  // hidden.
  for (std::size_t index = 0; index < std::min(framed.size(), frames.size()); ++index) {
    SetShown(frames[index], true);
    frames[index]->InitCharInfo(framed[index].ID, framed[index].Level);
  }
}

bool UI_PVE_BattleScore::Team::NoteFall(std::int32_t unitId) {
  // Health of zero may be reported more than once for a hero. Only the first report counts as a
  // fall, and the others return false.
  if (!fallen.insert(unitId).second) return false;
  SetText(lb_count, std::to_string(Standing()));
  return true;
}

// Shows the time without starting the clock, which runs only after StartBattleTime.
void UI_PVE_BattleScore::SetDefaultBattleTime(float time) {
  curTime = time;
  SetTime(Truncate<int>(time));
}

void UI_PVE_BattleScore::StartBattleTime(float time) {
  curTime = time;
  isPlayTime = true;
}

void UI_PVE_BattleScore::SetTime(int data) {
  const int seconds = std::max(data, 0);
  SetText(lb_time, MinutesAndSeconds(seconds));
}

void UI_PVE_BattleScore::SetHP_PVE(std::int32_t unitId, bool isEnemy, int hp, int maxHp) {
  const bool isDown = hp <= 0;
  const auto heroes = CharacterManager::instance;
  // The controlled hero has no frame, so only his fall is noted. The key is built from myTeamNick,
  // so InitPlayerTeam has to run before the first report.
  if (!isEnemy && heroes && CharacterManager::KeyOf(myTeamNick, unitId) == heroes->current_character) {
    if (isDown) myTeam.NoteFall(unitId);
    return;
  }
  Team& team = isEnemy ? enemyTeam : myTeam;
  const auto frame = std::ranges::find(team.frames, unitId, [](const auto& one) { return one->unitId; });
  // A repeated report of a fall ends here, since the frame already shows the hero as dead.
  if (frame == team.frames.end() || (isDown && !team.NoteFall(unitId))) return;
  (*frame)->SetHp(static_cast<float>(hp), static_cast<float>(maxHp));
}

// The falls are checked before the time, so beating the last rival just as the clock runs out is
// still a win. If both teams are down, or both still stand at the end of the time, it is a draw.
PVE_Battle_State UI_PVE_BattleScore::CheckEndBattle() const {
  using enum PVE_Battle_State;
  const bool rivalsAreDown = enemyTeam.Standing() <= 0;
  if (myTeam.Standing() <= 0) return rivalsAreDown ? DRAW : LOSE;
  if (rivalsAreDown) return WIN;
  return curTime > 0 ? PLAY : DRAW;
}

void UI_PVE_BattleScore::EventDamageMultiplierChanged(EventParam& eventParam) {
  const auto* band = ClientCommand(ValueIn<int>(eventParam));
  // Without a matching command the previous message stays.
  if (!band) return;
  // The parameter at index 2 is the number that is put into the text whose key is at index 3.
  const std::array percent{std::to_string(band->listParams[2])};
  SetText(labelDamageChangedMessage, CommonMethod::GetLocalTextDirect(Text(band->listParams[3]), percent));
}
