/*
 * Shows the row of quest stones and plays the effect of a full row. ShowRow draws a whole row at
 * once, TakeBeads animates what differs from dragonball, and SetLastDragonBall adds the last stone
 * and starts two routines that empty the row. While those run, isEffectPlaying keeps new stones in
 * delayedBeads, and EndFullBeadEffect takes them up at the end.
 */
#include "world/panels/ui_quest_stones.h"

#include "engine/animation/tween.h"
#include "hud/hud_widgets.h"
#include "player/items/game_item.h"
#include "protocol/hero/hero_load.h"
#include "protocol/items/inventory.h"
#include "ui/popups/alerts.h"
#include "world/panels/ui_inven_mmo.h"

COMPONENT(UI_QuestStones);

namespace {

constexpr std::string_view yellowEffect = "FX_UI_QuestStoneGet_Yellow",
                           blueEffect = "FX_UI_QuestStoneGet_PurPle";

bool IsStone(int grade) {
  return grade == static_cast<int>(BALL_GRADE::YELLOW) || grade == static_cast<int>(BALL_GRADE::BLUE);
}

int CountOf(std::span<const std::uint8_t> beads) {
  return static_cast<int>(std::ranges::count_if(beads, [](std::uint8_t bead) { return bead != 0; }));
}

void Paint(Sprite& stone, int grade) {
  const bool isBlue = BALL_GRADE{grade} == BALL_GRADE::BLUE;
  stone.SetName(isBlue ? "icon_quest_stone_02" : "icon_quest_stone_01");
}

void Flash(Ref<SceneObject> effect) {
  SetShown(effect, true);
  if (const auto tween = effect ? effect->Get<AlphaTween>() : nullptr) tween->Restart();
}

// Shows a new stone. Waits until the monster has fallen and the stone has flown to the hero.
Routine Arrive(Ref<Sprite> stone, Ref<SceneObject> effect) {
  co_await Seconds(2);
  Flash(effect);
  co_await Seconds(2);
  SetDrawn(stone, true);
}

} // namespace

void UI_QuestStones::Describe(Kind<UI_QuestStones>& kind) {
  kind.Widget("spt_bg_QuestStone/FX_UI_QuestStoneFull", &UI_QuestStones::fullBeadsEffect);
  kind.Operation("Explain", &UI_QuestStones::Explain);
}

void UI_QuestStones::Explain() {
  ShowTooltipText("IDS_QuestStones_Desc");
}

void UI_QuestStones::OnCreate() {
  instance = *this;
  BeginAnew();
}

// Shows the whole row again, because hiding it behind the main menu stops the animation of new stones.
void UI_QuestStones::OnEnable() {
  if (GameItem::instance) ShowRow(GameItem::instance->userGachaInventoryInfo.lstBead);
}

Ref<Sprite> UI_QuestStones::Stone(int slot) const {
  return FindWidget<Sprite>(Object(), fmt::format("spt_QuestStone_{}", slot));
}

void UI_QuestStones::HideStone(int slot) {
  const Ref<Sprite> stone = Stone(slot);
  if (!stone) return;
  SetDrawn(stone, false);
  for (const auto effect : {yellowEffect, blueEffect}) SetShown(stone->Object().Find(effect), false);
}

void UI_QuestStones::SetDragonBall(int ballIndex, BALL_GRADE grade) {
  const Ref<Sprite> stone = ballIndex < DRAGONBALL_MAX ? Stone(ballIndex) : nullptr;
  if (!stone || static_cast<int>(grade) == dragonball[ballIndex]) return;
  // A grade that isn't a stone's clears the slot.
  if (!IsStone(static_cast<int>(grade))) return HideStone(ballIndex);
  Paint(*stone, static_cast<int>(grade));
  StartRoutine(Arrive(stone, stone->Object().Find(grade == BALL_GRADE::BLUE ? blueEffect : yellowEffect)));
}

void UI_QuestStones::Count(int slot, int grade) {
  dragonball[slot] = grade;
  if (IsStone(grade)) ++currentBallTotal;
}

void UI_QuestStones::Collect(int slot, int grade) {
  // SetDragonBall compares the new grade with dragonball, so Count must store it afterwards. In
  // the other order no stone would be drawn.
  SetDragonBall(slot, BALL_GRADE{grade});
  Count(slot, grade);
}

void UI_QuestStones::ResetBead() {
  for (int slot = 0; slot < DRAGONBALL_MAX; ++slot) HideStone(slot);
  dragonball = {};
  currentBallTotal = 0;
}

void UI_QuestStones::BeginAnew() {
  // This also ends a running EndFullBeadEffect, which would have reset isEffectPlaying. So the
  // flag is cleared below, or later stones would go on waiting in delayedBeads.
  StopAllRoutines();
  SetShown(fullBeadsEffect, false);
  ResetBead();
  isEffectPlaying = false;
  delayedBeads = {};
}

// Shows the stones that the hero has already, without an animation.
void UI_QuestStones::ShowRow(std::span<const std::uint8_t> beads) {
  BeginAnew();
  for (int slot = 0; const std::uint8_t bead : beads) {
    const Ref<Sprite> stone = Stone(slot);
    // A place without a stone or a sprite is passed over, but `slot` still moves on, so the later
    // stones keep their positions.
    if (stone && IsStone(bead)) {
      Paint(*stone, bead);
      SetDrawn(stone, true);
      Count(slot, bead);
    }
    ++slot;
  }
}

void UI_QuestStones::ReceivedPacket(const Receive_HeroDetailInfo& info) {
  ShowRow(info.detailInfo.bead);
}

void UI_QuestStones::ReceivedPacket(const Receive_BeadInfo& info) {
  // A hidden row skips the message, since OnEnable draws the row again from GameItem.
  if (Object().Shown()) TakeBeads(info.Bead);
}

void UI_QuestStones::TakeBeads(Beads beads) {
  // Fewer stones than are shown belong to a new row, which has to wait until the old one is gone.
  // With 6 shown, a message with 1 is put off.
  if (isEffectPlaying || CountOf(beads) < currentBallTotal) {
    delayedBeads = beads;
    return;
  }
  for (int slot = 0; slot < DRAGONBALL_MAX; ++slot) {
    if (dragonball[slot] != beads[slot]) Collect(slot, beads[slot]);
  }
}

void UI_QuestStones::SetLastDragonBall(int grade) {
  if (!Object().Shown()) return;
  delayedBeads = {}; // the stones that still wait belong to the row that is full now
  if (std::exchange(isEffectPlaying, true)) return; // the effect of an earlier full row is still running
  Collect(DRAGONBALL_MAX - 1, grade);
  StartRoutine(DisappearEffect());
  StartRoutine(EndFullBeadEffect());
}

Routine UI_QuestStones::DisappearEffect() {
  // Arrive draws the last stone after 2 + 2 = 4 seconds, so the row is complete just before it
  // starts to vanish.
  co_await Seconds(4);
  Flash(fullBeadsEffect);
  for (int slot = 0; slot < DRAGONBALL_MAX; ++slot) {
    co_await Seconds(slot == 0 ? 0.01 : 0.005);
    // Hides the sprites alone. dragonball and currentBallTotal keep the old row until ResetBead.
    HideStone(slot);
  }
}

Routine UI_QuestStones::EndFullBeadEffect() {
  co_await Seconds(6);
  // The box that waits in the bag starts to appear 2 seconds after the flash.
  if (UI_Inven_mmo::instance) UI_Inven_mmo::instance->Display_ReceivedItem();
  ResetBead();
  SetShown(fullBeadsEffect, false);
  // ResetBead and this flag must come before TakeBeads, which would otherwise put the stones off
  // again. If nothing has waited, the empty beads match the empty row and nothing changes.
  isEffectPlaying = false;
  TakeBeads(std::exchange(delayedBeads, {}));
}
