/*
 * Binds the five mail exchanges to their protocol ids, each as a request with its answer.
 */
#include "protocol/social/mail.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddMailMessages(MessageTable& table) {
  table.Add<Request_Post_List, Receive_Post_List>({{CM_POST_LIST, SM_POST_LIST}});
  table.Add<Request_Post_Read, Receive_Post_Read>({{CM_POST_READ, SM_POST_READ}});
  table.Add<Request_Post_Delete, Receive_Post_Delete>({{CM_POST_DELETE, SM_POST_DELETE}});
  // Collecting and sending mail are registered with Costs; listing, reading and deleting are not.
  table.Add<Request_Post_Receive, Receive_Post_Receive>({{CM_POST_RECEIVE, SM_POST_RECEIVE}}, Costs);
  table.Add<Request_Post_Send_Msg, Receive_Post_Send_Msg>({{CM_POST_SEND_MSG, SM_POST_SEND_MSG}}, Costs);
}
