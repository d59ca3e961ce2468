#include "player/store_key.h"

#include "engine/host/store.h"
#include "net/network_manager.h"
#include "player/account/user_info.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"

namespace {

std::string KeyOf(std::string_view what, KeyOwner owner) {
  const std::string& user = NetworkManager::instance().userId; // each account has another one in each world
  if (user.empty()) return std::string(what);
  if (owner == KeyOwner::Account) return fmt::format("{}_{}", what, user);
  return fmt::format("{}_{}_{}", what, user, UserInfo::instance().Account().LeaderCharater);
}

// Takes over what an older version has stored for the current hero. It named heroes by nickname and class,
// and stored some values once for all heroes of the device.
void TakeOverOldValues() {
  using enum KeyOwner;
  // The first hero who changes this setting today overwrites the old value, which the other heroes still
  // need.
  constexpr std::string_view autoQuests = "AUTO_QUEST_PROCESS", oldAutoQuests = "AUTO_QUEST_PROCESS_OLD";
  Store().Copy(autoQuests, oldAutoQuests);
  const auto& account = UserInfo::instance().Account();
  const std::string player = "_" + account.NickName;
  const std::string hero = fmt::format("{}_{}", player, account.LeaderCharater);
  const std::string marker = "notifAutoQuestProcess" + hero; // stored for every hero who had been in a town
  if (!Store().Has(marker)) return;
  Store().Delete(marker);
  Store().SetInt(KeyOf(autoQuests, Hero), Store().GetInt(oldAutoQuests, 1));
  for (int number = 1; number <= 5; ++number) {
    const std::string skill = fmt::format("SKILL{}", number), phrase = fmt::format("chatEditCmd{}", number);
    Store().Copy(skill, KeyOf(skill, Hero));
    Store().Copy(phrase, KeyOf(phrase, Account));
  }
  Store().Copy("toldStage" + hero, KeyOf("toldStage", Hero));
  Store().Copy("offeredFirstFight" + player, KeyOf("offeredFirstFight", Account));
  if (!TableManager::instance) return;
  for (const auto* offer : TableManager::instance->tableDataEventMissionLimitShop.GetDatas()) {
    const std::string end = fmt::format("PopupStore{}", offer->reference_id);
    Store().Copy(end, KeyOf(end, Account));
  }
}

} // namespace

std::string StoreKey(std::string_view what, KeyOwner owner) {
  TakeOverOldValues();
  return KeyOf(what, owner);
}

void ForgetStoredValues() {
  const std::string& user = NetworkManager::instance().userId;
  if (user.empty()) return;
  Store().DeleteIf([owner = "_" + user](std::string_view key) {
    return key.ends_with(owner) || key.find(owner + "_") != key.npos;
  });
}
