/*
 * Shows a small card about another player, with buttons to invite him to the party, ask for
 * friendship or look closer. A hero info message goes through the world map, which is handed the
 * object id and the power. OpenWindow looks the person up in the current scene and stores his id
 * and nickname. The button handlers work with these stored values, so they need an OpenWindow that
 * has returned true.
 */
#include "features/party/ui_player_info_simple.h"

#include "core/events/notices.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/party/party_requests.h"
#include "net/packet_handlers.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "player/stats/number_texts.h"
#include "protocol/hero/hero.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/skills/world_map_unit_data.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_PlayerInfo_Simple);

using enum WorldMap_CM_Protocol;

namespace {

// A copy of what the card needs, in one form for field and town, so that OpenWindow needn't know
// which controller it came from.
struct Person {
  std::string nickName;
  std::int32_t heroClass = 0, level = 0;
  bool isLocal = false;
};

std::optional<Person> FindPerson(std::uint32_t id) {
  // A field's player manager decides alone: if it doesn't know the id, the town isn't searched.
  if (const auto players = FieldPlayers()) {
    const auto player = players->GetPlayerController(id);
    if (!player) return {};
    return Person{player->nickName, player->unitData->unitId, player->level, players->CheckLocalPlayer(id)};
  }
  const auto player = TownHero(id);
  if (!player) return {};
  // TownHero without an id gives the player's own hero, so equal results mean that the id is his
  // own.
  return Person{player->nickName, player->characterID, player->level, player == TownHero()};
}

const PacketFamily cards(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  using enum WorldMap_SM_Protocol;
  // Town and field send the same message under different ids, so one handler serves both. It is
  // dropped while there is no world map.
  handlers.On<Receive_Map_Hero_Info>({LOBBY_SM_MAP_HEROINFO, FIELD_SM_ZONE_HEROINFO}, [](const auto& other) {
    if (UI_WorldMap::instance)
      UI_WorldMap::instance->OpenPlayerInfo_Simple(other.heroInfo.objectID, other.heroInfo.power);
  });
});

} // namespace

void UI_PlayerInfo_Simple::Describe(Kind<UI_PlayerInfo_Simple>& kind) {
  using Self = UI_PlayerInfo_Simple;
  kind.Widget("btn_JoinParty", &Self::inviteButton);
  kind.Operation("OnClickPartyJoin", &Self::OnClickPartyJoin);
  kind.Operation("OnClickAddFriend", &Self::OnClickAddFriend);
  kind.Operation("OnClickUserInfo", &Self::OnClickUserInfo);
  kind.Operation("OnClickClose", &Self::OnClickClose);
}

bool UI_PlayerInfo_Simple::OpenWindow(std::uint32_t objectID) {
  const auto person = FindPerson(objectID);
  // All refusals come before the first assignment, so a failed call leaves an open card and its
  // stored id untouched.
  if (!person || person->isLocal || IsWindowOpen()) return false;
  currentPlayerObjectID = objectID;
  player.nickname = person->nickName;
  backEntry.Open(UI_POPUP_STATE::PLAYERINFO_SIMPLE, {this, &UI_PlayerInfo_Simple::CloseEvent});
  FindWidget<Label>(Object(), "lbl_Name")->SetText(EscapeMarkup(person->nickName));
  FindWidget<Label>(Object(), "Face/lbl_level")->SetText(fmt::to_string(person->level));
  // The table may have no row for the class, so test the result before reading its sprite name.
  if (const auto* look = TableManager::instance->tableResources.GetData(person->heroClass))
    CommonMethod::SetSprite(FindWidget<Sprite>(Object(), "Face/spt_Face"), look->spriteName);
  const Party& party = ThisHero().Of<Party>();
  // A player without a party may invite, and so may a host. An ordinary member of a party may not,
  // and the text id names the reason.
  AllowTouch(*inviteButton, party.Count() == 0 || party.IsHost(), "IDS_WhyNot_Leader");
  return true;
}

// The power isn't part of Person, so it has to come from the caller.
void UI_PlayerInfo_Simple::SetPower(int power) {
  FindWidget<Label>(Object(), "lbl_Power")
      ->SetText(fmt::format("{} : {}", Text("IDS_Status_Power"), CommonMethod::GetCommaText(power)));
}

void UI_PlayerInfo_Simple::OnClickPartyJoin() {
  Request_Party_Invite_InServer request(LOBBY_CM_PARTY_INVITE_INSERVER);
  request.destObjectId = currentPlayerObjectID;
  // The request carries the town's id and the field's id is passed along, so no test for the scene
  // is needed here.
  SendByOwner(std::move(request), FIELD_CM_PARTY_INVITE_INSERVER);
  CommonMethod::CreateEventOpenSystemNotice(Text("IDS_Party_Invite", EscapeMarkup(player.nickname)));
  OnClickClose();
}

void UI_PlayerInfo_Simple::OnClickAddFriend() {
  player.AskForFriendship();
  OnClickClose();
}

void UI_PlayerInfo_Simple::OnClickUserInfo() {
  // Unlike the two handlers above, this one doesn't close the card itself.
  player.LookAt();
}
