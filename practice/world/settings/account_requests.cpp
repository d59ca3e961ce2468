// Texts that players type into a popup of the settings: coupons, an e-mail address, a report.
#include "practice/world/settings/account_requests.h"

#include <set>

#include "practice/world/mail.h"
#include "protocol/account/account.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint8_t giftMail = 11; // row of the mail table Mail_Path

// Items for each coupon. The page of invitations on the event board contains the codes.
const std::map<std::string, std::vector<ItemAmount>>& Gifts() {
  constexpr std::int32_t potion = 54001001, enchantScroll = 53001001;
  static const std::map<std::string, std::vector<ItemAmount>> gifts{
      {"WELCOME", {ItemAmount(WealthType::Crystal, 100), ItemAmount(potion, 20)}},
      {"ABC", {ItemAmount(WealthType::Gold, 10'000), ItemAmount(enchantScroll, 3)}}};
  return gifts;
}

struct UsedCoupons {
  static constexpr std::string_view savedAs = "used coupons";
  void Layout(StateCodec& io) { io(codes); }

  std::set<std::string> codes;
};

void UseCoupon(WorldService& world, WorldClient& client, const Request_Coupon_Use& request) {
  const auto gift = Gifts().find(request.Coupon);
  if (gift == Gifts().end()) return world.Refuse(client, request, Refusal::WrongCoupon);
  if (!client.player->Of<UsedCoupons>().codes.insert(request.Coupon).second)
    return world.Refuse(client, request, Refusal::CouponUsed);
  world.Send(client, SM_COUPON_USE);
  MailItems(world, *client.player, giftMail, gift->second);
}

// An account's state. The server needs no address, so it stores only that there is one.
struct Email {
  static constexpr std::string_view savedAs = "e-mail";
  void Layout(StateCodec& io) { io(isRegistered); }

  bool isRegistered = false;
};

void RegisterEmail(WorldService& world, WorldClient& client, const Request_Account_Email_Register& request) {
  if (request.strEmail.find('@') == std::string::npos)
    return world.Refuse(client, request, Refusal::WrongEmail);
  world.realm.accounts.at(client.accountId)->Of<Email>().isRegistered = true;
  Receive_Account_Email_Register answer(SM_ACCOUNT_EMAIL_REGISTER);
  answer.strEmail = request.strEmail;
  world.Send(client, answer);
}

// In towns, sends a separate message. In fields, the client has loaded this with its hero.
void SendEmailState(WorldService& world, WorldClient& client) {
  if (client.place->Kind() == PlaceKind::Town && HasEmail(world, client))
    world.Send(client, Receive_Account_Email_Register(SM_ACCOUNT_EMAIL_REGISTER));
}

void Report(WorldService& world, WorldClient& client, const Request_User_Report& request) {
  if (!world.realm.IsTaken(client.player->world, request.strUsername))
    return world.Refuse(client, request, Refusal::NoSuchPlayer);
  Receive_User_Report answer(SM_MANAGE_COMPLAINT);
  answer.username = request.strUsername;
  world.Send(client, answer);
}

const WorldFeature accountRequests([](WorldService& world) {
  world.On(CM_COUPON_USE, UseCoupon);
  world.On(CM_ACCOUNT_EMAIL_REGISTER, RegisterEmail);
  world.On(CM_MANAGE_COMPLAINT, Report);
  world.OnEntry(SendEmailState);
});

} // namespace

bool HasEmail(const WorldService& world, const WorldClient& client) {
  return std::as_const(*world.realm.accounts.at(client.accountId)).Of<Email>().isRegistered;
}

} // namespace practice
