/*
 * Lists the guild's raids and lets the player unlock, open or enter them. Each row works out its
 * state from `GuildRaids` every frame, and redraws its lock and description only when that state
 * differs from `shown`. A click leads to a request but changes no state itself; the row follows
 * once `GuildRaids` has changed. Unlocking and opening cost the guild something and are left to
 * its leader, while entering has no such test here.
 */
#include "features/raid/ui_guild_raid_list.h"

#include "core/events/notices.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/changes.h"
#include "player/social/guild_data.h"
#include "player/social/guild_raids.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/popups/two_cost_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/travel/region_level.h"

COMPONENT(UI_GuildRaid_Slot);
COMPONENT(UI_GuildRaidList);

using enum WorldMap_CM_Protocol;

namespace {

const PageOf<UI_GuildRaidList> raidsPage(Page::GuildRaids,
                                         {.path = "Prefabs/Raid/GuildRaids", .disablesChat = true},
                                         UI_GuildRaidList::Open);
constexpr int bySeals = 2, byGold = 1; // ways to pay for the opening of a raid

// Requests the guild's data again after the reconnect, because a lost request may have been paid for all the
// same.
void ReadAnew() {
  WhenReconnected([] {
    SendRequest(Request_Guild_Info(CM_GUILD_INFO)); // the answer contains the guild's seals and gold
    AskOnce(Again<Request_GuildRaidInfo>(CM_GUILD_RAID_INFO), NoCallbacks());
  });
}

// Returns true if the player leads the guild. Otherwise, tells him that only the leader can decide this.
bool LeadsGuild() {
  if (GuildData::IsGuildLeader()) return true;
  ShowTooltipText("IDS_Guild_Raid_Notic_04");
  return false;
}

std::string MinutesText(int minutes) {
  return Text("IDS_Guild_Raid_Notic_07", std::to_string(minutes));
}

} // namespace

void UI_GuildRaid_Slot::Describe(Kind<UI_GuildRaid_Slot>& kind) {
  using Self = UI_GuildRaid_Slot;
  kind.Widget("Frame/window/spt_pic", &Self::pictureSprite);
  kind.Widget("Frame/window/lbl_title", &Self::titleLabel);
  kind.Widget("Frame/window/lbl_guildRaidDesc", &Self::guildRaidDescLabel);
  kind.Widget("Frame/window/lbl_time", &Self::timeLabel);
  kind.Widget("Frame/lock", &Self::lockObject);
  kind.Widget("Frame/lock", &Self::lockFades);
  kind.Widget("Frame/lock/chain", &Self::chainObject);
  kind.Widget("Frame/effect", &Self::effectObject);
  kind.Operation("OnClicked_Enter", &Self::OnClicked_Enter);
}

// Locked is tested first, so a locked raid never counts as open.
UI_GuildRaid_Slot::State UI_GuildRaid_Slot::Now() const {
  if (!GuildRaids::IsUnlocked(raid->reference_id)) return State::Locked;
  return GuildRaids::IsOpen(raid->reference_id) ? State::Open : State::Closed;
}

void UI_GuildRaid_Slot::InitDataGuildRaid(const TableDataGuildRaid& row) {
  // Keeps the address, so the table's row must outlive its use here.
  raid = &row;
  // Without this, a row used again for another raid could play the unlock effect because the
  // earlier raid was locked.
  shown.reset();
  titleLabel->SetText(
      Text("IDS_GuildRaid_WithLevel", Text(row.raidName), MonsterLevelsIn(row.reference_id).highest));
  CommonMethod::SetSprite(pictureSprite, fmt::format("ui/localize/{0}Etc/{0}_Dungeon_picture/{1}",
                                                     GameOption::GetNationCode(), row.raidImage));
  OnFrame();
}

void UI_GuildRaid_Slot::OnFrame() {
  if (!raid) return;
  const State state = Now();
  // Comes before the return below, since the minutes change while the state stays open. They are
  // rounded down: 119 seconds show 1, and 59 show 0.
  if (state == State::Open)
    timeLabel->SetText(Text("Limit_Time_M", std::to_string(GuildRaids::SecondsOpen() / 60)));
  if (shown == state) return;
  // Has to read `shown` before it is replaced. Only a change away from a lock that was on show
  // plays the effect; the first draw, with `shown` empty, goes straight to the resting state.
  const bool isUnlocked = shown == State::Locked;
  shown = state;
  isUnlocked ? UnlockEffectOn() : UnlockEffectEnd();
}

// The chain goes, light plays around it, and then the cover fades.
void UI_GuildRaid_Slot::UnlockEffectOn() {
  SoundManager::Play(SoundDefine::FX::IMPACT_DUNGEON_UNLOCK);
  chainObject->SetActive(false);
  effectObject->SetActive(true);
  // Until the fade ends, the row still has the description of a locked raid. If the state changes
  // again meanwhile, `OnFrame` calls `UnlockEffectEnd` early and cuts the effect short.
  lockFades->finished.Set([this] { UnlockEffectEnd(); });
  lockFades->Restart();
}

// Puts the row into its resting state, both after the effect and for changes without one. `shown`
// must hold a value here, which `OnFrame` sees to.
void UI_GuildRaid_Slot::UnlockEffectEnd() {
  lockFades->Reset();
  lockFades->SetEnabled(false);
  effectObject->SetActive(false);
  // Brings the chain back for the next time the lock shows. Whether it can be seen now depends on
  // `lockObject`, which contains it.
  chainObject->SetActive(true);
  lockObject->SetActive(shown == State::Locked);
  SetDesc(*shown);
  SetShown(timeLabel, shown == State::Open);
}

void UI_GuildRaid_Slot::SetDesc(State state) const {
  // Names the needed level only while the guild is below it; a guild at exactly that level gets
  // the other text.
  if (state == State::Locked && GuildData::GuildLevel() < raid->unlockGuildLevel)
    return guildRaidDescLabel->SetText(
        Text("IDS_Guild_Raid_Unlock_00", std::to_string(raid->unlockGuildLevel)));
  guildRaidDescLabel->SetText(Text(state == State::Locked ? "IDS_Notice7_ContentUnlock"
                                   : state == State::Open ? "IDS_GuildRaid_Entry_Possible"
                                                          : "IDS_Guild_Raid_Entry"));
}

void UI_GuildRaid_Slot::OnClicked_Enter() const {
  // Works out the state again, because `shown` is only as fresh as the last frame.
  switch (Now()) {
    case State::Locked:
      return UnlockPopup();
    case State::Closed:
      return BuyPopup();
    case State::Open:
      return EntryGuildRaid();
  }
}

void UI_GuildRaid_Slot::UnlockPopup() const {
  // Comes before the test for the leader, so that other members learn of the level too.
  if (GuildData::GuildLevel() < raid->unlockGuildLevel)
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_GuildLv_Lock", raid->unlockGuildLevel));
  if (!LeadsGuild()) return;
  const std::string title = Text("IDS_Notice7_ContentUnlock");
  // The handler copies the id and uses nothing of this row, so it doesn't depend on the row still
  // being there when the player agrees.
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = title,
       .text = Text("IDS_Guild_Raid_Notic_08", Text(raid->raidName)),
       .yes = title,
       .onYes = [id = raid->reference_id] { SendUnlockPacket(id); },
       .cost = raid->unlockWealthValue,
       .costId = static_cast<std::int32_t>(WealthType::guild_seal)});
}

void UI_GuildRaid_Slot::BuyPopup() const {
  if (!LeadsGuild()) return;
  if (GuildRaids::IsAnyOpen()) return ShowTooltipText("IDS_Guild_Raid_Notic_05");
  const auto open = [id = raid->reference_id](int costType) {
    return [id, costType] { SendOpenRaid(id, costType); };
  };
  // The 01 columns go with seals, sent as cost type 2, and the 02 columns with gold, sent as 1.
  // The column's number is therefore not the cost type.
  OpenTwoCostButton({.title = Text(raid->raidName),
                     .text = Text("IDS_Guild_Raid_Notic_06", Text(raid->raidName)),
                     .left = {WealthType::guild_seal, raid->openWealthValue01,
                              MinutesText(raid->openWealthTime01), open(bySeals)},
                     .right = {WealthType::guild_gold, raid->openWealthValue02,
                               MinutesText(raid->openWealthTime02), open(byGold)}});
}

void UI_GuildRaid_Slot::EntryGuildRaid() const {
  Request_GuildRaid_Reserve request(CM_GUILD_RAID_RESERVE);
  request.guildRaidID = static_cast<std::uint32_t>(raid->reference_id);
  // No price is attached to this request, so it does without `ReadAnew`.
  AskOnce(std::move(request), NoCallbacks());
}

void UI_GuildRaid_Slot::SendUnlockPacket(std::int32_t id) {
  Request_GuildRaid_Unlock request(CM_GUILD_RAID_UNLOCK);
  request.guildRaidID = static_cast<std::uint32_t>(id);
  // An answer needs no work here, as the row sees the change in `OnFrame`.
  AskOnce(std::move(request), {.answered = Nothing, .otherwise = ReadAnew});
}

void UI_GuildRaid_Slot::SendOpenRaid(std::int32_t id, int costType) {
  Request_GuildRaid_Open request(CM_GUILD_RAID_OPEN);
  request.guildRaidID = static_cast<std::uint32_t>(id);
  request.costType = static_cast<std::uint8_t>(costType);
  AskOnce(std::move(request), {.answered = Nothing, .otherwise = ReadAnew});
}

void UI_GuildRaidList::Open() {
  // No page is made here while `Asked` returns true, so a caller can't count on the list being
  // there after this call.
  if (!Asked<Again<Request_GuildRaidInfo>>()) raidsPage.Make();
}

void UI_GuildRaidList::Describe(Kind<UI_GuildRaidList>& kind) {
  kind.Widget("Frame", &UI_GuildRaidList::fades);
  kind.Widget("Frame/Slot_Panel", &UI_GuildRaidList::slides);
  kind.Widget("Frame/Slot_Panel/ScrollView/Grid", &UI_GuildRaidList::grid);
  kind.Operation("EventCloseRaidList", &UI_GuildRaidList::EventCloseRaidList);
}

void UI_GuildRaidList::OnCreate() {
  instance = *this;
  backEntry.Open(UI_POPUP_STATE::SINGLE_DUNGEON, {this, &UI_GuildRaidList::Close});
  OnChange(*this, Change::Guild, [this] {
    // A player who is no longer in a guild has no use for the list, so it closes by itself.
    if (!GuildData::IsGuild()) backEntry.Close();
  });
  rows.Fill(TableManager::instance->tableDataGuildRaid.GetDatas(), "Prefabs/Raid/GuildRaidRow", *grid,
            [](UI_GuildRaid_Slot& row, const TableDataGuildRaid* raid) { row.InitDataGuildRaid(*raid); });
}

// Closes the list, and the question that it has asked.
void UI_GuildRaidList::Close() {
  CloseTwoCostButton();
  for (const Ref<Tween>& tween : {fades, slides}) tween->PlayReverse();
  // Leaves time for the slide to play back before the object goes. The wait is as long as
  // `slides`, so a longer `fades` would be cut off.
  Object().Destroy(slides->duration);
}
