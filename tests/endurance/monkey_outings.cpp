// How the monkey gets to every scene, and back to the town.
#include "app/developer/look_check.h"
#include "endurance/monkey.h"
#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "engine/host/application.h"
#include "engine/scene/scene.h"
#include "engine/widgets/control.h"
#include "engine/widgets/tap_target.h"
#include "features/crafting/ui_normal_make_item.h"
#include "features/guild/ui_guild_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/shortcuts/ui_shortcut_mmo_hide_button.h"
#include "features/tutorial/tutorial_manager.h"
#include "gear/hero/lost_items.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "practice/guilds/guilds.h"
#include "practice/guilds/war.h"
#include "practice/practice_server.h"
#include "practice/single/single_play.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/in_game_manager.h"
#include "tables/known_ids.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/support_manager.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/social_popups.h"
#include "world/maps/way_point_window.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

using enum eEventDelegate;

constexpr std::int32_t raidRegion = 3001, secondRaidRegion = 3002, guildRaidRegion = 6002;
constexpr std::string_view yes = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo",
                           raid = "text IDS_GuildRaid_6001";

// Messages on which a change of scene depends. A request stands for its answer, too.
using Messages = std::vector<std::string>;
// SetOut picks one name from such a list for LayAmbush. A name with CM_ can lead to a denied
// request or to a fault in its answer. A name with SM_ is already a message of the server, so it
// is never denied.
const Messages ofSignIn{"CM_CLIENT_VERSION_CHECK",   "SM_CAPTCHA_USERINPUT",  "SM_WORLD_INFOS",
                        "SM_WORLD_CONNECT_INFO",     "LOBBY_SM_SERVER_READY", "LOBBY_CM_ACCOUNT_CHECKIN",
                        "SM_ACCOUNT_CHARACTER_LIST", "SM_MAP_WEB_ENTER",      "LOBBY_SM_HERO_LOADINFO"};
const Messages ofHeroChange{"CM_HERO_CHARACTER_LIST", "CM_HERO_CHARACTER_CHANGE", "LOBBY_SM_SERVER_READY",
                            "LOBBY_SM_HERO_LOADINFO"};
const Messages ofGuild{"LOBBY_SM_REGION_WARP", "LOBBY_SM_SERVER_READY", "LOBBY_SM_HERO_LOADINFO"};
const Messages ofGuildWar{"CM_GUILD_WAR_BATTLE_RESULT", "CM_GUILD_WAR_PARTICIPATION_INFO", "CM_GUILD_INFO",
                          "LOBBY_CM_LOBBYINFO"};
const Messages ofGuildWindow{"CM_GUILD_INFO",      "CM_GUILD_INFO_MODIFY",    "CM_GUILD_MEMBER_APPROVAL_INFO",
                             "CM_GUILD_AUTHORITY", "CM_GUILD_MEMBER_EXILE",   "CM_GUILD_MEMBER_APPROVAL",
                             "CM_GUILD_DONTATION", "CM_GUILD_MEMBER_UNREGIST"};
const Messages ofStrength{"CM_GUILD_TOWER_INFO", "CM_GUILD_INJECTION_UNIT", "CM_GUILD_LEVEL_UP_UNIT"};
const Messages ofCastles{"CM_CASTLE_WAR_APPLICATION_INFO", "CM_CASTLE_WAR_APPLICATION",
                         "CM_CASTLE_AUCTION_INFO", "CM_CASTLE_AUCTION_BID"};
const Messages ofFreeBattle{"CM_FREEBATTLE_INFO", "CM_FREEBATTLE_REWARD", "CM_FREEBATTLE_ENTER_PVPZONE"};
const Messages ofDefence{"CM_GUILD_WAR_STATUS", "CM_GUILD_WAR_TOWER_SETTING", "CM_GUILD_SETTING_UNIT"};
const Messages ofRaids{"CM_GUILD_RAID_INFO",   "CM_GUILD_RAID_UNLOCK",   "CM_GUILD_RAID_OPEN",
                       "LOBBY_SM_REGION_WARP", "FIELD_SM_HERO_LOADINFO", "FIELD_SM_REGION_WARP"};
const Messages ofField{"LOBBY_SM_REGION_WARP",        "LOBBY_SM_SERVER_READY",  "FIELD_CM_ACCOUNT_CHECKIN",
                       "FIELD_SM_ACCOUNT_ENTER_ROOM", "FIELD_SM_HERO_LOADINFO", "FIELD_CM_HERO_RESURRECTION",
                       "FIELD_SM_REGION_WARP"};

// GROW, for example, gives CM_BASIC_INFO_GROW, CM_GAME_START_GROW and CM_GAME_FINISH_GROW. The
// other names don't depend on the content.
Messages OfContent(const std::string& name) {
  return {"CM_ACCOUNT_CHECKIN_WEBLOBBY",
          "SM_MAP_DUNGEON_ENTER",
          "CM_BASIC_INFO_" + name,
          "CM_GAME_START_" + name,
          "CM_GAME_FINISH_" + name,
          "CM_DUNGEON_RESURRECTION",
          "CM_DUNGEON_LEAVE",
          "LOBBY_SM_REGION_WARP"};
}

// Finds a widget by its path, or by its text in the form "text WORDS".
std::optional<Vec2> Locate(std::string_view name) {
  if (constexpr std::string_view text = "text "; name.starts_with(text))
    return FindText(name.substr(text.size()));
  // A widget with a problem counts as absent, so a caller can simply try again later, as Follow
  // does.
  const TapTarget target(name);
  return target.problem.empty() ? std::optional(target.pixel) : std::nullopt;
}

} // namespace

// An outing to a window of the town.
Monkey::Outing Monkey::At(std::string_view window, Beginning begin, std::vector<std::string_view> taps) {
  // The list of messages stays empty, so an ambush isn't tied to a certain message. The window is
  // what proves the arrival, since the scene is the town before the outing, too.
  return {town, std::move(begin), {}, std::move(taps), window};
}

// The lambda keeps just a view of the command, so the text must live as long as the outing. String
// literals do.
Monkey::Beginning Monkey::AfterCommand(std::string_view command) {
  return [command](Monkey& monkey) { practice::RunDebugCommand(monkey.server.world, command); };
}

Monkey::Beginning Monkey::FromMenu(eEventDelegate entry, std::string_view command) {
  return [entry, command](Monkey& monkey) {
    AfterCommand(command)(monkey);
    UI_MainCategory::instance->ExecuteEvent(entry);
  };
}

// MONKEY_OUTING is an index into this list, so a new entry shifts the numbers of those after it.
// SetOut searches for "Stage_" and gets the first match, so the entry that calls EnterStory has to
// stay before the one that runs "story-told". Follow makes the taps in the order given here. An
// entry without a window has arrived when its taps are made and its scene is there.
const std::vector<Monkey::Outing> Monkey::outings{
    {town, [](Monkey&) {}, ofSignIn},
    {"CharacterSelect",
     [](Monkey&) {},
     ofHeroChange,
     {"btn_Extend", "Top_100/btn_icon", "text IDS_Menu_CHANGE"}},
    {"Lobby", [](Monkey&) { WorldMapLobby::instance->OnClickGoToLobby(); }, ofSignIn},
    {"Level_GuildLobby", [](Monkey& monkey) { monkey.Warp(guildLobbyRegion); }, ofGuild},
    {"Stage_GuildWar", [](Monkey& monkey) { monkey.AttackGuild(); }, ofGuildWar},
    {"Level_Mmo01_A", [](Monkey& monkey) { monkey.Warp(2001); }, ofField},
    {"Level_Mmo01_B", [](Monkey& monkey) { monkey.Warp(2002); }, ofField},
    {"Level_Mmo01_C", [](Monkey& monkey) { monkey.Warp(2003); }, ofField},
    {"Level_Mmo02_A", [](Monkey& monkey) { monkey.Warp(100001); }, ofField},
    {"Level_Mmo02_B", [](Monkey& monkey) { monkey.Warp(100002); }, ofField},
    {"Castle_01", [](Monkey& monkey) { monkey.Warp(4001); }, ofField},
    {"Castle_02", [](Monkey& monkey) { monkey.Warp(4002); }, ofField},
    {"Castle_03", [](Monkey& monkey) { monkey.Warp(4003); }, ofField},
    {"BossRaid_Network", [](Monkey& monkey) { monkey.Warp(raidRegion); }, ofField},
    {"Stage_",
     [](Monkey& monkey) { monkey.EnterStory(); },
     OfContent("GROW"),
     {"Character_02", "UI_ScrollItemSelectGuardian", "DecisionButton", "StartButton"}},
    {"PVE",
     [](Monkey&) { EnterContent(SingleDungeonType::HEROCOMBAT); },
     OfContent("COMBAT"),
     {"Fight", "ChallengeReady/StartButton"}},
    {"Trial_Tower",
     [](Monkey&) { EnterContent(SingleDungeonType::TRIALTOWER); },
     OfContent("ENDLESS"),
     {"ButtonOrdealStart"}},
    {"Trial_Memory",
     [](Monkey&) { EnterContent(SingleDungeonType::SEALSTONE); },
     OfContent("MEMORY"),
     {"SealedMemoryStage1", "Managed/StartButton"}},
    {"Trial_Annihilation",
     [](Monkey&) { EnterContent(SingleDungeonType::DAYDUNGEON); },
     OfContent("WEEK"),
     {"Weekly/Annihilation", "Stages/Stage1", "Stage/StartButton"}},
    {"Trial_Defence",
     [](Monkey&) { EnterContent(SingleDungeonType::DAYDUNGEON); },
     OfContent("WEEK"),
     {"Weekly/Defence", "Stages/Stage1", "Stage/StartButton"}},
    {"Trial_Memory",
     [](Monkey&) { EnterContent(SingleDungeonType::STORY); },
     OfContent("MEMORY"),
     {"TabClass", "StageIcon3", "UI_StageReady/Frame/Managed/StartButton"}},
    {"Stage_",
     [](Monkey& monkey) {
       practice::RunDebugCommand(monkey.server.world, "story-told");
       EnterContent(SingleDungeonType::STORY);
     },
     OfContent("GROW"),
     {"TabStory", "Difficulties/Main", "btn_HellDifficulty", "StageIcon1", "Character_02",
      "UI_ScrollItemSelectGuardian", "DecisionButton", "StartButton"}},
    // Windows of a guild's leader.
    {town,
     [](Monkey& monkey) {
       monkey.LeadGuild();
       UI_MainCategory::instance->OnGuildManager_MyGuild();
     },
     ofGuildWindow,
     {"Tabs/MyGuild"}},
    At("MemberDetailInfo/",
       [](Monkey& monkey) {
         const auto player = monkey.Client()->player; // the connection may break while he is made the leader
         monkey.LeadGuild();
         const auto member = player->guild.lock()->members.back().player;
         UI_MainCategory::instance->OnGuildManager_MyGuild();
         // Gives the window a second to open before its instance is used.
         Pass(1);
         UI_GuildManager::instance->EventClickedShowDetail(member->nickname);
       }),
    {town,
     [](Monkey& monkey) {
       monkey.LeadGuild();
       UI_MainCategory::instance->OnGuildWar_Strength();
     },
     ofStrength,
     {"Tabs/btn_Soldier"}},
    {town,
     [](Monkey& monkey) {
       monkey.LeadGuild();
       SendRequest(
           Request_CastleWarApplicationBasicInfo(WorldMap_CM_Protocol::CM_CASTLE_WAR_APPLICATION_BASIC_INFO));
     },
     ofCastles,
     {"text IDS_Castle_4001"}},
    {town,
     [](Monkey& monkey) {
       monkey.LeadGuild();
       practice::RunDebugCommand(monkey.server.world, "castle-auction");
     },
     ofCastles,
     {"text IDS_Castle_4002"}},
    {town,
     [](Monkey& monkey) {
       practice::RunDebugCommand(monkey.server.world, "free-battle-end"); // ends a battle that is still open
       Pass(0.5);
       practice::RunDebugCommand(monkey.server.world, "free-battle");
     },
     ofFreeBattle,
     {"UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK", "btn_GiftView"}},
    {"GuildSetting",
     [](Monkey& monkey) {
       monkey.LeadGuildIntoLobby();
       practice::RunDebugCommand(monkey.server.world, "guild-war");
     },
     ofDefence,
     {"btn_GuildWar", "MyGuildEncampmentButton"}},
    {"GuildRaid_01",
     [](Monkey& monkey) { monkey.LeadGuildIntoLobby(); },
     ofRaids,
     {"btn_GuildRaid", raid, "UI_Popup_TowButton_Cost/Frame/ConfirmButton", raid,
      "TwoCostButton/Frame/ConfirmButton_02", raid}},
    {"BossRaid_Event", [](Monkey& monkey) { monkey.Warp(secondRaidRegion); }, ofRaids},
    {"GuildRaid_02", [](Monkey& monkey) { monkey.Warp(guildRaidRegion); }, ofRaids},
    {"BossEvent_01",
     [](Monkey&) {},
     ofRaids,
     {"btn_Extend", "Top_500/btn_icon", "text IDS_Menu_BOSS", "text IDS_Dungeon_9", yes}},
    {"ServerBattle_01",
     [](Monkey&) {},
     ofRaids,
     {"btn_Extend", "Top_500/btn_icon", "text IDS_Menu_SERVERBATTLE", "text IDS_Dungeon_25", yes}},
    // Lessons.
    {"TutorialScene_FV",
     [](Monkey&) { UI_Shortcut_MMO::instance->OnClickTutorialMap(); },
     OfContent("TUTORIAL"),
     {yes}},
    {town,
     [](Monkey& monkey) {
       // With neither taps nor a window, this outing has arrived as soon as the scene is the town.
       // OneOf returns a reference into the temporary array, which lives until the call is over.
       TutorialManager::instance->QuestTutorialStart(
           monkey.OneOf(std::array{205, 209, 211, 212, 213, 214, 238}));
     },
     ofSignIn},
    // Windows about other players.
    At("Panel_Detail/", AfterCommand("chat-items"), {"Btn_Group_SimpleChat"}),
    At("Panel_Detail_global/", AfterCommand("chat-guild"),
       {"Btn_Group_SimpleChat", "Panel_Detail/Btn_Other"}),
    At("btn_party_auto", AfterCommand("party-invitation"), {"btn_party"}),
    At("UI_PartyList", [](Monkey&) {}, {"btn_party", "btn_party_list"}),
    At("UI_Friend", FromMenu(FRIEND, "friend-request")),
    At("UI_Mail",
       [](Monkey& monkey) {
         AfterCommand("much-mail")(monkey);
         Open(Page::Mail); // the monkey may have folded the menu with the button
       }),
    At("UI_SendMail", [](Monkey&) { CommonMethod::CreateEventOpenSendMail(); }),
    At("GuildManagement", FromMenu(GUILDMANAGER_MYGUILD)),
    At("UI_Rank_Board", FromMenu(RANK)),
    // Trade and crafts.
    At("UI_StoreRenewal", FromMenu(STORE, "special-buff")),
    At("UI_StoreRenewal", FromMenu(PASS_SHOP, "mission")),
    At("UI_CostumeShop", FromMenu(COSTUME)),
    At("UI_PopupStore", [](Monkey&) { Open(Page::Offers); }),
    At("UI_MarketKW", FromMenu(EXCHANGE_MARKET, "market-sale")),
    At("RegisterPopup", FromMenu(EXCHANGE_MARKET),
       {"btn_Sell", "btn_Register", "InvenPopup/List/0", "Buttons/Register"}),
    At("UI_MakeItem", FromMenu(NORMAL_MAKE_ITEM)),
    At("ResultPopup",
       [](Monkey& monkey) {
         // Potions, for which the monkey has the materials. It may have chosen another recipe before.
         UI_NormalMakeItem::wantedRecipe = 1;
         FromMenu(NORMAL_MAKE_ITEM)(monkey);
       },
       {"Detail/Btn_Make"}),
    At("Group_Enchant/", FromMenu(EQUIPMENT),
       {"Taps/Btn_Weapon", "Scroll View/0", "BottomBtnGroup/Btn_Enchant_Inven"}),
    At("Group_Materials/", FromMenu(EQUIPMENT),
       {"Taps/Btn_Armor", "Scroll View/0", "BottomBtnGroup/Btn_EquipGem", "Btn_CombineGems"}),
    At("UI_Storage", [](Monkey&) { Open(Page::Storage); }),
    At("UI_PopupRestore",
       [](Monkey& monkey) {
         AfterCommand("lost-sword")(monkey);
         AskForLostItems();
       }),
    // Windows about the hero.
    At("Panel_Inven", FromMenu(EQUIPMENT)),
    At("UI SkillManagement", FromMenu(SKILL, "skill-point")),
    At("UI SkillManagement", FromMenu(SKILL_PASSIVE)),
    At("UI_PopupEvent", FromMenu(SKILL), {"Btn_Helper"}),
    At("UI_Vehicle", FromMenu(VEHICLE)),
    At("UI_UpgradeClass", FromMenu(UPGRADE_CLASS, "level")),
    At("UI_NickNameTitle", FromMenu(CALL_TITLE, "title")),
    At("Missions", FromMenu(ACHIEVEMENT, "missions-done")),
    At("Panel_Option", FromMenu(GAMEOPTION)),
    // Books, maps and events.
    At("UI_CollectionBook", FromMenu(COLLECTION_BOOK)),
    At("UI_ItemCollectionBook", FromMenu(ITEM_COLLECTION_BOOK)),
    At("UI_JournalItemBook", FromMenu(JOURNAL_ITEM_BOOK)),
    At("UI_QuestCategory", FromMenu(QUESTBOOK)),
    At("UI_WorldMap", [](Monkey&) { CloseUIAll(); }, {"btn_WorldMap"}), // an open window may cover the button
    At("UI_WayPoint", [](Monkey&) { WayPointWindow::instance->OpenWayPointUI(); }),
    At("GradeGuide", [](Monkey&) { Open(Page::GrowthGuide); }),
    At("UI_EventBoard", FromMenu(EVENT, "events-done")),
    At("UI_PopupAttendance", FromMenu(DAILYBOOK)),
};

// Sends the hero there from the server's side, without any touch. It needs a connected client. In
// open land, such as region 2001, half of the warps put him anywhere between 40 and 160 on both
// axes. In the four regions listed below, he always begins at StartOf.
void Monkey::Warp(std::int32_t region) {
  const vector2 anywhere{static_cast<float>(Between(40, 160)), static_cast<float>(Between(40, 160))};
  const bool isOpenLand =
      std::ranges::count(std::array{guildLobbyRegion, raidRegion, secondRaidRegion, guildRaidRegion},
                         region) == 0;
  // The coin is tossed just for open land, because && stops before it otherwise. The two
  // coordinates are drawn in either case. Changing this alters everything that a seed leads to
  // afterwards.
  practice::SendRegionWarp(server.world, *Client(), region,
                           isOpenLand && chance() % 2 ? anywhere : practice::StartOf(region));
}

// The map opens at the newest theme, so each visit leads one stage further.
void Monkey::EnterStory() {
  constexpr int stagesInTheme = 3, stages = 12;
  const bool isNew = !Client()->player->Leader().IsGrown();
  // On the first visit, a hero who isn't grown gets one of the first three stages, which make up
  // theme 1, and a grown one any of the twelve. Each later visit goes one stage further, and stays
  // at 11, the last one counted from 0.
  storyStage =
      storyStage ? std::min(*storyStage + 1, stages - 1) : chance() % (isNew ? stagesInTheme : stages);
  // Stage 7, counted from 0, is place 2 of theme 3, and is opened as 302.
  const int theme = *storyStage / stagesInTheme + 1, place = *storyStage % stagesInTheme + 1;
  // Has to come before the map opens. Otherwise the map would show an older theme, and the icon
  // tapped below would belong to another stage.
  practice::OpenStory(*Client()->player, theme * 100 + place);
  EnterContent(SingleDungeonType::STORY);
  Pass(3);
  // The result isn't needed: if the icon is missing, Follow finds out by the outing's own taps.
  TapFirstOf({fmt::format("StageIcon{}", place)});
  Pass(1);
}

// Makes the player the leader of a guild with several members, applicants and funds.
void Monkey::LeadGuild() {
  const auto player = Client()->player;
  // The player leaves his old guild first, so repeated calls found a fresh one each time, with the
  // same funds and newcomers.
  if (player->guild.lock()) practice::LeaveGuild(server.world, *player);
  const auto guild = practice::FoundGuild(server.world, "Monkeys", player);
  guild->gold = 500'000;
  guild->seals = 5000;
  // These six come under the join type that a new guild starts with, and become members. The three
  // below come after the change to "M" and remain applicants. So the assignment has to stay
  // between the two loops.
  for (int i = 0; i < 6; ++i) practice::SeekGuild(server.world, guild);
  guild->joinType = "M";
  for (int i = 0; i < 3; ++i) practice::SeekGuild(server.world, guild);
}

void Monkey::LeadGuildIntoLobby() {
  LeadGuild();
  Warp(guildLobbyRegion);
  Pass(6);
  // The menu starts folded for heroes of low levels.
  if (const auto shortcuts = UI_Shortcut_MMO::instance) shortcuts->menuHideButton->ShowMenu();
}

void Monkey::AttackGuild() {
  Warp(guildLobbyRegion);
  Pass(4);
  // A fault may have spoilt the warp, or it may still be under way. Then nobody is attacked, and
  // Follow fails because the scene doesn't come.
  if (!Client() || ActiveScene() == town || !WorldMapLobby::instance || !TownHero()) return;
  const auto isAtWar = [this] {
    const auto guild = Client()->player->guild.lock();
    return guild && guild->warState == GuildWarState::BATTLE;
  };
  // Repeats the command until the war has reached its battle, at most three times. If the battle
  // is on already, the command isn't run, so the war doesn't move past it.
  for (int phase = 0; phase < 3 && !isAtWar(); ++phase) practice::RunDebugCommand(server.world, "guild-war");
  practice::Guild& guild = *Client()->player->guild.lock();
  // The server refuses an attack on somebody whom a bot attacks already.
  const auto& enemies = practice::WarOf(guild)->EnemyOf(guild).fighters;
  const auto& free = *std::ranges::find(enemies, false, &practice::GuildWar::Fighter::isDefending);
  Request_Guild_War_Battle_Start request(WorldMap_CM_Protocol::CM_GUILD_WAR_BATTLE_START);
  // The window in which a player would pick the enemy is bypassed, so its choice is set here as
  // well. It and the request must name the same fighter.
  request.m_wstrTargetNick = UI_GuildWarData::ClickedMember.nick_name = free.player->nickname;
  AskOnce(request, NoCallbacks());
}

void Monkey::Begin(const Outing& outing) {
  using enum SingleDungeonType;
  LogInformation("Monkey: heads for {}", outing.window.empty() ? outing.scene : outing.window);
  // Refills the free plays before each outing. Otherwise repeated outings would use them up, and
  // the hero could no longer enter.
  for (const auto content : {STORY, HEROCOMBAT, TRIALTOWER, SEALSTONE, DAYDUNGEON})
    practice::EntriesOf(*Client()->player, content).freePlays = 2;
  outing.begin(*this);
}

// Begins the outing, makes its taps one after another, and then waits up to eight seconds for the
// arrival. If the widget for a tap doesn't appear within five seconds, the result is false, and
// the monkey stays wherever it has got to.
bool Monkey::Follow(const Outing& outing) {
  const auto within = [](double seconds, const auto& succeeds) {
    for (const double end = RealTime() + seconds; RealTime() < end; Pass(0.3)) {
      if (succeeds()) return true;
    }
    return false;
  };
  Begin(outing);
  Pass(0.5); // until the window has slid into its place
  for (const std::string_view path : outing.taps) {
    // An earlier tap may have opened the box bag over the menu, or folded the menu.
    if (path == "btn_Extend" && !Locate(path) &&
        TapFirstOf({"GachaInventory/Frame/Btn_Close", "MenuHideButton"}))
      Pass(0.7);
    // TapFirstOf taps as soon as it finds the widget, and that success ends the wait. So the
    // widget is tapped once, however often it was looked for.
    if (!within(5, [path] { return TapFirstOf({path}); })) return false;
    Pass(0.7);
  }
  // An outing without a window has an empty text here, which find locates at position 0, so the
  // scene alone decides. The scene has to match just at its start, so "Stage_" accepts stages with
  // different endings.
  return within(8, [&] {
    return ActiveScene().starts_with(outing.scene) && Sight().find(outing.window) != std::string::npos;
  });
}

// Lets the server commit a fault with exactly that message, which random faults would seldom hit.
void Monkey::LayAmbush(std::string message) {
  using enum practice::Fault::Kind;
  // Tells requests from messages of the server. In FIELD_CM_ACCOUNT_CHECKIN, side is 6. In
  // SM_WORLD_INFOS and in an empty message, it is npos, and the message stays as it is.
  const auto side = message.find("CM_");
  // Missing and garbled stand here twice, so each comes up 2 times in 7. The value is copied,
  // because the array is gone after this line.
  auto kind = OneOf(std::array{late, cut, missing, missing, garbled, garbled, silent});
  // One request in four is denied, and keeps its name. With any other fault, the C becomes an S,
  // so that the answer is hit instead: FIELD_SM_ACCOUNT_CHECKIN.
  if (side != message.npos && chance() % 4 == 0) kind = denied;
  if (side != message.npos && kind != denied) message[side] = 'S';
  LogInformation("Monkey: the next {} will be {}", message, NameOf(kind));
  const practice::Fault fault{kind, message, Between(0.5, 15)};
  // The name alone doesn't tell which service sends the message, so both are told to wait for it.
  server.world.Misbehave(fault);
  server.signIn.Misbehave(fault);
}

// Waits. Without the player's help, the heroes of a stage reach its result.
void Monkey::WatchTheRun() {
  // Without an InGameManager, there is no stage to watch, so that counts as over, too.
  const auto isOver = [] {
    return !InGameManager::instance || InGameManager::instance->Is(InGameManager::InGameStatus::Finish);
  };
  Pass(1);
  // The limit is drawn once, between 0 and 150 seconds. So the monkey sometimes sees the result,
  // and sometimes goes on in the middle of the run.
  for (const double end = RealTime() + Between(0, 150); RealTime() < end && !isOver();) Pass(1);
}

void Monkey::SetOut() {
  // One outing stands for all twelve stages of the story.
  const int always = Setting("MONKEY_OUTING", -1);
  // A setting of 0 or more fixes the outing, and at() throws if the list has no such index.
  // Otherwise, any outing is taken five times in six, and the first one for "Stage_" in the
  // remaining case. The search compares whole names, so "Stage_GuildWar" doesn't match.
  const Outing& outing = always >= 0    ? outings.at(static_cast<std::size_t>(always))
                         : chance() % 6 ? OneOf(outings)
                                        : *std::ranges::find(outings, "Stage_", &Outing::scene);
  // The fault is laid before the outing begins, so that even its first message can be hit. This
  // happens three times in four, if trouble is wanted.
  if (makesTrouble && chance() % 4)
    LayAmbush(outing.messages.empty() ? std::string() : OneOf(outing.messages));
  // One outing in five is just begun, without its taps, which leaves the monkey halfway.
  if (chance() % 5 == 0) return Begin(outing);
  if (Follow(outing) && chance() % 2) WatchTheRun();
}

// The order of the paths is their priority, and at most one of them is tapped. These touches
// bypass Choose, so they don't count as touched in the report.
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

// Taps the buttons that plainly lead towards the town.
bool Monkey::FollowSigns() {
  const bool isEntering = ActiveScene() == "Login" || ActiveScene() == "CharacterSelect_Renewal";
  if (ActiveScene().starts_with("Level_GuildLobby")) return TapFirstOf({yes}); // to leave the guild's lobby
  if (!isEntering) {
    // A fallen hero can only leave through the window about his death, or through the raid's button. That
    // button asks whether he is sure.
    return TapFirstOf({"UI/Menu/Town", "Death/spt_Background/btn_Exit",
                       "UI_Tooltip_TwoButton/SpriteFrame/ButtonOK", "Leave/btn_Leave"});
  }
  if (TapFirstOf({"Panel_Nickname/Frame/Buttons/Random"})) // a new hero needs a name
    return TapFirstOf({"Panel_Nickname/Frame/Buttons/Ok"});
  constexpr std::string_view noReferrer = "InputPopup/Frame/SpriteFrame/ButtonOne";
  return TapFirstOf({yes, "btn_Agree", "DownloadButton", "GVLoginButton", "ButtonTouch", noReferrer,
                     "text Birch", "Btn_Select"});
}

// A hero who walks in a field would reach its gate. The server moves him at once, to save these minutes.
void Monkey::WarpOutOfField() {
  // Relies on Walks having just succeeded: it has checked the client and its place, and no frame
  // has run since.
  if (Client()->place->Kind() == practice::PlaceKind::Town) return;
  practice::SendRegionWarp(server.world, *Client(), townRegion, practice::StartOf(townRegion));
  Pass(2);
}

// Repeats rounds of walking, following signs, tapping and pressing the back key until the hero
// walks in the town. If the patience runs out first, isLost stays set, so Choose goes on treating
// all widgets alike.
bool Monkey::GoHome(double patience) {
  LogInformation("Monkey: goes home");
  isLost = true;
  for (const double end = RealTime() + patience; RealTime() < end; Pass(0.5)) {
    // If the monkey has refused the terms or the download, the client starts again. In other places, nothing
    // happens.
    if (std::exchange(applicationQuits, false) && !SupportManager::instance) LoadScene("Login");
    if (Walks()) {
      // A walk elsewhere proves that client and server still work together, but the monkey remains
      // lost until the scene is the town.
      isLost = ActiveScene() != town;
      if (!isLost) return true;
      WarpOutOfField();
    }
    // One round in four ignores the signs, so that a sign which leads nowhere can't hold the
    // monkey up for good. After continue, the loop still lets half a second pass.
    if (chance() % 4 && FollowSigns()) continue;
    // In the login scene, the monkey just taps. Elsewhere, it presses the back key in two of three
    // such rounds.
    if (ActiveScene() == "Login" || chance() % 3 == 0) {
      Tap();
    } else {
      PressBack();
    }
    if (KeyboardOwner()) Type();
  }
  return false;
}

// Compares what the client holds with what the server has stored. An empty result means that no
// difference was found. Although it is const, it runs frames, so the game goes on meanwhile.
std::string Monkey::Differences() const {
  Pass(2); // for late answers
  // On his way through a gate, the hero is on no server for a moment.
  for (const double end = RealTime() + 30; (!Client() || !Client()->place) && RealTime() < end;) Pass(0.5);
  if (!Client()) return "The hero is on no server";
  practice::Hero& hero = Client()->player->Leader();
  std::string differences;
  // If the client holds 90 and the server 100, the line ends with "90 instead of 100".
  const auto compare = [&](std::string_view what, std::int64_t held, std::int64_t owned) {
    if (held != owned) differences += fmt::format("{}: {} instead of {}\n", what, held, owned);
  };
  for (const auto currency : {WealthType::Gold, WealthType::Crystal, WealthType::Cash, WealthType::Mileage})
    compare(NameOf(currency), UserInfo::instance().GetGoods(currency),
            static_cast<std::int64_t>(hero.purse.Amount(currency)));
  compare("level", UserInfo::instance().GetLevel(), hero.Level());
  const GameItem& bag = *GameItem::instance;
  for (const auto& [id, stack] : hero.bag.stacks)
    compare(fmt::format("stack {}", id), bag.GetItemAmount_UniqueID(id), stack.item_qty);
  // A piece is either there or not, so one that the client lacks shows as "0 instead of 1".
  for (const auto& [id, piece] : hero.bag.pieces)
    compare(fmt::format("piece {}", id), bag.GetInventoryItem(static_cast<std::int64_t>(id)) != nullptr, 1);
  // The loops above go through the server's bag, so they can't notice an item that just the client
  // holds. The total number of entries gives it away.
  compare("all", bag.GetInventoryAllItemCount(), static_cast<std::int64_t>(hero.bag.Entries()));
  return differences;
}
