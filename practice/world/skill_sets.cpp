/*
 * Switches the leader between his skill sets, puts newly gained skills on buttons and describes
 * both to the client. Requests change the chosen set, while each update compares the hero's level
 * with the one last looked at. SendSkills builds its message from the hero's present state, so the
 * skills have to be changed before it is called.
 */
#include "practice/world/hero_load.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void ChooseSet(WorldService& world, WorldGuest& guest, const RequestSkillSetChange& request) {
  Skills& skills = guest.player->Leader().skills;
  // Sets count from 0, so with two sets 0 and 1 pass and 2 is refused. This keeps chosenSet a
  // valid index into sets.
  if (request.skillSetIndex >= skills.sets.size()) return world.Refuse(guest, request, Refusal::NotOwned);
  ReceiveSkillSetChange change(SM_SKILL_SET_CHANGE);
  change.skillSetIndex = skills.chosenSet = request.skillSetIndex;
  world.Send(guest, change);
}

// Kept per hero, so another leader is compared with his own last level. The initial 0 makes a
// hero's first update look through his buttons as well.
struct Arranged {
  int level = 0; // at which the buttons were looked through
};

// Who gains a level finds his new skill on a button.
void OfferNewSkills(WorldService& world, WorldGuest& guest, double) {
  Hero& hero = guest.player->Leader();
  // The exchange stores the present level and returns the former one. Most updates find them equal
  // and end here.
  if (std::exchange(hero.Of<Arranged>().level, hero.Level()) == hero.Level()) return;
  // FillButtons stands first so that the buttons are filled even while the guest has no place.
  // Only the messages below need one.
  if (!FillButtons(hero, hero.skills) || !guest.place) return;
  SendSkills(world, guest);
  if (guest.place->Kind() != PlaceKind::Field) return;
  ReceiveSkillChangeResult change(SM_SKILL_CHANGE_RESULT);
  change.skillSetIndex = hero.skills.chosenSet;
  change.selectedSkills32 = hero.skills.Chosen();
  world.Send(guest, change);
}

const WorldFeature skillSets([](WorldService& world) {
  world.On(CM_SKILL_SET_CHANGE, ChooseSet);
  world.OnUpdate(OfferNewSkills);
});

} // namespace

void SendSkills(WorldService& world, WorldGuest& guest) {
  const Hero& hero = guest.player->Leader();
  const Skills& skills = hero.skills;
  Receive_Skills_Info info(SM_SKILLS_INFO);
  info.buy_skill_point = skills.boughtPoints;
  info.max_skill_point = hero.EarnedSkillPoints() + skills.boughtPoints;
  // With 12 points earned, 3 bought and 5 spent, the maximum is 15 and 10 are left.
  info.cur_skill_point = info.max_skill_point - skills.spentPoints;
  info.select_skill = skills.Chosen();
  info.skillSets.selectedSkillSetIndex = skills.chosenSet;
  for (const auto& buttons : skills.sets) info.skillSets.skillSetInfos.push_back({buttons});
  info.listSkill = skills.known;
  for (CSPACKET_SKILLINFO& skill : info.listSkill) {
    const auto button = std::ranges::find(info.select_skill, skill.skillID);
    // Slots count from 1, as 0 means that the skill is on no button of the chosen set. A skill on
    // the third button gets 3.
    skill.slotNum = button == info.select_skill.end() ? 0 : button - info.select_skill.begin() + 1;
  }
  world.Send(guest, info);
}

} // namespace practice
