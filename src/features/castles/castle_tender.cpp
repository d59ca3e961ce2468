/*
 * Runs one popup in two modes: raising the guild's bid by a typed amount, or moving it to another
 * castle. Raise and Move both begin with Open, which stores the callback and shows the parts of
 * that mode, and then fill the labels and set the amount. The confirming button passes that amount
 * to the callback. The popup doesn't close itself on confirming.
 */
#include "features/castles/castle_tender.h"

#include "engine/widgets/label.h"
#include "features/castles/castle_data.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/widgets/number_pad.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(CastleTender);

namespace CM = CommonMethod;

void CastleTender::Describe(Kind<CastleTender>& kind) {
  using Self = CastleTender;
  kind.Widget("TenderInfo/CurrentGuildMoney/lbl_Value", &Self::guildGold);
  kind.Widget("TenderInfo/MinTenderValue/lbl_Name", &Self::leastTitle);
  kind.Widget("TenderInfo/MinTenderValue/lbl_Value", &Self::least);
  kind.Widget("TenderInfo/MaxTenderValue/lbl_Name", &Self::mostTitle);
  kind.Widget("TenderInfo/MaxTenderValue/lbl_Value", &Self::most);
  kind.Widget("TenderInfo/CurrentTenderValue", &Self::ownBidRow);
  kind.Widget("TenderInfo/CurrentTenderValue/lbl_Value", &Self::ownBid);
  kind.Widget("TenderInfo/Input", &Self::inputRow);
  kind.Widget("TenderInfo/Input/lbl_Value", &Self::input);
  kind.Widget("TenderInfo/ChangeCastle", &Self::castleRow);
  kind.Widget("TenderInfo/ChangeCastle/lbl_Value", &Self::castleName);
  kind.Widget("TenderInfo/ChangeTip", &Self::tip);
  kind.Widget("TenderInfo/Caculate", &Self::pad);
  kind.Operation("OnClickTender", &Self::OnClickTender);
  kind.Operation("Close", &Self::Close);
}

// The two upper rows serve both modes under different titles: least and most when raising, the new
// bid and the fee when moving. The rest is shown in one mode only, and is set each time because
// the same popup is used again.
void CastleTender::Open(bool isMove, std::function<void(std::int64_t)> bid) {
  send = std::move(bid);
  Object().SetActive(true);
  ShowHeld(*guildGold, WealthType::guild_gold);
  leastTitle->SetText(Text(isMove ? "IDS_Castle_Bid_Change" : "IDS_Castle_Bid_Min"));
  mostTitle->SetText(Text(isMove ? "IDS_Fees" : "IDS_Castle_Bid_Max"));
  for (const auto& part : {castleRow, tip}) SetShown(part, isMove);
  for (const auto& part : {ownBidRow, inputRow}) SetShown(part, !isMove);
  // Close goes through this entry, whose callback is what hides the popup.
  backEntry.Open(UI_POPUP_STATE::NONE, {*this, [this] { Object().SetActive(false); }});
}

// The bounds are only displayed. The pad itself takes 0 to 999,999,999,999, and the callback
// receives the amount as typed.
void CastleTender::Raise(Bounds bounds, std::uint64_t own, std::function<void(std::int64_t)> bid) {
  constexpr std::int64_t longest = 999'999'999'999;
  Open(false, std::move(bid));
  least->SetText(CM::GetCommaText(bounds.least));
  most->SetText(CM::GetCommaText(bounds.most));
  ownBid->SetText(CM::GetCommaText(own));
  input->SetText("0");
  // Clears what an earlier opening left, so confirming without typing sends 0.
  amount = 0;
  pad->Edit(0, longest, [this](std::int64_t typed) {
    amount = typed;
    input->SetText(CM::GetCommaText(typed));
  });
}

// The fee is shown but not sent. With a base of 1,000 and a fee of 50, the upper row shows 1,050
// and the lower one 50, while the callback gets 1,000.
void CastleTender::Move(const CastleData& castle, std::function<void(std::int64_t)> bid) {
  Open(true, std::move(bid));
  most->SetText(CM::GetCommaText(castle.auctionFeesValue));
  least->SetText(CM::GetCommaText(castle.baseTenderMoney + castle.auctionFeesValue));
  castleName->SetText(castle.castleName);
  amount = castle.baseTenderMoney;
  pad->Rest();
}
