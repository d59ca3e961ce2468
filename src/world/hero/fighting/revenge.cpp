/*
 * Lets the hero answer an attack by another player while he is in the peaceful mode. Offer
 * remembers the attacker and either calls Take at once or opens a popup whose answers call Take or
 * forget him. Take asks the server for a fighting mode and hands the attacker to the hero as his
 * target. Withdraw closes the popup again.
 */
#include "world/hero/fighting/revenge.h"

#include "core/settings/game_option.h"
#include "engine/drawing/text_layout.h"
#include "net/send_request.h"
#include "protocol/field/player_kills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"

namespace {

constexpr double offerInterval = 30; // seconds
constexpr std::string_view question = "revenge"; // name of the popup's question

} // namespace

void Revenge::Offer(Ref<SceneObject> unit) {
  // With hits at 0, 10 and 31 seconds, the first and the third pass. The very early start value of
  // lastHit lets the first hit through.
  if (Time().time - lastHit <= offerInterval) return;
  lastHit = Time().time;
  const auto field = WorldMap_FieldManager::instance;
  if (hero.pkMode != PKM_NORMAL || !hero.isLocalPlayer || !field->CheckPlayer(unit)) return;
  attacker = unit;
  if (GameOption::instance && GameOption::instance->isAutoRevenge) return Take();
  const auto player = unit->Get<WorldMap_PC_Controller>();
  if (!player) return;
  // The popup can outlast the hero, who owns this object. Both answers therefore test own before
  // they touch any member.
  const auto own = Ref<WorldMap_PC_Controller>(hero);
  CommonMethod::CreateEventOpenTooltip_TwoBtn(
      {.text = Text("IDS_Pk_WarningDesc", EscapeMarkup(player->nickName)),
       .onYes =
           [this, own, attackerID = player->objectID] {
             // Compare the figures, because the attacker's may have been reused for another player.
             if (own && WorldMap_FieldManager::instance->GetPlayer(attackerID) == attacker) Take();
           },
       .onNo =
           [this, own] {
             if (own) attacker = {};
           },
       .name = std::string(question)});
}

void Revenge::Take() {
  if (!attacker) return;
  if (hero.pkMode == PKM_NORMAL) {
    Request_Hero_PKMode request(WorldMap_CM_Protocol::FIELD_CM_HERO_PKMODE);
    request.pkMode = PKM_BROWNRED;
    SendRequest(request);
  }
  // The request has only just been sent, so pkMode can still be PKM_NORMAL, with which SetTarget
  // would refuse a player. The coming mode is passed instead.
  hero.SetRevengeTarget(std::exchange(attacker, {}), hero.pkMode == PKM_NORMAL ? PKM_BROWNRED : hero.pkMode);
}

void Revenge::Withdraw() {
  if (!attacker) return;
  attacker = {};
  CommonMethod::CreateEventCloseTooltip_TwoBtn(question);
}
