/*
 * Animates health gauges after a hit. Drop puts the gauges at the old health and starts Reduce,
 * which lowers the front gauge, waits, lowers the back gauge and flash to the same level, and then
 * calls Linger. UI_MonsterInfo adds a frame for one unit type and a list of its instances, from
 * which a successor is taken when the current one is destroyed.
 */
#include "hud/stage/ui_monster_info.h"

#include "engine/animation/tween.h"
#include "hud/hud_widgets.h"

COMPONENT(UI_MonsterInfo);

namespace {

constexpr float EffectDuration = 0.2f;
constexpr double fallDelay = 0.25;

// Lowers the gauge to the target, faster with each frame.
Routine Lower(Ref<Sprite> gauge, Ref<Sprite> flash, float target, float acceleration) {
  // The extra step gaugePivot is 0 in the first frame and grows by acceleration: with 0.001 it is
  // 0.009 in the tenth. It counts per frame and isn't scaled by time.
  for (float gaugePivot = 0; gauge->Fill() > target; gaugePivot += acceleration) {
    gauge->SetFill(std::max(target, gauge->Fill() - Time().delta * 0.1f - gaugePivot));
    SetFill(flash, gauge->Fill());
    co_await NextFrame();
  }
}

} // namespace

void MonsterGauges::Drop(float from, float to, double delay) {
  // Otherwise the routine of the previous hit would go on lowering the same gauges.
  reduce.Stop();
  for (const auto& gauge : {hpGage1Sprite, hpGage2Sprite, hpEffect}) SetFill(gauge, from);
  if (const auto fade = hpEffect ? hpEffect->Object().Get<AlphaTween>() : nullptr) {
    fade->duration = EffectDuration;
    fade->Restart();
  }
  // A negative share is treated as empty, so the gauges stop at 0.
  reduce = StartRoutine(Reduce(std::max(to, 0.f), delay));
}

Routine MonsterGauges::Reduce(float target, double delay) {
  co_await Lower(hpGage1Sprite, nullptr, target, 0.001f);
  co_await Seconds(delay);
  co_await Lower(hpGage2Sprite, hpEffect, hpGage1Sprite->Fill(), 0.0005f);
  co_await Linger();
}

void UI_MonsterInfo::Describe(Kind<UI_MonsterInfo>& kind) {
  kind.Widget("Frame", &UI_MonsterInfo::monsterInfoObject);
  kind.Widget("Frame/LabelName", &UI_MonsterInfo::nameLabel);
  kind.Widget("Frame/SpriteHpGauge1", &UI_MonsterInfo::hpGage1Sprite);
  kind.Widget("Frame/SpriteHpGauge2", &UI_MonsterInfo::hpGage2Sprite);
}

void UI_MonsterInfo::OnCreate() {
  instance = _lst_instance.emplace_back(*this);
  Deactivate();
  hpEffect = FindWidget<Sprite>(hpGage2Sprite->Object(), "img_HpEffect");
  if (!hpEffect) LogMgr::Log(LogEnum::Default, "UI_MonsterInfo - Awake - img_HpEffect is null");
}

void UI_MonsterInfo::OnDestroy() {
  std::erase(_lst_instance, Ref(*this));
  if (instance.Get() == this) instance = _lst_instance.empty() ? nullptr : _lst_instance.front();
}

void UI_MonsterInfo::Activate(std::int32_t type, std::string_view name) {
  monsterInfoObject->SetActive(true);
  monsterType = type;
  nameLabel->SetText(name);
}

void UI_MonsterInfo::SetHp(int currentHp, int nextHp, int hpMax, std::int32_t type, std::uint32_t,
                           bool isattack) {
  // Ignores hits on units of another type, and attacks that would raise health: 50 to 60 is
  // ignored with isattack, but accepted without it.
  if (!Object().Shown() || type != monsterType || (isattack && currentHp < nextHp)) return;
  Drop(Share(currentHp, hpMax), Share(nextHp, hpMax), fallDelay);
}

void UI_MonsterInfo::SetHpBar_Image(bool isFreeze) {
  hpGage1Sprite->SetName(isFreeze ? "target_info_hp_7" : "target_info_hp_1");
}
