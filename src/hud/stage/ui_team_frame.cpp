/*
 * Shows the hero in play and his partner, and carries the display through a swap. A tap only asks
 * the hero's controller to swap; the frame changes when Swap is called, which starts ShowSwap.
 * That routine locks the button, waits for the tween, then reads the stage's hero and refills
 * portraits, health and skill gauges. It also starts two longer routines, for the cooldown and for
 * the partner's healing, whose handles are kept so that a later swap can stop them.
 */
#include "hud/stage/ui_team_frame.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buff.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

namespace {

constexpr float lowHealthAfterSwap = 0.1f;
constexpr double swapSeconds = 0.5;

E_CHARACTER ClassOf(const auto& hero) {
  return hero ? hero->e_character : E_CHARACTER{};
}

void ShowGaugesOf(const UnitData& hero) {
  // The demon gauge and the buttons are updated independently: if one of them is missing, the
  // other still gets the hero's amounts.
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

void UI_TeamFrame::Describe(Kind<UI_TeamFrame>& kind) {
  kind.Member("twn_info", &UI_TeamFrame::twn_info);
  kind.Member("buffCon", &UI_TeamFrame::buffCon);
  kind.Operation("OnClickSwap", &UI_TeamFrame::OnClickSwap);
}

void UI_TeamFrame::OnCreate() {
  for (const auto& sprite : {faceWarningSprite, hpGageWarning, coolTimeSwapSprite, bgCoolTimeSwapSprite}) {
    SetDrawn(sprite, false);
  }
  for (const auto& tween : {twn_info, infoSwapTween}) SetDrawn(tween, false);
}

void UI_TeamFrame::OnStart() {
  const auto team = CharacterManager::instance;
  if (!team) return;
  ChangeProfile(ClassOf(team->GetCurrentCharacterInfo()));
  const Portraits partner = PortraitsOf(ClassOf(team->GetCurrentSwapCharacterInfo()));
  faceSwapSprite->SetName(partner.large);
  SetBtnSwapSprite(partner.small);
}

void UI_TeamFrame::ChangeProfile_DemonForm(E_CHARACTER character) {
  const auto* hero = TableManager::instance->tableBaseCharacter.GetData(static_cast<std::int32_t>(character));
  if (hero) CommonMethod::SetSprite(faceSprite, hero->demonForm_sprite);
}

Component& UI_TeamFrame::Stage() {
  // Both branches need the same type, so the manager is cast to Component. Without a manager, the
  // frame runs the routines itself.
  return CharacterManager::instance ? static_cast<Component&>(*CharacterManager::instance) : *this;
}

void UI_TeamFrame::VisibleSwap(bool isVisible) {
  SetShown(Object().Find("SwapInfo"), isVisible);
}

void UI_TeamFrame::EnableSwapButton(bool isEnabled) {
  swapButton->SetTouchable(isEnabled);
  SetDrawn(bgCoolTimeSwapSprite, !isEnabled);
}

void UI_TeamFrame::SetBtnSwapSprite(std::string_view spriteName) {
  using enum Button::State;
  for (const auto state : {Normal, Hover, Disabled}) swapButton->SetSprite(state, spriteName);
}

void UI_TeamFrame::OnClickSwap() {
  if (const auto hero = OfStageHero<PlayerUnitController2>()) hero->BtnEventSwap();
}

void UI_TeamFrame::Swap(E_CHARACTER from, E_CHARACTER to) {
  // Stop healing the partner, because he is about to enter the fight.
  partnerHealing.Stop();
  Stage().StartRoutine(ShowSwap(from, to));
}

Routine UI_TeamFrame::ShowSwap(E_CHARACTER from, E_CHARACTER to) {
  // The button stays locked through the tween and the cooldown; CoolSwap unlocks it.
  EnableSwapButton(false);
  infoSwapTween->Restart();
  co_await Seconds(swapSeconds);

  SetCurrentUnitInfoData();
  ChangeProfile(to);
  faceSwapSprite->SetName(PortraitsOf(from).small);
  SetBtnSwapSprite(PortraitsOf(from).small);
  // Look up the hero after the wait, because he may have gone during that half second.
  const auto hero = OfStageHero<UnitData>();
  if (!hero) co_return;
  ShowHealth(Share(hero->hp, hero->maxHp), lowHealthAfterSwap);
  hpGage2->SetFill(hpGage->Fill());

  // The same swap may be reported twice, so stop the routines of the first report.
  swapCooling.Stop();
  partnerHealing.Stop();
  swapCooling = Stage().StartRoutine(CoolSwap(*this));
  if (const auto partner = CharacterManager::instance->GetSwapCharacter()) {
    partnerHealing = Stage().StartRoutine(HealPartner(partner->Get<UnitData>(), hpGageSwap));
  }
  ShowGaugesOf(*hero);
}

// Takes a reference instead of using `this`, because it runs on the stage's component and may
// outlast the frame. After the wait it tests frame and team again before it touches the button.
// While IsCurrentChracterShimu is true, the button stays locked even though the cooldown is over.
Routine UI_TeamFrame::CoolSwap(Ref<UI_TeamFrame> frame) {
  const auto team = CharacterManager::instance;
  SetDrawn(frame->coolTimeSwapSprite, true);
  SetFill(frame->coolTimeSwapSprite, 1);
  co_await Drain(frame->coolTimeSwapSprite, team->swapCoolTime);
  if (frame && team && !team->IsCurrentChracterShimu()) frame->EnableSwapButton(true);
}

Routine UI_TeamFrame::HealPartner(Ref<UnitData> partner, Ref<Sprite> gauge) {
  // Fill the gauge before the loop, since the loop does nothing for a partner who is dead or at
  // full health.
  if (partner) SetFill(gauge, Share(partner->hp, partner->maxHp));
  while (partner && partner->hp > 0 && partner->hp < partner->maxHp) {
    partner->Swap();
    SetFill(gauge, Share(partner->hp, partner->maxHp));
    co_await Seconds(1);
  }
}
