/*
 * Animates the entries that announce dropped items and gains. An item entry is filled and placed
 * by SetItemData, shown by ShowDropItem, and rises with ActionStart until ActionEnd frees it. A
 * gain line first gets its text; the ActionStart calls that follow move it through the stages in
 * animationSequence. Both kinds are pooled, so they must hide themselves and reset their state
 * before they are used again.
 */
#include "world/windows/drop_entries.h"

#include "engine/animation/tween.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "ui/widgets/sprites_and_widgets.h"

using ItemEntry = UI_WorldMap_FieldDrop_Item;
using GainLine = UI_WorldMap_FieldDrop_Exp;

COMPONENT(UI_WorldMap_FieldDrop_Item);
COMPONENT(UI_WorldMap_FieldDrop_Exp);

namespace {

constexpr double lineSeconds = 3;

// The object must carry a tween of type T, as the result of Get is dereferenced directly. T can't
// be deduced from the values and has to be named in the call.
template <class T>
void PlayTween(const SceneObject& object, const decltype(T::to)& from, const decltype(T::to)& to) {
  T& tween = *object.Get<T>();
  tween.from = from;
  tween.to = to;
  tween.Restart();
}

// Stops the tweens of a hidden object, or they would continue when the entry is shown again.
void StopTweens(const SceneObject& object) {
  for (const auto& tween : object.GetAll<Tween>()) tween->SetEnabled(false);
}

} // namespace

void ItemEntry::Describe(Kind<ItemEntry>& kind) {
  kind.Widget("lbl_ItemName", &ItemEntry::itemNameLabel);
  kind.Widget("spt_ItemBG", &ItemEntry::itemBgSprite);
  kind.Widget("spt_ItemIcon", &ItemEntry::itemIconSprite);
  kind.Member("firstSlot", &ItemEntry::firstSlot);
  kind.Member("slotStep", &ItemEntry::slotStep);
  kind.Member("rise", &ItemEntry::rise);
  kind.Operation("ActionStart", &ItemEntry::ActionStart);
  kind.Operation("ActionEnd", &ItemEntry::ActionEnd);
}

// Claims the entry through isAction, so the panel passes over it from now on. SetIndex has to come
// first, because Place reads showIndex.
void ItemEntry::SetItemData(const WorldMap_DropItem& item, float seconds) {
  isAction = true;
  itemID = item.itemID;
  showTime = seconds;
  using enum CommonClass::ItemInfo::IconProperty;
  const ProductType type = item.itemType;
  const std::string name = GameItem::GetItemIconPath(type, itemID, ItemName);
  const std::string grade = GameItem::GetItemIconPath(type, itemID, GradeName);
  // Materials and items without a grade name show the bare name. Otherwise the grade goes in front
  // in brackets.
  const bool isPlain = type == ProductType::MaterialItem || grade.empty();
  itemNameLabel->SetText(isPlain ? Format("[##]{0}", name) : Format("[[##]{0}] {1}", grade, name));
  itemNameLabel->color = GameItem::GetItemGradeColor(GameItem::GetItemGrade(type, itemID) - 1);
  CommonMethod::SetSprite(itemBgSprite, GameItem::GetIconBGSpritePath(type, itemID, 0));
  CommonMethod::SetSprite(itemIconSprite, GameItem::GetIconSpritePath(type, itemID));
  Place(item);
}

// Places the entry at the monster or beside the hero. Each item has a slot of its own, or the items of one
// monster would cover one another. The entry moves up if an earlier monster's item is still there.
void ItemEntry::Place(const WorldMap_DropItem& item) {
  const Ref<Camera> world = Camera::Main(), interface = InterfaceCamera::Of(Object());
  if (!item.isMyPosition && world && interface) {
    // Goes through screen coordinates, because the monster is seen by the world's camera and the
    // entry by the interface's. If either camera is missing, the entry starts from the first slot
    // instead.
    Object().SetPosition(interface->FromScreen(world->ToScreen(item.monsterPosition)));
  } else {
    Object().SetLocalPosition(firstSlot);
  }
  Object().SetLocalPosition(Object().LocalPosition() + slotStep * static_cast<float>(showIndex));
  // With 6 slots this makes at most 5 moves. After that the entry stays where it is, even if it
  // still covers another.
  for (int moves = 1; moves < slotCount && CoversAnother(); ++moves)
    Object().SetLocalPosition(Object().LocalPosition() + slotStep);
}

bool ItemEntry::CoversAnother() const {
  constexpr Vec2 size(180, 25); // an icon with its name
  // The entry itself is among these children. It has to be inactive while it is placed, or it
  // would find itself at distance 0 and always count as covering another. That is why ShowDropItem
  // comes after SetItemData.
  return std::ranges::any_of(Object().Parent()->Children(), [&](const Ref<SceneObject>& other) {
    const Vec3 distance = glm::abs(other->LocalPosition() - Object().LocalPosition());
    return other->Active() && distance.x < size.x && distance.y < size.y;
  });
}

void ItemEntry::ShowDropItem() {
  Object().SetActive(true);
  ActiveItemInfo(true);
  if (const auto zoom = Object().Get<ScaleTween>()) zoom->Restart();
  // Only one start may be pending, or an older one would make the entry rise too early.
  CancelCalls("ActionStart");
  CallLater("ActionStart", showTime);
}

// The rise is relative to the place that was found for the entry, so it works from any slot.
void ItemEntry::ActionStart() {
  PlayTween<PositionTween>(Object(), Object().LocalPosition(), Object().LocalPosition() + rise);
  Object().Get<AlphaTween>()->Restart();
}

void ItemEntry::ActionEnd() {
  StopTweens(Object());
  ActiveItemInfo(false);
  isAction = false;
  Object().SetActive(false);
}

void ItemEntry::ActiveItemInfo(bool shown) {
  for (const auto& sprite : Object().GetAllBelow<Sprite>(true)) sprite->SetAlpha(shown ? 1 : 0);
}

// Ends the entry early. The pending ActionStart is cancelled first, or it would run on an entry
// that is already free.
void ItemEntry::DeactiveItemInfo() {
  CancelCalls("ActionStart");
  ActionEnd();
}

void GainLine::Describe(Kind<GainLine>& kind) {
  kind.Member("firstRow", &GainLine::firstRow);
  kind.Member("rowStep", &GainLine::rowStep);
  kind.Operation("EndSequence", &GainLine::EndSequence);
}

// Other wealth types write no text, so the line stays free and the next ActionStart ignores it.
void GainLine::SetWealthPoint(const WorldMap_DropWealth& gain) {
  if (gain.wealth_type == WealthType::PKGold) SetPKGold(gain.value);
  if (gain.wealth_type == WealthType::EXP) SetExpPoint(gain.value);
}

void GainLine::SetExpPoint(std::int64_t value) {
  Write("[7AFF87FF]EXP +" + ToText(value, "#,###"));
}

void GainLine::SetPKGold(std::int64_t value) {
  // A negative number brings its own sign, so only gains get a plus: 1500 gives +1,500 and -1500
  // gives -1,500.
  Write(Format("[FF4B4BFF]{0} {1}{2:#,###}", Text("IDS_PkGold_Gain"), value >= 1 ? "+" : "", value));
}

// The line still counts as free after this. ActionStart has to follow before the next search for a
// free line, or that search would return this one again.
void GainLine::Write(std::string_view text) {
  Object().SetActive(true);
  Object().Get<Label>()->SetText(text);
  hasNewText = true;
}

// Moves the line on by one stage. After three gains the first line is on row 3, the second on row
// 2 and the third on row 1. A line on row 3 ignores further calls, as its text is no longer new.
void GainLine::ActionStart() {
  if (animationSequence == 1) return FillSecondExpLine();
  if (animationSequence == 2) return FillThirdExpLine();
  if (std::exchange(hasNewText, false)) FillFirstExpLine();
}

void GainLine::FillFirstExpLine() {
  // A tween left from the last use would pull the line away from the first row.
  StopTweens(Object());
  Object().SetLocalPosition(firstRow);
  Fade(0, 1);
  animationSequence = 1;
  // The time runs from the line's first appearance; climbing to the second row doesn't restart it.
  StartRoutine(EndShowTime());
}

void GainLine::FillSecondExpLine() {
  Climb(0);
  animationSequence = 2;
}

void GainLine::FillThirdExpLine() {
  // Stops EndShowTime, whose own fade would otherwise start over the one below. As that routine
  // can no longer free the line, EndSequence is called after the fade instead.
  StopAllRoutines();
  Climb(1);
  Fade(1, 0);
  animationSequence = 3;
  CallLater("EndSequence", Object().Get<AlphaTween>()->duration);
}

// Ends a line that is not pushed up to the third row: 3 seconds on show, then the fade.
Routine GainLine::EndShowTime() {
  co_await Seconds(lineSeconds);
  Fade(1, 0);
  co_await Seconds(Object().Get<AlphaTween>()->duration);
  EndSequence();
}

void GainLine::EndSequence() {
  animationSequence = 0;
  hasNewText = false;
  Object().SetActive(false);
}

void GainLine::DeacitiveInfo() {
  Object().Get<Label>()->SetText("");
  // A pending EndSequence would cut the line's next use short.
  CancelCalls();
  EndSequence();
}

// Climb(0) leads from the first row to the second, Climb(1) from the second to the third. The
// start is a fixed row, not the line's current position, so an unfinished climb can't shift the
// rows.
void GainLine::Climb(float fromRow) const {
  PlayTween<PositionTween>(Object(), firstRow + rowStep * fromRow, firstRow + rowStep * (fromRow + 1));
}

void GainLine::Fade(float from, float to) const {
  PlayTween<AlphaTween>(Object(), from, to);
}
