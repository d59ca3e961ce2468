/*
 * Prepares a battle of the arena: it fills both team panels, lets the player choose the hero to
 * steer and swap start points, and starts the battle once the entry is settled. InitChallengeReady
 * must come first, since it sets the rival and both teams. Later taps on heroes arrive in
 * SelectSlot, where readyState decides whether they choose a fighter or swap two places. The
 * choices go to PVE_Data, which the team panels read too. A swap changes just a draft at first,
 * and SetMode stores it.
 */
#include "stage/arena/ui_pve_challenge_ready.h"

#include "core/settings/edition.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "player/account/user_info.h"
#include "stage/arena/ui_pve.h"
#include "stage/arena/ui_pve_challenge_team.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/windows/entry_button.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVE_ChallengeReady);

using enum PvE_ChallengeReadyState;

namespace {

// The only class that may fight in the edition KW.
constexpr auto warrior = static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD);

bool HasWarrior() {
  const auto& heroes = SingleDungeonData::instance().listMyStatusData;
  return std::ranges::count(heroes, warrior, &CharacterStatus::ID) > 0;
}

EntryPayment CheckEnterType() {
  return EntryPayment(*EntryPayment::RulesOf(SingleDungeonType::HEROCOMBAT), EntryPayment::OfferCash2);
}

// Places after the team's last hero stay 0, and heroes beyond the fixed size of Positions are left
// out.
PVE_Data::Positions ClassesOf(const PVE_ChallengeReadyInfo& team) {
  PVE_Data::Positions classes{};
  for (std::size_t place = 0; place < std::min(classes.size(), team.char_data.size()); ++place)
    classes[place] = team.char_data[place].char_id;
  return classes;
}

// Gives a start point to each hero who has none: the point of his class, or else the first free one.
void PlaceNewcomers(const PVE_Data::Positions& classes) {
  PVE_Data::Positions& places = PVE_Data::player_start_position;
  for (std::size_t own = 0; own < classes.size(); ++own) {
    // A class that already has a place stays where the player put it.
    if (std::ranges::count(places, classes[own]) > 0) continue;
    // His own index in the team is tried first. With places 3, 0, 0 and classes 1, 3, 2, hero 1
    // finds place 0 taken and gets place 1, hero 3 keeps place 0, and hero 2 gets place 2, which
    // makes 3, 1, 2.
    const auto place = places[own] == 0 ? places.begin() + own : std::ranges::find(places, 0);
    if (place != places.end()) *place = classes[own];
  }
}

void ShowPositions(const std::vector<Ref<Sprite>>& icons, const PVE_Data::Positions& classes) {
  for (std::size_t place = 0; place < std::min(icons.size(), classes.size()); ++place) {
    const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(classes[place]);
    CommonMethod::SetSprite(icons[place], heroClass ? heroClass->fath_spritename_icon : "");
  }
}

} // namespace

void UI_PVE_ChallengeReady::Describe(Kind<UI_PVE_ChallengeReady>& kind) {
  using Self = UI_PVE_ChallengeReady;
  kind.Widget("Team_Info_1", &Self::ownTeam);
  kind.Widget("Team_Info_2", &Self::rivalTeam);
  kind.Widget("StartButton", &Self::startButton);
  kind.Widget("Group_Select_Player", &Self::controlSelectPlayerObject);
  kind.Widget("btn_select_play_char", &Self::selectCharButton);
  kind.Widget("btn_select_play_char/img_dimmed", &Self::dimmedObject);
  kind.Widget("btn_select_play_char/Label", &Self::selectControlLabel);
  kind.Widget("btn_set_change_pos/Label", &Self::changePositionLabel);
  kind.Member("player_start_position", &Self::player_start_position);
  kind.Member("enemy_start_position", &Self::enemy_start_position);
  kind.Operation("OnClick_StartReady", &Self::OnClick_StartReady);
  // Goes straight to the battle, while OnClick_StartReady settles the entry first.
  kind.Operation("GameStart", &Self::StartPveBattle);
  kind.Operation("CancelPveBattle", &Self::CancelPveBattle);
  kind.Operation("OnClick_OpenSelectPlayerMenu", &Self::OnClick_OpenSelectPlayerMenu);
  kind.Operation("OnClick_CloseSelectPlayerMenu", &Self::OnClick_CloseSelectPlayerMenu);
  kind.Operation("OnClick_ChangePosition", &Self::OnClick_ChangePosition);
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
}

// Hiding the screen in the middle of a rearrangement keeps the swaps made so far, because SetMode
// stores the draft.
void UI_PVE_ChallengeReady::OnDisable() {
  if (readyState != COMMON) SetMode(COMMON);
}

void UI_PVE_ChallengeReady::InitChallengeReady(const PVE_ChallengeReadyInfo& infoEnemy,
                                               const PVE_ChallengeReadyInfo& infoPlayer) {
  // Must run before PlaceNewcomers. If the mode for positions were still on, a later SetMode would
  // write its old draft over the places given there.
  SetMode(COMMON);
  enemyUserIndex = infoEnemy.user_idx;
  enemyNick = infoEnemy.team_name;
  if (IsKwEdition()) {
    // Each team has only one fighter, so there is nothing to choose or to arrange.
    selectCharButton->Object().SetActive(false);
    changePositionLabel->Object().Parent()->SetActive(false);
    if (UserInfo::instance().Account().LeaderCharater != warrior) ShowTooltipText("IDS_Battle_WarriorsOnly");
    PVE_Data::control_char_type = warrior;
  } else if (PVE_Data::control_char_type == 0) {
    // 0 means that no hero has been chosen yet. A choice from an earlier visit is kept.
    PVE_Data::control_char_type = UserInfo::instance().Account().LeaderCharater;
  }
  // The order matters: ownTeam puts its heroes into slots by player_start_position and marks the
  // one in control_char_type, so both must be final before it is filled.
  PlaceNewcomers(ClassesOf(infoPlayer));
  ShowPositions(player_start_position, PVE_Data::player_start_position);
  ShowPositions(enemy_start_position, ClassesOf(infoEnemy));
  ownTeam->InitChallengeReady_Team(infoPlayer);
  rivalTeam->InitChallengeReady_Team(infoEnemy);
  InitGameStartBtn();
}

void UI_PVE_ChallengeReady::SetMode(PvE_ChallengeReadyState mode) {
  if (std::exchange(readyState, mode) == SET_BATTLE_POSITION)
    PVE_Data::player_start_position = tempPlayerStartPosition;
  // The new draft is taken after the old one is stored. The other way round, the swaps would be
  // lost.
  tempPlayerStartPosition = PVE_Data::player_start_position;
  beforeIndex = noSlot;

  const bool choosing = mode == SELECT_CONTROLL_CHARACTER, arranging = mode == SET_BATTLE_POSITION;
  SetShown(controlSelectPlayerObject, choosing);
  SetText(selectControlLabel, Text(choosing ? "IDS_ItemSelect_Complete" : "IDS_PVP_BtnPlayer"));
  SetText(changePositionLabel, Text(arranging ? "IDS_PVP_BtnChangeEnd" : "IDS_PVP_BtnChange"));
  selectCharButton->SetTouchable(!arranging);
  SetShown(dimmedObject, arranging);
  ownTeam->ShowSlotNumbers(arranging);
  ownTeam->ActivateSelectMark(noSlot);
}

void UI_PVE_ChallengeReady::OnClick_OpenSelectPlayerMenu() {
  if (readyState != SET_BATTLE_POSITION) SetMode(readyState == COMMON ? SELECT_CONTROLL_CHARACTER : COMMON);
}

void UI_PVE_ChallengeReady::OnClick_CloseSelectPlayerMenu() {
  SetMode(COMMON);
}

void UI_PVE_ChallengeReady::OnClick_ChangePosition() {
  if (readyState != SELECT_CONTROLL_CHARACTER) SetMode(readyState == COMMON ? SET_BATTLE_POSITION : COMMON);
}

void UI_PVE_ChallengeReady::OnClick_Close() {
  // Closing during a rearrangement ends just that mode, and the screen stays open.
  if (readyState == SET_BATTLE_POSITION) return SetMode(COMMON);
  if (UI_PVE::instance) UI_PVE::instance->CloseChallengeReady();
}

void UI_PVE_ChallengeReady::SelectSlot(int index, std::int32_t charType) {
  if (readyState == SET_BATTLE_POSITION) return ChangeBattlePosition(index);
  if (readyState != SELECT_CONTROLL_CHARACTER) return;
  if (!FightsInArena(charType)) return ShowTooltipText("IDS_Battle_WarriorsOnly");
  PVE_Data::control_char_type = charType;
  ownTeam->SetControllMark();
}

// The first tap remembers a slot, and a tap on another slot swaps the two. With a draft of 1, 2,
// 3, taps on slots 0 and 2 make it 3, 2, 1, redraw these two slots and clear beforeIndex. A second
// tap on the same slot leaves it marked. PVE_Data does not change until SetMode stores the draft.
void UI_PVE_ChallengeReady::ChangeBattlePosition(int index) {
  if (beforeIndex == noSlot || beforeIndex == index) {
    beforeIndex = index;
  } else {
    std::swap(tempPlayerStartPosition.at(beforeIndex), tempPlayerStartPosition.at(index));
    for (const int slot : {beforeIndex, index})
      ownTeam->UpdatePlayerData(slot, tempPlayerStartPosition[slot]);
    ShowPositions(player_start_position, tempPlayerStartPosition);
    beforeIndex = noSlot;
  }
  ownTeam->ActivateSelectMark(beforeIndex);
}

void UI_PVE_ChallengeReady::InitGameStartBtn() {
  startButton->Show(CheckEnterType());
}

void UI_PVE_ChallengeReady::StartButtonEnable(bool value) {
  startButton->Object().Get<Button>()->SetTouchable(value);
}

void UI_PVE_ChallengeReady::OnClick_StartReady() {
  if (IsKwEdition() && !HasWarrior()) return ShowTooltipText("IDS_Battle_WarriorsOnly");
  // The fighter is copied now, before new data can replace him. The screen is held as a Ref and
  // tested, since it may be gone when this runs.
  const auto redraw = [screen = Ref(*this), fighter = PVE_Data::control_char_type] {
    // The server's new data has chosen the team's leader as fighter. Restore the player's choice.
    PVE_Data::control_char_type = fighter;
    if (screen) screen->InitGameStartBtn();
  };
  // The battle starts here only if Settle returns true. redraw just updates the button and starts
  // nothing.
  if (CheckEnterType().Settle(redraw, "IDS_Battle_PopUp")) StartPveBattle();
}

void UI_PVE_ChallengeReady::StartPveBattle() {
  // Stores the draft first, or PVE_START would run with the places from before the swaps.
  if (readyState == SET_BATTLE_POSITION) SetMode(COMMON);
  CancelPveBattle();
  if (UI_PVE::instance) UI_PVE::instance->PVE_START(enemyUserIndex, enemyNick);
}

// Cancels no battle. It lets the camera move again, which UI_PVE_EnemyInfo::OnPress_EnemySelect
// has stopped.
void UI_PVE_ChallengeReady::CancelPveBattle() {
  const auto window = UI_PVE::instance;
  if (window && window->curUIstate == PVE_READY_STATE::PVE_RANKING) window->SetCameraMove(true);
}
