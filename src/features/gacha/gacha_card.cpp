/*
 * Runs a card that has two halves: a back that turns in the world and a flat icon on the
 * interface. Show must come first, since it supplies the camera and the grade and resets the rest.
 * PutAt and FlyTo then move the card, and Open starts the turn. From then on PlaceFace lays the
 * icon over the card late in each frame, and switches on the light as soon as the front is
 * visible.
 */
#include "features/gacha/gacha_card.h"

#include "engine/animation/particle_system.h"
#include "engine/animation/tween.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/widgets/widget.h"
#include "features/gacha/draw_results.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(GachaCard);

namespace {

constexpr float height = 1.1f, faceHeight = 184; // the card's height in metres, the icon's on the screen
constexpr int shining = 5; // lowest grade that shines in a large draw

} // namespace

Vec3 OnScreen(const Camera& camera, const Vec3& world) {
  const Vec3 place = camera.ToViewport(world);
  // Moves the origin to the middle of the screen. At 0.75 of an interface 1280 units wide, x is
  // (0.75 - 0.5) * 1280 = 320.
  return Vec3((Vec2(place) - 0.5f) * InterfaceSize(), 0);
}

void GachaCard::Describe(Kind<GachaCard>& kind) {
  using Self = GachaCard;
  kind.Widget("Turn", &Self::turn);
  kind.Widget("Turn", &Self::turning);
  kind.Widget("Turn/White", &Self::white);
  kind.Widget("Card_control/NormalEff", &Self::normalEff);
  kind.Widget("Card_control/RareEff", &Self::rareEff);
  kind.Widget("Card_control/RareEff/Mesh_LightRay001", &Self::rays);
  kind.Member("auras", &Self::auras);
}

void GachaCard::Show(const SharedItem& item, SceneObject& faces, Ref<Camera> seenBy, bool isOneOfMany) {
  camera = seenBy;
  grade = DisplayGrade(*item);
  shines = !isOneOfMany || grade >= shining;
  Whiten(0);
  isOpen = false;
  turning->SetEnabled(false);
  turning->Reset();
  // The icon is created once and reused when the card shows another item.
  if (!face) face = UI_ItemObjectSlot::MakeUnder(faces, ItemSlotSize::Big);
  if (face) {
    face->ShowViewOnly(item, ItemSlotSize::Big);
    const std::int32_t wornFrom = WornFrom(item->GetTableID());
    face->SetTag_Center(wornFrom > 0, Text("IDS_Gacha_WearFrom", wornFrom));
    // The icon stays hidden until PlaceFace finds the front turned towards the camera.
    face->Object().SetActive(false);
  }
  SetShown(normalEff, false);
  SetShown(rareEff, false);
}

void GachaCard::OnDisable() {
  // The icon hangs below `faces` and not below the card, so it wouldn't disappear together with
  // the card.
  SetShown(face, false);
}

void GachaCard::PutAt(const Vec3& place, float size) {
  // A tween that is still running would move the card away again in the next frame.
  for (const auto& tween : Object().GetAll<Tween>()) tween->SetEnabled(false);
  Object().SetLocalPosition(place);
  Object().SetLocalScale(Vec3(size));
}

void GachaCard::FlyTo(const Vec3& place, float size, float seconds, TweenCurve curve) {
  BeginTween<PositionTween>(Object(), place, seconds).curve = curve;
  BeginTween<ScaleTween>(Object(), Vec3(size), seconds).curve = curve;
}

void GachaCard::Open() {
  isOpen = true;
  turning->Restart();
}

void GachaCard::PlaceFace() {
  if (!face || !camera || !isOpen) return;
  // 1 if the card faces the camera, 0 or less if its back does.
  const float shown = -glm::dot(turn->Forward(), camera->Object().Forward());
  SetShown(face, shown > 0);
  if (shown <= 0) return;
  ShowLight();
  const Vec3 middle = OnScreen(*camera, Object().Position());
  const Vec3 top = OnScreen(*camera, Object().ToWorld(up * (height / 2)));
  // `top` is half a card above the middle, so twice the distance is the card's height on the
  // screen. A distance of 46 gives 92 / 184, a scale of 0.5.
  const float size = (top.y - middle.y) * 2 / faceHeight;
  face->Object().SetLocalPosition(middle);
  // Only the width shrinks with the turn: at 60 degrees from the camera the icon has half its
  // width.
  face->Object().SetLocalScale({size * shown, size, 1});
}

void GachaCard::Whiten(float part) const {
  SetShown(white, part > 0);
  white->SetColor({1, 1, 1, part});
}

void GachaCard::ShowLight() {
  if (!shines) return;
  const bool isRare = grade > 1;
  // PlaceFace calls this in each frame, but the colours need to be set only once.
  if ((isRare ? rareEff : normalEff)->Active()) return;
  SetShown(isRare ? rareEff : normalEff, true);
  const Color light = GradeColor(grade);
  for (const auto& aura : auras) aura->material.colors["_TintColor"] = aura->material.colors["_Emit"] = light;
  rays->color = {light.r, light.g, light.b, rays->color.a};
  rays->endColor = {light.r, light.g, light.b, 0};
}
