/*
 * Runs an attack on a member of the other guild, from the countdown to the return to a menu scene.
 * Initialize creates the rule that keeps the score, Start counts down, and the event handlers then
 * feed spawn points and deaths to that rule. GameFinish reports the score to the server, and the
 * reply, not the local result, decides about rewards and stars. The exit button asks the server
 * for the state of the war and leads to the war's window or to the guild's lobby.
 */
#include "stage/guild_war/in_game_guild_war.h"

#include "combat/cameras/camera_manager.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/drawing/text_layout.h"
#include "hud/in_game_events.h"
#include "net/world_map_packet_manager.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/records/guild_war_records.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/guild_war_attack.h"
#include "stage/guild_war/guild_war_messages.h"
#include "stage/guild_war/guild_war_rules.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/main.h"
#include "stage/run/spawn_markers.h"
#include "stage/run/stage_manager.h"
#include "stage/run/stage_result_info.h"
#include "tables/local_text.h"
#include "tables/stage_event_info.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/stage_popups.h"

namespace {

using enum WorldMap_CM_Protocol;

constexpr float battleSeconds = 180;
constexpr int firstCount = 5;
constexpr double countSeconds = 0.8, bannerSeconds = 1.5;

// Adds the server's rewards to the local account, so that the player's wealth is right without
// asking for it again. Amounts of zero are skipped.
void Credit(const CSPACKET_GUILD_WAR_REWARD& reward) {
  const std::pair<WealthType, std::uint64_t> earnings[] = {
      {WealthType::Gold, reward.nMemberGold},
      {WealthType::guild_Contribution, reward.mMemberContribution},
      {WealthType::GuildPoint, reward.nMemberGuildPoint}};
  for (const auto& [currency, amount] : earnings) {
    if (amount != 0) UserInfo::instance().AddGoods(currency, static_cast<std::int64_t>(amount));
  }
}

// Clears the stage type before the scene changes, so the next scene doesn't take this battle for a
// stage in progress.
void LeaveFor(std::string_view scene) {
  PlayedStage::type = E_StageEventType::NONE;
  CommonMethod::LoadLevel(scene, false);
}

} // namespace

InGameGuildWar::InGameGuildWar(InGameManager& runner) : InGamePausable(runner) {}
// Defined here because the header only declares RuleDataContainer, and the unique_ptr needs the
// complete type to delete it.
InGameGuildWar::~InGameGuildWar() = default;

void InGameGuildWar::Initialize() {
  using enum InGameManager::UIComponent;
  InGameManager::InstantiateUI({UserInfo, StageInfoTypeA, Pause, DecisionExit, MyTeamStatus, StageSuccess,
                                ResultGuildWar, StageFail, Action, MonsterHP, Shinmu});
  // The rule must exist before spawn points are announced, since the event handlers use it without
  // a check.
  ruleDataContainer = CreateRule();
  ruleDataContainer->Clear();
  ingamemanager->SetLimitTime(battleSeconds);
  ingamemanager->SetScore(0);
  PostInGameEvent(InGameEvent::SetSwapVisible).param = false;
  HandleMessagesInGuildWar();
}

// Any value besides `first` and `second` leads to the third rule, so there is always a rule.
std::unique_ptr<RuleDataContainer> InGameGuildWar::CreateRule() {
  if (guildWarRule == GuildWarRule::first) return std::make_unique<FirstRuleDataContainer>(*this);
  if (guildWarRule == GuildWarRule::second) return std::make_unique<SecondRuleDataContainer>(*this);
  return std::make_unique<ThirdRuleDataContainer>(*this);
}

void InGameGuildWar::Start() {
  FadeHud(true, 0.1f);
  PostInGameEvent(InGameEvent::SetStageInfo).param = Main::Stage().themeTitle();
  ingamemanager->StartRoutine(CountDown());
}

// Waits until the start banner has called back, then counts down and starts the game. As a routine
// it lets the frames go on in the meantime.
Routine InGameGuildWar::CountDown() {
  co_await NextFrame();
  co_await NextFrame();
  const auto started = std::make_shared<bool>(false); // shared, because the banner outlives the stage
  CommonMethod::CreateEventOpenPopupStageStart(EscapeMarkup(UI_GuildWarData::GetClickedMember().nick_name),
                                               Text(Main::Stage().ingame_downtheme),
                                               [started] { *started = true; });
  while (!*started) co_await NextFrame();
  // Shows 5, 4, 3, 2 and 1 for 0.8 seconds each, so the battle starts about 4 seconds after the
  // banner's callback.
  for (int count = firstCount; count > 0; --count) {
    CommonMethod::CreateEventOpenPopupCount(count);
    co_await Seconds(countSeconds);
  }
  ingamemanager->GameStart();
}

// Lifts the fade that Start has set, once the characters are active and the camera looks at the
// hero.
void InGameGuildWar::GameStart() {
  CharacterManager::instance->ActiveCharacter_GuildWar();
  if (CameraManager::instance) CameraManager::instance->LookAtAvatarT();
  FadeHud(false, 0.5f);
}

void InGameGuildWar::EventRegisterSpawnInfo(EventParam& event) {
  const auto announced = ValueIn<StrRegisterSpawnInfo>(event);
  if (announced.spawn_info) ruleDataContainer->RegisterSwpawnInfo(announced.type, *announced.spawn_info);
}

// The first count has to wait until the spawn points are registered. Before that the groups are
// empty, which counts as destroyed, and the third rule would win the battle at once.
void InGameGuildWar::EventRegisterSpawnInfoFinish(EventParam&) {
  ruleDataContainer->CheckScore();
}

void InGameGuildWar::EventMonsterDie(EventParam& event) {
  if (const auto* death = dynamic_cast<const EventParamMonsterDie*>(&event))
    ruleDataContainer->RegisterKilledMonster(death->monster);
}

void InGameGuildWar::EventPlayerBeHit(EventParam& event) {
  PostInGameEvent(InGameEvent::SetTeamStatus).param = event.param;
}

// Handles the fall of either hero. The player's own ends the battle as a failure, while the
// defender's is passed on as a killed monster.
void InGameGuildWar::EventPlayerDie(EventParam& event) {
  LogMgr::Log(LogEnum::Default, "InGameGuildWar EventPlayerDie");
  const auto unit = ValueIn<Ref<UnitData>>(event);
  if (!unit) return;
  const auto& account = UserInfo::instance().Account();
  // Both the name and the leading character must match, so the fall of another unit with the
  // player's name doesn't end the battle.
  if (unit->unitName() == account.NickName && unit->unitId == account.LeaderCharater)
    ingamemanager->GameFinish(StageResult::Fail);
  if (!IsDefendingHero(*unit)) return;
  // Kept for StageClear, which hides the body before the victory scene.
  beatenHero = unit;
  if (StageManager::instance) StageManager::instance->KillMonster(unit->Object());
}

// Stops the characters first, so that they don't fight on while the server's answer is awaited.
// Without a packet manager nothing is reported.
void InGameGuildWar::GameFinish(StageResult) {
  CharacterManager::instance->StopCharacters_PVE();
  if (!WorldMap_PacketManager::instance) return;
  // Under the third rule, two fallen towers, one general and the hero send `destroyGuard` 2 and
  // `destroyTower` 2, as the hero counts among the generals. The other rules send 0 for both.
  const auto score = static_cast<std::uint32_t>(ingamemanager->GetScore());
  Request_Guild_War_Battle_Result report(CM_GUILD_WAR_BATTLE_RESULT);
  // The server's fields are misleading: `destroyGuard` is for towers, `destroyTower` for generals, and
  // `isSuccess` is set if no star was won.
  report.m_GuildWarAttackResult = {
      .enemyNickname = UI_GuildWarData::GetClickedMember().nick_name,
      .score = score,
      .destroyGuard = static_cast<std::uint32_t>(ruleDataContainer->GetDestroyedTowers()),
      .destroyTower = static_cast<std::uint32_t>(ruleDataContainer->GetDestroyedGenerals().size()),
      .isSuccess = score < 1};
  AskForResult<Receive_Guild_War_Battle_Result>(report, std::bind_front(&InGameGuildWar::HandleResult, this),
                                                [this](AskFailure failure) { OfferExit(failure); });
}

// Rewards are credited before the stars are looked at, so a defeat can bring some too. With no
// stars the failure window opens and StageClear doesn't run.
void InGameGuildWar::HandleResult(const Receive_Guild_War_Battle_Result& reply) {
  EndHud();
  Credit(reply.m_rewardInfo);
  ruleDataContainer->GuildWarExit();
  if (reply.m_nStar == 0) return InGameManager::CreateEventOpenStageFailUI(true);
  ingamemanager->StartRoutine(StageClear(CommonClass::StageResultInfo(reply)));
}

// Takes the result by value, because the routine goes on after HandleResult has returned and a
// reference would dangle.
Routine InGameGuildWar::StageClear(CommonClass::StageResultInfo result) {
  const bool isWon = ingamemanager->GetStageResult() == StageResult::Success;
  EventParam& banner = PostInGameEvent(InGameEvent::OpenStageClearUI);
  // Stars can be won without a victory. The banner then names their number instead of its usual
  // text.
  if (!isWon) banner.param = Text("IDS_GuildWar_StarsWon", result.ClearGrade);
  co_await Seconds(bannerSeconds);
  if (beatenHero)
    beatenHero->Object().SetActive(false); // the body would lie between the winner and the camera
  // The victory pose is left out only after a failure, such as the fall of the player's own hero.
  // Stars won earlier still lead to the result window.
  if (ingamemanager->GetStageResult() != StageResult::Fail) ingamemanager->SetVictoryAction();
  InGameManager::CreateEventCloseStageClearUI();
  ingamemanager->CreateEventOpenStageResultUI(std::move(result));
}

// Asks for a fresh record of the war, because the one from before the battle lacks its outcome and
// the war may have ended meanwhile.
void InGameGuildWar::EventClickedButtonExit(EventParam&) {
  Ask<Receive_Guild_War_Participation_Info>(
      Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO),
      std::bind_front(&InGameGuildWar::MMORecGuildwarInfo, this),
      std::bind_front(&InGameGuildWar::PacketRecvFailGuildwarInfo, this));
}

void InGameGuildWar::MMORecGuildwarInfo(const Receive_Guild_War_Participation_Info& reply) {
  RecGuildwarInfo(RES_GuildWarParticipationInfoDataContainer(reply));
}

void InGameGuildWar::RecGuildwarInfo(const RES_GuildWarParticipationInfoDataContainer& record) {
  const GuildWarState state = record.guildWarState;
  const bool isOn = state == GuildWarState::MAINTENANCE || state == GuildWarState::BATTLE;
  // Initialize overwrites the shared data, so it runs only while the war is on. If it refuses the
  // record, the lobby is opened instead of a window without valid data.
  if (!isOn || !UI_GuildWarData::Initialize(record, false)) return GoToGuildLobby();
  LeaveFor(SceneName::GUILD_WAR);
}

// If the request is refused, the war is over, or the player isn't in the guild any more.
void InGameGuildWar::PacketRecvFailGuildwarInfo(AskFailure failure) {
  // After a lost connection there is no change of scene here, since the lobby needs the server.
  if (!failure.isLost) GoToGuildLobby();
}

// Asks for the guild's data before the lobby opens. A refusal leads there as well; only a lost
// connection keeps the player here.
void InGameGuildWar::GoToGuildLobby() {
  const auto enter = [] {
    WorldMap_PacketManager::instance->PacketProcessLock(true); // locked until the lobby handles messages
    LeaveFor(SceneName::GUILDLOBBY);
  };
  Ask<Receive_Guild_Info>(
      Request_Guild_Info(CM_GUILD_INFO), [enter](const Receive_Guild_Info&) { enter(); },
      [enter](AskFailure failure) {
        if (!failure.isLost) enter();
      });
}
