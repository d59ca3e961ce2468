#pragma once
#include "practice/world/trade.h"

// Mail. Features use it to reward players who are offline, have no room in the bag, or should get their
// reward later.
namespace practice {

enum class PostBox : std::uint8_t { Rewards = 1, Purchases, Notes };

// `reason` is a row of the table Mail_Path, with title, text and icon. If one of these texts contains [n1],
// `message` is required.
struct Parcel {
  std::uint8_t reason;
  ItemAmount goods;
  std::string message{};
};
// Posts the parcels, and notifies the player once for all of them.
void PostParcels(WorldService& world, Player& player, const std::vector<Parcel>& parcels,
                 PostBox box = PostBox::Rewards);
// Posts one parcel for each of the items.
void MailItems(WorldService& world, Player& player, std::uint8_t reason, const std::vector<ItemAmount>& goods,
               PostBox box = PostBox::Rewards);
// Posts one parcel for each kind of item, with the sum of its counts. Posts nothing if all counts are 0.
void MailSums(WorldService& world, Player& player, std::uint8_t reason, const std::vector<ItemAmount>& goods);
// Posts goods for which the player has no room. Items that have a count join an earlier mail with the same
// item, so that a long hunt with a full bag doesn't fill the mailbox.
void MailForLackOfRoom(WorldService& world, Player& player, const std::vector<ItemAmount>& goods);
// Posts a note from a player. Returns false if the receiver's box is full. The caller has to take the
// crystals from the sender.
bool PostNote(WorldService& world, const Player& sender, Player& receiver, const std::string& text,
              std::uint64_t crystals = 0);
// Posts a note that nobody can answer: from the guild that a player had to leave, from a game master, or with
// other news of a guild. It arrives even if the box is full.
enum class Notice : std::uint8_t { LeftGuild = 21, GameMaster = 37, Guild = 38 };
void PostNotice(WorldService& world, Player& receiver, Notice reason, const std::string& sender,
                const std::string& text = "");
// Sends the icon for unread mail to a client that enters a scene.
void SendMailMark(WorldService& world, WorldClient& client);

} // namespace practice
