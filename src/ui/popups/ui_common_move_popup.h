#pragma once
#include <string_view>

#include "ui/popups/popup.h"

class Label;
struct TableDataBaseMapObject;

// Offers two ways to a point of the world map: on foot, or at once for tickets.
class UI_CommonMovePopup : public Popup {
 public:
  static void Describe(Kind<UI_CommonMovePopup>& kind);

  void Init(std::string_view value, int baseMapObjID, int elapsedTimeToClose);
  void BaseMove();
  void WarpMove();
  void CloseButtonClick() { CloseOwn(byCloseEvent); }
  void CloseEvent();

 private:
  void LeaveSpecialMap(bool isGuildScene);

  Ref<Label> InfoLabel, TicketCountLabel;
  const TableDataBaseMapObject* currMovePoint = nullptr;
};
