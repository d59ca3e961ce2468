#pragma once
#include "practice/guilds/guilds.h"

namespace practice {

// A war between two guilds. The second one is missing while the server looks for an opponent.
struct GuildWar {
  static constexpr std::size_t mostAttacks = 2; // for each fighter

  struct Outcome {
    std::uint32_t stars = 0, destroyed = 0; // share of the defence, in hundredths of a percent
    void Layout(StateCodec& io) { io(stars, destroyed); }
  };
  struct Attack {
    std::string name; // the defender's name at the time of the attack
    Outcome outcome;
    std::shared_ptr<Player> defender; // null if his account has been deleted
    void Layout(StateCodec& io) { io(name, outcome, defender); }
  };
  struct Fighter {
    std::shared_ptr<Player> player;
    std::vector<Attack> attacks;
    bool isDefending = false; // true during an attack on this fighter
    Outcome lost; // result of the best attack on this fighter
    void Layout(StateCodec& io) { io(player, attacks, lost); }
  };
  struct Camp {
    std::shared_ptr<Guild> guild;
    std::vector<Fighter> fighters;
    void Layout(StateCodec& io) {
      io(guild, fighters);
      std::erase_if(fighters, [](const Fighter& fighter) { return !fighter.player; });
    }
  };
  void Layout(StateCodec& io) { io(state, since, until, foughtUntil, camps); }

  // Returns null if that player doesn't fight in the war.
  Fighter* Find(const Player& player);
  Fighter& FighterOf(const Player& player); // throws if he doesn't
  // Returns the side of the opponent, whose guild is null until one is found.
  Camp& EnemyOf(const Guild& guild) { return camps[camps[0].guild.get() == &guild ? 1 : 0]; }

  GuildWarState state = GuildWarState::NONE;
  std::uint64_t since = 0, until = 0; // begin and end of the present phase, in seconds since 1970
  std::uint64_t foughtUntil = 0; // until when the attacks of bots have been calculated
  std::array<Camp, 2> camps;
  bool hasSearchedInVain = false; // true once the guild was notified that no opponent was found
};

// Returns the guild's present or last war, or null if it has had none.
std::shared_ptr<GuildWar> WarOf(Guild& guild);
std::uint32_t DrawnWarsOf(const Guild& guild); // also counted in `guild.wars`
// Counts a war for the season's ranking. `began` is in seconds since 1970.
void CountWar(Guild& guild, bool isWon, std::uint64_t began);
// Returns the players who get the prize for the guild's wars of this season: those who joined before the last
// one.
std::vector<std::shared_ptr<Player>> FightersOfSeason(const Guild& guild);
void ForgetWars(Guild& guild); // call this at the end of a season
// Returns true while the player attacks somebody in a war.
bool IsInDuel(Player& player);
// `BeginDuel` and `EndDuel` notify the two guilds.
void BeginDuel(WorldService& world, GuildWar& war, const Player& attacker,
               const std::shared_ptr<Player>& defender);
void EndDuel(WorldService& world, GuildWar& war, const Player& attacker,
             const std::shared_ptr<Player>& defender, GuildWar::Outcome outcome);

} // namespace practice
