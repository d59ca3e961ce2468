// Shows what the server has changed. The handlers have already stored it in `player`.
#include "core/events/notices.h"
#include "core/settings/edition.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/items/item_tabs.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_panel_skill_book.h"
#include "gear/skills/ui_panel_upgrade_skill.h"
#include "gear/skills/ui_popup_reset_point.h"
#include "gear/skills/ui_poup_buy_point.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_setting.h"
#include "hud/action_buttons.h"
#include "net/ask_once.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"

using Sound = SoundDefine::FX;

// Does nothing if the window is closed, since it reads everything when it opens.
void UI_SkillManagement::Refresh() {
  if (!IsSkillManagement) return;
  UpdateSkillInfos();
  if (UpdateSelectSkill()) hasAwoken = true;
  SetCharacterSkillPoint();
  UpdateSkillManagement();
  if (panel_upgrade_skill && panel_upgrade_skill->IsOpen()) panel_upgrade_skill->Show();
  // Open the popup again, so that it shows the current price.
  if (popupResetPoint->IsOpen() && selectSkill) popupResetPoint->OpenPopup(selectSkill);
}

void UI_SkillManagement::Complete_ImproveSkill() {
  Refresh();
  const bool awakens = std::exchange(hasAwoken, false);
  if (!IsSkillManagement || curTab == SKILLTAB::Rune) return; // the player has chosen a rune meanwhile
  SoundManager::Play(awakens ? Sound::SKILL_AWAKEN : Sound::SKILL_UPGRADE);
  if (IsKwEdition() && selectSkill)
    CommonMethod::CreateEventOpenTooltip(Text("IDS_SkillEnhance_Desc", SkillName(selectSkill->ID)));
}

void UI_SkillManagement::Complete_ImproveRune() {
  Refresh();
  if (IsSkillManagement) SoundManager::Play(Sound::SKILL_UPGRADE);
}

void UI_SkillManagement::Complete_ResetAllSkill() {
  Complete_ResetPartSkill();
}

void UI_SkillManagement::Complete_ResetPartSkill() {
  Refresh();
  hasAwoken = false; // the skill has only returned to its first grade
  if (popupResetPoint) popupResetPoint->ClosePopup();
}

void UI_SkillManagement::Complete_BuyPoint() {
  Refresh();
  if (popupBuyPoint) popupBuyPoint->ClosePopup();
  ShowTooltipText("IDS_Skill_Point_Buy_Success");
}

// Called when the action pad has other skills. Either the player has changed them or chosen another set, or a
// skill has become another one.
void UI_SkillManagement::Complete_EquipSkills() {
  Refresh();
  if (IsSkillManagement && AskedRequest()) ShowTooltipText("IDS_Skill_EquipCondition");
  if (UserInfo::instance().HasAccount())
    CommonMethod::UpdateActionButtons(UserInfo::instance().Account().LeaderCharater);
}

void UI_SkillManagement::OnSkillSetChanged() {
  if (IsSkillManagement)
    panel_skillSettingDesc->SetSelectedSkillSetButton(UserInfo::instance().selectedSkillSetIndex);
}

void UI_SkillManagement::CompleteEquipSkillSecretBook() {
  Refresh();
  if (!IsSkillManagement || !selectSkill) return;
  panel_skillBook->ClearMultiSelectItem();
  panel_skillBook->InitSkillBook(selectSkill->ID, BookIn(*selectSkill), SkillBook_InvenTab::INVEN);
}
