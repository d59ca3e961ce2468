#include "engine/host/input.h"

#include <algorithm>
#include <deque>
#include <set>

#include "engine/base/cause.h"
#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"
#include "engine/host/application.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "engine/widgets/control.h"
#include "engine/widgets/forget_clicks.h"
#include "engine/widgets/key_listener.h"
#include "engine/widgets/on_interface.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/second_tap.h"
#include "engine/widgets/touch_area.h"

namespace {

// A touch, with the area where it began and the controls that it affects. Area and controls may be
// destroyed during the touch.
struct Hold {
  int number;
  Ref<TouchArea> area;
  std::vector<Ref<Control>> controls;
  Vec2 start;
  float farthest = 0; // greatest distance from the start, in interface units
  bool dragged = false;
};

struct Input {
  std::deque<WindowEvent> waiting;
  std::vector<Touch> touches;
  std::vector<Hold> holds;
  std::set<Key> held, pressed;
  Ref<TouchArea> hovered;
  Vec2 mouse{0};
  float wheel = 0;
  double lastCommand = -1000; // long before the first frame
  std::int64_t taken = 0; // number of events
  SecondTap lastTap;
};

Input& TheInput() {
  static Input input;
  return input;
}

Ref<SceneObject> ObjectOf(const Ref<TouchArea>& area) {
  return area ? &area->Object() : nullptr;
}

// Returns the controls of the touched object, followed by the scroll views around it, from
// the inside outward.
std::vector<Ref<Control>> ControlsOf(const Ref<TouchArea>& area) {
  const Ref<SceneObject> touched = ObjectOf(area);
  if (!touched) return {};
  std::vector<Ref<Control>> controls = touched->GetAll<Control>();
  for (Ref<SceneObject> above = touched->Parent(); above; above = above->Parent()) {
    for (const Ref<ScrollView>& view : above->GetAll<ScrollView>()) controls.emplace_back(view);
  }
  return controls;
}

template <class Call>
void CallControls(const std::vector<Ref<Control>>& controls, const Call& call) {
  for (const Ref<Control>& control : controls) {
    if (control) RunGuarded(control->KindName(), [&] { call(*control); });
  }
}

// Notifies the nearest collider at that pixel. Cameras in front are checked first. A camera that clears the
// picture hides everything behind it.
void PressCollider(Vec2 pixel) {
  const std::vector<Ref<Camera>> cameras = Camera::All();
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    if (camera->As<InterfaceCamera>()) continue;
    if (const auto hit = CastRay(ScreenRay(**camera, pixel), (*camera)->layers)) {
      hit->collider->Object().Send("OnPointerDown");
      return;
    }
    if ((*camera)->clear == ClearMode::Color || (*camera)->clear == ClearMode::Sky) return;
  }
}

void Press(const Touch& touch) {
  const Ref<TouchArea> area = TouchesLocked() ? nullptr : touch.over;
  if (const auto typing = KeyboardOwner(); typing && (!area || &typing->Object() != &area->Object())) {
    GiveKeyboard({});
  }
  const std::vector<Ref<Control>> controls = ControlsOf(area);
  TheInput().holds.push_back({touch.number, area, controls, touch.position});
  const AsCurrentControl current(ObjectOf(area));
  CallControls(controls, [&](Control& control) { control.OnPress(touch); });
  if (area) area->press.Run();
  if (!IsOnInterface(touch) && !TouchesLocked()) PressCollider(touch.position);
}

void Drag(Hold& hold, const Touch& touch) {
  if (touch.moved == Vec2(0)) return;
  const Ref<TouchArea> area = hold.area;
  const AsCurrentControl current(ObjectOf(area));
  hold.farthest = std::max(hold.farthest, glm::distance(touch.position, hold.start) * UnitsPerPixel());
  // As soon as one control uses the drag, the others no longer get it.
  bool followed = false;
  CallControls(hold.controls, [&](Control& control) {
    followed = followed || (hold.farthest >= control.DragStart() && control.OnDrag(touch));
  });
  hold.dragged = hold.dragged || followed;
  if (!area || area->drag.Empty() || hold.farthest < Control::usualDragStart) return;
  hold.dragged = true;
  area->drag.Run(touch.moved * UnitsPerPixel());
}

void Release(const Hold& hold, const Touch& touch) {
  const Ref<TouchArea> area = hold.area;
  const AsCurrentControl current(ObjectOf(area));
  CallControls(hold.controls, [&](Control& control) { control.OnRelease(touch); });
  if (area) area->release.Run();
  if (hold.dragged) TheInput().lastTap.Forget();
  const bool clicks =
      touch.phase == TouchPhase::Ended && touch.over == area && !hold.dragged && !TouchesLocked();
  if (!clicks || !area || !area->Live()) return;
  TheInput().lastCommand = Time().unscaledTime;
  CallControls(hold.controls, [](Control& control) { control.OnClick(); });
  if (area) area->click.Run();
}

void DragOver(TouchArea& area) {
  const AsCurrentControl current(area.Object());
  area.dragOver.Run();
}

auto FindTouch(int number) {
  return std::ranges::find(TheInput().touches, number, &Touch::number);
}

void Take(const TouchEvent& event) {
  Input& input = TheInput();
  auto touch = FindTouch(event.number);
  if (event.phase == TouchPhase::Began) {
    if (touch != input.touches.end()) return;
    const Ref<TouchArea> over = TouchArea::At(event.position);
    if (input.lastTap.Misses(ObjectOf(over), event.position * UnitsPerPixel())) return;
    input.touches.push_back({event.number, event.phase, event.position, Vec2(0), over});
    return Press(Touch(input.touches.back()));
  }
  const auto hold = std::ranges::find(input.holds, event.number, &Hold::number);
  if (touch == input.touches.end() || hold == input.holds.end()) return;
  const Vec2 step = event.position - touch->position;
  touch->phase = event.phase;
  touch->moved += step;
  touch->position = event.position;
  const Ref<TouchArea> before = std::exchange(touch->over, TouchArea::At(event.position));
  // Give handlers a copy, because they could change the list of touches. They are called for each movement,
  // so the copy's `moved` is only this one. The original adds up all movements of the frame.
  Touch now = *touch;
  now.moved = step;
  Drag(*hold, now);
  if (now.over && now.over != before && !TouchesLocked()) DragOver(*now.over);
  if (event.phase != TouchPhase::Ended && event.phase != TouchPhase::Canceled) return;
  const Hold held = *hold;
  input.holds.erase(hold);
  Release(held, now);
}

void Take(const HoverEvent& event) {
  Input& input = TheInput();
  input.mouse = event.position;
  const Ref<TouchArea> over = TouchArea::At(event.position);
  if (over == input.hovered) return;
  const Ref<TouchArea> before = std::exchange(input.hovered, over);
  CallControls(ControlsOf(before), [](Control& control) { control.OnHover(false); });
  CallControls(ControlsOf(over), [](Control& control) { control.OnHover(true); });
}

// Scrolls the innermost list under the mouse. If there is none, the game gets the wheel's movement.
void Take(const WheelEvent& event) {
  const Ref<TouchArea> over = TouchesLocked() ? nullptr : TouchArea::At(TheInput().mouse);
  for (const Ref<Control>& control : ControlsOf(over)) {
    const auto passesOn = control.As<DragScroll>();
    const Ref<ScrollView> view = passesOn ? passesOn->scrollView : control.As<ScrollView>();
    if (view && view->Turn(event.turn)) return;
  }
  TheInput().wheel += event.turn;
}

// Returns true for keys that only have a meaning together with another key.
bool IsModifier(Key key) {
  return key >= Key::LeftControl && key <= Key::RightAlt;
}

void Take(const KeyEvent& event) {
  Input& input = TheInput();
  const Ref<Control> typing = KeyboardOwner();
  if (typing && event.down && !IsModifier(event.key))
    return RunGuarded(typing->KindName(), [&] { typing->OnKey(event.key); });
  if (!event.down) {
    input.held.erase(event.key);
    return;
  }
  if (event.repeated) return;
  const bool isTaken = KeyListener::Offer(event.key);
  if (isTaken || event.key == Key::Escape) input.lastCommand = Time().unscaledTime;
  if (isTaken) return;
  input.held.insert(event.key);
  input.pressed.insert(event.key);
}

void Take(const TextEvent& event) {
  const Ref<Control> typing = KeyboardOwner();
  if (typing) RunGuarded(typing->KindName(), [&] { typing->OnText(event.text, event.composing); });
}

void CancelTouches() {
  for (const Touch& touch : std::vector(TheInput().touches))
    Take(TouchEvent{touch.number, TouchPhase::Canceled, touch.position});
}

void Take(const FocusEvent& event) {
  // Release all keys and touches, because the window isn't notified of releases while another one has the
  // focus.
  if (!event.focused) {
    LetGoOfKeys();
    CancelTouches();
  }
  Lifecycle::CallEverywhere("OnFocus", [&event](Component& component) { component.OnFocus(event.focused); });
}

void Take(const PauseEvent& event) {
  Lifecycle::CallEverywhere("OnPause", [&event](Component& component) { component.OnPause(event.paused); });
}

void Take(const QuitEvent&) {
  applicationQuits = true;
}

// Returns false if the touch has already begun or ended in this frame. This event and all later ones then
// wait for the next frame.
bool CanTake(const WindowEvent& event) {
  const auto* next = std::get_if<TouchEvent>(&event);
  if (!next) return true;
  const auto touch = FindTouch(next->number);
  return touch == TheInput().touches.end() || touch->phase == TouchPhase::Stationary ||
         touch->phase == TouchPhase::Moved;
}

} // namespace

float UnitsPerPixel() {
  return InterfaceSize().y / static_cast<float>(ScreenSize().y);
}

const std::vector<Touch>& Touches() {
  return TheInput().touches;
}
void ForgetClicks(const SceneObject& below) {
  for (Hold& hold : TheInput().holds) {
    if (hold.area && hold.area->Object().IsBelow(below)) hold.dragged = true;
  }
}
double LastCommand() {
  return TheInput().lastCommand;
}
float WheelTurn() {
  return TheInput().wheel;
}
bool IsMouseOnInterface() {
  return TheInput().hovered != nullptr;
}
bool KeyPressed(Key key) {
  return TheInput().pressed.contains(key);
}
bool AnyKeyPressed() {
  return !TheInput().pressed.empty();
}
bool KeyHeld(Key key) {
  return TheInput().held.contains(key);
}

Vec2 KeyAxes() {
  const auto axis = [](Key low, Key lowLetter, Key high, Key highLetter) {
    return static_cast<float>(KeyHeld(high) || KeyHeld(highLetter)) -
           static_cast<float>(KeyHeld(low) || KeyHeld(lowLetter));
  };
  return {axis(Key::Left, Key('a'), Key::Right, Key('d')), axis(Key::Down, Key('s'), Key::Up, Key('w'))};
}

void LetGoOfKeys() {
  TheInput().held.clear();
}

void PostInput(WindowEvent event) {
  TheInput().waiting.push_back(std::move(event));
}

void TakeInput() {
  Input& input = TheInput();
  input.pressed.clear();
  input.wheel = 0;
  std::erase_if(input.touches, [](const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
  });
  for (Touch& touch : input.touches) {
    touch.phase = TouchPhase::Stationary;
    touch.moved = Vec2(0);
  }
  while (!input.waiting.empty() && CanTake(input.waiting.front())) {
    const WindowEvent event = std::move(input.waiting.front());
    input.waiting.pop_front();
    const CausedBy thisEvent({++input.taken, Time().unscaledTime});
    std::visit([](const auto& taken) { Take(taken); }, event);
  }
}

void ForgetInput() {
  TheInput() = {};
}
