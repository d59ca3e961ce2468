/*
 * Brings the hero's fragment count from the server's message to the HUD. The handler stores the
 * new total in the character's status and passes it to the counter, which for a pickup also plays
 * an effect, delays the new number and shows a plus. The plus keeps its place in the world and is
 * moved on the screen in each late frame, until NofityTweenAlpha_Off hides it.
 */
#include "world/panels/fragments.h"

#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/label.h"
#include "player/account/user_info.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

COMPONENT(UI_WorldMapFragmentInfo);
COMPONENT(UI_WorldMap_FragUI);
COMPONENT(UI_WorldMap_FieldUserInfo);

namespace {

constexpr double secondsToCount = 0.5;
constexpr float markHeight = 0.1f;

// Updates the number of fragments. The message that comes when the hero enters a scene has no position,
// because he hasn't picked up anything.
void CountFragments(const Receive_MFragmentInfo& info) {
  UserInfo::instance().GetCurrentCharacterStatus().MFragment = static_cast<std::int32_t>(info.count);
  const auto counter = UI_WorldMapFragmentInfo::instance;
  // The status above is updated even if the scene has no counter.
  if (!counter) return;
  // Both coordinates must be 0, so a pickup at x = 0, z = 5 still counts as one.
  if (info.pos.x == 0 && info.pos.z == 0) return counter->ReceivedFragmentCount(static_cast<int>(info.count));
  counter->GetFragment(info, 0);
}

// Building this constant registers the handler when the program starts.
const PacketFamily fragments(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_MFragmentInfo>({WorldMap_SM_Protocol::FIELD_SM_ITEM_MFRAGMENTINFO}, CountFragments);
});

} // namespace

void UI_WorldMapFragmentInfo::Describe(Kind<UI_WorldMapFragmentInfo>& kind) {
  kind.Member("lbl_fragCount", &UI_WorldMapFragmentInfo::lbl_fragCount);
  kind.Member("shown", &UI_WorldMapFragmentInfo::shown);
}

void UI_WorldMapFragmentInfo::GetFragment(const Receive_MFragmentInfo& info, float /*height*/) {
  // The height argument is ignored, and the place follows from x and z alone.
  const Vec3 place = GlobalUtil::GetWorldPosition(info.pos.x, info.pos.z);
  PickUp(place, static_cast<int>(info.count));
  if (UI_WorldMap_FragUI::instance) UI_WorldMap_FragUI::instance->DisplayFragmentUI(place);
}

void UI_WorldMapFragmentInfo::GetFragment_Test(Vec2 position, float height, int count) {
  PickUp({position.x, height, position.y}, count);
  if (const auto hero = FieldHero(); hero && UI_WorldMap_FragUI::instance)
    UI_WorldMap_FragUI::instance->DisplayFragmentUI(hero->nickNameUITransform->Position());
}

void UI_WorldMapFragmentInfo::PickUp(const Vec3& place, int count) {
  if (EffectManager::instance)
    EffectManager::instance->Fetch(EffectType::PLAYER_FRAGMENT, place, noRotation, true);
  // A hidden counter gets the number at once and doesn't depend on a routine.
  if (!Object().Shown()) return ReceivedFragmentCount(count);
  StartRoutine(DisplayCount(count));
}

// The count is a total, not an increase, so two pickups within half a second simply write their
// totals one after the other.
Routine UI_WorldMapFragmentInfo::DisplayCount(int count) {
  co_await Seconds(secondsToCount);
  ReceivedFragmentCount(count);
  if (shown) shown->Restart();
}

void UI_WorldMapFragmentInfo::ReceivedFragmentCount(int count) {
  if (lbl_fragCount) lbl_fragCount->SetText(std::to_string(count));
}

void UI_WorldMap_FragUI::Describe(Kind<UI_WorldMap_FragUI>& kind) {
  kind.Member("obj_plus", &UI_WorldMap_FragUI::obj_plus);
  kind.Operation("NofityTweenAlpha_Off", &UI_WorldMap_FragUI::NofityTweenAlpha_Off);
}

void UI_WorldMap_FragUI::OnCreate() {
  instance = *this;
  Object().SetActive(false);
}

// A second pickup during the fade moves the plus to the new place and starts the fade again.
void UI_WorldMap_FragUI::DisplayFragmentUI(const Vec3& position) {
  isDisplayed = true;
  uiPosition = position + up * markHeight;
  Object().SetActive(true);
  if (const auto tweenLabelAlpha = obj_plus->Get<AlphaTween>()) tweenLabelAlpha->Restart();
}

void UI_WorldMap_FragUI::OnLateFrame() {
  const Ref<Camera> world = Camera::Main(), interface = InterfaceCamera::Of(*obj_plus);
  // Goes through screen coordinates, because the world and the interface have different cameras.
  if (isDisplayed && world && interface)
    obj_plus->SetPosition(interface->FromScreen(world->ToScreen(uiPosition)));
}

void UI_WorldMap_FragUI::NofityTweenAlpha_Off() {
  Object().SetActive(false);
  uiPosition = Vec3(0);
  isDisplayed = false;
}
