#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/date.h"
#include "protocol/account/account.h"

struct CSPACKET_FRIENDINFO;
struct Receive_FriendInfo;

// A player as the lists of friends show him.
struct FriendSimpleInfo {
  explicit FriendSimpleInfo(const CSPACKET_FRIENDINFO& info);
  explicit FriendSimpleInfo(const CSPACKET_REFERRAL_INFO& info);
  explicit FriendSimpleInfo(const CSPACKET_SUPPORTER_INFO_FORCLIENT& info);

  std::string Nickname;
  std::int32_t Leader = 0; // the class of the hero whom he leads
  std::int32_t CharacterLv = 0;
  bool logon = false; // he plays
  std::uint64_t logoffTime = 0; // seconds since 1970
};

// The player's friends, and those who ask to be, as the server last told: ThisAccount().Of<FriendData>().
class FriendData {
 public:
  using Players = std::vector<FriendSimpleInfo>;
  static constexpr std::size_t MAX_FRIEND_COUNT = 100;

  void SetLists(const Receive_FriendInfo& lists);
  bool IsFriend(std::string_view nickname) const;
  bool IsFull() const { return friends.size() >= MAX_FRIEND_COUNT; }
  // None for a player who is no referral.
  const CSPACKET_REFERRAL_INFO* FindReferral(std::string_view nickname) const;

  Players friends, requests;
  // What the red dots tell.
  void SetFriendRequestsExistFromServer(bool isExist);
  void SetNewFriend(bool isNew);
  bool HasNews() const { return isFriendRequestsExistFromServer || hasNewFriend; }
  bool isFriendRequestsExistFromServer = false, hasNewFriend = false;
  DateTime nextRecommendations; // by the server's clock: until then the player gets no others

  // In the edition KW alone.
  std::vector<CSPACKET_REFERRAL_INFO> referrals;
  std::string referrName; // whom the player has named as his referrer
};
