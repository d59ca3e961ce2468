#pragma once
#include <queue>

#include "ui/popups/popup.h"

class Label;
struct Receive_SeasonReward;

// When the player enters the game, tells him that a season has ended with a reward: of the arena, of the free
// battle, or of both.
class UI_SeasonRewardPopuop : public Popup {
 public:
  enum class Type : std::int32_t { PVE, FREE_BATTLE };

  static void Describe(Kind<UI_SeasonRewardPopuop>& kind);

  static void Keep(const Receive_SeasonReward& data);
  static void Open(); // if no season has ended, opens the next notice instead
  void init(const Receive_SeasonReward& season);

 private:
  void ButtonClickClose() { CloseOwn(byCloseEvent); }
  void CloseEvent() { ShowNextView(); }
  // Shows the next view. After the last view, closes the popup and opens the next notice.
  void ShowNextView();

  Ref<Label> titleLabel, infoLabel, buttonLabel;
  std::queue<Type> queueView;
};
