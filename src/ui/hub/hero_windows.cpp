// The hub's openers for the hero's own windows, and for his books.
#include "combat/cameras/hero_camera.h"
#include "combat/heroes/character_view_manager.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "features/bag/ui_char_management.h"
#include "features/books/journal_window.h"
#include "features/chat/chat_display.h"
#include "features/hero/ui_upgrade_class.h"
#include "features/titles/ui_nick_name_title.h"
#include "net/ask_once.h"
#include "net/world_map_packet_manager.h"
#include "player/account/nick_title_data.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/opening.h"
#include "ui/hub/support_manager.h"
#include "ui/rewards/ui_common_item_info.h"
#include "world/field/world_map_field_manager.h"
#include "world/windows/ui_world_map.h"

void SupportManager::OpenCharManagement(ItemCategory _tab, ItemSortType _sort_type) {
  // The window is set up on first use. If that fails, the error is logged and nothing opens, since
  // the code below uses the instance without a test.
  if (!CharManagerInit && !InitializeInventoryManager())
    return LogMgr::LogError(LogEnum::Default, "CharManager Initialize Fail");
  const auto field = WorldMap_FieldManager::instance;
  // The bag stays shut in a dungeon of the world map. Without a packet manager or a field, this
  // rule doesn't apply.
  if (WorldMap_PacketManager::instance && field && field->IsDungeon) return;
  const auto window = UI_CharManagement::instance;
  window->ObjectSetting();
  // If the inventory is showing already, the requested tab and sort order are ignored.
  if (!window->IsInventory) window->OpenInventory(_tab, _sort_type);
}

void SupportManager::OpenCharacterView(CharacterViewType _type, std::int32_t _character_id,
                                       std::span<const std::uint32_t> _item_ids, int _enchant_level,
                                       bool IsZoom, int armor_enchant_level) {
  // Set before the manager is looked up, so the flag is true even if there is no manager to show
  // the view.
  IsCharacterView = true;
  const auto view = CharacterViewManager::instance;
  if (!view) return;
  // The view takes the two enchant levels side by side, while this method has the zoom flag
  // between them.
  view->OpenCharacterView(_type, _character_id, _item_ids, _enchant_level, armor_enchant_level);
  view->ActiveCharacterRotate();
  if (IsZoom) view->SetIsZoom();
}

void SupportManager::CloseCharacterView() {
  // The exchange clears the flag even if the manager is gone, and makes a second call do nothing.
  if (std::exchange(IsCharacterView, false) && CharacterViewManager::instance)
    CharacterViewManager::instance->CloseCharacterView();
}

void SupportManager::SetCameraView(float Fov) {
  if (const auto camera = HeroCamera::Current()) camera->SetCameraView(Fov);
}
