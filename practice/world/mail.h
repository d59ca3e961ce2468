#pragma once
#include "practice/world/trade.h"

// The post: how a feature pays whoever is away, has no room, or should find his reward later.
namespace practice {

enum class PostBox : std::uint8_t { Rewards = 1, Purchases, Notes };

// The reason is a row of the table Mail_Path: title, text and icon. Some texts leave a place for the message.
struct Parcel {
  std::uint8_t reason;
  Goods goods;
  std::string message{};
};
// The player is told once of them all.
void PostParcels(WorldService& world, Player& player, const std::vector<Parcel>& parcels,
                 PostBox box = PostBox::Rewards);
// One parcel for each of the goods.
void PostGoods(WorldService& world, Player& player, std::uint8_t reason, const std::vector<Goods>& goods,
               PostBox box = PostBox::Rewards);
// False when his box is full. The crystals are the sender's to pay.
bool PostNote(WorldService& world, const Player& sender, Player& receiver, const std::string& text,
              std::uint64_t crystals = 0);
// Posts a note that nobody can answer: from the guild that a player had to leave, or from a game master.
enum class Notice : std::uint8_t { LeftGuild = 21, GameMaster = 37 };
void PostNotice(WorldService& world, Player& receiver, Notice reason, const std::string& sender,
                const std::string& text = "");
// For a client that enters a scene.
void SendMailMark(WorldService& world, WorldGuest& guest);

} // namespace practice
