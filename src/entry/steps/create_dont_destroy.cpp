/*
 * Makes lasting scene objects from templates and keeps one static reference for each, so that a
 * repeated call leaves existing objects alone. Each group function passes its slots and template
 * paths to SetObject, which fills only empty slots. ReloadPrefabs goes the other way: it destroys
 * the chat and the lasting windows first, then copies their templates again. The slots are shared
 * static state, so whether an object gets created depends on what earlier calls left there.
 */
#include "entry/steps/create_dont_destroy.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/scene/assets.h"

namespace {

constexpr std::string_view chattingPath = "prefabs/dontdestroy/ui_chatting";

std::string_view NameOf(const Ref<SceneObject>& object) {
  return object ? object->name : std::string_view("none");
}

// Creates the template's object, unless it exists. A build may lack any of these templates.
void SetObject(Ref<SceneObject>& slot, std::string_view path) {
  // Logged before the early return, so the log also shows calls that found the slot filled.
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy SetObject : {}, {}", NameOf(slot), path);
  if (slot) return;
  // The file is looked up first, so LoadTemplate is called only for a template that exists.
  // Otherwise the slot stays null and a later call tries again.
  const Ref<SceneObject> asset = FindAssetFile(path, ".template") ? LoadTemplate(path) : nullptr;
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy SetObject Asset : {}", NameOf(asset));
  if (!asset) return;
  slot = asset->Copy();
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy SetObject Instantiate : {}", NameOf(slot));
  slot->name = asset->name;
}

} // namespace

void CreateDontDestroy::CreateDontDestroyObjects_Table() {
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy");
  SetObject(table_manager, "prefabs/dontdestroy/TableManager");
}

void CreateDontDestroy::CreateDontDestroyObjects_UI() {
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy");
  SetObject(event_system, "prefabs/dontdestroy/EventSystem");
  SetObject(support_manager, "prefabs/dontdestroy/SupportManager");
  SetObject(chatting, chattingPath);
  SetObject(root_common, "prefabs/dontdestroy/UIRootCommon");
  SetObject(common_data, "prefabs/dontdestroy/CommonData");
  SetObject(alarm_message_manager, "prefabs/dontdestroy/AlarmMessageManager");
  Load_MMOUI();
}

void CreateDontDestroy::CreateDontDestroyObjects_Sound() {
  LogMgr::Log(LogEnum::Default, "CreateDontDestroy");
  SetObject(sound_manager, "prefabs/dontdestroy/SoundManager");
  SetObject(notice_manager, "prefabs/dontdestroy/NoticeManager");
  SetObject(begining_notice_manager, "prefabs/dontdestroy/BeginingNoticeManager");
  SetObject(iapManager, "prefabs/dontdestroy/IapManager");
  SetObject(kochavaConfiguration, "NotBundle/KochavaConfiguration");
}

void CreateDontDestroy::CreateDontDestroyObjects_Quest() {
  SetObject(quest_guide_manager, "prefabs/dontdestroy/QuestGuideManager");
}

void CreateDontDestroy::ReloadPrefabs() {
  if (chatting) {
    chatting->DestroyNow();
    // SetObject returns on a filled slot, so this needs the reference to test as null after
    // DestroyNow.
    SetObject(chatting, chattingPath);
  }
  if (support_manager) {
    support_manager->Find("Windows")->DestroyNow();
    // The copy must be named "Windows" again, because the next reload finds it by that name.
    LoadTemplate("Prefabs/DontDestroy/Windows")->CopyUnder(support_manager)->name = "Windows";
  }
}

void CreateDontDestroy::Load_MMOUI() {
  SetObject(joystick_mmo, IsKwEdition() ? "prefabs/dontdestroy/UI_MMO_KW" : "prefabs/dontdestroy/UI_MMOCN");
}

void CreateDontDestroy::Destroy_MMOUI() {
  if (joystick_mmo) joystick_mmo->DestroyNow();
}
