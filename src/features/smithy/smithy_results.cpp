// The smith, and the panels that are shown while he works and when he has finished.
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/widgets/label.h"
#include "features/smithy/smithy_items.h"
#include "features/smithy/smithy_option_lines.h"
#include "features/smithy/smithy_speech.h"
#include "features/smithy/smithy_view.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

COMPONENT(SmithyOptionLines);

void SmithyOptionLines::Describe(Kind<SmithyOptionLines>& kind) {
  kind.Widget("SpriteOption1", &SmithyOptionLines::first);
  kind.Widget("SpriteOption2", &SmithyOptionLines::second);
  kind.Widget("SpriteOption3", &SmithyOptionLines::third);
}

void SmithyOptionLines::Show(const std::array<std::string, 3>& texts) {
  // `i` advances in the last statement of the round, so both lines read the same text. The views
  // and the texts must stay equal in number and order.
  for (std::size_t i = 0; const auto& line : {first, second, third}) {
    line->SetActive(!texts[i].empty());
    line->Find("Label")->Get<Label>()->SetText(texts[i++]);
  }
}

// Switches the smith between working and sitting by `isWorking`.
class UI_SmithyBlackSmith : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyBlackSmith>& kind) {
    kind.Operation("AniEventHammerHit", &UI_SmithyBlackSmith::AniEventHammerHit);
  }
  void Show(const UI_SmithyData& data) override {
    const Ref<Animator> animator = Object().Get<Animator>();
    const std::string_view state = data.isWorking ? "hammering" : "sitidle";
    // Show runs at each refresh, so an animation that is already playing is left alone instead of
    // being started again.
    if (!animator->In(state)) animator->Play(state);
  }
  void AniEventHammerHit(const std::string& soundName) { SoundManager::Play(soundName); }
};

COMPONENT(UI_SmithyBlackSmith);

// Base class of objects that are visible only during a production.
class SmithyAtWork : public SmithyView {
 public:
  void Show(const UI_SmithyData& data) override { Object().SetActive(data.isWorking); }
};

class UI_SmithyFXCharacter : public SmithyAtWork {
 public:
  static void Describe(Kind<UI_SmithyFXCharacter>&) {}
};

COMPONENT(UI_SmithyFXCharacter);

class UI_SmithyFXMaterial : public SmithyAtWork {
 public:
  static void Describe(Kind<UI_SmithyFXMaterial>&) {}
};

COMPONENT(UI_SmithyFXMaterial);

// Blocks all touches.
class UI_SmithyPanelTouchLimit : public SmithyAtWork {
 public:
  static void Describe(Kind<UI_SmithyPanelTouchLimit>&) {}
};

COMPONENT(UI_SmithyPanelTouchLimit);

// Follows `hasFailed` rather than `isWorking`, so it can't share SmithyAtWork.
class UI_SmithyFXMaterialFail : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyFXMaterialFail>&) {}
  void Show(const UI_SmithyData& data) override { Object().SetActive(data.hasFailed); }
};

COMPONENT(UI_SmithyFXMaterialFail);

COMPONENT(UI_SmithyPanelSpeechBubble);

namespace {

// Pauses in seconds. A page of 100 letters has 99 pauses between them, 0.99 seconds in all, and
// then stays for 2. After the last page the bubble closes 2 + 5 = 7 seconds after its last letter.
constexpr double secondsALetter = 0.01, secondsAPage = 2, secondsAtTheEnd = 5;

// Returns the end of the next letter or colour tag. A tag without an end includes the rest of the text.
std::size_t NextPiece(std::string_view text, std::size_t from) {
  // `from` must lie inside the text. A tag is one piece, so the label never gets half of one: in
  // "[ffffff]Hi" the first step ends at 8 and the next at 9.
  if (text[from] == '[') {
    const auto end = text.find(']', from);
    return end == text.npos ? text.size() : end + 1;
  }
  // In UTF-8, bytes of the form 10xxxxxx continue a character. Skipping them keeps the cut between
  // characters, so a letter of three bytes is one step.
  do ++from;
  while (from < text.size() && (text[from] & 0xC0) == 0x80);
  return from;
}

} // namespace

void UI_SmithyPanelSpeechBubble::Describe(Kind<UI_SmithyPanelSpeechBubble>& kind) {
  kind.Widget("SpriteBubble", &UI_SmithyPanelSpeechBubble::bubble);
  kind.Widget("SpriteBubble/Label", &UI_SmithyPanelSpeechBubble::label);
}

void UI_SmithyPanelSpeechBubble::Say(std::vector<std::string> pages) {
  bubble->SetActive(true);
  // The running speech has to end first. Otherwise two routines would write to the same label, and
  // the older one would hide the bubble in the middle of the new speech.
  StopAllRoutines();
  StartRoutine(Type(std::move(pages)));
}

// Takes the pages by value, so that they live in the routine across its pauses, after Say has
// returned.
Routine UI_SmithyPanelSpeechBubble::Type(std::vector<std::string> pages) {
  for (const std::string& page : pages) {
    // An empty page skips this loop, so the text before it stays for another two seconds.
    for (std::size_t typed = 0; typed < page.size();) {
      typed = NextPiece(page, typed);
      label->SetText(std::string_view(page).substr(0, typed));
      if (typed < page.size()) co_await Seconds(secondsALetter);
    }
    co_await Seconds(secondsAPage);
  }
  co_await Seconds(secondsAtTheEnd);
  bubble->SetActive(false);
}

// Shows what was produced. The headline, the effects and the main value are set for all results;
// after that, equipment, books and other items differ in their lines, description and button.
class UI_SmithyPanelSuccess : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyPanelSuccess>& kind) {
    using Self = UI_SmithyPanelSuccess;
    kind.Widget("LabelHeadline", &Self::headline);
    kind.Widget("SpriteFrame/UI_SmithyItemLarge", &Self::item);
    kind.Widget("LabelMainType", &Self::mainType);
    kind.Widget("LabelMainValue", &Self::mainValue);
    kind.Widget("Options", &Self::options);
    kind.Widget("Element", &Self::element);
    kind.Widget("Element/Label", &Self::elementName);
    kind.Widget("Element/LabelValue", &Self::elementValue);
    kind.Widget("LabelDesc", &Self::description);
    kind.Widget("EquipButton/Label", &Self::action);
    kind.Widget("FX_UI_SmithySuccess", &Self::normalSuccessEffect);
    kind.Widget("FX_UI_SmithySuccess_01", &Self::greatSuccessEffect);
    kind.Operation("OnClickClose", &Self::OnClickClose);
    kind.Operation("OnClickEquip", &Self::OnClickEquip);
  }
  void Show(const UI_SmithyData& data) override {
    Object().SetActive(data.isSuccessOpen);
    // Filled only while open, since the product is followed without a null test and has to exist
    // then.
    if (data.isSuccessOpen) EventSetPanel(data);
  }
  void OnClickClose() { UI_SmithyManager::instance->EventClickedSuccessPanelCloseButton(); }
  void OnClickEquip() { UI_SmithyManager::instance->EventClickedEquipButton(); }

 private:
  void EventSetPanel(const UI_SmithyData& data) {
    const ProductionItem& product = *data.GetSelectedProductionItem();
    const ProducedResult& result = data.produced_result;
    const ProductionItemInternal& kind = product.Kind();
    item->SetInfo(data.GetProducedItemToSlotParam());
    mainType->SetText(kind.GetMainType());
    mainValue->SetText(kind.GetMainValueToString());
    elementName->SetText(kind.GetElementAltToString());
    normalSuccessEffect->SetActive(!result.is_great);
    greatSuccessEffect->SetActive(result.is_great);
    headline->SetText(Text(result.is_great ? "IDS_MakeResult_Title1" : "IDS_MakeResult_Title"));

    element->SetActive(result.equip_item && !kind.GetElementIconPath().empty());
    // Cleared before the branches, because equipment returns early and books and gems set no
    // description. The text of an earlier result would remain otherwise.
    description->SetText("");
    if (result.equip_item) {
      options->Show({kind.GetOptionToString(1), kind.GetOptionToString(2), kind.GetOptionToString(3)});
      elementValue->SetText(fmt::format("+{}", result.equip_item->Attribute.Value));
      return action->SetText(Text("IDS_MakeResult_Equip"));
    }
    // Results other than equipment and books pass three empty texts, which hides all the lines.
    options->Show(result.book_item ? BookLines(*result.book_item) : std::array<std::string, 3>());
    action->SetText(Text(result.book_item ? "IDS_Smithy_GoToBooks" : "IDS_Smithy_Close"));
    const bool isGem = product.GetItemType() == UI_SmithyManager::ItemType::GEM;
    // For what is neither book nor gem, the first option text serves as description, as in the
    // layout without values before the production.
    if (!result.book_item && !isGem) description->SetText(kind.GetOptionToString(1));
  }

  static std::array<std::string, 3> BookLines(const SecretBook& book) {
    const auto* row = SkillBookRow(book.ID);
    // A book without a table row gets three empty texts, so no line is shown.
    if (!row) return {};
    const auto line = [](std::string_view text, std::int32_t status, int value) {
      // Statuses of the type "rate" are stored in hundredths: 1250 becomes "12.5", while another
      // status shows "1250". The format drops trailing zeros, so 1200 gives "12". A status without
      // a row counts as a plain number.
      const auto* stat = TableManager::instance->tableDataStatusID.GetData(status);
      return Text(text, fmt::format("{:.7g}", stat && stat->type == "rate" ? value / 100.0f : value));
    };
    // Each text goes with the status id of the same group, because that id decides whether the
    // book's number is divided.
    return {line(row->local_status_per_notation, row->status_per_id, book.Percent),
            line(row->local_status_lifeTime_notation, row->status_lifeTime_id, book.LifeTime),
            line(row->local_status_value_notation, row->status_value_id, book.Value)};
  }

  Ref<Label> headline, mainType, mainValue, elementName, elementValue, description, action;
  Ref<UI_SmithyItemLarge> item;
  Ref<SmithyOptionLines> options;
  Ref<SceneObject> element, normalSuccessEffect, greatSuccessEffect;
};

COMPONENT(UI_SmithyPanelSuccess);
