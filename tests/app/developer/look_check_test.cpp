/*
 * Checks the search for faults in the look from both sides: small layouts with one fault each must
 * yield just that fault, and layouts that merely resemble a fault must yield nothing. Each layout
 * is built, examined and destroyed before the next. The last test brings its own tables and
 * records what a window shows while ExpectGoodLooks goes through screen shapes and languages.
 */
#include "app/developer/look_check.h"

#include "engine/drawing/camera.h"
#include "engine/widgets/label.h"
#include "kit/look.h"
#include "kit/own_tables.h"
#include "tables/local_text.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using LookCheckWithTexts = OwnTables;

class LookCheck : public HeadlessGame {
 public:
  // Copies the findings before it destroys the layout. The frame afterwards lets the removal take
  // effect, so that one case can't overlap the next. An empty window name limits nothing.
  static std::vector<std::string> ProblemsOf(std::string_view elements, std::string_view window = {}) {
    const Ref<SceneObject> shown = Interface(elements);
    const auto problems = LookProblems(window);
    shown->Destroy();
    Frame();
    return problems;
  }
};

// Both tests use this layout. A popup that covers a button is no fault in itself, but it is one if
// the window asked about is the Bag, whose button can't be reached then.
constexpr std::string_view buttonBehindAPopup =
    R"(<button at="Bag/Sell" text="Sell"/><sprite at="Popup" size="400 300" name="common/button"/><touch at="Popup"/>
       <label at="Popup/Question" text="Sure?"/>)";

} // namespace

TEST_F(LookCheck, FindsEachFault) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {R"(<label at="A" text="Go to IDS_Town"/>)", "UI/A shows a key"},
      {R"(<label at="A" text="[n1] gold"/>)", "placeholder"},
      {R"(<label at="A" text="{0:00} gold"/>)", "placeholder"},
      {R"(<label at="A" size="60 20" text="Many more words than there is room for"/>)", "tiny letters"},
      {R"(<label at="A" size="200 10" fit="Cut" text="Tall"/>)", "leaves its box"},
      {R"(<label at="A" x="630" text="At the edge"/>)", "leaves the screen"},
      {R"(<label at="A" text="One text"/><label at="B" x="30" text="Another"/>)", "UI/A overlaps UI/B"},
      {R"(<sprite size="200 60" name="common/plain" color="303030"/><label at="A" text="Grey" color="505050"/>)",
       "UI/A is too faint"},
      {R"(<button at="A"/>)", "neither caption nor picture"},
      {R"(<button at="A" y="-340" size="80 80" text="Go"/>)", "hangs over the edge"},
      {R"(<button at="W/A" text="Go"/><touch at="W/B" size="400 300"/><sprite at="W/B" name=" "/>)",
       "lies behind UI/W/B"},
      {R"(<sprite at="A" x="900" name="common/button"/><button at="A"/><sprite at="A/Icon" name="common/button"/>)",
       "can't be hit"},
      {R"(<touch at="W" size="400 400"/><scrollView at="W/L" size="200 100"/><label at="W/L/A" text="One"/><label at="W/L/B" y="-90" text="Two"/>)",
       "UI/W/L ignores drags"},
  };
  // ElementsAre with one matcher demands exactly one problem, so a case also fails if its layout
  // has a second fault. Keep new layouts sound in all other respects.
  for (const auto& [elements, problem] : cases)
    EXPECT_THAT(ProblemsOf(elements), ElementsAre(HasSubstr(problem))) << elements;
  EXPECT_THAT(ProblemsOf(buttonBehindAPopup, "Bag"), ElementsAre(HasSubstr("lies behind UI/Popup")));
}

TEST_F(LookCheck, LetsPassWhatIsMeant) {
  // Each layout comes close to a fault: wide boxes overlap while their texts don't, white on a
  // light ground has an outline, rows are scrolled out of view, and floating tags leave the
  // screen.
  const std::string_view cases[] = {
      buttonBehindAPopup,
      R"(<label at="A" size="400 40" align="Left" text="Name"/><label at="B" size="400 40" align="Right" text="12"/>)",
      R"(<sprite size="200 60" name="common/plain"/><label text="White" outline="000000"/>)",
      R"(<panel at="List" size="300 200"/><button at="List/Row" y="-500" text="Scrolled away"/>)",
      R"(<scrollView at="L" size="200 100"/><label at="L/A" text="One"/><touch at="L/A"/><label at="L/B" y="-90" text="Two"/>)",
      R"(<object at="Tags" tag="Floating"/><label at="Tags/A" x="640" text="Wolf"/><label at="Tags/B" x="640" text="Boar"/>)",
  };
  for (const std::string_view elements : cases) EXPECT_THAT(ProblemsOf(elements), ElementsAre()) << elements;
}

TEST_F(LookCheckWithTexts, SeesAllShapesAndLanguagesAndPutsAllBack) {
  Common("Localize_kr", "IDS_Yes,예\n");
  Common("Localize_ch", "IDS_Yes,Yes\n");
  Load();
  const Ref<SceneObject> shown = Interface(R"(<label at="Key" text="IDS_Yes"/><label at="Set" y="50"/>)");
  // One label holds the key and the other a text that was already translated when it was set. Both
  // have to follow a change of language.
  Label &key = *shown->Find("Key")->Get<Label>(), &set = *shown->Find("Set")->Get<Label>();
  set.SetText(Text("IDS_Yes"));
  std::vector<std::string> seen;
  const auto note = [&] {
    seen.push_back(fmt::format("{} {} {}", ScreenSize().x, key.ShownText(), set.Text()));
  };
  ExpectGoodLooks({}, note);
  // Called once more after the check has returned, so the last entry shows whether width and
  // language are back: it equals the first, "1280 예 예".
  note();
  // Two widths in each language, then the narrow width of 960 in the second language only.
  EXPECT_THAT(seen, ElementsAre("1280 예 예", "1600 예 예", "1280 Yes Yes", "1600 Yes Yes", "960 Yes Yes",
                                "1280 예 예"));
}
