// The button of a quest scroll, which gives the player the scroll's quest.
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/quest/quest_guide_manager.h"
#include "gear/item_use.h"
#include "gear/items/quest_gate.h"
#include "gear/items/use_item.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "ui/popups/alerts.h"

namespace {

const ItemUse scrolls({ItemKind::Q_SCROLL, ItemKind::Q_SCROLL_PARTY},
                      [](const TableDataMaterialItem& scroll) {
                        // The quest stays null if there is no manager or the tree lacks the id.
                        // Then the check for a running quest is skipped, and the scroll can still
                        // be used.
                        const auto quest = QuestGuideManager::instance
                                               ? QuestGuideManager::instance->FindScroll_ID(scroll.questID)
                                               : nullptr;
                        if (quest && quest->_qinfo->Proceeding)
                          return ShowTooltipText("IDS_QuestScroll_Runs");
                        // The lock is asked first, so a locked scroll isn't used up. The sound
                        // plays only if `UseItem` returns true.
                        if (!LockedByQuest(TeachingQuest::Scrolls) && UseItem(scroll.id))
                          SoundManager::Play(SoundDefine::FX::STAGE_START);
                      });

} // namespace
