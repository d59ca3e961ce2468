/*
 * Plays the chat as a player does, with taps and typed text in a running town, against a practice
 * server whose received messages and bags the tests can read. Lines reach ChattingManager, which
 * queues them and sorts them into histories, and UI_Chatting shows these as rows, as a strip when
 * closed and as speech bubbles. Many steps take effect some frames later, so the tests wait with
 * InTime for a state or with Wait for a time before they look. The panel has to be open before its
 * parts can be tapped, and two lines sent in a row need PassDelay between them.
 */
#include <gmock/gmock.h>

#include "engine/base/unicode.h"
#include "engine/host/input.h"
#include "engine/host/store.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "entry/steps/create_dont_destroy.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/move_offers.h"
#include "features/chat/quick_messages.h"
#include "features/chat/ui_chatting.h"
#include "gear/bag/ui_char_management.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/client_network.h"
#include "player/account/user_info.h"
#include "player/store_key.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "protocol/field/travel.h"
#include "protocol/items/inventory.h"
#include "protocol/social/chat_notices.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/system_values.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/ui_character_rotate.h"
#include "world/windows/ui_speech_bubble.h"

using enum Chat_CM_Protocol;
using enum Chat_SM_Protocol;
using enum e_chatting_type;
using testing::HasSubstr;
using testing::Not;

namespace {

class Chat : public TownGame {
 protected:
  void SetUp() override {
    TownGame::SetUp();
    // Both waits let the lines about joining the channel arrive first. If they came during a test,
    // they would become the newest row and upset tests that count rows or tap the last one.
    ASSERT_TRUE(
        InTime([] { return !Newest(CHATTING_SYSTEM).empty() && Strip().find("채널") == Strip().npos; }));
    ASSERT_TRUE(InTime([] { return Strip().find("chat channel 1") != Strip().npos; }));
  }

  // The instance is looked up at each call, so a test that has the windows rebuilt gets the new
  // one here.
  static UI_Chatting& Front() { return *UI_Chatting::instance; }
  static ChattingManager& Lines() { return *ChattingManager::instance; }
  // The front of a history is its newest line. An empty history gives "", so a test can wait for a
  // first line or check that there is none.
  static std::string Newest(e_chatting_type tab) {
    const auto& lines = Lines().HistoryOf(tab).lines;
    return lines.empty() ? "" : lines.front()->m_message;
  }
  // Returns the text as it is read, without marks.
  static std::string Letters(const Label& label) {
    std::string read;
    std::u16string letters;
    // The layout has no letters for blanks, so "{0} {} [n]" comes back as "{0}{}[n]". Expected
    // texts have to be written without blanks.
    for (const auto& letter : label.Layout().letters) letters += static_cast<char16_t>(letter.code);
    return ToUtf8(letters);
  }
  // Gives "" if nothing is shown at the path, so that a comparison fails instead of the test
  // crashing.
  static std::string LettersAt(std::string_view path) {
    const auto object = FindShown(path);
    return object ? Letters(*object->Get<Label>()) : "";
  }
  static std::string Strip() { return TextAt("Panel_Text_Field/lb_text_field"); }

  // The tap is skipped if the chat is open already, so tests may call this at any time. The wait
  // gives the panel time to appear.
  static void Open() {
    if (!Front().IsOpenDetailChatting()) Tap("Btn_Group_SimpleChat");
    Wait(0.3);
  }
  static void Say(std::string_view text) {
    Open();
    Tap("Panel_Detail/Input_Field/Input");
    // A refused line can stay in the field, and typing would be added to it, so the field is
    // emptied first.
    FindShown("Panel_Detail/Input_Field/Input")->Get<InputField>()->SetText("");
    Type(text);
    Tap("Panel_Detail/Btn_Send");
  }
  static void TapNewest() {
    // Rows are numbered from the oldest line, histories from the newest. With 20 lines the newest
    // is row 19, but index 0 in the history.
    Tap(fmt::format("Scroll View/{}", Lines().HistoryOf(CHATTING_ALL).lines.size() - 1));
  }
  // Waits slightly longer than the pause that the tables demand between two lines. Without it the
  // next line is refused as too hasty.
  static void PassDelay() { Wait(SystemVariable(5020) + 0.1); }
  void RunCommand(std::string_view command) {
    // A failed assertion leaves just this helper, not the test that called it. The wait afterwards
    // lets the lines of the command arrive.
    ASSERT_TRUE(practice::RunDebugCommand(server.world, command));
    Wait(1.5);
  }
};

TEST_F(Chat, WhatIsTypedIsWhatAllRead) {
  auto other = Neighbour("Bori");
  const std::string wide(60 * 3, ' ');
  // What is typed must never act as markup or as a placeholder, so brackets and braces are read as
  // they were typed. The expected texts differ by the missing blanks and, in the last case, by one
  // asterisk for each of the seven letters of the masked word.
  const struct {
    std::string typed, read;
  } cases[] = {{"a[b", "a[b"},
               {"yes/no", "yes/no"},
               {"[FF0000]red[-]", "[FF0000]red[-]"},
               {"{0} {} [n]", "{0}{}[n]"},
               {"@Bori come here", "@Boricomehere"},
               {"[[##]", "[[##]"},
               {"한글 badword", "한글*******"}};
  for (const auto& [typed, read] : cases) {
    SCOPED_TRACE(typed);
    Say(typed);
    const auto heard = other->chat.Await<Receive_ChatChannel>(SM_CHAT_CHANNEL);
    EXPECT_EQ(heard.user_nickname, "Veteran");
    Wait(0.6);
    const auto row = fmt::format("Scroll View/{}/Group_MyChat/Group_Text/lb_chat_text",
                                 Lines().HistoryOf(CHATTING_ALL).lines.size() - 1);
    EXPECT_EQ(LettersAt(row), read);
    EXPECT_EQ(LettersAt("UI_SpeechBubble(Clone)/SpeechBubble/lb_text"), read);
    // The message goes back exactly as the neighbour received it, under his name. This shows that
    // a line from somebody else reads the same as the player's own after its way over the server.
    Receive_ChatChannel echo(SM_CHAT_CHANNEL);
    echo.user_nickname = "Bori";
    echo.chat_msg = heard.chat_msg;
    server.chat.SendTo(*Client().player, echo); // as the other player's client sends it
    // The strip checked below belongs to the closed chat. Say opens the panel again in the next
    // round.
    Back();
    Wait(0.6);
    EXPECT_THAT(LettersAt("Panel_Text_Field/lb_text_field"), HasSubstr("Bori:" + read));
    PassDelay();
  }
}

TEST_F(Chat, SixtyWideLettersFitEverywhere) {
  std::string wide;
  // 70 letters are typed, but 60 are kept. The sizes are in bytes, and this letter takes three in
  // UTF-8, so 180 are expected.
  for (int i = 0; i < 70; ++i) wide += "뷁";
  Say(wide);
  Wait(0.6);
  EXPECT_EQ(Newest(CHATTING_COMMON).size(), 60 * std::string("뷁").size());
  // The looks are checked twice, here with the open panel and below with the closed chat.
  ExpectGoodLooks("UI_Chatting");
  Back();
  Wait(0.6);
  ExpectGoodLooks("UI_Chatting");
}

TEST_F(Chat, HasteBlanksAndTabsWithoutCompanyAreRefused) {
  // The count is taken once for the whole test. Each refusal is compared with before + 1, so the
  // first "Hello" is the one line that may ever reach the server.
  const int before = server.chat.TimesReceived(CM_CHAT_CHANNEL);
  const auto expectRefusal = [&](std::string_view key) {
    Frame(2);
    EXPECT_EQ(TextAt("UI_Tooltip"), Text(key));
    EXPECT_EQ(server.chat.TimesReceived(CM_CHAT_CHANNEL), before + 1);
  };
  Say("Hello");
  Say("Hello again");
  expectRefusal("IDS_Chatting_Delay_Msg");
  EXPECT_EQ(TextAt("Panel_Detail/Input_Field/Input"), "Hello again"); // the text stays, for another try
  // With the delay over, the next refusal must come from the blanks and not from haste.
  PassDelay();
  Say("   ");
  expectRefusal("IDS_System_Chat_Notice_011");
  // Without a party or guild these tabs can't even be opened: the tap is refused and the tab stays
  // at CHATTING_ALL.
  for (const auto& [tab, refusal] : {std::pair("Tab_Party", "IDS_System_Chat_Notice_005"),
                                     std::pair("Tab_Guild", "IDS_System_Chat_Notice_006")}) {
    Tap(fmt::format("Group_Tab/{}", tab));
    expectRefusal(refusal);
    EXPECT_EQ(Front().curTab, CHATTING_ALL);
  }
  // These tabs do open, but nothing can be said in them, so here the refusal comes when the line
  // is sent. The whisper tab refuses because no partner is chosen.
  for (const auto& [tab, refusal] : {std::pair("Tab_System", "IDS_System_Chat_Notice_014"),
                                     std::pair("Tab_BlackList", "IDS_System_Chat_Blacklist"),
                                     std::pair("Tab_Whisper", "IDS_System_Chat_Notice_015")}) {
    Tap(fmt::format("Group_Tab/{}", tab));
    Say("Hello");
    expectRefusal(refusal);
    EXPECT_NE(TextAt("Panel_Detail/Input_Field/Input"), "Hello"); // the hint is shown again
  }
}

TEST_F(Chat, FollowsTheNewestLineHoweverManyCome) {
  const auto hear = [](int lines) {
    for (int i = 0; i < lines; ++i)
      Lines().RegisterQueueChatMessage(std::make_shared<ChatMessage>(
          ChatMessage{.m_user_nick = "Aru", .m_chat_type = CHATTING_COMMON, .m_message = "Hello"}));
    Wait(3);
  };
  // The row is worked out again at each call, so it is the newest one at that moment, also after
  // more lines have come.
  const auto seesNewest = [] {
    return IsShown(fmt::format("Scroll View/{}", Lines().HistoryOf(CHATTING_ALL).lines.size() - 1));
  };
  hear(20);
  Open();
  Wait(1);
  hear(8);
  EXPECT_TRUE(seesNewest());
  // A finger resting on the list keeps it from scrolling. The eight lines that come meanwhile stay
  // out of sight until the finger is lifted.
  Press(fmt::format("Scroll View/{}", Lines().HistoryOf(CHATTING_ALL).lines.size() - 1));
  hear(8);
  EXPECT_FALSE(seesNewest());
  Release();
  Wait(3);
  EXPECT_TRUE(seesNewest());
}

TEST_F(Chat, OldLinesStandStillForTheReaderAlsoIfTheListIsFull) {
  int said = 0;
  const auto hear = [&said](int lines) {
    for (int i = 0; i < lines; ++i)
      Lines().RegisterQueueChatMessage(
          std::make_shared<ChatMessage>(ChatMessage{.m_user_nick = "Aru",
                                                    .m_chat_type = CHATTING_COMMON,
                                                    .m_message = fmt::format("Line {}", ++said)}));
    Wait(5);
  };
  hear(150);
  Open();
  Wait(2);
  const auto list = FindShown("Panel_Detail/Scroll View");
  for (int i = 0; i < 3; ++i) { // the scroll view only knows the rows that exist
    list->Get<ScrollView>()->SetFraction({0, 0});
    Frame(3);
  }
  // Heights are stored by text and not by row, because a row can show another line once older ones
  // are dropped. The search for "Line " leaves out labels such as names.
  const auto heights = [&list] {
    std::map<std::string, float> found;
    for (const auto& label : list->GetAllBelow<Label>()) {
      if (label->Text().find("Line ") != std::string::npos)
        found[label->Text()] = label->Object().Position().y;
    }
    return found;
  };
  const auto before = heights();
  // With nothing found, the loop below would check nothing and the test would pass for no reason.
  ASSERT_FALSE(before.empty());
  hear(7);
  const auto after = heights();
  // Each line that was in the list before the seven new ones must still be there, at the same
  // height.
  for (const auto& [text, height] : before) {
    ASSERT_TRUE(after.contains(text)) << text;
    EXPECT_NEAR(after.at(text), height, 0.001f) << text;
  }
}

TEST_F(Chat, AWhisperOpensFromTheMenuAndStaysBetweenTheTwo) {
  auto other = Neighbour("Bori");
  Request_ChatChannel line(CM_CHAT_CHANNEL);
  line.chat_message = "Who hunts?";
  other->chat.Send(line);
  Open();
  // The row can't be tapped before the line has come, and the short wait after it lets the list
  // settle.
  ASSERT_TRUE(InTime([] { return Newest(CHATTING_COMMON) == "Who hunts?"; }));
  Wait(0.6);
  TapNewest();
  Tap("Group_UserMenu/Btn_Whisper");
  ASSERT_TRUE(InTime([] { return Front().selectUserData.has_value(); }));
  EXPECT_EQ(TextAt("Tab_Whisper/LB_text"), "Bori");
  EXPECT_FALSE(IsShown("Group_UserMenu"));
  // The mode is set directly, without the menu. A chosen partner must outweigh it, or the whisper
  // would be called out to everyone.
  Front().megaPhoneMode = UI_Chatting::MEGAPHONEMODE::SPECIAL_MEGAPHONE;
  Say("I do"); // nobody else receives this
  EXPECT_EQ(other->chat.Await<Receive_ChatWhisper>(SM_CHAT_WHISPER).chat_msg, "I do");
  // The player's own line is the first of the conversation, and the answer below makes it two.
  EXPECT_EQ(Lines().ConversationWith("Bori").lines.size(), 1);

  Request_ChatWhisper answer(CM_CHAT_WHISPER);
  answer.receiver_user_nickname = "Veteran";
  answer.chat_message = "Then come";
  other->chat.Send(answer);
  ASSERT_TRUE(InTime([] { return Lines().ConversationWith("Bori").lines.size() == 2; }));
  Tap("Group_Tab/Tab_Whisper");
  EXPECT_EQ(TextAt("Scroll View_Whisper/0/lb_chat_name"), "Bori");
  Receive_ChatCharacterInfo late(SM_CHAT_CHARACTER_INFO); // the card is closed already
  late.user_nickname = "Bori";
  // Information about a player can arrive after his card was closed. It must not open the card
  // again.
  server.chat.SendTo(*Client().player, late);
  Frame(5);
  EXPECT_FALSE(IsShown("UI_Popup_UserInfo/Frame"));
  Tap("Scroll View_Whisper/0");
  EXPECT_EQ(Front().selectUserData->user_nick, "Bori");
  // The partner stays chosen while he is blocked, so the refusal has to come when the line is
  // sent. He is unblocked afterwards because the steps below go on with him.
  Lines().SetBlackList("Bori", 1);
  Wait(5);
  Say("Are you there?");
  Frame(3);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_System_Chat_Whisper_Blocked", "Bori"));
  Lines().RemoveBlackList("Bori");

  // Quick words are sent to the chosen partner, but only as long as he is chosen.
  Tap("Panel_Detail/Btn_Close");
  // Closing keeps the whisper tab as long as a partner is chosen. Closing from the system tab
  // leads back to CHATTING_ALL instead.
  EXPECT_EQ(Front().curTab, CHATTING_WHISPER);
  Open();
  Tap("Group_Tab/Tab_System");
  Tap("Panel_Detail/Btn_Close");
  EXPECT_EQ(Front().curTab, CHATTING_ALL);
}

TEST_F(Chat, WhatIsTypedForOnePartnerReachesNobodyElse) {
  constexpr std::string_view input = "Panel_Detail/Input_Field/Input";
  // Returns what is left in the field after the tap. Anything but "" could later be sent to the
  // wrong people.
  const auto typeAndTap = [&](std::string_view button) {
    Tap(input);
    Type("A secret");
    Tap(button);
    return FindShown(input)->Get<InputField>()->Text();
  };
  Open();
  // The partner is set directly, as if his whisper information had just come, so no second player
  // is needed.
  Front().CompleteWhisperInfo({.user_nick = "Bori"});
  EXPECT_EQ(typeAndTap("Group_Tab/Tab_Whisper"), "") << "back to the list of partners";
  Front().CompleteWhisperInfo({.user_nick = "Bori"});
  EXPECT_EQ(typeAndTap("Group_Tab/Tab_System"), "");

  // At this level whispering is refused as soon as a partner is chosen. If the player types and
  // sends all the same, the text must not stay behind.
  UserInfo::instance().SetLevel(29);
  Front().CompleteWhisperInfo({.user_nick = "Bori"});
  Frame(2);
  const std::string refusal = CommonMethod::GetLocalTextPacketError("ERR_CHAT_WHISPER_IAP_NOTEXIST");
  EXPECT_EQ(TextAt("UI_Tooltip"), refusal) << "before he types";
  EXPECT_EQ(typeAndTap("Panel_Detail/Btn_Send"), "");
}

TEST_F(Chat, AFingerTurnsAPartnerOnHisCard) {
  Open();
  Front().OpenUserInfo({.user_nick = "Bori", .character_type = static_cast<std::int32_t>(E_CHARACTER::BOW)});
  Frame(3);
  const SceneObject& figure = FindAllInScene<UI_CharacterRotate>().front()->Object();
  // This is a copy, so it keeps the old rotation while the figure turns.
  const Quat before = figure.Rotation();
  const Vec2 him = FindShown("Panel_UserInfo/Frame")->Get<TouchArea>()->OnScreen();
  PostInput(TouchEvent{0, TouchPhase::Began, him});
  Frame(15);
  PostInput(TouchEvent{0, TouchPhase::Moved, him + Vec2(100, 0)});
  Frame(2);
  PostInput(TouchEvent{0, TouchPhase::Ended, him + Vec2(100, 0)});
  // The inverse of the old rotation times the new one is the turn between them. Its angle is in
  // radians, so 0.1 is a little under 6 degrees; the direction isn't checked.
  EXPECT_GT(glm::angle(glm::inverse(before) * figure.Rotation()), 0.1f);
}

TEST_F(Chat, TheMenuActsOnWhomItWasOpenedFor) {
  auto other = Neighbour("Bori");
  Request_ChatChannel line(CM_CHAT_CHANNEL);
  line.chat_message = "Rude words";
  other->chat.Send(line);
  Open();
  ASSERT_TRUE(InTime([] { return Newest(CHATTING_COMMON) == "Rude words"; }));
  Wait(0.6);
  TapNewest();
  RunCommand("chat-items"); // new lines below the open menu can't be tapped, so they change nothing
  Tap("Group_UserMenu/Btn_Block");
  // The block takes effect once the server has answered, so the next rude line must not be sent
  // before that.
  ASSERT_TRUE(InTime([] { return Lines().CheckBlackList("Bori"); }));
  line.chat_message = "More of them";
  other->chat.Send(line);
  // That a line doesn't come can't be waited for, so the test gives it ample time. The new text
  // differs from the old one, so its arrival would show.
  Wait(1.5);
  EXPECT_EQ(Newest(CHATTING_COMMON), "Rude words");

  Tap("Group_Tab/Tab_BlackList");
  EXPECT_EQ(TextAt("Scroll View_Block/0/lb_chat_name"), "Bori");
  Tap("Scroll View_Block/0/Btn_Unblock");
  ASSERT_TRUE(InTime([] { return Lines().GetBlackListCount() == 0; }));
  Frame(2);
  EXPECT_FALSE(IsShown("Scroll View_Block/0"));
  // The same line that was withheld before is heard now, which shows that the unblocking took
  // effect.
  other->chat.Send(line);
  EXPECT_TRUE(InTime([] { return Newest(CHATTING_COMMON) == "More of them"; }));
}

TEST_F(Chat, ATapMeansTheLineThatWasTouchedAlsoWhenAFullListMovesOn) {
  const auto hear = [](int speaker) {
    Lines().RegisterQueueChatMessage(std::make_shared<ChatMessage>(ChatMessage{
        .m_user_nick = fmt::format("Aru{}", speaker), .m_chat_type = CHATTING_COMMON, .m_message = "Hello"}));
  };
  // Taking the limit from the manager keeps the test right if it changes. Speakers are numbered
  // from 1, so in the full list row most - 1 shows the speaker with the number most.
  const int most = static_cast<int>(Lines().GetMaxCountChattingMessage(CHATTING_ALL));
  const auto touched = Neighbour(fmt::format("Aru{}", most)); // only players who exist can be blocked
  for (int i = 1; i <= most; ++i) hear(i);
  // Moves the lines on at once instead of waiting for the game to do it over many frames.
  while (Lines().UpdateQueueChatMessage()) {
  }
  Open();
  Wait(1);
  Press(fmt::format("Scroll View/{}", most - 1));
  // The full list drops its oldest line, so under the finger row most - 1 now belongs to speaker
  // most + 1. The menu must still block speaker most, whose line was touched.
  hear(most + 1);
  Wait(0.6);
  Release();
  Tap("Group_UserMenu/Btn_Block");
  EXPECT_TRUE(InTime([&] { return Lines().CheckBlackList(fmt::format("Aru{}", most)); }));

  const auto whisper = [](const std::string& speaker) {
    Lines().RegisterQueueChatMessage(std::make_shared<ChatMessage>(
        ChatMessage{.m_user_nick = speaker, .m_chat_type = CHATTING_WHISPER, .m_message = "Hello"}));
    ASSERT_TRUE(InTime([&] { return Lines().ConversationWith(speaker).lines.size() == 1; }));
    Frame(2);
  };
  whisper("Bori");
  Tap("Group_Tab/Tab_Whisper");
  Press("Scroll View_Whisper/0");
  // The newest partner goes to the top: Cora takes row 0, and Bori moves to row 1 while the finger
  // is still down.
  whisper("Cora");
  EXPECT_EQ(TextAt("Scroll View_Whisper/0/lb_chat_name"), "Cora");
  Release(); // the row that was touched shows another player now
  // The tab keeps its plain title, so the release chose neither of the two.
  EXPECT_EQ(TextAt("Tab_Whisper/LB_text"), "Whisper");
  Tap("Scroll View_Whisper/1");
  EXPECT_EQ(TextAt("Tab_Whisper/LB_text"), "Bori");
}

TEST_F(Chat, AllNewsReadWellAndLeadWhereTheyPoint) {
  const std::pair<std::string_view, std::size_t> cases[] = {
      {"chat-items", 8},   {"chat-guild", 5}, {"chat-war", 7},  {"chat-notices", 3},
      {"chat-auction", 1}, {"chat-raid", 1},  {"chat-boss", 1}, {"chat-boss-soon", 1}};
  for (const auto& [command, count] : cases) {
    SCOPED_TRACE(command);
    Lines().ClearList(CHATTING_ALL);
    ASSERT_TRUE(practice::RunDebugCommand(server.world, command));
    // Waiting for at least the expected number and comparing exactly after a pause also catches a
    // command that brings too many lines.
    ASSERT_TRUE(InTime([&] { return Lines().HistoryOf(CHATTING_ALL).lines.size() >= count; }));
    Wait(0.6);
    EXPECT_EQ(Lines().HistoryOf(CHATTING_ALL).lines.size(), count);
    for (const auto& line : Lines().GetLastMessage(CHATTING_ALL, count)) {
      EXPECT_THAT(line->m_message, Not(testing::IsEmpty())) << NameOf(line->m_system_msg_type);
      EXPECT_THAT(line->m_message, Not(HasSubstr("[n"))) << NameOf(line->m_system_msg_type);
    }
  }
}

TEST_F(Chat, ABanLastsUntilItsEndHoweverOftenItIsTold) {
  Open();
  RunCommand("chat-ban");
  Wait(2);
  // The second notice replaces the first one. The end of the first must not lift the ban early,
  // and the two must not add up, since it has to be over after the wait below.
  RunCommand("chat-ban"); // the ban now ends in five seconds
  Say("Hello");
  EXPECT_THAT(TextAt("UI_Tooltip"), HasSubstr(Text("IDS_System_Chat_Notice_013")));
  // While the ban lasts, the empty field shows the reason in place of its usual hint, which
  // returns below.
  EXPECT_THAT(TextAt("Panel_Detail/Input_Field/Input"), HasSubstr(Text("IDS_System_Chat_Notice_013")));
  Wait(5);
  EXPECT_EQ(TextAt("Panel_Detail/Input_Field/Input"), Text("IDS_Chat_Input"));
  const int before = server.chat.TimesReceived(CM_CHAT_CHANNEL);
  Say("Hello");
  EXPECT_TRUE(InTime([&] { return server.chat.TimesReceived(CM_CHAT_CHANNEL) == before + 1; }));
}

TEST_F(Chat, ChannelsAreCountedFromOne) {
  Open();
  const struct {
    const char* typed;
    const char* refusal;
    // The third value is the hint of the empty field, which names the current channel. Both
    // refused numbers must leave it at "Channel 3".
    const char* shown;
  } cases[] = {{"3", "", "Channel 3"},
               {"0", "IDS_System_Chat_Notice_012", "Channel 3"},
               {"999", "", "Channel 3"}}; // which the server refuses
  for (const auto& [typed, refusal, shown] : cases) {
    SCOPED_TRACE(typed);
    const auto input = FindShown("Input_Channel")->Get<InputField>();
    input->SetText("");
    Tap("Input_Channel");
    Type(typed);
    Tap("Btn_Channel");
    Wait(0.5);
    if (*refusal) EXPECT_EQ(TextAt("UI_Tooltip"), Text(refusal));
    // The hint can be read only once the typed number is gone.
    input->SetText("");
    EXPECT_EQ(TextAt("Input_Channel"), shown);
  }
  // The number 999 is refused by the server and not by the window, so its message is checked here,
  // after the last round.
  EXPECT_EQ(TextAt("UI_Tooltip"), CommonMethod::GetLocalTextPacketError("ERR_CHAT_CHANNEL_ENTER_FAIL"));
}

TEST_F(Chat, AMegaphoneCostsOneAndIsForOneLine) {
  Open();
  const auto choose = [](std::string_view kind) {
    Tap("Btn_MegaPhone");
    Wait(0.4);
    Tap(fmt::format("MegaPhoneSelect/Frame/{}", kind));
    Wait(0.4);
  };
  // This is the server's own view of the bag, held by reference, so later reads show what the
  // server has taken.
  auto& stacks = Client().player->Leader().bag.stacks;
  constexpr std::uint32_t megaphone = 55100077;
  ASSERT_GT(stacks.at(megaphone).item_qty, 0);
  const auto before = stacks.at(megaphone).item_qty;
  // The same button opens the choice and closes it again.
  for (const bool isOpen : {true, false}) {
    Tap("Btn_MegaPhone");
    Wait(0.4);
    EXPECT_EQ(IsShown("MegaPhoneSelect"), isOpen);
  }
  Tap("Btn_MegaPhone");
  Tap("Group_CloseArea"); // closing the chat resets the choice
  Wait(0.5);
  EXPECT_FALSE(IsAnythingOpen());
  Open();
  choose("Special");
  EXPECT_EQ(TextAt("Btn_MegaPhone/lbl"), Text("IDS_WorldMegaphone_ChatName"));
  Say("Hear me!");
  // Once the line has come back, one megaphone is gone and the mode is reset, so the next line is
  // an ordinary one.
  ASSERT_TRUE(InTime([] { return Newest(CHATTING_MEGAPHONE) == "Hear me!"; }));
  EXPECT_EQ(stacks.at(megaphone).item_qty, before - 1);
  EXPECT_EQ(Front().megaPhoneMode, UI_Chatting::MEGAPHONEMODE::NONE);

  choose("Special");
  Tap("Panel_Detail/Btn_Close"); // closes the chat without using the megaphone
  EXPECT_EQ(Front().megaPhoneMode, UI_Chatting::MEGAPHONEMODE::NONE);
}

TEST_F(Chat, QuickWordsAreSaidByATapShownWhenHeldAndLast) {
  const int before = server.chat.TimesReceived(CM_CHAT_CHANNEL);
  Tap("Btn_messageCommend");
  EXPECT_FALSE(IsAnythingOpen()) << "the panel is no window";
  // Holding a row shows its full words in a bubble. Letting go after that must not count as a tap,
  // so the server has received nothing more.
  Press("Group_MessageCommend/Rows/1");
  Wait(0.6);
  EXPECT_EQ(TextAt("Rows/1/UI_SpeechBubble/SpeechBubble/lb_text"), Text("IDS_System_Chat_Default_001"));
  Release();
  Wait(0.2);
  EXPECT_EQ(server.chat.TimesReceived(CM_CHAT_CHANNEL), before);
  // There is no PassDelay between the two taps, and both lines still have to reach the server.
  for (int time = 1; time <= 2; ++time) {
    Tap("Group_MessageCommend/Rows/1");
    EXPECT_TRUE(InTime([&] { return server.chat.TimesReceived(CM_CHAT_CHANNEL) == before + time; }));
  }
  EXPECT_EQ(Newest(CHATTING_COMMON), Text("IDS_System_Chat_Default_001"));

  Tap("Group_MessageCommend/Other");
  const auto input = FindShown("Group_Edit_MessageCommend/Rows/2/Input")->Get<InputField>();
  for (int time = 0; time < 2; ++time) { // the second time, the text must stay the same
    Tap("Group_Edit_MessageCommend/Rows/2/Input");
    if (time == 0) input->SetText("");
    if (time == 0) Type("To [arms]!");
    Strike(Key::Return);
    EXPECT_EQ(input->Text(), "To [arms]!");
    // Rows are counted from 1 here, but LoadMessageCmd counts from 0, so row 2 is
    // LoadMessageCmd(1) and is stored under "chatEditCmd2".
    EXPECT_EQ(LoadMessageCmd(1), "To [arms]!");
  }
  // The bracket is stored escaped, so it is not taken for markup when the words are shown or sent.
  // Loading them for editing gives the plain text back, or each edit would escape them once more.
  EXPECT_EQ(Store().GetText(StoreKey("chatEditCmd2", KeyOwner::Account)), "To [[##]arms]!");
  Tap("Group_Edit_MessageCommend/Other");
  EXPECT_EQ(LettersAt("Group_MessageCommend/Rows/2/Label"), "To[arms]!");

  Tap("Group_MessageCommend/Other");
  // The text is set but not confirmed. Leaving the edit page has to save it too.
  FindShown("Group_Edit_MessageCommend/Rows/3/Input")->Get<InputField>()->SetText("Follow me!");
  Tap("Group_Edit_MessageCommend/Other"); // without pressing Return
  EXPECT_EQ(TextAt("Group_MessageCommend/Rows/3/Label"), "Follow me!");
  EXPECT_EQ(TextAt("Group_MessageCommend/Title"), "Quick words: Channel");

  constexpr std::int32_t guildWar = 6;
  // The quick words are still open here. As they don't count as a window, the offer must appear
  // all the same.
  ShowMovePopup(guildWar);
  Frame(3);
  EXPECT_TRUE(IsShown("UI_TitlePopup_OneButton")) << "the open panel swallows the offer";
}

TEST_F(Chat, ComesBackByItselfAndTheGameGoesOn) {
  // The connection is cut when the server is about to send a channel line. The neighbour's empty
  // request below serves just to bring that about.
  server.chat.Misbehave({practice::Fault::Kind::cut, "SM_CHAT_CHANNEL"});
  auto other = Neighbour("Bori");
  Request_ChatChannel line(CM_CHAT_CHANNEL);
  other->chat.Send(line);
  ASSERT_TRUE(InTime([] { return !ClientNetwork::Instance().Chat_IsConnect(); }));
  // The connection is gone by now, so the text must stay in the field and must not show up as
  // said.
  Say("Anybody?");
  EXPECT_EQ(TextAt("Panel_Detail/Input_Field/Input"), "Anybody?"); // a text that wasn't sent isn't shown
  EXPECT_EQ(Newest(CHATTING_COMMON), "");
  EXPECT_TRUE(InTime([] { return Newest(CHATTING_SYSTEM) == Text("IDS_Chat_ServerNotConnect"); }));
  // This line reports the return to channel 1. Sending earlier would fail again; now the kept text
  // goes out without being typed anew.
  ASSERT_TRUE(InTime([] { return Newest(CHATTING_SYSTEM) == Text("IDS_System_Chat_Notice_002", "1"); }));
  Tap("Panel_Detail/Btn_Send");
  EXPECT_EQ(Newest(CHATTING_COMMON), "Anybody?");
  EXPECT_TRUE(Hero());
}

TEST_F(Chat, StopsUnderWindowsAndWithTheAccount) {
  Open();
  UI_Chatting& chat = Front();
  chat.StopChat_UI();
  EXPECT_FALSE(IsShown("Panel_Detail") || IsShown("Panel_Simple") || IsWindowOpen());
  Receive_ChatChannel line(SM_CHAT_CHANNEL);
  line.user_nickname = "Veteran";
  line.chat_msg = "said long ago";
  // The line arrives while the chat is stopped. It is kept and shows up in the history after the
  // start, but gets no bubble.
  server.chat.SendTo(*Client().player, line);
  Wait(2);
  // Starting twice must do no harm.
  for (int times = 0; times < 2; ++times) chat.StartChat_UI(ActiveScene());
  Wait(0.1);
  EXPECT_TRUE(IsShown("Panel_Simple"));
  EXPECT_FALSE(IsShown("UI_SpeechBubble(Clone)/SpeechBubble")); // too late for a speech bubble
  EXPECT_TRUE(InTime([] { return Newest(CHATTING_COMMON) == "said long ago"; }));

  Open();
  Tap("Panel_Detail/Input_Field/Input");
  Type("Only between us");
  const auto input = FindShown("Panel_Detail/Input_Field/Input")->Get<InputField>();
  // Forget has to clear the history as well as the half-typed text, or the next account could read
  // or send it.
  chat.Forget();
  EXPECT_EQ(Newest(CHATTING_COMMON), "");
  EXPECT_EQ(input->Text(), "");
  EXPECT_FALSE(IsShown("Panel_Simple"));
  EXPECT_FALSE(ClientNetwork::Instance().Chat_IsConnect()); // messages for the old account are ignored
}

TEST_F(Chat, AFrontMadeAnewForAnotherLanguageHearsTheServers) {
  // A Ref becomes empty when its object is destroyed, so the checks below show that the old window
  // is gone and a new one has taken its place.
  const Ref<UI_CharManagement> bag = UI_CharManagement::instance;
  CreateDontDestroy::ReloadPrefabs();
  Frame(2);
  EXPECT_FALSE(bag);
  EXPECT_TRUE(UI_CharManagement::instance);
  // The new window has to be started before it shows anything, like the first one.
  Front().StartChat_UI(ActiveScene());
  Receive_ChatChannel line(SM_CHAT_CHANNEL);
  line.user_nickname = "Aru";
  line.chat_msg = "Hello";
  server.chat.SendTo(*Client().player, line);
  EXPECT_TRUE(InTime([] { return Newest(CHATTING_COMMON) == "Hello"; }));
  Open();
  // Gives a second greeting time to arrive, which would raise the count above 2.
  Wait(2);
  EXPECT_EQ(Lines().HistoryOf(CHATTING_GLOBAL_COMMON).lines.size(), 2); // the greeting comes only once
}

TEST_F(Chat, AllServersShareAPage) {
  Open();
  Tap("Panel_Detail/Btn_Other");
  Wait(0.5);
  Tap("Panel_Detail_global/Input_Field/Input");
  Type("Is [anybody] there?");
  Tap("Panel_Detail_global/Btn_Send");
  // The page already has the two lines of the greeting. The player's own line and the answer of
  // "Parrot" make four, with the answer at index 0 and the own line at 1.
  ASSERT_TRUE(InTime([] { return Lines().HistoryOf(CHATTING_GLOBAL_COMMON).lines.size() >= 4; }));
  const auto parrot = Lines().HistoryOf(CHATTING_GLOBAL_COMMON).lines.at(0);
  EXPECT_EQ(parrot->m_user_nick, "Parrot");
  EXPECT_EQ(parrot->serverName, "Desk");
  const auto own = Lines().HistoryOf(CHATTING_GLOBAL_COMMON).lines.at(1);
  EXPECT_EQ(own->serverName, "Birch");
  // The history keeps the text in its escaped form, so the brackets are compared as EscapeMarkup
  // writes them.
  EXPECT_EQ(own->m_message, EscapeMarkup("Is [anybody] there?"));
  Back();
  Wait(0.6);
  // Lines of the shared page stay out of the strip of the closed chat.
  EXPECT_THAT(Strip(), Not(HasSubstr("Parrot")));
}

TEST_F(Chat, ASharedPlaceIsReachedWithATicket) {
  auto other = Neighbour("Bori");
  Request_Position_Sharing share(WorldMap_CM_Protocol::CM_POSITION_SHARING);
  other->world.Send(share);
  Open();
  ASSERT_TRUE(InTime([] { return Lines().HistoryOf(CHATTING_COMMON).lines.size() > 0; }));
  // The shared place arrives as an ordinary line of the channel, with the name of the place in it.
  EXPECT_THAT(Newest(CHATTING_COMMON), HasSubstr("Blossom"));
  Wait(0.6);
  TapNewest();
  Frame(3);
  // Held by reference, so the wait below sees the amount change once the server has taken the
  // ticket for the journey.
  auto& tickets = Client().player->Leader().bag.stacks.at(57001001);
  const auto before = tickets.item_qty;
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  EXPECT_TRUE(InTime([&] { return tickets.item_qty == before - 1; }));
}

} // namespace
