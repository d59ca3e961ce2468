
/*
 * Reads small XML templates and checks the objects, component fields and references that come out,
 * then lets scenes change from frame to frame. The component and record declared here give the
 * reader one field of each kind to fill: an enum, a color, lists, records and references.
 * Complaints arrive in the fixture's log, so a test states its outcome twice, by the object tree
 * and by the lines logged. An empty log is part of what a correct template has to give.
 */
#include <gmock/gmock.h>

#include "kit/asset_files.h"
#include "kit/headless_game.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// Angry is 4 and not 1, so 3 lies between the values without belonging to a name. The case with
// mood='3' needs that gap.
NAMED_ENUM(Mood, int, Calm, Angry = 4)

struct Wound {
  std::string place;
  int depth = 0;
  static void Describe(RecordMembers<Wound>& members) {
    members.Member("place", &Wound::place);
    members.Member("depth", &Wound::depth);
  }
};

class Fields : public Component {
 public:
  static void Describe(Kind<Fields>& kind) {
    kind.Name("fields");
    kind.Member("mood", &Fields::mood);
    kind.Member("color", &Fields::color);
    kind.Member("numbers", &Fields::numbers);
    kind.Member("cards", &Fields::cards);
    kind.Member("wounds", &Fields::wounds);
    kind.Member("prefab", &Fields::prefab);
    // The path starts at the component's own object. Templates with this component therefore need
    // a Cards/Card1 below it, or a complaint is logged that has nothing to do with the test.
    kind.Widget("Cards/Card1", &Fields::card);
    kind.Operation("Take", &Fields::Take);
  }
  // The parameter matters: a tween that names Take without an argument for it is expected to be
  // refused.
  void Take(int) {}
  Mood mood = Mood::Calm;
  Color color;
  std::vector<int> numbers;
  std::vector<Ref<SceneObject>> cards;
  std::vector<Wound> wounds;
  Ref<SceneObject> prefab;
  Ref<SceneObject> card;
};
COMPONENT(Fields);

using TemplateTest = HeadlessGame;

} // namespace

// References are compared with objects found in the copy, so they must lead into the copy and not
// back to the template it was made from.
TEST_F(TemplateTest, HoldsObjectsFieldsAndReferences) {
  const auto copy = Template(R"(<template name="A" x="2" tag="Hero">
    <object at="Cards/Card0..2" active="0" scale="2" rotation="0 90 0"/>
    <fields mood="Angry" color="FF000080" numbers="1, 2,3" cards="Cards/Card0..2">
      <wounds place="arm" depth="3"/><wounds place="leg"/>
    </fields></template>)")
                        ->Copy();
  EXPECT_THAT(log, ElementsAre());
  const Fields& fields = *copy->Get<Fields>();
  EXPECT_EQ(copy->tag, "Hero");
  EXPECT_EQ(fields.mood, Mood::Angry);
  // The fourth pair of digits is the alpha: 80 is 128 of 255.
  EXPECT_EQ(fields.color, (Color{1, 0, 0, 128 / 255.0f}));
  EXPECT_THAT(fields.numbers, ElementsAre(1, 2, 3));
  ASSERT_EQ(fields.cards.size(), 3u);
  EXPECT_EQ(fields.cards[2], copy->Find("Cards/Card2"));
  // Card0..2 puts Card1 at index 1, the same object that the widget path finds.
  EXPECT_EQ(fields.card, fields.cards[1]);
  EXPECT_TRUE(fields.card->Hidden());
  EXPECT_NEAR(fields.card->Euler().y, 90, 0.001);
  ASSERT_EQ(fields.wounds.size(), 2u);
  EXPECT_EQ(fields.wounds[0].depth, 3);
}

// The first family varies slowest, and 09 keeps its two digits on the way to 10. Dots without
// numbers on both sides leave a name as it is.
TEST_F(TemplateTest, FamiliesKeepLeadingZerosAndMayHoldFamilies) {
  EXPECT_THAT(ExpandFamily("Row09..10/Cell1..2"),
              ElementsAre("Row09/Cell1", "Row09/Cell2", "Row10/Cell1", "Row10/Cell2"));
  EXPECT_THAT(ExpandFamily("Wait..."), ElementsAre("Wait..."));
}

// The inner fields element changes the component that the included template brings instead of
// adding a second one. Mood stays Angry because it isn't mentioned, while numbers is replaced and
// not appended to. The path also differs from the file's name in upper and lower case.
TEST_F(TemplateTest, IncludesAnotherOneWithChangedFields) {
  AssetFiles files;
  files.Write("Parts/Hand.template",
              R"(<template><object at="Cards/Card1"/><fields mood="Angry" numbers="1"/></template>)");
  const auto table = Template(R"(<template>
    <include at="Hand" template="parts/HAND" x="3"><fields numbers="7"/></include></template>)");
  EXPECT_THAT(log, ElementsAre());
  const auto hand = table->Find("Hand");
  EXPECT_EQ(hand->LocalPosition().x, 3);
  ASSERT_EQ(hand->Components().size(), 1u);
  EXPECT_EQ(hand->Get<Fields>()->mood, Mood::Angry);
  EXPECT_THAT(hand->Get<Fields>()->numbers, ElementsAre(7));
  EXPECT_EQ(hand->Get<Fields>()->card, hand->Find("Cards/Card1"));
  // The change belongs to the including template; the included one, loaded by itself, still has
  // its 1.
  EXPECT_THAT(LoadTemplate("Parts/Hand")->Get<Fields>()->numbers, ElementsAre(1));
}

// Values written on the root win over those of the included template, and the others are taken
// from it: x is 2 from the root, y is 1 from the flag.
TEST_F(TemplateTest, ARootKeepsItsOwnValuesWhereItIncludesAnother) {
  AssetFiles files;
  files.Write("Parts/Flag.template", R"(<template x="1" y="1" tag="Flag"><object at="Pole"/></template>)");
  const auto read =
      Template(R"(<template active="0" x="2" tag="Own"><include template="Parts/Flag"/></template>)");
  EXPECT_THAT(log, ElementsAre());
  EXPECT_FALSE(read->Active());
  EXPECT_EQ(read->tag, "Own");
  EXPECT_EQ(read->LocalPosition(), Vec3(2, 1, 0));
  EXPECT_TRUE(read->Find("Pole"));
}

TEST_F(TemplateTest, EachFaultGivesOneLineAndTheRestIsRead) {
  ExpectError("test.template:2: ");
  // Some cases depend on where things are: Cards/Card1 exists below the root, but not below X, so
  // fields at X miss it. A wrong attribute on X0..9 has to give one line, not ten.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"<feilds at='X'/>", "there is no component feilds"},
      {"<fields mood='Odd'/>", "can't be mood"},
      {"<fields mood='3'/>", "can't be mood"},
      {"<object x='inf'/>", "can't be x"},
      {"<fields enabled='maybe'/>", "can't be enabled"},
      {"<fields template='Other'/>", "can't be template"},
      {"<fields prefab='Not/There'/>", "Not/There"},
      {"<fields><wounds plaec='arm'/></fields>", "plaec"},
      {"<fields at='X'/>", "finds nothing at Cards/Card1"},
      {"<object at='X0..9' scael='2'/>", "can't be scael"},
      {"<object at='X9..0'/>", "is no family"},
      {"<object at='X0..2147483647'/>", "is no family"},
      {"<object position='0 nan 0'/>", "can't be position"},
      {"<object at='X'><fields/></object>", "fields has no place here"},
      {"<include template='Gone'/>", "there is no asset Gone"},
      {"<fields prefab='@Gone'/>", "there is no asset Gone"},
      {"<animator states='Gone'/>", "there is no asset Gone"},
      {"<sprite at='X' name='gone/coin'/>", "there is no asset gone"},
      {"<label at='X'/><label at='X'/>", "there is a label already"},
      {"<button at='X'/><button at='X'/>", "there is a button already"},
      {"<sprite at='X'/><alphaTween at='X' name='common/panel'/>", "can't be name"},
      {"<scaleTween finished='Gone'/>", "can't be finished"},
      {"<scaleTween finished='Take'/><fields/>", "can't be finished"},
  };
  for (const auto& [fault, complaint] : cases) {
    SCOPED_TRACE(fault);
    log.clear();
    const auto read = Template(
        fmt::format("<template><object at='Cards/Card1'/>\n{}\n<object at='Good'/>\n</template>", fault));
    EXPECT_TRUE(read->Find("Good"));
    // One matcher in ElementsAre means exactly one line, so a follow-up complaint fails the test
    // too.
    EXPECT_THAT(log, ElementsAre(AllOf(StartsWith("test.template:2: "), HasSubstr(complaint))));
  }
}

// Unlike a faulty element, a text that ends too early yields nothing at all, not even the elements
// that were complete.
TEST_F(TemplateTest, OneThatIsCutAnywhereGivesOneLineAndAnEmptyObject) {
  ExpectError("test.template:");
  const std::string whole = R"(<template><object at="Cards/Card1"/>
    <!-- A remark. -->
    <fields mood="Angry" color="FF0000">
      <wounds place="arm"/>
    </fields>
    <sprite at="Icon" name="common/plate" size="20 20"/>
  </template>)";
  // The first cut comes right after the finished Cards/Card1 element and the last one lacks just
  // the final bracket, so that object is there to be read in each of them.
  for (std::size_t length = whole.find('\n'); length < whole.size(); ++length) {
    log.clear();
    EXPECT_FALSE(Template(whole.substr(0, length))->Find("Cards/Card1")) << length;
    EXPECT_THAT(log, ElementsAre(StartsWith("test.template:"))) << whole.substr(0, length);
  }
}

// Good follows the include on the same line, so it shows that reading goes on after the circle is
// refused.
TEST_F(TemplateTest, OneThatIncludesItselfIsReadOnce) {
  ExpectError("contains itself");
  AssetFiles files;
  files.Write("Ring.template", "<template>\n<include template='Ring'/><object at='Good'/></template>");
  EXPECT_TRUE(LoadTemplate("Ring")->Find("Good"));
  EXPECT_THAT(log, ElementsAre(HasSubstr("Ring.template:2: ")));
}

// An unknown scene is reported at once, while a known one replaces the old objects during the next
// frame. Until then the old scene must stay usable for code that still runs in this frame.
TEST_F(TemplateTest, ScenesChangeAtTheEndOfTheFrame) {
  NewObject("old");
  NewObject("keeps").SurviveSceneChanges();
  LoadScene("Nowhere");
  EXPECT_TRUE(Logged("there is no scene Nowhere"));
  LoadScene("Empty");
  EXPECT_NE(ActiveScene(), "Empty");
  EXPECT_TRUE(FindObject("old"));
  Frame();
  EXPECT_EQ(ActiveScene(), "Empty");
  EXPECT_FALSE(FindObject("old"));
  EXPECT_TRUE(FindObject("keeps"));
  // Slow loading takes two frames here: it rests at 0.9 after the first and is done after the
  // second.
  const auto loading = LoadSceneSlowly("Empty");
  Frame();
  EXPECT_FLOAT_EQ(loading->progress, 0.9f);
  EXPECT_FALSE(loading->done);
  Frame();
  EXPECT_TRUE(loading->done);
}
