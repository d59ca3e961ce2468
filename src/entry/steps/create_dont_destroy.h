#pragma once
#include "engine/scene/object.h"

// Makes the managers that live through all scenes, each from its template and only while it isn't there.
class CreateDontDestroy {
 public:
  // In the order of the start-up.
  static void CreateDontDestroyObjects_Table();
  static void CreateDontDestroyObjects_UI();
  static void CreateDontDestroyObjects_Sound();
  static void CreateDontDestroyObjects_Quest();

  static void Load_MMOUI();
  static void Destroy_MMOUI();
  // Makes chat and lasting windows anew, in the language that applies now.
  static void ReloadPrefabs();

  static inline Ref<SceneObject> joystick_mmo; // the windows of towns and fields; none in single play

 private:
  static inline Ref<SceneObject> support_manager, chatting, root_common, sound_manager, event_system,
      common_data, quest_guide_manager, table_manager, alarm_message_manager, notice_manager,
      begining_notice_manager, iapManager, kochavaConfiguration;
};
