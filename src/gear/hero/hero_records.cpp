/*
 * Turns the numbers reported for another player's hero into six records of title, icon and text.
 * ComparedRecords calls one helper per record; the stage and arena helpers look up a table row,
 * and each result is joined with its title key. If the player hides his details, placeholders are
 * used instead, chosen in ComparedRecords for five records and in ArenaOf for the sixth.
 */
#include "gear/hero/hero_records.h"

#include "protocol/hero/hero.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

namespace {

struct Shown {
  std::string icon, text;
};

Shown NoRecord() {
  return {"window/Icon_Unlock", Text("IDS_Single_NoRecord")};
}

// Stage 0 and a stage that the table lacks count as no record. A last stage, with nextstageid
// below 1, reads as all cleared whatever its difficulty.
Shown StoryOf(std::uint32_t stageId) {
  const auto& stages = TableManager::instance->stageEventBaseData;
  const auto id = static_cast<std::int32_t>(stageId);
  if (id == 0 || !stages.CheckStage(id)) return NoRecord();
  const StageEventInfo& stage = stages.GetStageEventData(id);
  if (stage.nextstageid < 1) return {"window/Icon_ExpDungeon_Hard", Text("IDS_Single_AllStageClear")};
  constexpr std::array icons{"Normal", "Hard", "VeryHardHard", "Hell"};
  const int difficulty = stage.stage_difficult;
  // Difficulties count from 1 and the icons from 0, so 3 picks "VeryHardHard" and the text
  // IDS_Userinfo_ExpDungeonDesc_3. A number outside 1 to 4 gives an empty icon and text.
  if (difficulty < 1 || difficulty > std::ssize(icons)) return {};
  return {fmt::format("window/Icon_ExpDungeon_{}", icons[static_cast<std::size_t>(difficulty - 1)]),
          fmt::format("{}\n{}", Text(fmt::format("IDS_Userinfo_ExpDungeonDesc_{}", difficulty)),
                      stage.stageName())};
}

Shown TowerOf(std::uint32_t stageId) {
  // Floor 10 still gets the easy icon; floor 11 is the first with the normal one.
  constexpr int lastEasyFloor = 10;
  const auto* stage =
      TableManager::instance->tableDataStageResultTrial.GetData(static_cast<std::int32_t>(stageId));
  if (!stage) return NoRecord();
  if (stage->NextStage < 1) return {"window/Icon_OrdealHard", Text("IDS_Single_AllStageClear")};
  return {stage->Floor > lastEasyFloor ? "window/Icon_OrdealNormal" : "window/Icon_OrdealEasy",
          fmt::format("{}{}", stage->Floor, Text("IDS_Userinfo_OrdeaFloor"))};
}

Shown MemoryOf(std::uint32_t stageId) {
  const auto* stage =
      TableManager::instance->tableDataStageResultSeal.GetData(static_cast<std::int32_t>(stageId));
  if (!stage) return NoRecord();
  if (stage->next_stage < 1) return {"window/Icon_OrdealNormal", Text("IDS_Single_AllStageClear")};
  return {"window/Icon_OrdealEasy",
          fmt::format("{}\n{}", Text(stage->stage_mid_title), Text(stage->stage_title))};
}

// Ranks 1 to 3 have their own icons, such as Icon_Atk_Rank2. Other ranks, 0 included, share
// Icon_Atk_RankEtc.
Shown PowerOf(std::uint64_t rank) {
  const bool hasMedal = rank >= 1 && rank <= 3;
  return {hasMedal ? fmt::format("window/Icon_Atk_Rank{}", rank) : "window/Icon_Atk_RankEtc",
          Text("IDS_Rank_Value_Decs_01", rank)};
}

Shown ArenaOf(const Receive_HeroOtherHeroInfo& hero) {
  const auto* grade =
      TableManager::instance->tableDataRankTier.GetData(static_cast<std::int32_t>(hero.combat_grade));
  // The arena has its own placeholder text, so hiding is checked here and the caller uses `record`
  // instead of `open`.
  if (hero.disableCharInfoShow || hero.combat_grade == 0 || !grade)
    return {"window/Icon_Unlock", Text("IDS_Userinfo_FirstEpisode")};
  return {grade->rank_tier_icon,
          fmt::format("{}\n{}", Text(grade->rank_name), Text("IDS_Rank_Value_Decs_01", hero.combat_rank))};
}

} // namespace

std::array<HeroRecord, 6> ComparedRecords(const Receive_HeroOtherHeroInfo& hero) {
  const auto record = [](std::string_view title, Shown shown) {
    return HeroRecord{title, std::move(shown.icon), std::move(shown.text)};
  };
  // Takes a callable, not a finished Shown, so that a hidden hero's stages are not looked up.
  const auto open = [&](std::string_view title, const auto& shown) {
    return record(title, hero.disableCharInfoShow ? NoRecord() : shown());
  };
  return {open("IDS_Userinfo_Achievement_2", [&] { return StoryOf(hero.story_stage_id); }),
          open("IDS_Userinfo_Achievement_3", [&] { return TowerOf(hero.trial_stage_id); }),
          open("IDS_Userinfo_Achievement_7", [&] { return MemoryOf(hero.seal_stage_id); }),
          open("IDS_Userinfo_Achievement_4", [&] { return PowerOf(hero.battle_power_rank); }),
          open("IDS_Userinfo_Achievement_5",
               [&] {
                 return Shown{"window/Icon_Attend",
                              fmt::format("{}{}", hero.attend_check_count, Text("IDS_Guild_Main_Day"))};
               }),
          record("IDS_Userinfo_Achievement_6", ArenaOf(hero))};
}
