/*
 * Fills the window that comes before a stage and takes it down again. Activate stores the stage's
 * id first, because the texts and lists are looked up through BaseInfo, which depends on it.
 * Opening registers CloseEvent with the back entry, and CloseIfOpen closes through that entry, so
 * the ways out meet in CloseEvent, which gives the map its idle effect back. Enemy details are
 * gathered while the icons are drawn and wait in enemyInfos until ShowMonsterInfo needs them.
 */
#include "stage/map/ui_stage_ready.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/changes.h"
#include "player/items/conversions.h"
#include "player/stats/number_texts.h"
#include "stage/map/ui_stage_effect_list.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/windows/entry_button.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StageReady);

namespace {

constexpr auto idleEffect = E_UIStageSelectEffect::STAGEOPENIDLE;

void NoteTouch(std::string_view operation, std::string_view button) {
  LogMgr::Log(LogEnum::Default, "[UI_StageReady : {}] On Click {}", operation, button);
}

} // namespace

void UI_StageReady::Describe(Kind<UI_StageReady>& kind) {
  using Self = UI_StageReady;
  // SetDifficultyLevel reads both lists with at(), which throws if an entry is missing. For grades
  // 0 to 2, color needs at least 3 entries and spriteName at least 4, since its first one is for a
  // flag that is off.
  kind.Member("color", &Self::color);
  kind.Member("spriteName", &Self::spriteName);
  kind.Widget("Frame/StageName/lbl_StageName", &Self::stageNameLabel);
  kind.Widget("Frame/StageName/spt_NameFrame/img_Difficulty", &Self::difficultyMarkSprite);
  kind.Widget("Frame/StageName/spt_NameFrame/img_Difficulty/Label", &Self::difficultyMarkLabel);
  kind.Widget("Frame/StarTimes", &Self::starTimesLabel);
  kind.Widget("Frame/Description/lbl_Description", &Self::stageStoryLabel);
  kind.Widget("Frame/LevelOfDifficult/LevelFlag/lbl_Diffcult", &Self::difficultyLabel);
  kind.Widget("Frame/LevelOfDifficult/BattlePowerSum/lbl_BattlePower", &Self::sumBattlePowerLabel);
  kind.Widget("Frame/LevelOfDifficult/BattlePowerEncourage/lbl_BattlePower",
              &Self::encourageBattlePowerLabel);
  kind.Widget("Frame/Game/spt_EnergyFrame/lbl_ConsumePoint", &Self::consumePointLabel);
  kind.Widget("Frame/Game/spt_EnergyFrame/spt_EnergyIcon", &Self::energyIconSprite);
  kind.Widget("Frame/Character_01/spt_Text", &Self::characterPositionText);
  kind.Widget("Frame/Character_02/btn_SkillInfo", &Self::partnerSkillInfoButton);
  kind.Widget("Frame/Character_02/spt_change_desc_bg", &Self::changeDescSprite);
  kind.Widget("Frame/EntryMonster/Monster_Info", &Self::monsterInfoObject);
  kind.Widget("Frame/EntryMonster/Monster_Info/spt_Mon_Icon_bg/spt_Mon_Icon", &Self::monsterIcon);
  kind.Widget("Frame/EntryMonster/Monster_Info/lbl_Mon_Attr", &Self::monsterAttribute);
  kind.Widget("Frame/EntryMonster/Monster_Info/lbl_Mon_Info", &Self::monsterInfo);
  kind.Widget("Frame/DropItem/lbl_Reward_Desc", &Self::dropItemDescLabel);
  kind.Widget("Frame/Managed/StartButton", &Self::startButton);
  kind.Operation("Deactivate", &Self::Deactivate);
  kind.Operation("OnClickGameStart", &Self::OnClickGameStart);
  kind.Operation("RestoreCount", &Self::RestoreCount); // no layout calls this
  kind.Operation("ShowMonsterInfo", &Self::ShowMonsterInfo);
  kind.Operation("CloseMonsterInfo", &Self::CloseMonsterInfo);
  // Layouts call an operation by this string, so its spelling has to stay the same as theirs.
  kind.Operation("OnClikcSkillManaged", &Self::OnClikcSkillManaged);
  kind.Operation("OnClickEquipManaged", &Self::OnClickEquipManaged);
  kind.Operation("OnClick_OpenSkillDesc_MainCharacter", &Self::OnClick_OpenSkillDesc_MainCharacter);
  kind.Operation("OnClick_OpenSkillDesc_SubCharacter", &Self::OnClick_OpenSkillDesc_SubCharacter);
  kind.Operation("OnClickSuppression", &Self::OnClickSuppression); // no layout calls this
  kind.Operation("OnClickMainCharacterChange", &Self::OnClickMainCharacterChange);
  kind.Operation("OnClickSubCharacterChange", &Self::OnClickSubCharacterChange);
}

void UI_StageReady::OnCreate() {
  instance = *this;
  const SceneObject& frame = *Object().Find("Frame");
  using Sprites = UI_Utility<Sprite>;
  difficultyFlagSprites = Sprites::GetUIComponents(frame, 3, "LevelOfDifficult/LevelFlag/spt_LevelFlag_0{0}");
  gradeStarSprites = Sprites::GetUIComponents(frame, 3, "Grade/spt_Star_Frame_0{0}/spt_StarIcon");
  // Six icons match the six entries of enemyInfos; UpdateMonsterList walks both with one index.
  enemyIcons = Sprites::GetUIComponents(frame, 6, "EntryMonster/Icons/spt_IconFrame_0{0}/spt_Icon");
  dropItemSprites = Sprites::GetUIComponents(frame, 3, "DropItem/Stage_Reward_Item_Icon_{0}/Icon");
  dropItemNameLabels =
      UI_Utility<Label>::GetUIComponents(frame, 3, "DropItem/Stage_Reward_Item_Icon_{0}/Lb_Name");
  LinkParty();
  BuildParty();
  for (const Change what : {Change::Power, Change::Skills})
    OnChange(*this, what, [this] { SetModelViewUIInfo(); });
}

// Looks the stage up by stageID at each call, so stageID must be set before.
const StageEventInfo& UI_StageReady::BaseInfo() const {
  return TableManager::instance->stageEventBaseData.GetStageEventData(stageID);
}

void UI_StageReady::Activate(std::int32_t stageID_, int clearGrade, Difficulty chosen) {
  // Closing first also restores the idle effect, so the state read below is the map's own and not
  // the one this window had set.
  CloseIfOpen(); // the window may be open for a stage already
  Object().SetActive(true);
  if (const auto effects = UI_StageEffectList::instance) {
    // Read before StopEffect changes it; CloseEvent passes it back.
    preStageOpenEffectState = effects->GetEffectActive(idleEffect);
    effects->StopEffect(idleEffect, false);
  }
  stageID = stageID_;
  const StageEventInfo& stage = BaseInfo();
  const SingleDungeonType content = CommonMethod::GetSingleDungeonType(stage.stageType);
  table_data = EntryPayment::RulesOf(content);
  SetShown(party[1].character_slot, content != SingleDungeonType::SEALSTONE);

  // A clearGrade of 2 lights stars 0 and 1 and hides star 2; a clearGrade of 0 lights none.
  for (int star = 0; star < std::ssize(gradeStarSprites); ++star)
    SetShown(gradeStarSprites[star], clearGrade > star);
  // Star times are looked up for the story alone. Other content, or a stage without a result row,
  // gets an empty text, which also wipes the times of the stage shown before.
  const auto* grades = content == SingleDungeonType::STORY
                           ? TableManager::instance->tableDataStageResult.GetData(stageID)
                           : nullptr;
  starTimesLabel->SetText(grades ? Text("IDS_Stage_StarTimes", MinutesAndSeconds(grades->clear_grade_3),
                                        MinutesAndSeconds(grades->clear_grade_2))
                                 : "");
  ShowDifficultyMark(chosen);
  UpdateMonsterList(stage);
  UpdateDropItemList(stage);
  InitGameStartBtn();

  backEntry.Open(UI_STATE::ADEVENTURE_STAGE_SELECT, {this, &UI_StageReady::CloseEvent});
  // The partner is looked up anew at each opening; null is allowed and leaves the party without
  // one.
  SetFriendCharacter(SingleDungeonData::instance().FindPartner());
}

void UI_StageReady::CloseEvent() {
  // UIclose comes here without passing through the back entry, so the entry is removed here as
  // well.
  backEntry.Remove();
  Object().SetActive(false);
  if (UI_StageEffectList::instance)
    UI_StageEffectList::instance->StopEffect(idleEffect, preStageOpenEffectState);
  // UpdateDropItemList shows those places again that the next stage fills.
  for (const Ref<Sprite>& icon : dropItemSprites) SetShown(icon->Object().Parent(), false);
}

void UI_StageReady::CloseIfOpen() {
  // This can be called before the window was created, when instance is still null.
  if (instance) instance->backEntry.Close();
}

void UI_StageReady::SetEnergyIcon(std::string_view energyIcon) {
  CommonMethod::SetSprite(energyIconSprite, energyIcon);
}

void UI_StageReady::SetDifficultyLevel() {
  const int level = HeroAt(0) ? HeroAt(0)->Level : 0;
  const int advised = CommonMethod::GetStageCombatLevel(stageID);
  const int grade = HardnessFor(level, advised);
  stageNameLabel->SetText(BaseInfo().themeTitle());
  stageStoryLabel->SetText(BaseInfo().themeStory());
  consumePointLabel->SetText(std::to_string(BaseInfo().cost));
  sumBattlePowerLabel->SetText(CommonMethod::GetCommaText(level));
  encourageBattlePowerLabel->SetText(CommonMethod::GetCommaText(advised));
  difficultyLabel->SetText(Text(hardnessTexts[grade]));
  difficultyLabel->color = sumBattlePowerLabel->color = color.at(grade);
  // Flags up to the grade share the sprite of that grade, and the rest take the one for off. For
  // grade 1, flags 0 and 1 use spriteName[2] and flag 2 uses spriteName[0].
  for (int flag = 0; flag < std::ssize(difficultyFlagSprites); ++flag)
    difficultyFlagSprites[flag]->SetName(spriteName.at(flag <= grade ? grade + 1 : 0));
}

void UI_StageReady::ShowDifficultyMark(Difficulty difficulty) {
  constexpr std::string_view names[] = {"IDS_Difficult_LevelNormal", "IDS_Difficult_Hard",
                                        "IDS_Difficult_VeryHard", "IDS_Difficult_Hell"};
  // The value serves as an index into names. A negative one would turn into a huge number here, so
  // the single size check below covers both ends and leaves the label blank.
  const auto tab = static_cast<std::size_t>(difficulty);
  CommonMethod::SetSprite(difficultyMarkSprite, difficulty == Difficulty::EASY
                                                    ? "UI/prefab/Common/text_bg_14"
                                                    : "UI/prefab/Common/text_bg_12");
  difficultyMarkLabel->SetText(tab < std::size(names) ? Text(names[tab]) : "");
}

void UI_StageReady::UpdateMonsterList(const StageEventInfo& stage) {
  TableManager& tables = *TableManager::instance;
  // The rows looked up in the loop come from this stage's own monster table, so it is loaded
  // first.
  tables.LoadStageMonster(stage.monsterTableID);
  // An info box left open would describe an enemy of the previous stage.
  CloseMonsterInfo();
  for (std::size_t place = 0; place < enemyInfos.size(); ++place) {
    // Emptied first, since the loop may skip the rest: an id of 0 then makes ShowMonsterInfo
    // ignore the place.
    EnemyInfo& enemy = enemyInfos[place] = {};
    SetShown(enemyIcons[place], stage.enemy_id[place] != 0);
    // The stage's enemy_id leads to a placement; its monster_id gives name and icon, its
    // status_index level and attribute.
    const auto* placed = tables.tableDataStageMonsters.GetData(stage.enemy_id[place]);
    const auto* monster = placed ? tables.tableBaseMonster.GetData(placed->monster_id) : nullptr;
    if (!monster) continue;
    CommonMethod::SetSprite(enemyIcons[place], monster->image_name);
    enemy.id = monster->reference_id;
    enemy.icon_path = monster->image_name;
    enemy.name = Text(monster->name_kor);
    const auto* status = tables.tableMonsterInfo.GetData(placed->status_index);
    // Without a status row the enemy keeps its name and icon, with level 0 and an empty attribute.
    if (!status) continue;
    enemy.attribute = fmt::format("<{}>{}", Text(fmt::format("IDS_Title_MobClass_{}", status->sub_class)),
                                  Text(status->race_ui));
    enemy.lv = status->level;
  }
}

void UI_StageReady::ShowMonsterInfo(int place) {
  // A place outside 0 to 5 makes at() throw.
  const EnemyInfo& enemy = enemyInfos.at(place);
  if (enemy.id == 0) return;
  monsterInfoObject->SetActive(true);
  CommonMethod::SetSprite(monsterIcon, enemy.icon_path);
  monsterAttribute->SetText(enemy.attribute);
  monsterInfo->SetText(fmt::format("Lv.{} {}", enemy.lv, enemy.name));
}

void UI_StageReady::CloseMonsterInfo() {
  monsterInfoObject->SetActive(false);
}

void UI_StageReady::UpdateDropItemList(const StageEventInfo& stage) {
  // Values of ui_reward_type: 0 hides the name, 1 prints it as it stands, and 2 takes it for a
  // piece of equipment or, failing that, for a text key.
  enum { unnamed, plainName, textKey };
  for (std::size_t place = 0; place < dropItemSprites.size(); ++place) {
    const std::string &sprite = stage.drop_item_sprite[place], &name = stage.ui_reward_id[place];
    const int naming = stage.ui_reward_type[place];
    // The sprite column alone decides whether a place is shown: the name label sits under the same
    // parent and is hidden with it.
    SetShown(dropItemSprites[place]->Object().Parent(), !sprite.empty());
    if (sprite.empty()) continue;
    const auto* piece = naming == textKey ? CommonMethod::EquipmentNamed(name) : nullptr;
    // A piece of equipment brings its own sprite, which replaces the one from the stage's row.
    CommonMethod::SetSprite(dropItemSprites[place], piece ? piece->spriteName : sprite);
    SetShown(dropItemNameLabels[place], naming != unnamed);
    dropItemNameLabels[place]->SetText(naming == textKey ? Text(piece ? piece->name_kor : name) : name);
  }
  dropItemDescLabel->SetText(Text(stage.drop_info_desc));
}

void UI_StageReady::OnClikcSkillManaged() {
  Open(Page::Skills);
}

void UI_StageReady::OnClickEquipManaged() {
  Open(Page::Bag);
}

void UI_StageReady::OnClickSuppression() {
  NoteTouch("OnClickSuppressioin", "Suppression Button");
}

void UI_StageReady::OnClickMainCharacterChange() {
  NoteTouch("OnClickMainCharacterChange", "Main Character Change");
}

void UI_StageReady::OnClickSubCharacterChange() {
  NoteTouch("OnClickSubCharacterChange", "Sub Character Change");
}
