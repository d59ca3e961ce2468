/*
 * Does the work that the castle windows share: the list of castles, the details of the chosen one,
 * its popups and the way into it. OpenList starts without a choice; a tap on a row calls AskAbout,
 * and Choose shows a castle and redraws the rows. The records in castleData are the shared state,
 * in the same order as the rows. ReadAgain asks the server anew when something has changed and
 * keeps the player's choice.
 */
#include "features/castles/castle_window.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_hero.h"
#include "world/maps/world_map_window.h"
#include "world/travel/region_level.h"
#include "world/windows/ui_world_map.h"

namespace CM = CommonMethod;

namespace {

using BasicsAgain = Again<Request_CastleWarApplicationBasicInfo>;

} // namespace

void CastleWindow::Describe(Kind<CastleWindow>& kind) {
  using Self = CastleWindow;
  kind.Widget("Left/Panel_CastleList/Grid", &Self::grid);
  kind.Widget("Center", &Self::center);
  kind.Widget("Right", &Self::right);
  kind.Widget("Center/Castle/lbl_Name", &Self::castleName);
  kind.Widget("Center/Castle/Desc/lbl_Desc", &Self::castleDesc);
  kind.Widget("Center/Guild/lbl_GuildMasterName", &Self::holder);
  kind.Widget("Center/Guild/spt_GuildIcon", &Self::holderIcon);
  kind.Widget("Center/RewardInfo/RewardIcon_01/lbl_Value", &Self::exp);
  kind.Widget("Center/RewardInfo/RewardIcon_02/lbl_Value", &Self::gold);
  kind.Widget("Center/RewardInfo/RewardIcon_03/lbl_Value", &Self::guildPoint);
  kind.Widget("Popup_Reward", &Self::rewardPopup);
  kind.Widget("Popup_Rule", &Self::rulePopup);
  kind.Widget("Popup_Reward/Frame/Reward/WahthIcon_01", &Self::buffIcon);
  kind.Widget("Popup_Reward/Frame/Reward/WahthIcon_01/lbl_Desc", &Self::buffText);
  kind.Member("win", &Self::win);
  kind.Member("lose", &Self::lose);
  kind.Operation("OnClickBack", &Self::OnClickBack);
  kind.Operation("OnClick_Open_Popup_OccupationReward", &Self::OnClick_Open_Popup_OccupationReward);
  kind.Operation("OnClick_Open_Popup_Rule", &Self::OnClick_Open_Popup_Rule);
  kind.Operation("OnClickPopClose", &Self::OnClickPopClose);
  kind.Operation("OnClickEnter", &Self::OnClickEnter);
}

void CastleWindow::OnCreate() {
  OnChange(*this, Change::OtherPlayers, [this] { ReadAgain(); });
}

void CastleWindow::OnFrame() {
  if (changes.HasPassedOne()) ReadAgain();
}

// Again gives the repeated question a type of its own, so it can be told from a plain
// Request_CastleWarApplicationBasicInfo.
bool CastleWindow::IsReadAgain() {
  return Asked<BasicsAgain>();
}

void CastleWindow::ReadAgain() {
  using enum WorldMap_SM_Protocol;
  // This may run only after a reconnection, when the window can be gone. It therefore holds a Ref
  // and tests it, where a bare pointer could dangle.
  const auto ask = [window = Ref(*this)] {
    if (!window) return;
    // Without this the player would be moved from the castle he was looking at to his guild's own.
    // Nothing is asked while no castle is chosen.
    const auto keepChoice = [window] { // the server sends the castle of the player's guild
      if (window->currentCastle != 0) window->AskAbout(window->currentCastle);
    };
    // Either of the two messages counts as the answer, since the server may reply with
    // applications or with an auction. A failure is passed over in silence.
    AskOnce(BasicsAgain(WorldMap_CM_Protocol::CM_CASTLE_WAR_APPLICATION_BASIC_INFO),
            {.owner = *window, .answered = keepChoice, .otherwise = Nothing},
            {SM_CASTLE_WAR_APPLICATION_BASIC_INFO, SM_CASTLE_AUCTION_BASIC_INFO});
  };
  WhenReconnected(ask);
}

// Replaces all records, so what was known of holders and bidders is dropped, and pointers from
// Find become invalid. The details stay hidden until Choose.
void CastleWindow::OpenList() {
  popupEntry.Close();
  castleData = AllCastles();
  currentCastle = 0;
  center->SetActive(false);
  right->SetActive(false);
  const auto choose = [this](std::int32_t castle) { AskAbout(castle); };
  rows.Fill(castleData, "Prefabs/InGame/CastleAuctionItem", *grid,
            [&](CastleAuctionItem& row, const CastleData& castle) {
              row.Show(castle, choose);
              row.ShowChosen(0);
              ShowRow(row, castle);
            });
  backEntry.Open(UI_STATE::CASTLE_AUCTION, {this, &CastleWindow::CloseEvent});
}

void CastleWindow::CloseEvent() {
  Object().Destroy();
}

// The server's ids are unsigned and the table's signed. std::cmp_equal compares their true values:
// -1 doesn't match 4294967295, which a plain == would accept. Null means that the list lacks the
// castle.
CastleData* CastleWindow::Find(std::uint32_t castle) {
  const auto found = std::ranges::find_if(
      castleData, [castle](const CastleData& each) { return std::cmp_equal(each.regionCode, castle); });
  return found == castleData.end() ? nullptr : &*found;
}

void CastleWindow::Choose(const CastleData& castle) {
  currentCastle = castle.regionCode;
  // Row i belongs to castleData[i] because OpenList filled the rows from that vector. Reordering
  // or changing its size without filling them again would break the pairing. All rows are redrawn,
  // since the frame also has to leave the former choice.
  for (std::size_t i = 0; i < rows.Count(); ++i) {
    rows[i].ShowChosen(currentCastle);
    ShowRow(rows[i], castleData[i]);
  }
  center->SetActive(true);
  right->SetActive(true);
  castleName->SetText(castle.castleName);
  castleDesc->SetText(castle.castleDesc);
  // An empty guild name is the mark of a free castle; the flag is then hidden by passing -1.
  const bool isHeld = !castle.occupyGuild.guildName.empty();
  holder->SetText(isHeld ? EscapeMarkup(castle.occupyGuild.guildName) : Text("IDS_Not_Owner"));
  ShowGuildMark(holderIcon, isHeld ? castle.occupyGuild.guildMark : -1);
  exp->SetText(CM::GetCommaText(castle.success.exp));
  gold->SetText(CM::GetCommaText(castle.success.gold));
  guildPoint->SetText(CM::GetCommaText(castle.success.guildPoint));
  ShowDetails(castle);
}

// Tells the player why he is refused, so it belongs in the answer to something he did, not in a
// silent check.
bool CastleWindow::IsLeader() {
  if (GuildData::IsGuildLeader()) return true;
  ShowTooltipText("IDS_Not_Bid_Member");
  return false;
}

std::int32_t CastleWindow::LevelOf(std::uint64_t guildExp) {
  return TableManager::instance->GetGuildExpToLevel(static_cast<std::int64_t>(guildExp));
}

// Checks for an empty name first, or a player without a guild would count as the holder of a free castle.
bool CastleWindow::IsHolder(const CastleData& castle) const {
  return !castle.occupyGuild.guildName.empty() && castle.occupyGuild.guildName == GuildData::GuildName();
}

std::uint64_t CastleWindow::GuildGold() {
  return static_cast<std::uint64_t>(UserInfo::instance().GetGoods(WealthType::guild_gold));
}

void CastleWindow::KeepGuildGold(std::uint64_t gold) {
  UserInfo::instance().SetGoods(WealthType::guild_gold, static_cast<std::int64_t>(gold));
}

// Both popups share one entry, so the former is closed first. The order matters when the same
// popup is opened twice: closing after SetActive(true) would hide it again.
void CastleWindow::OpenPopup(Ref<SceneObject> popup) {
  popupEntry.Close();
  popup->SetActive(true);
  popupEntry.Open(UI_POPUP_STATE::NONE, {*this, [popup] { popup->SetActive(false); }});
}

void CastleWindow::OnClick_Open_Popup_OccupationReward() {
  const CastleData* castle = Chosen();
  if (!castle) return;
  // The labels in win and lose must come in this order: exp, gold, guild points. Fewer labels show
  // only the first amounts; a fourth would make at() throw.
  const auto fill = [](const std::vector<Ref<Label>>& labels, const CastleOccupationReward& reward) {
    const std::array amounts{reward.exp, reward.gold, reward.guildPoint};
    for (std::size_t i = 0; i < labels.size(); ++i) labels[i]->SetText(CM::GetCommaText(amounts.at(i)));
  };
  fill(win, castle->success);
  fill(lose, castle->fail);
  const auto* row = TableManager::instance->tableDataBaseCastle.GetData(castle->regionCode);
  const auto* buff =
      row ? TableManager::instance->tableDataWorldBuff.GetData(row->occupyGuildBuffID) : nullptr;
  // The value is stored in hundredths: 1250 is shown as 12.5. A buff is looked up only through a
  // row, so row isn't null when buff is set. Without a buff there is a general text, and the icon
  // stays as it is.
  buffText->SetText(buff ? Text(buff->messageLocalize, row->occupyGuildBuffValue / 100.0)
                         : Text("IDS_Occup_Reward_Buff"));
  if (buff) CM::SetSprite(buffIcon, buff->spriteName);
  OpenPopup(rewardPopup);
}

void CastleWindow::OnClickEnter() {
  const CastleData* castle = Chosen();
  if (!castle) return;
  // The id is copied for the answer, because OpenList may replace the records while the question
  // is still open.
  const std::int32_t id = castle->regionCode;
  // The castle counts as the player's own if its holder has his guild's name or if OwnCastle gives
  // its id. The result is the key of a text to show; an empty one lets him go on to the question.
  const std::string_view refusal = EntryRefusal(IsHolder(*castle) || OwnCastle() == id);
  if (!refusal.empty()) return ShowTooltipText(refusal);
  OfferPlayer(WithMonsterWarning(Text("IDS_GuildWar_MoveMsg", castle->castleName), id),
              AnswerTo(*this, [id] { Enter(id); }));
}

// Runs once the player has agreed. The fight is checked here, not before the question, as one may
// begin while he decides. The map window, if there is one, is set for the occupation before the
// request is sent.
void CastleWindow::Enter(std::int32_t castle) {
  if (BlockedByFight()) return;
  if (UI_WorldMap::instance) UI_WorldMap::instance->SetCastleOccupation(true);
  WorldMapWindow::SendPacket_GoCastle(castle);
}
