#pragma once
#include <functional>

#include "engine/scene/kind.h"
#include "features/castles/castle_data.h"

class Label;
class Sprite;

// A castle in the list of its windows. A tap on it asks the server for more.
class CastleAuctionItem : public Component {
 public:
  static void Describe(Kind<CastleAuctionItem>& kind);

  void Show(const CastleData& castle, std::function<void(std::int32_t castle)> choose);
  void ShowChosen(std::int32_t castle);
  // The rank is the player's guild's.
  void ShowBid(const std::string& rank, std::int64_t least);
  void ShowMark(std::string_view textKey, bool shown); // that the player's guild is involved
  void OnClick() const { choose(id); }
  std::int32_t Castle() const { return id; }

 private:
  std::int32_t id = 0;
  std::function<void(std::int32_t)> choose;
  Ref<Label> name, rankTitle, rank, leastTitle, least, mark;
  Ref<SceneObject> frame;
};

// A guild: an applicant, a bidder, or the player's own.
class CastleGuildItem : public Component {
 public:
  static void Describe(Kind<CastleGuildItem>& kind);
  void Show(const CastleData::GuildInfo& guild);

 private:
  Ref<Sprite> icon;
  Ref<Label> name, level, money, rank;
};

// The guild's flag; hidden when there is no such one.
void ShowGuildMark(Ref<Sprite> icon, std::int32_t mark);
