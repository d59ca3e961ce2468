/*
 * Runs a single buff icon from setup to expiry. Each setup function goes through Begin, which
 * wipes what the previous buff left behind, and then writes the description; timed buffs also
 * start the countdown. From then on OnFrame works out the time left from the clock, refreshes the
 * texts, blinks near the end and finally calls Expire, which tells the frames and posts an event.
 * A tap on the icon goes through the buff bar, so that other descriptions of the same group close.
 */
#include "hud/ui_buff_icon.h"

#include <fmt/ranges.h>

#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "hud/ui_buff.h"
#include "hud/ui_user_info.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "player/stats/number_texts.h"
#include "protocol/content/events.h"
#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_BuffIcon);
COMPONENT(UI_BuffSpeicalIcon);

namespace {

// Seconds; for the last second, and for the two before it.
constexpr float blinkPeriods[] = {0.2f, 0.3f, 0.5f};
// Shorter than the shortest period, so the picture is back before the next blink.
constexpr float blinkSeconds = 0.1f;

// Rates are in hundredths of a percent: 1250 gives "12.5".
std::string Percent(float rate) {
  return fmt::to_string(rate / 100);
}

const TableDataStatusID* StatusRow(int id) {
  return TableManager::instance->tableDataStatusID.GetData(id);
}

// Looks at the id alone, so an icon of another sort with one of these ids counts as a reward too.
bool IsReward(int id) {
  return StateAttribute{id} == StateAttribute::ADD_EXP || StateAttribute{id} == StateAttribute::ADD_GOLD;
}

std::string RewardText(int id, float time, float value) {
  return Text(
      StateAttribute{id} == StateAttribute::ADD_EXP ? "IDS_RewardBuff_BonusExp" : "IDS_RewardBuff_BonusGold",
      Percent(value), UI_BuffIcon::GetTimeText(time));
}

Routine HideBriefly(Ref<Sprite> picture) {
  SetDrawn(picture, false);
  co_await Seconds(blinkSeconds);
  SetDrawn(picture, true);
}

} // namespace

void UI_BuffIcon::Describe(Kind<UI_BuffIcon>& kind) {
  kind.Widget("Picture", &UI_BuffIcon::iconImage);
  kind.Widget("Time", &UI_BuffIcon::timeLabel);
  kind.Widget("Info", &UI_BuffIcon::buffInfoText);
  kind.Operation("BuffIconActive", &UI_BuffIcon::BuffIconActive);
}

// Returns the time in its largest unit, because the icon only has room for three digits.
std::string UI_BuffIcon::ShortTime(float time) {
  constexpr int minute = 60, hour = 60 * minute;
  const int seconds = static_cast<int>(time);
  // The unit changes at two of the next unit, not at one, so that rounding down loses less: 119
  // seconds stay seconds, 120 become 2 minutes, 7199 are 119 minutes and 7200 are 2 hours.
  if (seconds < 2 * minute) return std::to_string(seconds);
  return seconds < 2 * hour ? Text("IDS_Time_Minute", seconds / minute)
                            : Text("IDS_Time_Hour", seconds / hour);
}

void UI_BuffIcon::SettingBuffManager(Ref<UI_Buff> com) {
  if (!buffManager) buffManager = com;
}

// Leaves the id, start and lifetime alone, so the icon can still be found and asked for its time.
void UI_BuffIcon::ClearIcon() {
  countsDown = false;
  waitTime = destWaitTime = 0;
}

void UI_BuffIcon::Begin(Sort newSort, int id, std::string_view picture) {
  sort = newSort;
  statusId = id;
  ClearIcon();
  // A blink may be under way, with the picture hidden. Stopping it would leave the picture so,
  // which is why it is drawn again below.
  StopAllRoutines();
  Object().SetActive(true);
  // Without a picture the icon keeps the one it had.
  if (!picture.empty()) CommonMethod::SetSprite(iconImage, picture);
  SetDrawn(iconImage, true);
  timeLabel->Object().SetActive(sort == Sort::Regular);
  BuffInfoOff();
}

// Call this after Begin, which switches the countdown off.
void UI_BuffIcon::CountDownFrom(float lifeTime) {
  startTime = Time().time;
  originalLifetime = lifeTime;
  countsDown = true;
}

void UI_BuffIcon::InitIcon(int id, float lifeTime, float value, std::string_view buffMessage) {
  const auto* row = StatusRow(id);
  Begin(Sort::Regular, id, row ? row->sprite_name : "");
  if (row) SetText(buffInfoText, buffMessage);
  buffValue = value;
  CountDownFrom(lifeTime);
}

void UI_BuffIcon::SetBuff(const TableDataWorldBuff& row, float lifeTime, std::span<const float> values) {
  Begin(Sort::Regular, row.reference_id, row.spriteName);
  SetText(buffInfoText, CommonMethod::GetBuffMessage(row.reference_id, values));
  CountDownFrom(lifeTime);
}

void UI_BuffIcon::InitRewardBuff(int id, float lifeTime, float value) {
  InitIcon(id, lifeTime, value, "");
  // InitIcon has set the icon up as a regular one, so change the sort afterwards. SetBuffName then
  // hides the time label, because a reward has its time in the description.
  sort = Sort::Reward;
  SetBuffName(lifeTime);
}

void UI_BuffIcon::SetBuffName(float time) {
  timeLabel->Object().SetActive(false);
  if (IsReward(statusId)) SetText(buffInfoText, RewardText(statusId, time, buffValue));
}

void UI_BuffIcon::InitPartyBuff(int count, StateAttribute kind) {
  const auto* row = TableManager::instance->tableDataPartyBonus.GetData(0);
  const bool isExp = kind == StateAttribute::ADD_EXP;
  Begin(Sort::Party, static_cast<int>(kind), !row ? "" : isExp ? row->expSprite : row->goldSprite);
  // The list starts with a party of one, so three members read entry 2. Outside the list, the icon
  // is shown with its text unchanged.
  if (!row || count < 1 || count > std::ssize(row->lst_PartyBonus)) return;
  const int alike = ThisHero().Of<Party>().SameClassCount();
  // The penalty is indexed by the class count itself, and a count past the end of the list costs
  // nothing. A bonus of 2000 with a penalty of 500 is shown as 15 percent.
  const float penalty =
      alike < std::ssize(row->lst_PenaltyPartyBonus) ? row->lst_PenaltyPartyBonus[alike] : 0;
  SetText(buffInfoText, Text(isExp ? "IDS_PartyBuff_ExpBonus" : "IDS_PartyBuff_GoldBonus",
                             Percent(row->lst_PartyBonus[count - 1] - penalty)));
}

void UI_BuffIcon::InitHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& info) {
  Begin(Sort::HotTime, info.index, "UI/prefab/lobby_icon/lobby_icon_Eventbuff_Event");
  const auto twoDigits = [](std::uint32_t number) { return fmt::format("{:02}", number); };
  std::vector<std::string> rates;
  // A rate below 100 gets no line.
  if (info.addExpRate >= 100) rates.push_back(Text("IDS_EventBuff_ExpBonus", info.addExpRate / 100));
  if (info.addGoldRate >= 100) rates.push_back(Text("IDS_EventBuff_GoldBonus", info.addGoldRate / 100));
  // Times hold hours and minutes in one number: 1930 is split into "19" and "30".
  const std::string hours =
      Text("IDS_EventBuff_Time", twoDigits(info.startTime / 100), twoDigits(info.startTime % 100),
           twoDigits(info.endTime / 100), twoDigits(info.endTime % 100));
  SetText(buffInfoText, fmt::format("{}\n{}", fmt::join(rates, "\n"), UI_ServerTime::WithZone(hours)));
}

void UI_BuffIcon::InitMapBuff(const TableDataWorldBuff& row, std::span<const float> values) {
  Begin(Sort::Map, row.reference_id, row.spriteName);
  std::vector<std::string> shown;
  for (const float value : values) {
    // The number of texts made so far is the index of the current value. With messageValue
    // starting with "rate", the values 1250 and 3.7 become "12.5" and "3"; values beyond
    // messageValue's end are plain numbers.
    const bool isRate = shown.size() < row.messageValue.size() && row.messageValue[shown.size()] == "rate";
    shown.push_back(isRate ? Percent(value) : fmt::to_string(std::trunc(value)));
  }
  if (!shown.empty()) SetText(buffInfoText, Text(row.messageLocalize, shown));
}

float UI_BuffIcon::GetRemainTime() const {
  // Subtract in double and convert the small difference, so that precision doesn't suffer when the
  // clock is large. The result isn't clamped and turns negative after the end.
  return originalLifetime - static_cast<float>(Time().time - startTime);
}

void UI_BuffIcon::OnFrame() {
  if (!countsDown) return;
  // Counts the coming frame as already passed, and stops at 0, which leads to Expire.
  const float remainTime = std::max(GetRemainTime() - Time().delta, 0.0f);
  SetText(timeLabel, ShortTime(remainTime));
  if (IsReward(statusId)) SetBuffName(remainTime);
  remainTime > 0 ? Blink(remainTime) : Expire();
}

void UI_BuffIcon::Blink(float remainTime) {
  if (remainTime > std::size(blinkPeriods)) return;
  // Rounding up picks the second that is running: 2.4 gives index 2 and a period of 0.5, 0.7 gives
  // index 0 and 0.2. OnFrame calls this only with time left, so the index can't be negative.
  const float period = blinkPeriods[static_cast<int>(std::ceil(remainTime)) - 1];
  // Stores the new period and compares it with the old one. When the period changes, the wait
  // starts again from 0.
  waitTime = std::exchange(destWaitTime, period) == period ? waitTime + Time().delta : 0;
  if (waitTime < period) return;
  waitTime = 0;
  StartRoutine(HideBriefly(iconImage));
}

// Asks all frames that may show the icon to remove it.
void UI_BuffIcon::Expire() {
  // Stop the countdown first, or OnFrame would expire the icon again in the next frame.
  countsDown = false;
  if (UI_UserInfo::instance) UI_UserInfo::instance->UnRegisterBuffIcon(statusId);
  if (buffManager) buffManager->UnRegisterBuffIcon(statusId);
  PostInGameEvent<EventParamRegisterBuffIcon>(InGameEvent::UnRegisterBuff).SetInfo(statusId, 0, 0);
}

std::string UI_BuffIcon::GetTimeText(float time) {
  constexpr std::pair<std::string_view, int> units[] = {
      {"IDS_Time_Day", 86400}, {"IDS_Time_Hour", 3600}, {"IDS_Time_Minute", 60}, {"IDS_Time_Second", 1}};
  int left = static_cast<int>(time);
  std::vector<std::string> parts;
  for (const auto& [key, seconds] : units) {
    // Leading units that are zero are left out, later ones are kept, and seconds are present in
    // any case: 3605 gives 1 hour, 0 minutes, 5 seconds, and 0 gives 0 seconds.
    if (left >= seconds || !parts.empty() || seconds == 1) parts.push_back(Text(key, left / seconds));
    left %= seconds;
  }
  return fmt::to_string(fmt::join(parts, " "));
}

void UI_BuffIcon::ShowInfo(bool shown) {
  isActive = shown;
  buffInfoText->Object().SetActive(shown);
}

// Shows the description of a regular icon in the buff bar. The frame around the icons would cut off a
// description below the icon.
void UI_BuffIcon::BuffIconActive() {
  if (isActive) {
    BuffInfoOff();
    if (buffManager) buffManager->SetActiveBuffInfo(false, statusId);
    return;
  }
  // Only marks the description as open. A regular icon's own label stays hidden, and its text is
  // copied to the bar's shared one.
  isActive = true;
  if (!buffManager) return;
  if (sort != Sort::Regular || IsReward(statusId)) {
    buffManager->SpecialBuffInfoAllVisible(statusId);
    return BuffInfoOn();
  }
  // Closing the others also clears their open mark, so that the next tap on one of them opens it
  // again.
  buffManager->BuffInfoChange(statusId);
  buffManager->SetTextBuffInfo(buffInfoText->Text());
  buffManager->SetActiveBuffInfo(true, statusId);
}

void UI_BuffSpeicalIcon::Describe(Kind<UI_BuffSpeicalIcon>& kind) {
  kind.Extends<UI_BuffIcon>();
  kind.Widget("spt_RemainTime", &UI_BuffSpeicalIcon::remainTimeSprite);
}

void UI_BuffSpeicalIcon::OnFrame() {
  UI_BuffIcon::OnFrame();
  // With 30 of 120 seconds left the gauge is at 0.75. The test avoids a division by zero before a
  // lifetime is set.
  if (originalLifetime > 0) remainTimeSprite->SetFill(1 - GetRemainTime() / originalLifetime);
}
