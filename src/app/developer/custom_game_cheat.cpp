/*
 * Runs test commands that are typed into the chat. OnCreate fills the table of commands and sets
 * the function that the chat asks about a line. ExecuteCommand splits the line into words, looks
 * up the first one and passes the rest as arguments to the registered function. Names and
 * arguments are both put into lower case, so the functions compare with lower-case words. Some
 * commands send real requests to the server, others only change or fake something on this client.
 * Arguments that can't be used mostly make a command do nothing.
 */
#include "app/developer/custom_game_cheat.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <sstream>

#include "combat/cameras/main_camera_manager.h"
#include "core/events/notices.h"
#include "core/helpers/copy_of.h"
#include "core/helpers/dates.h"
#include "core/pools/pool_object_manager.h"
#include "core/resources/resource_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/unicode.h"
#include "engine/host/application.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/worlds/ui_server_select_kestrix.h"
#include "features/chat/ui_chatting.h"
#include "features/popups/ui_common_move_popup.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/hero/ui_popup_restore.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/path_go_to.h"
#include "player/social/guild_data.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/travel.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_war.h"
#include "protocol/items/collections.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/questions.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/local_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/world_map_window.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/path_guide_manager.h"
#include "world/travel/portal_trigger_kinds.h"

COMPONENT(CustomGameCheat);

using enum WorldMap_CM_Protocol;
using Arguments = CustomGameCheat::Arguments;

namespace {

// Returns `nullopt` if the argument is missing or isn't a number of that type.
template <class Number = int>
std::optional<Number> NumberAt(const Arguments& args, std::size_t index) {
  Number number{};
  if (!CustomGameCheat::IsSafeArg(args, index) || !ReadNumber(args[index], number)) return std::nullopt;
  return number;
}

// Opens the popup with made-up lost items. Without an argument it shows ten, with a number at most
// ten, and with an unreadable argument it doesn't open.
void OpenRestore(const Arguments& args) {
  constexpr std::uint32_t items[] = {11011001, 12011001, 13011001, 11021001, 12021001,
                                     13021001, 11031001, 12031001, 13031001, 11041001};
  const auto count = args.empty() ? std::optional(10) : NumberAt(args, 0);
  if (!count) return;
  // 86,400 seconds are one day, so the items haven't expired when the popup opens.
  const auto tomorrow = static_cast<std::uint64_t>(CommonMethod::GetUtcTimeStamp()) + 86'400;
  std::vector<CSPACKET_RESTOREBOX_ITEM_INFO> lost;
  // The limit of 10 is the length of `items`, so a larger count can't read past its end. Zero or a
  // negative count leaves the list empty.
  for (int i = 0; i < std::min(*count, 10); ++i) {
    lost.push_back(
        {.itemGuid = std::uint64_t(i) + 1, .itemCode = items[i], .itemLevel = 1, .expireDate = tomorrow});
  }
  UI_PopupRestore::Open(lost);
}

void ChangeLanguage(const Arguments& args) {
  if (args.empty()) return;
  // The language's name arrives here in lower case, because GetArgs converts it.
  args[0] == "reset" ? GameOption::ResetLanguage() : GameOption::ChangeLanguage(args[0]);
}

// Switches an effect of the action camera. The argument 0 means off.
template <void (MainCameraManager::*enable)(bool)>
void Toggle(const Arguments& args) {
  // The argument is required: this sets a state and doesn't flip the present one. For example,
  // "ToggleBloom 0" passes false and "ToggleBloom 2" passes true, while "ToggleBloom" alone does
  // nothing.
  const auto on = NumberAt(args, 0);
  if (on && MainCameraManager::instance) (MainCameraManager::instance.Get()->*enable)(*on != 0);
}

void RegisterInItemBook(const Arguments& args) {
  // The player types the book, the unique id, the item and the value in this order. Each is read
  // with the type of its field in the request, and the request is only sent if all four can be
  // read.
  const auto book = NumberAt<std::uint32_t>(args, 0), item = NumberAt<std::uint32_t>(args, 2);
  const auto uniqueId = NumberAt<std::uint64_t>(args, 1);
  const auto value = NumberAt<std::uint16_t>(args, 3);
  if (!book || !uniqueId || !item || !value) return;
  RequestItemBookRegister request(CM_ITEMBOOK_REGISTER);
  request.itemBookID = *book;
  request.itemDBIdx = *uniqueId;
  request.itemID = *item;
  request.itemValue = *value;
  AskOnce(request, NoCallbacks());
}

void AcceptItemBookReward(const Arguments& args) {
  const auto book = NumberAt<std::uint32_t>(args, 0);
  if (!book) return;
  RequestItemBookAcceptGroupReward request(CM_ITEMBOOK_ACCEPT_GROUP_REWARD);
  request.itemBookID = *book;
  AskOnce(request, NoCallbacks());
}

void GoToRandomBoss() {
  // Stop the quest guide's navigation before asking for the move. It keeps its quest.
  CommonMethod::ResetNavController();
  // The command number differs between the field and the town, and the field's manager tells which
  // of them the player is in.
  Request_RandomBoss_Move request(WorldMap_FieldManager::instance ? FIELD_CM_RANDOMBOSS_MOVE
                                                                  : LOBBY_CM_MAP_RANDOMBOSS_MOVE);
  request.nRandomBossIndex = 3100;
  AskOnce(request, NoCallbacks());
}

// Starts or ends the battle of the guild war.
void MoveGuildWarOn(const Arguments&) {
  // Maintenance leads to the battle with key 10001, and a running battle ends with key 10002. In
  // other states nothing is sent.
  const GuildWarState state = GuildData::GetGuildWarState();
  if (state != GuildWarState::MAINTENANCE && state != GuildWarState::BATTLE) return;
  Request_Guild_War_Cheatkey request(CM_GUILD_WAR_CHEATKEY);
  request.m_nCheatKey = state == GuildWarState::MAINTENANCE ? 10001 : 10002;
  SendRequest(request);
}

// Goes from the town to another place, without portals and menus.
void GoTo(const Arguments& args) {
  using Town = PortalTrigger_Lobby;
  // Without an argument the place is empty and matches none of the names below.
  const std::string place = args.empty() ? "" : args[0];
  if (place == "memories") return Town::GoToSealStone_Direct(0);
  if (place == "tower") return Town::GoToINFERNO_DIRECT(0);
  if (place == "private") return Town::GoToPrivateLobby();
  // Only the two fields need the lobby object. The places above are handled before this check and
  // don't depend on it.
  if (!WorldMapLobby::instance) return;
  if (place == "field1") WorldMapLobby::instance->OnClickGoToFieldMap1();
  if (place == "field2") WorldMapLobby::instance->OnClickGoToFieldMap2();
}

// Shows a popup that closes automatically. The argument selects the kind.
void ShowPopup(const Arguments& args) {
  constexpr int seconds = 5;
  const std::string title = Text("IDS_System_Chat_Notice_001");
  // A missing or unreadable argument becomes -1, which opens no popup.
  const int kind = NumberAt(args, 0).value_or(-1);
  if (kind == 0) {
    // The yes button isn't a dummy: it calls GoToRandomBoss, which sends the request to move.
    CommonMethod::CreateEventOpenPopupTwoButtonCost({.title = title,
                                                     .text = Text("IDS_Random_Boss_6"),
                                                     .yes = Text("IDS_Random_Boss_7"),
                                                     .onYes = GoToRandomBoss,
                                                     .cost = 1,
                                                     .costId = teleportTicket,
                                                     .costType = CostType::MATERIALITEM,
                                                     .seconds = seconds});
  } else if (kind == 1) {
    UI_CommonMovePopup::Open(Text("IDS_Random_Boss_6"), 710004, seconds);
  } else if (kind == 2) {
    // Look up the shortcuts at the click, not when the popup opens, because they may have gone by
    // then.
    const auto open = [] {
      if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClickPvpNotice();
    };
    CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = title,
                                                    .text = Text("IDS_FreeBattle_Message_PopupMsg"),
                                                    .yes = Text("IDS_System_Button_Accept"),
                                                    .onYes = open,
                                                    .seconds = seconds});
  }
}

void SetScreenLog(const Arguments& args) {
  // Any word other than true or false leaves the log as it is, so a typing mistake doesn't switch
  // it off.
  const bool isFlag = !args.empty() && (args[0] == "true" || args[0] == "false");
  if (isFlag && GameOption::instance) GameOption::instance->SetScreenLog(args[0] == "true");
}

bool HasText(const Arguments& args, std::size_t index) {
  // The order matters: the check of the index must come before the argument is read.
  return CustomGameCheat::IsSafeArg(args, index) && !args[index].empty();
}

// Adds a single word, because the line was split at its spaces: "sl Hello World" adds "hello".
void AddScreenLog(const Arguments& args) {
  if (HasText(args, 0) && GameOption::instance) GameOption::instance->AddScreenLog(args[0]);
}

void AddKeyedScreenLog(const Arguments& args) {
  if (!HasText(args, 0) || !HasText(args, 1)) return;
  if (GameOption::instance) GameOption::instance->AddScreenLog(args[0], args[1]);
}

// Starts or ends the test of the object pool.
void TestPool(const Arguments&) {
  // The manager's presence serves as the switch: the first call copies the prefab to the player's
  // position, the next one destroys that object.
  if (PoolObjectManager::instance) return PoolObjectManager::instance->Object().Destroy();
  CopyOf("Prefabs/ETC/PoolObjectManager")->SetPosition(CommonMethod::GetLocalPlayerPosition());
}

// Gives the player's hero a buff for ten seconds.
void TestBuff(const Arguments& args) {
  const auto buff = NumberAt<std::uint16_t>(args, 0);
  const auto field = FieldHero();
  const auto town = TownHero();
  // The hero of the field comes first, then the one of the town. Without either, or without a
  // readable buff number, nothing happens.
  const auto states = field ? field->buffState : town ? town->buffState : nullptr;
  if (buff && states) states->TestBuff(*buff);
}

// Shows the result of the present dungeon as if the hero had won it.
void CheatDungeonResult() {
  const auto field = WorldMap_FieldManager::instance;
  if (!field) return;
  // Build the message that the server would send and give it to the field's own handler, so the
  // result takes the same way as a real one. No request goes out from here.
  const auto success = std::make_shared<Receive_Indun_Success>(WorldMap_SM_Protocol::FIELD_SM_INDUN_SUCCESS);
  success->clearTime = 183;
  success->countPlayer = 1;
  CSPACKET_BOSSRAID_REWARD& reward = success->lst_itemInfo.emplace_back();
  const auto hero = FieldHero();
  // The reward carries the hero's own object id, or 0 if there is no hero.
  reward.objectID = hero ? hero->objectID : 0;
  // Four equal normal rewards and two equal additional ones fill both lists of the result.
  reward.normalReward.assign(4, {.itemType = ProductType::Equip, .itemID = 12011001, .itemAmount = 1});
  reward.addReward.assign(2, {.itemType = ProductType::UpgradeItem, .itemID = 41001001, .itemAmount = 5});
  field->PacketProcess(success);
}

// Lets the hero walk to a portal or another point of the tables, even in another scene.
void WalkTo(const Arguments& args) {
  const PathGuideManager& guide = PathGuideManager::instance();
  // A missing number is looked up as 0. If the tables have no such portal, the hero stays where he
  // is.
  const auto* place = guide.GetPathNode_Portal(NumberAt(args, 0).value_or(0));
  // Pass the scene's name with the position, because a position alone doesn't tell which scene it
  // belongs to.
  if (place) guide.PathFind_Start(guide.NextPathPoint(PathGoTo{place->position, place->sceneName}));
}

// Signs in with another account, as the player can do in the window of the publisher's channel.
void SwitchAccount(const Arguments& args) {
  // The number makes up both the id and the name: 7 signs in as "7" with the name "Player 7".
  const auto player = NumberAt(args, 0);
  if (!player || !QuickSDKEventHandler::instance) return;
  QuickSDKEventHandler::instance->OnSwitchAccountSuccess(
      {std::to_string(*player), fmt::format("Player {}", *player), "desk"});
}

} // namespace

void CustomGameCheat::OnCreate() {
  RegisterCommands();
  // The chat keeps this function in a static member, which can outlive the component. So it holds
  // a reference and tests it at each line, and answers false when the component is gone.
  UI_Chatting::askedFirst = [self = Ref(*this)](std::string_view line) {
    return self && self->ExecuteCommand(line);
  };
}

// Returns true as soon as the first word is a known command, even if the command then rejects its
// arguments. Returns false for an empty line or an unknown word. For example, "GoTo  Tower"
// becomes the words "GoTo" and "Tower", finds "goto" and passes on "tower".
bool CustomGameCheat::ExecuteCommand(std::string_view message) {
  std::istringstream line{std::string(message)};
  const std::vector<std::string> words(std::istream_iterator<std::string>(line), {});
  const auto command = words.empty() ? commands.end() : commands.find(LowerCase(words[0]));
  if (command == commands.end()) return false;
  command->second(GetArgs(words));
  return true;
}

void CustomGameCheat::RegisterCommands() {
  RegisterCommand("OpenRestore", OpenRestore);
  RegisterCommand("ChangeLanguage", ChangeLanguage);
  // Nothing here catches this exception, so it leaves ExecuteCommand and reaches the chat's
  // caller.
  RegisterCommand("MakeCrash", [](const Arguments&) { throw std::runtime_error("MakeCrash"); });
  RegisterCommand("ToogleColorGrading", Toggle<&MainCameraManager::EnableColorGrading>);
  RegisterCommand("ToggleBloom", Toggle<&MainCameraManager::EnableBloom>);
  RegisterCommand("ToggleDof", Toggle<&MainCameraManager::EnableDepthOfField>);
  RegisterCommand("Tooltip", [](const Arguments&) {
    CommonMethod::CreateEventOpenTooltip(Text("IDS_Shop_Success_Msg", "지존검"));
  });
  RegisterCommand("TargetFrameRate", [](const Arguments& args) {
    // An unreadable or missing number keeps the present rate.
    targetFrameRate = NumberAt(args, 0).value_or(targetFrameRate);
  });
  RegisterCommand("SetScreenLog", SetScreenLog);
  RegisterCommand("sl", AddScreenLog);
  RegisterCommand("skl", AddKeyedScreenLog);
  RegisterCommand("req_ib", [](const Arguments&) { SendRequest(RequestItemBookInfo(CM_ITEMBOOK_INFO)); });
  RegisterCommand("req_ibreg", RegisterInItemBook);
  RegisterCommand("req_ibreward", AcceptItemBookReward);
  RegisterCommand(
      "req_cui", [](const Arguments&) { SendRequest(RequestCastleUserCountInfo(CM_CASTLE_USERCOUNT_INFO)); });
  RegisterCommand("AdjustPosition", [](const Arguments&) {
    SendRequest(Request_AdjustStartPosition(CM_ADJUST_START_POSITION));
  });
  RegisterCommand("GuildWar", MoveGuildWarOn);
  RegisterCommand("GoTo", GoTo);
  RegisterCommand("ClearRes", [](const Arguments&) { ResourceManager::instance().ClearRes(); });
  RegisterCommand("TestPool", TestPool);
  RegisterCommand("TestBuff", TestBuff);
  RegisterCommand("DungeonResult", [](const Arguments&) { CheatDungeonResult(); });
  RegisterCommand("LoadFieldArea", [](const Arguments&) { WorldMapWindow::LoadFieldAreaInfo(); });
  RegisterCommand("WalkTo", WalkTo);
  RegisterCommand("Location", [](const Arguments&) {
    UI_ServerSelectKestrix::GetLocationData(GameSetting::GetInstance().locationUrl);
  });
  RegisterCommand("SwitchAccount", SwitchAccount);
  RegisterCommand("test1", ShowPopup);
  RegisterCommand("test2", [](const Arguments&) {}); // free for the next experiment
}

// Stores the name in lower case, because ExecuteCommand looks it up that way. Registering the same
// name again, in whatever case, replaces the earlier function.
void CustomGameCheat::RegisterCommand(std::string_view command, Command function) {
  commands[LowerCase(command)] = std::move(function);
}

Arguments CustomGameCheat::GetArgs(const std::vector<std::string>& parts) {
  Arguments args;
  // Start at 1 to leave out the command itself, so args[0] is the first word after it.
  for (std::size_t i = 1; i < parts.size(); ++i) args.push_back(LowerCase(parts[i]));
  return args;
}
