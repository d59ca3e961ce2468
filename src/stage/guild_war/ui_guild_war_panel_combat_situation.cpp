/*
 * Shows the selected member with the attacks on him, and offers a duel if he is an enemy. `Show`
 * takes the member from `UI_GuildWarData`, so he must be selected before `Open` is called. `Open`
 * also registers `Hide` as the step back, while `Show` alone redraws a panel that is already open.
 * Each attack goes to one `GuildWarAttacker` row.
 */
#include "stage/guild_war/ui_guild_war_panel_combat_situation.h"

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/stats/number_texts.h"
#include "stage/guild_war/ui_guild_war_manager.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"

COMPONENT(GuildWarAttacker);
COMPONENT(UI_GuildWarPanelCombatSituation);

using Attack = UI_GuildWarData::Attack;

void GuildWarAttacker::Describe(Kind<GuildWarAttacker>& kind) {
  kind.Widget("Hit", &GuildWarAttacker::hit);
  kind.Widget("NoHit", &GuildWarAttacker::noHit);
  kind.Widget("Hit/LabelNickname", &GuildWarAttacker::nickname);
  kind.Widget("Hit/Destroy/Label", &GuildWarAttacker::destroyed);
  kind.Member("stars", &GuildWarAttacker::stars);
}

// Null stands for a row without an attack, which shows `noHit` in place of `hit`.
void GuildWarAttacker::Show(const Attack* attack) {
  hit->SetActive(attack != nullptr);
  noHit->SetActive(!attack);
  if (!attack) return;
  nickname->SetText(EscapeMarkup(attack->attacker));
  for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetActive(i < attack->stars);
  // Turns hundredths of a percent into percent: 5025 becomes "50.25 %" and 10000 becomes "100 %".
  // The format drops trailing zeros.
  destroyed->SetText(fmt::format("{} {:.7g} %", Text("IDS_GuildWar_Attack_DesRate"),
                                 static_cast<float>(attack->destroyed) * 0.01f));
}

void UI_GuildWarPanelCombatSituation::Describe(Kind<UI_GuildWarPanelCombatSituation>& kind) {
  using Self = UI_GuildWarPanelCombatSituation;
  kind.Widget("SpriteFrame", &Self::frame);
  kind.Widget("SpriteLine", &Self::line);
  kind.Widget("SpriteIcon", &Self::icon);
  kind.Widget("LabelLevel", &Self::level);
  kind.Widget("LabelClass", &Self::nickname);
  kind.Widget("LabelCombatPower/LabelValue", &Self::combatPower);
  kind.Widget("CombatButton", &Self::combatButton);
  kind.Widget("CombatButton/LabelCount", &Self::invasionCount);
  kind.Member("attackers", &Self::attackers);
  kind.Member("my_guild_frame_height", &Self::my_guild_frame_height);
  kind.Member("oppenent_guild_frame_height", &Self::oppenent_guild_frame_height);
  kind.Operation("OnClickClose", &Self::OnClickClose);
  kind.Operation("OnClickCombat", &Self::OnClickCombat);
}

void UI_GuildWarPanelCombatSituation::Open() {
  Object().SetActive(true);
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_GuildWarPanelCombatSituation::Hide});
  Show();
}

void UI_GuildWarPanelCombatSituation::OnClickCombat() {
  UI_GuildWarManager::instance->EventClickedInvansionButton();
}

void UI_GuildWarPanelCombatSituation::Show() {
  const auto& member = UI_GuildWarData::GetClickedMember();
  // If the table has no row for this character, the icon keeps its previous picture.
  if (const auto* look = TableManager::instance->tableResources.GetData(member.character))
    icon->SetName(look->spriteName);
  level->SetText(member.GetLevelToString() + ".");
  nickname->SetText(EscapeMarkup(member.nick_name));
  combatPower->SetText(CommonMethod::GetCommaText(member.combatpower));
  frame->SetHeight(member.enemy ? oppenent_guild_frame_height : my_guild_frame_height);
  line->SetActive(member.enemy);
  combatButton->SetActive(member.enemy);

  // A copy, because it is sorted below, while the original must keep the order in which the
  // attacks ended.
  std::vector<Attack> attacks = UI_GuildWarData::GetAttacker(member.nick_name);
  invasionCount->SetText(fmt::format("{}/{}", attacks.size(), UI_GuildWarData::GetMaxBattleCout()));
  // The most destructive attack comes first, and equal ones stay in the order in which they ended.
  std::ranges::stable_sort(attacks, std::greater(), &Attack::destroyed);
  // Rows without an attack get null. If there are more attacks than rows, the least destructive
  // are left out, though the count above includes them. The pointers lead into the local vector,
  // so a row must not keep them.
  for (std::size_t i = 0; i < attackers.size(); ++i)
    attackers[i]->Show(i < attacks.size() ? &attacks[i] : nullptr);
}
