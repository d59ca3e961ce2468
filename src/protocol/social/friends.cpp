#include "protocol/social/friends.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddFriendMessages(MessageTable& table) {
  table.Add<Request_FriendInfo>({CM_FRIEND_INFO});
  table.Add<Receive_FriendInfo>({SM_FRIEND_INFO});
  table.Add<Request_FriendRequest>({CM_FRIEND_REQUEST});
  table.Add<Receive_FriendRequest>({SM_FRIEND_REQUEST});
  table.Add<Receive_FriendRequestNotify>({SM_FRIEND_REQUEST_NOTIFY});
  table.Add<Request_FriendAccept>({CM_FRIEND_ACCEPT});
  table.Add<Receive_FriendAccept>({SM_FRIEND_ACCEPT});
  table.Add<Receive_FriendAcceptNotify>({SM_FRIEND_ACCEPT_NOTIFY});
  table.Add<Request_FriendReject>({CM_FRIEND_REJECT});
  table.Add<Receive_FriendReject>({SM_FRIEND_REJECT});
  table.Add<Request_FriendDelete>({CM_FRIEND_DELETE});
  table.Add<Receive_FriendDelete>({SM_FRIEND_DELETE});
  table.Add<Receive_FriendDeleteNotify>({SM_FRIEND_DELETE_NOTIFY});
  table.Add<Request_FriendFind>({CM_FRIEND_FIND});
  table.Add<Receive_FriendFind>({SM_FRIEND_FIND});
  table.Add<Request_RecommendFriendInfo>({CM_FRIEND_RECOMMEND_INFO});
  table.Add<Receive_RecommendFriendInfo>({SM_FRIEND_RECOMMEND_INFO});
  table.Add<Receive_FriendRequestInfo>({SM_FRIEND_REQUEST_INFO});
  table.Add<Request_User_Report>({CM_MANAGE_COMPLAINT});
  table.Add<Receive_User_Report>({SM_MANAGE_COMPLAINT});
}
