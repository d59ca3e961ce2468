#pragma once
#include <set>
#include <source_location>
#include <type_traits>

#include "engine/base/date.h"
#include "practice/place.h"
#include "practice/service.h"
#include "protocol/account/channels.h"

namespace practice {

class ChatService;

// Current time in universal time, by the server's calendar, which options can set ahead.
DateTime ServerTime();
// Time in the unit of the client's messages.
std::uint64_t SecondsSince1970(DateTime universal = ServerTime());

enum class WorldStage { CheckIn, Inside };

// A client of the world server. States that features store here end with the connection.
struct WorldClient : MessageClient<WorldStage>, FeatureStates {
  using MessageClient::MessageClient;

  bool IsPlaying() const { return player && player->hasChosen && !IsClosing(); }
  // Returns the id that fits the hero's place, or that of towns if he is in none.
  WorldMap_SM_Protocol Either(WorldMap_SM_Protocol inTown, WorldMap_SM_Protocol inField) const {
    return place ? place->Either(inTown, inField) : inTown;
  }

  std::uint64_t accountId = 0;
  std::shared_ptr<Player> player;
  std::shared_ptr<Place> place; // null while the hero is in no scene
  bool hasEntered = false; // true once the client has been sent everything about `place`
  Captchas::Trial captcha;
  double played = 0; // seconds since the player chose his hero
};

// The server of all worlds. It handles check-ins, the player's choice of a hero, and who is in which place.
// Everything else is a WorldFeature.
class WorldService : public MessageService<WorldClient, GameProtocol>, public FeatureStates {
 public:
  static constexpr std::size_t portCount = 3; // towns, guild lobbies, fields

  WorldService(Realm& realm, ChatService& chat);

  // Sets the handler of a request. Refuses the request if the player hasn't chosen a hero.
  template <class Request>
  void On(RequestId id, void (*handle)(WorldService&, WorldClient&, const Request&)) {
    Listen<Request>(WorldStage::Inside, id, [this, handle](WorldClient& client, const Request& request) {
      if (!client.player->hasChosen) return Refuse(client, request, Refusal::WrongHero);
      handle(*this, client, request);
    });
  }
  // Sets the handler of a request about the hero's place. Refuses the request if the hero is in no place.
  template <class Request>
  void On(RequestId id, void (*handle)(WorldService&, WorldClient&, Place&, const Request&)) {
    Listen<Request>(WorldStage::Inside, id, [this, handle](WorldClient& client, const Request& request) {
      if (!client.place) return Refuse(client, request, Refusal::NotHere);
      handle(*this, client, *client.place, request);
    });
  }
  // Runs at each update for each player who has chosen a hero. Pauses while his client loads a place, because
  // the client would lose the messages.
  void OnUpdate(void (*attend)(WorldService&, WorldClient&, double seconds)) { attendants.push_back(attend); }
  // Runs each time a client has entered a region: after each check-in, change of scene and reconnect. Send
  // here what the client forgets when its scene changes.
  void OnEntry(void (*tell)(WorldService&, WorldClient&)) { entryHandlers.push_back(tell); }
  // Runs once, when the server has loaded its saved state. Resume unfinished work here.
  void OnReturn(void (*goOn)(WorldService&)) { returnHandlers.push_back(goOn); }
  // Runs for each player who is deleted. Remove him there from everything that other players can see.
  void OnDeletion(void (*forget)(WorldService&, const std::shared_ptr<Player>&)) {
    deletionHandlers.push_back(forget);
  }
  // Deletes the account's players in all worlds, and signs the account out. The account itself stays.
  void DeletePlayers(Account& account);
  void HasReturned() {
    for (const auto goOn : returnHandlers) CallFeature(goOn);
  }
  // Call this when a client has been sent everything about its new place.
  void HasEntered(WorldClient& client) {
    client.hasEntered = true;
    for (const auto tell : entryHandlers) CallFeature(tell, client);
  }
  // Returns all clients that play, for messages to other players.
  auto Playing() { return clients | std::views::filter(&WorldClient::IsPlaying); }
  // Returns null if the player is offline or a bot. Don't store the pointer.
  WorldClient* ClientOf(const Player& player);
  // Calls `act` once, after that time.
  void After(double seconds, std::function<void()> act) { errands.push_back({seconds, std::move(act)}); }

  // Places (world_places.cpp).
  void SetRules(PlaceKind kind, PlaceRules rules) { placeRules[kind] = std::move(rules); }
  // Runs at each update for each place with a client in it. Nothing happens in the other places.
  void OnUpdate(void (*live)(WorldService&, Place&, double seconds)) { placeAttendants.push_back(live); }
  // Returns a new id for a hero, a monster or a gadget. NPCs have their own ids.
  std::uint32_t NewObjectId() { return ++lastObjectId; }
  // Enter, Move and Leave notify the other clients, as the rules of the place say.
  void Enter(Place& place, const std::shared_ptr<Player>& player);
  // If `direction` is {}, the hero stands still at `position`.
  void Move(Place& place, Player& player, vector2 position, vector2 direction,
            MoveKind moveKind = MoveKind::Stands);
  // Sends the hero's whole record to the other clients. Call this after a change that has no message of its
  // own.
  void ShowLook(Place& place, const Player& player) { Show(&PlaceRules::showLook, place, player); }
  void Leave(WorldClient& client);
  void Leave(Place& place, const std::shared_ptr<Player>& player);
  // Returns null if the player's hero is in no place.
  std::shared_ptr<Place> PlaceOf(const Player& player) const;
  // Puts the hero into the place to which the server sent him, unless he is there. Returns false if he wasn't
  // sent anywhere.
  bool Arrive(WorldClient& client);
  // Returns the place to which a warp to the region would bring the player. Returns null if nobody has been
  // there since the server was started.
  std::shared_ptr<Place> PlaceAhead(const Player& player, std::int32_t region) const;
  // Returns the channel of the region to which a warp would bring the player. Guilds have lobbies and raids
  // of their own, and parties have dungeons of their own.
  static std::uint32_t ChannelAhead(const Player& player, std::int32_t region);
  // Stores where the hero will appear when the client connects again. Returns the address for that
  // connection, which the caller sends to the client. `townChannel` is only used for the town; 0: the usual
  // one.
  SOCKADDR_INET Warp(WorldClient& client, std::int32_t region, vector2 position,
                     std::uint32_t townChannel = 0);

  auto ClientsIn(const Place& place) {
    return Playing() |
           std::views::filter([&place](const WorldClient& client) { return client.place.get() == &place; });
  }
  void SendToAll(const Place& place, ReceivePacket& message);
  void SendToOthers(const Place& place, const Player& player, ReceivePacket& message);

  using MessageService::Refuse;
  using MessageService::Send;

  Realm& realm;
  ChatService& chat;
  // Sends what a client needs after its check-in for single play.
  std::function<void(WorldService&, WorldClient&, std::uint8_t dungeonType)> welcomeAlone;
  int botCount = 6; // in each place
  // If false, the server doesn't open windows by itself, such as that for the day's first visit.
  bool greetsNewcomers = true;
  bool givesQuests = true; // if false, all quests are done
  static inline std::chrono::days daysAhead{0}; // how far the server's calendar is ahead of the real one
  DateTime Now() const; // server's time in its own time zone
  // Never goes back: if the clock is put back over midnight, the day doesn't start again.
  std::chrono::local_days Today() const;
  std::uint64_t SecondsSince1970() const { return practice::SecondsSince1970(); }
  std::uint64_t OpenedAt() const { return openedAt; }
  // Returns the seconds that the server has run, by its updates.
  double Uptime() const { return uptime; }
  bool asksCaptchaAtHeroes = false;
  double secondsToCaptcha = 0; // seconds of play until a captcha is asked for; 0: never

 private:
  using Client = WorldClient;
  using MessageService::On;

  // Calls a feature's function. An exception ends only that call. Logs each error once, because many of these
  // functions run at every update.
  template <class... Args>
  void CallFeature(void (*function)(WorldService&, Args...), std::type_identity_t<Args>... args) {
    try {
      function(*this, args...);
    } catch (const std::exception& error) {
      if (featureErrors.insert(error.what()).second) LogError("A feature failed: {}", error.what());
    }
  }

  void OnConnect(Client& client) override;
  void UpdateClient(Client& client, double seconds) override;

  void OnDisconnect(Client& client) override { Leave(client); }
  void Tick(double seconds) override;
  void TurnCalendar();

  void CheckIn(Client& client, const Request_AccountCheckIn& request);
  void CheckInAtWebLobby(Client& client, const Request_WEBLobby_CheckIn& request);
  void CheckOut(Client& client, const Request_AccountCheckOut& request);
  void SendTime(Client& client, const RequestServerGmtOffset& request);
  void ListHeroes(Client& client, const Request_CharacterList& request);
  void CreateHeroes(Client& client, const Request_Character_create& request);
  void ChooseHero(Client& client, const Request_Account_Character_Select& request);
  void ChangeHero(Client& client, const Request_Channel_Change& request);
  void RenewCaptcha(Client& client, const Request_Captcha_Key&) { AskCaptcha(client); }
  void JudgeCaptcha(Client& client, const Request_Captcha_UserInput& request);

  void LetIn(Client& client, std::uint64_t accountId, std::shared_ptr<Player> player);
  void AskCaptcha(Client& client);
  void SendAway(std::uint64_t accountId);
  bool SwitchHero(Client& client, std::uint32_t heroClass);
  void OfferHeroes(Client& client);
  void EnterWorld(Client& client);
  void Show(PlaceRules::Show PlaceRules::* happening, Place& place, const Player& player);

  std::set<std::string> featureErrors;
  double uptime = 0;
  std::uint64_t openedAt = 0; // when the world was first started, in seconds since 1970
  std::vector<void (*)(WorldService&, Client&, double)> attendants;
  std::vector<void (*)(WorldService&, Place&, double)> placeAttendants;
  struct Errand {
    double seconds;
    std::function<void()> act;
  };
  std::vector<Errand> errands;
  std::vector<void (*)(WorldService&, Client&)> entryHandlers;
  std::vector<void (*)(WorldService&)> returnHandlers;
  std::vector<void (*)(WorldService&, const std::shared_ptr<Player>&)> deletionHandlers;
  std::map<PlaceKind, PlaceRules> placeRules;
  std::map<std::tuple<std::uint16_t, std::int32_t, std::uint32_t>, std::shared_ptr<Place>> places;
  std::uint64_t lastVisit = 0;
  std::uint32_t lastObjectId = 200000; // lower ids belong to spawns, NPCs and gates on the minimap
};

// Registers a feature: a file adds its handlers with one of these, and no other file needs to know about it.
// The order of features doesn't matter, see file_order.h.
struct WorldFeature {
  explicit WorldFeature(void (*addHandlers)(WorldService& world),
                        std::source_location where = std::source_location::current());
};

} // namespace practice
