// How the monkey gets to every scene, and home again.
#include "app/developer/look_check.h"
#include "endurance/monkey.h"
#include "engine/base/game_time.h"
#include "engine/host/application.h"
#include "engine/scene/scene.h"
#include "engine/widgets/control.h"
#include "engine/widgets/tap_target.h"
#include "features/guild_war/ui_guild_war_data.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "practice/practice_server.h"
#include "practice/single/single_play.h"
#include "practice/world/travel.h"
#include "protocol/guild/guild_war.h"
#include "stage/guild_war/guild_war_attack.h"
#include "ui/hub/support_manager.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

constexpr std::int32_t raidRegion = 3001;
constexpr std::string_view yes = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo";

// By path, or as "text WORDS".
std::optional<Vec2> Locate(std::string_view name) {
  if (constexpr std::string_view text = "text "; name.starts_with(text))
    return FindText(name.substr(text.size()));
  const TapTarget target(name);
  return target.problem.empty() ? std::optional(target.pixel) : std::nullopt;
}

SupportManager& Hub() {
  return *SupportManager::instance;
}

} // namespace

const std::vector<Monkey::Outing> Monkey::outings{
    {town, [](Monkey&) {}},
    {"CharacterSelect", [](Monkey&) {}, {"btn_Extend", "Top_100/btn_icon", "text IDS_Menu_CHANGE"}},
    {"Lobby", [](Monkey&) { WorldMapLobby::instance->OnClickGoToLobby(); }},
    {"Level_GuildLobby", [](Monkey& monkey) { monkey.Warp(practice::guildLobbyRegion); }},
    {"Stage_GuildWar", [](Monkey& monkey) { monkey.AttackGuild(); }},
    {"Level_Mmo01_A", [](Monkey& monkey) { monkey.Warp(2001); }},
    {"Level_Mmo01_B", [](Monkey& monkey) { monkey.Warp(2002); }},
    {"Level_Mmo01_C", [](Monkey& monkey) { monkey.Warp(2003); }},
    {"Level_Mmo02_A", [](Monkey& monkey) { monkey.Warp(100001); }},
    {"Level_Mmo02_B", [](Monkey& monkey) { monkey.Warp(100002); }},
    {"Castle_01", [](Monkey& monkey) { monkey.Warp(4001); }},
    {"BossRaid_Network", [](Monkey& monkey) { monkey.Warp(raidRegion); }},
    {"Stage_",
     [](Monkey& monkey) { monkey.EnterStory(); },
     {"Character_02", "UI_ScrollItemSelectGuardian", "DecisionButton", "StartButton"}},
    {"PVE", [](Monkey&) { Hub().OnClickColosseum(); }, {"Fight", "ChallengeReady/StartButton"}},
    {"Trial_Tower", [](Monkey&) { Hub().OnClickTowerOfOrdeal(0); }, {"ButtonOrdealStart"}},
    {"Trial_Memory",
     [](Monkey&) { Hub().OnClickSealedMemory(0); },
     {"SealedMemoryStage1", "Managed/StartButton"}},
    {"Trial_Annihilation",
     [](Monkey&) { Hub().OnClickWayOfTraning(); },
     {"Weekly/Annihilation", "Stages/Stage1", "Stage/StartButton"}},
    {"Trial_Defence",
     [](Monkey&) { Hub().OnClickWayOfTraning(); },
     {"Weekly/Defence", "Stages/Stage1", "Stage/StartButton"}},
};

void Monkey::Warp(std::int32_t region) {
  const vector2 anywhere{static_cast<float>(Between(40, 160)), static_cast<float>(Between(40, 160))};
  const bool isOpenLand = region != practice::guildLobbyRegion && region != raidRegion;
  practice::SendRegionWarp(server.world, *Guest(), region,
                           isOpenLand && chance() % 2 ? anywhere : practice::StartOf(region));
}

// The map opens on the newest theme, and each visit may open another.
void Monkey::EnterStory() {
  practice::OpenStory(*Guest()->player, OneOf(std::array{103, 103, 203, 203, 303, 303, 403}));
  Hub().OnClickStory();
  Pass(3);
  TapFirstOf({fmt::format("StageIcon{}", chance() % 3 + 1)});
  Pass(1);
}

// It does the work of the guild war's window, which isn't built.
void Monkey::AttackGuild() {
  Warp(practice::guildLobbyRegion);
  Pass(4);
  const auto lobby = WorldMapLobby::instance;
  if (ActiveScene() == town || !lobby || !TownHero() || !WorldMap_PacketManager::instance) return;
  WorldMap_PacketManager::instance->SetPacketProcess([lobby](const std::shared_ptr<ReceivePacket>& message) {
    if (!lobby) return;
    const auto* start = dynamic_cast<const Receive_Guild_War_Battle_Start*>(message.get());
    start ? EnterGuildWarBattle(*start) : lobby->PacketProcess(message);
  });
  Request_Guild_War_Battle_Start request(WorldMap_CM_Protocol::CM_GUILD_WAR_BATTLE_START);
  request.m_wstrTargetNick = UI_GuildWarData::ClickedMember.nick_name = "Defender";
  SendRequest(request);
}

void Monkey::Begin(const Outing& outing) {
  using enum SingleDungeonType;
  LogInformation("Monkey: heads for {}", outing.scene);
  for (const auto content : {STORY, HEROCOMBAT, TRIALTOWER, SEALSTONE, DAYDUNGEON})
    practice::EntriesOf(*Guest()->player, content).freePlays = 2;
  outing.begin(*this);
}

bool Monkey::Follow(const Outing& outing) {
  const auto within = [](double seconds, const auto& succeeds) {
    for (const double end = RealTime() + seconds; RealTime() < end; Pass(0.3)) {
      if (succeeds()) return true;
    }
    return false;
  };
  Begin(outing);
  for (const std::string_view path : outing.taps) {
    if (!within(5, [path] { return TapFirstOf({path}); })) return false;
    Pass(0.7);
  }
  return within(8, [&] { return ActiveScene().starts_with(outing.scene); });
}

// Chance alone would seldom hit the few messages on which a change of scene hangs.
void Monkey::LayAmbush() {
  static constexpr std::string_view requests[] = {"LOBBY_CM_ACCOUNT_CHECKIN",
                                                  "FIELD_CM_ACCOUNT_CHECKIN",
                                                  "CM_ACCOUNT_CHECKIN_WEBLOBBY",
                                                  "CM_DUNGEON_LEAVE",
                                                  "FIELD_CM_ZONE_ALLINFO_RELOAD",
                                                  "LOBBY_CM_LOBBYINFO",
                                                  "CM_ACCOUNT_CHARACTER_SELECT",
                                                  "CM_HERO_CHARACTER_LIST",
                                                  "CM_HERO_CHARACTER_CHANGE",
                                                  "FIELD_CM_HERO_RESURRECTION",
                                                  "CM_DUNGEON_RESURRECTION",
                                                  "CM_GUILD_WAR_BATTLE_RESULT",
                                                  "CM_GUILD_INFO"};
  static constexpr std::string_view answers[] = {"LOBBY_SM_SERVER_READY",    "LOBBY_SM_REGION_WARP",
                                                 "FIELD_SM_REGION_WARP",     "SM_MAP_DUNGEON_ENTER",
                                                 "SM_MAP_WEB_ENTER",         "LOBBY_SM_HERO_LOADINFO",
                                                 "FIELD_SM_HERO_LOADINFO",   "FIELD_SM_ACCOUNT_ENTER_ROOM",
                                                 "SM_ACCOUNT_CHARACTER_LIST"};
  using enum practice::Fault::Kind;
  const auto kind = OneOf(std::array{late, denied, cut, missing, garbled, silent});
  const auto lay = [&](std::string name) {
    if (const auto side = name.find("CM_"); kind != denied && side != name.npos) name[side] = 'S';
    LogInformation("Monkey: the next {} will be {}", name, NameOf(kind));
    server.world.Misbehave({kind, name, Between(0.5, 15)});
  };
  if (kind != denied && chance() % 5 < 2) return lay(std::string(OneOf(answers)));
  if (chance() % 2) return lay(std::string(OneOf(requests)));
  lay(fmt::format("CM_{}_{}", OneOf(std::array{"BASIC_INFO", "GAME_START", "GAME_FINISH"}),
                  OneOf(std::array{"GROW", "COMBAT", "ENDLESS", "MEMORY", "WEEK"})));
}

void Monkey::SetOut() {
  if (makesTrouble && chance() % 3) LayAmbush();
  // One line stands for all twelve stages of the story.
  const Outing& outing =
      chance() % 5 ? OneOf(outings) : *std::ranges::find(outings, "Stage_", &Outing::scene);
  if (chance() % 4 == 0) return Begin(outing);
  // Left alone, the heroes of a stage get as far as its result.
  if (Follow(outing) && chance() % 3 == 0) Pass(Between(0, 60));
}

bool Monkey::TapFirstOf(std::initializer_list<std::string_view> paths) {
  for (const std::string_view path : paths) {
    const auto pixel = Locate(path);
    if (!pixel) continue;
    LogInformation("Monkey: {:.1f} s, {}: follows {}", RealTime(), ActiveScene(), path);
    TapAt(*pixel);
    return true;
  }
  return false;
}

// The buttons that plainly lead towards the town.
bool Monkey::FollowSigns() {
  const bool isEntering = ActiveScene() == "Login" || ActiveScene() == "CharacterSelect_Renewal";
  if (!isEntering) return TapFirstOf({"UI/Menu/Town"});
  return TapFirstOf(
      {yes, "btn_Agree", "DownloadButton", "GVLoginButton", "ButtonTouch", "text Birch", "Btn_Select"});
}

// Who walks in a field gets to its gate; the server saves him the minutes.
void Monkey::WarpOutOfField() {
  if (Guest()->place->Kind() == practice::PlaceKind::Town) return;
  practice::SendRegionWarp(server.world, *Guest(), practice::townRegion,
                           practice::StartOf(practice::townRegion));
  Pass(2);
}

bool Monkey::GoHome(double patience) {
  LogInformation("Monkey: goes home");
  isLost = true;
  for (const double end = RealTime() + patience; RealTime() < end; Pass(0.5)) {
    // Whoever has turned down terms or download begins anew; elsewhere it is as if he had stayed.
    if (std::exchange(applicationQuits, false) && ActiveScene() == "Login") LoadScene("Login");
    if (Walks()) {
      isLost = ActiveScene() != town;
      if (!isLost) return true;
      WarpOutOfField();
    }
    if (chance() % 4 && FollowSigns()) continue;
    if (ActiveScene() == "Login" || chance() % 3 == 0) {
      Tap();
    } else {
      PressBack();
    }
    if (KeyboardOwner()) Type();
  }
  return false;
}
