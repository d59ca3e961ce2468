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

// Returns 0 for easy, 1 for fair and 2 for hard. Levels up to a fifth above or below the advised one are
// fair.
int GradeOf(int level, int advised) {
  const int margin = static_cast<int>(static_cast<float>(advised) * 0.2f);
  return level > advised + margin ? 0 : level < advised - margin ? 2 : 1;
}

void NoteTouch(std::string_view operation, std::string_view button) {
  LogMgr::Log(LogEnum::Default, "[UI_StageReady : {}] On Click {}", operation, button);
}

} // namespace

void UI_StageReady::Describe(Kind<UI_StageReady>& kind) {
  using Self = UI_StageReady;
  kind.Member("color", &Self::color);
  kind.Member("spriteName", &Self::spriteName);
  kind.Widget("Frame/StageName/lbl_StageName", &Self::lbl_StageName);
  kind.Widget("Frame/StageName/spt_NameFrame/img_Difficulty", &Self::spt_difficulty_mark);
  kind.Widget("Frame/StageName/spt_NameFrame/img_Difficulty/Label", &Self::lbl_difficulty_mark);
  kind.Widget("Frame/StarTimes", &Self::lbl_StarTimes);
  kind.Widget("Frame/Description/lbl_Description", &Self::lbl_StageStory);
  kind.Widget("Frame/LevelOfDifficult/LevelFlag/lbl_Diffcult", &Self::difficultyLabel);
  kind.Widget("Frame/LevelOfDifficult/BattlePowerSum/lbl_BattlePower", &Self::lbl_SumBattlePower);
  kind.Widget("Frame/LevelOfDifficult/BattlePowerEncourage/lbl_BattlePower", &Self::lbl_EncourageBattlePower);
  kind.Widget("Frame/Game/spt_EnergyFrame/lbl_ConsumePoint", &Self::lbl_ConsumePoint);
  kind.Widget("Frame/Game/spt_EnergyFrame/spt_EnergyIcon", &Self::sprite_energy_icon);
  kind.Widget("Frame/Character_01/spt_Text", &Self::character_position_text);
  kind.Widget("Frame/Character_02/btn_SkillInfo", &Self::btn_subCharSkill_info);
  kind.Widget("Frame/Character_02/spt_change_desc_bg", &Self::spt_change_desc);
  kind.Widget("Frame/EntryMonster/Monster_Info", &Self::obj_monster_info);
  kind.Widget("Frame/EntryMonster/Monster_Info/spt_Mon_Icon_bg/spt_Mon_Icon", &Self::monster_icon);
  kind.Widget("Frame/EntryMonster/Monster_Info/lbl_Mon_Attr", &Self::monster_attribute);
  kind.Widget("Frame/EntryMonster/Monster_Info/lbl_Mon_Info", &Self::monster_info);
  kind.Widget("Frame/DropItem/lbl_Reward_Desc", &Self::lbl_dropItem_desc);
  kind.Widget("Frame/Managed/StartButton", &Self::startButton);
  kind.Operation("Deactivate", &Self::Deactivate);
  kind.Operation("OnClickGameStart", &Self::OnClickGameStart);
  kind.Operation("RestoreCount", &Self::RestoreCount);
  kind.Operation("ShowMonsterInfo", &Self::ShowMonsterInfo);
  kind.Operation("CloseMonsterInfo", &Self::CloseMonsterInfo);
  kind.Operation("OnClikcSkillManaged", &Self::OnClikcSkillManaged);
  kind.Operation("OnClickEquipManaged", &Self::OnClickEquipManaged);
  kind.Operation("OnClick_OpenSkillDesc_MainCharacter", &Self::OnClick_OpenSkillDesc_MainCharacter);
  kind.Operation("OnClick_OpenSkillDesc_SubCharacter", &Self::OnClick_OpenSkillDesc_SubCharacter);
  kind.Operation("OnClickSuppression", &Self::OnClickSuppression);
  kind.Operation("OnClickMainCharacterChange", &Self::OnClickMainCharacterChange);
  kind.Operation("OnClickSubCharacterChange", &Self::OnClickSubCharacterChange);
}

void UI_StageReady::OnCreate() {
  instance = *this;
  const SceneObject& frame = *Object().Find("Frame");
  using Sprites = UI_Utility<Sprite>;
  spt_DifficultFlag = Sprites::GetUIComponents(frame, 3, "LevelOfDifficult/LevelFlag/spt_LevelFlag_0{0}");
  spt_GradeStar = Sprites::GetUIComponents(frame, 3, "Grade/spt_Star_Frame_0{0}/spt_StarIcon");
  lst_Enemy_icon = Sprites::GetUIComponents(frame, 6, "EntryMonster/Icons/spt_IconFrame_0{0}/spt_Icon");
  spt_dropItems = Sprites::GetUIComponents(frame, 3, "DropItem/Stage_Reward_Item_Icon_{0}/Icon");
  spt_dropItems_name =
      UI_Utility<Label>::GetUIComponents(frame, 3, "DropItem/Stage_Reward_Item_Icon_{0}/Lb_Name");
  LinkParty();
  BuildParty();
  for (const Change what : {Change::Power, Change::Skills})
    OnChange(*this, what, [this] { SetModelViewUIInfo(); });
}

const StageEventInfo& UI_StageReady::baseInfo() const {
  return TableManager::instance->stageEventBaseData.GetStageEventData(stageID);
}

void UI_StageReady::Activate(std::int32_t _stageID, int _clearGrade, Difficulty chosen) {
  CloseIfOpen(); // the window may be open for a stage already
  Object().SetActive(true);
  if (const auto effects = UI_StageEffectList::instance) {
    preStageOpenEffectState = effects->GetEffectActive(idleEffect);
    effects->StopEffect(idleEffect, false);
  }
  stageID = _stageID;
  const StageEventInfo& stage = baseInfo();
  const SingleDungeonType content = CommonMethod::GetSingleDungeonType(stage.stageType);
  table_data = EntryPayment::RulesOf(content);
  SetShown(party[1].character_slot, content != SingleDungeonType::SEALSTONE);

  for (int star = 0; star < std::ssize(spt_GradeStar); ++star)
    SetShown(spt_GradeStar[star], _clearGrade > star);
  const auto* grades = content == SingleDungeonType::STORY
                           ? TableManager::instance->tableDataStageResult.GetData(stageID)
                           : nullptr;
  lbl_StarTimes->SetText(grades ? Text("IDS_Stage_StarTimes", MinutesAndSeconds(grades->clear_grade_3),
                                       MinutesAndSeconds(grades->clear_grade_2))
                                : "");
  ShowDifficultyMark(chosen);
  UpdateMonsterList(stage);
  UpdateDropItemList(stage);
  InitGameStartBtn();

  backEntry.Open(UI_STATE::ADEVENTURE_STAGE_SELECT, {this, &UI_StageReady::CloseEvent});
  SetFriendCharacter(SingleDungeonData::instance().FindPartner());
}

void UI_StageReady::CloseEvent() {
  backEntry.Remove();
  Object().SetActive(false);
  if (UI_StageEffectList::instance)
    UI_StageEffectList::instance->StopEffect(idleEffect, preStageOpenEffectState);
  for (const Ref<Sprite>& icon : spt_dropItems) SetShown(icon->Object().Parent(), false);
}

void UI_StageReady::CloseIfOpen() {
  if (instance) instance->backEntry.Close();
}

void UI_StageReady::SetEnergyIcon(std::string_view energy_icon_) {
  CommonMethod::SetSprite(sprite_energy_icon, energy_icon_);
}

void UI_StageReady::SetDifficultyLevel() {
  constexpr std::string_view words[] = {"IDS_Difficult_Easy", "IDS_Difficult_Normal", "IDS_Difficult_Hard"};
  const int level = HeroAt(0) ? HeroAt(0)->Level : 0;
  const int advised = CommonMethod::GetStageCombatLevel(stageID);
  const int grade = GradeOf(level, advised);
  lbl_StageName->SetText(baseInfo().themeTitle());
  lbl_StageStory->SetText(baseInfo().themeStory());
  lbl_ConsumePoint->SetText(std::to_string(baseInfo().cost));
  lbl_SumBattlePower->SetText(CommonMethod::GetCommaText(level));
  lbl_EncourageBattlePower->SetText(CommonMethod::GetCommaText(advised));
  difficultyLabel->SetText(Text(words[grade]));
  difficultyLabel->color = lbl_SumBattlePower->color = color.at(grade);
  for (int flag = 0; flag < std::ssize(spt_DifficultFlag); ++flag)
    spt_DifficultFlag[flag]->SetName(spriteName.at(flag <= grade ? grade + 1 : 0));
}

void UI_StageReady::ShowDifficultyMark(Difficulty difficulty) {
  constexpr std::string_view names[] = {"IDS_Difficult_LevelNormal", "IDS_Difficult_Hard",
                                        "IDS_Difficult_VeryHard", "IDS_Difficult_Hell"};
  const auto tab = static_cast<std::size_t>(difficulty);
  CommonMethod::SetSprite(spt_difficulty_mark, difficulty == Difficulty::EASY
                                                   ? "UI/prefab/Common/text_bg_14"
                                                   : "UI/prefab/Common/text_bg_12");
  lbl_difficulty_mark->SetText(tab < std::size(names) ? Text(names[tab]) : "");
}

void UI_StageReady::UpdateMonsterList(const StageEventInfo& stage) {
  TableManager& tables = *TableManager::instance;
  tables.LoadStageMonster(stage.monsterTableID);
  CloseMonsterInfo();
  for (std::size_t place = 0; place < lst_Enemy_info.size(); ++place) {
    EnemyInfo& enemy = lst_Enemy_info[place] = {};
    SetShown(lst_Enemy_icon[place], stage.enemy_id[place] != 0);
    const auto* placed = tables.tableDataStageMonsters.GetData(stage.enemy_id[place]);
    const auto* monster = placed ? tables.tableBaseMonster.GetData(placed->monster_id) : nullptr;
    if (!monster) continue;
    CommonMethod::SetSprite(lst_Enemy_icon[place], monster->image_name);
    enemy.id = monster->reference_id;
    enemy.icon_path = monster->image_name;
    enemy.name = Text(monster->name_kor);
    const auto* status = tables.tableMonsterInfo.GetData(placed->status_index);
    if (!status) continue;
    enemy.attribute = fmt::format("<{}>{}", Text(fmt::format("IDS_Title_MobClass_{}", status->sub_class)),
                                  Text(status->race_ui));
    enemy.lv = status->level;
  }
}

void UI_StageReady::ShowMonsterInfo(int place) {
  const EnemyInfo& enemy = lst_Enemy_info.at(place);
  if (enemy.id == 0) return;
  obj_monster_info->SetActive(true);
  CommonMethod::SetSprite(monster_icon, enemy.icon_path);
  monster_attribute->SetText(enemy.attribute);
  monster_info->SetText(fmt::format("Lv.{} {}", enemy.lv, enemy.name));
}

void UI_StageReady::CloseMonsterInfo() {
  obj_monster_info->SetActive(false);
}

void UI_StageReady::UpdateDropItemList(const StageEventInfo& stage) {
  enum { unnamed, plainName, textKey };
  for (std::size_t place = 0; place < spt_dropItems.size(); ++place) {
    const std::string &sprite = stage.drop_item_sprite[place], &name = stage.ui_reward_id[place];
    const int naming = stage.ui_reward_type[place];
    SetShown(spt_dropItems[place]->Object().Parent(), !sprite.empty());
    if (sprite.empty()) continue;
    CommonMethod::SetSprite(spt_dropItems[place], sprite);
    SetShown(spt_dropItems_name[place], naming != unnamed);
    spt_dropItems_name[place]->SetText(naming == textKey ? Text(name) : name);
  }
  lbl_dropItem_desc->SetText(Text(stage.drop_info_desc));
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
