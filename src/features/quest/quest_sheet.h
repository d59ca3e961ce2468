#pragma once
#include "engine/base/color.h"
#include "engine/scene/kind.h"

class Label;
class Sprite;
enum class eQuestRank : std::int32_t;
struct QuestInfo;

// Of a title, by the kind of its quest or mission.
Color QuestTitleColor(std::size_t kind);
// Hunts are paid by their grade.
bool IsGraded(const QuestInfo& quest);
// How much of it is done: all, once the talk that it asks for has been held. A level counts no further than
// it has to.
int DoneCount(const QuestInfo& quest);
// The name of whom it is handed in to, or that it is on the spot.
std::string ReceiverOf(const QuestInfo& quest);
// The badge of that grade.
void ShowGrade(Sprite& badge, eQuestRank rank);

// What both windows of a quest say of it: what is to be done, how much of it is, for whom and where. Include
// Prefabs/World/QuestSheet.
class QuestSheet : public Component {
 public:
  static void Describe(Kind<QuestSheet>& kind);

  void Show(const QuestInfo& quest);

 private:
  Ref<Label> lbl_title_quest, lbl_title, lbl_description, lbl_npc, lbl_place;
  Ref<SceneObject> obj_status_progress, obj_status_complete;
};
