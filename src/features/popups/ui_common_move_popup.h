#pragma once
#include <optional>
#include <string_view>

#include "ui/popups/popup.h"

class Label;
struct TableDataBaseMapObject;

// Offers two ways to a point of the world map: on foot, or at once for tickets.
class UI_CommonMovePopup : public Popup {
 public:
  static inline Ref<UI_CommonMovePopup> instance; // null unless the popup is open

  static void Describe(Kind<UI_CommonMovePopup>& kind);
  // Does nothing if the popup is open. It closes automatically after `elapsedTimeToClose` seconds; 0: never.
  // Without `tickets`, the price is that of the map object.
  static void Open(std::string_view value, int baseMapObjID, int elapsedTimeToClose = 0,
                   std::optional<int> tickets = {});

  void Init(std::string_view value, int baseMapObjID, int elapsedTimeToClose, std::optional<int> tickets);
  void BaseMove();
  void WarpMove();
  void CloseButtonClick() { CloseOwn(byCloseEvent); }
  void CloseEvent();

 private:
  void LeaveSpecialMap(bool isGuildScene);

  Ref<Label> infoLabel, ticketCountLabel;
  const TableDataBaseMapObject* currMovePoint = nullptr;
  int price = 0; // in tickets
};
