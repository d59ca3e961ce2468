// Packages of missions. After the purchase, the player gets rewards by mail for what he does.
#include <algorithm>

#include "practice/shop/shop.h"
#include "practice/world/hero/best_hero.h"
#include "practice/world/mail.h"
#include "practice/world/quests/quests.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint8_t missionMail = 35;
constexpr std::uint16_t missionCategory = 100;
constexpr std::int32_t noReward = -1;

// Decides what a mission's target means: the day counted from the purchase, the level to reach,
// the id of a quest, or the number of deeds.
enum class Task { Days, Level, Quest, Deeds };

struct Mission {
  std::uint16_t target = 0;
  ItemAmount reward;
};

// The ids of a package's missions follow its own id.
struct MissionPackage {
  // A package 2000 with five missions uses 2001 to 2005 for them, so the ids of other packages
  // must lie outside that range.
  std::uint32_t id = 0;
  std::uint16_t type = 0; // way in which the client lists the missions
  Task task{};
  // For quests, the mission's number is appended, as in IDS_Shop_Mission_Quest_1. Other tasks use
  // the same text for all their missions.
  std::string text{}; // text of each mission
  std::vector<Mission> missions{};
  // The player claims it with the package's own id in place of a mission's id.
  std::optional<ItemAmount> last{}; // reward when all missions are done
  // Kinds of deeds that count, for Task::Deeds. A deed of any of these kinds advances all missions
  // of the package.
  std::vector<QuestTitleType> deeds{};
  bool isDaily = false; // true if it can be bought again on the next day
};

constexpr std::int32_t gradeBlessing = 54004003;

// Keep the id of the first package, because the client's advertisements refer to it.
const std::vector<MissionPackage>& Packages() {
  using enum QuestTitleType;
  // The list is built on the first call and never changes afterwards, so pointers to its packages
  // stay valid while the program runs.
  static const std::vector<MissionPackage> packages{
      {.id = 100000,
       .type = 1,
       .task = Task::Days,
       .missions = {{1, Crystal(50)},
                    {2, ItemAmount(potion, 20)},
                    {3, Crystal(80)},
                    {4, ItemAmount(scroll, 5)},
                    {5, Crystal(100)},
                    {6, ItemAmount(tonic, 3)},
                    {7, Crystal(300)}}},
      {.id = 2000,
       .type = 2,
       .task = Task::Level,
       .text = "IDS_Shop_Mission_Level",
       .missions = {{5, Crystal(30)},
                    {10, ItemAmount(potion, 30)},
                    {20, Crystal(80)},
                    {30, ItemAmount(scroll, 10)},
                    {50, Crystal(500)}}},
      {.id = 3000,
       .type = 3,
       .task = Task::Deeds,
       .text = "IDS_Shop_Mission_Hunt",
       .missions = {{5, Gold(5000)}, {20, ItemAmount(potion, 20)}, {50, Crystal(60)}, {100, Crystal(120)}},
       .last = ItemAmount(supplyBox, 3),
       .deeds = {MONSTER},
       .isDaily = true},
      {.id = 4000,
       .type = 4,
       .task = Task::Quest,
       .text = "IDS_Shop_Mission_Quest",
       .missions = {{11002, Gold(3000)},
                    {11004, Crystal(30)},
                    {11006, ItemAmount(scroll, 5)},
                    {11009, Crystal(200)}}},
      {.id = 5000,
       .type = 5,
       .task = Task::Deeds,
       .text = "IDS_Shop_Mission_Arena",
       .missions = {{1, Gold(5000)}, {3, Crystal(40)}, {5, Crystal(80)}},
       .deeds = {SINGLE_DUNGEON_COMBAT}},
      {.id = 6000,
       .type = 6,
       .task = Task::Deeds,
       .text = "IDS_Shop_Mission_Gather",
       .missions = {{3, Gold(2000)},
                    {6, ItemAmount(potion, 10)},
                    {10, Gold(5000)},
                    {15, ItemAmount(tonic, 1)},
                    {20, Crystal(40)},
                    {30, Crystal(80)}},
       .deeds = {GATHERING}},
      {.id = 7000,
       .type = 7,
       .task = Task::Deeds,
       .text = "IDS_Shop_Mission_Dungeon",
       .missions = {{1, Gold(5000)}, {3, ItemAmount(scroll, 3)}, {7, Crystal(100)}},
       .last = ItemAmount(soulStone, 2),
       .deeds = {SINGLE_DUNGEON_GROW, SINGLE_DUNGEON_WEEK, SINGLE_DUNGEON_ENDLESS, SINGLE_DUNGEON_MEMORY}}};
  return packages;
}

// Returns null for an unknown id. This includes 0, the id that wares without missions have.
const MissionPackage* FindPackage(std::uint32_t id) {
  const auto found = std::ranges::find(Packages(), id, &MissionPackage::id);
  return found == Packages().end() ? nullptr : &*found;
}

// `missions` is the id of a package above and must exist there, because Begin uses the package
// that it finds without a check. Ids of wares and of missions are separate: 100001 is the first
// pass here, but also the first mission of package 100000.
const Shelf passes({
    {.id = 100001,
     .category = missionCategory,
     .won = 3900,
     .tag = 3,
     .name = "IDS_Shop_Pass_1",
     .text = "IDS_Shop_Pass_1_Desc",
     .icon = "shop/pass_1",
     .ground = "Texture/Passes/pass_1",
     .missions = 100000},
    {.id = 100002,
     .category = missionCategory,
     .price = Crystal(300),
     .name = "IDS_Shop_Pass_2",
     .text = "IDS_Shop_Pass_2_Desc",
     .icon = "shop/pass_2",
     .ground = "Texture/Passes/pass_2",
     .missions = 2000},
    {.id = 100003,
     .category = missionCategory,
     .price = Crystal(100),
     .popular = 3,
     .name = "IDS_Shop_Pass_3",
     .text = "IDS_Shop_Pass_3_Desc",
     .icon = "shop/pass_3",
     .ground = "Texture/Passes/pass_3",
     .missions = 3000},
    {.id = 100004,
     .category = missionCategory,
     .price = Crystal(200),
     .name = "IDS_Shop_Pass_4",
     .text = "IDS_Shop_Pass_4_Desc",
     .icon = "shop/pass_4",
     .ground = "Texture/Passes/pass_4",
     .contents = {ItemAmount(gradeBlessing, 5)},
     .missions = 4000},
    {.id = 100005,
     .category = missionCategory,
     .price = Gold(20'000),
     .name = "IDS_Shop_Pass_5",
     .text = "IDS_Shop_Pass_5_Desc",
     .icon = "shop/pass_5",
     .ground = "Texture/Passes/pass_5",
     .missions = 5000},
    {.id = 100006,
     .category = missionCategory,
     .price = Gold(10'000),
     .name = "IDS_Shop_Pass_6",
     .text = "IDS_Shop_Pass_6_Desc",
     .icon = "shop/pass_6",
     .ground = "Texture/Passes/pass_6",
     .contents = {ItemAmount(tonic, 2)},
     .missions = 6000},
    {.id = 100007,
     .category = missionCategory,
     .price = Crystal(150),
     .name = "IDS_Shop_Pass_7",
     .text = "IDS_Shop_Pass_7_Desc",
     .icon = "shop/pass_7",
     .ground = "Texture/Passes/pass_7",
     .missions = 7000},
});

// A package that a player has bought.
struct Run {
  struct Progress {
    std::uint32_t value = 0;
    // `isPaid` means that the reward was posted, not just that the target was reached. `isSent`
    // means that the player was notified; Remind clears it.
    bool isPaid = false, isSent = false;
    std::uint64_t changed = 0; // seconds since 1970, as are the times below
    void Layout(StateCodec& io) { io(value, isPaid, isSent, changed); }
  };
  // `ware` is null if the package is no longer sold.
  void Layout(StateCodec& io) {
    // Pointers can't be saved, so the ware's id is saved in their place, and both pointers are
    // looked up again from it.
    std::uint32_t id = ware ? ware->id : 0;
    io(index, id, bought, completed, isDone, missions);
    ware = FindWare(id);
    package = ware ? FindPackage(ware->missions) : nullptr;
    // Keeps one progress for each mission of the package, even if the package has changed since
    // the state was saved. New missions begin at 0 and surplus ones are dropped. Other methods
    // rely on this when they use one index for both lists.
    if (package) missions.resize(package->missions.size());
  }

  // Identifies the purchase. The client sends it back when it claims a reward.
  std::uint64_t index = 0;
  // Compared by address to find the run of a ware, so wares must not move in memory.
  const Ware* ware = nullptr;
  const MissionPackage* package = nullptr;
  std::uint64_t bought = 0, completed = 0; // `completed` is 0 until all missions are reached
  bool isDone = false; // true if the last reward was given, too
  bool isLastSent = false; // true if the player was notified that the last reward is waiting
  std::vector<Progress> missions{};

  // Counts claimed missions. Missions that are reached but not claimed yet aren't included.
  std::uint16_t PaidMissions() const {
    return static_cast<std::uint16_t>(std::ranges::count(missions, true, &Progress::isPaid));
  }
};

struct Runs {
  static constexpr std::string_view savedAs = "mission packages";
  void Layout(StateCodec& io) {
    io(lastIndex, all);
    // Drops purchases whose ware or package no longer exists. All other methods can therefore use
    // `ware` and `package` of a run without a null check.
    std::erase_if(all, [](const Run& run) { return !run.package; });
  }

  // Saved with the runs and only ever increased, so a new purchase doesn't get the index of an
  // erased one.
  std::uint64_t lastIndex = 0;
  std::vector<Run> all; // only the newest purchase of each package
};

// The current value is the number of paid missions: if three of five are reached and two are
// claimed, the client gets 2 of 5.
CSPACKET_SHOPPACKAGEINFO RecordOf(const Run& run) {
  CSPACKET_SHOPPACKAGEINFO record;
  record.nPackageIdx = run.index;
  record.nPackageId = run.ware->id;
  record.nMaxValue = static_cast<std::uint16_t>(run.missions.size());
  record.nCurValue = run.PaidMissions();
  record.nIsGetReward = run.isDone;
  record.nBuyDate = run.bought;
  record.nCompleteDate = run.completed;
  return record;
}

// `mission` is a position that begins at 0, whereas ids begin after the package's id: position 1
// in package 3000 gives 3002.
CSPACKET_SHOPMISSIONINFO RecordOf(const Run& run, std::size_t mission) {
  const Run::Progress& progress = run.missions[mission];
  CSPACKET_SHOPMISSIONINFO record;
  record.nPackageIdx = run.index;
  record.nMissonId = run.package->id + static_cast<std::uint32_t>(mission) + 1;
  record.nMissionValue = progress.value;
  record.nIsComplete = progress.isPaid;
  record.nUpdateDate = progress.changed;
  return record;
}

// Makes the row of a package as well as that of a mission. Without a reward, the type is -1, and
// item and count are 0.
CSPACKET_SHOP_TBL_MISSIONPACKAGE RowOf(std::uint32_t id, const std::optional<ItemAmount>& reward) {
  CSPACKET_SHOP_TBL_MISSIONPACKAGE row;
  row.m_nMissionPackageId = id;
  row.m_nRewardType = {reward ? ProductTypeOf(reward->id) : noReward};
  row.m_nRewardItemID = {reward ? static_cast<std::uint32_t>(reward->id) : 0};
  row.m_nRewardCount = {reward ? static_cast<std::uint32_t>(reward->count) : 0};
  return row;
}

void ListPackages(Receive_Shop_All_Infos& catalogue) {
  catalogue.MAX_MISSION_PACKAGE_REWARD_COUNT = 1;
  // Needs the goods to be in the catalogue already. Goods without missions find no package and
  // keep their value.
  for (auto& goods : catalogue.listPackageGoods) {
    if (const MissionPackage* package = FindPackage(goods.m_nMission_Package_Id))
      goods.m_nRepurchaseType = package->isDaily;
  }
  // Each package gives a header row with its own id and last reward, followed by a row for each
  // mission. The header of package 3000 refers to missions 3001 to 3004.
  for (const MissionPackage& package : Packages()) {
    auto& header = catalogue.listMissionPackage.emplace_back(RowOf(package.id, package.last));
    header.m_nPackageType = package.type;
    header.m_nMissionMinId = package.id + 1;
    header.m_nMissionMaxId = package.id + static_cast<std::uint32_t>(package.missions.size());
    // The type also selects the name, so it must match the number in the text id of the pass: type
    // 3 gives IDS_Shop_Pass_3.
    header.m_wstrKorName = fmt::format("IDS_Shop_Pass_{}", package.type);
    // The number is used for the id before it is increased, so the first mission of package 4000
    // has id 4001 and number 1.
    for (std::uint16_t number = 1; const Mission& mission : package.missions) {
      auto& row = catalogue.listMissionPackage.emplace_back(RowOf(package.id + number, mission.reward));
      row.m_nMissionNum = number++;
      row.m_nClearValue = mission.target;
      row.m_wstrKorName = row.m_strReward_Mail_Title =
          package.task == Task::Quest ? fmt::format("{}_{}", package.text, row.m_nMissionNum) : package.text;
    }
  }
}

// Compares calendar days rather than a span of 24 hours, so a package completed shortly before the
// day changes can be bought again soon after. All rewards must have been claimed first, including
// the last one.
bool CanBeBoughtAgain(const WorldService& world, const Run& run) {
  return run.isDone && run.package->isDaily && world.SecondsSince1970() / day > run.completed / day;
}

// Returns the progress of a mission, which is never above its target. A result equal to the target
// means that the mission is reached.
std::uint32_t Reached(const WorldService& world, Player& player, const Run& run, std::size_t number) {
  const std::uint32_t target = run.package->missions[number].target;
  switch (run.package->task) {
    case Task::Days:
      // The day of the purchase counts as day 1. For target 3, the mission is reached two days
      // after the purchase, since 2 + 1 >= 3.
      return world.Today() - DayOf(world, run.bought) + std::chrono::days(1) >= std::chrono::days(target)
                 ? target
                 : 0;
    case Task::Level:
      // Capped, because ClaimMission tests for equality: level 27 counts as 20 for target 20.
      return std::min<std::uint32_t>(HighestLevel(player), target);
    case Task::Quest:
      // There is no partial progress for quests. A hero scores the full target if he has done the
      // quest, and otherwise 0.
      return BestScore(player, [target](Hero& hero) {
        return HasDone(hero, static_cast<std::int32_t>(target)) ? target : 0;
      });
    case Task::Deeds:
      // HandleDeed has already counted and capped this value.
      return run.missions[number].value;
  }
  return 0;
}

// Records when the last mission is reached. A daily package is on sale again on the day after that, even if
// the player claims his rewards later.
void NoteCompletion(const WorldService& world, Run& run) {
  // Keeps the first moment of completion, from which CanBeBoughtAgain counts the next day.
  if (run.completed != 0) return;
  for (std::size_t number = 0; number < run.missions.size(); ++number) {
    const Run::Progress& progress = run.missions[number];
    // A paid mission counts whatever its stored value is, because ClaimMission tests a fresh value
    // without storing it.
    if (!progress.isPaid && progress.value < run.package->missions[number].target) return;
  }
  run.completed = world.SecondsSince1970();
}

void Pay(WorldService& world, Player& player, Run& run, std::size_t number) {
  PostParcels(world, player, {{missionMail, run.package->missions[number].reward, run.ware->name}});
  run.missions[number].isPaid = true;
  run.missions[number].changed = world.SecondsSince1970();
  // Must come after `isPaid` is set, since the mission just paid may be the one that completes the
  // package.
  NoteCompletion(world, run);
  // A package with a last reward isn't done yet at this point. Package 5000 is done after its
  // third payment, but package 3000 only when the player has claimed its supply boxes.
  run.isDone = run.PaidMissions() == run.missions.size() && !run.package->last;
}

// All missions must be paid, not only reached, before the last reward can be claimed.
bool IsLastDue(const Run& run) {
  return run.package->last && !run.isDone && run.PaidMissions() == run.missions.size();
}

// Updates the progress of a package. Pays missions that only ask for days automatically. For other missions,
// notifies the player when he can claim his reward.
void Follow(WorldService& world, Player& player, Run& run, Receive_Shop_MissionPackage_Info_Change& update) {
  for (std::size_t number = 0; number < run.missions.size(); ++number) {
    Run::Progress& progress = run.missions[number];
    // The progress of a paid mission is no longer updated.
    if (progress.isPaid) continue;
    const std::uint32_t target = run.package->missions[number].target;
    progress.value = Reached(world, player, run, number);
    if (progress.value < target) continue;
    if (run.package->task == Task::Days) {
      Pay(world, player, run, number);
    } else if (!std::exchange(progress.isSent, true)) {
      // Each reward is listed once, although this method runs again and again, until Remind clears
      // the marks.
      update.listMissions.push_back({run.ware->id, run.package->id + static_cast<std::uint32_t>(number) + 1});
    }
  }
  // Missions can be reached long before they are claimed, so completion is checked here as well as
  // in Pay.
  NoteCompletion(world, run);
  // The package's own id stands for the last reward. IsLastDue is tested first, so the mark isn't
  // set before the reward is due.
  if (IsLastDue(run) && !std::exchange(run.isLastSent, true))
    update.listMissions.push_back({run.ware->id, run.package->id});
}

// Collects the news of all packages in one message and sends nothing if there are none. The
// elapsed time isn't used.
void Follow(WorldService& world, WorldClient& client, double) {
  Receive_Shop_MissionPackage_Info_Change update(SM_SHOP_MISSIONPACKAGE_INFO_CHANGE);
  for (Run& run : client.player->Of<Runs>().all) Follow(world, *client.player, run, update);
  if (!update.listMissions.empty()) world.Send(client, update);
}

// Notifies the client again when it enters a scene, because it forgets which rewards are waiting.
void Remind(WorldService&, WorldClient& client) {
  for (Run& run : client.player->Of<Runs>().all) {
    for (Run::Progress& progress : run.missions) progress.isSent = false;
    run.isLastSent = false;
  }
}

// Only counts; the next Follow notifies the player. Deeds done before the purchase don't count,
// because there is no run yet.
void HandleDeed(WorldService&, Player& player, QuestTitleType kind, std::int32_t /*target*/, int times) {
  for (Run& run : player.Of<Runs>().all) {
    if (std::ranges::count(run.package->deeds, kind) == 0) continue;
    for (std::size_t number = 0; number < run.missions.size(); ++number) {
      std::uint32_t& value = run.missions[number].value;
      // Each mission has its own counter, capped at its target. After seven monsters, the missions
      // of package 3000 have 5, 7, 7 and 7.
      value = std::min<std::uint32_t>(value + static_cast<std::uint32_t>(times),
                                      run.package->missions[number].target);
    }
  }
}

// A package that isn't daily stays sold out even when it is done, because its run is kept.
void RefuseSecond(Sale& sale) {
  const auto& runs = sale.client.player->Of<Runs>().all;
  const auto running = std::ranges::find(runs, &sale.ware, &Run::ware);
  if (running != runs.end() && !CanBeBoughtAgain(sale.world, *running)) sale.refusal = Refusal::SoldOut;
}

void Begin(Sale& sale) {
  Runs& runs = sale.client.player->Of<Runs>();
  // Removes the finished run of a daily package, so that there is at most one run for each ware.
  std::erase_if(runs.all, [&sale](const Run& run) { return run.ware == &sale.ware; });
  const std::uint64_t now = MomentOfToday(sale.world);
  // The reference stays valid below because no further run is added in this method.
  Run& run = runs.all.emplace_back(Run{.index = ++runs.lastIndex,
                                       .ware = &sale.ware,
                                       .package = FindPackage(sale.ware.missions),
                                       .bought = now});
  run.missions.resize(run.package->missions.size(), {.changed = now});
  // Must run before the records are made. Some missions are reached at once, such as day 1 of
  // package 100000, whose reward is posted here, and the records should show that.
  Follow(sale.world, sale.client, 0);
  sale.answer.listPackage.push_back(RecordOf(run));
  for (std::size_t number = 0; number < run.missions.size(); ++number)
    sale.answer.listPackageMissions.push_back(RecordOf(run, number));
}

void ClaimMission(WorldService& world, WorldClient& client, const Request_Shop_Mission_Complete& request) {
  auto& runs = client.player->Of<Runs>().all;
  const auto run = std::ranges::find(runs, request.m_nPackageIdx, &Run::index);
  if (run == runs.end()) return world.Refuse(client, request, Refusal::NoRewardDue);
  const bool isLast = request.m_nMissionID == run->package->id;
  // Id 3002 in package 3000 gives 1. An id that isn't above the package's own wraps around to a
  // huge number, which the comparison with the size rejects.
  const std::size_t number = request.m_nMissionID - run->package->id - 1;
  // The size is tested before the mission is accessed. Progress is calculated anew, because it may
  // have changed since the last Follow.
  const bool isDue =
      isLast ? IsLastDue(*run)
             : number < run->missions.size() && !run->missions[number].isPaid &&
                   Reached(world, *client.player, *run, number) == run->package->missions[number].target;
  if (!isDue) return world.Refuse(client, request, Refusal::NoRewardDue);

  Receive_Shop_Mission_Complete answer(SM_SHOP_MISSION_COMPLETE);
  if (isLast) {
    PostParcels(world, *client.player, {{missionMail, *run->package->last, run->ware->name}});
    run->isDone = true;
  } else {
    Pay(world, *client.player, *run, number);
    // Made after the payment, so that it contains the new state and time.
    const CSPACKET_SHOPMISSIONINFO mission = RecordOf(*run, number);
    answer.m_nMissionValue = mission.nMissionValue;
    answer.m_nMissionIsComplete = mission.nIsComplete;
    answer.m_nMissionUpdateDate = mission.nUpdateDate;
  }
  answer.m_nMissionID = request.m_nMissionID;
  answer.m_nPackageIdx = run->index;
  // This and the two values below are read after the payment, which may have changed them.
  answer.m_nPackageCurValue = run->PaidMissions();
  answer.m_nPackageIsGetReward = run->isDone;
  answer.m_nPackageCompleteDate = run->completed;
  world.Send(client, answer);
}

const SpecialWares missionPackages([](const Ware& ware) { return ware.missions != 0; }, RefuseSecond, Begin);
const DeedListener deeds(HandleDeed);
// The list of packages is only sent to a client whose catalogue is out of date, but the player's
// purchases are sent each time. Follow runs first so that their records are current.
const ShopPage page([](WorldService& world, WorldClient& client, Receive_Shop_All_Infos& catalogue) {
  if (catalogue.nNewVersion) ListPackages(catalogue);
  Follow(world, client, 0);
  for (const Run& run : client.player->Of<Runs>().all) {
    catalogue.listPurchasePackage.push_back(RecordOf(run));
    for (std::size_t number = 0; number < run.missions.size(); ++number)
      catalogue.listPurchasePackageMission.push_back(RecordOf(run, number));
  }
});
const WorldFeature missions([](WorldService& world) {
  world.On(CM_SHOP_MISSION_COMPLETE, ClaimMission);
  world.OnUpdate(Follow);
  world.OnEntry(Remind);
});

} // namespace

// Unlike RefuseSecond, this regards a finished package as no longer running, even if it can't be
// bought again.
bool IsRunning(const Player& player, const Ware& ware) {
  return std::ranges::any_of(player.Of<Runs>().all,
                             [&ware](const Run& run) { return run.ware == &ware && !run.isDone; });
}

} // namespace practice
