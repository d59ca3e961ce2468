#pragma once
#include "protocol/content/free_battle.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/rewards/ui_pvp_gift_list_item.h"

class Button;
class Label;
class ScrollView;
class Sprite;

// Window that leads into the free battle. It shows the player's results there, and his rewards.
class UI_Pvp : public Component {
 public:
  enum class REWARD_TYPE : std::int32_t { DAY = 1, SEASON };

  static inline Ref<UI_Pvp> instance;

  static void Describe(Kind<UI_Pvp>& kind);
  void OnCreate() override;

  static bool IsUnlocked(); // returns true if the hero's level is high enough
  static void Ask(); // requests the data; the server's answer opens the window
  static void ReadAgain(); // requests the data for the red dot and the open window; opens nothing
  static void Handle(const Receive_FreeBattle_Info& info);

  void GiftButtonClick();
  void PvpStart();
  void OpenPopup();
  void ClosePopup() { popupEntry.Close(); }
  void DayButtonClick() { ShowRewards(REWARD_TYPE::DAY); }
  void SeasonButtonClick() { ShowRewards(REWARD_TYPE::SEASON); }
  void BackButtonClick();

  // `GetCurrLevel`, `GetCurrNick` and `GetCurrCharId` return data of the player's own hero. They return 0 or
  // "" if he is neither in a town nor in a field.
  static std::int32_t GetCurrLevel();
  static std::string GetCurrNick();
  static std::int32_t GetCurrCharId();

 private:
  static void ShowRecord(const Receive_FreeBattle_Info& info); // opens the window if it is closed
  void DataSetting(const Receive_FreeBattle_Info& info);
  void Close();
  void TakeReward(const CSPACKET_FREEBATTLE_REWARD& claimed);
  void SetRewardData();
  void ShowRewards(REWARD_TYPE type);

  Receive_FreeBattle_Info currentFreeBattleData;
  Ref<Label> level, nick, score, power, kills, reward;
  Ref<Button> claim;
  Ref<Sprite> charImage, rewardIcon;
  Ref<SceneObject> lockImage, popupPanel;
  Ref<ScrollView> rewardScrollView;
  Ref<SceneObject> scrollGrid;
  std::vector<Ref<Button>> PopupTabButton; // for DAY and SEASON
  std::vector<Ref<Label>> PopupButtonLabel;
  RowPool<UI_PvpGiftListItem> rows;
  BackEntry backEntry, popupEntry;
};

// Shows the face of the hero class. Changes nothing if the tables lack the class.
void ShowClassFace(Ref<Sprite> face, std::int32_t heroClass);
