// The hub's two stacks, by which the back key closes windows and popups in the reverse order of their
// opening.
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/handlers.h"
#include "engine/host/input.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/tap_reply.h"

namespace {

// The sixth entry opened pushes the oldest out of openUIDataQueue, so ExceptionCloseUI doesn't
// reach entries that were opened before the latest five.
constexpr std::size_t mostQueued = 5;

UI_STATE TopWindow(const SupportManager& hub) {
  return hub.UI_STACK.empty() ? UI_STATE::NONE : hub.UI_STACK.back()->_uiState;
}

UI_POPUP_STATE TopPopup(const SupportManager& hub) {
  return hub.UI_POPUP_STACK.empty() ? UI_POPUP_STATE::NONE : hub.UI_POPUP_STACK.back()->_uiPopupState;
}

// Returns a copy, because the caller runs the callbacks after the entry has left the stack. The
// stack must not be empty.
EscapeData Pop(SupportManager::BackStack& stack) {
  EscapeData top = *stack.back();
  stack.pop_back();
  return top;
}

// Takes the topmost entry that the game may close now. Returns null if there is none.
SupportManager::BackStack::value_type TakeClosable(SupportManager::BackStack& stack, bool sceneEnds) {
  const auto closable = std::ranges::find_if(std::views::reverse(stack), [sceneEnds](const auto& entry) {
    const Stays stays = entry->withoutPlayer.stays;
    return stays == Stays::Never || (sceneEnds && stays == Stays::InItsScene);
  });
  if (closable == stack.rend()) return nullptr;
  const auto taken = *closable;
  // The base of a reverse iterator lies one element further on, hence the step. In a stack A, B, C
  // with B found, closable.base() is C and std::next(closable).base() is B.
  stack.erase(std::next(closable).base());
  return taken;
}

const EventDelegate& FirstOf(const EventDelegate& first, const EventDelegate& second) {
  return first ? first : second;
}

void LogBack(const EscapeData& entry) {
  const bool isPopup = entry._uiState == UI_STATE::NONE;
  LogMgr::Log(LogEnum::UILogs, "BACK!!! : {}",
              isPopup ? NameOf(entry._uiPopupState) : NameOf(entry._uiState));
}

// Callers take the entry off its stack or slot first. If the callback then removes its own
// BackEntry, RemoveEntry finds nothing and doesn't log a second time.
void Close(const EscapeData& entry, const EventDelegate& callback) {
  callback.Execute();
  LogBack(entry);
}

// Shows or hides the card of a smith or boss guide, which is hidden while windows are open.
void ExceptionOpenClose_SmithUI(bool visible) {
  if (IsTownsmanNear()) PostCommonEvent(CommonEvent::OnoffMakeNPCPush, visible);
}

} // namespace

void SupportManager::Push(BackStack& stack, BackStack::value_type entry) {
  // Put windows below the questions that wait for the player, because those are shown above them.
  const auto waits = [](const auto& other) { return other->Waits(); };
  auto place = stack.end();
  // Only the unbroken run of waiting entries at the top is passed over. With a window W below
  // questions Q1 and Q2, a new entry N gives W, N, Q1, Q2. If all entries wait, N goes to the
  // bottom.
  if (!entry->Waits()) place = std::ranges::find_if_not(std::views::reverse(stack), waits).base();
  stack.insert(place, entry);
  EnqueueOpenUIData(std::move(entry));
}

void SupportManager::EnqueueOpenUIData(BackStack::value_type data) {
  if (openUIDataQueue.size() >= mostQueued) openUIDataQueue.pop_front();
  openUIDataQueue.push_back(std::move(data));
}

void SupportManager::OpenUI(BackStack::value_type entry) {
  const UI_STATE state = entry->_uiState;
  TapReply::Note();
  ExceptionOpenClose_SmithUI(false);
  if (state == UI_STATE::MAIN_CATEGORY) {
    IsMainCategoryOpen = false; // or `CloseUIAll` would run the close event of the menu's last entry
    CloseUIAll();
    // The main menu has this slot of its own and is put neither on UI_STACK nor in
    // openUIDataQueue, so ExceptionCloseUI doesn't look for it. IsMainCategoryOpen tells whether
    // it is open; the slot keeps its entry after closing.
    MainCategoryEvent = std::move(entry);
    IsMainCategoryOpen = true;
  } else {
    Push(UI_STACK, std::move(entry));
  }
  LogMgr::Log(LogEnum::UILogs, "OPEN!!! : {}", NameOf(state));
}

void SupportManager::OpenUIPopup(BackStack::value_type entry) {
  using enum UI_POPUP_STATE;
  const UI_POPUP_STATE state = entry->_uiPopupState;
  TapReply::Note();
  ExceptionOpenClose_SmithUI(false);
  if (IsMainCategoryOpen) CloseMainCategory(byCloseEvent);
  if (state == QUEST_INFO) QuestEvent.reset();

  const UI_POPUP_STATE below = TopPopup(*this);
  // The raid popup gives way to a notice or an event popup: its close event runs at once and it
  // never gets onto the stack.
  if (state == RAID_POPUP && (below == NOTICE || below == EVENT_POPUP)) return entry->closeEvent.Execute();
  // An event popup replaces a one-button or raid popup instead of covering it, unless that one
  // waits for the player. The stack can't be empty here, since `below` would be NONE.
  if (state == EVENT_POPUP && (below == COMMONE_POPUP_ONE_BUTTON || below == RAID_POPUP) &&
      !UI_POPUP_STACK.back()->Waits()) {
    const EscapeData displaced = Pop(UI_POPUP_STACK);
    FirstOf(displaced.withoutPlayer.dropped, displaced.closeEvent).Execute();
  }
  // Quest info normally has a single slot beside the stack, which was emptied above without
  // running a close event. Over the bar of boxes it is stacked like other popups.
  if (state == QUEST_INFO && TopWindow(*this) != UI_STATE::GACHA_GIFT) {
    QuestEvent = std::move(entry);
  } else {
    Push(UI_POPUP_STACK, std::move(entry));
  }
  LogMgr::Log(LogEnum::UILogs, "OPEN(P)!!! : {}", NameOf(state));
}

// Closes one thing per call, in the order of these branches. With a window and two popups open,
// three calls close the upper popup, the lower popup and the window, and a fourth reaches the
// exit. `type` chooses the callback, except for the quest popup, which has just its close event.
void SupportManager::CloseUI(int type) {
  if (CloseScanSetting()) return; // the scan settings lie over all windows and have no entry on the stacks
  if (IsMainCategoryOpen && UI_POPUP_STACK.empty()) {
    CloseMainCategory(type);
  } else if (QuestEvent && (!IsPopup() || TopPopup(*this) == UI_POPUP_STATE::QUEST_CATEGORY_POPUP)) {
    CloseQuestPopup();
  } else if (!UI_POPUP_STACK.empty()) {
    CloseTopPopup(type);
  } else if (!UI_STACK.empty()) {
    const EscapeData window = Pop(UI_STACK);
    Close(window, window.Callback(type));
  } else {
    FallThroughToExit();
  }
  // Asked after the callback has run, because that may have opened another popup.
  if (!IsPopup()) ExceptionOpenClose_SmithUI(true);
}

void SupportManager::CloseTopPopup(int type) {
  const EscapeData popup = Pop(UI_POPUP_STACK);
  // If a conversation is open in the shop, the shop's callback ends it.
  const bool isShopTalk = popup._uiPopupState == UI_POPUP_STATE::TALK && TopWindow(*this) == UI_STATE::STORE;
  // Copied before it runs, as the callback may remove the shop's entry. The shop stays on UI_STACK
  // unless its callback takes it off, and the conversation's own callback runs only if the shop
  // has none of this type.
  const EventDelegate ofShop = isShopTalk ? UI_STACK.back()->Callback(type) : EventDelegate();
  Close(popup, ofShop ? ofShop : popup.Callback(type));
}

void SupportManager::CloseMainCategory(int type) {
  // Cleared before the callback, so that a callback which removes the menu's entry doesn't close
  // it twice. The entry is copied because the callback may open a new menu in the same slot.
  IsMainCategoryOpen = false;
  const EscapeData menu = MainCategoryEvent ? *MainCategoryEvent : EscapeData();
  Close(menu, menu.Callback(type));
}

void SupportManager::CloseQuestPopup() {
  // Empties the slot first, so the close event may already put a new quest popup there. QuestEvent
  // must be set when this is called.
  const auto popup = std::exchange(QuestEvent, nullptr);
  Close(*popup, popup->closeEvent);
}

void SupportManager::FallThroughToExit() {
  Exit();
  LogMgr::Log(LogEnum::UILogs, "EXIT!!!");
}

void SupportManager::Exit() {
  LeaveByBackKey();
}

// Searches each stack afresh after every callback, because callbacks may open or remove entries; a
// callback that kept opening closable ones would keep the loop going. Entries that have to stay
// are skipped, not treated as the end. `dropped` comes first for both kinds, then popups prefer
// closeEvent and windows subcloseEvent.
void SupportManager::CloseUIAll(bool sceneEnds) {
  while (const auto popup = TakeClosable(UI_POPUP_STACK, sceneEnds))
    Close(*popup, FirstOf(popup->withoutPlayer.dropped, FirstOf(popup->closeEvent, popup->subcloseEvent)));
  while (const auto window = TakeClosable(UI_STACK, sceneEnds))
    Close(*window,
          FirstOf(window->withoutPlayer.dropped, FirstOf(window->subcloseEvent, window->closeEvent)));
  if (IsMainCategoryOpen) return CloseMainCategory(byCloseEvent);
  if (QuestEvent && !IsLessonRunning()) CloseQuestPopup();
}

// Compares pointers, so another entry with the same state isn't touched. If CloseUI has already
// taken the entry, this returns early, and CloseUI does the logging and shows the card again. The
// copy in openUIDataQueue stays, which is why ExceptionCloseUI checks whether an entry was still
// open.
void SupportManager::RemoveEntry(const std::shared_ptr<const EscapeData>& entry) {
  const bool wasStacked = std::erase(UI_STACK, entry) + std::erase(UI_POPUP_STACK, entry) > 0;
  const bool wasMenu = MainCategoryEvent == entry && std::exchange(IsMainCategoryOpen, false);
  if (QuestEvent == entry) QuestEvent.reset();
  if (!wasStacked && !wasMenu) return;
  LogBack(*entry);
  if (!IsPopup()) ExceptionOpenClose_SmithUI(true);
}

void SupportManager::DisableBackKeyWhile(SceneObject& whileShown) {
  // Drops destroyed objects and the former reference to this one, so repeated calls neither add
  // duplicates nor let the list grow.
  std::erase_if(backKeyBlockers, [&whileShown](const Ref<SceneObject>& blocker) {
    return !blocker || blocker.Get() == &whileShown;
  });
  backKeyBlockers.emplace_back(whileShown);
}

// A blocker counts only while it is shown and not leaving, so nobody has to unregister it.
bool SupportManager::MayBeInterrupted() const {
  return std::ranges::none_of(backKeyBlockers, [](const Ref<SceneObject>& blocker) {
    return blocker && blocker->Shown() && !blocker->Leaving();
  });
}

// These conditions hold back only the key. GoBack calls CloseUI directly and doesn't ask them.
void SupportManager::EscapeButton() {
  if (KeyPressed(Key::Escape) && !IsLessonRunning() && !IsPurchasePending() && MayBeInterrupted())
    CloseUI(byCloseEvent);
}

// Closes the newest first, as the back key does. If popups were still open, many windows would only go back
// to their first page.
void SupportManager::ExceptionCloseUI() {
  while (!openUIDataQueue.empty()) {
    const auto entry = openUIDataQueue.back();
    openUIDataQueue.pop_back();
    // Skipped entries leave the queue but remain on their stack.
    if (entry->_uiPopupState == UI_POPUP_STATE::EXIT || entry->Waits()) continue;
    const bool wasOpen = std::erase(UI_STACK, entry) + std::erase(UI_POPUP_STACK, entry) > 0;
    if (!wasOpen) continue;
    RunGuarded("a window's close event",
               [&entry] { FirstOf(entry->withoutPlayer.dropped, entry->closeEvent).Execute(); });
  }
}

void GoBack() {
  if (SupportManager::instance) SupportManager::instance->CloseUI(byCloseEvent);
}

bool CanGoBack() {
  const auto hub = SupportManager::instance;
  return hub && (hub->IsPopup() || hub->IsMainCategoryOpen || hub->QuestEvent);
}

bool IsAnythingOpen() {
  return IsWindowOpen() || (SupportManager::instance && SupportManager::instance->IsPopup());
}

// A lone WAY_POINT popup gives false, but together with a NOTICE it gives true. Any window counts,
// even the bar of boxes.
bool IsPageOpen() {
  using enum UI_POPUP_STATE;
  const auto comesUnasked = [](const auto& popup) {
    const UI_POPUP_STATE state = popup->_uiPopupState;
    return state == POPUP_STORE || state == WAY_POINT || state == NONE;
  };
  const auto hub = SupportManager::instance;
  return hub && (hub->IsMainCategoryOpen || hub->QuestEvent || !hub->UI_STACK.empty() ||
                 !std::ranges::all_of(hub->UI_POPUP_STACK, comesUnasked));
}

bool IsPopupOpen() {
  return SupportManager::instance && !SupportManager::instance->UI_POPUP_STACK.empty();
}

bool IsQuestionOpen() {
  using enum UI_POPUP_STATE;
  const auto asks = [](const auto& popup) {
    const UI_POPUP_STATE state = popup->_uiPopupState;
    return state == COMMONE_POPUP_TWO_BUTTON || state == COMMONE_POPUP_TWO_BUTTON_COST || state == TALK;
  };
  return SupportManager::instance && std::ranges::any_of(SupportManager::instance->UI_POPUP_STACK, asks);
}

// GACHA_GIFT is the bar of boxes, which doesn't cover the screen.
bool IsScreenCovered() {
  const auto covers = [](const auto& window) { return window->_uiState != UI_STATE::GACHA_GIFT; };
  return SupportManager::instance && std::ranges::any_of(SupportManager::instance->UI_STACK, covers);
}

void CloseUIAll() {
  if (SupportManager::instance) SupportManager::instance->CloseUIAll();
}

// Unlike the plain CloseUIAll, this also closes entries marked Stays::InItsScene.
void CloseForNextScene() {
  if (SupportManager::instance) SupportManager::instance->CloseUIAll(true);
}

void DisableBackKeyWhile(SceneObject& whileShown) {
  if (SupportManager::instance) SupportManager::instance->DisableBackKeyWhile(whileShown);
}

bool MayBeInterrupted() {
  return !SupportManager::instance || SupportManager::instance->MayBeInterrupted();
}

void BackEntry::Open(UI_STATE state, EventDelegate closeEvent, WithoutPlayer withoutPlayer) {
  Open({._uiState = state, .closeEvent = std::move(closeEvent), .withoutPlayer = std::move(withoutPlayer)},
       &SupportManager::OpenUI);
}

void BackEntry::Open(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent,
                     WithoutPlayer withoutPlayer) {
  Open({._uiPopupState = state,
        .closeEvent = std::move(closeEvent),
        .subcloseEvent = std::move(subcloseEvent),
        .withoutPlayer = std::move(withoutPlayer)},
       &SupportManager::OpenUIPopup);
}

void BackEntry::Open(EscapeData data, void (SupportManager::*open)(std::shared_ptr<const EscapeData>)) {
  const auto made = std::make_shared<const EscapeData>(std::move(data));
  Remove();
  // Set before the hub is called, because OpenUIPopup may run the close event at once, and a
  // Remove in it must find the new entry. The former entry is gone by then, so the two are never
  // stacked together.
  entry = made;
  if (SupportManager::instance) (SupportManager::instance.Get()->*open)(made);
}

// Copies the callback before Remove lets go of the entry, and runs it last. A callback that calls
// Close again finds no entry, and it may even destroy the object that holds this BackEntry.
void BackEntry::Close(int type) {
  const EventDelegate callback = entry ? entry->Callback(type) : EventDelegate();
  Remove();
  callback.Execute();
}

void BackEntry::Remove() {
  const auto own = std::exchange(entry, nullptr);
  if (own && SupportManager::instance) SupportManager::instance->RemoveEntry(own);
}
