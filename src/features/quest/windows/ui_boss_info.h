#pragma once
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;
class UI_InvenTap;
struct TableDataWorld_BossRaidLotation;

// Row that shows a raid and its hours.
class UI_BossInfo_Slot : public Component {
 public:
  static void Describe(Kind<UI_BossInfo_Slot>& kind);
  void SetSlot(const TableDataWorld_BossRaidLotation& raid);

 private:
  Ref<Sprite> picture;
  Ref<Label> nameLabel, timeLabel;
};

// Window that shows which raids an NPC knows, and when they are open on each day of the week.
class UI_BossInfo : public Component {
 public:
  static inline Ref<UI_BossInfo> instance;

  static void Describe(Kind<UI_BossInfo>& kind);
  void OnCreate() override { instance = *this; }

  static void Open(int npcID); // `npcID`: the NPC whom the player asks about raids
  void OnClick_Tab(int day); // Sunday is 0, but the first tab is Monday
  void OnClick_Close() { backEntry.Close(); }

 private:
  void OpenPopup(int npcID);
  void CloseEvent();
  void ShowNotice(int day);

  Ref<SceneObject> frameObject, grid;
  Ref<Label> notice;
  Ref<UI_InvenTap> tabs;
  RowPool<UI_BossInfo_Slot> listScrollItem;
  BackEntry backEntry;
  int npc = 0;
};
