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

// Reason for refusing a request. The client's table of packet errors has a text for each.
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
  StackFull,
  PurseFull,
  ProhibitedWord,
  WrongCoupon = 3101,
  NoSuchPlayer,
  WrongEmail,
  CouponUsed,
  StageClosed = 3201,
  NoEntryLeft,
  NotAgainToday,
  UnknownPlay,
  NoRewardDue,
  NoSuchPost = 7001,
  MailboxFull,
  Oneself,
  CannotBeReached,
  BoxNotReady = 9501,
  GateSealed = 12037,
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
  PlaceClosed = 16070,
  OnlyByEntrance,
  NotMyQuest,
  NoQuestTicket = 16074,
  QuestLeadsNowhere = 16079,
  AskedAlready = 18008,
  FriendAlready,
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
  AttendedAlready,
  NoDuelLeft
};

// The classes in the order of the client's slots. The client assigns heroes to slots by their position here.
inline constexpr std::array heroClasses{E_CHARACTER::LONG_SWARD, E_CHARACTER::Macho, E_CHARACTER::BOW,
                                        E_CHARACTER::SORCERER};

struct World {
  CSPACKET_WORLD_INFO info;
  std::uint8_t type = 0; // 1: hard-core
  std::uint32_t queue = 0; // players waiting ahead of a new one; each second, one of them gets in
};

// Phase of a hero's last move. Silent: the caller sends other clients a separate message.
enum class MoveKind { Starts, GoesOn, Stops, Stands, Silent };

// Position of a hero in his scene, and the id that he has there.
struct HeroLocation {
  std::uint32_t objectId = 0;
  vector2 position;
  vector2 direction{0, 1};
  MoveKind moveKind = MoveKind::Stops;
};

// Scene to which the server has sent a client.
struct Destination {
  std::int32_t region = 0;
  std::uint32_t channel = 1;
  vector2 position;
  std::size_t entrance = 0; // index of the port at which the client must check in
  // Number of the hero's visit to the region. A lost connection or a warp within the region doesn't change
  // it.
  std::uint64_t visit = 0;
};

struct Guild;

// An account's data in one world: its heroes and their progress.
struct Player : FeatureStates {
  static inline Numbering keys{0};

  explicit Player(std::uint16_t world) : world(world) {}

  static constexpr std::string_view savedAs = "player";
  void Layout(StateCodec& io);

  void MakeHeroes(Hero (*make)(std::int32_t heroClass));
  bool Has(std::uint32_t heroClass) const;
  // Makes the hero of that class the leader, whom the player plays. Returns false if the player has no such
  // hero.
  bool Choose(std::uint32_t heroClass);
  void NotePlace(); // stores where the leader is, so that he can return there
  // Returns the scene where the hero is or to which he is on his way.
  const std::optional<Destination>& Way() const { return warp ? warp : whereabouts; }
  // These throw if the player has no such hero.
  Hero& HeroOf(std::uint32_t heroClass);
  const Hero& HeroOf(std::uint32_t heroClass) const;
  Hero& Leader() { return HeroOf(leader); }
  const Hero& Leader() const { return HeroOf(leader); }

  std::uint64_t key = keys.Next(); // identifies the player in messages and in the saved file
  std::uint16_t world;
  std::string nickname; // empty until the player has created heroes
  std::vector<Hero> heroes; // empty, or one of each class
  std::uint32_t leader = 0; // class of the hero who is or was played last
  bool hasChosen = false; // true once a hero was chosen after the last sign-in
  bool hasClient = true; // false for bots
  bool isAway = false; // true while a bot is offline for some minutes
  std::int32_t optionSwitch = 0; // settings that the client stores on the server
  std::weak_ptr<Guild> guild; // null if the player is in no guild

  // The following three are reset each time a hero is chosen.
  std::optional<Destination> whereabouts; // the hero's scene; `nullopt` until the server sends him into one
  // The next scene, from the server's order to go there until the client sets out.
  std::optional<Destination> warp;
  HeroLocation location; // its id is 0 until the hero has entered a scene
};

struct Account : FeatureStates {
  static constexpr std::string_view savedAs = "account";
  void Layout(StateCodec& io) {
    io(id, name, pushAgreement, lastWorld, players);
    std::erase_if(players, [](const auto& player) { return !player.second; });
  }

  static constexpr std::uint8_t notAsked = 255;

  std::uint64_t id = 0;
  std::string name;
  std::uint8_t pushAgreement = notAsked; // 0 no, 1 yes
  std::uint16_t lastWorld = 0;
  std::uint64_t token = 0; // the client checks in to `lastWorld` with it; a new token replaces the old one
  std::map<std::uint16_t, std::shared_ptr<Player>> players{}; // by world
};

// Saves a reference to a player as his key. Reads null if that player no longer exists.
void LayOut(StateCodec& io, std::shared_ptr<Player>& player);

// Accounts, players and worlds, which all services share.
class Realm {
 public:
  Realm();

  static constexpr std::string_view savedAs = "people";
  void Layout(StateCodec& io) {
    for (auto* list : {&bots, &absent, &traders}) {
      io(*list);
      std::erase(*list, nullptr);
    }
  }

  // Returns the account; creates it at the first sign-in.
  std::shared_ptr<Account> SignIn(const std::string& name);
  std::shared_ptr<Account> SignIn(std::uint64_t id);
  // Gives the account a new token for that world. If it is "Player 2", also gives it grown heroes there, who
  // have cleared the stages up to their level.
  void LetIn(Account& account, std::uint16_t world);
  // Returns null if the token doesn't belong to the account.
  std::shared_ptr<Player> CheckIn(std::uint64_t accountId, std::uint64_t token) const;

  // Returns null if there is no such world. Don't store the pointer.
  const World* FindWorld(std::uint16_t id) const;
  // Returns all players with heroes in that world, including bots.
  std::vector<std::shared_ptr<Player>> PlayersOf(std::uint16_t world) const;
  // Finds the player or bot with that name. Capitals and outer blanks don't count. All requests that name a
  // player use this.
  std::shared_ptr<Player> FindPlayer(std::uint16_t world, std::string_view nickname) const;
  std::shared_ptr<Player> FindPlayer(std::uint16_t world, std::uint64_t key) const;
  bool IsTaken(std::uint16_t world, std::string_view nickname) const {
    return FindPlayer(world, nickname) != nullptr;
  }
  // Returns why the player can't take that nickname, or `nullopt` if he can.
  std::optional<Refusal> CheckNickname(const Player& player, const std::string& nickname) const;

  // Gives worlds, bots and guilds Korean names, and makes bots and notices speak Korean. Call it before the
  // bots and guilds are created.
  void SpeakKorean();
  // Returns a name, a bot's line or a notice in the server's language: in Korean if SpeakKorean was called,
  // or else unchanged.
  std::string InItsTongue(std::string_view english) const;

  // If true, "Player 2" has cleared all game modes up to his level, and has spent his points. If false, he
  // has only cleared their first stages.
  bool veteransHavePlayed = true;
  std::vector<World> worlds;
  Captchas captchas;
  std::vector<std::shared_ptr<Player>> bots; // bots that can be met, of all worlds
  std::vector<std::shared_ptr<Player>> absent; // bots that can only be found by name
  std::vector<std::shared_ptr<Player>> traders; // bots that only trade in the markets
  std::map<std::uint64_t, std::shared_ptr<Account>> accounts; // by id
  std::map<std::uint64_t, std::shared_ptr<Player>> remembered; // players of the saved file, by key
  std::vector<std::uint64_t> deleted; // keys of players whom the saved file still has

 private:
  std::shared_ptr<Account> AddAccount(std::uint64_t id, std::string name);
  // Returns `PlayersOf` the world, and its absent bots.
  std::vector<std::shared_ptr<Player>> PeopleOf(std::uint16_t world) const;

  bool speaksKorean = false;
};

// Returns a random number that nobody can guess, and never 0.
std::uint64_t NewToken();

} // namespace practice
