#include "ui/hub/support_manager.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/helpers/lasting_instance.h"
#include "core/settings/edition.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/common_events.h"

COMPONENT(SupportManager);

void SupportManager::Describe(Kind<SupportManager>& kind) {
  kind.Operation("EventRemainTime", &SupportManager::EventRemainTime);
  kind.Operation("ContinuousBuff", &SupportManager::ContinuousBuff);
  kind.Operation("FinishAutoQuestProcessMessageBox", &SupportManager::FinishAutoQuestProcessMessageBox);
  kind.Operation("ResultBuyItem", &SupportManager::ResultBuyItem);
  kind.Operation("ResultBuyItemIdentifier", &SupportManager::ResultBuyItemIdentifier);
  kind.Operation("ResultRestoreItem", &SupportManager::ResultRestoreItem);
  kind.Operation("OnClickStory", &SupportManager::OnClickStory);
}

void SupportManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return Remove();
  // The guard can be raised from now on, so it must come down from now on, whatever becomes of the set-up.
  OnCommonEvent(*this, CommonEvent::UIFirstInitCheck, [this](EventParam&) { UIFirstInitChecker(); });
}

bool SupportManager::LoadingDataSetting() {
  const auto tables = TableManager::instance;
  lstLoadingInfo = tables->tableDataLoadingInfo.GetEnumerator();
  if (!IsKwEdition()) return true;
  for (const auto* buff : tables->tableDataBuffContinueDefine.GetEnumerator()) {
    continueUseConsume.try_emplace(buff->materialID, false);
  }
  return true;
}

void SupportManager::OnFrame() {
  EscapeButton();
}
