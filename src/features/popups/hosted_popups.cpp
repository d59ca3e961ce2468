// The popups that the common host makes on demand, and finds again by their names.
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/scene/scene.h"
#include "entry/sign_in/ui_captcha.h"
#include "features/chat/chat_display.h"
#include "features/settings/ui_popup_name_change.h"
#include "features/settings/ui_popup_option.h"
#include "gear/items/item_tooltips.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/reset_on_sign_in.h"
#include "player/social/guild_data.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/popups/ui_common.h"

namespace {

// Makes popups from prefabs as children of the UI_Common object and gives them fixed names. The
// methods here keep no pointer to a popup: its name links the method that opens it with those that
// look it up or destroy it. Host reuses a popup that is already there, while the option and name
// change windows are created on each call. The two static objects below connect a sign-in reset
// and an item hook to the current instance, and do nothing while there is none.
constexpr std::string_view optionName = "Panel_Option", nameChangeName = "Popup_NameChange";
constexpr std::string_view itemInfoName = "Popup_SimpleItemInfo", captchaName = "Panel_Captcha";
constexpr std::string_view simpleItemInfoPath = "Prefabs/OutGame/OutGame_Common/Popup_SimpleItemInfo";

// The constant false lets a check end with `|| Refuse(key)`, which shows the reason exactly when
// the check fails.
bool Refuse(std::string_view key) {
  ShowTooltipText(key);
  return false;
}

// A missing table value or a missing GameItem instance counts as not owning the item.
bool OwnsItemOf(int variable) {
  const auto item = FindSystemVariable(variable);
  return item && GameItem::instance && GameItem::instance->GetItemAmount_UniqueID(*item) > 0;
}

const ResetOnSignIn nothingToType([] {
  if (UI_Common::instance) UI_Common::instance->CloseCaptchaOfPlay();
});

const DefineHook itemInfo(DescribeItem, [](std::int32_t item, Ref<SceneObject> beside) {
  if (UI_Common::instance) UI_Common::instance->OpenPopupSimpleItemInfoLayerUI(item, beside);
});

} // namespace

// Returns null if the prefab can't be made or has no T. A popup of the right type is returned as
// it stands, so callers have to call Open again to give it new content.
template <class T>
Ref<T> UI_Common::Host(std::string_view path, std::string_view name) {
  if (const Ref<SceneObject> there = Object().Find(name)) {
    if (const Ref<T> popup = there->Get<T>()) return popup;
    // The two item popups share a name but not a type. If the box popup is there and the simple
    // one is wanted, Get finds no T, and the old object has to go before another gets its name.
    there->Destroy();
  }
  const Ref<SceneObject> made = CreateUIPrefab(path, name, Object());
  return made ? made->Get<T>() : nullptr;
}

void UI_Common::DestroyChild(std::string_view name) {
  if (const Ref<SceneObject> child = Object().Find(name)) child->Destroy();
}

void UI_Common::OpenOptionUI() {
  // Both prefabs get the same object name, so CloseOptionUI works without asking for the edition.
  const auto path = IsKwEdition() ? "Prefabs/OutGame/OutGame_Common/Popup_OptionKW"
                                  : "Prefabs/OutGame/OutGame_Common/Popup_OptionCN";
  const Ref<SceneObject> made = CreateUIPrefab(path, optionName, Object());
  if (!made) return;
  if (const auto window = made->Get<UI_PopupOption>()) return window->Open();
  LogMgr::LogError(LogEnum::Default,
                   "[UI_Common : OpenOptionUI] Fail GetComponent. Component Name = UI_PopupOpton");
}

void UI_Common::CloseOptionUI() {
  RestartChat();
  DestroyChild(optionName);
}

// Has a visible effect in spite of being const: a refusal also shows its reason. Types other than
// CHARACTER and GUILD pass without a check.
bool UI_Common::CheckIsPossibleNameChange(NameChangeType type) const {
  if (type == NameChangeType::CHARACTER)
    return OwnsItemOf(VariableId::heroNameItem) || Refuse("IDS_Change_Nick_Error");
  if (type != NameChangeType::GUILD) return true;
  // Rank comes before the item, so a member who isn't the leader reads about his rank even if he
  // owns the item.
  if (!GuildData::IsGuildLeader()) return Refuse("IDS_GuildNameChange_MasterError");
  return OwnsItemOf(VariableId::guildNameItem) || Refuse("IDS_GuildNameChange_Error");
}

void UI_Common::OpenNameChangeUI(NameChangeType type) {
  if (!CheckIsPossibleNameChange(type)) return;
  const auto made =
      CreateUIPrefab("Prefabs/OutGame/OutGame_Common/Popup_NameChange", nameChangeName, Object());
  if (!made) return;
  const auto popup = made->Get<UI_PopupNameChange>();
  if (!popup) {
    return LogMgr::LogError(
        LogEnum::Default,
        "[UI_Common : OpenNameChangeUI] Fail GetComponent. Component Name = UI_PopupNameChange");
  }
  popup->Open(type);
}

void UI_Common::CloseNameChangeUI() {
  DestroyChild(nameChangeName);
}

void UI_Common::OpenPopupSimpleItemInfoUI(std::int32_t itemIdx, Ref<SceneObject> itemTr, float dx) {
  constexpr std::string_view boxInfoPath = "Prefabs/OutGame/OutGame_Common/Popup_ItemBoxInfo";
  Ref<ItemTooltip> tooltip;
  // The kind of item decides which popup is hosted. Both end up as an ItemTooltip, so one Open
  // call serves them.
  if (CommonClass::ItemInfo(itemIdx).item_kind == ItemKind::ITEM_BOX) {
    tooltip = Host<UI_Popup_ItemBoxInfo>(boxInfoPath, itemInfoName);
  } else {
    tooltip = Host<UI_Popup_SimpleItemInfo>(simpleItemInfoPath, itemInfoName);
  }
  if (tooltip) tooltip->Open(itemIdx, itemTr, dx);
}

// Uses the simple popup for boxes too, unlike OpenPopupSimpleItemInfoUI, and moves it to the UI
// layer.
void UI_Common::OpenPopupSimpleItemInfoLayerUI(std::int32_t itemIdx, Ref<SceneObject> itemTr) {
  const auto popup = Host<UI_Popup_SimpleItemInfo>(simpleItemInfoPath, itemInfoName);
  if (!popup) return;
  popup->Open(itemIdx, itemTr);
  popup->Object().layer = LayerNamed("UI");
}

void UI_Common::ClosePopupSimpleItemInfoUI() {
  DestroyChild(itemInfoName);
}

void UI_Common::OpenCaptcha(std::function<void()> successEvent, const std::string& key) {
  const auto captcha = Host<UI_Captcha>("Prefabs/OutGame/OutGameEtc/Panel_Captcha", captchaName);
  if (!captcha) return;
  captcha->Open(std::move(successEvent), key);
  LogMgr::Log(LogEnum::Captcha, "[Captcha] UI.Common OpenCaptcha (Instantiate Prefab), prefab : {}",
              captcha->Object().name);
}

bool UI_Common::IsOpenedCaptcha() const {
  // The child itself is the state, so there is no flag to keep in step when a captcha closes.
  return Object().Find(captchaName) != nullptr;
}

void UI_Common::CloseCaptchaOfPlay() {
  const Ref<SceneObject> captcha = Object().Find(captchaName);
  // A captcha at the gate is left open; CloseCaptcha closes either sort.
  if (captcha && !captcha->Get<UI_Captcha>()->IsAtGate()) CloseCaptcha();
}

void UI_Common::CloseCaptcha() {
  if (const Ref<SceneObject> captcha = Object().Find(captchaName)) captcha->Get<UI_Captcha>()->Close(true);
}
