/*
 * Runs the free battle's window: the player's record, the next daily reward, the reward lists and
 * the way into the zone. A record from the server goes through Handle, which updates the reward
 * flag and the red dot, and shows the window if the player asked for it or it is already open.
 * DataSetting keeps a copy of the record, from which the reward button and the popup are drawn. A
 * claimed reward arrives as an event, and TakeReward corrects the copy without a new request.
 */
#include "features/free_battle/ui_pvp.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "engine/base/format.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/free_battle/free_battle_hours.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/stage_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/skills/world_map_unit_data.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/ask_for_ticket.h"

COMPONENT(UI_Pvp);

namespace CM = CommonMethod;
using enum WorldMap_CM_Protocol;

namespace {

using Row = TableDataFreeBattleReward;

const PageOf<UI_Pvp> battlePage(Page::FreeBattle,
                                {.path = "Prefabs/OutGame/PVP/UI_PVP", .disablesChat = true}, UI_Pvp::Ask);
using RecordAgain = Again<Request_FreeBattle_Info>;
constexpr Color chosenTab = FromRgb(200, 200, 200), otherTab = FromRgb(128, 128, 128);

// Returns the zone for the hero's level.
std::int32_t RegionFor(std::int32_t level) {
  // Each of these client commands contains the lowest level, the highest level and the zone.
  constexpr std::int32_t zoneCommands[] = {27, 28, 29};
  for (const std::int32_t command : zoneCommands) {
    // The first matching range wins. If the ranges were 1 to 30 and 31 to 60, level 31 would fail
    // the first upper bound and take the second zone. A command without an upper level never
    // matches, since an empty optional compares as less than a number.
    if (CommandNumber(command, 0) <= level && CommandNumber(command, 1) >= level)
      return CommandNumber(command, 2).value_or(battleRegion);
  }
  return battleRegion;
}

std::vector<const Row*> RowsOf(UI_Pvp::REWARD_TYPE type) {
  auto rows = TableManager::instance->tableDataFreeBattleReward.GetDatas();
  // This list is a copy, so erasing from it leaves the table whole; the pointers still refer to
  // the table's rows.
  std::erase_if(rows, [type](const Row* row) { return UI_Pvp::REWARD_TYPE{row->result_type} != type; });
  return rows;
}

const Row* DailyRow(std::uint32_t rewardId) {
  for (const Row* row : RowsOf(UI_Pvp::REWARD_TYPE::DAY)) {
    if (std::cmp_equal(row->subgroup_id, rewardId)) return row;
  }
  return nullptr;
}

// Returns the first reward that the player hasn't claimed yet, or null.
const Row* NextReward(const Receive_FreeBattle_Info& info) {
  for (const CSPACKET_FREEBATTLE_REWARD& each : info.m_listReward) {
    // An entry whose id has no daily row is skipped like a claimed one. Otherwise the order of the
    // server's list decides which reward is next.
    if (const Row* row = each.nGetReward == 0 ? DailyRow(each.nRewardId) : nullptr) return row;
  }
  return nullptr;
}

bool HasReward(const Receive_FreeBattle_Info& info) {
  const Row* next = NextReward(info);
  // Only the next reward counts: with a score of 60 and a next goal of 100 the result is false,
  // whatever the goals of later rewards are.
  return next && std::cmp_greater_equal(info.m_nScore, next->goalpoint_value);
}

// Needs no window, so the red dot also follows records that were read in the background.
void KeepReward(const Receive_FreeBattle_Info& info) {
  ThisAccount().Of<FreeBattleHours>().hasReward = HasReward(info);
  RefreshRedDot(NoticeType::DUNGEON_SINGLE);
}

// Returns the condition for the reward as text, and whether `rank` meets the condition for a reward of the
// season.
std::pair<std::string, bool> ConditionOf(const Row& row, std::int32_t rank) {
  const std::int32_t best = row.season_min_rank, worst = row.season_max_rank;
  if (UI_Pvp::REWARD_TYPE{row.result_type} == UI_Pvp::REWARD_TYPE::DAY)
    return {fmt::format("{}{}", row.goalpoint_value, Text("IDS_Guild_Main_PointUnit")), false};
  // This kind of row covers players without a rank and all from a given rank downwards. With
  // season_etc_rank = 101, the ranks 0, 101 and 250 meet it and 100 doesn't. It is tested first
  // because it doesn't use the two bounds.
  if (row.season_etc_rank != 0)
    return {Text("IDS_FreeBattle_Season_Value3"), rank == 0 || rank >= row.season_etc_rank};
  const std::array ranks{std::to_string(best), std::to_string(worst)};
  // Equal bounds are shown as a single rank. With the bounds 4 and 10, rank 7 meets the condition
  // and rank 11 doesn't.
  return {best == worst ? Text("IDS_FreeBattle_Season_Value1", ranks[0])
                        : Text("IDS_FreeBattle_Season_Value2", ranks),
          best <= rank && rank <= worst};
}

} // namespace

void UI_Pvp::Describe(Kind<UI_Pvp>& kind) {
  kind.Widget("Panel_Main/Body/Info/txt_Level", &UI_Pvp::level);
  kind.Widget("Panel_Main/Body/Info/txt_Nick", &UI_Pvp::nick);
  kind.Widget("Panel_Main/Body/Info/img_Char", &UI_Pvp::charImage);
  kind.Widget("Panel_Main/Body/Info/txt_Point", &UI_Pvp::score);
  kind.Widget("Panel_Main/Body/Info/txt_Battle", &UI_Pvp::power);
  kind.Widget("Panel_Main/Body/Info/Today/txt_TodayPoint", &UI_Pvp::kills);
  kind.Widget("Panel_Main/Body/Info/Gift/txt_Gift", &UI_Pvp::reward);
  kind.Widget("Panel_Main/Body/Info/Gift/img_Gift", &UI_Pvp::rewardIcon);
  kind.Widget("Panel_Main/Body/Info/Gift/img_Lock", &UI_Pvp::lockImage);
  kind.Widget("Panel_Main/Body/Info/Gift/btn_Gift", &UI_Pvp::claim);
  kind.Widget("Panel_Popup", &UI_Pvp::popupPanel);
  kind.Widget("Panel_Popup/Body/List", &UI_Pvp::rewardScrollView);
  kind.Widget("Panel_Popup/Body/List/Grid", &UI_Pvp::scrollGrid);
  kind.Member("PopupTabButton", &UI_Pvp::PopupTabButton);
  kind.Member("PopupButtonLabel", &UI_Pvp::PopupButtonLabel);
  kind.Operation("GiftButtonClick", &UI_Pvp::GiftButtonClick);
  kind.Operation("PvpStart", &UI_Pvp::PvpStart);
  kind.Operation("OpenPopup", &UI_Pvp::OpenPopup);
  kind.Operation("ClosePopup", &UI_Pvp::ClosePopup);
  kind.Operation("DayButtonClick", &UI_Pvp::DayButtonClick);
  kind.Operation("SeasonButtonClick", &UI_Pvp::SeasonButtonClick);
  kind.Operation("BackButtonClick", &UI_Pvp::BackButtonClick);
}

bool UI_Pvp::IsUnlocked() {
  const auto* rules = EntryPayment::RulesOf(SingleDungeonType::PVP);
  // Without rules for this battle it counts as locked.
  return rules && rules->openValue <= UserInfo::instance().GetLevel();
}

// If a request for the record is already pending, this joins it and shows its answer; otherwise it
// sends a request of its own.
void UI_Pvp::Ask() {
  if (ShowIfLevelIsTooLow(SingleDungeonType::PVP)) return;
  // The pending request may be one that opens nothing.
  if (!JoinAsked(CM_FREEBATTLE_INFO, {std::nullopt, ShowRecord, Nothing}))
    AskOnce(Request_FreeBattle_Info(CM_FREEBATTLE_INFO), NoCallbacks());
}

// Sends the request under a type of its own, by which Handle can tell a refresh in the background
// from the player's wish to open the window.
void UI_Pvp::ReadAgain() {
  AskOnce(RecordAgain(CM_FREEBATTLE_INFO), NoCallbacks());
}

void UI_Pvp::Handle(const Receive_FreeBattle_Info& info) {
  // The record is fresh now, so the next message about the hours needn't read it again because of
  // an earlier score.
  ThisAccount().Of<FreeBattleHours>().hasScored = false;
  KeepReward(info);
  // The answer to ReadAgain refills an open window, but doesn't open one from here.
  if (!Asked<RecordAgain>() || IsOpen(Page::FreeBattle)) ShowRecord(info);
}

void UI_Pvp::ShowRecord(const Receive_FreeBattle_Info& info) {
  if (RefusedOffline("IDS_PrivateLobby_NoBrawl")) return;
  // A record that arrives while the window is open refills it instead of making a second one.
  const auto window = IsOpen(Page::FreeBattle) ? instance : battlePage.Make();
  if (!window) return;
  window->DataSetting(info);
  // The battle is marked as seen before the offer buttons are refreshed, so that they can take it
  // into account.
  ThisAccount().Of<FreeBattleHours>().window.See();
  RefreshOfferButtons();
}

void UI_Pvp::OnCreate() {
  instance = *this;
  // The message handler posts this event after it has stored the items, so only the state of the
  // reward is left to update here.
  OnEvent(*this, eEventMainKey::EMK_PVP_ARENA, CommonEvent::PvpArenaRewardSuccess,
          [this](EventParam& event) { TakeReward(event.param.As<Receive_FreeBattle_Reward>().m_sReward); });
  backEntry.Open(UI_POPUP_STATE::PVP, {this, &UI_Pvp::Close});
}

void UI_Pvp::Close() {
  Object().Destroy();
}

void UI_Pvp::BackButtonClick() {
  // Leaves through the entry that OnCreate opened, whose callback destroys the window.
  backEntry.Close();
}

std::int32_t UI_Pvp::GetCurrLevel() {
  const auto* hero = WorldHero();
  // Without a hero the level is 0, which PvpStart would then pass to RegionFor.
  return hero ? hero->level : 0;
}

std::string UI_Pvp::GetCurrNick() {
  const auto* hero = WorldHero();
  return hero ? hero->nickName : "";
}

std::int32_t UI_Pvp::GetCurrCharId() {
  return UserInfo::instance().Account().LeaderCharater;
}

void UI_Pvp::DataSetting(const Receive_FreeBattle_Info& info) {
  // The copy must be stored first, because SetRewardData reads it instead of `info`, and so does
  // the popup later.
  currentFreeBattleData = info;
  level->SetText(std::to_string(GetCurrLevel()));
  nick->SetText(EscapeMarkup(GetCurrNick()));
  score->SetText(std::to_string(info.m_nScore));
  power->SetText(Format("{0:N0}", info.m_nBattlePower));
  kills->SetText(fmt::format("{}{} {}{}", info.m_nKillCount, Text("IDS_FightPlate_4"), info.m_nDeathCount,
                             Text("IDS_FightPlate_5")));
  ShowClassFace(charImage, GetCurrCharId());
  SetRewardData();
}

// Shows the first reward that the player hasn't claimed yet. If he has claimed all, shows the last one.
void UI_Pvp::SetRewardData() {
  const auto& rewards = currentFreeBattleData.m_listReward;
  const Row* next = NextReward(currentFreeBattleData);
  // An empty list also takes `next`, which is null then, so back() is never called on it. With
  // rewards 1, 2 and 3, of which only 1 is claimed, row 2 shows; with all claimed, row 3 shows
  // together with the lock.
  const Row* row = next || rewards.empty() ? next : DailyRow(rewards.back().nRewardId);
  if (!row) return;
  reward->SetText(Text("IDS_Battle_ResultPoint", currentFreeBattleData.m_nScore, row->goalpoint_value));
  CM::SetSprite(rewardIcon, row->reward_fildname);
  SetShown(lockImage, !next);
  // The button turns gold once the score reaches the goal: 100 of 100 is gold, 99 of 100 is gray.
  claim->SetSprite(Button::State::Normal,
                   HasReward(currentFreeBattleData) ? "common/button_gold" : "common/button_gray");
}

void UI_Pvp::GiftButtonClick() {
  // The answer isn't handled here: it comes back as the event that OnCreate listens to.
  AskOnce(Request_FreeBattle_Reward(CM_FREEBATTLE_REWARD), NoCallbacks());
}

void UI_Pvp::TakeReward(const CSPACKET_FREEBATTLE_REWARD& claimed) {
  // The server's entry replaces the stored one with the same id, including its claimed state. This
  // must come before the two calls below, which search the list for the next reward.
  std::ranges::replace_if(
      currentFreeBattleData.m_listReward,
      [&claimed](const auto& each) { return each.nRewardId == claimed.nRewardId; }, claimed);
  KeepReward(currentFreeBattleData);
  SetRewardData();
}

void UI_Pvp::OpenPopup() {
  ShowRewards(REWARD_TYPE::DAY);
  popupPanel->SetActive(true);
  // The popup has an entry of its own, so it can close while the window stays open.
  popupEntry.Open(UI_POPUP_STATE::PVP_POINT_GIFT, {*this, [this] { popupPanel->SetActive(false); }});
}

void UI_Pvp::ShowRewards(REWARD_TYPE type) {
  for (std::size_t tab = 0; tab < PopupTabButton.size(); ++tab) {
    // Tabs count from 0 and reward types from 1, so tab 0 belongs to the type with the value 1.
    // The labels must be in the same order as the buttons, with one for each.
    const bool isChosen = tab + 1 == static_cast<std::size_t>(type);
    PopupTabButton[tab]->SetSprite(Button::State::Normal, isChosen ? "btn_set_01" : "btn_set_02");
    PopupButtonLabel[tab]->color = isChosen ? chosenTab : otherTab;
  }
  const auto rank = static_cast<std::int32_t>(currentFreeBattleData.m_nRank);
  rows.Fill(RowsOf(type), "Prefabs/OutGame/PVP/UI_PvpGiftListItem", *scrollGrid,
            [rank](UI_PvpGiftListItem& item, const Row* row) {
              // isOwn can only be true for a season's reward; for a daily one ConditionOf returns
              // false.
              const auto [condition, isOwn] = ConditionOf(*row, rank);
              item.Show({condition, Text(row->item_name), row->reward_fildname, row->reward_item_cnt, isOwn});
            });
  // The lists of the tabs can differ in length, so the new one doesn't keep the old scroll
  // position.
  rewardScrollView->Reset();
}

void UI_Pvp::PvpStart() {
  WarpToRegion(RegionFor(GetCurrLevel()));
  backEntry.Close();
}

void ShowClassFace(Ref<Sprite> face, std::int32_t heroClass) {
  static const std::map<E_CHARACTER, std::string_view> faces{
      {E_CHARACTER::LONG_SWARD, "ingame_character_face_01"},
      {E_CHARACTER::BOW, "ingame_character_face_02"},
      {E_CHARACTER::Macho, "ingame_character_face_03"},
      {E_CHARACTER::SORCERER, "ingame_character_face_04"}};
  // The cast doesn't check the number, so it may name no known class. The lookup then finds
  // nothing and the sprite keeps its picture.
  if (const auto found = faces.find(E_CHARACTER{heroClass}); found != faces.end())
    face->SetName(found->second);
}
