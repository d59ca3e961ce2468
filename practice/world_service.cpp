#include "practice/world_service.h"

#include "engine/base/date.h"
#include "practice/calendar.h"
#include "practice/file_order.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/world/friends/referrers.h"
#include "practice/world/mail.h"
#include "practice/world/rankings/rank_bonuses.h"
#include "practice/world/travel/free_spot.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint16_t unknownToken = 1;
constexpr std::uint16_t wrongServer = 2;
constexpr std::uint8_t signedInElsewhere = 10;
constexpr std::uint8_t guildLobbyType = 99;

// When the world was first started. The client counts its first events from then.
struct Opening {
  static constexpr std::string_view savedAs = "opening";
  void Layout(StateCodec& io) { io(at); }

  std::uint64_t at = SecondsSince1970();
};

struct Calendar {
  static constexpr std::string_view savedAs = "calendar";
  void Layout(StateCodec& io) { io(today); }

  std::chrono::local_days today{};
};

void SetOut(Player& player) {
  if (!player.warp) return;
  player.whereabouts = std::exchange(player.warp, std::nullopt);
  player.location.position = player.whereabouts->position;
}

// Returns true if the client may check in at this port. After a lost connection, the client may have missed
// the message that sent it elsewhere, so that order is dropped.
bool IsExpectedAt(Player& player, std::size_t entrance, bool isReconnect) {
  if (isReconnect) player.warp.reset();
  SetOut(player);
  return !player.hasChosen || !player.whereabouts || player.whereabouts->entrance == entrance;
}

auto& Features() {
  static InFileOrder<void (*)(WorldService&)> features;
  return features;
}

std::vector<CSPACKET_CHARACTERLIST_CHARINFO> HeroList(WorldService& world, Player& player) {
  RefreshRankBonuses(world, player); // a part of their power
  std::vector<CSPACKET_CHARACTERLIST_CHARINFO> list;
  for (const Hero& hero : player.heroes) {
    list.push_back({static_cast<std::uint32_t>(hero.heroClass), hero.totalExp, hero.jobStep,
                    HeroStats(hero).BattlePower()});
  }
  return list;
}

} // namespace

WorldFeature::WorldFeature(void (*addHandlers)(WorldService&), std::source_location where) {
  Features().emplace(FileOf(where), addHandlers);
}

DateTime ServerTime() {
  return UniversalNow() + WorldService::daysAhead;
}

std::uint64_t SecondsSince1970(DateTime universal) {
  return static_cast<std::uint64_t>(
      std::chrono::floor<std::chrono::seconds>(universal.time_since_epoch()).count());
}

WorldService::WorldService(Realm& realm, ChatService& chat)
    : MessageService(portCount), realm(realm), chat(chat) {
  using Stage = WorldStage;
  daysAhead = {};
  openedAt = SecondsSince1970();
  On(Stage::CheckIn, LOBBY_CM_ACCOUNT_CHECKIN, &WorldService::CheckIn);
  On(Stage::CheckIn, FIELD_CM_ACCOUNT_CHECKIN, &WorldService::CheckIn);
  On(Stage::CheckIn, CM_ACCOUNT_CHECKIN_WEBLOBBY, &WorldService::CheckInAtWebLobby);
  On(Stage::Inside, LOBBY_CM_ACCOUNT_CHECKOUT, &WorldService::CheckOut);
  On(Stage::Inside, FIELD_CM_ACCOUNT_CHECKOUT, &WorldService::CheckOut);
  // Accept this request before the check-in, too: the client sends it when the chat server greets it.
  for (const Stage stage : {Stage::CheckIn, Stage::Inside})
    On(stage, CM_SERVER_GMTOFF, &WorldService::SendTime);
  On(Stage::Inside, CM_HERO_CHARACTER_LIST, &WorldService::ListHeroes);
  On(Stage::Inside, CM_CHARACTER_CREATE, &WorldService::CreateHeroes);
  On(Stage::Inside, CM_ACCOUNT_CHARACTER_SELECT, &WorldService::ChooseHero);
  On(Stage::Inside, CM_HERO_CHARACTER_CHANGE, &WorldService::ChangeHero);
  On(Stage::Inside, CM_CAPTCHA_KEY, &WorldService::RenewCaptcha);
  On(Stage::Inside, CM_CAPTCHA_USERINPUT, &WorldService::JudgeCaptcha);
  OnReturn([](WorldService& world) { world.openedAt = world.Of<Opening>().at; });
  for (const auto& [file, addHandlers] : Features()) addHandlers(*this);
}

void WorldService::UpdateClient(Client& client, double seconds) {
  const double before = std::exchange(client.played, client.IsPlaying() ? client.played + seconds : 0);
  if (before < secondsToCaptcha && client.played >= secondsToCaptcha) AskCaptcha(client);
  if (client.place && !client.hasEntered) return;
  for (const auto attend : attendants) {
    if (client.IsPlaying()) CallFeature(attend, client, seconds);
  }
}

WorldClient* WorldService::ClientOf(const Player& player) {
  for (Client& client : Playing()) {
    if (client.player.get() == &player) return &client;
  }
  return nullptr;
}

void WorldService::OnConnect(Client& client) {
  Send(client, LOBBY_SM_SERVER_READY);
}

void WorldService::CheckIn(Client& client, const Request_AccountCheckIn& request) {
  const bool atField = request.protocol == FIELD_CM_ACCOUNT_CHECKIN;
  const auto player = realm.CheckIn(request.accountID, request.tokenKey);
  Receive_AccountCheckIn answer(atField ? FIELD_SM_ACCOUNT_CHECKIN : LOBBY_SM_ACCOUNT_CHECKIN);
  answer.result = !player                                                     ? unknownToken
                  : IsExpectedAt(*player, client.entrance, request.reconnect) ? 0
                                                                              : wrongServer;
  Send(client, answer);
  if (answer.result != 0) return;
  LetIn(client, request.accountID, player);
  if (request.reconnect)
    Send(client,
         Receive_Account_Reconnect(atField ? FIELD_SM_ACCOUNT_RECONNECT : LOBBY_SM_ACCOUNT_RECONNECT));
  if (!player->hasChosen) {
    OfferHeroes(client);
    if (asksCaptchaAtHeroes) AskCaptcha(client);
    return;
  }
  // If the hero has never arrived, the lost connection may have cost the client its first order to enter the
  // town.
  if (!player->whereabouts || (request.reconnect && player->location.objectId == 0))
    return EnterWorld(client);
  // Members of a party who go through a gate together would all stand in the same spot.
  if (!request.reconnect)
    player->location.position =
        FreeSpot(*this, *player, player->whereabouts->region, player->location.position);
  Arrive(client);
  // After a reconnect, the client requests its data itself.
  const auto& welcome = placeRules[client.place->Kind()].welcome;
  if (welcome && !request.reconnect) welcome(*this, client);
}

// Guild lobbies are places, as towns are. Single play is in no place.
void WorldService::CheckInAtWebLobby(Client& client, const Request_WEBLobby_CheckIn& request) {
  if (request.dungeonType == guildLobbyType) {
    Request_AccountCheckIn usual(LOBBY_CM_ACCOUNT_CHECKIN);
    usual.accountID = request.accountID;
    usual.tokenKey = request.tokenKey;
    usual.reconnect = request.reconnect;
    return CheckIn(client, usual);
  }
  const auto player = realm.CheckIn(request.accountID, request.tokenKey);
  Receive_WEBLobby_CheckIn answer(SM_ACCOUNT_CHECKIN_WEBLOBBY);
  answer.result = player ? 0 : unknownToken;
  Send(client, answer);
  if (!player) return;
  LetIn(client, request.accountID, player);
  if (player->hasChosen) welcomeAlone(*this, client, request.dungeonType);
}

void WorldService::LetIn(Client& client, std::uint64_t accountId, std::shared_ptr<Player> player) {
  SendAway(accountId);
  client.stage = WorldStage::Inside;
  client.accountId = accountId;
  client.player = std::move(player);
}

void WorldService::AskCaptcha(Client& client) {
  auto riddle = realm.captchas.Ask(client.captcha);
  Send(client, riddle);
}

void WorldService::JudgeCaptcha(Client& client, const Request_Captcha_UserInput& request) {
  auto verdict = realm.captchas.CheckAnswer(client.captcha, request.userInput);
  Send(client, verdict);
}

void WorldService::SendAway(std::uint64_t accountId) {
  for (Client& other : clients) {
    if (other.stage != WorldStage::Inside || other.accountId != accountId) continue;
    Leave(other);
    Receive_Disconnect_info notice(SM_DISCONNECT_INFO);
    notice.nCode = signedInElsewhere;
    Send(other, notice);
    other.Close();
  }
}

void WorldService::CheckOut(Client& client, const Request_AccountCheckOut&) {
  Leave(client);
  SetOut(*client.player);
  client.stage = WorldStage::CheckIn;
  client.player.reset();
}

void WorldService::DeletePlayers(Account& account) {
  for (Client& client : clients) {
    if (client.stage != WorldStage::Inside || client.accountId != account.id) continue;
    Leave(client);
    client.stage = WorldStage::CheckIn;
    client.player.reset();
  }
  account.token = 0; // the token belongs to a deleted player
  for (const auto& [world, player] : std::exchange(account.players, {})) {
    realm.remembered.erase(player->key);
    realm.deleted.push_back(player->key);
    if (player->heroes.empty()) continue; // nobody has met him
    for (const auto forget : deletionHandlers) CallFeature(forget, player);
  }
}

DateTime WorldService::Now() const {
  return ServerTime() + aheadOfUniversal;
}

std::chrono::local_days WorldService::Today() const {
  return std::max(Of<Calendar>().today, std::chrono::floor<std::chrono::days>(Now()));
}

void WorldService::TurnCalendar() {
  // If the stored day is further ahead than that, the clock was wrong then: take the present day.
  constexpr std::chrono::days longest(7);
  auto& today = Of<Calendar>().today;
  const auto day = std::chrono::floor<std::chrono::days>(Now());
  if (day > today || day + longest < today) today = day;
}

void WorldService::SendTime(Client& client, const RequestServerGmtOffset&) {
  ReceiveServerGmtOffset time(SM_SERVER_GMTOFF);
  time.nGMTOff = aheadOfUniversal.count();
  time.nServerGMTTime = SecondsSince1970();
  time.nWorldServiceOpenTime = openedAt;
  Send(client, time);
}

void WorldService::OfferHeroes(Client& client) {
  Receive_Account_Character_List list(SM_ACCOUNT_CHARACTER_LIST);
  list.info = HeroList(*this, *client.player);
  list.lastCharType = client.player->leader;
  list.nickName = client.player->nickname;
  Send(client, list);
}

void WorldService::ListHeroes(Client& client, const Request_CharacterList&) {
  Leave(client); // if the player goes back, the hero returns when the client requests the place again
  Receive_CharacterList list(SM_HERO_CHARACTER_LIST);
  list.lst_info = HeroList(*this, *client.player);
  list.nickName = client.player->nickname;
  Send(client, list);
}

// The client creates heroes only once, and gets one of each class.
void WorldService::CreateHeroes(Client& client, const Request_Character_create& request) {
  Player& player = *client.player;
  const auto& [leader, nickname, referralCode] = request.info;
  if (!player.heroes.empty() || std::ranges::count(heroClasses, static_cast<E_CHARACTER>(leader)) == 0)
    return Refuse(client, request, Refusal::WrongHero);
  if (const auto fault = realm.CheckNickname(player, nickname)) return Refuse(client, request, *fault);
  player.nickname = nickname;
  player.MakeHeroes(NewHero);
  player.Choose(leader);
  // Let the player in even if the code is wrong: he can name his referrer later.
  if (referralCode != 0 && !NameReferrer(*this, player, fmt::to_string(referralCode)))
    PostNotice(*this, player, Notice::GameMaster, realm.InItsTongue("Game master"),
               realm.InItsTongue("Nobody in this world has your referral code. "
                                 "You can name a referrer in the settings."));
  Send(client, SM_CHARACTER_CREATE);
  EnterWorld(client); // without a request: the client regards the new leader as chosen
}

bool WorldService::SwitchHero(Client& client, std::uint32_t heroClass) {
  if (!client.player->Has(heroClass)) return false;
  Leave(client);
  return client.player->Choose(heroClass);
}

void WorldService::ChooseHero(Client& client, const Request_Account_Character_Select& request) {
  if (!SwitchHero(client, request.nCharacter)) return Refuse(client, request, Refusal::WrongHero);
  EnterWorld(client);
}

// The client disconnects, and checks in again at the address that it gets.
void WorldService::ChangeHero(Client& client, const Request_Channel_Change& request) {
  if (!SwitchHero(client, request.channelID)) return Refuse(client, request, Refusal::WrongHero);
  Receive_CharacterChange way(SM_HERO_CHARACTER_CHANGE);
  way.address = LoopbackAddress(Port());
  Send(client, way);
}

// Sends the hero to where he stood last, or to the town if that region isn't open to all. The message
// contains no address: the client's scene connects to this server again.
void WorldService::EnterWorld(Client& client) {
  Player& player = *client.player;
  Spot spot = player.Leader().stoodAt;
  if (!IsOpen(spot.region)) spot = {townRegion, StartOf(townRegion)};
  spot.position = FreeSpot(*this, player, spot.region, OutsideGates(spot.region, spot.position));
  player.whereabouts = {.region = spot.region, .position = spot.position, .entrance = client.entrance};
  player.location.position = spot.position;
  Receive_Map_Web_Enter enter(SM_MAP_WEB_ENTER);
  enter.regionCode = spot.region;
  enter.pos = spot.position;
  Send(client, enter);
}

void CallAt(WorldService& world, std::uint64_t moment, std::function<void()> act) {
  constexpr std::uint64_t secondsBetweenLooks = 10;
  const std::uint64_t now = SecondsSince1970();
  const auto seconds = static_cast<double>(std::min(std::max(moment, now) - now, secondsBetweenLooks));
  world.After(seconds, [&world, moment, act = std::move(act)] {
    SecondsSince1970() < moment ? CallAt(world, moment, act) : act();
  });
}

} // namespace practice
