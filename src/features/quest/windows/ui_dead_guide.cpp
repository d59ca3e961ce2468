/*
 * Builds the window that offers a revived hero ways to grow stronger, and leads to the page he
 * picks. The deathGuide hook copies the prefab under the world map's UI and calls Initialize,
 * which locks buttons by level and opens the back entry. Every way out goes through that entry to
 * CloseEvent, which restores the chat and destroys the object, so each showing needs a new copy.
 */
#include "features/quest/windows/ui_dead_guide.h"

#include "core/global_util.h"
#include "core/helpers/widgets_by_path.h"
#include "engine/base/replaced.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "features/quest/errand_deeds.h"
#include "features/quest/guide_ways.h"
#include "features/quest/quest_guide_manager.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"
#include "world/windows/ui_world_die.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_DeadGuide);

namespace {

// Stands in as the required level when no table names one, which keeps the button locked for a
// hero below it.
constexpr int never = 999;

int LevelOfFirstDungeon() {
  // Starting from `never` means that an empty table leaves the dungeon button locked.
  int level = never;
  for (const auto* row : TableManager::instance->tableDataSingleDungeon.GetDatas())
    level = std::min(level, row->openValue);
  return level;
}

// Returns the level at which the hero can advance to his next class, or 0 if he has already done so.
int LevelOfNextClass() {
  UserInfo& player = UserInfo::instance();
  // With 0 as the required level, no hero is below it, so the class button stays unlocked after
  // the first advance.
  if (player.GetCurrentCharacterStatus().JobStep > 1) return 0;
  const auto* step = TableManager::instance->tableDataJobStep.GetData(player.Account().LeaderCharater, 2);
  return step ? std::min(step->unlockLevel, never) : never;
}

// Returns what the next class brings, or from which level the hero can have it.
std::string DescriptionOfNextClass() {
  UserInfo& player = UserInfo::instance();
  // Looks one step past the current one, unlike LevelOfNextClass, which always asks for step 2. No
  // row there means that the hero has reached the last class.
  const auto* next = TableManager::instance->tableDataJobStep.GetData(player.Account().LeaderCharater,
                                                                      player.GetJobStep() + 1);
  if (!next) return Text("IDS_Job_Step_Success");
  return player.GetLevel() < next->unlockLevel ? Text("IDS_Job_Step_Lack_Lv", next->unlockLevel)
                                               : Text("IDS_Death_Msg_ClassDesc");
}

const DefineHook deathGuide(ShowDeathGuide, [] {
  // Returns before anything is changed: in PVP no guide is made, and the revival flag and the
  // death window stay as they are.
  if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP) return false;
  const auto prefab = LoadTemplate("Prefabs/OutGame/OutGame_Common/DeadGuide");
  const auto windows = UI_WorldMap::instance ? UI_WorldMap::instance->Object().Find("UI") : nullptr;
  // Without the prefab or the map's UI no guide appears, but the steps below still clear the
  // revival flag and put away the death window.
  if (prefab && windows)
    prefab->CopyUnder(windows, SceneObject::Place::Zero)->Get<UI_DeadGuide>()->Initialize();
  UserInfo::instance().revival = false;
  if (UI_WorldDie::instance) UI_WorldDie::instance->Deactivate();
  return true;
});

} // namespace

void UI_DeadGuide::Describe(Kind<UI_DeadGuide>& kind) {
  // The page is a template argument, so each button gets a handler of its own that needs no
  // parameters.
  kind.Operation("GoInventory", &UI_DeadGuide::Go<GoPageType::INVEN>);
  kind.Operation("GoShop", &UI_DeadGuide::Go<GoPageType::STORE>);
  kind.Operation("GoSkill", &UI_DeadGuide::Go<GoPageType::SKILL>);
  kind.Operation("GoDungeon", &UI_DeadGuide::Go<GoPageType::SINGLEDUNGRON>);
  kind.Operation("GoCollectionBook", &UI_DeadGuide::Go<GoPageType::COLLECTIONBOOK>);
  kind.Operation("GoUpgradeClass", &UI_DeadGuide::Go<GoPageType::JOBUPGRADE>);
  kind.Operation("GoNickNameTitle", &UI_DeadGuide::Go<GoPageType::NICKTITLE>);
  kind.Operation("Exit", &UI_DeadGuide::Exit);
}

void UI_DeadGuide::Initialize() {
  // CloseEvent undoes this, so a guide that has been initialized must be closed through
  // `backEntry` for the chat to return.
  HideChat(true);
  ButtonLockSetting("btn_Dungeon", LevelOfFirstDungeon());
  ButtonLockSetting("btn_CollectionBook", OpenLevelOf(GoPageType::COLLECTIONBOOK).value_or(never));
  ButtonLockSetting("btn_UpgradeClass", LevelOfNextClass());
  ButtonLockSetting("btn_NickNameTitle", OpenLevelOf(GoPageType::NICKTITLE).value_or(never));
  CommonMethod::UpdateUILabel(Object(), "Frame/Desc/lbl_Class", DescriptionOfNextClass());
  backEntry.Open(UI_POPUP_STATE::DEAD_GUID, {this, &UI_DeadGuide::CloseEvent});
}

void UI_DeadGuide::ButtonLockSetting(std::string_view name, int unlockLevel) {
  const auto button = Object().Find(fmt::format("Frame/ButtonSet/{}", name));
  // The required level itself is enough: at 30 of 30 the button is open, at 29 it is locked. This
  // is decided once, so a level gained while the window is open doesn't unlock it.
  const bool isLocked = UserInfo::instance().GetLevel() < unlockLevel;
  // Captures by value, because the button keeps the function after this call has ended. An empty
  // text means that nothing forbids the click.
  button->GetOrAdd<DimButton>().AllowUnless(
      [isLocked, unlockLevel] { return isLocked ? Text("IDS_WhyNot_Level", unlockLevel) : ""; });
  SetShown(button->Find("btn_unlock"), isLocked);
  FindWidget<Label>(*button, "btn_unlock/lbl_unlockLevel")
      ->SetText(Replaced(Text("IDS_Indun_ChaLv"), "[n1]", std::to_string(unlockLevel)));
}

// Shows the chat again at once. If another window opens next, that window hides the chat itself.
void UI_DeadGuide::CloseEvent() {
  HideChat(false);
  // The routine is started on the quest guide manager, not on this window, which is destroyed in
  // the next statement.
  if (QuestGuideManager::instance) QuestGuideManager::instance->StartRoutine(RemindIfIdle());
  Object().Destroy();
}

template <GoPageType page>
void UI_DeadGuide::Go() {
  // Closing first lets CloseEvent show the chat before the new page can hide it. The window is
  // destroyed on the way, so nothing after this may touch its members; `page` is a template
  // argument and stays usable.
  Exit();
  GoTo(page);
}
