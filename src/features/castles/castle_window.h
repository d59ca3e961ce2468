#pragma once
#include "engine/scene/object.h"
#include "features/castles/castle_rows.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/widgets/countdown.h"

struct CSPACKET_CASTLE_WAR_APPLICATION_INFO;

// Base of the two windows for sieges. The castles are on the left, and the selected one with its holder,
// rewards and rules is in the middle. Both windows have a button to enter the castle. A castle is selected
// when the server's data about it arrives.
class CastleWindow : public Component {
 public:
  static void Describe(Kind<CastleWindow>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // Requests the window's data again. The selected castle stays selected.
  void ReadAgain();
  void OnClickBack() { backEntry.Close(); }
  void OnClick_Open_Popup_OccupationReward();
  void OnClick_Open_Popup_Rule() { OpenPopup(rulePopup); }
  void OnClickPopClose() { popupEntry.Close(); }
  void OnClickEnter();

 protected:
  // Returns true if the message being handled answers ReadAgain().
  static bool IsReadAgain();
  void OpenList();
  CastleData* Find(std::uint32_t castle); // null if the castle isn't listed
  CastleData* Chosen() { return Find(static_cast<std::uint32_t>(currentCastle)); }
  void Choose(const CastleData& castle);

  static bool IsLeader(); // also shows a message if the player isn't the leader
  static std::int32_t LevelOf(std::uint64_t guildExp);
  bool IsHolder(const CastleData& castle) const;
  static std::uint64_t GuildGold();
  static void KeepGuildGold(std::uint64_t gold);

  virtual void AskAbout(std::int32_t castle) = 0; // called when the player has tapped the castle
  virtual void ShowRow(CastleAuctionItem& row, const CastleData& castle) = 0;
  virtual void ShowDetails(const CastleData& castle) = 0; // on the right side of the window
  virtual std::int32_t OwnCastle() const = 0; // castle for which the player's guild fights; 0 for none
  virtual std::string_view EntryRefusal(bool isInvolved) const = 0; // empty if the player may enter

  std::vector<CastleData> castleData;
  std::int32_t currentCastle = 0;
  Deadlines changes; // the begin and the end of bids, applications and sieges

 private:
  void OpenPopup(Ref<SceneObject> popup);
  void CloseEvent();
  static void Enter(std::int32_t castle);

  RowPool<CastleAuctionItem> rows;
  Ref<SceneObject> grid, center, right, rewardPopup, rulePopup;
  Ref<Label> castleName, castleDesc, holder, exp, gold, guildPoint, buffText;
  Ref<Sprite> holderIcon, buffIcon;
  std::vector<Ref<Label>> win, lose; // rewards for winning and for losing: experience, gold and guild points
  BackEntry backEntry, popupEntry;
};
