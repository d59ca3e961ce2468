/*
 * Opens the help page that the helper table links to a topic, and sets whether a help button is
 * shown.
 */
#include "ui/hub/shortcuts.h"

#include "engine/scene/object.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/popups/alerts.h"
#include "ui/popups/event_pages.h"
#include "ui/widgets/ui_utility.h"

void CommonMethod::CallHelper(HelperType topic) {
  const auto* page = TableManager::instance->tableDataHelper.GetData(static_cast<std::int32_t>(topic));
  // A topic without a row or link gets the alert below instead.
  if (page && !page->LinkURL.empty()) {
    return CreateEventOpenEvent(page->LinkURL, Text(page->localizeName), page->helperType);
  }
  ShowAlert(Text("IDS_Button_NotUsed"));
}

void CommonMethod::SetShowHelperButton(Ref<SceneObject> button) {
  constexpr std::int32_t helpButtonsCommand = 36;
  // Without a value the button stays as it is; 0 hides it, and other numbers show it.
  if (const auto shown = CommandNumber(helpButtonsCommand)) SetShown(button, *shown != 0);
}
