/*
 * Binds the friend and report packets to their protocol ids in the message table. A request goes
 * into one Add call together with its answer, CM id first and SM id second, while a packet that
 * answers no request is added alone with its SM id.
 */
#include "protocol/social/friends.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddFriendMessages(MessageTable& table) {
  table.Add<Request_FriendInfo, Receive_FriendInfo>({{CM_FRIEND_INFO, SM_FRIEND_INFO}});
  table.Add<Request_FriendRequest, Receive_FriendRequest>({{CM_FRIEND_REQUEST, SM_FRIEND_REQUEST}});
  // No request belongs to this packet, so the call takes one type and a plain list of ids instead
  // of id pairs.
  table.Add<Receive_FriendRequestNotify>({SM_FRIEND_REQUEST_NOTIFY});
  table.Add<Request_FriendAccept, Receive_FriendAccept>({{CM_FRIEND_ACCEPT, SM_FRIEND_ACCEPT}});
  table.Add<Receive_FriendAcceptNotify>({SM_FRIEND_ACCEPT_NOTIFY});
  table.Add<Request_FriendReject, Receive_FriendReject>({{CM_FRIEND_REJECT, SM_FRIEND_REJECT}});
  table.Add<Request_FriendDelete, Receive_FriendDelete>({{CM_FRIEND_DELETE, SM_FRIEND_DELETE}});
  table.Add<Receive_FriendDeleteNotify>({SM_FRIEND_DELETE_NOTIFY});
  table.Add<Request_FriendFind, Receive_FriendFind>({{CM_FRIEND_FIND, SM_FRIEND_FIND}});
  table.Add<Request_RecommendFriendInfo, Receive_RecommendFriendInfo>(
      {{CM_FRIEND_RECOMMEND_INFO, SM_FRIEND_RECOMMEND_INFO}});
  table.Add<Receive_FriendRequestInfo>({SM_FRIEND_REQUEST_INFO});
  table.Add<Request_User_Report, Receive_User_Report>({{CM_MANAGE_COMPLAINT, SM_MANAGE_COMPLAINT}});
}
