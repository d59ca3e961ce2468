#pragma once
#include "gear/items/ui_poup_item_base.h"

class UI_GemInfo;
class UI_ItemGemOption;
class UI_ItemStatusInfo;

// Shows the item whose sockets the player is changing.
class UI_PopupEquipGem : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupEquipGem>& kind);

  void InitPopup(const SharedItem& item);
  void UpdatePopup(const SharedItem& item); // call after a gem was added or removed, or a socket opened

  bool GetIsPossibleEuqip() const; // despite its name, true if all sockets are taken
  int GetRemainEquipSlot() const;
  void SetSelectSlot(int socket, bool isSelect);
  // Previews what the gem would give in that socket. Null ends the preview.
  void ShowSelectOption(const SharedItem& gem, int socket);

  Ref<UI_GemInfo> gemInfo;

 private:
  void ShowItem(const SharedItem& item);

  Ref<UI_ItemStatusInfo> statusInfo;
  Ref<UI_ItemGemOption> gemOptions;
};
