/*
 * Runs the window that lists the dungeons. LoadTable turns table rows into listSlot, and the
 * scroll view then asks OnUpdateSlot to fill its reusable rows from those slots. The unlock state
 * lives in the table rows, so it outlasts each rebuild of the list. EventOpen loads the list,
 * plays the tweens and starts the unlock effects; closing and choosing a dungeon both end in
 * TweenReverse, which plays the tweens backwards before it opens anything.
 */
#include "features/dungeons/ui_single_dungeon.h"

#include "core/global_util.h"
#include "core/helpers/scene_name.h"
#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/chat/ui_chatting.h"
#include "features/dungeons/ui_single_dungeon_slot.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "stage/events/stage_teacher.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_SingleDungeon);

using enum UnlockAnimationState;

namespace {

// Rows with index 0 to 3 are visible without scrolling; ShowUnlocks scrolls from index 4 on.
constexpr int rowsInView = 4;
constexpr double unlockSeconds = 4, focusSeconds = 0.1;

const TableParser<TableDataSingleDungeon>& Dungeons() {
  return TableManager::instance->tableDataSingleDungeon;
}

// True once the current hero has been loaded. Dungeons that are open to him at that time aren't new.
struct LoadedHero {
  bool isLoaded = false;
};

} // namespace

// A dungeon without a table row counts as Locked, and setting its state does nothing.
UnlockAnimationState UI_SingleDungeon::SlotInfo::GetUnlockAnimationState() const {
  const auto* row = Dungeons().GetData(_tableID);
  return row ? row->unlockAnimationState : Locked;
}

void UI_SingleDungeon::SlotInfo::SetUnlockAnimationState(UnlockAnimationState state) const {
  if (const auto* row = Dungeons().GetData(_tableID)) row->unlockAnimationState = state;
}

void UI_SingleDungeon::Describe(Kind<UI_SingleDungeon>& kind) {
  using Self = UI_SingleDungeon;
  kind.Widget(std::string(DUNGEON_TITLE), &Self::dungeonTitleLabel);
  kind.Widget("Frame/group_bg/notice", &Self::noticeTransform);
  kind.Widget(std::string(TIP_NOTICE), &Self::noticeLabel);
  kind.Widget(std::string(TWEEN_BACKGROUND), &Self::backgroundTween);
  kind.Widget(std::string(TWEEN_SLOTPANEL), &Self::slotPanelTween);
  kind.Widget(std::string(TRAN_SCROLLVIEW), &Self::scrollViewPanel);
  kind.Widget(std::string(BG_INPUTLIMIT), &Self::bgInputLimit);
  kind.Widget("Frame/bg_InputLimit/Slide", &Self::slide);
  kind.Widget("Row", &Self::rowTemplate);
  kind.Operation("OnClicked_MainCategory", &Self::OnClicked_MainCategory);
}

void UI_SingleDungeon::OnCreate() {
  instance = *this;
  singleView.m_ItemList = scrollViewObject = scrollViewPanel->Object();
  singleView.m_Item = rowTemplate;
  // The view needs its template and both callbacks before LoadTable, which ends by initializing
  // it.
  singleView.OnUpdateItem = [this](int index, SceneObject& row) { OnUpdateSlot(index, row); };
  singleView.OnGetItemCount = [this] { return OnGetSlotCount(); };
  if (TableManager::instance) LoadTable(eEventDelegate::DUNGEON_SINGLE);
}

void UI_SingleDungeon::OnDisable() {
  backEntry.Remove();
  SetShown(bgInputLimit, false); // hiding ends the routines that would do this
  SetShown(slide, false);
}

void UI_SingleDungeon::LoadTable(eEventDelegate action) {
  // LoadDungeons only appends, so without this each opening would list the dungeons again.
  listSlot.clear();
  LoadDungeons(action);
  singleView.Init(false);
  noticeLabel->SetText(Text("IDS_SingleIndun_Notice"));
}

void UI_SingleDungeon::LoadDungeons(eEventDelegate action) {
  for (const auto* row : Dungeons().GetDatas()) {
    if (eEventDelegate{row->eventId} != action) continue;
    // A Locked dungeon whose level has been reached is due for its effect: with an openValue of
    // 20, it changes at level 20. Unlocked ones are left alone, so their effect isn't repeated.
    if (UserInfo::instance().GetLevel() >= row->openValue && row->unlockAnimationState == Locked)
      row->unlockAnimationState = ShowUnlock;
    if (row->usecontents == 1) listSlot.push_back({row->reference_id, SingleDungeonType{row->type}, {}});
  }
  dungeonTitleLabel->SetText(Text("IDS_System_Menu_Dungeon"));
  noticeTransform->SetActive(action != eEventDelegate::BOSS_EVENT_DUNGEON &&
                             action != eEventDelegate::SERVER_BATTLE);
}

void UI_SingleDungeon::OnUpdateSlot(int index, SceneObject& row) {
  if (index < 0 || index >= OnGetSlotCount())
    return LogMgr::LogWarning(LogEnum::Default, "The list of dungeons has no row {}", index);
  const auto shown = row.Get<UI_SingleDungeon_Slot>();
  // At most one slot may point to a row. Otherwise a later update of lock or mark for the old
  // dungeon would be written into the row that now shows another one.
  for (SlotInfo& other : listSlot) {
    if (other.com == shown) other.com = {}; // the row was used for another dungeon before
  }
  SlotInfo& slot = listSlot[index];
  slot.com = shown;
  shown->isDirty = slot._type == SingleDungeonType::PVP && ThisAccount().Of<FreeBattleHours>().hasReward;
  shown->InitDataSingleSlot(slot._tableID, slot.GetUnlockAnimationState() == ShowUnlock);
  UpdateDirtyMark(slot);
}

void UI_SingleDungeon::EventOpen(eEventDelegate action) {
  DisableBackKeyWhile(*slide);
  backEntry.Open(UI_POPUP_STATE::SINGLE_DUNGEON, {this, &UI_SingleDungeon::CloseEvent});
  // Must come before ShowUnlocks starts, because it builds the slots and sets the ShowUnlock
  // states that the routine looks for.
  LoadTable(action);
  singleView.SpringPanel_Target(Vec3(0));
  backgroundTween->Restart();
  slotPanelTween->Restart();
  StartRoutine(ShowUnlocks());
  SeeNewPlays();
  // FocusForTutorial may have turned scrolling off during an earlier opening. If it does so again,
  // it waits first, so its change comes after this one.
  SetlistViewScroll(true);
  HideChat(true);
}

void UI_SingleDungeon::SeeNewPlays() const {
  for (const SlotInfo& slot : listSlot) SeeFreePlays(*Dungeons().GetData(slot._tableID));
  // Refreshed only after the plays have been noted as seen, so that the red dot reflects the new
  // state.
  RefreshRedDot(NoticeType::DUNGEON_SINGLE);
}

void UI_SingleDungeon::SetlistViewScroll(bool value) {
  singleView.GetScrollViewComponent()->SetEnabled(value);
}

void UI_SingleDungeon::CloseEvent() {
  if (Object().Shown()) StartRoutine(TweenReverse(SingleDungeonType::NONE, 0));
}

void UI_SingleDungeon::OnClicked_MainCategory() {
  // Closes through the back entry, which leads to CloseEvent, so that button and back key take the
  // same path.
  if (MayBeInterrupted()) backEntry.Close();
}

void UI_SingleDungeon::OnEventSlot(SingleDungeonType dungeonType, eEnterStep, std::int32_t dungeonID) {
  if (!MayBeInterrupted()) return;
  // Removed, not closed: closing would call CloseEvent and start a second TweenReverse, one
  // without a dungeon.
  backEntry.Remove();
  StartRoutine(TweenReverse(dungeonType, dungeonID));
}

Routine UI_SingleDungeon::TweenReverse(SingleDungeonType type, std::int32_t dungeonID) {
  backgroundTween->PlayReverse();
  slotPanelTween->PlayReverse();
  // Blocks input while the tweens run. OnDisable also hides both objects, in case the window
  // disappears during the wait.
  SetShown(bgInputLimit, true);
  SetShown(slide, true);
  co_await Seconds(slotPanelTween->duration);
  SetShown(slide, false);
  SetShown(bgInputLimit, false);
  EventClose(); // the menu or window that opens next hides the chat again
  if (!UI_Shortcut_MMO::instance || !UI_WorldMap::instance) co_await NextFrame();
  UI_SingleDungeon_Slot::OpenContent(type, dungeonID);

  const auto hero = FieldHero();
  // In these cases the player returns to the HUD: the main category isn't faded in, and the window
  // is always hidden below.
  const bool toHud = type == SingleDungeonType::CASTLE_AUCTION || (hero && hero->IsBattleState);
  if (!toHud && UI_WorldMap::instance) UI_WorldMap::instance->FadeIN_MainCategory();
  // The content that was opened has already hidden this window, so nothing is left to do.
  if (!toHud && !Object().Shown()) co_return;
  // Show the HUD again if the menu was refused, for example because a quest waits for the server.
  if (UI_WorldMap::instance) UI_WorldMap::instance->FadeOUT_MainCategory();
  // Has to be the last step, since hiding the window ends its routines, this one included.
  Object().SetActive(false);
}

void UI_SingleDungeon::EventClose() {
  ResetPosition();
  if (UI_Chatting::instance) UI_Chatting::instance->StartChat_UI(SceneName::GUILDLOBBY);
}

// Resets the offset and the position together, because the list's place on the screen depends on
// both.
void UI_SingleDungeon::ResetPosition() {
  scrollViewPanel->SetOffset(Vec2(0));
  scrollViewObject->SetLocalPosition(Vec3(0));
}

void UI_SingleDungeon::Received_UpdateInfo() {
  // With NONE, each visible row works out its own lock state, and the LOCK passed here is not
  // used.
  Update_LockState(SingleDungeonType::NONE, eLockState::LOCK);
  for (const SlotInfo& slot : listSlot) UpdateDirtyMark(slot);
}

void UI_SingleDungeon::Update_LockState(SingleDungeonType type, eLockState state) {
  for (const SlotInfo& slot : listSlot) {
    // Slots without a row are scrolled out of view; OnUpdateSlot sets them up when they get one.
    if (!slot.com) continue;
    if (type == SingleDungeonType::NONE) {
      slot.com->SetLockState();
    } else if (slot._type == type) {
      slot.com->SetLockState(state);
    }
  }
}

void UI_SingleDungeon::UpdateDirtyMark(const SlotInfo& slot) {
  if (!slot.com || slot._type > SingleDungeonType{MAXSLOTTYPE}) return;
  const auto& rules = *Dungeons().GetData(slot._tableID);
  slot.com->SetDirtyMark(FreePlaysToday(rules), EntryPayment(rules).tickets,
                         UserInfo::instance().GetCrystal());
}

// Looks at the whole table instead of listSlot, so the answer doesn't depend on which dungeons the
// window has loaded.
bool UI_SingleDungeon::IsDirtyMark() {
  return ThisAccount().Of<FreeBattleHours>().hasReward ||
         std::ranges::any_of(Dungeons().GetDatas(), [](const auto* row) { return HasNewFreePlays(*row); });
}

void UI_SingleDungeon::SetShowUnlockAnimation(int playerLevel) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // Returns before the flag below is touched, so a call in another kind of scene doesn't use up
  // the hero's first load.
  if (!IsPublicTownOrOpenField(scene)) return;
  // exchange sets the flag and returns its old value, so this is true once per hero. At level 30
  // on that first call, a dungeon with openValue 20 becomes Unlocked without an effect. One with
  // openValue 40 stays Locked, later calls at level 40 don't touch it, and LoadDungeons then turns
  // it into ShowUnlock.
  const bool isFirstLoad = !std::exchange(ThisHero().Of<LoadedHero>().isLoaded, true);
  for (const auto* row : Dungeons().GetDatas()) {
    if (playerLevel < row->openValue) {
      row->unlockAnimationState = Locked;
    } else if (isFirstLoad) {
      row->unlockAnimationState = Unlocked;
    }
  }
}

Routine UI_SingleDungeon::ShowUnlocks() {
  const bool isLesson = IsLessonRunning(); // the lesson waits for a touch, so don't block any
  for (int index = 0; index < OnGetSlotCount(); ++index) {
    if (listSlot[index].GetUnlockAnimationState() != ShowUnlock) continue;
    bgInputLimit->SetActive(true);
    if (index >= rowsInView) {
      singleView.SetFocus(index, false);
      // Makes the view fill its rows now, so that the slot has its row when it is read below.
      singleView.Refresh();
    }
    // A copy, because the slot's own reference can change during the wait if the row is reused.
    const Ref<UI_SingleDungeon_Slot> row = listSlot[index].com;
    if (row) row->UnlockEffectOn();
    // Set before the wait: if the window is closed meanwhile, the routine ends, and the effect
    // doesn't play again next time.
    listSlot[index].SetUnlockAnimationState(Unlocked);
    // Effects play one after another, four seconds each. In a lesson there is no such wait, and
    // the effect is ended by hand.
    co_await Seconds(isLesson ? 0 : unlockSeconds);
    if (row && isLesson) row->UnlockEffectEnd();
  }
  bgInputLimit->SetActive(false);
  co_await FocusForTutorial();
}

Routine UI_SingleDungeon::FocusForTutorial() {
  const auto tutorial = StageTeacher::Running();
  if (!tutorial) co_return;
  const auto taught = std::ranges::find_if(
      listSlot, [&](const SlotInfo& slot) { return tutorial->GetSingleDungeonTutoState(slot._type); });
  // The tutorial isn't about a dungeon in this list, so scrolling stays on and nobody is notified.
  if (taught == listSlot.end()) co_return;
  singleView.SetFocus(static_cast<int>(taught - listSlot.begin()), false);
  // Gives the list a moment to reach the row. Scrolling is locked before focused runs, so its
  // handlers find the row in a fixed place.
  co_await Seconds(focusSeconds);
  SetlistViewScroll(false);
  focused.Run();
}
