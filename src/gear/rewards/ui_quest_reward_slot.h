#pragma once
#include <span>
#include <string>
#include <string_view>

#include "ui/lists/row_pool.h"

class Label;
class Sprite;
class TouchArea;

// One reward and its amount, in the form that tables and messages use.
struct RewardLine {
  int type = 0; // ProductType
  std::int32_t id = 0;
  int count = 0;
};

// Base of both reward slots: icon, background, text, and the tooltip that is shown while the slot is touched.
class RewardSlotBase : public Component {
 public:
  static void Describe(Kind<RewardSlotBase>& kind);
  void OnCreate() override;
  void OnDestroy() override { Unvisible_ToolTip(); }

  void SetVisible(bool visible) { Object().SetActive(visible); }
  // Shows the name permanently, not only in the tooltip.
  void ShowName() const;
  void Visible_ToolTip() const;
  void Unvisible_ToolTip() const; // doesn't close the window with a box's contents
  // Returns true if the player has already received the mission's reward.
  bool IsReward_Mission() const;
  int GetRewardItemType() const { return rewardItemType; }

 protected:
  void Fill(int itemId, int itemType, int itemCount, std::string_view spritePath, int questId);

  Ref<Sprite> iconSprite, iconBgSprite;
  Ref<Label> textLabel;

 private:
  std::string iconSpritePath, iconBgPath, goodsName;
  int rewardItemType = -1, rewardItemCount = -1, refQuestID = -1;
};

// Slot for a reward in a window: "Prefabs/OutGame/Quest/Reward_slot_FX".
class UI_Quest_RewardSlot : public RewardSlotBase {
 public:
  static void Describe(Kind<UI_Quest_RewardSlot>& kind);
  void OnCreate() override;

  // `reward`: the player has already received it, so the slot is dim. `questID`: -1 if there is no quest.
  void initUI(int itemID, int itemType, int itemCount, std::string_view spritePath, int questID, bool reward);
  // Shows the reward with its icon. Equipment is shown as the variant for the player's class.
  void Show(const RewardLine& reward, int questId = -1, bool isReceived = false);
  // Shows a glow for some seconds, or hides it. It marks a reward that has changed.
  void SetVisible_FX(bool visible);

 private:
  Routine Glow();
  void ChangeAlpha(bool isReceived) const;

  Ref<Label> countLabel;
  Ref<SceneObject> slotFXObject;
};

// Creates a slot for each reward below `parent`, a grid or table.
void ShowRewards(RowPool<UI_Quest_RewardSlot>& slots, std::span<const RewardLine> rewards,
                 SceneObject& parent, int questId = -1, bool isReceived = false);

// Slot for a reward in a row of a list: "Prefabs/OutGame/Quest/Reward_slot_tiny".
class UI_Quest_RewardSlot_Tiny : public RewardSlotBase {
 public:
  static void Describe(Kind<UI_Quest_RewardSlot_Tiny>& kind);

  void Show(const RewardLine& reward, int questId);
};
