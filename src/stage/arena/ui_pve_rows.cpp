// The two rows of rivals in the arena's lobby: their figures, and paying for new rivals.
#include "combat/heroes/player_parts.h"
#include "engine/drawing/visual.h"
#include "gear/hero/character_view.h"
#include "net/ask_once.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/content/rivals.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/arena/ui_pve.h"
#include "stage/arena/ui_pve_enemy_info.h"
#include "stage/arena/ui_pve_ready_rank_info.h"
#include "stage/run/entry_payment.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/ui_utility.h"

using enum PVE_READY_STATE;

namespace {

namespace CM = CommonMethod;

constexpr int testTeams = 5;

// This name is the player's key among the leaders and is also passed to RankTeams, so an empty
// nickname must give the same fallback each time.
std::string OwnTeamName() {
  const std::string& nickname = UserInfo::instance().Account().NickName;
  return nickname.empty() ? "MyTeam" : nickname;
}

// Takes the limit from the player's current tier. A tier without a row gives no limit instead of
// 0.
std::optional<std::int64_t> PointCeiling() {
  const auto* tier = TableManager::instance->tableDataRankTier.GetData(PVE_Data::curTierId);
  return tier ? std::optional<std::int64_t>(tier->rank_point) : std::nullopt;
}

// Returns a reference, so that the answer to a refresh can store its new count through it.
std::int32_t& RefreshesOf(PVE_READY_STATE row) {
  return row == PVE_RANKING ? PVE_Data::curBattleResetCnt : PVE_Data::curChallengeResetCnt;
}

// The price depends on the row and on how many refreshes it has had: after 3, the entry for 3
// applies. Null means that no further refresh is on offer.
const TableDataResetWealth* RefreshPrice(PVE_READY_STATE row) {
  return TableManager::instance->tableDataResetWealth.GetData(static_cast<std::int32_t>(row),
                                                              RefreshesOf(row));
}

Ref<SceneObject> CreateCharacterModel(std::int32_t id) {
  const auto figure = CreateCharacter_View(id, false);
  if (const auto bones = figure ? FindWidget<Model>(*figure, "root_bone") : nullptr) bones->SetEnabled(false);
  return figure;
}

} // namespace

// Any other state ends up at the ranking row here, but at the challenge count in RefreshesOf. Pass
// just the two states that have a row.
UI_PVE::Row& UI_PVE::RowOf(PVE_READY_STATE state) {
  return state == PVE_CHALLENGE_TIER_UP ? challengeRow : rankingRow;
}

// Replaces a row's rivals. Teams and leaders are collected at once, the old figures go back to the
// pool, and BuildRow creates the new ones a frame later.
void UI_PVE::SetRivalData(PVE_READY_STATE state, const PVE_Data::Rivals& rivals) {
  PVE_Data::RivalsOf(state) = rivals;
  Row& row = RowOf(state);
  row.teams.clear();
  Leaders leaders;
  for (const auto& rival : rivals) {
    const PVE_ChallengeReadyInfo& team = row.teams.emplace_back(TeamOf(rival));
    for (CharacterStatus& hero : HeroesOf(rival.sCharacterInfo, rival.nBaseCharType)) {
      // try_emplace keeps the first leader found under a team's name; a later one with the same
      // name changes nothing.
      if (hero.charleader) leaders.try_emplace(team.team_name, std::move(hero));
    }
  }
  ReleaseModels(row);
  // A build that still waits for its frame must not go on. Two builds of the ranking row would
  // each add the player's own team.
  row.building.Stop();
  row.building = StartRoutine(BuildRow(state, std::move(leaders)));
  row.isRefresh = false;
}

// Takes the leaders by value, because the routine continues after SetRivalData has returned and
// its locals are gone.
Routine UI_PVE::BuildRow(PVE_READY_STATE state, Leaders leaders) {
  co_await NextFrame();
  Row& row = RowOf(state);
  const bool ranks = state == PVE_RANKING;
  // The player's own team stands in the ranking row alone. It is added here because the list of
  // rivals does not supply it.
  if (ranks) {
    leaders.try_emplace(OwnTeamName(), UserInfo::instance().GetCurrentCharacterStatus());
    row.teams.push_back({.isMyTeam = true,
                         .team_name = OwnTeamName(),
                         .team_power = PVE_Data::curTeamPower,
                         .point = PVE_Data::curRankPoint});
  }
  // Contains indexes into row.teams, from the last rank to the first. With 6 teams, place 0 gets
  // rank 6 and place 5 gets rank 1.
  const auto order = RankTeams(row.teams, PointCeiling(), ranks ? OwnTeamName() : "");
  for (int place = 0; place < std::ssize(order); ++place) {
    PVE_ChallengeReadyInfo& team = row.teams[order[place]];
    const int rank = static_cast<int>(order.size()) - place;
    if (ranks) team.rank = rank;
    if (team.isMyTeam) rankInfoPanel->SetRank(PVE_Data::curGroupRank = rank);
    // A team without a known leader gets no figure, but it keeps its place and rank, so the others
    // do not move up.
    if (const auto leader = leaders.find(team.team_name); leader != leaders.end())
      row.models.push_back(CreateCharacter(place, team, rank, leader->second, state));
  }
  // Must follow the loop, since it sets which plates are seen for the figures just added.
  SetVisibleCharInfoObject(curUIstate);
}

// Dresses a pooled figure for one team and puts it in the row: index 3 stands three steps from the
// start of the layout. Everything that depends on the team is set again, because the figure may
// have served another team before.
PVE_ReadyObject UI_PVE::CreateCharacter(int index, const PVE_ChallengeReadyInfo& team, int rank,
                                        const CharacterStatus& status, PVE_READY_STATE state) {
  PVE_ReadyObject figure = Fetch(status.ID);
  // A figure without a model is still returned. The row then gives it back to the pool later, and
  // SetVisibleCharInfoObject keeps its plate hidden.
  if (!figure.modelObject) return figure;
  figure.nick = team.team_name;

  const RowLayout& layout = state == PVE_RANKING ? rankingLayout : challengeLayout;
  SceneObject& model = *figure.modelObject;
  model.SetPosition(layout.start + layout.step * static_cast<float>(index));
  model.SetEuler({0, layout.yaw, 0});
  model.SetLocalScale(layout.scale);
  if (const auto parts = model.Get<PlayerParts>())
    parts->ChangeParts(E_CHARACTER{status.ID}, status.GetCurrentCharEquipInfo());

  UI_PVE_EnemyInfo& plate = *figure.enemyInfo;
  plate.Object().name = "Plate_" + team.team_name;
  plate.Object().SetLocalScale(layout.plateScale);
  plate.InitEnemyInfo(PVE_Data::curTierId, team.team_name, Truncate<int>(team.team_power), rank, team.point,
                      team.isWin, state, team.isMyTeam);
  plate.SetTargetPos(model);
  return figure;
}

// Takes a waiting figure of this hero from the pool, or creates one if none waits. Model and plate
// stay together as a pair, and just the model is shown here.
PVE_ReadyObject UI_PVE::Fetch(std::int32_t modelId) {
  auto& waiting = teamObjectPool[modelId];
  if (waiting.empty()) {
    waiting.push({.modelId = modelId,
                  .modelObject = CreateCharacterModel(modelId),
                  .enemyInfo = orgEnemyInfoObj->Object().CopyUnder(Object())->Get<UI_PVE_EnemyInfo>()});
  }
  const PVE_ReadyObject figure = std::move(waiting.front());
  waiting.pop();
  SetShown(figure.modelObject, true);
  return figure;
}

void UI_PVE::ReleaseModels(Row& row) {
  // The exchange empties the row before the loop, so no figure is in the row and in the pool at
  // the same time.
  for (const PVE_ReadyObject& figure : std::exchange(row.models, {})) {
    SetShown(figure.modelObject, false);
    SetShown(figure.enemyInfo, false);
    teamObjectPool[figure.modelId].push(figure);
  }
}

void UI_PVE::SetVisibleCharInfoObject(PVE_READY_STATE state) {
  for (const PVE_READY_STATE row : {PVE_RANKING, PVE_CHALLENGE_TIER_UP}) {
    for (const PVE_ReadyObject& figure : RowOf(row).models)
      SetShown(figure.enemyInfo, row == state && figure.modelObject);
  }
}

// Asks whether to pay for new rivals. The whole offer is passed to AskOnNewDay, so that the price
// is looked up afresh if the offer is made again.
void UI_PVE::OfferRefresh(PVE_READY_STATE state) {
  const auto offer = [window = Ref(*this), state] {
    if (window) window->OfferRefresh(state);
  };
  if (AskOnNewDay(offer)) return;
  const auto* price = RefreshPrice(state);
  if (!price) return ShowTooltipText("IDS_Battle_NoRefresh");
  // Locks the row against a second offer while a question or a request is open. SetRivalData
  // unlocks it when the new rivals arrive.
  if (std::exchange(RowOf(state).isRefresh, true)) return;
  SetCameraMove(false);
  // Wraps either answer: it checks that the window still exists and restores dragging before it
  // calls the handler.
  const auto answer = [this, state](void (UI_PVE::*handler)(PVE_READY_STATE)) {
    return [window = Ref(*this), state, handler] {
      if (!window) return;
      window->SetCameraMove(window->curUIstate == PVE_RANKING);
      std::invoke(handler, *window, state);
    };
  };
  CM::CreateEventOpenPopupTwoButtonCost({.title = Text("IDS_Battle_Reset"),
                                         .text = Text("IDS_Battle_Message_5"),
                                         .yes = Text("IDS_System_Msg_CostPopup"),
                                         .onYes = answer(&UI_PVE::ClickedConfirmRefresh),
                                         .otherwise = answer(&UI_PVE::AllowRefresh),
                                         .cost = price->wealth_value,
                                         .costId = price->wealth_type});
}

// Looks the price up again, since it may have changed while the question was open. With a price of
// 50, 49 are refused and 50 are enough.
void UI_PVE::ClickedConfirmRefresh(PVE_READY_STATE state) {
  const auto* price = RefreshPrice(state);
  if (price && UserInfo::instance().GetGoods(WealthType{price->wealth_type}) < price->wealth_value) {
    AllowRefresh(state);
    return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  }
  if (NetworkManager::instance().UseNetwork) return AskForRivals(state, true);
  // Without the network, test teams replace the row at once and no request is sent.
  ReleaseModels(RowOf(state));
  CreateTestRandomCharacter(0, testTeams);
  SetPVECamera(state);
  AllowRefresh(state);
}

void UI_PVE::AskForRivals(PVE_READY_STATE state, bool paid) {
  Request_Rival_Change request(WorldMap_CM_Protocol::CM_RIVAL_CHANGE);
  // The number of the state goes into the request and also selects the price row, so the enum's
  // values must not be renumbered.
  request.nRivalType = static_cast<std::uint8_t>(state);
  request.nPayType = paid;
  const auto allow = [this, state] { AllowRefresh(state); };
  const auto show = [this](const Receive_Rival_Change& change) { PacketResultRefreshHeroCombatInfo(change); };
  // If AskOnce returns false, the row is unlocked here, or it would take no further offer.
  if (!AskOnce(request, {*this, show, allow})) allow();
}

void UI_PVE::PacketResultRefreshHeroCombatInfo(const Receive_Rival_Change& change) {
  const PVE_READY_STATE row{change.nRivalType};
  // The number comes from the answer. Other values are dropped, because RefreshesOf and RowOf
  // would map them to a row.
  if (row != PVE_RANKING && row != PVE_CHALLENGE_TIER_UP) return;
  // Stored before the row is unlocked, so that the next offer uses the new price.
  RefreshesOf(row) = change.nResetCount;
  SetRivalData(row, change.listRival);
}
