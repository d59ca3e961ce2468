// Books in skills. A skill can contain one book, which can't be sold or stored then.
#include "practice/world_service.h"
#include "protocol/hero/skill_books.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Handles a client's requests to put a book into a skill and to take it out. Both handlers look
// the skill up by its id, refuse what doesn't fit, change skillBookIdx and send the result, so the
// skill itself records its book, and 0 means none.
CSPACKET_SKILLINFO* FindSkill(Hero& hero, std::uint32_t id) {
  const auto found = std::ranges::find(hero.skills.known, id, &CSPACKET_SKILLINFO::skillID);
  return found == hero.skills.known.end() ? nullptr : &*found;
}

void PutOn(WorldService& world, WorldClient& client, const Request_Inven_SkillBook_EquipItem& request) {
  Hero& hero = client.player->Leader();
  const auto& [book, skillId] = request.info;
  CSPACKET_SKILLINFO* skill = FindSkill(hero, skillId);
  if (!skill || !hero.bag.books.contains(book)) return world.Refuse(client, request, Refusal::NotOwned);
  // Covers the same skill too, so putting a book on twice is refused the second time.
  if (hero.skills.HoldsBook(book)) return world.Refuse(client, request, Refusal::ItemWorn);
  Receive_Inven_SkillBook_EquipItem answer(SM_INVEN_SKILLBOOK_EQUIPITEM);
  // A book already in the skill is replaced without a separate removal: if 7 replaces 5, the
  // answer ends with 5.
  answer.info = {book, skillId, std::exchange(skill->skillBookIdx, book)};
  world.Send(client, answer);
}

void TakeOff(WorldService& world, WorldClient& client, const Request_Inven_SkillBook_UnEquipItem& request) {
  CSPACKET_SKILLINFO* skill = FindSkill(client.player->Leader(), request.info.skill_id);
  if (!skill || skill->skillBookIdx == 0) return world.Refuse(client, request, Refusal::NotOwned);
  Receive_Inven_SkillBook_UnEquipItem answer(SM_INVEN_SKILLBOOK_UNEQUIPITEM);
  // The exchange empties the skill and yields the removed book for the answer.
  answer.info = {std::exchange(skill->skillBookIdx, 0), request.info.skill_id};
  world.Send(client, answer);
}

const WorldFeature skillBooks([](WorldService& world) {
  world.On(CM_INVEN_SKILLBOOK_EQUIPITEM, PutOn);
  world.On(CM_INVEN_SKILLBOOK_UNEQUIPITEM, TakeOff);
});

} // namespace
} // namespace practice
