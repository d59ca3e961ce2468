// Plays eight hours of a player who has switched automatic quests on and then touches nothing. Prints the
// hero's class, his level before and after, the quests that he has finished, his falls, and the longest time
// that he stood still, with the reason. He shouldn't stand for more than three minutes. Built on request,
// with optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run road away
//   build/run/tests/road 0 1 8 /tmp/heroes     saves a hero at each level
//   build/run/tests/away /tmp/heroes 0 16 8     class (0 to 3, in the order of their cards), level, hours
//   AWAY_DIARY=1 build/run/tests/away /tmp/heroes 0 16 8     also prints each stand, fall and level
// Two players have declined automatic quests. Each touches his hero once, among monsters of the hero's level:
//   AWAY_AUTO=1 build/run/tests/away /tmp/heroes 0 16 8     presses AUTO
//   AWAY_AUTO=2 build/run/tests/away /tmp/heroes 0 16 8     taps the main quest, and teleports for it
#include "curve/keeper.h"
#include "curve/saved_heroes.h"
#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "features/notices/auto_quest_question.h"
#include "features/quest/quest_guide_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "practice/shared_tables.h"
#include "practice/world/quests/quests.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"
#include "world/hero/errands.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

namespace {

std::string Clock(double seconds) {
  const int whole = static_cast<int>(seconds);
  return fmt::format("{}:{:02}:{:02}", whole / 3600, whole / 60 % 60, whole % 60);
}

class Away : public curve::Keeper {
 public:
  Away(int heroClass, int level) : heroClass(heroClass), level(level) {
    server.world.givesQuests = server.world.greetsNewcomers = true;
  }
  void TestBody() override {}

  // Returns false if there is no such saved hero.
  bool Play(const std::filesystem::path& folder, double hours);

 private:
  struct Stand {
    double seconds = 0, at = 0;
    std::string why = "";
  };

  template <class... Words>
  void Note(fmt::format_string<Words...> text, Words&&... words) const {
    if (writesDiary)
      fmt::print("  {} {}\n", Clock(RealTime() - start), fmt::format(text, std::forward<Words>(words)...));
  }
  void Begin();
  void GoToMonsters();
  void Watch();
  std::string Situation();
  int QuestsDone();

  int heroClass, level;
  bool writesDiary = Setting("AWAY_DIARY", 0) != 0;
  enum Touched { AutomaticQuests, AutoButton, Tracker };
  Touched touched =
      static_cast<Touched>(Setting("AWAY_AUTO", AutomaticQuests)); // what the player has touched last
  double start = 0;
  int notedMinute = 0;
  std::string lastDoing;
  int falls = 0, shownLevel = 0;
  bool lies = false;
  Vec3 spot{0}; // where the hero last stood still
  std::uint64_t exp = 0; // at the last look
  double stillSince = 0;
  std::string reason; // why he stands now
  Stand longest;
  std::map<std::string, int> scenes; // seconds in each
};

bool Away::Play(const std::filesystem::path& folder, double hours) {
  EnterTownAsNewcomer(heroClass);
  player = Client("Newbie").player;
  if (!curve::LoadHeroes(curve::HeroFile(folder, heroClass, level), *player, server.world)) return false;
  // The client reads the hero when it enters a place.
  for (const std::int32_t region : {meadow, townRegion}) {
    practice::SendRegionWarp(server.world, Me(), region, practice::StartOf(region));
    Pass(8);
  }
  const int questsBefore = QuestsDone();
  start = RealTime();
  Begin();
  stillSince = RealTime();
  while (RealTime() < start + hours * 3600) {
    Frame(5, 0.2); // long frames save time
    Watch();
    if (const auto minute = static_cast<int>(RealTime() - start) / 60;
        minute % 10 == 0 && std::exchange(notedMinute, minute) != minute)
      Note("{} exp, {}", Self().totalExp, Situation());
  }
  fmt::print("| {} | {} | {} | {} | {} | {:.0f} s after {}: {} |\n", heroClass, level, Self().Level(),
             QuestsDone() - questsBefore, falls, longest.seconds, Clock(longest.at), longest.why);
  for (const auto& [scene, seconds] : scenes) Note("{} min in {}", seconds / 60, scene);
  return true;
}

void Away::Begin() {
  ChooseAutoQuests(touched == AutomaticQuests);
  if (touched == AutomaticQuests) return ThisHero().Of<Errands>().GoOn();
  GoToMonsters();
  CloseUIAll();
  if (!Touch({touched == AutoButton ? "UI_InGameAction/Auto" : "Quest/ScrollView/0"}))
    fmt::print("the player can't touch the hero's screen: {}\n", Situation());
  if (touched == AutoButton) return;
  Pass(3);
  const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(
      QuestGuideManager::instance->GetCurrent_MainQuestID());
  if (!quest || quest->directMoveTicketID == 0) return;
  Note("teleports for the quest {}", quest->questID);
  Self().bag.AddToStack(static_cast<std::uint32_t>(quest->directMoveTicketID), 1);
  QuestGuideManager::instance->Request_Quest_DirectMove(quest->questID);
  Pass(8);
}

// The server brings the hero among the strongest monsters of an open field that aren't above his level.
void Away::GoToMonsters() {
  constexpr std::array fields{meadow, shore, hill};
  const TableDataWorldMapRP* strongest = nullptr;
  const auto levelOf = [](const auto* spawn) {
    return practice::monsterTable->GetData(spawn->monsterID)->level;
  };
  for (const auto* spawn : practice::spawnTable->GetDatas()) {
    if (std::ranges::count(fields, spawn->regionCode) > 0 && levelOf(spawn) <= Self().Level() &&
        (!strongest || levelOf(spawn) > levelOf(strongest)))
      strongest = spawn;
  }
  practice::SendRegionWarp(
      server.world, Me(), strongest->regionCode,
      {static_cast<float>(strongest->respawnX), static_cast<float>(strongest->respawnZ)});
  Pass(8);
}

// A hero who gains experience in a field fights, even if he does so from one spot. In the town he gains some
// by resting.
void Away::Watch() {
  constexpr float step = 1; // metres
  ++scenes[std::string(ActiveScene())];
  const auto fighter = FieldHero();
  const bool isDead = fighter && fighter->IsDead();
  if (isDead && !lies) {
    ++falls;
    Note("falls in {}", ActiveScene());
  }
  lies = isDead;
  if (std::exchange(shownLevel, Self().Level()) != Self().Level())
    Note("level {}, power {:.0f} in {}, {} quests done", Self().Level(),
         UserInfo::instance().GetTotalPower(true), ActiveScene(), QuestsDone());
  const auto stroller = TownGame::Hero();
  const auto& quests = UserInfo::instance();
  std::string doing = fmt::format("{}: quest {}{}{}{}", ActiveScene(), quests.GetCurrentQuestID(),
                                  ThisHero().Of<Errands>().HuntsMeanwhile() ? ", hunts meanwhile" : "",
                                  fighter && fighter->IsAuto() ? ", on AUTO" : "",
                                  quests.IsAutoPilot_GoTo() ? ", to a place" : "");
  if (std::exchange(lastDoing, doing) != doing) Note("{}", doing);
  const Vec3 here = fighter ? fighter->Object().Position() : stroller ? stroller->Object().Position() : spot;
  const bool fights = fighter && std::exchange(exp, Self().totalExp) != Self().totalExp;
  if (glm::distance(here, spot) < step && !fights) {
    const double still = RealTime() - stillSince;
    if (still > 20) reason = Situation();
    if (still > longest.seconds) longest = {still, stillSince - start, reason};
    return;
  }
  constexpr double worthNoting = 40;
  if (const double still = RealTime() - stillSince; still > worthNoting)
    Note("has stood still for {:.0f} s: {}", still, reason);
  spot = here;
  stillSince = RealTime();
}

std::string Away::Situation() {
  std::string words(ActiveScene());
  if (lies) return words + ", fallen";
  if (TutorialManager::IsRunning()) words += ", lesson";
  if (const auto hub = SupportManager::instance) {
    for (const auto& entry : hub->UI_STACK) words += fmt::format(", {}", NameOf(entry->_uiState));
    for (const auto& entry : hub->UI_POPUP_STACK) words += fmt::format(", {}", NameOf(entry->_uiPopupState));
    if (hub->QuestEvent) words += ", quest window";
    if (hub->IsMainCategoryOpen) words += ", menu";
  }
  if (const auto fighter = FieldHero(); fighter && fighter->IsAuto()) words += ", on AUTO";
  if (IsShown("UI_TitlePopup_TwoButton/Frame"))
    words += fmt::format(", \"{}\"", TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent"));
  return words;
}

int Away::QuestsDone() {
  const auto quests = TableManager::instance->tableDataQuestMMO.GetDatas();
  return static_cast<int>(std::ranges::count_if(
      quests, [this](const auto* quest) { return practice::HasDone(Self(), quest->questID); }));
}

} // namespace

int main(int count, char** words) {
  curve::Begin(count, words);
  if (count != 5) {
    fmt::print("away FOLDER CLASS LEVEL HOURS, for example: away /tmp/heroes 0 16 8\n");
    return 2;
  }
  Away away(std::atoi(words[2]), std::atoi(words[3]));
  SeedRandom(1);
  if (!away.Play(words[1], std::atof(words[4]))) {
    fmt::print("there is no such hero\n");
    return 1;
  }
  return 0;
}
