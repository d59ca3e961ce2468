#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class Countdown;
class Label;
struct TableDataEventMissionLimitShop;

// Tab for a group of limited offers. It shows the group's first offer that can still be bought.
class UI_PopupStoreListitem : public Component {
 public:
  // Prefix of the keys under which the offers' ends are stored.
  static constexpr std::string_view list_item_name = "PopupStore";

  static void Describe(Kind<UI_PopupStoreListitem>& kind);

  static bool IconActive(); // returns true if the HUD shows the button for the offers
  static bool isBuyFinish(std::int32_t groupId);
  // Also returns true for goods that the shop doesn't have. Returns false until the client has the shop's
  // data.
  static bool isSoldOut(std::int32_t shopid);

  void SetTab(const TableDataEventMissionLimitShop& offer);
  void SetTabActive(bool isActive);
  void OnClickListItem();

  std::int32_t group_id = 0;

 private:
  Ref<Label> titleLabel;
  Ref<Countdown> timeLabel;
  Ref<SceneObject> bgActiveSprite, inactiveBgSprite;
};
