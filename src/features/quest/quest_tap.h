#pragma once
#include <memory>

struct QuestInfo;

// A tap on a quest of the tracker is the way to play it: it accepts it, walks the hero to where it leads, and
// there talks, hunts or hands it in. While he follows a quest, it stops him.
struct QuestTap {
  bool autoReturnNPC = false; // he goes back to the NPC by himself
  bool UserForceReturnNPC = false; // the player sends him there, though hunting comes first
  bool UserForceReturnHunt = false; // or back to the hunt
  bool noResponseServer = false; // even while an answer is awaited
};
void TapQuest(const std::shared_ptr<QuestInfo>& quest, const QuestTap& how = {});

// Whether more of what is hunted for it raises its reward, and the player wants that.
bool MayHuntOn(const QuestInfo& quest);
void GoBackToHunt(const std::shared_ptr<QuestInfo>& quest);
