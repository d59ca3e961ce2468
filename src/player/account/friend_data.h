#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/date.h"
#include "protocol/account/account.h"

struct CSPACKET_FRIENDINFO;
struct Receive_FriendInfo;

// A player in the lists of friends.
struct FriendSimpleInfo {
  explicit FriendSimpleInfo(const CSPACKET_FRIENDINFO& info);
  explicit FriendSimpleInfo(const CSPACKET_REFERRAL_INFO& info);
  explicit FriendSimpleInfo(const CSPACKET_SUPPORTER_INFO_FORCLIENT& info);

  std::string Nickname;
  std::int32_t Leader = 0; // class of his leading hero
  std::int32_t CharacterLv = 0;
  bool logon = false; // the player is online
  std::uint64_t logoffTime = 0; // seconds since 1970
};

// The player's friends and friend requests, as the server last sent them: ThisAccount().Of<FriendData>().
class FriendData {
 public:
  using Players = std::vector<FriendSimpleInfo>;
  static constexpr std::size_t MAX_FRIEND_COUNT = 100;

  void SetLists(const Receive_FriendInfo& lists);
  bool IsFriend(std::string_view nickname) const;
  bool IsFull() const { return friends.size() >= MAX_FRIEND_COUNT; }
  // Returns null if that player isn't a referral.
  const CSPACKET_REFERRAL_INFO* FindReferral(std::string_view nickname) const;

  Players friends, requests;
  // State of the red dots.
  void SetFriendRequestsExistFromServer(bool isExist);
  void SetNewFriend(bool isNew);
  bool HasNews() const { return isFriendRequestsExistFromServer || hasNewFriend; }
  bool isFriendRequestsExistFromServer = false, hasNewFriend = false;
  DateTime nextRecommendations; // server time from which on the player can get new recommendations

  // Only used in the edition KW.
  std::vector<CSPACKET_REFERRAL_INFO> referrals;
  std::string referrName; // nickname of the player's referrer
};
