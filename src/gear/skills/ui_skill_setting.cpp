/*
 * Puts the chosen skill on a slot of the action pad and switches between sets of skills.
 * InitSkillSetting stores the skill and draws the panel from the hero's record. A touch on a slot
 * then works out a new pad on a copy and sends it whole, and a touch on a set sends only its
 * index. Neither writes to the record here, so the panel shows the new state only when it is drawn
 * again after the record has changed. Cooldowns block both kinds of change.
 */
#include "gear/skills/ui_skill_setting.h"

#include "core/events/notices.h"
#include "core/helpers/common_data.h"
#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_setting_btn.h"
#include "gear/skills/ui_skill_upgrade_slot.h"
#include "hud/ui_buttons.h"
#include "net/ask_once.h"
#include "player/account/cool_times.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SkillSetting);

using enum WorldMap_CM_Protocol;

namespace {

// Needs the skill buttons to have consecutive values in E_BUTTONS: slot 0 is SKILL1, slot 2 is two
// values further.
E_BUTTONS ButtonOf(std::ptrdiff_t slot) {
  return static_cast<E_BUTTONS>(static_cast<std::int32_t>(E_BUTTONS::SKILL1) + slot);
}

bool CheckCoolTimeSkill(std::ptrdiff_t slot) {
  return ThisHero().Of<CoolTimes>().Cools(ButtonOf(slot));
}

// Returns the pad with the skill in `slot`. If the skill was in another slot, the two skills swap places. If
// it was in `slot` already, it is removed.
UI_SkillSetting::Pad ChangSettingSlotData(UI_SkillSetting::Pad pad, int slot, std::int32_t skill) {
  // The old place must be found before the exchange, or the search could hit the copy just
  // written. Take a pad 5, 7, 9 and slot 0. Skill 9 gives 9, 7, 5, as the 5 moves to where the 9
  // was. Skill 5 gives 0, 7, 9. Skill 4 was nowhere on the pad, so it replaces the 5 and gives 4,
  // 7, 9.
  const auto now = std::ranges::find(pad, skill);
  const std::int32_t there = std::exchange(pad[slot], skill);
  if (now != pad.end()) *now = there == skill ? 0 : there;
  return pad;
}

struct ClassIcons {
  E_CHARACTER heroClass;
  std::string_view normal, special;
};
constexpr ClassIcons classIcons[] = {
    {E_CHARACTER::LONG_SWARD, CommonData::WARRIOR_ATTACK_ICON_PATH, CommonData::WARRIOR_SPECIAL_ICON_PATH},
    {E_CHARACTER::Macho, CommonData::MACHO_ATTACK_ICON_PATH, CommonData::MACHO_SPECIAL_ICON_PATH},
    {E_CHARACTER::BOW, CommonData::BOW_ATTACK_ICON_PATH, CommonData::ARCHER_SPECIAL_ICON_PATH},
    {E_CHARACTER::SORCERER, CommonData::SORCERER_ATTACK_ICON_PATH, CommonData::SORCERER_SPECIAL_ICON_PATH},
};

} // namespace

void UI_SkillSetting::Describe(Kind<UI_SkillSetting>& kind) {
  using Self = UI_SkillSetting;
  kind.Extends<SkillPopup>();
  kind.Widget("Group_Popup/DescSkillSetting/SkillSlot", &Self::skillSlot);
  kind.Widget("Group_Popup/DescSkillSetting/Label_SkillName", &Self::nameLabel);
  kind.Widget("Group_Popup/DescSkillSetting/Label_SkillDesc", &Self::descLabel);
  kind.Widget("Group_Popup/SkillPadSlot/Special", &Self::jobSpecialSprite);
  kind.Widget("Group_Popup/SkillPadSlot/NormalAttack", &Self::jobNormalAttackSprite);
  kind.Member("listBtnGroup", &Self::listBtnGroup);
  kind.Member("skillSetButtns", &Self::skillSetButtns);
  kind.Operation("OnClick_Skill_1", &Self::OnClick_Skill_1);
  kind.Operation("OnClickSkill", &Self::OnClickSkill);
  kind.Operation("OnClickSkillSet", &Self::OnClickSkillSet);
}

// Tells the pad on the battle screen about slots whose skill differs between the two states.
// Nothing happens while that pad doesn't exist.
void UI_SkillSetting::UpdateManualSkills(const Pad& before, const Pad& after) {
  const auto pad = UI_Buttons::instance;
  if (!pad) return;
  for (std::size_t slot = 0; slot < after.size(); ++slot) {
    if (after[slot] == before[slot]) continue;
    // An emptied slot gets OffManualSkill and a replaced skill gets OnManualSkill. A skill in a
    // slot that was empty gets OnManualSkill too, except in KW. From 0, 7, 9 to 4, 7, 0, slot 1 is
    // skipped, slot 2 is switched off, and slot 0 is switched on, or off in KW.
    const bool isAutomatic = after[slot] != 0 && (before[slot] != 0 || !IsKwEdition());
    isAutomatic ? pad->OnManualSkill(ButtonOf(slot)) : pad->OffManualSkill(ButtonOf(slot));
  }
}

void UI_SkillSetting::OpenPopup(const SharedSkill& skill) {
  InitSkillSetting(skill);
  // In KW the panel belongs to the window, so filling it is enough and no popup is opened.
  if (!IsKwEdition()) Open(UI_POPUP_STATE::SKILL_EQUIP_SKILL);
}

void UI_SkillSetting::InitSkillSetting(const SharedSkill& skill) {
  if (IsKwEdition()) ShowBody();
  // OnClickSkill reads this later, so a touch on a slot refers to the skill shown last. Null is
  // allowed: the panel then has empty texts and ignores those touches.
  selectSkillData = skill;
  ShowClassIcons();
  UpdateSkillSetting();
  SetSelectedSkillSetButton(UserInfo::instance().selectedSkillSetIndex);
  SetShown(skillSlot, skill != nullptr);
  if (skill) skillSlot->InitSlot(*skill);
  nameLabel->SetText(skill ? SkillName(skill->ID) : "");
  descLabel->SetText(skill ? SkillDescription(skill->ID) : "");
}

void UI_SkillSetting::ShowClassIcons() {
  const E_CHARACTER heroClass{UI_SkillManagement::instance->curCharId};
  const auto icons = std::ranges::find(classIcons, heroClass, &ClassIcons::heroClass);
  // A class without an entry keeps the icons that the sprites have already.
  if (icons == std::end(classIcons)) return;
  CommonMethod::SetSprite(jobSpecialSprite, icons->special);
  CommonMethod::SetSprite(jobNormalAttackSprite, icons->normal);
}

void UI_SkillSetting::UpdateSkillSetting() {
  const auto* hero =
      TableManager::instance->tableBaseCharacter.GetData(UI_SkillManagement::instance->curCharId);
  const Pad pad = UserInfo::instance().GetCurrentCharacterSkill();
  // The loop follows the number of buttons, which must not exceed the size of the pad. If the
  // class has no table row, the unlock level passed on is 0.
  for (std::size_t slot = 0; slot < listBtnGroup.size(); ++slot)
    listBtnGroup[slot]->SetBtnInfo(static_cast<int>(slot), pad[slot],
                                   hero ? hero->skillSlot_unlockLv[slot] : 0);
}

void UI_SkillSetting::SetSelectedSkillSetButton(int index) {
  for (int i = 0; i < std::ssize(skillSetButtns); ++i) SetShown(skillSetButtns[i]->Find("On"), i == index);
}

// During a lesson, a second touch doesn't remove the skill again.
void UI_SkillSetting::OnClick_Skill_1() {
  const bool isHere =
      selectSkillData && UserInfo::instance().GetCurrentCharacterSkill()[0] == selectSkillData->ID;
  // Only the first slot has this exception. With the skill already there during a lesson, the
  // popup just closes, and in KW nothing happens.
  if (!isHere || !IsLessonRunning()) {
    OnClickSkill(0);
  } else if (!IsKwEdition()) {
    ClosePopup();
  }
}

void UI_SkillSetting::OnClickSkill(int slot) {
  // Ignore touches while the player changes to another set of skills, or they would change the new set.
  if (!selectSkillData || IsAsked(CM_SKILL_SET_CHANGE)) return;
  const std::int32_t skill = selectSkillData->ID;
  // Passive skills stop here, and the popup stays open, unlike after the cooldown message below.
  if (!UI_SkillManagement::instance->FindSkillInActiveList(skill))
    return ShowTooltipText("IDS_Skill_NotForSlot");
  const Pad pad = UserInfo::instance().GetCurrentCharacterSkill();
  const auto now = std::ranges::find(pad, skill);
  // A swap changes two slots, and cooldowns are looked up by button, so both must be ready. To
  // move a skill from slot 2 to slot 0, slots 0 and 2 are checked. A skill that isn't on the pad
  // needs only the target slot.
  if (CheckCoolTimeSkill(slot) || (now != pad.end() && CheckCoolTimeSkill(now - pad.begin()))) {
    ShowTooltipText("IDS_Skill_Skillslot_Change_Cooltime");
  } else {
    SaveSkillSetting(ChangSettingSlotData(pad, slot, skill));
  }
  if (!IsKwEdition()) ClosePopup();
}

// Sends every slot and not just the changed ones, along with the index of the set they belong to.
// The pad must fit into m_nSelectSkill, as the copy doesn't check its size.
void UI_SkillSetting::SaveSkillSetting(const Pad& pad) {
  Request_Skill_Change request(CM_SKILL_CHANGE);
  std::ranges::copy(pad, request.m_nSelectSkill.begin());
  request.skillSetIndex = static_cast<std::uint8_t>(UserInfo::instance().selectedSkillSetIndex);
  AskOnce(request, NoCallbacks(), {WorldMap_SM_Protocol::SM_SKILL_CHANGE_RESULT});
}

void UI_SkillSetting::OnClickSkillSet(int index) {
  UserInfo& user = UserInfo::instance();
  // One running cooldown is enough to refuse, since a new set may replace the skill in every slot.
  // This is checked first, so even a touch on the present set shows the notice.
  if (ThisHero().Of<CoolTimes>().IsAnyCooling())
    return CommonMethod::CreateEventOpenSystemNotice(Text("IDS_Notice7_ContentUnlock_SkillSlot_Cool_Time"));
  if (index == user.selectedSkillSetIndex) return;
  RequestSkillSetChange request(CM_SKILL_SET_CHANGE);
  request.skillSetIndex = static_cast<std::uint8_t>(index);
  // Until this request is answered, OnClickSkill ignores touches. The selected index isn't changed
  // here, so the mark stays on the old set for now.
  AskOnce(request, NoCallbacks());
}
