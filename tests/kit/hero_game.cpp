/*
 * Builds heroes directly from a status record, without a server or a sign-in, and lets tests steer
 * and hit them. Make() copies the pattern and fills in its data, then Enter() runs frames until
 * the hero stands idle. The constructor must have run first, because it supplies the tables, the
 * ground and the pad whose buttons Click() and Hold() look up.
 */
#include "kit/hero_game.h"

#include "hud/ui_buttons.h"
#include "player/stats/status_data.h"
#include "tables/table_manager.h"

namespace {

constexpr int plentyOfHealth = 100'000;

// The pattern must carry a PlayerUnitController2, since the result of Get() is dereferenced.
// Health is set after Initialize(), so the hero has 100,000 points whatever his level would give
// him.
PlayerUnitController2& Make(E_CHARACTER heroClass, int jobStep, const Vec3& position,
                            Ref<SceneObject> pattern = {}) {
  const auto id = static_cast<std::int32_t>(heroClass);
  CharacterStatus record(id);
  record.Level = 1;
  record.JobStep = jobStep;
  const auto status = std::make_shared<StatusData>();
  status->Activate(record, UnitDataType::PLAYER, "Ann", id);

  if (!pattern) pattern = LoadTemplate(fmt::format("Prefabs/Character/{}", id));
  auto& hero = *pattern->Copy(position)->Get<PlayerUnitController2>();
  hero.unitData->Initialize(id, 1, "", nullptr, status);
  hero.unitData->SetUnitHP(plentyOfHealth, plentyOfHealth);
  return hero;
}

// The first frame runs before CancelCalls(), so that a call scheduled during it is cancelled too.
// A hero who doesn't become idle fails the test but is still returned.
PlayerUnitController2& Enter(PlayerUnitController2& hero) {
  HeroGame::Frame();
  hero.CancelCalls("RegeinAddHp");
  hero.Object().SetActive(true);
  EXPECT_TRUE(HeroGame::Reaches(hero, E_PC_State::IDLE));
  HeroGame::Frame(2);
  return hero;
}

} // namespace

HeroGame::HeroGame() {
  NewObject("TableManager").Add<TableManager>();
  LoadTemplate("Prefabs/InGame/EffectManager")->Copy();
  Template(R"(<template name="Ground"><surface size="60 0 60" layer="MMO_Map_Collider"/></template>)")
      ->Copy();
  Interface(R"(<include template="Prefabs/HUD/StagePad" at="Pad"/>)");
}

PlayerUnitController2& HeroGame::Hero(E_CHARACTER heroClass, int jobStep, Ref<SceneObject> pattern) {
  return Enter(Make(heroClass, jobStep, Vec3(0), pattern));
}

// Team, tag, direction and target are set before Enter(), so they already hold in the first frame
// that he lives through.
PlayerUnitController2& HeroGame::Opponent(const Vec3& position) {
  PlayerUnitController2& hero = Make(E_CHARACTER::LONG_SWARD, 1, position);
  hero.isEnemy = hero.isAutoChar = true;
  hero.Object().tag = "Enemy";
  hero.Object().LookAt(Vec3(0));
  hero.SetTargetTag(E_TagDefine::PLAYER);
  return Enter(hero);
}

void HeroGame::Click(E_BUTTONS button) {
  UI_Buttons::GetEventListener(button)->click.Run();
}

void HeroGame::Hold(E_BUTTONS button, bool isPress) {
  TouchArea& area = *UI_Buttons::GetEventListener(button);
  (isPress ? area.press : area.release).Run();
}

void HeroGame::Blow(const UnitController& attacker, UnitController& target, int knock) {
  Hit_Data hit(attacker.unitData, attacker.Object(), 0, false);
  hit.isKnock = knock;
  SendHit(target.Object(), hit);
}

// Uses frames of a sixtieth of a second, half as long as the default of Within(), so that a short
// state is less likely to pass unseen between two checks. Seven seconds are about 420 frames.
bool HeroGame::Reaches(const PlayerUnitController2& hero, E_PC_State state) {
  return Within(7, [&] { return hero.stateMgr->state == state; }, 1.0 / 60);
}
