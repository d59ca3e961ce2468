#include "practice/world_service.h"

#include "engine/date.h"
#include "player/hero_class.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint16_t unknownToken = 1;
constexpr std::uint8_t signedInElsewhere = 10;
constexpr std::uint32_t town = 2100;
constexpr vector2 townSquare{100, 100};

std::uint64_t SecondsSince1970() {
  return std::chrono::floor<std::chrono::seconds>(UniversalNow()).time_since_epoch().count();
}

bool IsHeroClass(std::uint32_t id) {
  return std::ranges::any_of(EnumTableOf<E_CHARACTER>().Entries(),
                             [id](const auto& entry) { return entry.second == id; });
}

} // namespace

WorldService::WorldService(Realm& realm) : realm(realm), openedAt(SecondsSince1970()) {
  using Stage = WorldStage;
  On(Stage::CheckIn, LOBBY_CM_ACCOUNT_CHECKIN, &WorldService::CheckIn);
  On(Stage::Inside, LOBBY_CM_ACCOUNT_CHECKOUT, &WorldService::CheckOut);
  On(Stage::Inside, FIELD_CM_ACCOUNT_CHECKOUT, &WorldService::CheckOut);
  On(Stage::Inside, CM_SERVER_GMTOFF, &WorldService::TellTime);
  On(Stage::Inside, CM_HERO_CHARACTER_LIST, &WorldService::ListHeroes);
  On(Stage::Inside, CM_CHARACTER_CREATE, &WorldService::CreateHero);
  On(Stage::Inside, CM_ACCOUNT_CHARACTER_SELECT, &WorldService::ChooseHero);
}

void WorldService::Greet(Guest& guest) {
  Send(guest, LOBBY_SM_SERVER_READY);
}

void WorldService::CheckIn(Guest& guest, const Request_AccountCheckIn& request) {
  guest.player = realm.CheckIn(request.accountID, request.tokenKey);
  Receive_AccountCheckIn answer(LOBBY_SM_ACCOUNT_CHECKIN);
  answer.result = guest.player ? 0 : unknownToken;
  Send(guest, answer);
  if (!guest.player) return;
  SendAway(request.accountID);
  guest.stage = WorldStage::Inside;
  guest.accountId = request.accountID;
  if (request.reconnect) {
    Receive_Account_Reconnect back(LOBBY_SM_ACCOUNT_RECONNECT);
    Send(guest, back);
  }
  // Also after a reconnect: the list may be what was lost.
  OfferHeroes(guest);
}

void WorldService::SendAway(std::uint64_t accountId) {
  for (Guest& other : guests) {
    if (other.stage != WorldStage::Inside || other.accountId != accountId || other.IsClosing()) continue;
    Receive_Disconnect_info notice(SM_DISCONNECT_INFO);
    notice.nCode = signedInElsewhere;
    Send(other, notice);
    other.Close();
  }
}

void WorldService::CheckOut(Guest& guest, const Request_AccountCheckOut&) {
  guest.stage = WorldStage::CheckIn;
  guest.player.reset();
}

void WorldService::TellTime(Guest& guest, const RequestServerGmtOffset&) {
  ReceiveServerGmtOffset time(SM_SERVER_GMTOFF);
  time.nServerGMTTime = SecondsSince1970();
  time.nWorldServiceOpenTime = openedAt;
  Send(guest, time);
}

void WorldService::OfferHeroes(Guest& guest) {
  Receive_Account_Character_List list(SM_ACCOUNT_CHARACTER_LIST);
  list.info = guest.player->heroes;
  list.lastCharType = guest.player->leader;
  list.nickName = guest.player->nickname;
  Send(guest, list);
}

void WorldService::ListHeroes(Guest& guest, const Request_CharacterList&) {
  Receive_CharacterList list(SM_HERO_CHARACTER_LIST);
  list.lst_info = guest.player->heroes;
  list.nickName = guest.player->nickname;
  Send(guest, list);
}

void WorldService::CreateHero(Guest& guest, const Request_Character_create& request) {
  Player& player = *guest.player;
  const auto& [heroClass, nickname, referralCode] = request.info;
  if (!IsHeroClass(heroClass) || player.Owns(heroClass)) return Refuse(guest, request, Refusal::WrongHero);
  if (player.heroes.empty()) {
    if (nickname.empty() || realm.IsTaken(player.world, nickname))
      return Refuse(guest, request, Refusal::NicknameTaken);
    player.nickname = nickname;
  }
  player.heroes.push_back({.characterType = heroClass});
  player.leader = heroClass;
  Send(guest, SM_CHARACTER_CREATE);
  OfferHeroes(guest);
}

void WorldService::ChooseHero(Guest& guest, const Request_Account_Character_Select& request) {
  if (!guest.player->Owns(request.nCharacter)) return Refuse(guest, request, Refusal::WrongHero);
  guest.player->leader = request.nCharacter;
  Receive_Map_Web_Enter enter(SM_MAP_WEB_ENTER);
  enter.regionCode = town;
  enter.pos = townSquare;
  Send(guest, enter);
}

} // namespace practice
