// How the game modes of single play begin, and what their lobbies ask the server.
#include "core/helpers/scene_name.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/new_hero.h"
#include "player/account/played_stage.h"
#include "player/items/conversions.h"
#include "player/records_of.h"
#include "protocol/content/arena.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/single_play.h"
#include "protocol/content/story.h"
#include "protocol/content/trial_tower.h"
#include "protocol/content/weekly_trials.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/events/stage_teacher.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/top_menu/ui_top_menu.h"
#include "ui/hub/scene_change.h"

using enum WorldMap_CM_Protocol;

namespace {

// How each game mode begins: the request for its data, and the scene of its lobby.
struct ContentLobby {
  E_StageEventType stageType;
  void (*ask)(const AskCallbacks& callbacks);
  std::string_view scene;
};

// If the same request is already pending, waits for its answer instead of sending another. A second answer
// would undo what the player has chosen in the lobby.
template <class Request, WorldMap_CM_Protocol id>
void Ask(const AskCallbacks& callbacks) {
  AskOrJoin(Request(id), callbacks);
}

// Returns a function that calls `goOn` if the server refuses the request. Does nothing if the answer is lost,
// because AnswerWatch then offers the sign-in.
auto IfRefused(std::function<void()> goOn) {
  return [goOn = std::move(goOn)](AskFailure failure) {
    if (!failure.isLost) goOn();
  };
}

// Requests the story's stages. First requests the memories of the leader's class if the player has unlocked
// them, because the story's map shows them, too.
void AskForStory(const AskCallbacks& callbacks) {
  const auto story = [callbacks] { Ask<Request_Basic_Info_Grow, CM_BASIC_INFO_GROW>(callbacks); };
  if (!CommonMethod::GetSingleDungeonOpenState(SingleDungeonType::SEALSTONE)) return story();
  Ask<Request_Basic_Info_Memory, CM_BASIC_INFO_MEMORY>({std::nullopt, story, IfRefused(story)});
}

const std::map<SingleDungeonType, ContentLobby> lobbies{
    {SingleDungeonType::STORY, {E_StageEventType::STORY, AskForStory, SceneName::STAGE_SELECT}},
    {SingleDungeonType::TRIALTOWER,
     {E_StageEventType::ORDEAL, Ask<Request_Basic_Info_Endless, CM_BASIC_INFO_ENDLESS>, "TowerOfOrdeal"}},
    {SingleDungeonType::SEALSTONE,
     {E_StageEventType::SEAL, Ask<Request_Basic_Info_Memory, CM_BASIC_INFO_MEMORY>, "SealedMemory"}},
    {SingleDungeonType::HEROCOMBAT,
     {E_StageEventType::PVE, Ask<Request_Basic_Info_Combat, CM_BASIC_INFO_COMBAT>, SceneName::PVE_READY}},
    {SingleDungeonType::DAYDUNGEON,
     {E_StageEventType::WAYOFASCETICISM, Ask<Request_Basic_Info_Week, CM_BASIC_INFO_WEEK>,
      "WayOfAsceticism"}}};

void AskAbout(SingleDungeonType content, std::function<void()> then) {
  const auto lobby = lobbies.find(content);
  if (lobby == lobbies.end()) return;
  lobby->second.ask({std::nullopt, std::move(then), Nothing});
}

} // namespace

std::string_view SingleDungeonData::LobbyScene(SingleDungeonType content) {
  const auto lobby = lobbies.find(content);
  return lobby == lobbies.end() ? std::string_view() : lobby->second.scene;
}

void SingleDungeonData::RequestDungeonInfo() {
  contentType = lobby; // the player may have changed to another game mode in that lobby
  if (contentType == SingleDungeonType::TUTORIAL) {
    PlayedStage::type = E_StageEventType::TUTORIAL;
    ThisAccount().Of<NewHero>() = {};
    if (StageTeacher::instance) StageTeacher::instance->InGameTutorialStart();
    return;
  }
  if (!lobbies.contains(contentType)) return;
  const ContentLobby& content = lobbies.at(contentType);
  PlayedStage::type = content.stageType;
  // After a reconnection, two requests may be pending. Only the answer to the last one loads the lobby.
  static int lastEntry = 0;
  const int entry = ++lastEntry;
  const auto enter = [scene = content.scene, entry] {
    if (entry == lastEntry) CommonMethod::LoadLevel(scene, false);
  };
  // Leave single play, because the scene that is still shown has lost its server.
  const auto leave = [entry] {
    if (entry == lastEntry) SendRequest(Request_Dungeon_Leave(CM_DUNGEON_LEAVE));
  };
  content.ask({std::nullopt, enter, IfRefused(leave)});
}

void AskForEntries(std::function<void()> then) {
  AskAbout(SingleDungeonData::instance().contentType, [then = std::move(then)] {
    if (UI_TopMenu::instance)
      UI_TopMenu::instance->GameCountSetting(SingleDungeonData::instance().contentType);
    if (then) then();
  });
}

void SingleDungeonData::TurnTo(SingleDungeonType content, std::function<void()> then) {
  // Send the request even for the current game mode if another change is pending: the server recharges the
  // game mode of the last request.
  if (contentType == content && lastTurn == lastAnswered) return then();
  const int turn = ++lastTurn;
  AskAbout(content, [this, turn, content, then = std::move(then)] {
    if (turn != lastTurn) return;
    lastAnswered = turn;
    contentType = content;
    then();
  });
}
