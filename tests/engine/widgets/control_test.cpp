/*
 * Drives the controls of an interface by code and by simulated touches and keys, and checks their
 * state and what they report. The Audience component sits on the interface's root, where the
 * handlers named in the markup are found, and notes each call in a shared list. A test shows its
 * elements, acts on them and then takes the list, which empties it. The order of the notes matters
 * as much as their content.
 */
#include "engine/drawing/camera.h"
#include "engine/host/device.h"
#include "engine/widgets/button.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/joystick.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/toggle.h"
#include "engine/widgets/touch_area.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

// Shared by the whole file because the markup creates the Audience, which therefore has no link to
// the running test.
std::vector<std::string> events;

// Records which control has called it, and the control's state.
class Audience : public Component {
 public:
  static void Describe(Kind<Audience>& kind) {
    kind.Operation("OnToggle", &Audience::OnToggle);
    kind.Operation("OnValue", &Audience::OnValue);
    kind.Operation("OnText", &Audience::OnText);
    kind.Operation("OnButton", &Audience::OnButton);
  }
  // CurrentControl names the control whose report is being handled, so this must be called from
  // within a handler.
  static void Note(const auto& state) {
    events.push_back(fmt::format("{} {}", CurrentControl()->name, state));
  }
  void OnToggle() { Note(CurrentControl()->Get<Toggle>()->On() ? "on" : "off"); }
  void OnValue() { Note(CurrentControl()->Get<ProgressBar>()->Value()); }
  void OnText() { Note(CurrentControl()->Get<InputField>()->Text()); }
  // The text comes from the parentheses in the markup: "OnButton(let go)" on S is noted as "S let
  // go".
  void OnButton(const std::string& event) { Note(event); }
};
COMPONENT(Audience);

class ControlTest : public HeadlessGame {
 public:
  // The list outlives a test, so what an earlier one left in it has to go.
  ControlTest() { events.clear(); }
  void Show(std::string_view elements) { ui = Interface(fmt::format("<Audience/>{}", elements)); }
  template <class T>
  Ref<T> On(std::string_view path) const {
    // The path must exist: the object found is used without a check.
    return ui->Find(path)->Get<T>();
  }
  // Hands over the notes and leaves an empty list, so each expectation covers just what happened
  // since the last one.
  static std::vector<std::string> Taken() { return std::exchange(events, {}); }

  Ref<SceneObject> ui;
};

} // namespace

TEST_F(ControlTest, AToggleOfAGroupTellsItsFirstStateAndThenTheOldOneFirst) {
  Show(
      R"(<toggle at="A" x="-200" group="1" on="1" change="OnToggle"/><toggle at="B" group="1" change="OnToggle"/>
    <toggle at="C" x="200" change="OnToggle"/>)");
  Frame();
  // Toggles report their first state when the first frame runs, including those that are off.
  EXPECT_THAT(Taken(), ElementsAre("A on", "B off", "C off"));
  On<Toggle>("B")->Set(true);
  On<Toggle>("B")->Set(true);
  // The old choice is let go before the new one reports, and setting B a second time is silent.
  EXPECT_THAT(Taken(), ElementsAre("A off", "B on"));
  EXPECT_EQ(Toggle::Chosen(1), On<Toggle>("B"));
  Tap("UI/B"); // stays chosen
  Tap("UI/A");
  Tap("UI/C");
  // C has no group, so a second tap switches it off, which a chosen member of a group doesn't
  // allow.
  Tap("UI/C");
  EXPECT_THAT(Taken(), ElementsAre("B off", "A on", "C on", "C off"));
  EXPECT_TRUE(ui->Find("A/Checked")->Active());
  EXPECT_FALSE(ui->Find("B/Checked")->Active());
}

TEST_F(ControlTest, AToggleCanBeChosenWhileItsWindowIsHidden) {
  Show(R"(<object at="Window" active="0"/>
    <toggle at="Window/Tabs/A" group="1" on="1" change="OnToggle"/>
    <toggle at="Window/Tabs/B" group="1" change="OnToggle"/>
    <toggle at="Other/A" group="1" on="1" change="OnToggle"/>)");
  // B is chosen before its window has been shown, so there is nothing to hear of it in the next
  // frame.
  On<Toggle>("Window/Tabs/B")->Set(true);
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("A on"));
  ui->Find("Other")->SetActive(false);
  ui->Find("Window")->SetActive(true);
  Frame();
  // On their first showing the two report the state they have by now, with B in place of the A
  // that the markup chose.
  EXPECT_THAT(Taken(), ElementsAre("A off", "B on"));
  ui->Find("Window")->SetActive(false);
  On<Toggle>("Window/Tabs/A")->Set(true);
  // Having been shown once, they report at once, even though the window is hidden again.
  EXPECT_THAT(Taken(), ElementsAre("B off", "A on"));
}

TEST_F(ControlTest, AHiddenToggleStaysAPartOfItsGroup) {
  Show(R"(<toggle at="Tabs/A" x="-200" group="1" on="1"/><toggle at="Tabs/B" group="1"/>
    <toggle at="Closed/A" group="1" on="1"/><object at="Closed" active="0"/>)");
  Frame();
  ui->Find("Tabs/A")->SetActive(false);
  Tap("UI/Tabs/B");
  // Tabs/A was shown before it was hidden, so it gives way to B. Closed/A has the same group
  // number but hasn't been shown, and keeps its state.
  EXPECT_FALSE(On<Toggle>("Tabs/A")->On());
  EXPECT_TRUE(On<Toggle>("Closed/A")->On());
}

TEST_F(ControlTest, ASliderTellsChangesOnly) {
  Show(R"xml(<slider at="S" size="200 20" steps="5" value="0.25" change="OnValue"
      dragFinished="OnButton(let go)"/>)xml");
  const auto slider = On<Slider>("S");
  slider->SetValue(0.25f);
  slider->SetValue(2);
  slider->SetValue(1);
  // 0.25 is the value it has already, 2 is limited to 1, and the 1 that follows is no change. That
  // leaves a single report.
  EXPECT_THAT(Taken(), ElementsAre("S 1"));
  EXPECT_EQ(slider->thumb->LocalPosition(), Vec3(100, 0, 0));
  Press("UI/S");
  // Five steps on a width of 200 lie 50 apart. The press in the middle gives 0.5; 20 is still
  // nearer to 0 than to 50, and 30 in all is nearer to 50, which is 0.75.
  Move({20, 0}); // nearer to the middle step than to the next one
  Move({10, 0});
  Release();
  EXPECT_THAT(Taken(), ElementsAre("S 0.5", "S 0.75", "S let go"));
  slider->SetQuietly(0.5f);
  // The quiet way moves the thumb as well and just leaves out the report.
  EXPECT_EQ(slider->thumb->LocalPosition(), Vec3(0));
  EXPECT_THAT(Taken(), ElementsAre());
  const Vec3 outerHalf = slider->Object().ToWorld({110, 0, 0}); // outer half of the thumb at the slider's end
  EXPECT_EQ(TouchArea::At(InterfaceCamera::Of(*ui)->ToScreen(outerHalf)), slider->Object().Get<TouchArea>());
}

TEST_F(ControlTest, AnInputCountsUtf16Units) {
  Show(R"xml(<input at="I" limit="4" change="OnText" submit="OnButton(sent)"/>
    <input at="N" y="100" input="Number"/>)xml");
  const auto input = On<InputField>("I");
  input->SetText("가나");
  input->SetText("가나");
  Tap("UI/I");
  Type("a😀"); // needs two units, but there is room for only one
  // The second SetText changes nothing and is silent. The letter a makes three units, so the emoji
  // is left out whole instead of being split.
  EXPECT_THAT(Taken(), ElementsAre("I 가나", "I 가나a"));
  Strike(Key::Backspace);
  Strike(Key::Backspace);
  Type("😀b");
  Strike(Key::Return);
  Type("nobody listens");
  // The third note is full again: one unit, two for the emoji and one for b. Return reports the
  // text as sent and ends the input, so what is typed next goes nowhere.
  EXPECT_THAT(Taken(), ElementsAre("I 가나", "I 가", "I 가😀b", "I sent"));
  Tap("UI/N");
  Type("-1.5 m");
  // A number field keeps the digits and drops the sign, the point, the blank and the letter.
  EXPECT_EQ(On<InputField>("N")->Text(), "15");
}

TEST_F(ControlTest, WhatWasCopiedCanBePasted) {
  struct Desk : Device {
    std::string Clipboard() const override { return "1234\n"; }
  };
  // SetDevice hands back the device used so far. It is put back at the end, so that later tests
  // don't get this clipboard.
  auto usual = SetDevice(std::make_unique<Desk>());
  Show(R"(<input at="I" limit="8"/>)");
  Tap("UI/I");
  Type("No. ");
  Strike(Key{'v'}); // the keyboard sends the letter separately, if there is one
  PostInput(KeyEvent{Key::LeftControl, true});
  Strike(Key{'v'});
  // The first v adds nothing, as a key without Control isn't text. The pasted line break is
  // dropped, and the eight signs fill the limit.
  EXPECT_EQ(On<InputField>("I")->Text(), "No. 1234");
  SetDevice(std::move(usual));
}

// A suggestion acts like selected text until it is edited: typing replaces it, whereas Backspace
// or a caret key accepts it first.
TEST_F(ControlTest, WhatIsTypedTakesThePlaceOfASuggestion) {
  Show(R"(<input at="I" limit="8"/>)");
  const auto input = On<InputField>("I");
  input->Suggest("SlyAxe");
  Tap("UI/I");
  PostInput(TextEvent{"", true}); // a keyboard that starts with an empty text
  Frame();
  EXPECT_EQ(input->Text(), "SlyAxe");
  Type("B");
  Type("ram");
  // The first letter replaces the suggestion and the following ones are added to it.
  EXPECT_EQ(input->Text(), "Bram");
  input->Suggest("SlyAxe");
  Strike(Key::Backspace);
  Type("is");
  // Backspace removes one letter and not the whole suggestion, so SlyAx is left for the new
  // letters.
  EXPECT_EQ(input->Text(), "SlyAxis");
  input->Suggest("SlyAxe");
  Strike(Key::Home);
  Type("A");
  EXPECT_EQ(input->Text(), "ASlyAxe");
  input->Suggest("SlyAxe");
  input->SetText("SlyAxe"); // such as a refused name, without the blanks that it doesn't have
  Type("Bram");
  EXPECT_EQ(input->Text(), "Bram");
}

// Home and Delete leave one sign, and a goes before it. Right and Left cancel each other out, so
// bc lands between the two.
TEST_F(ControlTest, TheCaretMovesThroughTheText) {
  Show(R"(<input at="I" limit="6"/>)");
  const auto input = On<InputField>("I");
  Tap("UI/I");
  Type("나무");
  Strike(Key::Home);
  Strike(Key::Delete);
  Type("a");
  Strike(Key::Right);
  Strike(Key::Left);
  Type("bc");
  EXPECT_EQ(input->Text(), "abc무");
  Type("defg"); // there is room for two letters, and the last one stays
  EXPECT_EQ(input->Text(), "abcde무");
  // The caret is still before the last sign, so this removes the e; after End, the next one
  // removes the sign itself.
  Strike(Key::Backspace);
  Strike(Key::End);
  Strike(Key::Backspace);
  EXPECT_EQ(input->Text(), "abcd");
  PostInput(KeyEvent{Key::LeftControl, true});
  Strike(Key{'a'});
  // Control has to be released before typing goes on. The x then replaces the whole text, which
  // was selected.
  PostInput(KeyEvent{Key::LeftControl, false});
  Type("x");
  EXPECT_EQ(input->Text(), "x");
}

TEST_F(ControlTest, WhatWasTypedCanBeReadAtAnyTime) {
  Show(R"(<input at="I" manyLines="1" limit="6" change="OnText"/><button at="Send" y="200" text="Send"/>)");
  const auto input = On<InputField>("I");
  // Sends text that is still being composed. The next text event replaces it, whether it is
  // another stage or the final sign.
  const auto compose = [](const std::string& sign) {
    PostInput(TextEvent{sign, true});
    Frame();
  };
  Tap("UI/I");
  Type("a");
  Strike(Key::Return);
  compose("ㄱ");
  compose("가");
  // While a sign is being composed, Backspace must not delete anything itself, or a letter too
  // many would be lost.
  Strike(Key::Backspace); // the keyboard sends the remaining text
  compose("ㄱ");
  Type("각");
  compose("나");
  // Leaving the field keeps the unfinished sign as it is, and without another report, since it was
  // reported when it was composed.
  Tap("UI/Send");
  EXPECT_EQ(input->Text(), "a\n각나");
  EXPECT_THAT(Taken(), ElementsAre("I a", "I a\n", "I a\nㄱ", "I a\n가", "I a\nㄱ", "I a\n각", "I a\n각나"));
  Tap("UI/I");
  Strike(Key::Backspace);
  Type("more");
  // After Backspace three units are left, with the line break as one of them, so three of the four
  // letters fit.
  EXPECT_EQ(input->Text(), "a\n각mor");
}

// While the input is being typed in, it takes the key and the game doesn't see it. Hiding the
// input must give the keys back, or the game would stay deaf to them.
TEST_F(ControlTest, AHiddenInputLeavesTheKeysToTheGame) {
  Show(R"(<input at="I"/>)");
  Tap("UI/I");
  Strike(Key('w'));
  EXPECT_FALSE(KeyPressed(Key('w')));
  ui->Find("I")->SetActive(false);
  Strike(Key('w'));
  EXPECT_TRUE(KeyPressed(Key('w')));
}

TEST_F(ControlTest, AButtonShowsItsStateAndReportsPressesWithoutAClickHandler) {
  Show(R"xml(<button at="B" text="Yes" pressedColor="808080" pressedSprite="button_red"/>
    <touch at="B" press="OnButton(down)" release="OnButton(up)"/>)xml");
  const auto button = On<Button>("B");
  const auto widget = On<Sprite>("B");
  Press("UI/B");
  // 80 is 128 of 255, hence about a half.
  EXPECT_NEAR(widget->shade.r, 0.5f, 0.01f);
  EXPECT_EQ(widget->Name(), "button_red");
  Release();
  EXPECT_EQ(widget->shade, Color());
  EXPECT_EQ(widget->Name(), "button");
  // The touch element on the same object hears press and release although the button has no click
  // handler yet.
  EXPECT_THAT(Taken(), ElementsAre("B down", "B up"));

  int clicks = 0;
  button->click.Add([&] { ++clicks; });
  Tap("UI/B");
  button->SetEnabled(false);
  Tap("UI/B");
  // The tap on the disabled button doesn't count.
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(button->GetState(), Button::State::Disabled);
}

TEST_F(ControlTest, AButtonGrowsWhilePressedAndCanBeUntouchable) {
  Show(R"(<button at="B" text="Yes" pressedScale="1.5"/><button at="Off" y="100" touchable="0"/>)");
  const auto button = On<Button>("B");
  Press("UI/B");
  EXPECT_EQ(button->Object().LocalScale(), Vec3(1.5f));
  Release();
  EXPECT_EQ(button->Object().LocalScale(), Vec3(1));

  const auto off = On<Button>("Off");
  // Being untouchable isn't the same as being disabled as a component: it shows the disabled state
  // and lets touches pass, while Enabled stays true.
  EXPECT_TRUE(off->Enabled());
  EXPECT_EQ(off->GetState(), Button::State::Disabled);
  EXPECT_FALSE(TouchArea::At(On<TouchArea>("Off")->OnScreen()));
  off->SetTouchable(true);
  EXPECT_EQ(off->GetState(), Button::State::Normal);
  EXPECT_TRUE(TouchArea::At(On<TouchArea>("Off")->OnScreen()));
}

TEST_F(ControlTest, AChoiceListOpensAndCloses) {
  Show(R"xml(<choice at="C" entries="Price, Grade, Date" change="OnButton(changed)"/>
    <widget at="Else" y="200" size="40 40"/><touch at="Else"/>)xml");
  const auto choice = On<ChoiceList>("C");
  EXPECT_EQ(choice->Chosen(), "Price");
  Tap("UI/C");
  Tap("UI/C/List/Date");
  EXPECT_EQ(choice->Chosen(), "Date");
  // A closed list isn't hidden but gone from the tree; it is the same after a tap elsewhere.
  EXPECT_FALSE(ui->Find("C/List"));
  Tap("UI/C");
  Tap("UI/Else");
  EXPECT_FALSE(ui->Find("C/List"));
  Tap("UI/C");
  // The first Escape closes the list and is kept from the game. With the list closed, the second
  // one reaches the game.
  for (const bool isForTheGame : {false, true}) {
    PostInput(KeyEvent{Key::Escape, true});
    Frame();
    EXPECT_EQ(KeyPressed(Key::Escape), isForTheGame);
    EXPECT_FALSE(ui->Find("C/List"));
  }
  choice->Choose("Date");
  choice->SetEntries({"Date", "Name"});
  // Choosing the current entry again is silent, and so are new entries that still contain it.
  EXPECT_THAT(Taken(), ElementsAre("C changed"));
  choice->SetEntries({});
  choice->SetEntries({"Date"});
  // Emptying the list and filling it again give one report between them.
  EXPECT_THAT(Taken(), ElementsAre("C changed", "C changed"));
}

TEST_F(ControlTest, AJoystickFollowsItsFingerAndLetsGo) {
  Show(R"(<joystick at="J" radius="50"/>)");
  const auto joystick = On<Joystick>("J");
  Press("UI/J", 3);
  EXPECT_TRUE(joystick->Held());
  Move({25, 0}, 3);
  EXPECT_EQ(joystick->Direction(), Vec2(0.5f, 0));
  Move({-25, 400}, 3);
  // The finger is now at 0 and 400 from where it started. The direction is limited to length 1 and
  // the stick to the radius of 50.
  EXPECT_EQ(joystick->Direction(), Vec2(0, 1));
  EXPECT_EQ(joystick->stick->LocalPosition(), Vec3(0, 50, 0));
  joystick->Reset();
  // The finger is still down, but after a reset its movement must not take hold of the stick
  // again.
  Move({0, -10}, 3);
  EXPECT_FALSE(joystick->Held());
  EXPECT_EQ(joystick->Direction(), Vec2(0, 0));
}

// Sizes are asked for while the labels are hidden and without a frame in between, so they must be
// worked out on demand from the latest text.
TEST_F(ControlTest, ALabelHasItsSizeAtOnce) {
  const auto hidden = Template(R"(<template active="0"><label text="A"/>
    <label at="Box" size="100 20" text="A"/><label at="Tall" size="100 -1" text="A"/></template>)")
                          ->Copy();
  const auto free = hidden->Get<Label>(), box = hidden->Find("Box")->Get<Label>(),
             tall = hidden->Find("Tall")->Get<Label>();
  const float line = free->Height(), letter = free->Width();
  const std::string text = "A longer text that needs several lines";
  for (const auto& label : {free, box, tall}) label->SetText(text);
  EXPECT_GT(free->Width(), 10 * letter);
  // A label without a size stays on one line and grows in width.
  EXPECT_EQ(free->Height(), line);
  EXPECT_EQ(box->Size(), Vec2(100, 20));
  // A box with a fixed size keeps it and makes the letters smaller instead.
  EXPECT_LT(box->Layout().fontSize, 24);
  EXPECT_EQ(tall->Width(), 100);
  // A height of -1 leaves the height open: the text wraps at 100 and the label grows downward line
  // by line.
  EXPECT_GE(tall->Height(), 4 * line);
  EXPECT_EQ(tall->NaturalSize(), free->Size());
  // The free label is the widest of the three, so its width is that of the bounds, and they must
  // use the new text as well.
  EXPECT_NEAR(WidgetBounds(*hidden, true).width, free->Width(), 0.01f);
}
