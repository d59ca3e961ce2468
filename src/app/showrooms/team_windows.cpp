/*
 * Fills the windows that list heroes and show one of them in detail, and the slots that pair a
 * picture with a text. The Describe methods tie fields and click operations to names in the
 * layout, where a path such as LevelFrame/Level reaches a nested widget. Pictures are found
 * through LookOf, and each caller handles its null answer before it touches the sprite. A click on
 * a hero's panel hands the hero's id to the detail window.
 */
#include "app/showrooms/team_windows.h"

#include "core/helpers/scene_name.h"
#include "engine/host/application.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_level_slider_bar.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_UnitDetailSkill);
COMPONENT(UI_UnitDetailEquipment);
COMPONENT(UI_UnitDetailStatus);
COMPONENT(UI_UnitDetailInfomation);
COMPONENT(UI_UnitDetailWindow);
COMPONENT(UI_TeamManagement_Character_Panel);
COMPONENT(UI_TeamManagement);
COMPONENT(UI_SummonInfo);

namespace {

// The number appears in the text alone. Whether a skill counts as locked is decided by level 0 in
// UI_UnitDetailSkill::Initialize.
constexpr int levelThatOpensSkills = 30;

const ITableDataResources* LookOf(std::int32_t id) {
  // Null if the table has no row for the id. The row belongs to the table, so callers read it at
  // once and don't keep the pointer.
  return TableManager::instance->tableResources.GetData(id);
}

} // namespace

void UI_UnitDetailSkill::Describe(Kind<UI_UnitDetailSkill>& kind) {
  kind.Widget("Image", &UI_UnitDetailSkill::skillImageSprite);
  kind.Widget("LevelFrame", &UI_UnitDetailSkill::levelFrameSprite);
  kind.Widget("LevelFrame/Level", &UI_UnitDetailSkill::skillLevelLabel);
  kind.Widget("Description", &UI_UnitDetailSkill::skillDescriptionLabel);
}

void UI_UnitDetailSkill::OnCreate() {
  // Both start hidden, so a slot whose first id has no row in the table shows neither an empty
  // picture nor an empty frame.
  SetShown(skillImageSprite, false);
  SetShown(levelFrameSprite, false);
}

void UI_UnitDetailSkill::Initialize(std::int32_t id, int level) {
  // Stored before the lookup, so after a failed call these fields hold the new request while the
  // widgets still show the previous one.
  skillID = id;
  skillLevel = level;
  const auto* look = LookOf(id);
  if (!look) {
    if (hasDeveloperTools)
      LogMgr::LogWarning(LogEnum::Default, "[UI_UnitDetailSkill : Initialize] Not Found Resources Data {}",
                         id);
    return;
  }
  // The two cases use opposite parts of the slot: level 0 shows the description, any other level
  // shows the frame with the number. Both are set each time, because the same slot can change from
  // one case to the other.
  SetShown(skillDescriptionLabel, level == 0);
  SetShown(levelFrameSprite, level != 0);
  if (level == 0) {
    // The greyed picture is a sprite of its own, found by suffix: a spriteName of "slash" becomes
    // "slash_off".
    CommonMethod::SetSprite(skillImageSprite, look->spriteName + "_off");
    return skillDescriptionLabel->SetText(Text("IDS_Team_SkillFrom", levelThatOpensSkills));
  }
  SetShown(skillImageSprite, true);
  CommonMethod::SetSprite(skillImageSprite, look->spriteName);
  skillLevelLabel->SetText(std::to_string(level));
}

void UI_UnitDetailEquipment::Describe(Kind<UI_UnitDetailEquipment>& kind) {
  kind.Widget("Image", &UI_UnitDetailEquipment::equipmentImageSprite);
  kind.Widget("Level", &UI_UnitDetailEquipment::levelLabel);
}

void UI_UnitDetailEquipment::Activate(std::int32_t id, int level) {
  itemID = id;
  itemLevel = level;
  levelLabel->SetText(std::to_string(level));
}

void UI_UnitDetailStatus::Describe(Kind<UI_UnitDetailStatus>& kind) {
  kind.Member("obj_statusTextParent", &UI_UnitDetailStatus::obj_statusTextParent);
  kind.Member("grid", &UI_UnitDetailStatus::grid);
  // Closing is the same Deactivate that OnCreate calls, so the window starts closed and returns
  // through Activate.
  kind.Operation("OnClickClose", &UI_UnitDetailStatus::Deactivate);
}

void UI_UnitDetailInfomation::Describe(Kind<UI_UnitDetailInfomation>& kind) {
  using Self = UI_UnitDetailInfomation;
  kind.Member("lbl_attackPower", &Self::lbl_attackPower);
  kind.Member("lbl_defence", &Self::lbl_defence);
  kind.Member("lbl_HealthPoint", &Self::lbl_HealthPoint);
  kind.Member("lbl_StaminaPoint", &Self::lbl_StaminaPoint);
  kind.Member("lbl_AttackSpeed", &Self::lbl_AttackSpeed);
  kind.Member("ui_DetailStatus", &Self::ui_DetailStatus);
  kind.Member("ui_levelSlideBar", &Self::ui_levelSlideBar);
  kind.Member("ui_skillLayout", &Self::ui_skillLayout);
  kind.Member("ui_equipmentLayout", &Self::ui_equipmentLayout);
  // The handler passes on characterID and characterLevel as they are at the click, and needs
  // ui_DetailStatus to be bound by then.
  kind.Operation("OnClickStatusDetailWindow", &Self::OnClickStatusDetailWindow);
}

void UI_UnitDetailWindow::Describe(Kind<UI_UnitDetailWindow>& kind) {
  kind.Member("spt_unitImage", &UI_UnitDetailWindow::spt_unitImage);
  kind.Member("lbl_unitName", &UI_UnitDetailWindow::lbl_unitName);
  kind.Member("lbl_battlePower", &UI_UnitDetailWindow::lbl_battlePower);
  kind.Member("ui_detailImformation", &UI_UnitDetailWindow::ui_detailImformation);
  // The layout finds the operation by this string, so the string has to keep its spelling even if
  // the method is renamed.
  kind.Operation("OnCliclCloseWindow", &UI_UnitDetailWindow::OnCliclCloseWindow);
  kind.Operation("OnItemTestEXP", &UI_UnitDetailWindow::OnItemTestEXP); // no layout calls this
}

void UI_TeamManagement_Character_Panel::Describe(Kind<UI_TeamManagement_Character_Panel>& kind) {
  using Self = UI_TeamManagement_Character_Panel;
  kind.Member("ui_detailWindow", &Self::ui_detailWindow);
  kind.Widget("Image", &Self::characterImageSprite);
  kind.Widget("Level", &Self::levelLabel);
  kind.Widget("Name", &Self::nameLabel);
}

void UI_TeamManagement_Character_Panel::Activate(std::int32_t id, int level) {
  // Both fields are set before the tables are asked, so an id without rows still ends up here,
  // while the picture, the name and the click handler stay as they were.
  characterID = id;
  characterLevel = level;
  const auto* hero = TableManager::instance->tableBaseCharacter.GetData(id);
  const auto* look = LookOf(id);
  // Both rows are needed: the hero's row gives the name, the resources row gives the picture.
  if (!hero || !look) {
    // The suffix tells which lookup failed. With a hero but no picture the message ends in "Data
    // Resources"; without a hero it ends in "Data", whether or not the picture was found.
    return LogMgr::LogWarning(LogEnum::Default,
                              "[UI_TeamManagement_Character_Panel : Activate(int id)] Not Found Table Data{}",
                              hero ? " Resources" : "");
  }
  CommonMethod::SetSprite(characterImageSprite, look->spriteName);
  levelLabel->SetText(std::to_string(level));
  nameLabel->SetText(hero->name_kor);
  // A panel without a Button can't be clicked but is filled all the same. The handler reads
  // characterID at the click, so it uses the id of the latest Activate.
  if (const auto button = Object().Get<Button>()) button->click.Add(*this, [this] { OnClickItem(); });
}

void UI_TeamManagement_Character_Panel::OnClickItem() {
  // The detail window is optional, and a panel without one ignores the click. It gets the id but
  // not the level.
  if (ui_detailWindow) ui_detailWindow->Activate(characterID);
}

void UI_TeamManagement::Describe(Kind<UI_TeamManagement>& kind) {
  kind.Member("lst_panel", &UI_TeamManagement::lst_panel);
  kind.Operation("OnClickGotoLobby", &UI_TeamManagement::OnClickGotoLobby);
  kind.Operation("OnClickCheatGold", &UI_TeamManagement::OnClickCheatGold); // no layout calls this
  kind.Operation("OnClickCheatItem", &UI_TeamManagement::OnClickCheatItem); // no layout calls this
}

void UI_TeamManagement::OnClickGotoLobby() {
  CommonMethod::LoadLevel(SceneName::LOBBY, false);
}

void UI_SummonInfo::Describe(Kind<UI_SummonInfo>& kind) {
  kind.Member("spt_imageFrame", &UI_SummonInfo::spt_imageFrame);
  kind.Member("spt_Image", &UI_SummonInfo::spt_Image);
  kind.Member("spt_textFrame", &UI_SummonInfo::spt_textFrame);
  kind.Member("lbl_text", &UI_SummonInfo::lbl_text);
}

void UI_SummonInfo::Initialize(std::int32_t id, std::string_view text) const {
  // The frame stands for the whole slot: if it isn't bound, neither this method nor ToggleSlot
  // touches the other widgets.
  if (!spt_imageFrame) return;
  const auto* look = LookOf(id);
  // Comes before the early return, so that a slot that showed a picture earlier is hidden when the
  // new id has none.
  ToggleSlot(look != nullptr);
  if (!look) return;
  CommonMethod::SetSprite(spt_Image, look->spriteName);
  lbl_text->SetText(text);
}

std::string UI_SummonInfo::GetEnemyImageName(int id) {
  // Ids count from 0 but the pictures from 1, with three digits: 0 gives monster_profile_001_mini
  // and 3 gives monster_profile_004_mini, while -1 and 4 give an empty string.
  return id >= 0 && id <= 3 ? fmt::format("monster_profile_{:03}_mini", id + 1) : "";
}

void UI_SummonInfo::ToggleSlot(bool activate) const {
  if (!spt_imageFrame) return;
  // The three sprites share a type and fit into one list. The label has another type and needs its
  // own call.
  for (const Ref<Sprite>& sprite : {spt_imageFrame, spt_Image, spt_textFrame}) SetShown(sprite, activate);
  SetShown(lbl_text, activate);
}
