/*
 * Turns a class id into the texts and sprite names of the character select. One table of four
 * slots sets the order of the classes, and keys are built from a slot's position, id or name. Job
 * names and step icons come from the job step table, so TableManager must exist before the data
 * functions run.
 */
#include "entry/heroes/character_data.h"

#include <fmt/format.h>

#include <algorithm>

#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"

namespace {

struct ClassSlot {
  std::int32_t id;
  // The two names differ only in the third slot, whose text keys are written with a small letter.
  std::string_view name, nameInJobKeys;
  int jobSkillIcon;
  std::array<int, 4> skills;
};

constexpr std::array<ClassSlot, 4> slots{{
    {10101001, "Samun", "Samun", 1, {110, 119, 116, 107}},
    {10102001, "Macheon", "Macheon", 3, {308, 305, 311, 302}},
    {10103001, "Haea", "haea", 2, {402, 405, 411, 408}},
    {10104001, "Yoseon", "Yoseon", 4, {514, 505, 508, 502}},
}};

std::string JobName(const TableDataJobStep* row) {
  return row ? Text(row->stepName) : "";
}

} // namespace

std::int32_t ClassIdAt(int index) {
  return slots.at(index).id;
}

int GetCharacterIndex(std::int32_t classId) {
  const auto slot = std::ranges::find(slots, classId, &ClassSlot::id);
  return slot == slots.end() ? 0 : static_cast<int>(slot - slots.begin());
}

std::string_view GetCharacterName(std::int32_t classId) {
  const ClassSlot& slot = slots[GetCharacterIndex(classId)];
  // An unknown id also gets index 0, so comparing the id again tells it from the first class.
  return slot.id == classId ? slot.name : "";
}

CharacterData CharacterDataSetting(std::int32_t classId) {
  const int index = GetCharacterIndex(classId), number = index + 1;
  const auto trait = [classId](int which) {
    return Text(fmt::format("IDS_ChangeChara_Chara{}_{}", which, classId));
  };
  const auto icon = [index](int which) {
    // Each class has three icons in a row: index 2 gives 07, 08 and 09.
    return fmt::format("icon_character_stat_{:02}", 3 * index + which);
  };
  return {.diagram = fmt::format("Character_{}_Status", GetCharacterName(classId)),
          .jobName = JobName(TableManager::instance->tableDataJobStep.GetData(classId, 1)),
          .CharacterName = Text(fmt::format("IDS_PC_Job_{}", number)),
          .mainStatus = trait(1),
          .mainStatusIcon = icon(1),
          .attackStyle = trait(2),
          .attackStyleIcon = icon(2),
          .specialSkill = trait(3),
          .specialSkillIcon = icon(3),
          .specialJobSkill = Text(fmt::format("IDS_JobSkill_Main_Desc_{:02}", number)),
          .specialJobSkillIcon = fmt::format("icon_character_0{}", slots[index].jobSkillIcon),
          .story = Text(fmt::format("IDS_Character_Story{}", number)),
          .jobstep = {JobStepDataSetting(classId, 1), JobStepDataSetting(classId, 2)}};
}

JobStepData JobStepDataSetting(std::int32_t classId, int step) {
  const ClassSlot& slot = slots[GetCharacterIndex(classId)];
  // The table is one ahead of the text keys: step 1 reads row 2, because row 1 names the job of
  // the class itself.
  const auto* row = TableManager::instance->tableDataJobStep.GetData(classId, step + 1);
  const auto text = [&](std::string_view topic) {
    return Text(fmt::format("IDS_Job_{}_{}_{:02}", topic, slot.nameInJobKeys, step));
  };
  JobStepData data{row ? row->stepIcon : "", JobName(row),    text("Status"),
                   text("StyleAtk"),         text("Special"), {}};
  std::ranges::transform(slot.skills, data.skills.begin(), [step](int skill) {
    // The number rises with the step: 110 gives Skill_Active_3110_Icon for step 1 and
    // Skill_Active_3111_Icon for step 2.
    return fmt::format("Skill_Active_3{:02}_Icon", step - 1 + skill);
  });
  return data;
}
