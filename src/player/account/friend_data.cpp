/*
 * Converts the server's records of friends, referrals and supporters to one common form and
 * searches the lists by nickname. SetLists replaces friends and requests as a whole but announces
 * nothing, whereas the setters of the red dots send Change::Friends themselves.
 */
#include "player/account/friend_data.h"

#include <algorithm>

#include "player/changes.h"
#include "protocol/social/friends.h"

FriendSimpleInfo::FriendSimpleInfo(const CSPACKET_FRIENDINFO& info)
    : Nickname(info.nickName),
      Leader(static_cast<std::int32_t>(info.nCharacter)),
      CharacterLv(static_cast<std::int32_t>(info.nCharacterLevel)),
      logon(info.nIsLogon != 0),
      logoffTime(info.nLastLogoffTime) {}

FriendSimpleInfo::FriendSimpleInfo(const CSPACKET_REFERRAL_INFO& info)
    : Nickname(info.strNick),
      Leader(static_cast<std::int32_t>(info.nCharacter)),
      CharacterLv(static_cast<std::int32_t>(info.nCharacterLevel)),
      logon(info.nIsLogon != 0),
      logoffTime(info.nLastLogoffTime) {}

// This conversion leaves `logon` and `logoffTime` at false and 0, so they don't tell whether a
// supporter is online.
FriendSimpleInfo::FriendSimpleInfo(const CSPACKET_SUPPORTER_INFO_FORCLIENT& info)
    : Nickname(info.strNick),
      Leader(static_cast<std::int32_t>(info.nCharacter)),
      CharacterLv(info.nCharLevel) {}

void FriendData::SetFriendRequestsExistFromServer(bool isExist) {
  isFriendRequestsExistFromServer = isExist;
  NotifyChanged(Change::Friends);
}

void FriendData::SetNewFriend(bool isNew) {
  hasNewFriend = isNew;
  NotifyChanged(Change::Friends);
}

void FriendData::SetLists(const Receive_FriendInfo& lists) {
  // Built from a pair of iterators, because the constructors of FriendSimpleInfo are explicit and
  // a plain assignment of the elements wouldn't compile.
  friends = Players(lists.m_list.begin(), lists.m_list.end());
  requests = Players(lists.m_listRequest.begin(), lists.m_listRequest.end());
}

bool FriendData::IsFriend(std::string_view nickname) const {
  return std::ranges::count(friends, nickname, &FriendSimpleInfo::Nickname) > 0;
}

const CSPACKET_REFERRAL_INFO* FriendData::FindReferral(std::string_view nickname) const {
  const auto found = std::ranges::find(referrals, nickname, &CSPACKET_REFERRAL_INFO::strNick);
  // An entry with class 0 counts as no referral. The pointer leads into `referrals`, so it is
  // valid only until that list changes.
  return found == referrals.end() || found->nCharacter == 0 ? nullptr : &*found;
}
