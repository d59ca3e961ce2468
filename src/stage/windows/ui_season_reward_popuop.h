#pragma once
#include <queue>

#include "ui/popups/popup.h"

class Label;

// Tells, on entering the game, that a season has ended with a reward: of the arena, of the free battle, or
// both.
class UI_SeasonRewardPopuop : public Popup {
 public:
  enum class Type : std::int32_t { PVE, FREE_BATTLE };

  static void Describe(Kind<UI_SeasonRewardPopuop>& kind);

  // 1 for each that has.
  void init(std::uint8_t PVE, std::uint8_t FREE_BATTLE);

 private:
  void ButtonClickClose() { CloseOwn(byCloseEvent); }
  void CloseEvent() { ShowNextView(); }
  // After the last, it makes way for the next notice.
  void ShowNextView();

  Ref<Label> Titlelabel, Infolabel, Buttonlabel;
  std::queue<Type> queueView;
};
