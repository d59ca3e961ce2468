/*
 * Starts the heroes' entry and holds the HUD parts that lie over a fight. GameStart chooses by
 * stage type whether the team enters at once or is handed to the banner as a callback. The other
 * methods set labels, hide or show the HUD, add up pauses and hand out stored damage numbers.
 */
#include "hud/stage/ui_manager.h"

#include "combat/fight_director.h"
#include "combat/fight_field.h"
#include "combat/team/character_manager.h"
#include "core/events/callbacks.h"
#include "core/global_util.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "hud/stage/start_banner.h"
#include "player/account/played_stage.h"
#include "ui/widgets/clock_text.h"

COMPONENT(UIManager);

namespace {

constexpr float fadeSeconds = 0.5f;

VoidVoidDelegate OrderTeam(void (CharacterManager::*order)()) {
  return [order] {
    // Checked when the order runs, not when it is made: the banner can call it later, when the
    // manager may be gone.
    if (CharacterManager::instance) std::invoke(order, *CharacterManager::instance);
  };
}

} // namespace

void UIManager::Describe(Kind<UIManager>& kind) {
  kind.Member("label_stage_name", &UIManager::label_stage_name);
  kind.Member("label_stage_time", &UIManager::label_stage_time);
  kind.Member("ui_start", &UIManager::ui_start);
}

void UIManager::OnCreate() {
  instance = *this;
  SetShown(ui_start, false);
  parent_damage = Object().Find("DamageUI");
  if (!parent_damage) parent_damage = NewObject("DamageUI", Object());
}

void UIManager::OnStart() {
  CollectHideObjects();
  if (FightField::instance && FightField::instance->IsDungeon) SetShown(Object().Find("ExitButton"), false);
}

void UIManager::GameStart() {
  if (PlayedStage::type == E_StageEventType::PVE) return OrderTeam(&CharacterManager::ActiveCharacter_PVE)();
  if (PlayedStage::type != E_StageEventType::GUILD) {
    if (ui_start && !GlobalUtil::GetCheckWorldmap())
      ui_start->Activate(OrderTeam(&CharacterManager::ActiveCharacter));
    return;
  }
  if (ui_start) ui_start->Activate(OrderTeam(&CharacterManager::ActiveCharacter_GuildWar));
  CommonMethod::MonsterPause(false);
  // Two fades run backward: this object's own, and through the event the one of UI_InGame, which
  // also clears its isAway.
  PlayAlpha(false, fadeSeconds);
  PostInGameEvent<EventParamUIIngamePlayAlpha>(InGameEvent::SetUIAlpha).SetInfo(false, fadeSeconds);
}

void UIManager::EnablePlayUI(bool isShow) {
  // Adds objects that have appeared since the last call; those already hidden stay in the list.
  CollectHideObjects();
  ShowHideObjects(isShow);
}

void UIManager::SetStageName(std::string_view stageName) {
  SetText(label_stage_name, stageName);
}

void UIManager::SetStageTime(int time) {
  SetText(label_stage_time, MinutesAndSeconds(time));
}

void UIManager::PauseStartTime() {
  pauseDate = LocalNow();
}

void UIManager::PauseEndTime() {
  // Needs PauseStartTime first. Pauses of 10 and 5 seconds add up to 15.
  pauseTime += LocalNow() - pauseDate;
}

Ref<SceneObject> UIManager::FetchUiDamege(E_PoolObjectType objectType, const Vec3& pos, const Quat& rot) {
  auto& waiting = damageObjects[objectType];
  if (waiting.empty()) return {};
  const auto number = waiting.front();
  // Popped before the null check, so an empty entry is used up and can't block the queue.
  waiting.pop();
  if (!number) return {};
  number->SetPosition(pos);
  number->SetRotation(rot);
  number->SetActive(true);
  return number;
}
