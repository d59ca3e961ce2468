#include "features/quest/windows/ui_quest_category.h"

#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_display.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_category_slot.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/shortcuts.h"

COMPONENT(UI_QuestCategory_Depth0);
COMPONENT(UI_QuestCategory_Depth1);
COMPONENT(UI_QuestCategory_Depth2);
COMPONENT(UI_QuestCategory);

using Journal = UI_QuestCategory;
using Row = Journal::Row;

namespace {

enum Depth { tab = 1, group, entry };

std::vector<Row> RowsWhere(const auto& isMeant) {
  std::vector<Row> rows;
  std::ranges::copy_if(TableManager::instance->tableDataQuestCategory.GetDatas(), std::back_inserter(rows),
                       isMeant);
  return rows;
}

Row FirstWhere(const auto& isMeant) {
  const std::vector<Row> rows = RowsWhere(isMeant);
  return rows.empty() ? nullptr : rows.front();
}

// Each tab has one kind of quests. Returns the quest of that kind in the tracker, or else the first of all.
std::int32_t CurrentQuestOf(std::int32_t tab) {
  constexpr std::int32_t idsOfTab = 10000;
  const QuestRepeatType kind{tab / idsOfTab + 1};
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (const auto quest = tracker ? tracker->FindQuest_Type(kind) : nullptr) return quest->QuestID;
  return QuestGuideManager::instance ? QuestGuideManager::instance->GetFirstQuestID_QuestType(kind) : 0;
}

} // namespace

void QuestCategoryNode::Describe(Kind<QuestCategoryNode>& kind) {
  kind.Widget("lbl_text", &QuestCategoryNode::lbl_text);
  kind.Widget("spt_on", &QuestCategoryNode::spt_on);
}

void QuestCategoryNode::Show(Row row, bool isSelected) {
  categoryInfo = row;
  lbl_text->SetText(CommonMethod::GetQuestLocalText(row->localize_name));
  lbl_text->color = isSelected ? FromRgb(255, 255, 255) : FromRgb(200, 200, 200);
  spt_on->SetActive(isSelected);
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
  kind.Widget("ChildList", &UI_QuestCategory_Depth1::obj_child);
  kind.Operation("OnClicked_Select", &UI_QuestCategory_Depth1::OnClicked_Select);
}

void UI_QuestCategory_Depth1::OnClicked_Select() {
  Journal::instance->Set_SelectDepth1(categoryInfo->group_down);
}

// Marks every entry that lists the same quests as the selected one.
void UI_QuestCategory_Depth1::MakeUI_Depth2(const std::vector<Row>& rows, Row selected) {
  entries.Fill(rows, "Prefabs/OutGame/Quest/QuestCategory_Depth2", *obj_child,
               [selected](UI_QuestCategory_Depth2& node, Row row) {
                 node.Show(row, selected && row->group_idx == selected->group_idx &&
                                    row->group_sub_idx == selected->group_sub_idx);
               });
}

void Journal::Describe(Kind<Journal>& kind) {
  kind.Widget("Depth_0/Grid", &Journal::grid_Depth0);
  kind.Widget("Depth_1/Table", &Journal::uitable_Depth1);
  kind.Widget("Depth_3", &Journal::scroll);
  kind.Widget("Slot", &Journal::slot);
  kind.Widget("Empty", &Journal::obj_empty_depth3);
  kind.Operation("OnClicked_Close", &Journal::OnClicked_Close);
  kind.Operation("OnClicked_Helper", &Journal::OnClicked_Helper);
}

void Journal::OnCreate() {
  instance = *this;
  listSV_Quest.m_ItemList = scroll;
  listSV_Quest.m_Item = slot;
  listSV_Quest.OnGetItemCount = [this] { return static_cast<int>(_list_QuestSlot.size()); };
  listSV_Quest.OnUpdateItem = [this](int index, SceneObject& item) {
    const auto& quest = _list_QuestSlot[static_cast<std::size_t>(index)];
    item.Get<UI_QuestCategory_Slot>()->initUI(
        quest, quest->QuestID == SelectQuestInfo && SelectQuestInfo != CurrentQuestInfo);
  };
  listSV_Quest.Init();
}

// Draws the journal again, because a window on top of it may have changed the quests.
void Journal::OnEnable() {
  if (IsQuestCategory_PopUp) Draw();
}

void Journal::SetVisible(bool visible) {
  IsQuestCategory_PopUp = visible;
  Object().SetActive(visible);
  if (!visible) return RestartChat();
  StopChat();
  backEntry.Open(UI_POPUP_STATE::QUEST_CATEGORY_POPUP, {this, &Journal::CloseEvent});
  if (select_depth2) return Draw();
  Set_SelectDepth0(select_depth0);
}

void Journal::CloseEvent() {
  SetVisible(false);
  Object().Destroy();
}

void Journal::OnClicked_Helper() {
  CommonMethod::CallHelper(HelperType::QUESTLIST);
}

void Journal::FocusQuestSlotSetting(std::int32_t id) {
  const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(id);
  const Row found = quest ? FirstWhere([quest](Row row) {
    return row->group_idx == quest->category_GroupID && row->group_sub_idx == quest->category_Group_SubID;
  })
                          : nullptr;
  if (!found) return;
  const Row above = FirstWhere([found](Row row) { return row->group_down == found->group_upper; });
  select_depth0 = above ? above->group_upper : found->group_down;
  select_depth1 = found->group_upper;
  select_depth2 = found;
  SelectQuestInfo = id;
  CurrentQuestInfo = CurrentQuestOf(select_depth0);
}

void Journal::Set_SelectDepth0(std::int32_t tab) {
  select_depth0 = tab;
  select_depth1 = SelectQuestInfo = 0;
  select_depth2 = nullptr;
  FocusQuestSlotSetting(CurrentQuestOf(tab));
  Draw();
}

void Journal::Set_SelectDepth1(std::int32_t group) {
  select_depth1 = group;
  select_depth2 = nullptr;
  Draw();
}

void Journal::Set_SelectDepth2(Row entry) {
  select_depth1 = entry->group_upper;
  select_depth2 = entry;
  Draw();
}

void Journal::Draw() {
  tabs.Fill(
      RowsWhere([](Row row) { return row->depthUI == Depth::tab; }),
      "Prefabs/OutGame/Quest/QuestCategory_Depth0", *grid_Depth0,
      [this](UI_QuestCategory_Depth0& node, Row row) { node.Show(row, row->group_down == select_depth0); });
  MakeUI_Depth1();
  MakeUI_Depth3();
}

void Journal::MakeUI_Depth1() {
  const auto isHere = [this](Row row) {
    return row->depthUI == Depth::group && row->group_upper == select_depth0;
  };
  groups.Fill(RowsWhere(isHere), "Prefabs/OutGame/Quest/QuestCategory_Depth1", *uitable_Depth1,
              [this](UI_QuestCategory_Depth1& node, Row group) {
                node.Show(group, group->group_down == select_depth1);
                node.MakeUI_Depth2(
                    RowsWhere([group](Row row) { return row->group_upper == group->group_down; }),
                    select_depth2);
              });
}

void Journal::MakeUI_Depth3() {
  constexpr std::ptrdiff_t firstToScrollTo = 4;
  _list_QuestSlot.clear();
  const auto guide = QuestGuideManager::instance;
  if (select_depth2 && guide) {
    for (const std::int32_t id :
         guide->Find_QuestGategory(select_depth2->group_idx, select_depth2->group_sub_idx)) {
      if (const auto node = guide->FindQuest_ID(id)) _list_QuestSlot.push_back(node->_qinfo);
    }
  }
  obj_empty_depth3->SetActive(_list_QuestSlot.empty());
  listSV_Quest.Reset();
  const auto shown = std::ranges::find(_list_QuestSlot, SelectQuestInfo, &QuestInfo::QuestID);
  const std::ptrdiff_t place = shown - _list_QuestSlot.begin();
  if (shown != _list_QuestSlot.end() && place >= firstToScrollTo)
    listSV_Quest.SetFocus(static_cast<int>(place), place + 1 == std::ssize(_list_QuestSlot));
}
