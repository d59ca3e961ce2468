/*
 * Draws the quest journal as a tree of tabs, groups and entries, together with the quests of the
 * chosen entry. A tap on a node calls one of the Set_SelectDepth methods of the open journal,
 * which changes the selection and draws everything again from the category table. Table rows are
 * linked by number: a child's group_upper equals its parent's group_down. FocusQuestSlotSetting
 * follows these links from a quest up to its tab. It changes the selection without drawing, so
 * SetVisible or Draw has to follow.
 */
#include "features/quest/windows/ui_quest_category.h"

#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_category_slot.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/shortcuts.h"

COMPONENT(UI_QuestCategory_Depth0);
COMPONENT(UI_QuestCategory_Depth1);
COMPONENT(UI_QuestCategory_Depth2);
COMPONENT(UI_QuestCategory);

using Journal = UI_QuestCategory;
using Row = Journal::Row;

namespace {

// Compared with depthUI of the category rows: 1 is a tab, 2 a group.
enum Depth { tab = 1, group, entry };

std::vector<Row> RowsWhere(const auto& isMeant) {
  std::vector<Row> rows;
  std::ranges::copy_if(TableManager::instance->tableDataQuestCategory.GetDatas(), std::back_inserter(rows),
                       isMeant);
  return rows;
}

// Null if no row matches, so callers must check the result.
Row FirstWhere(const auto& isMeant) {
  const std::vector<Row> rows = RowsWhere(isMeant);
  return rows.empty() ? nullptr : rows.front();
}

// Each tab has one kind of quests. Returns the quest of that kind in the tracker, or else the first of all.
std::int32_t CurrentQuestOf(std::int32_t tab) {
  constexpr std::int32_t idsOfTab = 10000;
  // Turns the number of a tab into a kind of quest: 10000 / 10000 + 1 gives 2, and 20000 gives 3.
  const QuestRepeatType kind{tab / idsOfTab + 1};
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (const auto quest = tracker ? tracker->FindQuest_Type(kind) : nullptr) return quest->QuestID;
  return QuestGuideManager::instance ? QuestGuideManager::instance->GetFirstQuestID_QuestType(kind) : 0;
}

} // namespace

void QuestCategoryNode::Describe(Kind<QuestCategoryNode>& kind) {
  kind.Widget("lbl_text", &QuestCategoryNode::textLabel);
  kind.Widget("spt_on", &QuestCategoryNode::onSprite);
}

void QuestCategoryNode::Show(Row row, bool isSelected) {
  categoryInfo = row;
  textLabel->SetText(CommonMethod::GetQuestLocalText(row->localize_name));
  textLabel->color = isSelected ? FromRgb(255, 255, 255) : FromRgb(200, 200, 200);
  onSprite->SetActive(isSelected);
}

void UI_QuestCategory_Depth0::Describe(Kind<UI_QuestCategory_Depth0>& kind) {
  kind.Extends<QuestCategoryNode>();
  kind.Operation("OnClicked_Select", &UI_QuestCategory_Depth0::OnClicked_Select);
}

void UI_QuestCategory_Depth0::OnClicked_Select() {
  Journal::instance->Set_SelectDepth0(categoryInfo->group_down);
}

void UI_QuestCategory_Depth2::Describe(Kind<UI_QuestCategory_Depth2>& kind) {
  kind.Extends<QuestCategoryNode>();
  kind.Operation("OnClicked_Slot", &UI_QuestCategory_Depth2::OnClicked_Slot);
}

void UI_QuestCategory_Depth2::OnClicked_Slot() {
  Journal::instance->Set_SelectDepth2(categoryInfo);
}

void UI_QuestCategory_Depth1::Describe(Kind<UI_QuestCategory_Depth1>& kind) {
  kind.Extends<QuestCategoryNode>();
  kind.Widget("ChildList", &UI_QuestCategory_Depth1::childObject);
  kind.Operation("OnClicked_Select", &UI_QuestCategory_Depth1::OnClicked_Select);
}

void UI_QuestCategory_Depth1::OnClicked_Select() {
  Journal::instance->Set_SelectDepth1(categoryInfo->group_down);
}

// Marks every entry that lists the same quests as the selected one.
void UI_QuestCategory_Depth1::MakeUI_Depth2(const std::vector<Row>& rows, Row selected) {
  entries.Fill(rows, "Prefabs/OutGame/Quest/QuestCategory_Depth2", *childObject,
               [selected](UI_QuestCategory_Depth2& node, Row row) {
                 // With nothing selected, `selected` is null and no entry is marked.
                 node.Show(row, selected && row->group_idx == selected->group_idx &&
                                    row->group_sub_idx == selected->group_sub_idx);
               });
}

void Journal::Describe(Kind<Journal>& kind) {
  kind.Widget("Depth_0/Grid", &Journal::gridDepth0);
  kind.Widget("Depth_1/Table", &Journal::groupTable);
  kind.Widget("Depth_3", &Journal::scroll);
  kind.Widget("Slot", &Journal::slot);
  kind.Widget("Empty", &Journal::emptyDepth3Object);
  kind.Operation("OnClicked_Close", &Journal::OnClicked_Close);
  kind.Operation("OnClicked_Helper", &Journal::OnClicked_Helper);
}

void Journal::OnCreate() {
  instance = *this;
  questList.m_ItemList = scroll;
  questList.m_Item = slot;
  questList.OnGetItemCount = [this] { return static_cast<int>(quests.size()); };
  questList.OnUpdateItem = [this](int index, SceneObject& item) {
    const auto& quest = quests[static_cast<std::size_t>(index)];
    // The mark is for a quest that differs from the one the hero follows. If the journal opens at
    // the followed quest, both ids are equal and no slot is marked.
    item.Get<UI_QuestCategory_Slot>()->initUI(
        quest, quest->QuestID == selectedQuestId && selectedQuestId != currentQuestId);
  };
  questList.Init();
}

// Draws the journal again, because a window on top of it may have changed the quests.
void Journal::OnEnable() {
  // The flag keeps the journal from drawing itself when it is enabled before SetVisible has opened
  // it.
  if (IsQuestCategory_PopUp) Draw();
}

void Journal::SetVisible(bool visible) {
  IsQuestCategory_PopUp = visible;
  Object().SetActive(visible);
  if (!visible) return HideChat(false);
  HideChat(true);
  backEntry.Open(UI_POPUP_STATE::QUEST_CATEGORY_POPUP, {this, &Journal::CloseEvent});
  // Keeps an entry that FocusQuestSlotSetting chose before the window opened. Without one, the tab
  // picks its own quest, at first tab 10000.
  if (selectedDepth2) return Draw();
  Set_SelectDepth0(selectedDepth0);
}

// Runs as the handler given to backEntry. SetVisible clears the open flag and undoes HideChat
// before the object is destroyed.
void Journal::CloseEvent() {
  SetVisible(false);
  Object().Destroy();
}

void Journal::OnClicked_Helper() {
  CommonMethod::CallHelper(HelperType::QUESTLIST);
}

// Finds the entry by the quest's two category numbers, then the group above it, then the tab. For
// example, an entry with group_upper 10100 belongs to the group with group_down 10100; if that
// group has group_upper 10000, the tab is 10000. An unknown quest, or one without an entry, leaves
// the selection as it was.
void Journal::FocusQuestSlotSetting(std::int32_t id) {
  const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(id);
  const Row found = quest ? FirstWhere([quest](Row row) {
    return row->group_idx == quest->category_GroupID && row->group_sub_idx == quest->category_Group_SubID;
  })
                          : nullptr;
  if (!found) return;
  const Row above = FirstWhere([found](Row row) { return row->group_down == found->group_upper; });
  // If no row stands above the found one, it is taken as the top itself, and its own group_down
  // names the tab.
  selectedDepth0 = above ? above->group_upper : found->group_down;
  selectedDepth1 = found->group_upper;
  selectedDepth2 = found;
  selectedQuestId = id;
  currentQuestId = CurrentQuestOf(selectedDepth0);
}

void Journal::Set_SelectDepth0(std::int32_t tab) {
  selectedDepth0 = tab;
  // Clear the old choice first, because FocusQuestSlotSetting changes nothing when it finds no
  // quest. The new tab then shows no chosen entry and an empty list, not the entry of the previous
  // tab.
  selectedDepth1 = selectedQuestId = 0;
  selectedDepth2 = nullptr;
  FocusQuestSlotSetting(CurrentQuestOf(tab));
  Draw();
}

void Journal::Set_SelectDepth1(std::int32_t group) {
  selectedDepth1 = group;
  // The entry may belong to another group, so it is dropped, and the quest list stays empty until
  // an entry is chosen.
  selectedDepth2 = nullptr;
  Draw();
}

void Journal::Set_SelectDepth2(Row entry) {
  // The group is taken from the entry, because ShowGroups fills the entries of every group in the
  // tab, not just those of the selected one.
  selectedDepth1 = entry->group_upper;
  selectedDepth2 = entry;
  Draw();
}

void Journal::Draw() {
  tabs.Fill(
      RowsWhere([](Row row) { return row->depthUI == Depth::tab; }),
      "Prefabs/OutGame/Quest/QuestCategory_Depth0", *gridDepth0,
      [this](UI_QuestCategory_Depth0& node, Row row) { node.Show(row, row->group_down == selectedDepth0); });
  ShowGroups();
  ShowQuests();
}

void Journal::ShowGroups() {
  const auto isHere = [this](Row row) {
    return row->depthUI == Depth::group && row->group_upper == selectedDepth0;
  };
  groups.Fill(RowsWhere(isHere), "Prefabs/OutGame/Quest/QuestCategory_Depth1", *groupTable,
              [this](UI_QuestCategory_Depth1& node, Row group) {
                node.Show(group, group->group_down == selectedDepth1);
                node.MakeUI_Depth2(
                    RowsWhere([group](Row row) { return row->group_upper == group->group_down; }),
                    selectedDepth2);
              });
}

void Journal::ShowQuests() {
  constexpr std::ptrdiff_t firstToScrollTo = 4;
  quests.clear();
  const auto guide = QuestGuideManager::instance;
  if (selectedDepth2 && guide) {
    for (const std::int32_t id :
         guide->Find_QuestGategory(selectedDepth2->group_idx, selectedDepth2->group_sub_idx)) {
      // Ids that the manager has no node for are left out, so the list can be shorter than the
      // category.
      if (const auto node = guide->FindQuest_ID(id)) quests.push_back(node->_qinfo);
    }
  }
  emptyDepth3Object->SetActive(quests.empty());
  // Must come after `quests` is filled, since the list's callbacks read the count and the items
  // from it.
  questList.Reset();
  const auto shown = std::ranges::find(quests, selectedQuestId, &QuestInfo::QuestID);
  const std::ptrdiff_t place = shown - quests.begin();
  // The first four places need no scrolling: place 3 leaves the list alone, place 4 moves it. The
  // second argument is true for the last quest, such as place 6 of 7.
  if (shown != quests.end() && place >= firstToScrollTo)
    questList.SetFocus(static_cast<int>(place), place + 1 == std::ssize(quests));
}
