#include "engine/base/date.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "kit/changeable_row.h"
#include "kit/window_game.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"

namespace {

class SmallBagWidgets : public WindowGame {
 public:
  Ref<SceneObject> ui = Interface("");
};

} // namespace

// An offer that lasts until the next day isn't shown as urgent.
TEST_F(SmallBagWidgets, AnOfferIsShownInItsLastHours) {
  const auto button = Template(R"(<template name="Offer">
    <include template="Prefabs/OutGame/OutGameEtc/Button_PopupStoreTime" at="Button" tabState="4"/></template>)")
                          ->CopyUnder(ui)
                          ->Find("Button");
  const auto isShown = [&](std::chrono::seconds left) {
    Store().SetText("PopupStore4", FormatDate(LocalNow() + left, "yyyy-MM-dd-HH-mm-ss"));
    button->SetActive(false);
    button->SetActive(true);
    Frame(2);
    return button->LocalScale().x > 0;
  };
  using namespace std::chrono_literals;
  auto& offer = ChangeableRow(TableManager::instance->tableDataEventMissionLimitShop.GetData(4));
  offer.durationtime = 48 * 60;
  EXPECT_FALSE(isShown(-1s));
  EXPECT_FALSE(isShown(26h));
  EXPECT_FALSE(isShown(13h + 1min));
  // The device's clock was ahead when this offer began. It ends after its whole time all the same.
  offer.durationtime = 6 * 60;
  EXPECT_TRUE(isShown(26h));
  EXPECT_TRUE(isShown(2s));
  Wait(3);
  EXPECT_EQ(button->LocalScale().x, 0);
}
