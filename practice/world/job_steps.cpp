// Job steps. A hero can advance in his class as soon as his level allows it. The client is notified when that
// is so.
#include "practice/player/tables.h"
#include "practice/world/quests.h"
#include "practice/world_service.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// Rows are found by class and step together, so each class can set its own levels.
const TwoKeyTable<TableDataJobStep> stepTable("Kestrix/Job_Step");

// Kept with the hero, so each hero of a player has his own offer. `judgedAt` is empty until the
// first `Judge`, which therefore runs whatever the experience is.
struct Offer {
  static constexpr std::string_view savedAs = "job step";
  void Layout(StateCodec& io) { io(isOpen, judgedAt); }

  bool isOpen = false;
  std::optional<std::uint64_t> judgedAt; // the hero's experience when `isOpen` was last updated
};

// A hero at his last step has no row for a next one, and so may not advance.
bool MayAdvance(const Hero& hero) {
  const auto* next = stepTable->GetData(hero.heroClass, hero.jobStep + 1);
  return next && hero.Level() >= next->unlockLevel;
}

// Sends a closed offer too, and stores what it sends in `isOpen`, with which `Judge` later
// compares.
void TellOffer(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  Receive_JobUpgradable offer(SM_HERO_JOB_UPGRADABLE);
  offer.nUpgradable = hero.Of<Offer>().isOpen = MayAdvance(hero);
  world.Send(guest, offer);
}

void Judge(WorldService& world, WorldGuest& guest, double) {
  Hero& hero = guest.player->Leader();
  Offer& offer = hero.Of<Offer>();
  if (!guest.place || offer.judgedAt == hero.totalExp) return;
  offer.judgedAt = hero.totalExp;
  if (offer.isOpen != MayAdvance(hero)) TellOffer(world, guest);
}

void TakeStep(WorldService& world, WorldGuest& guest, const Request_JobUpgrade& request) {
  Hero& hero = guest.player->Leader();
  if (!MayAdvance(hero)) return world.Refuse(guest, request, Refusal::NotNow);
  Receive_JobUpgrade answer(SM_HERO_JOB_UPGRADE);
  answer.jobStep = ++hero.jobStep;
  world.Send(guest, answer);
  // The experience is the same as before the step, so `Judge` would not look again. The offer for
  // the following step must be judged here; it stays open if the level is high enough for that one
  // as well.
  TellOffer(world, guest);
  CountFor(world, *guest.player, eQuestIdTutorial::ADVANCE_CLASS);
}

const WorldFeature jobSteps([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_HERO_JOB_UPGRADE, TakeStep);
  world.OnEntry(TellOffer);
  world.OnUpdate(Judge);
});

} // namespace
} // namespace practice
