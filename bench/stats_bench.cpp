/*
 * Checks two costs of a hero's stats. TotalsOfAHit adds up what a hit asks of attacker and target,
 * and fails if that allocates memory. HeldPlusButton times a planned stat point in the status
 * panel. Both need the asset folders and a TableManager before they fill in a hero, and end all
 * objects when done.
 */
#include <benchmark/benchmark.h>

#include "allocations.h"
#include "engine/scene/assets.h"
#include "gear/hero/ui_panel_status_info.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/table_manager.h"

namespace {

// Asks for the totals of one hit, seen from both sides. They are added up only so that the caller
// has a single value to keep; the sum itself means nothing.
float AskForAHit(const StatusData& attacker, const StatusData& target, StatusData::Attributes& attributes) {
  // Clearing a standard container such as a vector keeps its memory, so the caller's reserved
  // space serves for hit after hit.
  attributes.clear();
  attacker.GetAttributelistType(attributes, 0);
  target.GetAttributelistType(attributes, 2);
  return attacker.GetBaseDamage() + attacker.GetCriticalChance() + attacker.GetCriticalDamage() +
         attacker.GetAddNormalDamage() + attacker.GetAddDamage_BossMonster() + attacker.GetStealHP_Percent() +
         attacker.GetConditionData(11000) + target.GetDefencePoint() + target.GetHit_Immune() +
         target.GetHit_Avoid() + target.GetHit_ReflectRate() + target.GetConditionData(11100) +
         target.GetMaxHP();
}

// A hero in town, or in a stage, and a boss hit each other. Nothing may be allocated for that.
void TotalsOfAHit(benchmark::State& state) {
  SetAssetFolders({"assets"});
  NewObject("TableManager").Add<TableManager>();

  CharacterStatus record(10101001);
  record.Level = 1;
  Receive_Hero_StatWindow_AllInfos window(WorldMap_SM_Protocol::SM_HERO_STATWINDOW_ALLINFOS);
  window.listItem = {{202, 20}, {203, 30}, {3201, 60}, {11000, 300}};
  record.SetCharcterAbilitys(window.listItem);
  // The two heroes are activated in different ways, one from the server's stat window and one from
  // the record with a buff on top, so both ways of getting totals are measured.
  StatusData inTown, inStage, boss;
  inTown.Activate(window, record);
  inStage.Activate(record, UnitDataType::PLAYER, "Ann", 0);
  inStage.buffStatus.RegisterBuff(1, StateAttribute::ATTACKDAMAGE, 2000);
  boss.Activate_Monster(1101, 1, UnitDataType::BOSS);
  StatusData::Attributes attributes;
  // Reserved before the counting starts, as the first attributes added would otherwise allocate.
  attributes.reserve(16);

  std::int64_t allocated = 0;
  for (auto _ : state) {
    const std::int64_t before = Allocations();
    for (const StatusData* hero : {&inTown, &inStage}) {
      // Each hero strikes the boss and is struck by it. Without DoNotOptimize the compiler could
      // drop the unused sums.
      benchmark::DoNotOptimize(AskForAHit(*hero, boss, attributes) + AskForAHit(boss, *hero, attributes));
    }
    // Adds up over all rounds, so a single allocation in any of them fails the run.
    allocated += Allocations() - before;
  }
  state.counters["allocations"] = static_cast<double>(allocated);
  if (allocated > 0) state.SkipWithError("the totals of a hit allocate");
  Lifecycle::EndAll();
}
BENCHMARK(TotalsOfAHit);

// Plans a stat point and takes it back, as a held button does 20 times a second. A step may take 2 ms.
void HeldPlusButton(benchmark::State& state) {
  SetAssetFolders({"assets"});
  NewObject("TableManager").Add<TableManager>();
  UserInfo& user = UserInfo::instance();
  CharacterStatus& hero = user.GetCurrentCharacterStatus();
  hero.ID = 10101001;
  hero.Level = 50;
  hero.StatPoint = 245;
  user.SetPlayerStatusData(
      Receive_Hero_StatWindow_AllInfos(WorldMap_SM_Protocol::SM_HERO_STATWINDOW_ALLINFOS));
  const auto panel =
      LoadTemplate("Prefabs/OutGame/CharacterManagement/Panel_Status")->Copy()->Get<UI_PanelStatusInfo>();
  panel->InitStatusInfo(hero.ID, true);

  int change = 1;
  for (auto _ : state) {
    panel->SetAddStatusNum(MainStatusType::DEXTERITY, change);
    // Steps of +1 and -1 take turns, so the plan is back where it began after every second round,
    // and the hero's points don't run out however many rounds there are.
    change = -change;
  }
  Lifecycle::EndAll();
}
BENCHMARK(HeldPlusButton);

} // namespace
