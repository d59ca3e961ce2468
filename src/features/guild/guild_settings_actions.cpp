// The guild window: founding a guild, and the settings of the own one. What is typed and chosen waits in
// GuildData until it is sent.
#include <algorithm>

#include "core/common_method.h"
#include "engine/base/unicode.h"
#include "features/chat/typed_text.h"
#include "features/guild/guild_data.h"
#include "features/guild/ui_guild_manager.h"
#include "net/ask_once.h"
#include "player/records/guild_records.h"
#include "protocol/guild/guild_info.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/system_values.h"
#include "ui/hub/support_manager.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/tell_player.h"
#include "ui/widgets/price.h"

using enum GuildEvent;
using enum WorldMap_CM_Protocol;
using State = GuildState;
using Window = UI_GuildManager;

namespace {

constexpr std::int32_t foundingPrice = 2041, foundingCurrency = 2042; // of System_Variable
constexpr std::size_t shortestName = 2, longestName = 8; // in UTF-16 units

// Of a guild that is being founded, or of the own one while it is managed.
GuildData::GuildInfo& Form() {
  return GuildData::IsGuild() ? GuildData::GetCacheGuildInfo() : GuildData::GetCreateGuildInfo();
}

} // namespace

Cost Window::FoundingPrice() {
  return {SystemVariable(foundingCurrency), SystemVariable(foundingPrice)};
}

void Window::ListenToSettings() {
  On(ClickedCreateGuildPanelOpenButton, {State::NoJoined}, &Window::EventOpenCreateGuild);
  HearGuild(Object(), {ClickedCreateGuildPanelCloseButton}, {State::CreateGuild},
            [this](EventParam&) { Set(GuildStatus::CreateGuildOpend, false); });
  On(InputGuildName, {State::CreateGuild}, &Window::EventInputGuildName);
  On(InputNotice, {State::MyGuild}, &Window::EventInputNotice);
  On(ClickedCheckBoxGuildType, {State::MyGuild}, &Window::EventClickedGuildType);
  On(ClickedCreateGuildButton, {State::CreateGuild}, &Window::EventClickedCreateGuildButton);

  On(ClickedSelectGuildIconPanelOpenButton, {State::MyGuild}, &Window::EventOpenSelectGuildIcon);
  HearGuild(Object(), {ClickedSelectGuildIconPanelCloseButton}, {State::MyGuild},
            [this](EventParam&) { Set(GuildStatus::SelectGuildIconOpened, false); });
  On(ClickedIconInSelectGuildIconPanel, {State::SelectGuildIcon}, &Window::EventClickedIcon);
  On(ClickedResultInSelectGuildIconPanel, {State::SelectGuildIcon},
     &Window::EventClickedResultInSelectGuildIcon);

  On(ClickedSelectGuildManagementPanelOpenButton, {State::Joined}, &Window::EventOpenManagement);
  HearGuild(Object(), {ClickedSelectGuildManagementPanelCloseButton}, {State::ManageMent},
            [this](EventParam&) { Set(GuildStatus::ManagementOpend, false); });
  On(ClickedSaveGuildInfo, {State::ManageMent}, &Window::EventClickedSaveGuildInfo);
  On(MMO_ResultSaveGuildInfo, {State::Guild}, &Window::EventSavedGuildInfo);
}

// Whichever of the two is open shows what it holds now.
void Window::ShowForm() {
  RaiseGuild(SetGuildType, GuildData::JoinTypeToApplyState(Form().apply_state));
  RaiseGuild(GuildData::IsGuild() ? SetGuildManagementPanelByCacheInfo : SetCreateGuildPanelInfo);
}

void Window::EventOpenCreateGuild(EventParam&) {
  Set(GuildStatus::CreateGuildOpend, true);
  ShowForm();
}

void Window::EventInputGuildName(EventParam& event) {
  GuildData::GetCreateGuildInfo().guild_name = event.param.As<std::string>();
}

// Stored whatever it says: who sends it is refused then.
void Window::EventInputNotice(EventParam& event) {
  auto notice = event.param.As<std::string>();
  std::ranges::replace(notice, '\n', ' ');
  MayBeRead(notice);
  Form().notice = std::move(notice);
}

void Window::EventClickedGuildType(EventParam& event) {
  Form().apply_state = GuildData::ApplyStateToJoinType(event.param.As<ApplyState>());
}

void Window::EventClickedCreateGuildButton(EventParam&) {
  auto& form = GuildData::GetCreateGuildInfo();
  if (!MayBeRead(form.notice, "IDS_Slang_Notice")) {
    form.notice.clear();
    return ShowForm();
  }
  if (form.guild_name.empty()) return TellPlayer("IDS_Guild_Msg_GuildNameEmpty");
  if (!FoundingPrice().CanPay()) {
    const auto toShop = [this] {
      backEntry.Close();
      SupportManager::instance->OpenShop(false);
    };
    return CommonMethod::CreateEventOpenPopup_TwoBtn(Text("IDS_Guild_PopupMsg_GuildMakeLack"),
                                                     AnswerTo(*this, toShop));
  }
  const std::size_t length = Utf16Length(form.guild_name);
  if (length < shortestName || length > longestName) return TellPlayer("IDS_System_GuildLimitName");

  Request_Guild_Regist request(CM_GUILD_REGIST);
  request.m_GuildRegist = {form.guild_name, static_cast<std::uint32_t>(form.icon), form.apply_state,
                           form.notice, form.notice};
  // A refusal, such as that of a name which is taken, leaves the form as it is.
  const auto founded = [this](AskEnd end) {
    if (end == AskEnd::Answered && isOpen) RaiseGuild(GuildEvent::Open);
  };
  AskOnce(request, {*this, founded});
}

void Window::EventOpenSelectGuildIcon(EventParam&) {
  selected_guild_icon = Form().icon;
  Set(GuildStatus::SelectGuildIconOpened, true);
  RaiseGuild(SetSelectGuildIconPanel, selected_guild_icon);
}

void Window::EventClickedIcon(EventParam& event) {
  selected_guild_icon = event.param.As<int>();
}

void Window::EventClickedResultInSelectGuildIcon(EventParam&) {
  Form().icon = selected_guild_icon;
  Set(GuildStatus::SelectGuildIconOpened, false);
  ShowForm();
}

void Window::EventOpenManagement(EventParam&) {
  if (!GuildData::HasAuthority()) return TellPlayer("IDS_Guild_Unauthorized");
  GuildData::CacheGuildInfo();
  Set(GuildStatus::ManagementOpend, true);
  ShowForm();
  ShowMyGuild();
  // The list that was shown last; others may have applied since.
  if (mamagetment_lst_type == ManagementListType::Join) AskForApplicants();
}

void Window::EventClickedSaveGuildInfo(EventParam&) {
  auto& settings = GuildData::GetCacheGuildInfo();
  if (!MayBeRead(settings.notice, "IDS_Slang_Notice")) {
    settings.notice = GuildData::GetGuildEntity().notice;
    return ShowForm();
  }
  Request_Guild_Info_Modify request(CM_GUILD_INFO_MODIFY);
  request.m_ModifyInfo = {static_cast<std::uint32_t>(settings.icon), settings.apply_state, settings.notice,
                          settings.notice};
  AskOnce(request);
}

void Window::EventSavedGuildInfo(EventParam&) {
  ShowForm();
  RaiseGuild(SetGuildInfo);
  TellPlayer("IDS_Guild_Msg_GuildInfoSaved");
}
