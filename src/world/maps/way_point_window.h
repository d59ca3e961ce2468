#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "world/maps/world_map_records.h"

struct TableDataWayPoint;

// The way points that the hero knows, in a list that slides in while he stands at one.
class WayPointWindow : public Component {
 public:
  static inline Ref<WayPointWindow> instance;

  static void Describe(Kind<WayPointWindow>&) {}
  void OnCreate() override { instance = *this; }

  void WayPointInfoSetting(const std::vector<std::uint32_t>& wayList);
  // One that is new is told to the server first. Whoever only arrives on one isn't shown the others.
  void OpenWayPoint(int id, bool walksIn = true);
  void AddWayPointInfo(std::uint32_t WayPointIndex);
  void OpenWayPointUI();
  bool CreateWayPoinUI();
  void DestroyWayObj();
  void CreateListItem();
  void ClearWayItem();
  void WayListItemClick(int idx);
  void WayMoveButtonClick(int idx);
  void CloseWayPoint();
  void CloseWayPointSub(); // by its buttons, which wait until it stands
  void WayCloseEvent();
  void WayPointUIOpenEnd() { WayAniState = false; }
  void CloseAniEnd();

  std::vector<std::int32_t> lstMyWayPoint; // discovered
  std::int32_t CurrentWayId = 0;
  WayPointPopupObj wayPointPopupObject;
  std::vector<WayPointListItemData> wayListItems;
  bool WayAniState = false; // it slides

 private:
  void Slide(bool in);

  BackEntry backEntry;
};
