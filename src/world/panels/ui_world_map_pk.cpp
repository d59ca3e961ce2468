/*
 * Runs the window in which the player picks an attack mode and travels to rivals. The OpenPkWindow
 * hook copies the prefab under the world map's UI and hands the hero's values to Initialize, which
 * fills the labels, wires the slot buttons and asks the server for two lists. Choosing a mode just
 * sends a request; OnFrame keeps the mark on the hero's own mode and redraws the rivals about once
 * a second. The slots and their buttons share shownRivals, so a click refers to the name on
 * screen. Closing brings the chat back and destroys the window.
 */
#include "world/panels/ui_world_map_pk.h"

#include "core/helpers/widgets_by_path.h"
#include "engine/base/game_time.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "hud/hud_hooks.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/field/player_kill.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/killer_penalty.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/travel/ask_for_ticket.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_WorldMap_PK);

namespace CM = CommonMethod;
using enum WorldMap_CM_Protocol;

namespace {

constexpr float firstModeHeight = -100, modeDistance = 40;

const DefineHook opening(OpenPkWindow, [] {
  const auto hero = FieldHero();
  // The prefab is loaded only when there is a hero and a world map to hang the window on;
  // otherwise the hook does nothing.
  const auto original =
      hero && UI_WorldMap::instance ? LoadTemplate("Prefabs/OutGame/OutGame_Common/PkMode") : nullptr;
  if (!original) return;
  const auto window =
      original->CopyUnder(UI_WorldMap::instance->Object().Find("UI"), SceneObject::Place::Zero);
  window->Get<UI_WorldMap_PK>()->Initialize(hero->pkMode, hero->pkState, hero->pkTime);
});

} // namespace

void UI_WorldMap_PK::Describe(Kind<UI_WorldMap_PK>& kind) {
  // Paths and operation names are plain strings, so the compiler doesn't notice when one stops
  // matching the prefab.
  kind.Widget("popup", &UI_WorldMap_PK::popupObject);
  kind.Widget("PKSelectWindow/PKModeButton/spt_SelectFrame", &UI_WorldMap_PK::modeMark);
  kind.Operation("OnClickPKNormal", &UI_WorldMap_PK::OnClickPKNormal);
  kind.Operation("OnClickPKJudgement", &UI_WorldMap_PK::OnClickPKJudgement);
  kind.Operation("OnClickPKPartyAndGuild", &UI_WorldMap_PK::OnClickPKPartyAndGuild);
  kind.Operation("OnClickPKMurderer", &UI_WorldMap_PK::OnClickPKMurderer);
  kind.Operation("OnClickPKDesc", &UI_WorldMap_PK::OnClickPKDesc);
  kind.Operation("OnCickDescClose", &UI_WorldMap_PK::OnCickDescClose);
  kind.Operation("OnClickPlayersNearby", &UI_WorldMap_PK::OnClickPlayersNearby);
  kind.Operation("OnClickClose", &UI_WorldMap_PK::OnClickClose);
}

void UI_WorldMap_PK::Initialize(int pkMode, int pkState, int pkPoint) {
  Stack(UI_POPUP_STATE::PK_MODE_POPUP, {this, &UI_WorldMap_PK::CloseEvent});
  HideChat(true);
  // Each answer redraws the records by itself. Until then, the call at the end of Initialize shows
  // the rivals already held.
  for (const auto id : {CM_HERO_PK_HISTORY, CM_HERO_CNPK_RANK})
    AskToShow(*this, Request_PK_History(id), {.answered = [this] { UpdatePKRecord(); }});
  for (int slot = 0; slot < MAX_PK_RECORD; ++slot) {
    if (const auto button = FindWidget<Button>(Slot(slot), "btn_Teleport"))
      button->click.Set([this, slot] { OnClickTeleport(slot); });
  }
  UpdatePKPoint(pkPoint);
  UpdatePkPenalty(pkPoint);
  UpdateSelectPosition(pkMode);
  UpdatePKState(pkState);
  UpdatePKRecord();
}

// Index 3 gives spt_Kill_Record_03. The result of Find is dereferenced unchecked, so the prefab
// must have all MAX_PK_RECORD slots.
SceneObject& UI_WorldMap_PK::Slot(int index) const {
  return *Object().Find(fmt::format("MyPkRecord/Pk_Record/spt_Kill_Record_0{0}", index));
}

void UI_WorldMap_PK::OnFrame() {
  if (const auto hero = FieldHero()) UpdateSelectPosition(hero->pkMode);
  if (Time().time - historyUpdateTime > MAX_HISTORY_UPDATE_TIME) UpdatePKRecord();
}

void UI_WorldMap_PK::UpdatePKPoint(int point) {
  CM::UpdateUILabel(Object(), "PKSelectWindow/MyPkInfo/lbl_PkPoint", std::to_string(point));
}

void UI_WorldMap_PK::UpdatePkPenalty(int point) {
  const TableManager& tables = *TableManager::instance;
  const KillerPenalty penalty(tables.tableDataPKChinaSystem.GetDatas(),
                              tables.tableDataPkLowerStatus.GetDatas(), point,
                              FieldHero() ? FieldHero()->pkPoint : 0);
  ShowPenalties(penalty.againstPlayers, penalty.againstMonsters);
}

void UI_WorldMap_PK::ShowPenalties(int againstPlayers, int againstMonsters) {
  const auto text = [](std::string_view key, int hundredths) { return Text(key, hundredths / 100.0); };
  CM::UpdateUILabel(Object(), "PKSelectWindow/MyPkPenalty/lbl_PvpAttack",
                    text("IDS_Pk_Penalty_Pvp", againstPlayers));
  CM::UpdateUILabel(Object(), "PKSelectWindow/MyPkPenalty/lbl_PveAttack",
                    text("IDS_Pk_Penalty_Pve", againstMonsters));
}

void UI_WorldMap_PK::UpdateSelectPosition(int mode) {
  Vec3 place = modeMark->LocalPosition();
  // Modes count from 0 and go downwards: PARTY_GUILD, which is 2, puts the mark at -100 - 40 * 2 =
  // -180.
  place.y = firstModeHeight - modeDistance * static_cast<float>(mode);
  modeMark->SetLocalPosition(place);
}

void UI_WorldMap_PK::UpdatePKState(int state) {
  CM::UpdateUILabel(Object(), "PKSelectWindow/MyPkInfo/lbl_PkState",
                    Text(state >= PKS_MURDERER ? "IDS_PK_Status_Murderer" : "IDS_PK_Status_Normal"));
}

void UI_WorldMap_PK::UpdatePKRecord() {
  // Taken before the slots are filled, so that OnClickTeleport finds the same rival at the same
  // index, even if the account's list changes before the next redraw.
  shownRivals = UserInfo::instance().listpkRank;
  for (int index = 0; index < MAX_PK_RECORD; ++index) {
    SceneObject& slot = Slot(index);
    // With 3 rivals, slots 0 to 2 are shown and slots 3 and 4 hidden. The check below then keeps
    // the index within the list.
    slot.SetActive(index < std::ssize(shownRivals));
    if (!slot.Active()) continue;
    const CSPACKET_CNPKRANK_BASIC& rival = shownRivals[index];
    // Icon numbers start at 2: slot 0 uses Icon_PVPRank2 and slot 4 Icon_PVPRank6.
    CM::UpdateUISprite(slot, "spt_Kill_Icon", fmt::format("Icon_PVPRank{}", index + 2));
    CM::UpdateUILabel(slot, "lbl_Kill_Name", rival.strNickName);
    // number of fights, won or lost
    CM::UpdateUILabel(slot, "lbl_Kill_Desc", Text("IDS_PK_Record_Fights", rival.nScore));
  }
  historyUpdateTime = Time().time;
}

// Doesn't move the mark itself. OnFrame does that once the hero's pkMode holds the new mode, so a
// request without effect leaves the mark where it was.
void UI_WorldMap_PK::Choose(E_PK_MODE mode) {
  Request_Hero_PKMode request(FIELD_CM_HERO_PKMODE);
  request.pkMode = static_cast<std::uint8_t>(mode);
  SendRequest(request);
}

void UI_WorldMap_PK::OnClickTeleport(int slot) {
  if (GameItem::instance->GetItemCount(ProductType::MaterialItem, REVENG_MOVE_TICKET_ITEM_ID) <
      REVENG_MOVE_TICKET_COUNT)
    return CM::CreateEventOpenTitlePopup_OneBtn(
        {.title = Text("IDS_Chat_Location_NotMove"), .text = Text("IDS_Chat_Location_NotMoveDesc")});
  const CSPACKET_CNPKRANK_BASIC& rival = shownRivals.at(slot);
  CM::CreateEventOpenTitlePopup_TwoBtn(
      {.title = Text("IDS_Chat_Location_Move"),
       .text = Text("IDS_PK_Location_MoveDesc", EscapeMarkup(rival.strNickName)),
       .yes = Text("IDS_System_Button_Accept"),
       .no = Text("IDS_System_Button_Cancel"),
       .onYes = [window = Ref(*this), slot, rival] {
         if (window) window->OnClickPopupTeleport(slot, rival);
       }});
}

void UI_WorldMap_PK::OnClickPopupTeleport(int slot, const CSPACKET_CNPKRANK_BASIC& rival) {
  LogMgr::Log(LogEnum::Default, "Data Index = {0}, History Index = {1}, Target User Name = {2}", slot,
              rival.nUserID, rival.strNickName);
  Request_PKRevengeMove_CN request(CM_REVENGE_MOVE_CN);
  request.nUserID = rival.nUserID;
  // The order matters: during a fight AskForWarp isn't called at all, and the target's name is
  // stored only if it returns true. The window closes in either case.
  if (!BlockedByFight() && AskForWarp(request))
    UserInfo::instance().revengeTargetNickName = rival.strNickName;
  OnClickClose();
}

void UI_WorldMap_PK::OnClickPlayersNearby() {
  // Closing destroys the window's object, so what follows uses the hero and no member of the
  // window.
  OnClickClose();
  if (const auto hero = FieldHero()) hero->ShowPKTargetMode();
}

void UI_WorldMap_PK::OnClickClose() {
  Unstack();
  CloseEvent();
}

// Undoes the HideChat(true) of Initialize. The popup stack holds this method as its callback, so
// work needed on closing belongs here and not in OnClickClose.
void UI_WorldMap_PK::CloseEvent() {
  HideChat(false);
  Object().Destroy();
}
