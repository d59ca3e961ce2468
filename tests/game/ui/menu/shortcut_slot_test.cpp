/*
 * Builds a menu shortcut slot from its prefab and checks what it shows, and whether it is locked,
 * for a given table lock and level. Slot() registers the action, status and level before it adds
 * the table row, and keeps the scene object in ui.
 */
#include "ui/menu/shortcut_slot.h"

#include "kit/window_game.h"
#include "tables/rows/guide_tables.h"

namespace {

class ShortcutSlotTest : public WindowGame {
 public:
  ShortcutSlot& Slot(eEventDelegate action, int locked, int level) {
    TableDataUIMainCategory row;
    row.name = "IDS_Menu_SKILL";
    row.icon_path = "menu/skill";
    row.locked = locked;
    // Slots of earlier cases would otherwise stay in the scene, and IsShown("spt_icon") could find
    // an old one.
    if (ui) ui->DestroyNow();
    ui = Interface(R"(<include template="Prefabs/OutGame/OutGameEtc/shortcut_slot_R" at="Slot"/>)");
    ShortcutSlot& slot = *ui->GetBelow<ShortcutSlot>();
    slot.Register_SlotEvent(action, eStatusSlot{locked}, level);
    slot.AddContents(&row);
    return slot;
  }

  Ref<SceneObject> ui;
};

} // namespace

TEST_F(ShortcutSlotTest, TheRowsLockHidesThatOfTheLevel) {
  // The last case has both locks: spt_lock shows for the row's own, and the "Lv.30" of the second
  // case gives way to it.
  const struct {
    int locked, level;
    bool icon, lock;
    std::string_view text;
  } cases[] = {{0, 0, true, false, ""},
               {0, 30, false, false, "Lv.30"},
               {1, 0, true, true, ""},
               {1, 30, false, true, ""}};
  for (const auto& each : cases) {
    ShortcutSlot& slot = Slot(eEventDelegate::SKILL, each.locked, each.level);
    slot.Update_Slot(false);
    slot.Update_Select(eSelectSlot::SELECT);
    EXPECT_EQ(IsShown("spt_icon"), each.icon);
    EXPECT_EQ(IsShown("spt_lock"), each.lock);
    EXPECT_EQ(IsShown("spt_select"), !each.lock);
    EXPECT_EQ(TextAt("lbl_level"), each.text);
  }
}

TEST_F(ShortcutSlotTest, GuildWarIsLockedOutsideTheGuildLobbyUntilItIsRedrawn) {
  ShortcutSlot& slot = Slot(eEventDelegate::GUILDWAR, 0, 0);
  EXPECT_EQ(slot.GetStatus(), eStatusSlot::LOCK);
  slot.Update_Slot(false);
  EXPECT_EQ(slot.GetStatus(), eStatusSlot::UNLOCK);
}
