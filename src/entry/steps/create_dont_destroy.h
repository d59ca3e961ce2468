#pragma once
#include "engine/scene/object.h"

// Creates the managers that outlive all scenes from their templates, unless they exist.
class CreateDontDestroy {
 public:
  // The start-up calls the next four functions in this order.
  static void CreateDontDestroyObjects_Table();
  static void CreateDontDestroyObjects_UI();
  static void CreateDontDestroyObjects_Sound();
  static void CreateDontDestroyObjects_Quest();

  static void Load_MMOUI();
  static void Destroy_MMOUI();
  // Creates the chat and the lasting windows again, in the present language.
  static void ReloadPrefabs();

  static inline Ref<SceneObject> joystick_mmo; // the windows of towns and fields; null in single play

 private:
  static inline Ref<SceneObject> support_manager, chatting, root_common, sound_manager, event_system,
      common_data, quest_guide_manager, table_manager, alarm_message_manager, notice_manager,
      begining_notice_manager, iapManager, kochavaConfiguration;
};
