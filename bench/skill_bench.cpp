/*
 * Times UI_SkillManagement::Select alone, on a window whose list is filled from the skill table
 * and then lengthened to 40 entries.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "gear/skills/ui_skill_management.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

// A tap on a skill in a list of 40 must take less than 2 ms.
void SkillTap(benchmark::State& state) {
  SetAssetFolders({"assets"});
  NewObject("TableManager").Add<TableManager>();
  UserInfo& user = UserInfo::instance();
  user.Account().LeaderCharater = 10101001;
  auto& skills = user.GetCurrentCharacterStatus().Skills;
  skills.clear();
  for (const auto* row : TableManager::instance->tableDataSkillInfo.GetDatas()) {
    if (row->type == "active" && row->skill_grade == 1)
      skills.push_back(std::make_shared<CSkillV>(row->reference_id, 1));
  }
  UI_SkillManagement& window = NewObject("Skills").Add<UI_SkillManagement>();
  window.UpdateSkillInfos();
  SharedSkills& listed = window.listActiveSkill;
  // Repeats the list's own entries until there are 40: with 6 skills, entry 6 is entry 0 again.
  // The list must not be empty here, as listed[0] is read first.
  for (std::size_t i = 0; listed.size() < 40; ++i) listed.push_back(listed[i]);
  std::size_t next = 0;
  // The remainder leads from the last entry back to the first, so successive taps go to successive
  // entries.
  for (auto _ : state) window.Select(listed[next++ % listed.size()]);
  Lifecycle::EndAll();
}
BENCHMARK(SkillTap)->Unit(benchmark::kMicrosecond);

} // namespace
