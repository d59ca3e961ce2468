// The stage map's list of difficulties, which the main button opens.
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/map/stage_scroll.h"
#include "tables/local_text.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"

namespace {

// `name` becomes part of the names of scene objects, and `textKey` is the key of the text that the
// entry shows.
struct Choice {
  std::string_view name, textKey;
};
// The order must match the values of Difficulty, because curDifficulty is the index into the lists
// that DifficultyTabSetting fills from this array.
constexpr Choice choices[] = {{"Easy", "IDS_NORmalNanedo"},
                              {"Hard", "IDS_DifficultNanedo"},
                              {"VeryHard", "IDS_DifficultNanedo_VeryHard"},
                              {"Hell", "IDS_DifficultNanedo_Hell"}};
constexpr int choiceCount = std::ssize(choices);

} // namespace

void scStageUIMgr::DescribeDifficulties(Kind<scStageUIMgr>& kind) {
  using Self = scStageUIMgr;
  kind.Member("DifficultyOBJ", &Self::DifficultyOBJ);
  kind.Member("DifficultySelectBtn", &Self::DifficultySelectBtn);
  kind.Member("DifficultyMainLabel", &Self::DifficultyMainLabel);
  kind.Member("stageField", &Self::stageField);
  kind.Member("themeGround", &Self::themeGround);
  kind.Member("themeGrounds", &Self::themeGrounds);
  kind.Member("lights", &Self::lights);
  kind.Member("StageBGTex", &Self::StageBGTex);
  kind.Member("chosenColor", &Self::chosenColor);
  kind.Member("otherColor", &Self::otherColor);
  kind.Member("easyColor", &Self::easyColor);
  kind.Member("hardColor", &Self::hardColor);
  kind.Operation("OnClickDifficultyTab", &Self::OnClickDifficultyTab);
  kind.Operation("OnClickDifficultyEasy", &Self::OnClickDifficultyEasy);
  kind.Operation("OnClickDifficultyHard", &Self::OnClickDifficultyHard);
  kind.Operation("OnClickDifficultyVeryHard", &Self::OnClickDifficultyVeryHard);
  kind.Operation("OnClickDifficultyHell", &Self::OnClickDifficultyHell);
  kind.Operation("OnClickLockedDifficulty", &Self::OnClickLockedDifficulty);
}

// The difficulty of the last story stage that the player may enter. It counts from 1, as
// SetStageDifficult expects, so OnCreate can pass it on as it is.
int scStageUIMgr::GetFinalDifficult() {
  const auto& play = TableManager::instance->stageEventBaseData.GetStageEventData(GetPlayStage(mainScenario));
  return play.stage_difficult;
}

// Call this once, after curDifficulty is set and before anything that reads the lists of effects
// or labels. It appends without clearing, so a second call would leave eight entries for four
// choices, and its last step already shows the chosen difficulty on the main button.
void scStageUIMgr::DifficultyTabSetting() {
  if (DifficultySelectBtn) difficultySelectArrow = DifficultySelectBtn->Object().Find("arrow");
  difficultyButton = DifficultyMainLabel->Object().Parent()->Get<Button>();
  if (!difficultyButton) {
    LogMgr::Log(LogEnum::Default,
                "scStageUIMgr - StageTitleAniSetting - DifficultyButtonCom UIButton Component is null");
  }
  for (const auto& [name, textKey] : choices) {
    // For "Easy" this finds btn_EasyDifficulty, and in it the object Light and the label
    // txt_EasyDifficulty.
    const Ref<SceneObject> button = DifficultyOBJ->Find(fmt::format("btn_{}Difficulty", name));
    difficultyEffects.push_back(button->Find("Light"));
    difficultyButtonLabels.push_back(FindWidget<Label>(*button, fmt::format("txt_{}Difficulty", name)));
    difficultyButtonLabels.back()->SetText(Text(textKey));
  }
  difficultyTabTween = DifficultyOBJ->Get<ScaleTween>();
  // With no height the list starts folded up. From here on, the tween opens and closes it.
  DifficultyOBJ->SetLocalScale({1, 0, 1});
  DifficultyButtonSetting();
}

void scStageUIMgr::DifficultyEffSetting() {
  for (int i = 0; i < choiceCount; ++i) {
    const bool isChosen = i == static_cast<int>(curDifficulty);
    difficultyEffects[i]->SetActive(isChosen);
    difficultyButtonLabels[i]->color = isChosen ? chosenColor : otherColor;
  }
}

void scStageUIMgr::DifficultyButtonSetting() {
  const bool isEasy = curDifficulty == Difficulty::EASY;
  // The main button copies its text from the entry in the list, so the entries need their texts
  // first.
  DifficultyMainLabel->SetText(difficultyButtonLabels.at(static_cast<std::size_t>(curDifficulty))->Text());
  DifficultyMainLabel->color = isEasy ? easyColor : hardColor;
  if (difficultyButton)
    difficultyButton->SetSprite(Button::State::Normal, isEasy ? "headline_bg_04" : "headline_bg_05");
}

// Opens the difficulties up to the highest one reached and disables the others. `open` starts at
// 1, so Easy can be chosen in any case.
void scStageUIMgr::SetDifficultyButtons() {
  int open = 1; // the highest difficulty that either scenario has reached
  for (const auto scenario : {mainScenario, E_ScenarioType::SUB_SCENARIO}) {
    const auto& play = TableManager::instance->stageEventBaseData.GetStageEventData(GetPlayStage(scenario));
    open = std::max(open, play.stage_difficult);
  }
  // If the story has reached difficulty 2 and the class's tale 1, `open` is 2: the buttons 0 and 1
  // are enabled, 2 and 3 aren't.
  for (int i = 0; i < choiceCount; ++i) {
    Button& button = *difficultyButtonLabels[i]->Object().Parent()->Get<Button>();
    button.SetEnabled(i < open);
    // OnClickLockedDifficulty tells the locked entries by this flag, so it has to follow the
    // enabled state.
    button.SetTouchable(button.Enabled());
  }
}

void scStageUIMgr::ShowGiftsOfDifficulties() const {
  bool isElsewhere = false;
  for (int i = 0; i < choiceCount; ++i) {
    // The index counts from 0 but the records count difficulties from 1, hence i + 1. The first
    // record of each theme's list stands for the theme itself.
    const bool hasGift = std::ranges::any_of(GetThemeList(curScenarioType, i + 1), [this](const auto& theme) {
      return !theme.second.empty() && HasGift(curScenarioType, theme.second.front());
    });
    difficultyButtonLabels[i]->Object().Parent()->Find("Gift")->SetActive(hasGift);
    // If Hard is chosen, a gift in Easy marks the main button, but a gift in Hard alone marks just
    // its own entry.
    isElsewhere |= hasGift && i != static_cast<int>(curDifficulty);
  }
  DifficultyMainLabel->Object().Parent()->Find("Gift")->SetActive(isElsewhere);
}

void scStageUIMgr::OnClickLockedDifficulty() const {
  // The method isn't told which entry was touched, so one button that takes no touches is enough
  // for the message.
  const auto rests = [](Ref<Label> label) { return !label->Object().Parent()->Get<Button>()->Touchable(); };
  if (std::ranges::any_of(difficultyButtonLabels, rests)) ShowTooltipText("IDS_Difficult_Locked");
}

void scStageUIMgr::EnableDifficultySelectBtn(bool enable) {
  if (DifficultySelectBtn) DifficultySelectBtn->SetEnabled(enable);
  SetShown(difficultySelectArrow, enable);
}

// The difficulty must be set first, because the calls after it read curDifficulty. The last call
// is a toggle: it closes the list because the choice was made while the list was open, and it
// would open a closed one.
void scStageUIMgr::ChooseDifficulty(Difficulty difficulty) {
  curDifficulty = difficulty;
  DifficultyEffSetting();
  DifficultyAni();
  OnClickDifficultyTab();
}

// Switches between open and closed. While the list is open, its back entry calls this same method,
// so going back closes the list and removes the entry.
void scStageUIMgr::OnClickDifficultyTab() {
  DifficultyCheck = !DifficultyCheck;
  DifficultyTabAni(DifficultyCheck);
  if (!DifficultyCheck) return difficultyEntry.Remove();
  DifficultyEffSetting();
  difficultyEntry.Open(UI_POPUP_STATE::NONE, {this, &scStageUIMgr::OnClickDifficultyTab});
}

void scStageUIMgr::DifficultyTabAni(bool value) {
  // Hide the closed list, so that it can't be touched.
  if (value) DifficultyOBJ->SetActive(true);
  // When the list closes, it stays active until the tween has finished, so that the folding can be
  // seen.
  difficultyTabTween->finished.Set([list = DifficultyOBJ, value] { list->SetActive(value); });
  difficultyTabTween->duration = 0.1f;
  difficultyTabTween->Play(value);
}

// Changes the map to curDifficulty. The field and its icons are hidden first, while ChangeBG and
// ShowDifficultyAni both wait for ChangeThemeHideTotalTime, so the new picture and the new stages
// are put in when the field can't be seen.
void scStageUIMgr::DifficultyAni() {
  DifficultyButtonSetting();
  StartRoutine(HideStageIcon());
  StartRoutine(HideBonusIcon());
  StageFieldTweenAlpha->duration = ChangeThemeHideTotalTime();
  StageFieldTweenAlpha->PlayForward();
  StartRoutine(ChangeBG());
  StartRoutine(ShowDifficultyAni());
}

Routine scStageUIMgr::ChangeBG() {
  co_await Seconds(ChangeThemeHideTotalTime());
  // The difficulty is read after the wait, so if the player chooses again in the meantime, the
  // later choice decides.
  stageField->texture = StageBGTex.at(static_cast<std::size_t>(curDifficulty));
}

Routine scStageUIMgr::ShowDifficultyAni() {
  co_await Seconds(ChangeThemeHideTotalTime());
  StageFieldTweenAlpha->PlayReverse();
  // Each strip shows its themes anew, as the hidden one depends on the difficulty too. The field
  // is set only for the scenario that is shown.
  for (const Ref<StageScroll>& strip : scrolls) strip->ShowThemes();
  SetStageScroll(curScenarioType);
  SetStageField(curScenarioType);
  StartRoutine(ShowStageIcon());
}
