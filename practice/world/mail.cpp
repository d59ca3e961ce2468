/*
 * Keeps each player's mail in a saved `Mailbox` and answers the client's requests to list, read,
 * receive, delete and write. New posts, from the game or from players, go through `Deliver`, which
 * gives them an id and a term. `Receive` hands out the gifts of the other boxes, while a note pays
 * its crystals when it is first read, or deleted unread. Functions get the box from `MailboxOf`,
 * which first deletes what has expired. Giving and trading can post new mail, so no iterator into
 * the box may be used after them.
 */
#include "practice/world/mail.h"

#include "engine/base/date.h"
#include "engine/base/log_line.h"
#include "engine/base/unicode.h"
#include "practice/chat_service.h"
#include "practice/names.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/events/events.h"
#include "protocol/hero/hero.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/text_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataMailPath> mailTable("Kestrix/Mail_Path");
const Table<TableDataLocalize> texts("Common/Localize_ch");
constexpr std::size_t pageSize = 20, mostNotes = 50;
constexpr std::size_t shownLength = 50, fullLength = 200; // UTF-16 units
constexpr std::uint8_t noteReason = 10;
constexpr int thankfulCrystals = 10; // from a bot, with its first friendly answer of a day
constexpr std::chrono::days keepingTime{30};

struct Post {
  void Layout(StateCodec& io) {
    io(info, sender, isListed, text);
    if (io.Reads() && text.empty()) text = info.wstrMessage; // from an older file
  }

  CSPACKET_POST_INFO info; // its text is only the beginning of `text`
  std::uint64_t sender = 0; // key of the player who wrote it; 0 for the game's own mail and in older files
  bool isListed = false; // true if the player has seen the mail's box since it was posted
  std::string text;
  bool IsIn(PostBox box) const { return info.nPostType == static_cast<std::uint8_t>(box); }
  ItemAmount Gift() const { return ItemAmount(info.nItemID, info.nItemValue); }
  // True for what can be handed over: a currency, or an item that the bag may hold.
  bool HasGift() const { return Purse::IsCurrency(Gift().id) || Bag::MayHold(Gift().id); }
  // Returns true for a note with crystals that the player hasn't read yet.
  bool HoldsCrystals() const { return IsIn(PostBox::Notes) && !info.nPostRead && info.nItemValue > 0; }
};

struct Mailbox {
  static constexpr std::string_view savedAs = "mail";
  void Layout(StateCodec& io) {
    io(posts, lastId);
    // Without a gift that can be handed over, such mail would be stuck: it can't be received, and
    // `DeleteMail` refuses everything but notes.
    std::erase_if(posts, [](const Post& post) { return !post.IsIn(PostBox::Notes) && !post.HasGift(); });
  }

  // Returns the end of `posts` for an unknown id, so callers must compare before they use it.
  auto Find(std::uint64_t id) {
    return std::ranges::find(posts, id, [](const Post& post) { return post.info.nPostIdx; });
  }
  std::uint32_t Count(PostBox box) const {
    return static_cast<std::uint32_t>(
        std::ranges::count_if(posts, [box](const Post& post) { return post.IsIn(box); }));
  }

  std::deque<Post> posts; // the player's mails, newest first
  // The last id given out. It is saved along with the posts, so the id of a deleted mail isn't
  // given to a new one.
  std::uint64_t lastId = 0;
};

struct ThankfulBots {
  static constexpr std::string_view savedAs = "thankful people";
  void Layout(StateCodec& io) { io(lastGift); }

  // Starts as the first day of 1970, so the first friendly answer of all brings a gift.
  std::chrono::local_days lastGift{};
};

// Returns true if the title or the text of the mail contains [n1], which the client replaces by the message.
bool HasPlaceForMessage(std::uint8_t reason) {
  const auto* mail = mailTable->GetData(reason);
  const auto hasPlace = [](const std::string& key) {
    const auto* row = texts->GetData(key);
    return row && row->text.find("[n1]") != std::string::npos;
  };
  return mail && (hasPlace(mail->Mail_title) || hasPlace(mail->Mail_sub));
}

// The term is a point in time in seconds: 30 days add 2,592,000 to the present one.
std::uint64_t NewTerm(const WorldService& world) {
  return world.SecondsSince1970() + static_cast<std::uint64_t>(std::chrono::seconds(keepingTime).count());
}

// Deletes expired mail. Purchases don't expire, and their window shows no term. Notes get a new term while
// they hold crystals: their sender has paid them, and nobody else could get them any more.
Mailbox& MailboxOf(const WorldService& world, Player& player) {
  Mailbox& mailbox = player.Of<Mailbox>();
  // There is no timer for this; mail expires when somebody next asks for the box. A post whose
  // term ends in this very second is still kept.
  std::erase_if(mailbox.posts, [&world](Post& post) {
    if (post.info.nExpireDateUnix >= world.SecondsSince1970() || post.IsIn(PostBox::Purchases)) return false;
    if (!post.HoldsCrystals()) return true;
    post.info.nExpireDateUnix = NewTerm(world);
    return false;
  });
  return mailbox;
}

// Ids start at 1, which matters because `Receive` takes an id of 0 to mean a whole box. The list
// gets only the first 50 units of the text, and `Read` sends the text in full.
void Deliver(WorldService& world, Player& player, Post post) {
  Mailbox& mailbox = MailboxOf(world, player);
  post.info.nPostIdx = ++mailbox.lastId;
  post.info.wstrMessage = Beginning(post.text, shownLength);
  post.info.nExpireDateUnix = NewTerm(world);
  mailbox.posts.push_front(std::move(post));
}

// A player who is offline or not yet in a place is told nothing here; the mail waits in his box.
void SendMailNotice(WorldService& world, Player& player) {
  if (WorldClient* client = world.ClientOf(player); client && client->place) SendMailMark(world, *client);
}

// Sets what all notes have in common, so the callers only fill in sender, reason, text and amount.
// The text is cut to 200 units before it is stored.
void DeliverNote(WorldService& world, Player& receiver, Post note) {
  note.info.nPostType = static_cast<std::uint8_t>(PostBox::Notes);
  note.text = Beginning(note.text, fullLength);
  note.info.nItemID = static_cast<std::uint32_t>(WealthType::Crystal);
  Deliver(world, receiver, std::move(note));
  SendMailNotice(world, receiver);
}

void ListMail(WorldService& world, WorldClient& client, const Request_Post_List& request) {
  Mailbox& mailbox = MailboxOf(world, *client.player);
  const Hero& reader = client.player->Leader();
  const PostBox asked{request.nPostType};
  Receive_Post_List page(SM_POST_LIST);
  std::size_t place = 0;
  for (Post& post : mailbox.posts) {
    post.isListed |= post.IsIn(asked); // also on later pages, because the list shows how many there are
    // `place` counts only posts of the box that was asked for, since the first test skips the
    // others. With 45 notes and a start of 20, places 0 to 19 are passed over and 20 to 39 are
    // listed. The loop still runs to the end, because every post of the box has to be marked as
    // listed.
    if (!post.IsIn(asked) || place++ < request.nStart || page.listPost.size() == pageSize) continue;
    // A copy, so the changes below are for this reader's list and leave the stored post alone.
    CSPACKET_POST_INFO& shown = page.listPost.emplace_back(post.info);
    shown.nItemID = reader.VariantOf(post.info.nItemID); // the piece for the reader's class
    shown.wstrSendernickName = PresentName(world.realm, post.sender, post.info.wstrSendernickName);
  }
  page.lstNewPost = {{request.nPostType, mailbox.Count(asked)}}; // the window shows the first number
  page.nExistReward = mailbox.Count(PostBox::Rewards) > 0;
  page.nExistPaid = mailbox.Count(PostBox::Purchases) > 0;
  // For notes an unread one counts, for the other boxes any post at all, since theirs disappear
  // once received.
  page.nExistMessage = std::ranges::any_of(
      mailbox.posts, [](const Post& post) { return post.IsIn(PostBox::Notes) && !post.info.nPostRead; });
  world.Send(client, page);
}

// Gives the crystals of a note that the player hasn't read yet. This may add new mail, which moves the
// others.
void GiveCrystals(WorldService& world, WorldClient& client, Post& note) {
  // The note is marked as read before anything is given, so a second request finds it read and
  // gives nothing. A note without crystals is marked too.
  if (std::exchange(note.info.nPostRead, 1) || note.info.nItemValue == 0) return;
  // If the crystals had to be mailed for want of room, the transfer isn't noted.
  const bool fits = Give(world, client, {note.Gift()}).mailed.empty();
  if (fits) NoteTransfer(client.player->Leader(), note.info.nItemValue);
}

// Sends the text of a note. When the player first reads it, he gets its crystals.
void Read(WorldService& world, WorldClient& client, const Request_Post_Read& request) {
  Mailbox& mailbox = MailboxOf(world, *client.player);
  const auto post = mailbox.Find(request.nPostIdx);
  if (post == mailbox.posts.end()) return world.Refuse(client, request, Refusal::NoSuchPost);
  Receive_Post_Read answer(SM_POST_READ);
  // The answer is filled before the crystals are given, because new mail would make `post`
  // invalid.
  answer.sInfo = {post->info.nPostIdx, post->text};
  if (post->IsIn(PostBox::Notes)) GiveCrystals(world, client, *post);
  world.Send(client, answer);
}

void Append(auto& list, const auto& more) {
  list.insert(list.end(), more.begin(), more.end());
}

// Gives the player one gift, or as many gifts of a box as fit into his bag.
void Receive(WorldService& world, WorldClient& client, const Request_Post_Receive& request) {
  Mailbox& mailbox = MailboxOf(world, *client.player);
  const Hero& hero = client.player->Leader();
  const int level = hero.Level();
  Receive_Post_Receive answer(SM_POST_RECEIVE);
  Refusal refusal = Refusal::NoSuchPost;
  // A gift can raise the level, which may add new mail meanwhile.
  auto posts = std::exchange(mailbox.posts, {});
  // The posts were moved out of the box, so mail that arrives during a trade goes into the empty
  // box and doesn't disturb this loop. A gift that can't be taken stays, and the loop goes on,
  // since a later one may still fit.
  std::erase_if(posts, [&](const Post& post) {
    const bool isAsked = request.post_id == 0 ? post.info.nPostType == request.post_box_type
                                              : post.info.nPostIdx == request.post_id;
    // Notes can't be received, even by id, as their crystals are paid on reading.
    if (!isAsked || post.IsIn(PostBox::Notes)) return false;
    const Bargain gift{.goods = {post.Gift()}};
    // Asked before the trade, while the bag is as the trade will find it. The reason is used only
    // if no gift at all could be taken; with no matching post it remains `NoSuchPost`.
    refusal = WhyNoTrade(hero, gift).value_or(refusal);
    const auto gains = Trade(world, client, gift);
    if (!gains) return false;
    answer.lstPostIdx.push_back(post.info.nPostIdx);
    Append(answer.lst_reward_info, gains->wealth);
    Append(answer.lst_equip_info, gains->pieces);
    Append(answer.lst_costs_info, gains->stacks);
    Append(answer.lst_skillbook_info, gains->books);
    return true;
  });
  // What is left goes behind the mail that came meanwhile, which keeps the newest first.
  Append(mailbox.posts, posts);
  if (answer.lstPostIdx.empty()) return world.Refuse(client, request, refusal);
  answer.level = hero.Level();
  answer.isLevelUp = hero.Level() > level;
  answer.bIsGachaTicket = request.post_id != 0; // makes the client show a single piece with all its values
  world.Send(client, answer);
}

void DeleteMail(WorldService& world, WorldClient& client, const Request_Post_Delete& request) {
  Mailbox& mailbox = MailboxOf(world, *client.player);
  const auto post = mailbox.Find(request.nPostIdx);
  if (post == mailbox.posts.end()) return world.Refuse(client, request, Refusal::NoSuchPost);
  // Mail with a gift can't be deleted.
  if (!post->IsIn(PostBox::Notes)) return world.Refuse(client, request, Refusal::NotNow);
  // Copied and erased first, because `GiveCrystals` may add mail and `post` would no longer be
  // valid. Deleting an unread note still pays its crystals.
  Post note = *post;
  mailbox.posts.erase(post);
  GiveCrystals(world, client, note);
  Receive_Post_Delete answer(SM_POST_DELETE);
  answer.nPostIdx = request.nPostIdx;
  world.Send(client, answer);
}

// Everything that could keep the note from arriving is checked before the trade, so the sender
// doesn't pay for a note that is then refused.
void Write(WorldService& world, WorldClient& client, const Request_Post_Send_Msg& request) {
  const auto& [nickname, text, crystals] = request.send_msg;
  const auto receiver = world.realm.FindPlayer(client.player->world, nickname);
  if (!receiver) return world.Refuse(client, request, Refusal::NoSuchPlayer);
  if (receiver == client.player) return world.Refuse(client, request, Refusal::Oneself);
  if (world.chat.HasBlocked(*receiver, *client.player))
    return world.Refuse(client, request, Refusal::CannotBeReached);
  if (MailboxOf(world, *receiver).Count(PostBox::Notes) >= mostNotes)
    return world.Refuse(client, request, Refusal::MailboxFull);
  if (!Trade(world, client, request, {.price = {ItemAmount(WealthType::Crystal, crystals)}})) return;
  // Converted to a signed number before the minus, as an unsigned one would wrap around to a huge
  // amount.
  NoteTransfer(client.player->Leader(), -static_cast<std::int64_t>(crystals));
  world.Send(client, Receive_Post_Send_Msg(SM_POST_SEND_MSG));
  // The result can be ignored, because the room in the receiver's box was checked above.
  if (receiver->hasClient) return void(PostNote(world, *client.player, *receiver, text, crystals));
  // A receiver without a client is a bot. The note isn't put in his box; instead he answers later
  // with a note of his own. The callback keeps the two players and not the client, which may have
  // left by then.
  AskPerson(world, [&world, sender = client.player, receiver](bool agrees) {
    if (!agrees) return void(PostNote(world, *receiver, *sender, world.realm.InItsTongue("I can't, sorry.")));
    // Only a friendly answer sets the day. The first one brings 10 crystals, and another on the
    // same day finds today's date and brings 0.
    const auto last = std::exchange(sender->Of<ThankfulBots>().lastGift, world.Today());
    const int crystals = last == world.Today() ? 0 : thankfulCrystals;
    const bool fits = PostNote(world, *receiver, *sender,
                               world.realm.InItsTongue("Thank you for your note. See you soon!"), crystals);
    // The day is already used up, so if the sender's box of notes is full, the crystals come as a
    // separate mail instead of being lost.
    if (!fits && crystals > 0) MailForLackOfRoom(world, *sender, {ItemAmount(WealthType::Crystal, crystals)});
  });
}

void PostGameMastersNote(WorldService& world, WorldClient& client) {
  PostNotice(world, *client.player, Notice::GameMaster, world.realm.InItsTongue("Game master"),
             world.realm.InItsTongue("The gates stay open tonight."));
}

// Goes through the three prizes in turn. `much-mail` thus posts 20 of each, 60 in all, which makes
// three full pages of the list.
template <int times>
void PostPrizes(WorldService& world, WorldClient& client) {
  constexpr std::uint8_t ofEvent = 9;
  const ItemAmount prizes[] = {ItemAmount(WealthType::Gold, 1000), ItemAmount(54001001, 5),
                               ItemAmount(11015001)};
  std::vector<ItemAmount> won;
  for (int i = 0; i < times; ++i) won.push_back(prizes[i % std::size(prizes)]);
  MailItems(world, *client.player, ofEvent, won);
}

const WorldFeature mail([](WorldService& world) {
  world.On(CM_POST_LIST, ListMail);
  world.On(CM_POST_READ, Read);
  world.On(CM_POST_RECEIVE, Receive);
  world.On(CM_POST_DELETE, DeleteMail);
  world.On(CM_POST_SEND_MSG, Write);
});
const DebugCommand onePost("mail", PostPrizes<1>);
const DebugCommand manyPosts("much-mail", PostPrizes<60>);
const DebugCommand gameMastersNote("game-masters-note", PostGameMastersNote);

} // namespace

void PostParcels(WorldService& world, Player& player, const std::vector<Parcel>& parcels, PostBox box) {
  for (const auto& [reason, gift, message] : parcels) {
    // Only logged: the mail is posted all the same, and the client has no message to put in the
    // place of [n1].
    if (message.empty() && HasPlaceForMessage(reason)) LogError("The mail {} needs a message", reason);
    Post post;
    post.text = message;
    post.info.nPostType = static_cast<std::uint8_t>(box);
    post.info.nPostTextIdx = reason;
    // Stored as the piece for the present leader. `ListMail` chooses again for whoever leads when
    // the list is read.
    post.info.nItemID = player.Leader().VariantOf(gift.id);
    post.info.nItemType = static_cast<std::uint16_t>(ProductTypeById(gift.id));
    post.info.nItemValue = static_cast<std::uint32_t>(gift.count);
    Deliver(world, player, std::move(post));
  }
  // Sent once after all parcels, so a batch of 60 makes one notice.
  SendMailNotice(world, player);
}

void MailItems(WorldService& world, Player& player, std::uint8_t reason, const std::vector<ItemAmount>& goods,
               PostBox box) {
  std::vector<Parcel> parcels;
  for (const ItemAmount& gift : goods) parcels.push_back({reason, gift});
  PostParcels(world, player, parcels, box);
}

// Adds up goods with the same id, so that each id comes as one mail: 100 gold, 0 crystals and 50
// gold become a single mail with 150 gold. If nothing but zeros is given, no mail is posted.
void MailSums(WorldService& world, Player& player, std::uint8_t reason,
              const std::vector<ItemAmount>& goods) {
  std::vector<ItemAmount> sums;
  for (const ItemAmount& gift : goods) {
    if (gift.count == 0) continue;
    const auto same = std::ranges::find(sums, gift.id, &ItemAmount::id);
    if (same == sums.end())
      sums.push_back(gift);
    else
      same->count += gift.count;
  }
  if (!sums.empty()) MailItems(world, player, reason, sums);
}

// Adds to an earlier mail of this kind where it can, so that a player with a full bag doesn't get
// a new mail for every find. Pieces that don't stack, and amounts that would exceed the largest
// stack, get mails of their own.
void MailForLackOfRoom(WorldService& world, Player& player, const std::vector<ItemAmount>& goods) {
  constexpr std::uint8_t noRoom = 30; // row of the table Mail_Path
  Mailbox& mailbox = MailboxOf(world, player);
  std::vector<ItemAmount> others;
  for (const ItemAmount& gift : goods) {
    const auto earlier = std::ranges::find_if(mailbox.posts, [&gift](const Post& post) {
      return post.info.nPostTextIdx == noRoom && post.IsIn(PostBox::Rewards) && post.Gift().id == gift.id &&
             post.Gift().count + gift.count <= Bag::largestStack;
    });
    if (Bag::IsStacked(gift.id) && earlier != mailbox.posts.end()) {
      earlier->info.nItemValue += static_cast<std::uint32_t>(gift.count);
      // The enlarged mail counts as new: it gets a full term, and the mark can show again although
      // the player has seen it before.
      earlier->info.nExpireDateUnix = NewTerm(world);
      earlier->isListed = false;
    } else {
      others.push_back(gift);
    }
  }
  if (!others.empty()) MailItems(world, player, noRoom, others);
}

// Returns false and posts nothing if the receiver already has 50 notes; what happens to the
// crystals is then up to the caller. The sender's key is stored beside his name so that the list
// can show his present name.
bool PostNote(WorldService& world, const Player& sender, Player& receiver, const std::string& text,
              std::uint64_t crystals) {
  if (MailboxOf(world, receiver).Count(PostBox::Notes) >= mostNotes) return false;
  Post note;
  note.info.wstrSendernickName = sender.nickname;
  note.sender = sender.key;
  note.info.nSenderCharType = sender.leader;
  note.info.nPostTextIdx = noteReason;
  note.text = text;
  note.info.nItemValue = static_cast<std::uint32_t>(crystals);
  DeliverNote(world, receiver, std::move(note));
  return true;
}

// Unlike `PostNote`, this has no limit, so a notice arrives even in a box that is full for
// players. No key is set, as the sender is only a name.
void PostNotice(WorldService& world, Player& receiver, Notice reason, const std::string& sender,
                const std::string& text) {
  Post note;
  note.info.wstrSendernickName = sender;
  note.info.nPostTextIdx = static_cast<std::uint8_t>(reason);
  note.text = text;
  DeliverNote(world, receiver, std::move(note));
}

// Sends nothing if there is no new mail. Opening a box in the list marks its posts as listed, so
// they no longer count here.
void SendMailMark(WorldService& world, WorldClient& client) {
  Receive_HeroNewPostExists mark(SM_HERO_NEW_POST_EXISTS);
  mark.bPostExists = std::ranges::any_of(MailboxOf(world, *client.player).posts, [](const Post& post) {
    return !post.isListed && !post.info.nPostRead;
  });
  if (mark.bPostExists) world.Send(client, mark);
}

} // namespace practice
