/*
 * Checks how error codes from the server turn into messages on the screen, and with them two
 * smaller rules of the protocol side. The error fixture supplies a text table in which each text
 * equals its code, feeds errors to Packet_ErrorMessage and collects the events that come out. The
 * other tests cover which hero state may replace another, and how many bytes a request takes for
 * each server mode.
 */
#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "core/settings/game_setting.h"
#include "engine/widgets/widget.h"
#include "kit/asset_files.h"
#include "kit/event_recorder.h"
#include "kit/headless_game.h"
#include "net/packet_encoder.h"
#include "net/packet_error_message.h"
#include "net/web/cmd_result.h"
#include "protocol/account/session.h"
#include "protocol/account/sign_in.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/cancel_rules.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum eEventMainKey;

namespace {

class ServerErrors : public HeadlessGame {
 public:
  ServerErrors() {
    AllowErrors("is not exist"); // all tables except one are missing
    AllowErrors("there is no text");
    std::string texts = "CODE,KEY,TEXT\n";
    // A row looks like "9001,,9001": the key stays empty, and the text repeats the code so that an
    // event shows which one was looked up.
    for (const auto code : {"15003", "9842", "9001"}) texts += fmt::format("{0},,{0}\n", code);
    files.Table("Data/Table/GameData/Common/ErrMsg_Packet_kr", texts);
    NewObject("TableManager").Add<TableManager>();
    // The recorder puts these names before the text, so "popup: 9001" tells both the way of
    // showing and the code.
    for (const auto& [event, name] :
         std::map<CommonEvent, std::string>{{CommonEvent::OpenTooltip, "tooltip"},
                                            {CommonEvent::OpenSystemNotice, "notice"},
                                            {CommonEvent::OpenPopupOneBtn, "popup"},
                                            {CommonEvent::OpenPopupTwoBtn, "question"}})
      events.Listen(EMK_COMMON_UI, event, name);
    events.Listen(EMK_MARKET, CommonEvent::MarketSellListReset, "list own goods again");
  }

  // Events are collected after one frame. Taking them empties the recorder, so successive calls
  // don't mix.
  std::vector<std::string> After(E_ERR_PACKET error) {
    Packet_ErrorMessage::Receive_Error(error);
    Frame();
    return events.Taken();
  }
  // Here the message itself carries the way of showing, and the code stays 9001. Integers don't
  // convert to an enum implicitly, so After(10) can only mean this overload.
  std::vector<std::string> After(std::uint16_t type) {
    Receive_Error3 error;
    error.errorType = type;
    error.errorCode = 9001;
    Packet_ErrorMessage::ReceiveError3(error);
    Frame();
    return events.Taken();
  }

  AssetFiles files;
  EventRecorder events;
};

using PacketEncoder = HeadlessGame;

} // namespace

TEST_F(ServerErrors, AreShownAndTellThoseWhomTheyConcern) {
  EXPECT_THAT(After(E_ERR_PACKET{15003}), ElementsAre("tooltip: 15003"));
  EXPECT_THAT(After(E_ERR_PACKET::ERR_AUCTION_UNREGISTER_SOLD),
              ElementsAre("tooltip: 9842", "list own goods again"));
  EXPECT_THAT(After(E_ERR_PACKET::ERR_LOBBY_CHANNEL_IS_FULL), IsEmpty());
}

TEST_F(ServerErrors, SayThemselvesHowTheyAreShown) {
  EXPECT_THAT(After(0), ElementsAre("tooltip: 9001"));
  EXPECT_THAT(After(10), ElementsAre("notice: 9001"));
  EXPECT_THAT(After(20), ElementsAre("popup: 9001"));
  EXPECT_THAT(After(21), ElementsAre("question: 9001"));
  // A type between the known ones shows nothing, rather than falling back to the tooltip.
  EXPECT_THAT(After(5), IsEmpty());
}

TEST(CancelRules, BarWhatWouldBreakAnAction) {
  using enum E_PC_State;
  struct Case {
    E_PC_State current, next;
    bool may;
  };
  // The answer depends on the pair, not on the next state alone: ATTACK may follow IDLE or ATTACK,
  // but not SKILL_A or NONE. A skill gives way to STUN, while an attack doesn't give way to HIT.
  for (const auto& [current, next, may] : std::vector<Case>{{IDLE, ATTACK, true},
                                                            {ATTACK, ATTACK, true},
                                                            {ATTACK, HIT, false},
                                                            {ATTACK, VEHICLE_MOVE, false}, // counts as MOVE
                                                            {SKILL_A, ATTACK, false},
                                                            {SKILL_A, STUN, true},
                                                            {KNOCKDOWN, ACTIVATE_GADGET, false},
                                                            {IDLE, GUARD, false},
                                                            {NONE, ATTACK, false}})
    EXPECT_EQ(MayCancel(current, next), may) << NameOf(current) << " " << NameOf(next);
}

TEST_F(PacketEncoder, WritesWhatTheServersOfTheEditionRead) {
  Request_Character_create request(WorldMap_CM_Protocol::CM_CHARACTER_CREATE);
  EXPECT_EQ(Packet_Encoder::GetBytes(request)->size(), 72u);
  // The mode is read when the request is encoded, so the same object grows from 72 to 80 bytes
  // without being changed.
  GameSetting::GetInstance().servermode = e_Server_Mode::KW;
  EXPECT_EQ(Packet_Encoder::GetBytes(request)->size(), 80u);
}
