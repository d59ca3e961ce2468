/*
 * Sets the label's text once, when the component starts, from the download texts or the ordinary
 * ones as not_bundle says. Without a label it does nothing.
 */
#include "ui/widgets/ui_label_localize.h"

#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"

COMPONENT(UI_LabelLocalize);

void UI_LabelLocalize::Describe(Kind<UI_LabelLocalize>& kind) {
  kind.Member("local_id", &UI_LabelLocalize::local_id);
  kind.Member("not_bundle", &UI_LabelLocalize::not_bundle);
}

void UI_LabelLocalize::OnStart() {
  const Ref<Label> label_target = Object().Get<Label>();
  if (!label_target) return;
  label_target->SetText(not_bundle ? GameOption::GetDownloadLocalize(local_id) : Text(local_id));
}
