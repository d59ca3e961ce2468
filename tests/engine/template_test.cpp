/*
 * Reads templates given as text and checks the resulting objects, then the complaints about faulty
 * ones, and finally the change of scenes. The component declared here has a field of each kind
 * that the first test fills, with a nested element for each record in its list. The fault cases
 * look for both a sound object and an expected piece of the log, so a fault must be reported
 * without costing its neighbors.
 */
#include "engine/template.h"

#include <gmock/gmock.h>

#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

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
    // This is looked up for each fields element that is read, which is why the sound cases and
    // most faulty ones contain Cards/Card1.
    kind.Widget("Cards/Card1", &Fields::card);
  }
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

// The family in cards is expanded in order, so index 1 is Card1, the object that the widget path
// finds as well. Both must belong to the copy.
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
  EXPECT_EQ(fields.color, (Color{1, 0, 0, 128 / 255.0f}));
  EXPECT_THAT(fields.numbers, ElementsAre(1, 2, 3));
  ASSERT_EQ(fields.cards.size(), 3u);
  EXPECT_EQ(fields.cards[2], copy->Find("Cards/Card2"));
  EXPECT_EQ(fields.card, fields.cards[1]);
  EXPECT_TRUE(fields.card->Hidden());
  EXPECT_NEAR(fields.card->Euler().y, 90, 0.001);
  ASSERT_EQ(fields.wounds.size(), 2u);
  EXPECT_EQ(fields.wounds[0].depth, 3);
}

TEST_F(TemplateTest, EachFaultGivesOneLineAndTheRestIsRead) {
  const struct {
    std::string_view xml;
    std::string_view line;
  } cases[] = {
      {"<template>\n<feilds at='X'/>\n<object at='Good'/></template>",
       "test.template:2: there is no component feilds"},
      {"<template><object at='Cards/Card1'/>\n\n<fields mood='Odd'/><object at='Good'/></template>",
       "test.template:3: "},
      {"<template><object at='Cards/Card1'/><fields prefab='Not/There'/><object at='Good'/></template>",
       "Not/There"},
      {"<template><fields/><object at='Good'/></template>", "finds nothing at Cards/Card1"},
      {"<template><object at='Good'/>\n<object at='B", "test.template:2: "},
      {"<template>\n<object at='A'>\n<object at='Good'/>\n</template>", "test.template:4: "},
      {"<template><include template='Gone'/><object at='Good'/></template>", "there is no template Gone"},
  };
  for (const auto& [xml, line] : cases) {
    SCOPED_TRACE(xml);
    // Without this, a complaint from an earlier case could satisfy the check of a later one.
    log.clear();
    EXPECT_TRUE(Template(xml)->Find("Good"));
    // Further lines in the log don't matter here; it is printed when the expected one is missing.
    EXPECT_TRUE(Logged(line)) << testing::PrintToString(log);
  }
}

TEST_F(TemplateTest, ScenesChangeAtTheEndOfTheFrame) {
  NewObject("old");
  NewObject("keeps").SurviveSceneChanges();
  LoadScene("Nowhere");
  EXPECT_TRUE(Logged("there is no scene Nowhere"));
  // The request alone changes nothing: the active scene and its objects are the same until Frame
  // has run.
  LoadScene("Empty");
  EXPECT_NE(ActiveScene(), "Empty");
  EXPECT_TRUE(FindObject("old"));
  Frame();
  EXPECT_EQ(ActiveScene(), "Empty");
  EXPECT_FALSE(FindObject("old"));
  EXPECT_TRUE(FindObject("keeps"));
  // After one frame the progress is 0.9 and the scene isn't done; it takes a second frame to
  // finish.
  const auto loading = LoadSceneSlowly("Empty");
  Frame();
  EXPECT_FLOAT_EQ(loading->progress, 0.9f);
  EXPECT_FALSE(loading->done);
  Frame();
  EXPECT_TRUE(loading->done);
}
