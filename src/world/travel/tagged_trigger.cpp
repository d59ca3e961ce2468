/*
 * Gives a trigger its floating name tag: a copy of a source object is put under the HUD's camera
 * and moved to the screen position of the object it names. FindParent has to succeed before
 * MakeTag, which copies below uiParent and takes its layer. PlaceTag does nothing until MakeTag
 * has set both uiTransform and potalLable, and DestroyUILabel clears the two together, so that a
 * tag can be built again.
 */
#include "world/travel/tagged_trigger.h"

#include "core/global_util.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "tables/local_text.h"
#include "world/windows/ui_world_map.h"

namespace {

struct TagStyle {
  std::string_view background, icon;
  Color top, bottom; // colours of the text
};
constexpr TagStyle styles[] = {
    {"episode_complete_bg", "icon_lobby_name_02", FromRgb(255, 239, 162), FromRgb(230, 175, 84)},
    {"episode_complete_bg_2", "icon_lobby_name_01", FromRgb(227, 251, 255), FromRgb(179, 220, 255)}};

constexpr std::string_view wayPoint = "WorldMap_Field_PotalTrigger";

Ref<Sprite> FindSprite(const SceneObject& tag, std::string_view part, std::string_view maker) {
  const std::string name = fmt::format("WorldMap_ObjectTag{}", part);
  const auto child = tag.Find(name);
  if (!child) {
    LogWarning("{} - PotalLabelSetting - potalLable - PotalLabelSpriteObj {} is null", maker, part);
    return {};
  }
  const auto sprite = child->Get<Sprite>();
  if (!sprite) LogWarning("{} - PotalLabelSetting - {} - UISprite Component is null", wayPoint, name);
  return sprite;
}

} // namespace

void TaggedTrigger::UpdateReturn() {
  if (uiTransform) uiTransform->SetActive(false);
}

void TaggedTrigger::DestroyUILabel() {
  if (uiTransform) uiTransform->Destroy();
  uiTransform = nullptr;
  potalLable = nullptr;
}

bool TaggedTrigger::FindParent() {
  uiParent = UI_WorldMap::instance ? UI_WorldMap::instance->Object().Find("UI/Camera") : nullptr;
  return uiParent != nullptr;
}

void TaggedTrigger::MakeTag(Ref<SceneObject> source, std::string_view textKey, int fieldType,
                            std::string_view maker) {
  // Removes the earlier tag first, so that a second call doesn't leave two in the HUD. This also
  // clears potalLable, so the source has to come as a reference of its own and can't be read from
  // that field here.
  DestroyUILabel();
  if (!source) return;
  uiTransform = source->CopyUnder(uiParent, SceneObject::Place::Zero);
  uiTransform->SetLayerOfAll(uiParent->layer); // the source may have a layer of the scene
  uiTransform->SetActive(false);

  const auto label = uiTransform->Get<Label>();
  if (!label) return LogWarning("{} - PotalLabelSetting - potalLable - UILabel Component is null", maker);
  const auto background = FindSprite(*uiTransform, "BG", maker);
  const auto icon = background ? FindSprite(*uiTransform, "Icon", wayPoint) : nullptr;
  if (!icon) return;

  // Set only after label, background and icon were found. PlaceTag returns early while this is
  // null, so an incomplete copy is not shown.
  potalLable = label;
  label->SetText(Text(textKey));
  // Only 0 and 1 have a style. With 2 or -1 the tag still gets its text, but keeps the sprites and
  // colours of its source.
  if (fieldType < 0 || fieldType >= std::ssize(styles)) return;
  const TagStyle& style = styles[fieldType];
  background->SetName(style.background);
  icon->SetName(style.icon);
  label->style.gradientTop = style.top;
  label->style.gradientBottom = style.bottom;
}

void TaggedTrigger::PlaceTag(bool hidesBehindView) {
  if (!uiTransform || !potalLable || !uiNameTransform) return;
  const auto world = Camera::Main();
  const auto interface = InterfaceCamera::Of(*uiTransform);
  // Without both cameras no position can be computed, so the tag is hidden instead of staying at
  // its last place.
  if (!world || !interface) return UpdateReturn();

  labelPosion = uiNameTransform->Position() + pivot;
  const Vec3 place = world->ToScreen(labelPosion);
  uiTransform->SetPosition(interface->FromScreen(place));
  // A z of 0 or less means that the place isn't in front of the camera, though x and y still give
  // a point on the screen. The tag is hidden then only if the caller asks for it and the free
  // camera is in use.
  uiTransform->SetActive(place.z > 0 || !hidesBehindView || !GlobalUtil::GetUseFreeCamera());
}
