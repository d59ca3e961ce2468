// The heroes in the window that opens before a stage.
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/account/account_record.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "stage/map/ui_stage_char_skill_desc.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

namespace {

void ShowSkill(Ref<Sprite> icon, const TableDataSkillInfo* skill) {
  // A missing skill leaves the icon as it was, which is hidden after ShowHero.
  if (!skill) return;
  SetShown(icon, true);
  CommonMethod::SetSprite(icon, skill->icon_path);
}

} // namespace

// Finds the widgets by their paths in the window. It must run before a hero is shown, and the
// child objects for the slots must exist because the result of Find is dereferenced.
void UI_StageReady::LinkParty() {
  // The slots are numbered from 1 in the layout, so party[0] belongs to Character_01.
  for (int number = 1; PartySlot & slot : party) {
    SceneObject& top = *Object().Find(Format("Frame/Character_0{0}", number++));
    slot.character_slot = top;
    slot.level_icon = top.Find("spt_LevelIcon");
    slot.battle_power_icon = top.Find("spt_BattlePowerIcon");
    slot.lbl_CharacterLevel = FindWidget<Label>(top, "spt_LevelIcon/lbl_Level");
    slot.lbl_CharacterName = FindWidget<Label>(top, "spt_LevelIcon/lbl_Name");
    slot.lbl_CharacterBattlePower = FindWidget<Label>(top, "spt_BattlePowerIcon/lbl_BattlePower");
    slot.character_image = FindWidget<Sprite>(top, "spt_character_image");
    slot.charSkill_desc = FindWidget<UI_StageCharSkillDesc>(top, "Skill_Detail_Desc");
    // The layout counts the skills from 1 too and uses the number twice in the path: i = 0 leads
    // to spt_skill_bg_1/spt_skill_icon_1.
    for (int i = 0; i < maxSkillCount; ++i)
      slot.skillIcons[i] =
          FindWidget<Sprite>(top, Format("Skill_Icons/spt_skill_bg_{0}/spt_skill_icon_{0}", i + 1));
  }
}

// Starts the party with the leader alone; a partner joins through SetFriendCharacter.
void UI_StageReady::BuildParty() {
  characters = {UserInfo::instance().Account().LeaderCharater};
  // A reference, so the reset below changes the stored choice itself. Otherwise the same hero
  // could fill both places.
  auto& partner = SingleDungeonData::instance().subCharacter_idx;
  if (partner == characters.front()) partner = 0; // the partner has become the leader
}

void UI_StageReady::ChoosePartner(std::int64_t hero) {
  SingleDungeonData& data = SingleDungeonData::instance();
  // Stored before FindPartner is called on the same data, so that the search can follow the new
  // choice.
  data.subCharacter_idx = hero;
  SetFriendCharacter(data.FindPartner());
}

// Returns the leader with his present data, or the partner as the server has listed him.
const CharacterStatus* UI_StageReady::HeroAt(std::size_t slot) const {
  if (slot == 0) return &UserInfo::instance().GetCurrentCharacterStatus();
  // Slot 1 without a partner lies past the end of characters and gives null, which the callers
  // treat as an empty place.
  return slot < characters.size() ? SingleDungeonData::instance().GetCharacterStatus(characters[slot])
                                  : nullptr;
}

void UI_StageReady::SetFriendCharacter(const CharacterStatus* status) {
  // Keeps the leader and drops the former partner, so a null status removes the partner.
  // BuildParty must have run, or this would create an entry with ID 0 as the leader.
  characters.resize(1);
  if (status) characters.push_back(status->ID);
  SetModelViewUIInfo();
  SetDifficultyLevel();
}

void UI_StageReady::SetModelViewUIInfo() {
  // ShowHero hides the skill icons of its slot, so UpdateSkillIcon has to come after this loop.
  // The other way round, no skill would be visible.
  for (std::size_t slot = 0; slot < party.size(); ++slot) ShowHero(party[slot], HeroAt(slot));
  UpdateSkillIcon();
  SetShown(changeDescSprite, !HeroAt(1));
  SetShown(partnerSkillInfoButton, HeroAt(1) != nullptr);
  SetShown(characterPositionText,
           CommonMethod::GetSingleDungeonType(BaseInfo().stageType) == SingleDungeonType::STORY);
}

// A hero without a table row is treated like an empty place: everything is hidden and the texts
// keep their old values unseen. The skill description is closed as well, because it may belong to
// the hero shown before.
void UI_StageReady::ShowHero(const PartySlot& slot, const CharacterStatus* hero) {
  const auto* row = hero ? TableManager::instance->tableBaseCharacter.GetData(hero->ID) : nullptr;
  SetShown(slot.level_icon, row != nullptr);
  SetShown(slot.battle_power_icon, row != nullptr);
  SetShown(slot.character_image, row != nullptr);
  SetShown(slot.charSkill_desc, false);
  for (const Ref<Sprite>& icon : slot.skillIcons) SetShown(icon, false);
  if (!row) return;
  slot.lbl_CharacterBattlePower->SetText(CommonMethod::GetCommaText(hero->TotalPower));
  slot.lbl_CharacterLevel->SetText(std::to_string(hero->Level));
  slot.lbl_CharacterName->SetText(Text(row->name_kor));
  CommonMethod::SetSprite(slot.character_image, row->fath_spritename_short);
}

void UI_StageReady::UpdateSkillIcon() {
  for (std::size_t slot = 0; slot < party.size(); ++slot) {
    const CharacterStatus* hero = HeroAt(slot);
    if (!hero) continue;
    const ChosenSkills skills = ChosenSkillsOf(*hero);
    const auto& icons = party[slot].skillIcons;
    // Needs a chosen skill entry for each icon, the last one included.
    for (std::size_t i = 0; i < icons.size(); ++i)
      ShowSkill(icons[i], TableManager::instance->tableDataSkillInfo.GetData(skills[i]));
    // Draws over the last icon. If the hero has no special action, that icon keeps what the loop
    // gave it.
    ShowSkill(icons.back(), SpecialActionOf(hero->ID));
  }
}

void UI_StageReady::OpenSkillDesc(std::size_t slot) {
  const CharacterStatus* hero = HeroAt(slot);
  // An empty place has nothing to describe, so its panel stays closed.
  if (!hero) return;
  SetShown(party[slot].charSkill_desc, true);
  party[slot].charSkill_desc->InitSkillDesc(hero->ID, ChosenSkillsOf(*hero));
}
