#pragma once
#include <functional>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class Label;
class NumberPad;
struct CastleData;

// Asks how much guild gold is to be added to the guild's bid, or whether the bid is to move to another
// castle.
class CastleTender : public Component {
 public:
  // Limits for the amount that can be added.
  struct Bounds {
    std::int64_t least = 0, most = 0;
  };

  static void Describe(Kind<CastleTender>& kind);

  void Raise(Bounds bounds, std::uint64_t ownBid, std::function<void(std::int64_t)> bid);
  void Move(const CastleData& castle, std::function<void(std::int64_t)> bid);
  void Close() { backEntry.Close(); }

 private:
  void Open(bool isMove, std::function<void(std::int64_t)> bid);
  void OnClickTender() const { send(amount); }

  Ref<Label> guildGold, leastTitle, least, mostTitle, most, ownBid, input, castleName;
  Ref<SceneObject> ownBidRow, inputRow, castleRow, tip;
  Ref<NumberPad> pad;
  std::int64_t amount = 0;
  std::function<void(std::int64_t)> send;
  BackEntry backEntry;
};
