#pragma once
#include "features/items/ui_poup_item_base.h"

class UI_GemInfo;
class UI_ItemGemOption;
class UI_ItemStatusInfo;

// The piece of equipment whose sockets the page of gems is about.
class UI_PopupEquipGem : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupEquipGem>& kind);

  void InitPopup(const SharedItem& item);
  void UpdatePopup(const SharedItem& item); // after a gem has come or gone, or a socket was opened

  bool GetIsPossibleEuqip() const; // despite its name: all sockets are taken
  int GetRemainEquipSlot() const;
  void SetSelectSlot(int socket, bool isSelect);
  // What the gem would give in that socket; none for nothing.
  void ShowSelectOption(const SharedItem& gem, int socket);

  Ref<UI_GemInfo> gemInfo;

 private:
  void ShowItem(const SharedItem& item);

  Ref<UI_ItemStatusInfo> statusInfo;
  Ref<UI_ItemGemOption> gemOptions;
};
