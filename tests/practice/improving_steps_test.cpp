/*
 * Takes one step after the other that should make a hero stronger, and checks that his battle
 * power rises and that the client shows the new value soon after. Most steps send the request that
 * the client would send; a few change the server's data directly or run a debug command. The table
 * of steps lists them in the order in which the test takes them. They all act on the same hero, so
 * a step builds on what the earlier ones have left.
 */
#include "kit/town_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "practice/guilds/guilds.h"
#include "practice/player/hero_stats.h"
#include "practice/world/debug_commands.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/skills.h"
#include "protocol/items/collections.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum WorldMap_CM_Protocol;

class ImprovingSteps : public TownGame {
 public:
  practice::Hero& Leader() { return Client().player->Leader(); }

  // Makes a request with that id, sets one field through the pointer to member and sends it.
  // Requests with more fields are built by hand below.
  template <class Request>
  static void Ask(WorldMap_CM_Protocol id, auto Request::* field, auto value) {
    Request request(id);
    request.*field = value;
    SendRequest(request);
  }

  void PlacePoint() {
    // Places a single point, on the first of the four stats.
    Ask(CM_HERO_STAT_SET, &Request_Hero_Stat_Set::alloc_stat_point, CSPACKET_HEROINFO_STAT{1, 0, 0, 0});
  }
  void DrinkElixir() {
    Request_Item_Use drink(LOBBY_CM_ITEM_USE);
    drink.itemID = 54005001;
    drink.Count = 1;
    SendRequest(drink);
  }
  void TrainPassiveSkill() { Ask(CM_SKILL_LEVELUP, &Request_Skill_LevelUp::skill_id, 6110u); }
  void WearTitle() { Ask(CM_TITLE_CHANGE, &Request_TitleChange::title_id, 4u); }
  void SummonMount() { Ask(CM_VEHICLE_SUMMON, &Request_Vehicle_Summon::vehicleIndex, 2001u); }
  void FeedMount() { Ask(CM_VEHICLE_LEVELUP, &Request_Vehicle_LevelUp::vehicleIndex, std::uint64_t{2000}); }
  void GetOn() { SendRequest(Request_Vehicle_GetOn(CM_VEHICLE_GETON)); }
  // Takes two requests: ten souls are used first, and the page is raised with them afterwards. The
  // frames in between let the server deal with the first request, without which the second would
  // have nothing to use.
  void RaiseMonsterPage() {
    constexpr std::uint32_t soul = 59000002;
    Request_Item_Use enter(LOBBY_CM_ITEM_USE);
    enter.itemID = soul;
    enter.Count = 10;
    SendRequest(enter);
    Frame(5);
    Ask(CM_MONSTERBOOK_LEVELUP, &Request_MonsterBookLevelup::m_nItemID, soul);
  }
  void FillJournalEntry() {
    RequestItemBookRegister entry(CM_ITEMBOOK_REGISTER);
    entry.itemBookID = 1011;
    // The piece is put into the server's bag right here, because the request has to name a piece
    // by its unique id.
    entry.itemDBIdx = Leader().bag.AddPiece(11011001).uniqueID;
    SendRequest(entry);
  }
  void RiseALevel() { practice::RunDebugCommand(server.world, "level"); }
  void FindCostume() { Leader().bag.AddPiece(31013009); }
  void JoinLordsOfACastle() {
    const auto guild = practice::GuildsOf(server.world, Client().player->world).front();
    // The castle is given to the guild before the hero joins, so that joining alone brings both
    // the guild's and the castle's advantage.
    guild->castle = 4001;
    practice::JoinGuild(server.world, guild, Client().player);
  }
};

struct Step {
  std::string_view name;
  void (ImprovingSteps::*take)();
};

// The order matters: the mount is summoned before the hero gets on it. A new step needs only a
// method and a line here.
constexpr Step steps[] = {{"points", &ImprovingSteps::PlacePoint},
                          {"elixir", &ImprovingSteps::DrinkElixir},
                          {"passive skill", &ImprovingSteps::TrainPassiveSkill},
                          {"title", &ImprovingSteps::WearTitle},
                          {"mount", &ImprovingSteps::SummonMount},
                          {"mount's level", &ImprovingSteps::FeedMount},
                          {"ride", &ImprovingSteps::GetOn},
                          {"monster book", &ImprovingSteps::RaiseMonsterPage},
                          {"journal", &ImprovingSteps::FillJournalEntry},
                          {"level", &ImprovingSteps::RiseALevel},
                          {"costume", &ImprovingSteps::FindCostume},
                          {"castle", &ImprovingSteps::JoinLordsOfACastle}};

TEST_F(ImprovingSteps, EachMakesTheHeroStrongerAndShowsItAtOnce) {
  for (const Step& step : steps) {
    SCOPED_TRACE(step.name);
    // Measured anew before each step, so that a step without effect can't hide behind the gain of
    // an earlier one.
    const auto before = practice::HeroStats(Leader()).BattlePower();
    (this->*step.take)();
    // Gives the answer time to reach the client, whose TotalPower is read below.
    Wait(0.3);
    const auto after = practice::HeroStats(Leader()).BattlePower();
    EXPECT_GT(after, before);
    // The client must show the whole number that the server has calculated, not just a higher one
    // than before.
    EXPECT_EQ(UserInfo::instance().GetCurrentCharacterStatus().TotalPower, static_cast<int>(after));
  }
}

} // namespace
