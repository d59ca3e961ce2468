#pragma once
#include "engine/scene/kind.h"
#include "features/shop/store_data.h"

class DimButton;
class Label;
class UI_Quest_RewardSlot;

// A mission of a package: its condition, the player's progress, and the button that claims the reward.
class UI_MissionStoreScrollViewItem : public Component {
 public:
  static void Describe(Kind<UI_MissionStoreScrollViewItem>& kind);

  void Show(const RES_ShopMissionPackageEntity& mission, StoreData::MissionType type);
  void OnClickReceive();

 private:
  int id = 0;
  Ref<UI_Quest_RewardSlot> reward;
  Ref<Label> condition, progress, receiveText;
  Ref<SceneObject> received, dot;
  Ref<DimButton> receive;
};

// A day of a package with daily rewards. After claiming the reward, the player may get another one for
// watching an advertisement.
class UI_MissionStoreType1ScrollViewItem : public Component {
 public:
  static void Describe(Kind<UI_MissionStoreType1ScrollViewItem>& kind);
  void OnCreate() override;

  void Show(const RES_ShopMissionPackageEntity& mission, DateTime purchaseDateTime);
  void OnClickShowAdReward();

 private:
  void EventRefreshAdReward();

  int adID = 0; // 0: no advertisement
  DateTime adDay; // first day on which the advertisement gives a reward
  bool isReceived = false;
  Ref<UI_Quest_RewardSlot> reward;
  Ref<Label> number;
  Ref<SceneObject> received, adReward, adOn, adOff;
};
