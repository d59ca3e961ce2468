#pragma once
#include <span>
#include <string>
#include <string_view>

#include "ui/lists/row_pool.h"

class Label;
class Sprite;
class TouchArea;

// So much of a reward, as tables and messages name it.
struct RewardLine {
  int type = 0; // ProductType
  std::int32_t id = 0;
  int count = 0;
};

// What both slots share: icon, background, text, and the tooltip while a finger is on them.
class RewardSlotBase : public Component {
 public:
  static void Describe(Kind<RewardSlotBase>& kind);
  void OnCreate() override;
  void OnDestroy() override { Unvisible_ToolTip(); }

  void SetVisible(bool _visible) { Object().SetActive(_visible); }
  // Not only to who keeps a finger on it.
  void ShowName() const;
  void Visible_ToolTip() const;
  void Unvisible_ToolTip() const; // the contents of a box stay until they are touched
  // Its mission has been rewarded already.
  bool IsReward_Mission() const;
  int GetRewardItemType() const { return reward_itemType; }

 protected:
  void Fill(int itemId, int itemType, int itemCount, std::string_view spritePath, int questId);

  Ref<Sprite> spt_icon, spt_icon_bg;
  Ref<Label> lbl_text;

 private:
  std::string icon_spritePath, icon_bgPath, goodsName;
  int reward_itemType = -1, reward_itemCount = -1, ref_questID = -1;
  std::int32_t boxId = 0; // what it is, if it is a box
};

// A reward in a window: "Prefabs/OutGame/Quest/Reward_slot_FX".
class UI_Quest_RewardSlot : public RewardSlotBase {
 public:
  static void Describe(Kind<UI_Quest_RewardSlot>& kind);
  void OnCreate() override;

  // A dim one has been received already. -1 stands for no quest.
  void initUI(int _itemID, int _itemType, int _itemCount, std::string_view _spritePath, int _questID,
              bool _reward);
  // With the icon of that reward, and equipment as the player's class wears it.
  void Show(const RewardLine& reward, int questId = -1, bool isReceived = false);
  // The glow of a reward that has changed.
  void SetVisible_FX(bool _visible);

 private:
  Routine Direction_Process();
  void ChangeAlpha(bool isReceived) const;

  Ref<Label> lbl_count;
  Ref<SceneObject> obj_slotFX;
};

// A slot for each reward below a grid or table.
void ShowRewards(RowPool<UI_Quest_RewardSlot>& slots, std::span<const RewardLine> rewards,
                 SceneObject& parent, int questId = -1, bool isReceived = false);

// The same in a row of a list: "Prefabs/OutGame/Quest/Reward_slot_tiny".
class UI_Quest_RewardSlot_Tiny : public RewardSlotBase {
 public:
  static void Describe(Kind<UI_Quest_RewardSlot_Tiny>& kind);

  void Show(const RewardLine& reward, int questId);
};
