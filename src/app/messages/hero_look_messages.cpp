// Messages about what everybody sees of a hero: name, title, guild, equipment and mount.
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "features/chat/chatting_manager.h"
#include "features/guild/guild_messages.h"
#include "features/settings/ui_popup_name_change.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/titles/ui_nick_name_title.h"
#include "net/send_request.h"
#include "player/account/nick_title_data.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/conversions.h"
#include "player/records_of.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "player/social/party.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_look.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/town_receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

bool IsInGuildLobby() {
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY;
}

// Works out the four part numbers that PlayerPartsChange and ChangePlayerParts take, from the
// equipment and the costume with its show setting. The field handler passes its own message here
// too, so that type must stay convertible to the lobby's.
std::array<std::uint32_t, 4> TakeShape(const Receive_Lobby_ChangeShape& shape) {
  LogMgr::Log(LogEnum::Default, "Receive Change Shape");
  return CommonMethod::GetCurrentCharEquipInfo(shape.equip_items, shape.nCostume, shape.nCostumeShow);
}

void KeepOwnName(const Receive_Hero_NickName_Change& change) {
  PostCommonEvent(CommonEvent::NameChangeSuccess, NameChangeType::CHARACTER);
  // A reference to the account's own string, not a copy, so assigning to it below renames the
  // account.
  std::string& name = UserInfo::instance().Account().NickName;
  // The chat needs the former name and the new one. After the assignment below, name would hold
  // the new one twice.
  if (ChattingManager::instance) ChattingManager::instance->FollowOwnName(name, change.wstrNewNickName);
  name = change.wstrNewNickName;
  ThisHero().Of<Party>().RenameOwn(name);
}

// Updates the player's guild, whose name, mark or member grades may have changed. If he has just joined,
// requests the rest of its data.
void KeepOwnGuild(const Receive_HeroGuildInfo& guild) {
  GuildData::SetData(guild);
  // Without an entity the player has only the data of this message, so the guild itself, the
  // attendance and the hostile guilds are requested.
  if (!GuildData::GetMyEntity()) {
    SendRequest(Request_Guild_Info(CM_GUILD_INFO));
    AskForGuildAttendance();
    SendRequest(RequestGuildHostileList(CM_GUILD_HOSTILE_LIST));
  }
  // Sent after SetData, so that whoever listens reads the new guild data.
  NotifyChanged(Change::Guild);
}

void LeaveOwnGuild() {
  // The guild data is emptied first, so that KeepGuildPurse and the listeners don't work with the
  // guild he has left.
  GuildData::Reset();
  KeepGuildPurse();
  NotifyChanged(Change::Guild);
}

// Returns null even if the window exists while its page is closed, so callers change only what the
// player can see.
Ref<UI_NickNameTitle> OpenTitleWindow() {
  return IsOpen(Page::Titles) ? UI_NickNameTitle::instance : nullptr;
}

void KeepOwnTitle(const Receive_TitleChange& change) {
  auto& titles = ThisHero().Of<NickTitleData>();
  // EquipTitle replaces equip_id, but the window needs to know which title was taken off, so the
  // former id is read first.
  const std::int32_t former = titles.equip_id;
  titles.EquipTitle(change);
  const auto window = OpenTitleWindow();
  // The title is already stored at this point, so a closed window loses nothing.
  if (!window) return;
  // An id of 0 takes the title off. Going from 12 to 0 calls SetUnEquip(12), while going from 12
  // to 15 calls only SetEquip(15).
  if (change.title_id == 0) return window->SetUnEquip(former);
  window->SetEquip(change.title_id);
}

void AddLooks(PacketHandlers& handlers) {
  handlers.On<Receive_TitleInfo>({SM_TITLE_INFO}, UI_NickNameTitle::Handle);
  // A gained title is stored first, and the window, if it is open, is updated from that data.
  handlers.On<Receive_TitleGetNotify>({SM_TITLE_GET_NOTIFY}, [](const auto& gained) {
    ThisHero().Of<NickTitleData>().SetTitleData(gained);
    if (const auto window = OpenTitleWindow()) window->UpdateNickNameTitleData();
  });
}

// Renames the hero. The guild lobby also lists its members by name, and needs a new list.
void RenameInTown(std::uint32_t id, const std::string& nickName) {
  Town().RenamePlayer(id, nickName);
  if (IsInGuildLobby()) SendRequest(Request_Guild_Info(CM_GUILD_INFO));
}

// Used by the town and the field, so that both build the same badge. The values are matched by
// position: id, name, mark.
GuildBadge BadgeOf(const CSPACKET_HERO_GUILD_INFO_FOR_OTHER& guild) {
  return {guild.guildID, guild.wstrGuildName, guild.nGuildMark};
}

void LeaveGuildInTown(const Receive_HeroGuild_Leave& leave) {
  // The player's guild data is reset only if he is the one who left. The badge below is emptied
  // for whichever hero it was.
  if (Town().CheckLocalPlayer(leave.objectID)) LeaveOwnGuild();
  if (const auto hero = TownHero(leave.objectID)) hero->SetGuild({});
}

void AddTownNames(PacketHandlers& handlers) {
  // NICKNAME_CHANGE is about the player himself, so the lobby's own local id is used and his
  // account is renamed as well. NICKNAME_CHANGED names another hero by id and leaves the account
  // alone.
  handlers.On<Receive_Hero_NickName_Change>({SM_HERO_NICKNAME_CHANGE}, [](const auto& change) {
    KeepOwnName(change);
    RenameInTown(Town().localUserObjectID, change.wstrNewNickName);
  });
  handlers.On<Receive_Hero_NickName_Changed>({SM_HERO_NICKNAME_CHANGED}, [](const auto& change) {
    RenameInTown(change.nObjectID, change.wstrNewNickName);
  });
  handlers.On<Receive_TitleChange>({SM_TITLE_CHANGE}, [](const auto& change) {
    // The player's own record and window follow only his own title, while the title above a hero
    // changes for anybody in the town.
    if (Town().CheckLocalPlayer(change.objectID)) KeepOwnTitle(change);
    if (const auto hero = TownHero(change.objectID)) hero->SetNickTitle(change.title_id);
  });
  handlers.On<Receive_HeroGuildInfo_For_Other>({SM_HERO_GUILD_INFO_FOR_OTHER}, [](const auto& guild) {
    if (const auto hero = TownHero(guild.sInfo.nObjectID)) hero->SetGuild(BadgeOf(guild.sInfo));
  });
  handlers.On<Receive_HeroGuild_Leave>({SM_HERO_GUILD_LEAVE}, LeaveGuildInTown);
}

void AddTownShapes(PacketHandlers& handlers) {
  Forward<Receive_HeroEquip>(handlers, LOBBY_SM_HEROINFO_EQUIP, &WorldMapLobby::ChangePlayerParts);
  // The parts are changed before the glow of weapon and armour is set, in the same order as in the
  // field.
  handlers.On<Receive_Lobby_ChangeShape>({LOBBY_SM_HERO_CHANGESHAPE}, [](const auto& shape) {
    Town().ChangePlayerParts(shape.objectID, TakeShape(shape));
    Town().ShapeffectChange(shape.objectID, shape.nWeaponEnchantLevel, shape.nArmorEnchantLevel);
  });
  // Changes the glow alone, when the parts stay the same.
  handlers.On<Receive_ChangeEnchantEffect>({SM_HERO_SHAPEEFFECT_CHANGED}, [](const auto& glow) {
    Town().ShapeffectChange(glow.nObjectID, glow.nWeaponEnchantLevel, glow.nArmorEnchantlevel);
  });
  handlers.On<Receive_Vehicle_GetOn>({SM_VEHICLE_GETON}, [](const auto& ride) {
    if (const auto hero = TownHero(ride.objectID)) hero->SetVehicle(ride.vehicleID);
  });
  handlers.On<Receive_Vehicle_GetOff>({SM_VEHICLE_GETOFF}, [](const auto& walk) {
    if (const auto hero = TownHero(walk.objectID)) hero->ReleaseVehicle();
  });
}

void AddFieldNames(PacketHandlers& handlers) {
  handlers.On<Receive_Hero_NickName_Change>({SM_HERO_NICKNAME_CHANGE}, [](const auto& change) {
    KeepOwnName(change);
    // The name is kept both in the hero and in the stored user data, so both are renamed. Each is
    // tested separately, because one may be there without the other.
    if (const auto hero = FieldHero()) hero->nickName = change.wstrNewNickName;
    if (const auto players = FieldPlayers())
      players->UpdateUserData_NickName(players->GetLocalPlayerObjId(), change.wstrNewNickName);
  });
  handlers.On<Receive_Hero_NickName_Changed>({SM_HERO_NICKNAME_CHANGED}, [](const auto& change) {
    if (const auto players = FieldPlayers())
      players->UpdateUserData_NickName(change.nObjectID, change.wstrNewNickName);
  });
  handlers.On<Receive_TitleChange>({SM_TITLE_CHANGE}, [](const auto& change) {
    const WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
    // Asks the field manager by id, as the town asks the lobby. KeepOwnTitle runs even if the hero
    // has no controller at the moment.
    if (field.CheckLocalPlayer(change.objectID)) KeepOwnTitle(change);
    if (const auto hero = field.GetPlayerController(change.objectID)) hero->SetNickTitle(change.title_id);
  });
  handlers.On<Receive_HeroGuildInfo_For_Other>({SM_HERO_GUILD_INFO_FOR_OTHER}, [](const auto& guild) {
    if (const auto players = FieldPlayers()) players->SetGuild(guild.sInfo.nObjectID, BadgeOf(guild.sInfo));
  });
  handlers.On<Receive_HeroGuild_Leave>({SM_HERO_GUILD_LEAVE}, [](const auto& leave) {
    // An empty badge takes the guild off the hero, through the same call that sets one above.
    if (const auto players = FieldPlayers()) players->SetGuild(leave.objectID, {});
    if (WorldMap_FieldManager::instance->CheckLocalPlayer(leave.objectID)) LeaveOwnGuild();
  });
}

void AddFieldShapes(PacketHandlers& handlers) {
  handlers.On<Receive_Field_HeroEquip>({FIELD_SM_HERO_EQUIPINFO}, [](const auto& change) {
    LogMgr::Log(LogEnum::Default, "Receive Equip Change");
    if (const auto players = FieldPlayers())
      players->PlayerPartsChange(change.objectID, change.equips.equips);
  });
  handlers.On<Receive_Field_ChangeShape>({FIELD_SM_HERO_CHANGESHAPE}, [](const auto& shape) {
    const auto parts = TakeShape(shape);
    const auto players = FieldPlayers();
    if (!players) return;
    // Stores the new parts in the user data and then changes the hero with the same four numbers,
    // so that the two agree.
    players->UpdateUserData_Shape(shape.objectID, parts);
    players->PlayerPartsChange(shape.objectID, parts);
    players->ShapeffectChange(shape.objectID, shape.nWeaponEnchantLevel, shape.nArmorEnchantLevel);
  });
  handlers.On<Receive_ChangeEnchantEffect>({SM_HERO_SHAPEEFFECT_CHANGED}, [](const auto& glow) {
    if (const auto players = FieldPlayers())
      players->ShapeffectChange(glow.nObjectID, glow.nWeaponEnchantLevel, glow.nArmorEnchantlevel);
  });
  // The field's manager finds the hero by id itself, while the town handler looks him up first and
  // calls him directly.
  handlers.On<Receive_Vehicle_GetOn>({SM_VEHICLE_GETON}, [](const auto& ride) {
    if (const auto players = FieldPlayers()) players->SetVehicle(ride.objectID, ride.vehicleID);
  });
  handlers.On<Receive_Vehicle_GetOff>({SM_VEHICLE_GETOFF}, [](const auto& walk) {
    if (const auto players = FieldPlayers()) players->ReleaseVehicle(walk.objectID);
  });
}

// Registered everywhere, because this data belongs to the player's account of his guild and needs
// no hero in the scene.
const PacketFamily ownGuild(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_HeroGuildInfo>({SM_HERO_GUILD_INFO}, KeepOwnGuild);
});
const PacketFamily looks(PacketFamily::TownAndField, AddLooks);
// Town and field handle several of the same ids, such as SM_TITLE_CHANGE, in different ways.
// Separate families keep the two handlers of one id apart, so a handler for one place must not
// move to a shared family.
const PacketFamily townNames(PacketFamily::Town, AddTownNames);
const PacketFamily townShapes(PacketFamily::Town, AddTownShapes);
const PacketFamily fieldNames(PacketFamily::Field, AddFieldNames);
const PacketFamily fieldShapes(PacketFamily::Field, AddFieldShapes);

} // namespace
