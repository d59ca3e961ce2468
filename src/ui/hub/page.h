#pragma once
#include <cstdint>
#include <string_view>

#include "engine/scene/object.h"

// The windows that others open, or ask about, by name alone.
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

void Open(Page page); // as its entry in a menu does; not for those that only the server opens
bool IsOpen(Page page);
bool IsAnyPageOpen();
bool LeadsBack(Page page); // closed, to the windows that have led to it
// While that window is shown, its page is open: for those that others have made.
void OpenAs(Page page, SceneObject& window);

// The template of a page, and what is hidden or disabled while the page is open.
struct PageOptions {
  std::string_view path{}; // of its template
  std::string_view kwPath = path; // in that edition
  bool disablesChat = false, hidesJoystick = false, hidesNpcCard = false;
  bool hidesOpener = false; // the windows that led to this page; they are back when it closes
};

// A page's row, in the file of its window, which opens by `Make` and closes by destroying its object:
//   const PageOf<UI_Market> market(Page::Market, {.path = "…", .disablesChat = true}, [] { UI_Market::Open();
//   });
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
  // None while it is open, or when it has no template.
  Ref<Window> Make() const {
    const Ref<SceneObject> made = MakeObject();
    return made ? made->Get<Window>() : nullptr;
  }
};
