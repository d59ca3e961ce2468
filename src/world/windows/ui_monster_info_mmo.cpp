/*
 * Shows the hero's current opponent on a frame with three layouts: monster, raid boss and player.
 * Activate or ActivateUserInfo picks the opponent, stores its object id and fills in the texts;
 * SetHp then moves the gauge, and for monsters it relies on the stored id and class. Two routines
 * run beside this: one hides the frame after a countdown, the other drains the gauge. Each is
 * stopped before its successor starts, so that two never drive the same widgets.
 */
#include "world/windows/ui_monster_info_mmo.h"

#include "core/global_util.h"
#include "core/settings/edition.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "hud/hud_widgets.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/monsters/monster_of_spawn.h"
#include "world/monsters/world_map_monster_controller.h"

namespace {

using Frame = UI_MonsterInfo_MMO;

constexpr float shownSeconds = 3, shownSecondsElsewhere = 10;
constexpr std::int32_t showsRaidHealth = 61, showsPlayerHealth = 62; // ids of client commands
constexpr std::string_view frontLayer = "SpriteHpGauge1", backLayer = "SpriteHpGauge2";

// A command without a number counts as 0, so whatever depends on it stays hidden.
bool IsCommanded(std::int32_t id) {
  return CommandNumber(id).value_or(0) != 0;
}

// Both an empty key and "0" mean that there is no weakness, and a text that is itself "0" is
// dropped too. The result is then empty, so no stray zero appears in the frame.
std::string WeaknessText(const std::string& key) {
  const std::string text = key.empty() || key == "0" ? "" : Text(key);
  return text == "0" ? "" : text;
}

} // namespace

COMPONENT(UI_MonsterInfo_MMO);

void Frame::Describe(Kind<Frame>& kind) {
  kind.Widget("Body", &Frame::body);
  kind.Widget("Body/Common", &Frame::common);
  kind.Widget("Body/Common/LabelName", &Frame::nameLabel);
  kind.Widget("Body/Common/LabelHP", &Frame::hpLabel);
  kind.Widget("Body/Common/HpEffect", &Frame::flash);
  kind.Widget("Body/Common/lbl_WeaknessAttribute", &Frame::weaknessLabel);
  kind.Widget("Body/Field", &Frame::field);
  kind.Widget("Body/Field/SpriteGrade", &Frame::gradePlate);
  kind.Widget("Body/Field/SpriteGrade/Label", &Frame::gradeLabel);
  kind.Widget("Body/Field/FieldBossDeco_Left", &Frame::decoLeft);
  kind.Widget("Body/Field/FieldBossDeco_Right", &Frame::decoRight);
  kind.Widget("Body/Raid", &Frame::raid);
  kind.Widget("Body/Player", &Frame::player);
  kind.Member("raidNameColorTop", &Frame::raidNameColorTop);
  kind.Member("raidNameColorBottom", &Frame::raidNameColorBottom);
  kind.Member("nameBesideGrade", &Frame::nameBesideGrade);
  kind.Member("EffectDuration", &Frame::EffectDuration);
  kind.Member("GaugeDelay", &Frame::GaugeDelay);
}

// Continues the countdown, whose routine has ended when the frame was hidden.
void Frame::OnEnable() {
  // Empty for a raid boss, which has no countdown to continue.
  if (!hidesAt) return;
  // With hidesAt at 103, enabling at 101 leaves 2 seconds to run, while enabling at 105 gives -2
  // and hides the frame at once.
  const auto left = static_cast<float>(*hidesAt - Time().time);
  left > 0 ? HideAfter(left) : AllDeactivate();
}

void Frame::Activate(int monsterClass, std::string_view name, std::uint32_t attackerID,
                     std::uint32_t monsterObjectID, int subClass) {
  if (!Object().Shown()) return AllDeactivate();
  // True means that the monster must not be shown here.
  if (CheckRaid(monsterClass, attackerID)) return;
  const auto owner = WorldMap_FieldManager::instance;
  if (attackerID != 0 && owner && !owner->CheckLocalPlayer(attackerID)) return;
  const bool isRaidBoss = monsterClass == TABLE_CLASS_RAID_BOSS;
  // In this edition only a raid boss inside a dungeon gets past this line, and without a field
  // manager nothing does.
  if (IsKwEdition() && !(isRaidBoss && owner && owner->IsDungeon)) return;

  body->SetActive(true);
  monsterId = monsterObjectID;
  monsterType = monsterClass;
  // The previous opponent's countdown must go even if no new one starts. Otherwise it would hide a
  // raid boss, or OnEnable would take it up again.
  hpOffEvent.Stop();
  hidesAt.reset();
  const bool isWorld = GlobalUtil::GetCheckWorldmap();
  if (!isRaidBoss) HideAfter(isWorld ? shownSeconds : shownSecondsElsewhere);
  if (isWorld) UpdateMonsterInfo(name, subClass);
}

// Returns true to refuse the monster. In a field nothing is refused. In a dungeon only the raid
// boss passes, and while the player watches someone, only if the attacker is the one being
// watched.
bool Frame::CheckRaid(int monsterClass, std::uint32_t attackerID) {
  if (WorldMap_FieldManager::instance && !WorldMap_FieldManager::instance->IsDungeon) return false;
  const auto dungeon = UI_DungeonManager::instance;
  if (dungeon && dungeon->isWatch && dungeon->WatchedID() != attackerID) return true;
  return monsterClass != TABLE_CLASS_RAID_BOSS;
}

void Frame::UpdateMonsterInfo(std::string_view name, int subClass) {
  const bool isRaidBoss = monsterType == TABLE_CLASS_RAID_BOSS;
  SetName(name, Color{}, isRaidBoss);
  weaknessLabel->SetText(GetWeakAttribute(monsterId));
  ShowLook(isRaidBoss ? raid : field);
  // The grade and the decorations belong to the field layout, which is hidden for a raid boss.
  if (isRaidBoss) return;
  SetGrade(subClass);
  for (const auto& deco : {decoLeft, decoRight}) deco->SetActive(monsterType != TABLE_CLASS_NORMAL);
}

// Puts the player's object id where a monster's id would be, so CheckObjectID answers for this
// player from now on.
void Frame::ActivateUserInfo(std::string_view name, const Color& color, std::uint32_t objectID) {
  if (IsKwEdition() || !Object().Shown()) return;
  monsterId = objectID;
  SetName(name, color);
  weaknessLabel->SetText("");
  HideAfter(shownSeconds);
  ShowLook(player);
}

// Shows the frame's layout for a monster, a raid boss or a player, and hides the other two, because their
// gauges are in the same place. Null hides the frame.
void Frame::ShowLook(Ref<SceneObject> look) {
  for (const auto& group : {field, raid, player}) group->SetActive(group == look);
  for (const auto& shared : {common, body}) shared->SetActive(look != nullptr);
  const Vec3 place = nameLabel->Object().LocalPosition();
  // The label is shared by the three layouts, so its x is set each time: shifted to make room for
  // the grade plate in the field layout, 0 in the others.
  nameLabel->Object().SetLocalPosition({look == field ? nameBesideGrade : 0, place.y, place.z});
}

// Does nothing outside the world map, where the layouts stay as they are.
void Frame::AllDeactivate() {
  if (GlobalUtil::GetCheckWorldmap()) ShowLook({});
}

// A raid boss called "[FF0000]Drake" is shown as "Drake". If the closing bracket is missing, find
// returns npos, adding 1 wraps it to 0, and the name stays whole.
void Frame::SetName(std::string_view name, const Color& color, bool isRaidBoss) {
  // Remove the colour of the monster's level from the beginning of the name. It would darken the gradient.
  if (isRaidBoss && name.starts_with('[')) name.remove_prefix(name.find(']') + 1);
  nameLabel->SetText(name);
  nameLabel->color = color;
  // The gradient is set back for other opponents, because the same label may have shown a raid
  // boss before.
  nameLabel->style.gradientTop = isRaidBoss ? raidNameColorTop : Color{};
  nameLabel->style.gradientBottom = isRaidBoss ? raidNameColorBottom : Color{};
}

// Only 2, 3 and 4 are kept as grades; any other value becomes 1. So 3 picks "bg_monster_grade_03",
// and 0 or 7 picks "bg_monster_grade_01".
void Frame::SetGrade(int subClass) {
  const int grade = subClass >= 2 && subClass <= 4 ? subClass : 1;
  gradePlate->SetName(Format("bg_monster_grade_0{0}", grade));
  gradeLabel->SetText(Text(Format("IDS_Title_MobClass_{0}", grade)));
}

// Goes from the object to its spawn, from there to the monster's id, and then to its table row.
// Returns the two weaknesses with a tab between them, or an empty text if the monster is not in
// the field or has no row. A spawn without a monster id is looked up as 0.
std::string Frame::GetWeakAttribute(std::uint32_t objectID) {
  const auto owner = WorldMap_FieldManager::instance;
  const auto monster = owner ? owner->GetMonsterController(objectID) : nullptr;
  if (!monster) return "";
  const std::int32_t id = MonsterIdOfSpawn(static_cast<std::int32_t>(monster->zenID)).value_or(0);
  if (const auto* row = TableManager::instance->tableDataWorldMonster.GetData(id))
    return Format("{0}\t{1}", WeaknessText(row->weakAttribute[0]), WeaknessText(row->weakAttribute[1]));
  LogMgr::LogWarning(LogEnum::Default,
                     "[UI_MonsterInfo_MMO : GetWeakAttribute] Not Found Monster Info. Monster ID = {0}", id);
  return "";
}

void Frame::SetHp(int currentHp, int nextHp, int hpMax, int monsterClass, std::uint32_t objectID,
                  bool isattack, bool user) {
  if (!Object().Shown()) return AllDeactivate();
  // Updates for a player skip this test; a monster must match in both class and object id.
  if (!user && (monsterClass != monsterType || objectID != monsterId)) return;
  // The defeat starts the countdown, even for a raid boss, which has none until then. The health
  // is clamped afterwards: with nextHp at -20 the countdown starts, and the label and gauge get 0.
  if (nextHp < 1) HideAfter(shownSeconds);
  nextHp = std::max(nextHp, 0);
  const float from = Share(currentHp, hpMax), to = Share(nextHp, hpMax);
  if (isattack && to > from) return;

  const bool isRaidBoss = monsterClass == TABLE_CLASS_RAID_BOSS;
  // A field monster's gauge is always shown. Those of a raid boss and a player each depend on
  // their own client command.
  const bool showsGauge = isRaidBoss ? IsCommanded(showsRaidHealth) : !user || IsCommanded(showsPlayerHealth);
  hpLabel->SetText(Format("{0}/{1}", CommonMethod::GetCommaText(nextHp), CommonMethod::GetCommaText(hpMax)));
  // The numbers are stricter than the gauge: they stay hidden for players, and for everyone in the
  // Kw edition.
  SetShown(hpLabel, showsGauge && (isRaidBoss || !user) && !IsKwEdition());
  RunGauge(*(isRaidBoss ? raid : user ? player : field), showsGauge, from, to);
}

void Frame::RunGauge(const SceneObject& look, bool shown, float from, float to) {
  // An earlier drain that is still running would keep lowering the same layers.
  gaugeRun.Stop();
  // The layouts use the same layer names, so the search has to start from the layout in use.
  const auto front = FindWidget<Sprite>(look, frontLayer), back = FindWidget<Sprite>(look, backLayer);
  const auto fade = flash ? flash->Object().Get<AlphaTween>() : nullptr;
  if (!front || !back || !fade) return;
  // All layers start from the health before this hit, even if the last drain had not finished.
  for (const auto& layer : {front, back, flash}) {
    SetShown(layer, shown);
    layer->SetFill(from);
  }
  fade->duration = EffectDuration;
  fade->Restart();
  gaugeRun = StartRoutine(ReduceHpGauge(front, back, to));
}

// Lowers the gauge's front layer, and then the back one. Both get faster as they go down.
Routine Frame::ReduceHpGauge(Ref<Sprite> front, Ref<Sprite> back, float target) {
  // The step grows by 0.001 a frame on top of the time-based part. At 0.02 seconds a frame the
  // steps are 0.08, 0.081 and so on: a fall from 1 to 0.85 goes through 0.92 and then stops
  // exactly at 0.85, because max keeps it from overshooting.
  for (float gaugePivot = 0; front->Fill() > target; gaugePivot += 0.001f) {
    front->SetFill(std::max(target, front->Fill() - 4 * Time().delta - gaugePivot));
    co_await NextFrame();
  }
  co_await Seconds(GaugeDelay);
  // The back layer falls at half the speed, down to where the front one stopped, and the flash
  // keeps its edge.
  for (float gaugePivot_ = 0; back->Fill() > front->Fill(); gaugePivot_ += 0.0005f) {
    back->SetFill(std::max(front->Fill(), back->Fill() - 2 * Time().delta - gaugePivot_));
    flash->SetFill(back->Fill());
    co_await NextFrame();
  }
}

// Replaces a running countdown rather than adding to it. The end time is also stored, because
// OnEnable needs it once the routine is gone.
void Frame::HideAfter(float seconds) {
  hpOffEvent.Stop();
  hidesAt = Time().time + seconds;
  hpOffEvent = StartRoutine(WaitAndHide(seconds));
}

Routine Frame::WaitAndHide(float seconds) {
  co_await Seconds(seconds);
  AllDeactivate();
}

// Only swaps the front layer's picture in the raid layout, and only if the last monster activated
// was a raid boss.
void Frame::SetHpBar_Image(bool frozen) {
  const auto front = FindWidget<Sprite>(*raid, frontLayer);
  if (front && monsterType == TABLE_CLASS_RAID_BOSS)
    front->SetName(frozen ? "target_info_hp_7" : "target_info_hp_1");
}
