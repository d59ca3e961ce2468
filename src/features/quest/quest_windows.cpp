/*
 * Opens and closes the windows of quests, and starts quests that the player does in a window or in
 * another game mode. `IsPlayedWithoutWalk` tells which quests these are, and `PlayWithoutWalk`
 * then opens the right page or asks the player. Both choose by the quest's title type, so a type
 * added to one needs a case in the other. Questions are answered later, in callbacks that keep the
 * quest's id instead of a reference to the quest.
 */
#include "features/quest/quest_windows.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "features/crafting/ui_normal_make_item.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/item_tabs.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "world/hero/errands.h"
#include "world/hero/world_hero.h"
#include "world/messages/receivers.h"
#include "world/travel/ask_for_ticket.h"

using Shortcuts = UI_Shortcut_MMO;

namespace {

// Does nothing in the two lobbies, and doesn't tell the player so.
void OpenScrollsInBag() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene != E_SceneType::PRIVATELOBBY && scene != E_SceneType::GUILDLOBBY)
    UI_CharManagement::Open(ItemCategory::CONSUM, ItemSortType::TYPE_QUEST_SCROLL);
}

void MakeItem(const TableDataQuestMMO& quest) {
  // Without a recipe, the quest falls back to the offer of a warp.
  if (quest.makeItem == 0) return AskDirectMove(quest.questID);
  const auto* recipe = TableManager::instance->tableDataNormalMakeItem.GetData(quest.makeItem);
  if (!recipe || recipe->Npc_Id != 0) return;
  // Set before the page opens, because `Open` is told only the page and not the recipe.
  UI_NormalMakeItem::wantedRecipe = quest.makeItem;
  Open(Page::Smithy);
}

// For these quests, `exception_condition` is used as the id of an item.
bool HasItemFor(const TableDataQuestMMO& quest) {
  return GameItem::instance && GameItem::instance->GetItemAmount_UniqueID(quest.exception_condition) > 0;
}

// Some main missions can only be completed after the current secondary mission, and the other way round.
// Starts that other mission, unless it waits for `quest`.
void PlayOtherMission(const QuestInfo& quest) {
  using enum QuestRepeatType;
  const QuestRepeatType kind = RepeatTypeOf(quest);
  const auto tracker = UI_WorldQuest_Manager::instance;
  // A main mission looks for the secondary one and the other way round. Quests of other kinds
  // search for NONE.
  const auto other = tracker ? tracker->FindQuest_Type(kind == MISSION_MAIN  ? MISSION_SUB
                                                       : kind == MISSION_SUB ? MISSION_MAIN
                                                                             : QuestRepeatType::NONE)
                             : nullptr;
  // A mission of type CONDITION_QUEST_COMPLETE is itself waiting, and `PlayWithoutWalk` would only
  // send it back to this function. The alert appears if there is no other mission, if that one
  // waits too, or if its click isn't handled.
  if (other && TitleTypeOf(*other) != QuestTitleType::CONDITION_QUEST_COMPLETE &&
      tracker->Exception_QuestSlot_Click(other->QuestID))
    return;
  ShowAlert(Text("IDS_Next_Cquest"));
}

void AskForDungeon(const QuestInfo& quest, void (Shortcuts::*open)()) {
  if (BlockedByGameMode()) return;
  // The id is copied, because `quest` is a reference that may be gone when the player answers.
  AskPlayer({.text = Text("IDS_Ask_MoveDungeon"), .onYes = [id = quest.QuestID, open] {
               // Checked again, because a fight may have begun or the shortcuts may have gone
               // while the question was open.
               if (BlockedByFight() || !Shortcuts::instance) return;
               ThisHero().Of<Errands>().GoesToStage(id);
               std::invoke(open, *Shortcuts::instance);
             }});
}

// Returns true if the quest asks the player to ride or to raise a mount.
bool IsAboutMounts(std::int32_t questID) {
  using namespace eQuestIdTutorial;
  return questID == RAISE_MOUNT || questID == UPGRADE_MOUNT || questID == SUMMON_VEHICLE_HORSE;
}

} // namespace

bool IsInSpecialPlace() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::NONE;
}

bool IsInCastle() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::CASTLE;
}

// Works as a toggle, but for any quest window: if the window of quest 5 is open, a call for quest
// 7 closes it and opens nothing. A quest that isn't accepted returns before that and leaves the
// open window alone.
void ShowQuest(const std::shared_ptr<QuestInfo>& quest) {
  if (IsLesson(quest->QuestMMO)) return;
  const auto guide = QuestGuideManager::instance;
  if (!quest->Proceeding || CloseQuestWindow() || !guide) return;
  if (quest->QuestScroll) {
    if (UI_QuestInfo_Scroll::instance) UI_QuestInfo_Scroll::instance->SetScrollData(quest);
  } else if (UI_WorldQuest_Info::instance) {
    // This window takes the node of the tree, so it is looked up by id. The window of scrolls
    // takes the quest itself.
    UI_WorldQuest_Info::instance->SetQuestData(guide->FindQuest_ID(quest->QuestID), {});
  }
}

bool CloseQuestWindow() {
  // Closes one window per call, and looks at the main quest's first.
  if (const auto window = UI_WorldQuest_Info::instance; window && window->IsQuestInfo) {
    window->OnClickedClose();
    return true;
  }
  const auto window = UI_QuestInfo_Scroll::instance;
  if (!window || !window->IsQuestInfo) return false;
  window->OnClicked_Close();
  return true;
}

void AskDirectMove(std::int32_t questID, int secondsShown, std::string_view name) {
  // Generic, because the rows of the two tables have different types but the same ticket fields.
  // It runs for both tables, and a table without the quest returns null and asks nothing.
  const auto ask = [&](const auto* row) {
    if (!row) return;
    AskForTicket(
        row->directMoveTicketID, row->directMoveTicketFee,
        [questID] {
          // Runs only after the player's answer, so it copies the id and checks the manager then.
          if (QuestGuideManager::instance) QuestGuideManager::instance->Request_Quest_DirectMove(questID);
        },
        secondsShown, name);
  };
  ask(TableManager::instance->tableDataQuestMMO.GetData(questID));
  ask(TableManager::instance->tableDataQuestScroll.GetData(questID));
}

void AskToGiveUp(const QuestInfo& quest) {
  if (!quest.QuestScroll) return;
  const std::string goal = CommonMethod::GetQuestLocalText(quest.QuestScroll->localize_title);
  OfferPlayer(Text("IDS_QuestScroll_Giveup", goal),
              [id = quest.QuestID] { QuestGuideManager::Request_QuestScroll_GiveUp(id); });
}

// Call this only after `IsPlayedWithoutWalk` has returned true. That ensures `QuestMMO` is set,
// which is dereferenced here without a check.
void PlayWithoutWalk(const QuestInfo& quest) {
  using enum QuestTitleType;
  switch (TitleTypeOf(quest)) {
    case MAKEITEM:
      return MakeItem(*quest.QuestMMO);
    case OpenInventoryConsum:
      return OpenScrollsInBag();
    case ScrollQuestUse:
    case ScrollQuestComplete:
      return OpenQuestScrolls(quest.eSlotScroll_Register);
    case CONDITION_QUEST_COMPLETE:
      return PlayOtherMission(quest);
    case SINGLE_DUNGEON_COMBAT:
      return AskForDungeon(quest, &Shortcuts::OnClickColosseum);
    case SINGLE_DUNGEON_GROW:
      return AskForDungeon(quest, &Shortcuts::OnClickStory);
    case SINGLE_DUNGEON_WEEK:
      return AskForDungeon(quest, &Shortcuts::OnClickWayOfTraning);
    case SINGLE_DUNGEON_ENDLESS:
      return AskForDungeon(quest, &Shortcuts::OnClickProminenceHell);
    case SINGLE_DUNGEON_MEMORY:
      return AskForDungeon(quest, &Shortcuts::OnClickSealedMemory);
    default:
      // Whatever has no case above and isn't about mounts ends at the class page, as ADVANCE_CLASS
      // does.
      if (!IsAboutMounts(quest.QuestID)) return Open(Page::ClassStep);
      Open(Page::Mounts);
      CommonMethod::CreateEventOpenTooltip(
          CommonMethod::GetQuestLocalText(quest.QuestMMO->localize_description));
  }
}

bool IsWonInStage(const QuestInfo& quest) {
  using enum QuestTitleType;
  constexpr std::array stages{SINGLE_DUNGEON_COMBAT, SINGLE_DUNGEON_GROW, SINGLE_DUNGEON_WEEK,
                              SINGLE_DUNGEON_ENDLESS, SINGLE_DUNGEON_MEMORY};
  return std::ranges::count(stages, TitleTypeOf(quest)) > 0;
}

bool IsPlayedWithoutWalk(const QuestInfo& quest) {
  using enum QuestTitleType;
  const TableDataQuestMMO* row = quest.QuestMMO;
  const bool waitsForGiver = row && row->tutorial > 1 && !quest.Proceeding; // his lesson comes first
  // Quests of scrolls have no main row, so they return false here. With `tutorial` 2, a quest
  // returns false until it is accepted, while with 1 it goes on to the switch.
  if (!row || quest.Complete || waitsForGiver) return false;
  switch (TitleTypeOf(quest)) {
    case OpenInventoryConsum:
      // Without the item there is nothing to use in the bag, so the quest isn't played that way.
      return HasItemFor(*row);
    case MAKEITEM:
    case ScrollQuestUse:
    case ScrollQuestComplete:
    case CONDITION_QUEST_COMPLETE:
      return true;
    default: // no way leads to the new class
      return IsWonInStage(quest) || IsAboutMounts(quest.QuestID) ||
             quest.QuestID == eQuestIdTutorial::ADVANCE_CLASS;
  }
}

void OpenQuestScrolls(eQuestSlot_Scroll_Register kind) {
  using enum eQuestSlot_Scroll_Register;
  const auto has = [](ItemKind scroll) {
    return GameItem::instance && !GameItem::instance->GetFindItems_Kind(scroll, false).empty();
  };
  // SINGLE looks only for Q_SCROLL and PARTY only for Q_SCROLL_PARTY. Any other value accepts
  // either.
  const bool hasAny =
      (kind != PARTY && has(ItemKind::Q_SCROLL)) || (kind != SINGLE && has(ItemKind::Q_SCROLL_PARTY));
  if (!hasAny) return ShowTooltipText("IDS_Quest_Slot_None_Regist");
  OpenScrollsInBag();
}
