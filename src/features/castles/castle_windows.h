#pragma once
#include "engine/scene/component.h"

struct Receive_CastleAuctionBasicInfo;
struct Receive_CastleInfo;
struct Receive_CastleWarApplicationBasicInfo;

// Bids for a castle.
// Not built yet.
class UI_CastleAuction : public Component {
 public:
  void Open(const Receive_CastleAuctionBasicInfo&) {}
};

// Applies for the war over a castle.
// Not built yet.
class UI_CastleApplication : public Component {
 public:
  void Open(const Receive_CastleWarApplicationBasicInfo&) {}
};

// A castle's hunting ground, on the world map.
// Not built yet.
class UI_Castle_HuntingGround : public Component {
 public:
  void Open(const Receive_CastleInfo&) {}
};
