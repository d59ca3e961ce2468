// The guild window: founding a guild, and the settings of the player's own guild. GuildData stores what he
// types and chooses until it is sent.
#include <algorithm>

#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "engine/widgets/input_field.h"
#include "features/chat/typed_text.h"
#include "features/guild/ui_guild_manager.h"
#include "net/ask_once.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/price.h"

using enum WorldMap_CM_Protocol;
using Window = UI_GuildManager;

namespace {

constexpr std::size_t shortestName = 2, longestName = 8; // in UTF-16 units

} // namespace

std::optional<Cost> Window::FoundingPrice() {
  const auto amount = FindSystemVariable(VariableId::foundingPrice);
  const auto currency = FindSystemVariable(VariableId::foundingCurrency);
  return amount && currency ? std::optional(Cost(*currency, *amount)) : std::nullopt;
}

// Starts with an empty name, because the last one may have been refused.
void Window::EventOpenCreateGuild() {
  GuildData::GetCreateGuildInfo().guild_name.clear();
  Set(GuildStatus::CreateGuildOpend, true);
}

// Stores the notice even if it contains prohibited words, because sending it is refused later. The field has
// to show the stored text, or a change of the guild's data would replace what the player is writing.
void Window::EventInputNotice(InputField& field) {
  std::string& notice = GuildData::Form().notice;
  notice = field.Text();
  std::ranges::replace(notice, '\n', ' ');
  MayBeRead(notice);
  field.SetText(notice);
}

void Window::EventClickedGuildType(ApplyState type) {
  GuildData::Form().apply_state = GuildData::ApplyStateToJoinType(type);
  Refresh();
}

void Window::EventClickedCreateGuildButton() {
  auto& form = GuildData::GetCreateGuildInfo();
  if (!MayBeRead(form.notice, "IDS_Slang_Notice")) {
    form.notice.clear();
    return Refresh();
  }
  form.guild_name = Trim(form.guild_name); // phones add a space after each word
  if (form.guild_name.empty()) return ShowTooltipText("IDS_Guild_Msg_GuildNameEmpty");
  if (!MayBeRead(form.guild_name)) return;
  const auto price = FoundingPrice();
  if (!price) return ShowTooltipText("IDS_Guild_NoFoundingPrice");
  if (!price->CanPay()) {
    return CommonMethod::CreateEventOpenPopup_TwoBtn(
        {.text = Text("IDS_Guild_PopupMsg_GuildMakeLack"), .onYes = [] { ::Open(Page::Shop); }});
  }
  const std::size_t length = Utf16Length(form.guild_name);
  if (length < shortestName || length > longestName) return ShowTooltipText("IDS_System_GuildLimitName");

  Request_Guild_Regist request(CM_GUILD_REGIST);
  request.m_GuildRegist = {form.guild_name, static_cast<std::uint32_t>(form.icon), form.apply_state,
                           form.notice, form.notice};
  // If the server refuses, for example because the name is taken, the form stays as it is.
  const auto founded = [this] {
    if (isOpen) Open();
  };
  AskOnce(request, {*this, founded, Nothing});
}

void Window::EventOpenSelectGuildIcon() {
  selectedGuildIcon = GuildData::Form().icon;
  Set(GuildStatus::SelectGuildIconOpened, true);
}

void Window::EventClickedIcon(int icon) {
  selectedGuildIcon = icon;
  Refresh();
}

void Window::EventClickedResultInSelectGuildIcon() {
  GuildData::Form().icon = selectedGuildIcon;
  Set(GuildStatus::SelectGuildIconOpened, false);
}

void Window::EventOpenManagement() {
  if (!GuildData::HasAuthority()) return ShowTooltipText("IDS_Guild_Unauthorized");
  GuildData::CacheGuildInfo();
  Set(GuildStatus::ManagementOpend, true);
  HandleApplicants(); // more players may have applied
}

void Window::EventClickedSaveGuildInfo() {
  auto& settings = GuildData::GetCacheGuildInfo();
  if (!MayBeRead(settings.notice, "IDS_Slang_Notice")) {
    settings.notice = GuildData::GetGuildEntity().notice;
    return Refresh();
  }
  Request_Guild_Info_Modify request(CM_GUILD_INFO_MODIFY);
  request.m_ModifyInfo = {static_cast<std::uint32_t>(settings.icon), settings.apply_state, settings.notice,
                          settings.notice};
  AskOnce(request, {std::nullopt, [] { ShowTooltipText("IDS_Guild_Msg_GuildInfoSaved"); }, Nothing});
}
