#include "protocol/social/mail.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddMailMessages(MessageTable& table) {
  table.Add<Request_Post_List>({CM_POST_LIST});
  table.Add<Receive_Post_List>({SM_POST_LIST});
  table.Add<Request_Post_Read>({CM_POST_READ});
  table.Add<Receive_Post_Read>({SM_POST_READ});
  table.Add<Request_Post_Delete>({CM_POST_DELETE});
  table.Add<Receive_Post_Delete>({SM_POST_DELETE});
  table.Add<Request_Post_Receive>({CM_POST_RECEIVE});
  table.Add<Receive_Post_Receive>({SM_POST_RECEIVE});
  table.Add<Request_Post_Send_Msg>({CM_POST_SEND_MSG});
  table.Add<Receive_Post_Send_Msg>({SM_POST_SEND_MSG});
}
