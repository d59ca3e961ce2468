/*
 * Controls AUTO for one hero: its mode, its loop, and the button and banner that show it.
 * huntingMode is the step shown on the button, while autoMode decides whether Stop, Pause and
 * AutoRestart go to the hunting or the gathering loop, so it has to fit the running loop. Update
 * calls the loop through the member pointer autoUpdate. During an Interruption it only counts down
 * the pause, and GoOnAfterInterruption then starts the loop again. Initialize has to come first,
 * because it sets the controller and navController that the other methods use.
 */
#include "world/hunting/world_map_pc_auto_hunting.h"

#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/resources/resource_manager.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/widgets/sprite.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buttons.h"
#include "player/account/path_go_to.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/ui_auto_hunting.h"
#include "world/travel/nav_controller.h"

using Hunting = WorldMap_PC_AutoHunting;

namespace {

struct ButtonSprite {
  std::string_view folder, name;
};
// GetSpritePath takes the mode's number as index, so the order has to follow E_AutoHuntingMode.
// The same holds for modeTexts.
constexpr ButtonSprite buttonSprites[] = { // by mode
    {"HUD", "btn_auto_01"},
    {"HUD", "btn_auto_02"},
    {"HUD", "btn_auto_03"},
    {"HUD01", "btn_auto_04"}};
constexpr std::string_view modeTexts[] = {"IDS_Auto_Off", "IDS_Auto_Hunts", "IDS_Auto_Skills",
                                          "IDS_Auto_Gathers"};

} // namespace

void Hunting::Initialize(WorldMap_PC_Controller& hero, Ref<NavController> navigation) {
  controller = hero;
  navController = navigation;
  // Other heroes get only the two references, since the options, button and effect belong to the
  // local player.
  if (!hero.isLocalPlayer) return;
  RegisterHuntingStep();
  UpdateFindMode(GameOption::instance && GameOption::instance->questMonsterFind);
  if (GameOption::instance) SetFindTargetMode(AutoHuntingFindTarget{GameOption::instance->findTargetType});
  autoCollect = E_AutoCollect::NONE;
  autoMode = E_AutoMode::HUNTING;
  huntingMode = E_AutoHuntingMode::NONE;
  // An effect that still exists is kept, or a second copy would be put under the button.
  if (huntingEffect) return LogMgr::Log(LogEnum::Default, "Keep Hunting UI Effect");
  PlaceEffect();
}

void Hunting::PlaceEffect() {
  const auto original = ResourceManager::instance().LoadPrefabWithAssets("Prefabs/Effect/FX_UI_AutoBTNon");
  const auto button = UI_Buttons::GetTargetUIParent(E_BUTTONS::AUTO);
  if (!original || !button) return;
  huntingEffect = original->CopyUnder(button);
  if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::MINE)
    return UpdateCollectButtonUI(false, false);
  UpdateButtonUI(huntingMode, false);
}

void Hunting::DestroyEffect() {
  if (huntingEffect) huntingEffect->Destroy();
}

void Hunting::Update() {
  if (!autoUpdate || !isAuto) return;
  if (!interruption) return (this->*autoUpdate)();
  if (interruption->IsOver(Time().delta, controller->IsBattleState)) GoOnAfterInterruption();
}

void Hunting::RegisterHuntingStep() {
  using enum E_AutoHuntingMode;
  huntingSteps = {NONE, NORMAL, USE_SKILL, GATHER};
  // With autoBattleType 1 the steps become NONE, USE_SKILL, NORMAL, GATHER, so skills come first
  // after NONE.
  if (GameOption::instance && GameOption::instance->autoBattleType >= 1)
    std::swap(huntingSteps[1], huntingSteps[2]);
}

void Hunting::SetHuntingMode(int /*battleType*/) {
  RegisterHuntingStep();
}

void Hunting::UpdateAutoHuntingMode() {
  if (controller->IsDie || controller->IsDead()) return Stop();
  interruption.reset();
  // This follows the mode that is being left, because Stop() in SetAutoHuntingMode uses autoMode
  // to pick the loop to end.
  autoMode = huntingMode == E_AutoHuntingMode::GATHER ? E_AutoMode::COLLECT : E_AutoMode::HUNTING;
  // Moves on by one step: index 1 leads to 2, and index 3 to 4, which SetAutoHuntingMode turns
  // into 0. A mode that isn't in the list gives 5 and ends at 0 too.
  const auto step = std::ranges::find(huntingSteps, huntingMode) - huntingSteps.begin();
  SetAutoHuntingMode(static_cast<int>(step) + 1);
  ShowTooltipText(modeTexts[static_cast<std::size_t>(huntingMode)]);
  questTargetID = 0;
  RestartSearch();
}

void Hunting::SetAutoHuntingMode(int index) {
  if (index < 0 || index >= std::ssize(huntingSteps)) index = 0;
  huntingMode = huntingSteps[index];
  // Index 2 has no branch of its own outside the Kw edition, unless it means GATHER: a hunt begun
  // at index 1 goes on, just with another huntingMode.
  if (index == 0) {
    Stop();
  } else if (index == 1) {
    HuntingStart();
  } else if (huntingMode == E_AutoHuntingMode::GATHER || IsKwEdition()) {
    Stop();
    UpdateAutoCollect();
  }
  UpdateButtonUI(huntingMode, index != 0);
}

void Hunting::Start(QuestTitleType questType, std::int32_t targetID) {
  using enum QuestTitleType;
  if (questType == GATHERINGPOINT || questType == GATHERING || questType == GATHERINGLEVEL)
    return AutoCollectStart(targetID);
  autoMode = E_AutoMode::HUNTING;
  HuntingStart(targetID);
  if (LeavesOutAllSkills() && !IsAnythingOpen()) ShowTooltipText("IDS_Auto_PlainBlows");
}

void Hunting::Start(const HeroAuto& before) {
  if (before.mode == E_AutoHuntingMode::GATHER) {
    AutoCollectStart(0);
  } else {
    autoMode = E_AutoMode::HUNTING;
    huntingMode = before.mode;
    HuntingStart(0);
  }
  // EndLoop and Reset clear this mark, so it is set after the start. Now() reads it to tell the
  // player's AUTO from that of quests.
  isForPlayer = before.whom == AutoFor::Player;
}

HeroAuto Hunting::Now() const {
  if (!isAuto) return {};
  return {isForPlayer ? AutoFor::Player : AutoFor::Quests, huntingMode};
}

void Hunting::Stop() {
  questTargetID = 0;
  autoMode == E_AutoMode::COLLECT ? AutoCollectStop() : HuntingStop();
}

// Stops the hero before the loop ends. Navigation_Stop calls Stop() again, which is harmless because the hero
// no longer moves.
void Hunting::EndLoop() {
  if (isAuto && navController->isMoving) controller->Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::AUTO_HUNTING);
  autoUpdate = nullptr;
  interruption.reset();
  isAuto = isPause = isForPlayer = false;
  ShowBanner(false);
}

void Hunting::Pause() {
  autoMode == E_AutoMode::COLLECT ? AutoCollectPause() : HuntingPause();
}

void Hunting::AutoRestart() {
  if (interruption) return; // a blow has ended a pause, but the player may still leave
  autoMode == E_AutoMode::COLLECT ? AutoCollectStart(questTargetID) : HuntingStart();
}

void Hunting::Interrupt() {
  if (!isAuto) return;
  if (navController->isMoving) StopWalking();
  if (autoMode == E_AutoMode::COLLECT) StopGathering();
  // A further order during a pause keeps the first Interruption, which remembers the quest from
  // before the hero was stopped. Its time runs on as well.
  if (!interruption) interruption.emplace();
}

void Hunting::GoOnAfterInterruption() {
  // This has to come before the reset, which destroys the remembered quest. If the hero doesn't
  // follow that quest again, its target no longer applies and the loop starts with 0.
  const std::int32_t target = interruption->FollowQuestAgain() ? questTargetID : 0;
  interruption.reset();
  autoMode == E_AutoMode::COLLECT ? AutoCollectStart(target) : HuntingStart(target);
}

void Hunting::Reset(bool visible) {
  interruption.reset();
  huntingMode = E_AutoHuntingMode::NONE;
  // The flags are cleared directly instead of through Stop, so a walk isn't ended here. Update
  // does nothing once isAuto is false.
  isAuto = isPause = isForPlayer = hasFought = false;
  returnAutoTime = 0;
  source = {};
  huntingBehavior = E_AutoHuntingBehavior::NONE;
  autoCollect = E_AutoCollect::NONE;
  ShowBanner(visible);
  UpdateButtonUI(E_AutoHuntingMode::NONE, false);
}

bool Hunting::Idles() {
  if (controller->GetState() != E_PC_State::IDLE || controller->CheckSendPacket()) return false;
  // The time grows only in idle calls. A busy hero leaves the sum as it is rather than setting it
  // back to 0.
  returnAutoTime += Time().delta;
  return true;
}

void Hunting::RestartSearch() {
  searchTime = 0;
  hasReportedSearch = false;
}

void Hunting::ReportSearch(float seconds, std::string_view text) {
  constexpr float secondsToSearch = 6;
  searchTime += seconds;
  // While something is open the time still adds up, but nothing is marked as reported, so the text
  // comes with the first call after it closes. With steps of 0.5 seconds the twelfth call reports.
  if (hasReportedSearch || searchTime < secondsToSearch || IsAnythingOpen()) return;
  hasReportedSearch = true;
  reportedAt = Time().time;
  ShowTooltipText(text);
}

float Hunting::DistanceTo(const Vec3& place) const {
  return glm::distance(controller->Object().Position(), place);
}

void Hunting::WalkTo(const Vec3& place, float stoppingDistance) const {
  navController->NavStart(place, controller->unitData->moveSpeed, stoppingDistance);
}

void Hunting::StopWalking() const {
  navController->NavStop(eSTATUSPLAYER_AUTOPILOT::DEST_STOP);
}

void Hunting::ShowBanner(bool visible) {
  if (UI_AutoHunting::instance)
    UI_AutoHunting::instance->Display(visible, UI_AutoHunting::eUIAutoHunting::AUTOHUNTING);
}

void Hunting::UpdateButtonUI(E_AutoHuntingMode mode, bool showEffect) const {
  const auto pad = UI_Buttons::instance;
  const auto button = UI_Buttons::GetBtnObject(E_BUTTONS::AUTO);
  if (!controller->isLocalPlayer || !pad || !button) return;
  if (huntingEffect) huntingEffect->SetActive(showEffect);
  if (const auto picture = button->GetBelow<Sprite>(true))
    CommonMethod::SetSprite(picture, GetSpritePath(mode, "_" + GameOption::GetNationCode()));
  // This reads huntingMode, not the parameter, so callers set the member first, as
  // SetAutoHuntingMode and UpdateCollectButtonUI do.
  pad->autoCastsAll = huntingMode == E_AutoHuntingMode::USE_SKILL && !IsKwEdition();
  for (int slot = 0; slot < UnitData::skillSlots; ++slot) {
    const E_BUTTONS skill = ButtonOfSlot(slot);
    if (controller->unitData->skill_ID[slot] != 0) pad->SetAutoSkillSprite(skill);
  }
}

void Hunting::UpdateCollectButtonUI(bool gather, bool showEffect) {
  if (!controller->isLocalPlayer) return;
  huntingMode = gather ? E_AutoHuntingMode::GATHER : E_AutoHuntingMode::NONE;
  UpdateButtonUI(huntingMode, showEffect);
  ShowBanner(false);
}

std::string Hunting::GetSpritePath(E_AutoHuntingMode mode, std::string_view nationCode) {
  // The Kw edition shows NORMAL's picture for USE_SKILL; otherwise each mode has its own.
  const auto& [folder, name] = buttonSprites[static_cast<int>(
      IsKwEdition() && mode == E_AutoHuntingMode::USE_SKILL ? E_AutoHuntingMode::NORMAL : mode)];
  return TranslatedSpritePath(folder, name, nationCode);
}
