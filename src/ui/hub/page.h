#pragma once
#include <cstdint>
#include <string_view>

#include "engine/scene/object.h"

// Windows that other code opens, or asks about, by these names alone.
enum class Page : std::int32_t {
  Attendance,
  Bag,
  BossGuide,
  BossInfo,
  CastleApplication,
  CastleAuction,
  CastleGround,
  ClassStep,
  CostumeShop,
  Epilogue,
  EventBoard,
  FreeBattle,
  Friends,
  GrowthGuide,
  GuildRaids,
  GuildStrength,
  ItemBook,
  Journal,
  LostItems,
  Mail,
  Market,
  MonsterBook,
  Mounts,
  Offers,
  Options,
  RankEvent,
  ScoreEvent,
  SeasonReward,
  Shop,
  Skills,
  Smithy,
  Storage,
  Titles,
  WayPoints,
  WorldMap
};

// Opens the page as its entry in a menu does. Pages that only the server opens can't be opened here.
void Open(Page page);
bool IsOpen(Page page);
bool IsAnyPageOpen();
// Returns true if a page is open that the player has opened since the request which is being answered. The
// answer's own window must stay closed then, or it would cover that page.
bool OpensTooLate();
// Marks the page as open while that window is shown. Only for windows that aren't created by `PageOf::Make`.
void OpenAs(Page page, SceneObject& window);

// A page's template, and what is hidden or disabled while the page is open.
struct PageOptions {
  std::string_view path{}; // path of the template
  std::string_view kwPath = path; // the template's path in the edition KW
  bool disablesChat = false, hidesJoystick = false, hidesNpcCard = false;
};

// Registers a page. Define one in the file of the page's window. The window opens with `Make`, and closes by
// destroying its object:
//   const PageOf<UI_Market> market(Page::Market, {.path = "…"}, [] { UI_Market::Open(); });
class PageRow {
 public:
  PageRow(Page page, const PageOptions& look, void (*open)() = nullptr);

 protected:
  Ref<SceneObject> MakeObject() const;

 private:
  Page page;
};

template <class Window>
class PageOf : public PageRow {
 public:
  using PageRow::PageRow;
  // Creates the window. Returns null if the page is open already, or has no template.
  Ref<Window> Make() const {
    const Ref<SceneObject> made = MakeObject();
    return made ? made->Get<Window>() : nullptr;
  }
};
