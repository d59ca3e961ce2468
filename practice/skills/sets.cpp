// The five sets of skills on the buttons.
#include "practice/world/hero/hero_load.h"
#include "practice/world/quests/quests.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void ChooseSet(WorldService& world, WorldClient& client, const RequestSkillSetChange& request) {
  Skills& skills = client.player->Leader().skills;
  if (request.skillSetIndex >= skills.sets.size()) return world.Refuse(client, request, Refusal::NotOwned);
  ReceiveSkillSetChange change(SM_SKILL_SET_CHANGE);
  change.skillSetIndex = skills.chosenSet = request.skillSetIndex;
  world.Send(client, change);
  // In a field, the hero fights with the skills on his buttons.
  if (client.place && client.place->Kind() == PlaceKind::Field) SendButtons(world, client);
}

bool MayHave(Hero& hero, const Skills::Buttons& buttons) {
  for (std::size_t place = 0; place < buttons.size(); ++place) {
    if (buttons[place] == 0) continue;
    const auto* skill = hero.skills.Find(buttons[place]);
    if (!skill || !IsForButtons(hero, *skill) || std::ranges::count(buttons, buttons[place]) > 1 ||
        hero.Level() < hero.Class().skillSlot_unlockLv[place])
      return false;
  }
  return true;
}

// Returns true if a button has got a skill that it didn't have before.
bool PutsSkillOn(const Skills::Buttons& before, const Skills::Buttons& now) {
  return !std::ranges::equal(
      before, now, [](std::uint32_t old, std::uint32_t skill) { return skill == 0 || skill == old; });
}

void Arrange(WorldService& world, WorldClient& client, const Request_Skill_Change& request) {
  Hero& hero = client.player->Leader();
  Skills& skills = hero.skills;
  if (request.skillSetIndex >= skills.sets.size() || !MayHave(hero, request.m_nSelectSkill))
    return world.Refuse(client, request, Refusal::NotUsable);
  for (const std::uint32_t skill : skills.sets[request.skillSetIndex]) {
    if (std::ranges::count(request.m_nSelectSkill, skill) == 0) skills.takenOff.insert(skill);
  }
  skills.chosenSet = request.skillSetIndex;
  const Skills::Buttons before = std::exchange(skills.sets[skills.chosenSet], request.m_nSelectSkill);
  if (PutsSkillOn(before, skills.Chosen())) NeedsNoLesson(hero, Lesson::PlaceSkill);
  SendButtons(world, client);
}

struct Arranged {
  static constexpr std::string_view savedAs = "arranged buttons";
  void Layout(StateCodec& io) { io(level, jobStep); }

  int level = 0, jobStep = 0; // the hero's values when his buttons were last checked
  bool operator==(const Arranged&) const = default;
};

// Skills that a new level has put on buttons, and that the server hasn't announced to the player yet.
struct UnnamedSkills {
  std::vector<std::uint32_t> ids;
  double seconds = 0; // since the hero has been in a place with them
};

// Puts new skills on empty buttons when the hero has gained a level or a job step, and names them to the
// player. The names wait until he is back from a stage, and until the banner of the new level has gone.
void OfferNewSkills(WorldService& world, WorldClient& client, double seconds) {
  constexpr double secondsForBanner = 3;
  Hero& hero = client.player->Leader();
  auto& unnamed = hero.Of<UnnamedSkills>();
  const Arranged now{hero.Level(), hero.jobStep};
  if (std::exchange(hero.Of<Arranged>(), now) != now) {
    const Skills::Buttons before = hero.skills.Chosen();
    if (FillButtons(hero, hero.skills) && client.place) {
      SendSkills(world, client);
      if (client.place->Kind() == PlaceKind::Field) SendButtons(world, client);
    }
    std::ranges::copy_if(hero.skills.Chosen(), std::back_inserter(unnamed.ids),
                         [&before](std::uint32_t skill) { return std::ranges::count(before, skill) == 0; });
  }
  if (!client.place || unnamed.ids.empty() || (unnamed.seconds += seconds) < secondsForBanner) return;
  for (const std::uint32_t skill : std::exchange(unnamed, {}).ids) {
    const auto* known = hero.skills.Find(skill);
    if (!known) continue;
    Receive_Skill_Info learned(SM_SKILL_INFO);
    learned.info = *known;
    world.Send(client, learned);
  }
}

const WorldFeature skillSets([](WorldService& world) {
  world.On(CM_SKILL_SET_CHANGE, ChooseSet);
  world.On(CM_SKILL_CHANGE, Arrange);
  world.OnUpdate(OfferNewSkills);
});

} // namespace

void SendSkills(WorldService& world, WorldClient& client) {
  const Hero& hero = client.player->Leader();
  const Skills& skills = hero.skills;
  Receive_Skills_Info info(SM_SKILLS_INFO);
  info.buy_skill_point = skills.boughtPoints;
  info.max_skill_point = hero.AllSkillPoints();
  info.cur_skill_point = hero.FreeSkillPoints();
  info.select_skill = skills.Chosen();
  info.skillSets.selectedSkillSetIndex = skills.chosenSet;
  for (const auto& buttons : skills.sets) info.skillSets.skillSetInfos.push_back({buttons});
  info.listSkill = skills.known;
  for (CSPACKET_SKILLINFO& skill : info.listSkill) {
    const auto button = std::ranges::find(info.select_skill, skill.skillID);
    skill.slotNum = button == info.select_skill.end() ? 0 : button - info.select_skill.begin() + 1;
  }
  world.Send(client, info);
}

void SendButtons(WorldService& world, WorldClient& client) {
  const Skills& skills = client.player->Leader().skills;
  if (client.place && client.place->Kind() == PlaceKind::Field) {
    Receive_Skill_Change seen(SM_SKILL_CHANGE);
    seen.nObjectId = client.player->location.objectId;
    seen.m_nSelectSkill = skills.Chosen();
    world.SendToOthers(*client.place, *client.player, seen);
  }
  ReceiveSkillChangeResult change(SM_SKILL_CHANGE_RESULT);
  change.skillSetIndex = skills.chosenSet;
  change.selectedSkills32 = skills.Chosen();
  world.Send(client, change);
}

} // namespace practice
