#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "ui/lists/cui_list_view.h"

template <class T>
class Kind;
class UI_WorldQuest_Slot;
enum class QuestRepeatType : std::int32_t;
enum class QuestTitleType : std::int32_t;
enum class QuestType : std::int32_t;
struct QuestInfo;

// The tracker: the quests that the player can follow now, one of each chain. It lies in the quest tab of the
// party's box, and gets its quests from QuestGuideManager.
class UI_WorldQuest_Manager : public Component {
 public:
  using Quest = std::shared_ptr<QuestInfo>;

  static inline Ref<UI_WorldQuest_Manager> instance;

  static void Describe(Kind<UI_WorldQuest_Manager>& kind);
  void OnCreate() override { instance = *this; }
  void Enable_SceneChange();
  void Visible(bool bVisible); // call this when its tab is chosen or left

  void SetQuestData_MMO(std::vector<Quest> quests);
  void BringIntoView(std::int32_t questId);
  void RemoveQuest(std::int32_t questId);
  void ResetQuestAll();

  // `FindQuest_ID` and the next functions search the quests in the tracker. They return null, 0 or -1 if
  // there is no such quest.
  Quest FindQuest_ID(std::int32_t questId) const;
  Quest FindQuest_Type(QuestRepeatType type) const;
  int OnGetQuest_Count(QuestType type) const;
  QuestTitleType SelectQuestType() const; // kind of the quest that the hero follows
  std::int32_t GetID_ProgressMainQuest() const;
  bool IsLinkNPC(std::int32_t npcID) const;

  // Change the hero's goal. The row of the quest that he follows marks itself.
  void Set_SlotFX(std::int32_t questID); // nothing calls this
  void Reset_SlotFX();
  void Complete_SlotFX(std::int32_t questID);

  // `ExecuteQuestSlot` and `Exception_QuestSlot_Click` also work for rows that are scrolled out of view.
  void ExecuteQuestSlot(std::int32_t questID); // sends the hero back to the NPC
  bool Exception_QuestSlot_Click(std::int32_t questID); // does the same as a tap by the player
  Ref<UI_WorldQuest_Slot> RowOf(std::int32_t questID) const;

  std::vector<Quest> listQuestInfo;

 private:
  void InitScrollView();
  bool ShowsAll(const std::vector<Quest>& quests) const;

  Ref<SceneObject> scroll, row;
  CUIListView listView;
  bool isInitListView = false;
};
