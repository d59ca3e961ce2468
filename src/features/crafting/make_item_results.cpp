/*
 * Turns the result codes of a crafting answer into text or into a popup that reveals a row for
 * each product in turn. MakeResutPopupOn fills all rows at once but leaves them hidden, then
 * starts a routine that reveals them with sound and scrolling. The routine and ShowAll share the
 * counter of revealed rows, so ShowAll can take over at any point. The close button appears only
 * after that, and closing also informs the crafting window.
 */
#include "features/crafting/make_item_results.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/crafting/recipe_rows.h"
#include "features/crafting/ui_normal_make_item.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "ui/sequences/reveal.h"

COMPONENT(MakeItemResult);
COMPONENT(MakeItemResults);

namespace {

constexpr float rowHeight = 100, secondsBetween = 0.5f, scrollTime = 1.0f / 3;
// The first four rows appear without scrolling. From the fifth on, the list moves up by one row
// height before each row.
constexpr std::size_t rowsInView = 4;

struct Outcome {
  std::string_view icon, text;
  Color color;
  std::string_view sound;
};

// Returns null if the client doesn't know the result.
const Outcome* OutcomeOf(std::uint8_t result) {
  using FX = SoundDefine::FX;
  // The position in this array is the result code, so the order must stay failure, success, great
  // success. A code of 3 or more gives null.
  static const std::array outcomes{
      Outcome{"window/Icon_Craft_Fail", "IDS_NMake_Fail", FromRgb(255, 25, 25), FX::IMPACT_MAKE_FAIL},
      Outcome{"window/Icon_Craft_Success", "IDS_NMake_Success", FromRgb(0, 160, 255),
              FX::IMPACT_MAKE_SUCCESS},
      Outcome{"window/Icon_Craft_Great", "IDS_NMake_Psuccess", FromRgb(255, 175, 75),
              FX::IMPACT_MAKE_BIGSUCCESS}};
  return result < outcomes.size() ? &outcomes[result] : nullptr;
}

} // namespace

// Lists the best results first, whatever their order in the input. For {0, 2, 0} it gives the
// great success with x1, then the failure with x2. An empty input gives an empty text.
std::string DescribeResults(const std::vector<std::uint8_t>& results) {
  std::string line;
  for (const std::uint8_t result : {2, 1, 0}) {
    const auto count = std::ranges::count(results, result);
    if (count == 0) continue;
    line += (line.empty() ? "" : ", ") + Text(OutcomeOf(result)->text);
    // A single product needs no count. The test uses the size of the whole list, so {2, 0} gives
    // x1 for both kinds.
    if (results.size() > 1) line += fmt::format(" x{}", count);
  }
  return line;
}

void MakeItemResult::Describe(Kind<MakeItemResult>& kind) {
  kind.Widget("Item", &MakeItemResult::itemPlace);
  kind.Widget("txt_Name", &MakeItemResult::nameLabel);
  kind.Widget("GradeIcon", &MakeItemResult::gradeIcon);
  kind.Widget("GradeText", &MakeItemResult::gradeText);
}

// For an unknown result the row still shows the item and its name, but hides the grade. The grade
// widgets are switched on again for known results, since a row can be filled more than once.
void MakeItemResult::Show(const TableDataNormal_MakeItem& recipe, std::uint8_t result) {
  ShowItemIcon(slot, *itemPlace, ProductType{recipe.Product_itemType}, recipe.Item_Idx);
  nameLabel->SetText(Text(recipe.Category_group_desc));
  const Outcome* outcome = OutcomeOf(result);
  gradeIcon->Object().SetActive(outcome);
  gradeText->Object().SetActive(outcome);
  if (!outcome) return;
  gradeIcon->SetName(outcome->icon);
  gradeText->SetText(Text(outcome->text));
  gradeIcon->color = gradeText->color = outcome->color;
}

void MakeItemResults::Describe(Kind<MakeItemResults>& kind) {
  kind.Widget("Frame/List", &MakeItemResults::view);
  kind.Widget("Frame/List/Rows", &MakeItemResults::list);
  kind.Widget("Frame/Steps", &MakeItemResults::steps);
  kind.Widget("Frame/Btn_Close", &MakeItemResults::closeButton);
  kind.Operation("PopupCloseButtonClick", &MakeItemResults::PopupCloseButtonClick);
}

void MakeItemResults::MakeResutPopupOn(const TableDataNormal_MakeItem& recipe,
                                       const std::vector<std::uint8_t>& newResults) {
  results = newResults;
  revealed = 0;
  Object().SetActive(true);
  view->Reset();
  float y = 0;
  // Places the rows downwards at y = 0, -100, -200 and so on. Each slide starts 400 below its
  // final place. The rows stay inactive until ShowNext, which counts on their order matching that
  // of the results.
  rows.Fill(results, "Prefabs/OutGame/NormalMakeItem/UI_MakeItemResult", *list,
            [&](MakeItemResult& row, std::uint8_t result) {
              row.Show(recipe, result);
              const auto slide = row.Object().Get<PositionTween>();
              slide->to = {0, y, 0};
              slide->from = slide->to - Vec3(0, 4 * rowHeight, 0);
              row.Object().SetLocalPosition(slide->to);
              row.Object().SetActive(false);
              y -= rowHeight;
            });
  closeButton->SetActive(false);
  backEntry.Open(UI_POPUP_STATE::NORMAL_MAKE_ITEM_POPUP, {this, &MakeItemResults::ClosePopup});
  // ShowAll reveals what the routine hasn't reached, then swaps the controls of the animation for
  // the close button.
  steps->Play(PopupSuccessAnimation(), [this] { ShowAll(); });
}

// Five results take about 2.8 seconds: five pauses of 0.5 and one scroll of a third of a second
// before the fifth row. ShowNext advances the counter that the loop tests.
Routine MakeItemResults::PopupSuccessAnimation() {
  co_await NextFrame();
  while (revealed < rows.Count()) {
    if (revealed >= rowsInView) {
      Panel& panel = *view->ClippedPanel();
      PanelSpring::Begin(panel, Vec2(panel.Object().LocalPosition()) + Vec2(0, rowHeight));
      co_await Seconds(scrollTime);
    }
    // The sound must be chosen before ShowNext, which moves the counter on to the next result. An
    // unknown result appears silently.
    if (const Outcome* outcome = OutcomeOf(results[revealed])) SoundManager::Play(outcome->sound);
    ShowNext();
    co_await Seconds(secondsBetween);
  }
}

void MakeItemResults::ShowNext() {
  SceneObject& row = rows[revealed++].Object();
  row.SetActive(true);
  row.Get<PositionTween>()->Restart();
}

// Rows that are still hidden appear together, without sounds or scrolling.
void MakeItemResults::ShowAll() {
  while (revealed < rows.Count()) ShowNext();
  steps->Object().SetActive(false);
  closeButton->SetActive(true);
}

void MakeItemResults::ClosePopup() {
  Object().SetActive(false);
  // The window's ClosePopup ends the lock on the make button, so the player can craft again at
  // once.
  if (const auto window = Object().GetAbove<UI_NormalMakeItem>()) window->ClosePopup();
}
