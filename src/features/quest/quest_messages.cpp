// Handlers of the server's messages about quests.
#include "features/quest/quest_guide_manager.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "world/messages/receivers.h"

namespace {

using enum WorldMap_SM_Protocol;
using Guide = QuestGuideManager;

// Ends a scroll's quest on the server's notice. A notice that isn't about a scroll, or whose quest
// isn't in an open chain, is dropped.
void CompleteScroll(const Receive_Quest_Complete_Notify& notice) {
  const auto guide = Guide::instance;
  const auto id = static_cast<std::int32_t>(notice.CompleteQuestID);
  if (notice.IsScrollType != 0 && guide && guide->IsContainQuest(id)) guide->Reward_Quest(id);
}

// The other messages go straight to a method of the guide, but the completion notice needs the
// checks in CompleteScroll first.
void Add(PacketHandlers& handlers) {
  Forward(handlers, SM_QUEST_INFO, &Guide::ReveivedQuest_Set);
  Forward(handlers, SM_QUEST_PROGRESS, &Guide::ReveivedQuest_Progress);
  Forward(handlers, SM_QUEST_COMPLETE, &Guide::Received_QuestComplete);
  Forward(handlers, SM_QUEST_GRADE_CHANGE, &Guide::Received_GradeChange);
  Forward(handlers, SM_QUEST_GIVEUP, &Guide::Received_QuestScroll_GiveUp);
  handlers.On<Receive_Quest_Complete_Notify>({SM_QUEST_COMPLETE_NOTIFY}, CompleteScroll);
}

// Nothing here calls Add directly; this constant hands it over when it is constructed.
const PacketFamily quests(PacketFamily::TownAndField, Add);

} // namespace
