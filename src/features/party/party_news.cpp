// What the server says of the party.
#include "core/common_method.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/unicode.h"
#include "features/party/ui_party_dungeon.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "features/raid/ui_dungeon_manager.h"
#include "player/account/user_info.h"
#include "protocol/social/party.h"
#include "tables/local_text.h"
#include "world/windows/ui_world_map.h"

namespace {

// Turns the server's description into a record of a member. Health and the host mark aren't part
// of it and keep their defaults, so callers have to set them or keep the old ones.
PartyMemberInfo MemberOf(const CSPACKET_PARTYMEMBERINFO& info) {
  PartyMemberInfo member{.partyMemberKey = static_cast<std::int64_t>(info.partyMemberKey),
                         .objectID = info.objectID,
                         .charType = static_cast<std::int32_t>(info.charType),
                         .level = static_cast<std::int32_t>(info.charLevel),
                         .nickName = info.nickName};
  member.SetRegion(static_cast<std::int32_t>(info.regionCode));
  return member;
}

// Recognizes the player by his nickname, ignoring case. While there is no account, nobody is
// recognized, and each entry counts as another member.
bool IsOwn(const CSPACKET_PARTYMEMBERINFO& info) {
  const UserInfo& user = UserInfo::instance();
  return user.HasAccount() && EqualIgnoringCase(info.nickName, UserInfo::instance().Account().NickName);
}

// Only a departure by choice and an expulsion are announced. Other reasons pass without a text.
void MemberLeaveMessage(const std::string& nickName, ePARTYLEAVE_TYPE reason) {
  const std::string words = nickName + Text("IDS_Party_Msg_Leave");
  if (reason == ePARTYLEAVE_TYPE::LEAVE) CommonMethod::CreateEventOpenTooltip(words);
  if (reason == ePARTYLEAVE_TYPE::REJECT)
    CommonMethod::CreateEventOpenTooltip(fmt::format("{} {}", Text("IDS_Party_Msg_Out"), words));
}

} // namespace

void UI_Party_mmo::ReceivedPartyInfo(const Receive_PartyInfo& message) {
  LogMgr::LogWarning(LogEnum::Default, "Receive Party Info");
  partyInfo.partyID = static_cast<std::int64_t>(message.partyInfo.partyID);
  IsParty = true;
  // Looks for the player in a pass of its own, so that his record is set before any other member
  // is added, wherever he stands in the list.
  for (const CSPACKET_PARTYMEMBERINFO& info : message.lst_info) {
    if (!IsOwn(info)) continue;
    localPlayerInfo = MemberOf(info);
    localPlayerInfo.localPlayer = true;
  }
  for (const CSPACKET_PARTYMEMBERINFO& info : message.lst_info) {
    if (!IsOwn(info)) Add_PartyMember(MemberOf(info));
    // Comes after Add_PartyMember, because the row is derived from the member's index, which
    // exists only once he has been added.
    InitDungeonContribution(static_cast<std::int64_t>(info.partyMemberKey));
  }
  // Has to be a copy. SetHost clears and refills this very string, so a reference would compare
  // the new name with itself.
  const std::string before = UserInfo::instance().Party_HostNickName;
  // Called once all members are in, because it finds the host's name by looking for his key among
  // them.
  SetHost(static_cast<std::int64_t>(message.partyInfo.partyMasterKey));
  const std::string& host = UserInfo::instance().Party_HostNickName;
  // The flag is set when a member checks in. From then on, a party that is sent again doesn't
  // announce its host.
  if (!bAlreadyPartry && !host.empty() && !EqualIgnoringCase(host, before))
    CommonMethod::CreateEventOpenTooltip(host + Text("IDS_Party_Msg_Master"));
  const auto board = UI_WorldMap::instance ? UI_WorldMap::instance->GetPartyList() : nullptr;
  if (board) board->SetVisible(false);
}

// The one place in which the lead changes, whoever tells of it.
void UI_Party_mmo::SetHost(std::int64_t key) {
  partyInfo.partyMasterKey = key;
  std::string& name = UserInfo::instance().Party_HostNickName;
  // Cleared first, so that the name is empty if nobody has the key. ReceivedPartyInfo relies on
  // this and then announces no host.
  name.clear();
  const auto mark = [&](PartyMemberInfo& member) {
    // An empty place is never marked, even if its key equals the given one. Each record is
    // written, so the former host loses his mark in the same pass.
    member.host = !member.IsEmpty() && member.partyMemberKey == key;
    if (member.host) name = member.nickName;
  };
  mark(localPlayerInfo);
  std::ranges::for_each(memberInfo, mark);
  // Called after the marks are set, so that whatever follows the party sees the new host.
  SettleParty();
}

void UI_Party_mmo::ReceivedMemberEnter(const Receive_Party_MemberEnter& message) {
  PartyMemberInfo member = MemberOf(message.memberInfo);
  LogMgr::LogWarning(LogEnum::Default, "Party Member Enter. party key = {0}", member.partyMemberKey);
  // MemberOf doesn't know the host, so the mark is worked out from the stored key. Otherwise a
  // host who enters after the party's key was set would stay unmarked.
  member.host = member.partyMemberKey == partyInfo.partyMasterKey;
  Add_PartyMember(std::move(member));
  SettleParty();
}

void UI_Party_mmo::ReceivedMemberLeave(std::int64_t key, ePARTYLEAVE_TYPE reason) {
  PartyMemberInfo* member = Find_MemberInfo(key);
  if (!member || reason == ePARTYLEAVE_TYPE::PARTY_MOVE) return;
  // The name has to be used before the record is emptied. The place is cleared and not removed, so
  // the other members keep their indexes.
  MemberLeaveMessage(member->nickName, reason);
  *member = {};
  if (GetPartyMemberCount() > 0) return SettleParty();
  // Remembered before the reset and put back after it. A search that was running when the last
  // member left therefore goes on, while any other state stays as the reset leaves it.
  const bool searches = state == PARTY_STATE::SEARCHING;
  Reset_PartyMember(ePARTYLEAVE_TYPE::LEAVE, false);
  if (!searches) return;
  state = PARTY_STATE::SEARCHING;
  ShowParty();
}

// Who has just left a party has no use for its new host.
void UI_Party_mmo::ChangePartyHost(std::int64_t newMasterKey) {
  // A key of 0 names no new host, so the present one keeps the lead.
  if (newMasterKey != 0 && IsParty) SetHost(newMasterKey);
}

void UI_Party_mmo::SuccessMandate(std::int64_t hostKey) {
  if (!IsParty) return;
  // Comes before the text, because it also refreshes the host's nickname that the text shows.
  SetHost(hostKey);
  CommonMethod::CreateEventOpenTooltip(
      Text("IDS_Party_Mandate_Success", UserInfo::instance().Party_HostNickName));
}

void UI_Party_mmo::ReceivedMemberCheckIN(const Receive_Party_Member_CheckIN& message) {
  // Set even if the member isn't found below, because it only controls whether ReceivedPartyInfo
  // announces the host.
  bAlreadyPartry = true;
  PartyMemberInfo* member = Find_MemberInfo(static_cast<std::int64_t>(message.partyMemberKey));
  if (!member) return;
  member->objectID = message.objectID;
  member->charType = static_cast<std::int32_t>(message.charType);
  member->level = static_cast<std::int32_t>(message.charLevel);
  member->SetRegion(static_cast<std::int32_t>(message.regionCode));
  if (IsDungeon) dungeonParty->Get<UI_Party_Dungeon>()->UpdatePartyInfo(*member);
  ShowParty();
}

// The member keeps his place, name and key. Only what ties him to a scene is cleared, so a later
// check-in finds him by the same key.
void UI_Party_mmo::ReceivedMemberCheckOUT(const Receive_Party_Member_CheckOUT& message) {
  PartyMemberInfo* member = Find_MemberInfo(static_cast<std::int64_t>(message.partyMemberKey));
  if (!member) return;
  member->SetRegion(0);
  member->objectID = 0; // another's, by the time he is back
  ShowParty();
}

void UI_Party_mmo::UpdatePartyMemberInfo(const Receive_PartyMemberInfo& message) {
  const PartyMemberInfo news = MemberOf(message.info);
  PartyMemberInfo* member = Find_MemberInfo(news.partyMemberKey);
  if (!member) return;
  // Copies single fields and not the whole record. MemberOf leaves health and the host mark at
  // their defaults, so an assignment of news would erase both.
  member->charType = news.charType;
  member->level = news.level;
  member->objectID = news.objectID;
  member->SetRegion(news.regionCode);
  ShowParty();
}

// Stores the health under the member's key and redraws only his bar. A negative index means that
// he isn't listed, and the message is ignored.
void UI_Party_mmo::Received_MemeberHP(const Receive_Party_Member_HP_Changed& message) {
  const int index = Find_MemberIndex(static_cast<std::int64_t>(message.partyUserKey));
  if (index < 0) return;
  memberInfo[index].HP = static_cast<float>(message.HP);
  memberInfo[index].MaxHP = static_cast<float>(message.MaxHP);
  ShowHealth(index);
}

// Does the same for a caller who knows only the object in the scene. The object leads to the
// member, his key to the index, and the values end up in the same fields.
void UI_Party_mmo::SetMemberHP(std::uint32_t objectID, int hp, int maxHp) {
  const PartyMemberInfo* listed = GetPartyMemberInfo(objectID);
  if (!listed) return;
  const int index = Find_MemberIndex(listed->partyMemberKey);
  memberInfo[index].HP = static_cast<float>(hp);
  memberInfo[index].MaxHP = static_cast<float>(maxHp);
  ShowHealth(index);
}

// Hands the values straight to the dungeon's panel and doesn't store them in memberInfo. Outside a
// dungeon it does nothing.
void UI_Party_mmo::SetDungeonUI_PartyHP(std::uint32_t objectID, int hp, int maxHp) {
  const PartyMemberInfo* member = GetPartyMemberInfo(objectID);
  if (member && IsDungeon)
    dungeonParty->Get<UI_Party_Dungeon>()->SetHp(member->partyMemberKey, static_cast<float>(hp),
                                                 static_cast<float>(maxHp));
}

// The player has the first row of the list, and members the next ones.
void UI_Party_mmo::InitDungeonContribution(std::int64_t memberKey) const {
  if (!IsDungeon || !UI_DungeonManager::instance) return;
  const int index = Find_MemberIndex(memberKey);
  // The row is the index plus one, so the member with index 0 has row 1. The player gets row 0,
  // which relies on an index of -1 for him. A key that belongs to nobody is kept out by the
  // condition, or it would reset the player's row.
  if (IsLocalPlayer(memberKey) || index >= 0)
    UI_DungeonManager::instance->InitContribution(index + 1, memberKey);
}
