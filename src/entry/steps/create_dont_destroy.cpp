#include "entry/steps/create_dont_destroy.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/scene/assets.h"

namespace {

std::string_view NameOf(const Ref<SceneObject>& object) {
  return object ? object->name : std::string_view("none");
}

// Makes the object of that template, unless it is there.
void SetObject(Ref<SceneObject>& slot, std::string_view path) {
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy SetObject : {}, {}", NameOf(slot), path);
  if (slot) return;
  const Ref<SceneObject> asset = LoadTemplate(path);
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy SetObject Asset : {}", NameOf(asset));
  if (!asset) return;
  slot = asset->Copy();
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy SetObject Instantiate : {}", NameOf(slot));
  slot->name = asset->name;
}

} // namespace

void CreateDontDestroy::Load_MMOUI() {
  const bool ofKw = GameOption::instance && GameOption::instance->servermode == e_Server_Mode::KW;
  SetObject(joystick_mmo, ofKw ? "prefabs/dontdestroy/UI_MMO_KW" : "prefabs/dontdestroy/UI_MMOCN");
}

void CreateDontDestroy::Destroy_MMOUI() {
  if (joystick_mmo) joystick_mmo->DestroyNow();
}
