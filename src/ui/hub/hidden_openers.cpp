// Windows that are hidden below one that was opened from them, such as the shop.
#include <algorithm>

#include "engine/widgets/widget.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/support_manager.h"
#include "ui/popups/asking_popup.h"

namespace {

// Hides the object by its alpha. Deactivating it would end its routines.
void Hide(const SceneObject& object, std::vector<std::pair<Ref<InterfacePart>, float>>& hidden) {
  const Ref<InterfacePart> part = object.Get<InterfacePart>();
  if (!part) {
    for (const Ref<SceneObject>& child : object.Children()) Hide(*child, hidden);
    return;
  }
  // Skip parts that are hidden already, or their former alpha would be lost.
  if (part->Alpha() > 0) hidden.emplace_back(part, part->Alpha());
  part->SetAlpha(0);
}

} // namespace

void SupportManager::HideOpeners(SceneObject& window) {
  if (IsLessonRunning()) return; // the tutorial has led the player there, not a window
  OnLateFrame(); // if the last window has just closed, first show again what it had hidden
  Resting rest;
  rest.below = window;
  const auto take = [&](const BackStack::value_type& entry) {
    const auto owner = entry->closeEvent.Target();
    // A question stays above the window. The next one waits for its end, and could never be answered.
    if (!owner || owner.As<AskingPopup>() || entry->Waits() || owner->Object().IsBelow(window) ||
        window.IsBelow(owner->Object()))
      return false;
    Hide(owner->Object(), rest.hidden);
    return true;
  };
  const auto takeAll = [&](BackStack& stack, BackStack& taken) {
    std::erase_if(stack, [&](const auto& entry) {
      const bool rests = take(entry);
      if (rests) taken.push_back(entry);
      return rests;
    });
  };
  takeAll(UI_STACK, rest.windows);
  takeAll(UI_POPUP_STACK, rest.popups);
  if (QuestEvent && take(QuestEvent)) rest.quest = std::exchange(QuestEvent, nullptr);
  if (!rest.windows.empty() || !rest.popups.empty() || rest.quest) resting.push_back(std::move(rest));
}

// Ignores windows that have closed while they were hidden.
bool SupportManager::IsAnyHidden() const {
  return std::ranges::any_of(
      resting, [](const Resting& rest) { return !rest.windows.empty() || !rest.popups.empty(); });
}

// Shows hidden windows again if the one above them has closed, before the frame is drawn without them.
void SupportManager::OnLateFrame() {
  const auto isShown = [](const auto& window) { return window && window->Shown() && !window->Leaving(); };
  while (!resting.empty() && !isShown(resting.back().below)) BringBack();
}

void SupportManager::BringBack() {
  const Resting rest = std::move(resting.back());
  resting.pop_back();
  UI_STACK.insert(UI_STACK.begin(), rest.windows.begin(), rest.windows.end());
  UI_POPUP_STACK.insert(UI_POPUP_STACK.begin(), rest.popups.begin(), rest.popups.end());
  if (rest.quest) QuestEvent = rest.quest;
  for (const auto& [part, alpha] : rest.hidden) {
    if (part) part->SetAlpha(alpha);
  }
}

// Forgets a window that has closed while it was hidden, and restores its alpha for the next time that it
// opens. If the window has other entries here, it stays hidden.
void SupportManager::RemoveHidden(const std::shared_ptr<const EscapeData>& entry) {
  const auto owner = entry->closeEvent.Target();
  const auto isOfSame = [&owner](const auto& other) { return other->closeEvent.Target() == owner; };
  for (Resting& rest : resting) {
    const bool wasQuest = rest.quest == entry;
    if (std::erase(rest.windows, entry) + std::erase(rest.popups, entry) == 0 && !wasQuest) continue;
    if (wasQuest) rest.quest.reset();
    if (std::ranges::any_of(rest.windows, isOfSame) || std::ranges::any_of(rest.popups, isOfSame)) continue;
    std::erase_if(rest.hidden, [&](const auto& hidden) {
      const auto& [part, alpha] = hidden;
      const bool isOwn = part && owner && part->Object().IsBelow(owner->Object());
      if (isOwn) part->SetAlpha(alpha);
      return isOwn;
    });
  }
}

// Replaces the entry of a hidden window. Returns false for a popup: many windows share it, and want it on
// top.
bool SupportManager::ReplaceHidden(const std::shared_ptr<const EscapeData>& old,
                                   BackStack::value_type renewed) {
  if (old->closeEvent.Target().As<Popup>()) return false;
  for (Resting& rest : resting) {
    for (BackStack* stack : {&rest.windows, &rest.popups}) {
      const auto place = std::ranges::find(*stack, old);
      if (place == stack->end()) continue;
      *place = std::move(renewed);
      return true;
    }
  }
  return false;
}
