#pragma once
#include "engine/scene/kind.h"
#include "features/mission_pass/mission_rows.h"
#include "features/shop/store_data.h"
#include "ui/lists/row_pool.h"

class DimButton;
class GoodsPrice;
class Label;
class Picture;
class ScrollView;
class Sprite;
class TouchArea;

// The chosen mission package: its missions, and the price or the button for the last reward. The layout
// depends on the type of the missions.
class UI_StoreMission : public Component {
 public:
  static void Describe(Kind<UI_StoreMission>& kind);
  void Show(int packageId); // hidden if `packageId` is 0
  void OnClickBuy();
  void OnClickItem(); // shows the details of the reward

 private:
  using Mission = RES_ShopMissionPackageEntity;

  void ShowReward(const Mission& package, const RES_ShopPackageGoodsEntity& sold);
  void ShowBuyButton(int packageId);
  void ShowMissions(const Mission& package);

  Ref<TouchArea> card; // a touch shows the details of the reward
  Ref<Label> name, headline, repurchase, buyType;
  Ref<Sprite> picture;
  Ref<Picture> ground;
  Ref<UI_Quest_RewardSlot> reward; // for buying the package, or else for completing all its missions
  std::int32_t rewardId = 0; // id of the item in `reward`; 0: none
  int shownPackage = 0;
  Ref<DimButton> buyButton;
  Ref<GoodsPrice> price;
  Ref<ScrollView> list;
  Ref<SceneObject> days, rows, pairs; // lists of missions; the package's type decides which one is shown
  // The last mission, if the package's type shows it separately.
  Ref<UI_MissionStoreScrollViewItem> mainReward;
  RowPool<UI_MissionStoreType1ScrollViewItem> dayCells;
  RowPool<UI_MissionStoreScrollViewItem> missionRows, missionPairs;
};
