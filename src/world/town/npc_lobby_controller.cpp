/*
 * Runs the meeting between the player's hero and an NPC. Each physics step compares their distance
 * with the dialogue radius, and crossing the border leads to TriggerEnter or TriggerExit, which
 * switch the poses, the quest offer and the service together. Quests come from QuestGuide and
 * services from the job in the NPC table. Marks are shown through the quest mark component that
 * OnCreate looks up, and an NPC without one still offers his quest and service.
 */
#include "world/town/npc_lobby_controller.h"

#include "core/events/event_params.h"
#include "core/global_util.h"
#include "engine/physics/mover.h"
#include "player/account/quest_info.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/quest_popups.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/private_lobby/lobby.h"
#include "world/town/npc_aniamator_controller.h"
#include "world/town/npc_lobby_quest_mark.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/quest_guide.h"

COMPONENT(NPC_LobbyController);

namespace {

constexpr float leavingMargin = 0.25f; // keeps marks and buttons from flickering at the border
constexpr float leastMarkMargin = 0.5f;

// Ties a job of the NPC table to its alarm. Where nearNPC is set, it points to one of the
// controller's static members, so SetNPCReaction can fill or clear it without knowing which
// service it is.
struct Service {
  NPC_REACTION reaction;
  eAlarmGroup alarm;
  // set to the NPC who offers the service, while the hero is near him
  Ref<NPC_LobbyController>* nearNPC = nullptr;
};
// The entries without a third value leave nearNPC null. Jobs that aren't listed, such as TALK,
// have no alarm and no reaction.
constexpr Service services[] = {
    {NPC_REACTION::MAKEITEM, eAlarmGroup::ALARM_NPC_SMITH, &NPC_LobbyController::smith},
    {NPC_REACTION::BOSSINFO, eAlarmGroup::ALARM_NPC_BOSSINFO, &NPC_LobbyController::bossGuide},
    {NPC_REACTION::STORAGE, eAlarmGroup::ALARM_NPC_STORAGE},
    {NPC_REACTION::POTIONSTORE, eAlarmGroup::ALARM_NPC_POTIONSTORE},
    {NPC_REACTION::EQUIPMENTSTORE, eAlarmGroup::ALARM_NPC_EQUIPMENTSTORE},
    {NPC_REACTION::GOLDSTORE, eAlarmGroup::ALARM_NPC_GOLDSTORE},
    {NPC_REACTION::GUILDSTORE, eAlarmGroup::ALARM_NPC_GUILDSTORE},
};

// Returns null for an unknown NPC or an unlisted job. The result points into the constant table,
// so it stays valid. The tables must be loaded, because the instance isn't tested here.
const Service* ServiceOf(std::int32_t npcID) {
  const auto* npc = TableManager::instance->tableDataNPCPlayer.GetData(npcID);
  if (!npc) return nullptr;
  const auto found = std::ranges::find(services, static_cast<NPC_REACTION>(npc->job), &Service::reaction);
  return found == std::end(services) ? nullptr : found;
}

// Returns the controller of the player's hero, in any kind of scene.
Ref<Component> LocalHero() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // If the manager of the scene doesn't exist yet, the later cases don't match either and the
  // result is null. Callers have to expect that while a scene is loading.
  if (IsTown(scene) && WorldMapLobby::instance) return WorldMapLobby::instance->GetLocalPlayerController();
  if (scene == E_SceneType::FIELD) return FieldHero();
  if (scene == E_SceneType::PRIVATELOBBY && Lobby::instance) return Lobby::instance->GetPCController();
  return {};
}

bool IsLocalHero(const Collider& collider) {
  const auto hero = LocalHero();
  // The collider has to be on the hero's own object, since the objects themselves are compared.
  // One on a child object doesn't count.
  return hero && &hero->Object() == &collider.Object() && collider.Object().tag == "Player";
}

// Returns 0 outside towns.
std::int32_t ClassOf(const Component& hero) {
  const auto* townHero = dynamic_cast<const WorldMap_PC_LobbyController*>(&hero);
  return townHero ? townHero->characterID : 0;
}

// Returns true if the quest is marked above the NPC's head. Only quests that ask for a visit are.
bool IsAnnounced(const QuestInfo* quest) {
  // A quest without a table row can't be judged by its kind, so it counts as announced.
  if (!quest || !quest->QuestMMO) return true;
  const auto kind = static_cast<QuestTitleType>(quest->QuestMMO->questType);
  return kind == QuestTitleType::AMITY || kind == QuestTitleType::MEET;
}

// Answers the hook from the two static members that SetNPCReaction keeps up to date. Only the
// smith and the boss guide count; a shopkeeper nearby doesn't make it true.
const DefineHook townsman(IsTownsmanNear,
                          [] { return NPC_LobbyController::smith || NPC_LobbyController::bossGuide; });

} // namespace

void NPC_LobbyController::OnCreate() {
  // All three lookups may come back empty. The methods below test them, so an NPC without a
  // collider or a mark simply lacks that part.
  reactionCollider = Object().Get<SphereCollider>();
  questMarkT = Object().Find("QuestMark");
  if (questMarkT) questMark = questMarkT->Get<NPC_LobbyQuestMark>();
}

void NPC_LobbyController::OnStart() {
  if (const auto bones = Object().Find("root_bone")) bones->SetActive(false);
}

void NPC_LobbyController::SetData_ID(std::int32_t id) {
  npcID = id;
  if (questMark) questMark->SetData_ID(id);
}

void NPC_LobbyController::SetData_Label(float dialogRadius, const std::string& name,
                                        const std::string& title) {
  // The radius goes into the collider first because SetData_Mark, OnPhysicsStep and
  // IsInColliderBound read it from there.
  if (reactionCollider) {
    reactionCollider->radius = dialogRadius;
    reactionCollider->trigger = true;
  }
  nickName = name;
  if (const auto plates = GlobalUtil::GetNickNameManager())
    plates->RegisterNPCInfo(npcID, Object(), name, title);
}

void NPC_LobbyController::SetData_Mark(NPC_STATUS status, float markRadius) {
  if (!questMark) return;
  const float dialogRadius = reactionCollider ? reactionCollider->radius : 0;
  // Keeps the mark's sphere from being smaller than the dialogue's. With a dialogue radius of 3, a
  // mark radius of 2 becomes 3.5, while 3 or 5 is used as it is.
  questMark->SetData_Mark(status, markRadius < dialogRadius ? dialogRadius + leastMarkMargin : markRadius);
}

Ref<Mover> NPC_LobbyController::GetLocalPlayerCollider() {
  const auto hero = LocalHero();
  return hero ? hero->Object().GetBelow<Mover>() : nullptr;
}

void NPC_LobbyController::OnPhysicsStep() {
  const auto hero = GetLocalPlayerCollider();
  if (!hero || !reactionCollider) return;
  const float distance = glm::distance(Object().Position(), hero->Object().Position());
  if (!isLocalPlayerInColliderBound) {
    // Without a guide the hero still counts as outside, so the next step tries again. If the flag
    // were set first, TriggerEnter would refuse and the greeting would be lost until the hero left
    // and came back.
    if (distance > reactionCollider->radius || !QuestGuide::instance) return;
    isLocalPlayerInColliderBound = true;
    TriggerEnter(*hero);
  } else if (distance > reactionCollider->radius + leavingMargin) {
    isLocalPlayerInColliderBound = false;
    TriggerExit(*hero);
  }
}

bool NPC_LobbyController::TriggerEnter(const Collider& other) {
  if (!QuestGuide::instance || !IsLocalHero(other)) return false;
  if (const auto poses = Object().Get<NpcAniamatorController>()) poses->SetNear(true);
  // LocalHero can be dereferenced here because IsLocalHero has just found him.
  SetNPCQuestOn(ClassOf(*LocalHero()));
  SetNPCReactionOn();
  return true;
}

bool NPC_LobbyController::TriggerExit(const Collider& other) {
  // Unlike TriggerEnter, this doesn't require the guide, so the offer and the buttons are closed
  // even when the guide is already gone.
  if (!IsLocalHero(other)) return false;
  if (const auto poses = Object().Get<NpcAniamatorController>()) poses->SetNear(false);
  SetNPCQuestOff();
  SetNPCReactionOff();
  return true;
}

bool NPC_LobbyController::IsInColliderBound(const Vec3& position) const {
  if (!reactionCollider) return false;
  const Vec3 offset = glm::abs(position - reactionCollider->Center());
  // The largest offset on one axis decides, which makes this a box test. With a limit of 3, an
  // offset of (2.5, 0, 2.5) is inside, although its length is about 3.5. OnPhysicsStep measures
  // the true distance instead.
  return std::max({offset.x, offset.y, offset.z}) <= reactionCollider->Measures().x;
}

void NPC_LobbyController::SetNPCQuestOn(std::int32_t characterID) {
  const auto guide = QuestGuide::instance;
  if (const auto quest = guide ? guide->NPCPossible_QuestID(npcID) : nullptr)
    OfferQuest(quest, true, characterID);
}

// Leaves the status of the quest mark alone: the hero has only walked away, and the NPC still has
// the quest.
void NPC_LobbyController::SetNPCQuestOff() {
  CommonMethod::CreateEventClosePopupConversation();
  if (QuestGuide::instance) QuestGuide::instance->WithdrawOffer();
}

// QuestGuide must exist; both callers make sure of it. If the hero isn't near, the mark changes
// all the same, but the guide gets null instead of this NPC.
void NPC_LobbyController::OfferQuest(const std::shared_ptr<QuestInfo>& quest, bool near,
                                     std::int32_t characterID) {
  Visible_Mark_New(quest->Complete ? NPC_STATUS::QUEST_REWARD : NPC_STATUS::QUEST_SUGGEST, quest.get());
  QuestGuide::instance->OfferQuest(quest, near ? Ref(*this) : nullptr, characterID);
}

void NPC_LobbyController::UpdateNew_Alarm() {
  const auto hero = LocalHero();
  if (!QuestGuide::instance || !hero) return;
  // Tests the hero's position afresh instead of using isLocalPlayerInColliderBound, so a quest
  // change can be handled between two physics steps.
  if (const auto quest = QuestGuide::instance->NPCPossible_QuestID(npcID))
    return OfferQuest(quest, IsInColliderBound(hero->Object().Position()), ClassOf(*hero));
  // No quest is left for this NPC, so an earlier mark has to go.
  Visible_Mark_New(NPC_STATUS::NONE, nullptr);
  if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::PRIVATELOBBY) Visible_NPCAlarm(false);
}

void NPC_LobbyController::SetNPCReaction(bool near) {
  const Service* service = ServiceOf(npcID);
  if (!service) return;
  if (questMarkT) Visible_NPCReaction(near, service->reaction, questMarkT->Position());
  // Entering stores this NPC and leaving clears the member, which is what the IsTownsmanNear hook
  // reads.
  if (service->nearNPC) *service->nearNPC = near ? Ref(*this) : nullptr;
  AlarmMessageManager& alarms = AlarmMessageManager::instance();
  // Entering ends here. What follows runs only when the hero leaves.
  if (near) return alarms.Start_Alarm(service->alarm, eDialogType::ONLY_TIME);
  alarms.Stop_NPC_Alarm(service->alarm);
  // Stop_NPC_Alarm ignores a shop's alarm, so withdraw it here. That only removes the card. Close the button
  // as well, or it would stay when the hero leaves.
  alarms.Withdraw(service->alarm);
  CommonMethod::CreateEventCloseAnyButtons(ButtonType::All);
}

void NPC_LobbyController::Visible_Mark_New(NPC_STATUS status, const QuestInfo* quest) {
  // A suggested quest that isn't announced changes nothing, so the mark shown before stays. NONE
  // and QUEST_REWARD pass without a look at the quest, which may then be null.
  if (questMark && (status != NPC_STATUS::QUEST_SUGGEST || IsAnnounced(quest)))
    questMark->Visible_Mark(status);
}

void NPC_LobbyController::Visible_NPCAlarm(bool visible) {
  if (questMark) questMark->Visible_NPCAlarm(visible);
}

void NPC_LobbyController::Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& position) {
  if (questMark) questMark->Visible_NPCReaction(visible, reaction, position);
}
