/*
 * Keeps the player's frame in step with the active hero and the partner he can swap with. OnCreate
 * subscribes to the in-game events, and each handler unpacks its parameter and passes it to a
 * method of this class, of the base frame or of the buff display. SetCurrentUnitInfoData redraws
 * levels, power and health together, while the other events update single parts. Partner health
 * goes through a separate frame object, so both heroes share the same health logic.
 */
#include "stage/hud/ui_in_game_user_info.h"

#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "hud/ui_buff.h"
#include "player/stats/number_texts.h"
#include "player/stats/status_data.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"

// Shows the partner's health, with the same animation as the hero's.
class UI_InGamePartnerInfo : public UI_HeroFrame {
 public:
  // The paths start at this component's own object. The fields come from UI_HeroFrame, which lets
  // the base class animate these sprites without knowing the layout.
  static void Describe(Kind<UI_InGamePartnerInfo>& kind) {
    using Self = UI_InGamePartnerInfo;
    kind.Widget("SpriteHPFrame/SpriteHPGauge1", &Self::hpGage);
    kind.Widget("SpriteHPFrame/SpriteHPGauge2", &Self::hpGage2);
    kind.Widget("SpriteHPFrame/SpriteHPGaugeWarning", &Self::hpGageWarning);
    kind.Widget("SpriteHPFrame/LabelHp", &Self::hpLabel);
    kind.Widget("SpriteWarning", &Self::faceWarningSprite);
  }
  void OnCreate() override { ShowHealth(1, 0); }
};

COMPONENT(UI_InGamePartnerInfo);
COMPONENT(UI_InGameUserInfo);

namespace {

// Accepts null, as when there is no partner, so callers need just one check on the result.
Ref<UnitData> UnitOf(Ref<SceneObject> hero) {
  return hero ? hero->Get<UnitData>() : nullptr;
}

void ShowPower(Label& label, int power) {
  label.SetText(CommonMethod::GetCommaText(power));
}

void ShowStrength(const UnitData& hero, Label& level, Label& power) {
  // A unit without status data leaves both labels as they were.
  if (!hero.statusData) return;
  level.SetText(std::to_string(hero.statusData->unitLevel));
  // The total is cut to a whole number, not rounded: 1234.9 is shown as 1234 with its separators.
  ShowPower(power, Truncate<int>(hero.statusData->GetTotalPower(true)));
}

std::string DescribeBuff(std::int32_t statusId, float value) {
  // A buff without a row in the status table gets an empty description, but its icon is still
  // registered by the caller.
  const auto* status = TableManager::instance->tableDataStatusID.GetData(statusId);
  if (!status) return "";
  // Statuses of type "value" show the number itself, cut to an integer: 250.7 becomes 250. Others
  // are stored in hundredths, so 1550 stands for 15.5.
  const std::string amount =
      status->type == "value" ? std::to_string(Truncate<int>(value)) : ToText(value / 100, "");
  return Text(status->desc, amount);
}

} // namespace

void UI_InGameUserInfo::Describe(Kind<UI_InGameUserInfo>& kind) {
  using Self = UI_InGameUserInfo;
  // Brings in the bindings of the base frame, so just the additional ones are listed here.
  kind.Extends<UI_TeamFrame>();
  kind.Widget("Info/SpriteCharacterIcon", &Self::faceSprite);
  kind.Widget("Info/SpriteWarning", &Self::faceWarningSprite);
  kind.Widget("Info/SpriteHPFrame/SpriteHPGauge1", &Self::hpGage);
  kind.Widget("Info/SpriteHPFrame/SpriteHPGauge2", &Self::hpGage2);
  kind.Widget("Info/SpriteHPFrame/SpriteHPGaugeWarning", &Self::hpGageWarning);
  kind.Widget("Info/SpriteHPFrame/LabelHp", &Self::hpLabel);
  kind.Widget("Info/SpriteLevel/LabelLevel", &Self::levelLabel);
  kind.Widget("Info/SpriteCombat/LabelCombat", &Self::combatLabel);
  // The same object is bound twice: as the partner's frame, which receives his health, and on the
  // next line as the tween that moves it.
  kind.Widget("SwapInfo", &Self::partner);
  kind.Widget("SwapInfo", &Self::infoSwapTween);
  kind.Widget("SwapInfo/SpriteCharacterIconSwap", &Self::faceSwapSprite);
  kind.Widget("SwapInfo/SpriteHPFrame/SpriteHPGauge1", &Self::hpGageSwap);
  kind.Widget("SwapInfo/SpriteLevel/LabelLevel", &Self::levelSwapLabel);
  kind.Widget("SwapInfo/SpriteCombat/LabelCombat", &Self::combatSwapLabel);
  kind.Widget("SwapInfo/SwapButton", &Self::swapButton);
  kind.Widget("SwapInfo/SwapButton/SpriteCoolTime", &Self::coolTimeSwapSprite);
  kind.Widget("SwapInfo/SwapButton/SpriteCoolTimeBG", &Self::bgCoolTimeSwapSprite);
}

void UI_InGameUserInfo::OnCreate() {
  using Self = UI_InGameUserInfo;
  // The base frame sets itself up before any event can reach the handlers subscribed below.
  UI_TeamFrame::OnCreate();
  OnInGameEvent(*this, InGameEvent::Swap, &Self::EventSwap);
  OnInGameEvent(*this, InGameEvent::SetSwapVisible, &Self::EventVisibleSwap);
  OnInGameEvent(*this, InGameEvent::SetEnableSwapButton, &Self::EventEnableSwapButton);
  OnInGameEvent(*this, InGameEvent::SetCurrentUnitInfoData, &Self::EventSetCurrentUnitInfoData);
  OnInGameEvent(*this, InGameEvent::SetUserInfoHP, &Self::EventSetHP);
  OnInGameEvent(*this, InGameEvent::SetUserInfoHP_Sub, &Self::EventSetHPSub);
  OnInGameEvent(*this, InGameEvent::RegisterBuff, &Self::EventRegisterBuffIcon);
  OnInGameEvent(*this, InGameEvent::UnRegisterBuff, &Self::EventUnRegisterBuffIcon);
  OnInGameEvent(*this, InGameEvent::ChangeProfile, &Self::EventChangeProfile);
  OnInGameEvent(*this, InGameEvent::ChangeProfileDemonForm, &Self::EventChangeProfileDemonForm);
  OnInGameEvent(*this, InGameEvent::UpdateBattlePower, &Self::EventUpdateBattlePower);
}

void UI_InGameUserInfo::OnStart() {
  UI_TeamFrame::OnStart();
  // Buffs are hidden during a lesson. This comes after the base class's start so that the base
  // can't undo it.
  if (IsLessonRunning()) SetShown(buffCon, false);
}

// The partner's frame does the work, so his gauge and warning are handled apart from those of the
// active hero.
void UI_InGameUserInfo::SetHp_Sub(int hp, int hpMax, bool isattack) {
  partner->ReportHealth(hp, hpMax, isattack);
}

void UI_InGameUserInfo::SetCurrentUnitInfoData(Ref<SceneObject> target) {
  const auto hero = OfStageHero<UnitData>();
  // A null target means "update anyway". Any other target must be the hero on stage, so an event
  // about the partner or a teammate doesn't overwrite the active hero's numbers.
  if (!hero || (target && target != StageHero())) return;
  ShowStrength(*hero, *levelLabel, *combatLabel);
  // The last argument is false because this is a redraw of the current values, not a hit.
  SetHp(hero->hp, hero->maxHp, false);
  // Without a partner this part is skipped and his labels keep their last contents.
  if (const auto other = UnitOf(CharacterManager::instance->GetSwapCharacter())) {
    ShowStrength(*other, *levelSwapLabel, *combatSwapLabel);
    SetHp_Sub(other->hp, other->maxHp, false);
  }
  ShareDemonFormTime(*hero);
}

void UI_InGameUserInfo::EventSwap(EventParam& event) {
  // The parameter has a type of its own, so the cast doubles as a check: an event that carries
  // something else is ignored.
  if (const auto* swap = dynamic_cast<EventParamSwap*>(&event)) Swap(swap->from, swap->to);
}

void UI_InGameUserInfo::EventVisibleSwap(EventParam& event) {
  VisibleSwap(ValueIn<bool>(event));
}

void UI_InGameUserInfo::EventEnableSwapButton(EventParam& event) {
  EnableSwapButton(ValueIn<bool>(event));
}

void UI_InGameUserInfo::EventSetCurrentUnitInfoData(EventParam& event) {
  SetCurrentUnitInfoData(ValueIn<Ref<SceneObject>>(event));
}

void UI_InGameUserInfo::EventSetHP(EventParam& event) {
  // Unlike SetCurrentUnitInfoData, this doesn't compare the unit with the active hero. The sender
  // chooses the gauge by choosing the event: SetUserInfoHP for the main one, SetUserInfoHP_Sub for
  // the partner's. A null object or one without UnitData changes nothing.
  if (const auto hero = UnitOf(ValueIn<Ref<SceneObject>>(event))) SetHp(hero->hp, hero->maxHp, false);
}

void UI_InGameUserInfo::EventSetHPSub(EventParam& event) {
  if (const auto hero = UnitOf(ValueIn<Ref<SceneObject>>(event))) SetHp_Sub(hero->hp, hero->maxHp, false);
}

void UI_InGameUserInfo::EventRegisterBuffIcon(EventParam& event) {
  const auto* buff = dynamic_cast<EventParamRegisterBuffIcon*>(&event);
  // The description is built here, at registration, so the buff display needs no access to the
  // status table.
  if (buff && buffCon)
    buffCon->RegisterBuffIcon(buff->id, buff->time, buff->value, DescribeBuff(buff->id, buff->value));
}

void UI_InGameUserInfo::EventUnRegisterBuffIcon(EventParam& event) {
  // Removing uses the same parameter type as registering, but reads just the id.
  const auto* buff = dynamic_cast<EventParamRegisterBuffIcon*>(&event);
  if (buff && buffCon) buffCon->UnRegisterBuffIcon(buff->id);
}

void UI_InGameUserInfo::EventChangeProfile(EventParam& event) {
  ChangeProfile(ValueIn<E_CHARACTER>(event));
}

void UI_InGameUserInfo::EventChangeProfileDemonForm(EventParam& event) {
  ChangeProfile_DemonForm(ValueIn<E_CHARACTER>(event));
}

void UI_InGameUserInfo::EventUpdateBattlePower(EventParam& event) {
  // Changes the power label alone and leaves the level as it is. The sub flag selects the
  // partner's label instead of the active hero's.
  if (const auto* power = dynamic_cast<EventParamUpdateBattlePower*>(&event))
    ShowPower(power->sub ? *combatSwapLabel : *combatLabel, power->battlePower);
}
