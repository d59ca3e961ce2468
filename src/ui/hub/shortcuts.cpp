#include "ui/hub/shortcuts.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/object.h"
#include "features/party/party_requests.h"
#include "features/tutorial/epilogue_manager.h"
#include "net/world_map_packet_manager.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/popups/alerts.h"
#include "ui/popups/event_pages.h"
#include "ui/widgets/ui_utility.h"

using enum WorldMap_CM_Protocol;

void CommonMethod::CallHelper(HelperType topic) {
  const auto* page = TableManager::instance->tableDataHelper.GetData(static_cast<std::int32_t>(topic));
  if (page && !page->LinkURL.empty()) {
    return CreateEventOpenEvent(page->LinkURL, Text(page->localizeName), page->helperType);
  }
  ShowAlert(Text("IDS_Button_NotUsed"));
}

void CommonMethod::SetShowHelperButton(Ref<SceneObject> button) {
  constexpr std::int32_t helpButtonsCommand = 36;
  if (const auto shown = CommandNumber(helpButtonsCommand)) SetShown(button, *shown != 0);
}

void CommonMethod::ShowEpilogue(int number) {
  const auto type = static_cast<EpilogueType>(number);
  if (type != EpilogueType::Type_1 && type != EpilogueType::Type_2) {
    return LogMgr::LogWarning(LogEnum::Default, "셋팅되지 않은 Epilogue 번호임 : {}", number);
  }
  EpilogueManager::Open(type);
}

void CommonMethod::PartyJoin(const std::string& nickname) {
  const Party& party = ThisHero().Of<Party>();
  if (party.IsJoined() && !party.IsHost()) {
    return CreateEventOpenSystemNotice(Text("IDS_Patry_InviteErr"));
  }
  Request_Party_Invite_OutServer request(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  request.nickName = nickname;
  SendByOwner(std::move(request), FIELD_CM_PARTY_INVITE_OUTSERVER);
  CreateEventOpenSystemNotice(Text("IDS_Party_Invite", EscapeMarkup(nickname)));
}
