/*
 * Asks the player to choose between two prices. OpenTwoCostButton copies the layout under
 * UI_Common, fills in the texts and gives each button one choice, and a click runs that choice and
 * destroys the popup. CloseTwoCostButton ends it from outside without a choice.
 */
#include "ui/popups/two_cost_button.h"

#include "core/helpers/widgets_by_path.h"
#include "engine/scene/kind.h"
#include "engine/widgets/button.h"
#include "engine/widgets/sprite.h"
#include "player/stats/number_texts.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/back_entry.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

class TwoCostPopup : public Component {
 public:
  // The popup created last, which is the one CloseTwoCostButton closes.
  static inline Ref<TwoCostPopup> instance;

  static void Describe(Kind<TwoCostPopup>& kind) { kind.Operation("Close", &TwoCostPopup::Close); }
  void OnCreate() override {
    instance = *this;
    backEntry.Open(UI_POPUP_STATE::COMMONE_POPUP_TWO_BUTTON_COST, {this, &TwoCostPopup::Close});
  }
  void Close() { Object().Destroy(); }

  void Offer(std::string_view path, CostChoice choice) {
    // The path must exist in the layout, as the result is used without a test.
    const SceneObject& button = *Object().Find(path);
    CommonMethod::UpdateUILabel(button, "LabelCost", CommonMethod::GetCommaText(choice.cost));
    CommonMethod::UpdateUILabel(button, "Label_CostDesc", choice.text);
    if (const auto* row =
            TableManager::instance->tableDataWealth.GetData(static_cast<std::int32_t>(choice.type)))
      CommonMethod::SetSprite(FindWidget<Sprite>(button, "SpriteIcn"), row->IconImage);
    button.Get<Button>()->click.Add(*this, [this, choose = std::move(choice.choose)] {
      // `choose` must be set, since calling an empty std::function throws. If it opens another
      // such popup, Close still destroys this one, because it doesn't go through `instance`.
      choose();
      Close();
    });
  }

 private:
  BackEntry backEntry;
};
COMPONENT(TwoCostPopup);

void OpenTwoCostButton(CostQuestion question) {
  const auto made = UI_Common::instance
                        ? UI_Common::CreateUIPrefab("Prefabs/OutGame/OutGame_Common/Popup_TwoCostButton",
                                                    "TwoCostButton", UI_Common::instance->Object())
                        : nullptr;
  // Without UI_Common or the layout no question appears, and neither choice runs.
  if (!made) return;
  CommonMethod::UpdateUILabel(*made, "Frame/LabelTitle", question.title);
  CommonMethod::UpdateUILabel(*made, "Frame/LabelContent", question.text);
  const auto popup = made->Get<TwoCostPopup>();
  popup->Offer("Frame/ConfirmButton_01", std::move(question.left));
  popup->Offer("Frame/ConfirmButton_02", std::move(question.right));
}

void CloseTwoCostButton() {
  if (TwoCostPopup::instance) TwoCostPopup::instance->Close();
}
