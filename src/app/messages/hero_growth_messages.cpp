// Messages about the player's hero when he enters a scene, and about his growth: level, experience, power and
// job.
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/guild/guild_messages.h"
#include "features/notices/auto_quest_question.h"
#include "features/notices/begining_notice_manager.h"
#include "features/quest/new_levels.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/bag/ui_char_management.h"
#include "gear/hero/ui_panel_exp.h"
#include "hud/ui_buttons.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/account_email.h"
#include "player/account/hero_exp.h"
#include "player/account/lost_exp.h"
#include "player/account/new_hero.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "protocol/account/session.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_load.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/system_values.h"
#include "ui/hub/notice_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/apply_experience.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_inven_mmo.h"
#include "world/panels/ui_quest_stones.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

// Returns false if the experience gauge can't show the hero's level because the tables don't have it.
bool IsLevelKnown(const auto& load) {
  const auto total = static_cast<std::int64_t>(load.detailInfo.charTotalExp);
  // Without the experience panel nothing has to be drawn from the tables, so any level passes.
  return !UI_PanelEXP::instance || ExpWithinLevel(load.heroInfo.level, total);
}

// Generic because the town and the field load a hero with different types. Both need heroInfo with
// the grade in the guild, and must be accepted by GuildData::SetData.
void KeepGuild(const auto& load) {
  GuildData::SetData(load);
  const bool isLeader = GuildPosion{load.heroInfo.grade_in_guild} == GuildPosion::LEADER;
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetParticipation(isLeader);
}

// Keeps the parts of a load that concern boxes, beads and the bag. Both load handlers call it
// after SetPacketData.
void KeepBoxes(const auto& load) {
  const auto& details = load.detailInfo;
  // Replaces the whole record. The values are matched by position, so their order must follow the
  // order of its fields.
  UserInfo::instance().gameItem->userGachaInventoryInfo = {details.inventorySize,
                                                           details.lastFreeBoxOpenTime,
                                                           load.lst_itemIndex,
                                                           {details.bead.begin(), details.bead.end()}};
  if (UI_Inven_mmo::instance) UI_Inven_mmo::instance->ReceivedPacket(load);
}

// Both load handlers call this after KeepBoxes, so the red dots are refreshed when the new
// inventory is already in place.
void RefreshAfterLoad() {
  RefreshRedDot(NoticeType::NONE);
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->StopApplicationReload();
}

// Returns 0 if there is no hero, which CatchUp takes to mean that there is nothing to compare
// with.
int LevelOf(const auto& hero) {
  return hero ? hero->level : 0;
}

// Shows a level-up that happened while the connection was lost.
void CatchUp(int known, int level) {
  // A known level of 0 means that no hero was there before, so a first load shows nothing. If 41
  // was known and 43 is loaded, one level-up to 43 is shown. An equal or lower level shows none.
  if (known > 0 && known < level) CommonMethod::LocalPlayer_LevelUp(level, 0);
}

// The last step of both loads. It relies on the data they have stored, and sends the requests for
// what a load doesn't finish.
void EnterGame(const auto& heroInfo) {
  if (QuickSDKEventHandler::instance) QuickSDKEventHandler::instance->EnterGame(heroInfo);
  if (!BeginingNoticeManager::instance) AskAboutAutoQuests(); // otherwise it asks, after its notices
  // GetLevel reads UserInfo, so the load handler must have called SetPacketData before.
  if (UI_Shortcut_MMO::instance)
    UI_Shortcut_MMO::instance->ShowLevelRewardNoticeIcon(UserInfo::instance().GetLevel());

  // These requests go out after each load, without a test whether the hero is in a guild.
  SendRequest(Request_Guild_Info(CM_GUILD_INFO));
  AskForGuildAttendance();
  SendRequest(RequestGuildHostileList(CM_GUILD_HOSTILE_LIST));
  SendRequest(RequestServerGmtOffset(CM_SERVER_GMTOFF));
}

void LoadTownHero(const Receive_Lobby_HeroDetailInfo& load) {
  const auto& [info, details] = std::tie(load.heroInfo, load.detailInfo);
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // Returns before anything is stored, so a message that is turned down here leaves the former
  // hero and his data as they were.
  if (scene == E_SceneType::GUILD || !IsLevelKnown(load)) return;
  UserInfo::instance().SetPacketData(load);
  KeepGuild(load);

  // Dereferenced without a check: the handler is registered for PacketFamily::Town and needs the
  // lobby to exist.
  WorldMapLobby& town = *WorldMapLobby::instance;
  const int known = LevelOf(TownHero()); // read it first: if the hero's id is new, CreatePlayer replaces him
  town.CreatePlayer(info, true);
  // Comes after CreatePlayer, so that the level-up is shown when the new hero is in place, while
  // the level to compare with is from before.
  CatchUp(known, info.level);
  town.UpdateUserProfile(details.hp, details.maxHp);
  town.localUserNickName = info.nickName;
  town.localUserObjectID = info.object_id;
  KeepBoxes(load);
  if (UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->SetWorldUserInfo(info.character, details.hp, details.maxHp, info.level);
  RefreshAfterLoad();
  // Looks the hero up again, because CreatePlayer may have replaced the one whose level was read
  // above.
  const auto hero = TownHero();
  if (hero && scene == E_SceneType::GUILDLOBBY) town.CreateQuestManager(hero->level);
  UserInfo::instance().SetBattlePower(static_cast<float>(details.nBattlePower));
  if (UI_SingleDungeon::instance) UI_SingleDungeon::instance->SetShowUnlockAnimation(info.level);
  // Loading ends the hero's rest. His flag, his name label and the rest button change together, so
  // that none of them still shows him resting.
  if (hero) hero->isRest = false;
  if (hero && hero->nickNameLabel) hero->nickNameLabel->Get<UI_WorldMapNickName>()->SetPKModeRest(false);
  if (UI_Buttons::instance) UI_Buttons::instance->SetRestButton(false);
  // Reads the mark of a newly made hero and clears it in one step, so a later load doesn't report
  // the same role again. The mark is cleared even if there is no QuickSDK handler. The report
  // comes before EnterGame, so a role is created before it enters.
  if (std::exchange(ThisAccount().Of<NewHero>(), {}).isMade && QuickSDKEventHandler::instance)
    QuickSDKEventHandler::instance->CreateRole(info.nickName);
  EnterGame(info);
}

// Does for the field what LoadTownHero does for the town, but stores the data without first
// checking the scene or the level.
void LoadFieldHero(const Receive_HeroDetailInfo& load) {
  const auto& [info, details] = std::tie(load.heroInfo, load.detailInfo);
  UserInfo& user = UserInfo::instance();
  user.SetPacketData(load);
  KeepGuild(load);
  // The packet names these two by colour: green is kept as Crystal and red as Cash. The other
  // names match more closely.
  user.SetGoods(WealthType::Crystal, details.crytal_green);
  user.SetGoods(WealthType::Cash, details.crytal_red);
  user.SetGoods(WealthType::PKGold, details.pkGoldPoint);
  user.SetGoods(WealthType::PKPoint, details.pkPoint);
  user.SetGoods(WealthType::MinePoint, details.totalMineExp);
  user.SetGoods(WealthType::Mileage, details.nMileage);

  // The start area gets the hero's x and z with a height of 0, and is set before the hero is
  // created.
  WorldMap_FieldManager::instance->ActiveStartFieldArea({info.pos.x, 0, info.pos.z});
  if (const auto players = FieldPlayers()) players->CreatePlayer(info, true);
  CatchUp(LevelOf(FieldHero()), info.level);
  KeepBoxes(load);
  if (UI_QuestStones::instance) UI_QuestStones::instance->ReceivedPacket(load);
  RefreshAfterLoad();
  if (UI_SingleDungeon::instance) UI_SingleDungeon::instance->SetShowUnlockAnimation(info.level);
  user.SetBattlePower(static_cast<float>(details.nBattlePower));
  ThisAccount().Of<AccountEmail>().exists = details.bEmailExist;
  EnterGame(info);
}

void ShowNewLevel(int level) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnLocalPlayerLevelUp(level);
}

void LevelUpInTown(const Receive_Hero_Levelup& levelUp) {
  WorldMapLobby& town = *WorldMapLobby::instance;
  const auto hero = TownHero();
  // For another hero, or while the player's own isn't there, only the effect is shown and no level
  // is counted.
  if (!hero || !town.CheckLocalPlayer(levelUp.objectID)) return town.ShowLevelUp(levelUp.objectID);
  // The new level is counted up from the hero's own rather than read from the message: 29 becomes
  // 30, and is stored in the hero. Handling the same message twice would therefore raise him
  // twice.
  const int level = ++hero->level;
  ShowNewLevel(level);
  if (QuickSDKEventHandler::instance) QuickSDKEventHandler::instance->UpdateRole(level);
  town.UpdateUserProfile();
}

void LevelUpInField(const Receive_Hero_Levelup& levelUp) {
  const auto players = FieldPlayers();
  if (!players) return;
  // Runs for whichever hero the message names. What follows is only for the player's own.
  players->PlayerLevelUp(levelUp.objectID);
  const auto hero = FieldHero();
  if (!hero || !players->CheckLocalPlayer(levelUp.objectID)) return;
  const int level = hero->level + 1;
  if (QuickSDKEventHandler::instance) QuickSDKEventHandler::instance->UpdateRole(level);
  // The stats are requested only while the status tab is the current one.
  if (UI_CharManagement::instance && UI_CharManagement::instance->CurTap == CHAR_MANAGEMENT_TAB::STATUS_INFO)
    SendRequest(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
  ShowNewLevel(level);
}

constexpr std::int32_t upgradeAtOnceCommand = 69;

void RestoreExp(const Receive_Hero_LostExp_Restore& restored) {
  // ApplyExperience returns false if the tables can't place the total within the level. The lost
  // experience is then left as it was, and the popup isn't told to close.
  if (!ApplyExperience(restored.characterLevel, restored.finalTotalExp)) return;
  ThisHero().Of<LostExp>().Restore(static_cast<std::int64_t>(restored.restoreExp));
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_POPUP_RESTORE_EXP,
                                               CommonEvent::ClosePopupRestoreExp);
}

// Skill points and stat points are noted in different ways, and other kinds aren't noted at all.
// The stats are shown anew in every case.
void MarkNewPoint(const Receive_HeroNewPoint& point) {
  const auto type = static_cast<WealthType>(point.wealth_id);
  if (type == WealthType::SkillPoint) NoteSkillPoints();
  if (type == WealthType::StatPoint) NoteGain(&UnseenGains::statPoints, true);
  if (UI_CharManagement::instance) UI_CharManagement::instance->ShowAllStats();
}

void UpgradeJob(const Receive_JobUpgrade& upgrade) {
  LogMgr::Log(LogEnum::Default, "Receive Job Upgrade Packet. Job Step = {}", upgrade.jobStep);
  // Stored whether or not a hero is in the scene. Only the change to his display needs one.
  UserInfo::instance().GetCurrentCharacterStatus().JobStep = upgrade.jobStep;
  if (auto* hero = WorldHero()) hero->SetHeroJobUpgradeUI(upgrade.jobStep);
}

void OfferJob(const Receive_JobUpgradable& offer) {
  const bool isOffered = offer.nUpgradable != 0;
  // Also runs with false, so a message with 0 takes back an offer that was noted before.
  NoteGain(&UnseenGains::classStep, isOffered);
  // A missing value counts as 0, so the upgrade is requested without the player only if the table
  // gives a number above 0. AskOnce is used because the offer may come again.
  if (isOffered && CommandNumber(upgradeAtOnceCommand).value_or(0) > 0)
    AskOnce(Request_JobUpgrade(CM_HERO_JOB_UPGRADE), NoCallbacks());
}

void AddGrowth(PacketHandlers& handlers) {
  handlers.On<Receive_Hero_BattlePower_Info>({SM_HERO_BATTLEPOWER_INFO}, [](const auto& info) {
    UserInfo::instance().SetBattlePower(static_cast<float>(info.battle_power));
    // The stats have changed, too. Offers of better equipment calculate with them.
    SendRequest(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
  });
  // The result is ignored: if the tables don't fit the level and total, the stored experience
  // simply stays as it was.
  handlers.On<Receive_Hero_ExpLevel_Info>(
      {SM_HERO_EXPLEVEL_INFO}, [](const auto& info) { ApplyExperience(info.characterLevel, info.totalExp); });
  handlers.On<Receive_Hero_LostExp_Info>({SM_HERO_LOSTEXP_INFO},
                                         [](const auto& info) { ThisHero().Of<LostExp>().Take(info); });
  handlers.On<Receive_Hero_LostExp_Restore>({SM_HERO_LOSTEXP_RESTORE}, RestoreExp);
  handlers.On<Receive_HeroNewPoint>({SM_HERO_NEW_POINT}, MarkNewPoint);
  handlers.On<Receive_JobUpgrade>({SM_HERO_JOB_UPGRADE}, UpgradeJob);
  handlers.On<Receive_JobUpgradable>({SM_HERO_JOB_UPGRADABLE}, OfferJob);
}

void AddGrowthInTown(PacketHandlers& handlers) {
  handlers.On<Receive_Lobby_HeroDetailInfo>({LOBBY_SM_HERO_LOADINFO}, LoadTownHero);
  handlers.On<Receive_Hero_Levelup>({LOBBY_SM_HERO_LEVELUP}, LevelUpInTown);
}

void AddGrowthInField(PacketHandlers& handlers) {
  handlers.On<Receive_HeroDetailInfo>({FIELD_SM_HERO_LOADINFO}, LoadFieldHero);
  handlers.On<Receive_Hero_Levelup>({FIELD_SM_HERO_LEVELUP}, LevelUpInField);
}

const PacketFamily growth(PacketFamily::Everywhere, AddGrowth);
// A load and a level-up have their own ids in the town and in the field, so they are registered
// per place. The messages in AddGrowth have the same ids everywhere.
const PacketFamily growthInTown(PacketFamily::Town, AddGrowthInTown);
const PacketFamily growthInField(PacketFamily::Field, AddGrowthInField);

// Supplies the body of ApplyExperience, which the handlers above call. It checks the tables first,
// so false means that nothing was stored.
const DefineHook experience(ApplyExperience, [](int level, std::uint64_t totalExp) {
  const auto total = static_cast<std::int64_t>(totalExp);
  if (!ExpWithinLevel(level, total)) return false;
  // Has to be read before StoreExperience, which replaces the level. Afterwards, the comparison
  // below would find no difference.
  const int before = UserInfo::instance().GetLevel();
  StoreExperience(level, total);
  // Going from 10 to 12 shows a single level-up to 12. The same or a lower level is stored without
  // one.
  if (before < level) CommonMethod::LocalPlayer_LevelUp(level, 0);
  return true;
});

} // namespace
