/*
 * Fills the two kinds of rows in the castle windows. A castle's row is first reset by Show, which
 * also stores its id and what a tap calls; ShowBid and ShowMark then add what concerns the
 * player's guild, and ShowChosen sets the frame. A guild's row is filled in one go.
 */
#include "features/castles/castle_rows.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(CastleAuctionItem);
COMPONENT(CastleGuildItem);

namespace CM = CommonMethod;

void CastleAuctionItem::Describe(Kind<CastleAuctionItem>& kind) {
  using Self = CastleAuctionItem;
  kind.Widget("lbl_CastleName", &Self::name);
  kind.Widget("lbl_AuctionRank", &Self::rankTitle);
  kind.Widget("lbl_AuctionRank/lbl_AuctionRank_Value", &Self::rank);
  kind.Widget("lbl_MinTender", &Self::leastTitle);
  kind.Widget("lbl_MinTender/lbl_MinTenderValue", &Self::least);
  kind.Widget("lbl_Tender", &Self::mark);
  kind.Widget("Selected", &Self::frame);
  kind.Operation("OnClick", &Self::OnClick);
}

void CastleAuctionItem::Show(const CastleData& castle, std::function<void(std::int32_t)> whenChosen) {
  id = castle.regionCode;
  choose = std::move(whenChosen);
  name->SetText(castle.castleName);
  // The values lie below their titles in the scene, so hiding a title hides its value too. ShowBid
  // therefore has to come after Show. The frame isn't reset here; that takes a call of ShowChosen.
  SetShown(rankTitle, false);
  SetShown(leastTitle, false);
  SetShown(mark, false);
}

// CastleWindow passes 0 for no choice, which takes the frame off as long as no castle has the id
// 0.
void CastleAuctionItem::ShowChosen(std::int32_t castle) {
  SetShown(frame, castle == id);
}

void CastleAuctionItem::ShowBid(const std::string& ownRank, std::int64_t leastBid) {
  SetShown(rankTitle, true);
  SetShown(leastTitle, true);
  rank->SetText(Text("IDS_Occup_Bid_Rank_Count", ownRank));
  least->SetText(CM::GetCommaText(leastBid));
}

void CastleAuctionItem::ShowMark(std::string_view textKey, bool shown) {
  mark->SetText(Text(textKey));
  SetShown(mark, shown);
}

void CastleGuildItem::Describe(Kind<CastleGuildItem>& kind) {
  using Self = CastleGuildItem;
  kind.Widget("spt_GuildIcon", &Self::icon);
  kind.Widget("lbl_GuildMasterName", &Self::name);
  kind.Widget("lbl_Level", &Self::level);
  kind.Widget("lbl_TenderMoney", &Self::money);
  kind.Widget("lbl_Rank", &Self::rank);
}

// The name is escaped so that the label doesn't read markup in it. A bid or rank of 0 leaves its
// label empty, as for a guild that has none.
void CastleGuildItem::Show(const CastleData::GuildInfo& guild) {
  ShowGuildMark(icon, guild.guildMark);
  name->SetText(EscapeMarkup(guild.guildName));
  level->SetText(fmt::format("LV {}", guild.guildLevel));
  money->SetText(guild.tenderMoney == 0 ? "" : CM::GetCommaText(guild.tenderMoney));
  rank->SetText(guild.guildRank == 0 ? "" : std::to_string(guild.guildRank));
}

// CastleWindow passes -1 for a castle that nobody holds, and relies on GetGuildMark giving an
// empty text for it.
void ShowGuildMark(Ref<Sprite> icon, std::int32_t mark) {
  const std::string sprite = GuildData::GetGuildMark(mark);
  SetShown(icon, !sprite.empty());
  if (!sprite.empty()) CM::SetSprite(icon, sprite);
}
