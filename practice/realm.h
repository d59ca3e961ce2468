#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "practice/captchas.h"
#include "practice/memory/numbering.h"
#include "practice/player/hero.h"
#include "protocol/account/sign_in.h"
#include "tables/rows/kinds/hero_class.h"

namespace practice {

// Why a request is refused. The client's table of packet errors has a text for each.
enum class Refusal : std::uint16_t {
  LevelTooLow = 2601,
  NoSuchWorld = 3001,
  NicknameTaken,
  WrongHero,
  NotOwned,
  AccountBlocked,
  NotHere,
  NotAffordable,
  NotUsable,
  WrongClass,
  BagFull,
  ItemLocked,
  ItemWorn,
  NoMoreRoom,
  WrongNickname,
  NotNow,
  FullyGrown,
  WrongCoupon = 3101,
  NoSuchPlayer,
  WrongEmail,
  StageClosed = 3201,
  NoEntryLeft,
  NotAgainToday,
  UnknownPlay,
  NoRewardDue,
  NoSuchPost = 7001,
  MailboxFull,
  Oneself,
  BoxNotReady = 9501,
  NoSuchParty = 15002,
  NotTheHost = 15005,
  NoSuchPartner,
  HasParty,
  NoSuchMember,
  MemberIsAway,
  IsInvited = 15013,
  NoSuchInvitation,
  PartnerIsAway = 15016,
  PartyFull,
  MemberAlready = 15019,
  PartyMoves = 15023,
  NotMyQuest = 16072,
  NoQuestTicket = 16074,
  QuestLeadsNowhere = 16079,
  AskedAlready = 18008,
  ShopChanged = 19303,
  NotOnSale,
  SoldOut,
  NothingFree,
  NoSuchRecipe = 19501,
  NotMadeNow,
  NoSuchCharm,
  TooFewMaterials = 19506,
  NotGivable = 19508,
  TooManyMade = 19511,
  ChannelFull = 20010,
  GuildNameTaken = 30201,
  WrongGuildName,
  NoSuchGuild,
  NotInGuild,
  InGuildAlready,
  NotYourRank,
  GuildClosed,
  GuildFull,
  AppliedAlready,
  NoSuchApplicant,
  NoSuchGuildMember,
  LeaderIsNotAlone,
  TooManySubLeaders,
  WrongGuildMark,
  GuildTooPoor,
  HostileAlready,
  AttendedAlready
};

// In the order of the client's slots, which it fills by position.
inline constexpr std::array heroClasses{E_CHARACTER::LONG_SWARD, E_CHARACTER::Macho, E_CHARACTER::BOW,
                                        E_CHARACTER::SORCERER};

struct World {
  CSPACKET_WORLD_INFO info;
  std::uint8_t type = 0; // 1: hard-core
  std::uint32_t queue = 0; // so many wait ahead of whoever chooses it; one gets in each second
};

// How a hero has come to his last position. Of a silent move the others hear in a message of its own.
enum class Stride { Starts, GoesOn, Stops, Stands, Silent };

// Where a hero stands, and the id by which the scene knows it.
struct Placing {
  std::uint32_t objectId = 0;
  vector2 position;
  vector2 direction{0, 1};
  Stride stride = Stride::Stops;
};

// Where a client has been sent.
struct Destination {
  std::int32_t region = 0;
  std::uint32_t channel = 1;
  vector2 position;
  std::size_t entrance = 0; // the port at which it is expected
};

struct Guild;

// An account in one world.
struct Player : FeatureStates {
  static inline Numbering keys{0};

  explicit Player(std::uint16_t world) : world(world) {}

  static constexpr std::string_view savedAs = "player";
  void Layout(StateCodec& io);

  void MakeHeroes(Hero (*make)(std::int32_t heroClass));
  bool Has(std::uint32_t heroClass) const;
  // Makes that hero the leader. False when there is none of that class.
  bool Choose(std::uint32_t heroClass);
  void NotePlace(); // for the leader to come back to
  // Only once there are heroes.
  Hero& HeroOf(std::uint32_t heroClass);
  Hero& Leader() { return HeroOf(leader); }
  const Hero& Leader() const;

  std::uint64_t key = keys.Next(); // by which clients and the file know him
  std::uint16_t world;
  std::string nickname; // comes with the heroes
  std::vector<Hero> heroes; // none yet, or one of each class
  std::uint32_t leader = 0; // the class of the hero who played last
  bool hasChosen = false; // a hero, since the last sign-in
  bool hasClient = true; // the others are people of the server's own
  bool isAway = false; // one of those who is offline for a while
  std::int32_t optionSwitch = 0; // the settings that the client keeps here
  std::weak_ptr<Guild> guild; // most have none

  // All of these begin anew with each choice of a hero.
  std::optional<Destination> whereabouts; // none until it is sent into a scene
  std::optional<Destination> warp; // where it has been told to go, until it sets out
  Placing placing; // without an id until it has arrived somewhere
};

struct Account : FeatureStates {
  static constexpr std::string_view savedAs = "account";
  void Layout(StateCodec& io) {
    io(id, name, pushAgreement, lastWorld, players);
    std::erase_if(players, [](const auto& player) { return !player.second; });
  }

  std::uint64_t id = 0;
  std::string name;
  std::uint8_t pushAgreement = 0;
  std::uint16_t lastWorld = 0;
  std::uint64_t token = 0; // lets it into that world; only the newest does
  std::map<std::uint16_t, std::shared_ptr<Player>> players{}; // by world
};

// A state that mentions a player has his key in the file. Null when he is there no longer.
void LayOut(StateCodec& io, std::shared_ptr<Player>& player);

// All that the services know together.
class Realm {
 public:
  Realm();

  static constexpr std::string_view savedAs = "people";
  void Layout(StateCodec& io) {
    for (auto* list : {&people, &absent, &traders}) {
      io(*list);
      std::erase(*list, nullptr);
    }
  }

  // Whoever comes for the first time gets an account.
  std::shared_ptr<Account> SignIn(const std::string& name);
  std::shared_ptr<Account> SignIn(std::uint64_t id);
  // Makes the account's token for that world. "Player 2" finds grown heroes in each, and has cleared the
  // stages that they can.
  void LetIn(Account& account, std::uint16_t world);
  // None unless the token is the account's.
  std::shared_ptr<Player> CheckIn(std::uint64_t accountId, std::uint64_t token) const;

  // Good for this call only; null when there is none.
  const World* FindWorld(std::uint16_t id) const;
  // All who have heroes there, the server's own people too.
  std::vector<std::shared_ptr<Player>> PlayersOf(std::uint16_t world) const;
  std::shared_ptr<Player> FindPlayer(std::uint16_t world, const std::string& nickname) const;
  bool IsTaken(std::uint16_t world, const std::string& nickname) const {
    return FindPlayer(world, nickname) != nullptr;
  }
  // None when a player may call himself that.
  std::optional<Refusal> Judge(std::uint16_t world, const std::string& nickname) const;

  // From now on its worlds, people and guilds have Korean names, and its people speak it.
  void SpeakKorean();
  // What the server's own people say or are called.
  std::string InItsTongue(std::string_view english) const;

  // Whether "Player 2" has played all contents up to his level. Otherwise he knows their first stages.
  bool veteransHavePlayed = true;
  std::vector<World> worlds;
  Captchas captchas;
  std::vector<std::shared_ptr<Player>> people; // of the server's own, in all worlds
  std::vector<std::shared_ptr<Player>> absent; // people too, whom one only finds by name
  std::vector<std::shared_ptr<Player>> traders; // of the markets, whom nobody ever meets
  std::map<std::uint64_t, std::shared_ptr<Account>> accounts; // by id
  std::map<std::uint64_t, std::shared_ptr<Player>> remembered; // from servers before, by key

 private:
  std::shared_ptr<Account> AddAccount(std::uint64_t id, std::string name);

  bool speaksKorean = false;
};

// Never 0, and not to be guessed.
std::uint64_t NewToken();

} // namespace practice
