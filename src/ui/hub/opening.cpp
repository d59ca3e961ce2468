#include "ui/hub/opening.h"

#include "core/common_method.h"
#include "features/tutorial/tutorial_manager.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "net/world_map_packet_manager.h"
#include "tables/local_text.h"
#include "ui/hub/notice_manager.h"
#include "ui/menu/ui_main_category.h"

bool RefusedOffline(std::string_view key) {
  if (WorldMap_PacketManager::instance) return false;
  CommonMethod::CreateEventOpenTooltip(Text(key));
  return true;
}

void AdvanceTutorial() {
  if (const auto tutorial = TutorialManager::Running()) tutorial->TouchTutorialNextStep();
}

void RefreshRedDot(NoticeType type) {
  if (NoticeManager::instance) NoticeManager::instance->RefreshNotice(type, true, true);
}

void MarkStore(bool on) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetDirty_Store(on);
  if (UI_MainCategory::instance) UI_MainCategory::instance->SetDirty(eEventDelegate::STORE, on);
}
