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

// Window of the score event. It shows the missions that give points, and the player's score. A button leads
// to the web page where he applies to take part.
class UI_EventBitCoin : public Component {
 public:
  static void Describe(Kind<UI_EventBitCoin>& kind);
  static void Open(const Receive_Event_Bit_Info& receive);
  static void OpenOwn(); // shows the player's present score
  void Close() { backEntry.Close(); }
  void OnClickApply();
  void OnClickSlot(int number); // number of the mission, from 1

 private:
  void Show(const Receive_Event_Bit_Info& receive);

  Ref<Countdown> dateLabel;
  Ref<Label> totalPointLabel, slotDescLabel;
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
  Ref<Label> contentLabel, missionScoreLabel, scoreLabel;
  Ref<SceneObject> selectSprite;
};
