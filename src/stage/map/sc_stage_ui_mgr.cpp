/*
 * Sets up the stage map and leads the player from it to a stage. On creation it builds the records
 * of themes and stages, picks the difficulty, and then finds the strips and windows of the scene.
 * A chosen stage goes through SelectStage, which first turns SingleDungeonData to the stage's
 * content and opens the start window when that is done. The records, the chosen scenario and the
 * chosen difficulty are shared with the methods for the field, the list of difficulties and the
 * rewards.
 */
#include "stage/map/sc_stage_ui_mgr.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/scene/scene.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "hud/ui_buttons.h"
#include "stage/events/stage_teacher.h"
#include "stage/map/stage_icon.h"
#include "stage/map/stage_scroll.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/map/ui_theme_reward.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(scStageUIMgr);

namespace {

// Each class has a story of its own, its tale. Forgets the last result if it is from another class's tale.
void ForgetClearOfOtherTale() {
  auto& clear = SingleDungeonData::instance().clearStageInfo;
  if (!clear) return;
  const auto type = TableManager::instance->stageEventBaseData.GetStageEventData(clear->ID).stageType;
  // Results from the main story are kept for every class. This must happen before the records are
  // updated, because they treat the last cleared stage and its successor in a special way.
  if (type != E_StageEventType::STORY && type != scStageUIMgr::GetCharacterStageType()) clear.reset();
}

} // namespace

void scStageUIMgr::Describe(Kind<scStageUIMgr>& kind) {
  using Self = scStageUIMgr;
  DescribeField(kind);
  DescribeDifficulties(kind);
  kind.Member("topMenu", &Self::topMenu);
  kind.Member("themeRewardComplete", &Self::themeRewardComplete);
  kind.Member("GiftEff", &Self::GiftEff);
  kind.Operation("OnClickThemeReward", &Self::OnClickThemeReward);
  kind.Operation("GotoLobby", &Self::GotoLobby);
}

void scStageUIMgr::OnCreate() {
  SetShown(GiftEff, false);
  ForgetClearOfOtherTale();
  // The order matters: the records must exist before the player's progress is written into them,
  // and the themes take their state from their stages.
  CreateThemeStageInfo();
  UpdateThemeStageInfo();
  UpdateAllTheme();
  StageTitleAniSetting();

  // The list of difficulties reads curDifficulty while it is set up, so the difficulty is chosen
  // first.
  SetStageDifficult(GetFinalDifficult());
  DifficultyTabSetting();
  DifficultyEffSetting();
  StageFieldTweenAlpha->SetFactor(1); // start with the field hidden; it fades in later
  DifficultyAni();
  ActivateDifficultySelectBtn();
  SetDifficultyButtons();

  changeTheme = false;
  // The strips are found only now. The routine that DifficultyAni has started doesn't use them
  // until its wait is over.
  FindWindows();
  for (const Ref<StageScroll>& strip : scrolls) strip->Activate();

  if (const Ref<TouchArea> back = UI_Buttons::GetEventListener(E_BUTTONS::BACK))
    back->click.Add(*this, [this] { GotoLobby(); });
  if (UI_ThemeReward::instance) {
    UI_ThemeReward::instance->Init([self = Ref(*this)](std::int32_t themeID) {
      if (self) self->UpdateThemeReward(themeID);
    });
  }
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOBBY_BGM, true);
}

void scStageUIMgr::OnStart() {
  constexpr int storyTutorial = 200;
  if (topMenu) topMenu->SetPageName("IDS_Dungeon_Tab_Growth1");
  ShowFreePlays();
  StartRoutine(FollowDays([this] {
    return [self = Ref(*this)] {
      // This is done even if the map is gone by then. The rest needs the map.
      UI_StageReady::InitGameStartBtn();
      if (!self) return;
      self->ShowFreePlays();
      self->UpdateThemeStageInfo(); // bonus stages are open again on a new day
      self->SetBonusIcons(self->curScenarioType);
    };
  }));
  if (StageTeacher::instance) StageTeacher::instance->ContentDungeonTutorialStart(storyTutorial);
}

void scStageUIMgr::FindWindows() {
  const Ref<SceneObject> root = FindObject(rootName);
  stageClearCountFade =
      UI_Utility<AlphaTween>::GetUIComponent(*root, "Panel_Stage/Stage_new/Panel/btn_EpisodeClearRewardBox");
  stageReady = root->GetBelow<UI_StageReady>(true);
  SetShown(stageReady, false);
  scrolls = root->GetAllBelow<StageScroll>();
}

Ref<StageIcon> scStageUIMgr::IconAt(int stageIndex) const {
  // Places count from 1: with 10 icons, place 10 gives the element 9, while 0 and 11 give null.
  return stageIndex >= 1 && stageIndex <= std::ssize(StageIcons) ? StageIcons[stageIndex - 1] : nullptr;
}

void scStageUIMgr::SelectStage(std::int32_t stageID, int clearGrade) {
  // close the list, or the back key would close it before the stage's window
  if (DifficultyCheck) OnClickDifficultyTab();
  const StageEventInfo& stage = TableManager::instance->stageEventBaseData.GetStageEventData(stageID);
  const SingleDungeonType content = CommonMethod::GetSingleDungeonType(stage.stageType);
  // The window opens in the callback, after the change of content. The stage and its grade are
  // copied into it, but the difficulty is read from the map when it runs.
  SingleDungeonData::instance().TurnTo(content, [=, self = Ref(*this)] {
    if (!self) return;
    self->ShowFreePlays();
    self->stageReady->Activate(stageID, clearGrade, self->curDifficulty);
    self->stageReady->SetEnergyIcon(EntryPayment::RulesOf(content)->ticket_icon_path);
  });
}

void scStageUIMgr::ShowLocked() const {
  // A closed tale has a message of its own, so the general one appears only if that wasn't shown.
  if (!ShowIfTaleIsClosed()) ShowTooltipText("IDS_Stage_Locked");
}

bool scStageUIMgr::ShowIfTaleIsClosed() const {
  // The level is checked only for the tale. In the main story the second call isn't made, so it
  // can't show a message.
  return curScenarioType != mainScenario && ShowIfLevelIsTooLow(SingleDungeonType::SEALSTONE);
}

void scStageUIMgr::ShowFreePlays() const {
  if (topMenu)
    topMenu->GameCountSetting(CommonMethod::GetSingleDungeonType(GetCurrentThemeType(curScenarioType)));
}

void scStageUIMgr::NextStageReady(E_StageEventType currentType) {
  const std::int32_t id = SingleDungeonData::instance().nextStageId;
  // The story uses strip 0 and every class's tale strip 1.
  const std::size_t strip = currentType == E_StageEventType::STORY ? 0 : 1;
  // Without a next stage or without its strip there is nothing to look up.
  const ThemeStageInfo* next = id > 0 && strip < scrolls.size() ? FindRecord(id) : nullptr;
  if (!next || next->stageType != currentType) return;

  // Select the theme, then put its stages into the icons, so that the click below reaches an icon
  // that holds the next stage.
  scrolls[strip]->ScrollItemClicked(next->themeIndex, next->themeIndex);
  SetStageIcons(GetThemeStageList(currentType, next->themeIndex, GetStageDifficult()));
  if (const Ref<StageIcon> icon = IconAt(next->stageIndex)) icon->OnClickStageSelect();
  SingleDungeonData::instance().isSettingNextStage = false;
}

void scStageUIMgr::GotoLobby() {
  CommonMethod::GotoLobby();
}
