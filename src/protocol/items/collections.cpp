/*
 * Ties the item journal's and the monster collection's message ids to the packet types that carry
 * them. Each request row pairs an id that goes out with the id of its answer, and one row stands
 * for a message without a request.
 */
#include "protocol/items/collections.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

// The two info queries go without the Costs mark, while the rows that register, level up or
// collect a reward have it.
void AddCollectionMessages(MessageTable& table) {
  table.Add<RequestItemBookInfo, ReceiveItemBookInfo>({{CM_ITEMBOOK_INFO, SM_ITEMBOOK_INFO}});
  table.Add<RequestItemBookRegister, ReceiveItemBookRegister>({{CM_ITEMBOOK_REGISTER, SM_ITEMBOOK_REGISTER}},
                                                              Costs);
  table.Add<RequestItemBookRegisterMulti, ReceiveItemBookRegisterMutli>(
      {{CM_ITEMBOOK_REGISTER_MULTI, SM_ITEMBOOK_REGISTER_MULTI}}, Costs);
  table.Add<RequestItemBookAcceptGroupReward, ReceiveItemBookAcceptGroupReward>(
      {{CM_ITEMBOOK_ACCEPT_GROUP_REWARD, SM_ITEMBOOK_ACCEPT_GROUP_REWARD}}, Costs);
  table.Add<Request_MonsterBookInfo, Receive_MonsterBookInfo>({{CM_MONSTERBOOK_INFO, SM_MONSTERBOOK_INFO}});
  table.Add<Request_MonsterBookLevelup, Receive_MonsterBookLevelup>(
      {{CM_MONSTERBOOK_LEVELUP, SM_MONSTERBOOK_LEVELUP}}, Costs);
  // Has no request id to pair with, so code that handles it can't count on a request before it.
  table.Add<Receive_MonsterBookItemUse>({SM_MONSTERBOOK_ITEM_USE});
  table.Add<Request_MonsterbookAcceptGroupReward, Receive_MonsterbookAcceptGroupReward>(
      {{CM_MONSTERBOOK_ACCEPT_GROUP_REWARD, SM_MONSTERBOOK_ACCEPT_GROUP_REWARD}}, Costs);
}
