/*
 * At start, raises one event for each skill of the player's hero that has a table row, then one
 * for each of its runes that has a row. The hero comes from UserInfo, the icons and texts from the
 * tables, so both must be filled before OnStart runs. The event that changes the panel goes last,
 * after the data it is to show.
 */
#include "gear/hero/hero_info_screen.h"
#include "gear/skills/skill_figures.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/stats/character_status.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

using enum ePanelHeroEvent;

// Fills the screen about heroes with the skills and runes of the player's own hero, as soon as he exists.
class OwnSkills : public Component {
 public:
  static void Describe(Kind<OwnSkills>&) {}

  void OnStart() override {
    const auto& hero = UserInfo::instance().Character;
    // Without a hero or skills nothing is raised, not even the panel change.
    if (!hero || hero->Skills.empty()) return;
    for (const auto& skill : hero->Skills) AddToScreen(hero->ID, *skill);
    HeroInfoPart::Raise(PHE_CHANGE_SKILL_PANEL, hero->ID);
  }

 private:
  static void AddToScreen(std::int32_t hero, const CSkillV& skill) {
    const auto* row = TableManager::instance->tableDataSkillInfo.GetData(skill.ID);
    // An unknown skill is left out together with its runes.
    if (!row) return;
    // Only a group above 0 makes a skill passive, so 0 gives the active tab.
    const std::string type =
        Text(row->passive_group_id > 0 ? "IDS_Skill_Tab_Passive" : "IDS_Skill_Tab_Active");
    HeroInfoPart::Raise(PHE_SET_SKILL_INFO, stSkillInfo{hero, skill.ID, row->icon_path, SkillName(skill.ID),
                                                        skill.Lv, type, SkillDescription(skill.ID)});
    for (const VInfo& rune : skill.Rune) {
      if (const auto* kind = RuneRow(rune.ID, 1))
        HeroInfoPart::Raise(PHE_SET_RUNE_INFO, stRuneInfo{.skill_id = skill.ID,
                                                          .rune_id = rune.ID,
                                                          .lv = static_cast<std::int32_t>(rune.Value),
                                                          .name = Text(kind->name_kor),
                                                          .desc = Text(kind->desc)});
    }
  }
};

COMPONENT(OwnSkills);

} // namespace
