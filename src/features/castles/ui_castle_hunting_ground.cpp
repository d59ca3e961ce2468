/*
 * Fills the world map's popup about one castle region and answers its buttons. Open receives the
 * server's castle info, makes the window if none is open, and passes the info to Show. Show stores
 * the region, its table row, the day's score and the reward flag, then fills the labels, rank rows
 * and item icons. The click handlers work later from these stored fields, so Show has to run
 * before them. When the day changes, the window asks the server for its info again.
 */
#include "features/castles/ui_castle_hunting_ground.h"

#include "core/helpers/game_objects.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "features/castles/castle_rows.h"
#include "features/free_battle/ui_pvp.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "protocol/guild/castles.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/guild_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_hero.h"
#include "world/maps/world_map_window.h"
#include "world/travel/region_level.h"

COMPONENT(UI_Castle_HuntingGround);

namespace CM = CommonMethod;

namespace {

const PageOf<UI_Castle_HuntingGround> groundPage(Page::CastleGround,
                                                 {.path = "Prefabs/InGame/Panel_Popup_Castle_HuntingGround"});

using GroundAgain = Again<Request_CastleInfo>;

} // namespace

void UI_Castle_HuntingGround::Ranker::Describe(RecordMembers<Ranker>& members) {
  members.Member("lbl_Name", &Ranker::lbl_Name);
  members.Member("lbl_Point", &Ranker::lbl_Point);
}

// Ties fields to children of the prefab by path, and handlers to names. Both are plain strings, so
// the compiler does not notice when a child is renamed in the prefab.
void UI_Castle_HuntingGround::Describe(Kind<UI_Castle_HuntingGround>& kind) {
  using Self = UI_Castle_HuntingGround;
  kind.Widget("Center/Right/UserInfo/lbl_UserLevel", &Self::userLevel);
  kind.Widget("Center/Right/UserInfo/lbl_UserName", &Self::userName);
  kind.Widget("Center/Right/UserInfo/spt_UserIconFrame/spt_UserIcon", &Self::userIcon);
  kind.Widget("Center/Right/UserInfo/lbl_UserPoint/lbl_UserPointValue", &Self::userPoint);
  kind.Widget("Center/Right/UserInfo/lbl_UserRank/lbl_UserRankValue", &Self::userRank);
  kind.Widget("Center/Right/RewardPoint/lbl_PointReward/lbl_PointRewardValue", &Self::pointReward);
  kind.Widget("Center/Right/RewardPoint/Gauge", &Self::gauge);
  kind.Widget("Center/Right/RewardPoint/btn_Reward", &Self::rewardButton);
  kind.Widget("Center/Left/Tip/lbl_TipText", &Self::tip);
  kind.Widget("Center/Left/CastleInfo/spt_Level/lbl_Level", &Self::levels);
  kind.Widget("Center/Left/CastleInfo/lbl_CastleName", &Self::castleName);
  kind.Widget("Center/Left/CastleInfo/spt_CastleIcon", &Self::castleIcon);
  kind.Widget("Center/Left/CastleInfo/GuildName/lbl_GuildName", &Self::guildName);
  kind.Widget("Center/Left/CastleInfo/GuildName/spt_GuildIcon", &Self::guildIcon);
  kind.Widget("Center/Left/CastleInfo/GuildOwner/lbl_UserName", &Self::master);
  kind.Widget("Center/Left/Reward/Panel_Reward/Grid", &Self::itemGrid);
  kind.Widget("Center/Popup_RankReward", &Self::popupRankReward);
  kind.Widget("Center/Popup_RankReward/spt_Frame/RewardList/Grid", &Self::rewardGrid);
  kind.Member("rankers", &Self::rankers);
  kind.Operation("OnClickClose", &Self::OnClickClose);
  kind.Operation("OnClickEnter", &Self::OnClickEnter);
  kind.Operation("OnClickReward", &Self::OnClickReward);
  kind.Operation("OnClickShowRewardList", &Self::OnClickShowRewardList);
  kind.Operation("OnClickRewardListClose", &Self::OnClickRewardListClose);
}

void UI_Castle_HuntingGround::OnCreate() {
  // Open calls Show through `instance` right after making the window, so it must be set here.
  instance = *this;
  // Score and reward count for one day, so the window asks anew when the day changes. The lambda
  // captures `this`, so it sends the region shown at that moment, not the one at creation.
  OnChange(*this, Change::Day, [this] {
    GroundAgain request;
    request.regionCode = static_cast<std::uint32_t>(regionCode);
    AskOnce(request, NoCallbacks());
  });
}

void UI_Castle_HuntingGround::Open(const Receive_CastleInfo& info) {
  // Drops the info if the world map has closed. An answer to the day's renewed request may refresh
  // an open window, but must not open one that the player has closed in the meantime.
  if (!IsOpen(Page::WorldMap) || (Asked<GroundAgain>() && !IsOpen(Page::CastleGround))) return;
  const Ref<SceneObject> map = WorldMapWindow::instance->worldMapPopupObject.PopupBody;
  // A window that is already open is kept and filled again, so there is never a second one from
  // here.
  if (!IsOpen(Page::CastleGround)) {
    const auto window = groundPage.Make();
    if (!window) return;
    window->Object().SetParent(map->Find("Camera"));
    // Reset after SetParent, so that the position and scale are relative to the map's camera.
    CM::ResetTransfrom(window->Object());
  }
  instance->Show(info);
}

void UI_Castle_HuntingGround::Show(const Receive_CastleInfo& info) {
  regionCode = static_cast<std::int32_t>(info.regionCode);
  // Must come before the Update calls, which read `row`. It may be null for a region without a
  // table row, and each use checks for that.
  row = TableManager::instance->tableDataBaseCastle.GetData(regionCode);
  isRewardReceived = info.dailyReward == 1;
  // The rule reads the fields when it is evaluated, so it follows later changes to the score and
  // the flag. With a needed score of 500 and a daily score of 300, it refuses and names 500; from
  // 500 on, it allows the click. A region without a row is refused like a received reward.
  rewardButton->AllowUnless([this]() -> std::string {
    if (!row || isRewardReceived) return Text("IDS_WhyNot_Received");
    return dailyScore >= row->needScore ? "" : Text("IDS_WhyNot_Score", row->needScore);
  });
  UpdateUserInfo(info.dailyScore, info.rank);
  UpdateCastleInfo(info);
  UpdateRankInfo(info);
  // A copy, because the list is trimmed below and the table's row must stay as it is.
  std::vector<std::string> icons = row ? row->lstItemIcon : std::vector<std::string>();
  std::erase(icons, "");
  items.Fill(icons, "Prefabs/InGame/Simple_RewardItem", *itemGrid,
             [](Sprite& item, const std::string& icon) { CM::SetSprite(item, icon); });
  // The list of rank rewards was filled from the previous row, so it is closed before new data is
  // shown.
  listEntry.Close();
  // The window closes through this entry: OnClickClose closes the entry, and CloseEvent then
  // destroys the object.
  backEntry.Open(UI_STATE::CASTLE_HUNTING_GROUND, {this, &UI_Castle_HuntingGround::CloseEvent});
}

void UI_Castle_HuntingGround::UpdateUserInfo(std::uint32_t point, std::uint32_t rank) {
  // 64 bits like dailyScore, because std::min needs two arguments of the same type.
  const std::int64_t most = row ? row->needScore : 0;
  dailyScore = point;
  // The gauge and its label stop at the needed score, but the player's own points do not. With 700
  // points and 500 needed, they show 500/500, and userPoint shows 700.
  const std::int64_t shown = std::min(dailyScore, most);
  userLevel->SetText(fmt::format("LV {}", UI_Pvp::GetCurrLevel()));
  userName->SetText(EscapeMarkup(UI_Pvp::GetCurrNick()));
  userPoint->SetText(std::to_string(point));
  userRank->SetText(std::to_string(rank));
  pointReward->SetText(fmt::format("{}/{}", shown, most));
  gauge->SetValue(Share(shown, most));
  // If the character has no row, the icon stays as it was.
  if (const auto* hero = TableManager::instance->tableBaseCharacter.GetData(UI_Pvp::GetCurrCharId()))
    CM::SetSprite(userIcon, hero->fath_spritename_icon);
}

void UI_Castle_HuntingGround::UpdateCastleInfo(const Receive_CastleInfo& info) {
  tip->SetText(row ? Text(row->desc) : "");
  // Without a map node, the level range, name and icon keep what they showed before.
  if (const worldMapData* node = WorldMapWindow::instance->GetWorldmapData(regionCode)) {
    levels->SetText(fmt::format("{} {} ~ {}", Text("IDS_Require_Level"), node->min_lv, node->max_lv));
    castleName->SetText(WorldMapWindow::GetWorldMapNameWithComplexity(node->name, node->complexity));
    CM::SetSprite(castleIcon, node->icon);
  }
  // An empty guild name means that nobody holds the castle. The master is then a dash, and the
  // mark is -1 whatever the server sent.
  const bool isHeld = !info.guildName.empty();
  guildName->SetText(isHeld ? EscapeMarkup(info.guildName) : Text("IDS_Not_Occupy_Guild"));
  master->SetText(isHeld ? EscapeMarkup(info.guildMasterNick) : "-");
  ShowGuildMark(guildIcon, isHeld ? static_cast<std::int32_t>(info.guildMark) : -1);
}

void UI_Castle_HuntingGround::UpdateRankInfo(const Receive_CastleInfo& info) {
  // Clears all rows first, since the server may send fewer players than there are rows, and old
  // names would remain after a refresh.
  for (const Ranker& line : rankers) {
    line.lbl_Name->SetText("-");
    line.lbl_Point->SetText("");
  }
  for (const CSPACKET_CASTLE_RANKER& ranker : info.lst_ranker) {
    // Ranks count from 1, so rank 1 goes to rankers[0]. With three rows, rank 4 is skipped, as are
    // rank 0 and players without a name. If a rank occurs twice, the later player is shown.
    if (ranker.nickName.empty() || ranker.rank < 1 || ranker.rank > rankers.size()) continue;
    const Ranker& line = rankers[ranker.rank - 1];
    line.lbl_Name->SetText(EscapeMarkup(ranker.nickName));
    line.lbl_Point->SetText(std::to_string(ranker.score));
  }
}

void UI_Castle_HuntingGround::OnClickReward() {
  constexpr std::uint8_t scoreReward = 1;
  // The flag is checked here again to explain the refusal. The needed score is part of the
  // button's own rule in Show.
  if (isRewardReceived) return ShowTooltipText("IDS_Castle_Already_Reward");
  Request_CastleReward request;
  request.regionCode = static_cast<std::uint32_t>(regionCode);
  request.rewardType = scoreReward;
  AskOnce(request, NoCallbacks());
}

void UI_Castle_HuntingGround::ReceiveReward(const Receive_CastleReward& reply) {
  if (reply.dailyReward == 0) return;
  // Sets the flag, which makes the button's rule refuse from now on. The exchange returns the old
  // value, so a second reply does not show the message again.
  if (!std::exchange(isRewardReceived, true)) ShowTooltipText("IDS_ScoreReward_Send");
}

void UI_Castle_HuntingGround::OnClickShowRewardList() {
  // Without a castle row, the list is filled from group 0.
  const auto places =
      TableManager::instance->tableDataBaseCastleRankReward.GetGroupData(row ? row->rankRewardGroupID : 0);
  rewards.Fill(
      places, "Prefabs/OutGame/PVP/UI_PvpGiftListItem", *rewardGrid,
      [](UI_PvpGiftListItem& item, const TableDataBaseCastleRankReward* place) {
        // A place covers a range of ranks. When both ends are equal, such as 1 and 1, the text
        // names one rank; 4 and 10 use the text for a range.
        const std::array ranks{std::to_string(place->rankValueLow), std::to_string(place->rankValueHigh)};
        const ProductType type{place->rewardItemType};
        item.Show(
            {ranks[0] == ranks[1] ? Text("IDS_Rank_Value_Decs_01", ranks[0])
                                  : Text("IDS_Rank_Value_Decs_02", ranks),
             GameItem::GetItemName(type, place->rewardItemID),
             GameItem::GetItemIconPath(type, place->rewardItemID, CommonClass::ItemInfo::IconProperty::Icon),
             place->rewardItemCount, false});
      });
  popupRankReward->SetActive(true);
  // Hiding the popup is left to the entry, so closing the list by its button and through the entry
  // take the same path.
  listEntry.Open(UI_POPUP_STATE::CASTLE_HUNTING_GROUND_RANK_REWARD,
                 {*this, [this] { popupRankReward->SetActive(false); }});
}

void UI_Castle_HuntingGround::OnClickEnter() {
  const auto* node = WorldMapWindow::instance->GetWorldmapData(regionCode);
  const std::string name =
      node ? WorldMapWindow::GetWorldMapNameWithComplexity(node->name, Complexity::NONE) : "";
  OfferPlayer(WithMonsterWarning(Text("IDS_GuildWar_MoveMsg", name), regionCode),
              AnswerTo(*this, [region = regionCode] {
                // Checked when the player answers, because a fight may have begun while the
                // question was open.
                if (BlockedByFight()) return;
                WorldMapWindow::SendPacket_GoCastle(region);
                // The window may be gone by now, so it is reached through `instance`.
                if (instance) instance->OnClickClose();
              }));
}
