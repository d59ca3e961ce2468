#include "hud/yielding_tag.h"

#include "combat/cameras/hero_camera.h"
#include "combat/heroes/online_hero.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/stage_hero.h"
#include "combat/units/unit_target.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/widget.h"
#include "player/account/friend_data.h"
#include "player/records_of.h"
#include "player/social/party.h"

COMPONENT(YieldingTag);
COMPONENT(TagObstacle);

namespace {

constexpr double roundSeconds = 0.1;
constexpr float fadeSeconds = 0.15f;
// To avoid flicker, a visible tag is treated as nearer and smaller than it is, and a hidden one has to wait
// before it can return.
constexpr float headStart = 1; // metres
constexpr float slack = 3; // interface units on each side
constexpr double awaySeconds = 0.6;

// Screen areas that are taken, grouped by rows of the screen. Taken areas don't overlap, so a row holds only
// few of them, however large the crowd.
class Places {
 public:
  void Clear() {
    for (auto& row : rows) row.clear();
  }
  bool IsFree(const Rect& box) {
    return std::ranges::none_of(RowsOf(box) | std::views::join, [&box](const Rect& taken) {
      const Rect shared = Intersection(box, taken);
      return shared.width > 0 && shared.height > 0;
    });
  }
  void Take(const Rect& box) {
    for (auto& row : RowsOf(box)) row.push_back(box);
  }

 private:
  static constexpr int rowCount = 24;

  std::span<std::vector<Rect>> RowsOf(const Rect& box) {
    const auto rowAt = [this](float y) {
      return rows.begin() +
             static_cast<int>(std::clamp(y / interfaceHeight + 0.5f, 0.0f, 1.0f) * (rowCount - 1));
    };
    return {rowAt(box.y), rowAt(box.Top()) + 1};
  }

  std::array<std::vector<Rect>, rowCount> rows;
};

Places claimed, ofHud;
std::vector<Ref<TagObstacle>> obstacles;
std::vector<Ref<YieldingTag>> tags; // includes tags that were hidden since the last round
double lastRound = -1;

Ref<SceneObject> OwnHero() {
  const auto* hero = OwnOnlineHero();
  return hero ? Ref(hero->Figure()) : nullptr;
}

Ref<SceneObject> TargetOfHero() {
  if (OwnFieldHero()) return YieldingTag::marked;
  const auto finder = OfStageHero<UnitTarget>();
  return finder ? finder->targetEnemy : nullptr;
}

// Returns true for another player's hero who is in the party or a friend.
bool IsCompanion(Ref<SceneObject> bearer) {
  const auto* hero = bearer ? OnlineHero::Of(*bearer) : nullptr;
  return hero && (ThisHero().Of<Party>().Includes(hero->objectID, hero->nickName) ||
                  ThisAccount().Of<FriendData>().IsFriend(hero->nickName));
}

bool IsOnScreen(const Rect& box) {
  const Vec2 screen = InterfaceSize();
  const Rect seen = Intersection(box, {-screen.x / 2, -screen.y / 2, screen.x, screen.y});
  return seen.width > 0 && seen.height > 0;
}

// Returns the object's position relative to the camera, in metres.
Vec3 FromCamera(const SceneObject& object) {
  const auto camera = InterfaceCamera::Of(object);
  return object.Position() - (camera ? camera->Object().Position() : Vec3(0));
}

// Converts a part of the object into interface units, relative to the middle of the screen.
Rect OnScreen(const SceneObject& object, const Rect& part) {
  const Vec3 unitsPerMetre(interfaceHeight / 2);
  return Around(part, glm::scale(glm::translate(Mat4(1), FromCamera(object) * unitsPerMetre),
                                 object.Scale() * unitsPerMetre));
}

Rect Shrunk(const Rect& box, float by) {
  return {box.x + by, box.y + by, std::max(box.width - 2 * by, 0.0f), std::max(box.height - 2 * by, 0.0f)};
}

} // namespace

void TagObstacle::OnCreate() {
  obstacles.emplace_back(*this);
}

void YieldingTag::Describe(Kind<YieldingTag>& kind) {
  kind.Order(HeroCamera::frameOrder + 2); // run after all tags have been placed
  kind.Member("landmark", &YieldingTag::isLandmark);
}

void YieldingTag::Assign(const SceneObject& tag, Ref<SceneObject> bearer) {
  if (const auto yielding = tag.Get<YieldingTag>()) yielding->bearer = bearer;
}

std::vector<Ref<YieldingTag>> YieldingTag::Covered() {
  auto covered = tags;
  std::erase_if(covered, [](Ref<YieldingTag> tag) { return !tag || !tag->Live() || tag->hasPlace; });
  return covered;
}

void YieldingTag::AddParts() {
  Object().GetOrAdd<Widget>();
}

void YieldingTag::OnCreate() {
  root = Object().Get<Widget>();
}

void YieldingTag::OnEnable() {
  if (!std::exchange(isListed, true)) tags.emplace_back(*this);
  isNew = true;
  hasPlace = false;
  awayUntil = 0;
}

void YieldingTag::OnLateFrame() {
  // The first tag that runs in a new round places all tags.
  const double round = std::floor(Time().unscaledTime / roundSeconds);
  if (std::exchange(lastRound, round) != round) {
    ShareScreen();
  } else if (isNew && !hasPlace) {
    Measure(TargetOfHero(), OwnHero());
    Claim();
  }
  const float step = std::exchange(isNew, false) ? 1 : Time().unscaledDelta / fadeSeconds;
  root->SetAlpha(std::clamp(root->Alpha() + (hasPlace ? step : -step), 0.0f, 1.0f));
}

void YieldingTag::ShareScreen() {
  std::erase_if(tags, [](Ref<YieldingTag> tag) { return !tag || !(tag->isListed = tag->Live()); });
  const auto target = TargetOfHero(), hero = OwnHero();
  for (const auto& tag : tags) tag->Measure(target, hero);
  std::ranges::sort(tags, {}, [](Ref<YieldingTag> tag) { return tag->turn; });
  claimed.Clear();
  ofHud.Clear();
  std::erase_if(obstacles, [](Ref<TagObstacle> part) { return !part; });
  for (const auto& part : obstacles) {
    if (part->Live()) ofHud.Take(OnScreen(part->Object(), part->Object().Get<Widget>()->LocalRect()));
  }
  for (const auto& tag : tags) tag->Claim();
}

void YieldingTag::Measure(Ref<SceneObject> target, Ref<SceneObject> hero) {
  const Vec3 place = FromCamera(Object());
  // The position on the screen is infinite if the unit is in the camera's own plane.
  const bool isSeen = place.z >= 0 && std::isfinite(place.x + place.y + place.z);
  box = isSeen ? OnScreen(Object(), WidgetBounds(Object())) : Rect{};

  const auto isOver = [this](Ref<SceneObject> unit) { return bearer && unit && bearer->IsBelow(*unit); };
  const Rank rank = isOver(target)        ? Rank::Target
                    : isOver(hero)        ? Rank::Own
                    : IsCompanion(bearer) ? Rank::Companion
                    : isLandmark          ? Rank::Landmark
                                          : Rank::Other;
  turn = {rank, isSeen ? place.z - (hasPlace ? headStart : 0) : 0};
}

void YieldingTag::Claim() {
  if (!IsOnScreen(box)) {
    // A tag outside of the screen covers nothing, and needn't fade in when it reaches the edge.
    hasPlace = true;
    return;
  }
  const double now = Time().unscaledTime;
  const bool mayShow = now >= awayUntil || turn.first == Rank::Target;
  const Rect needed = Shrunk(box, hasPlace ? slack : 0);
  const bool yieldsToHud = turn.first > Rank::Own && !ofHud.IsFree(needed);
  const bool hadPlace = std::exchange(hasPlace, mayShow && !yieldsToHud && claimed.IsFree(needed));
  if (hasPlace) claimed.Take(box);
  if (hadPlace && !hasPlace) awayUntil = now + awaySeconds;
}
