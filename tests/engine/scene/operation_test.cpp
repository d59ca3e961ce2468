/*
 * Checks operations, which are methods called by name, and handler lists, which run callbacks for
 * an event. Target and StrongTarget note what reaches them in one shared list. The tests send
 * operations from code, bind them to events in XML, and change a handler list while it runs. Taken
 * returns the notes and empties the list for the next part.
 */
#include <gmock/gmock.h>

#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> received;

struct Blow {
  int damage = 0;
};

class Target : public Component {
 public:
  static void Describe(Kind<Target>& kind) {
    kind.Operation("Hit", &Target::Hit);
    // Take is overloaded, so the argument type has to be spelled out to choose which one is meant.
    // Both are registered under the same name.
    kind.Operation<Target, void, int>("Take", &Target::Take);
    kind.Operation<Target, void, const std::string&>("Take", &Target::Take);
    kind.Operation<Target, void, float>("Real", &Target::Real);
    kind.Operation("Strike", &Target::Strike);
    kind.Member("onHit", &Target::onHit);
  }
  void Hit() { received.push_back("hit"); }
  void Take(int number) { received.push_back(fmt::format("int {}", number)); }
  void Take(const std::string& text) { received.push_back("text " + text); }
  void Real(float number) { received.push_back(fmt::format("real {}", number)); }
  // The blow arrives by value. Raising the damage afterwards would show up at the next receiver if
  // the components shared one argument.
  void Strike(Blow blow) { received.push_back(fmt::format("damage {}", blow.damage++)); }
  Handlers<> onHit;
};
COMPONENT(Target);

class StrongTarget : public Target {
 public:
  static void Describe(Kind<StrongTarget>& kind) {
    // Brings in the operations of Target, so that "Strike" works here too. Hit isn't virtual and
    // therefore has to be registered again to replace the inherited one.
    kind.Extends<Target>();
    kind.Operation("Hit", &StrongTarget::Hit);
  }
  void Hit() { received.push_back("strong hit"); }
};
COMPONENT(StrongTarget);

class OperationTest : public HeadlessGame {
 public:
  OperationTest() { received.clear(); }
  static std::vector<std::string> Taken() { return std::exchange(received, {}); }
};

} // namespace

TEST_F(OperationTest, ReachEveryComponentOfTheObjectThatHasThem) {
  SceneObject& object = NewObject("A");
  object.Add<Target>();
  object.Add<StrongTarget>();
  // The child would add a third entry if operations were passed down the tree. They stay with the
  // object's own components.
  NewObject("B", object).Add<Target>();
  EXPECT_TRUE(object.Send("Hit"));
  EXPECT_THAT(Taken(), ElementsAre("hit", "strong hit"));
  object.Send("Strike", Blow{5});
  EXPECT_THAT(Taken(), ElementsAre("damage 5", "damage 5"));
  // An unknown name is reported through the result alone. SendRequired also writes it to the log.
  EXPECT_FALSE(object.Send("Nothing"));
  EXPECT_TRUE(log.empty());
  object.SendRequired("Nothing");
  EXPECT_TRUE(Logged("Nothing"));
}

TEST_F(OperationTest, TellOverloadsApartAndConvertNumbers) {
  SceneObject& object = NewObject("A");
  object.Add<Target>();
  object.Send("Take", 3);
  object.Send("Take", "3");
  // No overload takes a fraction, so 2.5 goes to the one for int and arrives as 2. The other way
  // round, the int 2 below reaches Real as a float.
  object.Send("Take", 2.5);
  object.Send("Real", 2);
  EXPECT_THAT(Taken(), ElementsAre("int 3", "text 3", "int 2", "real 2"));
}

TEST_F(OperationTest, CanBeBoundToEventsInTemplates) {
  // The literal needs its own delimiter, because Take(7)" contains the characters that would end a
  // plain raw string. In the attribute, a semicolon separates two calls, and the part before a
  // colon is the path of the receiver. D can name B/C although that object isn't below it.
  const auto original = Template(R"xml(<template name="A"><Target/>
    <object at="B"/><Target at="B/C" onHit="Hit;.:Take(7)"/><Target at="D" onHit="B/C:Take(x)"/></template>)xml");
  EXPECT_TRUE(log.empty());
  const auto copy = original->Copy();
  copy->Find("B/C")->Get<Target>()->onHit.Run();
  // The text in brackets picks the overload: 7 is taken as a number, x as text.
  EXPECT_THAT(Taken(), ElementsAre("hit", "int 7"));
  copy->Find("D")->Get<Target>()->onHit.Run();
  EXPECT_THAT(Taken(), ElementsAre("text x"));
}

TEST_F(OperationTest, AHandlersErrorIsLoggedWithItsOwnerAndTheNextOneRuns) {
  ExpectError("Target: broken");
  Target& target = NewObject("A").Add<Target>();
  // The owner is passed along with the handler so that an error can be logged under the owner's
  // kind.
  target.onHit.Add(target, [] { throw std::runtime_error("broken"); });
  target.onHit.Add(target, [&] { target.Hit(); });
  target.onHit.Run();
  EXPECT_THAT(log, ElementsAre(testing::EndsWith("Target: broken")));
  EXPECT_THAT(Taken(), ElementsAre("hit"));
}

TEST_F(OperationTest, HandlersMayChangeWhileTheyRun) {
  Handlers<int> handlers;
  int second = 0;
  handlers.Add([&](int) {
    received.push_back("first");
    // The number is captured by reference, because it becomes known only when the second handler
    // is added below.
    handlers.Remove(second);
    handlers.Add([](int) { received.push_back("added"); });
  });
  second = handlers.Add([](int) { received.push_back("second"); });
  handlers.AddOnce([](int value) { received.push_back(fmt::format("once {}", value)); });
  handlers.Run(1);
  // The second handler is removed before its turn and doesn't run. The added one has to wait for
  // the next run.
  EXPECT_THAT(Taken(), ElementsAre("first", "once 1"));
  handlers.Run(2);
  // The handler added in the first run now takes its turn, and the one that was meant for a single
  // run is gone. Another is added during this run and stays silent again.
  EXPECT_THAT(Taken(), ElementsAre("first", "added"));
}
