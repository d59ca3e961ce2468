// The popups that the common host makes on demand, and finds again by their names.
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/scene/scene.h"
#include "features/settings/ui_popup_name_change.h"
#include "features/settings/ui_popup_option.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/social/guild_data.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/popups/ui_common.h"

namespace {

// Each popup is created under one of these names and destroyed by the same name, so opening and
// closing have to share the constant.
constexpr std::string_view optionName = "Panel_Option", nameChangeName = "Popup_NameChange";

// Returns false in every case, so it can end an || chain: the tooltip appears only when the check
// to its left has failed.
bool Refuse(std::string_view key) {
  ShowTooltipText(key);
  return false;
}

// The system variable holds the unique ID of the item, not an amount. A variable that isn't found,
// or a missing GameItem instance, counts as owning none.
bool OwnsItemOf(int variable) {
  const auto item = FindSystemVariable(variable);
  return item && GameItem::instance && GameItem::instance->GetItemAmount_UniqueID(*item) > 0;
}

} // namespace

void UI_Common::OpenOptionUI() {
  const auto path = IsKwEdition() ? "Prefabs/OutGame/OutGame_Common/Popup_OptionKW"
                                  : "Prefabs/OutGame/OutGame_Common/Popup_OptionCN";
  // Both editions use the same object name, so CloseOptionUI doesn't need to know which prefab was
  // loaded.
  const Ref<SceneObject> made = CreateUIPrefab(path, optionName, Object());
  if (!made) return;
  if (const auto window = made->Get<UI_PopupOption>()) return window->Open();
  LogMgr::LogError(LogEnum::Default,
                   "[UI_Common : OpenOptionUI] Fail GetComponent. Component Name = UI_PopupOpton");
}

void UI_Common::CloseOptionUI() {
  HideChat(false);
  DestroyChild(optionName);
}

// Shows the reason itself when it refuses. For a guild the leader check comes first, so a member
// who is not the leader reads about that even if the item is missing too. Types other than
// CHARACTER and GUILD pass unchecked.
bool UI_Common::CheckIsPossibleNameChange(NameChangeType type) const {
  if (type == NameChangeType::CHARACTER)
    return OwnsItemOf(VariableId::heroNameItem) || Refuse("IDS_Change_Nick_Error");
  if (type != NameChangeType::GUILD) return true;
  if (!GuildData::IsGuildLeader()) return Refuse("IDS_GuildNameChange_MasterError");
  return OwnsItemOf(VariableId::guildNameItem) || Refuse("IDS_GuildNameChange_Error");
}

void UI_Common::OpenNameChangeUI(NameChangeType type) {
  // Returns silently, because the check has already told the player why.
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
