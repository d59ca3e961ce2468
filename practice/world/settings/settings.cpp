// Requests of the settings window, except names and the texts of account_requests.cpp.
#include "practice/world/settings/settings.h"

#include "practice/world/trade.h"
#include "protocol/account/account.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void KeepPushAgreement(WorldService& world, WorldClient& client,
                       const Request_Account_Push_Agreement& request) {
  Receive_Account_Push_Agreement answer(SM_ACCOUNT_PUSH_AGREEMENT);
  answer.nPushAgreement = world.realm.SignIn(client.accountId)->pushAgreement = request.pushAgreement;
  world.Send(client, answer);
}

// Changes a switch. An enabled switch hides something.
void Switch(WorldService& world, WorldClient& client, const Request_Hero_Option_Switch_Change& request) {
  if (request.optionID > ClientUserOptionSwitch::CUOS_ITEM_COLLECT_NICK_SHOW_DISABLE)
    return world.Refuse(client, request, Refusal::NotHere);
  const std::int32_t bit = 1 << static_cast<int>(request.optionID);
  std::int32_t& switches = client.player->optionSwitch;
  switches = request.enable != 0 ? switches | bit : switches & ~bit;
  Receive_Hero_Option_Switch_Change answer(SM_HERO_OPTION_SWITCH_CHANGE);
  answer.optionID = request.optionID;
  answer.disable = request.enable;
  world.Send(client, answer);
}

// The account itself can sign in again and start from scratch.
void Withdraw(WorldService& world, WorldClient& client, const Request_AccountWithdrawal&) {
  world.Send(client, Receive_Account_Withdrawal(SM_ACCOUNT_WITHDRAWAL));
  world.DeletePlayers(*world.realm.SignIn(client.accountId));
}

struct AirDrop {
  static constexpr std::string_view savedAs = "air-drop";
  void Layout(StateCodec& io) { io(lastDay); }

  std::chrono::local_days lastDay{};
};

// Gives a token once a day. It buys about as many red crystals as a player finds on a day.
void DropTokens(WorldService& world, WorldClient& client, const Request_FT_Airdrop_Recv& request) {
  std::chrono::local_days& lastDay = client.player->Of<AirDrop>().lastDay;
  if (lastDay == world.Today()) return world.Refuse(client, request, Refusal::NotAgainToday);
  if (!Trade(world, client, request, {.goods = {ItemAmount(WealthType::Ferl, 1)}})) return;
  lastDay = world.Today();
  world.Send(client, Receive_FT_Airdrop_Recv(SM_FT_AIRDROP_RECV));
}

const WorldFeature settings([](WorldService& world) {
  world.On(CM_ACCOUNT_PUSH_AGREEMENT, KeepPushAgreement);
  world.On(CM_HERO_OPTION_SWITCH_CHANGE, Switch);
  world.On(CM_ACCOUNT_WITHDRAWAL, Withdraw);
  world.On(CM_FT_AIRDROP_RECV, DropTokens);
});

} // namespace

bool Hides(const Player& player, ClientUserOptionSwitch what) {
  return (player.optionSwitch & 1 << static_cast<int>(what)) != 0;
}

} // namespace practice
