#include "stage/trials/memory_lobby.h"

#include "core/common_method.h"
#include "core/helpers/common_data.h"
#include "engine/animation/tween.h"
#include "engine/base/replaced.h"
#include "engine/scene/assets.h"
#include "engine/widgets/progress_bar.h"
#include "features/skills/ui_skill_management.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "hud/top_menu/ui_top_menu.h"
#include "net/ask_once.h"
#include "net/packet_process_result.h"
#include "player/account/hero_class.h"
#include "player/account/user_info.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/stage_result_info.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "ui/hub/support_manager.h"
#include "ui/popups/tell_player.h"
#include "ui/widgets/ui_resolution.h"

COMPONENT(UI_SealedMemoryManager);
COMPONENT(UI_SealedMemoryAdapter);
COMPONENT(UI_SealedMemoryEffect);
COMPONENT(UI_SealedMemoryPanelStageInfo);
COMPONENT(UI_SealedMemoryPanelThemeReward);
COMPONENT(UI_SealedMemoryPanelStageReward);

using Memories = SealedMemoryData;
using CM = CommonMethod;
using enum SealedMemoryEvent;

namespace {

constexpr int memoryTutorial = 203;
constexpr std::int32_t statusPoints = 1, skillPoints = 2; // types of a first reward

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

void SelectTheme(const EventParam& centered) {
  Memories::SetSelectedThemeIDByScrollIndex(ValueIn<int>(centered));
  PostToLobby(UpdateTheme);
}

void SelectStage(const EventParam& click) {
  const auto stage = ValueIn<Memories::Stage>(click);
  if (!stage) return;
  auto& open = EventManager::instance().CreateEventRegister<UI_SealedMemoryManager::EventParamOpenStage>(
      MainKeyOf(OpenStage), OpenStage);
  open.stage_id = Memories::selected_stage_id = stage->stage_id;
  open.clear_grade = stage->clear_grade;
}

void TakeThemeReward(const Receive_Game_Theme_reward_Memory& reward) {
  SharedItems items = KeepGains(reward.listEquip, reward.listCost, {});
  if (const auto theme = Memories::FindTheme(reward.sInfo.nThemeID)) theme->theme_reward = true;
  PostToLobby(UpdateTheme);
  CM::CreateEventOpenDirectGetItem(std::move(items));
}

// The steps after a first clear. No touch gets through while an effect plays.

bool holdsInput = false;

void BeginEffect(SealedMemoryEvent begin) {
  if (!std::exchange(holdsInput, true)) CM::CreateEventControllInputLimitation(true, 0.01f);
  PostToLobby(begin);
}

void EndEffect() {
  if (std::exchange(holdsInput, false)) CM::CreateEventControllInputLimitation(false, 0.1f);
}

void AfterRewardEffect() {
  EndEffect();
  PostToLobby(OpenStageReward);
}

void UseReward() {
  if (!Memories::stage_reward) return;
  if (UI_SkillManagement::instance) UI_SkillManagement::instance->OpenSkillManagement(SKILLTAB::Active);
  PostToLobby(ClickedStageRewardCloseButton);
}

void AfterRewardPanel() {
  Memories::stage_reward = nullptr;
  PostToLobby(CloseStageReward);
  if (Memories::stage_clear) BeginEffect(EffectStageClearBegin);
}

void AfterClearEffect() {
  EndEffect();
  const Memories::Stage cleared = std::exchange(Memories::stage_clear, nullptr);
  if (!Memories::stage_open) return;
  BeginEffect(EffectStageOpenBegin);
  if (cleared && cleared->table->theme_id != Memories::stage_open->table->theme_id) PostToLobby(UpdateStage);
}

void AfterOpenEffect() {
  EndEffect();
  Memories::stage_open = nullptr;
}

void OnSelectedTheme(Component& panel, std::function<void(const SealedMemoryTheme&)> show) {
  for (const auto event : {InitMain, UpdateTheme}) {
    OnLobbyEvent(panel, event, [show] {
      if (const auto theme = Memories::GetSelectedTheme()) show(*theme);
    });
  }
}

std::string FirstRewardText(const TableDataStageResultSeal& stage) {
  const std::int32_t type = stage.first_reward_type;
  const std::string points = type == skillPoints    ? Text("IDS_Inventory_Main_Skill_Main")
                             : type == statusPoints ? Text("IDS_Inventory_Main_Status_Main")
                                                    : "";
  return Replaced(Replaced(Text("IDS_Seal_FirstReward_Desc_001"), "[A]", points), "[B]",
                  std::to_string(stage.first_reward_value));
}

} // namespace

void UI_SealedMemoryManager::OnCreate() {
  if (!instance) instance = *this;
}

void UI_SealedMemoryManager::OnStart() {
  Open(PageName(), memoryTutorial);
  if (top_menu) top_menu->ChangeEnergeToSealStone();
  OnLobbyEvent(*this, ClickedSelectThemeButton,
               [](EventParam& click) { PostToLobby(UpdateStage, click.param); });
  OnLobbyEvent(*this, ScrollCenter, SelectTheme);
  OnLobbyEvent(*this, ClickedStage, SelectStage);
  OnLobbyEvent(*this, ClickedThemeReward, [this] { ClaimThemeReward(); });
  OnLobbyEvent(*this, EffectStageRewardEnd, AfterRewardEffect);
  OnLobbyEvent(*this, ClickedStageRewardUsingButton, UseReward);
  OnLobbyEvent(*this, ClickedStageRewardCloseButton, AfterRewardPanel);
  OnLobbyEvent(*this, EffectStageClearEnd, AfterClearEffect);
  OnLobbyEvent(*this, EffectStageOpenEnd, AfterOpenEffect);
  PostToLobby(InitMain);
  if (Memories::stage_reward) {
    BeginEffect(EffectStageRewardBegin);
  } else if (Memories::stage_clear) {
    BeginEffect(EffectStageClearBegin);
  }
}

void UI_SealedMemoryManager::OnDestroy() {
  EndEffect(); // the curtain outlives the scene, and this effect's end never comes
  TrialLobby::OnDestroy();
}

void UI_SealedMemoryManager::SetBackButtonToLobby() {
  SupportManager::instance->CloseUI(byCloseEvent);
}

void UI_SealedMemoryManager::ClaimThemeReward() {
  const auto theme = Memories::GetSelectedTheme();
  if (!theme) return;
  if (theme->theme_reward)
    return CM::CreateEventOpenTooltip(CM::GetLocalTextPacketError("ALREADY_GET_REWARD"));
  if (theme->clear_count < theme->clear_max_count) return TellPlayer("IDS_Check_ClearCondition");
  Request_Game_Theme_reward_Memory request(WorldMap_CM_Protocol::CM_GAME_THEME_REWARD_MEMORY);
  request.nThemeID = static_cast<std::uint32_t>(theme->theme_id);
  if (!AskOnce(request)) return;
  PacketProcessResult::RegisterCallBack<Receive_Game_Theme_reward_Memory>("SM_GAME_THEME_REWARD_MEMORY",
                                                                          *this, TakeThemeReward);
}

void UI_SealedMemoryAdapter::Describe(Kind<UI_SealedMemoryAdapter>& kind) {
  kind.Member("stage_ready", &UI_SealedMemoryAdapter::stage_ready);
}

void UI_SealedMemoryAdapter::OnStart() {
  if (!stage_ready) return;
  OnLobbyEvent(*this, InitMain, [this] {
    if (stage_ready->Object().Active()) stage_ready->UIclose();
  });
  OnLobbyEvent(*this, OpenStage, [this](EventParam& event) { EventOpenStage(event); });
}

void UI_SealedMemoryAdapter::EventOpenStage(const EventParam& event) const {
  const auto* stage = dynamic_cast<const UI_SealedMemoryManager::EventParamOpenStage*>(&event);
  if (!stage) return;
  stage_ready->Activate(stage->stage_id, stage->clear_grade, Difficulty::EASY);
  stage_ready->SetEnergyIcon(CommonData::sprite_name_sealedmemory_icon);
}

void UI_SealedMemoryEffect::OnCreate() {
  using enum SealedMemoryEffect;
  for (const auto& [type, name] :
       {std::pair{StageReward, "ClearReward"}, {StageOpen, "StageOpne"}, {StageClear, "StageClear"}}) {
    lst_effectInfo.push_back({type, LoadTemplate(fmt::format("Prefabs/Effect/FX_UI_SealedMemory{}", name))});
  }
  UI_EffectManager::OnCreate();
}

void UI_SealedMemoryPanelStageInfo::Describe(Kind<UI_SealedMemoryPanelStageInfo>& kind) {
  using Self = UI_SealedMemoryPanelStageInfo;
  kind.Widget("LabelTitle", &Self::label_title);
  kind.Widget("SpriteStageIllustration", &Self::sprite_theme);
  kind.Widget("LabelMainDesc", &Self::label_main_desc);
  kind.Widget("LabelSubDesc", &Self::label_sub_desc);
}

void UI_SealedMemoryPanelStageInfo::OnStart() {
  OnSelectedTheme(*this, std::bind_front(&UI_SealedMemoryPanelStageInfo::Show, this));
}

void UI_SealedMemoryPanelStageInfo::Show(const SealedMemoryTheme& theme) const {
  label_title->SetText(Text(theme.title));
  CM::SetSprite(sprite_theme, theme.path_sprite);
  label_main_desc->SetText(Text(theme.main_desc));
  label_sub_desc->SetText(fmt::format("-{}-", Text(theme.sub_desc)));
}

void UI_SealedMemoryPanelThemeReward::Describe(Kind<UI_SealedMemoryPanelThemeReward>& kind) {
  using Self = UI_SealedMemoryPanelThemeReward;
  kind.Widget("LabelClearGrade", &Self::label_clear_grade);
  kind.Widget("Gaugebar", &Self::gaugebar);
  kind.Widget("Gaugebar/Gauge", &Self::sprite_gauge);
  kind.Widget("Complete", &Self::sprite_complete);
  kind.Widget("FX_UI_EpisodeClearRewardBox", &Self::fx_gift);
  kind.Operation("CreateEventClickedRewardBox", &Self::CreateEventClickedRewardBox);
}

void UI_SealedMemoryPanelThemeReward::OnStart() {
  OnSelectedTheme(*this, std::bind_front(&UI_SealedMemoryPanelThemeReward::Show, this));
}

void UI_SealedMemoryPanelThemeReward::Show(const SealedMemoryTheme& theme) const {
  label_clear_grade->SetText(fmt::format("{}/{}", theme.clear_count, theme.clear_max_count));
  gaugebar->SetValue(Share(theme.clear_count, theme.clear_max_count));
  SetShown(sprite_complete, theme.theme_reward);
  SetShown(sprite_gauge, theme.clear_count != 0);
  SetShown(fx_gift, theme.clear_count == theme.clear_max_count && !theme.theme_reward);
}

void UI_SealedMemoryPanelStageReward::Describe(Kind<UI_SealedMemoryPanelStageReward>& kind) {
  using Self = UI_SealedMemoryPanelStageReward;
  kind.Widget("Frame", &Self::frame);
  kind.Widget("Frame/SpriteReward", &Self::reward);
  kind.Widget("Frame/LabelReward", &Self::message);
  kind.Widget("Frame/Choice", &Self::choice);
  kind.Widget("Frame/ButtonOk", &Self::accept);
  kind.Operation("CreateEventClickedCloseButton", &Self::CreateEventClickedCloseButton);
  kind.Operation("CreateEventClickedUsingButton", &Self::CreateEventClickedUsingButton);
}

void UI_SealedMemoryPanelStageReward::OnCreate() {
  frame->Get<ScaleTween>()->to = {UI_Resolution::x(), UI_Resolution::y(), 1};
  OnLobbyEvent(*this, OpenStageReward, [this] { Open(); });
  for (const auto event : {InitMain, CloseStageReward}) OnLobbyEvent(*this, event, [this] { Close(); });
  Object().SetActive(false);
}

void UI_SealedMemoryPanelStageReward::Open() {
  if (!Memories::stage_reward) return;
  const TableDataStageResultSeal& stage = *Memories::stage_reward->table;
  Object().SetActive(true);
  CM::SetStatusSkillRewardIcon(*reward, stage.first_reward_type);
  message->SetText(FirstRewardText(stage));
  // Those of stats are placed in towns and fields alone.
  const bool isUsableHere = stage.first_reward_type == skillPoints;
  choice->SetActive(isUsableHere);
  accept->SetActive(!isUsableHere);
  frame->Get<ScaleTween>()->Restart();
  IsOpen = true;
  SupportManager::instance->OpenUI(UI_STATE::MEMORY_POINT_POPUP,
                                   {this, &UI_SealedMemoryPanelStageReward::CloseEvent});
}

void UI_SealedMemoryPanelStageReward::Close() {
  Object().SetActive(false);
  if (std::exchange(IsOpen, false)) SupportManager::instance->CloseUI(bySubCloseEvent);
}

// As the button does: while a first clear waits to be shown, its theme stays selected whatever the list
// shows.
void UI_SealedMemoryPanelStageReward::CloseEvent() {
  IsOpen = false;
  Object().SetActive(false);
  CreateEventClickedCloseButton();
}
