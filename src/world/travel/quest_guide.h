#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"

class NPC_LobbyController;
enum class QuestTitleType : std::int32_t;
enum class eSTATUSPLAYER_AUTOPILOT : std::int32_t;
struct PathGoTo;
struct QuestInfo;

// Options for a request of the quest list.
struct QuestListRequest {
  bool continuesWalk = false; // once the list arrives, the hero walks on to his quest's target
  bool isPrivateLobby = false; // the private lobby has no list, so nothing is sent
};

// How a walk to a quest's target ends.
struct WalkEnd {
  bool keepsQuest = false; // the hero still follows his quest
};

// Interface of the quests for towns and fields.
class QuestGuide : public Component {
 public:
  using Quest = std::shared_ptr<QuestInfo>;

  static inline Ref<QuestGuide> instance;

  // Returns NONE if there is no such quest.
  static QuestTitleType GetQuestTitleType(std::int32_t questID);
  static Quest Followed(); // returns the quest that the hero follows, or null if the tracker doesn't show it

  // The quests of a scene. In a scene without quests, a request does nothing.
  virtual void Reset() = 0; // call this when a scene begins, before its first quest list
  virtual void Init_MMO(int playerLevel, bool rebuild) = 0;
  virtual void Request_QuestInfo(QuestListRequest request = {}) = 0;
  virtual std::int32_t GetCurrent_MainQuestID() const = 0; // -1 for none
  virtual bool IsCompleteQuest(std::int32_t questID) const = 0;
  virtual QuestTitleType FollowedType() const = 0; // kind of the quest that the hero follows
  virtual const std::vector<Quest>& TrackedQuests() const = 0;

  // The hero's walks to a quest's target.
  virtual void Call_PathFind_Auto(std::int32_t questID) = 0;
  virtual bool Call_PathFind(const PathGoTo& goal) = 0; // returns true if the hero sets out
  virtual void Naigation_Stop(eSTATUSPLAYER_AUTOPILOT reason, WalkEnd end = {}) = 0;
  virtual void UnmarkFollowed() = 0; // removes the mark of the quest that the hero follows
  // Makes the hero follow that quest again, unless he follows one whose monsters are here. Returns false if
  // he doesn't follow it now.
  virtual bool FollowAgain(std::int32_t questID) = 0;
  // The player sends the hero elsewhere: to a place on the map, by a ticket or to a friend.
  virtual void NoteSentElsewhere() = 0;
  // Asks the player whether to pay a ticket for a warp to the quest's target.
  virtual void OfferDirectMove(std::int32_t questID, int secondsShown) = 0;

  // Warps and portals. With these functions, the hero continues his walk in the next scene.
  // `huntsOn`: the warp leads back to the hunt, although the quest is done.
  virtual void SetQuestWarpAfter_AutoStart(bool start, std::int32_t questID, bool huntsOn = false) = 0;
  virtual void FuncQuestWarpAfter_AutoStart(bool warp) = 0;
  virtual void FuncPortalEnterAfter_AutoStart() = 0;
  virtual void SetWarpEnterAfter_AutoStart(bool start) = 0;
  virtual bool GetWarpEnterAfter_AutoStart() const = 0;

  // The NPC beside the hero.
  virtual Quest NPCPossible_QuestID(
      std::int32_t npcID) = 0; // quest that the NPC gives or rewards now, or null
  virtual void UpdateFirstNPC_Alarm() = 0;
  // Announces the quest. `npc` is null if the hero isn't beside the NPC.
  virtual void OfferQuest(const Quest& quest, Ref<NPC_LobbyController> npc, std::int32_t heroClass) = 0;
  virtual void WithdrawOffer() = 0;
  virtual void TalkOnArrival() = 0;

  // Shows or removes a finger at the button that the quest teaches.
  virtual void Exception_ShowGuideUI(bool value, std::int32_t questId) = 0;
  virtual void CloseQuestWindow() = 0;
  // Returns true if a quest's window or the journal is open. The quest's window may close while the journal
  // below it stays open.
  virtual bool IsQuestWindowOpen() const = 0;
};
