#include "hud/ui_user_info.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/common_method.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buff.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "player/account/hero_class.h"
#include "player/stats/status_data.h"
#include "stage/run/main.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"

COMPONENT(UI_UserInfo);

namespace {

constexpr float lowHealthAfterSwap = 0.1f;
constexpr double swapSeconds = 0.5;

E_CHARACTER ClassOf(const auto& hero) {
  return hero ? hero->e_character : E_CHARACTER{};
}

void ShowGaugesOf(const UnitData& hero) {
  if (const auto demon = UI_Shinmu::instance) {
    demon->Cancel();
    demon->AccumCharge(static_cast<float>(hero.demonformGauge_amount));
  }
  const auto pad = UI_Buttons::instance;
  if (!pad) return;
  for (int slot = 0; slot < skillSlots; ++slot) {
    pad->EndSkillSpecialCharge(ButtonOfSlot(slot));
    pad->AccumSkillSpecialCharge(ButtonOfSlot(slot), static_cast<float>(hero.special_skillAmount[slot]),
                                 static_cast<float>(hero.special_SkillMax[slot]), false);
  }
}

} // namespace

void UI_UserInfo::Describe(Kind<UI_UserInfo>& kind) {
  using Self = UI_UserInfo;
  kind.Widget("Info/Hp/Gage", &Self::hpGage);
  kind.Widget("Info/Hp/Trail", &Self::hpGage2);
  kind.Widget("Info/Hp/Warning", &Self::hpGageWarning);
  kind.Widget("Info/Hp/Now", &Self::lbl_hp);
  kind.Widget("Info/Hp/Most", &Self::lbl_hpMax);
  kind.Widget("Info/Mp/Gage", &Self::mpGage);
  kind.Widget("Info/Sp/Gage", &Self::spGage);
  kind.Widget("Info/Face", &Self::spt_face);
  kind.Widget("Info/Face/Warning", &Self::spt_faceWarning);
  kind.Widget("Info/Level/Number", &Self::lbl_level);
  kind.Widget("Info/spt_bg_QuestStone/FX_UI_QuestStoneFull", &Self::FXDragonball_Full);
  kind.Widget("SwapInfo/Slide", &Self::twn_infoSwap);
  kind.Widget("SwapInfo/Slide/Face", &Self::spt_faceSwap);
  kind.Widget("SwapInfo/Slide/Hp/Gage", &Self::hpGageSwap);
  kind.Widget("SwapInfo/Slide/Swap", &Self::btn_swap);
  kind.Widget("SwapInfo/Slide/Swap/spt_CoolTime", &Self::spt_coolTimeSwap);
  kind.Widget("SwapInfo/Slide/Swap/spt_bg_CoolTime", &Self::spt_bg_coolTimeSwap);
  kind.Member("twn_info", &Self::twn_info);
  kind.Member("buffCon", &Self::buffCon);

  kind.Operation("OnClickSwap", &Self::OnClickSwap);
  kind.Operation("OnClickPkStateChange", &Self::OnClickPkStateChange);
  kind.Operation("OnClickPKModePeaceMode", &Self::OnClickPKModePeaceMode);
  kind.Operation("OnClickPKModeJudgementMode", &Self::OnClickPKModeJudgementMode);
  kind.Operation("OnClickPKModePartyAndGuild", &Self::OnClickPKModePartyAndGuild);
  kind.Operation("OnClickPKModeMurdererMode", &Self::OnClickPKModeMurdererMode);
}

void UI_UserInfo::OnCreate() {
  instance = *this;
  for (const auto& sprite : {spt_faceWarning, hpGageWarning, spt_coolTimeSwap, spt_bg_coolTimeSwap}) {
    SetDrawn(sprite, false);
  }
  for (const auto& tween : {twn_info, twn_infoSwap}) {
    if (tween) tween->SetEnabled(false);
  }
  SetShown(FXDragonball_Full, false);
  for (int slot = 0; slot < DRAGONBALL_MAX; ++slot) HideStone(slot);
}

void UI_UserInfo::OnStart() {
  const auto team = CharacterManager::instance;
  if (!team) return;
  ChangeProfile(ClassOf(team->GetCurrentCharacterInfo()));
  const Portraits partner = PortraitsOf(ClassOf(team->GetCurrentSwapCharacterInfo()));
  spt_faceSwap->SetName(partner.large);
  SetBtnSwapSprite(partner.small);
}

void UI_UserInfo::SetHp(int hp, int hpMax, bool) {
  lbl_hp->SetText(std::to_string(std::max(hp, 0)));
  lbl_hpMax->SetText(std::to_string(hpMax));
  MoveHealth(Share(hp, hpMax));
}

void UI_UserInfo::SetMp(int mp, int mpMax) {
  mpGage->SetFill(Share(mp, mpMax));
}

void UI_UserInfo::SetSp(float sp, float spMax) {
  spGage->SetFill(Share(sp, spMax));
}

void UI_UserInfo::SetLevel(float _lv) {
  lbl_level->SetText(ToText(_lv, ""));
}

void UI_UserInfo::SetCurrentUnitInfoData(Ref<SceneObject> target) {
  const Ref<UnitData> unit = target ? target->Get<UnitData>() : nullptr;
  if (!unit) return;
  SetHp(unit->hp, unit->maxHp, false);
  SetSp(unit->sp, unit->maxSp);
  SetMp(unit->mp, unit->maxMp);
  if (UI_Shinmu::instance && unit->statusData)
    UI_Shinmu::instance->coolTime = unit->statusData->GetDemonformLifeTime();
}

void UI_UserInfo::SetCurrentUnitInfoData() {
  SetCurrentUnitInfoData(StageHero());
  const auto hero = OfStageHero<UnitData>();
  if (hero && hero->statusData) SetLevel(static_cast<float>(hero->statusData->unitLevel));
}

void UI_UserInfo::SetWorldUserInfo(std::int32_t _characterID, int _hp, int _maxHp, int _level) {
  if (!IsHeroClass(_characterID)) return;
  ChangeProfile(E_CHARACTER{_characterID});
  SetHp(_hp, _maxHp, false);
  SetLevel(static_cast<float>(_level));
}

void UI_UserInfo::ChangeProfile_DemonForm(E_CHARACTER e_char) {
  const auto* hero = TableManager::instance->tableBaseCharacter.GetData(static_cast<std::int32_t>(e_char));
  if (hero) CommonMethod::SetSprite(spt_face, hero->demonForm_sprite);
}

void UI_UserInfo::Display_PartyHost(bool _visible) {
  SetShown(Object().Find("Info/spt_host"), _visible);
}

void UI_UserInfo::RegisterBuffIcon(std::int32_t _id, float _lifeTime, float value) {
  if (buffCon) buffCon->RegisterBuffIcon(_id, _lifeTime, value, "");
}

void UI_UserInfo::UnRegisterBuffIcon(std::int32_t _id) {
  if (buffCon) buffCon->UnRegisterBuffIcon(_id);
}

void UI_UserInfo::VisibleSwap(bool isVisible) {
  SetShown(Object().Find("SwapInfo"), isVisible);
}

void UI_UserInfo::EnableSwapButton(bool isEnabled) {
  btn_swap->SetTouchable(isEnabled);
  SetDrawn(spt_bg_coolTimeSwap, !isEnabled);
}

void UI_UserInfo::SetBtnSwapSprite(std::string_view spriteName) {
  using enum Button::State;
  for (const auto state : {Normal, Hover, Disabled}) btn_swap->SetSprite(state, spriteName);
}

void UI_UserInfo::OnClickSwap() {
  if (const auto hero = OfStageHero<PlayerUnitController2>()) hero->BtnEventSwap();
}

void UI_UserInfo::Swap(E_CHARACTER e_from, E_CHARACTER e_to) {
  // The one who rested is about to play.
  partnerHealing.Stop();
  StartRoutine(ShowSwap(e_from, e_to));
}

Routine UI_UserInfo::ShowSwap(E_CHARACTER from, E_CHARACTER to) {
  EnableSwapButton(false);
  twn_infoSwap->Restart();
  co_await Seconds(swapSeconds);

  SetCurrentUnitInfoData();
  ChangeProfile(to);
  spt_faceSwap->SetName(PortraitsOf(from).small);
  SetBtnSwapSprite(PortraitsOf(from).small);
  const auto hero = OfStageHero<UnitData>();
  if (!hero) co_return;
  ShowHealth(Share(hero->hp, hero->maxHp), lowHealthAfterSwap);
  hpGage2->SetFill(hpGage->Fill());

  // These go on while the frame is hidden. One swap may be told twice.
  Component& stage = Main::instance ? static_cast<Component&>(*Main::instance) : *this;
  swapCooling.Stop();
  partnerHealing.Stop();
  swapCooling = stage.StartRoutine(CoolSwap(*this));
  if (const auto partner = CharacterManager::instance->GetSwapCharacter()) {
    partnerHealing = stage.StartRoutine(HealPartner(partner->Get<UnitData>(), hpGageSwap));
  }
  ShowGaugesOf(*hero);
}

Routine UI_UserInfo::CoolSwap(Ref<UI_UserInfo> frame) {
  const auto team = CharacterManager::instance;
  SetDrawn(frame->spt_coolTimeSwap, true);
  SetFill(frame->spt_coolTimeSwap, 1);
  co_await Drain(frame->spt_coolTimeSwap, team->swapCoolTime);
  if (frame && team && !team->IsCurrentChracterShimu()) frame->EnableSwapButton(true);
}

Routine UI_UserInfo::HealPartner(Ref<UnitData> partner, Ref<Sprite> gauge) {
  if (partner) SetFill(gauge, Share(partner->hp, partner->maxHp));
  while (partner && partner->hp < partner->maxHp) {
    partner->Swap();
    SetFill(gauge, Share(partner->hp, partner->maxHp));
    co_await Seconds(1);
  }
}
