// The lists of the hero's skills in the window, and the chosen skill.
#include "combat/skills/skill_info.h"
#include "core/settings/edition.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_slot.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "tables/rows/skill_tables.h"

namespace {

// Adds the skill to the list, or replaces its own lower grade there.
void Place(SharedSkills& list, const SharedSkill& skill, const TableDataSkillInfo& row) {
  // A skill that is already in the list keeps its place and isn't added twice.
  if (std::ranges::count(list, skill->ID, &CSkillV::ID) > 0) return;
  const auto isLowerGrade = [&row](const SharedSkill& listed) {
    // The row is used without a test, so only skills with a row may get into a list.
    // UpdateSkillInfos sees to that.
    const auto* other = SkillRow(listed->ID);
    return other->skill_group == row.skill_group && other->skill_grade < row.skill_grade;
  };
  // The higher grade takes over the position of the lower one. If grade 1 of a group is listed and
  // grade 2 follows, the list doesn't grow.
  const auto lower = std::ranges::find_if(list, isLowerGrade);
  if (lower == list.end()) {
    list.push_back(skill);
  } else {
    *lower = skill;
  }
}

// Skills with the same number keep their order.
void SortSlotList(SharedSkills& list) {
  std::ranges::stable_sort(list, {}, &CSkillV::TypeIndex);
}

void SortSlotList_Passive(SharedSkills& list) {
  // The order comes from the table here and not from the skill's own TypeIndex. As in Place, each
  // listed skill needs a row.
  std::ranges::stable_sort(list, {},
                           [](const SharedSkill& skill) { return SkillRow(skill->ID)->passive_group_index; });
}

SharedSkill FindIn(const SharedSkills& list, std::int32_t id) {
  const auto found = std::ranges::find(list, id, &CSkillV::ID);
  return found == list.end() ? nullptr : *found;
}

// Returns the highest grade that the hero has of the chosen skill, or null.
SharedSkill SuccessorOf(std::int32_t id, const SharedSkills& known) {
  const auto* before = SkillRow(id);
  SharedSkill best;
  for (const SharedSkill& skill : known) {
    const auto* row = SkillRow(skill->ID);
    // Grade 0 never counts as a successor, and neither does a skill from another group.
    if (!before || !row || row->skill_group != before->skill_group || row->skill_grade == 0) continue;
    // Grades 1, 3 and 2 in this order end with 3. Of two equal grades the first stays, because the
    // comparison is strict.
    if (!best || SkillRow(best->ID)->skill_grade < row->skill_grade) best = skill;
  }
  return best;
}

} // namespace

void UI_SkillManagement::UpdateSkillInfos() {
  // The lists are built anew each time, so skills that the hero no longer has disappear from them.
  listActiveSkill.clear();
  listMetamorphosisSkill.clear();
  dicPassiveGroupInfo.clear();
  for (const SharedSkill& skill : UserInfo::instance().GetCurrentCharacterStatus().Skills) {
    const auto* row = SkillRow(skill->ID);
    if (!row) continue;
    const std::int32_t group = row->passive_group_id;
    if (row->type.starts_with("active")) {
      // An active skill of grade 0 gets in only while the list is still empty, so the order of the
      // hero's skills matters here.
      if (row->skill_grade > 0 || listActiveSkill.empty()) Place(listActiveSkill, skill, *row);
    } else if (row->type == "passive_transform" && group == transformGroup) {
      Place(listMetamorphosisSkill, skill, *row);
    } else if (row->type == "passive_character" && group > 0 && group != transformGroup) {
      // The index creates the group's list when its first skill arrives, so no group in the map is
      // empty. Group 0 stays out, which lets PassiveGroupOf return 0 for "not found".
      Place(dicPassiveGroupInfo[group], skill, *row);
    }
  }
  // Sorting has to wait until the lists are full, because Place appends new skills at the end.
  SortSlotList(listActiveSkill);
  SortSlotList(listMetamorphosisSkill);
  for (auto& [group, skills] : dicPassiveGroupInfo) SortSlotList_Passive(skills);
}

SharedSkill UI_SkillManagement::FindSkillInActiveList(std::int32_t id) const {
  return FindIn(listActiveSkill, id);
}

std::int32_t UI_SkillManagement::PassiveGroupOf(std::int32_t id) const {
  for (const auto& [group, skills] : dicPassiveGroupInfo) {
    if (FindIn(skills, id)) return group;
  }
  return 0;
}

bool UI_SkillManagement::IsMetamorphosis(std::int32_t id) const {
  return FindIn(listMetamorphosisSkill, id) != nullptr;
}

SharedSkills UI_SkillManagement::GetSkillGroup(SKILL_GROUP group) const {
  using enum SKILL_GROUP;
  SharedSkills skills;
  // Appends a list if the filter asks for its kind or for everything. The order of the calls below
  // is thus the order of the skills in the result.
  const auto add = [&](SKILL_GROUP kind, const SharedSkills& more) {
    if (group == ALL_SKILL || group == kind) skills.insert(skills.end(), more.begin(), more.end());
  };
  add(ACTIVE_SKILL, listActiveSkill);
  for (const auto& [number, ofGroup] : dicPassiveGroupInfo) add(PASSIVE_SKILL, ofGroup);
  // Heroes can't transform in KW, so nobody should pay for these skills.
  if (!IsKwEdition()) add(METAMORPHOSIS_SKILL, listMetamorphosisSkill);
  return skills;
}

SharedSkill UI_SkillManagement::FirstOf(SKILLTAB tab) const {
  using enum SKILL_GROUP;
  // The rune tab has no list of its own and falls back to the active skills.
  const SKILL_GROUP wanted = tab == SKILLTAB::Passive         ? PASSIVE_SKILL
                             : tab == SKILLTAB::Metamorphosis ? METAMORPHOSIS_SKILL
                                                              : ACTIVE_SKILL;
  // In KW the player's filter decides, and the tab only matters for the fallback below.
  SharedSkills skills = GetSkillGroup(IsKwEdition() ? eSkillGroup : wanted);
  if (skills.empty() && wanted == PASSIVE_SKILL) skills = listMetamorphosisSkill;
  return skills.empty() ? nullptr : skills.front();
}

void UI_SkillManagement::Select(const SharedSkill& skill, std::int32_t rune) {
  selectSkill = skill;
  selectRune = rune;
  // Without a skill the tab stays as it is.
  if (skill) {
    // The order of the tests matters: a rune wins over the kind of its skill, and a skill that
    // transforms the hero wins over Passive. IsMetamorphosis looks in the lists, so
    // UpdateSkillInfos must have filled them before.
    curTab = rune != 0                    ? SKILLTAB::Rune
             : IsMetamorphosis(skill->ID) ? SKILLTAB::Metamorphosis
             : IsPassiveSkill(skill->ID)  ? SKILLTAB::Passive
                                          : SKILLTAB::Active;
  }
  UpdateSkillManagement();
}

void UI_SkillManagement::ClickSelectSkill(int slotIndex) {
  // std::cmp_less compares correctly even if the count is unsigned. An index outside the list is
  // ignored.
  if (slotIndex >= 0 && std::cmp_less(slotIndex, listObjectSlot.Count())) listObjectSlot[slotIndex].OnClick();
}

// Finds the chosen skill in the new list. Returns true if it has become another skill.
bool UI_SkillManagement::UpdateSelectSkill() {
  if (!selectSkill) return false;
  const SharedSkills& known = UserInfo::instance().GetCurrentCharacterStatus().Skills;
  if (const SharedSkill same = FindIn(known, selectSkill->ID)) {
    // The pointer is renewed although the ID is the same, because the hero's data may hold a new
    // object by now. The panels compare pointers to mark the chosen skill.
    selectSkill = same;
    return false;
  }
  // If no grade of the group is left, this clears the choice, and the result is false because
  // nothing has awoken.
  selectSkill = SuccessorOf(selectSkill->ID, known);
  return selectSkill != nullptr;
}
