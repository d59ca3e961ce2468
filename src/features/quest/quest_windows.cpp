#include "features/quest/quest_windows.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/lasting_routine.h"
#include "engine/base/game_time.h"
#include "engine/scene/scene.h"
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
#include "world/travel/path_guide_manager.h"

using Shortcuts = UI_Shortcut_MMO;

namespace {

void OpenInBag(ItemCategory tab, ItemSortType first) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene != E_SceneType::PRIVATELOBBY && scene != E_SceneType::GUILDLOBBY)
    UI_CharManagement::Open(tab, first);
}

void OpenScrollsInBag() {
  OpenInBag(ItemCategory::CONSUM, ItemSortType::TYPE_QUEST_SCROLL);
}

void MakeItem(const TableDataQuestMMO& quest) {
  if (quest.makeItem == 0) return AskDirectMove(quest.questID);
  const auto* recipe = TableManager::instance->tableDataNormalMakeItem.GetData(quest.makeItem);
  if (!recipe || recipe->Npc_Id != 0) return;
  UI_NormalMakeItem::wantedRecipe = quest.makeItem;
  Open(Page::Smithy);
}

bool UseConsumable(std::int32_t uniqueId) {
  if (!GameItem::instance || GameItem::instance->GetItemAmount_UniqueID(uniqueId) < 1) return false;
  OpenScrollsInBag();
  return true;
}

// Some main missions can only be completed after the current secondary mission, and the other way round.
// Starts that other mission, unless it waits for `quest`.
void PlayOtherMission(const QuestInfo& quest) {
  using enum QuestRepeatType;
  const QuestRepeatType kind = RepeatTypeOf(quest);
  const auto tracker = UI_WorldQuest_Manager::instance;
  const auto other = tracker ? tracker->FindQuest_Type(kind == MISSION_MAIN  ? MISSION_SUB
                                                       : kind == MISSION_SUB ? MISSION_MAIN
                                                                             : QuestRepeatType::NONE)
                             : nullptr;
  if (other && TitleTypeOf(*other) != QuestTitleType::CONDITION_QUEST_COMPLETE &&
      tracker->Exception_QuestSlot_Click(other->QuestID))
    return;
  ShowAlert(Text("IDS_Next_Cquest"));
}

// When the player last agreed to leave a place for a stage.
struct LeavesForStage {
  double agreedAt = 0; // game time
};

// Taps the quest again when the hero has come out of a castle for it. A fight may hold him there for a while,
// in which the player may agree again, or change to another hero.
Routine TapOutside(std::int32_t questID) {
  constexpr double patience = 60; // the player may want something else by then
  const double agreedAt = ThisHero().Of<LeavesForStage>().agreedAt = RealTime();
  const std::string scene(ActiveScene());
  co_await Until([&scene] {
    const auto guide = QuestGuideManager::instance;
    return ActiveScene() != scene && WorldHero() && guide && guide->HasQuestList();
  });
  const auto tracker = UI_WorldQuest_Manager::instance;
  const bool isLast = ThisHero().Of<LeavesForStage>().agreedAt == agreedAt;
  if (tracker && isLast && !IsInSpecialPlace() && RealTime() < agreedAt + patience)
    tracker->Exception_QuestSlot_Click(questID);
}

void AskForDungeon(const QuestInfo& quest, void (Shortcuts::*open)()) {
  // No dungeon can be entered from a castle, the mine or a battle.
  if (IsInSpecialPlace())
    return Shortcuts::AskToLeave([id = quest.QuestID] { StartLastingRoutine(TapOutside(id)); });
  if (BlockedByGameMode()) return;
  AskPlayer({.text = Text("IDS_Ask_MoveDungeon"), .onYes = [id = quest.QuestID, open] {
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

// Returns true if the quest asks the player to level up, combine or enchant a weapon. He does that from the
// bag.
bool IsAboutWeapons(std::int32_t questID) {
  using namespace eQuestIdTutorial;
  return questID == WEAPON_LEVEL_UP || questID == WEAPON_COMBINE || questID == WEAPON_ENCHANT;
}

void ShowGoal(const QuestInfo& quest) {
  CommonMethod::CreateEventOpenTooltip(CommonMethod::GetQuestLocalText(quest.QuestMMO->localize_description));
}

// Returns true and shows the task if the player can try the skill where the hero is. Every field has
// monsters, so a walk is only worthwhile to a hunting ground in the same region.
bool TriesSkillHere(const QuestInfo& quest) {
  using namespace eQuestIdTutorial;
  constexpr std::array skillQuests{USE_SKILL_THRICE, USE_SKILL_SPECIAL, USE_SKILL_DEMON, USE_SKILL_CHARGE};
  if (std::ranges::count(skillQuests, quest.QuestID) == 0 ||
      GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::FIELD)
    return false;
  const auto* ground = PathGuideManager::instance().GetPathNode_Portal(quest.QuestMMO->progress_npc_portalID);
  if (quest.Proceeding && ground && SameName(ground->sceneName, ActiveScene())) return false;
  ShowGoal(quest);
  return true;
}

} // namespace

bool IsInSpecialPlace() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::NONE;
}

bool IsInCastle() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::CASTLE;
}

void ShowQuest(const std::shared_ptr<QuestInfo>& quest) {
  if (IsLesson(quest->QuestMMO)) return;
  const auto guide = QuestGuideManager::instance;
  if (!quest->Proceeding || CloseQuestWindow() || !guide) return;
  if (quest->QuestScroll) {
    if (UI_QuestInfo_Scroll::instance) UI_QuestInfo_Scroll::instance->SetScrollData(quest);
  } else if (UI_WorldQuest_Info::instance) {
    UI_WorldQuest_Info::instance->SetQuestData(guide->FindQuest_ID(quest->QuestID), {});
  }
}

bool CloseQuestWindow() {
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
  const auto ask = [&](const auto* row) {
    if (!row) return;
    AskForTicket(
        row->directMoveTicketID, row->directMoveTicketFee,
        [questID] {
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

bool PlayWithoutWalk(const QuestInfo& quest) {
  using enum QuestTitleType;
  switch (TitleTypeOf(quest)) {
    case MAKEITEM:
      MakeItem(*quest.QuestMMO);
      return true;
    case OpenInventoryConsum:
      return UseConsumable(quest.QuestMMO->exception_condition);
    case ScrollQuestUse:
    case ScrollQuestComplete:
      OpenQuestScrolls(quest.eSlotScroll_Register);
      return true;
    case CONDITION_QUEST_COMPLETE:
      PlayOtherMission(quest);
      return true;
    case SINGLE_DUNGEON_COMBAT:
      AskForDungeon(quest, &Shortcuts::OnClickColosseum);
      return true;
    case SINGLE_DUNGEON_GROW:
      AskForDungeon(quest, &Shortcuts::OnClickStory);
      return true;
    case SINGLE_DUNGEON_WEEK:
      AskForDungeon(quest, &Shortcuts::OnClickWayOfTraning);
      return true;
    case SINGLE_DUNGEON_ENDLESS:
      AskForDungeon(quest, &Shortcuts::OnClickProminenceHell);
      return true;
    case SINGLE_DUNGEON_MEMORY:
      AskForDungeon(quest, &Shortcuts::OnClickSealedMemory);
      return true;
    default:
      if (IsAboutWeapons(quest.QuestID)) {
        OpenInBag(ItemCategory::ARMS, ItemSortType::NONE);
        return true;
      }
      if (quest.QuestID == eQuestIdTutorial::EQUIP_POTION) {
        OpenInBag(ItemCategory::CONSUM, ItemSortType::NONE);
        return true;
      }
      if (quest.QuestID == eQuestIdTutorial::ADVANCE_CLASS) {
        Open(Page::ClassStep);
        return true;
      }
      if (!IsAboutMounts(quest.QuestID)) return TriesSkillHere(quest);
      Open(Page::Mounts);
      ShowGoal(quest);
      return true;
  }
}

bool IsPlayedWithoutWalk(const QuestInfo& quest) {
  using enum QuestTitleType;
  const QuestTitleType type = TitleTypeOf(quest);
  return type == NONE || type == MAKEITEM || (type >= SINGLE_DUNGEON_COMBAT && type != GATHERINGLEVEL);
}

void OpenQuestScrolls(eQuestSlot_Scroll_Register kind) {
  using enum eQuestSlot_Scroll_Register;
  const auto has = [](ItemKind scroll) {
    return GameItem::instance && !GameItem::instance->GetFindItems_Kind(scroll, false).empty();
  };
  const bool hasAny =
      (kind != PARTY && has(ItemKind::Q_SCROLL)) || (kind != SINGLE && has(ItemKind::Q_SCROLL_PARTY));
  if (!hasAny) return ShowTooltipText("IDS_Quest_Slot_None_Regist");
  OpenScrollsInBag();
}
