/*
 * Lists the guild's members with a checkbox each and shows how many are chosen for the war. Data
 * flows one way: GuildData supplies the members, the panel hands them to the list, and each row
 * draws one of them. A click goes to the lobby manager with the member's nickname, and the row
 * itself changes nothing.
 */
#include "features/guild_lobby/ui_guild_lobby_panel_participation.h"

#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_GuildLobbyScrollItemParticipation);
COMPONENT(UI_GuildLobbyPanelParticipation);

using Item = UI_GuildLobbyScrollItemParticipation;
using ParticipationPanel = UI_GuildLobbyPanelParticipation;

void Item::Describe(Kind<Item>& kind) {
  kind.Extends<UI_ScrollItem>();
  kind.Widget("SpriteCheckbox/SpriteCheck", &Item::check);
  kind.Widget("LabelLevel", &Item::level);
  kind.Widget("LabelNickname", &Item::name);
  kind.Widget("SpriteWarHope", &Item::hopeBack);
  kind.Widget("SpriteWarHope/Label", &Item::hope);
  kind.Operation("OnClickCheckbox", &Item::OnClickCheckbox);
}

void Item::SetScrollItem(const GuildLobbyMember& member) {
  // Kept without escaping, because OnClickCheckbox passes it on to identify the member. Only the
  // label gets the escaped form.
  nickname = member.nickname;
  check->SetActive(member.war_entry);
  name->SetText(EscapeMarkup(nickname));
  level->SetText(std::to_string(member.level));
  hopeBack->SetName(member.war_hope ? "episode_complete_bg_2" : "episode_complete_bg_4");
  hope->SetText(Text(member.war_hope ? "IDS_Guild_Main_WarDraft_Allow" : "IDS_Guild_Main_WarDraft_Deny"));
  hope->color = member.war_hope ? FromRgb(203, 237, 255) : FromRgb(162, 162, 162);
}

void Item::OnClickCheckbox() {
  UI_GuildLobbyManager::instance->EventClickedScrollItemCheckBox(nickname);
}

void ParticipationPanel::Describe(Kind<ParticipationPanel>& kind) {
  kind.Extends<GuildLobbyMemberList>();
  kind.Widget("Frame/LabelTitle", &ParticipationPanel::title);
  kind.Widget("DecisionButton", &ParticipationPanel::decisionButton);
}

void ParticipationPanel::OnCreate() {
  // Counts the chosen members anew at each call instead of storing a number. If at least 10 are
  // needed, 9 chosen give the message with the number 10, and 10 chosen don't.
  decisionButton->AllowUnless([] {
    const std::int64_t chosen = std::ranges::count_if(
        GuildData::GetMembers(), [](const auto& member) { return member->isEntryWarForce; });
    const std::int32_t fewest = GuildData::GetMinCountToEnterGuildWar();
    return chosen < fewest ? Text("IDS_GuildWar_Msg_TooFew", fewest) : "";
  });
}

void ParticipationPanel::SetParticipationPanel() {
  // The list gets its new members before Reset. Call UpdateParticipationPanel alone to refresh
  // without that reset.
  UpdateParticipationPanel();
  Reset();
}

void ParticipationPanel::UpdateParticipationPanel() {
  title->SetText(fmt::format("{} ({}/{})", Text("IDS_GuildWar_Main_MemberSelect"),
                             GuildData::GetEnterWarMembers().size(),
                             GuildData::GetLimitCountToEnterGuildWar()));
  SetListInfo(GuildData::GetMembersInGuildLobby());
}
