/*
 * Holds what the player's frames share: portraits, the low health warning and a health display
 * made of two gauges. The first gauge takes a new value at once, while the second lingers at the
 * old one and then shrinks towards it, which makes the loss visible. The gauges' fills are
 * themselves the state that later calls compare with.
 */
#include "hud/ui_hero_frame.h"

#include "combat/units/unit_data.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "hud/hud_widgets.h"
#include "hud/ui_shinmu.h"
#include "player/stats/status_data.h"
#include "tables/rows/kinds/hero_class.h"

namespace {

constexpr float lowHealth = 0.3f;
constexpr double trailSeconds = 0.5;

} // namespace

UI_HeroFrame::Portraits UI_HeroFrame::PortraitsOf(E_CHARACTER hero) {
  switch (hero) {
    case E_CHARACTER::BOW:
      return {"character_profile_001_big", "character_profile_001_mini"};
    case E_CHARACTER::LONG_SWARD:
      return {"character_profile_002_big", "character_profile_002_mini"};
    case E_CHARACTER::Macho:
      return {"character_profile_004_big", "character_profile_004_mini"};
    case E_CHARACTER::SHINMU:
    case E_CHARACTER::SORCERER:
      return {"character_profile_003_big", "character_profile_003_big"};
  }
  // Reached for values without a case. The views here all point to literals, so they may be kept.
  return {" ", " "};
}

bool UI_HeroFrame::IsHeroClass(std::int32_t characterID) {
  // Turns the number into its name and back; a number that no enumerator has doesn't survive this.
  if (ValueOf<E_CHARACTER>(NameOf(E_CHARACTER{characterID}))) return true;
  LogMgr::LogWarning(LogEnum::Default, "[UI_UserInfo : SetWorldUserInfo] Not Defined Enum. ID = {0}",
                     characterID);
  return false;
}

void UI_HeroFrame::ShareDemonFormTime(const UnitData& hero) {
  // The button divides the remaining time by coolTime to fill its gauge.
  if (UI_Shinmu::instance && hero.statusData)
    UI_Shinmu::instance->coolTime = hero.statusData->GetDemonformLifeTime();
}

void UI_HeroFrame::MoveHealth(float share) {
  // Must be compared before ShowHealth overwrites the old fill.
  const bool gains = hpGage->Fill() < share;
  ShowHealth(share, lowHealth);
  if (gains || !Object().Shown()) return hpGage2->SetFill(share);
  // Stops the earlier routine so that two don't shrink the gauge at once; each new loss starts the
  // delay afresh.
  trailing.Stop();
  trailing = StartRoutine(ReduceHpGauge());
}

void UI_HeroFrame::ReportHealth(int hp, int hpMax, bool isattack) {
  hpLabel->SetText(HealthText(hp, hpMax));
  // A hit reported late with higher health updates the label but leaves the gauges alone.
  if (!isattack || Share(hp, hpMax) <= hpGage->Fill()) MoveHealth(Share(hp, hpMax));
}

void UI_HeroFrame::ChangeProfile(E_CHARACTER character) {
  faceSprite->SetName(PortraitsOf(character).large);
}

void UI_HeroFrame::ShowHealth(float share, float warnsAt) {
  hpGage->SetFill(share);
  hpGageWarning->SetFill(share);
  SetDrawn(hpGageWarning, share <= warnsAt);
  SetDrawn(faceWarningSprite, share <= warnsAt);
}

Routine UI_HeroFrame::ReduceHpGauge() {
  co_await NextFrame();
  co_await Seconds(trailSeconds);
  while (hpGage2->Fill() > hpGage->Fill()) {
    // Shrinks by one full gauge per second: a drop from 0.8 to 0.5 takes about 0.3 seconds after
    // the delay.
    hpGage2->SetFill(hpGage2->Fill() - Time().delta);
    co_await NextFrame();
  }
}
