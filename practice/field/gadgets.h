#pragma once
#include "practice/field/zone.h"

struct TableDataWorld_Gimmick;

namespace practice {

// What a row of the gimmick table puts into a field. Its triggers say what it gives or does.
class ZoneGimmick : public ZoneObject {
 public:
  explicit ZoneGimmick(const TableDataWorld_Gimmick& row, std::int32_t placementId = 0);

  void ListIn(Receive_SectorNewInfo& sector) const override;
  void ShowTo(WorldService& world, WorldGuest& guest) const override;

  const TableDataWorld_Gimmick& row;
  const std::int32_t placementId;
  std::uint32_t ownerId = 0;
  std::uint32_t usesLeft = 0;

 private:
  CSPACKET_OBJINFO_GIMMICK Record() const;
};

// Puts what a hero can use there, and tells its object id. The row must exist.
std::uint32_t PlaceGadget(Zone& zone, std::int32_t gimmickId, vector2 position);

} // namespace practice
