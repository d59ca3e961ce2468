// Puts a hero on AUTO in two castles, and interrupts him every two minutes: the player hands in or accepts a
// quest, teleports, opens windows, leaves, or changes his mind. He must never stand among monsters for more
// than five seconds, unless the player has to decide something. Prints each longer stand with the order
// before it, and for each castle the longest one, their number, and his falls. Built on request, with
// optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run orders
//   build/run/tests/orders            an hour in each castle, by hand and on automatic quests
//   build/run/tests/orders 20 7       20 minutes each, with the seed 7
//   ORDERS_DIARY=1 build/run/tests/orders 20     also prints each order
#include "kit/orders.h"

#include <random>

#include "curve/keeper.h"
#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "features/notices/auto_quest_question.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/social/chat_records.h"
#include "practice/field/monsters.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/stage_popups.h"
#include "world/messages/receivers.h"

namespace {

using namespace orders;

struct Castle {
  std::string_view name;
  std::int32_t region;
  vector2 ground; // where the monsters are
  int level; // the hero's level
  std::int32_t lastDone; // main quest
};
constexpr std::array castles{Castle{"ember", 4001, {50, 50}, 35, 11110},
                             Castle{"mist", 4002, {50, 50}, 41, 11111}};

struct Order {
  std::string_view name;
  // Buttons, and events that come before them, which begin with a colon.
  std::vector<std::string_view> taps;
};
const std::array possible{Order{"hands in a quest", {":done", quest, handIn}},
                          Order{"taps a quest", {quest}},
                          Order{"teleports to a boss", {":boss", boss, pay}},
                          Order{"doesn't teleport to a boss", {":boss", boss}},
                          Order{"opens the shop", {menu, shop}},
                          Order{"opens the growth pass", {menu, events, "IDS_Menu_PASS"}},
                          Order{"opens the adverts", {menu, events, "IDS_Menu_ADS"}},
                          Order{"opens the dungeons", {menu, dungeons}},
                          Order{"opens the free battle", {":free-battle", "btn_PvpNotice"}},
                          Order{"leaves", {leave, yes}},
                          Order{"doesn't leave", {leave}}};

// Calls a function in each frame, also while the player taps.
class Watch : public Component {
 public:
  static void Describe(Kind<Watch>&) {}
  void OnLateFrame() override { look(Time().unscaledDelta); }

  std::function<void(double seconds)> look;
};

class Hunter : public curve::Keeper {
 public:
  void TestBody() override {}

  void Play(const Castle& place, bool isAutomatic, int minutes, std::uint64_t seed);

 private:
  void GoHunting();
  void Measure(double seconds);
  void EndStand();
  void Give(const Order& order);
  void FinishMainQuest();
  void ShowBoss();
  int HitsOfHero(const practice::Zone& zone) const;
  bool IsAmongMonsters(const practice::Zone& zone) const;
  static bool IsDeciding();

  static constexpr double longestAllowed = 5; // seconds

  const Castle* castle = nullptr;
  std::string_view last; // order
  bool writesDiary = Setting("ORDERS_DIARY", 0) != 0;
  Vec3 spot{0}; // where he last arrived on foot
  int hits = 0;
  double still = 0, longest = 0; // seconds
  std::string_view beforeLongest;
  int stands = 0, falls = 0;
  bool lies = false;
};

// Returns true if a question, a talk, a lesson or the window of the free battle is open.
bool Hunter::IsDeciding() {
  constexpr std::array asking{"UI_TitlePopup_TwoButton/Frame", "UI_Popup_TowButton_Cost/Frame",
                              "UI_Tooltip_TwoButton/SpriteFrame", "UI_Conversation2"};
  return std::ranges::any_of(asking, IsShown) || TutorialManager::IsRunning() || IsOpen(Page::FreeBattle);
}

int Hunter::HitsOfHero(const practice::Zone& zone) const {
  int sum = 0;
  for (const auto& monster : zone.All<practice::ZoneMonster>()) {
    const auto own = monster->foes.find(player->location.objectId);
    if (own != monster->foes.end()) sum += own->second;
  }
  return sum;
}

bool Hunter::IsAmongMonsters(const practice::Zone& zone) const {
  constexpr float near = 8; // metres
  return std::ranges::any_of(zone.All<practice::ZoneMonster>(), [&](const auto& monster) {
    return monster->hp > 0 && practice::Distance(monster->position, player->location.position) < near;
  });
}

void Hunter::EndStand() {
  if (still > longestAllowed) {
    ++stands;
    fmt::print("  {:>5.1f} s still after the player {}\n", still, last);
  }
  if (still > longest) {
    longest = still;
    beforeLongest = last;
  }
  still = 0;
}

void Hunter::Measure(double seconds) {
  constexpr float step = 0.5; // metres
  const auto hero = Hero();
  const auto* client = server.world.ClientOf(*player);
  if (!hero || !client || !client->place) return EndStand();
  const bool isDead = hero->IsDead();
  falls += isDead && !lies;
  lies = isDead;
  const practice::Zone zone(server.world, *client->place);
  const int sum = HitsOfHero(zone);
  const bool hasHit = sum > std::exchange(hits, sum); // a monster that falls or goes home forgets its hits
  const Vec3 here = hero->Object().Position();
  const bool hasWalked = hero->IsNavigation() && glm::distance(here, spot) > step; // blows push him, too
  if (hasWalked) spot = here;
  if (hasWalked || hasHit || isDead || IsDeciding()) return EndStand();
  if (IsAmongMonsters(zone)) still += seconds; // monsters walk about
}

// Brings him back to the monsters, and puts him on AUTO. Does nothing if he hunts there.
void Hunter::GoHunting() {
  EndStand();
  last = "puts him on AUTO";
  for (int tries = 0; lies && tries < 20; ++tries) {
    Touch({"btn_Exit"});
    Pass(1);
  }
  CloseAll();
  const auto isHere = [this] {
    const auto* client = server.world.ClientOf(*player);
    return client && client->place && client->place->region == castle->region && Hero();
  };
  InTime([] { return WorldHero() != nullptr; }); // the hero may be between two places
  if (!isHere() || !Hero()->IsAuto()) {
    practice::SendRegionWarp(server.world, Me(), castle->region, castle->ground);
    Arrives();
    Pass(1);
    for (int presses = 0; presses < 2; ++presses) TapInTime(autoButton);
  }
}

void Hunter::FinishMainQuest() {
  const auto& quests = TableManager::instance->tableDataQuestMMO;
  const TableDataQuestMMO* next = quests.GetData(eQuestIdTutorial::FIRST);
  while (next && practice::HasDone(Self(), next->questID)) next = quests.GetData(next->next_quest_id);
  if (!next) return;
  const QuestTitleType type{next->questType};
  if (type != QuestTitleType::LEVELUP)
    return practice::CountDeed(server.world, *player, type, next->exception_condition,
                               3 * next->count_condition);
  const std::uint64_t needed = practice::ExpOfLevel(next->count_condition);
  if (needed > Self().totalExp) practice::GiveExp(server.world, Me(), needed - Self().totalExp);
}

// Shows a boss's banner. Most often that boss has gone already.
void Hunter::ShowBoss() {
  constexpr std::int32_t onTheHill = 1003;
  practice::RunDebugCommand(server.world, "random-boss"); // none comes while another one is there
  Pass(1);
  if (!IsShown("UI_Panel_RandomBossShow/Info"))
    CommonMethod::CreateEventOpenRandomBossShow({.m_message = "Boss",
                                                 .m_randomBossRegionId = onTheHill,
                                                 .m_monsterthumbnail_path = "icon/monster_20010011"});
}

void Hunter::Give(const Order& order) {
  EndStand();
  last = order.name;
  if (writesDiary) fmt::print("{:>6.0f} s: the player {}\n", RealTime(), last);
  for (const std::string_view tap : order.taps) {
    if (tap == ":done") {
      FinishMainQuest();
      Pass(1);
    } else if (tap == ":boss") {
      ShowBoss();
    } else if (tap.starts_with(":")) {
      practice::RunDebugCommand(server.world, tap.substr(1));
    } else if (!TapInTime(tap)) { // the order is refused, or has already had its effect
      if (writesDiary) fmt::print("          can't tap {}\n", tap);
      break;
    }
  }
  Pass(Random(1.0f, 10.0f)); // the player reads
  CloseAll();
}

void Hunter::Play(const Castle& place, bool isAutomatic, int minutes, std::uint64_t seed) {
  constexpr double between = 100; // seconds; with the taps, he gets an order every two minutes
  constexpr std::uint32_t healing = 54001001;
  castle = &place;
  server.world.givesQuests = true;
  EnterTownAsVeteran();
  InTime([] { return bool(TownGame::Hero()); });
  player = Client().player;
  PrepareHero(*player, castle->level, castle->lastDone);
  Self().bag.AddToStack(healing, 999);
  AnswerAutoQuests(isAutomatic);
  SceneObject& watch = NewObject("watch");
  watch.SurviveSceneChanges();
  watch.Add<Watch>().look = [this](double seconds) { Measure(seconds); };
  SeedRandom(seed);
  std::mt19937 chance(static_cast<std::uint32_t>(seed));
  std::vector<Order> next;
  for (const double end = RealTime() + minutes * 60; RealTime() < end; next.pop_back()) {
    if (next.empty()) {
      next.assign(possible.begin(), possible.end());
      std::ranges::shuffle(next, chance);
    }
    GoHunting();
    Pass(Random(10.0f, 20.0f));
    Give(next.back());
    Pass(between);
  }
  EndStand();
  fmt::print(
      "{}, {}: still for {:.1f} s at most, after the player {}; {} times for more than {:.0f} s; {} falls\n",
      castle->name, isAutomatic ? "automatic quests" : "by hand", longest, beforeLongest, stands,
      longestAllowed, falls);
}

} // namespace

int main(int count, char** words) {
  curve::Begin(count, words);
  const int minutes = count > 1 ? std::atoi(words[1]) : 60;
  const int seed = count > 2 ? std::atoi(words[2]) : 1;
  for (const Castle& castle : castles) {
    for (const bool isAutomatic : {false, true})
      Hunter().Play(castle, isAutomatic, minutes, static_cast<std::uint64_t>(seed));
  }
  return 0;
}
