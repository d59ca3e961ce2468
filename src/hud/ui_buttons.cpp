/*
 * Keeps one static map from button to widgets and changes the look and the handlers of the pad's
 * buttons through it. OnCreate fills the map by way of Register, and the other methods look their
 * widgets up there, so they have no effect on a button before it is registered. Enable_SceneChange
 * resets the pad for a loaded scene and, in online scenes, drops the attached handlers. A hero
 * must therefore attach its actions with OnPadClick and OnPadPress after that call. Highlights are
 * copied from templates on first use and then kept.
 */
#include "hud/ui_buttons.h"

#include "combat/team/character_manager.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/tap_guard.h"
#include "hud/hud_widgets.h"
#include "hud/ui_button_icons.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/event_pages.h"

COMPONENT(UI_Buttons);

using enum E_BUTTONS;

namespace {

constexpr double messageSeconds = 2;
// Row whose unlock level decides whether VEHICLE is locked.
constexpr std::int32_t vehicleMenuRow = 104;
constexpr Vec3 kwScanPosition{-13, 212, 0};

// Returns the template of the button's highlight, or "" if it has none.
std::string_view EffectOf(E_BUTTONS button) {
  // Buttons outside these cases, such as ATTACK and DODGE, get an empty path. MakeEffect then
  // returns null, and ShowBtnEffect logs a warning.
  switch (button) {
    case AUTO:
    case ITEM_QUICK_SLOT2:
      return "Prefabs/Effect/FX_UI_AutoBTNon";
    case SKILL1:
    case SKILL4:
      return "Prefabs/Effect/FX_UI_IngameSkillBtn_Blue";
    case SKILL2:
    case SKILL5:
      return "Prefabs/Effect/FX_UI_IngameSkillBtn_Green";
    case SKILL3:
      return "Prefabs/Effect/FX_UI_IngameSkillBtn_Yellow";
    default:
      return {};
  }
}

// Decides whether Enable_SceneChange detaches the handlers. In a scene that isn't listed here they
// stay attached.
bool IsOnline(E_SceneType scene) {
  using enum E_SceneType;
  return scene == LOBBY || scene == GUILDLOBBY || scene == BASE || scene == FIELD || scene == DUNGEON ||
         scene == GUILD_RAID;
}

} // namespace

void UI_Buttons::ButtonInfo::Describe(RecordMembers<ButtonInfo>& members) {
  members.Member("e_button", &ButtonInfo::e_button);
  members.Member("obj_button", &ButtonInfo::obj_button);
}

void UI_Buttons::Describe(Kind<UI_Buttons>& kind) {
  kind.Member("lst_button", &UI_Buttons::lst_button);
  // SetButtonMessage passes this same name to CancelCalls and CallLater, so change the strings
  // together.
  kind.Operation("DisableButtonMessage", &UI_Buttons::DisableButtonMessage);
  kind.Operation("OnClickAdReward", &UI_Buttons::OnClickAdReward);
  kind.Operation("OnClickEventBitCoin", &UI_Buttons::OnClickEventBitCoin);
}

void UI_Buttons::OnCreate() {
  instance = *this; // replaces the stage's pad, which may still exist when the town's pad is created
  // Registering comes before the ActiveButton calls, which find nothing in an empty map. OnFrame
  // may run OnCreate again, and that puts the lock and manual flags back to their defaults.
  for (const ButtonInfo& info : lst_button) Register(info);
  DisableButtonMessage();

  ActiveButton(AD_REWARD, false);
  // Without a GameOption the button is hidden.
  ActiveButton(EVENTBITCOIN, GameOption::instance && GameOption::instance->isShowP2EUI);
  if (!IsKwEdition()) return;
  ActiveButton(CHARGE, false);
  if (const auto scan = GetBtnObject(SCAN)) scan->SetLocalPosition(kwScanPosition);
}

void UI_Buttons::OnStart() {
  // The slots show item counts, so a change in the bag must redraw them just like a change of the
  // slots themselves.
  for (const Change what : {Change::QuickSlots, Change::Bag})
    OnChange(*this, what, [this] { ShowQuickSlots(); });
}

void UI_Buttons::Register(const ButtonInfo& info) {
  // An entry without an object is skipped. If an older pad had the same button, its widgets stay
  // in the map.
  if (!info.obj_button) return;
  const SceneObject& object = *info.obj_button;
  const E_BUTTONS key = info.e_button;
  const Ref<Button> button = object.Get<Button>();
  // Replaces the whole entry, so no widget of an older pad is mixed with the new ones. The pressed
  // scale is kept because SetButtonScale overwrites the button's own value with 1 and needs the
  // layout's value to restore it.
  dic_button[key] = {.object = info.obj_button,
                     .button = button,
                     .spt_coolTime = FindWidget<Sprite>(object, "spt_CoolTime"),
                     .coolTimeGround = FindWidget<Sprite>(object, "spt_bg_CoolTime"),
                     .spt_chargeTime = FindWidget<Sprite>(object, "spt_ChargeTime"),
                     .coolTimeLabel = FindWidget<Label>(object, "lbl_Time"),
                     .pressedScale = button ? button->pressedScale : 1};
  dic_lock_btn[key] = false;
  // A button starts as manual until UpdateManualSkill applies the stored choice. The entry itself
  // matters too: ChooseManual and UpdateManualSkill ignore buttons that have none.
  manualSkillButtons[key] = true;

  // The calls from here on look the button up in dic_button, so the entry must exist by now.
  SetFill(WidgetsOf(key).spt_coolTime, 0);
  DrawCoolTime(key, false);
  if (key == ATTACK) EndChargeTime();
  if (IsQuickSlot(key)) ClearQuickSlot(key);
}

// Uses find, not [], so that asking for an unknown button doesn't add an entry. Callers need to
// check only the widget that they use.
const UI_Buttons::Widgets& UI_Buttons::WidgetsOf(E_BUTTONS button) {
  static const Widgets none;
  const auto found = dic_button.find(button);
  return found == dic_button.end() ? none : found->second;
}

Ref<SceneObject> UI_Buttons::GetBtnObject(E_BUTTONS button) {
  return WidgetsOf(button).object;
}

// Gives the object a touch area if it has none, so even a mere query can change the button.
Ref<TouchArea> UI_Buttons::GetEventListener(E_BUTTONS button) {
  const auto object = GetBtnObject(button);
  return object ? Ref<TouchArea>(object->GetOrAdd<TouchArea>()) : nullptr;
}

void UI_Buttons::ActiveButton(E_BUTTONS button, bool isActive) {
  SetShown(GetBtnObject(button), isActive);
}

void UI_Buttons::SetActiveGameObject(E_BUTTONS button, std::string_view path, bool isActive) {
  if (const auto object = GetBtnObject(button)) SetShown(object->Find(path), isActive);
}

void UI_Buttons::EnabledButton(E_BUTTONS button, bool isEnabled, bool isDimmed) {
  const Widgets& widgets = WidgetsOf(button);
  if (widgets.button) widgets.button->SetEnabled(isEnabled);
  // The cover is filled even for an enabled button, but filling doesn't make it visible. Without
  // `isDimmed` its visibility stays as it was.
  SetFill(widgets.spt_coolTime, 1);
  if (isDimmed) SetDrawn(widgets.spt_coolTime, !isEnabled);
}

void UI_Buttons::SetButtonScale(E_BUTTONS enumButton, const Vec3& changeScale, bool isEnableButtonScale) {
  const Widgets& widgets = WidgetsOf(enumButton);
  // A pressed scale of 1 keeps the button's size under the finger. Passing true brings back the
  // scale that Register saved.
  if (widgets.button) widgets.button->pressedScale = isEnableButtonScale ? widgets.pressedScale : 1;
  if (widgets.object) widgets.object->SetLocalScale(changeScale);
}

void UI_Buttons::SetRedDotToButton(E_BUTTONS button, bool isVisible) {
  SetActiveGameObject(button, "spt_dirty", isVisible);
}

void UI_Buttons::ShowBtnEffect(E_BUTTONS type, bool isShow) {
  // The first call creates the highlight, even if it is only to be hidden. After a failure the
  // entry stays null, so the next call tries again.
  Ref<SceneObject>& effect = buttonEffects[type];
  if (!effect) effect = MakeEffect(type);
  if (!effect)
    return LogMgr::LogWarning(LogEnum::Default, "The pad has no effect for the button {}", NameOf(type));
  effect->SetActive(isShow);
}

// Returns null if the button, its path or the template is missing. For AUTO, the button and its
// parent are set to scale 1 before the copy is placed under the button.
Ref<SceneObject> UI_Buttons::MakeEffect(E_BUTTONS button) {
  const auto object = GetBtnObject(button);
  const std::string_view path = EffectOf(button);
  const Ref<SceneObject> original = object && !path.empty() ? LoadTemplate(path) : nullptr;
  if (!original) return {};
  if (button == AUTO) {
    object->SetLocalScale(Vec3(1));
    if (const auto parent = object->Parent()) parent->SetLocalScale(Vec3(1));
  }
  return original->CopyUnder(object, SceneObject::Place::Zero);
}

// The picture follows the team's own state, while the highlight follows `isAutoAI`. Without a team
// only the highlight changes.
void UI_Buttons::SetAutoIcon(bool isAutoAI, bool isAutoSkill) {
  if (const auto team = CharacterManager::instance)
    UI_ButtonIcons::SetAutoIcon(team->isControlledByAI, isAutoSkill);
  SetAutoIcon(isAutoAI);
}

void UI_Buttons::SetVehicleIcon() {
  const auto* scene = GlobalUtil::GetApplicationLoaded_SceneInfo();
  if (!scene) return;
  ActiveButton(VEHICLE, scene->vehicleFunction != 0);
  SetVehicleLock();
}

void UI_Buttons::SetVehicleLock() {
  if (!GetBtnObject(VEHICLE)) return;
  const auto* menu = TableManager::instance->tableDataUIMainCategory.GetData(vehicleMenuRow);
  if (!menu) return;
  // With an unlock level of 20, a player of level 19 sees the locked picture with the number 20.
  // At level 20 the other picture appears, and level 0 hides the number.
  const bool locked = UserInfo::instance().GetLevel() < menu->unlockLevel;
  UI_ButtonIcons::SetButtonIcon(VEHICLE, locked ? "btn_riding_01" : "btn_riding_02",
                                locked ? menu->unlockLevel : 0);
  SetActiveGameObject(VEHICLE, "Icon", locked);
  EnabledButton(VEHICLE, !locked, true);
  SetLockBtn(VEHICLE, locked);
}

void UI_Buttons::SetRestIcon() {
  if (const auto* scene = GlobalUtil::GetApplicationLoaded_SceneInfo())
    ActiveButton(REST, scene->restFunction != 0);
}

// The label is not below the pad but below its parent, so a pad without a parent has no message
// line.
Ref<Label> UI_Buttons::GetButtonMessage() const {
  const auto parent = Object().Parent();
  return parent ? FindWidget<Label>(*parent, "Message/lbl_Message") : nullptr;
}

void UI_Buttons::SetButtonMessage(std::string_view message) {
  const Ref<Label> line = GetButtonMessage();
  // An empty message leaves the current line and its timer alone.
  if (message.empty() || !line) return;
  line->SetText(message);
  SetShown(line, true);
  // Without this, the timer of an earlier message would hide the new one too soon. If a second
  // message comes after 1.5 seconds, it now stays until 3.5 seconds instead of 2.
  CancelCalls("DisableButtonMessage");
  CallLater("DisableButtonMessage", messageSeconds);
}

void UI_Buttons::DisableButtonMessage() {
  SetShown(GetButtonMessage(), false);
}

void UI_Buttons::SetTooltipBalloon(E_BUTTONS enumButton, std::string_view text) {
  if (const auto object = GetBtnObject(enumButton)) ShowBalloon(object->Find("TooltipBalloon"), text);
}

void UI_Buttons::Enable_SceneChange() {
  ShowQuickSlots();
  ClearAllSkillCoolTime();
  // The previous scene's hero counted down these cool-times. Clear them, or the buttons stay locked.
  for (const E_BUTTONS button : {ATTACK, SCAN, VEHICLE, REST}) ClearCoolTime(button);
  DisableButtonMessage();
  // Must follow the clearing of VEHICLE above, which removes the cover and makes the button
  // touchable. A locked button is disabled and covered again here.
  SetVehicleIcon();
  SetRestIcon();
  if (IsOnline(GlobalUtil::GetApplicationLoaded_SceneType())) DetachHandlers();
}

void UI_Buttons::DetachHandlers() {
  // These buttons may carry press and release handlers from OnPadPress, so all three lists are
  // emptied. The second group loses only its clicks. VEHICLE and SCAN are in neither group and
  // keep their handlers.
  for (const E_BUTTONS button : {ATTACK, SKILL1, SKILL2, SKILL3, SKILL4, SKILL5, DODGE, CHARGE}) {
    const auto listener = GetEventListener(button);
    if (!listener) continue;
    listener->click.Clear();
    listener->press.Clear();
    listener->release.Clear();
  }
  for (const E_BUTTONS button :
       {AUTO, TARGET, REST, ITEM_QUICK_SLOT1, ITEM_QUICK_SLOT2, ITEM_QUICK_SLOT3, ITEM_QUICK_SLOT4}) {
    if (const auto listener = GetEventListener(button)) listener->click.Clear();
  }
}

// Empties the special gauges, since the charge belongs to the hero that was replaced.
void UI_Buttons::ResetToUnitChange() {
  for (int slot = 0; slot < skillSlots; ++slot) EndSkillSpecialCharge(ButtonOfSlot(slot));
}

void UI_Buttons::OnClickAdReward() {
  CommonMethod::CreateEventOpenPopup_AdPopcorn("");
}

void UI_Buttons::OnClickEventBitCoin() {
  Open(Page::ScoreEvent);
}

void OnPadClick(Component& owner, E_BUTTONS button, std::function<void()> handler) {
  const auto area = UI_Buttons::GetEventListener(button);
  if (!area) return;
  // Skills and attacks have sounds of their own.
  if (button == AUTO || button == VEHICLE || button == SCAN)
    area->click.Add(owner, [] { SoundManager::Play(SoundDefine::FX::BTN_1); });
  area->click.Add(owner, std::move(handler));
}

void OnPadPress(Component& owner, E_BUTTONS button, const std::function<void(bool)>& handler) {
  const auto area = UI_Buttons::GetEventListener(button);
  if (!area) return;
  // The handler is captured by value: the parameter is a reference that may end with this call,
  // and both lambdas need it later. It gets true on press and false on release.
  area->press.Add(owner, [handler] { handler(true); });
  area->release.Add(owner, [handler] { handler(false); });
  area->click.Add(owner, &TapGuard::TapOpensNothing);
}
