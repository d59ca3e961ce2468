/*
 * Tests the mailbox, the writing of notes and the texts of mails. Mails are put into the practice
 * server's boxes, and the client then lists, claims, reads and deletes them through the window or
 * its event methods. The counter above the list tells what the server still holds, which can be
 * more than the rows listed, because the list is loaded in pages of 20. Rewards are checked by the
 * change in gold or crystals. The last test needs no server and only compares the title and text
 * made from a mail's fields.
 */
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/scroll_view.h"
#include "features/mail/mail_texts.h"
#include "features/mail/ui_mail.h"
#include "features/mail/ui_mail_scroll_item.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records/mail_records.h"
#include "practice/world/debug_commands.h"
#include "practice/world/mail.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/popups/social_popups.h"

using enum WorldMap_SM_Protocol;

namespace {

constexpr std::string_view counter = "PanelMailBox/Frame/MessageCountValue",
                           firstRow = "Scroll View/MailScrollItem(Clone)";

// The mailbox against the practice server.
class Mailbox : public TownGame {
 public:
  // The constructor runs before SetUp, so the number is set before the game starts. The notes need
  // bots as senders and recipients.
  Mailbox() { server.world.botCount = 4; }

  static bool IsOpen() { return UI_Mail::instance->Object().Active(); }
  static void Open() {
    CommonMethod::CreateEventOpenMail();
    Frame(5);
    ASSERT_TRUE(IsOpen());
  }
  // Sends mails with 100 gold each, so the gold gained tells how many were claimed.
  void Post(int count, practice::PostBox box = practice::PostBox::Rewards) {
    constexpr std::uint8_t ofEvent = 9;
    for (int i = 0; i < count; ++i)
      MailItems(server.world, *Client().player, ofEvent, {practice::ItemAmount(WealthType::Gold, 100)}, box);
    Frame(2);
  }
  // Rows share one name, so the path leads to the first row.
  static std::string Of(std::string_view widget) { return std::string(firstRow) + "/" + std::string(widget); }
  // Fills in and sends a note. Whether it was accepted shows in the window, which closes only
  // then.
  static void Write(std::string_view nickname, std::string_view text) {
    Field("NickNameInput").SetText(nickname);
    Field("ContentInput").SetText(text);
    Tap("UI_SendMail/Frame/SendButton");
    Frame(3);
  }

  static InputField& Field(std::string_view name) {
    // The window for writing lies beside the mailbox, not in it, so the search starts at their
    // common parent.
    return *UI_Mail::instance->Object().Parent()->Find("UI_SendMail/Frame")->Find(name)->Get<InputField>();
  }
};

} // namespace

TEST_F(Mailbox, PaysWhatIsClaimedAndCountsWhatIsLeft) {
  Post(45);
  Open();
  ExpectGoodLooks("UI_Mail");
  EXPECT_EQ(TextAt(counter), "45/200");
  const std::int64_t gold = UserInfo::instance().GetGold();
  Tap(Of("AboutReward/ReceiveButton"));
  Frame(5);
  EXPECT_EQ(UserInfo::instance().GetGold(), gold + 100);
  EXPECT_EQ(TextAt(counter), "44/200");
  // The display of the received items lies on top and has to be skipped before the back key
  // reaches what is below it.
  Tap("DirectItemSlot/Btn_Skip");
  Frame(3);
  Back();

  // Mails beyond the first page are claimed, too, and mails that have arrived meanwhile aren't listed twice.
  UI_Mail::instance->EventScrollEnd();
  // A new mail between two loads shifts the pages, so a mail already listed could come again with
  // the next one.
  Post(1);
  UI_Mail::instance->EventScrollEnd();
  Frame(3);
  // The second call comes before the first is answered and must not pay anything twice.
  UI_Mail::instance->EventClickedReceiveAll();
  UI_Mail::instance->EventClickedReceiveAll();
  Frame(5);
  // 45 mails and the one that came later make 46, at 100 gold each.
  EXPECT_EQ(UserInfo::instance().GetGold(), gold + 4600);
  EXPECT_TRUE(IsShown("PanelMailBox/Frame/MailInfoLabel"));
  EXPECT_FALSE(IsShown("Tabs/img_RewardNotice"));
}

TEST_F(Mailbox, SaysWhySomeMailIsLeft) {
  // The bag has no room for the item, but gold needs none, so of 21 mails the 20 with gold can be
  // claimed.
  practice::RunDebugCommand(server.world, "full-bag");
  MailItems(server.world, *Client().player, 9, {practice::ItemAmount(11015001)});
  Post(20); // the first page, so the other mail isn't listed yet
  Open();
  UI_Mail::instance->EventClickedReceiveAll();
  Frame(5);
  EXPECT_EQ(TextAt(counter), "1/200");
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Mail_NoRoom"));
}

TEST_F(Mailbox, ListsTheRestOnceNoDragWouldDoIt) {
  Post(30);
  Open();
  constexpr int listed = 20;
  RES_PostEntity mail;
  // Claims the mails 30 down to 14, which are 17 of the 20 listed. Three rows are too few to be
  // dragged, so the list has to load the other ten by itself; the server still holds 13.
  for (mail.postIdx = 30; mail.postIdx > 30 - (listed - 3); --mail.postIdx) {
    UI_Mail::instance->EventClickedReceiveButton(mail);
    Frame(3);
  }
  EXPECT_EQ(TextAt(counter), "13/200");
  EXPECT_GT(UI_Mail::instance->Object().GetAllBelow<UI_MailScrollItem>().size(), 3);
  // The counter follows the server, even if mails disappear that were never listed.
  Post(1);
  // No mail has the number 99, so the counter must show the 13 left and the new one, not one less.
  UI_Mail::instance->RemovePosts(MailBoxType::REWARDBOX, std::array<std::uint64_t, 1>{99});
  Frame(3);
  EXPECT_EQ(TextAt(counter), "14/200");
}

TEST_F(Mailbox, ShowsTheTabThatWasTappedLast) {
  Post(1);
  Post(2, practice::PostBox::Purchases);
  Open();
  // Both tabs are tapped before either answer is there. The answer for the first tab must not
  // replace the purchases of the second.
  UI_Mail::instance->EventClickedTab(2);
  UI_Mail::instance->EventClickedTab(1);
  Frame(5);
  EXPECT_EQ(TextAt(counter), "2/400");
  // Purchases show no time that remains.
  EXPECT_EQ(TextAt(Of("LabelRemainedTime")), "");
  UI_Mail::instance->EventClickedReceiveAll(); // empties the box, although the player leaves the page
  UI_Mail::instance->EventClickedTab(0);
  Frame(5);
  // Claiming everything emptied the box of purchases only, so the reward is still there.
  EXPECT_EQ(TextAt(counter), "1/200");
  Tap("DirectItemSlot/Btn_Skip");
  Frame(3);
  Back();
  Back();
  EXPECT_FALSE(IsOpen() || ::IsOpen(Page::Mail));

  CommonMethod::CreateEventOpenMail(); // closed before the answer
  // The answer to the opening arrives after this and must not open the mailbox again.
  PostCommonEvent(CommonEvent::CloseMail);
  Frame(5);
  EXPECT_FALSE(IsOpen());
  Open();
  EXPECT_EQ(TextAt(counter), "1/200");
}

TEST_F(Mailbox, ANoteIsReadAnsweredAndRemoved) {
  const auto person = server.realm.bots.front();
  constexpr std::string_view text = "Come to the meadow (soon), there are wolves.";
  practice::PostNote(server.world, *person, *Client().player, std::string(text), 30);
  Open();
  Tap("Tabs/TabReceive");
  Frame(3);
  EXPECT_EQ(TextAt(counter), "1/50");
  // The row shows the first 20 characters, here up to the bracket, and then three dots.
  EXPECT_EQ(TextAt(Of("LabelContent")), "Come to the meadow (...");
  const std::int64_t crystals = UserInfo::instance().GetCrystal();
  Tap(Of("AboutReward/ReadButton"));
  Frame(3);
  Tap("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  Frame(3);
  // The 30 crystals are paid when the note is read, not by a separate claim.
  EXPECT_EQ(UserInfo::instance().GetCrystal(), crystals + 30);
  EXPECT_EQ(TextAt("PanelReadMail/Frame/Scroll View/LabelContent"), text);
  EXPECT_FALSE(IsShown("Tabs/img_ReceoveNotice"));
  ExpectGoodLooks("UI_Mail");

  Tap("PanelReadMail/Frame/ReplyButton");
  Frame(3);
  ExpectGoodLooks("UI_SendMail");
  // Three notes that aren't sent: to Veteran, without a text and to a name that nobody has. The
  // window stays open, so that the note can be corrected.
  Write("Veteran", "Hello");
  EXPECT_TRUE(IsShown("UI_SendMail"));
  Write(person->nickname, "");
  EXPECT_TRUE(IsShown("UI_SendMail"));
  Write("Nobody", "Hello");
  EXPECT_TRUE(IsShown("UI_SendMail"));
  Write(person->nickname, "Hello");
  // A note that is sent closes the answered one, too.
  EXPECT_FALSE(IsShown("UI_SendMail") || IsShown("PanelReadMail"));
  // Gives the bot time to write back.
  Wait(2);
  Tap("Tabs/TabReceive");
  Frame(3);
  EXPECT_EQ(TextAt(counter), "2/50"); // the bot has answered

  Tap(Of("AboutReward/ReadButton"));
  Frame(3);
  Tap("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK"); // the bot's note contains a few crystals
  Frame(3);
  // 30 from the first note and 10 from the answer.
  EXPECT_EQ(UserInfo::instance().GetCrystal(), crystals + 30 + 10);
  // In the reading panel the note goes at once, while deleting from the list asks first, which the
  // popup below confirms.
  Tap("PanelReadMail/Frame/DeleteButton");
  Frame(3);
  EXPECT_FALSE(IsShown("PanelReadMail"));
  EXPECT_EQ(TextAt(counter), "1/50");
  Tap(Of("AboutReward/DeleteButton"));
  Frame(3);
  Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  Frame(3);
  EXPECT_TRUE(IsShown("PanelMailBox/Frame/MailInfoLabel"));
}

TEST_F(Mailbox, CrystalsGoWithTheNoteOfWhoHasAnExchangeTicket) {
  // Without the ticket the steps below would fail for a reason of their own, so this is checked
  // first.
  ASSERT_GT(GameItem::instance->GetItemAmount_UniqueID(58001005), 0);
  CommonMethod::CreateEventOpenSendMail();
  Frame(3);
  // Enters an amount as a player would: the plus button puts in 100, and the typed digits have to
  // replace it, not follow it.
  const auto give = [](std::string_view amount) {
    Tap("Frame/SendGreenRubyButton");
    Frame(2);
    Tap("PopupSendWealth/Btn_Plus");
    EXPECT_EQ(Field("PopupSendWealth/WealthGroup/SendWealth/InputLabel").Text(), "100");
    Tap("PopupSendWealth/WealthGroup/SendWealth/InputLabel");
    Type(amount); // replaces the 100
    Frame(2);
    ExpectGoodLooks("UI_SendMail");
    Tap("PopupSendWealth/RightBtnGroup/Btn_Confirm");
    Frame(2);
  };
  const std::int64_t held = UserInfo::instance().GetCrystal();
  // Giving everything he has is allowed; the label shows the 5,000 with a separator.
  give(std::to_string(held));
  EXPECT_EQ(TextAt("LabelSendGreenRuby"), "5,000");
  give("30"); // the amount starts from 0 again
  Write(server.realm.bots.front()->nickname, "A gift");
  EXPECT_FALSE(IsShown("UI_SendMail"));
  // Only the second amount is sent. Had the first been kept, 5,030 would be due, more than he has.
  EXPECT_EQ(UserInfo::instance().GetCrystal(), held - 30);
}

TEST_F(Mailbox, ANoteOfManyLinesStaysOnItsSheet) {
  std::string lines;
  // 100 short lines make the note far taller than its sheet but not wide. Both the row in the list
  // and the opened note must hold it.
  for (int i = 0; i < 100; ++i) lines += "W\n";
  practice::PostNote(server.world, *server.realm.bots.front(), *Client().player, lines);
  Open();
  Tap("Tabs/TabReceive");
  Frame(3);
  ExpectGoodLooks("UI_Mail");
  Tap(Of("AboutReward/ReadButton"));
  Frame(3);
  ExpectGoodLooks("UI_Mail");
}

using MailTextsTest = WindowGame;

TEST_F(MailTextsTest, EveryKindSaysWhatItIsAbout) {
  // Joins the title and the text made for a mail. The reason picks the wording, the box is the
  // mail's type, and the sender and the item are the same throughout, so differences come from the
  // arguments.
  const auto textsOf = [](int reason, std::string message, int box = 1) {
    RES_PostEntity post;
    post.senderNick = "Aru";
    post.postType = static_cast<std::int16_t>(box);
    post.postTextIdx = static_cast<std::int16_t>(reason);
    post.message = std::move(message);
    post.itemType = 2;
    post.itemId = 54001001;
    const auto [title, text] = TextsOf(post);
    return title + ": " + text;
  };
  const std::string item = GameItem::GetItemName(ProductType::MaterialItem, 54001001);
  EXPECT_EQ(textsOf(1, ""), "일일 임무: 일일 임무 보상: " + item);
  // The message is the number in the key of the quest's title. If it is empty, as in the next
  // case, the title is left out together with its colon.
  EXPECT_EQ(textsOf(4, "14001"),
            "업적: " + CommonMethod::GetQuestLocalText("IDS_Quest_14001_Title") + ": 업적 보상: " + item);
  EXPECT_EQ(textsOf(4, ""), "업적: 업적 보상: " + item);
  // Here the message is itself the key of a text, and the name of the pass takes its place.
  EXPECT_EQ(textsOf(12, "IDS_Shop_Pass_3"), "패키지: 사냥꾼 패스: 상점에서 구매한 패키지입니다.");
  EXPECT_EQ(textsOf(35, "IDS_Shop_Pass_3"), "미션 패스: \"사냥꾼 패스\" 보상입니다.");
  // The message is the rank reached, which is put into the sentence.
  EXPECT_EQ(textsOf(99, "3"), "랭킹 이벤트: 레벨: 하루 순위 3위 보상입니다.");
  EXPECT_EQ(textsOf(21, "", 3), "길드: 길드에서 나왔습니다.");
  // Exactly 20 characters stay whole; with 21, as in the next case, the first 20 are followed by
  // dots.
  EXPECT_EQ(textsOf(10, "Twenty letters, just", 3), "Aru님의 쪽지: Twenty letters, just");
  EXPECT_EQ(textsOf(10, "Twenty-one letters it", 3), "Aru님의 쪽지: Twenty-one letters i...");
  // The title has one line, so the line break becomes a space.
  EXPECT_EQ(textsOf(10, "See\nyou ^^", 3), "Aru님의 쪽지: See you ^^");
  // An unknown reason still gives something readable: the sender and the message as it came.
  EXPECT_EQ(textsOf(200, "Unknown", 1), "Aru: Unknown");
}
