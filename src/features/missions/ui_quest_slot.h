#pragma once
#include "engine/scene/kind.h"
#include "player/account/quest_info.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;
class UI_Quest_RewardSlot;

// A mission, an achievement or a mission of advertisements: what it asks for, how far it is, what it pays,
// and the button that claims it. A touch on a mission that isn't done yet leads to where it is played.
class UI_QuestSlot : public Component {
 public:
  static void Describe(Kind<UI_QuestSlot>& kind);
  void OnFrame() override;

  void SetSlotData(const QuestInfo& mission);

  void OnShortcuts();
  void OnClickAD();

 private:
  void SetSummary();
  void SetClaim();
  void SetAd();

  QuestInfo questInfo;
  int adTableIdx = -1; // its row of rewards for advertisements; -1 for a mission without one
  Ref<Sprite> spt_questicon, spt_cooltime;
  Ref<Label> lbl_title, lbl_discription, lbl_count, lbl_cooltime, lbl_complete;
  Ref<SceneObject> obj_complete, obj_shortcuts, btn_ad, spt_adicon, spt_adskip, ADFog, rewards;
  RowPool<UI_Quest_RewardSlot> listItemSlots;
};
