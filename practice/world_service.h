#pragma once
#include "practice/realm.h"
#include "practice/service.h"
#include "protocol/account/channels.h"

namespace practice {

enum class WorldStage { CheckIn, Inside };

struct WorldGuest : MessageGuest<WorldStage> {
  using MessageGuest::MessageGuest;

  bool IsPlaying() const { return player && player->hasChosen && !IsClosing(); }

  std::uint64_t accountId = 0;
  std::shared_ptr<Player> player;
  Captchas::Trial captcha;
  double played = 0; // seconds
};

// The server of all worlds: checking in and out, and the player's heroes. All else is a WorldFeature.
class WorldService : public MessageService<WorldGuest, GameProtocol> {
 public:
  explicit WorldService(Realm& realm);

  // The handler hears only players who have chosen a hero.
  template <class Request>
  void On(RequestId id, void (*handle)(WorldService&, WorldGuest&, const Request&)) {
    Listen<Request>(WorldStage::Inside, id, [this, handle](WorldGuest& guest, const Request& request) {
      if (!guest.player->hasChosen) return Refuse(guest, request, Refusal::WrongHero);
      handle(*this, guest, request);
    });
  }
  // Runs at each update for each of those players.
  void OnUpdate(void (*attend)(WorldService&, WorldGuest&, double seconds)) { attendants.push_back(attend); }
  // All of them, to tell others what one has done.
  auto Playing() { return guests | std::views::filter(&WorldGuest::IsPlaying); }

  using MessageService::Refuse;
  using MessageService::Send;

  Realm& realm;
  bool asksCaptchaAtHeroes = false;
  double secondsToCaptcha = 0; // of play, after which one is asked; 0: never

 private:
  using Guest = WorldGuest;
  using MessageService::On;

  void Greet(Guest& guest) override;
  void Attend(Guest& guest, double seconds) override;

  void CheckIn(Guest& guest, const Request_AccountCheckIn& request);
  void CheckOut(Guest& guest, const Request_AccountCheckOut& request);
  void TellTime(Guest& guest, const RequestServerGmtOffset& request);
  void ListHeroes(Guest& guest, const Request_CharacterList& request);
  void CreateHeroes(Guest& guest, const Request_Character_create& request);
  void ChooseHero(Guest& guest, const Request_Account_Character_Select& request);
  void ChangeHero(Guest& guest, const Request_Channel_Change& request);
  void RenewCaptcha(Guest& guest, const Request_Captcha_Key&) { AskCaptcha(guest); }
  void JudgeCaptcha(Guest& guest, const Request_Captcha_UserInput& request);

  void AskCaptcha(Guest& guest);
  void SendAway(std::uint64_t accountId);
  void OfferHeroes(Guest& guest);
  void EnterTown(Guest& guest);

  std::uint64_t openedAt; // seconds since 1970
  std::vector<void (*)(WorldService&, Guest&, double)> attendants;
};

// A file in practice/world adds its handlers by having one of these; no other file needs to know of it.
struct WorldFeature {
  explicit WorldFeature(void (*addHandlers)(WorldService& world));
};

} // namespace practice
