/*
 * Fills one row of the dungeon list from its table row, decides whether the dungeon is locked,
 * plays the unlock animation and handles clicks. The setup clears the row first, copies the table
 * values into fields, and then derives the lock, tag and texts from those fields. The red dot and
 * the click handlers depend on the resulting lock state. A click on an open row passes its type
 * and dungeon id to the list, while a click on a locked row only tells the player what is still
 * required.
 */
#include "features/dungeons/ui_single_dungeon_slot.h"

#include "core/events/notices.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/shortcuts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/travel/quest_guide.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_SingleDungeon_Slot);

using enum SingleDungeonType;

namespace {

constexpr int noDungeonInBattle = 2; // id of the message that this can't be used during a fight
constexpr float lockStaysSeconds = 3, lockFadesSeconds = 1;

// Client commands that contain the text of a description.
const std::map<SingleDungeonType, std::int32_t> descriptionCommands{
    {CASTLE_AUCTION, 63}, {PVP, 64}, {BOSS_EVENT, 65}};

} // namespace

// Ties the fields to widgets by their path in the layout, and registers the methods under the
// names by which they can be called. Paths and names are plain strings, so the compiler doesn't
// notice if one of them stops matching the layout.
void UI_SingleDungeon_Slot::Describe(Kind<UI_SingleDungeon_Slot>& kind) {
  using Self = UI_SingleDungeon_Slot;
  kind.Widget("Frame/window/spt_pic", &Self::pictureSprite);
  kind.Widget("Frame/window/spt_dirty", &Self::dirtySprite);
  kind.Widget("Frame/window/spt_tag", &Self::tagSprite);
  kind.Widget("Frame/window/lbl_title", &Self::titleLabel);
  kind.Widget("Frame/window/lbl_Desc", &Self::descLabel);
  kind.Widget("Frame/window/lbl_getReward", &Self::rewardLabel);
  kind.Widget("Frame/window/btn_helper", &Self::helperButtonObject);
  kind.Widget("Frame/lock", &Self::lockObject);
  kind.Widget("Frame/lock/lbl_title", &Self::titleLockLabel);
  kind.Widget("Frame/lock/chain", &Self::chainObject);
  kind.Widget("Frame/option", &Self::optionObject);
  kind.Widget("Frame/effect", &Self::effectObject);
  kind.Member("LockAlphaTwCom", &Self::LockAlphaTwCom);
  kind.Operation("OnClicked_Enter", &Self::OnClicked_Enter);
  kind.Operation("OnClick_Helper", &Self::OnClick_Helper);
  kind.Operation("ValidateAndGoto", &Self::ValidateAndGoto); // no layout calls this
}

// Clears the titles, the lock and the effects, so that nothing of them remains when the same row
// is filled again for another dungeon.
void UI_SingleDungeon_Slot::InitComponent() {
  titleLabel->SetText("");
  titleLockLabel->SetText("");
  LockAlphaTwCom->Reset();
  LockAlphaTwCom->SetEnabled(false);
  for (const auto& part : {lockObject, optionObject, effectObject, helperButtonObject})
    part->SetActive(false);
  // The chain lies under the lock in the layout, so it stays invisible until the lock is shown. It
  // has to be switched on here because the unlock effect hides it.
  chainObject->SetActive(true);
}

void UI_SingleDungeon_Slot::InitDataSingleSlot(std::int32_t tableID, bool playUnlockEffect) {
  InitComponent();
  const auto* row = TableManager::instance->tableDataSingleDungeon.GetData(tableID);
  // An unknown id leaves the row cleared, and the fields keep their former values.
  if (!row) return;
  dungeonID = row->moveDungeonID;
  titleLabel->SetText(Text(row->localize_name));
  // A value that is neither a level nor a quest leaves `eOpenType` as it was, which is LEVEL in a
  // new row.
  if (const eOpenCondition_Type type{row->openType};
      type == eOpenCondition_Type::LEVEL || type == eOpenCondition_Type::QUEST)
    eOpenType = type;
  // The nation code is used twice: with the code "XX" and the path "a", the sprite is
  // "ui/localize/XXEtc/XX_Dungeon_picture/a".
  if (!row->ticket_pic_path.empty())
    CommonMethod::SetSprite(pictureSprite, fmt::format("ui/localize/{0}Etc/{0}_Dungeon_picture/{1}",
                                                       GameOption::GetNationCode(), row->ticket_pic_path));
  conditionValue = row->openValue;
  freeEnterMax = row->free_maxentercount;
  isPlayUnLockEffect = playUnlockEffect;
  eDungeonType = SingleDungeonType{row->type};

  // Reads the condition and the effect flag, so it must come after the assignments above.
  SetLockState();
  SetShown(dirtySprite, isDirty);
  const bool isHot = eDungeonType == PVP && ThisAccount().Of<FreeBattleHours>().isEventTime;
  SetTag(isHot ? DungenTagType::HOT : DungenTagType::NONE);
  if (eDungeonType == CASTLE_AUCTION) CommonMethod::SetShowHelperButton(helperButtonObject);
  SetDesc();
  SetLabel();
}

// Both the text on the lock and the tooltip of a locked row come from here, with different keys.
// The quest branch also returns `nullopt` without a quest guide or a table row for the quest.
std::optional<std::string> UI_SingleDungeon_Slot::ConditionText(std::string_view levelKey,
                                                                std::string_view questKey) const {
  if (eOpenType == eOpenCondition_Type::LEVEL) return Text(levelKey, std::to_string(conditionValue));
  const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(conditionValue);
  if (!QuestGuide::instance || !quest || quest->localize_title.empty()) return std::nullopt;
  std::string title = CommonMethod::GetQuestLocalText(quest->localize_questtitle);
  constexpr std::string_view number = "[n]";
  // Only the first "[n]" is replaced: with the index 3, "Hunt [n]" becomes "Hunt 3".
  if (const auto at = title.find(number); at != std::string::npos)
    title.replace(at, number.size(), std::to_string(quest->displayIndex));
  return Text(questKey, title);
}

// Compares the condition with the hero's progress, and updates the state and the visible lock
// together. The overload that takes a state changes only the field, not the lock on the screen.
void UI_SingleDungeon_Slot::SetLockState() {
  const int level = UserInfo::instance().GetLevel();
  const bool byQuest = eOpenType == eOpenCondition_Type::QUEST;
  // Without a level or the quest guide the condition can't be judged, so the state and the lock
  // stay as they are.
  if (level == 0 || (byQuest && !QuestGuide::instance)) return;
  if (const auto text = ConditionText("IDS_SingleDungeon_Level_Lock", "IDS_SingleDungeon_Quest_Lock"))
    titleLockLabel->SetText(isPlayUnLockEffect ? Text("IDS_SingleDungeon_Opened") : *text);
  // For a condition of level 30, level 29 is locked and level 30 is open. If the unlock effect is
  // still to be played, a row with a level condition stays locked even at level 30, until
  // `UnlockEffectEnd` opens it.
  const bool locked = byQuest ? !QuestGuide::instance->IsCompleteQuest(conditionValue)
                              : isPlayUnLockEffect || level < conditionValue;
  currentState = locked ? eLockState::LOCK : eLockState::UNLOCK;
  lockObject->SetActive(locked);
}

// The count must lie between 1 and the table's maximum: with a maximum of 3, the dot shows for 1
// to 3, but not for 0 or 4. A locked row never gets a dot, so the lock state has to be known
// before this is called.
void UI_SingleDungeon_Slot::SetDirtyMark(int freeCoin, int, std::int64_t) {
  isDirty = freeCoin >= 1 && freeCoin <= freeEnterMax && currentState == eLockState::UNLOCK;
  SetShown(dirtySprite, isDirty);
}

void UI_SingleDungeon_Slot::SetTag(DungenTagType tag) {
  SetShown(tagSprite, tag == DungenTagType::HOT);
  if (tag == DungenTagType::HOT) tagSprite->SetName("goods_rebon_02");
}

// Types without a command, or whose command isn't found, get an empty text. A command that is
// found must have at least one parameter.
void UI_SingleDungeon_Slot::SetDesc() {
  const auto id = descriptionCommands.find(eDungeonType);
  const auto* command = id != descriptionCommands.end() ? ClientCommand(id->second) : nullptr;
  descLabel->SetText(command ? Text(command->listParams[0]) : "");
}

void UI_SingleDungeon_Slot::SetLabel() {
  rewardLabel->SetText(Text("IDS_Result_UITitle_Item"));
  SetShown(rewardLabel, eDungeonType != BOSS_EVENT && eDungeonType != SEVER_BATTLE);
}

// Shows the lock without its chain, keeps it for 3 seconds and fades it for 1, so the row opens
// about 4 seconds after the start.
void UI_SingleDungeon_Slot::UnlockEffectOn() {
  lockObject->SetActive(true);
  effectObject->SetActive(true);
  chainObject->SetActive(false);
  SoundManager::Play(SoundDefine::FX::IMPACT_DUNGEON_UNLOCK);
  LockAlphaTwCom->delay = lockStaysSeconds;
  LockAlphaTwCom->duration = lockFadesSeconds;
  // The callback captures this row, so the row must still exist when the tween finishes.
  LockAlphaTwCom->finished.Set([this] { UnlockEffectEnd(); });
  LockAlphaTwCom->Restart();
}

// Resets the tween after hiding the lock, so that the faded lock doesn't flash up again and is
// opaque the next time it is shown. From here on, clicks enter the dungeon.
void UI_SingleDungeon_Slot::UnlockEffectEnd() {
  lockObject->SetActive(false);
  effectObject->SetActive(false);
  chainObject->SetActive(true);
  LockAlphaTwCom->Reset();
  LockAlphaTwCom->SetEnabled(false);
  currentState = eLockState::UNLOCK;
  isPlayUnLockEffect = false;
}

void UI_SingleDungeon_Slot::OnClicked_Enter() {
  if (currentState == eLockState::LOCK) return ValidateAndGoto(eDungeonType); // says what is missing
  const auto hero = FieldHero();
  // During a fight the hero only gets a message, and no dungeon is entered.
  if (hero && hero->IsBattleState) {
    hero->BattleStateMessage(noDungeonInBattle);
    return UI_SingleDungeon::instance->OnClicked_MainCategory();
  }
  if (!UI_SingleDungeon::instance) return;
  UI_SingleDungeon::instance->OnEventSlot(eDungeonType, eEnterStep::FREE, dungeonID);
  if (QuestGuide::instance) QuestGuide::instance->Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK);
}

void UI_SingleDungeon_Slot::OnClick_Helper() {
  if (eDungeonType == CASTLE_AUCTION) CommonMethod::CallHelper(HelperType::CASTLEWAR);
}

void UI_SingleDungeon_Slot::ValidateAndGoto(SingleDungeonType dungeonType) {
  if (currentState == eLockState::LOCK) {
    if (const auto text = ConditionText("IDS_SingleDungeon_Level_UnLock", "IDS_SingleDungeon_Quest_UnLock"))
      CommonMethod::CreateEventOpenTooltip(*text);
    return;
  }
  if (!UI_Shortcut_MMO::instance) return;
  // This comparison relies on the order of the enum's values: a type added before PVP is sent to
  // `OpenContent` too.
  if (dungeonType <= PVP) return OpenContent(dungeonType, dungeonID);
  if (dungeonType == CASTLE_AUCTION && UI_WorldMap::instance) UI_WorldMap::instance->SendCastleAuction();
}

// Static, so it works without a row and doesn't check any lock; the caller has to do that. Boss
// events and server battles are handled apart from the map because their methods need the dungeon
// id. A type that is in neither place does nothing.
void UI_SingleDungeon_Slot::OpenContent(SingleDungeonType type, std::int32_t dungeonID) {
  using Menu = UI_Shortcut_MMO;
  static const std::map<SingleDungeonType, void (Menu::*)()> openers{
      {STORY, &Menu::OnClickStory},
      {TRIALTOWER, &Menu::OnClickProminenceHell},
      {SEALSTONE, &Menu::OnClickSealedMemory},
      {HEROCOMBAT, &Menu::OnClickColosseum},
      {DAYDUNGEON, &Menu::OnClickWayOfTraning},
      {MINE, &Menu::OnClickMine},
      {PVP, &Menu::OnClickPvp},
      {CASTLE_AUCTION, &Menu::OnClickCastleAuction}};
  if (!Menu::instance) return;
  if (type == BOSS_EVENT) return Menu::instance->OnClickBossEvent(dungeonID);
  if (type == SEVER_BATTLE) return Menu::instance->OnClickServerBattle(dungeonID);
  if (openers.contains(type)) std::invoke(openers.at(type), *Menu::instance);
}
