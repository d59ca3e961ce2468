// Stages of the story: which are open, their stars and their rewards.
#include "protocol/content/story.h"

#include <set>

#include "practice/player/hero_stats.h"
#include "practice/single/trials.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/quests/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataStageResult> resultTable("Kestrix/StageResult");
const Table<TableDataStageEvent> stageTable("Kestrix/StageEvent");

constexpr auto story = SingleDungeonType::STORY;
constexpr std::uint32_t firstStage = 101, stagesOfTheme = 3;
constexpr std::uint32_t themesOfDifficulty = 10'000;
// Rewards by difficulty: tickets and potions, then scrolls that refine equipment and protect it. The client's
// texts IDS_Seal_ThemeReward_1 to 4 contain them, too.
constexpr std::array<std::array<CSPACKET_INVEN_COUNT_INFO, 2>, 4> themeRewards{{
    {{{56001001, 3}, {54001001, 10}}},
    {{{53001001, 10}, {53001002, 5}}},
    {{{53001001, 20}, {53001003, 10}}},
    {{{53001005, 20}, {53001004, 10}}},
}};

// Returns true for a theme's bonus stage. It opens when the player has all stars of the theme, and can be won
// once a day.
constexpr bool IsBonus(std::uint32_t stage) {
  return stage % 100 > stagesOfTheme;
}

constexpr std::uint32_t ThemeOf(std::uint32_t stage) {
  return stage - stage % 100;
}

struct Progress {
  static constexpr std::string_view savedAs = "story";
  void Layout(StateCodec& io) {
    io(stars, rewardedThemes, current, lastOpen, bonuses);
    if (io.Reads() && !stars.empty()) paidToAll = stars.rbegin()->first;
    io(paidToAll);
    std::erase_if(stars, [](const auto& stage) { return !resultTable->GetData(stage.first); });
    for (std::uint32_t* stage : {&current, &lastOpen}) *stage = LastStageUpTo(*stage, resultTable);
  }

  std::map<std::uint32_t, std::uint8_t> stars; // by cleared stage
  std::set<std::uint32_t> rewardedThemes;
  std::uint32_t current = 0, lastOpen = 0;
  std::uint32_t partner = 0; // in the running stage
  std::map<std::uint32_t, std::chrono::local_days> bonuses; // day of the last victory
  std::uint32_t paidToAll = 0; // last stage that was won before each hero had his own `StagesOfHero`

  bool HasAllStars(std::uint32_t theme) const {
    const auto isWon = [&](std::uint32_t number) {
      const auto cleared = stars.find(theme + number);
      return cleared != stars.end() && cleared->second >= allStars;
    };
    return std::ranges::all_of(std::views::iota(1u, stagesOfTheme + 1), isWon);
  }
};

struct StagesOfHero {
  static constexpr std::string_view savedAs = "own stages";
  void Layout(StateCodec& io) { io(last, later); }

  std::uint32_t last = 0; // the hero gets nothing more for the stages up to this one
  std::set<std::uint32_t> later{}; // later stages that have paid the hero
};

// Returns the player's progress. If his hero was created with a high level, he has cleared the first stages.
Progress& ProgressOf(Player& player) {
  Progress& progress = player.Of<Progress>();
  if (progress.lastOpen != 0) return progress;
  progress.current = progress.lastOpen = firstStage;
  if (!player.Leader().IsGrown()) return progress;
  progress.stars = {{101, 3}, {102, 3}, {103, 2}, {201, 3}, {202, 1}};
  progress.lastOpen = 203;
  return progress;
}

// Returns true if the bonus stage was won today.
bool IsEmptied(WorldService& world, const Progress& progress, std::uint32_t stage) {
  const auto won = progress.bonuses.find(stage);
  return won != progress.bonuses.end() && won->second == world.Today();
}

void SendStoryStages(WorldService& world, WorldClient& client, const Request_Basic_Info_Grow& request) {
  if (!EnterLobby(world, client, request, story)) return;
  Player& player = *client.player;
  const Progress& progress = ProgressOf(player);
  Receive_Basic_Info_Grow info(SM_BASIC_INFO_GROW);
  FillEntries(player, story, info.sInfo);
  for (const Hero& hero : player.heroes) info.sInfo.sCharacterInfo.push_back(SummaryOf(hero));
  info.sInfo.nCurrentStage = progress.current;
  info.sInfo.nUsableLastStage = progress.lastOpen;
  for (const auto& [stage, stars] : progress.stars) info.listStage.push_back({stage, stars});
  if (!progress.stars.contains(progress.lastOpen)) info.listStage.push_back({progress.lastOpen, 0});
  for (const auto* row : resultTable->GetDatas()) {
    const auto stage = static_cast<std::uint32_t>(row->reference_id);
    if (IsBonus(stage) && progress.HasAllStars(ThemeOf(stage)))
      info.listStage.push_back({stage, IsEmptied(world, progress, stage) ? allStars : std::uint8_t{0}});
  }
  for (const auto theme : progress.rewardedThemes)
    info.listTheme.push_back({static_cast<std::uint16_t>(theme)});
  world.Send(client, info);
}

// Returns the stats with which the partner fights. Most players train only one hero, and the others would
// fall at once in his stages. So a partner has at least his leader's health, and more if his level is lower.
std::vector<CSPACKET_STATUS_INFO> StatsOfPartner(const Hero& partner, const Hero& leader) {
  constexpr float levelsForTwice = 13; // below the leader, for twice his health
  constexpr float most = 5; // times the leader's health
  auto stats = StatsOf(partner);
  const auto health = std::ranges::find(stats, static_cast<std::uint16_t>(StatusOptionType::HP_VALUE),
                                        &CSPACKET_STATUS_INFO::status_id);
  const float gap = static_cast<float>(std::max(leader.Level() - partner.Level(), 0)) / levelsForTwice;
  // Monsters hurt heroes far below their level several times as much, so a large gap counts more.
  health->value = std::max(health->value, HeroStats(leader).MaxHp() * std::min(1 + gap * gap, most));
  return stats;
}

void StartStage(WorldService& world, WorldClient& client, const Request_Game_Start_Grow& request) {
  Player& player = *client.player;
  Progress& progress = ProgressOf(player);
  const auto [partner, stage] = request.info;
  if (!player.Has(partner) || partner == player.leader)
    return world.Refuse(client, request, Refusal::WrongHero);
  const bool isOpen = IsBonus(stage) ? progress.HasAllStars(ThemeOf(stage)) : stage <= progress.lastOpen;
  if (!resultTable->GetData(stage) || !isOpen) return world.Refuse(client, request, Refusal::StageClosed);
  if (IsEmptied(world, progress, stage)) return world.Refuse(client, request, Refusal::NotAgainToday);
  const auto play = BeginPlay(world, client, request, story, stage);
  if (!play) return;
  if (!IsBonus(stage)) progress.current = stage;
  progress.partner = partner;

  const Hero &main = player.Leader(), &sub = player.HeroOf(partner);
  Receive_Game_Start_Grow start(SM_GAME_START_GROW);
  start.sInfo = *play;
  start.sCharMain = RecordOf(main);
  start.listCharMain = StatsOf(main);
  start.listSkillMain = main.skills.known;
  start.sCharSub = RecordOf(sub);
  start.listCharSub = StatsOfPartner(sub, main);
  start.listSkillSub = sub.skills.known;
  start.booksOfPartner = BooksOf(sub);
  world.Send(client, start);
}

void Clear(WorldService& world, Player& player, Receive_Game_Finish_Grow& finish) {
  constexpr int treasure = 3; // factor for the gold of a bonus stage
  auto& result = finish.sInfo;
  const TableDataStageResult& row = resultTable.Row(result.nStageID);
  Progress& progress = ProgressOf(player);
  result.nIsStageClearGrade = StarsFor(result.nStageClearTime, row.clear_grade_3, row.clear_grade_2);
  result.nNextStageID = row.next_stage;
  const bool isBonus = IsBonus(result.nStageID);
  if (isBonus) {
    progress.bonuses[result.nStageID] = world.Today();
  } else {
    std::uint8_t& stars = progress.stars[result.nStageID];
    stars = std::max(stars, result.nIsStageClearGrade);
    progress.lastOpen = std::max(progress.lastOpen, result.nNextStageID);
    for (Hero* hero : {&player.Leader(), &player.HeroOf(progress.partner)})
      hero->Of<StagesOfHero>().later.insert(result.nStageID);
  }

  const int level = LevelOfStage(result.nStageID);
  const auto [gold, exp] =
      EarnInStage(player, goldPerStageLevel * level * (isBonus ? treasure : 1), expPerStageLevel * level);
  result.nCharacterRewardGold = gold;
  result.nCharacterRewardExp = exp;
  Hero& partner = player.HeroOf(progress.partner);
  partner.totalExp += result.nCharacterRewardExp;
  FillButtons(partner, partner.skills);
  for (const auto item : row.rewardItem) GivePrize(world, player, item, finish);
}

void FinishStage(WorldService& world, WorldClient& client, const Request_Game_Finish_Grow& request) {
  if (!EndPlay(world, client, request, story, request.info.nStartTocken, request.info.nStageID)) return;
  Player& player = *client.player;
  Receive_Game_Finish_Grow finish(SM_GAME_FINISH_GROW);
  auto& result = finish.sInfo;
  result.nStageID = request.info.nStageID;
  result.nStageClearTime = request.info.nStageClearTime;
  result.nIsStageClear = request.info.nIsStageClear;
  if (result.nIsStageClear == 0) Clear(world, player, finish);
  FillEntries(player, story, result);
  result.nCharacterFinalGold = player.Leader().purse.Amount(WealthType::Gold);
  result.nCharacterFinalExp = player.Leader().totalExp;
  result.nSubCharacterFinalExp = player.HeroOf(ProgressOf(player).partner).totalExp;
  if (result.nIsStageClear == 0) {
    NeedsNoLesson(player.Leader(), Lesson::Story);
    CountDeed(world, player, QuestTitleType::SINGLE_DUNGEON_GROW,
              static_cast<std::int32_t>(request.info.nStageID));
  }
  SendResult(world, client, std::move(finish));
}

// Returns the reward for all stars of a theme, which is paid once. The ids of a theme's stages follow its
// own. Returns an empty list if no reward is due.
std::span<const CSPACKET_INVEN_COUNT_INFO> ClaimTheme(Player& player, std::uint32_t theme) {
  Progress& progress = ProgressOf(player);
  if (!progress.HasAllStars(theme)) return {};
  if (!progress.rewardedThemes.insert(theme).second) return {};
  return themeRewards[std::min<std::size_t>(theme / themesOfDifficulty, themeRewards.size() - 1)];
}

// Pays the reward of a theme. The client sends the same request for the memories.
void RewardTheme(WorldService& world, WorldClient& client, const Request_Game_Theme_reward_Grow& request) {
  const bool isStory = resultTable->GetData(request.nThemeID + 1) != nullptr;
  const auto stacks = (isStory ? ClaimTheme : ClaimMemories)(*client.player, request.nThemeID);
  if (stacks.empty()) return world.Refuse(client, request, Refusal::NoRewardDue);
  Receive_Game_Theme_reward_Grow reward(SM_GAME_THEME_REWARD_GROW);
  reward.sInfo.nThemeID = request.nThemeID;
  GiveStacks(world, *client.player, stacks, reward);
  world.Send(client, reward);
}

// Debug command: opens the story and the memories up to their last stages, so that every difficulty can be
// chosen.
void SendStory(WorldService&, WorldClient& client) {
  Progress& progress = ProgressOf(*client.player);
  for (const auto* row : resultTable->GetDatas()) {
    if (IsBonus(static_cast<std::uint32_t>(row->reference_id))) continue;
    progress.lastOpen = std::max(progress.lastOpen, static_cast<std::uint32_t>(row->reference_id));
    if (row->next_stage != 0) progress.stars[row->reference_id] = allStars;
  }
  for (const auto* row : memoryTable->GetDatas())
    if (row->next_stage != 0) TrialsOf(*client.player).memories[row->reference_id] = allStars;
}

const DebugCommand told("story-told", SendStory);

// Older files don't store which hero has won a stage. Treats those stages as paid to each hero who has
// played, or some heroes are paid twice.
void SettleOldStages(WorldService& world) {
  for (const auto& [id, account] : world.realm.accounts) {
    for (const auto& [worldId, player] : account->players) {
      const std::uint32_t paid = std::exchange(player->Of<Progress>().paidToAll, 0);
      for (Hero& hero : player->heroes) {
        if (hero.totalExp == 0) continue;
        std::uint32_t& last = hero.Of<StagesOfHero>().last;
        last = std::max(last, paid);
      }
    }
  }
}

const WorldFeature storyStages([](WorldService& world) {
  world.OnReturn(SettleOldStages);
  world.On(CM_BASIC_INFO_GROW, SendStoryStages);
  world.On(CM_GAME_START_GROW, StartStage);
  world.On(CM_GAME_FINISH_GROW, FinishStage);
  world.On(CM_GAME_THEME_REWARD_GROW, RewardTheme);
});

} // namespace

int LevelOfStage(std::uint32_t stage) {
  for (const auto* row : stageTable->GetDatas()) {
    if (row->stageid == static_cast<std::int32_t>(stage)) return row->fn_mon_id;
  }
  return 1;
}

std::uint32_t LastClearedStory(Player& player) {
  const auto& cleared = ProgressOf(player).stars;
  return cleared.empty() ? 0 : cleared.rbegin()->first;
}

int StagesUntil(Player& player, std::uint32_t stage) {
  const std::uint32_t last = LastClearedStory(player);
  return static_cast<int>(std::ranges::count_if(resultTable->GetIDList(), [=](std::int32_t id) {
    return std::cmp_greater(id, last) && std::cmp_less_equal(id, std::max(stage, firstStage)) &&
           !IsBonus(static_cast<std::uint32_t>(id));
  }));
}

std::uint64_t TakeExpOfOthers(Player& player, std::uint32_t stage) {
  auto& [last, later] = player.Leader().Of<StagesOfHero>();
  std::uint64_t exp = 0;
  for (const std::int32_t id : resultTable->GetIDList()) {
    const auto won = static_cast<std::uint32_t>(id);
    if (won > last && won <= stage && !later.contains(won) && !IsBonus(won))
      exp += static_cast<std::uint64_t>(expPerStageLevel * LevelOfStage(won));
  }
  last = std::max(last, stage);
  std::erase_if(later, [last](std::uint32_t won) { return won <= last; });
  return exp;
}

void ClearStages(Player& player, int level) {
  Progress& progress = player.Of<Progress>();
  const auto isTheme = [](const TableDataStageEvent* row) { return row->fn_mon_id == 0; };
  for (const auto* row : stageTable->GetDatas()) {
    if (isTheme(row) || row->fn_mon_id > level) continue;
    const auto stage = static_cast<std::uint32_t>(row->stageid);
    ClearTrial(player, stage);
    const auto* result = resultTable->GetData(row->stageid);
    if (!result || IsBonus(stage)) continue;
    progress.stars[stage] = allStars;
    progress.current = progress.lastOpen = std::max<std::uint32_t>(progress.lastOpen, result->next_stage);
  }
  for (const auto* row : stageTable->GetDatas() | std::views::filter(isTheme)) {
    ClaimTheme(player, static_cast<std::uint32_t>(row->stageid));
    ClaimMemories(player, static_cast<std::uint32_t>(row->stageid));
  }
}

void OpenStory(Player& player, std::uint32_t stage) {
  Progress& progress = ProgressOf(player);
  progress.lastOpen = std::max(progress.lastOpen, stage);
}

} // namespace practice
