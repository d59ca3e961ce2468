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

// The chosen package of missions: what it costs, or that its last reward is ready, and its missions. How they
// are listed depends on their type.
class UI_StoreMission : public Component {
 public:
  static void Describe(Kind<UI_StoreMission>& kind);
  void Show(int packageId); // hides itself for none
  void OnClickBuy();
  void OnClickItem(); // tells of the reward

 private:
  using Mission = RES_ShopMissionPackageEntity;

  void ShowReward(const Mission& package, const RES_ShopPackageGoodsEntity& sold);
  void ShowBuyButton(int packageId);
  void ShowMissions(const Mission& package);

  Ref<Label> name, headline, repurchase, buyType;
  Ref<Sprite> picture;
  Ref<Picture> ground;
  Ref<UI_Quest_RewardSlot> reward; // at once, or after the last mission
  std::int32_t rewardId = 0; // which that is; 0 for none
  Ref<DimButton> buyButton;
  Ref<GoodsPrice> price;
  Ref<ScrollView> list;
  Ref<SceneObject> days, rows, pairs; // one of them holds the missions
  Ref<UI_MissionStoreScrollViewItem> mainReward; // the last mission, where a type sets it apart
  RowPool<UI_MissionStoreType1ScrollViewItem> dayCells;
  RowPool<UI_MissionStoreScrollViewItem> missionRows, missionPairs;
};
