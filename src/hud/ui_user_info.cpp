/*
 * Copies health, mana, level and similar values into the widgets of the player's frame. Describe
 * ties widgets to members by path, and the setters then write to those members, so they rely on
 * the widgets having been found. Callers can push single values, or let SetCurrentUnitInfoData
 * read them all from a unit. Buff icons are passed on to the buff container.
 */
#include "hud/ui_user_info.h"

#include "combat/units/unit_data.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buff.h"
#include "player/stats/status_data.h"

COMPONENT(UI_UserInfo);

void UI_UserInfo::Describe(Kind<UI_UserInfo>& kind) {
  using Self = UI_UserInfo;
  kind.Extends<UI_TeamFrame>();
  kind.Widget("Info/Hp/Gage", &Self::hpGage);
  kind.Widget("Info/Hp/Trail", &Self::hpGage2);
  kind.Widget("Info/Hp/Warning", &Self::hpGageWarning);
  kind.Widget("Info/Hp/Now", &Self::hpLabel);
  kind.Widget("Info/Hp/Most", &Self::hpMaxLabel);
  kind.Widget("Info/Mp/Gage", &Self::mpGage);
  kind.Widget("Info/Sp/Gage", &Self::spGage);
  kind.Widget("Info/Face", &Self::faceSprite);
  kind.Widget("Info/Face/Warning", &Self::faceWarningSprite);
  kind.Widget("Info/Level/Number", &Self::levelLabel);
  kind.Widget("SwapInfo/Slide", &Self::infoSwapTween);
  kind.Widget("SwapInfo/Slide/Face", &Self::faceSwapSprite);
  kind.Widget("SwapInfo/Slide/Hp/Gage", &Self::hpGageSwap);
  kind.Widget("SwapInfo/Slide/Swap", &Self::swapButton);
  kind.Widget("SwapInfo/Slide/Swap/spt_CoolTime", &Self::coolTimeSwapSprite);
  kind.Widget("SwapInfo/Slide/Swap/spt_bg_CoolTime", &Self::bgCoolTimeSwapSprite);
  kind.Widget("PK_Mode/btn_ModeChange/spt_PKModeIcon", &Self::pkIcon);
  kind.Widget("PK_Mode/btn_ModeChange/lbl_Mode", &Self::pkText);
  kind.Operation("OnClickPkStateChange", &Self::OnClickPkStateChange);
  kind.Operation("OnClickPKModePeaceMode", &Self::OnClickPKModePeaceMode);
  kind.Operation("OnClickPKModeJudgementMode", &Self::OnClickPKModeJudgementMode);
  kind.Operation("OnClickPKModePartyAndGuild", &Self::OnClickPKModePartyAndGuild);
  kind.Operation("OnClickPKModeMurdererMode", &Self::OnClickPKModeMurdererMode);
}

void UI_UserInfo::OnCreate() {
  // Set before the base class runs, so that code called from there can already find this frame.
  instance = *this;
  UI_TeamFrame::OnCreate();
}

// Only the text is clamped: with hp at -5 the label reads 0, while Share still receives -5.
void UI_UserInfo::SetHp(int hp, int hpMax, bool) {
  hpLabel->SetText(std::to_string(std::max(hp, 0)));
  hpMaxLabel->SetText(std::to_string(hpMax));
  MoveHealth(Share(hp, hpMax));
}

void UI_UserInfo::SetMp(int mp, int mpMax) {
  mpGage->SetFill(Share(mp, mpMax));
}

void UI_UserInfo::SetSp(float sp, float spMax) {
  spGage->SetFill(Share(sp, spMax));
}

void UI_UserInfo::SetLevel(float level) {
  levelLabel->SetText(ToText(level, ""));
}

// A null target, or one without UnitData, leaves the frame showing its previous values. The level
// isn't touched here, because it comes from the status data, which only the overload without a
// parameter reads.
void UI_UserInfo::SetCurrentUnitInfoData(Ref<SceneObject> target) {
  const Ref<UnitData> unit = target ? target->Get<UnitData>() : nullptr;
  if (!unit) return;
  SetHp(unit->hp, unit->maxHp, false);
  SetSp(unit->sp, unit->maxSp);
  SetMp(unit->mp, unit->maxMp);
  ShareDemonFormTime(*unit);
}

void UI_UserInfo::SetCurrentUnitInfoData() {
  SetCurrentUnitInfoData(StageHero());
  const auto hero = OfStageHero<UnitData>();
  // The hero and its status data are checked separately, since either can be null. In that case
  // the old level stays on show, even if the gauges above were updated.
  if (hero && hero->statusData) SetLevel(static_cast<float>(hero->statusData->unitLevel));
}

void UI_UserInfo::SetWorldUserInfo(std::int32_t characterID, int hp, int maxHp, int level) {
  // Tested before the conversion to E_CHARACTER, so ChangeProfile only gets an ID that passed, and
  // health and level are never shown beside another hero's face.
  if (!IsHeroClass(characterID)) return;
  ChangeProfile(E_CHARACTER{characterID});
  SetHp(hp, maxHp, false);
  SetLevel(static_cast<float>(level));
}

void UI_UserInfo::Display_PartyHost(bool visible) {
  SetShown(Object().Find("Info/spt_host"), visible);
}

void UI_UserInfo::RegisterBuffIcon(std::int32_t id, float lifeTime, float value) {
  // Without a buff container the icon is dropped, not kept for later.
  if (buffCon) buffCon->RegisterBuffIcon(id, lifeTime, value, "");
}

void UI_UserInfo::UnRegisterBuffIcon(std::int32_t id) {
  if (buffCon) buffCon->UnRegisterBuffIcon(id);
}
