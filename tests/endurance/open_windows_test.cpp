// Opens a window, lets the server change what it shows, and compares it with the same window opened anew.
// Both must show the same texts, sprites and colours. To try a window that isn't listed here, add a line.
#include <gmock/gmock.h>

#include "core/helpers/ui_server_time.h"
#include "endurance/monkey.h"
#include "engine/widgets/interface_view.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "features/events/event_data.h"
#include "features/shop/purchases.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/bag/ui_char_management.h"
#include "gear/hero/lost_items.h"
#include "kit/town_game.h"
#include "net/send_request.h"
#include "practice/guilds/guilds.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "practice/world/trade.h"
#include "protocol/account/session.h"
#include "protocol/content/roulettes.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/event_pages.h"

namespace {

using practice::ItemAmount;
using Sight = std::map<std::string, std::string>; // what the widgets show, by path

// Adds up what is visible under each path. Label text, sprite name and colour go into one string,
// so a change in one of them makes the entry differ.
Sight LookAround() {
  // A widget is left out if one of these words occurs anywhere in its path. A window with such a
  // word in its own path would thus yield nothing to compare.
  constexpr std::string_view others[] = {"NickNames", "Tooltip",      "Chat",
                                         "Shortcut",  "RemainedTime", "ConnectTime"};
  Sight sight;
  for (const InterfaceView::Sight& seen : InterfaceView().Sights()) {
    const std::string path = seen.widget->Object().Path();
    // The clipped box counts, so a widget with nothing left after clipping is skipped like one
    // with no size.
    const Rect box = seen.Clipped(seen.Box());
    if (box.width <= 0 || box.height <= 0 || seen.widget->Alpha() <= 0 ||
        std::ranges::any_of(others, [&path](auto part) { return path.find(part) != path.npos; }))
      continue;
    const Color color = seen.widget->color * seen.widget->shade;
    // Appends instead of assigning, because several widgets can have the same path, and the last
    // one would otherwise replace the others.
    if (const auto label = seen.widget.As<Label>()) sight[path] += label->ShownText();
    if (const auto sprite = seen.widget.As<Sprite>()) sight[path] += sprite->Name();
    // One decimal hides tiny differences: 0.52 and 0.54 both become 0.5. Since this is added for
    // every widget that gets here, no entry is empty.
    sight[path] += fmt::format(" {:.1f},{:.1f},{:.1f}; ", color.r, color.g, color.b);
  }
  return sight;
}

class OpenWindows : public TownGame {
 public:
  void SetUp() override {
    TownGame::SetUp();
    RunCommand("lost-sword");
    // Needs the player, so the base class must have set up the town before. The guild is kept for
    // the case that changes it later.
    guild = practice::FoundGuild(server.world, "Watchers", Client().player);
    Monkey::Pass(1);
  }

  void RunCommand(std::string_view name) { practice::RunDebugCommand(server.world, name); }
  void Give(const std::vector<ItemAmount>& goods) {
    practice::SendUnlisted(server.world, Client(), practice::Give(server.world, Client(), goods));
  }
  // Collects the ids first and gives afterwards, so that the bag doesn't change while the loop
  // runs over its stacks.
  void GiveMoreOfAll() {
    std::vector<ItemAmount> more;
    for (const auto& [id, stack] : Client().player->Leader().bag.stacks) more.emplace_back(id);
    Give(more);
  }

  // Goes back until nothing is open, then opens the window and touches `taps` in order. Each path
  // must exist once the touch before it has taken effect, for which it has a second.
  static void OpenAnew(const std::function<void()>& open, const std::vector<std::string>& taps) {
    // The limit of 8 ends the loop even if something stays open however often one goes back.
    for (int windows = 0; CanGoBack() && windows < 8; ++windows) {
      GoBack();
      Monkey::Pass(0.6);
    }
    open();
    Monkey::Pass(1);
    for (const std::string& path : taps) {
      Tap(path);
      Monkey::Pass(1);
    }
    Monkey::Pass(2);
  }

  // Opens the window, lets `change` happen, and compares the window with the same one opened anew.
  static void ExpectToFollow(std::string_view name, const std::function<void()>& open,
                             const std::vector<std::string>& taps, const std::function<void()>& change) {
    OpenAnew(open, taps);
    const Sight before = LookAround();
    change();
    Monkey::Pass(3);
    const Sight followed = LookAround();
    OpenAnew(open, taps);
    const Sight opened = LookAround();
    // If the new window looked as it did before the change, the comparison below would prove
    // nothing.
    EXPECT_NE(before, opened) << name << " doesn't show the change";
    // Opened once more without another change, so what differs now differs because time has
    // passed.
    OpenAnew(open, taps);
    const Sight later = LookAround();
    for (const auto& [path, shown] : opened) {
      // For example, a countdown that shows 0:41 in `opened` and 0:35 in `later` is skipped, as is
      // a widget that is gone by then.
      if (!later.contains(path) || later.at(path) != shown) continue; // a time that runs
      // A widget that the followed window lacks counts as an empty text. This fails, because
      // `shown` holds at least a colour.
      EXPECT_EQ(followed.contains(path) ? followed.at(path) : "", shown) << name << ": " << path;
    }
  }

  // Sets the clock to some seconds before the server's next midnight.
  static void GoToEvening() {
    const DateTime midnight = UI_ServerTime::ServerToday() + std::chrono::days(1);
    // Moves the clock by a difference of two server times, so the time zone doesn't matter. At
    // 15:00:00 on the server, it goes forward by 9 h less 20 s, to 23:59:40.
    SetClock(UniversalNow() + (midnight - UI_ServerTime::ServerNow()) - std::chrono::seconds(20));
    SendRequest(RequestServerGmtOffset(WorldMap_CM_Protocol::CM_SERVER_GMTOFF));
    Monkey::Pass(1);
  }
  // Uses up the player's free goods, draws and rewards of the day.
  void UseUpTheDay() {
    for (const practice::Ware& ware : practice::Wares()) {
      if (ware.freeUses == 0) continue;
      auto& had = Client().player->Of<practice::ShopRecord>().hadFree;
      // Enters all free uses as taken today. This changes only the server's record, so the shop is
      // read again after the loop.
      had[ware.id] = {ware.freeUses, practice::MomentOfToday(server.world)};
    }
    ReadShop();
    RunCommand("free-battle-points");
    Request_Event_Roulette6_Play draw(WorldMap_CM_Protocol::CM_EVENT_ROULETTE6_PLAY);
    Request_Event_Roulette6_Info left(WorldMap_CM_Protocol::CM_EVENT_ROULETTE6_INFO);
    draw.nGroupId = left.nGroupId = wheel;
    SendRequest(draw);
    // Sent after the draw, so that the answer already takes the draw into account.
    SendRequest(left);
    Monkey::Pass(1);
  }
  static bool HasFreeDraw() { return EventData::instance().HasReward(*EventData::instance().Find(wheel)); }
  static bool HasDot(eEventDelegate entry) {
    return UI_MainCategory::instance->FindSlot(entry)->GetActiveStateDirtyMark();
  }

  static constexpr std::uint32_t wheel = 90021;
  std::shared_ptr<practice::Guild> guild;
};

TEST_F(OpenWindows, ShowWhatNewOnesWouldShow) {
  constexpr std::int32_t sword = 11015001;
  // Returns a function instead of opening the page, because ExpectToFollow opens each window three
  // times.
  const auto page = [](Page which) { return [which] { Open(which); }; };
  const auto bag = [](CHAR_MANAGEMENT_TAB tab) {
    return [tab] {
      UI_CharManagement::Open(ItemCategory::ARMS);
      UI_CharManagement::instance->ShowTap(tab, true);
    };
  };
  // The inner function keeps only a view of the name, so pass a literal or another text that
  // outlives the cases.
  const auto command = [this](std::string_view name) { return [this, name] { RunCommand(name); }; };
  const auto loot = [this] { GiveMoreOfAll(); };
  const struct {
    std::string_view name;
    std::function<void()> open;
    std::vector<std::string> taps;
    std::function<void()> change;
  } cases[] = {
      {"mailbox", page(Page::Mail), {}, command("mail")},
      {"sale", bag(CHAR_MANAGEMENT_TAB::SELL_ITEM), {}, [this] { Give({ItemAmount(sword)}); }},
      {"stats", bag(CHAR_MANAGEMENT_TAB::STATUS_INFO), {}, command("stat-point")},
      {"gems", page(Page::Bag), {"Taps/Btn_Armor", "Scroll View/0", "BottomBtnGroup/Btn_EquipGem"}, loot},
      {"monster book", page(Page::MonsterBook), {}, loot},
      {"world map", page(Page::WorldMap), {}, loot},
      {"donation",
       [] { UI_Shortcut_MMO::instance->OnClickGuildDonation(); },
       {},
       [this] { Give({ItemAmount(WealthType::Gold, 7)}); }},
      {"guild",
       [] { UI_MainCategory::instance->OnGuildManager_MyGuild(); },
       {},
       [this] { practice::SeekGuild(server.world, guild); }},
      {"lost items", AskForLostItems, {}, command("lost-sword")},
      {"growth guide", page(Page::GrowthGuide), {}, command("level")},
  };
  // All cases share one game, so the changes add up: a later window also shows what earlier cases
  // have given. A failed expectation doesn't stop the remaining cases.
  for (const auto& [name, open, taps, change] : cases) ExpectToFollow(name, open, taps, change);
}

// Lets midnight pass while a window is open. The window must then look like one opened on the new
// day, and the free goods and the free draw must be back.
TEST_F(OpenWindows, FollowTheNewDay) {
  const struct {
    std::string_view name;
    std::function<void()> open;
  } cases[] = {{"calendar", CommonMethod::CreateEventOpenAttendance},
               {"shop", [] { Open(Page::Shop); }},
               {"free battle", [] { Open(Page::FreeBattle); }}};
  for (const auto& [name, open] : cases) {
    // The case before has ended after midnight, so this goes on to the evening of the next day,
    // and the free uses must be used up again.
    GoToEvening();
    UseUpTheDay();
    // Without these two checks, the ones after midnight could pass although nothing had been used
    // up.
    EXPECT_FALSE(HasDot(eEventDelegate::STORE));
    EXPECT_FALSE(HasFreeDraw());
    // Midnight must fall into this wait. It is 20 s away at first, and the waits until here take
    // about 5 s, or 10 s if eight windows must be closed. The 40 s therefore reach well into the
    // new day.
    ExpectToFollow(name, open, {}, [] { Monkey::Pass(40); });
    EXPECT_TRUE(HasDot(eEventDelegate::STORE));
    EXPECT_TRUE(HasFreeDraw());
  }
}

} // namespace
