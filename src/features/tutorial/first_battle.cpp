// The first battle. The hero and the events of the stage report what the player has done. The functions here
// decide what comes next.
#include "combat/fight_director.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_parts.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/team/stage_hero.h"
#include "combat/units/unit_weapon_area.h"
#include "core/effects/effect_manager.h"
#include "core/events/popup_types.h"
#include "core/helpers/scene_name.h"
#include "core/settings/edition.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/base/format.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "entry/sign_in/attribution.h"
#include "features/chat/ui_chatting.h"
#include "features/tutorial/tutorial_npc.h"
#include "features/tutorial/ui_in_game_tutorial.h"
#include "features/tutorial/ui_tutorial.h"
#include "features/tutorial/ui_tutorial_area_name.h"
#include "hud/ui_shinmu.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/content/single_play.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/events/boss_events.h"
#include "stage/events/event_stage_tutorial.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_manager.h"
#include "tables/local_text.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/questions.h"
#include "ui/popups/stage_popups.h"
#include "ui/widgets/ui_utility.h"

using enum TutorialManager::InGameTutorial;

namespace {

constexpr std::int32_t firstStage = 10000;
// Ids for Talk: the first conversation with the guard, and the one held while the boss waits.
constexpr int greeting = 100, bossTalk = 101;

// Texts of a lesson: what the guard calls when it begins, and what its button is for.
struct Lesson {
  TutorialManager::InGameTutorial step;
  std::string_view call, text;
};
// Each step passed to Teach needs a row here. With an empty call, the guard says nothing new when
// the lesson begins.
constexpr Lesson lessons[] = {{NORMAL_ATTACK, "IDS_Tutorial_Desc_03", "IDS_Tutorial_Notice_1"},
                              {CHARGE_ATTACK, "IDS_Tutorial_Desc_04", "IDS_Tutorial_Notice_2"},
                              {SKILL, "IDS_Tutorial_Desc_05", "IDS_Tutorial_Notice_3"},
                              {GRAB, "IDS_Tutorial_Desc_06", "IDS_Tutorial_Notice_4"},
                              {ESCAPE, "", "IDS_Tutorial_Notice_5"},
                              {SHINMU, "IDS_Tutorial_Desc_08", "IDS_Tutorial_Notice_6"}};

// Returns the key of the text for the hero's class if there is one, or else `key`.
std::string ForClass(std::string_view key) {
  const auto* hero =
      CharacterManager::instance ? CharacterManager::instance->GetCurrentCharacterInfo() : nullptr;
  // For the key IDS_Tutorial_Notice_1 and a hero with id 3000, this looks for
  // IDS_Tutorial_Notice_1_3000. Without a hero the ending is _0.
  const std::string own = fmt::format("{}_{}", key, hero ? hero->id : 0);
  return HasLocalText(own) ? own : std::string(key);
}

void Teach(UI_InGameTutorial& overlay, TutorialManager::InGameTutorial step) {
  // The result is used without a check, so `step` must be in the table.
  const auto lesson = std::ranges::find(lessons, step, &Lesson::step);
  if (!lesson->call.empty()) overlay.Call(lesson->call);
  overlay.Teach(step, ForClass(lesson->text));
}

void ReportToServer(Request_Game_Finish_Tutorial::Outcome how) {
  Request_Game_Finish_Tutorial request(WorldMap_CM_Protocol::CM_GAME_FINISH_TUTORIAL);
  request.nTutorial = how;
  SendRequest(request);
}

// Puts the festival costume of his class on the hero. It is only lent to him for this battle.
void DressHero() {
  const auto* hero =
      CharacterManager::instance ? CharacterManager::instance->GetCurrentCharacterInfo() : nullptr;
  const auto parts = OfStageHero<PlayerParts>();
  if (!hero || !parts) return;
  constexpr std::uint32_t head = 32'000'000, armour = 33'000'000, cloak = 36'000'000, weapon = 31'000'000;
  constexpr std::uint32_t ofFestival = 1009;
  // The thousands digit of the hero's id picks the class. Id 3000 gives 3, so the costume is 30000
  // + 1009 = 31009 and the head piece 32031009.
  const std::uint32_t costume = static_cast<std::uint32_t>(hero->id / 1000 % 10) * 10'000 + ofFestival;
  const std::uint32_t worn[] = {head + costume, armour + costume, cloak + costume, weapon + costume};
  parts->ChangeParts(worn);
}

// Gives the hero back to the player if the target is null.
void WalkHeroTo(Ref<SceneObject> target) {
  if (const auto hero = OfStageHero<PC_AI>()) hero->SetCompulsionMoveTarget(target);
  // A target takes control away from the player while the hero walks there.
  CharacterManager::instance->SetMainCharacterControll(target != nullptr);
}

} // namespace

void TutorialManager::MakeTeam() {
  SingleDungeonData::instance().SetCharacterData_Tutorial();
}

void TutorialManager::InGameTutorialStart() {
  // A player who lost his connection in this battle is led to its start again. He goes on fighting, or leaves
  // if the tutorial is over.
  if (ActiveScene() == SceneName::TUTORIAL) {
    if (!IsTutorialState) SendRequest(Request_Dungeon_Leave(WorldMap_CM_Protocol::CM_DUNGEON_LEAVE));
    return;
  }
  // Must come before the monsters are loaded, because Main::Stage() is read for their table.
  Main::SetStageInfo(firstStage);
  TableManager::instance->LoadStageMonster(Main::Stage().monsterTableID);
  CommonMethod::LoadLevel(SceneName::TUTORIAL, true); // load first, because this ends a running tutorial
  IsTutorialState = true;
  // Lets BossEvent start its lesson once in this battle too.
  bossEventCheck = false;
  selectTutorialType = TutorialType::IN;
}

// Puts the overlay on the action pad, connects its buttons and shows the name of the area. The
// lessons wait until that intro has finished.
void TutorialManager::TutorialSceneLoadEnd() {
  const auto hud = FindObject("UI_InGame");
  const auto pad = hud ? hud->FindNamed("UI_InGameAction") : nullptr;
  const auto pattern = LoadTemplate("Prefabs/OutGame/Tutorial/InGameTutorialSubUI");
  // Without the pad or the overlay no lesson could be shown, so the tutorial is given up.
  if (!pad || !pattern) return TutorialCriticalExit();
  overlay = pattern->CopyUnder(pad)->Get<UI_InGameTutorial>();
  overlay->talks.Add(*this, [this] { EndFirstNpcTalk(); });
  overlay->leaves.Add(*this, [this] { ExitButtonClick(); });
  overlay->walks.Add(*this, [] { WalkHeroTo(TutorialNPC::instance->IconPos); });
  UI_InGameTutorial::HideButtons();

  // The stage stays off during the intro, so its events can't run ahead of the lessons.
  // BeginLessons switches it on again.
  StageManager::instance->Object().SetActive(false);
  const auto intro = LoadTemplate("Prefabs/OutGame/Tutorial/UI_TutorialAreaName")->CopyUnder(Object());
  intro->Get<UI_TutorialAreaName>()->finished.Add(*this, [this] { BeginLessons(); });
}

void TutorialManager::BeginLessons() {
  // The tutorial may have ended, or the stage may be gone, by the time the intro finishes.
  if (!IsTutorialState || !StageManager::instance) return;
  CommonMethod::MonsterPause(false);
  if (CharacterManager::instance) CharacterManager::instance->ActiveCharacter();
  DressHero();
  UI_InGameTutorial::HideButtons();
  // Set before the stage is switched on, so that its first event finds START in IngameTutoNext.
  inTutorialState = START;
  StageManager::instance->Object().SetActive(true);
}

// With true, offers the talk and gives the hero back to the player. With false, repeats the call
// and shows the way to the guard. Once the first talk has begun, it does nothing.
void TutorialManager::NPC_TalkBoxActive(bool value) {
  if (!overlay || (inTutorialState != START && inTutorialState != FIRST_NPC_TALK_PUSH)) return;
  overlay->ShowTalkBox(value);
  TutorialNPC::instance->ShowWay(!value);
  if (!value) return overlay->Call("IDS_Tutorial_Desc_02", true);
  overlay->EndCall();
  WalkHeroTo(nullptr);
}

void TutorialManager::EndFirstNpcTalk() {
  // The state changes right below, so a second press finds another state and can't open the talk
  // twice.
  if (inTutorialState != START && inTutorialState != FIRST_NPC_TALK_PUSH) return;
  inTutorialState = FIRST_NPC_TALK;
  overlay->ShowTalkBox(false);
  overlay->EndCall();
  TutorialNPC::instance->ShowWay(false);
  WalkHeroTo(nullptr);
  Talk(greeting);
}

void TutorialManager::Talk(int id) {
  OpenTalk(id).NextStep();
}

// Moves the battle on according to inTutorialState. Some states step to the next one, while the
// lesson states show their own lesson and stay until a success is reported. The beginning runs
// START, FIRST_NPC_TALK_PUSH, then FIRST_NPC_TALK through EndFirstNpcTalk, then NORMAL_ATTACK.
void TutorialManager::IngameTutoNext(Ref<Event_Stage_Tutorial> currEvent) {
  CloseTalk();
  // A null event keeps the one that is already set.
  if (currEvent) currentTutorialEvent = currEvent;
  if (!overlay) return;
  switch (inTutorialState) {
    case START:
      inTutorialState = FIRST_NPC_TALK_PUSH;
      overlay->Call("IDS_Tutorial_Desc_02", true);
      return TutorialNPC::instance->ShowWay(true);
    case FIRST_NPC_TALK:
      inTutorialState = NORMAL_ATTACK;
      // The attack isn't taught in this call. That happens when the function is called again in
      // the state NORMAL_ATTACK.
      if (currentTutorialEvent) currentTutorialEvent->CheckFinishEvent({});
      return;
    case THIRD_FREE_BATTLE:
      inTutorialState = MOVE_AREA;
      return GuideEffect(1);
    case MOVE_AREA:
      inTutorialState = GRAB;
      hasGrabbed = false;
      // The state is GRAB already, but the lesson waits: the routine calls this function again
      // when it ends, and the case GRAB then teaches it.
      StartRoutine(InGameTutorialMoveArea());
      return;
    case BOSS_TALK:
      // Frees the boss that BossCutSceneEnd held for the talk. The state stays BOSS_TALK, from
      // which MonsterAttackStop can still start the escape lesson.
      if (const auto boss = currentTutorialEvent.As<Event_Stage_Boss>()) boss->BossHold(false);
      return overlay->Call(ForClass("IDS_Tutorial_Desc_07"));
    case SKILL:
      // Otherwise a skill that was just used would be cooling down when the lesson asks for it.
      if (const auto hero = OfStageHero<PlayerUnitController2>()) hero->ClearCoolTime(E_BUTTONS::SKILL1);
      return Teach(*overlay, SKILL);
    case SHINMU:
      // Fills the gauge to its maximum, so the hero needn't collect charge before he can follow
      // the lesson.
      if (UI_Shinmu::instance) UI_Shinmu::instance->AccumCharge(UI_Shinmu::instance->accumulationMax);
      return Teach(*overlay, SHINMU);
    case NORMAL_ATTACK:
    case CHARGE_ATTACK:
    case ESCAPE:
      return Teach(*overlay, inTutorialState);
    case GRAB:
      Teach(*overlay, GRAB);
      return ShowGrabRange(false); // otherwise a finger would point at the button before he is near enough
    default:
      return;
  }
}

void TutorialManager::InGameTutorialMonsterSpawn(Event_Stage& curevent) {
  // Set here because the parameter of IngameTutoNext takes just tutorial events, while this one
  // may be of another kind. The empty argument below leaves it in place.
  currentTutorialEvent = curevent;
  IngameTutoNext({});
}

// Clears the lesson from the overlay and sets the state, but starts nothing. The next lesson
// begins with a later call of IngameTutoNext.
void TutorialManager::EndLesson(InGameTutorial next) {
  if (overlay) overlay->EndLesson();
  inTutorialState = next;
}

// The edition KW has no button for the strong blow, so there the player fights the next monsters as before.
void TutorialManager::InGameTutorialNormalAttackSuccess() {
  EndLesson(IsKwEdition() ? NORMAL_ATTACK : CHARGE_ATTACK);
}

// Called when the player has used the skill, and again when all enemies of the lesson are dead.
void TutorialManager::InGameTutorialSkillSuccess() {
  EndLesson(THIRD_FREE_BATTLE);
}

void TutorialManager::InGameTutorialGrabSuccess() {
  EndLesson(BOSS_FREE_BATTLE);
  if (overlay) overlay->Call("IDS_Tutorial_Desc_12");
  // The second mark shows the way on after the grab.
  GuideEffect(2);
}

void TutorialManager::CurrEventSuccess(InGameTutorial type) {
  // A report for another lesson than the current one is dropped, so a late or early action can't
  // finish the wrong step.
  if (type != inTutorialState || !currentTutorialEvent) return;
  // From now on ShowGrabRange tells the player to strike the enemy he has grabbed. Success in
  // another lesson resets this.
  hasGrabbed = type == GRAB;
  // The escape belongs to the boss's event, which the cast to a tutorial event below would not
  // find.
  if (type == ESCAPE) return InGameTutorialEscapeSuccess();
  if (const auto step = currentTutorialEvent.As<Event_Stage_Tutorial>()) step->CurrEventSuccess();
  if (type == CHARGE_ATTACK) StartRoutine(ChargeAttackTextBoxEnd());
  if (type == SKILL && overlay) overlay->Call("IDS_Tutorial_Desc_09");
}

// Waits a moment before it tells how many monsters are left, so that the count includes the blow
// just struck.
Routine TutorialManager::ChargeAttackTextBoxEnd() {
  constexpr double untilCounted = 1.5;
  co_await Seconds(untilCounted);
  const auto step = currentTutorialEvent.As<Event_Stage_Tutorial>();
  // Checked after the wait, because the lesson may have ended or the last monster may have died
  // during it.
  if (inTutorialState == CHARGE_ATTACK && step && step->GetMonsterCount() > 0)
    ChargeAttackToolTipPush(step->GetMonsterCount());
}

void TutorialManager::ChargeAttackToolTipPush(int monsterCount) {
  if (overlay && inTutorialState == CHARGE_ATTACK)
    overlay->ShowTooltip(Text("IDS_Tutorial_Notice_7", std::to_string(monsterCount)), true);
}

// Holds for the lessons of the strong blow and the grab alone. In other states it is false,
// whatever the event says.
bool TutorialManager::GetSuccessCheck() const {
  const auto step = currentTutorialEvent.As<Event_Stage_Tutorial>();
  return (inTutorialState == CHARGE_ATTACK || inTutorialState == GRAB) && step && step->GetSuccessCheck();
}

void TutorialManager::SuccessCheckOff() {
  const auto step = currentTutorialEvent.As<Event_Stage_Tutorial>();
  if (step && (inTutorialState == CHARGE_ATTACK || inTutorialState == SKILL || inTutorialState == GRAB))
    step->SuccessCheckOff();
}

void TutorialManager::ShowGrabRange(bool isNear) {
  // TalkState is set while the thunder strikes, and the hint must not appear before the lesson
  // does.
  if (inTutorialState != GRAB || !overlay || TalkState) return;
  // Goes from the hint for a hero who is too far away, to the one for a hero who is near enough,
  // to the one for striking after the grab. The flag is false just in the first case.
  overlay->SetText(hasGrabbed ? "IDS_Tutorial_Notice_1"
                   : isNear   ? "IDS_Tutorial_Notice_13"
                              : "IDS_Tutorial_Notice_4",
                   hasGrabbed || isNear);
}

// Updates the hero's targets, or he would still strike at monsters that are gone.
void TutorialManager::AttackAreaDataReset() {
  if (const auto hero = OfStageHero<PlayerUnitController2>(); hero && hero->weaponArea)
    hero->weaponArea->UpdateTargets();
}

// Switches on the child with this number: 0 in the first attack lesson, 1 on the way to the next
// area, 2 after the grab. A missing place or mark is skipped.
void TutorialManager::GuideEffect(int number) const {
  const auto places = FindObject("GuideEffectPos");
  if (const auto mark = places ? places->Find(std::to_string(number)) : nullptr) mark->SetActive(true);
}

void TutorialManager::FirstGuideEffect() {
  if (inTutorialState == NORMAL_ATTACK) GuideEffect(0);
}

// Holds the fight for two pauses of 2 seconds with a thunderbolt between them, 4 seconds in all,
// and then begins the grab lesson.
Routine TutorialManager::InGameTutorialMoveArea() {
  constexpr double pause = 2;
  constexpr Vec3 struck{14.8f, 5.6f, 24.8f}, size{3, 2, 3};
  TalkState = true; // nobody attacks meanwhile
  // Stops whatever the hero was doing, so that he stands still during the scene.
  if (const auto hero = OfStageHero<PlayerUnitController2>()) hero->stateMgr->SetState(E_PC_State::IDLE);
  co_await Seconds(pause);
  const auto thunder =
      EffectManager::instance->Fetch(EffectType::TUTORIAL_THUNDER, struck, FromEuler({-90, 0, 0}), true);
  if (thunder) thunder->SetLocalScale(size);
  SoundManager::Play(SoundDefine::FX::IMPACT_ASURA_THUNDERSTOMP_BLAST);
  co_await Seconds(pause);
  // Must be cleared before the next step, because the grab lesson calls ShowGrabRange, which
  // returns at once while this is set.
  TalkState = false;
  IngameTutoNext({});
}

// The boss of the first battle.

void TutorialManager::BossCutSceneEnd() {
  const auto boss = currentTutorialEvent.As<Event_Stage_Boss>();
  // The talk follows the entrance of the boss alone. In a later state a repeated call changes
  // nothing.
  if (!boss || inTutorialState != BOSS_FREE_BATTLE) return;
  inTutorialState = BOSS_TALK;
  // Stays in force until IngameTutoNext releases the boss in the state BOSS_TALK.
  boss->BossHold(true);
  Talk(bossTalk);
}

void TutorialManager::MonsterAttackStop(bool value) {
  // Accepts both states, because the boss may catch the hero before or after the talk. A further
  // call finds ESCAPE and is ignored.
  if (!value || (inTutorialState != BOSS_TALK && inTutorialState != BOSS_FREE_BATTLE)) return;
  inTutorialState = ESCAPE;
  IngameTutoNext({});
}

void TutorialManager::InGameTutorialEscapeSuccess() {
  // The boss is told before the state moves on, so its event still sees the escape lesson.
  if (const auto boss = currentTutorialEvent.As<Event_Stage_Boss>()) boss->EscapeSuccess();
  EndLesson(BOSS_FREE_BATTLE_2);
}

void TutorialManager::BossEvent() {
  // The exchange lets just the first call of a battle through.
  if (std::exchange(bossEventCheck, true) || IsKwEdition()) return; // in KW, heroes can't transform
  inTutorialState = SHINMU;
  IngameTutoNext({});
}

void TutorialManager::InGameTutorialShinmuSuccess() {
  // A transformation outside its lesson must not end the tutorial's steps.
  if (inTutorialState == SHINMU) EndLesson(END);
}

void TutorialManager::BossDefeated() {
  // Ends whatever lesson is showing, since the boss can die before the player has followed it.
  EndLesson(END);
  StartRoutine(InGameTutorialReturn());
}

// Shows the victory for 2 seconds, reports it and ends the tutorial state, then closes the popup
// after 3 more.
Routine TutorialManager::InGameTutorialReturn() {
  constexpr double untilTold = 2, untilClosed = 3;
  CommonMethod::CreateEventOpenPopupVictory({});
  if (overlay) {
    // Not needed, because the hero now leaves automatically.
    overlay->Object().Find("Obj/btn_Exit")->SetActive(false);
    overlay->ShowTooltip(Text("IDS_Tutorial_Result"));
  }
  // Counts real time, so the routine goes on even if the game's clock is slowed or stopped.
  co_await RealSeconds(untilTold);
  ReportToServer(Request_Game_Finish_Tutorial::won);
  CountForAttribution("tutorial_end");
  IsTutorialState = false;
  // Sets the clock running again, whatever the battle or the question about leaving had set.
  Time().scale = 1;
  co_await RealSeconds(untilClosed);
  CommonMethod::CreateEventClosePopupVictory();
}

void TutorialManager::ExitButtonClick() {
  // Stops the game while the question is open and remembers whether it stood still before. If the
  // player stays, a paused game remains paused and any other runs at scale 1.
  const bool wasPaused = std::exchange(Time().scale, 0) == 0;
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn(
      {.title = Text("IDS_Tutorial_PlayEndTitle"),
       .text = Text("IDS_Tutorial_PlayEndDesc"),
       .yes = Text("IDS_System_Button_Accept"),
       .no = Text("IDS_System_Button_Cancel"),
       .onYes = [this] { LeaveFirstBattle(); },
       .otherwise = [wasPaused] { Time().scale = wasPaused ? 0 : 1; },
       .backKey = BackKey::SaysYes});
}

void TutorialManager::LeaveFirstBattle() {
  // ExitButtonClick stopped the clock, and the scenes that follow need it running.
  Time().scale = 1;
  if (overlay) overlay->EndLesson();
  ReportToServer(Request_Game_Finish_Tutorial::leftEarly);
  // Notes in the account held here that the tutorial is over, besides the report to the server.
  UserInfo::instance().Account().tutorialPlay = 1;
  TutorialCriticalExit();
  UI_Chatting::StartConnect();
  // Comes last, after the outcome has been reported and the tutorial has been ended.
  SendRequest(Request_Dungeon_Leave(WorldMap_CM_Protocol::CM_DUNGEON_LEAVE));
}
