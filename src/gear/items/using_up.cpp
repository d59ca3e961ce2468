#include "gear/items/using_up.h"

#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/items/step_preview.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/questions.h"

using CommonClass::ItemInfo;

namespace {

constexpr int heroicGrade = 4, highGrade = 5;
constexpr std::size_t mostNames = 3; // a question has no room for more

// Lists what the player has added to the item: levels, options, sockets and gems.
std::string Gains(const BaseEquipItem& piece) {
  std::string gains;
  const auto add = [&gains](std::string_view key, std::size_t count, std::size_t usual = 0) {
    if (count > usual) gains += (gains.empty() ? "" : ", ") + Text(key, count);
  };
  add("IDS_UseUp_Level", static_cast<std::size_t>(piece.ItemLevel), 1);
  add("IDS_UseUp_Options", piece.RandomAbility.size());
  add("IDS_UseUp_Sockets", static_cast<std::size_t>(piece.QualityGrade));
  add("IDS_UseUp_Gems", static_cast<std::size_t>(piece.UseItemGemSlot()));
  return gains;
}

// Returns the level from which the hero can wear a piece that is worth keeping until then, or 0. The preview
// of the hero's figures doesn't show its loss, because it ignores what he can't wear yet.
std::int32_t KeptForLevel(const ItemInfo& item) {
  const auto* row = item.grade >= heroicGrade ? EquipmentRow(item.GetTableID()) : nullptr;
  const bool isForHero = row && (row->job == 0 || row->job == UserInfo::instance().Account().LeaderCharater);
  return isForHero ? WornFrom(item.GetTableID()) : 0;
}

// A costume counts as precious whatever its grade, because each one is sold only once.
bool IsPrecious(const ItemInfo& item) {
  if (!item.equip_item) return item.skill_book != nullptr;
  return item.isCostume || item.grade >= highGrade || KeptForLevel(item) > 0 ||
         item.equip_item->enchant_level > 0 || !Gains(*item.equip_item).empty();
}

std::string Describe(const ItemInfo& item) {
  std::string line = GameItem::GetItemName(item.GetProductType(), item.GetTableID());
  if (!item.equip_item) return line;
  if (item.equip_item->enchant_level > 0) line += fmt::format(" +{}", item.equip_item->enchant_level);
  std::string notes = Gains(*item.equip_item);
  if (const std::int32_t level = KeptForLevel(item); level > 0)
    notes = Text("IDS_UseUp_KeptForLevel", level) + (notes.empty() ? "" : ", ") + notes;
  return notes.empty() ? line : fmt::format("{} ({})", line, notes);
}

// Returns a rough measure of what a precious item is worth to the player, to find the one that he would miss
// most. A grade counts as much as a few enchant levels.
int WorthOf(const ItemInfo& item) {
  constexpr int ofGrade = 3;
  const int worth = ofGrade * item.grade;
  if (!item.equip_item) return worth;
  const BaseEquipItem& piece = *item.equip_item;
  return worth + piece.enchant_level + static_cast<int>(piece.RandomAbility.size()) + piece.QualityGrade +
         piece.UseItemGemSlot();
}

std::string NamesOfPrecious(const SharedItems& items, std::size_t most) {
  SharedItems precious;
  std::ranges::copy_if(items, std::back_inserter(precious),
                       [](const SharedItem& item) { return IsPrecious(*item); });
  GameItem::SortItems(precious, &GameItem::CompareItem);
  std::ranges::stable_sort(precious, std::greater(), [](const SharedItem& item) { return WorthOf(*item); });
  std::string names;
  for (std::size_t i = 0; i < std::min(precious.size(), most); ++i)
    names += (i > 0 ? "/n" : "") + Describe(*precious[i]);
  if (precious.size() > most) names += "/n" + Text("IDS_UseUp_More", precious.size() - most);
  return names;
}

// Returns "930 → 610", with a lower number in red. Returns only one number if both are equal.
std::string Change(std::int64_t now, std::int64_t later) {
  const std::string after = CommonMethod::GetCommaText(later);
  if (now == later) return after;
  return fmt::format(fmt::runtime(later < now ? "{} → [FF6A5A]{}[-]" : "{} → {}"),
                     CommonMethod::GetCommaText(now), after);
}

std::string FiguresOf(const StepPreview& preview, std::string_view heading = "IDS_UseUp_Best") {
  const auto& [now, later] = preview;
  return Text(heading) + "/n" +
         Text("IDS_UseUp_Figures", Change(now.attack, later.attack), Change(now.health, later.health),
              Change(now.defence, later.defence), Change(now.power, later.power));
}

// Tells what a failure would leave of the hero's power, if a success leaves more, and what prevents it.
std::string FailureNote(const UsingUp& step, const HeroFigures& success) {
  const StepPreview failed = PreviewStep(step.items, {});
  const bool isWorse = failed.IsWeaker() && failed.later != success;
  const std::string power = isWorse ? Change(failed.now.power, failed.later.power) : "";
  if (step.savedBy->empty()) return power.empty() ? "" : Text("IDS_UseUp_Failure", power);
  return power.empty() ? Text("IDS_UseUp_Saved", *step.savedBy)
                       : Text("IDS_UseUp_FailureSaved", power, *step.savedBy);
}

struct Wording {
  std::string_view title, question;
};

// Returns the keys of the texts for the question.
Wording WordingOf(const UsingUp& step, bool isPrecious) {
  if (!isPrecious) return {"IDS_System_Chat_Notice_001", "IDS_UseUp_GoOn"};
  if (step.savedBy) return {"IDS_UseUp_TitleRestorable", "IDS_UseUp_Restorable"};
  return {step.title, step.question};
}

// Returns the level from which the hero can wear what the step gives, or 0 if he can now. Ignores pieces that
// the step only improves.
std::int32_t GainWornFrom(const SharedItems& gained) {
  std::int32_t level = 0;
  for (const SharedItem& piece : gained) {
    const SharedItem before = GameItem::instance->GetInventoryItem(piece->GetUniqueID());
    if (!before || before->GetTableID() != piece->GetTableID())
      level = std::max(level, WornFrom(piece->GetTableID()));
  }
  return level;
}

} // namespace

std::string NamesOfPrecious(const SharedItems& items) {
  return NamesOfPrecious(items, mostNames);
}

void AskToUseUp(const UsingUp& step, VoidVoidDelegate useUp) {
  const StepPreview preview = PreviewStep(step.items, step.gained);
  const std::int32_t wornFrom = GainWornFrom(step.gained);
  const bool isCompared = preview.now != preview.later;
  std::string lines = NamesOfPrecious(step.items, isCompared ? 1 : mostNames);
  const bool isPrecious = !lines.empty();
  if (!isPrecious && wornFrom == 0 && !preview.IsWeaker()) return useUp();
  const auto add = [&lines](const std::string& line) {
    if (!line.empty()) lines += (lines.empty() ? "" : "/n") + line;
  };
  add(step.price);
  if (wornFrom > 0) add(Text("IDS_UseUp_WornFrom", wornFrom));
  if (isCompared) add(FiguresOf(preview));
  if (step.savedBy) add(FailureNote(step, preview.later));
  const auto [title, question] = WordingOf(step, isPrecious);
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text(title),
                                                  .text = Text(question, lines),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .onYes = std::move(useUp),
                                                  .name = "UsingUp"}); // a second tap replaces the question
}

void AskToBuy(std::int32_t tableId, VoidVoidDelegate buy) {
  WornFrom(tableId) > 0 ? AskToUseUp(UsingUp{.items = {}, .gained = {MakeItem(tableId)}}, std::move(buy))
                        : buy();
}

std::string LossOfStrength(const SharedItems& lost, const SharedItems& changed, std::string_view heading) {
  const StepPreview preview = PreviewStep(lost, changed);
  return preview.IsWeaker() ? FiguresOf(preview, heading) : "";
}
