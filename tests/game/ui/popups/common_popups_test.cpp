/*
 * Opens the common popups and tooltips through CommonMethod's event calls and checks what the
 * player sees and which callbacks run. Notes() makes callbacks that add a name to a list, and
 * Answers() hands that list out and empties it, so a check covers what has run since the one
 * before. Ask() and AskPrice() open a question with such callbacks and run a frame, after which a
 * test taps, presses the back key, lets time pass or leaves the scene. Tests of a time limit look
 * shortly before and shortly after it.
 */
#include <gmock/gmock.h>

#include "core/events/event_params.h"
#include "core/events/notices.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/host/application.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_guard.h"
#include "engine/widgets/touch_area.h"
#include "features/chat/other_player.h"
#include "features/settings/ui_popup_name_change.h"
#include "features/tutorial/tutorial_manager.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "protocol/account/account.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/account/session.h"
#include "protocol/guild/guild_info.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_common.h"
#include "ui/popups/ui_common_log.h"
#include "ui/popups/ui_status.h"
#include "ui/widgets/ngui_container.h"

namespace CM = CommonMethod;
using testing::ElementsAre;
using testing::IsEmpty;
using enum eTitlePopupTwoBtn_Type;

namespace {

// A button's path is the popup's name, then frame, then the button, as in
// UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo. The price popup has its buttons directly
// under /Frame/, so its paths are written out.
const std::string titled = "UI_TitlePopup_OneButton", question = "UI_TitlePopup_TwoButton";
const std::string cost = "UI_Popup_TowButton_Cost", frame = "/Frame/SpriteFrame/";

class CommonPopups : public WithWindows<OnlineGame> {
 public:
  VoidVoidDelegate Notes(std::string name) {
    // The name is copied into the callback, which runs long after the caller's string may be gone.
    return [this, name] { answers.push_back(name); };
  }
  std::vector<std::string> Answers() { return std::exchange(answers, {}); }

  // ButtonTwo is the yes and ButtonOne the no. The fixed name makes a further Ask() replace a
  // question that is still open.
  void Ask(eTitlePopupTwoBtn_Type type, bool oneHasCallback = true) {
    CM::CreateEventOpenTitlePopup_TwoBtn({.title = "Title",
                                          .text = "Text",
                                          .yes = "Two",
                                          .no = "One",
                                          .onYes = Notes("two"),
                                          .onNo = oneHasCallback ? Notes("one") : nullptr,
                                          .type = type,
                                          .backKey = type == MAKE_ITEM ? BackKey::Closes : BackKey::SaysNo,
                                          .name = "question"});
    Frame();
  }
  void AskPrice(CostType type, std::int32_t id, int seconds = 0) {
    CM::CreateEventOpenPopupTwoButtonCost({.title = "Title",
                                           .text = "Text",
                                           .yes = "Buy",
                                           .onYes = Notes("paid"),
                                           .onNo = Notes("left"),
                                           .cost = 1234567,
                                           .costId = id,
                                           .costType = type,
                                           .showsOwn = true,
                                           .seconds = seconds,
                                           .name = "price"});
    Frame();
  }

  std::vector<std::string> answers;
};

} // namespace

TEST_F(CommonPopups, NoneShowsUnasked) {
  for (const auto& panel : UI_Common::instance->Object().Children())
    EXPECT_FALSE(panel->Active()) << panel->name;
}

TEST_F(CommonPopups, AQuestionThatOpensByItselfIgnoresATapOnItsWay) {
  TapGuard::isOn = true;
  Wait(2); // since the last tap
  Ask(DEFAULT);
  Tap(question + frame + "ButtonTwo");
  EXPECT_THAT(Answers(), IsEmpty());
  // The pause shows that the guard counts from the opening of the new question: the time the old
  // one was open doesn't help the next tap.
  Wait(0.5);
  Ask(DEFAULT); // replaces the question under the player's finger
  Tap(question + frame + "ButtonTwo");
  EXPECT_THAT(Answers(), IsEmpty());
  Strike(Key::Return); // nobody hits a key by chance
  EXPECT_THAT(Answers(), ElementsAre("two"));
  CM::CreateEventOpenPopup_TwoBtn({.text = "First", .onYes = [this] { Ask(DEFAULT); }});
  // After 0.6 seconds the question takes a tap. Without the wait this tap would be ignored like
  // those above, and the second question would never be asked.
  Wait(0.6);
  Tap("UI_Popup_TwoButton" + frame + "ButtonOK");
  Tap(question + frame + "ButtonTwo"); // the player's own tap has opened this question
  EXPECT_THAT(Answers(), ElementsAre("two"));
}

TEST_F(CommonPopups, AnAnswerMayAskTheNextQuestion) {
  // The callback opens the very popup whose answer is being handled, so closing the first question
  // must not take the second with it.
  CM::CreateEventOpenPopup_TwoBtn({.text = "First", .onYes = [this] {
                                     CM::CreateEventOpenPopup_TwoBtn({.text = "Second", .onNo = Notes("no")});
                                   }});
  Frame();
  Tap("UI_Popup_TwoButton" + frame + "ButtonOK");
  Frame(2);
  EXPECT_EQ(TextAt("UI_Popup_TwoButton" + frame + "LabelContent"), "Second");
  Back();
  EXPECT_THAT(Answers(), ElementsAre("no"));
}

// For each way to end a question: the callbacks that run, and "open" if it still waits for the player.
TEST_F(CommonPopups, OnlyThePlayerAnswers) {
  const auto yes = Notes("yes"), no = Notes("no"), tidy = Notes("tidy"), end = Notes("end");
  // closed holds for both ways to close all windows, nextScene for loading a scene and back for
  // the back key. An empty list means that the question is gone and no callback has run.
  const struct {
    std::string name;
    std::function<void()> ask;
    std::vector<std::string> closed, nextScene, back;
  } questions[] = {
      {"message", [] { CM::CreateEventOpenTitlePopup_OneBtn({.text = "First"}); }, {}, {}, {}},
      {"offer",
       [&] { CM::CreateEventOpenTitlePopup_OneBtn({.text = "First", .onYes = yes, .otherwise = tidy}); },
       {"tidy"},
       {"tidy"},
       {"tidy"}},
      {"outcome",
       [&] { CM::CreateEventOpenTitlePopup_OneBtn({.text = "First", .outcome = end}); },
       {"open"},
       {"end"},
       {"end"}},
      {"plain outcome",
       [&] { CM::CreateEventOpenPopup_OneBtn({.text = "First", .outcome = end}); },
       {"open"},
       {"end"},
       {"end"}},
      {"question",
       [&] {
         // onNo is the player's own no, while otherwise runs when a question ends without a yes.
         // So the back key runs both, in that order, and a new scene runs only the second.
         CM::CreateEventOpenTitlePopup_TwoBtn({.text = "First", .onYes = yes, .onNo = no, .otherwise = tidy});
       },
       {"open"},
       {"tidy"},
       {"no", "tidy"}},
      {"leaving",
       [&] {
         // Here the back key means yes, and closing all windows ends the question instead of
         // leaving it open. That is no yes from the player, so only tidy runs.
         CM::CreateEventOpenTitlePopup_TwoBtn(
             {.text = "First", .onYes = yes, .otherwise = tidy, .backKey = BackKey::SaysYes});
       },
       {"tidy"},
       {"tidy"},
       {"yes"}},
      {"choice",
       [&] {
         // With BackKey::Closes the question goes away in all three cases, and not even onNo runs.
         CM::CreateEventOpenTitlePopup_TwoBtn(
             {.text = "First", .onYes = yes, .onNo = no, .backKey = BackKey::Closes});
       },
       {},
       {},
       {}},
      {"price",
       [&] { CM::CreateEventOpenPopupTwoButtonCost({.text = "First", .onYes = yes, .onNo = no}); },
       {"open"},
       {},
       {"no"}},
      {"dear either way",
       [&] {
         // The back key can't answer this one: it stays open until a button is tapped. A new scene
         // still removes it, without a callback.
         CM::CreateEventOpenPopupTwoButtonCost(
             {.text = "First", .onYes = yes, .onNo = no, .backKey = BackKey::AsksForTap});
       },
       {"open"},
       {},
       {"open"}},
  };
  for (const auto& [name, ask, closed, nextScene, back] : questions) {
    SCOPED_TRACE(name);
    const auto after = [&](const auto& what) {
      ask();
      Frame();
      what();
      Frame();
      auto ran = Answers();
      if (hub.IsPopup()) ran.emplace_back("open");
      // A question that is still open would spill into the next case. Closing it can run tidy or
      // end, so the second Answers() throws those away; ran has been taken before.
      UI_Common::instance->AllClosePopUp();
      Frame();
      Answers();
      return ran;
    };
    EXPECT_EQ(after([] { CloseUIAll(); }), closed);
    EXPECT_EQ(after([&] { hub.ExceptionCloseUI(); }), closed);
    EXPECT_EQ(after([] { CommonMethod::LoadLevel("Empty", false); }), nextScene);
    EXPECT_EQ(after([&] { Back(); }), back);
    const auto closeOthers = [] {
      CM::CreateEventCloseTitlePopup_OneBtn("other");
      CM::CreateEventCloseTitlePopup_TwoBtn("other");
      CM::CreateEventClosePopupTwoButtonCost("other");
    };
    // Closing by a name that isn't the question's own leaves it open, even the plain message that
    // the other ways close without a trace.
    EXPECT_THAT(after(closeOthers), ElementsAre("open"));
  }
}

TEST_F(CommonPopups, TheQuestionWhetherToReconnectOutlastsTheScene) {
  using enum EXIT_POPUP_TYPE;
  for (const auto& [type, left] : {std::pair(EXIT, NONE), {RECONNECT, RECONNECT}}) {
    UI_PopupExit::Open(type);
    CloseUIAll();
    EXPECT_EQ(ShownExitPopup(), left);
    if (left == RECONNECT) Back();
    EXPECT_EQ(ShownExitPopup(), left);
    // EXIT has gone with the other windows and has to be opened again, so that the scene change
    // has something to remove. RECONNECT must outlast that too.
    UI_PopupExit::Open(type);
    CommonMethod::LoadLevel("Empty", false);
    Frame(2);
    EXPECT_EQ(TakeExitPopup(), left);
  }
}

TEST_F(CommonPopups, ASecondQuestionWaits) {
  const auto ask = [&](std::string text, std::string name) {
    CM::CreateEventOpenTitlePopup_OneBtn({.title = "Title",
                                          .text = text,
                                          .onYes = Notes(text),
                                          .otherwise = Notes("not " + text),
                                          .name = name});
  };
  const auto shown = [] { return IsShown(titled) ? TextAt(titled + frame + "LabelContent") : ""; };
  // New takes the place of Old in the queue and doesn't go to its end, so the order is First, New,
  // Third. Only the one on show counts in the popup stack.
  for (const auto& [text, name] : {std::pair("First", ""), {"Old", "gate"}, {"Third", ""}, {"New", "gate"}})
    ask(text, name);
  Frame();
  EXPECT_EQ(shown(), "First");
  EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
  EXPECT_EQ(TextAt(titled + frame + "ButtonOK"), Text("IDS_System_Button_Accept"));
  TapGuard::isOn = true;
  Wait(1);
  for (int tap = 0; tap < 2; ++tap) { // the second tap comes too soon for the next question
    Tap(titled + frame + "ButtonOK");
    Wait(0.35);
  }
  EXPECT_EQ(shown(), "New"); // has replaced the old question of its name
  // Closing by name runs no callback, and neither did the replacement of Old: the list below has
  // no "not New" and no "not Old".
  CM::CreateEventCloseTitlePopup_OneBtn("gate");
  Frame();
  EXPECT_EQ(shown(), "Third");
  EXPECT_THAT(Answers(), ElementsAre("First"));
  ask("Fourth", "");
  Frame();
  // Third is on show and Fourth still waits behind it. Both end here, so otherwise also runs for a
  // question that the player has never seen.
  CloseUIAll();
  EXPECT_THAT(Answers(), ElementsAre("not Third", "not Fourth"));
  EXPECT_FALSE(IsShown(titled) || hub.IsPopup());
}

TEST_F(CommonPopups, TheSameTextMayAskAboutTwoThings) {
  for (const auto piece : {"sword", "shield"})
    CM::CreateEventOpenTitlePopup_OneBtn({.text = "Take it apart?", .onYes = Notes(piece)});
  // Notes without a callback and with the same text become one, while questions with callbacks are
  // all kept. Four are asked, but three taps clear them: sword, shield and a single note.
  for (int time = 0; time < 2; ++time) CM::CreateEventOpenTitlePopup_OneBtn({.text = "The bag is full."});
  for (int tap = 0; tap < 3; ++tap) {
    Frame();
    ASSERT_TRUE(IsShown(titled));
    Tap(titled + frame + "ButtonOK");
  }
  EXPECT_THAT(Answers(), ElementsAre("sword", "shield"));
  EXPECT_FALSE(IsShown(titled)); // nobody needs to read the same note twice
}

// The player taps again while nothing has opened yet.
TEST_F(CommonPopups, TwoTapsAskALateQuestionOnce) {
  const auto ask = [this] {
    CM::CreateEventOpenPopupTwoButtonCost({.text = "Reset?", .onYes = Notes("paid"), .cost = 100});
  };
  // The question is a parameter, not a capture: a coroutine keeps its parameters across co_await,
  // but not the captures of its lambda.
  const auto later = [](auto question) -> Routine {
    co_await RealSeconds(1);
    question();
  };
  const auto ofServer = [&] {
    AskOrJoin(Request_Guild_Info(WorldMap_CM_Protocol::CM_GUILD_INFO), {std::nullopt, ask, ask});
  };
  Connect();
  const std::function<void()> ways[] = {[&] { StartRoutine(hub, later(ask)); }, ofServer};
  Interface(R"(<widget at="Reset" size="100 100"/><touch at="Reset"/>)");
  const auto reset = TouchArea::At(Vec2(640, 360));
  for (const auto& way : ways) {
    // In the first way the taps come at about 0 and 0.5 seconds and their questions at 1 and 1.5.
    // A player who reads for 0.1 seconds has answered by 1.1, before the second is asked; one who
    // reads for 1.5 answers at 2.5, after it. Either way he may pay only once.
    for (const double readsFor : {0.1, 1.5}) { // the second question comes after his answer, or before it
      reset->click.Set(way);
      for (int tap = 0; tap < 2; ++tap) {
        Tap("Reset");
        Wait(0.5);
      }
      // In the second way the question comes when the request is given up. The first way has made
      // no such request and just waits for its routine.
      GiveUpAsking(WorldMap_CM_Protocol::CM_GUILD_INFO);
      ASSERT_TRUE(Within(2, [] { return IsShown(cost); }));
      Wait(readsFor);
      Tap(cost + "/Frame/ConfirmButton");
      // Leaves time for a late second question to turn up, which the next line would then catch.
      Wait(1.5);
      ASSERT_FALSE(IsShown(cost));
      EXPECT_THAT(Answers(), ElementsAre("paid"));
    }
  }
}

// The hero's errands go on long after the taps that have begun them.
TEST_F(CommonPopups, ARoutineMayAskAgainMuchLater) {
  Wait(1);
  // The second round belongs to an older tap than the first, number 1 at 0.1 seconds after number
  // 2 at 0.2. Its question has the same text and still must open, because 20 seconds lie between
  // them.
  for (const int tap : {2, 1}) {
    const CausedBy thatTap({tap, 0.1 * tap});
    CM::CreateEventOpenPopup_TwoBtn({.text = "Teleport there?", .onYes = Notes("yes")});
    Frame(2);
    Tap("UI_Popup_TwoButton" + frame + "ButtonOK");
    EXPECT_THAT(Answers(), ElementsAre("yes"));
    Wait(20);
  }
}

TEST_F(CommonPopups, ATimerCancelsItsOwnPopupAtAWholeSecond) {
  // The limit is cut to a whole second: 100.7 + 5 gives 105.7, so the popup ends at 105. It is
  // still there at 104.9 and gone at 105.1, after about 4.3 seconds instead of 5.
  Time().time = 100.7;
  CM::CreateEventOpenTitlePopup_OneBtn(
      {.title = "Title", .text = "Text", .onYes = Notes("yes"), .onNo = Notes("no"), .seconds = 5});
  // This second popup has no timer and must still be open when the first runs out.
  Ask(DEFAULT);
  Wait(4.2);
  EXPECT_TRUE(IsShown(titled));
  Wait(0.2);
  EXPECT_THAT(Answers(), ElementsAre("no"));
  EXPECT_FALSE(IsShown(titled));
  EXPECT_TRUE(IsShown(question));
}

TEST_F(CommonPopups, ATutorialGetsATooltipInstead) {
  TutorialManager::instance->IsTutorialState = true;
  CM::CreateEventOpenTitlePopup_OneBtn({.title = "Title", .text = "Text"});
  Frame(2);
  EXPECT_FALSE(IsShown(titled));
  EXPECT_EQ(TextAt("UI_Tooltip"), "Text");
}

TEST_F(CommonPopups, WhatLeavingAQuestionMeansDependsOnItsKind) {
  // ButtonClose depends on the kind: it runs nothing for MAKE_ITEM, the callback of ButtonOne for
  // ENCHANT_ONE and that of ButtonTwo for ENCHANT_TWO. A no without a callback still closes the
  // question.
  const struct {
    eTitlePopupTwoBtn_Type type;
    bool oneHasCallback;
    std::string button; // empty: the back key
    std::vector<std::string> answers;
  } cases[] = {
      {DEFAULT, true, "ButtonOne", {"one"}},
      {DEFAULT, true, "", {"one"}},
      {DEFAULT, false, "", {}},
      {DEFAULT, false, "ButtonTwo", {"two"}},
      {MAKE_ITEM, true, "", {}},
      {MAKE_ITEM, true, "ButtonClose", {}},
      {MAKE_ITEM, true, "ButtonTwo", {"two"}},
      {ENCHANT_ONE, true, "ButtonClose", {"one"}},
      {ENCHANT_TWO, true, "ButtonClose", {"two"}},
      {INPUTEMAIL, true, "ButtonTwo", {"two"}}, // this edition has no input field here
  };
  for (const auto& [type, oneHasCallback, button, expected] : cases) {
    SCOPED_TRACE(fmt::format("{} {}", static_cast<int>(type), button));
    Ask(type, oneHasCallback);
    button.empty() ? Back() : Tap(question + frame + button);
    EXPECT_EQ(Answers(), expected);
    EXPECT_FALSE(IsShown(question) || hub.IsPopup());
  }
}

TEST_F(CommonPopups, ATypedTextStaysUntilTheServerHasAcceptedIt) {
  using enum WorldMap_SM_Protocol;
  Connect();
  ExpectGoodLooks(question, [this] { Ask(INPUTCOUPON); });
  // Confirming an empty field sends nothing: a tooltip asks for the number, and the question stays
  // open for the typing below.
  Tap(question + frame + "ButtonTwo");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Option_Coupon_Number"));
  Tap(question + frame + "Input");
  // The space is dropped and the letters become capitals, so "ABD" is sent.
  Type(" abd");
  Strike(Key::Return);
  EXPECT_EQ(Sent<Request_Coupon_Use>(WorldMap_CM_Protocol::CM_COUPON_USE).Coupon, "ABD");
  Receive_Error refusal(SM_ERROR);
  // The error names the request that it refuses. The wait below ends once the client no longer
  // counts that request as asked, and only then can the coupon be sent again.
  refusal.packetID = static_cast<std::uint32_t>(WorldMap_CM_Protocol::CM_COUPON_USE);
  refusal.errorCode = 3101;
  server.Send(std::move(refusal));
  EXPECT_TRUE(Soon([] { return !IsAsked(WorldMap_CM_Protocol::CM_COUPON_USE); }));
  ASSERT_TRUE(IsShown(question));
  Tap(question + frame + "Input");
  // The refused text is still in the field, so one Backspace and a "c" turn "ABD" into "ABC". Had
  // the field been cleared, only "C" would be sent.
  Strike(Key::Backspace);
  Type("c");
  Strike(Key::Return);
  EXPECT_EQ(Sent<Request_Coupon_Use>(WorldMap_CM_Protocol::CM_COUPON_USE).Coupon, "ABC");
  // Sending isn't an answer yet: the callback for yes runs only when the server has accepted the
  // coupon.
  EXPECT_THAT(Answers(), IsEmpty());
  server.Send(Receive_Coupon_Use(SM_COUPON_USE));
  EXPECT_TRUE(Soon([] { return !IsShown(question); }));
  EXPECT_THAT(Answers(), ElementsAre("two"));
}

TEST_F(CommonPopups, AReferrerAnAddressAndAReportGoToTheServer) {
  using enum WorldMap_CM_Protocol;
  const auto answer = [this](eTitlePopupTwoBtn_Type kind, std::string_view text) {
    Ask(kind);
    Tap(question + frame + "Input");
    Type(text);
    Strike(Key::Return);
    Frame();
  };
  // The type of the pointer passed in decides which request is looked for. The pointer is filled
  // as soon as the server has received one, and stays null if the wait fails.
  const auto sent = [this]<class Request>(std::shared_ptr<Request>& request, WorldMap_CM_Protocol id) {
    return Soon([&] { return (request = server.Received<Request>(id)) != nullptr; });
  };
  Connect();
  if (!GameOption::instance) NewObject("GameOption").Add<GameOption>();
  // In this server mode the e-mail question has an input field. The table of kinds above doesn't
  // set it and finds none.
  GameOption::instance->servermode = e_Server_Mode::KW;

  answer(INPUTREFERRER, "ab12");
  std::shared_ptr<Request_Supporter_Set> referrer;
  ASSERT_TRUE(sent(referrer, CM_SUPPORTER_SET));
  EXPECT_EQ(referrer->input, "AB12");

  answer(INPUTEMAIL, "me@example.com");
  std::shared_ptr<Request_Account_Email_Register> address;
  ASSERT_TRUE(sent(address, CM_ACCOUNT_EMAIL_REGISTER));
  // An address goes out as typed, unlike the referrer's code, which is put into capitals.
  EXPECT_EQ(address->strEmail, "me@example.com");

  // The name and the chat line come from here; the question adds only the typed reason, which
  // becomes strMsg.
  OtherPlayer{.nickname = "Bori", .said = "What he said"}.Report();
  answer(INPUTREPORT, "rude");
  std::shared_ptr<Request_User_Report> report;
  ASSERT_TRUE(sent(report, CM_MANAGE_COMPLAINT));
  EXPECT_THAT((std::array{report->strUsername, report->strMsg, report->strChat}),
              ElementsAre("Bori", "rude", "What he said"));
}

TEST_F(CommonPopups, APriceShowsWhatItIsPaidWith) {
  const std::string price = cost + "/Frame/ConfirmButton/LabelCost",
                    icon = cost + "/Frame/ConfirmButton/SpriteIcn";
  AskPrice(CostType::CASH, 0);
  EXPECT_EQ(TextAt(price), GameOption::GetNationCashCode() + "1,234,567");
  EXPECT_FALSE(IsShown(icon));
  AskPrice(CostType::MATERIALITEM, 1);
  EXPECT_FALSE(IsShown(icon));
  AskPrice(CostType::WEALTH, 50000001, 10);
  EXPECT_EQ(TextAt(price), "1,234,567");
  EXPECT_TRUE(IsShown(icon));
  ExpectGoodLooks(cost);
  Tap(cost + "/Frame/ConfirmButton");
  // 48 steps of 0.25 make 12 seconds, more than the 10 of the countdown. A timer that outlived the
  // tap would add "left" to the answers.
  Frame(48, 0.25);
  EXPECT_THAT(Answers(), ElementsAre("paid"));
}

TEST_F(CommonPopups, TooltipsFadeButTheManualOneStays) {
  CM::CreateEventOpenTooltip_Manual("Reconnecting");
  Wait(4);
  EXPECT_EQ(TextAt("UI_Tooltip"), "Reconnecting");
  // An ordinary tooltip takes the place of the manual one, which doesn't come back when the
  // ordinary one has faded.
  CM::CreateEventOpenTooltip("First");
  Wait(2);
  CM::CreateEventOpenTooltip("Second");
  // Second has been up for 2 seconds and First would be 4 seconds old, past its end. The timer of
  // the first must not hide the second.
  Wait(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), "Second");
  Wait(1);
  EXPECT_FALSE(IsShown("UI_Tooltip"));
  CM::CreateEventOpenTooltip("A long line stays for as long as it takes to read all its many words.");
  // A short text is gone after 3 seconds, while this one is still up then and gone by 4.5.
  Wait(3);
  EXPECT_TRUE(IsShown("UI_Tooltip"));
  Wait(1.5);
  EXPECT_FALSE(IsShown("UI_Tooltip"));

  CM::CreateEventOpenTooltip_Purple("Short", 0.1f);
  Wait(1.5);
  EXPECT_FALSE(IsShown("UI_Tooltip_Purple"));
  // Without a duration the purple tooltip is still there after 1.5 seconds, when the one given 0.1
  // has gone.
  CM::CreateEventOpenTooltip_Purple("As usual");
  Wait(1.5);
  EXPECT_EQ(TextAt("UI_Tooltip_Purple"), "As usual");
}

TEST_F(CommonPopups, TheSecondOfTwoTooltipsReplacesTheFirst) {
  for (const auto text : {"First", "Second"}) CM::CreateEventOpenTooltip(text);
  Wait(0.3);
  EXPECT_EQ(TextAt("UI_Tooltip"), "Second");
}

TEST_F(CommonPopups, TheUnlockBannerHandsItsTextOnAfterEightSeconds) {
  EventManager::instance()
      .CreateEventObject(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenUnLock, hub.Object())
      .SetEventFunc(EventOwner<CommonEvent>(), 0, [this](EventParam& param) {
        answers.push_back(dynamic_cast<EventParamUnLock&>(param).unlock);
      });
  CM::CreateEventOpenUnLock("Arena");
  // A banner is already up, so this one is dropped and not queued: only "Arena" reaches the
  // listener.
  CM::CreateEventOpenUnLock("Dropped");
  // 7.8 and 8.2 seconds lie on either side of the limit of eight.
  Wait(7.8);
  EXPECT_EQ(TextAt("UI_Popup_UnlockPush"), "Arena");
  Wait(0.4);
  EXPECT_FALSE(IsShown("UI_Popup_UnlockPush"));
  EXPECT_THAT(Answers(), ElementsAre("Arena"));
  EXPECT_TRUE(AlarmMessageManager::instance().isShowingUnlocked);
}

TEST_F(CommonPopups, OnlyDevelopersSeeTheLog) {
  CM::CreateEventOpenLog("Unseen");
  Frame();
  EXPECT_FALSE(IsShown("UI_CommonLog"));
  hasDeveloperTools = true;
  for (int line = 0; line < 101; ++line) CM::CreateEventOpenLog("Line");
  Frame();
  // Reset before the ASSERT, which leaves the test at once when it fails and would skip a reset
  // further down.
  hasDeveloperTools = false;
  const auto& labels = FindInScene<UI_CommonLog>()->lst_scroll_item;
  ASSERT_EQ(labels.size(), 2);
  // The 101 lines need a second label, which hangs below the first by that one's height, cut to a
  // whole number.
  EXPECT_EQ(labels[1]->LocalPosition().y, -std::trunc(labels[0]->Get<Label>()->Height()));
}

TEST_F(CommonPopups, ANewNameNeedsItsTicket) {
  // Nothing here gives the player a ticket or a guild, so both requests end in a tooltip of their
  // own and no window opens.
  UI_Common::instance->OpenNameChangeUI(NameChangeType::CHARACTER);
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Change_Nick_Error"));
  Wait(1);
  UI_Common::instance->OpenNameChangeUI(NameChangeType::GUILD);
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_GuildNameChange_MasterError"));
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(CommonPopups, TheHostLendsWidgetsAndTakesTheEventsWithIt) {
  // The expected error has to be announced before the lookup that causes it. The lookup doesn't
  // return null but a label named LabelException, so callers can go on using the result.
  ExpectError("there is no widget Window/Nowhere");
  SceneObject& window = NewObject("Window");
  NewObject("Frame", window);
  EXPECT_EQ(NGUIContainer(window).GetNGUI<Label>("Nowhere")->Object().name, "LabelException");
  UI_Common::instance->Remove();
  Frame();
  CM::CreateEventOpenTooltip("Unheard");
  Frame();
  EXPECT_FALSE(IsShown("UI_Tooltip"));
}

TEST(UiStatus, KeepsThirtyTwoFlags) {
  UI_Status flags;
  // Flag 1 gives 2 and flag 31 gives 0x80000000, which together make 0x80000002. Flag 5 is cleared
  // again, and setting 32 leaves no bit behind.
  for (const int flag : {1, 31, 32, 5}) flags.SetStatus(flag, true);
  flags.SetStatus(5, false);
  EXPECT_EQ(static_cast<std::uint32_t>(flags.status), 0x80000002);
  EXPECT_TRUE(flags.GetStatus(33));
}
