// Objects that heroes gather, open and switch on. Only one hero at a time can work at a gadget, for as long
// as its row says.
#include "practice/field/gadgets.h"

#include "engine/base/game_time.h"
#include "practice/field/buffs.h"
#include "practice/field/rewards.h"
#include "practice/player/tables.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataWorld_Gimmick> gimmickTable("Kestrix/World_Gimmick");
const Table<TableDataWorldGimmickRP> placementTable("Kestrix/World_GimmickRP");
const Table<TableDataMine> miningTable("Common/BaseInfo_MineSkill");

constexpr float reach = 4; // metres from which a hero can use a gadget
constexpr double lingerSeconds = 2; // seconds until a used-up gadget disappears, while its lid opens
constexpr double secondsOfLeeway = 0.3; // seconds by which a hero may finish his work too early
constexpr double patience = 5; // seconds by which a hero may finish late; then others can use the gadget
constexpr std::int32_t usedAtOnce = 1;

std::uint8_t TypeOf(const TableDataWorld_Gimmick& row) {
  static const std::map<std::string, std::uint8_t> types = {{"archer_catapult", 1}, {"soulbox", 3},
                                                            {"indunstone", 4},      {"Collect_Rock", 5},
                                                            {"Collect_Gather", 6},  {"Collect_Cage", 7}};
  return types.contains(row.gimmick_type) ? types.at(row.gimmick_type) : 0;
}

// Seconds until the next gadget appears, for each place where one was used up.
struct Regrowth {
  std::map<std::int32_t, double> waits;
};

class Gadget : public ZoneGimmick {
 public:
  using ZoneGimmick::ZoneGimmick;

  double HoldSeconds() const { return row.interactType == usedAtOnce ? 0 : row.holdtime / 1000.0 / pace; }
  bool IsSwitch() const { return row.switchactive_time > 0; }

  bool IsOpenTo(const Zone& zone, const WorldClient& client) const {
    const auto hero = zone.HeroOf(client);
    const bool isTaken = userId != 0 && seconds < HoldSeconds() + patience;
    return hero && hero->Hp() > 0 && usesLeft > 0 && (!isTaken || userId == hero->objectId) &&
           Distance(hero->position, position) <= reach;
  }

  void Live(Zone& zone, double passed) override {
    seconds += passed;
    if (usesLeft > 0 || seconds < (IsSwitch() ? row.switchactive_time : lingerSeconds)) return;
    if (IsSwitch()) {
      SetUses(zone, 1);
      return zone.SendState(objectId, E_ObjectState::INACTIVE);
    }
    if (const auto* placement = placementTable->GetData(placementId))
      zone.place.Of<Regrowth>().waits[placementId] = placement->respwanTime;
    zone.Remove(objectId);
  }

  // Says that a hero works here, and for how many milliseconds longer.
  Receive_Use_Object_Ready ReadyMessage() const {
    Receive_Use_Object_Ready ready(FIELD_SM_USEOBJECT_READY);
    ready.objectID = ready.userObjectID = userId;
    ready.useObjectID = objectId;
    ready.objectHoldTime = static_cast<std::uint64_t>(std::max(row.holdtime / pace - seconds * 1000, 0.0));
    return ready;
  }

  void SetUses(Zone& zone, std::uint32_t uses) {
    Receive_GimmickCountChanged change(SM_GIMMICK_COUNT_CHANGED);
    change.objectID = objectId;
    change.count = usesLeft = uses;
    zone.SendToWatchers(objectId, change);
  }

  std::uint32_t userId = 0;
  double pace = 1; // factor for the speed of the work, which a buff can raise
  double seconds = 0; // seconds since a hero began or finished his work
};

// Gives gems with a small chance, because the chest is full again after a minute. Returns the amount.
std::uint32_t FindGems(const Zone& zone, WorldClient& client, WealthType gem, std::uint32_t amount) {
  constexpr int chance = 10; // percent
  if (Random(0, 100) >= chance) return 0;
  if (gem == WealthType::Cash) amount = FindRedCrystals(zone.world, *client.player, amount);
  if (amount > 0) Give(zone.world, client, {ItemAmount(gem, amount)});
  return amount;
}

bool IsVein(const Gadget& gadget) {
  return gadget.row.gimmick_type == "Collect_Rock";
}

// Returns by how much the hero's mining level raises his speed, in ten-thousandths. Clients find the level in
// the same way.
std::int32_t MiningSpeed(const Hero& hero) {
  std::uint64_t total = 0;
  std::int32_t speed = 0;
  for (const auto* row : miningTable->GetDatas()) {
    speed = row->speed;
    total += static_cast<std::uint64_t>(row->exp);
    if (total >= hero.purse.Amount(WealthType::MinePoint)) break;
  }
  return speed;
}

void Yield(Zone& zone, WorldClient& client, const Gadget& gadget) {
  Hero& hero = client.player->Leader();
  Receive_CollectReward reward(FIELD_SM_HERO_REWARD_COLLECT);
  reward.objectID = client.player->location.objectId;
  reward.targetObjectID = gadget.objectId;
  for (std::size_t i = 0; i < gadget.row.trigger.size(); ++i) {
    const std::string& gift = gadget.row.trigger[i];
    const auto value = static_cast<std::uint32_t>(gadget.row.triggerValue[i]);
    if (gift == "item") {
      Give(zone.world, client, {ItemAmount(value)});
      reward.lst_ItemList.push_back({value, 1}); // also if it was mailed, or the player would read nothing
    }
    if (gift == "redGem") reward.addCashB = FindGems(zone, client, WealthType::Cash, value);
    if (gift == "greenGem") reward.addCashA = FindGems(zone, client, WealthType::Crystal, value);
    // Skip experience that would raise the level: this message can't announce a new level.
    if (gift == "exp" && hero.totalExp + value < ExpOfLevel(hero.Level() + 1)) reward.addExp = value;
  }
  reward.totalExp = hero.totalExp += reward.addExp;
  reward.level = hero.Level();
  zone.world.Send(client, reward);
  if (IsVein(gadget)) {
    hero.purse.Add(WealthType::MinePoint, 1);
    SendWealth(zone.world, client, WealthType::MinePoint);
  }
  CountDeed(zone.world, *client.player, QuestTitleType::GATHERING, gadget.row.reference_id);
}

// Some switches give a buff to all heroes in their range, or in the whole place.
void SwitchOn(Zone& zone, const Gadget& gadget) {
  zone.SendState(gadget.objectId, E_ObjectState::ACTIVE);
  const TableDataWorld_Gimmick& row = gadget.row;
  if (row.buffid == 0) return;
  for (const auto& hero : zone.All<ZoneHero>()) {
    if (row.buffrange == 0 || Distance(hero->position, gadget.position) <= static_cast<float>(row.buffrange))
      GiveBuff(zone, hero->objectId,
               {.id = static_cast<std::uint16_t>(row.buffid),
                .seconds = double(row.switchactive_time),
                .value = float(row.buffvalue)});
  }
}

void Begin(WorldService& world, WorldClient& client, Place& place, const Request_Use_Object_Ready& request) {
  Zone zone(world, place);
  const auto gadget = zone.Find<Gadget>(request.objectID);
  if (!gadget || !gadget->IsOpenTo(zone, client)) return world.Refuse(client, request, Refusal::NotHere);
  gadget->seconds = 0;
  Hero& hero = client.player->Leader();
  const float learned = IsVein(*gadget) ? static_cast<float>(MiningSpeed(hero)) : 0;
  gadget->pace = 1 + (BuffedGain(hero, StatusOptionType::BUFF_RESULT_COLLECT) + learned) / certain;
  gadget->userId = client.player->location.objectId;
  auto ready = gadget->ReadyMessage();
  zone.SendToWatchers(gadget->objectId, ready);
}

void UseGadget(WorldService& world, WorldClient& client, Place& place, const Request_Use_Object& request) {
  Zone zone(world, place);
  const std::uint32_t heroId = client.player->location.objectId;
  const auto gadget = zone.Find<Gadget>(request.objectID);
  const auto hasWorked = [&] {
    return gadget->HoldSeconds() == 0 ||
           (gadget->userId == heroId && gadget->seconds >= gadget->HoldSeconds() - secondsOfLeeway);
  };
  if (!gadget || !gadget->IsOpenTo(zone, client) || !hasWorked())
    return world.Refuse(client, request, Refusal::NotHere);
  gadget->userId = 0;
  gadget->seconds = 0;
  // Send the count first: other clients see by it that the hero has finished.
  gadget->SetUses(zone, gadget->usesLeft - 1);
  Receive_Use_Object use(FIELD_SM_USEOBJECT);
  use.objectID = use.userObjectID = heroId;
  use.useObjectID = gadget->objectId;
  zone.SendToWatchers(gadget->objectId, use);
  gadget->IsSwitch() ? SwitchOn(zone, *gadget) : Yield(zone, client, *gadget);
}

void Cancel(WorldService& world, WorldClient& client, Place& place,
            const Request_Use_Object_Cancel& request) {
  Zone zone(world, place);
  Receive_Use_Object_Cancel cancel(SM_USEOBJECT_CANCEL);
  cancel.objectID = cancel.userObjectID = client.player->location.objectId;
  cancel.gimmickObjectID = request.objectID;
  const auto gadget = zone.Find<Gadget>(request.objectID);
  if (gadget && gadget->userId == cancel.userObjectID) gadget->userId = 0;
  // The same clients as in Begin, or the gadget would stay occupied for some of them.
  zone.SendToWatchers(gadget ? gadget->objectId : cancel.userObjectID, cancel);
}

void FillAll(Zone& zone) {
  for (const auto* placement : PlacementsIn(zone)) {
    if (GimmickRowOf(placement->gimmickID).interactType != 0) zone.Add(std::make_shared<Gadget>(*placement));
  }
}

void Regrow(Zone& zone, double seconds) {
  auto& waits = zone.place.Of<Regrowth>().waits;
  for (auto& [placementId, wait] : waits) {
    if ((wait -= seconds) <= 0) zone.Add(std::make_shared<Gadget>(placementTable.Row(placementId)));
  }
  std::erase_if(waits, [](const auto& entry) { return entry.second <= 0; });
}

const WorldFeature requests([](WorldService& world) {
  world.On(FIELD_CM_USEOBJECT_READY, Begin);
  world.On(FIELD_CM_USEOBJECT, UseGadget);
  world.On(CM_USEOBJECT_CANCEL, Cancel);
});
const ZoneFeature gadgets({.fill = FillAll, .live = Regrow});

} // namespace

ZoneGimmick::ZoneGimmick(std::int32_t gimmickId, vector2 place)
    : row(GimmickRowOf(gimmickId)), usesLeft(row.totalCount) {
  position = place;
}

ZoneGimmick::ZoneGimmick(const TableDataWorldGimmickRP& placement)
    : ZoneGimmick(placement.gimmickID, {placement.position.x, placement.position.z}) {
  placementId = placement.reference_id;
}

CSPACKET_OBJINFO_GIMMICK ZoneGimmick::Record() const {
  return {.objectID = objectId,
          .pos = position,
          .dir = direction,
          .ownerId = ownerId,
          .zenID = static_cast<std::uint32_t>(placementId),
          .gimmickID = static_cast<std::uint16_t>(row.reference_id),
          .gimmickType = TypeOf(row),
          .count = usesLeft};
}

void ZoneGimmick::ListIn(Receive_SectorNewInfo& sector) const {
  sector.lst_gimmick.push_back(Record());
}

void ZoneGimmick::ShowTo(WorldService& world, WorldClient& client) const {
  Receive_SectorNewGimmick coming(FIELD_SM_SECOTR_NEWOBJECT_GIMMICK);
  coming.info = Record();
  world.Send(client, coming);
}

const TableDataWorld_Gimmick& GimmickRowOf(std::int32_t gimmickId) {
  return gimmickTable.Row(gimmickId);
}

std::vector<const TableDataWorldGimmickRP*> PlacementsIn(const Zone& zone) {
  std::vector<const TableDataWorldGimmickRP*> placements;
  for (const auto* placement : placementTable->GetDatas()) {
    if (placement->worldMapID == zone.place.Scene().reference_id) placements.push_back(placement);
  }
  return placements;
}

std::uint32_t PlaceGadget(Zone& zone, std::int32_t gimmickId, vector2 position) {
  const auto gadget = std::make_shared<Gadget>(gimmickId, position);
  zone.Add(gadget);
  return gadget->objectId;
}

void ShowUse(const Zone& zone, WorldClient& client, std::uint32_t objectId) {
  const auto gadget = zone.Find<Gadget>(objectId);
  if (gadget && gadget->IsSwitch() && gadget->usesLeft == 0) {
    Receive_SectorStateChange change(FIELD_SM_SECTOR_OBJECT_STATECHANGE);
    change.objectID = objectId;
    change.stateNew = E_ObjectState::ACTIVE;
    zone.world.Send(client, change);
  }
  const auto user = gadget ? zone.Find<ZoneHero>(gadget->userId) : nullptr;
  if (!user || user->Hp() == 0 || user->player == client.player) return;
  auto ready = gadget->ReadyMessage();
  if (ready.objectHoldTime > 0) zone.world.Send(client, ready);
}

} // namespace practice
