// Panels that show a product and let the player choose its materials.
#include "engine/animation/tween.h"
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/smithy/smithy_items.h"
#include "features/smithy/smithy_option_lines.h"
#include "features/smithy/smithy_view.h"
#include "player/items/item_identity.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"

namespace {

using IconProperty = ItemSlotParam::IconProperty;

// Colours the chance of success by its height.
void ColorRate(Label& label, int rate) {
  // Limits in units of 1/10,000: 100%, 90% and 25%. They are tested from the top, so 9,500 gets
  // the second colour, 8,999 the third and 2,499 the last.
  constexpr int certain = 10'000, good = 9'000, fair = 2'500;
  label.color = rate >= certain ? FromRgb(255, 255, 255)
                : rate >= good  ? FromRgb(255, 168, 0)
                : rate >= fair  ? FromRgb(255, 90, 0)
                                : FromRgb(218, 218, 218);
  // Set on every call, also to false, because the same label shows one product after another and
  // would otherwise keep the gradient of a certain success.
  label.style.gradient = rate >= certain;
  label.style.gradientTop = FromRgb(255, 239, 162);
  label.style.gradientBottom = FromRgb(230, 175, 84);
}

} // namespace

// Shows the chosen product in one of two layouts: Type1 has a main value, options and an element,
// Type2 a description. Both are filled each time and one is visible, so no text of the product
// before is left when the layout changes.
class UI_SmithyProductionItemInfo : public Component {
 public:
  static void Describe(Kind<UI_SmithyProductionItemInfo>& kind) {
    using Self = UI_SmithyProductionItemInfo;
    kind.Widget("UI_SmithyItemLarge", &Self::item);
    kind.Widget("Type1", &Self::type1);
    kind.Widget("Type2", &Self::type2);
    kind.Widget("Type1/LabelMainType", &Self::mainType);
    kind.Widget("Type1/LabelMainValue", &Self::mainValue);
    kind.Widget("Type1/Options", &Self::options);
    kind.Widget("Type1/Element", &Self::element);
    kind.Widget("Type1/Element/Label", &Self::elementName);
    kind.Widget("Type2/LabelDesc", &Self::description);
  }
  void Show(const ProductionItem& product) {
    const ProductionItemInternal& kind = product.Kind();
    item->SetInfo(product.GetItem(SmithyMaterial::Product));
    type1->SetActive(HasValues(product));
    type2->SetActive(!HasValues(product));
    mainType->SetText(kind.GetMainType());
    mainValue->SetText(kind.GetMainValueToString());
    options->Show({kind.GetOptionToString(1), kind.GetOptionToString(2), kind.GetOptionToString(3)});
    // Option texts count from 1. Products without values use the first one as their description.
    description->SetText(kind.GetOptionToString(1));
    // An empty icon path means that the product has no element. The label lies below this object
    // and is hidden with it.
    element->SetActive(!kind.GetElementIconPath().empty());
    elementName->SetText(kind.GetElementToString() + " " + Text("IDS_MakeDetail_AttrDesc"));
  }

 private:
  // Decides between the layouts. Unique types have values, and so do upgrade items other than
  // stones: an UpgradeItem of the item type STONE gets the description instead.
  static bool HasValues(const ProductionItem& product) {
    const ProductType type{product.GetMakeItemTable().output_product_type};
    return IsUnique(type) ||
           (type == ProductType::UpgradeItem && product.GetItemType() != UI_SmithyManager::ItemType::STONE);
  }

  Ref<UI_SmithyItemLarge> item;
  Ref<SceneObject> type1, type2, element;
  Ref<Label> mainType, mainValue, elementName, description;
  Ref<SmithyOptionLines> options;
};

COMPONENT(UI_SmithyProductionItemInfo);

// One place for a material. It tells three cases apart: an item lies there, the recipe needs one
// but none is there, or the recipe doesn't use the place.
class UI_SmithyMaterialItem : public Component {
 public:
  static void Describe(Kind<UI_SmithyMaterialItem>& kind) {
    using Self = UI_SmithyMaterialItem;
    kind.Widget("MaterialValue/Label", &Self::count);
    kind.Widget("LabelNoMaterial", &Self::none);
    kind.Widget("UI_SmithyItemSmall", &Self::item);
  }

  void SetInfo(const UI_SmithyData& data, SmithyMaterial type) {
    // A product must be selected, since the pointer is followed without a test.
    // UI_SmithyPanelProduction calls this only while the production is open.
    const ProductionItem& product = *data.selected_production_item;
    const auto& slot = product.GetItem(type);
    // A place that the recipe doesn't use is empty too, but it isn't missing and gets neither the
    // note nor a number.
    const bool isMissing = !slot && product.IsSetting(type);
    none->SetActive(isMissing);
    item->SetInfo(slot);
    // Colours the player's amount and returns to white for the needed one: 3 of 5 gives
    // "[ff0000]3[ffffff]/5", while 5 of 5 or more is white throughout. A missing item has no slot
    // data to read the need from, hence the fixed "0/1".
    count->SetText(slot        ? fmt::format("{}{}[ffffff]/{}", slot->IsFull() ? "[ffffff]" : "[ff0000]",
                                             slot->GetCurrCount(), slot->need_count)
                   : isMissing ? "0/1"
                               : " ");
  }

 private:
  Ref<Label> count;
  Ref<SceneObject> none;
  Ref<UI_SmithyItemSmall> item;
};

COMPONENT(UI_SmithyMaterialItem);

class UI_SmithyMaterialsInfo : public Component {
 public:
  static void Describe(Kind<UI_SmithyMaterialsInfo>& kind) {
    using Self = UI_SmithyMaterialsInfo;
    kind.Widget("MainMaterial", &Self::main);
    kind.Widget("Option1", &Self::option1);
    kind.Widget("Option2", &Self::option2);
    kind.Widget("Option3", &Self::option3);
    kind.Widget("Option4", &Self::option4);
    kind.Operation("OnClick", &Self::OnClick);
  }
  void Show(const UI_SmithyData& data) {
    // The order of the views must match the enumerators after Product: main is 1, option1 is 2,
    // and so on to option4 with 5. A new place has to be added at the same position in both.
    auto slot = SmithyMaterial::MainMaterial;
    for (const auto& view : {main, option1, option2, option3, option4}) {
      view->SetInfo(data, slot);
      slot = SmithyMaterial{static_cast<int>(slot) + 1};
    }
  }
  // `slot` is the number of a SmithyMaterial, cast without a check; 1 to 5 are the places shown
  // here.
  void OnClick(int slot) { UI_SmithyManager::instance->EventClickedMaterial(SmithyMaterial{slot}); }

 private:
  Ref<UI_SmithyMaterialItem> main, option1, option2, option3, option4;
};

COMPONENT(UI_SmithyMaterialsInfo);

// Lets the player choose the item to improve.
class UI_SmithyMaterialSelect : public Component {
 public:
  static void Describe(Kind<UI_SmithyMaterialSelect>& kind) {
    kind.Widget("LabelNoMaterial", &UI_SmithyMaterialSelect::none);
    kind.Widget("Scroll View", &UI_SmithyMaterialSelect::pieces);
    kind.Operation("OnClickDown", &UI_SmithyMaterialSelect::OnClickDown);
  }
  void Show(const UI_SmithyData& data) {
    // The added materials have no list to choose from, so list and note stay hidden for them. The
    // list still gets its pieces below, so it is up to date when it appears.
    const bool isChosenHere = data.Selected_Material == SmithyMaterial::MainMaterial;
    none->SetActive(isChosenHere && data.lst_main_material.empty());
    pieces->Object().SetActive(isChosenHere);
    pieces->Show(data.lst_main_material);
  }
  void OnClickDown() { UI_SmithyManager::instance->EventClickedDownMaterialPanel(); }

 private:
  Ref<SceneObject> none;
  Ref<UI_SmithyMainMaterialScrollView> pieces;
};

COMPONENT(UI_SmithyMaterialSelect);

// Shows where a material can be found.
class UI_SmithyOptionMaterial : public Component {
 public:
  static void Describe(Kind<UI_SmithyOptionMaterial>& kind) {
    kind.Widget("LabelDesc", &UI_SmithyOptionMaterial::description);
    kind.Widget("GoStageButton/Label", &UI_SmithyOptionMaterial::way);
    kind.Operation("OnClickGo", &UI_SmithyOptionMaterial::OnClickGo);
  }
  void OnClickGo() {} // this button does nothing yet

  void Show(const UI_SmithyData& data) {
    // Hidden first, so that each early return below leaves it hidden. It is shown again only after
    // its texts are set.
    Object().SetActive(false);
    // Without a chosen place there is nothing to look for, and the main material has its own list
    // in UI_SmithyMaterialSelect.
    const bool isAdded = data.IsSelectedMaterial() && data.Selected_Material != SmithyMaterial::MainMaterial;
    const auto item = isAdded ? data.selected_production_item->GetItem(data.Selected_Material) : nullptr;
    if (!item) return;
    description->SetText(item->GetItemName() + "/n" + Text("IDS_GetItemPopup_Msg"));
    // Both an empty kind and "none" mean that no stage has the material. The tooltip then replaces
    // the panel, which would otherwise name the stage "0-0".
    if (item->GetStageType().empty() || item->GetStageType() == "none")
      return ShowTooltipText("IDS_Smithy_NoSource");
    way->SetText(fmt::format("{} {}{}", Text("IDS_System_Menu_StoryMode"), item->GetStageIDToString(),
                             Text("IDS_Fast_Btn_Go")));
    Object().SetActive(true);
  }

 private:
  Ref<Label> description, way;
};

COMPONENT(UI_SmithyOptionMaterial);

// Leads through a production. The panel keeps in `offered` which slot's choice it shows and
// compares it with `Selected_Material` from the data. If they differ, the frame slides forward to
// open a choice; a choice that is already open first slides back, and the next one follows from
// the `finished` handler.
class UI_SmithyPanelProduction : public SmithyView {
 public:
  static void Describe(Kind<UI_SmithyPanelProduction>& kind) {
    using Self = UI_SmithyPanelProduction;
    kind.Widget("LabelTitle", &Self::title);
    kind.Widget("LabelProbability", &Self::rate);
    kind.Widget("ProduceButton/LabelCost", &Self::cost);
    kind.Widget("ProduceButton/SpriteCost", &Self::costIcon);
    kind.Widget("PanelInfo/Frame", &Self::slide);
    kind.Widget("PanelInfo/Frame/Info", &Self::info);
    kind.Widget("PanelInfo/Frame/Choice", &Self::choice);
    kind.Widget("PanelInfo/Frame/Choice/Option", &Self::source);
    kind.Widget("Materials", &Self::materials);
    kind.Operation("OnClickClose", &Self::OnClickClose);
    kind.Operation("OnClickProduce", &Self::OnClickProduce);
  }

  void OnCreate() override {
    slide->finished.Add(*this, [this] {
      // Factor 0 means that the frame is back at its start, so the end of a forward slide does
      // nothing here. The data is read anew because the selection may have changed during the
      // slide.
      if (slide->Factor() == 0) Offer(UI_SmithyManager::instance->Data());
    });
  }

  void Show(const UI_SmithyData& data) override {
    Object().SetActive(data.isProductionOpen);
    // Forgetting the product makes the next opening count as a change, so even the same recipe
    // starts with its information again.
    if (!data.isProductionOpen) return product.reset();
    // The exchange stores the new product and returns the old one, so this compares old with new.
    if (std::exchange(product, data.selected_production_item) != data.selected_production_item) {
      offered = SmithyMaterial::Product; // a new product starts with its information
      // The slide must be stopped and set back together with `offered`; otherwise the cases below
      // would take the frame to be at its start while it is still out.
      slide->SetEnabled(false);
      slide->Reset();
    }
    // An open production must have a selected product, because the pointer is followed from here
    // on.
    Fill(*product);
    info->Show(*product);
    materials->Show(data);
    // If the choice is unchanged, its list is refreshed, but `source` is left alone, so its
    // tooltip doesn't come up again at each refresh. With no choice open, the new one can slide
    // out at once. Otherwise, for example from the main material to an added one or to none, the
    // frame slides back first, and `offered` keeps its old value until then.
    if (data.Selected_Material == offered) {
      choice->Show(data);
    } else if (offered == SmithyMaterial::Product) {
      Offer(data);
    } else {
      slide->PlayReverse(); // when the panel has slid out, it slides in with the other content
    }
  }

  void OnClickClose() { UI_SmithyManager::instance->EventClickedCloseItemProductionPanel(); }
  void OnClickProduce() { UI_SmithyManager::instance->EventClickedProduceButton(); }

 private:
  void Fill(const ProductionItem& item) {
    title->SetText(item.Kind().GetPanelTitle());
    rate->SetText(item.GetProbabilityToString());
    ColorRate(*rate, item.Kind().GetProbability());
    cost->SetText(std::to_string(item.GetMakeItemTable().cost_value));
    CommonMethod::SetSprite(costIcon, item.GetCostIconPath());
  }

  // Opens the choice for the present selection. Expects the frame at its start. `offered` is set
  // before the return, so closing a choice is recorded too and the product's information stays
  // visible.
  void Offer(const UI_SmithyData& data) {
    offered = data.Selected_Material;
    if (!data.IsSelectedMaterial()) return;
    // Both parts are filled before the slide starts, so the choice before isn't seen moving out.
    choice->Show(data);
    source->Show(data);
    slide->PlayForward();
  }

  Ref<Label> title, rate, cost;
  Ref<Sprite> costIcon;
  Ref<PositionTween> slide; // moves between the product's information and the choice of a material
  Ref<UI_SmithyProductionItemInfo> info;
  Ref<UI_SmithyMaterialsInfo> materials;
  Ref<UI_SmithyMaterialSelect> choice;
  Ref<UI_SmithyOptionMaterial> source;
  std::shared_ptr<ProductionItem> product; // product that the panel shows
  SmithyMaterial offered = SmithyMaterial::Product; // slot whose choice of materials is visible
};

COMPONENT(UI_SmithyPanelProduction);
