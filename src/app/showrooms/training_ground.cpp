/*
 * Calls heroes, monsters and dummies into a field and lets the hero use skills and effects on
 * them. CallHero replaces the whole team through TrainingTeam, and the other methods find the
 * present hero through OfStageHero or StageHero. The casting methods first remove what would hold
 * a skill back, then end in Cast, which presses the button of a slot; Launch needs no button and
 * builds its effect directly. Methods that may change the hero are routines, since a new hero
 * needs a frame before he can be shown, and they look him up again after that wait.
 */
#include "app/showrooms/training_ground.h"

#include "app/showrooms/training_team.h"
#include "combat/heroes/pc_skill.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/monster_unit_controller.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/skills/skill_object.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_target.h"
#include "engine/scene/assets.h"
#include "hud/hud_widgets.h"
#include "hud/ui_user_info.h"
#include "player/stats/status_data.h"
#include "tables/rows/skill_tables.h"

COMPONENT(TrainingGround);

namespace {

// Shared by the slimes of CallPack and the dummy, so that they outlast the skills tried on them.
constexpr int plentyOfHealth = 100'000;

// A dummy that also reacts to the newer kind of hits, and turns to the fighter that it has noticed.
class TrainingDummy : public MonsterUnitController {
 public:
  static void Describe(Kind<TrainingDummy>& kind) { kind.Extends<MonsterUnitController>(); }

  void OnStart() override {
    MonsterUnitController::OnStart();
    ActivateNav(); // so that other units walk around the dummy
  }
  void OnFrame() override {
    // DetectTarget gives null while no fighter is noticed, and the dummy then keeps its last
    // direction.
    if (const auto fighter = DetectTarget()) FaceOnGround(Object(), fighter->Position());
  }

  using MonsterUnitController::Hit;
  // Turns the newer hit into a HitPair for the base's own handling. Without the using declaration
  // above, this override would hide the base's other Hit overloads and the call couldn't reach
  // them.
  void Hit(const Hit_Data& hit) override { Hit(HitPair(hit.obj, hit.unitData)); }
  // Ends in the same handling as Hit, so a knock-down counts as a plain hit.
  void KnockDownHit(const Hit_Data& hit) override { Hit(hit); }
};

COMPONENT(TrainingDummy);

} // namespace

void TrainingGround::Describe(Kind<TrainingGround>& kind) {
  kind.Member("firstClass", &TrainingGround::firstClass);
  kind.Member("cost", &TrainingGround::cost);
  kind.Operation("CallHero", &TrainingGround::CallHero);
  kind.Operation("CallMonster", &TrainingGround::CallMonster);
  kind.Operation("CallPack", &TrainingGround::CallPack);
  kind.Operation("CallDummy", &TrainingGround::CallDummy);
  kind.Operation("CallBowman", &TrainingGround::CallBowman);
  kind.Operation("HealAll", &TrainingGround::HealAll);
  kind.Operation("Cast", &TrainingGround::Cast);
  kind.Operation("CastSpecial", &TrainingGround::CastSpecial);
  kind.Operation("CastOlder", &TrainingGround::CastOlder);
  kind.Operation("Launch", &TrainingGround::Launch);
  kind.Operation("Clear", &TrainingGround::Clear);
}

void TrainingGround::OnStart() {
  // A firstClass of 0 leaves the field without a hero until the user calls one.
  if (firstClass != 0) StartRoutine(CallHero(firstClass));
}

// Updates the hero's health on the screen. In a stage, the running stage does that.
void TrainingGround::OnFrame() {
  const auto hero = OfStageHero<UnitData>();
  // The exchange stores the present health and returns the one shown before, so the display is
  // refreshed just on a change. A fall from 120 to 100 refreshes it once; in the next frame 100
  // meets 100 and nothing happens.
  if (hero && std::exchange(shownHp, hero->hp) != hero->hp) UI_UserInfo::instance->SetCurrentUnitInfoData();
  if (const auto fighter = OfStageHero<PlayerUnitController2>(); fighter && cost) ShowCost(*fighter);
}

void TrainingGround::ShowCost(const PlayerUnitController2& hero) const {
  const E_PC_State act = hero.stateMgr->state;
  // The cost is rounded to a whole number, so 12.6 reads as 13.
  cost->SetText(fmt::format("{}: {:.0f} stamina{}", NameOf(act), UnitData::GetConsumeSp(act),
                            hero.unitData->SpActionEnable(act) ? "" : ", more than he has"));
}

Routine TrainingGround::CallHero(std::int32_t classId) {
  TrainingTeam{.heroes = {static_cast<E_CHARACTER>(classId)}, .level = 10}.Create();
  co_await NextFrame(); // wait, because heroes hide themselves in OnStart
  CharacterManager::instance->ActiveCharacter();
  UI_UserInfo::instance->ChangeProfile(static_cast<E_CHARACTER>(classId));
}

void TrainingGround::CallMonster(std::int32_t row) {
  constexpr float distance = 5, degreesApart = 137; // so that no two monsters are created at the same place
  // `called` goes up with each monster and Clear doesn't reset it, so the angles run 0, 137, 274,
  // then 411, which is 51 after a full turn.
  const Quat side = FromEuler(up * degreesApart * static_cast<float>(called++));
  // The circle lies around the origin, not around the hero. The extra half turn makes the monster
  // face the centre.
  SpawnManager::instance->Spawn(row, side * forward * distance, side * FromEuler(up * 180.0f));
}

void TrainingGround::Clear() {
  SpawnManager::instance->ClearCurState();
}

void TrainingGround::CallPack(int count) {
  constexpr int slime = 1;
  constexpr float degreesApart = 137;
  OfStageHero<PlayerUnitController2>()->SetControll(false);
  SceneObject& hero = OfStageHero<UnitData>()->Object();
  hero.SetRotation(LookRotation(right));
  // A count of 0 creates nothing, but the hero has already turned and lost his control.
  for (int place = 0; place < count; ++place) {
    const Vec3 side = FromEuler(up * degreesApart * static_cast<float>(place)) * forward;
    // The ring's centre is 4 to the right of the hero, where he now looks, and its radius is 1.5,
    // so each slime stands between 2.5 and 5.5 away from him.
    SpawnManager::instance->Spawn(slime, hero.Position() + right * 4.0f + side * 1.5f, noRotation)
        ->unitData->SetUnitHP(plentyOfHealth, plentyOfHealth);
  }
}

void TrainingGround::Cast(int slot) {
  const auto hero = OfStageHero<PlayerUnitController2>();
  // Has to come before the press, which would otherwise meet the cool-time of the previous cast.
  // It takes a button and not a slot, hence the conversion.
  hero->ClearCoolTime(ButtonOfSlot(slot));
  hero->BtnEventSkill(slot);
}

void TrainingGround::CastSpecial(int slot) {
  UnitData& hero = *OfStageHero<UnitData>();
  // Fills the amount of this slot to its maximum, so that the special skill is ready however
  // little the hero has collected.
  hero.special_skillAmount.at(slot) = hero.special_SkillMax.at(slot);
  Cast(slot);
}

void TrainingGround::CallDummy() {
  const SceneObject& hero = *StageHero();
  const auto dummy = LoadTemplate("Prefabs/Showroom/Dummy")->Copy(hero.Position() + right * 2.0f);
  UnitData& unit = *dummy->Get<UnitData>();
  // The dummy has no record to take stats from, so it gets empty ones. They are in place before
  // the health is set.
  unit.statusData = std::make_shared<StatusData>();
  unit.statusData->unitStatus.emplace();
  unit.SetUnitHP(plentyOfHealth, plentyOfHealth);
}

Routine TrainingGround::CallBowman() {
  constexpr auto archer = static_cast<std::int32_t>(E_CHARACTER::BOW);
  // A usual archer comes first, because creating him sets up the team, and his position, rotation
  // and stats are then passed to the bowman.
  co_await CallHero(archer);
  const Ref<SceneObject> usual = StageHero();
  const auto bowman = LoadTemplate("Prefabs/Showroom/Bowman")->Copy(usual->Position(), usual->Rotation());
  const UnitData& model = *usual->Get<UnitData>();
  // `model` refers to the usual archer's data, so this has to happen before he is destroyed.
  bowman->Get<UnitData>()->Initialize(archer, 1, "", nullptr, model.statusData);
  // Takes over the key of the current character, so that lookups through the team find the bowman
  // and not the archer who is about to go.
  CharacterManager::dic_characters[CharacterManager::instance->current_character] = bowman;
  usual->Destroy();
  // The bowman is a new object too, so he gets the same frame as the heroes in CallHero before he
  // is activated.
  co_await NextFrame();
  CharacterManager::instance->ActiveCharacter();
  OfStageHero<PlayerUnitController2>()->SetControll(false);
}

void TrainingGround::HealAll() {
  CharacterManager::instance->RecoveryHP();
}

Routine TrainingGround::CallClassOf(std::int32_t skillId) {
  const std::int32_t heroClass = SkillRow(skillId)->skill_job;
  // A hero of the right class stays as he is, with his present health and position.
  if (OfStageHero<UnitData>()->unitId == heroClass) co_return;
  co_await CallHero(heroClass);
  co_await Seconds(1);
}

Routine TrainingGround::CastOlder(std::int32_t skillId) {
  co_await CallClassOf(skillId);
  // Looked up after the wait, because CallClassOf may have replaced the hero.
  PlayerUnitController2& hero = *OfStageHero<PlayerUnitController2>();
  hero.SetControll(false);
  UnitData& unit = *hero.unitData;
  // A hero without a mana pool gets a full one of 1000. An existing pool isn't refilled, so
  // repeated casts can use it up.
  if (unit.maxMp == 0) unit.mp = unit.maxMp = 1000;
  // Slot 0 keeps this skill after the cast, and even if the mana below doesn't suffice.
  unit.skill_ID[0] = skillId;
  unit.FetchPrefab(skillId, SkillManager::ofHero);
  if (unit.MpAction(E_PC_SKILL{skillId})) Cast(0);
}

Routine TrainingGround::Launch(int effect) {
  const auto type = static_cast<EffectType>(effect);
  const bool isHaste = type == EffectType::SKILL_ATTACK_SPEED_FIELD;
  // The field needs a skill whose table row says how long the haste lasts, and a hero who knows that skill.
  const std::int32_t skill = isHaste ? 3118 : 0;
  // The other effects launch with skill 0 and accept a hero of any class.
  if (isHaste) co_await CallClassOf(skill);
  const PlayerUnitController2& hero = *OfStageHero<PlayerUnitController2>();
  const SceneObject& body = hero.Object();
  const bool falls = type == EffectType::ARCHER_JUMP_ATTACK_ARROW;
  // The arrow starts 3 in front of the hero and 4 above him, and is tipped by 90 degrees below.
  // Other effects start at effectPos with the hero's own rotation.
  const Vec3 from = falls ? body.Position() + body.Forward() * 3.0f + up * 4.0f : hero.effectPos->Position();
  // Don't release the haste field automatically, or it would be gone before it gives its buff. It ends by
  // itself.
  const auto made = UnitController::FetchEffectOptionIgnore(
      type, from, falls ? FromEuler(right * 90.0f) : body.Rotation(), !isHaste);
  if (!made) co_return;
  // The power is sent before Fire, so that it is known when the effect goes off. Effects that
  // contain SkillObject parts also have each part launched by the loop; for others the loop does
  // nothing.
  made->Send("SetPower", hero.unitData);
  made->Send("Fire");
  for (const auto& part : made->GetAllBelow<SkillObject>()) {
    part->InitProjectile(type, 2);
    part->Launch(*hero.unitData, body.Forward(), skill);
  }
}
