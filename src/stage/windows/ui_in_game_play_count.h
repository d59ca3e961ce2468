#pragma once
#include "stage/windows/stage_window.h"

class Label;
class Sprite;
enum class ProductType : std::int32_t;
struct TableDataSingleDungeon;

// Shows beside a result how many free plays and tickets are left for the game mode.
class UI_InGamePlayCount : public StageWindow {
 public:
  static inline Ref<UI_InGamePlayCount> instance;

  static void Describe(Kind<UI_InGamePlayCount>&) {}
  void OnCreate() override;

  // Called when the player has bought free plays. Does nothing before the first opening.
  void SetFreeTicket(int playCount);

 private:
  void SetUpOnce();
  void EventOpenPlayCountUI(const EventParam& event);
  void SetFreeCount(int cur, int max);
  void SetDungeonTicketTitle(int dungeonType);
  void SetTicket(std::int32_t id, ProductType type, int count);

  Ref<Label> freeTextLabel, freeAmountLabel, ticketTextLabel, ticketAmountLabel;
  Ref<Sprite> ticketIcon;
  // rules of the game mode that was shown last
  const TableDataSingleDungeon* tableDataSingleDungeon = nullptr;
};
