#include "protocol/items/collections.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddCollectionMessages(MessageTable& table) {
  table.Add<RequestItemBookInfo>({CM_ITEMBOOK_INFO});
  table.Add<ReceiveItemBookInfo>({SM_ITEMBOOK_INFO});
  table.Add<RequestItemBookRegister>({CM_ITEMBOOK_REGISTER});
  table.Add<ReceiveItemBookRegister>({SM_ITEMBOOK_REGISTER});
  table.Add<RequestItemBookRegisterMulti>({CM_ITEMBOOK_REGISTER_MULTI});
  table.Add<ReceiveItemBookRegisterMutli>({SM_ITEMBOOK_REGISTER_MULTI});
  table.Add<RequestItemBookAcceptGroupReward>({CM_ITEMBOOK_ACCEPT_GROUP_REWARD});
  table.Add<ReceiveItemBookAcceptGroupReward>({SM_ITEMBOOK_ACCEPT_GROUP_REWARD});
  table.Add<Request_MonsterBookInfo>({CM_MONSTERBOOK_INFO});
  table.Add<Receive_MonsterBookInfo>({SM_MONSTERBOOK_INFO});
  table.Add<Request_MonsterBookLevelup>({CM_MONSTERBOOK_LEVELUP});
  table.Add<Receive_MonsterBookLevelup>({SM_MONSTERBOOK_LEVELUP});
  table.Add<Receive_MonsterBookItemUse>({SM_MONSTERBOOK_ITEM_USE});
  table.Add<Request_MonsterbookAcceptGroupReward>({CM_MONSTERBOOK_ACCEPT_GROUP_REWARD});
  table.Add<Receive_MonsterbookAcceptGroupReward>({SM_MONSTERBOOK_ACCEPT_GROUP_REWARD});
}
