#pragma once
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Countdown;
class DimButton;
class Label;
class UI_EventBitSlot;
struct CSPACKET_EVENT_BIT_SCORE;
struct Receive_Event_Bit_Info;

// The page of the score event: what scores, how much the player has, and the way to the page where he enters.
class UI_EventBitCoin : public Component {
 public:
  static void Describe(Kind<UI_EventBitCoin>& kind);
  static void Open(const Receive_Event_Bit_Info& receive);
  static void OpenOwn(); // with what the player has scored so far
  void Close() { backEntry.Close(); }
  void OnClickApply();
  void OnClickSlot(int number); // of the mission, from 1

 private:
  void Show(const Receive_Event_Bit_Info& receive);

  Ref<Countdown> lbl_date;
  Ref<Label> lbl_TotalPoint, lbl_slotDesc;
  Ref<DimButton> apply;
  Ref<SceneObject> grid;
  RowPool<UI_EventBitSlot> rows;
  BackEntry backEntry;
};

class UI_EventBitSlot : public Component {
 public:
  static void Describe(Kind<UI_EventBitSlot>& kind);
  void Show(int mission, const CSPACKET_EVENT_BIT_SCORE& score, Ref<UI_EventBitCoin> page);
  void Select(int chosen) const;
  void OnClick();

 private:
  int number = 0;
  Ref<UI_EventBitCoin> owner;
  Ref<Label> lbl_content, lbl_missionScore, lbl_score;
  Ref<SceneObject> spt_select;
};
