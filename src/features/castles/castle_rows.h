#pragma once
#include <functional>

#include "engine/scene/kind.h"
#include "features/castles/castle_data.h"

class Label;
class Sprite;

// Row for a castle. A tap requests the castle's details from the server.
class CastleAuctionItem : public Component {
 public:
  static void Describe(Kind<CastleAuctionItem>& kind);

  void Show(const CastleData& castle, std::function<void(std::int32_t castle)> choose);
  void ShowChosen(std::int32_t castle);
  // Shows the rank of the player's guild among the bidders, and the lowest possible bid.
  void ShowBid(const std::string& rank, std::int64_t least);
  void ShowMark(std::string_view textKey, bool shown); // `shown`: the player's guild is involved
  void OnClick() const { choose(id); }
  std::int32_t Castle() const { return id; } // nothing calls this

 private:
  std::int32_t id = 0;
  std::function<void(std::int32_t)> choose;
  Ref<Label> name, rankTitle, rank, leastTitle, least, mark;
  Ref<SceneObject> frame;
};

// Row for a guild: an applicant, a bidder, or the player's own.
class CastleGuildItem : public Component {
 public:
  static void Describe(Kind<CastleGuildItem>& kind);
  void Show(const CastleData::GuildInfo& guild);

 private:
  Ref<Sprite> icon;
  Ref<Label> name, level, money, rank;
};

// Shows a guild's flag. Hides the sprite if the tables lack the flag.
void ShowGuildMark(Ref<Sprite> icon, std::int32_t mark);
