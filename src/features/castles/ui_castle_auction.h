/*
 * Declares the window for castle auctions as a CastleWindow whose rows and details are replaced by
 * auction versions. Data arrives through the static Open first, and then through the
 * UpdateCastleAuctionItem overloads, one for each kind of message. The guild's own castle, rank
 * and money are kept here, and OwnCastle hands the castle to the base class.
 */
#pragma once
#include "engine/base/date.h"
#include "features/castles/castle_tender.h"
#include "features/castles/castle_window.h"

struct AskCallbacks;
struct CSPACKET_CASTLE_AUCTION_INFO;
struct Receive_CastleAuctionBasicInfo;
struct Receive_CastleAuctionBid;
struct Receive_CastleAuctionGiveup;
struct Receive_CastleAuctionInfo;

// Window in which guilds bid for the right to besiege a castle. It opens when the server sends the auction's
// data.
class UI_CastleAuction : public CastleWindow {
 public:
  // Set in OnCreate, so it refers to nothing until a first window has been created.
  static inline Ref<UI_CastleAuction> instance;

  static void Describe(Kind<UI_CastleAuction>& kind);
  void OnCreate() override {
    CastleWindow::OnCreate();
    instance = *this;
  }
  void OnFrame() override {
    // The times are refreshed on each frame, before the base class does its own work for the
    // frame.
    ShowTime();
    CastleWindow::OnFrame();
  }

  static void Open(const Receive_CastleAuctionBasicInfo& info);
  void UpdateCastleAuctionItem(const Receive_CastleAuctionInfo& info);
  void UpdateCastleAuctionItem(const Receive_CastleAuctionBid& bid);
  void UpdateCastleAuctionItem(const Receive_CastleAuctionGiveup& end);

  void OnClickOpenBiddingPopup();
  void OnClickTenderCancel();

 private:
  void Show(const Receive_CastleAuctionBasicInfo& info);
  void AskAbout(std::int32_t castle) override;
  AskCallbacks ReadsAnew(std::int32_t castle);
  void ShowRow(CastleAuctionItem& row, const CastleData& castle) override;
  void ShowDetails(const CastleData& castle) override;
  std::int32_t OwnCastle() const override { return myGuildTenderCastleID; }
  // Returns a view, so the text behind it must outlive the call. A string built inside the
  // function would dangle.
  std::string_view EntryRefusal(bool isInvolved) const override;

  static void KeepBidders(CastleData& castle, const std::vector<CSPACKET_CASTLE_AUCTION_INFO>& bidders);
  CastleTender::Bounds BoundsOf(const CastleData& castle) const;
  void OpenBiddingPopup(const CastleData& castle);
  // `gold` is signed, while myGuildTenderMoney is unsigned, so comparing the two needs a cast.
  void OnClickTender(std::int32_t castle, bool isMove, std::int64_t gold);
  void ShowTime();
  void ForgetBid();

  std::int32_t myGuildTenderCastleID = 0, myGuildRank = 0;
  std::uint64_t myGuildTenderMoney = 0;
  DateTime bidEnd, entryEnd, noticeTime; // by the server's clock
  Ref<Label> timeTitle, remainTime;
  Ref<SceneObject> ownBid, giveUpButton;
  Ref<CastleGuildItem> ownGuild;
  std::vector<Ref<CastleGuildItem>> bidders; // the three best
  Ref<CastleTender> tender;
};
