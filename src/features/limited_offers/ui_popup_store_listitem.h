#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class Countdown;
class Label;
struct TableDataEventMissionLimitShop;

// The tab of a group of limited offers. Of a group, the first offer counts that can still be bought.
class UI_PopupStoreListitem : public Component {
 public:
  static constexpr std::string_view list_item_name = "PopupStore"; // begins the stored keys of their ends

  static void Describe(Kind<UI_PopupStoreListitem>& kind);

  static bool IconActive(); // the HUD shows the way to the offers
  static bool isBuyFinish(std::int32_t group_id);
  // Also what the shop doesn't sell; before the client has read the shop, nothing is.
  static bool isSoldOut(std::int32_t shopid);

  void SetTab(const TableDataEventMissionLimitShop& offer);
  void SetTabActive(bool isActive);
  void OnClickListItem();

  std::int32_t group_id = 0;

 private:
  Ref<Label> lbl_title;
  Ref<Countdown> lbl_time;
  Ref<SceneObject> spt_bg_active, spt_bg_unactive;
};
