#include "protocol/items/collections.h"

#include "engine/base/log.h"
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

namespace {

void ShowName(const auto& message, std::string_view name) {
  LogInformation("{} {}", NameOf(message.protocol), name);
}

std::string TextOf(std::uint64_t number) {
  return std::to_string(number);
}

std::string TextOf(const CSPACKET_ITEMBOOKINFO& entry) {
  return fmt::format("{} {}", entry.index, entry.value);
}

std::string TextOf(const CSPACKET_WEALTHINFO& wealth) {
  return fmt::format("{} {} {}", wealth.wealth_id, wealth.add_value, wealth.total_value);
}

void Show(std::string_view name, const auto& field) {
  LogInformation("{} : {}", name, TextOf(field));
}

template <class T>
void Show(std::string_view name, const std::vector<T>& list) {
  for (std::size_t index = 0; const T& element : list) Show(fmt::format("{}[{}]", name, index++), element);
}

} // namespace

void RequestItemBookInfo::ShowLog() const {
  ShowName(*this, "RequestItemBookInfo");
}

void ReceiveItemBookInfo::ShowLog() const {
  ShowName(*this, "ReceiveItemBookInfo");
  Show("listBooks", listBooks);
  Show("listGroupRewards", listGroupRewards);
}

void RequestItemBookRegister::ShowLog() const {
  ShowName(*this, "RequestItemBookRegister");
  Show("itemBookID", itemBookID);
  Show("itemDBIdx", itemDBIdx);
  Show("itemID", itemID);
  Show("itemValue", itemValue);
}

void ReceiveItemBookRegister::ShowLog() const {
  ShowName(*this, "ReceiveItemBookRegister");
  Show("bookInfo", bookInfo);
  Show("equipItemDBIdx", equipItemDBIdx);
  Show("skillBookItemDBIdx", skillBookItemDBIdx);
}

void RequestItemBookRegisterMulti::ShowLog() const {
  ShowName(*this, "RequestItemBookRegisterMulti");
  Show("itemBookID", itemBookID);
  Show("itemID", itemID);
  Show("itemValue", itemValue);
  Show("listItemDBIdx", listItemDBIdx);
}

void RequestItemBookAcceptGroupReward::ShowLog() const {
  ShowName(*this, "RequestItemBookAcceptGroupReward");
  Show("itemBookID", itemBookID);
}

void ReceiveItemBookAcceptGroupReward::ShowLog() const {
  ShowName(*this, "ReceiveItemBookAcceptGroupReward");
  Show("gGroupID", gGroupID);
  Show("listWealths", listWealths);
}
