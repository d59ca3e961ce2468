// The tower. Each floor has a reward for the first time that it is cleared. Most floors have another one for
// later times.
#include "practice/single/trials.h"
#include "practice/world/quests/quests.h"
#include "protocol/content/trial_tower.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/result_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr auto tower = SingleDungeonType::TRIALTOWER;

// A floor that was already cleared opens again only if it has a reward for later times. Beyond
// those, only the very next floor is open: with 30000002 reached, 30000003 may be entered, but
// 30000004 may not.
bool MayEnter(Player& player, std::uint32_t stage) {
  const auto* floor = floorTable->GetData(stage);
  if (!floor || player.Leader().Level() < floor->NeedLevel) return false;
  const std::uint32_t reached = TrialsOf(player).floor;
  if (stage <= reached) return floor->RepeatRewardID > 0;
  // Without a cleared floor, `reached` is 0 and adding 1 would not give the id of a floor, so the
  // first id of the table counts. Later steps rely on ids that follow each other without gaps.
  return stage == (reached == 0 ? floorTable->GetIDList().front() : reached + 1);
}

void SendFloors(WorldService& world, WorldClient& client, const Request_Basic_Info_Endless& request) {
  if (!EnterLobby(world, client, request, tower)) return;
  Receive_Basic_Info_Endless info(SM_BASIC_INFO_ENDLESS);
  FillEntries(*client.player, tower, info.sInfo);
  info.sInfo.sCharacterInfo = RecordOf(client.player->Leader());
  // Both fields get the highest cleared floor, which is 0 for a player who has cleared none.
  info.sInfo.nStageCurrent = info.sInfo.nStageReach = TrialsOf(*client.player).floor;
  world.Send(client, info);
}

void StartFloor(WorldService& world, WorldClient& client, const Request_Game_Start_Endless& request) {
  if (!MayEnter(*client.player, request.info.nStageID))
    return world.Refuse(client, request, Refusal::StageClosed);
  using Answer = Receive_Game_Start_Endless;
  // The two member pointers tell the shared template which fields of this answer take the hero's
  // record and his stats.
  StartAlone(world, client, request, tower, Answer(SM_GAME_START_ENDLESS), &Answer::sCharMain,
             &Answer::listChar);
}

// Returns the piece for the hero's class. The table contains the swordsman's piece.
std::int32_t PieceFor(const Hero& hero, std::int32_t swordsmansPiece) {
  constexpr std::int32_t swordsman = 10101001, classStep = 1000, pieceStep = 10000;
  // Ids of classes are 1000 apart, those of their pieces 10000. For class 10103001 the difference
  // is 2000, which makes two steps, so 20000 is added to the swordsman's piece. The division must
  // come first, as it drops what is left below a whole step.
  return swordsmansPiece + (hero.heroClass - swordsman) / classStep * pieceStep;
}

void PayFirstReward(WorldService& world, Player& player, const TableDataStageResultTrial& floor,
                    Receive_Game_Finish_Endless& finish) {
  // Only equipment depends on the class. Other rewards keep their id from the table, and their
  // value is the size of the stack.
  if (ProductType{floor.FirstRewardType} == ProductType::Equip)
    return GivePrize(world, player, PieceFor(player.Leader(), floor.FirstRewardID), finish);
  GivePrize(world, player, floor.FirstRewardID, finish, static_cast<std::uint16_t>(floor.FirstRewardValue));
}

// Gives the rewards for a cleared floor: a piece or a stack of items the first time, and gold later. Both
// times the hero gets experience.
void Clear(WorldService& world, Player& player, std::uint32_t stage, Receive_Game_Finish_Endless& finish) {
  const TableDataStageResultTrial& floor = floorTable.Row(stage);
  std::uint32_t& reached = TrialsOf(player).floor;
  // This must be known before the next line raises `reached`, which refers to the stored progress.
  // Afterwards no floor would count as new, and the first reward would never be paid.
  const bool isFirst = stage > reached;
  reached = std::max(reached, stage);
  if (isFirst) PayFirstReward(world, player, floor, finish);
  // The first time, the gold is 0 but the experience is the same as later. The answer reports what
  // `EarnInStage` returns, not the numbers of the table.
  const auto [gold, exp] =
      EarnInStage(player, isFirst ? 0 : floor.RepeatRewardValue, floor.RepeatRewardExpValue);
  finish.sInfo.nAddGold = gold;
  finish.sInfo.nAddExp = exp;
}

void FinishFloor(WorldService& world, WorldClient& client, const Request_Game_Finish_Endless& request) {
  if (!EndPlay(world, client, request, tower, request.info.nStartTocken, request.info.nStageID)) return;
  Player& player = *client.player;
  Receive_Game_Finish_Endless finish(SM_GAME_FINISH_ENDLESS);
  // Zero means that the floor was cleared. The rewards come before `FillEnd` and the reached
  // floor, so that the totals in the answer already include them.
  if (request.info.nIsStageClear == 0) Clear(world, player, request.info.nStageID, finish);
  FillEnd(player, tower, request.info, finish.sInfo);
  finish.sInfo.nStageReach = TrialsOf(player).floor;
  if (request.info.nIsStageClear == 0)
    CountDeed(world, player, QuestTitleType::SINGLE_DUNGEON_ENDLESS,
              static_cast<std::int32_t>(request.info.nStageID));
  SendResult(world, client, std::move(finish));
}

const WorldFeature towerFloors([](WorldService& world) {
  world.On(CM_BASIC_INFO_ENDLESS, SendFloors);
  world.On(CM_GAME_START_ENDLESS, StartFloor);
  world.On(CM_GAME_FINISH_ENDLESS, FinishFloor);
});

} // namespace

} // namespace practice
