/*
 * Announces a stage and then runs the caller's action. Activate stores the action and chooses the
 * path: a raid runs a routine of about three seconds that animates the blocks of this component.
 * Any other stage hands its texts and the action to the common popup, or runs the action at once
 * when the network isn't used.
 */
#include "stage/windows/ui_start_message.h"

#include "core/effects/effect_manager.h"
#include "engine/animation/tween.h"
#include "engine/widgets/sprite.h"
#include "net/network_manager.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/main.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/stage_event_info.h"
#include "tables/stage_event_type.h"
#include "tables/table_manager.h"
#include "ui/popups/stage_popups.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StartMessage);

namespace {

constexpr std::int32_t firstStage = 101;

// Object and tween are switched together, so a hidden block has no tween left enabled.
void ShowBlock(Tween& block, bool shown) {
  block.Object().SetActive(shown);
  block.SetEnabled(shown);
}

// Builds the upper line by stage type. If the text is X, theme 3 and stage 7 of a theme or story
// give "X 3 - 7", and floor 12 of an ordeal gives "12X". An ordeal without a table row, like the
// remaining types, shows the plain text; a guild stage shows the clicked member's name instead.
std::string TopLine(const StageEventInfo& stage) {
  using enum E_StageEventType;
  if (stage.stageType == GUILD) return UI_GuildWarData::GetClickedMember().nick_name;
  const std::string top = Text(stage.ingame_uptheme);
  if (stage.stageType == THEME || stage.stageType == STORY)
    return fmt::format("{} {} - {}", top, stage.themeIndex, stage.stageIndex);
  const auto* floor = TableManager::instance->tableDataStageResultTrial.GetData(Main::stageId);
  return stage.stageType == ORDEAL && floor ? fmt::format("{}{}", floor->Floor, top) : top;
}

} // namespace

void UI_StartMessage::Describe(Kind<UI_StartMessage>& kind) {
  kind.Member("twn_background", &UI_StartMessage::twn_background);
  kind.Member("twn_stateNumber", &UI_StartMessage::twn_stateNumber);
  kind.Member("twn_raidName", &UI_StartMessage::twn_raidName);
  kind.Member("arr_spt_stageNumber", &UI_StartMessage::arr_spt_stageNumber);
}

void UI_StartMessage::OnCreate() {
  SetSingleModeActive(false);
  SetRaideModeActive(false);
}

void UI_StartMessage::SetSingleModeActive(bool active) {
  ShowBlock(*twn_background, active);
  ShowBlock(*twn_stateNumber, active);
}

void UI_StartMessage::SetRaideModeActive(bool active) {
  ShowBlock(*twn_background, active);
  ShowBlock(*twn_raidName, active);
  // A raid shows its name in place of the number, so the number is hidden whether the raid blocks
  // go on or off.
  SetShown(twn_stateNumber, false);
}

void UI_StartMessage::Activate(std::function<void()> onComplete) {
  Object().SetActive(true);
  // Replaced before the banner is built, since TopLine looks up the floor by this id.
  if (Main::stageId == 0) Main::stageId = firstStage;
  const StageEventInfo& stage = Main::Stage();
  // Kept in a member because the raid routine needs it after Activate has returned.
  onCompleteAction = std::move(onComplete);
  // A guild stage takes the common path even while raid mode is set.
  if (stage.stageType != E_StageEventType::GUILD && NetworkManager::instance().isRaidMode)
    return RaidModeStart();
  SingleModeStart(stage);
}

void UI_StartMessage::SingleModeStart(const StageEventInfo& stage) {
  ShowNumbers(stage.themeIndex, stage.stageIndex);
  SetShown(twn_raidName, false);
  if (NetworkManager::instance().UseNetwork) {
    CommonMethod::CreateEventOpenPopupStageStart(TopLine(stage), Text(stage.ingame_downtheme),
                                                 onCompleteAction);
  } else if (onCompleteAction) {
    onCompleteAction();
  }
}

void UI_StartMessage::ShowNumbers(int theme, int stage) const {
  // The theme takes exactly two places, padded on the left: theme 3 and stage 12 give " 312", so
  // the first sprite is off and the next three show 3, 1 and 2. Of a theme above 99 only the first
  // two digits remain.
  const std::string digits = fmt::format("{:2}", theme).substr(0, 2) + std::to_string(stage);
  for (std::size_t i = 0; i < arr_spt_stageNumber.size(); ++i) {
    // The length is checked first, so sprites beyond the last digit are switched off without
    // reading past the end.
    const bool isDigit = i < digits.size() && std::isdigit(digits[i]);
    arr_spt_stageNumber[i]->SetEnabled(isDigit);
    if (isDigit) arr_spt_stageNumber[i]->SetName(fmt::format("{}{}", NUMBER_NAME, digits[i]));
  }
}

void UI_StartMessage::RaidModeStart() {
  StartRoutine(ActiveRaidMode());
}

Routine UI_StartMessage::ActiveRaidMode() {
  SetRaideModeActive(true);
  co_await NextFrame();
  twn_background->Restart();
  twn_raidName->Restart();
  co_await Seconds(0.9);
  // The effect is optional: without a manager or an effect, the banner goes on with the same
  // timing.
  if (const auto effect =
          EffectManager::instance ? EffectManager::instance->Fetch(EffectType::GAME_START, true) : nullptr) {
    effect->SetParent(Object());
    // Set after the parent, because the position is relative to it.
    effect->SetLocalPosition(Vec3(0));
  }
  co_await Seconds(1.1);
  twn_background->PlayReverse();
  twn_raidName->PlayReverse();
  // Leaves the reversed tweens a second to play before their blocks are hidden.
  co_await Seconds(1);
  SetRaideModeActive(false);
  // Raid mode is read again here, so an action is still run if the raid mode ended during the
  // banner.
  if (onCompleteAction && !NetworkManager::instance().isRaidMode) onCompleteAction();
}
