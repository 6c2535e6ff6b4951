/*
 * Tests the templates that expose C++ classes to Lua and the calls that go back from C++ into
 * scripts. The small classes below are registered by the fixtures, and the tests then pass values,
 * objects and functions across the border, mostly as Lua expressions checked by the fixture's
 * helper. Much of it concerns lifetime: who owns an object, what a handle does once its object is
 * gone, and what happens to handlers across threads and interpreters. Several tests end by
 * checking that the Lua stack is empty, since a conversion that leaves a value behind would show
 * there.
 */
#include "script/host/binding.h"

#include <thread>

#include "script/host/call.h"
#include "tests/support/interpreter.h"

namespace {

using script::Class;

// A value class: scripts get copies, and two separate handles compare equal through operator==.
// Fields visits the members by name and takes self as auto so that it serves const and mutable
// points alike. The names also allow a table such as {x = 3, y = 4} to become a point.
struct Point {
  int x = 0, y = 0;
  bool operator==(const Point&) const = default;
  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
  }
};

// A base class that scripts see by handle. The count in living rises in the constructor and falls
// in the destructor, so tests take its value first and compare differences to find out what the
// collector has released.
class Animal : public engine::Object {
 public:
  explicit Animal(std::string name = "") : name(std::move(name)) { ++living; }
  ~Animal() override { --living; }

  virtual std::string Speak() const { return name + " speaks"; }
  std::string GetName() const { return name; }
  void SetName(const std::string& newName) { name = newName; }
  void Fail() { throw std::runtime_error("it bites"); }

  std::string name;
  Point place;
  engine::Event<int> heard;
  static inline int living = 0;
};

class Dog : public Animal {
 public:
  using Animal::Animal;
  std::string Speak() const override { return name + " barks"; }
  Animal* friendOfIt = nullptr;
};
class Cat : public Animal {
 public:
  using Animal::Animal;
};
// Deliberately not registered, so that scripts see a puppy as a Dog. The inherited constructors
// keep the access they have in Dog, so they can be called although this using stands in a private
// section.
class Puppy : public Dog {
  using Dog::Dog;
};

// The four static functions give the class the shape of a singleton, which Singleton() exposes to
// scripts. GetInstance creates the object on demand, so a call after DestroyInstance starts with a
// fresh one.
class Kennel : public engine::Object {
 public:
  static Kennel& GetInstance() {
    CreateInstance();
    return *instance;
  }
  static void CreateInstance() {
    if (!instance) instance = std::make_unique<Kennel>();
  }
  static bool HasInstance() { return instance != nullptr; }
  static void DestroyInstance() { instance.reset(); }
  static inline std::unique_ptr<Kennel> instance;

  // Takes 64 bits so that 9007199254740993, which is 2^53 + 1, can be checked. A detour through a
  // double would turn it into 9007199254740992.
  std::int64_t Echo(std::int64_t number) { return number; }
  std::string Kind(int) { return "int"; }
  std::string KindOfText(const std::string&) { return "text"; }
  std::string KindOfPair(int, Animal* animal) { return animal ? "int and animal" : "int and nil"; }
  std::string Join(const std::string& a, float number, bool flag) {
    return a + core::Value(number).ToString() + (flag ? "yes" : "no");
  }
  std::vector<int> Doubled(const std::vector<int>& list) {
    std::vector<int> result;
    for (int each : list) result.push_back(2 * each);
    return result;
  }
  // Works on its own copy of the map, so the added entry appears in the result only and not in the
  // table the script passed.
  std::map<std::string, int> Counted(std::map<std::string, int> map) {
    map["new"] = 1;
    return map;
  }
  Animal* Same(Animal* animal) { return animal; }
  core::Value Pass(const core::Value& value) { return value; }
  core::Map Copy(core::Map map) { return map; }
  int Sum(const std::function<int(int, int)>& add) { return add(2, 3); }
  static int Twice(int number) { return 2 * number; }

  std::shared_ptr<Animal> guest;
  engine::Delegate<> tick;
  static inline int count = 7;
};

enum class Color { Red = 1, Blue = 4 };

// Registers the classes in the interpreter that its base sets up and leaves the singleton in the
// global K. Types may be used before they are registered, as IsDog does with Dog.
class Binding : public support::Interpreter {
 protected:
  Binding() {
    lua_State* lua = state().L();
    Class<Point>(lua, "Test.Point")
        .Fields()
        .Constructor<>()
        .Maker<[] { return Point(); },
               [](int x, int y) {
                 // Chosen for two numbers, while Test.Point() without arguments uses the forms
                 // that take none.
                 return Point{x, y};
               }>()
        .Operator<[](const Point& a, const Point& b) {
          return Point{a.x + b.x, a.y + b.y};
        }>("__add");
    // A property with a getter alone, such as fixedName, can be read but not set. Speak is bound
    // through the base's member pointer and still reaches overrides, because the call through it
    // is virtual.
    Class<Animal>(lua, "Test.Animals.Animal")
        .Constructor<std::string>()
        .Method<&Animal::Speak>("Speak")
        .Method<&Animal::Fail>("Fail")
        .Method<[](const Dog* dog) { return dog != nullptr; }>("IsDog")
        .Property<&Animal::GetName, &Animal::SetName>("name")
        .Property<&Animal::GetName>("fixedName")
        .Field<&Animal::place>("place")
        .Event<&Animal::heard>("heard");
    // Naming Animal as the base lets scripts use its methods and fields on a Dog. The base has to
    // be given here explicitly; Cat does the same but is made by a function returning a shared
    // pointer.
    Class<Dog, Animal>(lua, "Test.Animals.Dog").Constructor<std::string>().Field<&Dog::friendOfIt>("friend");
    Class<Cat, Animal>(lua, "Test.Animals.Cat").Maker<[](std::string name) { return std::make_shared<Cat>(name); }>();
    Class<Kennel>(lua, "Test.Kennel").Method<&Kennel::Echo>("Echo");
    // Registering the same class again adds to the earlier entry, so Echo from the line above
    // remains. In Join the defaults stand for missing or nil arguments: K:Join('a', nil, false)
    // gives "a1.5no".
    Class<Kennel>(lua, "Test.Kennel")
        .Singleton()
        .Method<&Kennel::Kind, &Kennel::KindOfText, &Kennel::KindOfPair>("Kind")
        .Method<script::WithDefaults<&Kennel::Join, script::Empty{}, 1.5f, true>{}>("Join")
        .Method<&Kennel::Doubled>("Doubled")
        .Method<&Kennel::Counted>("Counted")
        .Method<&Kennel::Same>("Same")
        .Method<&Kennel::Pass>("Pass")
        .Method<&Kennel::Copy>("Copy")
        .Method<&Kennel::Sum>("Sum")
        .Method<&Kennel::Twice>("Twice")
        .Method<[] { return 1; }, [](int number) { return number; }>("Size")
        .Method<[](const core::Value& value) { return value.ToString(); }>("Write")
        .Method<[](engine::Ptr<Kennel> kennel) { return kennel.get() != nullptr; }>("IsThere")
        .Field<&Kennel::guest>("guest")
        .Field<&Kennel::tick>("tick")
        .Field<&Kennel::count>("count");
    script::Enumeration<Color>(lua, "Test.Kennel.Color");
    Run("K = Test.Kennel.GetInstance()");
  }
  // Both are static and would carry over into the next test. This destructor runs before the
  // base's, so script functions held by the kennel are released while the fixture's interpreter
  // part still exists.
  ~Binding() override {
    Kennel::DestroyInstance();
    Kennel::count = 7;
  }

  /// Runs each line, which must be true.
  static void Check(std::initializer_list<const char*> lines) {
    for (const char* line : lines) {
      // Each line becomes the value of a local, so it has to be an expression; statements go into
      // a function that is called on the spot. Of several results only the first counts, and nil
      // or false fails.
      EXPECT_NO_THROW(Run("local ok = " + std::string(line) + "  assert(ok)")) << line;
    }
  }
  /// The error that a line raises, without the traceback.
  static std::string ErrorOf(const std::string& line) {
    try {
      Run(line);
    } catch (const script::ScriptError& error) {
      const std::string text = error.what();
      // Without a traceback in the text, find returns npos and the whole message is kept. A line
      // that raises nothing yields "none" instead.
      return text.substr(0, text.find("\nstack traceback:"));
    }
    return "none";
  }
};

TEST_F(Binding, ValuesGoBothWays) {
  // Fractions are cut towards zero, so -2.9 becomes -2. A text such as '12' may serve as a number,
  // yet where a form for texts exists, Kind('1') prefers it. Extra nils select the two-parameter
  // form and are otherwise dropped. Static functions work with dot and colon alike, so the object
  // before the colon must not be counted as their argument. The minimum integer is written as a
  // subtraction because Lua reads its digits alone as a float.
  Check({
      "K:Echo(9007199254740993) == 9007199254740993 and K:Echo(-9223372036854775807 - 1) == math.mininteger",
      "K:Echo(2.9) == 2 and K:Echo(-2.9) == -2 and K:Echo('12') == 12",
      "K:Kind(1) == 'int' and K:Kind('1') == 'text' and K:Kind(1, nil, nil) == 'int and nil'",
      "K:Kind(2, Test.Animals.Dog('x')) == 'int and animal'",
      "K:Join() == '1.5yes' and K:Join('a') == 'a1.5yes' and K:Join('a', nil, false) == 'a1.5no'",
      "table.concat(K:Doubled({1, 2, 3}), ' ') == '2 4 6' and #K:Doubled(nil) == 0",
      "K:Counted({old = 5}).old == 5 and K:Counted({}).new == 1",
      "K:Sum(function(a, b) return a * 10 + b end) == 23",
      "Test.Kennel.Twice(4) == 8 and K.Twice(4) == 8 and K:Twice(4) == 8 and K:Write(5) == '5' and K:IsThere()",
      "Test.Kennel.Size() == 1 and Test.Kennel.Size(2) == 2 and K:Size() == 1 and K:Size(2) == 2",
      "K:Copy({1, {a = 'b', [3] = true}, 2.5})[2].a == 'b' and K:Copy({a = {1, 2}}).a[2] == 2 and #K:Copy({}) == 0",
      "K:Pass(print) == print and K:Pass(K) == K and K:Pass(nil) == nil and K:Pass(2^53 | 1) == 2^53 | 1",
      "Test.Kennel.count == 7 and Test.Kennel.Color.Blue == 4",
  });
  Run("Test.Kennel.count = 8");
  EXPECT_EQ(Kennel::count, 8);
  EXPECT_EQ(state().GetTop(), 0);
}

TEST_F(Binding, ValueClassesAreCopied) {
  Check({
      "Test.Point().x == 0 and Test.Point(3, 4).y == 4",
      "Test.Point(3, 4) == Test.Point(3, 4) and Test.Point(3, 4) ~= Test.Point(3, 5)",
      "(Test.Point(3, 4) + Test.Point(1, 1)).x == 4",
      "Test.Point(3, 4) ~= K and K ~= Test.Point(3, 4) and Test.Point(3, 4) ~= io.stdout",
  });
  // Assignment copies the point into the animal, so the later change to p does not reach A.place.
  Run(R"(A = Test.Animals.Animal('a')
         local p = Test.Point(1, 2)
         A.place = p
         p.x = 9
         assert(A.place.x == 1 and p.x == 9))");
  EXPECT_NE(ErrorOf("A.place = 5").find("expected Point, found number"), std::string::npos);
  // A table without the field names is refused; only named fields can make a point.
  EXPECT_NE(ErrorOf("A.place = {3, 4}").find("expected Point, found table"), std::string::npos);
}

TEST_F(Binding, OneObjectHasOneHandleOfItsOwnClass) {
  Dog dog("Rex");
  Animal& animal = dog;
  auto puppy = std::make_unique<Puppy>("Tim");
  // Pushed as an Animal, the dog must still get a handle of its actual class. The puppy's class is
  // unknown to scripts, so its handle takes the nearest registered base, Dog, and has that class's
  // friend field.
  state().PushObj(core::Value(engine::Ptr<Animal>(&animal)));
  state().SetGlobal("D");
  state().PushObj(core::Value(engine::Ptr<Animal>(puppy.get())));
  state().SetGlobal("P");
  Check({
      "K:Same(D) == D and D:Speak() == 'Rex barks'",
      "P:Speak() == 'Tim barks' and P.friend == nil",  // its own class is not visible, its base is
      "Test.Animals.Animal.Speak(D) == 'Rex barks'",
      "Test.Animals.Animal.IsDog(D) and Test.Animals.Dog.IsDog(D)",
      "tostring(D):find('Test.Animals.Dog') == 1 and D.nothing == nil",
      "Test.Animals.Cat('Tom').name == 'Tom' and Test.Animals.Cat('Tom'):Speak() == 'Tom speaks'",
  });
  Run("D.name = 'Max'  D.friend = P");
  EXPECT_EQ(dog.name, "Max");
  EXPECT_EQ(dog.friendOfIt, puppy.get());

  // The raw pointer is cleared first, because it would dangle once the puppy is gone.
  dog.friendOfIt = nullptr;
  puppy.reset();
  EXPECT_NE(ErrorOf("P:Speak()").find("destroyed"), std::string::npos);
  EXPECT_NE(ErrorOf("return P.name").find("destroyed"), std::string::npos);
  // Using a handle whose object is gone raises an error, but handing it to the host or printing it
  // does not: it counts as nil and prints as null.
  Check({"tostring(P) == 'null' and K:Same(P) == nil"});
  // Clearing must not split identities: the handle held in D and the one that comes back from the
  // host still compare equal.
  script::LuaInstance::Instance().Clear();
  Check({"K:Same(D) == D"});
}

/// What the classes above do not have.
struct Scorer {
  virtual ~Scorer() = default;
  virtual int Score() const noexcept = 0;
};
struct Team {
  std::string name;
  std::vector<Point> places;
  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("places", self.places);
  }
};
// Scorer is the second base, so converting a player to it can change the address; the binding has
// to convert by type rather than reuse the object's pointer.
struct Player : engine::Object, Scorer {
  int Score() const noexcept override { return static_cast<int>(scores.size()); }
  // The non-const references are outputs: a script passes nothing and receives them after the
  // return value, here true, 2 and "best". The list must not be empty, as back() needs an element.
  bool Best(int& score, std::string& name) const {
    score = scores.back();
    name = "best";
    return true;
  }
  Scorer* Rival() { return rival.get(); }
  static int Ask(const Scorer& scorer) { return scorer.Score(); }

  std::vector<int> scores{1, 2};
  Team team{"red", {{1, 2}}};
  std::optional<Point> home;
  std::unique_ptr<Player> rival;
};

class Interfaces : public Binding {
 protected:
  Interfaces() {
    lua_State* lua = state().L();
    Class<Scorer>(lua, "Test.Scorer");
    Class<Team>(lua, "Test.Team").Fields();
    // Members listed without names appear in scripts under their C++ names, such as P.scores and
    // P.Best.
    Class<Player, Scorer>(lua, "Test.Player")
        .Constructor<>()
        .Fields<&Player::scores, &Player::team, &Player::home, &Player::rival>()
        .Methods<&Player::Best, &Player::Rival, &Player::Ask>();
    Class<Scorer>(lua, "Test.Scorer").Methods<&Scorer::Score>();  // reaches the classes that are derived already
    Run("P = Test.Player()");
  }
};

TEST_F(Interfaces, ListsAndRecordsInMembersAreTheMembersThemselves) {
  // The lines share one player and build on each other. The scores grow from 1, 2 to 1, 2, 30, 40,
  // and the sum of index times value is 1 + 4 + 90 + 160 = 255. Assigning nil to the last element
  // shortens the list, but writing at index 9 of three would leave a gap and is refused. The
  // optional home is nil until it is set, and the new team starts without places.
  Check({
      "#P.scores == 2 and P.scores[2] == 2 and P.scores[3] == nil and P:Score() == 2",
      "(function() P.scores[3] = 30  table.insert(P.scores, 40)  return P:Score() == 4 end)()",
      "(function() local sum = 0 for i, n in pairs(P.scores) do sum = sum + i * n end return sum == 255 end)()",
      "(function() P.scores[#P.scores] = nil  return P:Score() == 3 end)()",
      "(function() P.team.name = 'blue'  P.team.places[1].x = 7  return P.team.name == 'blue' end)()",
      "P.team.places[1].x == 7 and P.team.places[1] == Test.Point(7, 2)",
      "(function() P.team.places[2] = {x = 3, y = 4}  return #P.team.places == 2 end)()",
      "table.sort(P.team.places, function(a, b) return a.x < b.x end) == nil and P.team.places[2].x == 7",
      "table.remove(P.team.places, 1).x == 3 and P.team.places[1].x == 7",
      "P.home == nil and (function() P.home = {x = 1}  P.home.x = 7  return P.home.x == 7 end)()",
      "(function() P.scores = P.scores  P.team = {name = 'green'}  return #P.team.places == 0 end)()",
      "not pcall(function() P.scores[9] = 1 end) and not pcall(function() P.scores[1] = 'x' end)",
  });
  // Only the list is returned while its player is a local of the function. The handle to the list
  // has to keep the player alive through the collection.
  Run("place = (function() local p = Test.Player()  p.team.places[1] = {x = 1}  return p.team.places end)()");
  state().FullGc();
  Check({"place[1].x == 1"});  // keeps its player

  auto player = std::make_unique<Player>();
  state().PushObj(core::Value(player.get()));
  state().SetGlobal("H");
  Run("scores, place = H.scores, H.team.places[1]");
  // Here the host owns the player, so handles to its parts cannot keep it alive. They must notice
  // its end and raise an error instead of reading freed memory.
  player.reset();
  EXPECT_NE(ErrorOf("return scores[1]").find("destroyed"), std::string::npos);
  EXPECT_NE(ErrorOf("place.x = 1").find("destroyed"), std::string::npos);
}

/// Returns what it was given, once a script has run.
template <class T>
T Later(const T& given, const std::function<void()>& script) {
  // The argument is a reference, so a script that changes the original here would change the
  // result as well, unless the binding has made a copy before the call.
  script();
  return given;
}

TEST_F(Interfaces, OperationsKeepWhatTheyWereGivenWhileScriptsChangeIt) {
  Class<Player>(state().L(), "Test.Player").Method<Later<Point>, Later<Team>>("Later");
  Run("own = Test.Team()  own.name = 'own'");
  // The first script grows the places to nine, which can move the vector's elements; a reference
  // into it would dangle, yet the result must still be the first point with x = 1. The others
  // replace the team and rename a script's own object while the call is under way.
  Check({
      "P.Later(P.team.places[1], function() for i = 1, 9 do P.team.places[i] = {x = 7} end end).x == 1",
      "P.Later(P.team, function() P.team = {} end).name == 'red'",
      "P.Later(own, function() own.name = 'new' end).name == 'own'",
  });
}

TEST_F(Binding, ScriptsAskWhetherAnObjectLivesAndWhichDateIsEarlier) {
  Check({
      "(function() local o = Engine.Scene.Create('x') return Engine.IsAlive(o) and not Engine.IsAlive(nil) end)()",
      "Engine.DateTime(2024, 1, 2) < Engine.DateTime(2024, 1, 3)",
  });
  // The final nil counts as a result too, so the list has three entries.
  EXPECT_EQ(state().DoString("return 1, 'two', nil"), (core::List{1, "two", nullptr}));
}

TEST_F(Interfaces, InterfacesOutParametersAndOwnedObjectsReachScripts) {
  Check({
      "Test.Player.Ask(P) == P:Score() and P:Rival() == nil and P.rival == nil",
      "(function() local ok, score, name = P:Best() return ok and score == 2 and name == 'best' end)()",
      "Test.Kennel.Color[4] == 'Blue' and tostring(Test.Point(1, 2)) == '{x: 1, y: 2}'",
  });
  // Mistakes have to be loud: an object without the interface, a misspelled field, an unknown
  // class name and a nil where an object is needed each raise an error that says what was wrong.
  EXPECT_NE(ErrorOf("Test.Player.Ask(K)").find("expected Scorer, found Test.Kennel"), std::string::npos);
  EXPECT_NE(ErrorOf("Test.Kennel.cuont = 5").find("cannot be set"), std::string::npos);
  EXPECT_NE(ErrorOf("Engine.Scene.Create('x'):GetComponent('No.Such')").find("no class 'No.Such'"), std::string::npos);
  EXPECT_NE(ErrorOf("Engine.Scene.Create('x'):Destroy(nil)").find("no form"), std::string::npos);
}

/// A parameter of a class that scripts cannot see takes that class only.
TEST_F(Binding, AnInvisibleClassIsNotTakenForItsVisibleBase) {
  Class<Kennel>(state().L(), "Test.Kennel").Method<[](Puppy* puppy) { return puppy->name; }>("NameOfPuppy");
  Puppy puppy("Tim");
  state().PushObj(core::Value(&puppy));
  state().SetGlobal("P");
  Check({"Test.Kennel.NameOfPuppy(P) == 'Tim'"});
  // P and this dog have the same class as far as scripts can tell, so the check must go by the C++
  // type of the object.
  EXPECT_NE(ErrorOf("Test.Kennel.NameOfPuppy(Test.Animals.Dog('Rex'))").find("expected Puppy"), std::string::npos);
}

TEST_F(Binding, TypesThatScriptsCannotSeeAreFoundAtTheStart) {
  struct Hidden {};
  Class<Kennel>(state().L(), "Test.Kennel").Method<[](Kennel&) { return std::vector<Hidden>(); }>("Secrets");
  try {
    // Registering the method raises nothing by itself. The check runs over what has been
    // registered and names both the type and the place of its use, here the element type of a
    // returned vector.
    state().hostClasses.CheckUses();
    FAIL();
  } catch (const std::logic_error& error) {
    EXPECT_NE(std::string(error.what()).find("Hidden, used by Test.Kennel.Secrets"), std::string::npos) << error.what();
  }
}

TEST_F(Binding, ScriptsOwnWhatTheyMake) {
  const int before = Animal::living;
  Run("A = Test.Animals.Dog('Own')  assert(A:Speak() == 'Own barks')  for i = 1, 9 do Test.Animals.Animal('x') end");
  // One dog and nine animals are alive. The first collection takes the nine that no variable
  // holds, the second the dog, once A is nil.
  EXPECT_EQ(Animal::living, before + 10);
  state().FullGc();
  EXPECT_EQ(Animal::living, before + 1);
  Run("A = nil");
  state().FullGc();
  EXPECT_EQ(Animal::living, before);
}

TEST_F(Binding, HandlersMayNameTheirObjectAndGoWithIt) {
  const int before = Animal::living;
  // Each animal's event holds a function that refers back to the animal, a cycle across both
  // languages that must not keep it alive. The handler that was removed must not hold it either.
  // Only the guest, which the kennel owns, has to survive along with its handler.
  Run(R"(
    local function Listen(name)
      local animal = Test.Animals.Animal(name)
      local function Forgotten() return animal end
      animal.heard:Add(Forgotten)
      animal.heard:Add(function(what) said = animal.name .. what end)
      animal.heard:Remove(Forgotten)
      return animal
    end
    for i = 1, 9 do Listen('x') end
    K.guest = Listen('guest'))");
  for (int i = 0; i < 3; ++i) state().FullGc();
  EXPECT_EQ(Animal::living, before + 1);
  Kennel::GetInstance().guest->heard(5);  // scripts have no handle of it but in there
  Check({"said == 'guest5'", "K.guest.name == 'guest'"});
  Kennel::GetInstance().guest = nullptr;
  // The host gave the guest up outside any script, so the interpreter gets a turn before the
  // collections that should release it and its handler.
  state().Tick();
  for (int i = 0; i < 2; ++i) state().FullGc();
  EXPECT_EQ(Animal::living, before);
}

TEST_F(Binding, FailuresOfTheHostAreScriptErrors) {
  Run("A = Test.Animals.Animal('a')");
  const std::string where = "[string \"chunk\"]:1: ";
  EXPECT_EQ(ErrorOf("A:Fail()"), where + "Fail: it bites");
  for (const char* name : {"Echo", "Twice"}) {
    // Arguments are counted without the object before the colon, for members and static functions
    // alike, so the table is argument 1 in both cases.
    EXPECT_EQ(ErrorOf("K:" + std::string(name) + "({})"),
              where + name + ": argument 1: expected a number, found table");
  }
  // Called with a dot, the object itself is the value at fault and is reported as argument 1.
  EXPECT_EQ(ErrorOf("A.Speak(K)"), where + "Speak: argument 1: expected Animal, found Test.Kennel");
  EXPECT_EQ(ErrorOf("A.Speak(io.stdout)"), where + "Speak: argument 1: expected Animal, found FILE*");
  EXPECT_EQ(ErrorOf("K:Kind({})"), where + "Kind: no form of the operation takes these arguments");
  EXPECT_EQ(ErrorOf("A.name = {}"), where + "name: expected a text, found table");
  EXPECT_NE(ErrorOf("A.fixedName = 'b'").find("the field 'fixedName' cannot be set"), std::string::npos);
  // Copying a table into host values has to end: a table inside itself and one nested a thousand
  // deep are both refused with an error.
  EXPECT_NE(ErrorOf("local t = {} t.t = t K:Copy(t)").find("nested in itself"), std::string::npos);
  EXPECT_NE(ErrorOf("local t = {} for i = 1, 1000 do t = {t} end K:Copy(t)").find("too deeply"), std::string::npos);
  EXPECT_EQ(ErrorOf("error(setmetatable({}, {__tostring = function() return 'its own' end}))"), "its own");
  Check({"not pcall(A.Fail, A) and A:Speak() == 'a speaks'"});
  EXPECT_EQ(state().GetTop(), 0);
}

TEST_F(Binding, ScriptFunctionsAreHandlersThatCanBeFoundAgain) {
  Run(R"(A = Test.Animals.Animal('a')
         sum = 0
         function hear(n) sum = sum + n end
         function bad() error('no') end
         A.heard:Add(hear)  A.heard:Add(bad)  A.heard:Add(hear))");
  // Fetches the host's object behind the global A. Popping the handle before use is fine, because
  // the global still refers to it.
  Animal& animal = *dynamic_cast<Animal*>([] {
    state().GetGlobal("A");
    engine::Object* object = state().ToUserDataObject(-1);
    state().Pop(1);
    return object;
  }());
  // The function hear is registered twice and adds 5 each time, giving 10. The failing handler
  // between them is logged and does not stop the one after it.
  animal.heard(5);
  Check({"sum == 10"});
  EXPECT_TRUE(log.Has("lua Error stack: "));
  // Removes one of the two registrations, so the next event adds 1 once and the sum is 11. This
  // works only if a script function is recognised when it is passed again.
  Run("A.heard:Remove(hear)");
  animal.heard(1);
  Check({"sum == 11"});

  Run("K.tick = function() sum = 100 end  assert(K.tick == K.tick)");
  // The interpreter belongs to the main thread, so a call from another one must wait. The sum
  // stays 11 until the next frame runs the function and sets it to 100.
  std::thread([] { Kennel::GetInstance().tick(); }).join();
  Check({"sum == 11"});
  Frames(1);
  Check({"sum == 100"});

  std::thread([] { Kennel::GetInstance().tick = nullptr; }).join();  // released here, by the next frame
  Frames(1);

  // What an earlier interpreter left behind does nothing.
  Run("K.tick = function() sum = 0 end");
  script::LuaInstance::Instance().Init("/nowhere/");
  Kennel::GetInstance().tick();
}

TEST_F(Binding, CoroutinesCallTheHostWhichCallsThem) {
  // The first call computes 2 + 3 + 1 = 6 and yields Echo(1), hence 1. The error inside the second
  // callback is logged and the host goes on with a default result, so pcall still reports success.
  // The text passed at the next resume becomes the last value.
  Run(R"(
    local co = coroutine.wrap(function(a)
      local sum = K:Sum(function(x, y) return x + y + a end)
      local ok, failure = pcall(K.Sum, K, function() error("in") end)
      return sum, ok, coroutine.yield(K:Echo(a))
    end)
    assert(co(1) == 1)
    local sum, ok, last = co("last")
    assert(sum == 6 and ok and last == "last")
  )");
  EXPECT_TRUE(log.Has("in"));
  EXPECT_EQ(state().GetTop(), 0);
}

TEST_F(Binding, HostCallsScriptsByPath) {
  Run(R"(Data = {Mgr = {on = true, IsOn = function(self, n) return self.on and n == 3 end}}
         function Data.Fail() error('oh') end)");
  // The colon passes Data.Mgr as self, which IsOn needs in order to read its field on. The result
  // is wrapped, so that a call that failed can be told from one that returned false.
  EXPECT_EQ(script::Call<bool>("Data.Mgr:IsOn", 3), true);
  EXPECT_EQ(script::Call<bool>("Data.Mgr:IsOn", 4), false);
  EXPECT_TRUE(script::HasFunction("Data.Mgr:IsOn"));
  EXPECT_FALSE(script::HasFunction("Data.None.IsOn"));
  EXPECT_FALSE(script::Call("Data.Fail"));
  EXPECT_TRUE(log.Has("oh"));
  EXPECT_FALSE(script::Call<int>("Data.None.IsOn"));  // logged
  // One entry comes from the failing function and one from the missing path; asking with
  // HasFunction logs nothing.
  EXPECT_EQ(log.Count("lua Error stack: "), 2);
  EXPECT_EQ(state().GetTop(), 0);

  // Without an interpreter both functions answer with nothing, even for print.
  script::LuaInstance::Instance().Dispose();
  EXPECT_FALSE(script::Call<int>("Data.None.IsOn"));
  EXPECT_FALSE(script::HasFunction("print"));
}

}  // namespace
