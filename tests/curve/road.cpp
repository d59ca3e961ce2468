// Plays a new hero through the main quests, some 100 times faster than real time. He does what an ordinary
// player does: he follows automatic quests, fights on AUTO, and improves his hero in the town. Prints a line
// for each new main quest, and at the end when he has reached which level. Built on request, with
// optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run road
//   build/run/tests/road 2 1 5     class (0 to 3, in the order of their cards), seed, hours of play
//   build/run/tests/road 2 1 8 /tmp/heroes     also saves his heroes at each level, for `advised`
//   ROAD_DIARY=1 build/run/tests/road 2 1 5     also prints what he does
//   ROAD_EAGER=1 build/run/tests/road 2 1 5     spends all gold on equipment of the next grade
//   ROAD_CARELESS=1 build/run/tests/road 2 1 5     only taps what the game marks
//   ROAD_FIRST=30 build/run/tests/road 2 1 5     plays a second hero, after a first one of that level
// The last lines list what he gained in an hour, by tens of levels, and in eager plays what he wanted.
#include "core/settings/game_option.h"
#include "curve/keeper.h"
#include "curve/saved_heroes.h"
#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "features/quest/quest_nodes.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/touch_step.h"
#include "features/tutorial/tutorial_manager.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "practice/single/single_play.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/inventory.h"
#include "protocol/items/item_making.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "world/hero/errands.h"
#include "world/hero/world_hero.h"
#include "world/messages/receivers.h"

namespace {

constexpr std::string_view town = "Level_ComLobby_A";
constexpr std::int32_t firstStage = 101;

std::string Clock(double seconds) {
  const int minutes = static_cast<int>(seconds / 60);
  return fmt::format("{}:{:02}", minutes / 60, minutes % 60);
}

// The hero's gains between two levels, without what he has bought.
struct Income {
  double seconds = 0;
  std::map<std::string, std::uint64_t> amounts;
};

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

  void ChangeFrom(int firstLevel);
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
  bool PlayTrial();
  bool LeaveStage();
  bool Revive();
  bool AdvanceClass();
  bool SummonHorse();
  bool CloseWindow();
  bool TakeOffers();
  bool Improve();
  bool GoOn();

  bool MayAdvance();
  void BuyPotions();
  void ImproveGear();
  void CountIncome(bool isEarned = true);
  using Recipe = TableDataNormal_MakeItem;
  static const Recipe* RecipeFor(std::int32_t item, std::int32_t material = 0);
  static double PriceOf(std::int32_t item);
  static double PriceOf(const Recipe& recipe);
  bool Obtain(std::int32_t item, int count);
  void Make(const Recipe& recipe, const std::vector<std::uint64_t>& pieces, bool isProtected);
  void BuyBetterGear();
  bool Raise(ItemKind kind);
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
  double usefulAt = 0; // when he last did anything but hunt on AUTO for no quest
  int improvedAt = 0; // level
  double restsSince = 0; // when a careless player last began to wait for a new quest
  bool isInTrial = false;
  int trialsTried = 0; // since he last came into the lobby of the trials
  std::uint32_t lastWon = 0; // stage of the story
  std::map<int, Income> incomes; // by tens of levels
  std::map<std::string, std::uint64_t> held; // amounts at the last count
  std::uint64_t lastPiece = 0; // highest id of a piece so far
  double countedAt = 0;
  bool isEager = Setting("ROAD_EAGER", 0) != 0;
  bool isCareless = Setting("ROAD_CARELESS", 0) != 0;
};

void Road::Play(double hours) {
  static constexpr std::array habits{&Road::FollowLesson, &Road::ReadTalk,     &Road::AnswerQuestion,
                                     &Road::PlayStory,    &Road::PlayTrial,    &Road::LeaveStage,
                                     &Road::Revive,       &Road::AdvanceClass, &Road::SummonHorse,
                                     &Road::CloseWindow,  &Road::Improve,      &Road::GoOn};
  const int firstLevel = Setting("ROAD_FIRST", 0);
  EnterTownAsNewcomer(firstLevel > 0 ? (heroClass + 1) % 4 : heroClass);
  player = Client("Newbie").player;
  if (firstLevel > 0) ChangeFrom(firstLevel);
  GameOption::instance->isAutoQuestProcess = true;
  while (RealTime() < hours * 3600 && MainQuest()) {
    Pass(IsBusy() ? 2 : 0.5);
    Record();
    std::ranges::any_of(habits, [this](auto habit) { return (this->*habit)(); });
  }
}

// Lets the first hero use up what all heroes of the account share, and goes on with the one to play.
void Road::ChangeFrom(int firstLevel) {
  using enum SingleDungeonType;
  Self().totalExp = practice::ExpOfLevel(firstLevel);
  practice::ClearStages(*player, firstLevel);
  for (const auto content : {STORY, TRIALTOWER, SEALSTONE, HEROCOMBAT, DAYDUNGEON})
    practice::EntriesOf(*player, content).freePlays = 0;
  Pass(2);
  RunMenuEntry(eEventDelegate::CHARACTER_CHANGE);
  TapWhenShown(fmt::format("Classes/Class{}", heroClass));
  TapWhenShown("Btn_Select");
  AwaitTown();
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
  CountIncome();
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
  for (const auto& [tens, income] : incomes) {
    fmt::print("levels {} to {}, in an hour:", tens * 10, tens * 10 + 9);
    for (const auto& [name, amount] : income.amounts)
      fmt::print(" {} {:.0f}", name, static_cast<double>(amount) * 3600 / std::max(income.seconds, 1.0));
    fmt::print("\n");
  }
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
  if (Touch({"UI_Popup_TowButton_Cost/Frame/CancelButton"})) return true;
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
  if (wasBeaten && !isCareless) return Back(), true;
  const auto map = FindInScene<scStageUIMgr>();
  const bool hasPartner = SingleDungeonData::instance().subCharacter_idx != 0;
  if (!map || Touch({hasPartner ? "StartButton" : "Character_02"})) return true;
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

// Plays the trial that a side quest asks for.
bool Road::PlayTrial() {
  constexpr int most = 5;
  if (ActiveScene() != "WayOfAsceticism") return false;
  isInTrial = true;
  if (Touch({"UI_ScrollItemSelectGuardian"})) return Pass(0.5), Touch({"DecisionButton"}), true;
  if (trialsTried++ >= most || !Touch({"Stage/StartButton"})) trialsTried = 0, Back();
  return true;
}

bool Road::LeaveStage() {
  if (!IsInFightAlone()) return false;
  if (!Touch({"btn_02", "btn_01", "btn_03", "ExitButton", "btn_Exit"})) return true;
  if (std::exchange(isInTrial, false)) return Pass(3), true;
  const bool hasWon = practice::LastClearedStory(*player) > lastWon;
  Note("has {} the stage after {}", hasWon ? "won" : "lost", lastWon);
  lostStages += !hasWon;
  wasBeaten = !hasWon;
  taps.erase(quest->questID); // the next tap leads to another stage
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
  const bool hasRisen = !isDead && std::exchange(lies, false);
  if (hasRisen && !isCareless) WearTheBest(); // the first advice after a fall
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

// Follows the signs for a new level, as a careless player does: wears the best equipment, and spends the free
// points on the stat with the hint.
bool Road::TakeOffers() {
  if (ActiveScene() != town || !IsConnected() || !WorldHero() || WorldHero()->IsNavigation()) return false;
  if (std::exchange(improvedAt, Self().Level()) == Self().Level()) return false;
  WearTheBest();
  Open(Page::Bag);
  Pass(2);
  Touch({"Btn_Status"});
  Pass(1);
  const Ref<SceneObject> hint = FindShown("lb_suggest");
  for (auto left = practice::EarnedStatPoints(Self()) - practice::PlacedStatPoints(Self()); hint && left > 0;
       --left)
    Touch({hint->Parent()->Path() + "/btn_plus"});
  Touch({"MainStatus/Btn_ReinforceStatus"});
  Pass(1);
  CloseUIAll();
  return true;
}

// Improves the hero once for each level, whenever he is in the town.
bool Road::Improve() {
  if (isCareless) return TakeOffers();
  if (ActiveScene() != town || !IsConnected() || !WorldHero() || WorldHero()->IsNavigation()) return false;
  if (std::exchange(improvedAt, Self().Level()) == Self().Level() && !wasBeaten) return false;
  PlacePoints();
  if (!IsConnected()) return true; // the hero has left the town meanwhile
  BuyPotions();
  WearTheBest();
  ImproveGear();
  if (isEager) BuyBetterGear();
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
    CountIncome(false);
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

// Adds what he has gained since the last count. Leaves out what he has bought or made.
void Road::CountIncome(bool isEarned) {
  constexpr std::pair<std::string_view, std::int32_t> listed[] = {
      {"ore", 52001001},     {"leather", 52001002},    {"herbs", 52001003},   {"dust", 52001004},
      {"enchant", 53001001}, {"protection", 53001002}, {"fortune", 53001003}, {"guard", 53001004},
      {"stones1", 41001001}, {"stones2", 41002001},    {"stones3", 41003001}};
  const practice::Hero& hero = Self();
  std::map<std::string, std::uint64_t> now{{"gold", hero.purse.Amount(WealthType::Gold)},
                                           {"green", hero.purse.Amount(WealthType::Crystal)},
                                           {"red", hero.purse.Amount(WealthType::Cash)}};
  for (const auto& [name, item] : listed)
    now[std::string(name)] = static_cast<std::uint64_t>(hero.bag.Count(static_cast<std::uint32_t>(item)));
  std::uint64_t found = 0;
  for (const auto& [id, piece] : hero.bag.pieces) found += id > lastPiece;
  if (!hero.bag.pieces.empty()) lastPiece = std::max(lastPiece, hero.bag.pieces.rbegin()->first);
  Income& income = incomes[hero.Level() / 10];
  income.seconds += RealTime() - std::exchange(countedAt, RealTime());
  if (isEarned && !held.empty()) {
    for (const auto& [name, amount] : now) income.amounts[name] += amount - std::min(amount, held[name]);
    income.amounts["equipment"] += found;
  }
  held = std::move(now);
}

// Returns a recipe for the item, out of this material if it isn't 0. Returns null if there is none.
const Road::Recipe* Road::RecipeFor(std::int32_t item, std::int32_t material) {
  for (const Recipe* recipe : TableManager::instance->tableDataNormalMakeItem.GetDatas()) {
    const bool isMeant = material != 0 ? recipe->Material_idx[0] == material : recipe->Item_Idx == item;
    if (isMeant && recipe->OnOff != 0) return recipe;
  }
  return nullptr;
}

const practice::Ware* WareFor(std::int32_t item) {
  for (const std::uint16_t category : {10, 14}) {
    for (const practice::Ware* ware : practice::WaresOf(category)) {
      if (ware->item == item && ware->count == 0 && WealthType{ware->price.id} == WealthType::Gold)
        return ware;
    }
  }
  return nullptr;
}

double Road::PriceOf(std::int32_t item) {
  if (const auto* ware = WareFor(item)) return static_cast<double>(ware->price.count);
  const Recipe* recipe = RecipeFor(item);
  return recipe ? PriceOf(*recipe) * practice::certain / recipe->Success_Rate / recipe->Item_Value : 0;
}

// Returns what one try costs, without the piece of equipment that the recipe asks for.
double Road::PriceOf(const Recipe& recipe) {
  double price = recipe.Cost_Value;
  for (std::size_t i = 0; i < recipe.Material_idx.size(); ++i) {
    if (recipe.Material_idx[i] != 0 && practice::Bag::IsStacked(recipe.Material_idx[i]))
      price += recipe.Material_value[i] * PriceOf(recipe.Material_idx[i]);
  }
  return price;
}

// Buys or makes what is missing. Returns false if he can't pay it.
bool Road::Obtain(std::int32_t item, int count) {
  const auto id = static_cast<std::uint32_t>(item);
  const auto missing = [&] { return count - Self().bag.Count(id); };
  if (const auto* ware = WareFor(item); ware && missing() > 0) {
    const std::uint64_t price = ware->price.count * static_cast<std::uint64_t>(missing());
    if (!practice::Trade(server.world, Me(),
                         {.price = {practice::ItemAmount(WealthType::Gold, price)},
                          .goods = {practice::ItemAmount(id, static_cast<std::uint64_t>(missing()))}}))
      return false;
  }
  const Recipe* recipe = RecipeFor(item);
  for (int tries = 0; recipe && missing() > 0 && tries < 3 * count; ++tries) Make(*recipe, {}, false);
  CountIncome(false);
  return missing() <= 0;
}

void Road::Make(const Recipe& recipe, const std::vector<std::uint64_t>& pieces, bool isProtected) {
  for (std::size_t i = 0; i < recipe.Material_idx.size(); ++i) {
    const std::int32_t material = recipe.Material_idx[i];
    if (material != 0 && practice::Bag::IsStacked(material) && !Obtain(material, recipe.Material_value[i]))
      return;
  }
  if (isProtected && !Obtain(recipe.protect_ItemId, 1)) return;
  Request_MakeItem request(CM_MAKE_ITEM);
  request.m_nID = static_cast<std::uint32_t>(recipe.reference_id);
  request.m_nValue = 1;
  request.m_nUseProtectItem = isProtected;
  request.selectedEquipItems = pieces;
  Ask(request);
  CountIncome(false);
}

// Buys the next grade of whatever he wears, the weapon first, as long as he can pay a try.
void Road::BuyBetterGear() {
  for (const ItemKind kind :
       {ItemKind::WEAPON, ItemKind::ARMOR, ItemKind::HEAD, ItemKind::RING, ItemKind::NECKACE}) {
    while (Raise(kind)) {
    }
  }
}

// Tries to make the next grade of the piece. Returns false if he can't wear it yet, or can't pay it.
bool Road::Raise(ItemKind kind) {
  constexpr std::uint32_t enchantScroll = 53001001;
  const practice::Bag& bag = Self().bag;
  const CSPACKET_EQUIPITEMINFO worn = bag.WornOn(kind);
  const Recipe* recipe = worn.itemID != 0 ? RecipeFor(0, static_cast<std::int32_t>(worn.itemID)) : nullptr;
  const auto* product = recipe ? practice::equipmentTable->GetData(recipe->Item_Idx) : nullptr;
  if (!product || product->item_equiplevel > Self().Level()) return false;
  const int steps = std::max(recipe->Material_UpValue[0] - worn.enchant_level, 0);
  const double price = PriceOf(*recipe) + PriceOf(recipe->protect_ItemId) + steps * PriceOf(enchantScroll);
  const auto gold = static_cast<double>(Self().purse.Amount(WealthType::Gold));
  if (gold < price) {
    fmt::print("       level {}, with {:.0f} gold: wants {}, {:.0f} a try at {} %\n", Self().Level(), gold,
               product->name_eng, price, recipe->Success_Rate / 100);
    return false;
  }
  while (bag.WornOn(kind).enchant_level < recipe->Material_UpValue[0]) {
    if (!bag.pieces.contains(worn.uniqueID) || !Obtain(enchantScroll, 1)) return false;
    Request_Inven_Equip_Enchant enchant(CM_INVEN_EQUIP_ENCHANT);
    enchant.info.item_DB_index = worn.uniqueID;
    enchant.info.resource_item_id[0] = enchantScroll;
    Ask(enchant);
  }
  Request_EquipItem_UnEquip off(CM_EQUIPITEM_UNEQUIP);
  off.info = {bag.chosenSet, static_cast<std::uint8_t>(kind)};
  Ask(off);
  Make(*recipe, {worn.uniqueID}, true);
  const bool hasMade = !bag.pieces.contains(worn.uniqueID);
  if (hasMade) fmt::print("       level {}: has made {}\n", Self().Level(), product->name_eng);
  Request_Equip_Equip on(CM_INVEN_EQUIP_EQUIP);
  on.info = {hasMade ? bag.pieces.rbegin()->first : worn.uniqueID, bag.chosenSet,
             static_cast<std::uint8_t>(kind)};
  Ask(on);
  return true;
}

// If he has been idle for a while, taps the main quest. If that didn't help or needs a higher level, he does
// the side quests that are hunts, and then hunts for a level or until the next main quest opens.
bool Road::GoOn() {
  constexpr double patience = 12;
  constexpr int tries = 3;
  if (!IsConnected()) return busyAt = RealTime(), false;
  const auto hero = FieldHero();
  hunts &= hero != nullptr;
  const bool hasPotions = Self().bag.quickSlots.contains(0);
  if (!isCareless && hunts && (Self().Level() > improvedAt || !hasPotions)) return GoToTown(), true;
  // After the last job of his scrolls, the hero stays on AUTO although he follows no quest. The game soon
  // tells the player so, who then sends the hero to stronger monsters.
  constexpr double secondsToHint = 50;
  const bool huntsForQuest = UserInfo::instance().GetCurrentQuestID() > 0;
  if (hunts || huntsForQuest || !hero || !hero->IsAuto()) usefulAt = RealTime();
  if (!isCareless && RealTime() > usefulAt + secondsToHint) return Hunt(), true;
  if (IsBusy()) busyAt = RealTime();
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (!tracker) return false;
  const auto isMainQuest = [this](const auto& listed) { return listed->QuestID == quest->questID; };
  const bool isNew =
      hunts && taps[quest->questID] == 0 && std::ranges::any_of(tracker->listQuestInfo, isMainQuest);
  if (!isNew && RealTime() < busyAt + patience) return false;
  busyAt = RealTime();
  const auto next = std::ranges::find_if(tracker->listQuestInfo, [this](const auto& listed) {
    const bool isMain = listed->QuestID == quest->questID;
    return (isMain || IsHunt(*listed)) && taps[listed->QuestID] < (isMain ? tries : 1);
  });
  if (next == tracker->listQuestInfo.end()) {
    if (!isCareless) return hasPotions ? Hunt() : GoToTown(), true;
    // Pause, then try the same quests again.
    constexpr double pause = 600;
    if (RealTime() > restsSince + pause) taps.clear(), restsSince = RealTime();
    return false;
  }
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
  curve::Begin(count, words);
  if (count < 4) {
    fmt::print("road CLASS SEED HOURS [FOLDER], for example: road 2 1 5\n");
    return 2;
  }
  Road road(std::atoi(words[1]), count > 4 ? words[4] : "");
  SeedRandom(static_cast<std::uint64_t>(std::atoi(words[2])));
  road.Play(std::atof(words[3]));
  road.PrintSummary();
  return 0;
}
