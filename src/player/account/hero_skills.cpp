/*
 * Keeps the current hero's skills, the books in them and the skill sets for his five buttons.
 * Skills from the server are converted and stored in the hero's record. ChangeSkillSet copies a
 * set to `SelectSkills`, and GetSkill reads the buttons from there, so an edited set has no effect
 * on them until it is copied again. A skill may know only the id of its book, and BookIn then
 * finds the book itself.
 */
#include "core/helpers/log_mgr.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/records_of.h"
#include "protocol/hero/skills.h"

namespace {

constexpr std::int32_t skillButtons = 5;

// Books of the heroes who fight beside the leader, by their unique id.
struct TeamsBooks : std::map<std::int64_t, std::shared_ptr<SecretBook>> {};

UserInfo::Skill Converted(const CSPACKET_SKILLINFO& skill) {
  return std::make_shared<CSkillV>(CommonMethod::Converter_SkillInfo(skill));
}

} // namespace

std::shared_ptr<SecretBook> BookIn(CSkillV& skill) {
  // Searches only while the book is missing or blank, and keeps what it finds in the skill for the
  // next call. The inventory comes before the team's books. If neither has the book, a later call
  // tries again.
  if (skill.SecretBookID > 0 && (!skill.BookInfo || skill.BookInfo->UniqueID == 0) && GameItem::instance) {
    const auto& ofTeam = ThisAccount().Of<TeamsBooks>();
    if (const auto item = GameItem::instance->GetInventoryItem(skill.SecretBookID)) {
      skill.BookInfo = item->skill_book;
    } else if (const auto book = ofTeam.find(skill.SecretBookID); book != ofTeam.end()) {
      skill.BookInfo = book->second;
    }
  }
  return skill.BookInfo;
}

void StoreTeamsBooks(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books) {
  TeamsBooks& ofTeam = ThisAccount().Of<TeamsBooks>();
  // The new list replaces the old one entirely. Skills that already hold one of the old books keep
  // it alive through their shared pointer.
  ofTeam.clear();
  for (const auto& book : books)
    ofTeam[static_cast<std::int64_t>(book.nSkillBookIdx)] = CommonClass::ItemInfo(book).skill_book;
}

void UserInfo::InitCharacter_Skill(const std::vector<CSPACKET_SKILLINFO>& skills, bool) {
  std::vector<Skill> learnt;
  for (const auto& skill : skills) {
    learnt.push_back(Converted(skill));
    if (skill.skillBookIdx != 0) gameItem->SetInventoryItem_EquipInfo(learnt.back()->SecretBookID, true);
  }
  InitUnitData_Skill(std::move(learnt));
  NotifyChanged(Change::Skills);
}

void UserInfo::UpdateUnitData_Skill(Skill skill) {
  auto& skills = GetCurrentCharacterStatus().Skills;
  const auto found = std::ranges::find(skills, skill->ID, &CSkillV::ID);
  // A skill that the hero doesn't have yet is not added, though the change is announced all the
  // same. The pointer passed in must not be null.
  if (found != skills.end()) *found = std::move(skill);
  NotifyChanged(Change::Skills);
}

void UserInfo::UpdateCharacter_Skill(const CSPACKET_SKILLINFO& skill, bool showPower) {
  if (showPower) SetChangeEquip_OldTotalPower();
  UpdateUnitData_Skill(Converted(skill));
}

void UserInfo::UpdateUnitData_EquipSkillBook(std::int32_t skillId, const SecretBook& book) {
  const Skill skill = FindEquipSkill(skillId);
  if (!skill) return;
  skill->SecretBookID = book.UniqueID;
  // Stores a copy, so later changes to the caller's book don't reach the skill.
  skill->BookInfo = std::make_shared<SecretBook>(book);
}

void UserInfo::UpdateUnitData_UnEquipSkillBook(std::int32_t skillId) {
  const Skill skill = FindEquipSkill(skillId);
  if (!skill) return;
  // Both fields must be cleared: if the id stayed, BookIn would look the book up again and put it
  // back.
  skill->SecretBookID = 0;
  skill->BookInfo = nullptr;
}

void UserInfo::InitCharacter_SelectSkill(const Receive_Skills_Info& skills) {
  // The sets must be replaced before one is selected, because ChangeSkillSet checks the index
  // against them and copies from them.
  skillSets.clear();
  for (const auto& set : skills.skillSets.skillSetInfos)
    skillSets.emplace_back(set.skills32.begin(), set.skills32.end());
  ChangeSkillSet(skills.skillSets.selectedSkillSetIndex);
}

bool UserInfo::CheckSkillSet(std::int32_t index) const {
  if (index >= 0 && index < std::ssize(skillSets)) return true;
  LogMgr::LogWarning(LogEnum::Default, "There is no skill set {}", index);
  return false;
}

void UserInfo::ChangeSkillSet(std::int32_t index) {
  if (!CheckSkillSet(index)) return;
  selectedSkillSetIndex = index;
  const auto& set = skillSets[index];
  OrderedMap<std::string, std::int32_t> buttons;
  // Writes all five buttons, so none keeps a skill from the set before. A set of three skills
  // fills "0" to "2" and leaves "3" and "4" at 0.
  for (std::int32_t button = 0; button < skillButtons; ++button) {
    buttons[std::to_string(button)] = button < std::ssize(set) ? static_cast<std::int32_t>(set[button]) : 0;
  }
  InitUnitData_SelectSkill(std::move(buttons));
}

void UserInfo::ChangeSkillSet(std::int32_t index, std::span<const std::uint32_t> skills) {
  if (!CheckSkillSet(index)) return;
  auto& set = skillSets[index];
  // The set keeps its size: for a set of 5, a list of 7 is cut to its first 5 skills, and a list
  // of 4 is refused.
  if (skills.size() < set.size()) {
    return LogMgr::LogWarning(LogEnum::Default, "{} skills are too few for skill set {}", skills.size(),
                              index);
  }
  // The new vector is complete before the old one is released, so `skills` may be the span that
  // GetSkills returned for this set.
  set = std::vector(skills.begin(), skills.begin() + std::ssize(set));
  ChangeSkillSet(index);
}

// The span leads into the stored set, so writing to it changes the set but not the buttons. It
// becomes invalid when the set is replaced.
std::span<std::uint32_t> UserInfo::GetSkills(std::int32_t index) {
  return CheckSkillSet(index) ? std::span(skillSets[index]) : std::span<std::uint32_t>();
}

void UserInfo::InitUnitData_SelectSkill(OrderedMap<std::string, std::int32_t> buttons) {
  GetCurrentCharacterStatus().SelectSkills = std::move(buttons);
  NotifyChanged(Change::Skills);
}

std::array<std::int32_t, 5> UserInfo::GetCurrentCharacterSkill() {
  std::array<std::int32_t, skillButtons> skills{};
  for (std::int32_t button = 0; button < skillButtons; ++button)
    skills[button] = GetSkill(Character.get(), button);
  return skills;
}

// Returns 0 for a missing hero and for an unknown button, the same value that an empty button has.
std::int32_t UserInfo::GetSkill(const CharacterStatus* hero, std::int32_t button) {
  if (!hero) return 0;
  const auto found = hero->SelectSkills.find(std::to_string(button));
  return found == hero->SelectSkills.end() ? 0 : found->second;
}
