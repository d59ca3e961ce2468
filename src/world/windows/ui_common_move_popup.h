#pragma once
#include <optional>
#include <string_view>

#include "ui/popups/popup.h"

class Label;
struct TableDataBaseMapObject;

// Offers two ways to a point of the world map: on foot, or at once for tickets.
class UI_CommonMovePopup : public Popup {
 public:
  static inline Ref<UI_CommonMovePopup> instance; // while it is open

  static void Describe(Kind<UI_CommonMovePopup>& kind);
  // Unless it is open. After so many seconds it closes by itself; after 0 never. Without `tickets` it asks
  // for as many as the point does.
  static void Open(std::string_view value, int baseMapObjID, int elapsedTimeToClose = 0,
                   std::optional<int> tickets = {});

  void Init(std::string_view value, int baseMapObjID, int elapsedTimeToClose, std::optional<int> tickets);
  void BaseMove();
  void WarpMove();
  void CloseButtonClick() { CloseOwn(byCloseEvent); }
  void CloseEvent();

 private:
  void LeaveSpecialMap(bool isGuildScene);

  Ref<Label> InfoLabel, TicketCountLabel;
  const TableDataBaseMapObject* currMovePoint = nullptr;
  int price = 0; // in tickets
};
