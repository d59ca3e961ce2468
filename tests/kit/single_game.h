#pragma once
#include "core/helpers/ui_server_time.h"
#include "engine/scene/scene.h"
#include "kit/town_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "practice/single/single_play.h"
#include "protocol/content/story.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "ui/hub/support_manager.h"
#include "ui/menu/enter_content.h"
#include "world/messages/receivers.h"

// The veteran has gone from the town to the story's map. He has cleared the stages 101 to 202.
class SingleGame : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    EnterContent(SingleDungeonType::STORY);
    ASSERT_TRUE(Reaches("StageSelectTemp4"));
    Frame(3);
  }

  static SingleDungeonData& Single() { return SingleDungeonData::instance(); }
  static bool Reaches(std::string_view scene) {
    return InTime([scene] { return ActiveScene() == scene; });
  }
  // Returns the archer, or the swordsman if the hero is an archer.
  static E_CHARACTER UsualPartner() {
    const bool isArcher = E_CHARACTER{UserInfo::instance().Account().LeaderCharater} == E_CHARACTER::BOW;
    return isArcher ? E_CHARACTER::LONG_SWARD : E_CHARACTER::BOW;
  }
  // Closes the map's windows, and chooses the stage and the partner.
  static void AskForStage(std::uint32_t stage, E_CHARACTER partner = UsualPartner()) {
    Request_Game_Start_Grow request(WorldMap_CM_Protocol::CM_GAME_START_GROW);
    request.info = {static_cast<std::uint32_t>(partner), stage};
    Single().subCharacter_idx = request.info.nSubCharacter;
    Single().CurrentStage = stage;
    SendRequest(request);
  }
  // The server doesn't tell the client what changes with the new day: the client only has its clock.
  void PassMidnight() {
    server.world.daysAhead += std::chrono::days(1);
    UI_ServerTime::SetServerTime(9 * 3600, server.world.SecondsSince1970());
    Frame(3);
  }
  // Uses up the entries on the server.
  void SpendEntries(SingleDungeonType content) {
    practice::Entries& entries = practice::EntriesOf(*Client().player, content);
    entries.freePlays = 0;
    Leader().bag.AddToStack(entries.ticket, -entries.tickets);
  }
  practice::Entries& Entries() { return practice::EntriesOf(*Client().player, SingleDungeonType::STORY); }
  practice::Hero& Leader() { return Client().player->Leader(); }
};
