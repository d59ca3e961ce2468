/*
 * Keeps the quests that the tracker shows in `listQuestInfo` and draws them through a list view
 * whose callbacks read that list by index. Code that changes the list must therefore refresh the
 * view afterwards, as the methods here do. The view is built once, when the tracker is first shown
 * or first gets any quests, whichever comes first. The searches read the same list, so they know
 * only what the tracker holds now, and a quest's row is found by its position there.
 */
#include "features/quest/windows/ui_world_quest_manager.h"

#include "core/global_util.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_world_quest_slot.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_WorldQuest_Manager);

using Tracker = UI_WorldQuest_Manager;

namespace {

// Such rows stay only in the private lobby, and RemoveQuest drops them along with the quest it
// removes.
bool IsPlaceholder(const Tracker::Quest& quest) {
  return quest->eSlotScroll == eQuestSlot_Scroll::REGISTER;
}

bool Has(const std::vector<Tracker::Quest>& quests, std::int32_t id) {
  return std::ranges::count(quests, id, &QuestInfo::QuestID) > 0;
}

// The hook can run while there is no tracker, hence the check of `instance`.
const DefineHook scene(AdaptQuestTracker, [] {
  if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->Enable_SceneChange();
});

} // namespace

void Tracker::Describe(Kind<Tracker>& kind) {
  kind.Widget("ScrollView", &Tracker::scroll);
  kind.Widget("Row", &Tracker::row);
}

void Tracker::InitScrollView() {
  listView.m_ItemList = scroll;
  listView.m_Item = row;
  // Both callbacks look at the list when they are called, so after a change a refresh is enough
  // and Init need not run again.
  listView.OnGetItemCount = [this] { return static_cast<int>(listQuestInfo.size()); };
  listView.OnUpdateItem = [this](int index, SceneObject& item) {
    item.Get<UI_WorldQuest_Slot>()->SetSlotData(listQuestInfo[static_cast<std::size_t>(index)]);
  };
  listView.Init(true);
  isInitListView = true;
}

void Tracker::Visible(bool bVisible) {
  Object().SetActive(bVisible);
  if (bVisible && !isInitListView) InitScrollView();
}

void Tracker::Enable_SceneChange() {
  using Scene = E_SceneType;
  using Field = E_FIELDSCENE_SUBTYPE;
  // The tracker is hidden in these scenes whatever the field is. In other scenes, only the MINE
  // and PVP fields hide it.
  constexpr std::array without{Scene::GUILDLOBBY, Scene::DUNGEON, Scene::GUILD};
  const Field field = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
  Visible(field != Field::MINE && field != Field::PVP &&
          std::ranges::count(without, GlobalUtil::GetApplicationLoaded_SceneType()) == 0);
}

// Shows these quests. The rows keep their order if all of the quests are in the tracker already.
void Tracker::SetQuestData_MMO(std::vector<Quest> quests) {
  if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::PRIVATELOBBY)
    std::erase_if(quests, IsPlaceholder);
  if (quests.empty()) return ResetQuestAll();
  // Must be worked out before the list changes. An empty tracker never keeps its order here,
  // because `quests` has at least one entry by now.
  const bool keepsOrder = ShowsAll(quests);
  if (keepsOrder) {
    // Only drops what is gone. With 5, 7, 9 shown, the new list 9, 5 leaves 5, 9 in the old order,
    // while 9, 5, 11 replaces everything because 11 is new. The QuestInfo objects already held
    // stay in use, not those passed in.
    std::erase_if(listQuestInfo, [&quests](const Quest& shown) { return !Has(quests, shown->QuestID); });
  } else {
    listQuestInfo = std::move(quests);
  }
  if (!isInitListView) return InitScrollView();
  listView.Refresh();
  if (!keepsOrder) return;
  // Scrolls to the first quest whose count is full, but only if the rows kept their order. A
  // replaced list is not scrolled here.
  const auto full = std::ranges::find_if(listQuestInfo, &QuestInfo::bFullCount);
  if (full != listQuestInfo.end()) listView.SetFocus(static_cast<int>(full - listQuestInfo.begin()), false);
}

bool Tracker::ShowsAll(const std::vector<Quest>& quests) const {
  return std::ranges::all_of(quests,
                             [this](const Quest& quest) { return Has(listQuestInfo, quest->QuestID); });
}

void Tracker::BringIntoView(std::int32_t questId) {
  const auto found = std::ranges::find(listQuestInfo, questId, &QuestInfo::QuestID);
  if (found != listQuestInfo.end()) listView.SetFocus(static_cast<int>(found - listQuestInfo.begin()), false);
}

void Tracker::RemoveQuest(std::int32_t questId) {
  std::erase_if(listQuestInfo,
                [questId](const Quest& shown) { return shown->QuestID == questId || IsPlaceholder(shown); });
  listView.Refresh();
}

void Tracker::ResetQuestAll() {
  listQuestInfo.clear();
  listView.Refresh();
}

Tracker::Quest Tracker::FindQuest_ID(std::int32_t questId) const {
  const auto found = std::ranges::find(listQuestInfo, questId, &QuestInfo::QuestID);
  return found == listQuestInfo.end() ? nullptr : *found;
}

Tracker::Quest Tracker::FindQuest_Type(QuestRepeatType type) const {
  const auto found =
      std::ranges::find(listQuestInfo, type, [](const Quest& quest) { return RepeatTypeOf(*quest); });
  return found == listQuestInfo.end() ? nullptr : *found;
}

int Tracker::OnGetQuest_Count(QuestType type) const {
  return static_cast<int>(std::ranges::count(listQuestInfo, type, &QuestInfo::eQuestType));
}

QuestTitleType Tracker::SelectQuestType() const {
  const auto selected = std::ranges::find_if(listQuestInfo, &QuestInfo::Clicked);
  return selected == listQuestInfo.end() ? QuestTitleType::NONE : TitleTypeOf(**selected);
}

std::int32_t Tracker::GetID_ProgressMainQuest() const {
  const Quest main = FindQuest_Type(QuestRepeatType::MISSION_MAIN);
  return main ? main->QuestID : -1;
}

bool Tracker::IsLinkNPC(std::int32_t npcID) const {
  // Without the check for a positive id, 0 would match a row that has 0 in one of these columns.
  return npcID > 0 && std::ranges::any_of(listQuestInfo, [npcID](const Quest& quest) {
           // A quest with a QuestMMO row is judged by that row alone; the scroll's row counts only
           // if there is none.
           if (const auto* row = quest->QuestMMO)
             return row->npc_end_id == npcID || row->npc_start_id == npcID || row->npcid_condition == npcID;
           return quest->QuestScroll && quest->QuestScroll->npcid_condition == npcID;
         });
}

void Tracker::Set_SlotFX(std::int32_t questID) {
  UserInfo::instance().SetCurrentQuestID(questID);
}

void Tracker::Reset_SlotFX() {
  // Without autopilot, the current quest and the navigation effect stay as they are.
  if (!UserInfo::instance().IsAutoPilot()) return;
  UserInfo::instance().SetCurrentQuestID(-1);
  QuestGuideManager::Display_NaigationFX(false);
}

// The effect lasts until the row's next SetSlotData, which switches it off.
void Tracker::Complete_SlotFX(std::int32_t questID) {
  const auto slot = RowOf(questID);
  if (!slot) return;
  slot->Display_QuestCompleteFX(true);
  slot->VisibleComplete(true);
}

Ref<UI_WorldQuest_Slot> Tracker::RowOf(std::int32_t questID) const {
  const auto found = std::ranges::find(listQuestInfo, questID, &QuestInfo::QuestID);
  if (found == listQuestInfo.end()) return {};
  const auto item = listView.GetItem(static_cast<int>(found - listQuestInfo.begin()));
  // The list view may have no item for this index, so callers must expect null even for a quest
  // that is in the tracker.
  return item ? item->Get<UI_WorldQuest_Slot>() : nullptr;
}

void Tracker::ExecuteQuestSlot(std::int32_t questID) {
  if (const Quest quest = FindQuest_ID(questID)) SetOutFor(quest, QuestWay::BackByItself);
}

// Returns whether the quest is in the tracker, not whether the tap achieved anything. Tap ignores
// null, so an unknown id is harmless.
bool Tracker::Exception_QuestSlot_Click(std::int32_t questID) {
  const Quest quest = FindQuest_ID(questID);
  UI_WorldQuest_Slot::Tap(quest);
  return quest != nullptr;
}
