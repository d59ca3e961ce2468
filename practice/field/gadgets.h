#pragma once
#include "practice/field/zone.h"

struct TableDataWorld_Gimmick;
struct TableDataWorldGimmickRP;

namespace practice {

// An object of the gimmick table in a field. The triggers in its row say what it gives or does.
class ZoneGimmick : public ZoneObject {
 public:
  ZoneGimmick(std::int32_t gimmickId, vector2 place);
  explicit ZoneGimmick(const TableDataWorldGimmickRP& placement);

  void ListIn(Receive_SectorNewInfo& sector) const override;
  void ShowTo(WorldService& world, WorldClient& client) const override;

  const TableDataWorld_Gimmick& row;
  std::int32_t placementId = 0;
  std::uint32_t ownerId = 0;
  std::uint32_t usesLeft = 0;

 private:
  CSPACKET_OBJINFO_GIMMICK Record() const;
};

// Returns the row, which must exist.
const TableDataWorld_Gimmick& GimmickRowOf(std::int32_t gimmickId);
std::vector<const TableDataWorldGimmickRP*> PlacementsIn(const Zone& zone);
// Puts an object that heroes can use into the zone. Returns its object id.
std::uint32_t PlaceGadget(Zone& zone, std::int32_t gimmickId, vector2 position);
// Sends whether the object is switched on, and who works at it. Does nothing for other kinds of objects.
void ShowUse(const Zone& zone, WorldClient& client, std::uint32_t objectId);

} // namespace practice
