/*
 * Shows a notice for each season that has ended with a reward, one after another. The seasons wait
 * in a queue; the close action of each view returns to ShowNextView, which takes the next one or,
 * when none is left, requests the next beginning notice and destroys the object.
 */
#include "stage/windows/ui_season_reward_popuop.h"

#include "core/common_method.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"

COMPONENT(UI_SeasonRewardPopuop);

void UI_SeasonRewardPopuop::Describe(Kind<UI_SeasonRewardPopuop>& kind) {
  kind.Widget("Frame/LabelTitle", &UI_SeasonRewardPopuop::Titlelabel);
  kind.Widget("Frame/LabelContent", &UI_SeasonRewardPopuop::Infolabel);
  kind.Widget("Frame/ButtonOK/Label", &UI_SeasonRewardPopuop::Buttonlabel);
  kind.Operation("ButtonClickClose", &UI_SeasonRewardPopuop::ButtonClickClose);
}

void UI_SeasonRewardPopuop::init(std::uint8_t PVE, std::uint8_t FREE_BATTLE) {
  queueView = {};
  // Only the value 1 counts. If both are 1, the arena's view comes first and that of the free
  // battle follows when it closes.
  if (PVE == 1) queueView.push(Type::PVE);
  if (FREE_BATTLE == 1) queueView.push(Type::FREE_BATTLE);
  ShowNextView();
}

void UI_SeasonRewardPopuop::ShowNextView() {
  if (queueView.empty()) {
    CommonMethod::CreateEventImplementNextBeginingNotice();
    return Object().Destroy();
  }
  const bool arena = queueView.front() == Type::PVE;
  // Removed before the view is shown, so that CloseEvent finds the following season at the front.
  queueView.pop();
  Titlelabel->SetText(Text(arena ? "IDS_Battle_PopUp_Title" : "IDS_FreeBattle_PopUp_Title"));
  Infolabel->SetText(Text(arena ? "IDS_Battle_PopUp_Desc" : "IDS_FreeBattle_PopUp_Desc"));
  Buttonlabel->SetText(Text("IDS_System_Button_Accept"));
  Stack(UI_POPUP_STATE::SEASON_REWARD_POPUP, {this, &UI_SeasonRewardPopuop::CloseEvent});
}
