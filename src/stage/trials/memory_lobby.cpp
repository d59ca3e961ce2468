/*
 * Runs the lobby of the sealed memories, where the player scrolls through themes, picks a stage,
 * and claims a reward for a completed theme. The selection and the pending steps are static fields
 * of SealedMemoryData, so they outlast the scene. After a first clear, OnStart finds them there
 * and plays up to four steps in this order: reward effect, reward panel, clear effect, open
 * effect. Each step starts the next one, and a field is emptied when its step is done so that the
 * next visit doesn't repeat it. ShowTheme redraws whatever depends on the selected theme.
 */
#include "stage/trials/memory_lobby.h"

#include "core/events/notices.h"
#include "core/helpers/common_data.h"
#include "core/settings/edition.h"
#include "engine/animation/tween.h"
#include "engine/base/replaced.h"
#include "engine/scene/assets.h"
#include "engine/widgets/progress_bar.h"
#include "hud/hud_widgets.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/entry_payment.h"
#include "stage/run/stage_result_info.h"
#include "stage/top_menu/ui_top_menu.h"
#include "stage/trials/memory_theme_list.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/result_tables.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_page_dot.h"
#include "ui/widgets/ui_resolution.h"

COMPONENT(UI_SealedMemoryManager);
COMPONENT(UI_SealedMemoryEffect);
COMPONENT(UI_SealedMemoryPanelStageInfo);
COMPONENT(UI_SealedMemoryPanelThemeReward);
COMPONENT(UI_SealedMemoryPanelStageReward);

using Memories = SealedMemoryData;
namespace CM = CommonMethod;

namespace {

constexpr int memoryTutorial = 203;
constexpr std::int32_t statusPoints = 1, skillPoints = 2; // types of a first reward

// The title depends on the class of the account's leader. The result is the id of a text, not the
// text itself.
std::string_view PageName() {
  switch (E_CHARACTER{UserInfo::instance().Account().LeaderCharater}) {
    case E_CHARACTER::LONG_SWARD:
      return "IDS_Seal_Title_001";
    case E_CHARACTER::Macho:
      return "IDS_Seal_Title_002";
    case E_CHARACTER::BOW:
      return "IDS_Seal_Title_003";
    case E_CHARACTER::SORCERER:
      return "IDS_Seal_Title_004";
    default:
      return "";
  }
}

// The edition KW has no skill points. Its server gives stat points instead.
std::int32_t FirstRewardType(const TableDataStageResultSeal& stage) {
  return IsKwEdition() ? statusPoints : stage.first_reward_type;
}

// Puts the kind of points in place of [A] and their number in place of [B]. A stage with type 2
// and value 3 names skill points and 3; in the edition KW the same stage names stat points and 3.
std::string FirstRewardText(const TableDataStageResultSeal& stage) {
  const std::int32_t type = FirstRewardType(stage);
  const std::string points = type == skillPoints    ? Text("IDS_Inventory_Main_Skill_Main")
                             : type == statusPoints ? Text("IDS_Inventory_Main_Status_Main")
                                                    : "";
  return Replaced(Replaced(Text("IDS_Seal_FirstReward_Desc_001"), "[A]", points), "[B]",
                  std::to_string(stage.first_reward_value));
}

} // namespace

void UI_SealedMemoryManager::Describe(Kind<UI_SealedMemoryManager>& kind) {
  using Self = UI_SealedMemoryManager;
  kind.Extends<TrialLobby>();
  kind.Widget("Themes", &Self::themes);
  kind.Widget("Prev", &Self::previousArrow);
  kind.Widget("Next", &Self::nextArrow);
  kind.Widget("Dots", &Self::dots);
  kind.Widget("Theme", &Self::theme);
  kind.Widget("ThemeReward", &Self::themeReward);
  kind.Widget("FirstReward", &Self::stageReward);
  kind.Widget("UI_StageReady", &Self::stageReady);
}

void UI_SealedMemoryManager::OnCreate() {
  // The first manager stays registered. The reward panel reaches the lobby through this reference
  // to continue the steps.
  if (!instance) instance = *this;
}

void UI_SealedMemoryManager::OnStart() {
  Open(PageName(), memoryTutorial);
  if (top_menu) top_menu->ChangeEnergeToSealStone();
  if (stageReady->Object().Active()) stageReady->UIclose();
  // Start at the theme of the cleared stage, because the effects play on that stage's card. This
  // has to happen before the list is filled and the theme is shown.
  if (Memories::stage_clear) Memories::SetSelectedThemeID(Memories::stage_clear->table->theme_id);
  themes->Fill();
  ShowTheme();
  // The outer function remembers the theme that is selected when it runs. The function it returns
  // selects that theme again and sets up the start button anew.
  StartRoutine(FollowDays([] {
    return [theme = Memories::GetSelectedThemeID()] {
      Memories::SetSelectedThemeID(theme);
      UI_StageReady::InitGameStartBtn();
    };
  }));
  // Without a first reward, the steps begin after the reward panel, so a pending clear effect
  // still plays.
  if (Memories::stage_reward) {
    PlayEffect(Memories::stage_reward, SealedMemoryEffect::StageReward,
               &UI_SealedMemoryManager::AfterRewardEffect);
  } else {
    AfterRewardPanel();
  }
}

void UI_SealedMemoryManager::SetBackButtonToLobby() {
  GoBack();
}

void UI_SealedMemoryManager::MoveList(ThemeDirection direction) {
  themes->Move(direction);
}

// `place` is the position in the scrolled list, not the id of a theme.
void UI_SealedMemoryManager::SelectTheme(int place) {
  Memories::SetSelectedThemeIDByScrollIndex(place);
  ShowTheme();
}

void UI_SealedMemoryManager::ShowTheme() {
  const auto selected = Memories::GetSelectedTheme();
  if (!selected) return;
  const int place = Memories::GetSelecteThemeIDToScollIndex();
  // With 4 themes, place 0 has no previous arrow and place 3 has no next one, since 3 + 1 is not
  // less than 4.
  ShowArrow(*previousArrow, place > 0);
  ShowArrow(*nextArrow, place + 1 < std::ssize(Memories::dic_theme));
  dots->UpdateDotState(place);
  theme->Show(*selected);
  themeReward->Show(*selected);
}

// These stages have no choice of difficulty here, so EASY is passed for each of them.
void UI_SealedMemoryManager::SelectStage(const SealedMemoryStage& stage) {
  Memories::selected_stage_id = stage.stage_id;
  stageReady->Activate(stage.stage_id, stage.clear_grade, Difficulty::EASY);
  stageReady->SetEnergyIcon(CommonData::sprite_name_sealedmemory_icon);
}

// Refuses with a message if the reward was already taken or stages are still missing, for example
// at 9 clears of 10. The reward itself is only added when the server's answer arrives.
void UI_SealedMemoryManager::ClaimThemeReward() {
  const auto selected = Memories::GetSelectedTheme();
  if (!selected) return;
  if (selected->theme_reward)
    return CM::CreateEventOpenTooltip(CM::GetLocalTextPacketError("ALREADY_GET_REWARD"));
  if (selected->clear_count < selected->clear_max_count) return ShowTooltipText("IDS_Check_ClearCondition");
  Request_Game_Theme_reward_Memory request(WorldMap_CM_Protocol::CM_GAME_THEME_REWARD_MEMORY);
  request.nThemeID = static_cast<std::uint32_t>(selected->theme_id);
  AskOnce(
      request,
      {*this, [this](const Receive_Game_Theme_reward_Memory& reward) { TakeThemeReward(reward); }, Nothing});
}

void UI_SealedMemoryManager::TakeThemeReward(const Receive_Game_Theme_reward_Memory& reward) {
  SharedItems items = KeepGains(reward.listEquip, reward.listCost, {});
  // Look up the theme by the id in the answer, because the player may have scrolled to another one
  // in the meantime. The flag must be set before ShowTheme, which uses it to hide the gift effect,
  // and it also makes ClaimThemeReward refuse a second claim.
  if (const auto paid = Memories::FindTheme(reward.sInfo.nThemeID)) paid->theme_reward = true;
  ShowTheme();
  CM::CreateEventOpenDirectGetItem(std::move(items));
}

// The steps that are shown after a first clear.

void UI_SealedMemoryManager::PlayEffect(const Memories::Stage& stage, SealedMemoryEffect effect,
                                        void (UI_SealedMemoryManager::*then)()) {
  const auto card = themes->CardOf(stage);
  const auto player = UI_SealedMemoryEffect::instance;
  if (!card || !player) return (this->*then)();
  cover.emplace(0.01f);
  player->PlayEffect(card->Object(), effect, effect, [this, then] {
    // Remove the cover before the next step, because that step may put up its own, which would
    // otherwise be removed here.
    cover.reset();
    (this->*then)();
  });
}

void UI_SealedMemoryManager::AfterRewardEffect() {
  stageReward->Open();
}

// Reached from the closed panel, or directly from OnStart if there was no reward. In both cases
// the reward counts as shown from here on.
void UI_SealedMemoryManager::AfterRewardPanel() {
  Memories::stage_reward = nullptr;
  if (Memories::stage_clear)
    PlayEffect(Memories::stage_clear, SealedMemoryEffect::StageClear,
               &UI_SealedMemoryManager::AfterClearEffect);
}

void UI_SealedMemoryManager::AfterClearEffect() {
  // Taken out of the shared field but kept locally, because its theme is compared below.
  const Memories::Stage cleared = std::exchange(Memories::stage_clear, nullptr);
  // A copy is needed: if the card is missing, PlayEffect calls AfterOpenEffect at once, and that
  // empties stage_open before the comparison below.
  const Memories::Stage opened = Memories::stage_open;
  if (!opened) return;
  PlayEffect(opened, SealedMemoryEffect::StageOpen, &UI_SealedMemoryManager::AfterOpenEffect);
  // Clearing the last stage of a theme can open a stage in another one. The list then moves one
  // theme ahead to show it.
  if (cleared->table->theme_id != opened->table->theme_id) themes->Move(ThemeDirection::Next);
}

void UI_SealedMemoryManager::AfterOpenEffect() {
  Memories::stage_open = nullptr;
}

void UI_SealedMemoryEffect::OnCreate() {
  using enum SealedMemoryEffect;
  // The names are the ends of asset paths: StageReward loads
  // "Prefabs/Effect/FX_UI_SealedMemoryClearReward".
  for (const auto& [type, name] :
       {std::pair{StageReward, "ClearReward"}, {StageOpen, "StageOpne"}, {StageClear, "StageClear"}}) {
    lst_effectInfo.push_back({type, LoadTemplate(fmt::format("Prefabs/Effect/FX_UI_SealedMemory{}", name))});
  }
  // Comes last so that the base class finds the list of effects filled.
  UI_EffectManager::OnCreate();
}

void UI_SealedMemoryPanelStageInfo::Describe(Kind<UI_SealedMemoryPanelStageInfo>& kind) {
  using Self = UI_SealedMemoryPanelStageInfo;
  kind.Widget("LabelTitle", &Self::titleLabel);
  kind.Widget("SpriteStageIllustration", &Self::themeSprite);
  kind.Widget("LabelMainDesc", &Self::mainDescLabel);
  kind.Widget("LabelSubDesc", &Self::subDescLabel);
}

void UI_SealedMemoryPanelStageInfo::Show(const SealedMemoryTheme& theme) const {
  titleLabel->SetText(Text(theme.title));
  CM::SetSprite(themeSprite, theme.path_sprite);
  mainDescLabel->SetText(Text(theme.main_desc));
  subDescLabel->SetText(fmt::format("-{}-", Text(theme.sub_desc)));
}

void UI_SealedMemoryPanelThemeReward::Describe(Kind<UI_SealedMemoryPanelThemeReward>& kind) {
  using Self = UI_SealedMemoryPanelThemeReward;
  kind.Widget("LabelClearGrade", &Self::clearGradeLabel);
  kind.Widget("Gaugebar", &Self::gaugebar);
  kind.Widget("Gaugebar/Gauge", &Self::gaugeSprite);
  kind.Widget("Complete", &Self::completeSprite);
  kind.Widget("FX_UI_EpisodeClearRewardBox", &Self::giftEffect);
  kind.Operation("CreateEventClickedRewardBox", &Self::CreateEventClickedRewardBox);
}

void UI_SealedMemoryPanelThemeReward::Show(const SealedMemoryTheme& theme) const {
  clearGradeLabel->SetText(fmt::format("{}/{}", theme.clear_count, theme.clear_max_count));
  gaugebar->SetValue(Share(theme.clear_count, theme.clear_max_count));
  // A theme with 10 of 10 clears shows the gift effect until the reward is claimed, and the mark
  // for completion afterwards. At 0 clears the gauge is hidden entirely.
  SetShown(completeSprite, theme.theme_reward);
  SetShown(gaugeSprite, theme.clear_count != 0);
  SetShown(giftEffect, theme.clear_count == theme.clear_max_count && !theme.theme_reward);
}

void UI_SealedMemoryPanelStageReward::Describe(Kind<UI_SealedMemoryPanelStageReward>& kind) {
  using Self = UI_SealedMemoryPanelStageReward;
  kind.Widget("Frame", &Self::frame);
  kind.Widget("Frame/SpriteReward", &Self::reward);
  kind.Widget("Frame/LabelReward", &Self::message);
  kind.Widget("Frame/ButtonUse/Label", &Self::useLabel);
  kind.Operation("CreateEventClickedCloseButton", &Self::CreateEventClickedCloseButton);
  kind.Operation("CreateEventClickedUsingButton", &Self::CreateEventClickedUsingButton);
}

void UI_SealedMemoryPanelStageReward::OnCreate() {
  // The frame grows to a scale that depends on the screen. The target is set here once, and Open
  // restarts the animation with it.
  frame->Get<ScaleTween>()->to = {UI_Resolution::x(), UI_Resolution::y(), 1};
  Object().SetActive(false);
}

// Describes the pending reward. The field stays set while the panel is open, because the button
// for using the points reads it again.
void UI_SealedMemoryPanelStageReward::Open() {
  if (!Memories::stage_reward) return;
  const TableDataStageResultSeal& stage = *Memories::stage_reward->table;
  Object().SetActive(true);
  CM::SetStatusSkillRewardIcon(*reward, FirstRewardType(stage));
  message->SetText(FirstRewardText(stage));
  // Stat points can only be placed in towns and fields.
  const bool isForStats = FirstRewardType(stage) == statusPoints;
  useLabel->SetText(Text(isForStats ? "IDS_Seal_FirstReward_Stats" : "IDS_Seal_FirstReward_Use"));
  frame->Get<ScaleTween>()->Restart();
  backEntry.Open(UI_STATE::MEMORY_POINT_POPUP, {this, &UI_SealedMemoryPanelStageReward::Hide});
}

void UI_SealedMemoryPanelStageReward::CreateEventClickedCloseButton() {
  backEntry.Close();
  // Empties stage_reward and goes on with the clear effect, so the reward can't be read after this
  // call.
  UI_SealedMemoryManager::instance->AfterRewardPanel();
}

void UI_SealedMemoryPanelStageReward::CreateEventClickedUsingButton() {
  // The reward is gone once the panel was closed, so another click has no effect.
  if (!Memories::stage_reward) return;
  if (FirstRewardType(*Memories::stage_reward->table) == statusPoints) {
    UserInfo::instance().beforeSceneName = "SealedMemory";
    ::Open(Page::Bag);
  } else {
    ::Open(Page::Skills);
  }
  // Close last, because closing empties the reward whose type was needed above.
  CreateEventClickedCloseButton();
}
