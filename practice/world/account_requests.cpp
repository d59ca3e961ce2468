// Texts that players type into a popup of the settings: coupons, an e-mail address, a report.
#include "practice/world/account_requests.h"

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

constexpr std::uint8_t giftMail = 11; // row of Mail_Path

// Items for each coupon. The page of invitations on the event board contains the codes.
const std::map<std::string, std::vector<Goods>>& Gifts() {
  constexpr std::int32_t potion = 54001001, enchantScroll = 53001001;
  static const std::map<std::string, std::vector<Goods>> gifts{
      {"WELCOME", {Goods(WealthType::Crystal, 100), Goods(potion, 20)}},
      {"ABC", {Goods(WealthType::Gold, 10'000), Goods(enchantScroll, 3)}}};
  return gifts;
}

struct UsedCoupons {
  static constexpr std::string_view savedAs = "used coupons";
  void Layout(StateCodec& io) { io(codes); }

  std::set<std::string> codes;
};

void UseCoupon(WorldService& world, WorldGuest& guest, const Request_Coupon_Use& request) {
  const auto gift = Gifts().find(request.Coupon);
  if (gift == Gifts().end() || !guest.player->Of<UsedCoupons>().codes.insert(request.Coupon).second)
    return world.Refuse(guest, request, Refusal::WrongCoupon);
  world.Send(guest, SM_COUPON_USE);
  PostGoods(world, *guest.player, giftMail, gift->second);
}

// An account's state. The server needs no address, so it stores only that there is one.
struct Email {
  static constexpr std::string_view savedAs = "e-mail";
  void Layout(StateCodec& io) { io(isRegistered); }

  bool isRegistered = false;
};

void RegisterEmail(WorldService& world, WorldGuest& guest, const Request_Account_Email_Register& request) {
  if (request.strEmail.find('@') == std::string::npos)
    return world.Refuse(guest, request, Refusal::WrongEmail);
  world.realm.accounts.at(guest.accountId)->Of<Email>().isRegistered = true;
  Receive_Account_Email_Register answer(SM_ACCOUNT_EMAIL_REGISTER);
  answer.strEmail = request.strEmail;
  world.Send(guest, answer);
}

// In towns, sends a separate message. In fields, the client has loaded this with its hero.
void TellOfEmail(WorldService& world, WorldGuest& guest) {
  if (guest.place->Kind() == PlaceKind::Town && HasEmail(world, guest))
    world.Send(guest, Receive_Account_Email_Register(SM_ACCOUNT_EMAIL_REGISTER));
}

void Report(WorldService& world, WorldGuest& guest, const Request_User_Report& request) {
  if (!world.realm.IsTaken(guest.player->world, request.strUsername))
    return world.Refuse(guest, request, Refusal::NoSuchPlayer);
  Receive_User_Report answer(SM_MANAGE_COMPLAINT);
  answer.username = request.strUsername;
  world.Send(guest, answer);
}

const WorldFeature accountRequests([](WorldService& world) {
  world.On(CM_COUPON_USE, UseCoupon);
  world.On(CM_ACCOUNT_EMAIL_REGISTER, RegisterEmail);
  world.On(CM_MANAGE_COMPLAINT, Report);
  world.OnEntry(TellOfEmail);
});

} // namespace

bool HasEmail(const WorldService& world, const WorldGuest& guest) {
  return std::as_const(*world.realm.accounts.at(guest.accountId)).Of<Email>().isRegistered;
}

} // namespace practice
