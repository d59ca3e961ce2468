// Job steps. A hero can advance in his class as soon as his level allows it. His client is notified at that
// moment.
#include "practice/player/tables.h"
#include "practice/world/quests/quests.h"
#include "practice/world_service.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// The keys are the hero's class and the job step.
const TwoKeyTable<TableDataJobStep> stepTable("Kestrix/Job_Step");

struct Offer {
  static constexpr std::string_view savedAs = "job step";
  void Layout(StateCodec& io) { io(isOpen, updatedAt); }

  // What the client was last told.
  bool isOpen = false;
  std::optional<std::uint64_t> updatedAt; // the hero's experience when `isOpen` was last updated
};

bool MayAdvance(const Hero& hero) {
  // A hero at step 1 needs the row of step 2. If the class has no such row, he can't advance any
  // further.
  const auto* next = stepTable->GetData(hero.heroClass, hero.jobStep + 1);
  return next && hero.Level() >= next->unlockLevel;
}

void SendOffer(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  Receive_JobUpgradable offer(SM_HERO_JOB_UPGRADABLE);
  // Stores the same value that it sends, so `UpdateOffer` can tell when the client's knowledge is
  // out of date.
  offer.nUpgradable = hero.Of<Offer>().isOpen = MayAdvance(hero);
  world.Send(client, offer);
}

void UpdateOffer(WorldService& world, WorldClient& client, double) {
  Hero& hero = client.player->Leader();
  Offer& offer = hero.Of<Offer>();
  // Runs on every update, so it stops early while the experience is the same. `updatedAt` starts
  // empty and equals no number, so the first update in a place does check.
  if (!client.place || offer.updatedAt == hero.totalExp) return;
  offer.updatedAt = hero.totalExp;
  if (offer.isOpen != MayAdvance(hero)) SendOffer(world, client);
}

void TakeStep(WorldService& world, WorldClient& client, const Request_JobUpgrade& request) {
  Hero& hero = client.player->Leader();
  if (!MayAdvance(hero)) return world.Refuse(client, request, Refusal::NotNow);
  Receive_JobUpgrade answer(SM_HERO_JOB_UPGRADE);
  // The step is raised before `SendOffer`, which then tells whether the hero may take the one
  // after it.
  answer.jobStep = ++hero.jobStep;
  world.Send(client, answer);
  SendOffer(world, client);
  CountFor(world, *client.player, eQuestIdTutorial::ADVANCE_CLASS);
}

const WorldFeature jobSteps([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_HERO_JOB_UPGRADE, TakeStep);
  world.OnEntry(SendOffer);
  world.OnUpdate(UpdateOffer);
});

} // namespace
} // namespace practice
