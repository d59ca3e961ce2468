#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "world/maps/world_map_records.h"

struct TableDataWayPoint;

// The list of way points. It slides in when the hero reaches one of them.
class WayPointWindow : public Component {
 public:
  static inline Ref<WayPointWindow> instance;

  static void Describe(Kind<WayPointWindow>&) {}
  void OnCreate() override { instance = *this; }

  void WayPointInfoSetting(const std::vector<std::uint32_t>& wayList);
  // Called when the hero reaches a way point. Reports a new one to the server first. Does nothing while a
  // window is open; then the hero has to come again, or the player taps the quest that asks for the way
  // point.
  void OpenWayPoint(int id);
  void AddWayPointInfo(std::uint32_t wayPointIndex);
  void OpenWayPointUI();
  bool CreateWayPoinUI();
  void DestroyWayObj();
  void CreateListItem();
  void ClearWayItem();
  void WayListItemClick(int idx);
  void WayMoveButtonClick(int idx);
  void CloseWayPoint();
  void CloseWayPointSub(); // called by the window's buttons; does nothing while the list slides
  void WayCloseEvent();
  void WayPointUIOpenEnd() { WayAniState = false; }
  void CloseAniEnd();

  std::vector<std::int32_t> lstMyWayPoint; // way points that the player has discovered
  std::int32_t CurrentWayId = 0;
  WayPointPopupObj wayPointPopupObject;
  std::vector<WayPointListItemData> wayListItems;
  bool WayAniState = false; // true while the list slides

 private:
  void Slide(bool in);

  BackEntry backEntry;
};
