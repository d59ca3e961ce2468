#pragma once
#include "engine/base/color.h"
#include "engine/scene/kind.h"

class Label;
class Sprite;
enum class eQuestRank : std::int32_t;
struct QuestInfo;

// Returns the colour of a title, by the kind of its quest or mission.
Color QuestTitleColor(std::size_t kind);
// Returns true if the quest's reward depends on its grade, as with hunts.
bool IsGraded(const QuestInfo& quest);
// Returns the count to show. It is full once the required talk has been held or the reward received. If the
// quest asks for a level, a higher level doesn't count.
int DoneCount(const QuestInfo& quest);
// Returns the name of the NPC to whom the quest is handed in, or a text that it is handed in on the spot.
std::string ReceiverOf(const QuestInfo& quest);
// Shows the grade on the badge.
void ShowGrade(Sprite& badge, eQuestRank rank);

// The part that both quest windows share: the task, its progress, the NPC and the place. Include
// Prefabs/World/QuestSheet.
class QuestSheet : public Component {
 public:
  static void Describe(Kind<QuestSheet>& kind);

  void Show(const QuestInfo& quest);

 private:
  Ref<Label> questTitleLabel, titleLabel, descriptionLabel, npcLabel, placeLabel;
  Ref<SceneObject> statusProgressObject, statusCompleteObject;
};
