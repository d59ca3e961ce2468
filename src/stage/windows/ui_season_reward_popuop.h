#pragma once
#include <queue>

#include "ui/popups/popup.h"

class Label;
struct Receive_SeasonReward;

// Tells, on entering the game, that a season has ended with a reward: of the arena, of the free battle, or
// both.
class UI_SeasonRewardPopuop : public Popup {
 public:
  enum class Type : std::int32_t { PVE, FREE_BATTLE };

  static void Describe(Kind<UI_SeasonRewardPopuop>& kind);

  static void Keep(const Receive_SeasonReward& data);
  static void Open(); // or the next notice, where no season has ended
  void init(const Receive_SeasonReward& season);

 private:
  void ButtonClickClose() { CloseOwn(byCloseEvent); }
  void CloseEvent() { ShowNextView(); }
  // After the last, it makes way for the next notice.
  void ShowNextView();

  Ref<Label> Titlelabel, Infolabel, Buttonlabel;
  std::queue<Type> queueView;
};
