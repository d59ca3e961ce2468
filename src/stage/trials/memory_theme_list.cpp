/*
 * Fills the scrolling list of themes, each row holding the cards of that theme's stages, and
 * passes taps and scrolling on to UI_SealedMemoryManager. Fill gives the rows their themes in the
 * order of dic_theme, so a row's index in scrollItems is also its theme's place. When a row snaps
 * to the center, that index goes to SelectTheme. Fill and Move go the other way: they start from
 * the selected theme's index and center its row or a neighbour. Rows and cards are reused, so Fill
 * may run again whenever the data changes.
 */
#include "stage/trials/memory_theme_list.h"

#include "core/helpers/common_data.h"
#include "engine/scene/assets.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/scroll_view.h"
#include "hud/hud_widgets.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_SealedMemoryStage);
COMPONENT(UI_SealedMemoryScrollItem);
COMPONENT(UI_SealedMemoryPanelStageList);
COMPONENT(UI_SealedMemorySelectTheme);

using Memories = SealedMemoryData;
namespace CM = CommonMethod;

void UI_SealedMemoryStage::Describe(Kind<UI_SealedMemoryStage>& kind) {
  kind.Operation("CreateEventOnClicked", &UI_SealedMemoryStage::CreateEventOnClicked);
}

void UI_SealedMemoryStage::CreateEventOnClicked() const {
  // A card has no info until the first SetInfo, and a tap on a locked stage does nothing.
  if (info && info->enable) UI_SealedMemoryManager::instance->SelectStage(*info);
}

void UI_SealedMemoryStage::SetInfo(Memories::Stage stage) {
  info = std::move(stage);
  const SceneObject& card = Object();
  // The star widgets are numbered from 1. With a clear_grade of 2, stars 1 and 2 are shown and the
  // rest hidden.
  for (int star = 1; star <= CommonData::Sealedmemory_stage_clear_grade_count; ++star)
    SetShown(card.Find(fmt::format("Stars/SpriteStar{}/Sprite", star)), star <= info->clear_grade);
  SetText(FindWidget<Label>(card, "LabelStageMainTitle"), Text(info->table->stage_title));
  SetText(FindWidget<Label>(card, "LabelStageSubTitle"), Text(info->table->stage_mid_title));
  SetText(FindWidget<Label>(card, "Wealth/Label"), std::to_string(info->table->cost));
  ShowReward();
  SetShown(card.Find("SpriteLocked"), !info->enable);
}

void UI_SealedMemoryStage::ShowReward() const {
  const auto again = Object().Find("Reward/SpriteComplete"), first = Object().Find("Reward/SpriteIncomplete");
  // The two halves are shown in turn, so a layout that lacks either shows no reward.
  if (!again || !first) return;
  const TableDataStageResultSeal& row = *info->table;
  const bool cleared = info->clear_grade >= 1;
  again->SetActive(cleared);
  first->SetActive(!cleared);
  if (!cleared) {
    CM::SetStatusSkillRewardIcon(*first, row.first_reward_type);
    return SetText(FindWidget<Label>(*first, "LabelRewardCount"),
                   "x" + CM::GetCommaText(row.first_reward_value));
  }
  // Each icon widget takes the name at its own place, and place goes up even when a name is
  // skipped, so the third name still goes to SpriteRetryIcon3.
  for (int place = 0; const std::string& name :
                      {row.retry_reward_icon_01, row.retry_reward_icon_02, row.retry_reward_icon_03}) {
    const auto icon = FindWidget<Sprite>(*again, fmt::format("SpriteRetryIcon{}", ++place));
    // An empty name leaves the icon as it is, while the name "0" hides it.
    if (!icon || name.empty()) continue;
    SetShown(icon, name != "0");
    if (name != "0") CM::SetSprite(icon, name);
  }
}

void UI_SealedMemoryScrollItem::SetInfo(const SealedMemoryTheme& theme) const {
  // The row's layout has a fixed number of cards. A theme with another number of stages leaves the
  // cards unchanged.
  if (std::ssize(theme.lst_stage_result_seal) != CommonData::sealedmemory_stage_count_in_theme) return;
  for (int place = 0; const Memories::Stage& stage : theme.lst_stage_result_seal)
    FindWidget<UI_SealedMemoryStage>(Object(), fmt::format("SealedMemoryStage{}", ++place))->SetInfo(stage);
}

void UI_SealedMemoryPanelStageList::Describe(Kind<UI_SealedMemoryPanelStageList>& kind) {
  kind.Widget("Scroll View", &UI_SealedMemoryPanelStageList::centerOnChild);
}

void UI_SealedMemoryPanelStageList::OnStart() {
  centerOnChild->centered.Add(*this, [this](Ref<SceneObject> row) {
    UI_SealedMemoryManager::instance->SelectTheme(
        static_cast<int>(std::ranges::find(scrollItems, row) - scrollItems.begin()));
  });
}

// Rows are hidden first and then shown one by one as themes claim them. With five rows and three
// themes, two stay hidden; with seven themes, two more rows are made.
void UI_SealedMemoryPanelStageList::Fill() {
  SceneObject& view = centerOnChild->Object();
  const auto rowTemplate = LoadTemplate("prefabs/outgame/sealedmemory/SealedMemory_ThemeGroup_ScrollItem");
  for (const auto& row : scrollItems) row->SetActive(false);
  for (std::size_t index = 0; const auto& [id, theme] : Memories::dic_theme) {
    if (index == scrollItems.size()) scrollItems.push_back(rowTemplate->CopyUnder(view));
    SceneObject& row = *scrollItems[index++];
    row.SetActive(true);
    row.Get<UI_SealedMemoryScrollItem>()->SetInfo(*theme);
  }
  // Rows may have been added or hidden, so they are laid out anew before one is centered.
  view.Get<GridLayout>()->Reposition();
  view.Get<ScrollView>()->Reset();
  const float strength = std::exchange(centerOnChild->strength, 0.f); // jump to the theme without sliding
  CenterOn(Memories::GetSelecteThemeIDToScollIndex());
  centerOnChild->strength = strength;
}

void UI_SealedMemoryPanelStageList::Move(ThemeDirection direction) const {
  // At either end the index runs out of range, and CenterOn brings it back. Prev on the first
  // theme gives -1, which becomes 0.
  CenterOn(Memories::GetSelecteThemeIDToScollIndex() + (direction == ThemeDirection::Prev ? -1 : 1));
}

// Compares the stage with what each card last got from SetInfo. Returns null if no card holds it.
Ref<UI_SealedMemoryStage> UI_SealedMemoryPanelStageList::CardOf(const Memories::Stage& stage) const {
  const auto cards = Object().GetAllBelow<UI_SealedMemoryStage>();
  const auto card = std::ranges::find(cards, stage, [](const auto& shown) { return shown->Info(); });
  return card != cards.end() ? *card : nullptr;
}

void UI_SealedMemoryPanelStageList::CenterOn(int index) const {
  const int themes = static_cast<int>(Memories::dic_theme.size());
  // The limit is the number of themes, not of rows, because hidden rows may follow the last theme.
  // Without themes the upper limit would be -1, below the lower one, which std::clamp does not
  // allow.
  if (themes > 0) centerOnChild->CenterOn(scrollItems.at(std::clamp(index, 0, themes - 1)));
}

void UI_SealedMemorySelectTheme::Describe(Kind<UI_SealedMemorySelectTheme>& kind) {
  kind.Member("direction", &UI_SealedMemorySelectTheme::direction);
  kind.Operation("CreateEventClickedSelectThemeButton",
                 &UI_SealedMemorySelectTheme::CreateEventClickedSelectThemeButton);
}
