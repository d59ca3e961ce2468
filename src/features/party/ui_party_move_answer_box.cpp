/*
 * Keeps one row for each party member who is asked about a move, and sends the player's own
 * answer. UI_PartyMove_Alarm drives it: Make_Slot fills the rows, SetStatus_Slot marks answers as
 * they become known, ShowTime counts down and Reset_Slot empties everything. The array `rows`
 * links a row's index to an object id, with the player at index 0. The accept button's touchable
 * state also serves as the record that an answer is still due.
 */
#include "features/party/ui_party_move_answer_box.h"

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "features/party/ui_party_move_alarm.h"
#include "net/send_request.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

COMPONENT(UI_PartyMove_AnswerBox);

namespace {

constexpr Color ownName{1, 232 / 255.0f, 127 / 255.0f, 1}, otherName{1};

// Without a hero this returns 0, which AddRow skips, so the first row then stays hidden.
std::uint32_t OwnObjectID() {
  const auto* hero = WorldHero();
  return hero ? hero->objectID : 0;
}

} // namespace

void UI_PartyMove_AnswerBox::Describe(Kind<UI_PartyMove_AnswerBox>& kind) {
  using Self = UI_PartyMove_AnswerBox;
  kind.Widget("Frame", &Self::frameObject);
  kind.Widget("Frame/Background/spt_bg", &Self::bgSprite);
  kind.Widget("Frame/Background/spt_bg_dungeon", &Self::bgDungeonSprite);
  kind.Widget("Frame/lbl_title", &Self::titleLabel);
  kind.Widget("Frame/Action", &Self::actionObject);
  kind.Widget("Frame/Action/Accept/spt_bg", &Self::acceptButton);
  kind.Widget("Frame/Action/Cancel/spt_bg", &Self::cancelButton);
  kind.Operation("OnClicked_Accept", &Self::OnClicked_Accept);
  kind.Operation("OnClicked_Cancel", &Self::OnClicked_Cancel);
}

void UI_PartyMove_AnswerBox::OnCreate() {
  instance = *this;
  // Remember the place before a sign board moves the frame, so that SetFramePosition can return to
  // it.
  startPosition = frameObject->LocalPosition();
  Visible(false);
}

SceneObject& UI_PartyMove_AnswerBox::Row(int index) const {
  return *frameObject->Find(fmt::format("Contents/slot_{}", index));
}

void UI_PartyMove_AnswerBox::Make_Slot(std::string_view message, std::optional<Vec3> onSignBoard) {
  // This also hides the box, so the caller has to show it after filling the rows.
  Reset_Slot();
  titleLabel->SetText(message);
  AllowAnswer(true);
  const Party& party = ThisHero().Of<Party>();
  AddRow(0, OwnObjectID(), party.Own().nickName);
  // A member keeps the row of his place even if others are absent. If place 0 is elsewhere and
  // place 1 is here, row 1 stays hidden and row 2 is used.
  for (int place = 0; place < Party::places; ++place) {
    const PartyMemberInfo& member = party.Members()[place];
    if (party.IsHere(member)) AddRow(place + 1, member.objectID, member.nickName);
  }
  SetFramePosition(onSignBoard);
}

void UI_PartyMove_AnswerBox::AddRow(int index, std::uint32_t objectID, std::string_view nickName) {
  if (objectID == 0) return;
  rows[index] = objectID;
  const SceneObject& row = Row(index);
  Label& name = *FindWidget<Label>(row, "lbl_nickname");
  name.SetText(EscapeMarkup(nickName));
  name.color = index == 0 ? ownName : otherName;
  row.Find("Wait")->SetActive(true);
  row.Find("Finish")->SetActive(false);
  Row(index).SetActive(true);
}

void UI_PartyMove_AnswerBox::SetFramePosition(std::optional<Vec3> onSignBoard) {
  bgSprite->SetActive(!onSignBoard);
  titleLabel->Object().SetActive(!onSignBoard);
  actionObject->SetActive(!onSignBoard);
  bgDungeonSprite->SetActive(onSignBoard.has_value());
  // The board's position is in world space, the remembered one is relative to the parent.
  onSignBoard ? frameObject->SetPosition(*onSignBoard) : frameObject->SetLocalPosition(startPosition);
}

// Shows a member's answer. The player can't change his own afterwards.
void UI_PartyMove_AnswerBox::SetStatus_Slot(std::uint32_t objectID, bool agrees) {
  const auto found = std::ranges::find(rows, objectID);
  // Empty rows hold 0, so a search for 0 would hit one of them. With rows {7, 0, 9, 0}, id 9 gives
  // row 2, and id 0 must not give row 1.
  if (objectID == 0 || found == rows.end()) return;
  const SceneObject& row = Row(static_cast<int>(found - rows.begin()));
  row.Find("Wait")->SetActive(false);
  row.Find("Finish")->SetActive(true);
  FindWidget<Label>(row, "Finish/lbl_text")
      ->SetText(Text(agrees ? "IDS_Party_Button_Label_Accept" : "IDS_Party_Button_Label_Cancel"));
  // This also locks the buttons for a player who started the move, because the alarm marks the
  // starter as agreeing.
  if (found == rows.begin()) AllowAnswer(false);
}

void UI_PartyMove_AnswerBox::AllowAnswer(bool allowed) {
  acceptButton->SetTouchable(allowed);
  cancelButton->SetTouchable(allowed);
}

bool UI_PartyMove_AnswerBox::MayAnswer() const {
  return UI_PartyMove_Alarm::IsMoving() && acceptButton->Touchable();
}

// The alarm passes at most 59, so two digits are enough; 5 becomes "05". Hidden rows are written
// too, which spares a test.
void UI_PartyMove_AnswerBox::ShowTime(int seconds) {
  const std::string text = Text("Limit_Time_Desc_S", fmt::format("{:02}", seconds));
  for (int index = 0; index < slots; ++index) {
    FindWidget<Label>(Row(index), "Wait/lbl_text")->SetText(text);
    FindWidget<ProgressBar>(Row(index), "Wait")->SetValue(Share(seconds, UI_PartyMove_Alarm::DIALOGTIME_SEC));
  }
}

void UI_PartyMove_AnswerBox::Reset_Slot() {
  // With the ids gone, a late answer finds no row and is ignored.
  rows = {};
  for (int index = 0; index < slots; ++index) Row(index).SetActive(false);
  Visible(false);
}

// Hiding keeps the rows and their answers, so the alarm can fold the box away and show it again
// during a move.
void UI_PartyMove_AnswerBox::Visible(bool visible) {
  Object().SetActive(visible);
}

void UI_PartyMove_AnswerBox::Answer(bool agrees) {
  // The box closes even if the move is already over and nothing is sent.
  Visible(false);
  if (!MayAnswer()) return;
  AllowAnswer(false); // a second answer could end the move for all members
  Request_Portal_PartyMove_Reply request(WorldMap_CM_Protocol::CM_PORTAL_PARTYMOVE_REPLY);
  request.reply = agrees;
  SendRequest(request);
}
