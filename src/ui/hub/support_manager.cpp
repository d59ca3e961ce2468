#include "ui/hub/support_manager.h"

#include "combat/heroes/character_view_manager.h"
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "features/bag/ui_char_management.h"
#include "features/books/journal_data.h"
#include "features/limited_offers/ui_popup_store.h"
#include "features/shop/store_data.h"
#include "features/shop/ui_store_manager.h"
#include "features/skills/ui_skill_management.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/changes.h"
#include "ui/popups/common_events.h"

COMPONENT(SupportManager);

void SupportManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return Remove();
  // The guard can be raised from now on, so it must come down from now on, whatever becomes of the set-up.
  OnCommonEvent(*this, CommonEvent::UIFirstInitCheck, [this](EventParam&) { UIFirstInitChecker(); });
  OnChange(*this, Change::Bag, [this] { GetJournalItemBookData().NoteChange(); });
}

bool SupportManager::Initialize() {
  constexpr std::pair<std::string_view, bool (SupportManager::*)()> managers[] = {
      {"SkillManager", &SupportManager::InitializeSkillManager},
      {"TutorialManager", &SupportManager::InitializeTutorialManager},
      {"InitializeInventoryManager", &SupportManager::InitializeInventoryManager},
      {"InitializeCharacterView", &SupportManager::InitializeCharacterView},
      {"InitializeGuildManagement", &SupportManager::InitializeGuildManagement},
  };
  Termi();
  LightDataSetting();
  for (const auto& [name, initialize] : managers) {
    if ((this->*initialize)()) continue;
    LogMgr::Log(LogEnum::Default, "{} Initialize Fail", name);
    return false;
  }
  if (StoreData::IsInit()) UI_PopupStore::Open(-1); // or there is nothing to offer
  return true;
}

void SupportManager::Termi() {
  lstWorldLight.clear();
  _dicSceneLightInfo.clear();
}

void SupportManager::ReplaceWindow(Ref<SceneObject>& slot, std::string_view path) {
  if (slot) slot->DestroyNow();
  slot = CreateWindow(path);
}

template <class Manager>
bool SupportManager::InitializeManager(Ref<SceneObject>& slot, std::string_view path) {
  ReplaceWindow(slot, path);
  const Ref<Manager> manager = slot ? slot->Get<Manager>() : nullptr;
  return manager && manager->Initialize();
}

bool SupportManager::InitializeSkillManager() {
  return InitializeManager<UI_SkillManagement>(skillManagerInstance,
                                               "Prefabs/OutGame/SkillManagement/SkillManager");
}

bool SupportManager::InitializeTutorialManager() {
  return InitializeManager<TutorialManager>(tutorialManagerInstance,
                                            "Prefabs/OutGame/Tutorial/TutorialManager");
}

bool SupportManager::InitializeInventoryManager() {
  CharManagerInit = InitializeManager<UI_CharManagement>(inventoryManagerInstance,
                                                         "Prefabs/OutGame/Inventory/InventoryManager");
  return CharManagerInit;
}

bool SupportManager::InitializeCharacterView() {
  return InitializeManager<CharacterViewManager>(characterViewInstance,
                                                 "Prefabs/OutGame/CharacterManagement/CharacterView");
}

bool SupportManager::InitializeGuildManagement() {
  ReplaceWindow(guildManagementInstance, "Prefabs/OutGame/GuildLobby/GuildManagementKW");
  return static_cast<bool>(guildManagementInstance);
}

bool SupportManager::InitializeStoreManager() {
  ShopManagerInit = InitializeManager<UI_StoreManager>(storeManagerInstance,
                                                       "Prefabs/OutGame/Store/StoreUI/StoreManager_KW");
  return ShopManagerInit;
}

void SupportManager::ReloadManagers() {
  InitializeGuildManagement();
  InitializeInventoryManager();
  InitializeSkillManager();
}

void SupportManager::OnFrame() {
  EscapeButton();
}
