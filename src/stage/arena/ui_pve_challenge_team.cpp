/*
 * Draws one team on the screen before a battle, either the player's own or the rival's. The team
 * keeps a copy of its data, so InitChallengeReady_Team has to run before UpdatePlayerData, which
 * looks up heroes in that copy. The player's heroes are placed by PVE_Data::player_start_position,
 * and the mark of the steered hero follows PVE_Data::control_char_type. A tap on one of the
 * player's slots goes to UI_PVE_ChallengeReady::SelectSlot, which calls back into the team to
 * redraw marks or slots.
 */
#include "stage/arena/ui_pve_challenge_team.h"

#include "combat/skills/skill_info.h"
#include "engine/drawing/text_layout.h"
#include "hud/hud_widgets.h"
#include "player/stats/number_texts.h"
#include "stage/arena/ui_pve_challenge_ready.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVE_ChallengeReady_CharSlot);
COMPONENT(UI_PVE_ChallengeReady_Team);

namespace {

namespace CM = CommonMethod;

const TableDataBaseCharacter* ClassOf(std::int32_t id) {
  return TableManager::instance->tableBaseCharacter.GetData(id);
}

} // namespace

void UI_PVE_ChallengeReady_CharSlot::Describe(Kind<UI_PVE_ChallengeReady_CharSlot>& kind) {
  using Self = UI_PVE_ChallengeReady_CharSlot;
  kind.Widget("img_char", &Self::charImage);
  kind.Widget("Group_Level/lb_lv", &Self::levelLabel);
  kind.Widget("Group_Level/lb_name", &Self::nameLabel);
  kind.Widget("Group_Power/lb_power_value", &Self::powerLabel);
  kind.Widget("icon_leader", &Self::leaderMarkObject);
  kind.Widget("Group_Select_player", &Self::controlSelectObject);
  kind.Widget("img_Select_Mark", &Self::obj_select_change_pos);
  kind.Widget("lb_slot_num", &Self::obj_slot_number);
  kind.Member("icon_skill", &Self::icon_skill);
  kind.Operation("OnClick_SelectControll", &Self::OnClick_SelectControll);
}

void UI_PVE_ChallengeReady_CharSlot::InitCharSlot(int index, const PVE_ChallengeCharactersData& data,
                                                  bool isLeader, bool isMyTeam_) {
  slotIndex = index;
  isMyTeam = isMyTeam_;
  charType = data.char_id;
  if (const auto* heroClass = ClassOf(charType)) {
    CM::SetSprite(charImage, heroClass->fath_spritename_long);
    SetText(nameLabel, Text(heroClass->name_kor));
  }
  SetText(levelLabel, std::to_string(data.char_lv));
  SetText(powerLabel, CM::GetCommaText(Truncate<int>(data.char_power)));
  for (std::size_t button = 0; button < std::min(icon_skill.size(), data.char_skill.size()); ++button) {
    // An entry that has no skill row gets the picture of an empty button.
    const auto* skill = SkillRow(data.char_skill[button]);
    CM::SetSprite(icon_skill[button], skill ? skill->icon_path : "UI/prefab/Skill_Active/Skill_Empty");
  }
  SetShown(leaderMarkObject, isLeader);
  // Comes last, since it reads the charType and isMyTeam set above.
  SetControllMark();
}

// Compares with the current choice and remembers nothing, so it has to be called again when the
// choice changes. A rival of the same class gets no mark.
void UI_PVE_ChallengeReady_CharSlot::SetControllMark() {
  SetShown(controlSelectObject, isMyTeam && charType == PVE_Data::control_char_type);
}

void UI_PVE_ChallengeReady_CharSlot::OnClick_SelectControll() {
  if (isMyTeam) UI_PVE_ChallengeReady::instance->SelectSlot(slotIndex, charType);
}

void UI_PVE_ChallengeReady_Team::Describe(Kind<UI_PVE_ChallengeReady_Team>& kind) {
  using Self = UI_PVE_ChallengeReady_Team;
  kind.Widget("Team_Title/Team_Info/lb_team_Rank", &Self::teamRankLabel);
  kind.Widget("Team_Title/Team_Info/lb_team_nick", &Self::teamNickLabel);
  kind.Widget("Team_Title/Team_Power/lb_team_power_value", &Self::teamPowerLabel);
  kind.Member("arrCharSlot", &Self::arrCharSlot);
  kind.Member("arrLeaderOption", &Self::arrLeaderOption);
}

void UI_PVE_ChallengeReady_Team::InitChallengeReady_Team(const PVE_ChallengeReadyInfo& info) {
  data = info;
  SetText(teamRankLabel, Text("IDS_Guild_Main_RankUnit", std::to_string(data.rank)));
  SetText(teamNickLabel, EscapeMarkup(data.team_name));
  SetText(teamPowerLabel, CM::GetCommaText(Truncate<int>(data.team_power)));
  // Hide everything first, or a smaller team would also show heroes of the team before it.
  for (const auto& slot : arrCharSlot) SetShown(slot, false);
  for (const auto& option : arrLeaderOption) SetShown(option, false);

  const auto& positions = PVE_Data::player_start_position;
  for (int entry = 0; entry < std::ssize(data.char_data); ++entry) {
    const PVE_ChallengeCharactersData& hero = data.char_data[entry];
    // The slot comes from the start point, not from the order of the data. With places 3, 1, 2 and
    // heroes 1, 2, 3, hero 1 goes to slot 1, hero 2 to slot 2 and hero 3 to slot 0. Rivals, and
    // own heroes without a place, take the index of their entry.
    const auto place = std::ranges::find(positions, hero.char_id);
    const bool isPlaced = data.isMyTeam && place != positions.end();
    FillSlot(isPlaced ? static_cast<int>(place - positions.begin()) : entry, hero);
    // The option lines follow the order of the data, so a swap of places need not touch them.
    ShowLeaderOption(entry, hero.char_id);
  }
}

// A hero without a class row is not drawn. The index must lie within arrCharSlot, or at() throws.
void UI_PVE_ChallengeReady_Team::FillSlot(int index, const PVE_ChallengeCharactersData& hero) {
  if (!ClassOf(hero.char_id)) return;
  SetShown(arrCharSlot.at(index), true);
  arrCharSlot[index]->InitCharSlot(index, hero, hero.char_id == data.leader_id, data.isMyTeam);
}

void UI_PVE_ChallengeReady_Team::ShowLeaderOption(std::size_t line, std::int32_t heroClass) {
  const auto* row = ClassOf(heroClass);
  const auto* skill = row ? SkillRow(row->leader_skill_id) : nullptr;
  // A hero without a leader skill leaves his line hidden, and the lines after it do not move up.
  if (!skill || line >= arrLeaderOption.size()) return;
  const Ref<Label> option = arrLeaderOption[line];
  SetShown(option, true);
  SetText(option, Text(skill->desc));
  // The options of the other heroes are described too, but the value is shown just for the team's
  // present leader.
  SetShown(option->Object().Find("Group_leader_option_value"), heroClass == data.leader_id);
}

// Redraws one slot after a swap, with the hero's data from the copy made by
// InitChallengeReady_Team.
void UI_PVE_ChallengeReady_Team::UpdatePlayerData(int index, std::int32_t slotCharType) {
  const auto hero = std::ranges::find(data.char_data, slotCharType, &PVE_ChallengeCharactersData::char_id);
  FillSlot(index, hero != data.char_data.end() ? *hero : data.char_data.at(0));
}

void UI_PVE_ChallengeReady_Team::SetControllMark() {
  for (const auto& slot : arrCharSlot) slot->SetControllMark();
}

void UI_PVE_ChallengeReady_Team::ActivateSelectMark(int index) {
  for (int slot = 0; slot < std::ssize(arrCharSlot); ++slot)
    SetShown(arrCharSlot[slot]->obj_select_change_pos, slot == index);
}

void UI_PVE_ChallengeReady_Team::ShowSlotNumbers(bool shown) {
  for (const auto& slot : arrCharSlot) SetShown(slot->obj_slot_number, shown);
}
