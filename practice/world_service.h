#pragma once
#include "practice/realm.h"
#include "practice/service.h"
#include "protocol/account/channels.h"

namespace practice {

enum class WorldStage { CheckIn, Inside };

struct WorldGuest : MessageGuest<WorldStage> {
  using MessageGuest::MessageGuest;

  std::uint64_t accountId = 0;
  std::shared_ptr<Player> player;
};

// The server of all worlds: checking in and out, and the player's heroes.
class WorldService : public MessageService<WorldGuest, GameProtocol> {
 public:
  explicit WorldService(Realm& realm);

 private:
  using Guest = WorldGuest;

  void Greet(Guest& guest) override;

  void CheckIn(Guest& guest, const Request_AccountCheckIn& request);
  void CheckOut(Guest& guest, const Request_AccountCheckOut& request);
  void TellTime(Guest& guest, const RequestServerGmtOffset& request);
  void ListHeroes(Guest& guest, const Request_CharacterList& request);
  void CreateHeroes(Guest& guest, const Request_Character_create& request);
  void ChooseHero(Guest& guest, const Request_Account_Character_Select& request);
  void ChangeHero(Guest& guest, const Request_Channel_Change& request);

  void SendAway(std::uint64_t accountId);
  void OfferHeroes(Guest& guest);
  void EnterTown(Guest& guest);

  Realm& realm;
  std::uint64_t openedAt; // seconds since 1970
};

} // namespace practice
