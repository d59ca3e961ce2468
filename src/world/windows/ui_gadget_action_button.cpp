/*
 * Runs the button and the gauge with which the hero uses a gadget. Gadgets in reach are listed in
 * `triggers`, and gimmickObjectID names the one being served. A click sends the use request at
 * once or, for work that takes time, a ready request. GadgetInteractionStart then starts the
 * clock, and UpdateGadgetAction has to be called repeatedly to fill the gauge and send the use
 * request when the time is up. Afterwards Reset clears the state and serves another gadget that is
 * still listed.
 */
#include "world/windows/ui_gadget_action_button.h"

#include "engine/drawing/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "net/send_request.h"
#include "protocol/field/field_objects.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

namespace {

using ActionButton = UI_Gadget_ActionButton;
using enum E_GADGET_INTERACT_TYPE;
using enum WorldMap_CM_Protocol;

constexpr double stopShownSeconds = 1.5;
constexpr float longestOverrun = 5; // seconds by which the work may take longer than expected
constexpr float aboveGadget = 1; // metres above the gadget

template <class Request>
void Ask(WorldMap_CM_Protocol id, std::uint32_t objectID) {
  Request request(id);
  request.objectID = objectID;
  SendRequest(request);
}

// A missing widget only causes a warning, so the rest of the button keeps working. `caller` and
// `partName` serve the log alone.
void ShowPart(Ref<Component> part, bool shown, std::string_view caller, std::string_view partName = {}) {
  if (part) return part->Object().SetActive(shown);
  LogMgr::LogWarning(LogEnum::Default, "[UI_Gadget_ActionButton : {0}] Not Found Target Transform{1}", caller,
                     partName);
}

void ShowHeroName(bool shown) {
  if (const auto hero = FieldHero()) hero->SetNickNameActive(shown);
}

} // namespace

COMPONENT(UI_Gadget_ActionButton);

void ActionButton::Describe(Kind<ActionButton>& kind) {
  kind.Widget("btn_Gadget", &ActionButton::button);
  kind.Widget("spt_GaugeBack", &ActionButton::actionButtonSlider);
  kind.Widget("spt_Slide", &ActionButton::slide);
  kind.Widget("spt_Slide/lbl_countLabel", &ActionButton::totalCountLabel);
  kind.Widget("lbl_Text", &ActionButton::text);
  kind.Operation("OnClickGadget", &ActionButton::OnClickGadget);
}

void ActionButton::OnCreate() {
  instance = *this;
  ShowPart(button, false, "Awake");
  SetActiveSlider(false);
}

void ActionButton::OnEnable() {
  // Initialize doesn't start this routine while the object is hidden, so it is started here for a
  // gadget that is already served.
  if (gimmickObjectID != 0) StartRoutine(UpdateActionButtonPosition());
}

void ActionButton::OnDisable() {
  // After a stop, this does the cleanup that InteractionStop would do after its wait. Otherwise
  // the gadget is kept, and OnEnable goes on with it.
  if (!interactCancel) return;
  ReleaseUI();
  Reset();
}

void ActionButton::Enable_SceneChange() {
  // The list is emptied first, or Reset would serve the next gadget of the old scene.
  triggers.clear();
  Release(0);
}

// Only the first gadget in the list is served at once; later ones wait. Adding a listed gadget
// again changes nothing.
void ActionButton::AddGadgetController(Ref<WorldMap_Gaget_Controller> con) {
  if (con && triggers.try_emplace(con->objectID, con).second && triggers.size() == 1) Initialize(*con);
}

void ActionButton::ReleaseController(std::uint32_t id) {
  // Release leads back here through Reset. Finding nothing to erase ends that circle.
  if (triggers.erase(id) == 0) return;
  if (triggers.empty()) return Release(0);
  const auto last = triggers.back().second;
  // Another gadget takes over only if the served one has gone. With 7, 8 and 9 added in turn and 7
  // served, removing 8 changes nothing, while removing 7 brings up 9.
  if (last && !triggers.contains(gimmickObjectID)) Initialize(*last);
}

void ActionButton::Initialize(const WorldMap_Gaget_Controller& gadget) {
  interactCancel = false;
  ReleaseUI();
  Forget();
  gimmickID = gadget.gimmickID;
  gimmickObjectID = gadget.objectID;
  holdTime = gadget.holdTime;
  sendGadgetComplete = false;
  isActivate = true;
  const auto* row = GimmickRow(gimmickID);
  // Without a row the button stays hidden, although the gadget already counts as served.
  if (!row) return;
  // More than one use makes the work a loop, whatever type the row names. The number of rounds is
  // what the object has left: with a total of 5 and 2 remaining, it is 2.
  interactType = row->totalCount > 1 ? LOOP : E_GADGET_INTERACT_TYPE{row->interactType};
  totalCount = gadget.gadgetWorldObject->remainCount;

  CommonMethod::SetSprite(button, row->actionSprite);
  UpdateSlideSetting(false);
  if (actionButtonSlider) actionButtonSlider->SetValue(0);
  SetActionButtonActive(true);
  ShowHeroName(false);
  if (Object().Shown()) StartRoutine(UpdateActionButtonPosition());
}

// Keeps the button above the gadget in every frame, until the work starts or the gadget is gone.
Routine ActionButton::UpdateActionButtonPosition() {
  const auto field = WorldMap_FieldManager::instance;
  const auto gadget = field ? field->GetActivateGadget(gimmickObjectID) : nullptr;
  if (!gadget) co_return Release(0);
  while (gadget && button && !gadgetActionStart) {
    const Ref<Camera> world = Camera::Main(), interface = InterfaceCamera::Of(Object());
    if (world && interface) {
      const Vec3 above = gadget->Object().Position() + up * aboveGadget;
      button->Object().SetPosition(interface->FromViewport(world->ToViewport(above)));
    }
    co_await NextFrame();
  }
}

void ActionButton::OnClickGadget() {
  const auto field = WorldMap_FieldManager::instance;
  const auto hero = FieldHero();
  // Clicks are ignored while a stop is being shown, and while the hero is neither idle nor moving.
  if (stopDirection || (hero && !hero->IsIdleOrMoveState())) return;
  if (!field || !field->CheckGadget(gimmickObjectID)) return;
  SetActionButtonActive(false);
  SetActiveSlider(false);
  if (hero) hero->Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::PALYERMANUAL_GADGET, true);
  // This only announces the work. The use request follows from UpdateInteractionGauge when the
  // time is up.
  if (TakesTime()) Ask<Request_Use_Object_Ready>(FIELD_CM_USEOBJECT_READY, gimmickObjectID);
  if (interactType == IMMEDIATELY) Ask<Request_Use_Object>(FIELD_CM_USEOBJECT, gimmickObjectID);
}

void ActionButton::OnClickGadgetAutoCollect(Ref<SceneObject> target) {
  if (WorldMap_GagetManager::IsErrorGadgets(gimmickObjectID)) Release(0);
  // The target counts only if no gadget is served. After the release above, Reset may already have
  // picked another one from the list, which is then used instead.
  if (gimmickObjectID == 0 && target) AddGadgetController(target->Get<WorldMap_Gaget_Controller>());
  OnClickGadget();
}

bool ActionButton::TakesTime() const {
  return interactType == WAIT || interactType == LOOP;
}

void ActionButton::GadgetInteractionStart(float seconds) {
  holdTime = seconds;
  GadgetInteractionStart();
}

// Does nothing for immediate gadgets, or after Forget has cleared isActivate. Setting
// gadgetActionStart also ends the routine that moves the button.
void ActionButton::GadgetInteractionStart() {
  if (!TakesTime() || !isActivate) return;
  gadgetActionStartTime = Time().time;
  gadgetActionStart = true;
}

void ActionButton::UpdateGadgetAction() {
  // Checked before the gauge: when the gadget is offered again, gadgetActionStart is cleared, so
  // the gauge isn't updated for work that has been given up.
  if (NeedResetCollect()) TakeRefusal();
  if (gadgetActionStart && actionButtonSlider) UpdateInteractionGauge();
}

void ActionButton::UpdateInteractionGauge() {
  SetActiveSlider(true);
  const float left = GetCollectOverTime();
  // The gauge fills as the time runs out: with 1 of 4 seconds left it stands at 0.75.
  actionButtonSlider->SetValue(1 - Share(left, holdTime));
  SetTotalCountLabel(interactType == LOOP);
  // The flag lets the use request go out once per round, although this runs again and again after
  // the time is up.
  if (left > 0 || std::exchange(sendGadgetComplete, true)) return;

  Ask<Request_Use_Object>(FIELD_CM_USEOBJECT, gimmickObjectID);
  // A loop keeps its gauge and stays started, waiting for ContinueGadget to begin the next round.
  if (interactType == LOOP) return;
  SetActiveSlider(false);
  SetActionButtonActive(false);
  gadgetActionComplete = true;
  // The start time is kept, so NeedResetCollect still notices if nothing ends the work.
  gadgetActionStart = false;
}

// Counts the finished round and starts the next one. With 3 rounds it returns true twice; the
// third call returns false and sends nothing.
bool ActionButton::ContinueGadget() {
  if (++catchCount >= totalCount) return false;
  sendGadgetComplete = false;
  Ask<Request_Use_Object_Ready>(FIELD_CM_USEOBJECT_READY, gimmickObjectID);
  gadgetActionStartTime = Time().time;
  return true;
}

// Returns the seconds left, which turn negative once the work overruns: 7 seconds into a hold of 5
// gives -2.
float ActionButton::GetCollectOverTime() const {
  return holdTime - static_cast<float>(Time().time - gadgetActionStartTime);
}

bool ActionButton::NeedResetCollect() const {
  // A start time of 0 means that no clock is running. With a hold of 3 seconds this becomes true
  // after more than 8.
  return gadgetActionStartTime != 0 && GetCollectOverTime() < -longestOverrun;
}

void ActionButton::GadgetInteractionStop() {
  if (stopDirection) return; // a rider calls this twice: when he mounts, and when his work ends
  // Once the use request has gone out, no cancel follows it.
  if (!sendGadgetComplete && gimmickObjectID != 0)
    Ask<Request_Use_Object_Cancel>(CM_USEOBJECT_CANCEL, gimmickObjectID);
  gadgetActionComplete = gadgetActionStart = false;
  gadgetActionStartTime = 0;
  // Keeps Release from cutting the display of the stop short. Initialize clears it again.
  interactCancel = true;
  if (!TakesTime()) return;
  if (Object().Shown()) return static_cast<void>(StartRoutine(InteractionStop()));

  // A hidden button has no stop to show, so it cleans up at once and takes the gadget from the
  // hero.
  ReleaseUI();
  Reset();
  if (const auto hero = FieldHero()) AddGadgetController(hero->gadgetController);
}

Routine ActionButton::InteractionStop() {
  stopDirection = true;
  UpdateSlideSetting(true);
  co_await Seconds(stopShownSeconds);
  // This stops all routines, including this one, so it has to stay the last step.
  OfferAgain();
}

// Gives up work that has overrun by more than 5 seconds. The hero is first freed from the gadget
// state, as OnClickGadget would otherwise refuse the next click.
void ActionButton::TakeRefusal() {
  const auto hero = FieldHero();
  if (hero && hero->GetState() == E_PC_State::ACTIVATE_GADGET) hero->ChangeStateForceIdle();
  if (!interactCancel) OfferAgain();
}

// Shows the button again, unless the hero has left the gadget's reach.
void ActionButton::OfferAgain() {
  // Looked up before Reset, which clears the id and takes the gadget off the list. If Reset brings
  // up another gadget, this one only joins the list again.
  const auto served = triggers.contains(gimmickObjectID) ? triggers.at(gimmickObjectID) : nullptr;
  ReleaseUI();
  Reset();
  AddGadgetController(served);
}

// An id of 0 means whichever gadget is served; any other id must match it.
void ActionButton::Release(std::uint32_t id) {
  if (interactCancel || (id != 0 && id != gimmickObjectID)) return;
  ReleaseUI();
  Reset();
}

void ActionButton::Reset() {
  const std::uint32_t served = gimmickObjectID;
  // Forget has to come first. ReleaseController may initialize the next gadget right away, and
  // Forget would then wipe it.
  Forget();
  ReleaseController(served);
}

// interactCancel and sendGadgetComplete are left alone here; Initialize resets them.
void ActionButton::Forget() {
  gimmickID = gimmickObjectID = 0;
  stopDirection = isActivate = gadgetActionComplete = gadgetActionStart = false;
  gadgetActionStartTime = 0;
  catchCount = 0;
}

void ActionButton::ReleaseUI() {
  StopAllRoutines();
  SetActionButtonActive(false);
  SetActiveSlider(false);
  SetTotalCountLabel(false);
  ShowHeroName(true);
}

void ActionButton::UpdateSlideSetting(bool cancelled) {
  // The row is found by gimmickID, so Initialize has to set that before it calls this.
  const auto* row = GimmickRow(gimmickID);
  if (!row || !slide || !text) return;
  CommonMethod::SetSprite(slide, cancelled ? "gauge_11" : row->gaugeSprite);
  text->SetText(Text(cancelled ? row->cancleLocalize : row->openLocalize));
}

void ActionButton::SetTotalCountLabel(bool visible) {
  SetShown(totalCountLabel, visible);
  // Shows finished rounds and their total, such as 1 / 3. The text is also updated while the label
  // is hidden.
  if (totalCountLabel) totalCountLabel->SetText(Format("{0} / {1}", catchCount, totalCount));
}

void ActionButton::SetActionButtonActive(bool shown) {
  ShowPart(button, shown, "SetActionButton_Active");
}

void ActionButton::SetActiveSlider(bool shown) {
  ShowPart(actionButtonSlider, shown, "SetActive_Slider", ". Slide Back");
  ShowPart(slide, shown, "SetActive_Slider", ". Slide");
  ShowPart(text, shown, "SetActive_Slider", ". Slide Text");
}
