/*
 * Holds the player's party: the others sit in the slots of members, and the player himself in own.
 * Take fills both from a full message, and Add, Remove, CheckIn, CheckOut and Update then change
 * single slots. Messages name a member by key, which works everywhere, while object ids are
 * matched only within the player's region. Changes end in NotifyChanged, after the data has been
 * written.
 */
#include "player/social/party.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "engine/base/unicode.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "protocol/social/party.h"

namespace {

// Compares names, because they are the same everywhere. Object ids differ from place to place.
bool IsOwnName(std::string_view nickName) {
  const UserInfo& user = UserInfo::instance();
  // An empty name is refused before the comparison, so it never passes for the player's.
  return user.HasAccount() && !nickName.empty() &&
         EqualIgnoringCase(nickName, UserInfo::instance().Account().NickName);
}

// Region 0 means offline, which CheckOut uses to mark a member who has left.
void SetRegion(PartyMemberInfo& member, std::uint32_t region) {
  member.regionCode = static_cast<std::int32_t>(region);
  member.offline = region == 0;
}

PartyMemberInfo MemberOf(const CSPACKET_PARTYMEMBERINFO& info) {
  PartyMemberInfo member{.partyMemberKey = static_cast<std::int64_t>(info.partyMemberKey),
                         .objectID = info.objectID,
                         .charType = static_cast<std::int32_t>(info.charType),
                         .level = static_cast<std::int32_t>(info.charLevel),
                         .nickName = info.nickName};
  SetRegion(member, info.regionCode);
  return member;
}

} // namespace

// Leaves out the player, because Add refuses to list him.
int Party::Count() const {
  return static_cast<int>(std::ranges::count(members, false, &PartyMemberInfo::IsEmpty));
}

int Party::HereCount() const {
  return static_cast<int>(
      std::ranges::count_if(members, [this](const auto& member) { return IsHere(member); }));
}

// Finds only the others, never own. Key 0 finds nothing, even if a slot has it.
PartyMemberInfo* Party::Listed(std::int64_t key) {
  const auto found = std::ranges::find(members, key, &PartyMemberInfo::partyMemberKey);
  return key == 0 || found == members.end() ? nullptr : &*found;
}

const PartyMemberInfo* Party::Find(std::int64_t key) const {
  const auto found = std::ranges::find(members, key, &PartyMemberInfo::partyMemberKey);
  return key == 0 || found == members.end() ? nullptr : &*found;
}

bool Party::IsHere(const PartyMemberInfo& member) const {
  // Tests offline separately, because an offline member has region 0 and would match the player
  // while his own region is 0 too.
  return !member.IsEmpty() && !member.offline && member.regionCode == own.regionCode;
}

// Only finds members in the player's region. Each place gives out its own object ids, so a member's id from
// elsewhere may be a stranger's here.
const PartyMemberInfo* Party::FindHere(std::uint32_t objectID) const {
  const auto found = std::ranges::find_if(
      members, [&](const PartyMemberInfo& member) { return member.objectID == objectID && IsHere(member); });
  return objectID == 0 || found == members.end() ? nullptr : &*found;
}

bool Party::Includes(std::uint32_t objectID, std::string_view nickName) const {
  // The name also finds members in other regions or offline, whom FindHere leaves out.
  return IsOwnName(nickName) || FindHere(objectID) ||
         std::ranges::any_of(members, [nickName](const PartyMemberInfo& member) {
           return !member.IsEmpty() && EqualIgnoringCase(member.nickName, nickName);
         });
}

int Party::SameClassCount() const {
  // Starts with the player, so the map is never empty when its maximum is taken. With the player
  // of class 1 and members of classes 1, 2, 2 and 2, the groups are 2 and 3, and the result is 2.
  // It is 0 if all classes differ.
  std::map<std::int32_t, int> heroes{{own.charType, 1}};
  for (const PartyMemberInfo& member : members) {
    if (!member.IsEmpty() && !member.offline) ++heroes[member.charType];
  }
  return std::ranges::max(heroes | std::views::values) - 1;
}

void Party::SetSearching(bool searches) {
  isSearching = searches;
  NotifyChanged(Change::Party);
}

// Clears the party, but keeps the leader's name, or the new scene would announce the same leader again.
void Party::BeginScene() {
  // End resets hostName with the rest, so the name is moved out first. End also notifies before
  // the name is back.
  std::string lastHost = std::move(hostName);
  End();
  hostName = std::move(lastHost);
}

void Party::End() {
  // The search flag is the only thing that outlives the reset; own and the leader's key go too.
  const bool searches = isSearching;
  *this = {};
  isSearching = searches;
  NotifyChanged(Change::Party);
}

void Party::Take(const Receive_PartyInfo& party) {
  isJoined = true;
  // Sets own in a first pass, because Add notifies and IsHere compares regions with own. SetHost
  // comes last, since it can only mark members who are already in place.
  for (const CSPACKET_PARTYMEMBERINFO& info : party.lst_info) {
    if (IsOwnName(info.nickName)) own = MemberOf(info);
  }
  for (const CSPACKET_PARTYMEMBERINFO& info : party.lst_info) Add(info);
  SetHost(static_cast<std::int64_t>(party.partyInfo.partyMasterKey));
}

bool Party::Add(const CSPACKET_PARTYMEMBERINFO& info) {
  // Returns false for the player, for a full party and for a member who is already listed. The
  // last keeps his old data; Update is what refreshes it.
  const auto place = std::ranges::find_if(members, &PartyMemberInfo::IsEmpty);
  if (IsOwnName(info.nickName) || Find(static_cast<std::int64_t>(info.partyMemberKey)) ||
      place == members.end())
    return false;
  *place = MemberOf(info);
  // SetHost may have run before this member was listed, so the mark is worked out from the key it
  // stored.
  place->host = place->partyMemberKey == hostKey;
  NotifyChanged(Change::Party);
  return true;
}

// Empties the slot without moving the others, and Add can fill it again.
void Party::Remove(std::int64_t key) {
  PartyMemberInfo* member = Listed(key);
  if (!member) return;
  *member = {};
  NotifyChanged(Change::Party);
}

void Party::SetHost(std::int64_t key) {
  hostKey = key;
  // The name stays empty if the key belongs to nobody in the party.
  hostName.clear();
  const auto mark = [&](PartyMemberInfo& member) {
    member.host = !member.IsEmpty() && member.partyMemberKey == key;
    if (member.host) hostName = member.nickName;
  };
  mark(own);
  std::ranges::for_each(members, mark);
  NotifyChanged(Change::Party);
}

void Party::CheckIn(const Receive_Party_Member_CheckIN& arrival) {
  hasMet = true;
  // The empty name makes Update keep the one that is listed.
  Update({arrival.partyMemberKey, "", arrival.charType, arrival.charLevel, arrival.regionCode,
          arrival.objectID});
}

// The member stays listed, so Count still includes him while HereCount doesn't. CheckIn brings his
// new region and object id.
void Party::CheckOut(std::int64_t key) {
  PartyMemberInfo* member = Listed(key);
  if (!member) return;
  SetRegion(*member, 0);
  member->objectID = 0; // another object may have this id by the time the member is back
  NotifyChanged(Change::Party);
}

void Party::RenameOwn(const std::string& name) {
  // Does nothing until Take has filled own. IsOwnName goes by the account, not by this copy.
  if (own.IsEmpty()) return;
  own.nickName = name;
  if (own.host) hostName = name;
  NotifyChanged(Change::Party);
}

// Ignores unknown keys, so it never adds a member, and it doesn't reach own.
void Party::Update(const CSPACKET_PARTYMEMBERINFO& info) {
  PartyMemberInfo* member = Listed(static_cast<std::int64_t>(info.partyMemberKey));
  if (!member) return;
  member->charType = static_cast<std::int32_t>(info.charType);
  member->level = static_cast<std::int32_t>(info.charLevel);
  member->objectID = info.objectID;
  if (!info.nickName.empty()) member->nickName = info.nickName; // the member may have changed his name
  if (member->host) hostName = member->nickName;
  SetRegion(*member, info.regionCode);
  NotifyChanged(Change::Party);
}

void Party::NoteHealth(std::uint32_t objectID, int hp, int maxHp) {
  // Goes from object id to key through FindHere, so a stranger with the same id as a member
  // elsewhere changes nothing.
  if (const PartyMemberInfo* member = FindHere(objectID))
    SetHealth(member->partyMemberKey, static_cast<float>(hp), static_cast<float>(maxHp));
}

void Party::SetHealth(std::int64_t key, float hp, float maxHp) {
  PartyMemberInfo* member = Listed(key);
  if (!member) return;
  member->HP = hp;
  member->MaxHP = maxHp;
  // Health has its own change, so listeners can tell it from changes to the members themselves.
  NotifyChanged(Change::PartyHealth);
}
