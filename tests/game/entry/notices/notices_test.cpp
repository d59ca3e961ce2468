#include <gmock/gmock.h>

#include "engine/drawing/camera.h"
#include "engine/host/host.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/tap_target.h"
#include "entry/notices/ui_popup_event.h"
#include "features/shop/ui_popup_notice_event.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "tables/local_text.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/event_pages.h"

namespace {

// The view holds the lasting reference and the fixture a weak one, so an expired page means that
// the view is gone or was never made.
struct Page {
  std::string address;
  std::array<int, 4> margins{};
  bool shown = false;
  WebViewEvents events;
};

struct RecordedView : WebView {
  explicit RecordedView(std::shared_ptr<Page> page) : page(std::move(page)) {}
  void Load(const std::string& address) override { page->address = address; }
  void Show(bool shown) override { page->shown = shown; }
  void SetMargins(int left, int top, int right, int bottom) override {
    page->margins = {left, top, right, bottom};
  }
  std::shared_ptr<Page> page;
};

class Notices : public WindowGame {
 public:
  Notices() {
    // Must be in place before a window opens, because the window gets its view from this factory.
    ThisHost().makeWebView = [this](WebViewEvents events) {
      const auto made = std::make_shared<Page>(Page{.address = {}, .events = std::move(events)});
      page = made;
      return std::make_unique<RecordedView>(made);
    };
  }

  static void Open(std::string_view url, std::string_view title, int type) {
    CommonMethod::CreateEventOpenEvent(url, title, type);
    Frame(3);
  }

  std::weak_ptr<Page> page;
};

} // namespace

TEST_F(Notices, AWebPageFillsItsFrameOnceLoadedAndGoesWithIt) {
  Open("https://example.org/news", "News", -1);
  // A second notice must not replace the one that is open, so the first address stays.
  Open("https://example.org/other", "Other", -1);
  ASSERT_FALSE(page.expired());
  EXPECT_EQ(page.lock()->address, "https://example.org/news");
  ASSERT_EQ(ScreenSize(), glm::ivec2(1280, 720));
  // On a screen of 1280 by 720 these margins leave 1280 - 2 * 196 = 888 by 720 - 138 - 82 = 500
  // pixels for the page.
  const std::array wanted{196, 138, 196, 82};
  for (std::size_t side = 0; side < wanted.size(); ++side)
    EXPECT_NEAR(page.lock()->margins[side], wanted[side], 1);
  EXPECT_FALSE(page.lock()->shown);
  // The view stays hidden until the page reports that it has loaded, which the test does by hand.
  page.lock()->events.loaded("");
  EXPECT_TRUE(page.lock()->shown);
  EXPECT_TRUE(UI_PopupEvent::IsOpen());

  Back();
  Frame(2);
  EXPECT_TRUE(page.expired());
  EXPECT_FALSE(IsShown("UI_PopupEvent") || UI_PopupEvent::IsOpen() || hub.IsPopup());
}

TEST_F(Notices, APictureNeedsNoWebView) {
  Open("shop/notice_3", "", 0);
  EXPECT_EQ(TextAt("Frame/LabelLabel"), "Ashfen");
  EXPECT_TRUE(FindShown("TextureInfo")->Get<Picture>()->texture);
  EXPECT_TRUE(page.expired());
  ExpectGoodLooks();
  Tap(FindShown("CloseButton")->Path());
  EXPECT_FALSE(IsShown("UI_PopupEvent") || hub.IsPopup());
}

TEST_F(Notices, TheHelpIsATextInTheGame) {
  CommonMethod::CallHelper(HelperType::INVEN_MANAGER);
  Frame(3);
  EXPECT_EQ(TextAt("Frame/Scroll View/Text"), Text("IDS_Help_1"));
  EXPECT_FALSE(IsShown("SpriteBG/Hint"));
  EXPECT_TRUE(page.expired());
  ExpectGoodLooks("UI_PopupEvent");
  Back();
  Frame(2);
  // The same window now shows a web page, so nothing of the help text may remain.
  Open("https://example.org/news", "News", -1);
  EXPECT_FALSE(IsShown("Frame/Scroll View"));
}

TEST_F(Notices, AProductLeadsToTheShopOnlyWhenItHasAPlaceThere) {
  // A copy, because the test changes the category below and the table's row must stay as it is.
  TableDataProductNotice product = *TableManager::instance->tableDataProductNotice.GetData(3);
  UI_PopupNoticeEvent::Open(&product);
  Frame(2);
  EXPECT_EQ(TextAt("SpriteTitle"), Text(product.itemName));
  ExpectGoodLooks();
  Tap(FindShown("btn_shop")->Path());
  EXPECT_FALSE(IsShown("SpriteTitle"));

  // Category 0 stands for no place in the shop, so the notice still opens but without its shop
  // button.
  product.moveShopCategory = 0;
  UI_PopupNoticeEvent::Open(&product);
  EXPECT_TRUE(IsShown("SpriteTitle"));
  EXPECT_FALSE(IsShown("btn_shop"));
}
