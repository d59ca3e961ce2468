#pragma once
#include <functional>
#include <vector>

#include "engine/scene/component.h"

template <class T>
class Kind;
class Label;
class Sprite;
struct BaseItem;
struct TableDataBaseItem;
struct TableDataUpgradeItem;

// Shows one item that a completed theme has earned.
class UI_ThemeReward : public Component {
 public:
  using ThemeRewardComplete = std::function<void(std::int32_t themeID)>;
  static inline Ref<UI_ThemeReward> instance;

  static void Describe(Kind<UI_ThemeReward>& kind);
  void OnCreate() override;

  void Init(ThemeRewardComplete com) { completeReward = std::move(com); }
  // If there are several items, the last one stays visible.
  void ReceiveReward(std::int32_t themeID, const std::vector<BaseItem>& rewardInfos);
  void Init(std::string_view /*themeName*/, std::int32_t itemID, int itemCount);

 private:
  bool UpdateItemData(const TableDataBaseItem* itemInfo);
  bool UpdateItemData(const TableDataUpgradeItem* upgradeItem);
  void KeepItem(std::string_view nameKey, int grade, std::string_view sprite);
  void OnClickOK();

  Ref<Label> rewardThemeNameLabel, rewardDescLabel;
  Ref<Sprite> itemIconSprite, itemGradeBgSprite;
  std::vector<std::string> colorHexCode; // a colour mark for each grade
  int itemGrade = 0; // from 0
  std::string spriteName, itemName;
  ThemeRewardComplete completeReward;
  std::int32_t curCompleteTheme = 0;
};
