// The sealed memories: a chain of stages for each class. Clearing one for the first time gives points.
#include "protocol/content/sealed_memories.h"

#include "practice/single/trials.h"
#include "practice/world/quests/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/result_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using Memory = TableDataStageResultSeal;

constexpr auto sealed = SingleDungeonType::SEALSTONE;
constexpr int statPoints = 1; // value of first_reward_type for stat points; other values mean skill points
constexpr int drop = 52001004;
// Tickets and potions. The client's text IDS_Seal_ThemeReward_Memory contains them, too.
constexpr CSPACKET_INVEN_COUNT_INFO themeReward[]{{56004001, 3}, {54001001, 10}};

// Clear uses this to choose the field of the result, and PayPoints to choose the hero's counter,
// so the client is shown the same kind of points that the hero gets.
bool PaysStatPoints(const Memory& memory, e_Server_Mode edition) {
  return memory.first_reward_type == statPoints || edition == e_Server_Mode::KW; // KW has no skill points
}

// Keeps the order of the table, which MayEnter takes as the order in which the stages open.
std::vector<const Memory*> ChainOf(Player& player) {
  auto chain = memoryTable->GetDatas();
  std::erase_if(chain, [&](const Memory* row) { return row->stage_type != player.Leader().heroClass; });
  return chain;
}

// 0 means that the stage was never cleared, because StarsFor gives at least 1. The lookup adds no
// entry for such a stage.
std::uint8_t StarsOf(Player& player, const Memory& memory) {
  const auto& stars = TrialsOf(player).memories;
  return stars.contains(memory.reference_id) ? stars.at(memory.reference_id) : 0;
}

// Walks the chain up to the first stage without stars. The id is compared before the stars, so
// that stage itself is still open. With stars 3, 1, 0, 0, the first three stages are open and the
// fourth is closed. A stage of another class isn't in the chain and gives false.
bool MayEnter(Player& player, std::int32_t stage) {
  for (const Memory* memory : ChainOf(player)) {
    if (memory->reference_id == stage) return true;
    if (StarsOf(player, *memory) == 0) break;
  }
  return false;
}

void SendMemories(WorldService& world, WorldClient& client, const Request_Basic_Info_Memory& request) {
  if (!EnterLobby(world, client, request, sealed)) return;
  Player& player = *client.player;
  Receive_Basic_Info_Memory info(SM_BASIC_INFO_MEMORY);
  FillEntries(player, sealed, info.sInfo);
  info.sInfo.sCharacterInfo = RecordOf(player.Leader());
  for (const Memory* memory : ChainOf(player)) {
    if (const auto stars = StarsOf(player, *memory))
      info.listStage.push_back({static_cast<std::uint32_t>(memory->reference_id), stars});
  }
  for (const auto theme : TrialsOf(player).rewardedThemes)
    info.listTheme.push_back({static_cast<std::uint16_t>(theme)});
  world.Send(client, info);
}

void StartMemory(WorldService& world, WorldClient& client, const Request_Game_Start_Memory& request) {
  // The chain is checked only here. When the play ends, EndPlay just compares the stage with the
  // one stored at the start.
  if (!MayEnter(*client.player, request.info.nStageID))
    return world.Refuse(client, request, Refusal::StageClosed);
  using Answer = Receive_Game_Start_Memory;
  StartAlone(world, client, request, sealed, Answer(SM_GAME_START_MEMORY), &Answer::sCharMain,
             &Answer::listCharMain);
}

void Clear(WorldService& world, Player& player, const Memory& memory, Receive_Game_Finish_Memory& finish) {
  auto& result = finish.sInfo;
  // If the limits were 60 and 90, a time of 60 would give three stars, 61 two and 91 one.
  result.nStageClearGrade = StarsFor(result.nStageClearTime, memory.clear_grade_03, memory.clear_grade_02);
  result.nNextStageID = memory.next_stage;
  // A reference into the player's saved stars, so the assignment below changes them. It must still
  // hold the old value when the first clear is detected.
  std::uint8_t& stars = TrialsOf(player).memories[memory.reference_id];
  if (stars == 0) {
    const bool forStats = PaysStatPoints(memory, world.edition);
    (forStats ? result.nCharacterRewardStatPoint : result.nCharacterRewardSkillPoint) =
        static_cast<std::uint16_t>(memory.first_reward_value);
    PayPoints(player.Leader(), memory, world.edition);
  }
  // A worse replay doesn't lower the saved stars, though the result shows the grade of this play.
  stars = std::max(stars, result.nStageClearGrade);
  const int level = LevelOfStage(static_cast<std::uint32_t>(memory.reference_id));
  // A stage of level 4 gives 1200 gold and 2000 experience before the hero's bonuses.
  const auto [gold, exp] = EarnInStage(player, goldPerStageLevel * level, expPerStageLevel * level);
  result.nCharacterRewardGold = gold;
  result.nCharacterRewardExp = exp;
  GivePrize(world, player, drop, finish);
}

void FinishMemory(WorldService& world, WorldClient& client, const Request_Game_Finish_Memory& request) {
  // Must come before any reward. EndPlay uses up the token and answers a repeated request with the
  // kept result, so a play is paid once.
  if (!EndPlay(world, client, request, sealed, request.info.nStartTocken, request.info.nStageID)) return;
  Player& player = *client.player;
  Receive_Game_Finish_Memory finish(SM_GAME_FINISH_MEMORY);
  finish.sInfo.nStageClearTime = request.info.nStageClearTime;
  // Here 0 means that the stage was cleared. After a defeat, the result has only the time, the
  // entries and the totals.
  if (request.info.nIsStageClear == 0) Clear(world, player, memoryTable.Row(request.info.nStageID), finish);
  FillEntries(player, sealed, finish.sInfo);
  // Read after Clear, so that the totals include the gains of this play.
  finish.sInfo.nCharacterFinalGold = player.Leader().purse.Amount(WealthType::Gold);
  finish.sInfo.nCharacterFinalExp = player.Leader().totalExp;
  if (request.info.nIsStageClear == 0)
    CountDeed(world, player, QuestTitleType::SINGLE_DUNGEON_MEMORY,
              static_cast<std::int32_t>(request.info.nStageID));
  SendResult(world, client, std::move(finish));
}

void RewardMemories(WorldService& world, WorldClient& client,
                    const Request_Game_Theme_reward_Memory& request) {
  // This already records the claim, so the stacks must be given below.
  const auto stacks = ClaimMemories(*client.player, request.nThemeID);
  if (stacks.empty()) return world.Refuse(client, request, Refusal::NoRewardDue);
  Receive_Game_Theme_reward_Memory reward(SM_GAME_THEME_REWARD_MEMORY);
  reward.sInfo.nThemeID = request.nThemeID;
  GiveStacks(world, *client.player, stacks, reward);
  world.Send(client, reward);
}

const WorldFeature sealedMemories([](WorldService& world) {
  world.On(CM_BASIC_INFO_MEMORY, SendMemories);
  world.On(CM_GAME_START_MEMORY, StartMemory);
  world.On(CM_GAME_FINISH_MEMORY, FinishMemory);
  world.On(CM_GAME_THEME_REWARD_MEMORY, RewardMemories);
});

} // namespace

void PayPoints(Hero& hero, const Memory& memory, e_Server_Mode edition) {
  (PaysStatPoints(memory, edition) ? hero.wonStatPoints : hero.wonSkillPoints) +=
      static_cast<std::uint32_t>(memory.first_reward_value);
}

// Looks at the whole table instead of the leader's chain, so a theme needs all stars in each of
// its stages, whatever their class.
std::span<const CSPACKET_INVEN_COUNT_INFO> ClaimMemories(Player& player, std::uint32_t theme) {
  auto stages = memoryTable->GetDatas();
  std::erase_if(stages, [&](const Memory* row) { return std::cmp_not_equal(row->theme_id, theme); });
  const auto lacksStars = [&](const Memory* row) { return StarsOf(player, *row) < allStars; };
  // The insertion comes last because it marks the theme as rewarded, and fails if it was already.
  // An unknown theme has no stages and would pass the check of the stars, hence the test for
  // empty.
  if (stages.empty() || std::ranges::any_of(stages, lacksStars) ||
      !TrialsOf(player).rewardedThemes.insert(theme).second)
    return {};
  return themeReward;
}

} // namespace practice
