/*
 * Chooses the pictures of the action buttons and the state of the skill slots. The SetButtonIcon
 * overloads feed each other: a hero's status is turned into his id and skills, these into one call
 * per slot, and ShowSlot ends in the overload that takes a path and writes to the widgets. Those
 * widgets are looked up in dic_buttonIcon, which OnCreate fills, so it must run before any picture
 * is set. Touch, lock and red dot belong to UI_Buttons, which may be absent; the pictures are set
 * all the same.
 */
#include "hud/ui_button_icons.h"

#include "combat/skills/skill_info.h"
#include "combat/team/stage_hero.h"
#include "combat/units/unit_data.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/widgets/button.h"
#include "hud/button_icon_name.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buttons.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_ButtonIcons);

namespace {

struct ClassIcons {
  E_CHARACTER hero;
  std::string_view attack, dash; // if empty, the button keeps its picture
};

// A hero without a row here keeps the attack and dash pictures that the buttons have.
constexpr ClassIcons classIcons[] = {
    {E_CHARACTER::LONG_SWARD, ButtonIconName::WARRIOR_ATTACK, ButtonIconName::WARRIOR_SPECIAL},
    {E_CHARACTER::Macho, ButtonIconName::MACHO_ATTACK, ButtonIconName::MACHO_SPECIAL},
    {E_CHARACTER::BOW, ButtonIconName::BOW_ATTACK, ButtonIconName::ARCHER_SPECIAL},
    {E_CHARACTER::SORCERER, ButtonIconName::SORCERER_ATTACK, ButtonIconName::SORCERAL_SPECIAL},
    {E_CHARACTER::SHINMU, ButtonIconName::WARRIOR_ATTACK, {}},
};

constexpr std::int32_t targetOnCommand = 24, targetOffCommand = 25;

// The hero whose level unlocks the slots.
struct SlotOwner {
  // The default values stand for a hero who isn't known.
  std::int32_t heroId = 0, level = 0;
  bool opensEmptySlots = false; // a tap on an empty slot opens the hero's skills
};

// Returns the level that unlocks the slot, or 0 if it is unlocked.
int LevelThatOpens(E_BUTTONS button, const SlotOwner& owner) {
  const auto* hero = TableManager::instance->tableBaseCharacter.GetData(owner.heroId);
  // Buttons other than skill buttons, and heroes without a row, need no level. If a slot needs
  // level 20, a hero of level 12 gets 20 and a hero of level 20 gets 0.
  const int level = hero && IsSkillButton(button) ? hero->skillSlot_unlockLv[SlotOfButton(button)] : 0;
  return owner.level < level ? level : 0;
}

void ShowSlot(E_BUTTONS button, std::int32_t skillId, const SlotOwner& owner) {
  const TableDataSkillInfo* skill = SkillRow(skillId);
  // A skill in the slot overrides the level check. That leaves three cases: filled, locked with
  // the level shown on it, and empty, which means unlocked without a skill.
  const int opensAt = skill ? 0 : LevelThatOpens(button, owner);
  const bool isEmpty = !skill && opensAt == 0;
  const std::string_view withoutSkill = isEmpty ? " " : ButtonIconName::SKILL_DEFAULD;
  UI_ButtonIcons::SetButtonIcon(button, skill ? skill->icon_path : withoutSkill, opensAt);

  const auto pad = UI_Buttons::instance;
  if (!pad) return;
  // A locked slot doesn't react. An empty one does so only if the owner opens empty slots, and the
  // last argument tells the pad whether there is a skill behind the tap.
  pad->EnabledButton(button, skill || (isEmpty && owner.opensEmptySlots), skill != nullptr);
  // The lock covers empty slots as well as locked ones; the red dot marks only empty ones, where a
  // skill could be put.
  pad->SetLockBtn(button, !skill);
  pad->SetRedDotToButton(button, isEmpty && !IsKwEdition());
}

} // namespace

void UI_ButtonIcons::ButtonIconInfo::Describe(RecordMembers<ButtonIconInfo>& members) {
  members.Member("e_buttonType", &ButtonIconInfo::e_buttonType);
  members.Member("button", &ButtonIconInfo::button);
  members.Member("buttonBackIcon", &ButtonIconInfo::buttonBackIcon);
  members.Member("label", &ButtonIconInfo::label);
}

void UI_ButtonIcons::Describe(Kind<UI_ButtonIcons>& kind) {
  kind.Member("lst_buttonIcon", &UI_ButtonIcons::lst_buttonIcon);
}

void UI_ButtonIcons::OnCreate() {
  instance = *this;
  // If two entries have the same button type, the later one wins.
  for (const ButtonIconInfo& info : lst_buttonIcon) dic_buttonIcon[info.e_buttonType] = info;
}

void UI_ButtonIcons::SetButtonIcon(E_BUTTONS button, std::string_view iconPath, int level) {
  const ButtonIconInfo& info = dic_buttonIcon[button];
  const std::string_view name = CommonMethod::GetPathSpriteName(iconPath);
  if (info.button) {
    info.button->SetSprite(Button::State::Normal, name);
    info.button->SetSprite(Button::State::Hover, name);
  }
  if (info.buttonBackIcon) info.buttonBackIcon->SetName(name);
  // Level 0 means that there is no level to show.
  SetShown(info.label, level != 0);
  SetText(info.label, std::to_string(level));
}

void UI_ButtonIcons::SetButtonIcon(E_BUTTONS button, std::int32_t skillId) {
  const TableDataSkillInfo* skill = SkillRow(skillId);
  // An unknown skill leaves the button as it is, unlike in ShowSlot, where it counts as no skill.
  if (!skill) return;
  SetButtonIcon(button, skill->icon_path, 0);
  // The call above has set the back picture by its bare name; this sets it again from the full
  // path, so it has to come second.
  CommonMethod::SetSprite(dic_buttonIcon[button].buttonBackIcon, skill->icon_path);
}

void UI_ButtonIcons::SetButtonIcon(std::int32_t characterID,
                                   const std::array<std::int32_t, skillSlots>& skills) {
  const auto icons = std::ranges::find(classIcons, static_cast<E_CHARACTER>(characterID), &ClassIcons::hero);
  if (icons != std::end(classIcons)) {
    SetButtonIcon(E_BUTTONS::ATTACK, icons->attack, 0);
    if (!icons->dash.empty()) SetButtonIcon(E_BUTTONS::DASH, icons->dash, 0);
  }
  // The shield fighter raises his shield instead of rolling. He can't dash, so hide that button. During a
  // lesson, the lesson shows and hides buttons.
  const bool dashes = static_cast<E_CHARACTER>(characterID) != E_CHARACTER::Macho;
  SetButtonIcon(E_BUTTONS::DODGE, dashes ? "btn_dodge" : "btn_shield", 0);
  if (!IsLessonRunning()) SetShown(UI_Buttons::GetBtnObject(E_BUTTONS::DASH), dashes);
  // The connection to the towns may exist during a stage, so check for a stage's hero first.
  const bool isStage = StageHero() || !WorldMap_PacketManager::instance;
  // The two functions differ in whose level unlocks the slots: the stage hero's or that of the
  // account's current character. With neither a stage hero nor a town connection, the stage
  // version is used, and it copes with a missing hero.
  const auto setSlot = isStage ? SetSkillIcon : SetSkillIcon_MMO;
  for (int slot = 0; slot < skillSlots; ++slot) setSlot(ButtonOfSlot(slot), skills[slot]);

  const auto pad = UI_Buttons::instance;
  if (!pad) return;
  for (int slot = 0; slot < skillSlots; ++slot) {
    if (skills[slot] != 0) {
      pad->UpdateManualSkill(ButtonOfSlot(slot));
    } else {
      // Switch the sprite off for an empty slot, or it could stay on from the skill that was there
      // before.
      pad->SetAutoSkillSprite(ButtonOfSlot(slot), false);
    }
  }
}

void UI_ButtonIcons::SetButtonIcon(const CharacterStatus& status) {
  std::array<std::int32_t, skillSlots> skills{};
  for (int slot = 0; slot < skillSlots; ++slot) skills[slot] = UserInfo::GetSkill(&status, slot);
  SetButtonIcon(status.ID, skills);
}

// The class isn't used: the icons come from the account's current character, and nothing changes
// if there is none.
void UI_ButtonIcons::SetButtonIcon(E_CHARACTER) {
  if (const auto hero = UserInfo::instance().Character) SetButtonIcon(*hero);
}

void UI_ButtonIcons::SetSkillIcon(E_BUTTONS button, std::int32_t skillId) {
  const auto hero = OfStageHero<UnitData>();
  // The hero may be there before his status data, so test both.
  const bool known = hero && hero->statusData;
  ShowSlot(button, skillId, known ? SlotOwner{hero->unitId, hero->statusData->unitLevel} : SlotOwner{});
}

void UI_ButtonIcons::SetSkillIcon_MMO(E_BUTTONS button, std::int32_t skillId) {
  const CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  // In contrast to a stage, a tap on an empty slot is accepted here.
  ShowSlot(button, skillId, {hero.ID, hero.Level, true});
}

void UI_ButtonIcons::SetAutoIcon(bool isAutoAI, bool) {
  // The nation code goes along as a suffix, because the picture depends on the language. The
  // second parameter has no effect.
  CommonMethod::SetSprite(dic_buttonIcon[E_BUTTONS::AUTO].buttonBackIcon,
                          TranslatedSpritePath("HUD", isAutoAI ? "btn_auto_02" : "btn_auto_01",
                                               "_" + GameOption::GetNationCode()));
}

void UI_ButtonIcons::SetTargetModeIcon(bool isTargetMode) {
  const auto* command = ClientCommand(isTargetMode ? targetOnCommand : targetOffCommand);
  // The command's first parameter is a text key, and its text is the path of the sprite.
  CommonMethod::SetSprite(dic_buttonIcon[E_BUTTONS::TARGET].buttonBackIcon,
                          command ? Text(command->listParams[0]) : "");
}
