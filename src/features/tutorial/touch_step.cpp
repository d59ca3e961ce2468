#include "features/tutorial/touch_step.h"

#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/tutorial/tutorial_command.h"
#include "features/tutorial/tutorial_manager.h"
#include "features/tutorial/ui_tutorial.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/menu/ui_main_category.h"

COMPONENT(TouchStep);

void TouchStep::Describe(Kind<TouchStep>& kind) {
  using Self = TouchStep;
  kind.Member("targets", &Self::targets);
  kind.Member("menu", &Self::menu);
  kind.Member("untilGone", &Self::untilGone);
  kind.Member("isOptional", &Self::isOptional);
  kind.Member("speaksFirst", &Self::speaksFirst);
  kind.Widget("Cover/Left", &Self::left);
  kind.Widget("Cover/Right", &Self::right);
  kind.Widget("Cover/Above", &Self::upper);
  kind.Widget("Cover/Below", &Self::lower);
  kind.Widget("Frame", &Self::frame);
  kind.Widget("Finger", &Self::finger);
  kind.Widget("ButtonBox", &Self::speechBubble);
  kind.Widget("ButtonBox/txt_ButtonBox", &Self::words);
  kind.Widget("Cover", &Self::plane);
}

void TouchStep::OnEnable() {
  wasTouched = false;
  lastSeen = RealTime();
  Show({});
  FollowList();
}

// Continues the lesson once the list of dungeons has scrolled to the next step's target.
void TouchStep::FollowList() {
  const Ref<UI_SingleDungeon> list = PointsAtNothing() ? UI_SingleDungeon::instance : nullptr;
  if (list && list != followedList)
    (followedList = list)->focused.Add(*this, [this] {
      if (Object().Shown()) TutorialManager::instance->TouchTutorialNextStep();
    });
}

// A button that is disabled has a cover, which takes its touches and says why. Such a touch counts too, or
// the player could only skip the lesson.
void TouchStep::HearTouches(const TouchArea& target) {
  for (const auto& area : target.Object().GetAllBelow<TouchArea>()) {
    if (std::ranges::count(heard, area) > 0) continue;
    heard.push_back(area);
    area->click.Add(*this, [this] { NoteTouch(); });
  }
}

Ref<TouchArea> TouchStep::Target() const {
  if (menu != 0) {
    const auto slots = UI_MainCategory::instance;
    const auto slot = slots ? slots->FindSlot(eEventDelegate{menu}) : nullptr;
    return slot && slot->Object().Shown() ? slot->Object().GetBelow<TouchArea>() : nullptr;
  }
  for (const std::string& path : targets) {
    if (const Ref<SceneObject> object = FindShown(path)) return object->GetBelow<TouchArea>();
  }
  return {};
}

bool TouchStep::IsReady() const {
  return PointsAtNothing() || isOptional || Target();
}

void TouchStep::OnLateFrame() {
  if (Object().Leaving()) return; // the lesson has ended in this frame
  if (wasTouched && !(untilGone && Target()) && TutorialManager::instance->IsNextReady())
    return TutorialManager::instance->TouchTutorialNextStep();
  if (PointsAtNothing()) return FollowList();
  const Ref<TouchArea> area = Target();
  if (area) HearTouches(*area);
  Show(area);
  if (area || isOptional) lastSeen = RealTime();
  if (RealTime() - lastSeen > patience)
    // Ends the lesson as if it had been skipped, or it would start again and again.
    Object().GetAbove<UI_Tutorial>()->skipped.Run();
}

// Covers everything while the target isn't shown yet.
void TouchStep::Show(Ref<TouchArea> area) {
  frame->SetActive(area != nullptr);
  const auto command = Object().Get<TutorialCommand>();
  finger->SetActive(area && !(command && command->OnlyExplains()));
  speechBubble->SetActive(!words->Text().empty() && (area || isOptional || PointsAtNothing()));
  if (!area) return PointAt(Vec2(0), Vec2(0));
  const Rect box = area->LocalRect();
  PointAt(plane->PointAt(area->OnScreen()), {box.width, box.height});
}

void TouchStep::PointAt(const Vec2& place, const Vec2& size) {
  constexpr float far = 3000, bubbleGap = 46;
  const Vec2 half = size / 2.0f;
  const auto lay = [](const Ref<SceneObject>& part, const Vec2& at, const Vec2& extent) {
    part->SetLocalPosition({at, 0});
    part->Get<Widget>()->SetSize(extent);
  };
  lay(left, {place.x - half.x - far / 2, 0}, {far, far});
  lay(right, {place.x + half.x + far / 2, 0}, {far, far});
  lay(upper, {place.x, place.y + half.y + far / 2}, {size.x, far});
  lay(lower, {place.x, place.y - half.y - far / 2}, {size.x, far});
  lay(frame, place, size + 8.0f);
  finger->SetLocalPosition({place, 0});

  const Vec2 bubble = speechBubble->Get<Widget>()->Size() / 2.0f;
  const float side = InterfaceSize().x / 2 - bubble.x - 20;
  const float way = half.y + bubble.y + bubbleGap, beside = half.x + bubble.x + bubbleGap;
  const auto fits = [&bubble](float y) { return std::abs(y) + bubble.y <= InterfaceSize().y / 2; };
  // Put the bubble below the target if it fits there, because a window explains its button above it.
  const float below = place.y - way - bubbleGap, above = place.y + way;
  const Vec2 spot = fits(below)   ? Vec2(place.x, below)
                    : fits(above) ? Vec2(place.x, above)
                                  : Vec2(place.x + (place.x > 0 ? -beside : beside), place.y);
  speechBubble->SetLocalPosition({std::clamp(spot.x, -side, side), spot.y, 0});
}
