// Who is in the party, and how its places and buttons look.
#include "core/common_method.h"
#include "core/global_util.h"
#include "engine/base/unicode.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "features/party/ui_party_alarm_mmo.h"
#include "features/party/ui_party_dungeon.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_party_move_alarm.h"
#include "hud/ui_user_info_mmo.h"
#include "player/account/user_info.h"
#include "protocol/social/party.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/tell_player.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_network_controller.h"
#include "world/maps/icon_info.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_world_map_seal_stone.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/scene_kinds.h"
#include "world/windows/ui_world_map.h"

using enum PARTY_STATE;

namespace {

constexpr Color colorOnline{1}, colorOffline_Face{120 / 255.0f, 120 / 255.0f, 120 / 255.0f, 1},
    colorOffline_Label{194 / 255.0f, 194 / 255.0f, 194 / 255.0f, 1};

E_SceneType Scene() {
  return GlobalUtil::GetApplicationLoaded_SceneType();
}

std::uint32_t OwnObjectID() {
  if (const auto hero = FieldHero()) return hero->objectID;
  return WorldMapLobby::instance ? WorldMapLobby::instance->GetLocalPlayerObjectID() : 0;
}

// Each place numbers who is there anew: from elsewhere, a member's number may be a stranger's here.
bool AreTogether(const PartyMemberInfo& one, const PartyMemberInfo& other) {
  return one.regionCode == other.regionCode;
}

// Nothing for a class that the tables lack.
void ShowFace(const SceneObject& view, std::int32_t heroClass, const Color& color) {
  const auto* look = TableManager::instance->tableResources.GetData(heroClass);
  Sprite& face = *view.Find("spt_bg_face")->Get<Sprite>();
  face.Object().SetActive(look != nullptr);
  if (!look) return;
  CommonMethod::SetSprite(face, look->spriteName);
  face.color = color;
}

void RefreshGroups() {
  const auto players = FieldPlayers();
  if (!players) return;
  for (const auto& [id, player] : players->Dic_Player()) {
    if (player) player->SetGroup(GroupOf(*player));
  }
}

std::string CaptionOf(const PartyInfo_Request& request) {
  if (request.job == PARTY_REQUEST_CLASS::NONE) return Text("IDS_MMO_Msg_Party_ReadyMatching");
  const std::string job = Text(fmt::format("IDS_PC_Job_{}", static_cast<int>(request.job)));
  return Text("IDS_Party_Notic_01", job);
}

} // namespace

bool UI_Party_mmo::IsHost() const {
  const std::string& host = UserInfo::instance().Party_HostNickName;
  return UserInfo::instance().HasAccount() && !host.empty() &&
         EqualIgnoringCase(host, UserInfo::instance().Account().NickName);
}

bool UI_Party_mmo::IsLocalPlayer(std::int64_t key) const {
  return key != 0 && key == localPlayerInfo.partyMemberKey;
}

bool UI_Party_mmo::IsFullMember() const {
  return std::ranges::count_if(memberInfo, [](const PartyMemberInfo& member) {
           return member.level > 0 && !member.nickName.empty() && member.partyMemberKey > 0;
         }) == PersonnelMAX;
}

int UI_Party_mmo::GetPartyMemberCount() const {
  return static_cast<int>(std::ranges::count(memberInfo, false, &PartyMemberInfo::IsEmpty));
}

PARTY_PERSONNEL UI_Party_mmo::Personnel() const {
  if (IsFullMember()) return PARTY_PERSONNEL::FULL;
  return GetPartyMemberCount() > 0 ? PARTY_PERSONNEL::BELOW : PARTY_PERSONNEL::NONE;
}

int UI_Party_mmo::Find_MemberIndex(std::int64_t key) const {
  const auto found = std::ranges::find(memberInfo, key, &PartyMemberInfo::partyMemberKey);
  return key == 0 || found == memberInfo.end() ? -1 : static_cast<int>(found - memberInfo.begin());
}

PartyMemberInfo* UI_Party_mmo::Find_MemberInfo(std::int64_t key) {
  const int index = Find_MemberIndex(key);
  return index < 0 ? nullptr : &memberInfo[index];
}

const PartyMemberInfo* UI_Party_mmo::GetPartyMemberInfo(std::uint32_t objectID) const {
  const auto found = std::ranges::find_if(memberInfo, [&](const PartyMemberInfo& member) {
    return member.objectID == objectID && AreTogether(member, localPlayerInfo);
  });
  return objectID == 0 || found == memberInfo.end() ? nullptr : &*found;
}

std::int64_t UI_Party_mmo::Find_PartyMemberKey(std::uint32_t objectID) const {
  if (objectID != 0 && objectID == OwnObjectID()) return localPlayerInfo.partyMemberKey;
  const PartyMemberInfo* member = GetPartyMemberInfo(objectID);
  return member ? member->partyMemberKey : 0;
}

std::string UI_Party_mmo::GetPlayerNickName(std::uint32_t objectID) {
  if (const auto players = FieldPlayers()) return players->GetPlayerNickName(objectID);
  const auto player = TownHero(objectID);
  return player ? player->nickName : "";
}

bool UI_Party_mmo::CheckMyParty(std::uint32_t objectID, std::string_view nickName) const {
  if ((objectID != 0 && objectID == OwnObjectID()) || GetPartyMemberInfo(objectID)) return true;
  return std::ranges::any_of(memberInfo, [nickName](const PartyMemberInfo& member) {
    return !member.IsEmpty() && EqualIgnoringCase(member.nickName, nickName);
  });
}

int UI_Party_mmo::GetSameJobCount() const {
  std::map<std::int32_t, int> heroes{{localPlayerInfo.charType, 1}};
  for (const PartyMemberInfo& member : memberInfo) {
    if (!member.IsEmpty() && !member.offline) ++heroes[member.charType];
  }
  return std::ranges::max(heroes | std::views::values) - 1;
}

std::vector<CrewInfo_Simple> UI_Party_mmo::GetPlayerAll() const {
  std::vector<CrewInfo_Simple> crew;
  if (const std::uint32_t own = OwnObjectID())
    crew.push_back({.objectID = own, .nickName = GetPlayerNickName(own), .localPlayer = true});
  for (const PartyMemberInfo& member : memberInfo | std::views::take(PersonnelMAX)) {
    const std::uint32_t id = AreTogether(member, localPlayerInfo) ? member.objectID : 0;
    crew.push_back({.objectID = id, .nickName = member.nickName});
  }
  return crew;
}

void UI_Party_mmo::GetPartyPosition(std::vector<IconInfo>& iconList) const {
  for (const PartyMemberInfo& member : memberInfo) {
    if (member.objectID == 0 || !AreTogether(member, localPlayerInfo)) continue;
    const auto players = FieldPlayers();
    const Ref<SceneObject> figure = players ? players->GetPlayerTransform(member.objectID)
                                    : WorldMapLobby::instance
                                        ? WorldMapLobby::instance->GetPlayerPosition(member.objectID)
                                        : nullptr;
    if (figure) ListIcon(iconList, eICON_TYPE::PARTY, member.objectID, figure->Position());
  }
}

void UI_Party_mmo::Add_PartyMember(PartyMemberInfo member) {
  if (Find_MemberInfo(member.partyMemberKey) || IsFullMember()) return;
  if (member.objectID != 0 && member.objectID == OwnObjectID()) return;
  const auto places = memberInfo | std::views::take(PersonnelMAX);
  const auto place = std::ranges::find_if(places, &PartyMemberInfo::IsEmpty);
  if (place == places.end()) return;
  *place = std::move(member);
  const auto wish = std::ranges::find(request_Job, static_cast<std::uint32_t>(place->charType),
                                      &PartyInfo_Request::table_id);
  if (wish != request_Job.end()) *wish = {}; // he has come
  if (IsDungeon) dungeonParty->Get<UI_Party_Dungeon>()->SetPartyInfo(place - places.begin(), *place);
  const bool isArena = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP;
  if (isArena && !IsDungeon) DisplayTabGroup(TAB_TYPE::PARTY);
}

// Whoever leads, or is alone, goes on looking for partners.
void UI_Party_mmo::SettleParty() {
  const PARTY_PERSONNEL personnel = Personnel();
  const bool mayLook =
      personnel == PARTY_PERSONNEL::NONE || (personnel == PARTY_PERSONNEL::BELOW && IsHost());
  if (!mayLook || state != SEARCHING) state = personnel == PARTY_PERSONNEL::BELOW ? NONE_HALFWAY : NONE;
  UpdateManualPartyInfo();
  ResetPartyMenu();
  ShowParty();
}

// Only its host wants classes, in the places that are free.
void UI_Party_mmo::UpdateManualPartyInfo() {
  const auto wanted = std::exchange(request_Job, {});
  if (GetPartyMemberCount() > 0 && !IsHost()) return;
  auto place = request_Job.begin();
  for (const PartyInfo_Request& request : wanted) {
    if (request.table_id == 0) continue;
    while (place != request_Job.end() && !memberInfo[place - request_Job.begin()].IsEmpty()) ++place;
    if (place != request_Job.end()) *place++ = request;
  }
}

void UI_Party_mmo::Reset_PartyMember(ePARTYLEAVE_TYPE leaveType, bool isMine) {
  const int members = GetPartyMemberCount();
  state = NONE;
  partyType = PARTY_TYPE::AUTO;
  partyInfo = {};
  localPlayerInfo = {};
  memberInfo.assign(PartyMAX, {});
  request_Job = {};
  IsParty = bAlreadyPartry = false;
  // Who leads is known from scene to scene, so that nobody is told again.
  const bool isOver = leaveType != ePARTYLEAVE_TYPE::MAX;
  if (isOver) UserInfo::instance().Party_HostNickName.clear();
  if (isOver && UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->ResetAlarm();
  ResetPartyMenu();
  ShowParty();
  if (UI_WorldMap_SealStone::instance) UI_WorldMap_SealStone::instance->ResetKillSealStone();
  if (leaveType == ePARTYLEAVE_TYPE::REJECT && isMine) NotifyPlayer(Text("IDS_Party_Alert_Popup_07"));
  if (leaveType == ePARTYLEAVE_TYPE::HOST_LEAVE && members > 0) TellPlayer("IDS_Party_2PersonCancel");
  if (leaveType == ePARTYLEAVE_TYPE::LEAVE && members > 0)
    TellPlayer(members > 2 ? "IDS_Party_2PersonCancel" : "IDS_Party_Cancel");
  const auto board = UI_WorldMap::instance ? UI_WorldMap::instance->GetPartyList() : nullptr;
  if (!board) return;
  board->SetVisible(false);
  UI_WorldMap::instance->ClosePartyList();
}

// Looks.

SceneObject& UI_Party_mmo::Slot(int index) const {
  return *obj_partyinfo->Find(fmt::format("Party_{}", index));
}

void UI_Party_mmo::ShowParty() {
  for (int index = 0; index < PersonnelMAX; ++index) SetParty_CommonUI(index);
  Visible_ButtonGroup();
  UpdatePartyBuff();
  if (UI_PartyAlarm_mmo::instance) UI_PartyAlarm_mmo::instance->DisplayAlarm(state == SEARCHING);
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->Display_PartyHost(IsParty && IsHost());
  RefreshGroups();
}

void UI_Party_mmo::SetParty_CommonUI(int index) {
  const PartyMemberInfo& member = memberInfo[index];
  const SceneObject &slot = Slot(index), &view = *slot.Find("Object"), &place = *slot.Find("Add");
  slot.Find("Object")->SetActive(!member.IsEmpty());
  slot.Find("Add")->SetActive(member.IsEmpty());
  slot.Find("Search")->SetActive(member.IsEmpty() && state == SEARCHING);
  if (member.IsEmpty()) {
    const PartyInfo_Request& request = request_Job[index];
    place.Find("txt_name")->Get<Label>()->SetText(CaptionOf(request));
    ShowFace(place, static_cast<std::int32_t>(request.table_id), colorOnline);
    return place.Find("btn_icon1")->SetActive(request.table_id == 0);
  }
  Label& name = *view.Find("txt_name")->Get<Label>();
  name.SetText(AsTyped(member.nickName));
  name.color = member.offline ? colorOffline_Label : colorOnline;
  ShowFace(view, member.charType, member.offline ? colorOffline_Face : colorOnline);
  view.Find("txt_bg_level")->Get<Label>()->SetText(fmt::to_string(member.level));
  view.Find("spt_host")->SetActive(member.host);
  view.Find("txt_away")->SetActive(!member.offline && member.regionCode != localPlayerInfo.regionCode);
  ShowHealth(index);
}

void UI_Party_mmo::ShowHealth(int index) {
  const PartyMemberInfo& member = memberInfo[index];
  const float share = member.offline ? 0 : Share(member.HP, member.MaxHP);
  ProgressBar& gauge = *Slot(index).Find("Object/HP_Gauge")->Get<ProgressBar>();
  gauge.Object().SetActive(share > 0);
  gauge.SetValue(share);
}

void UI_Party_mmo::Visible_ButtonGroup() {
  const PARTY_PERSONNEL personnel = Personnel();
  const bool isAlone = personnel == PARTY_PERSONNEL::NONE;
  const bool mayMake =
      state == NONE && personnel != PARTY_PERSONNEL::FULL && IsPublicTownOrOpenField(Scene());
  makeButton->Object().SetActive(mayMake);
  leaveButton->Object().SetActive(!mayMake);
  leaveButton->SetTouchable(!isAlone);
  autoButton->SetTouchable(isAlone || (IsHost() && personnel == PARTY_PERSONNEL::BELOW));
  const char* caption = state == SEARCHING     ? "IDS_MMO_Msg_Party_Stop"
                        : PartyRequest_Dirty() ? "IDS_MMO_Msg_Party_Recruitment"
                                               : "IDS_MMO_Msg_Party_AutoMatching";
  Caption(autoButton->Object()).SetText(Text(caption));
  ChangeButton_PartyList();
}

// Who has put up his party doesn't put up another.
void UI_Party_mmo::ChangeButton_PartyList() {
  const auto board = UI_WorldMap::instance ? UI_WorldMap::instance->GetPartyList() : nullptr;
  makeButton->SetTouchable(!board || !board->myBoardID);
}

void UI_Party_mmo::UpdatePartyBuff() const {
  const auto isHere = [this](const PartyMemberInfo& member) {
    return !member.IsEmpty() && !member.offline && member.regionCode == localPlayerInfo.regionCode;
  };
  if (UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->RegisterPartyBuff(1 +
                                                 static_cast<int>(std::ranges::count_if(memberInfo, isHere)));
}
