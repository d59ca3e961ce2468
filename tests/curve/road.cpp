// Plays a new hero through the main quests, some 100 times faster than real time. He does what an ordinary
// player does: he follows automatic quests, fights on AUTO, and improves his hero in the town. Prints a line
// for each new main quest, and at the end when he has reached which level. Built on request, with
// optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run road
//   build/run/tests/road 2 1 5     class (0 to 3, in the order of their cards), seed, hours of play
//   build/run/tests/road 2 1 8 /tmp/heroes     also saves his heroes at each level, for `advised`
//   ROAD_DIARY=1 build/run/tests/road 2 1 5     also prints what he does
#include "core/settings/game_option.h"
#include "curve/keeper.h"
#include "curve/saved_heroes.h"
#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "features/quest/quest_nodes.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/touch_step.h"
#include "features/tutorial/tutorial_manager.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/quest_info.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/single/single_play.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "world/hero/world_hero.h"
#include "world/messages/receivers.h"

namespace {

constexpr std::string_view town = "Level_ComLobby_A";
constexpr std::int32_t firstStage = 101;

std::string Clock(double seconds) {
  const int minutes = static_cast<int>(seconds / 60);
  return fmt::format("{}:{:02}", minutes / 60, minutes % 60);
}

class Road : public curve::Keeper {
 public:
  // Saves the heroes in the folder at each new level, unless its name is empty.
  Road(int heroClass, std::filesystem::path folder) : heroClass(heroClass), folder(std::move(folder)) {
    server.world.givesQuests = server.world.greetsNewcomers = true;
  }
  void TestBody() override {}

  void Play(double hours);
  void PrintSummary() const;

 private:
  using Quest = TableDataQuestMMO;

  const Quest* MainQuest();
  static bool IsBusy() { // on AUTO, or on his way
    const auto fighter = FieldHero();
    return (fighter && fighter->IsAuto()) || (WorldHero() && WorldHero()->IsNavigation());
  }
  // Returns false between two scenes. Loading takes longer if the machine is busy.
  bool IsConnected() { return server.world.ClientOf(*player) != nullptr; }
  template <class... Words>
  void Note(fmt::format_string<Words...> text, Words&&... words) const {
    if (writesDiary)
      fmt::print("  {} {}\n", Clock(RealTime()), fmt::format(text, std::forward<Words>(words)...));
  }
  void Record();

  // Each of these reacts to one thing that the player may see. Returns false if that isn't there.
  bool FollowLesson();
  bool ReadTalk();
  bool AnswerQuestion();
  bool PlayStory();
  bool LeaveStage();
  bool Revive();
  bool AdvanceClass();
  bool SummonHorse();
  bool CloseWindow();
  bool Improve();
  bool GoOn();

  bool MayAdvance();
  void BuyPotions();
  void ImproveGear();
  void GoToTown();
  void Hunt();

  int heroClass;
  std::filesystem::path folder;
  bool writesDiary = Setting("ROAD_DIARY", 0) != 0;
  const Quest* quest = nullptr; // main quest of the last line
  double questSince = 0, longestGap = 0;
  double trackedAt = 0, longestUntracked = 0; // when the tracker last showed the main quest
  int defeats = 0, defeatsBefore = 0, lostStages = 0, days = 1;
  bool lies = false, hunts = false;
  bool wasBeaten = false; // in a stage, and hasn't strengthened his gear since
  std::map<int, double> reached; // when he reached each level
  std::map<std::int32_t, int> taps; // on each quest, since the last level or stage
  double busyAt = 0, noWindowAt = 0; // when he was last busy, and when he last saw no window
  int improvedAt = 0; // level
  std::uint32_t lastWon = 0; // stage of the story
};

void Road::Play(double hours) {
  static constexpr std::array habits{&Road::FollowLesson, &Road::ReadTalk,    &Road::AnswerQuestion,
                                     &Road::PlayStory,    &Road::LeaveStage,  &Road::Revive,
                                     &Road::AdvanceClass, &Road::SummonHorse, &Road::CloseWindow,
                                     &Road::Improve,      &Road::GoOn};
  EnterTownAsNewcomer(heroClass);
  GameOption::instance->isAutoQuestProcess = true;
  player = Client("Newbie").player;
  while (RealTime() < hours * 3600 && MainQuest()) {
    Pass(IsBusy() ? 2 : 0.5);
    Record();
    std::ranges::any_of(habits, [this](auto habit) { return (this->*habit)(); });
  }
}

const Road::Quest* Road::MainQuest() {
  const auto& quests = TableManager::instance->tableDataQuestMMO;
  const Quest* next = quests.GetData(eQuestIdTutorial::FIRST);
  while (next && practice::HasDone(Self(), next->questID)) next = quests.GetData(next->next_quest_id);
  return next;
}

void Road::Record() {
  const int level = Self().Level();
  if (reached.try_emplace(level, RealTime()).second) {
    if (quest) taps.erase(quest->questID);
    if (!folder.empty()) curve::SaveHeroes(curve::HeroFile(folder, heroClass, level), *player);
  }
  const Quest* now = MainQuest();
  constexpr double worthNoting = 30; // seconds
  const auto tracker = UI_WorldQuest_Manager::instance; // null in stages
  const auto isMain = [now](const auto& listed) { return now && listed->QuestID == now->questID; };
  const double untracked = RealTime() - trackedAt;
  if (!tracker || std::ranges::any_of(tracker->listQuestInfo, isMain)) {
    if (untracked > worthNoting) Note("saw no main quest in the tracker for {:.0f} s", untracked);
    trackedAt = RealTime();
  }
  longestUntracked = std::max(longestUntracked, untracked);
  if (now == quest) return;
  const double gap = RealTime() - std::exchange(questSince, RealTime());
  longestGap = std::max(longestGap, gap);
  fmt::print("{:>5}  level {:>2}  {:>3.0f} min  {:>2} defeats  {:<16} {}\n", Clock(RealTime()), level,
             gap / 60, defeats - std::exchange(defeatsBefore, defeats), ActiveScene(),
             now ? CommonMethod::GetQuestLocalText(now->localize_questtitle) : "the end");
  quest = now;
}

void Road::PrintSummary() const {
  for (const auto& [level, seconds] : reached) {
    if (level % 10 == 0) fmt::print("level {} after {}\n", level, Clock(seconds));
  }
  fmt::print("longest time without a new main quest: {:.0f} min; {} defeats, {} lost stages, {} days\n",
             longestGap / 60, defeats, lostStages, days);
  fmt::print("longest time without a main quest in the tracker: {:.0f} s\n", longestUntracked);
}

bool Road::FollowLesson() {
  if (!TutorialManager::IsRunning()) return false;
  const auto step = FindInScene<TouchStep>();
  if (!step || !step->Target()) return Touch({"UI_Tutorial/Camera/Descript/SpriteNext"}), true;
  const Vec2 pixel = step->Target()->OnScreen();
  for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
    PostInput(TouchEvent{0, phase, pixel});
    Frame();
  }
  return true;
}

bool Road::ReadTalk() {
  const bool talks = IsShown("UI_Conversation2");
  if (talks) Back();
  return talks;
}

// Agrees to everything but to what costs something, as reviving in a stage, and to hunt on for a quest that
// is done.
bool Road::AnswerQuestion() {
  if (IsShown("UI_Popup_TowButton_Cost")) return Back(), true;
  if (Touch({"UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK"})) return true;
  if (!IsShown("UI_TitlePopup_TwoButton/Frame")) return false;
  const std::string words = TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent");
  Note("is asked: {}", words);
  const bool isAboutHunt =
      words == Text("IDS_Quest_Message_GoHunt") || words == Text("IDS_Quest_Message_GoComplete");
  return Touch({isAboutHunt ? no : yes});
}

// On the story's map, plays the stage that the main quest asks for, after those before it. If he has no entry
// left, he comes back the next day. After a defeat, he strengthens his gear in the town first.
bool Road::PlayStory() {
  if (ActiveScene() != "StageSelectTemp4") return false;
  if (Touch({"UI_ScrollItemSelectGuardian"}))
    return Pass(0.5), Touch({"DecisionButton"}), true; // his partner
  if (wasBeaten) return Back(), true;
  const auto map = FindInScene<scStageUIMgr>();
  if (!map || Touch({"StartButton"})) return true;
  const practice::Entries& entries = practice::EntriesOf(*player, SingleDungeonType::STORY);
  const bool hasEntry = entries.freePlays + entries.tickets > 0;
  const bool isStory = QuestTitleType{quest->questType} == QuestTitleType::SINGLE_DUNGEON_GROW;
  const int wanted = isStory ? std::max(quest->exception_condition, firstStage) : 0;
  lastWon = practice::LastClearedStory(*player);
  if (hasEntry && std::cmp_less(lastWon, wanted)) {
    map->SelectStage(std::min(scStageUIMgr::GetPlayStage(E_ScenarioType::MAIN_SCENARIO), wanted), 0);
    return true;
  }
  if (!hasEntry) ++days, server.world.daysAhead += std::chrono::days(1);
  Back();
  return true;
}

bool Road::LeaveStage() {
  if (!ActiveScene().starts_with("Stage_")) return false;
  if (!Touch({"btn_02", "btn_01", "btn_03", "ExitButton", "btn_Exit"})) return true;
  const bool hasWon = practice::LastClearedStory(*player) > lastWon;
  Note("has {} the stage after {}", hasWon ? "won" : "lost", lastWon);
  lostStages += !hasWon;
  wasBeaten = !hasWon;
  taps.erase(quest->questID); // it leads to the next stage
  Pass(3);
  return true;
}

bool Road::Revive() {
  const auto hero = FieldHero();
  const bool isDead = hero && hero->IsDead();
  if (isDead && !std::exchange(lies, true)) {
    ++defeats;
    Note("falls in {}", ActiveScene());
  }
  lies = isDead;
  if (isDead) Touch({"btn_Exit"});
  return isDead;
}

bool Road::MayAdvance() {
  const auto* next = TableManager::instance->tableDataJobStep.GetData(Self().heroClass, Self().jobStep + 1);
  return next && next->unlockLevel <= Self().Level();
}

bool Road::AdvanceClass() {
  if (!IsShown("UI_UpgradeClass")) return false;
  if (Touch({"btn_OkButton", "ClassDescription/btn_UpgradeButton"})) return true;
  if (!MayAdvance() || !Touch({fmt::format("ClassIconGroup/IconStep_{}", Self().jobStep + 1)})) Back();
  return true;
}

bool Road::SummonHorse() {
  if (!IsShown("UI_Vehicle_CN")) return false;
  if (Self().mount != 0 || !Touch({"Buttons/btn_Summon", "Buttons/btn_Ride"})) Back();
  return true;
}

// Leaves a window time to hand in its quest, then presses its button and closes it.
bool Road::CloseWindow() {
  constexpr double patience = 12;
  if (!IsWindowOpen()) {
    noWindowAt = RealTime();
  } else if (RealTime() > noWindowAt + patience) {
    Touch({"QuestInfo/Frame/Buttons/btn_right", "btn_GachaCardSkip", "btn_GachaClose"});
    Pass(1);
    if (IsWindowOpen()) Back();
  }
  return IsWindowOpen();
}

// Improves the hero once for each level, whenever he is in the town.
bool Road::Improve() {
  if (ActiveScene() != town || !IsConnected() || !WorldHero() || WorldHero()->IsNavigation()) return false;
  if (std::exchange(improvedAt, Self().Level()) == Self().Level() && !wasBeaten) return false;
  PlacePoints();
  BuyPotions();
  WearTheBest();
  ImproveGear();
  if (MayAdvance()) Open(Page::ClassStep);
  Note("has a power of {}, and {} gold", practice::HeroStats(Self()).BattlePower(),
       Self().purse.Amount(WealthType::Gold));
  return true;
}

// Spends up to a quarter of his gold, and drinks the better potions that quests pay first.
void Road::BuyPotions() {
  constexpr std::uint32_t healing = 54001001, regeneration = 54001002;
  constexpr int wanted = 100, price = 50;
  const practice::Bag& bag = Self().bag;
  const int affordable = static_cast<int>(Self().purse.Amount(WealthType::Gold)) / 4 / price;
  if (const int count = std::min(wanted - bag.Count(healing), affordable); count > 0) {
    practice::Trade(server.world, Me(),
                    {.price = {practice::ItemAmount(WealthType::Gold, count * price)},
                     .goods = {practice::ItemAmount(healing, count)}});
  }
  Request_QuickSlot_Change slot(LOBBY_CM_HERO_QUICKSLOTCHANGE);
  slot.itemID = bag.Count(regeneration) > 0 ? regeneration : healing;
  if (!bag.quickSlots.contains(0) || bag.quickSlots.at(0) != slot.itemID) Ask(slot);
}

// Feeds spare pieces to what he wears, enchants that, and sells the rest. He goes as far as `OrdinaryHero`,
// but doesn't risk a piece.
void Road::ImproveGear() {
  const int refined = std::max(Self().Level() - 10, 0) * 5 / 4;
  for (const ItemKind kind : {ItemKind::WEAPON, ItemKind::ARMOR, ItemKind::HEAD}) {
    Feed(kind, 1 + refined / 5);
    Enchant(kind, std::min(refined / 10, safeSteps), false);
  }
  if (std::exchange(wasBeaten, false)) Strengthen();
  Request_Inven_Equip_SellItem sale(CM_INVEN_EQUIP_SELLITEM);
  sale.item_list = SparePieces();
  if (!sale.item_list.empty()) Ask(sale);
}

// If he has been idle for a while, taps the main quest. If that didn't help or needs a higher level, he does
// the side quests that are hunts, and then hunts for a level.
bool Road::GoOn() {
  constexpr double patience = 12;
  constexpr int tries = 3;
  if (!IsConnected()) return busyAt = RealTime(), false;
  const auto hero = FieldHero();
  hunts &= hero != nullptr;
  const bool hasPotions = Self().bag.quickSlots.contains(0);
  if (hunts && (Self().Level() > improvedAt || !hasPotions)) return GoToTown(), true;
  if (IsBusy()) busyAt = RealTime();
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (!tracker || RealTime() < busyAt + patience) return false;
  busyAt = RealTime();
  const auto next = std::ranges::find_if(tracker->listQuestInfo, [this](const auto& listed) {
    const bool isMain = listed->QuestID == quest->questID;
    return (isMain || IsHunt(*listed)) && taps[listed->QuestID] < (isMain ? tries : 1);
  });
  if (next == tracker->listQuestInfo.end()) return hasPotions ? Hunt() : GoToTown(), true;
  const std::int32_t id = (*next)->QuestID;
  ++taps[id];
  Note("taps the quest {}", id);
  tracker->Exception_QuestSlot_Click(id);
  return true;
}

// Goes to the town for new potions. The server brings him there.
void Road::GoToTown() {
  hunts = false;
  improvedAt = 0;
  practice::SendRegionWarp(server.world, Me(), townRegion, practice::StartOf(townRegion));
  Pass(5);
}

// Hunts on AUTO among the strongest monsters up to his level that live in packs. The server brings him there.
void Road::Hunt() {
  constexpr int pack = 6;
  constexpr std::array grounds{meadow, shore, hill, 4001, 4002, 4003};
  using Spawns = std::vector<const TableDataWorldMapRP*>;
  std::map<std::pair<int, std::int32_t>, Spawns> packs; // by level and region
  for (const auto* spawn : practice::spawnTable->GetDatas()) {
    const auto* monster = practice::monsterTable->GetData(spawn->monsterID);
    if (monster->level <= Self().Level() && std::ranges::count(grounds, spawn->regionCode) > 0)
      packs[{monster->level, spawn->regionCode}].push_back(spawn);
  }
  std::erase_if(packs, [](const auto& entry) { return entry.second.size() < pack; });
  const auto& [where, spawns] = *packs.rbegin();
  Note("hunts monsters of level {} in {}", where.first, where.second);
  const vector2 place{static_cast<float>(spawns[0]->respawnX), static_cast<float>(spawns[0]->respawnZ)};
  practice::SendRegionWarp(server.world, Me(), where.second, place);
  hunts = Within(30, [] { return FieldHero() != nullptr; }, 0.1);
  Pass(3);
  Touch({"UI_InGameAction/Auto"});
}

} // namespace

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  if (count < 4) {
    fmt::print("road CLASS SEED HOURS [FOLDER], for example: road 2 1 5\n");
    return 2;
  }
  std::setvbuf(stdout, nullptr, _IOLBF, 0); // shows each line at once, also in a file
  SetAssetFolders({ASSETS, "bundles"});
  Road road(std::atoi(words[1]), count > 4 ? words[4] : "");
  SeedRandom(static_cast<std::uint64_t>(std::atoi(words[2])));
  road.Play(std::atof(words[3]));
  road.PrintSummary();
  return 0;
}
