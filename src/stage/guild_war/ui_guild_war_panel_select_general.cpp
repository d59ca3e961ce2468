/*
 * Lists the generals for one place and puts the chosen one there. The place and the selection are
 * kept in the static UI_GuildWarData: Open stores the place, a tap on a row stores the general,
 * and OnClickDecision allocates from both. Rows report taps to the panel above them by id, and the
 * panel fills its list again to move the selected mark.
 */
#include "stage/guild_war/ui_guild_war_panel_select_general.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "stage/guild_war/ui_guild_war_panel_defence_allocate.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_GuildWarPanelSelectGeneral);
COMPONENT(UI_GuildWarPreparedGeneralScrollItem);

using Data = UI_GuildWarData;
using Item = UI_GuildWarPreparedGeneralScrollItem;
using Choice = UI_GuildWarPanelSelectGeneral;
using enum GuildStrengthType;

void Item::Describe(Kind<Item>& kind) {
  kind.Widget("SpriteIcon", &Item::icon);
  kind.Widget("LabelLevelName", &Item::levelName);
  kind.Widget("LabelDesc", &Item::desc);
  kind.Widget("SpriteAllocated", &Item::allocated);
  kind.Widget("SpriteSelected", &Item::selected);
  kind.Operation("OnClick", &Item::OnClick);
}

void Item::SetInfo(const Data::SharedMercenary& unit) {
  // Kept for OnClick, because the row doesn't hold on to the unit itself.
  id = unit->id;
  CommonMethod::SetSprite(icon, unit->GetIconPath());
  levelName->SetText(unit->GetLevelNameToString());
  // A row can stand for a guild member as well as for a boss, and the text and its colour tell the
  // two apart.
  desc->SetText(Text(unit->IsPlayer() ? "IDS_GuildWar_Msg_GuildmemberSelectListDesc"
                                      : "IDS_GuildWar_Msg_BossSelectDesc"));
  desc->color = unit->IsPlayer() ? FromRgb(211, 209, 255) : FromRgb(248, 237, 177);
  allocated->SetActive(unit->IsAllocated());
  selected->SetActive(unit->IsSelected());
}

void Item::OnClick() {
  Object().GetAbove<Choice>()->ClickedPreparedGeneral(id);
}

void Choice::Describe(Kind<Choice>& kind) {
  kind.Widget("Frame/View/Grid", &Choice::grid);
  kind.Operation("OnClickDecision", &Choice::OnClickDecision);
  kind.Operation("Close", &Choice::Close);
}

void Choice::Open(std::int32_t place) {
  // Stored before anything is shown, because OnClickDecision reads the place back from the shared
  // data.
  Data::SetClickedAlloacatedGeneralIndex(place);
  Object().SetActive(true);
  Show();
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &Choice::Hide});
}

void Choice::Hide() {
  // Dropping the selection here means that closing without a decision leaves no general selected
  // for the next opening.
  Data::SetSelectedPreparedMercenary(General, nullptr);
  Object().SetActive(false);
}

void Choice::Show() {
  rows.Fill(Data::GetMercenaries(General, false),
            "Prefabs/OutGame/GuildWar/GuildWarPreparedGeneralScrollItem", *grid,
            [](Item& row, const Data::SharedMercenary& general) { row.SetInfo(general); });
}

void Choice::ClickedPreparedGeneral(std::int32_t id) {
  Data::SetSelectedPreparedMercenary(General, Data::GetMercenaryByID(General, id, false));
  // The marks are set when rows are filled, so the old row loses its mark and the new one gains it
  // only through this refill.
  Show();
}

// Puts the selected general on the place. If none is selected, the place becomes empty.
void Choice::OnClickDecision() {
  // Must come before Close, since closing runs Hide, which clears the selected general that is to
  // be allocated.
  Data::AllocateMercenary(General, Data::GetClickedAllocatedGeneralIndex());
  Close();
  // The defence panel behind this one redraws only when told, so it would go on showing the
  // previous general.
  Object().GetAbove<UI_GuildWarPanelDefenceAllocate>(true)->Refresh();
}
