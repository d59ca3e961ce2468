/*
 * Looks up objects and widgets by path, in two ways. The Get functions only search, and report a
 * miss as a warning straight to the engine's log. The Update functions also show the object before
 * they change its widget, and report a miss as an error through LogMgr, whose level and groups can
 * suppress it. In both, a missing object or widget ends in null or in no change, so callers of the
 * Get functions must check the result.
 */
#include "core/helpers/widgets_by_path.h"

#include "core/helpers/log_mgr.h"
#include "engine/base/log.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

namespace {

// `caller` only serves the log line, to tell which public function failed.
Ref<SceneObject> FindToUpdate(const SceneObject& parent, std::string_view path, std::string_view caller) {
  const Ref<SceneObject> found = parent.Find(path);
  if (!found) {
    LogMgr::LogError(LogEnum::Default, "[CommonMethod : {}] Fial. Transform Find. Parent = {}, Path {}",
                     caller, parent.name, path);
  }
  return found;
}

// Returns the widget and shows its object. If there is no such widget, logs an error and returns null.
template <class T>
Ref<T> WidgetToUpdate(const SceneObject& parent, std::string_view path, std::string_view caller,
                      std::string_view kind) {
  const Ref<SceneObject> object = FindToUpdate(parent, path, caller);
  // FindToUpdate has already logged this case.
  if (!object) return {};
  // This comes before the search for the widget, so an object without one is shown as well.
  object->SetActive(true);
  const Ref<T> widget = object->Get<T>();
  if (!widget) {
    LogMgr::LogError(LogEnum::Default, "[CommonMethod : {}] Fial. {} Find. Transform Name = {},", caller,
                     kind, object->name);
  }
  return widget;
}

} // namespace

Ref<SceneObject> CommonMethod::GetUITransform(const SceneObject& root, std::string_view path) {
  const Ref<SceneObject> found = root.Find(path);
  if (!found) LogWarning("[CommonMethod : GetUITransform] Not Found Target Transform. TargetName = {}", path);
  return found;
}

Ref<SceneObject> CommonMethod::GetUIObject(const SceneObject& root, std::string_view path) {
  // A miss is therefore logged under the name GetUITransform.
  return GetUITransform(root, path);
}

Ref<Sprite> CommonMethod::GetUISprite(const SceneObject& root, std::string_view path) {
  const Ref<SceneObject> object = GetUITransform(root, path);
  // GetUITransform has logged the missing object, so each failure gives one line. The warning
  // below means that the object exists but has no sprite.
  if (!object) return {};
  const Ref<Sprite> sprite = object->Get<Sprite>();
  if (!sprite) LogWarning("[CommonMethod : GetUISprite] Not Found Target UISprite. TargetName = {}", path);
  return sprite;
}

Ref<Label> CommonMethod::GetUILabel(const SceneObject& root, std::string_view path) {
  const Ref<SceneObject> object = GetUITransform(root, path);
  if (!object) return {};
  const Ref<Label> label = object->Get<Label>();
  if (!label) LogWarning("[CommonMethod : GetUILabel] Not Found Target UILabel. TargetName = {}", path);
  return label;
}

void CommonMethod::UpdateUILabel(const SceneObject& parent, std::string_view path, std::string_view text) {
  // The last two arguments are just words for the error message; the template argument selects the
  // widget.
  const auto label = WidgetToUpdate<Label>(parent, path, "UpdateUILabel", "UIlabel");
  if (label) label->SetText(text);
}

void CommonMethod::UpdateUISprite(const SceneObject& parent, std::string_view path, std::string_view name) {
  const auto sprite = WidgetToUpdate<Sprite>(parent, path, "UpdateUISprite", "UISprite");
  // Even without a sprite, an object that was found stays switched on.
  if (sprite) sprite->SetName(name);
}
