/*
 * Shows the hero's portrait, level, health, attack power, gold, party role and attack mode. Some
 * values are pushed in by calls such as SetWorldUserInfo and SetHp, while others are read again
 * when a change of purse, party, level or power is announced. The health numbers and the gauges
 * are separate: ShowHealthNumbers writes the numbers and remembers them, and SetHp also moves the
 * gauges. Calls about buffs go on to the buff bar.
 */
#include "world/panels/ui_user_info_mmo.h"

#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/base/format.h"
#include "engine/scene/assets.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buff.h"
#include "hud/ui_user_info.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "player/stats/status_data.h"
#include "ui/popups/alerts.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_world_map_pk.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_UserInfo_mmo);

void UI_UserInfo_mmo::Describe(Kind<UI_UserInfo_mmo>& kind) {
  using Self = UI_UserInfo_mmo;
  kind.Widget("Info/Character/spt_Face", &Self::faceSprite);
  kind.Widget("Info/Character/spt_Warning", &Self::faceWarningSprite);
  kind.Widget("Info/Character/lbl_level", &Self::levelLabel);
  kind.Widget("Info/Character/spt_host", &Self::partyHost);
  kind.Widget("Info/Character/spt_PKModeIcon", &Self::pkModeIcon);
  kind.Widget("Info/Gaugebar/spt_HpGage1", &Self::hpGage);
  kind.Widget("Info/Gaugebar/spt_HpGage2", &Self::hpGage2);
  kind.Widget("Info/Gaugebar/spt_HpGageWarning", &Self::hpGageWarning);
  kind.Widget("Info/Gaugebar/lbl_Hp", &Self::hpLabel);
  kind.Widget("Info/Gaugebar/lbl_HpMax", &Self::hpMaxLabel);
  kind.Widget("Info/Gaugebar/lbl_AttackPower", &Self::attackPowerLabel);
  kind.Widget("Info/group_gold", &Self::goldObject);
  kind.Widget("Info/group_gold/lbl_gold", &Self::goldLabel);
  kind.Member("buffCon", &Self::buffCon);
  kind.Operation("OnClickPkStateChange", &Self::OnClickPkStateChange);
}

void UI_UserInfo_mmo::OnCreate() {
  instance = *this;
  goldObject->SetActive(IsKwEdition());
  SetDrawn(faceWarningSprite, false);
  SetDrawn(hpGageWarning, false);
  Display_PartyHost(false);
  OnChange(*this, Change::Purse, [this] { UpdateGoods(); });
  OnChange(*this, Change::Party, [this] {
    // One is added to HereCount for the party buff: a count of 3 registers 4, and a count of 0
    // registers 1.
    const Party& party = ThisHero().Of<Party>();
    Display_PartyHost(party.IsHost());
    RegisterPartyBuff(1 + party.HereCount());
  });
  // Writes only the label. GetLevel and GetLevel_Old go by what SetLevel has stored.
  OnChange(*this, Change::Level,
           [this] { levelLabel->SetText(std::to_string(UserInfo::instance().GetLevel())); });
  OnChange(*this, Change::Power, [this] { SetAttackPower(UserInfo::instance().GetTotalPower(true)); });
}

void UI_UserInfo_mmo::OnStart() {
  if (!CharacterManager::instance) return;
  const auto hero = CharacterManager::instance->GetCurrentCharacterInfo();
  // Without a current character, the profile gets the zero value of E_CHARACTER.
  ChangeProfile(hero ? hero->e_character : E_CHARACTER{});
}

void UI_UserInfo_mmo::OnDisable() {
  hpGage2->SetFill(hpGage->Fill()); // end the animation of the second gauge
  oldLevel = 0;
}

// Fills the whole frame at once. An id that isn't a hero class leaves it untouched.
void UI_UserInfo_mmo::SetWorldUserInfo(std::int32_t characterID, int hp, int maxHp, int level) {
  if (!IsHeroClass(characterID)) return;
  ChangeProfile(E_CHARACTER{characterID});
  SetHp(hp, maxHp, false);
  SetLevel(level);
  // SetLevel has just stored the level shown before. Clear it, since filling the frame isn't a
  // change of level.
  oldLevel = 0;
  UpdateGoods();
  SetAttackPower(UserInfo::instance().GetTotalPower(true));
  // Must come after SetHp, because SetMaxHP keeps the health stored there in the shared scenes. In
  // other scenes it replaces that number with the maximum.
  SetMaxHP(maxHp);
}

// The last parameter is ignored, so a hit and a healing move the gauges in the same way.
void UI_UserInfo_mmo::SetHp(int hp, int hpMax, bool) {
  ShowHealthNumbers(hp, hpMax);
  MoveHealth(Share(hp, hpMax));
}

void UI_UserInfo_mmo::SetMaxHP(int maxHP) {
  using enum E_SceneType;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  const bool isShared = scene == LOBBY || scene == GUILDLOBBY || scene == BASE || scene == FIELD;
  // With 1,200 of 1,500 shown, a new maximum of 2,000 gives 1,200 / 2,000 in a town or field, but
  // 2,000 / 2,000 elsewhere.
  ShowHealthNumbers(isShared ? shownHp : maxHP, maxHP);
}

void UI_UserInfo_mmo::ShowHealthNumbers(int hp, int hpMax) {
  // Health below zero is stored and shown as 0, so a blow that takes the hero to -30 never shows a
  // minus sign.
  shownHp = std::max(hp, 0);
  shownMaxHp = hpMax;
  hpLabel->SetText(ToText(shownHp, "#,##0"));
  hpMaxLabel->SetText("/ " + ToText(shownMaxHp, "#,##0"));
}

void UI_UserInfo_mmo::SetLevel(int level) {
  // The exchange keeps the level shown until now: after 41 and then 42, GetLevel_Old returns 41. A
  // second call with 42 makes both equal.
  oldLevel = std::exchange(shownLevel, level);
  levelLabel->SetText(std::to_string(level));
}

// For example, 1234.5 is shown as 1,234 and 1235.5 as 1,236.
void UI_UserInfo_mmo::SetAttackPower(float attackPower) {
  attackPowerLabel->SetText(
      ToText(std::nearbyint(attackPower), "#,##0")); // halves are rounded to the even neighbour
}

void UI_UserInfo_mmo::UpdateGoods() {
  if (IsKwEdition()) goldLabel->SetText(ToText(UserInfo::instance().GetGold(), "#,##0"));
}

void UI_UserInfo_mmo::Display_PartyHost(bool visible) {
  partyHost->Object().SetActive(visible);
}

void UI_UserInfo_mmo::ReceivePKModeChange(int pkMode) {
  // Without a hero in the field, the icon keeps its present state.
  if (!FieldHero()) return LogMgr::LogError(LogEnum::Default, "Local Character is Null!!!!!!!!!!!");
  ChangePKMode(pkMode);
}

void UI_UserInfo_mmo::ChangePKMode(int pkMode) {
  pkModeIcon->SetName(GetPKModeSpriteName(pkMode));
  pkModeIcon->Object().SetActive(true);
}

std::string_view UI_UserInfo_mmo::GetPKModeSpriteName(int pkMode) {
  static constexpr std::string_view icons[] = {"icon_status_01", "icon_status_02", "icon_status_03",
                                               "icon_status_04"};
  // The mode is used as an index into icons, so the array must keep the order of the mode values.
  // Party mode has no icon of its own and borrows the one of the guild party.
  const int icon = pkMode == PKM_PARTY ? PKM_GUILDPARTY : pkMode;
  // A mode outside the array, such as -1 or 4, gets the first icon. std::ssize is signed, which
  // keeps the comparison with an int free of conversion.
  return icons[icon >= 0 && icon < std::ssize(icons) ? icon : 0];
}

// Opens the window for choosing the attack mode, if the place allows it. The checks run from
// general to special, and the first that fails ends the click, with a message in most cases.
void UI_UserInfo_mmo::OnClickPkStateChange() {
  if (RefusedOffline("IDS_PrivateLobby_NoRequest")) return;
  if (const auto hero = TownHero())
    return hero->BtnEventActionButton(); // shows that attacks aren't possible in town
  const auto hero = FieldHero();
  if (!hero) return;
  // A hero in the field isn't enough: the loaded scene must be the field itself, and not its PVP
  // variant, which is refused next.
  if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::FIELD)
    return ShowTooltipText("IDS_Item_NotHere");
  if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP)
    return ShowTooltipText("IDS_Dungeon_FreeBattle_Mode");
  const auto original = LoadTemplate("Prefabs/OutGame/OutGame_Common/PkMode_CN");
  if (!original) return;
  const auto window =
      original->CopyUnder(UI_WorldMap::instance->Object().Find("UI"), SceneObject::Place::Zero);
  // The window starts from the hero's present mode, state and time, so he must still be valid
  // here.
  window->Get<UI_WorldMap_PK>()->Initialize(hero->pkMode, hero->pkState, hero->pkTime);
  ChangePKMode(hero->pkMode);
}

// A result of 0 can also mean that the layout has no buff bar.
float UI_UserInfo_mmo::GetBuffTime(std::int32_t buffID) const {
  return buffCon ? buffCon->GetBuffTime(buffID) : 0;
}

void UI_UserInfo_mmo::UnRegisterBuffIcon(int id) {
  if (buffCon) buffCon->UnRegisterBuffIcon(id);
}

void UI_UserInfo_mmo::RegisterBuff(const TableDataWorldBuff& buffData, float lifeTime,
                                   std::span<const float> buffValue) {
  if (buffCon) buffCon->RegisterBuff(buffData, lifeTime, buffValue);
}

void UI_UserInfo_mmo::RegisterSpecialBuff(int id, float lifeTime, float value) {
  if (buffCon) buffCon->RegisterSpecialBuff(id, lifeTime, value);
}

void UI_UserInfo_mmo::UnRegisterSpecialBuff(int id) {
  if (buffCon) buffCon->UnRegisterSpecialBuff(id);
}

// The count includes the hero himself, so he alone is 1. OnCreate passes it on at every change of
// the party.
void UI_UserInfo_mmo::RegisterPartyBuff(int partyMemberCount) {
  if (buffCon) buffCon->RegisterPartyBuff(partyMemberCount);
}

void UI_UserInfo_mmo::RegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& info) {
  if (buffCon) buffCon->RegisterHotTimeBuff(info);
}

void UI_UserInfo_mmo::SetMapBuff(const TableDataWorldBuff& buff, std::span<const float> values) {
  if (buffCon) buffCon->SetMapBuff(buff, values);
}

void UI_UserInfo_mmo::EndMapBuff(const TableDataWorldBuff& buff) {
  if (buffCon) buffCon->EndMapBuff(buff);
}
