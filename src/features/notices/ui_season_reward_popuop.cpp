/*
 * Tells the player about season rewards that were stored earlier, one view after another in a
 * single popup. Keep stores the data with the account, Open takes it out and hands it to init, and
 * ShowNextView runs once at the start and again when a view closes. With or without a reward, the
 * next notice is requested in the end, because the row of notices waits for that.
 */
#include "features/notices/ui_season_reward_popuop.h"

#include "engine/widgets/label.h"
#include "player/records_of.h"
#include "protocol/hero/hero.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/popups/event_pages.h"

COMPONENT(UI_SeasonRewardPopuop);

namespace {

const PageOf<UI_SeasonRewardPopuop> seasonPage(Page::SeasonReward,
                                               {.path = "Prefabs/OutGame/OutGame_Common/UI_PvpSeasonResult"},
                                               UI_SeasonRewardPopuop::Open);

bool HasReward(const Receive_SeasonReward& season) {
  return season.nCombatSeasonReward == 1 || season.nFreebattleSeasonReward == 1;
}

} // namespace

void UI_SeasonRewardPopuop::Describe(Kind<UI_SeasonRewardPopuop>& kind) {
  kind.Widget("Frame/LabelTitle", &UI_SeasonRewardPopuop::titleLabel);
  kind.Widget("Frame/LabelContent", &UI_SeasonRewardPopuop::infoLabel);
  kind.Widget("Frame/ButtonOK/Label", &UI_SeasonRewardPopuop::buttonLabel);
  kind.Operation("ButtonClickClose", &UI_SeasonRewardPopuop::ButtonClickClose);
}

void UI_SeasonRewardPopuop::Keep(const Receive_SeasonReward& data) {
  if (HasReward(data)) ThisAccount().Of<Receive_SeasonReward>() = data; // else the last one stays
}

void UI_SeasonRewardPopuop::Open() {
  // Taking the data out leaves an empty record, so a later Open doesn't announce the same season
  // again.
  const auto season = std::exchange(ThisAccount().Of<Receive_SeasonReward>(), {});
  const auto popup = HasReward(season) ? seasonPage.Make() : nullptr;
  if (!popup) return CommonMethod::CreateEventImplementNextBeginingNotice();
  popup->init(season);
}

void UI_SeasonRewardPopuop::init(const Receive_SeasonReward& season) {
  queueView = {};
  if (season.nCombatSeasonReward == 1) queueView.push(Type::PVE);
  if (season.nFreebattleSeasonReward == 1) queueView.push(Type::FREE_BATTLE);
  ShowNextView();
}

void UI_SeasonRewardPopuop::ShowNextView() {
  // With both rewards, init shows PVE, the first closing shows FREE_BATTLE, and the second finds
  // the queue empty and ends the popup.
  if (queueView.empty()) {
    CommonMethod::CreateEventImplementNextBeginingNotice();
    return Object().Destroy();
  }
  const bool arena = queueView.front() == Type::PVE;
  queueView.pop();
  titleLabel->SetText(Text(arena ? "IDS_Battle_PopUp_Title" : "IDS_FreeBattle_PopUp_Title"));
  infoLabel->SetText(Text(arena ? "IDS_Battle_PopUp_Desc" : "IDS_FreeBattle_PopUp_Desc"));
  buttonLabel->SetText(Text("IDS_System_Button_Accept"));
  // Each view is stacked anew with CloseEvent as its handler, which leads back to this method.
  Stack(UI_POPUP_STATE::SEASON_REWARD_POPUP, {this, &UI_SeasonRewardPopuop::CloseEvent});
}
