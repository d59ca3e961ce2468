/*
 * Shows the quest stones that the player has collected and plays the effects for a new stone and
 * for a full set. Bead packets go through TakeBeads, which passes changed slots to Collect. While
 * the full set plays, bFx_Playing makes TakeBeads store new beads in Delay_BeadInfo, and
 * ShowReward applies them at the end.
 */
#include "hud/hud_widgets.h"
#include "hud/ui_user_info.h"
#include "protocol/hero/hero_load.h"
#include "protocol/items/inventory.h"
#include "world/panels/ui_inven_mmo.h"

namespace {

constexpr std::string_view yellowEffect = "FX_UI_QuestStoneGet_Yellow",
                           blueEffect = "FX_UI_QuestStoneGet_PurPle";

bool IsStone(int grade) {
  return grade == static_cast<int>(BALL_GRADE::YELLOW) || grade == static_cast<int>(BALL_GRADE::BLUE);
}

// Turns any grade that isn't a stone into NONE, which makes SetDragonBall hide the slot.
BALL_GRADE GradeOf(int grade) {
  return IsStone(grade) ? static_cast<BALL_GRADE>(grade) : BALL_GRADE::NONE;
}

// Counts the filled slots, whatever their grade: beads of 1, 0, 2 give 2.
int CountOf(std::span<const std::uint8_t> beads) {
  return static_cast<int>(std::ranges::count_if(beads, [](std::uint8_t bead) { return bead != 0; }));
}

// The effect starts after 2 seconds and the stone appears after 4, so the effect leads in the
// stone.
Routine Arrive(Ref<Sprite> stone, Ref<SceneObject> effect) {
  co_await Seconds(2);
  SetShown(effect, true);
  co_await Seconds(2);
  SetDrawn(stone, true);
}

} // namespace

Ref<Sprite> UI_UserInfo::Stone(int slot) const {
  return FindWidget<Sprite>(Object(), fmt::format("Info/spt_QuestStone_{}", slot));
}

void UI_UserInfo::HideStone(int slot) {
  const Ref<Sprite> stone = Stone(slot);
  if (!stone) return;
  SetDrawn(stone, false);
  for (const auto effect : {yellowEffect, blueEffect}) SetShown(stone->Object().Find(effect), false);
}

void UI_UserInfo::SetDragonBall(int ballIndex, BALL_GRADE grade) {
  const Ref<Sprite> stone = ballIndex < DRAGONBALL_MAX ? Stone(ballIndex) : nullptr;
  // A slot that already has this grade is left alone, so a repeated packet doesn't replay the
  // effect.
  if (!stone || static_cast<int>(grade) == dragonball[ballIndex]) return;
  if (grade == BALL_GRADE::NONE) return HideStone(ballIndex);
  if (!IsStone(static_cast<int>(grade))) return;

  const bool blue = grade == BALL_GRADE::BLUE;
  stone->SetName(blue ? "icon_quest_stone_02" : "icon_quest_stone_01");
  if (const auto effect = stone->Object().Find(blue ? blueEffect : yellowEffect))
    StartRoutine(Arrive(stone, effect));
}

void UI_UserInfo::Collect(int slot, int grade) {
  // Must come before the new grade is stored, because SetDragonBall compares against the old one
  // and would otherwise see no change.
  SetDragonBall(slot, GradeOf(grade));
  dragonball[slot] = grade;
  if (IsStone(grade)) ++CurBallTotal;
}

void UI_UserInfo::ResetBead() {
  for (int slot = 0; slot < DRAGONBALL_MAX; ++slot) HideStone(slot);
  dragonball = {};
  CurBallTotal = 0;
}

void UI_UserInfo::ReceivedPacket(const Receive_HeroDetailInfo& Info) {
  // Clears the count too, so that Collect rebuilds it from zero instead of adding to the old
  // total.
  ResetBead();
  for (int slot = 0; slot < DRAGONBALL_MAX; ++slot) Collect(slot, Info.detailInfo.bead[slot]);
}

void UI_UserInfo::ReceivedPacket(const Receive_BeadInfo& info) {
  TakeBeads(info.Bead);
}

void UI_UserInfo::TakeBeads(Beads beads) {
  // Fewer beads than are on show also have to wait: with 3 stones counted, a packet with 1 bead is
  // stored and the 3 remain. A later packet that waits replaces the stored one.
  if (bFx_Playing || CountOf(beads) < CurBallTotal) {
    Delay_BeadInfo = beads;
    return;
  }
  for (int slot = 0; slot < DRAGONBALL_MAX; ++slot) {
    if (dragonball[slot] != beads[slot]) Collect(slot, beads[slot]);
  }
}

void UI_UserInfo::SetDelayBeadInfo(const Receive_BeadInfo& _info) {
  Delay_BeadInfo = _info.Bead;
}

int UI_UserInfo::ReceivedPackte_BeadInfo_Count(const Receive_BeadInfo& info) {
  return CountOf(info.Bead);
}

void UI_UserInfo::SetLastDragonBall(int grade) {
  // Set before the routines start, so that packets arriving during the next 6 seconds are held
  // back.
  bFx_Playing = true;
  Collect(DRAGONBALL_MAX - 1, grade);
  DisappearEffect();
  DisappearEffect2();
}

void UI_UserInfo::DisappearEffect() {
  StartRoutine(ShowFullSet());
}

void UI_UserInfo::DisappearEffect2() {
  StartRoutine(ShowReward());
}

Routine UI_UserInfo::ShowFullSet() {
  // Arrive draws the last stone 4 seconds after it starts, so the full-set effect begins about
  // when the set is complete. The stones then vanish behind it, slot 0 first.
  co_await Seconds(4);
  SetShown(FXDragonball_Full, true);
  co_await Seconds(0.01);
  HideStone(0);
  co_await Seconds(0.02);
  for (int slot = 1; slot < DRAGONBALL_MAX; ++slot) HideStone(slot);
}

Routine UI_UserInfo::ShowReward() {
  co_await Seconds(6);
  if (UI_Inven_mmo::instance) UI_Inven_mmo::instance->Display_ReceivedItem();
  // The reset and the cleared flag must both precede TakeBeads. With the old count or the flag
  // still set, it could store the beads again instead of showing them.
  ResetBead();
  SetShown(FXDragonball_Full, false);
  bFx_Playing = false;
  TakeBeads(Delay_BeadInfo);
}
