#pragma once
#include "practice/guilds/guilds.h"

namespace practice {

// A war of two guilds, or of one that still waits for its opponent.
struct GuildWar {
  static constexpr std::size_t mostAttacks = 2; // of each fighter

  struct Outcome {
    std::uint32_t stars = 0, destroyed = 0; // hundredths of a percent
    void Layout(StateCodec& io) { io(stars, destroyed); }
  };
  struct Attack {
    std::string defender;
    Outcome outcome;
    void Layout(StateCodec& io) { io(defender, outcome); }
  };
  struct Fighter {
    std::shared_ptr<Player> player;
    std::vector<Attack> attacks;
    bool isDefending = false; // somebody attacks him now
    Outcome lost; // to the best attack on him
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

  // Null for who isn't in it.
  Fighter* Find(std::string_view nickname);
  // The one that the guild fights; without a guild before it is found.
  Camp& EnemyOf(const Guild& guild) { return camps[camps[0].guild.get() == &guild ? 1 : 0]; }

  GuildWarState state = GuildWarState::NONE;
  std::uint64_t since = 0, until = 0; // of the phase, in seconds since 1970
  std::uint64_t foughtUntil = 0; // by the server's own people
  std::array<Camp, 2> camps;
  bool hasSearchedInVain = false; // which its guild has heard
};

// The guild's present war, or its last; none before the first.
std::shared_ptr<GuildWar> WarOf(Guild& guild);
std::uint32_t DrawnWarsOf(const Guild& guild); // among `guild.wars`
void ForgetWars(Guild& guild); // at the end of a season
// Both guilds hear of these.
void BeginDuel(WorldService& world, GuildWar& war, const std::string& attacker, const std::string& defender);
void EndDuel(WorldService& world, GuildWar& war, const std::string& attacker, const std::string& defender,
             GuildWar::Outcome outcome);

} // namespace practice
