// Finds the quests that the NPCs of a scene offer and reward.
#include "core/global_util.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/private_lobby/lobby.h"
#include "world/town/npc_lobby_controller.h"
#include "world/town/world_map_lobby.h"

using Guide = QuestGuideManager;

namespace {

// Calls `ask` with the owner of the scene's NPCs. Returns null or false if the scene has none.
template <class Ask>
auto AskScene(const Ask& ask) -> decltype(ask(*Lobby::instance)) {
  // A scene whose owner doesn't exist yet falls through to the last line, which gives the empty
  // value of the result type: null for a pointer, 0 for an id.
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene == E_SceneType::PRIVATELOBBY && Lobby::instance) return ask(*Lobby::instance);
  if (IsPublicTown(scene) && WorldMapLobby::instance) return ask(*WorldMapLobby::instance);
  const auto players = scene == E_SceneType::FIELD ? FieldPlayers() : nullptr;
  return players ? ask(*players) : decltype(ask(*Lobby::instance)){};
}

// Needs a main quest, since a scroll's quest has no QuestMMO. FirstOf checks that before it calls
// the test.
bool IsWith(std::int32_t npcID, const QuestInfo& quest) {
  return quest.QuestMMO->npc_end_id == npcID;
}

// Returns the first quest in chain order that passes the test, or null. Scrolls' quests and
// rewarded quests are skipped.
template <class Test>
Guide::Quest FirstOf(const QuestChain& chain, const Test& isMeant) {
  const auto found = std::ranges::find_if(chain, [&](const auto& node) {
    const QuestInfo& quest = *node->_qinfo;
    return quest.QuestMMO && !quest.Reward && isMeant(quest);
  });
  return found == chain.end() ? nullptr : (*found)->_qinfo;
}

} // namespace

// Looks for a quest to hand in or continue first, and for a new one to offer only if there is
// none. Within each pass, the order of CurrentQuestInfo decides.
Guide::Quest Guide::NPCPossible_QuestID(std::int32_t npcID) {
  const auto tracker = UI_WorldQuest_Manager::instance;
  if ((tracker && !tracker->IsLinkNPC(npcID)) || CurrentQuestInfo.empty()) return nullptr;
  // This comes before the loops because it brings the chains up to date; the tracker is filled
  // again only if quests were added.
  if (SortQuests(true)) Register_Quest();

  const std::int32_t selected = UserInfo::instance().GetCurrentQuestID();
  for (const auto& [key, chain] : CurrentQuestInfo) {
    // While no quest is followed, a running quest without an end NPC (id 0) matches whichever NPC
    // is asked about.
    const Quest running = FirstOf(*chain, [&](const QuestInfo& quest) {
      return quest.Proceeding && (IsWith(npcID, quest) || (selected <= 0 && IsWith(0, quest)));
    });
    if (!running) continue;
    const bool isDue = running->Complete || TitleTypeOf(*running) == QuestTitleType::MEET;
    // A followed quest shuts out all other running ones, but needn't be complete. If the hero
    // follows 40, a completed 41 is passed over here. If he follows none, the quest must be
    // complete or be a MEET quest.
    if (selected > 0 ? running->QuestID == selected : isDue) return running;
  }
  for (const auto& [key, chain] : CurrentQuestInfo) {
    const Quest open = FirstOf(*chain, [&](const QuestInfo& quest) {
      return !quest.Complete && !quest.Proceeding && quest.QuestMMO->npc_start_id == npcID;
    });
    // A prerequisite below 1 means none. Otherwise it must have been rewarded, not just completed.
    if (open && (open->QuestMMO->questid_prequest < 1 || IsCompleteQuest(open->QuestMMO->questid_prequest)))
      return open;
  }
  return nullptr;
}

void Guide::UpdateNPC_Alarm() {
  // Without a scene owner the id is 0, which ForceUpdate_NPCAlarm ignores.
  ForceUpdate_NPCAlarm(AskScene([](const auto& scene) { return scene.GetNPCID_PlayerCloser(); }));
}

void Guide::UpdateFirstNPC_Alarm() {
  UpdateNPC_Alarm();
}

void Guide::ForceUpdate_NPCAlarm(std::int32_t npcID) {
  // While the quest window shows a quest, the buttons are left as they are.
  if (npcID <= 0 || (UI_WorldQuest_Info::instance && UI_WorldQuest_Info::instance->IsQuestInfo)) return;
  if (const auto npc = AskScene([npcID](const auto& scene) { return scene.GetNPCController(npcID); }))
    npc->UpdateNew_Alarm();
}

void Guide::UpdateRewardAlarms() {
  // The set updates an NPC only once, even if several completed quests end with him. An end id of
  // 0 gets in too, but is ignored by ForceUpdate_NPCAlarm.
  std::set<std::int32_t> npcs;
  for (const auto& [key, chain] : CurrentQuestInfo) {
    if (const Quest quest = FirstOf(*chain, [](const QuestInfo& quest) { return quest.Complete; }))
      npcs.insert(quest->QuestMMO->npc_end_id);
  }
  for (const std::int32_t npc : npcs) ForceUpdate_NPCAlarm(npc);
}

std::int32_t Guide::GetCurrent_MainQuestID() const {
  const auto tracker = UI_WorldQuest_Manager::instance;
  // The tracker knows the main quest, so the result is also -1 while there is no tracker.
  return tracker && !CurrentQuestInfo.empty() ? tracker->GetID_ProgressMainQuest() : -1;
}
