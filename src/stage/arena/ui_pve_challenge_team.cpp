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
  kind.Widget("img_char", &Self::img_char);
  kind.Widget("Group_Level/lb_lv", &Self::lb_lv);
  kind.Widget("Group_Level/lb_name", &Self::lb_name);
  kind.Widget("Group_Power/lb_power_value", &Self::lb_power);
  kind.Widget("icon_leader", &Self::obj_leader_mark);
  kind.Widget("Group_Select_player", &Self::obj_control_select);
  kind.Widget("img_Select_Mark", &Self::obj_select_change_pos);
  kind.Widget("lb_slot_num", &Self::obj_slot_number);
  kind.Member("icon_skill", &Self::icon_skill);
  kind.Operation("OnClick_SelectControll", &Self::OnClick_SelectControll);
}

void UI_PVE_ChallengeReady_CharSlot::InitCharSlot(int index, const PVE_ChallengeCharactersData& data,
                                                  bool isLeader, bool isMyTeam_) {
  slot_index = index;
  isMyTeam = isMyTeam_;
  char_type = data.char_id;
  if (const auto* heroClass = ClassOf(char_type)) {
    CM::SetSprite(img_char, heroClass->fath_spritename_long);
    SetText(lb_name, Text(heroClass->name_kor));
  }
  SetText(lb_lv, std::to_string(data.char_lv));
  SetText(lb_power, CM::GetCommaText(Truncate<int>(data.char_power)));
  for (std::size_t button = 0; button < std::min(icon_skill.size(), data.char_skill.size()); ++button) {
    const auto* skill = SkillRow(data.char_skill[button]);
    CM::SetSprite(icon_skill[button], skill ? skill->icon_path : "UI/prefab/Skill_Active/Skill_Empty");
  }
  SetShown(obj_leader_mark, isLeader);
  SetControllMark();
}

void UI_PVE_ChallengeReady_CharSlot::SetControllMark() {
  SetShown(obj_control_select, isMyTeam && char_type == PVE_Data::control_char_type);
}

void UI_PVE_ChallengeReady_CharSlot::OnClick_SelectControll() {
  if (isMyTeam) UI_PVE_ChallengeReady::instance->SelectSlot(slot_index, char_type);
}

void UI_PVE_ChallengeReady_Team::Describe(Kind<UI_PVE_ChallengeReady_Team>& kind) {
  using Self = UI_PVE_ChallengeReady_Team;
  kind.Widget("Team_Title/Team_Info/lb_team_Rank", &Self::lb_team_rank);
  kind.Widget("Team_Title/Team_Info/lb_team_nick", &Self::lb_team_nick);
  kind.Widget("Team_Title/Team_Power/lb_team_power_value", &Self::lb_team_power);
  kind.Member("arrCharSlot", &Self::arrCharSlot);
  kind.Member("arrLeaderOption", &Self::arrLeaderOption);
}

void UI_PVE_ChallengeReady_Team::InitChallengeReady_Team(const PVE_ChallengeReadyInfo& info) {
  data = info;
  SetText(lb_team_rank, Text("IDS_Guild_Main_RankUnit", std::to_string(data.rank)));
  SetText(lb_team_nick, EscapeMarkup(data.team_name));
  SetText(lb_team_power, CM::GetCommaText(Truncate<int>(data.team_power)));
  // Hide everything first, or a smaller team would also show heroes of the team before it.
  for (const auto& slot : arrCharSlot) SetShown(slot, false);
  for (const auto& option : arrLeaderOption) SetShown(option, false);

  const auto& positions = PVE_Data::player_start_position;
  for (int entry = 0; entry < std::ssize(data.char_data); ++entry) {
    const PVE_ChallengeCharactersData& hero = data.char_data[entry];
    const auto place = std::ranges::find(positions, hero.char_id);
    const bool isPlaced = data.isMyTeam && place != positions.end();
    FillSlot(isPlaced ? static_cast<int>(place - positions.begin()) : entry, hero);
    ShowLeaderOption(entry, hero.char_id);
  }
}

void UI_PVE_ChallengeReady_Team::FillSlot(int index, const PVE_ChallengeCharactersData& hero) {
  if (!ClassOf(hero.char_id)) return;
  SetShown(arrCharSlot.at(index), true);
  arrCharSlot[index]->InitCharSlot(index, hero, hero.char_id == data.leader_id, data.isMyTeam);
}

void UI_PVE_ChallengeReady_Team::ShowLeaderOption(std::size_t line, std::int32_t heroClass) {
  const auto* row = ClassOf(heroClass);
  const auto* skill = row ? SkillRow(row->leader_skill_id) : nullptr;
  if (!skill || line >= arrLeaderOption.size()) return;
  const Ref<Label> option = arrLeaderOption[line];
  SetShown(option, true);
  SetText(option, Text(skill->desc));
  SetShown(option->Object().Find("Group_leader_option_value"), heroClass == data.leader_id);
}

void UI_PVE_ChallengeReady_Team::UpdatePlayerData(int index, std::int32_t slot_char_type) {
  const auto hero = std::ranges::find(data.char_data, slot_char_type, &PVE_ChallengeCharactersData::char_id);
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
