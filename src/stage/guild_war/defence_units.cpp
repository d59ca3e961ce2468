/*
 * Draws the units of the defence and turns taps and drags into calls to the panel above them,
 * which decides what is placed. A row in the list remembers when it was pressed, and its frame
 * update starts a drag once the finger has rested long enough. From then on, finger movements go
 * to the dragged picture, and the release reports the place under the finger. Taps on a place or a
 * row take the shorter way, straight to the panel.
 */
#include "stage/guild_war/defence_units.h"

#include "engine/base/game_time.h"
#include "engine/host/input.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "player/stats/number_texts.h"
#include "stage/guild_war/ui_guild_war_panel_defence_allocate.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_GuildWarAllocatedMercenaryItem);
COMPONENT(UI_GuildWarAllocatedTower);
COMPONENT(UI_GuildWarDraggingItem);
COMPONENT(UI_GuildWarPreparedScrollItem);

using Dragged = UI_GuildWarDraggingItem;
using Prepared = UI_GuildWarPreparedScrollItem;
using TowerPlace = UI_GuildWarAllocatedTower;
using UnitView = UI_GuildWarAllocatedMercenaryItem;

namespace {

constexpr double secondsToDrag = 0.2;

// Finds the panel even if it is closed, because a finger may still hold a unit then.
UI_GuildWarPanelDefenceAllocate& PanelOf(const Component& part) {
  return *part.Object().GetAbove<UI_GuildWarPanelDefenceAllocate>(true);
}

} // namespace

// The icon and texts lie below "Unit", so hiding that one object hides the whole view.
void UnitView::Describe(Kind<UnitView>& kind) {
  kind.Widget("Unit", &UnitView::shown);
  kind.Widget("Unit/SpriteIcon", &UnitView::icon);
  kind.Widget("Unit/LabelLv", &UnitView::level);
  kind.Widget("Unit/Name", &UnitView::name);
}

void UnitView::SetInfo(const UI_GuildWarData::SharedMercenary& unit) {
  shown->SetActive(unit != nullptr);
  if (!unit) return;
  const bool isTower = unit->mercenary_type == GuildStrengthType::Tower;
  CommonMethod::SetSprite(icon, isTower ? unit->GetDisposeSpritePath() : unit->GetIconPath());
  level->SetText(unit->GetLevelToString());
  name->SetText(unit->GetMonsterName());
}

void TowerPlace::Describe(Kind<TowerPlace>& kind) {
  kind.Widget("SpriteArrow", &TowerPlace::arrow);
  kind.Widget("SpriteEffect", &TowerPlace::glow);
  kind.Widget("Tower", &TowerPlace::tower);
  kind.Widget("Soldier", &TowerPlace::soldier);
  kind.Operation("OnClick", &TowerPlace::OnClick);
  kind.Operation("OnClickSoldier", &TowerPlace::OnClickSoldier);
}

// A null location and an entry without a tower look the same here: dim and without a soldier.
void TowerPlace::SetInfo(std::int32_t place, const UI_GuildWarData::Location* location) {
  index = place;
  glow->SetAlpha(location && location->tower ? 1 : 0.5f);
  tower->SetInfo(location ? location->tower : nullptr);
  soldier->Object().SetActive(location && location->tower); // otherwise, the whole place is for the tower
  soldier->SetInfo(location ? location->soldier : nullptr);
}

void TowerPlace::OnClick() {
  PanelOf(*this).ClickedAllocatedTower(index);
}

void TowerPlace::OnClickSoldier() {
  // While soldiers aren't being placed, a tap on the soldier does nothing. Otherwise it counts as
  // a tap on his tower's place.
  if (PanelOf(*this).PlacesSoldiers()) OnClick();
}

void Prepared::Describe(Kind<Prepared>& kind) {
  kind.Widget("View", &Prepared::view);
  kind.Widget("LabelCombatPower", &Prepared::combatPower);
}

// The unit must not be null: the view would accept that, but the combat power is read from it
// directly.
void Prepared::SetInfo(const UI_GuildWarData::SharedMercenary& unit, bool isBright) {
  mercenary = unit;
  view->SetInfo(unit);
  combatPower->SetText(CommonMethod::GetCommaText(unit->GetCombatPower()));
  Object().Get<Widget>()->SetAlpha(isBright ? 1 : 0.5f);
}

void Prepared::OnPress(const Touch& touch) {
  // Without a press time no drag can start, so while a unit of this type is selected the row only
  // reacts to taps.
  if (!UI_GuildWarData::IsSelectedPareparedMercenary(mercenary->mercenary_type)) pressed = RealTime();
  finger = touch.position;
  isDragged = false;
}

void Prepared::OnFrame() {
  // A finger that rests for 0.1 seconds is still a tap; from 0.2 seconds on, the unit is picked
  // up. The check for isDragged makes this happen once per press.
  if (!pressed || isDragged || RealTime() - *pressed < secondsToDrag) return;
  isDragged = true;
  PanelOf(*this).DragPreparedMercenary(mercenary, finger);
}

// A finger that moves at once, before it has picked up the unit, scrolls the list.
bool Prepared::OnDrag(const Touch& touch) {
  if (isDragged)
    PanelOf(*this).dragged->Follow(touch.position);
  else
    pressed.reset();
  return isDragged;
}

void Prepared::OnRelease(const Touch& touch) {
  // Without this reset, OnFrame would start a drag after the finger has gone.
  pressed.reset();
  if (!isDragged) return;
  const auto place = touch.over ? touch.over->Object().GetAbove<TowerPlace>() : nullptr;
  // Places are numbered from 1, so 0 tells the panel that the unit was dropped outside of them.
  PanelOf(*this).DropPreparedMercenary(place ? place->Place() : 0);
}

void Prepared::OnClick() {
  // A drag must not also count as a tap. That is why OnRelease leaves isDragged set and only the
  // next press clears it.
  if (!isDragged) PanelOf(*this).ClickedPreparedMercenary(mercenary);
}

void Dragged::Describe(Kind<Dragged>& kind) {
  kind.Widget("SpriteIcon", &Dragged::icon);
}

void Dragged::Show(const UI_GuildWarData::SharedMercenary& unit, Vec2 pixel) {
  Object().SetActive(true);
  CommonMethod::SetSprite(icon, unit->GetIconPath());
  Follow(pixel);
}

void Dragged::Follow(Vec2 pixel) {
  // The local position is relative to the parent, so the parent's touch area converts the screen
  // pixel.
  Object().SetLocalPosition(Vec3(Object().Parent()->Get<TouchArea>()->PointAt(pixel), 0));
}
