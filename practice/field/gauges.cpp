// Gauges of the special skills and of the demon form. Kills fill them.
#include "practice/field/buffs.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/shared_tables.h"
#include "practice/world/quests/quests.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr int skillGain = 50, demonGain = 100; // for each kill

struct Gauges {
  static constexpr std::string_view savedAs = "gauges";
  void Layout(StateCodec& io) { io(skills, demonForm); }

  std::array<int, 5> skills{};
  int demonForm = 0;
};

std::array<int, 5> SkillGaugeSizes(const Hero& hero) {
  const TableDataBaseCharacter& row = hero.Class();
  return {row.skillslot1_power_gauge, row.skillslot2_power_gauge, row.skillslot3_power_gauge,
          row.skillslot4_power_gauge, row.skillslot5_power_gauge};
}

// Sends the gauges. The client shows orbs that fly from the source, unless that is 0.
void SendGauges(Zone& zone, WorldClient& client, std::uint32_t sourceId) {
  Hero& hero = client.player->Leader();
  const Gauges& gauges = hero.Of<Gauges>();
  Receive_SkillGauge skills(FIELD_SM_HERO_SKILLGAUGE);
  Receive_HeroTransformGauge demonForm(FIELD_SM_HERO_TRANSFORMGAUGE);
  skills.objectID = demonForm.objectID = sourceId;
  skills.type = demonForm.type = sourceId != 0;
  for (std::size_t slot = 0; slot < gauges.skills.size(); ++slot)
    skills.lst_gauge.push_back(
        {std::uint16_t(SkillGaugeSizes(hero)[slot]), std::uint16_t(gauges.skills[slot])});
  demonForm.maxGauge = static_cast<std::uint16_t>(hero.Class().transform_gauge);
  demonForm.currentGauge = static_cast<std::uint16_t>(gauges.demonForm);
  zone.world.Send(client, skills);
  zone.world.Send(client, demonForm);
}

void FillByKill(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  WorldClient* client = killer ? zone.ClientOf(killer->objectId) : nullptr;
  if (!client) return;
  Hero& hero = killer->player->Leader();
  Gauges& gauges = hero.Of<Gauges>();
  const float share = OwnShare(hero, StatusOptionType::BUFF_RETURN_SOUL);
  const auto filled = [share](int gauge, int gain, int size) {
    return std::min(gauge + static_cast<int>(static_cast<float>(gain) * share), size);
  };
  for (std::size_t slot = 0; slot < gauges.skills.size(); ++slot) {
    if (hero.skills.Chosen()[slot] != 0)
      gauges.skills[slot] = filled(gauges.skills[slot], skillGain, SkillGaugeSizes(hero)[slot]);
  }
  if (!HasBuff(zone, killer->objectId, demonFormBuff))
    gauges.demonForm = filled(gauges.demonForm, demonGain, hero.Class().transform_gauge);
  SendGauges(zone, *client, slain.objectId);
}

// Turns the hero into his demon form. Sends the hits of his roar before the buff, because the client shows
// them with the clip that the buff starts.
void Transform(WorldService& world, WorldClient& client, Place& place, const Request_HeroTransform& request) {
  Zone zone(world, place);
  const auto hero = Fighter(zone, client, request.pos, request.dir);
  Hero& leader = client.player->Leader();
  int& gauge = leader.Of<Gauges>().demonForm;
  if (!hero || gauge < leader.Class().transform_gauge)
    return world.Refuse(client, request, Refusal::NotAffordable);
  gauge = 0;
  if (const auto* row = HeroAttack::FindRow(*hero, leader.Class().demonformID)) {
    const HeroAttack roar{zone, *hero, *row, request.pos, request.dir};
    std::vector<CSPACKET_SKILLSTRUCK> hits;
    for (const auto& monster : MonstersIn(zone, {request.pos, request.dir, row->range})) {
      if (const auto hit = roar.Strike(monster->objectId, 0)) hits.push_back(*hit);
    }
    roar.Show(hits);
  }
  GiveBuff(zone, hero->objectId,
           {.id = demonFormBuff,
            .seconds = DemonBloodGain(leader, StatusOptionType::DEMONFORM_LIFETIME),
            .value = DemonBloodGain(leader, StatusOptionType::DEMONFORM_ATK_DMG)});
  CountFor(world, *client.player, eQuestIdTutorial::USE_SKILL_DEMON);
}

const FightFeature gaugeOfKills({.monsterDied = FillByKill});
const ZoneFeature gauges({.greet = [](Zone& zone, WorldClient& client) { SendGauges(zone, client, 0); }});
const WorldFeature demonForm([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::FIELD_CM_HERO_TRANSFORM, Transform);
});

} // namespace

void FillGauges(Hero& hero) {
  hero.Of<Gauges>() = {SkillGaugeSizes(hero), hero.Class().transform_gauge};
}

bool SpendGauge(Zone& zone, ZoneHero& hero, std::int32_t skillId) {
  const auto* special = skillTable->GetData(skillId);
  if (!special || special->skill_grade != 0) return true;
  Hero& leader = hero.player->Leader();
  auto& gauges = leader.Of<Gauges>().skills;
  for (std::size_t slot = 0; slot < gauges.size(); ++slot) {
    const auto* chosen = skillTable->GetData(static_cast<std::int32_t>(leader.skills.Chosen()[slot]));
    if (!chosen || chosen->skill_group != special->skill_group) continue;
    if (gauges[slot] < SkillGaugeSizes(leader)[slot]) return false;
    gauges[slot] = 0;
    if (WorldClient* client = zone.ClientOf(hero.objectId)) SendGauges(zone, *client, 0);
    return true;
  }
  return false;
}

} // namespace practice
