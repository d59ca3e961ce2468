// What heroes gather, open and switch on. One hero at a time works at a gadget, for the time of its row.
#include "practice/field/gadgets.h"

#include "practice/player/tables.h"
#include "protocol/items/inventory.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataWorld_Gimmick> gimmickTable("Kestrix/World_Gimmick");
const Table<TableDataWorldGimmickRP> placementTable("Kestrix/World_GimmickRP");

constexpr float reach = 4; // metres
constexpr double lingerSeconds = 2; // for a lid to open
constexpr double leeway = 0.3; // seconds by which a client may be early
constexpr double patience = 5; // and late
constexpr std::int32_t usedAtOnce = 1;

std::uint8_t TypeOf(const TableDataWorld_Gimmick& row) {
  static const std::map<std::string, std::uint8_t> types = {{"archer_catapult", 1}, {"soulbox", 3},
                                                            {"indunstone", 4},      {"Collect_Rock", 5},
                                                            {"Collect_Gather", 6},  {"Collect_Cage", 7}};
  return types.contains(row.gimmick_type) ? types.at(row.gimmick_type) : 0;
}

// Seconds until each placement that is used up is filled again.
struct Regrowth {
  std::map<std::int32_t, double> waits;
};

class Gadget : public ZoneGimmick {
 public:
  using ZoneGimmick::ZoneGimmick(std::int32_t gimmickId, vector2 place)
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

void ZoneGimmick::ShowTo(WorldService& world, WorldGuest& guest) const {
  Receive_SectorNewGimmick coming(FIELD_SM_SECOTR_NEWOBJECT_GIMMICK);
  coming.info = Record();
  world.Send(guest, coming);
}

const TableDataWorld_Gimmick& GimmickRowOf(std::int32_t gimmickId) {
  return *gimmickTable->GetData(gimmickId);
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

} // namespace practice
