/*
 * Sets up the private lobby: the leader's model, the camera that follows it, the NPCs, the music
 * and the guild war banner. OnCreate publishes the instance and builds the model; OnStart then
 * dresses it and fills the panels, which rely on that model and on account data. If the model
 * can't be made, `unit` stays null and the steps that need it are skipped. A small trigger
 * component also tells the main camera when the player enters or leaves an area with a view of its
 * own.
 */
#include "world/private_lobby/lobby.h"

#include "combat/heroes/player_parts.h"
#include "combat/units/unit_controller.h"
#include "core/helpers/scene_name.h"
#include "core/settings/present_region.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/hero/ui_panel_exp.h"
#include "hud/ui_joystick.h"
#include "net/network_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "player/social/party.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/notice_manager.h"
#include "ui/popups/stage_popups.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/town/lobby_camera.h"
#include "world/town/npc_lobby_controller.h"
#include "world/travel/quest_guide.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"

// A part of the lobby with a camera position of its own.
class LobbyCameraMoveTarget : public Component {
 public:
  static void Describe(Kind<LobbyCameraMoveTarget>& kind) {
    kind.Member("targetPos", &LobbyCameraMoveTarget::targetPos);
  }
  void OnStart() override { cam = Camera::Main(); }
  void OnTriggerEnter(Collider& other) override {
    // Other things that touch the trigger are ignored: the camera reacts to objects tagged
    // "Player" alone.
    if (cam && other.Object().tag == "Player") cam->Object().Send("TargetViewEnter", targetPos);
  }
  void OnTriggerExit(Collider& other) override {
    if (cam && other.Object().tag == "Player") cam->Object().Send("TargetViewExit");
  }

 private:
  Ref<SceneObject> targetPos;
  Ref<Camera> cam;
};

COMPONENT(Lobby);
COMPONENT(LobbyCameraMoveTarget);

namespace {

struct WarBanner {
  GuildWarState state;
  std::string_view sprite, text;
};

// A state without a row here has no banner. MATCHING and MAINTENANCE look the same to the player.
constexpr WarBanner warBanners[] = {
    {GuildWarState::WAITING, "episode_complete_bg", "IDS_GuildWar_Main_Status_Declare"},
    {GuildWarState::MATCHING, "episode_complete_bg_2", "IDS_GuildWar_Main_Status_Prepare"},
    {GuildWarState::MAINTENANCE, "episode_complete_bg_2", "IDS_GuildWar_Main_Status_Prepare"},
    {GuildWarState::BATTLE, "episode_complete_bg_3", "IDS_GuildWar_Main_Status_OnFire"},
};

void ShowAreaName() {
  const bool isPrivate = ActiveScene() == SceneName::LOBBY;
  if (!isPrivate && ActiveScene() != SceneName::GUILDLOBBY) return;
  // The guild lobby has a fixed region of its own, while the private lobby shows the name of the
  // region the player is in.
  CommonMethod::CreateEventOpenPopupAreaName(isPrivate ? PresentRegion() : guildLobbyRegion, Vec3(0),
                                             NameType::MOVE_REGION);
}

// The answer follows from a living Lobby component and not from the name of the scene.
const DefineHook privateLobby(IsPrivateLobby, [] { return bool(Lobby::instance); });

} // namespace

void Lobby::Describe(Kind<Lobby>& kind) {
  kind.Member("cam", &Lobby::cam);
  kind.Member("startPosition", &Lobby::startPosition);
  kind.Member("nickNameLabel", &Lobby::nickNameLabel);
  kind.Member("label_guildwar_state", &Lobby::label_guildwar_state);
  kind.Member("sprite_guildwar_state", &Lobby::sprite_guildwar_state);
  // OnCreate starts this routine by name, so the two strings must stay the same.
  kind.Operation("LoadSoundManager", &Lobby::LoadSoundManager);
  DescribeExits(kind);
}

void Lobby::OnCreate() {
  instance = *this;
  NetworkManager::instance().isRaidMode = false;
  ThisHero().Of<Party>().BeginScene();
  CreateHero();
  if (const auto portals = FindInScene<WorldMap_PortalManager>()) portals->Initialize(0);
  StartRoutine("LoadSoundManager");
  // The reference writes the default straight into the account's data. ShowBag later reads this
  // name, and a lobby recorded earlier is kept.
  if (std::string& lobby = UserInfo::instance().beforeLobbyName; lobby.empty()) lobby = SceneName::LOBBY;
  obj_joystick = UI_Joystick::instance;
}

// Without an account, tables, a row for the leader or a prefab, this returns early and `unit`
// stays null. OnStart then skips ShowHero, and GetPCController returns null.
void Lobby::CreateHero() {
  const auto& account = UserInfo::instance().data;
  if (!account || !TableManager::instance) return;
  startCharacter = E_CHARACTER{account->LeaderCharater};
  const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(account->LeaderCharater);
  const Ref<SceneObject> model = heroClass ? LoadTemplate(heroClass->outgameprefabPath) : nullptr;
  if (!model) return;
  unit = model->Copy();
  unit->SetPosition(startPosition->Position());
  unit->SetRotation(startPosition->Rotation());
  cam->avatarT = unit;
}

Routine Lobby::LoadSoundManager() {
  if (!SoundManager::instance) {
    if (const auto manager = LoadTemplate("Prefabs/DontDestroy/SoundManager")) manager->Copy();
  }
  co_await Seconds(0);
  // Looked up again after the wait, since the copy made above may have set the instance by now. It
  // is still null if the prefab didn't load.
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOBBY_BGM, true);
}

void Lobby::OnStart() {
  if (UI_WorldMap::instance) UI_WorldMap::instance->Initialize();
  if (obj_joystick) obj_joystick->SetVisible_BG(false);
  Visible_Joystick(true);
  SetEnterWar();
  // The model was made in OnCreate; this gives it the wings and equipment of the current
  // character.
  if (unit) ShowHero();
  CreateNPCPlayer();
  ShowAreaName();
  RefreshRedDot(NoticeType::NONE);
}

void Lobby::ShowHero() {
  UserInfo& user = UserInfo::instance();
  const CharacterStatus& hero = user.GetCurrentCharacterStatus();
  if (const auto parts = unit->Get<PlayerParts>()) {
    parts->ChangeWingEffect(WingOfJobStep(user.GetJobStep()), false);
    parts->ChangeParts(E_CHARACTER{hero.ID}, hero.GetCurrentCharEquipInfo());
  }
  CreateQuestManager(hero.Level);
  if (UI_PanelEXP::instance) UI_PanelEXP::instance->SetEXPGauge();
  const std::int32_t leader = user.Account().LeaderCharater;
  // This is the maximum, and it is passed twice below because no current health is read here.
  const auto health = static_cast<int>(user.GetMaxHP(leader));
  if (UI_UserInfo_mmo::instance && health > 0) // the stats are 0 until the server has sent them
    UI_UserInfo_mmo::instance->SetWorldUserInfo(leader, health, health, hero.Level);
}

void Lobby::CreateQuestManager(int localPlayerLevel) {
  const auto guide = QuestGuide::instance;
  if (!guide) return;
  // The guide is cleared and set up for this level before the request goes out, so the answer
  // doesn't meet the state of an earlier scene.
  guide->Reset();
  guide->Init_MMO(localPlayerLevel, false);
  guide->Request_QuestInfo({.continuesWalk = true, .isPrivateLobby = true});
}

void Lobby::SetEnterWar() {
  if (!label_guildwar_state || !sprite_guildwar_state) return;
  // The search compares the `state` of each row: BATTLE finds the last one, with
  // episode_complete_bg_3. With no match it gives the end of the table, which must not be read,
  // hence the return before the sprite is set.
  const auto* banner = std::ranges::find(warBanners, GuildData::GetGuildWarState(), &WarBanner::state);
  const bool isShown = banner != std::end(warBanners);
  label_guildwar_state->Object().SetActive(isShown);
  sprite_guildwar_state->Object().SetActive(isShown);
  if (!isShown) return;
  sprite_guildwar_state->SetName(banner->sprite);
  label_guildwar_state->SetText(Text(banner->text));
}

Ref<PC_LobbyController> Lobby::GetPCController() const {
  return unit ? unit->Get<PC_LobbyController>() : nullptr;
}

Ref<NPC_LobbyController> Lobby::GetNPCController(int npcID) const {
  return npcs.Find(npcID);
}

int Lobby::GetNPCID_PlayerCloser() const {
  // A controller implies that `unit` is set, so its position can be read. Without one the answer
  // is -1, the same as when no NPC is within DETECT_NPC_RADIUS.
  return GetPCController() ? npcs.NearestTo(unit->Position(), DETECT_NPC_RADIUS) : -1;
}

void Lobby::Visible_Joystick(bool visible) {
  if (obj_joystick) obj_joystick->SetVisible(visible);
}
