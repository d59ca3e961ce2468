/*
 * Starts the conversation of a stage at most once for its leader. Depending on conversationType,
 * either OnFrame waits until the hero is free or OnTriggerEnter waits for him to walk in. Both end
 * in StartConversation, which switches the trigger off and asks IsNewToLeader. That check uses a
 * value in memory, backed by the device's store.
 */
#include "features/tutorial/conversation_trigger.h"

#include "combat/heroes/pc_state_manager.h"
#include "combat/team/character_manager.h"
#include "engine/host/store.h"
#include "engine/physics/collider.h"
#include "features/tutorial/ui_conversation.h"
#include "player/account/user_info.h"
#include "player/store_key.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"

COMPONENT(ConversationTrigger);

namespace {

// Returns true if the leader hasn't seen the stage's conversation. Only his newest stage has one, and only
// once. The device remembers this.
bool IsNewToLeader(std::int32_t stageId) {
  SingleDungeonData& story = SingleDungeonData::instance();
  if (story.PlayStage != stageId) return false;
  const std::string key = StoreKey("toldStage", KeyOwner::Hero);
  // A reference into the map, so the exchange below updates it. A leader without an entry gets 0,
  // which means that the store hasn't been read yet.
  std::int32_t& told = story.PlayStageDic[std::to_string(UserInfo::instance().Account().LeaderCharater)];
  if (told == 0) told = Store().GetInt(key);
  // Compares and records in one step: if 10010 was told, stage 10020 passes and is noted, and a
  // second call with 10020 returns false.
  if (std::exchange(told, stageId) == stageId) return false;
  Store().SetInt(key, stageId);
  return true;
}

} // namespace

void ConversationTrigger::Describe(Kind<ConversationTrigger>& kind) {
  kind.Member("conversationType", &ConversationTrigger::conversationType);
}

void ConversationTrigger::OnCreate() {
  const auto box = Object().Get<BoxCollider>();
  if (!box) return;
  box->trigger = true;
  // This kind starts from OnFrame, so its box must not react to the hero.
  if (conversationType == ConversationType::OnStart) box->SetEnabled(false);
}

void ConversationTrigger::OnFrame() {
  if (conversationType != ConversationType::OnStart || !CharacterManager::instance) return;
  const auto hero = CharacterManager::instance->GetCurrentCharacter();
  const auto machine = hero ? hero->Get<PC_StateManager>() : nullptr;
  using enum E_PC_State;
  // In other states, or while the hero or his state machine is missing, the check is repeated in
  // the next frame.
  if (machine && (machine->state == IDLE || machine->state == MOVE || machine->state == ROLL))
    StartConversation();
}

void ConversationTrigger::OnTriggerEnter(Collider& other) {
  if (conversationType == ConversationType::OnTrigger && other.Object().tag == "Player") StartConversation();
}

void ConversationTrigger::StartConversation() {
  // Done even if no conversation follows, so the trigger doesn't ask again every frame.
  Object().SetActive(false);
  // The window is checked first, because IsNewToLeader marks the stage as told.
  if (UI_Conversation::instance && IsNewToLeader(Main::stageId))
    UI_Conversation::instance->SetConversation(Main::stageId);
}
