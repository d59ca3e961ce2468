/*
 * Fills the panel that describes the chosen skill or rune and sets up its upgrade buttons. The
 * three InitDesc methods look up the table rows for the present level and hand them to shared
 * setters for the texts, the cooldown, the materials and the buttons. EnableButtons comes last and
 * joins the rule check from WhyNotRise with what the player can pay. The edition KW uses a single
 * button with an item and gold or crystals, while other editions switch between a button for
 * points and one for crystals.
 */
#include "gear/skills/ui_panel_skill_desc.h"

#include "core/settings/edition.h"
#include "engine/base/format.h"
#include "engine/widgets/label.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_upgrade_slot.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelSkillDesc);

namespace {

// The window must exist before the panel is filled, as the pointer isn't tested.
const UI_SkillManagement& Window() {
  return *UI_SkillManagement::instance;
}

// The message is set after the price is shown, so that it is the last text written to the label
// when the player can't pay.
void ShowPrice(Price& price, Cost cost, std::string_view tooLittle) {
  price.Show(cost);
  if (!cost.CanPay()) price.Object().Get<Label>()->SetText(Text(tooLittle));
}

} // namespace

void UI_PanelSkillDesc::Describe(Kind<UI_PanelSkillDesc>& kind) {
  using Self = UI_PanelSkillDesc;
  kind.Widget("Group_Title/Label_DescSkillName", &Self::skillNameLabel);
  kind.Widget("Group_Title/Label_DescSkill_Desc_Title", &Self::skillDescTitleLabel);
  kind.Widget("Group_Title/Label_DescSkill_Desc", &Self::skillDescLabel);
  kind.Widget("Group_Title/SkillSlot", &Self::skillSlot);
  kind.Widget("Group_Info/Label_levelInfo_title", &Self::levelInfoTitleLabel);
  kind.Widget("Group_Info/Info_NotMax/LvInfo_Before/Label_LvBefore_Desc", &Self::levelBeforeDescLabel);
  kind.Widget("Group_Info/Info_NotMax/LvInfo_After", &Self::levelAfterDescObject);
  kind.Widget("Group_Info/Info_NotMax/LvInfo_After/Label_LvAfter_Desc", &Self::levelAfterDescLabel);
  kind.Widget("Group_Info/Info_NotMax/LvInfo_Awakened", &Self::awakenedDescObject);
  kind.Widget("Group_Info/Info_NotMax/LvInfo_Awakened/Label_Desc", &Self::awakenedDescLabel);
  kind.Widget("Group_CoolTime", &Self::coolTimeObject);
  kind.Widget("Group_CoolTime/Label_cooltime_value", &Self::skillCoolTimeLabel);
  kind.Member("btn_open_upgradeSkill", &Self::btn_open_upgradeSkill);
  kind.Member("lb_needAmount", &Self::lb_needAmount);
  kind.Member("upgradeCashPassiveSkillBtn", &Self::upgradeCashPassiveSkillBtn);
  kind.Member("needCashLabel", &Self::needCashLabel);
  kind.Member("upgradeSkillBook", &Self::upgradeSkillBook);
  kind.Member("upgradeGold", &Self::upgradeGold);
  kind.Operation("OnClickItem", &Self::OnClickItem);
}

void UI_PanelSkillDesc::InitDesc_Active(const CSkillV& skill) {
  const auto* level = LevelRow(skill);
  SetSkillDescText(skill.ID);
  SetSkillLevelDesc(SKILLTAB::Active, skill.ID, skill.Lv);
  SetCoolTime(level);
  skillSlot->InitSlot(skill);
  // At the highest level there is nothing left to buy, so null is passed and the materials are
  // hidden.
  ShowMaterials(IsAtMaximum(skill) ? nullptr : level);
  EnableButtons(WhyNotRise(skill), level ? level->upgrade_skillPoint_value : 0, false);
}

void UI_PanelSkillDesc::InitDesc_Passive(const CSkillV& skill) {
  const auto* level = LevelRow(skill);
  SetSkillDescText(skill.ID);
  SetSkillLevelDesc(SKILLTAB::Passive, skill.ID, skill.Lv);
  SetCoolTime(nullptr);
  skillSlot->InitSlot(skill);
  ShowMaterials(IsAtMaximum(skill) ? nullptr : level);
  // Only passive skills can ask for crystals here; the active and rune variants pass false. A
  // missing row counts as a price of 0 in points.
  EnableButtons(WhyNotRise(skill), level ? level->upgrade_skillPoint_value : 0,
                level && level->upgradeSkillPointType == UI_SkillManagement::CASH_SKILL_POINT_TYPE);
}

void UI_PanelSkillDesc::InitDesc_Rune(const CSkillV& skill, const VInfo& rune) {
  const auto* row = RuneRow(rune.ID, rune.Value);
  // The name and description come from the rune's row for level 1, while the price comes from the
  // row of its present level.
  const auto* texts = RuneRow(rune.ID, 1);
  SetSkillDescText("IDS_Skill_RuneDescTitle", texts ? Text(texts->name_kor) : "",
                   texts ? Text(texts->desc) : "");
  SetSkillLevelDesc(SKILLTAB::Rune, rune.ID, rune.Value);
  SetCoolTime(nullptr);
  skillSlot->InitSlot(skill, rune);
  EnableButtons(WhyNotRise(skill, rune), row ? row->upgrade_skillPoint_value : 0, false);
}

// `title` is a text key and is translated here, but `name` and `text` must arrive already
// translated.
void UI_PanelSkillDesc::SetSkillDescText(std::string_view title, std::string_view name,
                                         std::string_view text) {
  skillDescTitleLabel->SetText(Text(title));
  skillNameLabel->SetText(name);
  skillDescLabel->SetText(text);
}

void UI_PanelSkillDesc::SetSkillDescText(std::int32_t id) {
  SetSkillDescText("IDS_Skill_DescTitle", SkillName(id), SkillDescription(id));
}

// Null hides the cooldown, which is how passive skills and runes leave it out.
void UI_PanelSkillDesc::SetCoolTime(const TableDataSkillLevelUp* level) {
  SetShown(coolTimeObject, level != nullptr);
  if (level) skillCoolTimeLabel->SetText(ToText(level->coolTime, "0.#"));
}

void UI_PanelSkillDesc::ShowMaterials(const TableDataSkillLevelUp* level) {
  // These widgets exist only in the edition KW, so in other editions the method ends here.
  if (!upgradeSkillBook) return;
  SetShown(upgradeSkillBook, level != nullptr);
  SetShown(upgradeGold, level != nullptr);
  if (!level) return; // there is no next level
  // A crystal price borrows the gold widget and hides the item. With a price of 30, upgradeGold
  // shows 30 crystals and the material fields of the row aren't used.
  const bool costsCrystals = level->upgradeSkillPointType == UI_SkillManagement::CASH_SKILL_POINT_TYPE;
  SetShown(upgradeSkillBook, !costsCrystals);
  if (costsCrystals) return upgradeGold->Show({WealthType::Crystal, level->upgrade_skillPoint_value});
  ShowPrice(*upgradeSkillBook, {level->material_id, level->material_count}, "IDS_NMake_Failpop");
  ShowPrice(*upgradeGold, {level->wealth_id, level->wealth_count}, "IDS_MakeItem_Gold_Fail_Title");
}

void UI_PanelSkillDesc::EnableButtons(const std::string& whyNot, std::int32_t price, bool isCash) {
  if (IsKwEdition())
    return btn_open_upgradeSkill->AllowUnless([this, whyNot, isCash] {
      if (!whyNot.empty()) return whyNot;
      // A level that costs crystals takes no item.
      if (!isCash && !upgradeSkillBook->CanPay()) return Text("IDS_NMake_Fail Desc");
      // This one test covers gold and crystals alike, because upgradeGold holds whichever of them
      // the level costs.
      return upgradeGold->CanPay() ? std::string() : Text("IDS_Status_Msg_NotEnoughCash");
    });
  // A reason from the rule check wins over a lack of money. If `whyNot` is empty and the player
  // can't pay, the text for `lack` becomes the reason; if he can pay, the reason stays empty and
  // the button is allowed. The inner function owns its copy of the text.
  const auto allow = [&whyNot](DimButton& button, bool canPay, std::string_view lack) {
    button.AllowUnless([reason = canPay || !whyNot.empty() ? whyNot : Text(lack)] { return reason; });
  };
  SetShown(btn_open_upgradeSkill, !isCash);
  SetShown(upgradeCashPassiveSkillBtn, isCash);
  // Both buttons are set up although just one is shown. With a price of 3 and 5 free points the
  // points button is allowed, and the other compares the same 3 with the crystals.
  allow(*btn_open_upgradeSkill, Window().FreePoints() >= price, "IDS_Skill_Point_Lack");
  allow(*upgradeCashPassiveSkillBtn, UserInfo::instance().GetCrystal() >= price,
        "IDS_Status_Msg_NotEnoughCash");
  for (const auto& label : {lb_needAmount, needCashLabel}) label->SetText(std::to_string(price));
  UI_SkillManagement::instance->ToggleSkillResetButton(!isCash);
}

void UI_PanelSkillDesc::OnClickItem() {
  // The item ID is read back from the price widget, so the panel keeps no copy of it. This needs
  // upgradeSkillBook, which only the edition KW has.
  if (UI_Common::instance)
    UI_Common::instance->OpenPopupSimpleItemInfoLayerUI(upgradeSkillBook->Asked().id,
                                                        upgradeSkillBook->Object());
}
