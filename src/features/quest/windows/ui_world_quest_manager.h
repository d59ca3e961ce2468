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

// The tracker: the quests that the player can follow now, in the quest tab of the party's box. It shows what
// QuestGuideManager tells it, one of each chain.
class UI_WorldQuest_Manager : public Component {
 public:
  using Quest = std::shared_ptr<QuestInfo>;

  static inline Ref<UI_WorldQuest_Manager> instance;

  static void Describe(Kind<UI_WorldQuest_Manager>& kind);
  void OnCreate() override { instance = *this; }
  void Enable_SceneChange();
  void Visible(bool bVisible); // with its tab

  void SetQuestData_MMO(std::vector<Quest> quests);
  void BringIntoView(std::int32_t questId);
  void RemoveQuest(std::int32_t questId);
  void ResetQuestAll();

  // Of those that it shows: none, 0 or -1 for what isn't there.
  Quest FindQuest_ID(std::int32_t questId) const;
  Quest FindQuest_Type(QuestRepeatType type) const;
  int OnGetQuest_Count(QuestType type) const;
  QuestTitleType SelectQuestType() const; // of the one that the hero follows
  std::int32_t GetID_ProgressMainQuest() const;
  bool IsLinkNPC(std::int32_t npcID) const;

  void Set_SlotFX(std::int32_t questID); // the hero follows it
  void Reset_SlotFX(); // he no longer follows any
  void Complete_SlotFX(std::int32_t questID);

  // Taps by code, which also reach rows that the view doesn't hold just now.
  void ExecuteQuestSlot(std::int32_t questID); // to go back to who asked for it
  bool Exception_QuestSlot_Click(std::int32_t questID); // as the player does
  Ref<UI_WorldQuest_Slot> RowOf(std::int32_t questID) const;

  std::vector<Quest> listQuestInfo;

 private:
  void InitScrollView();
  bool ShowsAll(const std::vector<Quest>& quests) const;

  Ref<SceneObject> scroll, row;
  CUIListView listView;
  bool isInitListView = false;
};
