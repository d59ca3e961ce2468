// The weekly trials. There are two kinds, which take turns from day to day.
#include "protocol/content/weekly_trials.h"
#include "practice/world/quests/quests.h"

#include "practice/single/trials.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/weekly_trial_type.h"
#include "tables/rows/result_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using Stage = TableDataStageResultDayDungeon;

constexpr auto weekly = SingleDungeonType::DAYDUNGEON;

// Returns true if the stage is open today, and if the player has cleared the one before it.
bool MayEnter(const WorldService& world, Player& player, const Stage& stage) {
  const E_WayOfAsceticismType kind{stage.DayChallengeType};
  // The encoding counts the days from 0 for Sunday to 6 for Saturday.
  const std::chrono::weekday today(world.Today());
  if (!IsOpenOn(kind, static_cast<int>(today.c_encoding()))) return false;
  // The brackets add an entry of 0 for a kind that the player has never cleared. No stage is found
  // for it then, and only the first stage of the first difficulty is open.
  const Stage* cleared = weeklyTable->GetData(TrialsOf(player).weekly[kind]);
  if (!cleared) return stage.Difficulty == 1 && stage.StageID == 1;
  // Cleared stages stay open, and the next one joins them. If the last stage names 0 as its next,
  // the larger id is still its own. The comparison needs ids that rise in the order of play within
  // a kind.
  return stage.reference_id <= std::max(cleared->reference_id, cleared->NextStageID);
}

void FillStages(Player& player, auto& record) {
  const auto tell = [&](E_WayOfAsceticismType kind, std::uint32_t& grade, std::uint32_t& stage) {
    stage = TrialsOf(player).weekly[kind];
    // `Row` is asked only for a stage that was cleared. A kind without one reports 0 for both
    // grade and stage.
    grade = stage == 0 ? 0 : weeklyTable.Row(stage).Difficulty;
  };
  tell(E_WayOfAsceticismType::Annihilation, record.nAnnihilGrade, record.nAnnihilStage);
  tell(E_WayOfAsceticismType::Defence, record.nDefenceGrade, record.nDefenceStage);
}

void SendTrials(WorldService& world, WorldClient& client, const Request_Basic_Info_Week& request) {
  if (!EnterLobby(world, client, request, weekly)) return;
  Receive_Basic_Info_Week info(SM_BASIC_INFO_WEEK);
  FillEntries(*client.player, weekly, info.sInfo);
  FillStages(*client.player, info.sInfo);
  world.Send(client, info);
}

void StartTrial(WorldService& world, WorldClient& client, const Request_Game_Start_Week& request) {
  const Stage* stage = weeklyTable->GetData(request.info.nStageID);
  // The check for null must come first, because `MayEnter` takes the stage by reference.
  if (!stage || !MayEnter(world, *client.player, *stage))
    return world.Refuse(client, request, Refusal::StageClosed);
  using Answer = Receive_Game_Start_Week;
  StartAlone(world, client, request, weekly, Answer(SM_GAME_START_WEEK), &Answer::sCharacterInfo,
             &Answer::listChar);
}

// Returns the number of prizes, which rises with every second stage.
std::uint16_t PrizesOf(const Stage& stage) {
  constexpr int stagesOfDifficulty = 7;
  // Numbers the stages through all difficulties, with seven in each. Stage 3 of difficulty 2 is
  // number 7 + 3 = 10 and gives 11 / 2 = 5 prizes, rounded down. Stages 1 and 2 of the first
  // difficulty give one each, and stage 3 gives two.
  const int number = (stage.Difficulty - 1) * stagesOfDifficulty + stage.StageID;
  return static_cast<std::uint16_t>((number + 1) / 2);
}

void Clear(WorldService& world, Player& player, const Stage& stage, Receive_Game_Finish_Week& finish) {
  std::uint32_t& last = TrialsOf(player).weekly[E_WayOfAsceticismType{stage.DayChallengeType}];
  // Winning an earlier stage again must not lower the progress, so the larger id stays.
  last = std::max<std::uint32_t>(last, stage.reference_id);
  // Unlike in the tower, gold, experience and prizes don't depend on whether the stage was cleared
  // before.
  const auto [gold, exp] = EarnInStage(player, stage.ClearGold, stage.ClearExp);
  finish.sInfo.nAddGold = gold;
  finish.sInfo.nAddExp = exp;
  GivePrize(world, player, stage.RewardID, finish, PrizesOf(stage));
}

void FinishTrial(WorldService& world, WorldClient& client, const Request_Game_Finish_Week& request) {
  if (!EndPlay(world, client, request, weekly, request.info.nStartTocken, request.info.nStageID)) return;
  Player& player = *client.player;
  Receive_Game_Finish_Week finish(SM_GAME_FINISH_WEEK);
  // Zero means success here, too. `Clear` must run before the answer is filled, or the totals and
  // the last stages would be those from before the victory.
  if (request.info.nIsStageClear == 0) Clear(world, player, weeklyTable.Row(request.info.nStageID), finish);
  FillEnd(player, weekly, request.info, finish.sInfo);
  FillStages(player, finish.sInfo);
  // A lost trial still gets an answer with the current totals, but it doesn't count for quests.
  if (request.info.nIsStageClear == 0)
    CountDeed(world, player, QuestTitleType::SINGLE_DUNGEON_WEEK,
              static_cast<std::int32_t>(request.info.nStageID));
  SendResult(world, client, std::move(finish));
}

const WorldFeature weeklyTrials([](WorldService& world) {
  world.On(CM_BASIC_INFO_WEEK, SendTrials);
  world.On(CM_GAME_START_WEEK, StartTrial);
  world.On(CM_GAME_FINISH_WEEK, FinishTrial);
});

} // namespace

} // namespace practice
