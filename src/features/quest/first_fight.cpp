#include "features/quest/first_fight.h"

#include "core/helpers/scene_name.h"
#include "engine/host/store.h"
#include "engine/scene/scene.h"
#include "features/quest/quest_guide_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/records_of.h"
#include "player/store_key.h"
#include "tables/local_text.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "world/hero/errands.h"

namespace {

// One key for all heroes of a player, because he needs to learn fighting only once.
std::string KeyOfOffer() {
  return StoreKey("offeredFirstFight", KeyOwner::Account);
}

// Returns true if the hero is in a town, the only place where the lesson can be started.
bool IsInTown() {
  return ActiveScene() == SceneName::WORLDMAP_LOBBY;
}

void GoToFirstFight() {
  if (BlockedByPartyMove()) return;
  ThisHero().Of<Errands>().GoOn(); // the hero continues his quests after his return
  UI_Shortcut_MMO::StartTutorial();
}

} // namespace

bool IsFirstFightDue() {
  const auto guide = QuestGuideManager::instance;
  if (!guide || !IsInTown()) return false;
  const std::int32_t first = guide->GetFirstQuestID_QuestType(QuestRepeatType::MISSION_MAIN);
  return guide->IsCompleteQuest(first) && !guide->IsCompleteQuest(QuestGuideManager::NextQuestID(first)) &&
         !Store().Has(KeyOfOffer());
}

void OfferFirstFight() {
  Store().SetInt(KeyOfOffer(), 1);
  AskPlayer({.title = "IDS_Tutorial_Desc_01",
             .text = Text("IDS_Tutorial_Offer"),
             .yes = "IDS_Tutorial_Offer_Yes",
             .no = "IDS_Tutorial_Offer_No",
             .onYes = GoToFirstFight});
}
