/*
 * Inspects the interface as it is shown and reports texts and buttons that can't be read or used.
 * LookProblems finds the window and hands it to Inspection, which takes one list of visible
 * widgets, measures their letters and gathers the problems while it is constructed. Its checks
 * depend on the order of that list, in which later widgets lie in front of earlier ones. Viewing
 * puts the interface into another screen size and language for as long as it lives, so that the
 * same inspection can be repeated. FindText and IsOnCoveredTag search for words on the screen,
 * after Spelled has turned a possible text key into the words shown.
 */
#include "app/developer/look_check.h"

#include "app/developer/contrast.h"
#include "app/developer/step_list.h"
#include "core/settings/game_option.h"
#include "engine/base/pattern.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/text_layout.h"
#include "engine/widgets/button.h"
#include "engine/widgets/interface_view.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "hud/yielding_tag.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"

namespace {

using Sight = InterfaceView::Sight;

constexpr float smallestFont = 12; // units of the interface
constexpr float slack = 2; // tolerance in pixels
constexpr float leastContrast = 2.5f; // see Contrast

// Areas up to 2 pixels thin count as nothing, so that hairline overlaps aren't reported.
bool IsEmpty(const Rect& rect) {
  return rect.width <= slack || rect.height <= slack;
}

// Each edge may stick out by the slack: with an outer edge at 0, an inner one at -2 still fits and
// one at -3 doesn't.
bool Holds(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x - slack && inner.y >= outer.y - slack && inner.Right() <= outer.Right() + slack &&
         inner.Top() <= outer.Top() + slack;
}

// Asks for the size on each call, because Viewing changes it.
Rect Screen() {
  return {0, 0, static_cast<float>(ScreenSize().x), static_cast<float>(ScreenSize().y)};
}

// Returns the object or its nearest parent that passes the test, or null.
Ref<SceneObject> Enclosing(Ref<SceneObject> object, const std::function<bool(SceneObject&)>& test) {
  while (object && !test(*object)) object = object->Parent();
  return object;
}

// An object is within itself. With a null top the result is false, so callers test for "no window"
// first.
bool IsWithin(SceneObject& object, const Ref<SceneObject>& top) {
  return Enclosing(object, [&](SceneObject& above) { return &above == top.Get(); }) != nullptr;
}

// The tag may also sit on a parent. Floating widgets are exempt from the checks of position,
// overlap and touch.
bool Floats(const Sight& sight) {
  return Enclosing(sight.widget->Object(), [](SceneObject& above) { return above.tag == "Floating"; }) !=
         nullptr;
}

// A window is the nearest object with a panel that doesn't clip, or else a direct child of the
// interface root. Clipping panels are passed over, so the rows inside one belong to the window
// around it.
Ref<SceneObject> WindowOf(SceneObject& object) {
  return Enclosing(object, [](SceneObject& above) {
    const Ref<Panel> panel = above.Get<Panel>();
    return (panel && !panel->Clips()) || (above.Parent() && above.Parent()->Get<InterfaceRoot>());
  });
}

// Returns the pixels that a label's letters cover. Empty for other widgets.
Rect Ink(const Sight& sight) {
  const Ref<Label> label = sight.widget.As<Label>();
  if (!label || label->Layout().letters.empty()) return {};
  const TextLayout& layout = label->Layout();
  // Lower corner of the text block in the label: the anchor point of the box minus that of the
  // text. For a centred text 40 wide in a box from 0 to 100, x is 50 - 20 = 30.
  const Vec2 corner =
      Anchor(label->LocalRect(), label->style) - Anchor({0, 0, layout.size.x, layout.size.y}, label->style);
  // The part of a line's height that exceeds the font size is cut off at the bottom and the top.
  // With a line height of 1.2 and a font size of 20, that is 4 units each.
  const float leading = layout.fontSize * (TextStyle::lineHeight - 1);
  return sight.OnScreen({corner.x, corner.y + leading, layout.size.x, layout.size.y - 2 * leading});
}

// A sprite or picture with a natural size of zero has nothing to draw and doesn't count.
bool ShowsPicture(const Sight& sight) {
  return (sight.widget.As<Sprite>() || sight.widget.As<Picture>()) && sight.widget->NaturalSize() != Vec2(0);
}

class Inspection {
 public:
  explicit Inspection(Ref<SceneObject> window) : window(window) {
    // All inks must be known before the first check, because the checks also look at widgets
    // further on in the list.
    for (const Sight& sight : sights) inks.push_back(Ink(sight));
    for (std::size_t i = 0; i < sights.size(); ++i) {
      SceneObject& object = sights[i].widget->Object();
      // Widgets outside the window aren't checked themselves, but they stay in the list, because
      // they can still cover or lie behind those that are.
      if (window && !IsWithin(object, window)) continue;
      if (const Ref<Sprite> sprite = sights[i].widget.As<Sprite>()) sprite->ReportIfMissing();
      if (!IsEmpty(inks[i])) CheckText(i);
      // An object may have more than one widget. This lets only one of them stand for the button,
      // so that it isn't reported twice.
      if (object.Get<Button>() && object.Get<Widget>() == sights[i].widget) CheckButton(i);
    }
    for (const Ref<ScrollView>& list : FindAllInScene<ScrollView>()) {
      if ((!window || IsWithin(list->Object(), window)) && !FollowsDrags(*list))
        problems.push_back(list->Object().Path() + " ignores drags: its rows take no touches");
    }
  }

  std::vector<std::string> problems;

 private:
  void Complain(std::size_t i, std::string_view problem) {
    problems.push_back(fmt::format("{} {}", sights[i].widget->Object().Path(), problem));
  }

  // The widget must be a label. The caller ensures this, because only labels have ink.
  void CheckText(std::size_t i) {
    // Finds text keys, a text that is just "undefined", and placeholders that were never filled,
    // such as [n], [n1], {0} or {0:N0}.
    static const Pattern unfinished(R"(IDS_\w|^undefined$|\[n\d*\]|\{\d+(:[^}]*)?\})");
    const Label& label = *sights[i].widget.As<Label>();
    const TextLayout& layout = label.Layout();
    const auto complain = [&](std::string_view how) {
      Complain(i, fmt::format("{}: \"{}\"", how, label.ShownText()));
    };
    if (unfinished.In(label.ShownText())) complain("shows a key or a placeholder");
    if (glm::any(glm::greaterThan(layout.size, label.Size() + slack))) complain("leaves its box");
    // Complains only if the text was shrunk. A style of size 10 shown at 10 passes, but a style of
    // size 20 shown at 11 doesn't.
    if (layout.fontSize < std::min(smallestFont, label.style.size))
      complain("fits its box only in tiny letters");
    // The checks above concern the text itself and apply to each label with ink. Those below need
    // letters that are visible and have a fixed place.
    if (Floats(sights[i]) || IsEmpty(sights[i].Clipped(inks[i]))) return;
    if (!Holds(Screen(), sights[i].Clipped(inks[i]))) complain("leaves the screen");
    if (IsFaint(i)) complain("is too faint on its background");
    // Starts behind i in the list, so each pair is compared once and the complaint goes to the
    // text at the back.
    for (std::size_t front = i + 1; front < sights.size(); ++front) {
      if (Overlap(i, front)) complain("overlaps " + sights[front].widget->Object().Path());
    }
  }

  // Returns false for a text over the scene, whose colours change, and for one that is dimmed or fading.
  bool IsFaint(std::size_t i) const {
    constexpr float opaque = 0.95f;
    if (sights[i].tint != Color()) return false;
    // Only the widgets before i lie behind the label. The colour is taken at one point, the centre
    // of its visible letters.
    const Color behind = ColorAt(sights[i].Clipped(inks[i]).Center(), std::span(sights).first(i));
    return behind.a > opaque && ContrastOf(*sights[i].widget.As<Label>(), behind) < leastContrast;
  }

  bool Overlap(std::size_t back, std::size_t front) const {
    // The area where the letters of both are visible. Widgets without text have empty ink and so
    // never overlap.
    const Rect both = sights[back].Clipped(sights[front].Clipped(Intersection(inks[back], inks[front])));
    if (IsEmpty(both) || Floats(sights[front])) return false;
    // A picture between the two that covers the whole shared area hides the text at the back, so
    // there is no clash.
    return std::none_of(sights.begin() + back, sights.begin() + front, [&](const Sight& between) {
      return ShowsPicture(between) && Holds(between.Clipped(between.Box()), both);
    });
  }

  void CheckButton(std::size_t i) {
    SceneObject& object = sights[i].widget->Object();
    if (!SaysWhatItIs(i)) Complain(i, "has neither caption nor picture in front of it");
    if (HangsOverTheEdge(i)) Complain(i, "hangs over the edge of the screen");
    const Ref<TouchArea> area = object.Get<TouchArea>();
    // A button that is disabled or floating isn't expected to take touches at a fixed place.
    if (!area || !area->Enabled() || !object.Get<Button>()->Enabled() || Floats(sights[i])) return;
    const Rect box = sights[i].OnScreen(area->LocalRect());
    if (!Holds(sights[i].Clipped(box), box)) return; // skip rows that are scrolled out of view
    Ref<TouchArea> front;
    // Also test points near the edges, because a window covers the middle of its backdrop.
    for (const Vec2& part : {Vec2(0.5f), Vec2(0.05f, 0.5f), Vec2(0.95f, 0.5f), Vec2(0.5f, 0.02f)}) {
      // The parts are fractions of the box. For a box that starts at x = 100 and is 200 wide, 0.05
      // gives 110 and 0.95 gives 290.
      const Vec2 pixel = Vec2(box.x, box.y) + part * Vec2(box.width, box.height);
      if (!Screen().Contains(pixel)) continue;
      front = view.AreaAt(pixel);
      // One point that reaches the button, or a window that may cover it, is enough to pass.
      if (front == area || (front && IsExcused(object, *front))) return;
    }
    // Here front is what the last point on the screen hit, or null if nothing there takes touches.
    Complain(i, front ? "can't be hit: it lies behind " + front->Object().Path() : "can't be hit");
  }

  // Returns true if the object is partly off the screen. Ignores backdrops, which are as large as the screen,
  // and objects that are completely off the screen, which slide in later.
  bool HangsOverTheEdge(std::size_t i) const {
    const Rect seen = sights[i].Clipped(sights[i].Box()), screen = Screen();
    const bool isBackdrop = seen.width >= screen.width || seen.height >= screen.height;
    // On a screen 1280 wide, a button from 1260 to 1320 hangs over. One that starts at 1279 shows
    // a single pixel, which counts as completely off the screen.
    return !Floats(sights[i]) && !isBackdrop && !IsEmpty(Intersection(seen, screen)) && !Holds(screen, seen);
  }

  // Returns true if the button is covered by another window in front of its own.
  bool IsExcused(SceneObject& button, const TouchArea& front) const {
    // If only one window is inspected, the covering object must belong to it, too. Otherwise the
    // button is reported as blocked.
    return WindowOf(front.Object()) != WindowOf(button) && (!window || IsWithin(front.Object(), window));
  }

  // Returns true if a drag on one of the list's visible rows moves the list. Also returns true if it has
  // nothing to scroll, or if another window covers it.
  bool FollowsDrags(const ScrollView& list) const {
    if (!list.Enabled() || !list.Object().Shown() || list.Movable() == Vec2(0)) return true;
    bool hasRows = false;
    for (const Sight& sight : sights) {
      const Rect seen = Intersection(sight.Clipped(sight.Box()), Screen());
      if (IsEmpty(seen) || !IsWithin(sight.widget->Object(), list.Object())) continue;
      const Ref<TouchArea> area = view.AreaAt(seen.Center());
      // Tests the middle of the visible part of each row. A touch area on the list or below it
      // will do, and a single good row settles the matter.
      if (area &&
          (IsWithin(area->Object(), list.Object()) || WindowOf(area->Object()) != WindowOf(list.Object())))
        return true;
      hasRows = true;
    }
    // Without visible rows there is nothing to drag, which isn't a problem of the list.
    return !hasRows;
  }

  bool SaysWhatItIs(std::size_t i) const {
    const Ref<Sprite> plate = sights[i].widget.As<Sprite>();
    // Only sprites whose names start with "button" are taken for blank plates. Other widgets count
    // as their own caption or picture.
    if (!plate || !plate->Name().starts_with("button")) return true;
    for (std::size_t front = i + 1; front < sights.size(); ++front) {
      const Sight& other = sights[front];
      if (IsEmpty(inks[front]) && !ShowsPicture(other)) continue;
      // The caption may be a child of the button or just lie over it, with its centre inside the
      // button's box.
      if (IsWithin(other.widget->Object(), plate->Object()) || sights[i].Box().Contains(other.Box().Center()))
        return true;
    }
    return false;
  }

  Ref<SceneObject> window;
  // Must be declared before sights, which is initialised from it.
  InterfaceView view;
  std::vector<Sight> sights = view.Sights();
  std::vector<Rect> inks; // area of the letters of each widget in `sights`; empty for widgets without text
};

// Returns the key of each text in the present language.
std::map<std::string, std::string> KeysByText() {
  std::map<std::string, std::string> keys;
  if (!TableManager::instance) return keys;
  for (const TableDataLocalize* row : TableManager::instance->tableLocalize.GetDatas()) {
    // If several rows share a text, emplace keeps the key of the first one.
    if (!row->text.empty()) keys.emplace(CommonMethod::WithCommas(row->text), row->reference_code);
  }
  return keys;
}

// Compares nation codes instead of languages, so two languages with the same code count as equal
// and need no reload.
bool Differs(e_Game_language language) {
  return GameOption::GetNationCode(language) != GameOption::GetNationCode();
}

void Speak(e_Game_language language) {
  // Must be worked out before the assignment, because Differs compares with the language applied
  // at that moment.
  const bool differs = Differs(language);
  GameOption::appliedLanguage = language;
  if (differs && TableManager::instance) TableManager::instance->LoadLocalizedTable();
}

// Returns true if the label shows the text, as it is or with its markup escaped. Labels escape texts of
// players.
bool Says(const Label& label, std::string_view wanted) {
  const std::string shown = label.ShownText();
  return shown.find(wanted) != std::string::npos || shown.find(EscapeMarkup(wanted)) != std::string::npos;
}

} // namespace

// The first word may be a key, looked up among quest texts, then packet errors, then other texts.
// The remaining words become its values: "IDS_Guild_JoinSuccess Aru" passes Aru to the text. Words
// that don't begin with a key come back unchanged.
std::string Spelled(std::string_view wordsOrKey) {
  std::string rest(wordsOrKey);
  const std::string key = TakeWord(rest);
  const auto tables = TableManager::instance;
  if (tables && tables->tableLocalizeQuest.GetData(key)) return CommonMethod::GetQuestLocalText(key);
  if (tables && tables->tableDataErroMsgPacket.GetData(key))
    return CommonMethod::GetLocalTextPacketError(key);
  if (!key.starts_with("IDS_") && !HasLocalText(key)) return std::string(wordsOrKey);
  std::vector<std::string> values;
  while (!rest.empty()) values.push_back(TakeWord(rest));
  return values.empty() ? Text(key) : Text(key, values);
}

// An empty name means the whole interface. A window that isn't shown is itself reported as a
// problem, so that it can't pass for a good one.
std::vector<std::string> LookProblems(std::string_view window) {
  const Ref<SceneObject> top = window.empty() ? nullptr : FindShown(window);
  if (!window.empty() && !top) return {fmt::format("{} isn't shown", window)};
  return Inspection(top).problems;
}

// Returns the centre of the visible letters in pixels. A label that shows just these words is
// preferred to one that merely contains them, and among equals the one furthest in front wins.
std::optional<Vec2> FindText(std::string_view words, bool takesTouches) {
  const std::string wanted = Spelled(words);
  // An empty text would be found in every label.
  if (wanted.empty()) return std::nullopt;
  std::optional<Vec2> within, whole;
  for (const Sight& sight : InterfaceView().Sights()) {
    const Ref<Label> label = sight.widget.As<Label>();
    if (!label || !Says(*label, wanted)) continue;
    const Rect seen = Intersection(sight.Clipped(Ink(sight)), Screen());
    if (IsEmpty(seen) || (takesTouches && !TouchArea::At(seen.Center()))) continue;
    // Says has already found the words in the label, so an equal number of letters means that it
    // shows nothing else. A search for "Sell" takes "Sell all" only as a partial match.
    const std::size_t letters = LayOutText(wanted, label->style).letters.size();
    (label->Layout().letters.size() == letters ? whole : within) = seen.Center();
  }
  return whole ? whole : within;
}

// Looks at labels at any depth below the tags that YieldingTag lists as covered.
bool IsOnCoveredTag(std::string_view words) {
  const std::string wanted = Spelled(words);
  const auto saysIt = [&](Ref<Label> label) { return Says(*label, wanted); };
  return std::ranges::any_of(YieldingTag::Covered(), [&](Ref<YieldingTag> tag) {
    return std::ranges::any_of(tag->Object().GetAllBelow<Label>(), saysIt);
  });
}

// All ways are 720 high, and the width follows from the ratio: 720 * 20 / 9 = 1600. The array's
// size must grow with the list.
const std::array<Viewing::Way, 5> Viewing::ways{{
    {"Korean, 16:9", {1280, 720}, e_Game_language::KOREA},
    {"Korean, 20:9", {1600, 720}, e_Game_language::KOREA},
    {"English, 16:9", {1280, 720}, e_Game_language::ENGLISH},
    {"English, 20:9", {1600, 720}, e_Game_language::ENGLISH},
    {"English, 4:3", {960, 720}, e_Game_language::ENGLISH},
}};

// The old size and language are saved in the initialisers, before the body changes them.
Viewing::Viewing(const Way& way) : screenBefore(ScreenSize()), languageBefore(GameOption::appliedLanguage) {
  SetScreenSize(way.screen);
  if (!Differs(way.language)) return;
  // Must come before Speak, which replaces the table that links the present texts to their keys.
  const auto keys = KeysByText();
  Speak(way.language);
  for (const Ref<Label>& label : FindAllInScene<Label>()) {
    const auto key = keys.find(label->Text());
    // Labels whose whole text isn't in the table, such as those with values filled in, keep their
    // words.
    if (key == keys.end()) continue;
    const std::string before = label->Text();
    const bool isFitted = label->Size() == label->NaturalSize();
    label->SetText(Text(key->second));
    // A box that fitted the old text exactly but not the new one was sized for the old words. The
    // label gets them back, as the misfit would come from the swap alone.
    if (isFitted && label->Size() != label->NaturalSize()) {
      label->SetText(before);
    } else {
      translations.push_back({label, before, label->Text()});
    }
  }
}

Viewing::~Viewing() {
  SetScreenSize(screenBefore);
  Speak(languageBefore);
  for (const auto& [label, before, after] : translations) {
    // Labels that are gone or have been given another text in the meantime are left alone, so
    // newer content isn't overwritten.
    if (label && label->Text() == after) label->SetText(before);
  }
}
