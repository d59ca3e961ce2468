// The hub's openers for the hero's own windows, and for his books.
#include "combat/heroes/character_view_manager.h"
#include "core/cameras/hero_camera.h"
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

namespace {

using Hub = SupportManager;

constexpr HubWindow upgradeClass{
    .path = "Prefabs/OutGame/OutGame_Common/UI_UpgradeClass", .stopsChat = true, .hidesJoystick = true};
constexpr HubWindow titles{"Prefabs/OutGame/NickTitle/UI_NickNameTitle", &Hub::IsNickNameTitle, true};
constexpr HubWindow monsterBook{"Prefabs/OutGame/OutGameEtc/UI_CollectionBook", &Hub::ISCollectionBook};
constexpr HubWindow itemBook{"Prefabs/OutGame/OutGameEtc/UI_ItemCollectionBook", &Hub::IsItemCollectionBook};
constexpr HubWindow journal{"Prefabs/OutGame/OutGameEtc/UI_JournalItemBook", &Hub::IsJournalItemBook, true};
constexpr HubWindow journalKw{"Prefabs/OutGame/OutGameEtc/UI_JournalItemBook_KW_New", &Hub::IsJournalItemBook,
                              true};

// Its answer opens the window.
struct Request_TitlesToOpen : Request_TitleInfo {
  using Request_TitleInfo::Request_TitleInfo;
};

// A book stops the chat itself.
void CloseBook(Hub& hub, HubWindow book) {
  book.stopsChat = true;
  hub.CloseWindow(book);
}

} // namespace

void SupportManager::OpenCharManagement(ItemCategory _tab, ItemSortType _sort_type) {
  if (!CharManagerInit && !InitializeInventoryManager())
    return LogMgr::LogError(LogEnum::Default, "CharManager Initialize Fail");
  const auto field = WorldMap_FieldManager::instance;
  if (WorldMap_PacketManager::instance && field && field->IsDungeon) return;
  const auto window = UI_CharManagement::instance;
  window->ObjectSetting();
  if (!window->IsInventory) window->OpenInventory(_tab, _sort_type);
}

void SupportManager::OpenCharacterView(CharacterViewType _type, std::int32_t _character_id,
                                       std::span<const std::uint32_t> _item_ids, int _enchant_level,
                                       bool IsZoom, int armor_enchant_level) {
  IsCharacterView = true;
  const auto view = CharacterViewManager::instance;
  if (!view) return;
  view->OpenCharacterView(_type, _character_id, _item_ids, _enchant_level, armor_enchant_level);
  view->ActiveCharacterRotate();
  if (IsZoom) view->SetIsZoom();
}

void SupportManager::CloseCharacterView() {
  if (std::exchange(IsCharacterView, false) && CharacterViewManager::instance)
    CharacterViewManager::instance->CloseCharacterView();
}

void SupportManager::OpenUpgradeClass() {
  if (const auto window = OpenWindow<UI_UpgradeClass>(upgradeClass)) window->Initialize();
}

void SupportManager::CloseUpgradeClass() {
  CloseWindow(upgradeClass);
}

void SupportManager::OpenNickNameTitle() {
  if (RefusedOffline("IDS_PrivateLobby_NoTitles")) return;
  if (AskOnce(Request_TitlesToOpen(WorldMap_CM_Protocol::CM_TITLE_INFO))) AdvanceTutorial();
}

void SupportManager::TitleOpenSuccess(const Receive_TitleInfo& _title_Info) {
  if (!IsNickNameTitle) {
    // The window asked once more, and was closed meanwhile.
    if (Asked<Request_TitleInfo>() && !Asked<Request_TitlesToOpen>())
      return NickTitleData::InitTitleData(_title_Info);
    if (const auto window = OpenWindow<UI_NickNameTitle>(titles)) window->LoadTableData();
  }
  NickTitleData::InitTitleData(_title_Info);
  if (UI_NickNameTitle::instance) UI_NickNameTitle::instance->OpenNickNameTitle();
}

void SupportManager::CloseNickNameTitle() {
  CloseWindow(titles);
}

void SupportManager::CollectionBookOpen() {
  if (RefusedOffline("IDS_PrivateLobby_NoBooks")) return;
  if (OpenWindow(monsterBook)) AdvanceTutorial();
}

void SupportManager::CollectionBookClose() {
  CloseBook(*this, monsterBook);
}

void SupportManager::ItemCollectionBookOpen() {
  if (WorldMap_PacketManager::instance) OpenWindow(itemBook);
}

void SupportManager::ItemCollectionBookClose() {
  CloseBook(*this, itemBook);
}

void SupportManager::OpenJournalItemBook(eEventDelegate eventDelegate) {
  if (IsJournalItemBook) return;
  const HubWindow& window = IsKwEdition() ? journalKw : journal;
  if (const auto book = OpenWindow<JournalWindow>(window)) book->OpenJournalItemBook(eventDelegate);
}

void SupportManager::CloseJournalItemBook() {
  CloseWindow(journal);
  RefreshRedDot(NoticeType::JOURNAL_ITEM_BOOK);
}

void SupportManager::OpenCommonItemInfo(const std::shared_ptr<CommonClass::ItemInfo>& info) {
  if (const auto window = CreateWindow("Prefabs/OutGame/OutGame_Common/UI_CommonItemInfo"))
    window->Get<UI_CommonItemInfo>()->init(info);
}

void SupportManager::SetCameraView(float Fov) {
  if (const auto camera = HeroCamera::Current()) camera->SetCameraView(Fov);
}

void SupportManager::SingleDungeonCheckEnd() {
  if (!DungeonCheck) return;
  if (UI_WorldMap::instance)
    UI_WorldMap::instance->FadeOutDungeonMainCategory(eEventDelegate::DUNGEON_SINGLE);
  DungeonCheck = false;
  StopChat();
}
