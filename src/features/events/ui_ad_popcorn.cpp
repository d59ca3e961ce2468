/*
 * Shows a popup with up to five advertisements, which the player has to watch in order. The open
 * event shows the popup and fills its slots, and a refresh event fills them again while it is
 * open. SetRewardState chooses a state for each slot, and AdSlot::Show turns it into widgets. A
 * tap starts the advertisement but changes no slot; that waits for the next refresh.
 */
#include "features/events/ui_ad_popcorn.h"

#include "core/events/event_params.h"
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_AdPopcorn);
COMPONENT(AdSlot);

using Ads = AdPopcornSdkEventhandler;
using enum AdSlot::AdSlotState;

namespace {

constexpr int slotCount = 5;

// Slots count from 0 but the table counts from 1, so slot 0 reads entry 1. The result can be null,
// and callers have to check it.
const TableDataMarketingReward* RowOf(int index) {
  return Ads::GetTableDataMarketingReward(static_cast<int>(Ads::AdPopcornEvent::DailyReset), index + 1);
}

} // namespace

void UI_AdPopcorn::Describe(Kind<UI_AdPopcorn>& kind) {
  kind.Operation("OnCloseButton", &UI_AdPopcorn::OnCloseButton);
  kind.Operation("OnAdButtonClick", &UI_AdPopcorn::OnAdButtonClick);
}

// Close and refresh events can arrive while the popup is closed, so both check isOpen first.
void UI_AdPopcorn::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_AdPopcorn, &UI_AdPopcorn::EventOpenPopup);
  Listen(CommonEvent::ClosePopup_AdPopcorn, [this](EventParam&) {
    if (isOpen) OnCloseButton();
  });
  Listen(CommonEvent::RefreshAdPopcorn, [this](EventParam&) {
    if (isOpen) SetRewardState();
  });
}

void UI_AdPopcorn::EventOpenPopup() {
  isOpen = true;
  Show();
  // The callback given to the stack clears isOpen, so later refresh events are ignored once it has
  // run.
  Stack(UI_POPUP_STATE::POPUP_AD_POPCORN, {*this, [this] {
                                             isOpen = false;
                                             Close();
                                           }});
  SetRewardState();
}

// The first slot without a reward becomes Ready and the ones after it wait: if slots 0 and 1 are
// rewarded, slot 2 is Ready, and 3 and 4 are Waiting. A slot without a table row is hidden and
// doesn't use up the turn.
void UI_AdPopcorn::SetRewardState() {
  bool isNext = true;
  for (int i = 0; i < slotCount; ++i) {
    const auto* row = RowOf(i);
    const Ref<SceneObject> slot = Object().Find(fmt::format("AdSlots/AdSlot{}", i));
    slot->SetActive(row);
    if (!row) continue;
    const bool isRewarded = Ads::instance && Ads::instance->IsRewarded(*row, UI_ServerTime::ServerToday());
    slot->Get<AdSlot>()->Show(i + 1, *row,
                              isRewarded                     ? Rewarded
                              : std::exchange(isNext, false) ? Ready
                                                             : Waiting);
  }
}

// Takes the slot's index from 0, as RowOf does.
void UI_AdPopcorn::OnAdButtonClick(int index) {
  const auto* row = RowOf(index);
  if (row && Ads::instance) Ads::instance->ShowAd(row->reference_id);
}

void AdSlot::Describe(Kind<AdSlot>& kind) {
  kind.Widget("headline/Label", &AdSlot::numberLabel);
  kind.Widget("item", &AdSlot::item);
  kind.Widget("Sprite_check", &AdSlot::checkedSprite);
  kind.Widget("Sprite_inactive", &AdSlot::inactiveSprite);
  kind.Widget("btn_ad", &AdSlot::adButton);
  kind.Widget("btn_ad/Label", &AdSlot::adButtonLabel);
}

void AdSlot::Show(int number, const TableDataMarketingReward& row, AdSlotState state) {
  constexpr int firstHeading = 3;
  // The headings' keys start at 4: slot number 1 gives Msg04 and number 5 gives Msg08. The fixed 0
  // before the number suits sums up to 9.
  numberLabel->SetText(Text(fmt::format("IDS_Game_Advertisemen_Msg0{}", number + firstHeading)));
  item->Show({row.itemType, row.itemTableID, row.itemCount}, -1, state == Rewarded);
  checkedSprite->SetActive(state == Rewarded);
  inactiveSprite->SetActive(state == Waiting);
  // The reason tells a slot that is already rewarded from one that has to wait for those before
  // it.
  adButton->Allow(state == Ready, state == Rewarded ? "IDS_WhyNot_Received" : "IDS_WhyNot_AdOrder");
  adButtonLabel->SetText(
      Text(state == Rewarded ? "IDS_EventBoard_Day7_ComnpleteButton" : "IDS_Game_Advertisemen_Msg01"));
}
