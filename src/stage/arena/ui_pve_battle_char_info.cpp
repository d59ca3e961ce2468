/*
 * Fills the frame of one fighter with portrait, name, level, health and marks. Each InitCharInfo
 * goes through ShowHero, which checks the tables before it touches a widget. Later changes of a
 * party's member use UpdateCharInfo alone, which leaves the health as it is.
 */
#include "stage/arena/ui_pve_battle_char_info.h"

#include "engine/widgets/progress_bar.h"
#include "hud/hud_widgets.h"
#include "player/social/party.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVE_BattleCharInfo);

void UI_PVE_BattleCharInfo::Describe(Kind<UI_PVE_BattleCharInfo>& kind) {
  using Self = UI_PVE_BattleCharInfo;
  kind.Member("icon_face", &Self::icon_face);
  kind.Member("slider_hpBar", &Self::slider_hpBar);
  kind.Member("lb_name", &Self::lb_name);
  kind.Member("lb_lv", &Self::lb_lv);
  kind.Member("icon_die", &Self::icon_die);
  kind.Member("obj_loading", &Self::obj_loading);
  kind.Member("icon_host", &Self::icon_host);
  kind.Member("livingName", &Self::livingName);
  kind.Member("deadName", &Self::deadName);
  kind.Member("livingFace", &Self::livingFace);
  kind.Member("deadFace", &Self::deadFace);
}

void UI_PVE_BattleCharInfo::InitCharInfo(std::int32_t id, int lv) {
  const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(id);
  // A class missing from the table gives an empty name here, but ShowHero then returns false and
  // the name isn't shown.
  if (!ShowHero(id, lv, heroClass ? Text(heroClass->name_kor) : "", false)) return;
  // Shows a full bar until the first real health is reported.
  SetHp(1, 1);
  SetLoading(false);
}

// Leaves the loading mark alone. For a party's member, UpdateCharInfo sets it afterwards.
void UI_PVE_BattleCharInfo::InitCharInfo(std::int32_t id, int lv, std::string_view name, bool isHost) {
  if (ShowHero(id, lv, name, isHost)) SetHp(1, 1);
}

void UI_PVE_BattleCharInfo::InitCharInfo(const PartyMemberInfo& info) {
  InitCharInfo(info.charType, info.level, info.nickName, info.host);
  UpdateCharInfo(info);
}

void UI_PVE_BattleCharInfo::UpdateCharInfo(const PartyMemberInfo& info) {
  if (ShowHero(info.charType, info.level, info.nickName, info.host)) SetLoading(info.offline);
}

bool UI_PVE_BattleCharInfo::ShowHero(std::int32_t id, int lv, std::string_view name, bool isHost) {
  unitId = id;
  const auto* look = TableManager::instance->tableResources.GetData(id);
  // Both tables must know the class before any widget changes, so a frame never mixes an old
  // portrait with a new name.
  if (!look || !TableManager::instance->tableBaseCharacter.GetData(id)) return false;
  SetIcon(look->spriteName);
  SetName(name);
  SetLevel(lv);
  SetHost(isHost);
  return true;
}

void UI_PVE_BattleCharInfo::SetHp(float hp, float maxHp) {
  if (slider_hpBar) slider_hpBar->SetValue(Share(hp, maxHp));
  // Has to come before the colours, which depend on isDie. Health of 0 or less shows the fighter
  // as dead, and a later positive value restores the living colours.
  SetDie(hp <= 0);
  if (lb_name) lb_name->color = isDie ? deadName : livingName;
  if (icon_face) icon_face->color = isDie ? deadFace : livingFace;
}

void UI_PVE_BattleCharInfo::SetDie(bool dead) {
  isDie = dead;
  SetShown(icon_die, dead);
}

void UI_PVE_BattleCharInfo::SetLoading(bool loading) {
  SetShown(obj_loading, loading);
}

void UI_PVE_BattleCharInfo::SetHost(bool host) {
  SetShown(icon_host, host);
}

void UI_PVE_BattleCharInfo::SetIcon(std::string_view spriteName) {
  CommonMethod::SetSprite(icon_face, spriteName);
}

void UI_PVE_BattleCharInfo::SetName(std::string_view name) {
  SetText(lb_name, name);
}

void UI_PVE_BattleCharInfo::SetLevel(int level) {
  SetText(lb_lv, std::to_string(level));
}
