#pragma once
#include <source_location>

#include "engine/base/date.h"
#include "practice/place.h"
#include "practice/service.h"
#include "protocol/account/channels.h"

namespace practice {

class ChatService;

// By the calendar that the server tells its clients, in universal time.
DateTime ServerTime();
// As the client's messages count.
std::uint64_t SecondsSince1970(DateTime universal = ServerTime());

enum class WorldStage { CheckIn, Inside };

// What a feature keeps here ends with the connection.
struct WorldGuest : MessageGuest<WorldStage>, FeatureStates {
  using MessageGuest::MessageGuest;

  bool IsPlaying() const { return player && player->hasChosen && !IsClosing(); }
  // Where no scene has its hero, messages have the ids of the town.
  WorldMap_SM_Protocol Either(WorldMap_SM_Protocol inTown, WorldMap_SM_Protocol inField) const {
    return place ? place->Either(inTown, inField) : inTown;
  }

  std::uint64_t accountId = 0;
  std::shared_ptr<Player> player;
  std::shared_ptr<Place> place; // none while its hero stands in no scene
  Captchas::Trial captcha;
  double played = 0; // seconds
};

// The server of all worlds: checking in and out, the player's heroes, and who is in which place. All else is
// a WorldFeature.
class WorldService : public MessageService<WorldGuest, GameProtocol>, public FeatureStates {
 public:
  static constexpr std::size_t portCount = 3; // the town, the guild lobby, the fields

  WorldService(Realm& realm, ChatService& chat);

  // The handler hears only players who have chosen a hero.
  template <class Request>
  void On(RequestId id, void (*handle)(WorldService&, WorldGuest&, const Request&)) {
    Listen<Request>(WorldStage::Inside, id, [this, handle](WorldGuest& guest, const Request& request) {
      if (!guest.player->hasChosen) return Refuse(guest, request, Refusal::WrongHero);
      handle(*this, guest, request);
    });
  }
  // This one hears only those whose hero stands in a place.
  template <class Request>
  void On(RequestId id, void (*handle)(WorldService&, WorldGuest&, Place&, const Request&)) {
    Listen<Request>(WorldStage::Inside, id, [this, handle](WorldGuest& guest, const Request& request) {
      if (!guest.place) return Refuse(guest, request, Refusal::NotHere);
      handle(*this, guest, *guest.place, request);
    });
  }
  // Runs at each update for each player who has chosen a hero.
  void OnUpdate(void (*attend)(WorldService&, WorldGuest&, double seconds)) { attendants.push_back(attend); }
  // Runs each time a client has been told of its hero in a region: after each check-in, change of scene and
  // reconnect. What the client forgets with a scene is told anew here.
  void OnEntry(void (*tell)(WorldService&, WorldGuest&)) { entryHandlers.push_back(tell); }
  // Runs once, when the server knows again what it has saved: what was under way goes on.
  void OnReturn(void (*goOn)(WorldService&)) { returnHandlers.push_back(goOn); }
  void HasReturned() {
    for (const auto goOn : returnHandlers) goOn(*this);
  }
  // For the rules of towns and fields, at the end of what they tell.
  void HasEntered(WorldGuest& guest) {
    for (const auto tell : entryHandlers) tell(*this, guest);
  }
  // All of them, to tell others what one has done.
  auto Playing() { return guests | std::views::filter(&WorldGuest::IsPlaying); }
  // Good for this call only; null for who is away or has no client.
  WorldGuest* GuestOf(const Player& player);
  // Once, so many seconds later.
  void After(double seconds, std::function<void()> act) { errands.push_back({seconds, std::move(act)}); }

  // Places (world_places.cpp).
  void SetRules(PlaceKind kind, PlaceRules rules) { placeRules[kind] = std::move(rules); }
  // Runs at each update for each place with a client in it; the others stand still.
  void OnUpdate(void (*live)(WorldService&, Place&, double seconds)) { placeAttendants.push_back(live); }
  // For heroes, monsters and gadgets alike; never that of an NPC.
  std::uint32_t NewObjectId() { return ++lastObjectId; }
  // Each of these tells those around, by the rules of the place.
  void Enter(Place& place, const std::shared_ptr<Player>& player);
  // Without a direction he stops there.
  void Move(Place& place, Player& player, vector2 position, vector2 direction,
            Stride stride = Stride::Stands);
  void Leave(WorldGuest& guest);
  void Leave(Place& place, const std::shared_ptr<Player>& player);
  // Where the player's hero stands, if anywhere.
  std::shared_ptr<Place> PlaceOf(const Player& player) const;
  // Puts the guest's hero where it was sent, unless it is there. False when it was sent nowhere.
  bool Arrive(WorldGuest& guest);
  // Notes where the client will check in next; returns the address that it must be told.
  SOCKADDR_INET Warp(WorldGuest& guest, std::int32_t region, vector2 position);

  auto GuestsIn(const Place& place) {
    return Playing() |
           std::views::filter([&place](const WorldGuest& guest) { return guest.place.get() == &place; });
  }
  void TellAll(const Place& place, ReceivePacket& message);
  void TellOthers(const Place& place, const Player& player, ReceivePacket& message);

  using MessageService::Refuse;
  using MessageService::Send;

  Realm& realm;
  ChatService& chat;
  // What a client gets unasked when it has checked in for a content of single play.
  std::function<void(WorldService&, WorldGuest&, std::uint8_t dungeonType)> welcomeAlone;
  int botCount = 6; // in each place
  // Whether it tells of the day's first visit, and of lobbies that a player doesn't know yet. Otherwise
  // nothing comes up unasked.
  bool greetsNewcomers = true;
  bool givesQuests = true; // otherwise all are done already
  static inline std::chrono::days daysAhead{0}; // of the calendar that it tells its clients
  DateTime Now() const; // by that calendar, in its own time zone
  // Never an earlier one than before: a clock that is put back over midnight brings no day twice.
  std::chrono::local_days Today() const;
  std::uint64_t SecondsSince1970() const { return practice::SecondsSince1970(); }
  std::uint64_t OpenedAt() const { return openedAt; }
  bool asksCaptchaAtHeroes = false;
  double secondsToCaptcha = 0; // of play, after which one is asked; 0: never

 private:
  using Guest = WorldGuest;
  using MessageService::On;

  void Greet(Guest& guest) override;
  void Attend(Guest& guest, double seconds) override;

  void SeeOff(Guest& guest) override { Leave(guest); }
  void LetTimePass(double seconds) override;
  void TurnCalendar();

  void CheckIn(Guest& guest, const Request_AccountCheckIn& request);
  void CheckInAtWebLobby(Guest& guest, const Request_WEBLobby_CheckIn& request);
  void CheckOut(Guest& guest, const Request_AccountCheckOut& request);
  void TellTime(Guest& guest, const RequestServerGmtOffset& request);
  void ListHeroes(Guest& guest, const Request_CharacterList& request);
  void CreateHeroes(Guest& guest, const Request_Character_create& request);
  void ChooseHero(Guest& guest, const Request_Account_Character_Select& request);
  void ChangeHero(Guest& guest, const Request_Channel_Change& request);
  void RenewCaptcha(Guest& guest, const Request_Captcha_Key&) { AskCaptcha(guest); }
  void JudgeCaptcha(Guest& guest, const Request_Captcha_UserInput& request);

  void LetIn(Guest& guest, std::uint64_t accountId, std::shared_ptr<Player> player);
  void AskCaptcha(Guest& guest);
  void SendAway(std::uint64_t accountId);
  bool SwitchHero(Guest& guest, std::uint32_t heroClass);
  void OfferHeroes(Guest& guest);
  void EnterWorld(Guest& guest);
  void Show(PlaceRules::Show PlaceRules::* happening, Place& place, const Player& player);

  std::uint64_t openedAt = 0; // for the first time, in seconds since 1970
  std::vector<void (*)(WorldService&, Guest&, double)> attendants;
  std::vector<void (*)(WorldService&, Place&, double)> placeAttendants;
  struct Errand {
    double seconds;
    std::function<void()> act;
  };
  std::vector<Errand> errands;
  std::vector<void (*)(WorldService&, Guest&)> entryHandlers;
  std::vector<void (*)(WorldService&)> returnHandlers;
  std::map<PlaceKind, PlaceRules> placeRules;
  std::map<std::tuple<std::uint16_t, std::int32_t, std::uint32_t>, std::shared_ptr<Place>> places;
  std::uint32_t lastObjectId = 200000; // the minimap's icons of spawns, NPCs and gates have the ids below
};

// A file in practice/world adds its handlers by having one of these; no other file needs to know of it. They
// run in the order of their files' names, however those were linked.
struct WorldFeature {
  explicit WorldFeature(void (*addHandlers)(WorldService& world),
                        std::source_location where = std::source_location::current());
};

} // namespace practice
