// Crafting the selected recipe: the checks before it, the request, and the results.
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/progress_bar.h"
#include "features/crafting/make_item_results.h"
#include "features/crafting/material_popup.h"
#include "features/crafting/ui_normal_make_item.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/items/using_up.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "net/err_packet.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/price.h"
#include "ui/widgets/top_bar.h"

namespace {

constexpr float answerTime = 5, gaugeTime = 50.0f / 60;

// Tells the player why he can't craft. Always returns false, for use at the end of a check.
bool Refuse(std::string_view text, std::string_view title) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text(title), .text = Text(text)});
  return false;
}

bool IsInShop(std::int32_t material) {
  const auto* row = MaterialRow(material);
  return row && std::ranges::count(row->GuildType, static_cast<std::int32_t>(DROP_TYPE::SHOPCATEGORY)) > 0;
}

} // namespace

// Offers the way to the shop, or to the rune's other sources if the shop doesn't sell it.
void UI_NormalMakeItem::OfferRune(std::size_t rune) {
  constexpr std::array missing{"IDS_NMake_EmptyShield", "IDS_NMake_EmptyRate", "IDS_NMake_EmptyRate_2"};
  const std::int32_t id = RuneId(rune);
  const bool isInShop = IsInShop(id);
  AskPlayer({.title = "IDS_NMake_Emptypop",
             .text = Text(missing[rune]),
             .yes = isInShop ? "IDS_Shop_Move_Button_01" : "IDS_NMake_RuneSources",
             .onYes = AnswerTo(*this, [this, id, isInShop] {
               isInShop ? OpenShopAt(materialCategory, id) : OpenSubItemPopup(id);
             })});
}

bool UI_NormalMakeItem::IsReady() {
  if (!hasMaterials) return Refuse("IDS_NMake_Fail Desc", "IDS_NMake_Failpop");
  if (!cost->CanPay()) return Refuse("IDS_MakeItem_Gold_Fail_Desc", "IDS_MakeItem_Gold_Fail_Title");
  for (std::size_t i = 0; i < runes.size(); ++i) {
    if (!runes[i].isUsed || GameItem::instance->GetItemAmount_UniqueID(RuneId(i)) >= itemCount) continue;
    OfferRune(i);
    return false;
  }
  return true;
}

void UI_NormalMakeItem::ItemMake() {
  if (isMakeButtonLocked || !recipe || itemCount < 1 || !IsReady()) return;
  SendRecipe();
}

// Describes what crafting does with these materials. Each product keeps the enchant level of the first piece
// from which it is made.
UsingUp UI_NormalMakeItem::StepWith(const SharedItems& used) const {
  UsingUp step{used};
  SharedItems pieces;
  std::ranges::copy_if(used, std::back_inserter(pieces),
                       [](const SharedItem& item) { return item->equip_item != nullptr; });
  const auto count = static_cast<std::size_t>(itemCount);
  if (const auto* row = EquipmentRow(recipe->Item_Idx)) {
    for (std::size_t i = 0; i < count; ++i) {
      step.gained.push_back(MakeItem(ProductType::Equip, 0, recipe->Item_Idx, 1));
      const std::size_t material = i * (pieces.size() / count);
      const int level = pieces.empty() ? 0 : pieces[material]->equip_item->enchant_level;
      step.gained.back()->UpdateEnchantEquipItemAbillity(std::min(level, row->enchant_max_level));
    }
  }
  if (SuccessRate() >= certain) return step;
  if (runes[0].isUsed) {
    step.question = "IDS_UseUp_OnSuccess";
  } else {
    step.savedBy = RuneId(0) > 0 ? GameItem::GetItemName(ProductType::MaterialItem, RuneId(0)) : "";
  }
  return step;
}

// Sends the request. From the equipment and books that the player has chosen, uses only as many as needed.
void UI_NormalMakeItem::SendRecipe() {
  Request_MakeItem request(WorldMap_CM_Protocol::CM_MAKE_ITEM);
  request.m_nID = static_cast<std::uint32_t>(recipe->reference_id);
  request.m_nValue = static_cast<std::uint32_t>(itemCount);
  request.m_nUseProtectItem = runes[0].isUsed;
  request.m_nUserSuccessItem = runes[1].isUsed;
  request.m_nUserSuccessItem2 = runes[2].isUsed;
  SharedItems used;
  for (std::size_t i = 0; i < recipe->Material_idx.size(); ++i) {
    int needed = recipe->Material_value[i] * itemCount;
    for (const SharedItem& item : UI_PopupSelectInvenItem::GetSavedSelectedItems()) {
      if (item->GetTableID() != recipe->Material_idx[i] || needed-- <= 0) continue;
      request.Select(item->GetProductType(), static_cast<std::uint64_t>(item->GetUniqueID()));
      used.push_back(item);
    }
  }
  AskToUseUp(StepWith(used), AnswerTo(*this, [this, request] {
               // Only the server knows whether the materials make room for the product.
               const auto explain = [](AskFailure failure) {
                 if (E_ERR_PACKET{failure.error} == E_ERR_PACKET::ERR_ITEM_MAKE_FAIL_REWARD_ITEM)
                   Refuse("IDS_MakeItem_inven_Fail_Desc", "IDS_MakeItem_inven_Fail_Title");
               };
               if (AskOnce(request, {std::nullopt, Nothing, explain})) Lock(answerTime);
             }));
}

void UI_NormalMakeItem::Lock(float seconds) {
  lock.Stop();
  lock = StartRoutine(LockMakeButton(seconds));
}

Routine UI_NormalMakeItem::LockMakeButton(float seconds) {
  isMakeButtonLocked = true;
  co_await Seconds(seconds);
  isMakeButtonLocked = false;
}

void UI_NormalMakeItem::ItemMakeSuccess(const Receive_MakeItem& made) {
  resultData = made;
  making->Play(GaugeAnimation(), [this] {
    making->Object().SetActive(false);
    SoundManager::Play(SoundDefine::FX::IMPACT_MAKE_FINISH);
    ShowResults();
  });
}

Routine UI_NormalMakeItem::GaugeAnimation() {
  SoundManager::Play(SoundDefine::FX::IMPACT_MAKE_DOING);
  for (float time = 0; time < gaugeTime; time += Time().delta) {
    gauge->SetValue(time / gaugeTime);
    co_await NextFrame();
  }
}

void UI_NormalMakeItem::ShowResults() {
  const auto* made =
      TableManager::instance->tableDataNormalMakeItem.GetData(static_cast<std::int32_t>(resultData.nID));
  if (made) results->MakeResutPopupOn(*made, resultData.listResult);
  Select(selected);
  AskToShow(*this, Request_MakeItemLimitInfo(WorldMap_CM_Protocol::CM_MAKE_ITEM_LIMIT_INFO));
}

void UI_NormalMakeItem::ClosePopup() {
  lock.Stop();
  isMakeButtonLocked = false;
  SelectItem();
}
