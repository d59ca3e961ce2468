#pragma once
#include <memory>
#include <vector>

#include "ui/hub/back_entry.h"
#include "ui/lists/cui_list_view.h"
#include "ui/lists/row_pool.h"

template <class T>
class Kind;
class Label;
struct QuestInfo;
struct TableDataQuestCategory;
struct TableDataQuestMMO;

// A node of the journal's tree: a tab, a group or, within that, an entry.
class QuestCategoryNode : public Component {
 public:
  using Row = const TableDataQuestCategory*;

  static void Describe(Kind<QuestCategoryNode>& kind);
  void Show(Row row, bool isSelected);

 protected:
  Row categoryInfo = nullptr;

 private:
  Ref<Label> textLabel;
  Ref<SceneObject> onSprite;
};

class UI_QuestCategory_Depth0 : public QuestCategoryNode {
 public:
  static void Describe(Kind<UI_QuestCategory_Depth0>& kind);
  void OnClicked_Select();
};

class UI_QuestCategory_Depth2 : public QuestCategoryNode {
 public:
  static void Describe(Kind<UI_QuestCategory_Depth2>& kind);
  void OnClicked_Slot();
};

class UI_QuestCategory_Depth1 : public QuestCategoryNode {
 public:
  static void Describe(Kind<UI_QuestCategory_Depth1>& kind);
  void OnClicked_Select();
  void MakeUI_Depth2(const std::vector<Row>& entries, Row selected);

 private:
  Ref<SceneObject> childObject;
  RowPool<UI_QuestCategory_Depth2> entries;
};

// The journal: all main quests by their kinds. It opens at the quest that the hero follows, or at the one
// that the caller names.
class UI_QuestCategory : public Component {
 public:
  using Row = QuestCategoryNode::Row;

  static inline Ref<UI_QuestCategory> instance;

  static void Describe(Kind<UI_QuestCategory>& kind);
  void OnCreate() override;
  void OnEnable() override;

  void FocusQuestSlotSetting(std::int32_t id);
  void SetVisible(bool visible);
  void Refresh() { questList.RefreshOnly(); } // call this when the quests have changed
  void Set_SelectDepth0(std::int32_t tab);
  void Set_SelectDepth1(std::int32_t group);
  void Set_SelectDepth2(Row entry);
  void OnClicked_Close() { backEntry.Close(); }
  void OnClicked_Helper();

  bool IsQuestCategory_PopUp = false; // true while the window is open

 private:
  void Draw();
  void ShowGroups();
  void ShowQuests();
  void CloseEvent();

  Ref<SceneObject> gridDepth0, groupTable, scroll, slot, emptyDepth3Object;
  RowPool<UI_QuestCategory_Depth0> tabs;
  RowPool<UI_QuestCategory_Depth1> groups;
  CUIListView questList;
  std::vector<std::shared_ptr<QuestInfo>> quests;
  std::int32_t selectedDepth0 = 10000, selectedDepth1 = 0;
  Row selectedDepth2 = nullptr;
  // Id of the quest to show, and of the quest that the hero follows.
  std::int32_t selectedQuestId = 0, currentQuestId = 0;
  BackEntry backEntry;
};
