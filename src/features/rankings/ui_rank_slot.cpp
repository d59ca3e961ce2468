/*
 * Draws one place of a ranking, in the list or as the player's own. SetScrollItem stores the
 * place, then sets rank, holder, value and buff, with the board deciding which widgets are used
 * and what they say. Clicks arrive later and work from what was stored then. UI_Rank_SlotPlayer
 * wraps such a slot with a title, and shows a text in its stead if the player or the guild has no
 * place.
 */
#include "features/rankings/ui_rank_slot.h"

#include "core/events/notices.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/other_player.h"
#include "features/rankings/ui_rank_reward_popup.h"
#include "gear/hero/character_view_manager.h"
#include "net/ask_once.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "protocol/guild/guild_info.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/social_popups.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_Rank_Slot);
COMPONENT(RankList);
COMPONENT(UI_Rank_SlotPlayer);

using enum RankBoard;

namespace {

// Row of the client commands that decides if the power is shown next to a place. Only the value 1
// shows it.
constexpr std::int32_t showPowerCommand = 49;
constexpr int lastMedal = 3, highestGrade = 10;

// Shows the sprite with that name. If the name is empty, shows the number instead.
void ShowEither(Sprite& sprite, Label& label, const std::string& name, const std::string& number) {
  sprite.Object().SetActive(!name.empty());
  label.Object().SetActive(name.empty());
  if (!name.empty()) CommonMethod::SetSprite(sprite, "window/" + name);
  label.SetText(number);
}

void ShowRankOrMedal(Sprite& sprite, Label& label, int rank) {
  // Rank 2 shows the sprite Icon_Atk_Rank2, rank 4 the text "4", and rank 0 a dash, as it means
  // that there is no rank.
  const bool hasMedal = rank >= 1 && rank <= lastMedal;
  ShowEither(sprite, label, hasMedal ? fmt::format("Icon_Atk_Rank{}", rank) : "",
             rank == 0 ? "-" : std::to_string(rank));
}

void ShowGrade(Sprite& sprite, Label& label, int grade) {
  // The sprites count the other way round: grade 10 shows Icon_PVPRank1, and grade 1 shows
  // Icon_PVPRank10. A grade outside 1 to 10, such as 0, appears as a number.
  const bool hasBadge = grade >= 1 && grade <= highestGrade;
  ShowEither(sprite, label, hasBadge ? fmt::format("Icon_PVPRank{}", highestGrade + 1 - grade) : "",
             std::to_string(grade));
}

std::string IconOfHolder(const RankEntity& entity) {
  if (CategoryOf(entity.ranking.board) == eRankBoard_Type::GUILD)
    return GuildData::GetGuildMark(entity.markId);
  const auto* look = TableManager::instance->tableResources.GetData(entity.charType);
  // Without a row for the type the name is empty, and ShowRank then hides the icon.
  return look ? look->spriteName : "";
}

// The caption is a key for the texts, while the value is ready to show. Both are empty if the
// place shows no measure.
struct Measure {
  std::string_view caption;
  std::string value;
};

Measure MeasureOf(const RankEntity& entity) {
  switch (entity.ranking.board) {
    case TOTALPOWER:
      // A missing command isn't equal to 1 either, so it hides the power too.
      if (CommandNumber(showPowerCommand) != 1) return {};
      return {"IDS_Status_Power", CommonMethod::GetCommaText(entity.score)};
    case EXPERIENCE:
      // Nothing is needed here, as ShowHolder shows the level for every ranking.
      return {};
    case GUILD_LEVEL:
      return {"IDS_Rank_Slot_People", fmt::format("{}/{}", entity.memberCnt, entity.memberMaxCnt)};
    case GUILDWAR:
      // The rate is already in per cent and is only rounded: 66.666 becomes "66.67%".
      return {"IDS_GuildWar_ResultRate", fmt::format("{:.2f}%", entity.winRate)};
    default:
      // Used for the arena, the free battle and the raids.
      return {"IDS_Battle_Point_5", CommonMethod::GetCommaText(entity.score)};
  }
}

std::string WarRecordOf(const RankEntity& entity) {
  const auto term = [](std::string_view key, int count) { return fmt::format("{} {}", Text(key), count); };
  // Draws aren't sent, but are what remains: 20 wars with 12 wins and 5 defeats leave 3.
  return fmt::format("{}  {}  {}", term("IDS_GuildWar_Term_Win", entity.warWinCnt),
                     term("IDS_GuildWar_Term_Lose", entity.warLoseCnt),
                     term("IDS_Battle_Draw", entity.warCnt - entity.warWinCnt - entity.warLoseCnt));
}

// Returns true if the place gets the row's buff. Only the ranking of all heroes by power and the guilds'
// levels give buffs.
bool EarnsBuff(const RankEntity& entity, const TableDataResultRankBoardReward& row) {
  // The comparison includes the part, which is 0 here. A list of a single class is also
  // TOTALPOWER, but doesn't match.
  const bool isOfAllClasses = entity.ranking == RankBoardInfo{TOTALPOWER};
  // A guild with no experience gets no buff, whatever its rank.
  const bool isOfGuilds = entity.ranking.board == GUILD_LEVEL && entity.score > 0;
  const RewardRankType type = isOfAllClasses ? RewardRankType::TotalPower
                              : isOfGuilds   ? RewardRankType::GuildLevel
                                             : RewardRankType::None;
  // None is ruled out first, or a table row with type 0 would match the rankings without buffs.
  // Both ends of the range count.
  return type != RewardRankType::None && RewardRankType{row.rankingType} == type &&
         row.minRank <= entity.rankNum && entity.rankNum <= row.maxRank;
}

struct OwnWording {
  std::string_view title, none;
};

OwnWording OwnWordingOf(RankBoard board) {
  switch (board) {
    case TOTALPOWER:
      return {"IDS_Rank_Slot_Character_Title", "IDS_Rank_PlayerSlot_Character_None"};
    case EXPERIENCE:
      return {"IDS_Rank_Slot_Character_LevelTitle", "IDS_Rank_PlayerSlot_Character_None"};
    case GUILD_LEVEL:
      return {"IDS_Rank_Slot_Guild_Title", "IDS_Rank_PlayerSlot_Guild_None"};
    case GUILDWAR:
      return {"IDS_Ranking_Menu_GuildWar", "IDS_Rank_PlayerSlot_Guild_None"};
    case MUTU:
      return {"IDS_Rank_Slot_PVP_Title", "IDS_Rank_PlayerSlot_PVP_None"};
    case FREEBATTLE:
      return {"IDS_GreatBattle_Title", "IDS_Battle_Notic_Big"};
    case RAID:
      return {"IDS_Rank_Slot_Raid_Title", "IDS_Rank_PlayerSlot_Raid_None"};
  }
  return {};
}

// Returns true if the player or his guild has a place. In fights and raids, this is only so after taking
// part.
bool HasPlace(const RankEntity& entity) {
  const eRankBoard_Type category = CategoryOf(entity.ranking.board);
  // A hero or guild with an id has a place even with rank 0, which the slot shows as a dash. In
  // fights and raids rank 0 means no place, even if the id is set.
  const bool needsRank = category == eRankBoard_Type::PVP || category == eRankBoard_Type::RAID;
  return needsRank ? entity.rankNum > 0 : entity.id != 0;
}

void AskForGuild(std::uint64_t id) {
  Request_Guild_Opponent_Info request(WorldMap_CM_Protocol::CM_GUILD_OPPONENT_INFO);
  request.m_nGuildIdx = id;
  const auto show = [](const Receive_Guild_Opponent_Info& guild) {
    CommonMethod::CreateEventOpenGuildInfo(std::make_shared<RES_GuildInfoDataContainer>(guild));
  };
  // Id 0 stands for no guild and sends nothing. The wait for a reply to the tap starts only if
  // AskOnce returns true, so the order of the conditions matters.
  if (id != 0 && AskOnce(request, {std::nullopt, show, Nothing})) TapReply::Await();
}

} // namespace

void UI_Rank_Slot::Describe(Kind<UI_Rank_Slot>& kind) {
  using Self = UI_Rank_Slot;
  // No method here assigns isOwn; it is bound by this name. OnClicked uses it to tell the player's
  // own slot from the lines of the list.
  kind.Member("isOwn", &Self::isOwn);
  kind.Widget("Frame/Left/spt_icon", &Self::iconLeftSprite);
  kind.Widget("Frame/Left/lbl_rank", &Self::rankLabel);
  kind.Widget("Frame/Center/spt_icon", &Self::iconCenterSprite);
  kind.Widget("Frame/Center/lbl_rank", &Self::pvpRankLabel);
  kind.Widget("Frame/Center/lbl_level", &Self::levelLabel);
  kind.Widget("Frame/Center/lbl_PlayerName", &Self::playerNameLabel);
  kind.Widget("Frame/Center/lbl_GuildName", &Self::guildMasterNameLabel);
  kind.Widget("Frame/Right/GuildWar", &Self::guildWarLabel);
  kind.Widget("Frame/Right/lbl_text", &Self::totalPowerLabel);
  kind.Widget("Frame/Right/lbl_power", &Self::totalPowerCountLabel);
  kind.Widget("Frame/Right/Buff", &Self::buffObj);
  kind.Widget("Frame/Right/Buff/spt_icon", &Self::buffIcon);
  kind.Widget("Frame/Right/Buff/lbl_value", &Self::buffValueLabel);
  kind.Operation("OnClicked", &Self::OnClicked);
  kind.Operation("OnClickedBuff", &Self::OnClickedBuff);
}

void UI_Rank_Slot::SetScrollItem(const RankEntity& place) {
  // Must come first, because the four steps below and later clicks read `entity`.
  entity = place;
  ShowRank();
  ShowHolder();
  ShowValue();
  SetResultRewardBuff();
}

// In rankings of fights, the badge of the grade comes first, and the rank replaces the hero's icon.
void UI_Rank_Slot::ShowRank() {
  const bool isForFights = CategoryOf(entity.ranking.board) == eRankBoard_Type::PVP;
  if (!isForFights) {
    ShowRankOrMedal(*iconLeftSprite, *rankLabel, entity.rankNum);
    // Fights make this label visible when there is no medal, so a slot that is used again must
    // hide it.
    pvpRankLabel->Object().SetActive(false);
    const std::string icon = IconOfHolder(entity);
    iconCenterSprite->Object().SetActive(!icon.empty());
    return CommonMethod::SetSprite(iconCenterSprite, icon);
  }
  ShowGrade(*iconLeftSprite, *rankLabel, entity.combatGradeId);
  // Must follow ShowGrade, which has just written the grade's number into this label. The free
  // battle shows no number there.
  if (entity.ranking.board == FREEBATTLE) rankLabel->SetText("");
  ShowRankOrMedal(*iconCenterSprite, *pvpRankLabel, entity.rankNum);
}

void UI_Rank_Slot::ShowHolder() {
  levelLabel->SetText(std::to_string(entity.level));
  // Escaped so that marks in a name appear as text instead of changing how the label is drawn.
  playerNameLabel->SetText(EscapeMarkup(entity.nick));
  guildMasterNameLabel->SetText(EscapeMarkup(entity.belowNick));
}

void UI_Rank_Slot::ShowValue() {
  const auto [caption, value] = MeasureOf(entity);
  // An empty caption means that there is no measure, and isn't looked up as a text. The labels are
  // still set, to clear what an earlier place left there.
  totalPowerLabel->SetText(caption.empty() ? "" : Text(caption));
  totalPowerCountLabel->SetText(value);
  guildWarLabel->SetText(entity.ranking.board == GUILDWAR ? WarRecordOf(entity) : "");
}

// Shows the first row that fits the place and whose buff exists. Later rows are not looked at.
void UI_Rank_Slot::SetResultRewardBuff() {
  const TableManager& tables = *TableManager::instance;
  // Hidden first, so that a place without a buff doesn't keep the one shown before.
  buffObj->SetActive(false);
  for (const auto* row : tables.tableDataResultRankBoardReward.GetDatas()) {
    const auto* buff =
        EarnsBuff(entity, *row) ? tables.tableDataWorldBuff.GetData(row->rewardBuffId) : nullptr;
    // Also skips a row that fits but names a buff that isn't in the table.
    if (!buff) continue;
    const bool isRate = buff->messageValue[0] == "rate";
    // Rates are stored in hundredths: 1500 is shown as 15. Other values are shown as they are.
    const std::string value = fmt::format("{}", static_cast<float>(row->buffValue) * (isRate ? 0.01f : 1));
    buffValueLabel->SetText(Text("IDS_Ranking_Buff_Value", value));
    CommonMethod::SetSprite(buffIcon, buff->spriteName);
    // Kept for OnClickedBuff, which opens the tooltip with this text.
    buffDesc = Text(buff->messageLocalize, value);
    return buffObj->SetActive(true);
  }
}

void UI_Rank_Slot::OnClicked() {
  // While the view of a character is open, clicks on a place do nothing.
  if (CharacterViewManager::IsOpen()) return;
  const bool isGuild = CategoryOf(entity.ranking.board) == eRankBoard_Type::GUILD;
  // Another guild opens its info. The player's own guild goes on to the next line, which looks at
  // its master, as `belowNick` holds the master's name for guilds.
  if (isGuild && !isOwn) return AskForGuild(entity.id);
  OtherPlayer{isGuild ? entity.belowNick : entity.nick, entity.charType}.LookAt();
}

void UI_Rank_Slot::OnClickedBuff() {
  CommonMethod::CreateEventOpenTooltip(buffDesc);
}

void UI_Rank_SlotPlayer::Describe(Kind<UI_Rank_SlotPlayer>& kind) {
  kind.Widget("Slot", &UI_Rank_SlotPlayer::slot);
  kind.Widget("Top/lbl_text", &UI_Rank_SlotPlayer::titleTopLabel);
  kind.Widget("Top/lbl_desc", &UI_Rank_SlotPlayer::descTopLabel);
  kind.Widget("NONE", &UI_Rank_SlotPlayer::noneObject);
  kind.Widget("NONE/lbl_text", &UI_Rank_SlotPlayer::titleNoneLabel);
}

void UI_Rank_SlotPlayer::updateUI(const RankEntity& own) {
  const OwnWording wording = OwnWordingOf(own.ranking.board);
  titleTopLabel->SetText(Text(wording.title));
  titleNoneLabel->SetText(Text(wording.none));
  // These are the two rankings that can give a buff, the same as in EarnsBuff. The lists of single
  // classes are left out again by their part.
  descTopLabel->SetActive(own.ranking == RankBoardInfo{TOTALPOWER} || own.ranking.board == GUILD_LEVEL);
  const bool hasPlace = HasPlace(own);
  noneObject->SetActive(!hasPlace);
  slot->Object().SetActive(hasPlace);
  // Without a place the slot isn't filled and keeps its old content, which can't be seen because
  // the slot was hidden above.
  if (hasPlace) slot->SetScrollItem(own);
}
